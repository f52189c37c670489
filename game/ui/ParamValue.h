// The value of a keyed parameter: a number, a switch, an enumerator, a text, a point or a colour. Tables of
// them are constexpr. Texts are not copied.
#pragma once
#include <concepts>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>

#include "engine/base/Vector.h"
#include "game/Game.h"

namespace game {

class ParamValue {
public:
    template <class T>
        requires(std::is_integral_v<T> || std::is_enum_v<T>)
    constexpr ParamValue(T value) : m_value(static_cast<int64_t>(value)) {}
    constexpr ParamValue(std::string_view text) : m_value(text) {}
    constexpr ParamValue(const char* text) : m_value(std::string_view(text)) {}
    ParamValue(const std::string& text) : m_value(std::string_view(text)) {}
    constexpr ParamValue(Vec2 value) : m_value(value) {}
    constexpr ParamValue(Vec3 value) : m_value(value) {}
    constexpr ParamValue(Color value) : m_value(value) {}

    // One of another kind throws: whoever wrote the table has mistaken the key.
    template <class T>
    constexpr T As() const {
        if constexpr (std::is_same_v<T, bool>) {
            return std::get<int64_t>(m_value) != 0;
        } else if constexpr (std::is_integral_v<T> || std::is_enum_v<T>) {
            return static_cast<T>(std::get<int64_t>(m_value));
        } else {
            return std::get<T>(m_value);
        }
    }

private:
    std::variant<int64_t, std::string_view, Vec2, Vec3, Color> m_value;
};

}  // namespace game
