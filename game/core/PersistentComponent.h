// A component of which a phone has one, on an object of its own. It is made at first use and outlives every
// scene.
//
//     class RPCManager : public PersistentComponent<RPCManager> {
//     public:
//         static constexpr std::string_view OBJECT_NAME = "RPCManager";
#pragma once
#include <string>

#include "engine/kernel/Component.h"
#include "engine/kernel/GameObject.h"
#include "engine/kernel/PerPhone.h"
#include "engine/kernel/Phone.h"
#include "engine/kernel/Scene.h"
#include "game/Game.h"

namespace game {

template <class T>
class PersistentComponent : public Component {
public:
    static T& instance() {
        T* made = instanceOrNull();
        if (!made) ThrowDeadReference();  // the phone ends
        return *made;
    }
    static T* instanceOrNull() {  // null once the phone has ended it
        if (!*s_instance && !Phone::Current().IsEnding()) {
            *s_instance = T::MakeObject()->template AddComponent<T>();
            static_cast<PersistentComponent&>(**s_instance).OnMade();
        }
        return s_instance->get();
    }

protected:
    static GameObject* MakeObject() {
        GameObject* object = GameObject::Create(std::string(T::OBJECT_NAME));
        Scenes::MakePersistent(*object);
        return object;
    }
    virtual void OnMade() {}  // instance() gives this object already

    static constexpr PerPhone<Ref<T>> s_instance;
};

}  // namespace game
