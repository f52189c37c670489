// Hands on what its object, or the body that it is, touches: for owners who watch several.
#pragma once
#include "engine/kernel/Action.h"
#include "engine/kernel/Component.h"
#include "engine/physics/Contact.h"
#include "game/Game.h"

namespace game {

class CommonCollisionY : public Component {
public:
    Action<const engine::Contact&> CollisionEnterProcess, CollisionStayProcess, CollisionExitProcess;

protected:
    void OnContact(const engine::Contact& contact) override {
        using Phase = engine::Contact::Phase;
        const auto& process = contact.phase == Phase::BEGIN  ? CollisionEnterProcess
                              : contact.phase == Phase::STAY ? CollisionStayProcess
                                                             : CollisionExitProcess;
        process(contact);
    }
};

}  // namespace game
