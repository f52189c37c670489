/*
 * Runs falling puffs that can be used again. Both SmokeGenerate methods go through Generate, which
 * places the puff, starts its life, picks a picture and hands back a halted body; they then add
 * gravity, push and spin. SmokeExec ages it a step at a time and at the end destroys it or
 * switches it off, and a switched-off one is what Next can hand out again. Looks and numbers must
 * be set before the puff is generated, since Generate reads them then.
 */
#include "game/minigame/framework/effects/FlyMoonSmoke.h"

#include <algorithm>

#include "engine/base/Numbers.h"
#include "engine/kernel/Members.h"
#include "engine/physics/FallingBody.h"
#include "engine/widget/UIBasicSprite.h"
#include "game/core/Chance.h"
#include "game/minigame/framework/toolbox/TakeFree.h"

namespace game {

namespace {

constexpr float PUSH_TIME = 0.02f;  // how long a force works: the games' numbers are made for it
constexpr float SPIN = 12.0f;       // degrees a second for a turning force of 1

}  // namespace

FlyMoonSmoke* FlyMoonSmoke::Next(std::vector<Ref<FlyMoonSmoke>>& puffs, FlyMoonSmoke& pattern) {
    // The lambda makes a new copy beside the pattern; it is the way out for when no puff in the
    // list is free.
    return &TakeFree(puffs, [&pattern] {
        return pattern.gameObject().Clone(pattern.gameObject().Parent())->GetComponent<FlyMoonSmoke>();
    });
}

void FlyMoonSmoke::SetSprite(int32_t number, std::string first, std::string second, std::string third) {
    useSpriteNum = number;
    spriteName1 = std::move(first), spriteName2 = std::move(second), spriteName3 = std::move(third);
}

void FlyMoonSmoke::SetParameter(float alpha, float scaleup, float start, float rotation, float gravity) {
    alphaRate = alpha, scaleupRate = scaleup, startScale = start, rotationSpeed = rotation,
    gravityScale = gravity;
}

FallingBody& FlyMoonSmoke::Generate(Vec3 startPos, GameObject* parent) {
    gameObject().SetParent(parent, Keep::LOCAL);
    transform().SetLocalPosition(startPos);
    transform().SetLocalScale(Scale(startScale));
    // The colour's alpha is the length of life, not a transparency: at an alphaRate of 0.06 an
    // alpha of 1 lasts 17 steps and 0.5 lasts 9. That is why the widget below gets only red, green
    // and blue.
    m_life.Begin(startScale, color.a);
    gameObject().SetActive(true);

    sprite = gameObject().GetOrAddComponent<SpriteWidget>();
    sprite->SetColor({color.r, color.g, color.b});
    const std::string* names[] = {&spriteName1, &spriteName2, &spriteName3};
    // The clamp keeps the index inside the three names whatever useSpriteNum holds: 0 counts as 1,
    // and 7 as 3.
    sprite->SetSpriteName(*names[Chance().Int(0, std::clamp(useSpriteNum, 1, 3))]);
    active = true;

    FallingBody* body = gameObject().GetOrAddComponent<FallingBody>();
    // A puff used again may still be moving from its last flight, so it is halted before the
    // caller pushes it.
    body->Halt();
    return *body;
}

void FlyMoonSmoke::SmokeGenerate(Vec3 startPos, Vec2 startAccel, GameObject* parent) {
    FallingBody& body = Generate(startPos, parent);
    body.gravityScale = gravityScale;
    // A force of 50 working for 0.02 seconds gives a speed of 1.
    body.Push(Vec3(startAccel) * PUSH_TIME);
    // At a rotationSpeed of 10 this is between -60 and 60 degrees a second.
    body.Spin(rotationSpeed * Chance().Float(-0.5f, 0.5f) * SPIN);
}

void FlyMoonSmoke::SmokeGenerate3D(Vec3 startPos, Vec3 startAccel, GameObject* parent, bool useGravity) {
    FallingBody& body = Generate(startPos, parent);
    body.gravityScale = useGravity ? 1.0f : 0.0f;
    body.Push(startAccel * PUSH_TIME);
    // Declared one after another, the three are drawn in the order x, y, z; as arguments of one
    // call their order would be open. Each axis gets up to 120 degrees a second either way at a
    // rotationSpeed of 10.
    const float x = Chance().Float(-1.0f, 1.0f), y = Chance().Float(-1.0f, 1.0f),
                z = Chance().Float(-1.0f, 1.0f);
    body.Spin(Vec3(x, y, z) * (rotationSpeed * SPIN));
}

void FlyMoonSmoke::SmokeExec(bool destroy) {
    if (!active) return;
    m_life.Step(scaleupRate, alphaRate);
    transform().SetLocalScale(Scale(m_life.Size()));
    if (!m_life.IsOver()) return;
    // Cleared before either ending, so that further calls return at once until the puff is
    // generated again.
    active = false;
    if (destroy) {
        Destroy();
    } else {
        gameObject().SetActive(false);
    }
}

void FlyMoonSmoke::Destroy() { gameObject().Destroy(); }

void FlyMoonSmoke::Members(MemberTable& table) const {
    Component::Members(table);
    table.Field("alphaRate", &FlyMoonSmoke::alphaRate);
    table.Field("scaleupRate", &FlyMoonSmoke::scaleupRate);
    table.Field("startScale", &FlyMoonSmoke::startScale);
    table.Field("rotationSpeed", &FlyMoonSmoke::rotationSpeed);
    table.Field("gravityScale", &FlyMoonSmoke::gravityScale);
    table.Field("useSpriteNum", &FlyMoonSmoke::useSpriteNum);
    table.Field("spriteName1", &FlyMoonSmoke::spriteName1);
    table.Field("spriteName2", &FlyMoonSmoke::spriteName2);
    table.Field("spriteName3", &FlyMoonSmoke::spriteName3);
    table.Field("color", &FlyMoonSmoke::color);
}

}  // namespace game
