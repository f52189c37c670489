/*
 * Writes one mini-game result as a line of seven comma-separated fields and reads it back.
 */
#include "game/record/UserGameData.h"

#include "engine/base/Text.h"
#include "game/core/ConstantsType.h"

namespace game {

// The order of fields must match SetSendVale, and `record` must hold no comma, as that would shift
// the fields after it.
std::string UserGameData::GetSendVal() const {
    return Format("{0},{1},{2},{3},{4},{5},{6},", userId, score, record, scoreDetail, rank,
                  static_cast<int32_t>(resusltType), npcFlg ? 1 : 0);
}

std::optional<UserGameData> UserGameData::SetSendVale(std::string_view text) {
    std::vector<std::string> fields = Split(text, ",");
    // More than seven parts are allowed because of the closing comma: "12,300,9.58,0,1,0,1," has
    // an empty text after the last one.
    if (fields.size() < 7) return std::nullopt;
    auto id = ParseInt(fields[0]), points = ParseInt(fields[1]), detail = ParseInt(fields[3]),
         place = ParseInt(fields[4]), grade = ParseInt(fields[5]), npc = ParseInt(fields[6]);
    if (!id || !points || !detail || !place || !grade || !npc) return std::nullopt;
    // A number outside the enum rejects the whole line, so no half-read result comes out.
    auto type = EnumFrom<ConstantsType::GameResusltType>(*grade);
    if (!type) return std::nullopt;
    return UserGameData{*id, *points, fields[2], *detail, *place, *type, *npc == 1};
}

std::string UserGameData::ToString() const {
    return "uid:" + ToText(userId) + " scr:" + ToText(score) + " rec:" + record + " npc:" + ToText(npcFlg);
}

}  // namespace game
