#include "engine/net/RealtimeWire.h"

namespace engine::wire {

static constexpr std::size_t PROPERTIES_MAX = 64;  // tables are searched key by key

std::string_view Reader::Bytes(std::size_t count) {
    if (!m_good || count > m_bytes.size()) {
        m_good = false;
        return {};
    }
    std::string_view bytes = m_bytes.substr(0, count);
    m_bytes.remove_prefix(count);
    return bytes;
}

std::size_t Reader::Length() {
    uint32_t length = 0;
    Get(length);
    if (length > m_bytes.size()) m_good = false;
    return m_good ? length : 0;
}

void Reader::GetProperties(RealtimeProperties& properties) {
    properties.Clear();
    std::size_t count = Length();
    if (count > PROPERTIES_MAX) m_good = false;
    for (; count > 0 && m_good; --count) {
        std::string key;
        uint8_t kind = 0;
        Get(key);
        Get(kind);
        if (kind == 0) {
            int32_t number = 0;
            Get(number);
            properties.Set(key, number);
        } else if (kind == 1) {
            std::string text;
            Get(text);
            properties.Set(key, std::move(text));
        } else {
            m_good = false;
        }
    }
}

}  // namespace engine::wire
