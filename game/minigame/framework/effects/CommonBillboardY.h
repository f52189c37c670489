// Things of a 3D scene that always face somebody: as a component, or stepped by their owner.
//
//     tree->AddComponent<CommonBillboardY>()->Init(nullptr, {});     // faces the main camera
#pragma once
#include "engine/base/Enum.h"
#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace game {

struct Billboard {
    ENUM(LookDir, Horizontal = 0, Vertical = 1, Both = 2);

    Ref<GameObject> target;
    Vec3 offsetAngle;             // degrees, added after the turn
    bool isAdjustAngleZ = false;  // off: it never rolls
    LookDir lookDir = LookDir::Horizontal;

    void SetTarget(GameObject* newTarget) { target = newTarget; }

protected:
    void Set(GameObject* newTarget, Vec3 angle);  // null: the main camera
    void Turn(GameObject& self) const;
};

class CommonBillboardY : public Component, public Billboard {
public:
    void Init(GameObject* target, Vec3 offsetAngle) { Set(target, offsetAngle); }

protected:
    void OnFrame() override { Turn(gameObject()); }
};

class CommonBillboardY2 : public Billboard {
public:
    void Init(GameObject* self_, GameObject* target, Vec3 offsetAngle);
    void Exec() const;  // once a frame, after everything else has moved

    Ref<GameObject> self;
};

}  // namespace game
