// JSON as a value. Maps keep the order of their keys. What is missing, or of another type, reads as the
// default that the caller gives, so a reader needs no checks between `json["user"]["names"][0].Text()` and
// its end.
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

namespace engine {

class Json {
public:
    enum class Type : uint8_t { NOTHING, BOOL, NUMBER, TEXT, LIST, MAP };
    using Entry = std::pair<std::string, Json>;

    Json() = default;
    Json(Type type) : m_type(type) {}  // an empty LIST or MAP
    template <class T>
        requires std::is_arithmetic_v<T>
    Json(T value) : m_type(std::is_same_v<T, bool> ? Type::BOOL : Type::NUMBER) {
        m_whole = !std::is_floating_point_v<T>;
        if constexpr (std::is_floating_point_v<T>) {
            m_real = static_cast<double>(value);
        } else {
            m_integer = static_cast<int64_t>(value);
        }
        m_single = std::is_same_v<T, float>;
    }
    Json(std::string text) : m_type(Type::TEXT), m_text(std::move(text)) {}
    Json(std::string_view text) : Json(std::string(text)) {}
    Json(const char* text) : Json(std::string(text)) {}

    // Nothing, and the reason with its line, when the text is no sound JSON or goes deeper than 100 levels.
    // Files that people write may have // comments and a comma behind the last entry.
    static std::optional<Json> Parse(std::string_view text, std::string* error = nullptr,
                                     bool writtenByHand = false);
    std::string ToText() const;  // on one line; reals as short as they can be read back exactly

    Type type() const { return m_type; }
    bool IsNothing() const { return m_type == Type::NOTHING; }
    bool IsMap() const { return m_type == Type::MAP; }
    bool IsList() const { return m_type == Type::LIST; }
    bool IsText() const { return m_type == Type::TEXT; }
    bool IsNumber() const { return m_type == Type::NUMBER; }
    bool IsBool() const { return m_type == Type::BOOL; }

    bool Bool(bool otherwise = false) const { return IsBool() ? m_integer != 0 : otherwise; }
    int32_t Int(int32_t otherwise = 0) const;  // cut toward zero, clamped
    int64_t Long(int64_t otherwise = 0) const;
    double Double(double otherwise = 0.0) const;
    float Float(float otherwise = 0.0f) const { return static_cast<float>(Double(otherwise)); }
    const std::string& Text() const;  // empty for anything else
    std::string Text(std::string_view otherwise) const { return IsText() ? m_text : std::string(otherwise); }

    // Of a list or a map.
    size_t Size() const { return m_entries.size(); }
    const std::vector<Entry>& Entries() const { return m_entries; }  // the keys of a list are empty
    const Json& operator[](std::string_view key) const;              // nothing when it is missing
    const Json& operator[](const char* key) const { return (*this)[std::string_view(key)]; }
    const Json& operator[](size_t index) const;
    const Json& operator[](int index) const { return (*this)[static_cast<size_t>(index)]; }
    bool Has(std::string_view key) const { return !(*this)[key].IsNothing(); }

    Json& Set(std::string_view key, Json value);  // on a map; an overwritten key keeps its place
    Json& Add(Json value);                        // on a list

    int Line() const { return m_line; }  // where it stood in the parsed text, from 1

private:
    friend class JsonReader;
    void Write(std::string& text) const;

    Type m_type = Type::NOTHING;
    bool m_whole = true, m_single = false;
    int m_line = 0;
    int64_t m_integer = 0;
    double m_real = 0.0;
    std::string m_text;
    std::vector<Entry> m_entries;
};

}  // namespace engine
