// The fields of a request to the game server, in their order, and the request made of them.
#pragma once
#include <string>
#include <variant>

#include "engine/base/Bytes.h"
#include "engine/base/OrderedMap.h"
#include "engine/net/HttpMessage.h"
#include "game/Game.h"

namespace game {

using FormValue = std::variant<std::string, int32_t, Bytes>;  // bytes travel as a file
using ConnectForm = OrderedMap<std::string, FormValue>;

std::string ConnectUrl(std::string_view path);  // on the phone's server, or on this machine's
HttpRequest CreateForm(std::string url, const ConnectForm& form);
int32_t FormNumber(const ConnectForm& form, std::string_view name, int32_t otherwise);
// For the log, without what would let its reader in.
std::string DescribeForm(const ConnectForm& form);

}  // namespace game
