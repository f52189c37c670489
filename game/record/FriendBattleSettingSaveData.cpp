#include "game/record/FriendBattleSettingSaveData.h"

#include "game/core/Constants.h"
#include "game/core/Util.h"

namespace game {

void FriendBattleSettingSaveData::SetParam(SaveType key, Value value, bool withSave) {
    m_dicParam.Set(key, std::move(value));
    if (withSave) Save();
}

void FriendBattleSettingSaveData::OnSetDefault() {
    constexpr auto MOST_PLAYERS =
        static_cast<int32_t>(Constants::REALTIME_MATCHING_FRIEND_NUM_LIST.size()) - 1;
    m_dicParam = {{SaveType::PASSWORD, std::string()},
                  {SaveType::MODE_SELECT_GAME_ROUND_LIST_INDEX, 1},
                  {SaveType::MODE_SELECT_GAME_SELECT_TYPE_INDEX, 1},
                  {SaveType::MODE_SELECT_PHTON_MATCHING_FRIEND_NUM_LIST_INDEX, MOST_PLAYERS},
                  {SaveType::MODE_SELECT_TORIMAKI, Constants::GAME_SELECT_TORIMAKI_MODE_DEFAULT_INDEX},
                  {SaveType::SELECT_MINIGAME_ID_LIST, Ids()}};
}

void FriendBattleSettingSaveData::OnWrite(ByteWriter& w) {
    w.Int32(static_cast<int32_t>(m_dicParam.Size()));
    for (const auto& [key, value] : m_dicParam) {
        w.Int32(static_cast<int32_t>(key));
        if (const auto* text = std::get_if<std::string>(&value)) w.Text(*text);
        if (const auto* number = std::get_if<int32_t>(&value)) w.Int32(*number);
        if (const auto* ids = std::get_if<Ids>(&value))
            Util::WriteList(w, *ids, [&](int32_t id) { w.Int32(id); });
    }
}

void FriendBattleSettingSaveData::OnRead(ByteReader& r, const std::string& readVersion) {
    if (!IsReadable(readVersion)) return;
    for (int32_t left = r.Count(sizeof(int32_t)); left > 0 && r.Ok(); --left) {
        std::optional<SaveType> key = EnumFrom<SaveType>(r.Int32());
        if (!key) continue;  // it has no value
        if (*key == SaveType::PASSWORD) {
            m_dicParam.Set(*key, r.Text());
        } else if (*key == SaveType::SELECT_MINIGAME_ID_LIST) {
            Ids ids;
            Util::ReadList(r, ids, [&] { return r.Int32(); });
            m_dicParam.Set(*key, std::move(ids));
        } else {
            m_dicParam.Set(*key, r.Int32());
        }
    }
}

}  // namespace game
