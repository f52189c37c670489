// Switches and lists that only development builds show.
#pragma once
#include "game/core/BaseSaveData.h"
#include "game/core/KeyedValues.h"

namespace game {

// Defaults leave the map empty, so an unset switch takes whatever default its reader passes.
class DebugSaveData : public Record<DebugSaveData> {
public:
    static constexpr std::string_view SAVE_DATA_LABEL = "DebugSaveData";
    static constexpr std::string_view SAVE_DATA_VERSION = "2";
    // OnRead turns stored numbers back into these keys, so a number must keep its meaning.
    ENUM(SaveType, SELECT_GAME_LIST_NUM = 0, SELECT_GAME_LIST_RESULT_CONTROL = 1, AD_BUNNER_FLG = 2,
         AD_INTERSTITIAL_FLG = 3, SELECT_MATCHING_LOBBY_FLG = 5, TAP_EFFECT = 6, SHOW_AVATAR_ALL = 7,
         SHOW_CHARENGE_DEBUG_UI = 8);
    using Numbers = OrderedMap<int32_t, int32_t>;

    // A key that is absent or holds a list gives def.
    bool GetBoolFlg(SaveType saveType, bool def) const { return ValueAs<bool>(m_params, saveType, def); }
    Numbers GetNumbers(SaveType saveType) const { return ValueAs<Numbers>(m_params, saveType); }
    bool debShowAvatarAll() const { return GetBoolFlg(SaveType::SHOW_AVATAR_ALL, false); }

    // With no values left to show a key's kind, OnRead has to choose the kind itself.
    void OnSetDefault() override { m_params.Clear(); }
    void OnWrite(ByteWriter& w) override { WriteValue(w, m_params); }
    void OnRead(ByteReader& r, const std::string& readVersion) override;

    KeyedValues<SaveType, bool, Numbers> m_params;  // the first two are lists
};

}  // namespace game
