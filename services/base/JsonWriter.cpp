/*
 * Builds JSON by appending to a single string. The last character of that string tells whether a
 * comma is due and whether a level is still empty, while a stack keeps where each open level began
 * and how to close it. Calls to End must match the levels opened.
 */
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
    // A level that got nothing ends in its own bracket. Cutting it off leaves the parent's bracket
    // last, so a parent can turn out empty too; the outermost level stays.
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
    for (std::size_t i = 0; i < text.size(); ++i) {
        const char c = text[i];
        // Only a backslash before an n stays: of the pair \t, the t alone goes out.
        const bool escape = c == '\\' && text.substr(i, 2) != "\\n";
        if (c == '\n') {
            m_text += "\\n";
        } else if (c != '"' && !escape && static_cast<unsigned char>(c) >= 0x20) {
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

}  // namespace services
