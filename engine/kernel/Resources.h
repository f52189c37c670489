// Built-in assets by kind and path without extension: Resources::Load<Atlas>("Atlas/UI"). A miss is null and
// no error; callers log what they make of it. The same path gives the same asset while somebody holds it.
#pragma once
#include <functional>
#include <memory>
#include <string_view>
#include <typeindex>
#include <utility>

namespace engine {

// Where assets come from. Shared by the phones of a process; must bear calls from several threads.
class ResourceStore {
public:
    virtual ~ResourceStore() = default;
    // `type` is the asked class; the result points to one of it, or is null.
    virtual std::shared_ptr<const void> Load(std::type_index type, std::string_view path) = 0;
    virtual void ReleaseUnused() {}  // assets that nobody holds any more
};

class Resources {
public:
    template <class T>
    static std::shared_ptr<const T> Load(std::string_view path) {
        return std::static_pointer_cast<const T>(LoadAny(typeid(T), path));
    }
    static std::shared_ptr<const void> LoadAny(std::type_index type, std::string_view path);
    static void ReleaseUnused();
};

}  // namespace engine
