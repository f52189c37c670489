// Scenes by name. A scene is code: its function builds objects below an inactive root, which is activated
// when all of them stand.
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/kernel/Object.h"
#include "engine/kernel/Ref.h"

namespace engine {

class GameObject;

struct SceneEntry {
    std::string_view name;
    void (*build)(GameObject& root);
};

class Scene : public Object {
public:
    explicit Scene(std::string name) : m_name(std::move(name)) {}
    const std::string& Name() const { return m_name; }
    const std::vector<GameObject*>& Roots() const { return m_roots; }

private:
    friend class GameObject;
    friend class Phone;
    friend class Scenes;
    std::string m_name;
    std::vector<GameObject*> m_roots;
};

// Work that takes until a later step. Routines wait for it: co_await Scenes::LoadOnTop("ChickenRace");
class Operation {
public:
    bool IsOver() const { return m_over; }
    void Finish() { m_over = true; }

private:
    bool m_over = false;
};

class Scenes {
public:
    static bool Exists(std::string_view name);
    // Takes effect at the end of this step: everything but persistent objects is destroyed, then the scene is
    // built. An unknown name is a warning, and nothing happens.
    static std::shared_ptr<Operation> Load(std::string_view name);
    static std::shared_ptr<Operation> LoadOnTop(std::string_view name);  // the active scene stays the same
    static std::shared_ptr<Operation> Unload(std::string_view name);     // an unknown one does nothing
    static std::shared_ptr<Operation> Unload(Ref<Scene> scene);

    static Scene* Active();  // where new objects without a parent land
    static void SetActive(Scene& scene);
    static Scene* Find(std::string_view name);       // a loaded one; the first of this name
    static std::vector<Scene*> All();                // loaded ones in order, the persistent one left out
    static void MakePersistent(GameObject& object);  // it outlives scene changes, with what is below it
    static std::vector<GameObject*> Roots();         // of all scenes, the persistent ones last
    // The first object with this path ("UI Root/PanelDefault") in any scene; null when there is none.
    static GameObject* FindObject(std::string_view path);
};

}  // namespace engine
