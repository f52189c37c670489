// A thing in a scene: a name, a layer, a place, a parent, children, and the components that make it do
// something.
#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/kernel/Component.h"
#include "engine/kernel/Object.h"
#include "engine/kernel/Transform.h"

namespace engine {

class Scene;

// What stays when an object gets another parent.
enum class Keep { WORLD, LOCAL };

// How data and Clone make a component; rows of a ComponentType table hold &MakeComponent<T>.
template <class T>
Component* MakeComponent();

class GameObject final : public Object {
public:
    // Stands at 0 with scale 1 on layer 0, active. Without a parent it lands in the active scene.
    static GameObject* Create(std::string name, GameObject* parent = nullptr);

    const std::string& Name() const { return m_name; }
    void SetName(std::string name) { m_name = std::move(name); }
    int Layer() const { return m_layer; }
    void SetLayer(int layer);
    const std::string& Tag() const { return m_tag; }
    void SetTag(std::string tag) { m_tag = std::move(tag); }
    Transform& transform() { return m_transform; }
    const Transform& transform() const { return m_transform; }
    Scene* scene() const;

    bool ActiveSelf() const { return m_activeSelf; }
    bool IsActive() const { return m_active; }  // this object and all its parents
    void SetActive(bool active);
    // Active and not about to be freed: what is drawn and touched.
    bool IsShown() const;

    GameObject* Parent() const { return m_parent; }
    void SetParent(GameObject* parent, Keep keep);
    int ChildCount() const { return static_cast<int>(m_children.size()); }
    GameObject* Child(int index) const;  // null outside the range
    const std::vector<GameObject*>& Children() const {
        return m_children;
    }  // copy it when hooks may run meanwhile
    void SetSiblingIndex(int index);
    // "leg_r/x", "../CameraFade"; inactive ones too. Null when there is none.
    GameObject* Find(std::string_view path) const;
    // The first of this name at or below this object, parents before children; inactive ones too.
    GameObject* FindBelow(std::string_view name);

    template <class T>
    T* AddComponent();
    Component* AddComponent(Component* (*make)());
    template <class T>
    T* GetComponent() const;  // the first one, or null
    template <class T>
    T* GetOrAddComponent();
    template <class T>
    std::vector<T*> GetComponents() const;
    template <class T>
    T* GetComponentInParents() const;  // this object first
    template <class T>
    std::vector<T*> GetComponentsBelow(
        bool inactiveToo = false) const;  // this object first, then its children
    const std::vector<Component*>& Components() const { return m_components; }

    // A copy of the subtree below `parent` (null: a root of the active scene) with its components' listed
    // fields; references inside it point to the copies. Hooks run as for new objects.
    GameObject* Clone(GameObject* parent = nullptr) const;

    // Leaves its parent at once; until the end of the step it can still be read and even moved elsewhere,
    // then it is freed with what is below it.
    void Destroy();
    void DestroyNow();
    // Changes whenever an object of this phone gets another parent or is destroyed.
    static uint64_t TreeVersion();
    bool IsDestroyed() const { return m_destroyed; }
    bool IsLeaving() const;  // destroyed, or something above it is, or the phone ends

private:
    friend class Component;
    friend class Phone;
    friend class Scenes;
    friend class Transform;

    GameObject(std::string name);
    ~GameObject();
    std::vector<const GameObject*> ObjectsBelow(bool inactiveToo) const;
    void Attach(Component* component, Component* (*make)());
    void Detach();
    void RefreshActive();
    void Free();  // hooks, life, and then the graveyard

    std::string m_name;
    std::string m_tag;
    Transform m_transform;
    GameObject* m_parent = nullptr;
    Scene* m_scene = nullptr;  // of a root; its children ask their root
    std::vector<GameObject*> m_children;
    std::vector<Component*> m_components;
    int m_layer = 0;
    bool m_activeSelf = true;
    bool m_active = false;
    bool m_destroyed = false;
    bool m_freed = false;
};

template <class T>
T* GameObject::AddComponent() {
    return static_cast<T*>(AddComponent(&MakeComponent<T>));
}

// An override that can't be named from here, or has another class, is one that the frame must call.
template <class T>
Component* MakeComponent() {
    T* component = new T;
    uint8_t hooks = HOOK_PHYSICS | HOOK_FRAME | HOOK_LATE;
    using Unused = void (Component::*)();
    if constexpr (requires { requires std::is_same_v<decltype(&T::OnPhysicsStep), Unused>; })
        hooks &= static_cast<uint8_t>(~HOOK_PHYSICS);
    if constexpr (requires { requires std::is_same_v<decltype(&T::OnFrame), Unused>; })
        hooks &= static_cast<uint8_t>(~HOOK_FRAME);
    if constexpr (requires { requires std::is_same_v<decltype(&T::OnLateFrame), Unused>; })
        hooks &= static_cast<uint8_t>(~HOOK_LATE);
    static_cast<Component*>(component)->m_hooks = hooks;
    return component;
}

template <class T>
T* GameObject::GetComponent() const {
    for (Component* component : m_components)
        if (T* found = dynamic_cast<T*>(component)) return found;
    return nullptr;
}

template <class T>
T* GameObject::GetOrAddComponent() {
    T* found = GetComponent<T>();
    return found ? found : AddComponent<T>();
}

template <class T>
std::vector<T*> GameObject::GetComponents() const {
    std::vector<T*> all;
    for (Component* component : m_components)
        if (T* found = dynamic_cast<T*>(component)) all.push_back(found);
    return all;
}

template <class T>
T* GameObject::GetComponentInParents() const {
    for (const GameObject* object = this; object; object = object->m_parent)
        if (T* found = object->GetComponent<T>()) return found;
    return nullptr;
}

template <class T>
std::vector<T*> GameObject::GetComponentsBelow(bool inactiveToo) const {
    std::vector<T*> all;
    for (const GameObject* object : ObjectsBelow(inactiveToo))
        for (Component* component : object->m_components)
            if (T* found = dynamic_cast<T*>(component)) all.push_back(found);
    return all;
}

template <class T>
T* Component::GetComponent() const {
    return m_gameObject->GetComponent<T>();
}

}  // namespace engine
