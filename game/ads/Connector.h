// Calls to the ad server, which decides what is shown and hears how it went.
//
//     auto reply = std::make_shared<AdReply>();
//     co_await AskAdServer("get_adnetwork", {{"ad_type", ""}}, reply);
//     if (auto list = reply->success ? AdNetworkList::Parse(reply->fields) : std::nullopt) ...
#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/MessagePack.h"
#include "engine/kernel/Routine.h"
#include "game/ads/AdConfig.h"

namespace game {

struct AdReply {
    bool success = false;  // it came, and holds nothing but texts, lists and maps of them
    PackValue fields;
};

// Fills `reply` and ends, also when nobody answers.
Routine AskAdServer(std::string request, PackMap fields, std::shared_ptr<AdReply> reply);

// One of the house's own banners.
struct HouseAd {
    std::string bannerUrl;  // its picture
    std::string urlScheme;  // of the app that it speaks of
    std::string clickUrl;
    int32_t priority = 0;
};

// What a network's plug-in is given: texts in the order of its row in AdConfig, or the house's banners.
struct AdParameters {
    std::vector<std::string> texts;
    std::vector<HouseAd> houseAds;
};

template <class Id>
struct AdInfo {
    Id id;
    AdParameters parameter;
    int32_t priority = 0;
};

struct AdNetworkList {
    std::vector<AdInfo<AdNetworkId>> banners;
    int32_t reloadTime = 0;  // seconds; 0: never
    std::vector<AdInfo<AdNetworkMovieId>> movies;
    std::vector<AdInfo<AdNetworkInterstitialId>> interstitials;

    static std::optional<AdNetworkList> Parse(const PackValue& reply);  // nothing if any part is damaged
};

}  // namespace game
