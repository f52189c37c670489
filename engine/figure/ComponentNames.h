// Component classes by the names that data uses.
#pragma once
#include <string>
#include <string_view>

namespace engine {

class Component;

std::string ClassName(const Component& component);  // "SpriteRenderer", without its namespace
// The engine's own classes, then those that the phone was given. Null when there is none.
Component* (*FindComponentClass(std::string_view name))();

}  // namespace engine
