/*
 * Holds the tables that tie the ad server's network codes to the game's ids, and works out the ad
 * server's address. The Rows overloads hand the tables to FindRow and Id2Code, which search them
 * in opposite directions.
 */
#include "game/ads/AdConfig.h"

namespace game {
namespace {

// Keys left out are empty views. Ids without a row, such as Upper and Lower, can't be found by
// code, and Id2Code falls back to their names.
constexpr AdConfig::Row<AdNetworkId> BANNERS[] = {
    {"north_mediation", AdNetworkId::NorthMediation, {"mediation_id"}},
    {"south", AdNetworkId::South, {"api_key", "spot_id"}},
    {"orvane", AdNetworkId::Orvane, {}},
    {"north", AdNetworkId::North, {"banner_ad_unit_id"}},
};
constexpr AdConfig::Row<AdNetworkInterstitialId> INTERSTITIALS[] = {
    {"south", AdNetworkInterstitialId::South, {"api_key", "spot_id"}},
    {"north", AdNetworkInterstitialId::North, {"ad_unit_id"}},
    {"east", AdNetworkInterstitialId::East, {}},
    {"south_video", AdNetworkInterstitialId::SouthVideo, {"api_key", "spot_id"}},
    {"south_full", AdNetworkInterstitialId::SouthFullBoard, {"api_key", "spot_id"}},
};
constexpr AdConfig::Row<AdNetworkMovieId> MOVIES[] = {
    {"west", AdNetworkMovieId::West, {"game_id"}},
    {"east", AdNetworkMovieId::East, {}},
    {"south", AdNetworkMovieId::South, {"api_key", "spot_id"}},
};

constexpr std::string_view SETTINGS[] = {"ads.development", "ads.staging", "ads.production"};  // by Env

}  // namespace

// The setting for `env` wins over "server". Trailing slashes go, so "host//" becomes "host" and a
// path can be joined with one slash.
std::string AdConfig::AD_SERVER_URL() const {
    const Phone& phone = Phone::Current();
    std::string address = phone.Setting(SETTINGS[static_cast<size_t>(env)], phone.Setting("server"));
    while (address.ends_with('/')) address.pop_back();
    return address;
}

// The argument's type alone picks the overload, which is why FindRow can pass an empty Id().
std::span<const AdConfig::Row<AdNetworkId>> AdConfig::Rows(AdNetworkId) { return BANNERS; }
std::span<const AdConfig::Row<AdNetworkInterstitialId>> AdConfig::Rows(AdNetworkInterstitialId) {
    return INTERSTITIALS;
}
std::span<const AdConfig::Row<AdNetworkMovieId>> AdConfig::Rows(AdNetworkMovieId) { return MOVIES; }

}  // namespace game
