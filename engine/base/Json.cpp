/*
 * Reads JSON text into a tree of Json values, looks values up in it and writes it back as text.
 * JsonReader descends recursively, filling each Json in place, and stops at the first error, which
 * is reported with its line. Lists and maps share one vector of entries, where a list leaves the
 * keys empty. Lookups that find nothing return a shared empty value, so they can be chained
 * without a check at each step.
 */
#include "engine/base/Json.h"

#include <charconv>
#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/base/Text.h"

namespace engine {
namespace {

// Value and Entries call each other for each level, so this bounds the stack that a text can use.
// The outermost value has depth 0; one at depth 101 fails.
constexpr int DEEPEST = 100;

void WriteText(std::string& out, std::string_view text) {
    out += '"';
    for (char c : text) {
        // As a signed char, a UTF-8 byte from 0x80 up would be negative and be taken for a control
        // character.
        const auto byte = static_cast<unsigned char>(c);
        if (c == '"' || c == '\\') {
            out += '\\';
            out += c;
        } else if (c == '\n') {
            out += "\\n";
        } else if (byte < 0x20) {
            constexpr char DIGITS[] = "0123456789abcdef";
            out += "\\u00";
            out += DIGITS[byte >> 4];
            out += DIGITS[byte & 15];
        } else {
            out += c;
        }
    }
    out += '"';
}

// Lookups return references, so what they return on a miss has to outlive the call.
const Json& Missing() {
    static const Json missing;
    return missing;
}

}  // namespace

// Holds the position of the next unread character and the line it is on. The parsing methods
// return false once something is wrong, and their callers pass that straight up. Only Skip counts
// lines; that is enough, because Text refuses a raw line end inside quotes.
class JsonReader {
public:
    JsonReader(std::string_view text, bool writtenByHand) : m_text(text), m_byHand(writtenByHand) {}

    std::optional<Json> Read(std::string* error) {
        Json json;
        // A UTF-8 byte order mark is stepped over, as it is no part of the value.
        if (m_text.starts_with("\xEF\xBB\xBF")) m_at = 3;
        if (Value(json, 0)) {
            Skip();
            if (m_at != m_text.size()) Fail("something follows the end");
        }
        // The message alone decides between success and failure, so each path that returns false
        // must have gone through Fail.
        if (m_error.empty()) return json;
        if (error) *error = "line " + std::to_string(m_line) + ": " + m_error;
        return std::nullopt;
    }

private:
    bool Fail(const char* message) {
        // The first message stays, as it is the closest to the cause.
        if (m_error.empty()) m_error = message;
        return false;
    }
    char Peek() const { return m_at < m_text.size() ? m_text[m_at] : '\0'; }
    void Skip() {
        while (m_at < m_text.size()) {
            const char c = m_text[m_at];
            if (c == '\n') ++m_line;
            if (c == ' ' || c == '\n' || c == '\r' || c == '\t') {
                ++m_at;
            } else if (m_byHand && m_text.substr(m_at).starts_with("//")) {
                // Stops on the line end, not behind it, so that the next round counts the line.
                m_at = std::min(m_text.find('\n', m_at), m_text.size());
            } else {
                return;
            }
        }
    }
    bool Take(char c) {
        Skip();
        if (Peek() != c || m_at >= m_text.size()) return false;
        ++m_at;
        return true;
    }
    bool Word(std::string_view word) {
        // What follows the word is not looked at here: in "nullx" the x is refused by whoever
        // expects a comma or the end.
        if (!m_text.substr(m_at).starts_with(word)) return Fail("not a value");
        m_at += word.size();
        return true;
    }

    bool Value(Json& json, int depth) {
        if (depth > DEEPEST) return Fail("too many levels");
        Skip();
        // Taken after Skip, so that it is the line where the value begins, not where the one
        // before it ended.
        json.m_line = m_line;
        const char c = Peek();
        if (c == '{') return Entries(json, Json::Type::MAP, '}', depth);
        if (c == '[') return Entries(json, Json::Type::LIST, ']', depth);
        if (c == '"') {
            json.m_type = Json::Type::TEXT;
            return Text(json.m_text);
        }
        if (c == 't' || c == 'f') {
            json.m_type = Json::Type::BOOL;
            json.m_integer = c == 't';
            return Word(c == 't' ? "true" : "false");
        }
        // A fresh Json already stands for null, so no type is set.
        if (c == 'n') return Word("null");
        return Number(json);
    }

