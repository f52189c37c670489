#include "game/core/ReplyLog.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "engine/kernel/Log.h"
#include "game/core/MyJsonObject.h"

namespace game {

namespace {

bool IsSecret(std::string_view key) {
    constexpr std::string_view SECRETS[] = {"id",   "uid",   "user_id",  "friend_id", "restore_code",
                                            "code", "token", "password", "pass",      "appid"};
    return std::find(std::begin(SECRETS), std::end(SECRETS), key) != std::end(SECRETS);
}

}  // namespace

void LogReply(std::string_view heading, const MyJsonObject& block) {
    if constexpr (!DEVELOPMENT) return;
    std::string text = std::string(heading) + " ----------------------------------";
    for (size_t i = 0; i < block.keys.size() && i < block.list.size(); ++i) {
        std::string value =
            block.list[i].type == MyJsonObject::Type::STRING ? block.list[i].str : block.list[i].ToString();
        if (IsSecret(block.keys[i]) || value.size() > 200)
            value = "(" + ToText(static_cast<uint64_t>(value.size())) + " characters)";
        text += "\n" + block.keys[i] + ":" + value;
    }
    LogInfo(std::move(text));
}

}  // namespace game
