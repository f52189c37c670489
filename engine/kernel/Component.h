// What makes an object do something: hooks that the frame calls, and routines.
//
// Hooks run in the order in which the components were added. Before OnStarted no stepped hook comes
// (OnPhysicsStep, OnContact, OnFrame, OnLateFrame, OnImage). On an inactive object OnCreated and OnEnabled
// wait for the first activation, so Init(), setters and tweens must work before them.
#pragma once
#include <memory>
#include <vector>

#include "engine/kernel/Object.h"
#include "engine/kernel/Ref.h"
#include "engine/kernel/Routine.h"

namespace engine {

class GameObject;
class MemberTable;
class StateHash;
class Transform;
struct Contact;
struct ImagePass;

enum HookBit : uint8_t { HOOK_PHYSICS = 1, HOOK_FRAME = 2, HOOK_LATE = 4 };

class Component : public Object {
public:
    virtual ~Component();

    GameObject& gameObject() const { return *m_gameObject; }
    Transform& transform() const;
    template <class T>
    T* GetComponent() const;  // a component of the same object, or null

    // A component's own switch: off, it gets no stepped hooks, while its routines run on.
    bool IsEnabled() const { return m_enabled; }
    void SetEnabled(bool enabled);
    bool IsActiveAndEnabled() const;

    // Runs the routine up to its first wait and owns it. On an inactive object nothing starts: a warning, and
    // the handle reads as ended.
    RoutineHandle StartRoutine(Routine routine);
    void StopRoutines();  // those started on this component

    void Destroy();  // takes effect at once; the memory stays until the end of the step

    // Names the fields and operations that data may use: object templates, clips, tweens by name and Clone.
    // Overriders call the base class first.
    virtual void Members(MemberTable& table) const;
    // Adds what a replay must reproduce beyond the object's own name, place and active flag: colours above
    // all.
    virtual void AddToHash(StateHash& hash) const;

protected:
    Component() = default;

    virtual void OnCreated() {}
    virtual void OnEnabled() {}
    virtual void OnStarted() {}
    virtual void OnPhysicsStep() {}
    virtual void OnContact(const Contact& contact) {}
    virtual void OnFrame() {}
    virtual void OnLateFrame() {}
    virtual void OnImage(ImagePass& pass) {}  // on a camera's object: source to destination
    virtual void OnPaused() {}
    virtual void OnResumed() {}
    virtual void OnDisabled() {}
    virtual void OnDestroyed() {}

private:
    friend class GameObject;
    friend class Phone;
    friend class RoutineScheduler;
    friend class HookCaller;
    template <class T>
    friend Component* MakeComponent();
    friend class Drawing;  // OnImage

    GameObject* m_gameObject = nullptr;
    Component* (*m_make)() = nullptr;  // another of its kind
    std::vector<std::shared_ptr<RoutineTask>> m_routines;
    bool m_enabled = true;
    bool m_created = false;
    bool m_shown = false;  // OnEnabled was the last of OnEnabled and OnDisabled
    bool m_started = false;
    bool m_gone = false;
    uint8_t m_hooks = 0;  // the stepped hooks that its class has
};

}  // namespace engine

#include "engine/kernel/GameObject.h"
