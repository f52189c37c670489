// Answers by question, kept on the phone.
#pragma once
#include "engine/base/OrderedMap.h"
#include "game/core/BaseSaveData.h"

namespace game {

// The map is the whole state: OnWrite and OnRead carry it as one value, and both ClearParam and
// OnSetDefault empty it.
class ServerUserQuestionData : public Record<ServerUserQuestionData> {
public:
    static constexpr std::string_view SAVE_DATA_LABEL = "ServerUserQuestionData";
    // To be considered whenever the written form changes, since OnRead asks IsReadable about the
    // stored version before it reads.
    static constexpr std::string_view SAVE_DATA_VERSION = "1";

    void SetParam(int32_t _key, int32_t _val) { m_params.Set(_key, _val); }
    int32_t GetParam(int32_t _key) const { return m_params.Get(_key); }
    void ClearParam() { m_params.Clear(); }

    void OnSetDefault() override { m_params.Clear(); }
    void OnWrite(ByteWriter& w) override;
    void OnRead(ByteReader& r, const std::string& readVersion) override;

private:
    OrderedMap<int32_t, int32_t> m_params;
};

}  // namespace game
