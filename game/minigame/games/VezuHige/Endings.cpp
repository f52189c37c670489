// The bear talks, mocks, or leaves the barrel like a cork.
#include <algorithm>

#include "engine/draw/Camera.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Chance.h"
#include "game/core/Util.h"
#include "game/minigame/games/VezuHige/VezuHige.h"
#include "game/scene/BaseSceneController.h"

namespace game::vezuhige {
// The sound routine and the fear set during the play can still be running when an ending begins,
// so the endings stop both here together.
void VezuHigeController::StopTrembling() {
    _playSeZodado.Stop();
    m_beach->SetFear(0.0f);
}

void VezuHigeController::Look(float size, Vec3 at, float time) {
    // A glide still under way is stopped first, so that two of them never pull at the camera at
    // once. The handle is kept so that ResetParam can stop it as well.
    m_look.Stop();
    m_look = StartRoutine(GlideCamera(mainCamera, at, size, time));
}

// From as near as the sword's point and the bear allow.
void VezuHigeController::LookAtPoint() {
    constexpr float BESIDE = 190.0f, HALF = 667.0f, NEAREST = 0.5f;
    // HeightOf gives the sword's middle, so half its length is added to reach the point. BearY is
    // counted from the barrel's foot, so the raised barrel's height is added to it below. BESIDE
    // leaves 190 units of room under the one and over the other.
    const float point = m_thrust.HeightOf(progress) + m_thrust.sword.y * 0.5f - BESIDE;
    const float bear = m_beach->BarrelRaised().y + m_thrust.BearY() + BESIDE;
    // Half the distance between the two edges, measured against HALF, gives the zoom: edges 800
    // apart give 400 / 667, about 0.6. It comes no nearer than 0.5, and from 1 on the camera stays
    // in the middle of the scene.
    const float size = std::clamp((bear - point) * 0.5f / HALF, NEAREST, 1.0f);
    Look(size, {0, size < 1.0f ? (bear + point) * 0.5f : 0.0f});
}

// The barrel shows what is left between the point and the bear; then he has something to say.
Routine VezuHigeController::CommonAnimation(std::string text, int32_t chars, float tail) {
    Sound(SeType::ACTION);
    LookAtPoint();
    co_await m_beach->FadeBarrel(0.0f)->waitForTweenFinish;
    LeaveMusicFor(SeType::ZUZUCURE_WIND, 1.6f);
    co_await Seconds(2.0f);
    if (m_eval == Evaluation::ZUZUBELL) {
        Look(0.72f, m_beach->BarrelRaised() + Vec3(0, m_thrust.BearY() - 100));  // and looks down on him
    } else {
        Look(1.0f, {});
    }
    co_await m_beach->FadeBarrel(1.0f)->waitForTweenFinish;
    co_await Seconds(0.2f);
    SoundManager::instance().StopSe();
    StopTrembling();
    m_balloon->PlaceBelow(m_beach->BarrelRaised() + Vec3(0, m_thrust.BearY()));
    m_balloon->SetFukidashiSize(chars, tail);
    if (m_eval == Evaluation::ZUZUBELL) Sound(SeType::SETTAI_NG, 1.1f);
    // The callers hide the balloon themselves, each after a pause of its own.
    co_await m_balloon->ShowFukidashi(text, 0.0f);
}

Routine VezuHigeController::CoolAnimation() {
    co_await CommonAnimation("後ろの木の下に\nこの世の全てを\n置いてきました", 7,
                             Balloon::DEFAULT_ARROW_OFFSET - 50);
    co_await Seconds(1.5f);
    m_balloon->PlaceBelow(m_beach->BarrelRaised() + Vec3(0, m_thrust.BearY()));
    m_balloon->SetFukidashiSize(6, Balloon::DEFAULT_ARROW_OFFSET - 60);
    // Started without waiting, so that he speaks while the treasure is being thrown.
    StartRoutine(m_balloon->ShowFukidashi("欲しければ\n差し上げます", 0.0f));
    co_await ThrowTreasure();
    co_await Seconds(1.6f);
    co_await m_balloon->Hide();
    co_await Seconds(0.1f);
}

Routine VezuHigeController::ThrowTreasure() {
    const Vec3 hidden = m_beach->treasureHidePosR();
    // The x works out as half of hidden.x minus TREASURE_POS_R.x, less 50: with 100 and 300 it
    // would be -150. The left piece takes the same path mirrored.
    const Vec3 over = hidden + Vec3(-50, 100) - Vec3((hidden.x + Beach::TREASURE_POS_R.x) * 0.5f, 0);
    const Ref<GameObject> right = &m_beach->treasure[0]->gameObject(),
                          left = &m_beach->treasure[1]->gameObject();
    const Vec3 posR = Beach::TREASURE_POS_R, posL = Beach::TREASURE_POS_L;
    // The scale is read before a tween changes it. The squash takes 0.18 off the height, and the
    // hop then brings back exactly this value.
    const Vec3 scale = right->transform().LocalScale(), squashed = scale - Vec3(0, 0.18f), hop(0, 100);
    const auto easing = &MyTween::EaseSineOut;
    right->SetActive(true);
    left->SetActive(true);
    MyTween::Add(right.get(), 0.4f)->MoveBezier(posR, over, easing);
    // In each pair the first tween is only started and the second is awaited. Both last equally
    // long, so the two pieces stay in step and are done before the next pair begins.
    co_await MyTween::Add(left.get(), 0.4f)->MoveBezier(posL, {-over.x, over.y}, easing)->waitForTweenFinish;
    Sound(SeType::KUMAHIGE_KIRARI);
    MyTween::Add(right.get(), 0.2f)->Scale(squashed, easing);
    co_await MyTween::Add(left.get(), 0.2f)->Scale(squashed, easing)->waitForTweenFinish;
    MyTween::Add(right.get(), 0.2f)->Move(posR + hop, easing)->Scale(scale, easing);
    co_await MyTween::Add(left.get(), 0.2f)
        ->Move(posL + hop, easing)
        ->Scale(scale, easing)
        ->waitForTweenFinish;
    MyTween::Add(right.get(), 0.16f)->Move(posR, easing);
    co_await MyTween::Add(left.get(), 0.16f)->Move(posL, easing)->waitForTweenFinish;
}

Routine VezuHigeController::GoodAnimation() {
    co_await CommonAnimation("まあまあなんで\nヒントならあげる", 8, Balloon::DEFAULT_ARROW_OFFSET);
    // The map falls in a routine of the beach that is not awaited, so it drops while the words are
    // still to be read.
    m_beach->StartRoutine(m_beach->DropMap());
    co_await Seconds(1.65f);
    co_await m_balloon->Hide();
    co_await Seconds(0.1f);
}

Routine VezuHigeController::ZuzubellAnimation() {
    co_await CommonAnimation("ビビっとんのかい\nワレ?", 8, Balloon::DEFAULT_ARROW_OFFSET);
    co_await Seconds(1.45f);
    co_await m_balloon->Hide();
    co_await Seconds(0.1f);
}

Routine VezuHigeController::OverAnimation() {
    StopTrembling();
    SoundManager::instance().StopSe();
    Sound(SeType::GIRI2_FAILD);
    LeaveMusicFor(SeType::ZUZUCURE_WIND, 0.0f);
    m_beach->SetZaded(Beach::ZadedState::SURPRIZED);
    Vibration();
    // As hard as he pushed; the others have only seen it.
    const float push = m_grip.LastStep().y * screenRatio() * 0.4f;
    // A last step of 5 units after the screen ratio gives a push of 2, and one of 20 would give 8
    // but is held at 2.8. A very slow or backward push still shakes with 1.
    co_await CameraVibration(0.4f, std::clamp(push, 1.0f, 2.8f));
    Look(0.4f, m_beach->BarrelRaised() + Vec3(0, m_thrust.BearY() + 20), 0.12f);  // the face of who feels it
    co_await Seconds(0.55f);
    Look(1.0f, {}, 0.2f);

    const Ref<GameObject> barrel = m_beach->barrelContainer, sword = &m_beach->sword->gameObject(),
                          zaded = m_beach->zaded;
    // A barrel that hangs higher falls a little longer, 0.5 from a hanging of 0 and 0.6 from 60.
    // Sword, ropes and barrel share this time and the same easing, so they come down as one.
    const float time = m_thrust.hanging / Thrust::HIGHEST_HANGING * 0.1f + 0.5f;
    MyTween::Add(sword.get(), time)->Move({0, Beach::SWORD_FALLEN_Y}, &MyTween::EaseCubicIn);
    m_beach->TurnRopes(Beach::ROPE_FALLEN, time, &MyTween::EaseCubicIn);
    Sound(SeType::ZUJULI_PULL);
    co_await MyTween::Add(barrel.get(), time)
        ->Move(m_beach->BarrelFallen(), &MyTween::EaseCubicIn)
        ->waitForTweenFinish;

    SoundManager::instance().StopSe();
    // SmokeGenerate has no end of its own, so its handle is needed to stop it further down, and
    // ResetParam stops it too.
    smokeGenerate = StartRoutine(SmokeGenerate());
    for (const Ref<GameObject>& one : {barrel, sword})
        MyTween::Add(one.get(), 0.15f, 0.0f, MyTween::Loop::PING_PONG_ONCE)
            ->Move(one->transform().LocalPosition() + Vec3(0, 25), &MyTween::EaseCubicOut);
    PlayClimax(SeType::ZUJULI_FLY, SeType::CLIMAX_BLAST);
    m_beach->StartRoutine(m_beach->DropHat());
    Vibration();
    const Vec3 away(0, 0.85f * static_cast<float>(BaseSceneController::ViewHeight()));
    MyTween::Add(zaded.get(), 0.4f)
        ->Move(zaded->transform().LocalPosition() + away, &MyTween::EaseLiner)
        ->Scale(Scale(2.6f), &MyTween::EaseSineOut);  // past the viewer's nose
    co_await Seconds(0.3f);
    smokeGenerate.Stop();
    co_await Seconds(0.1f + 0.5f);
}

// Dust from where the sword hits the boards, to both sides.
Routine VezuHigeController::SmokeGenerate() {
    // A later run finds the component that is already there. It is only the pattern, which the
    // loop hands to Next for each puff.
    FlyMoonSmoke* pattern = m_beach->smoke->gameObject().GetOrAddComponent<FlyMoonSmoke>();
    pattern->SetColor({220.0f / 255, 180.0f / 255, 110.0f / 255});
    pattern->SetSprite(2, "smog_01", "smog_02", "smog_03");
    pattern->SetParameter(0.0205f, 0.03f, 0.35f, 0.5f, -0.045f);
    while (true) {
        // Read anew in each round, because the sword hops while the dust rises. Half its length
        // below the middle is its lower end.
        const Vec3 foot = m_beach->sword->transform().LocalPosition() - Vec3(0, m_thrust.sword.y * 0.5f);
        GameObject* parent = m_beach->smoke->gameObject().Parent();
        for (float side : {1.0f, -1.0f})
            FlyMoonSmoke::Next(_smoke, *m_beach->smoke->gameObject().GetComponent<FlyMoonSmoke>())
                ->SmokeGenerate(foot + Vec3(side * static_cast<float>(Chance().Int(10, 40)), 0),
                                {side * 16.0f, 20.0f}, parent);
        co_await Seconds(0.08f);
    }
}

}  // namespace game::vezuhige
