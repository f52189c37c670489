/*
 * Puts the keeper together from a body, three hands and effects, and moves him with tweens on his
 * root object and two routines. Dive stores where he will end in m_target, which ReachTarget can
 * set at once, and Land waits for the running tween before it bounces and slides. Routines and
 * tweens work on the same transform and picture, so Reset and Regret stop both before they place
 * him anew. Which way he faces is read from his angle about the y axis, and OnFrame makes the
 * shadow follow from his place and tilt.
 */
#include "game/minigame/games/FreeKick/Keeper.h"

#include <algorithm>

#include "engine/base/Numbers.h"
#include "engine/physics/BoxShape.h"
#include "game/core/Util.h"
#include "game/minigame/games/FreeKick/Pictures.h"
#include "game/minigame/games/FreeKick/Shot.h"

namespace game::freekick {
namespace {

constexpr Vec3 KEEPER_INIT_POS{50, 0, GOAL_LINE}, KEEPER_ROT_ANGLE{0, 0, 84.5f}, TURNED{0, 180, 0};
constexpr float KEEPER_SCALE_RATE = 0.39f, KEEPER_JUMP_HEIGHT = 150.0f;
constexpr Vec2 KEEPER_SHADOW_SIZE{240, 120};

struct Look {
    std::string_view body, handR, handL, handJump;
    Vec3 posR, posL, posJump;
};
// Indexed by the value of State, so the rows must keep the order of that enum. An empty picture
// name hides that hand.
constexpr Look LOOKS[] = {
    {"keeper_1", "keeper_1_guard_r", "keeper_1_guard_l", "", {-96, 250}, {64, 258}},
    {"keeper_2"},
    {"keeper_1", "keeper_1_catch_r", "keeper_1_catch_l", "", {-52, 212}, {26, 212}},
    {"keeper_3_body", "", "", "keeper_3_handguard", {}, {}, {-45, 540}},
    {"keeper_3_body", "", "", "keeper_3_handcatch", {}, {}, {-30, 500, 20}},
};
constexpr Vec3 HAND_CATCH_MIRRORED{-30, 500, -20};  // behind the ball there, too

Vec3 HeldAt(bool standing) { return standing ? Vec3(-4.5f, 115, -5) : Vec3(-12, 225, -5); }  // a ball

}  // namespace

// The hands are children of the body and take on its scale, so their places in LOOKS are in the
// measure of the unscaled picture. The shadow hangs on another parent and doesn't move with him by
// itself. Reset comes last, as it touches nearly all the pieces.
Keeper* Keeper::Create(GameObject& panel, GameObject& shadows) {
    auto* keeper = Util::CreateObject<Keeper>(&panel, "Keeper");
    GameObject& root = keeper->gameObject();
    Order depth = 1;
    keeper->m_body = AddPicture(root, "keeper", "keeper_1", depth++, {}, Pivot::BOTTOM);
    keeper->m_body->transform().SetLocalScale(Scale(KEEPER_SCALE_RATE));
    GameObject& body = keeper->m_body->gameObject();
    for (auto [hand, name] : {std::pair(&keeper->m_handR, "handR"), std::pair(&keeper->m_handL, "handL"),
                              std::pair(&keeper->m_handJump, "hand_jump")})
        *hand = AddPicture(body, name, "keeper_1_guard_r", depth++, {}, Pivot::BOTTOM);
    keeper->m_collider = Util::CreateObject<BoxShape>(&root, "collider");

    keeper->m_sparkle = AddSolid(root, "effect_catch", {}, depth++, {2, 2}, {}, Pivot::CENTER);
    for (int i = 0; i < 4; ++i) {
        CommonSprite* spark = AddPicture(keeper->m_sparkle->gameObject(), "effect_catch", "ball_catch",
                                         depth++, {}, Pivot::BOTTOM_RIGHT);
        spark->transform().SetLocalScale(Scale(0.38f));
        // Each spark is turned a quarter further about its bottom right corner, so that the four
        // make up one star.
        spark->transform().SetLocalAngles({0, 0, -90.0f * static_cast<float>(i)});
        keeper->m_sparks[i] = spark;
    }
    for (Ref<CommonSprite>& heart : keeper->m_hearts) heart = AddPicture(root, "heart", "heart", depth++);
    keeper->m_dummy = AddPicture(root, "dummy", "dummy", depth++);
    keeper->m_dummy->transform().SetLocalScale(Scale(0.3f));
    keeper->m_shadow = AddShadow(shadows, "keeperShadow", KEEPER_SHADOW_SIZE);
    keeper->Reset();
    return keeper;
}

void Keeper::Reset() {
    // The routines go first: a waiting Stretch would still change the picture, and a running
    // landing would push him off his place.
    m_landing.Stop();
    m_diving.Stop();
    Util::ClearMyTween(&gameObject());
    transform().SetLocalPosition(KEEPER_INIT_POS);
    transform().SetLocalAngles({});
    transform().SetLocalScale(Scale(1.0f));
    m_sparkle->ClearMyTween();
    m_sparkle->SetAlpha(0.0f);
    for (const Ref<CommonSprite>& one : {m_dummy, m_hearts[0], m_hearts[1], m_hearts[2]}) {
        one->ClearMyTween();
        one->SetAlpha(0.0f);
    }
    SwitchKeeperImage(State::DEF);
}

void Keeper::SwitchKeeperImage(State state) {
    m_state = state;
    const Look& look = LOOKS[static_cast<size_t>(state)];
    m_body->SetImage(look.body);
    const auto show = [](const Ref<CommonSprite>& hand, std::string_view picture, Vec3 pos) {
        hand->SetAlpha(picture.empty() ? 0.0f : 1.0f);
        if (picture.empty()) return;
        hand->SetImage(picture);
        hand->transform().SetLocalPosition(pos);
    };
    show(m_handR, look.handR, look.posR);
    show(m_handL, look.handL, look.posL);
    show(m_handJump, look.handJump,
         state == State::CATCH && IsMirrored() ? HAND_CATCH_MIRRORED : look.posJump);
    // Measured after SetImage, so that the collider fits the new picture. The body stands on its
    // bottom pivot, so the middle of the box is half its height up.
    const Vec2 size =
        Vec2{static_cast<float>(m_body->width()), static_cast<float>(m_body->height())} * KEEPER_SCALE_RATE;
    m_collider->size = {size.x, size.y, 20};
    m_collider->center = {0, size.y * 0.5f, 0};
}

void Keeper::Dive(float progress, float flightTime) {
    constexpr float BESIDE = 222.0f, ABOVE = 31.0f;
    // Holds the place where he starts until the end of the dive is known.
    m_target = transform().LocalPosition();
    Vec3 target(CalPosFromProg(std::clamp(progress, 0.0f, 0.95f)), ABOVE, m_target.z);
    // A shot at the middle needs a step aside, with no jump, turn or change of picture. It starts
    // after 0.25 s and takes the rest of the flight: with 1 s to go, 0.75 s. The lower bound of
    // 0.15 s keeps the step visible for a very short flight.
    if (IsMiddleCatch(progress)) {
        m_target = {target.x + 5.0f, m_target.y, m_target.z};
        MyTween::Add(&gameObject(), std::clamp(flightTime - 0.25f, 0.15f, 1.0f), 0.25f)
            ->Move(m_target, &MyTween::EaseSineInOut);
        return;
    }
    // Too late for a good shot, and the later, the better it is.
    float delay = 0.0f;
    if (progress >= THRESHOLD_COOL) {
        delay = 0.12f;
    } else if (progress >= THRESHOLD_GOOD) {
        // Falls from 0.13 s at THRESHOLD_GOOD towards 0.02 s just below THRESHOLD_COOL; halfway it
        // is 0.075 s.
        delay = (1.0f - (progress - THRESHOLD_GOOD) / (THRESHOLD_COOL - THRESHOLD_GOOD)) * 0.11f + 0.02f;
        if (progress < 0.91f) target.x += 20.0f;
    }
    Vec3 angle = KEEPER_ROT_ANGLE;
    // Half a turn about the y axis makes the same tilt lean to the other side, so one set of
    // pictures serves both directions. His origin is at his feet, which stop BESIDE short of the
    // ball: from x = 50, a ball at 300 brings them to 78 and one at -200 to 22.
    if (target.x >= m_target.x) {
        transform().SetLocalAngles(TURNED);
        angle += TURNED;
        target.x -= BESIDE;
    } else {
        target.x += BESIDE;
    }
    // The control point of the curve lies above the middle of the way: from height 0 to 31 it is
    // at 165.5.
    const Vec3 over = (m_target + target) * 0.5f + Vec3(0, KEEPER_JUMP_HEIGHT, 0);
    m_target = target;
    MyTween::Add(&gameObject(), flightTime, delay)
        ->MoveBezier(target, over, &MyTween::EaseSineInOut)
        ->Rotate(angle, &MyTween::EaseSineInOut);
    m_diving.Stop();
    // The arms stretch when he leaves the ground, after the same delay as the tween.
    m_diving = StartRoutine(Stretch(delay));
}

Routine Keeper::Stretch(float delay) {
    co_await Seconds(delay);
    SwitchKeeperImage(State::GUARD);
}

Routine Keeper::KeeperBoundAnim() {
    MyTween* dive = GetComponent<MyTween>();
    // Without a wait the bounce would start in mid-air; if he carries no tween, it starts at once.
    if (dive) co_await dive->waitForTweenFinish;
    const Vec3 angles = transform().LocalAngles();
    const bool mirrored = IsMirrored();
    // Lifts him by 5 degrees, from 84.5 to 79.5, before he drops back.
    MyTween::Add(&gameObject(), 0.15f)->Rotate(angles - Vec3(0, 0, 5), &MyTween::EaseQuadOut);
    for (float t = Time::Delta(); t <= 1.0f; t += Time::Delta()) {
        // True in the one frame in which the time passes 0.15 s, so the second half of the bounce
        // is started once.
        if (t > 0.15f && t - Time::Delta() <= 0.15f)
            MyTween::Add(&gameObject(), 0.15f)
                ->Rotate(mirrored ? KEEPER_ROT_ANGLE + TURNED : KEEPER_ROT_ANGLE, &MyTween::EaseQuadIn);
        // A way for each frame, not each second: 1.25 at first, 0.88 after half a second, and
        // nothing at the end. It goes on in the direction of the dive.
        const float slide = 1.25f * SinDegrees(90.0f * (1.0f - t));
        transform().SetLocalPosition(transform().LocalPosition() + Vec3(mirrored ? slide : -slide, 0, 0));
        co_await NextFrame();
    }
}

// The way back starts when the way there has finished, 0.27 s together, and leads to the place
// remembered at the start, so he doesn't drift.
void Keeper::StepBack() {
    const Vec3 place = transform().LocalPosition();
    MyTween* back = MyTween::Add(&gameObject(), 0.15f);
    back->Move(place + Vec3(0, 0, 15), &MyTween::EaseQuadOut)->Scale(Scale(0.95f), &MyTween::EaseQuadOut);
    back->OnFinish += Bind(this, [this, place] {
        MyTween::Add(&gameObject(), 0.12f)
            ->Move(place, &MyTween::EaseSineIn)
            ->Scale(Scale(1.0f), &MyTween::EaseSineIn);
    });
}

// Breaks off whatever he is doing and sets him upright on the ground, 120 out from the goal. With
// the angles cleared he no longer counts as mirrored.
void Keeper::Regret() {
    m_landing.Stop();
    m_diving.Stop();
    Util::ClearMyTween(&gameObject());
    SwitchKeeperImage(State::REGRET);
    const Vec3 place = transform().LocalPosition();
    transform().SetLocalAngles({});
    transform().SetLocalPosition({place.x, 0, place.z - 120.0f});
}

void Keeper::ShowEffectCatch(bool standing) {
    constexpr float TIME = 0.45f, WAY = 12.0f;
    m_sparkle->transform().SetLocalPosition(HeldAt(standing));
    // Goes clockwise from the upper left, as the angles from Create do, so each spark flies the
    // way it points.
    constexpr Vec3 WAYS[] = {{-1, 1}, {1, 1}, {1, -1}, {-1, -1}};
    for (int i = 0; i < 4; ++i) {
        m_sparks[i]->transform().SetLocalPosition({});
        m_sparks[i]->SetAlpha(1.0f);
        MyTween::Add(&m_sparks[i]->gameObject(), TIME)
            ->Move(WAYS[i] * WAY, &MyTween::EaseSineOut)
            ->FadeOutUIWidget(&MyTween::EaseSineIn);
    }
}

// He rocks it to sleep.
void Keeper::Cuddle(bool standing) {
    m_landing.Stop();
    Util::ClearMyTween(&gameObject());
    // Changes the picture alone: m_state, the hands and the collider stay as they were.
    if (standing) m_body->SetImage("keeper_4");
    constexpr Vec3 SWAY{0, 0, 5};
    // Starts 5 degrees back and swings over 10, so he rocks evenly about the angle he had: from
    // 84.5, between 79.5 and 89.5.
    transform().SetLocalAngles(transform().LocalAngles() - SWAY);
    MyTween::Add(&gameObject(), 0.5f, 0.0f, MyTween::Loop::PING_PONG_LOOP)
        ->Rotate(transform().LocalAngles() + SWAY * 2.0f, &MyTween::EaseSineInOut);
    // He may lie on either side.
    const auto beside = [&](Vec3 way) {
        const Transform& pitch = gameObject().Parent()->transform();
        return transform().ToLocal(pitch.ToWorld(pitch.ToLocal(transform().ToWorld(HeldAt(standing))) + way));
    };
    const Vec3 before = CamDirParallel * -(BALL_RADIUS + 8.0f);
    m_dummy->transform().SetLocalPosition(beside(before));
    m_dummy->Fade(1.0f, 0.1f);
    for (int i = 0; i < 3; ++i) {
        CommonSprite& heart = *m_hearts[i];
        // Gives -1, 0 and 1: the hearts start 30 apart and spread to 75 apart as they rise. They
        // loop until Reset clears their tweens.
        const auto aside = static_cast<float>(i - 1);
        heart.SetAlpha(1.0f);
        heart.transform().SetLocalPosition(beside(before + Vec3(aside * 30, 26, 0)));
        // Takes back his tilt, so that the hearts stand upright.
        heart.transform().SetLocalAngles({0, 0, -transform().LocalAngles().z});
        heart.transform().SetLocalScale(Scale(0.1f));
        MyTween::Add(&heart.gameObject(), 1.1f, 0.25f * static_cast<float>(i), MyTween::Loop::LOOP)
            ->Move(beside(before + Vec3(aside * 75, 130, 0)), &MyTween::EaseSineOut)
            ->Scale(Scale(0.42f), &MyTween::EaseSineOut)
            ->FadeUIWidget(1.0f, 0.0f, &MyTween::EaseQuadIn);
    }
}

void Keeper::OnFrame() {
    const Vec3 pos = transform().LocalPosition();
    // 0 when he stands and 1 when he lies at the full 84.5 degrees.
    const float lying = m_state == State::REGRET ? 0.0f : transform().LocalAngles().z / KEEPER_ROT_ANGLE.z;
    // Fades and shrinks the shadow with height: at 75, half of KEEPER_JUMP_HEIGHT, it has half its
    // size and an alpha of 0.25.
    const float part = std::clamp(1.0f - pos.y / KEEPER_JUMP_HEIGHT, 0.0f, 1.0f);
    // Moves the shadow from his feet to below the middle of the lying body: for a picture 600
    // high, 117 to the side he leans to.
    const float aside = 0.5f * KEEPER_SCALE_RATE * static_cast<float>(m_body->height()) * lying;
    m_shadow->SetImageSize(KEEPER_SHADOW_SIZE + Vec2{100.0f * lying, 0});
    // The shadow's parent lies flat on the lawn, so depth on the pitch is its second coordinate.
    m_shadow->transform().SetLocalPosition({pos.x + (IsMirrored() ? aside : -aside), pos.z});
    m_shadow->transform().SetLocalScale(Scale(part));
    m_shadow->SetAlpha(0.5f * part);
}

}  // namespace game::freekick
