// A class's own name, without its namespaces: objects made for a component are called like it.
#pragma once
#include <string_view>

namespace engine {

template <class T>
constexpr std::string_view TypeName() {
    std::string_view text = __PRETTY_FUNCTION__;  // "... TypeName() [T = game::CommonButton3]"
    text.remove_prefix(text.find("T = ") + 4);
    text.remove_suffix(1);
    size_t scope = text.rfind("::");
    return scope == text.npos ? text : text.substr(scope + 2);
}

}  // namespace engine
