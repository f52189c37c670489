// The fields and operations of a component that data may name. A class lists them once:
//
//     void CommonSprite::Members(MemberTable& table) const {
//         Component::Members(table);
//         table.Field("fillAmount", &CommonSprite::m_fillAmount);
//         table.Property("width", &CommonSprite::Width, &CommonSprite::SetWidth);
//         table.Property("red", +[](const CommonSprite& s) { return s.m_color.r; },
//                        +[](CommonSprite& s, float red) { s.SetColor({red, 0.0f, 0.0f}); });
//         table.Operation("Blink", &CommonSprite::Blink);
//     }
#pragma once
#include <algorithm>
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeindex>
#include <variant>
#include <vector>

#include "engine/base/Vector.h"
#include "engine/kernel/GameObject.h"

namespace engine {

// An asset with its type, so that a picture never ends up where a sound is expected. Also any other value,
// which then only copies of a component understand.
struct AssetValue {
    std::shared_ptr<const void> asset;
    std::type_index type = typeid(void);
};

using MemberValue = std::variant<std::monostate, bool, int32_t, float, Vec2, Vec3, Vec4, Color, std::string,
                                 Ref<GameObject>, Ref<Component>, AssetValue>;

struct Member {
    std::string name;
    std::function<MemberValue(const Component&)> get;         // empty for an operation
    std::function<void(Component&, const MemberValue&)> set;  // numbers of another kind are converted
    std::function<void(Component&, int32_t)> call;            // empty for a field
};

// False when the value is of another kind and can't be made into a T; `into` then stays as it was.
bool Convert(const MemberValue& value, bool& into);
bool Convert(const MemberValue& value, int32_t& into);  // a real number is cut toward zero
bool Convert(const MemberValue& value, float& into);
bool Convert(const MemberValue& value, Rect& into);
bool Convert(const MemberValue& value, std::string_view& into);  // of the value's own text
template <class T>
bool Convert(const MemberValue& value, T& into) {
    if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>) {
        std::conditional_t<std::is_floating_point_v<T>, float, int32_t> number{};
        if (!Convert(value, number)) return false;
        into = static_cast<T>(number);
        return true;
    } else if constexpr (std::is_constructible_v<MemberValue, const T&>) {
        const T* same = std::get_if<T>(&value);
        if (same) into = *same;
        return same;
    } else {
        const AssetValue* same = std::get_if<AssetValue>(&value);
        if (!same || !same->asset || same->type != typeid(T)) return false;
        into = *static_cast<const T*>(same->asset.get());
        return true;
    }
}
template <class T>
bool Convert(const MemberValue& value, Ref<T>& into) {
    if (const Ref<GameObject>* object = std::get_if<Ref<GameObject>>(&value)) {
        if constexpr (std::is_same_v<T, GameObject>) {
            into = *object;
        } else {
            into = *object ? (*object)->template GetComponent<T>() : nullptr;
        }
        return true;
    }
    if constexpr (!std::is_same_v<T, GameObject>) {
        if (const Ref<Component>* component = std::get_if<Ref<Component>>(&value)) {
            into = dynamic_cast<T*>(component->get());
            return true;
        }
    }
    return false;
}
template <class T>
bool Convert(const MemberValue& value, std::shared_ptr<T>& into) {
    const AssetValue* asset = std::get_if<AssetValue>(&value);
    if (!asset || (asset->asset && asset->type != typeid(T))) return false;
    into = std::const_pointer_cast<T>(std::static_pointer_cast<const T>(asset->asset));
    return true;
}

