// What the ad library is told at the start of the game, and its words: the networks of each kind of
// advertisement with their codes on the line, and what is counted.
#pragma once
#include <array>
#include <span>
#include <string>
#include <string_view>

#include "engine/kernel/Phone.h"
#include "game/Game.h"

namespace game {

// Their numbers are stored and sent.
ENUM(AdNetworkId, None = 0, NorthMediation = 1, South = 2, Orvane = 3, North = 4, Upper = 5, Lower = 6);
ENUM(AdNetworkInterstitialId, None = 0, South = 1, North = 2, East = 3, SouthVideo = 4, SouthFullBoard = 5);
ENUM(AdNetworkMovieId, None = 0, West = 1, Inner = 2, East = 3, Outer = 4, South = 5);

class AdConfig : public Singleton<AdConfig> {
public:
    static constexpr std::string_view LIBRARY_VERSION = "2.0.2";

    ENUM(Env, Development = 0, Staging = 1, Production = 2);
    ENUM(ResultType, Success = 1, Failed = 2, Click = 3);  // of banners and interstitials
    ENUM(ResultTypeMovie, Success = 1, Failed = 2, Show = 3);
    ENUM(ResultSendMode, EveryTime = 0, InBoot = 1, Stop = 2);

    // A network that the ad server may name, and what it must tell of it.
    template <class Id>
    struct Row {
        std::string_view code;
        Id id;
        std::array<std::string_view, 2> keys;  // of the reply, in the order of the parameters
    };

    void Init(std::string code, std::string version) {
        appCode = std::move(code);
        appVersion = std::move(version);
    }
    std::string AD_SERVER_URL() const;  // of `env`; the game's own server unless a setting names another

    static std::span<const Row<AdNetworkId>> Rows(AdNetworkId);
    static std::span<const Row<AdNetworkInterstitialId>> Rows(AdNetworkInterstitialId);
    static std::span<const Row<AdNetworkMovieId>> Rows(AdNetworkMovieId);

    template <class Id>
    static const Row<Id>* FindRow(std::string_view code) {  // null for a code that nobody knows
        for (const Row<Id>& row : Rows(Id()))
            if (row.code == code) return &row;
        return nullptr;
    }
    template <class Id>
    static std::string Id2Code(Id id) {  // a network without a code goes by its name
        for (const Row<Id>& row : Rows(id))
            if (row.id == id) return std::string(row.code);
        const std::string_view name = EnumName(id);
        return name.empty() ? std::to_string(static_cast<int32_t>(id)) : std::string(name);
    }

    Env env = DEVELOPMENT ? Env::Staging : Env::Production;
    std::string appCode, appVersion;
};

}  // namespace game
