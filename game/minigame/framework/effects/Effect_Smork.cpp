/*
 * Carries one puff from push to end. Generate hangs it under its parent, starts its life and gives
 * its body a push and a spin; Exec then ages it step by step until it destroys its object. The
 * steps come either from the owner or from RunByItself: both together would age it twice as fast.
 */
#include "game/minigame/framework/effects/Effect_Smork.h"

#include "engine/base/Text.h"
#include "engine/kernel/Members.h"
#include "engine/physics/FallingBody.h"
#include "engine/widget/UIBasicSprite.h"
#include "game/core/Chance.h"

namespace game {

namespace {

constexpr float SPIN = 12.0f;  // degrees a second for a turning push of 1

}  // namespace

void Effect_Smork::Generate(Vec3 startPos, Vec2 startAccel, GameObject* parent, bool useCoroutine) {
    gameObject().SetParent(parent, Keep::LOCAL);
    transform().SetLocalPosition(startPos);
    transform().SetLocalScale(Scale(startScale));
    m_life.Begin(startScale);
    gameObject().SetActive(true);

    Random& dice = Chance();
    sprite = GetComponent<SpriteWidget>();
    sprite->SetSpriteName(Format("smog_{0:00}", dice.Int(1, 4)));
    FallingBody* body = gameObject().GetOrAddComponent<FallingBody>();
    body->Push(startAccel);
    body->Spin(dice.Float(-0.5f, 0.5f) * rotationSpeed * SPIN);
    active = true;
    if (useCoroutine) StartRoutine(RunByItself());
}

// Adds up the local positions from start to just below parent: a place of 10 in a box at 100 gives
// 110, plus offset. Scales and turns on the way don't count, and if parent isn't above start the
// sum runs up to the root.
void Effect_Smork::Generate(const GameObject& start, Vec3 offset, Vec2 startAccel, GameObject* parent) {
    for (const GameObject* object = &start; object && object != parent; object = object->Parent())
        offset += object->transform().LocalPosition();
    Generate(offset, startAccel, parent, false);
}

Routine Effect_Smork::RunByItself() {
    for (; active; co_await NextFrame()) Exec();
}

void Effect_Smork::Exec() {
    if (!active) return;
    // At the default alphaRate of 0.01 a life of 1 lasts about 100 steps.
    m_life.Step(scaleupRate, alphaRate);
    transform().SetLocalScale(Scale(m_life.Size()));
    if (!m_life.IsOver()) return;
    active = false;
    gameObject().Destroy();
}

void Effect_Smork::Members(MemberTable& table) const {
    Component::Members(table);
    table.Field("alphaRate", &Effect_Smork::alphaRate);
    table.Field("scaleupRate", &Effect_Smork::scaleupRate);
    table.Field("startScale", &Effect_Smork::startScale);
    table.Field("rotationSpeed", &Effect_Smork::rotationSpeed);
}

}  // namespace game