template <class T>
MemberValue ToMemberValue(const T& value) {
    if constexpr (std::is_same_v<T, bool>) {
        return value;
    } else if constexpr (std::is_integral_v<T> && sizeof(T) > sizeof(int32_t)) {  // data knows no larger ones
        return static_cast<int32_t>(std::clamp<T>(value, INT32_MIN, INT32_MAX));
    } else if constexpr (std::is_enum_v<T> || std::is_integral_v<T>) {
        return static_cast<int32_t>(value);
    } else if constexpr (std::is_floating_point_v<T>) {
        return static_cast<float>(value);
    } else if constexpr (std::is_same_v<T, Rect>) {
        return Vec4{value.x, value.y, value.width, value.height};
    } else if constexpr (std::is_same_v<T, std::string_view>) {
        return std::string(value);
    } else if constexpr (requires {
                             value.get();
                             value.use_count();
                         }) {
        return AssetValue{value, typeid(std::remove_reference_t<decltype(*value.get())>)};
    } else if constexpr (std::is_constructible_v<Ref<Component>, const T&>) {
        return Ref<Component>(value);
    } else if constexpr (std::is_constructible_v<MemberValue, const T&>) {
        return MemberValue(value);
    } else {
        return AssetValue{std::make_shared<const T>(value), typeid(T)};
    }
}

// Whose value a getter reads or a setter writes. Either is a method, or a function whose first parameter is
// the component.
template <class T, class V>
struct MemberAccess {
    using Owner = T;
    using Value = std::remove_cvref_t<V>;
};
template <class T, class V>
MemberAccess<T, V> AccessOf(V (T::*)() const);
template <class T, class V>
MemberAccess<T, V> AccessOf(V (*)(const T&));
template <class T, class V, class R>
MemberAccess<T, V> AccessOf(R (T::*)(V));
template <class T, class V, class R>
MemberAccess<T, V> AccessOf(R (*)(T&, V));

class MemberTable {
public:
    template <class T, class V>
    void Field(std::string_view name, V T::* field) {
        Add({std::string(name),
             [field](const Component& c) { return ToMemberValue(static_cast<const T&>(c).*field); },
             [field](Component& c, const MemberValue& value) { Convert(value, static_cast<T&>(c).*field); },
             {}});
    }
    template <class T, class S, class V>
    void Field(std::string_view name, S T::* whole, V S::* field) {
        Add({std::string(name),
             [=](const Component& c) { return ToMemberValue(static_cast<const T&>(c).*whole.*field); },
             [=](Component& c, const MemberValue& value) {
                 Convert(value, static_cast<T&>(c).*whole.*field);
             },
             {}});
    }
    // `changed` is called after data has written the field.
    template <class T, class V, class U, class R>
    void Field(std::string_view name, V T::* field, R (U::*changed)()) {
        Field(name, field);
        Member& member = m_members[Find(name) - m_members.data()];
        member.set = [write = std::move(member.set), changed](Component& c, const MemberValue& value) {
            write(c, value);
            (static_cast<U&>(c).*changed)();
        };
    }
    template <class G, class S>
    void Property(std::string_view name, G getter, S setter) {
        using From = decltype(AccessOf(getter));
        using To = decltype(AccessOf(setter));
        Add({std::string(name),
             [getter](const Component& c) {
                 return ToMemberValue(std::invoke(getter, static_cast<const From::Owner&>(c)));
             },
             [setter](Component& c, const MemberValue& value) {
                 typename To::Value converted{};
                 if (Convert(value, converted))
                     std::invoke(setter, static_cast<To::Owner&>(c), std::move(converted));
             },
             {}});
    }
    template <class T, class R>
    void Operation(std::string_view name, R (T::*method)()) {
        Add({std::string(name), {}, {}, [method](Component& c, int32_t) { (static_cast<T&>(c).*method)(); }});
    }
    template <class T, class R>
    void Operation(std::string_view name, R (T::*method)(int32_t)) {
        Add({std::string(name), {}, {}, [method](Component& c, int32_t n) {
                 (static_cast<T&>(c).*method)(n);
             }});
    }

    const Member* Find(std::string_view name) const;
    const std::vector<Member>& All() const { return m_members; }

    // The table of this component's class; made once a phone.
    static const MemberTable& Of(const Component& component);

private:
    void Add(Member member);  // a later one of the same name replaces
    std::vector<Member> m_members;
};

}  // namespace engine
