#pragma once
#include <string>

namespace game {

// Over every scene: where the page or the picture is that the player wanted to see, when nothing here opens
// it.
void TellAddress(const std::string& address);

}  // namespace game
