#include "game/record/OptionSaveData.h"
#include "game/core/Constants.h"

namespace game {

namespace {

constexpr bool IsLevel(OptionSaveData::SaveType type) {
    return type == OptionSaveData::SaveType::BGM || type == OptionSaveData::SaveType::SE;
}

}  // namespace

void OptionSaveData::OnSetDefault() {
    m_dicParam.Clear();
    for (SaveType type : EnumValues<SaveType>())
        m_dicParam.Set(type, IsLevel(type) ? Constants::SOUND_MAX_VALUE : 1);
}

void OptionSaveData::OnWrite(ByteWriter& w) {
    w.Int32(static_cast<int32_t>(m_dicParam.Size()));
    for (auto [type, value] : m_dicParam) {
        w.Int32(static_cast<int32_t>(type));
        IsLevel(type) ? w.Int32(value) : w.Bool(value != 0);
    }
}

void OptionSaveData::OnRead(ByteReader& r, const std::string& readVersion) {
    if (!IsReadable(readVersion)) return;
    // What the body lacks keeps its default; so does all behind an unknown key, whose value has no known
    // size.
    for (int32_t left = r.Count(4); left > 0; --left) {
        const auto type = EnumFrom<SaveType>(r.Int32());
        if (!type) return;
        m_dicParam.Set(*type, IsLevel(*type) ? r.Int32() : r.Bool());
    }
}

std::optional<int32_t> OptionSaveData::GetParam(SaveType type) const {
    const int32_t* value = m_dicParam.Find(type);
    return value ? std::optional(*value) : std::nullopt;
}

void OptionSaveData::SetParam(SaveType type, int32_t val, bool withSave) {
    m_dicParam.Set(type, val);
    if (withSave) Save();
}

}  // namespace game
