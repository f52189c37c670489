/*
 * Puts a crane together from sprites and moves it by tweens: the cart, the clamp that hangs from
 * it, and the clamp's two hands. Callers move only these; once a frame OnFrame works out the arm
 * from where the clamp is, and the rattle and dust from how far the cart has come since the last
 * frame. Each moving routine ends when its tween's time is over, so awaiting them one after
 * another gives the order of a scene.
 */
#include "game/minigame/games/ZazavuzOredu/Crane.h"

#include <cmath>

#include "engine/base/Numbers.h"
#include "game/core/Chance.h"
#include "game/core/Util.h"
#include "game/sound/SoundManager.h"

namespace game::zazavuzoredu {
namespace {

constexpr float ARM_LENGTH = 200.0f;  // of each half
constexpr Vec3 SHOULDER{-70, 120};

}  // namespace

Crane* Crane::Create(GameObject& field, SmorkManager& smoke) {
    auto* crane = Util::CreateObject<Crane>(&field, "Crane");
    crane->smorkManager = &smoke;
    GameObject& object = crane->gameObject();
    crane->obj_ArmA = Put(object, "Arm1", "crane_arm", SHOULDER, Depths::CRANE, Pivot::LEFT);
    crane->obj_ArmB = Put(object, "Arm2", "crane_arm", SHOULDER, Depths::CRANE, Pivot::LEFT);
    crane->obj_Body = Put(object, "Body", "crane_body", {}, Depths::CRANE + 1);
    crane->obj_Cramp = Util::CreateGameObject(&object, "Cramp");
    Put(*crane->obj_Cramp, "Back", "clamp_back", {}, Depths::CRANE + 1);
    crane->obj_HandL = Put(*crane->obj_Cramp, "HandL", "clamp_hand", {-60, 0}, Depths::HANDS);
    crane->obj_HandR = Put(*crane->obj_Cramp, "HandR", "clamp_hand", {60, 0}, Depths::HANDS);
    crane->obj_HandR->SetFlip(UIBasicSprite::Flip::HORIZONTALLY);
    return crane;
}

Routine Crane::Drive(Vec3 pos, float time, float delay) {
    Sound(SeType::SAMURAI_CRANE_MOVE, 1.0f, delay);
    MyTween::Add(&gameObject(), time, delay)->Move(pos, &MyTween::EaseSineOut);
    co_await Seconds(delay + time);
    SoundManager::instance().StopSe();
}

Routine Crane::Reach(Vec3 pos, float time, MyTween::Easing easing) {
    MyTween::Add(obj_Cramp.get(), time)->Move(pos, easing);
    co_await Seconds(time);
}

void Crane::Place(Vec3 pos, Vec3 cramp) {
    // A tween still running would pull the crane away from its new place in the next frame.
    Util::ClearMyTween(&gameObject());
    Util::ClearMyTween(obj_Cramp.get());
    transform().SetLocalPosition(pos);
    obj_Cramp->transform().SetLocalPosition(cramp);
    // Otherwise OnFrame would take the jump for a drive, and rattle and raise dust.
    beforePos = pos;
}

Routine Crane::MoveHands(float distance, float time, float delay) {
    Sound(SeType::SAMURAI_CLAMP, 1.0f, delay);
    MyTween::Add(&obj_HandL->gameObject(), time, delay)->Move({-distance, 0}, &MyTween::EaseBounceOut);
    MyTween::Add(&obj_HandR->gameObject(), time, delay)->Move({distance, 0}, &MyTween::EaseBounceOut);
    co_await Seconds(delay + time);
}

// The elbow finds its place by itself; out of reach both halves point at the clamp.
void Crane::OnFrame() {
    const Vec3 way = obj_Cramp->transform().LocalPosition() - SHOULDER;
    // Both halves and the way to the clamp form a triangle with two equal sides. At a distance of
    // 240, half is 120, the elbow stands off by 160 and bend is about 53 degrees: one half turns
    // that much below the direction, the other as much above. At 500, bend is 0 and reach 250, so
    // the elbow lies midway.
    const float distance = Length(way.xy()), half = std::min(2.0f * ARM_LENGTH, distance) * 0.5f;
    const float toDegrees = 180.0f / PI;
    const float direction = static_cast<float>(Atan2(way.y, way.x)) * toDegrees;
    const float bend =
        static_cast<float>(Atan2(std::sqrt(std::max(ARM_LENGTH * ARM_LENGTH - half * half, 0.0f)), half)) *
        toDegrees;
    const float first = direction - bend, reach = std::max(2.0f * ARM_LENGTH, distance) * 0.5f;
    obj_ArmA->transform().SetLocalAngles({0, 0, first});
    obj_ArmB->transform().SetLocalPosition(SHOULDER + Vec3(CosDegrees(first), SinDegrees(first)) * reach);
    obj_ArmB->transform().SetLocalAngles({0, 0, direction + bend});

    // It rattles as it drives, and leaves a trail of dust.
    const Vec3 pos = transform().LocalPosition();
    const float moved = pos.x - beforePos.x, shake = std::min(std::abs(moved), 5.0f) * Chance().Float();
    beforePos = pos;
    obj_Body->transform().SetLocalPosition({0, shake});
    // This comes after the body is set, so that a cart at rest has its body back at 0.
    if (shake <= 0.5f) return;
    const Vec2 size{static_cast<float>(obj_Body->width()), static_cast<float>(obj_Body->height())};
    // The puffs belong to the cart's parent, in whose space pos is measured, so they stay behind
    // as it drives on.
    smorkManager->Generate({.startPos = pos + Vec3(size.x * (Chance().Float() - 0.5f), 5.0f - size.y * 0.5f),
                            .startAccel = {moved > 0.0f ? -0.5f : 0.5f, 0},
                            .parent = gameObject().Parent(),
                            .startScale = 0.25f});
}

}  // namespace game::zazavuzoredu
