/*
 * Keeps the tree of objects and takes them from creation to the graveyard. m_active caches whether
 * an object and all its parents are switched on; RefreshActive carries a change down the tree and
 * calls the hooks that follow from it. Destroy only detaches an object and queues it in
 * State().leaving, while Free runs the last hooks and buries the subtree. Hooks may change the
 * tree while these methods run, so lists are copied or walked by index, and flags are checked
 * again after hooks.
 */
#include "engine/kernel/GameObject.h"

#include <algorithm>

#include "engine/base/Changes.h"
#include "engine/kernel/PhoneState.h"

namespace engine {
namespace {

template <class T>
void Erase(std::vector<T*>& list, const T* entry) {
    auto found = std::find(list.begin(), list.end(), entry);
    if (found != list.end()) list.erase(found);
}

}  // namespace

GameObject::GameObject(std::string name) : m_name(std::move(name)), m_transform(*this) {}

GameObject::~GameObject() = default;

GameObject* GameObject::Create(std::string name, GameObject* parent) {
    auto* object = new GameObject(std::move(name));
    if (parent) {
        object->m_parent = parent;
        parent->m_children.push_back(object);
        // Set directly, without RefreshActive: a new object has no components yet, so no hooks are
        // due.
        object->m_active = parent->m_active;
    } else {
        object->m_scene = State().active;
        object->m_scene->m_roots.push_back(object);
        object->m_active = true;
    }
    if (parent && parent->m_freed) object->Destroy();  // a last hook made it; it goes with its parent
    return object;
}

void GameObject::SetLayer(int layer) { m_layer = layer; }

// Null for an object below a detached root, such as one that Destroy took out of the tree.
Scene* GameObject::scene() const {
    const GameObject* root = this;
    while (root->m_parent) root = root->m_parent;
    return root->m_scene;
}

void GameObject::SetActive(bool active) {
    if (m_freed || !Changes(m_activeSelf, active)) return;
    RefreshActive();
}

bool GameObject::IsShown() const {
    // Destroy leaves m_active as it was, so the flag alone isn't enough while something is
    // leaving. With nothing leaving, the walk up the parents is saved.
    if (!m_active || State().leaving.empty()) return m_active;
    for (const GameObject* object = this; object; object = object->m_parent)
        if (object->m_destroyed) return false;
    return true;
}

bool GameObject::IsLeaving() const {
    for (const GameObject* object = this; object; object = object->m_parent)
        if (object->m_destroyed) return true;
    return Phone::Current().IsEnding();
}

// Works out m_active anew and, if it differs, first sets it in the whole subtree and only then
// calls hooks, so that a hook sees the final state of every object that changes. Callers change
// m_activeSelf, m_freed or m_parent before.
void GameObject::RefreshActive() {
    bool active = m_activeSelf && !m_freed && (!m_parent || m_parent->m_active);
    if (active == m_active) return;
    // Freed objects stay readable until the end of the step, so plain pointers serve while hooks run.
    std::vector<GameObject*> changed{this};
    m_active = active;
    for (std::size_t i = 0; i < changed.size(); ++i) {
        std::size_t at = i + 1;
        for (GameObject* child : changed[i]->m_children) {
            // A child that is switched off itself stays inactive either way, and so does what is
            // below it.
            if (!child->m_activeSelf || child->m_active == active) continue;
            child->m_active = active;
            // Inserting right behind the parent gives parents before children, siblings in order.
            // For A with children B and C, and D below B, the list grows from A to A B C to A B D
            // C.
            changed.insert(changed.begin() + static_cast<std::ptrdiff_t>(at++), child);
        }
    }
    if (active) {
        for (GameObject* object : changed) {
            // By index, as a hook may add components; Start does nothing for one that was already
            // started by AddComponent. The loop ends when a hook switches the object off.
            for (std::size_t i = 0; i < object->m_components.size() && object->m_active; ++i)
                HookCaller::Start(*object->m_components[i]);
        }
        return;
    }
    for (GameObject* object : changed) {
        // Copied because OnDisabled may destroy components, which erases them from m_components.
        std::vector<Component*> components = object->m_components;
        for (Component* component : components) {
            if (!component->m_shown || object->m_active) continue;
            component->m_shown = false;
            HookCaller::Call(*component, &Component::OnDisabled);
        }
    }
    for (GameObject* object : changed) {
        if (object->m_active) continue;  // a hook switched it on again
        // This includes components that are disabled, since their routines run on until the object
        // goes inactive. It waits until the OnDisabled hooks are through.
        for (Component* component : object->m_components) State().routines.StopAll(*component);
    }
}

uint64_t GameObject::TreeVersion() { return State().treeVersion; }

// Leaves the object without parent and scene. m_active isn't touched: callers that need it to
// follow call RefreshActive themselves.
void GameObject::Detach() {
    ++State().treeVersion;
    if (m_parent) {
        Erase(m_parent->m_children, this);
        m_parent = nullptr;
    } else if (m_scene) {
        Erase(m_scene->m_roots, this);
        m_scene = nullptr;
    }
}

void GameObject::SetParent(GameObject* parent, Keep keep) {
    // A null parent alone doesn't mean "already a root": a detached object has no scene either,
    // and goes on to become a root of the active scene.
    if (parent == m_parent && (parent || m_scene)) return;
    for (GameObject* above = parent; above; above = above->m_parent) {
        if (above == this) {
            LogWarning("\"" + m_name + "\" can't stand below itself");
            return;
        }
    }
    // Must be read before Detach, while the old parent still counts.
    Mat4 world = m_transform.WorldMatrix();
    Detach();
    m_parent = parent;
    if (parent) {
        parent->m_children.push_back(this);
    } else {
        m_scene = State().active;
        m_scene->m_roots.push_back(this);
    }
    if (keep == Keep::WORLD) {
        m_transform.Place(world);
    } else {
        m_transform.m_moved = false;
        m_transform.MarkMoved();
    }
    RefreshActive();
    if (parent && parent->m_freed) Destroy();
}

GameObject* GameObject::Child(int index) const {
    return index >= 0 && index < ChildCount() ? m_children[static_cast<std::size_t>(index)] : nullptr;
}

void GameObject::SetSiblingIndex(int index) {
    if (!m_parent && !m_scene) return;
    std::vector<GameObject*>& siblings = m_parent ? m_parent->m_children : m_scene->m_roots;
    Erase(siblings, this);
    // Clamped after the removal, so that the end is a valid place: of 4 siblings 3 remain, and
    // index 9 becomes 3, the last place.
    index = std::clamp(index, 0, static_cast<int>(siblings.size()));
    siblings.insert(siblings.begin() + index, this);
}

// Takes one name after another off the path: "a/b" looks for a child "a", then for "b" among its
// children. An empty path gives this object, and ".." at a root gives null. There is no way back:
// if the first of two children named "a" has no "b", the result is null.
GameObject* GameObject::Find(std::string_view path) const {
    const GameObject* object = this;
    while (object && !path.empty()) {
        std::size_t slash = path.find('/');
        std::string_view name = path.substr(0, slash);
        path = slash == std::string_view::npos ? std::string_view() : path.substr(slash + 1);
        if (name == "..") {
            object = object->m_parent;
            continue;
        }
        auto found = std::find_if(object->m_children.begin(), object->m_children.end(),
                                  [&](GameObject* child) { return child->m_name == name; });
        object = found == object->m_children.end() ? nullptr : *found;
    }
    return const_cast<GameObject*>(object);
}

// Parents before children, siblings in order.
std::vector<const GameObject*> GameObject::ObjectsBelow(bool inactiveToo) const {
    std::vector<const GameObject*> all, open{this};
    while (!open.empty()) {
        const GameObject* object = open.back();
        open.pop_back();
        // Nothing below an inactive object is active, so its whole branch can be left out.
        if (!inactiveToo && !object->m_active) continue;
        all.push_back(object);
        // Pushed in reverse, because the last entry is taken first: children B and C go in as C,
        // B, and B comes out with all its own children before C.
        open.insert(open.end(), object->m_children.rbegin(), object->m_children.rend());
    }
    return all;
}

// Depth first: a match deep below the first child wins over the second child itself.
GameObject* GameObject::FindBelow(std::string_view name) {
    if (m_name == name) return this;
    for (GameObject* child : m_children)
        if (GameObject* found = child->FindBelow(name)) return found;
    return nullptr;
}

Component* GameObject::AddComponent(Component* (*make)()) {
    Component* component = make();
    Attach(component, make);
    // On an active object OnCreated and OnEnabled have run when this returns; otherwise
    // RefreshActive calls Start later.
    if (m_active) HookCaller::Start(*component);
    return component;
}

void GameObject::Attach(Component* component, Component* (*make)()) {
    PhoneState& state = State();
    component->m_gameObject = this;
    component->m_make = make;
    m_components.push_back(component);
    // Needs m_hooks to be set already, as MakeComponent does. Attach itself calls no hook, which
    // Clone relies on.
    if (component->m_hooks != 0) state.stepped.push_back(component);
}

GameObject* GameObject::Clone(GameObject* parent) const {
    // The copies are made switched off, get their fields, and become active when all of them stand.
    std::vector<std::pair<const GameObject*, GameObject*>> copies;
    std::vector<std::pair<const Component*, Component*>> components;
    auto copy = [&](auto& self, const GameObject& from, GameObject* below) -> GameObject* {
        GameObject* to = Create(from.m_name, below);
        // Only the first copy needs SetActive: the others are created below an inactive object and
        // have no hooks to wait for.
        if (copies.empty()) to->SetActive(false);
        copies.emplace_back(&from, to);
        to->m_layer = from.m_layer;
        to->m_tag = from.m_tag;
        if (copies.size() > 1) to->m_activeSelf = from.m_activeSelf, to->m_active = false;
        to->m_transform.m_position = from.m_transform.m_position;
        to->m_transform.m_angles = from.m_transform.m_angles;
        to->m_transform.m_scale = from.m_transform.m_scale;
        for (Component* component : from.m_components) {
            Component* made = component->m_make();
            to->Attach(made, component->m_make);
            made->m_enabled = component->m_enabled;
            components.emplace_back(component, made);
        }
        for (GameObject* child : from.m_children)
            if (child != copies.front().second)
                self(self, *child, to);  // the copy may stand below its original
        return to;
    };
    GameObject* root = copy(copy, *this, parent);
    std::unordered_map<const Component*, Component*> twins(components.begin(), components.end());
    // Fields come in a second pass, when the whole subtree is copied, since a reference may lead
    // to an object that is copied later than its holder. References that lead out of the subtree
    // keep their target.
    for (auto& [from, made] : components) {
        for (const Member& member : MemberTable::Of(*from).All()) {
            if (!member.get || !member.set) continue;
            MemberValue value = member.get(*from);
            if (auto* object = std::get_if<Ref<GameObject>>(&value)) {
                for (auto& [original, twin] : copies)
                    if (object->get() == original) value = Ref<GameObject>(twin);
            } else if (auto* component = std::get_if<Ref<Component>>(&value)) {
                auto twin = twins.find(component->get());
                if (twin != twins.end()) value = Ref<Component>(twin->second);
            }
            member.set(*made, value);
        }
    }
    // A widget that was given its pivot has moved.
    for (auto& [from, to] : copies) to->m_transform.SetLocalPosition(from->m_transform.m_position);
    // Last of all, so that the hooks find complete fields and references.
    root->SetActive(m_activeSelf);
    return root;
}

void GameObject::Destroy() {
    if (m_destroyed || m_freed) return;
    // Only the top object gets the mark; IsShown and IsLeaving find it from below by walking up
    // the parents.
    m_destroyed = true;
    bool active = m_active;
    Detach();
    m_active = active;  // hooks and routines of this step run on
    State().leaving.push_back(this);
}

// Runs the last hooks before it returns. After an earlier Destroy the object is still in
// State().leaving, and m_freed makes a second Free do nothing.
void GameObject::DestroyNow() {
    if (m_freed) return;
    m_destroyed = true;
    Detach();
    Free();
}

void GameObject::Free() {
    if (m_freed) return;
    m_destroyed = true;  // hooks can see that it goes for good
    Detach();            // it may have been moved since it was destroyed
    m_activeSelf = false;
    // Calls OnDisabled throughout the subtree before the first OnDestroyed.
    RefreshActive();
    std::vector<GameObject*> all{this};
    // The list grows while it is walked, until it holds the whole subtree, parents first.
    for (std::size_t i = 0; i < all.size(); ++i)
        all.insert(all.end(), all[i]->m_children.begin(), all[i]->m_children.end());
    for (GameObject* object : all) {
        std::vector<Component*> components = object->m_components;
        for (Component* component : components) {
            State().routines.StopAll(*component);
            if (component->m_created && !component->m_gone)
                HookCaller::Call(*component, &Component::OnDestroyed);
        }
    }
    // These hooks may have moved things away, or made new ones.
    all.assign(1, this);
    for (std::size_t i = 0; i < all.size(); ++i)
        all.insert(all.end(), all[i]->m_children.begin(), all[i]->m_children.end());
    PhoneState& state = State();
    for (GameObject* object : all) {
        // A hook may have freed this one already through DestroyNow; it must not enter the graves
        // twice.
        if (object->m_freed) continue;
        object->m_freed = true;
        object->m_destroyed = true;
        object->EndLife();
        state.objectGraves.push_back(object);
        for (Component* component : object->m_components) {
            // Components stay in m_components, but m_gone keeps Start, Step and Touch from calling
            // their hooks.
            component->m_gone = true;
            component->EndLife();
            state.componentGraves.push_back(component);
        }
    }
}

}  // namespace engine
