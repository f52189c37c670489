// How every advertisement went: kept in a file until the ad server has heard of it.
#pragma once
#include <array>
#include <string>
#include <vector>

#include "game/ads/AdConfig.h"
#include "game/core/PersistentComponent.h"

namespace game {

class AdResult : public PersistentComponent<AdResult> {
public:
    static constexpr std::string_view OBJECT_NAME = "AdResult";
    static constexpr std::string_view FILE_NAME = "Zc604vCYd5";

    void AddResult(AdConfig::ResultType type, AdNetworkId id) {
        Add(BANNER, Of(type, id), EnumName(type), EnumName(id));
    }
    void AddResult(AdConfig::ResultTypeMovie type, AdNetworkMovieId id) {
        Add(MOVIE, Of(type, id), EnumName(type), EnumName(id));
    }
    void AddResultInterstitial(AdConfig::ResultType type, AdNetworkInterstitialId id) {
        Add(INTERSTITIAL, Of(type, id), EnumName(type), EnumName(id));
    }
    void SendResult();  // what there is, unless that goes on already

    // The ad server sets them; the file keeps them from the next record on.
    AdConfig::ResultSendMode resultSendMode = AdConfig::ResultSendMode::EveryTime;
    bool enableAnalytics = false;

private:
    enum Kind { BANNER, MOVIE, INTERSTITIAL, KINDS };
    struct Record {
        uint8_t resultType, networkId;
    };

    void OnMade() override;
    void OnStarted() override { SendInBoot(); }
    void OnResumed() override { SendInBoot(); }
    void SendInBoot();
    template <class Type, class Id>
    static Record Of(Type type, Id id) {
        return {static_cast<uint8_t>(type), static_cast<uint8_t>(id)};
    }
    void Add(Kind kind, Record record, std::string_view type, std::string_view network);
    Routine _SendResult();

    std::string Path() const;  // empty on a phone that keeps nothing
    void Load();
    void Save() const;

    std::array<std::vector<Record>, KINDS> m_results;  // not sent yet, oldest first
    bool m_connecting = false;
};

}  // namespace game
