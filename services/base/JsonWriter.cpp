#include "services/base/JsonWriter.h"

namespace services {

void JsonWriter::Key(std::string_view key) {
    if (!m_text.empty() && m_text.back() != '{' && m_text.back() != '[') m_text += ',';
    if (key.empty()) return;
    m_text += '"';
    m_text += key;
    m_text += "\":";
}

JsonWriter& JsonWriter::Open(std::string_view key, char bracket) {
    const std::size_t start = m_text.size();
    Key(key);
    m_text += bracket;
    m_levels.push_back({start, bracket == '{' ? '}' : ']'});
    return *this;
}

JsonWriter& JsonWriter::End(bool keepEmpty) {
    const Level level = m_levels.back();
    m_levels.pop_back();
    const bool empty = m_text.back() == '{' || m_text.back() == '[';
    if (empty && !keepEmpty && !m_levels.empty()) {
        m_text.resize(level.start);
    } else {
        m_text += level.closing;
    }
    return *this;
}

JsonWriter& JsonWriter::AddNumber(std::string_view key, std::int64_t value) {
    Key(key);
    m_text += std::to_string(value);
    return *this;
}

JsonWriter& JsonWriter::Add(std::string_view key, std::string_view text) {
    Key(key);
    m_text += '"';
    for (const char c : text) {
        if (c == '\n') {
            m_text += "\\n";
        } else if (c != '"' && static_cast<unsigned char>(c) >= 0x20) {
            m_text += c;
        }
    }
    m_text += '"';
    return *this;
}

JsonWriter& JsonWriter::AddEmbedded(std::string_view key, std::string_view json) {
    Key(key);
    m_text += '"';
    for (const char c : json) {
        if (c == '"') m_text += '\\';
        m_text += c;
    }
    m_text += '"';
    return *this;
}

JsonWriter& JsonWriter::AddRaw(std::string_view key, std::string_view json) {
    Key(key);
    m_text += json;
    return *this;
}

bool IsReplyText(std::string_view text) {
    std::string open;
    for (std::size_t i = 0; i < text.size(); ++i) {
        const char c = text[i];
        if (c == '"' || (static_cast<unsigned char>(c) < 0x20 && c != '\n')) return false;
        if (c == '\\') {
            if (i + 1 >= text.size() || text[i + 1] != 'n') return false;
            ++i;
        } else if (c == '[' || c == '{') {
            open += c;
        } else if (c == ']' || c == '}') {
            if (open.empty() || open.back() != (c == ']' ? '[' : '{')) return false;
            open.pop_back();
        }
    }
    return open.empty();
}

}  // namespace services
