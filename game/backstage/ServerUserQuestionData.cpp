/*
 * Saves the answers as one map, and leaves the map as it is when the saved version isn't readable.
 */
#include "game/backstage/ServerUserQuestionData.h"

#include "engine/base/Fields.h"

namespace game {

void ServerUserQuestionData::OnWrite(ByteWriter& w) { WriteValue(w, m_params); }

void ServerUserQuestionData::OnRead(ByteReader& r, const std::string& readVersion) {
    if (IsReadable(readVersion)) ReadValue(r, m_params);
}

}  // namespace game