    bool Entries(Json& json, Json::Type type, char end, int depth) {
        json.m_type = type;
        ++m_at;
        if (Take(end)) return true;
        while (true) {
            Json::Entry entry;
            if (type == Json::Type::MAP) {
                Skip();
                if (Peek() != '"') return Fail("a key in quotes belongs here");
                if (!Text(entry.first)) return false;
                if (!Take(':')) return Fail("a colon belongs behind the key");
            }
            if (!Value(entry.second, depth + 1)) return false;
            // A key that occurs twice is stored twice; lookups by key then find the first.
            json.m_entries.push_back(std::move(entry));
            if (Take(end)) return true;
            if (!Take(',')) return Fail("a comma or the end of the list belongs here");
            // Only text written by hand may have a comma before the closing bracket, as in "[1,
            // 2,]".
            if (m_byHand && Take(end)) return true;
        }
    }

    bool Hex(uint32_t& code) {
        if (m_at + 4 > m_text.size()) return Fail("a broken \\u");
        const char* begin = m_text.data() + m_at;
        const auto result = std::from_chars(begin, begin + 4, code, 16);
        m_at += 4;
        // from_chars stops at the first sign that is no hex digit, so "12G4" ends two short and is
        // refused.
        return result.ptr == begin + 4 || Fail("a broken \\u");
    }

    bool Text(std::string& text) {
        // Steps over the opening quote, on which the callers have left the position.
        ++m_at;
        while (m_at < m_text.size()) {
            const char c = m_text[m_at++];
            if (c == '"') {
                text = ValidUtf8(text);
                return true;
            }
            if (static_cast<unsigned char>(c) < 0x20) return Fail("a text without end");
            if (c != '\\') {
                text += c;
                continue;
            }
            // At the end of the input this is a zero, which SIGNS doesn't contain, so a last lone
            // backslash fails.
            const char escaped = Peek();
            ++m_at;
            constexpr std::string_view SIGNS = "\"\\/bfnrt", MEANT = "\"\\/\b\f\n\r\t";
            if (escaped == 'u') {
                uint32_t code = 0, low = 0;
                if (!Hex(code)) return false;
                // Characters beyond U+FFFF are written as two escapes, each carrying ten bits.
                // D83D and DE00 give 0x10000 + 0xF400 + 0x200, which is U+1F600. Half a pair by
                // itself can't be encoded in UTF-8 and becomes U+FFFD.
                if (code >= 0xD800 && code < 0xDC00 && m_text.substr(m_at).starts_with("\\u")) {
                    m_at += 2;
                    if (!Hex(low)) return false;
                    if (low >= 0xDC00 && low < 0xE000) {
                        code = 0x10000 + ((code - 0xD800) << 10) + (low - 0xDC00);
                    } else {
                        AppendUtf8(text, 0xFFFD);
                        code = low;
                    }
                }
                AppendUtf8(text, code >= 0xD800 && code < 0xE000 ? 0xFFFD : static_cast<char32_t>(code));
            } else if (const size_t sign = SIGNS.find(escaped); sign != std::string_view::npos) {
                text += MEANT[sign];
            } else {
                return Fail("an unknown sign behind a backslash");
            }
        }
        return Fail("a text without end");
    }

    // Digits before a point and behind it, and no idle zero at the head.
    static bool IsWritten(std::string_view number) {
        const auto isDigit = [&](size_t at) {
            return at < number.size() && number[at] >= '0' && number[at] <= '9';
        };
        // from_chars would accept "01", ".5" and "1.", which JSON forbids, so they are sorted out
        // before it runs.
        if (number.starts_with('-')) number.remove_prefix(1);
        const size_t point = number.find('.');
        return isDigit(0) && !(number[0] == '0' && isDigit(1)) &&
               (point == std::string_view::npos || isDigit(point + 1));
    }

