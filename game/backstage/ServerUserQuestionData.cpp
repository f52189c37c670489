#include "game/backstage/ServerUserQuestionData.h"

namespace game {

void ServerUserQuestionData::OnWrite(ByteWriter& w) {
    w.Int32(static_cast<int32_t>(m_params.Size()));
    for (auto [question, answer] : m_params) w.Int32(question), w.Int32(answer);
}

void ServerUserQuestionData::OnRead(ByteReader& r, const std::string& readVersion) {
    if (!IsReadable(readVersion)) return;
    m_params.Clear();
    for (int32_t left = r.Count(8); left > 0; --left) {
        int32_t question = r.Int32();
        m_params.Set(question, r.Int32());
    }
}

}  // namespace game
