/*
 * Builds and moves the two arms, the altimeter pointer and the cat. Build must come first, since
 * it creates the objects and stores the shown and hidden places that Reset and the Show methods
 * use. There are two cat objects: one flies freely under the root until StickCat swaps it for the
 * one fixed to the left arm. Movements run as tweens on separate objects, so a tug, a turn of the
 * arm and a jerk of the whole can overlap, and Reset clears them all.
 */
#include "game/minigame/games/SkyDiving/Arms.h"

#include <algorithm>
#include <cmath>

#include "game/core/Util.h"
#include "game/minigame/framework/toolbox/Pictures.h"
#include "game/minigame/games/SkyDiving/Names.h"
#include "game/sound/SoundManager.h"

namespace game::skydiving {
namespace {

constexpr Vec3 ARM_RIGHT_INIT_ANGLE(0, 0, 35), ARM_LEFT_INIT_ANGLE(0, 0, 315);
constexpr Vec3 ALTIMETER_PIVOT_POS(75.8f, 585.7f), CAT_POS(5, 366);
constexpr float ALTIMETER_START_ANGLE = 90.0f, ALTIMETER_END_ANGLE = 359.0f;

}  // namespace

void Arms::Build(Vec3 bottomLeft, Vec3 bottomRight, Vec3 top) {
    m_top = top;
    m_rightShown = bottomRight + Vec3(190, -40);
    // Hidden places lie diagonally off the shown ones, about 550 units away for the right arm and
    // 800 for the left.
    m_rightHidden = m_rightShown + Vec3(450.5f, -315.5f);
    m_leftShown = bottomLeft + Vec3(-220, 50);
    m_leftHidden = m_leftShown - Vec3(565.7f, 565.7f);

    Pictures pictures{ATLAS};
    armObjR = Util::CreateGameObject(&gameObject(), "ArmR");
    // Hand, sleeve and cord hang under the fist, so Tug can shift them together without touching
    // the place or angle of the arm itself.
    m_fist = Util::CreateGameObject(armObjR.get(), "Fist");
    cord03 = pictures.Add(*m_fist, "cord03", "cord03_1", {-215, 560});
    armR = pictures.Add(*m_fist, "arm_right", "arm_right_01", {}, Pivot::BOTTOM);
    pictures.Add(*m_fist, "hand_right", "hand_right", {-40, 610});
    pictures.Add(*m_fist, "cord01", "cord01", {-64, 664});
    armObjL = Util::CreateGameObject(&gameObject(), "ArmL");
    pictures.Add(*armObjL, "hand_left", "hand_left", {64, 796});
    armL = pictures.Add(*armObjL, "arm_left", "arm_left_01", {}, Pivot::BOTTOM);
    altimeter_pivot = Util::CreateGameObject(armObjL.get(), "altimeter");
    altimeter_pivot->transform().SetLocalPosition(ALTIMETER_PIVOT_POS);
    pictures.Add(*altimeter_pivot, "altimeter", "altimeter_pointer", {1, 30.5f});
    // As a child of the arm this cat follows its swaying, while the flying one below belongs to
    // the root.
    catAnim = &pictures.Add(*armObjL, "catAnim", "cat_01_1", CAT_POS)->gameObject();
    cat = &pictures.Add(gameObject(), "cat", "cat_01_1")->gameObject();
}

void Arms::Reset(bool isLeftShown) {
    // Tweens go first, or one still running could move an object again after it has been put back.
    // The flying cat and the pointer need no clearing here, as they are set directly.
    for (const Ref<GameObject>& one : {armObjR, m_fist, armObjL, catAnim}) Util::ClearMyTween(one.get());
    Util::ClearMyTween(&gameObject());
    transform().SetLocalPosition({});
    armObjR->transform().SetLocalPosition(m_rightHidden);
    armObjR->transform().SetLocalAngles(ARM_RIGHT_INIT_ANGLE);
    m_fist->transform().SetLocalPosition({});
    armObjL->transform().SetLocalPosition(isLeftShown ? m_leftShown : m_leftHidden);
    armObjL->transform().SetLocalAngles(ARM_LEFT_INIT_ANGLE);
    catAnim->transform().SetLocalPosition(CAT_POS);
    catAnim->transform().SetLocalAngles({});
    catAnim->transform().SetLocalScale({1, 1, 1});
    catAnim->SetActive(false);
    cat->SetActive(false);
    SetPointerAngle(0.0f);
    m_isFluttering = false;
}

void Arms::ShowLeft(float time) {
    if (time <= 0.0f) return armObjL->transform().SetLocalPosition(m_leftShown);
    MyTween::Add(armObjL.get(), time)->Move(m_leftShown, &MyTween::EaseSineInOut);
}

void Arms::ShowRight(float time) {
    // The flutter of both arms and the cats starts here, not in ShowLeft.
    m_isFluttering = true;
    if (time <= 0.0f) return armObjR->transform().SetLocalPosition(m_rightShown);
    MyTween::Add(armObjR.get(), time)->Move(m_rightShown, &MyTween::EaseQuadOut);
}

void Arms::SetPointerAngle(float part) {
    // Runs from 90 degrees at 0 through 224.5 at 0.5 to 359 at 1. The part isn't clamped, so the
    // pointer goes on past the end when the fall does.
    altimeter_pivot->transform().SetLocalAngles(
        {0, 0, ALTIMETER_START_ANGLE + (ALTIMETER_END_ANGLE - ALTIMETER_START_ANGLE) * part});
}

void Arms::FlyCat(float part) {
    // Both ends count as not flying, so 0 and 1 hide this cat.
    const bool isFlying = part > 0.0f && part < 1.0f;
    cat->SetActive(isFlying);
    if (!isFlying) return;
    // The goal is worked out anew on each call because the arm may still be moving, and is
    // converted since the two cats have different parents.
    const Vec3 from(0, m_top.y * 0.6f),
        to = gameObject().transform().ToLocal(catAnim->transform().Position());
    // Cubed, so that the cat seems to rush up at the end: halfway through it has covered an eighth
    // of the way and its scale is only 0.195.
    const float way = part * part * part;
    cat->transform().SetLocalPosition(from + (to - from) * way);
    cat->transform().SetLocalScale(Scale(0.08f + 0.92f * way));
    cat->transform().SetLocalAngles(
        {0, 0, ARM_LEFT_INIT_ANGLE.z + 375.0f * MyTween::EaseQuadInOut(0, 1, part)});
}

void Arms::StickCat() {
    // Hides the flying cat, so that the two are not seen at once.
    FlyCat(1.0f);
    catAnim->SetActive(true);
    MyTween::Add(armObjL.get(), 0.3f, 0.0f, MyTween::Loop::PING_PONG_LOOP)
        ->Rotate(ARM_LEFT_INIT_ANGLE + Vec3(0, 0, 14), &MyTween::EaseSineInOut);
}

void Arms::Tug() {
    // Starts from rest, so a tug that interrupts another doesn't begin from a shifted fist.
    m_fist->transform().SetLocalPosition({});
    MyTween::Add(m_fist.get(), 0.16f, 0.0f, MyTween::Loop::PING_PONG_ONCE)
        ->Move({-26, -90}, &MyTween::EaseBackOut);
    Sound(SeType::ZUJULI_PULL);
}

void Arms::PullCord() {
    MyTween::Add(armObjR.get(), 0.7f)->Rotate(ARM_RIGHT_INIT_ANGLE + Vec3(0, 0, 20), &MyTween::EaseCubicOut);
}

void Arms::Jerk() {
    MyTween* tween = MyTween::Add(&gameObject(), 0.22f, 0.0f, MyTween::Loop::PING_PONG_ONCE);
    tween->Move({0, 170}, &MyTween::EaseQuadOut);
    // The dangling waits for the jerk to finish, as both move the same root object. It loops until
    // Reset clears it.
    tween->OnFinish = Bind(this, [this] {
        MyTween::Add(&gameObject(), 0.45f, 0.0f, MyTween::Loop::PING_PONG_LOOP)
            ->Move({44, 36}, &MyTween::EaseSineInOut);
    });
}

// It had only wanted to see the dial.
void Arms::LetCatGo(float time) {
    // The swaying has to stop before the goal is converted into the arm's space, or the cat's path
    // would swing along with the arm.
    Util::ClearMyTween(armObjL.get());
    const Vec3 away = transform().ToWorld(m_top + Vec3(-100, 320));
    MyTween::Add(catAnim.get(), time)
        ->Move(armObjL->transform().ToLocal(away), &MyTween::EaseSineIn)
        ->Rotate({0, 0, 345}, &MyTween::EaseSineIn)
        ->Scale(Scale(1.4f), &MyTween::EaseSineIn);
}

void Arms::OnFrame() {
    if (!m_isFluttering) return;
    // The pictures change every second frame: counts 2 and 3 show the second one, 4 and 5 the
    // first.
    const bool second = ++m_steps / 2 % 2 == 1;
    armR->SetImage(second ? "arm_right_02" : "arm_right_01");
    armL->SetImage(second ? "arm_left_02" : "arm_left_01");
    cord03->SetImage(second ? "cord03_2" : "cord03_1");
    for (const Ref<GameObject>& one : {cat, catAnim})
        one->GetComponent<CommonSprite>()->SetImage(second ? "cat_01_2" : "cat_01_1");
}

}  // namespace game::skydiving
