// What the ad library asks for: which ads to show, and where to tell how they went. All ads are the house's
// own.
#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "services/game/Desk.h"

namespace services {

std::string WriteAdNetworks(const std::string& site);  // MessagePack
// Counts what a phone reports, in the table "ad_results". `kind` is "", "_interstitial" or "_movie".
std::string CountAdResults(Desk& desk, std::string_view kind, std::string_view body);
// What full-screen advertisements sell: MessagePack, at "ads/films" and "ads/pictures".
std::optional<std::string> WriteAdContent(std::string_view path, const std::string& site);
std::optional<std::string> ReadBanner(std::string_view path);  // a PNG for "banners/N.png"

}  // namespace services
