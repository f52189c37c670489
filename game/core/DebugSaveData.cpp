/*
 * Reads the debug switches and lists back from a save, choosing by key which kind of value the
 * bytes are read as.
 */
#include "game/core/DebugSaveData.h"

namespace game {

void DebugSaveData::OnRead(ByteReader& r, const std::string& readVersion) {
    if (!IsReadable(readVersion)) return;
    m_params.Clear();
    ReadKeyed(r, m_params, [](SaveType type) -> std::variant<bool, Numbers> {
        if (type == SaveType::SELECT_GAME_LIST_NUM || type == SaveType::SELECT_GAME_LIST_RESULT_CONTROL)
            return Numbers();
        return false;
    });
}

}  // namespace game
