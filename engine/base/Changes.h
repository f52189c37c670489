// For setters, whose work begins only with another value:
//     if (Changes(m_color, color)) MarkChanged();
#pragma once
#include <type_traits>
#include <utility>

namespace engine {

template <class T>
bool Changes(T& field, std::type_identity_t<T> value) {
    if (field == value) return false;
    field = std::move(value);
    return true;
}

}  // namespace engine
