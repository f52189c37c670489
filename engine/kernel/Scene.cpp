/*
 * Turns scene names into queued work and answers questions about the loaded scenes. Loading and
 * unloading don't touch a scene here: they append a request to State().sceneRequests and hand back
 * the Operation stored with it, or one that is already over when there is nothing to do. The
 * lookups read the phone's scene list directly. The persistent scene is kept apart from that list,
 * so Roots() adds it by hand.
 */
#include "engine/kernel/Scene.h"

#include "engine/kernel/PhoneState.h"

namespace engine {
namespace {

// Tables are searched in their order and the first entry of a name wins. The result points into
// the table itself, so the table must outlive any request that carries it.
const SceneEntry* FindEntry(std::string_view name) {
    for (std::span<const SceneEntry> table : State().options.scenes)
        for (const SceneEntry& entry : table)
            if (entry.name == name) return &entry;
    return nullptr;
}

std::shared_ptr<Operation> Ask(SceneRequest::Kind kind, std::string_view name) {
    auto operation = std::make_shared<Operation>();
    const SceneEntry* entry = FindEntry(name);
    // An unknown name still gives an operation, one that is over at once, so a routine waiting for
    // it goes on.
    if (!entry) {
        LogWarning("there is no scene \"" + std::string(name) + "\"");
        operation->Finish();
        return operation;
    }
    State().sceneRequests.push_back({kind, entry, nullptr, operation});
    return operation;
}

}  // namespace

bool Scenes::Exists(std::string_view name) { return FindEntry(name) != nullptr; }

std::shared_ptr<Operation> Scenes::Load(std::string_view name) { return Ask(SceneRequest::Kind::LOAD, name); }

std::shared_ptr<Operation> Scenes::LoadOnTop(std::string_view name) {
    return Ask(SceneRequest::Kind::LOAD_ON_TOP, name);
}

// Find gives null for an unknown name, which the other overload answers with a finished operation.
std::shared_ptr<Operation> Scenes::Unload(std::string_view name) { return Unload(Ref<Scene>(Find(name))); }

std::shared_ptr<Operation> Scenes::Unload(Ref<Scene> scene) {
    auto operation = std::make_shared<Operation>();
    if (scene) {
        State().sceneRequests.push_back({SceneRequest::Kind::UNLOAD, nullptr, scene, operation});
    } else {
        operation->Finish();
    }
    return operation;
}

Scene* Scenes::Active() { return State().active; }
void Scenes::SetActive(Scene& scene) { State().active = &scene; }

Scene* Scenes::Find(std::string_view name) {
    for (const std::unique_ptr<Scene>& scene : State().scenes)
        if (scene->Name() == name) return scene.get();
    return nullptr;
}

std::vector<Scene*> Scenes::All() {
    std::vector<Scene*> all;
    for (const std::unique_ptr<Scene>& scene : State().scenes) all.push_back(scene.get());
    return all;
}

void Scenes::MakePersistent(GameObject& object) {
    Scene* active = State().active;
    // The persistent scene is made active for a moment because an object that loses its parent
    // lands in the active scene. The caller's active scene is put back at the end.
    State().active = State().persistent.get();
    if (object.Parent()) {
        object.SetParent(nullptr, Keep::WORLD);
    } else if (object.m_scene != State().active) {
        object.Detach();
        object.m_scene = State().active;
        object.m_scene->m_roots.push_back(&object);
    }
    State().active = active;
}

std::vector<GameObject*> Scenes::Roots() {
    std::vector<GameObject*> roots;
    for (const std::unique_ptr<Scene>& scene : State().scenes)
        roots.insert(roots.end(), scene->m_roots.begin(), scene->m_roots.end());
    const std::vector<GameObject*>& persistent = State().persistent->m_roots;
    roots.insert(roots.end(), persistent.begin(), persistent.end());
    return roots;
}

// For "UI Root/PanelDefault" a root named "UI Root" is asked for "PanelDefault". Each root is also
// asked for the whole path, so a match deep below an early root beats a later root of that name.
GameObject* Scenes::FindObject(std::string_view path) {
    std::string_view first = path.substr(0, path.find('/'));
    std::string_view rest = first.size() < path.size() ? path.substr(first.size() + 1) : std::string_view();
    for (GameObject* root : Roots()) {
        if (root->Name() == first)
            if (GameObject* found = root->Find(rest)) return found;
        if (GameObject* found = root->Find(path)) return found;
    }
    return nullptr;
}

}  // namespace engine
