#include "game/core/DebugSaveData.h"

namespace game {

namespace {

constexpr bool IsList(DebugSaveData::SaveType type) {
    return type == DebugSaveData::SaveType::SELECT_GAME_LIST_NUM ||
           type == DebugSaveData::SaveType::SELECT_GAME_LIST_RESULT_CONTROL;
}

}  // namespace

void DebugSaveData::OnWrite(ByteWriter& w) {
    w.Int32(static_cast<int32_t>(m_params.Size()));
    for (const auto& [type, value] : m_params) {
        w.Int32(static_cast<int32_t>(type));
        if (!IsList(type)) {
            w.Bool(GetBoolFlg(type, false));
            continue;
        }
        Numbers numbers = GetNumbers(type);
        w.Int32(static_cast<int32_t>(numbers.Size()));
        for (auto [key, number] : numbers) w.Int32(key), w.Int32(number);
    }
}

void DebugSaveData::OnRead(ByteReader& r, const std::string& readVersion) {
    if (!IsReadable(readVersion)) return;
    m_params.Clear();
    for (int32_t left = r.Count(4); left > 0; --left) {
        auto type = EnumFrom<SaveType>(r.Int32());
        if (!type) return;  // nobody knows the size of its value
        if (!IsList(*type)) {
            m_params.Set(*type, r.Bool());
            continue;
        }
        Numbers numbers;
        for (int32_t pairs = r.Count(8); pairs > 0; --pairs) {
            int32_t key = r.Int32();
            numbers.Set(key, r.Int32());
        }
        m_params.Set(*type, std::move(numbers));
    }
}

}  // namespace game
