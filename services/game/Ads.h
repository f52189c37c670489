// What the ad library asks for: which ads to show. The house shows one banner of its own.
#pragma once
#include <string>

namespace services {

std::string WriteAdNetworks(const std::string& site);  // MessagePack
std::string WriteEmptyMap();
std::string PaintBanner();  // a PNG

}  // namespace services
