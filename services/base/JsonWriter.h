// Writes one JSON text, compact and in the order of the calls.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace services {

// The phones read with a small scanner of their own, so texts go out as they are: no \u, line breaks as the
// pair \n; quotes and other escapes are dropped. An object or array that stays empty is left out with its key.
//
//     json.Object().Object("system").Add("response", 200).End().End();
class JsonWriter {
public:
    JsonWriter& Object(std::string_view key = {}) { return Open(key, '{'); }
    JsonWriter& Array(std::string_view key = {}) { return Open(key, '['); }
    JsonWriter& End(bool keepEmpty = false);

    template <typename T>
        requires(std::is_integral_v<T> || std::is_enum_v<T>)
    JsonWriter& Add(std::string_view key, T value) {
        return AddNumber(key, static_cast<std::int64_t>(value));
    }
    JsonWriter& Add(std::string_view key, std::string_view text);
    JsonWriter& AddEmbedded(std::string_view key, std::string_view json);  // as a text with escaped quotes
    JsonWriter& AddRaw(std::string_view key, std::string_view json);       // as it is

    const std::string& Text() const { return m_text; }

private:
    JsonWriter& AddNumber(std::string_view key, std::int64_t value);
    JsonWriter& Open(std::string_view key, char bracket);
    void Key(std::string_view key);

    struct Level {
        std::size_t start;  // where its key began, the comma before it included
        char closing;
    };
    std::string m_text;
    std::vector<Level> m_levels;
};

}  // namespace services
