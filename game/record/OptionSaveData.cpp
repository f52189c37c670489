/*
 * Holds the options as bool or int32_t values and hands them out as plain int32_t. Reading and
 * writing go through the alternative that is held, so callers needn't know which it is.
 */
#include "game/record/OptionSaveData.h"
#include "game/core/Constants.h"

namespace game {

void OptionSaveData::OnSetDefault() {
    m_dicParam = {{SaveType::SOUND, true},
                  {SaveType::BGM, Constants::SOUND_MAX_VALUE},
                  {SaveType::SE, Constants::SOUND_MAX_VALUE},
                  {SaveType::VIBRATION, true},
                  {SaveType::AD_VIEW, true}};
}

void OptionSaveData::OnWrite(ByteWriter& w) { WriteValue(w, m_dicParam); }

void OptionSaveData::OnRead(ByteReader& r, const std::string& readVersion) {
    // Data of a version that isn't readable leaves the options as they stand.
    if (IsReadable(readVersion)) ReadKeyed(r, m_dicParam);
}

std::optional<int32_t> OptionSaveData::GetParam(SaveType type) const {
    const auto* value = m_dicParam.Find(type);
    if (!value) return std::nullopt;
    return std::visit([](auto held) { return static_cast<int32_t>(held); }, *value);
}

void OptionSaveData::SetParam(SaveType type, int32_t val, bool withSave) {
    // The held type converts the number: 3 put to a switch becomes true and reads back as 1, while
    // a level keeps 3.
    std::visit([&](auto& held) { held = static_cast<std::decay_t<decltype(held)>>(val); }, m_dicParam[type]);
    if (withSave) Save();
}

}  // namespace game
