// The player's options.
#pragma once
#include <optional>

#include "game/core/BaseSaveData.h"
#include "game/core/KeyedValues.h"

namespace game {

// Switches and levels share one map, and the getters and SetParam deal in int32_t for both.
class OptionSaveData : public Record<OptionSaveData> {
public:
    static constexpr std::string_view SAVE_DATA_LABEL = "OptionSaveData";
    static constexpr std::string_view SAVE_DATA_VERSION = "3";
    // SOUND, VIBRATION and AD_VIEW are switches (0 or 1), BGM and SE levels from 0 (off) to 5.
    ENUM(SaveType, SOUND = 0, BGM = 1, SE = 2, VIBRATION = 3, AD_VIEW = 4);

    std::optional<int32_t> GetParam(SaveType type) const;
    // A missing option counts as off, the same as a stored 0. Use ExistParam or GetParam to tell
    // the two apart.
    bool GetFlag(SaveType type) const { return GetParam(type).value_or(0) != 0; }
    void SetParam(SaveType type, int32_t val, bool withSave);
    bool ExistParam(SaveType type) const { return m_dicParam.Contains(type); }
    bool GetAdViewSetting() const { return GetFlag(SaveType::AD_VIEW); }

    void OnSetDefault() override;
    void OnWrite(ByteWriter& w) override;
    void OnRead(ByteReader& r, const std::string& readVersion) override;

private:
    // SetParam writes into the alternative already held, so the type given in OnSetDefault
    // matters: a switch needs true there, not 1.
    KeyedValues<SaveType, bool, int32_t> m_dicParam;
};

}  // namespace game