    bool Number(Json& json) {
        const size_t begin = m_at;
        while (m_at < m_text.size() &&
               std::string_view("+-.eE0123456789").find(m_text[m_at]) != std::string_view::npos)
            ++m_at;
        if (!IsWritten(m_text.substr(begin, m_at - begin))) return Fail("not a value");
        const char *first = m_text.data() + begin, *last = m_text.data() + m_at;
        json.m_type = Json::Type::NUMBER;
        // Whole numbers are tried first to keep all 64 bits. "1.5" and "1e3" stop this attempt
        // early and 9223372036854775808 overflows it, so these become doubles. A number too large
        // even for that, such as 1e999, is an error.
        const auto whole = std::from_chars(first, last, json.m_integer);
        if (first != last && whole.ptr == last && whole.ec == std::errc()) return true;
        json.m_whole = false;
        const auto real = std::from_chars(first, last, json.m_real);
        if (first == last || real.ptr != last || real.ec != std::errc()) return Fail("not a value");
        return true;
    }

    std::string_view m_text;
    bool m_byHand;
    size_t m_at = 0;
    int m_line = 1;
    std::string m_error;
};

std::optional<Json> Json::Parse(std::string_view text, std::string* error, bool writtenByHand) {
    return JsonReader(text, writtenByHand).Read(error);
}

// A double holds each int32_t exactly, so the detour costs such numbers nothing.
int32_t Json::Int(int32_t otherwise) const { return IsNumber() ? ToInt(Double()) : otherwise; }

int64_t Json::Long(int64_t otherwise) const {
    if (!IsNumber()) return otherwise;
    // A whole number doesn't pass through Double, which would turn 9007199254740993 into
    // 9007199254740992.
    return m_whole ? m_integer : ToLong(m_real);
}

double Json::Double(double otherwise) const {
    if (!IsNumber()) return otherwise;
    return m_whole ? static_cast<double>(m_integer) : m_real;
}

const std::string& Json::Text() const { return IsText() ? m_text : Missing().m_text; }

const Json& Json::operator[](std::string_view key) const {
    if (IsMap())
        for (const Entry& entry : m_entries)
            if (entry.first == key) return entry.second;
    return Missing();
}

const Json& Json::operator[](size_t index) const {
    return IsList() && index < m_entries.size() ? m_entries[index].second : Missing();
}

Json& Json::Set(std::string_view key, Json value) {
    // An empty value becomes a map with its first key. Setting a known key replaces its value in
    // place, so the order of the entries stays. The return is this map, not the entry, which lets
    // calls be chained.
    if (IsNothing()) m_type = Type::MAP;
    for (Entry& entry : m_entries) {
        if (entry.first != key) continue;
        entry.second = std::move(value);
        return *this;
    }
    m_entries.emplace_back(std::string(key), std::move(value));
    return *this;
}

Json& Json::Add(Json value) {
    if (IsNothing()) m_type = Type::LIST;
    m_entries.emplace_back(std::string(), std::move(value));
    return *this;
}

std::string Json::ToText() const {
    std::string text;
    Write(text);
    return text;
}

// Appends to the caller's string, so that a whole tree grows one text instead of joining many.
void Json::Write(std::string& text) const {
    switch (m_type) {
        case Type::NOTHING: text += "null"; break;
        case Type::BOOL: text += m_integer ? "true" : "false"; break;
        case Type::NUMBER: {
            // Enough for the longest results: 20 characters for an int64_t, 24 for a double in its
            // shortest form.
            char number[40];
            std::to_chars_result end{number, std::errc()};
            if (m_whole) {
                end = std::to_chars(number, number + sizeof number, m_integer);
            } else if (!std::isfinite(m_real)) {
                // JSON has no way to write infinity or NaN. The break leaves the switch before the
                // unused buffer is appended.
                text += "null";
                break;
            } else if (m_single) {
                // The shortest text depends on the type: 0.1f written as a double would read
                // 0.10000000149011612, as a float it is 0.1.
                end = std::to_chars(number, number + sizeof number, static_cast<float>(m_real));
            } else {
                end = std::to_chars(number, number + sizeof number, m_real);
            }
            text.append(number, end.ptr);
            break;
        }
        case Type::TEXT: WriteText(text, m_text); break;
        case Type::LIST:
        case Type::MAP:
            text += IsMap() ? '{' : '[';
            for (const Entry& entry : m_entries) {
                if (&entry != &m_entries.front()) text += ',';
                if (IsMap()) {
                    WriteText(text, entry.first);
                    text += ':';
                }
                entry.second.Write(text);
            }
            text += IsMap() ? '}' : ']';
            break;
    }
}

}  // namespace engine
