/*
 * Builds and moves the picture of the exercise field: the grenade with its pin, the sergeant with
 * his balloon, the explosions, the smoke and the cracks. Build makes the objects once. Reset
 * clears away what a turn has left, and SetPinSize has to follow it, because that is what places
 * stick, ring and lever for the present pin. How far the pin is pulled comes from the controller,
 * which also runs the routines. The pin's parts lie in a container of their own inside the
 * grenade's, so the pin moves alone or with the grenade.
 */
#include "game/minigame/games/Grenade/Camp.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/widget/HitBox.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Chance.h"
#include "game/core/Util.h"
#include "game/minigame/framework/effects/Arrow.h"
#include "game/minigame/framework/effects/FlyMoonSmoke.h"
#include "game/minigame/framework/toolbox/CoversView.h"
#include "game/minigame/framework/toolbox/Figures.h"
#include "game/minigame/framework/toolbox/MiniGameToolbox.h"
#include "game/minigame/framework/toolbox/Pictures.h"

namespace game::grenade {
namespace {

constexpr Color SKY_TOP = Color::Rgb(0x794A7D), SKY_BOTTOM = Color::Rgb(0xB69B71),
                GROUND = Color::Rgb(0xC9A94F);
constexpr Order GROUND_PANEL = 2, FIELD = 3, ZADED = 20, FRONT = 21, BOOM = 25, CRACKS = 30;
// From the middle of the grenade's upper edge
constexpr Vec3 PIN_HOLE{43, -72}, LEVER{47, -200}, FACE_POS{-34, 176}, RING_OFFSET_POS{-7, 0};
constexpr int TXT_SIZE = 46;
// Indexed by ZadedState, so the order has to stay that of the enum: DUCK is 6 and finds "duck".
constexpr std::string_view REQUESTS[] = {"default", "talk",   "look", "over1",
                                         "over2",   "crazy1", "duck", "yawn"};
constexpr std::string_view FOLDER = "Grenade/Prefabs/";
constexpr float SHAKEN = 200.0f;  // of the picture at a bang
constexpr size_t BANGS = 4;       // a group of explosions

Vec3 Point(MiniGameToolbox::ScrPos pos) { return MiniGameToolbox::screenPos(pos); }

}  // namespace

void Camp::Build(GameObject& main) {
    BuildGround(AddPanel(main, "PanelBG", GROUND_PANEL)->gameObject());
    GameObject& field = AddPanel(main, "PanelObj", FIELD)->gameObject();
    grenadeContainer = Util::CreateGameObject(&field, "Grenade");
    pinContainer = Util::CreateGameObject(grenadeContainer.get(), "Pin");
    Pictures pictures{ATLAS};
    pin_stick = pictures.Add(*pinContainer, "pin", "pin_stick", {}, Pivot::RIGHT);
    pin_stick->SetSpriteType(UIBasicSprite::Type::SLICED);
    pin_ring = pictures.Add(*pinContainer, "pin_ring", "pin_ring", {}, Pivot::LEFT);
    // The touch area is 100 wider and 50 higher than the picture, so the ring can also be taken
    // from a little beside it. GrenadeController::Drag reckons with that.
    auto* box = pin_ring->gameObject().AddComponent<HitBox>();
    box->SetSize(
        {static_cast<float>(pin_ring->width()) + 100.0f, static_cast<float>(pin_ring->height()) + 50.0f, 0});
    box->SetCenter({65, 0, 0});

    constexpr float LARGER = 1.2f;
    grenade = pictures.Add(*grenadeContainer, "grenade", "grenade", {}, Pivot::BOTTOM);
    grenade->SetImageSize(Vec2{static_cast<float>(grenade->width()), static_cast<float>(grenade->height())} *
                          LARGER);
    // The pivot is at the foot, so going down by half the height brings the grenade's middle level
    // with the Left point. The size has to be final before this, and the face below is placed from
    // the result.
    grenade->transform().SetLocalPosition(Point(MiniGameToolbox::ScrPos::Left) +
                                          Vec3(25, -0.5f * static_cast<float>(grenade->height())));
    // A child of the grenade with the same size and pivot, so it follows the beats of Glow and
    // only its alpha has to be changed.
    m_hot = pictures.Add(grenade->gameObject(), "grenadeAdd", "grenade_hot", {}, Pivot::BOTTOM);
    m_hot->SetImageSize(grenade->width(), grenade->height());
    m_face = pictures.Add(*grenadeContainer, "face", "face_asleep",
                          grenade->transform().LocalPosition() + FACE_POS);
    m_face->SetImageSize(Vec2{static_cast<float>(m_face->width()), static_cast<float>(m_face->height())} *
                         LARGER);
    safety_pin = pictures.Add(*grenadeContainer, "Safety_pin", "pin_safety");

    m_inside = pictures.Add(*grenadeContainer, "inside", "fuse_cut");
    m_left = pictures.Add(*grenadeContainer, "left", "pin_left", {}, Pivot::RIGHT);
    m_left->SetSpriteType(UIBasicSprite::Type::SLICED);
    m_spark = pictures.Add(*grenadeContainer, "spark", "spark");

    m_arrow = Arrow::CreateObject(&field, false);
    m_arrow->Init();
    m_arrow->transform().SetLocalScale({0.55f, 0.9f, 1});
    m_arrow->SetDirection(Arrow::Dir::RIGHT, true);
    m_arrow->SetSpeed(1.2f);
    m_arrow->SetSortingOrder(FRONT);

    zaded = AddFigure(main, FOLDER, "ch_zaded", "Zaded", ZADED);
    zaded->transform().SetLocalPosition(ZADED_POS);
    for (SpriteRenderer* part : zaded->GetComponentsBelow<SpriteRenderer>(true))
        m_zadedParts.emplace_back(part, part->GetColor());
    GameObject& front = AddPanel(main, "PanelZadedFront", FRONT)->gameObject();
    BuildBalloon(front);
    // Stays hidden as the pattern for the puffs; SmokeGenerate sets its colour and parameters
    // before it asks for the first one.
    CommonSprite* smoke = pictures.Add(front, "smoke", "smog_01");
    m_smoke = smoke->gameObject().AddComponent<FlyMoonSmoke>();
    smoke->gameObject().SetActive(false);
    // Five groups of BANGS figures, made ahead: group 2 owns the entries 8 to 11, which is how
    // ShowExplosion finds them.
    for (size_t i = 0; i < 5 * BANGS; ++i)
        m_explosions.push_back(
            AddFigure(main, FOLDER, "effect_bomb", "exp", BOOM + static_cast<Order>(i), false));
    GameObject& glass = AddPanel(main, "CrackContainer", CRACKS)->gameObject();
    for (Ref<CommonSprite>& crack : m_cracks) crack = pictures.Add(glass, "crack", "crack");
}

void Camp::BuildGround(GameObject& panel) {
    Pictures pictures{ATLAS};
    const Vec3 anchor = Point(MiniGameToolbox::ScrPos::Bottom) + Vec3(0, 40);
    const Vec2 view = MiniGameToolbox::screenSize();
    // With the pivot in the centre, the added 200 gives 100 above and 100 below the screen, so a
    // shaken camera doesn't look past the sky.
    CommonSprite* sky = pictures.Solid(panel, "bg_grad", {}, {view.x, view.y + SHAKEN}, {}, Pivot::CENTER);
    sky->gameObject().AddComponent<CoversView>();
    sky->SetGradientApply(true);
    sky->SetGradientionColor(SKY_TOP, SKY_BOTTOM);
    pictures.Add(panel, "sun", "sun", {150, 330});
    for (const Vec3 place : {Vec3(-210, 520), Vec3(230, 250), Vec3(-60, 160)}) {
        CommonSprite* cloud = pictures.Add(panel, "cloud", "cloud", place);
        // The clouds drift 90 towards the other side and back: the one at -210 turns at -120, the
        // one at 230 at 140.
        MyTween::Add(&cloud->gameObject(), 14.0f, 0.0f, MyTween::Loop::PING_PONG_LOOP)
            ->Move(place + Vec3(place.x < 0 ? 90 : -90, 0), &MyTween::EaseSineInOut);
    }
    constexpr float LARGER = 1.25f;
    // One picture in the middle and a mirrored one on either side, so that equal edges meet. They
    // overlap by 1 to leave no seam: at a width of 1000 the neighbours stand 999 away.
    for (float side : {0.0f, -1.0f, 1.0f}) {
        CommonSprite* land = pictures.Add(panel, "land", "bg_areti", anchor, Pivot::BOTTOM);
        const Vec2 size =
            Vec2{static_cast<float>(land->width()), static_cast<float>(land->height())} * LARGER;
        land->SetImageSize(size);
        land->transform().SetLocalPosition(anchor + Vec3(side * (size.x - 1), 0));
        if (side != 0.0f) land->SetFlip(UIBasicSprite::Flip::HORIZONTALLY);
    }
    // Starts 1 above the foot of the land pictures, again so that no line shows between them.
    pictures.Solid(panel, "land_solid", GROUND, {view.x, 600}, anchor + Vec3(0, 1), Pivot::TOP)
        ->gameObject()
        .AddComponent<CoversView>();
}

void Camp::BuildBalloon(GameObject& panel) {
    Pictures pictures{ATLAS};
    // Hangs from the front panel and is placed from ZADED_POS, not from the figure, so it stays
    // where it is when Fear moves the sergeant.
    m_fukidashi = pictures.Add(panel, "fukidashi", "fukidashi", ZADED_POS + Vec3(-320, 330));
    CommonLabel* label = pictures.Text(m_fukidashi->gameObject(), "label", TXT_SIZE, 0.0f, "");
    label->SetParam({{CommonLabel::ParamType::PIVOT, Pivot::LEFT}, {CommonLabel::ParamType::SPACING_Y, 8}});
    m_talk = m_fukidashi->gameObject().AddComponent<TalkBalloon>();
    m_talk->Init(m_fukidashi->gameObject(), *label,
                 {.textSize = TXT_SIZE,
                  .lineDown = 27,
                  .lineChars = 8,
                  .voiceEvery = 0.04f,
                  .popVolume = 1.2f,
                  .openTime = 0.45f,
                  .openEase = &MyTween::EaseBackOut});
}

// Tweens are cleared before the values are set. The loops started by ShowInside and Glow have no
// end of their own and would otherwise write over the fresh values in their next step.
void Camp::Reset() {
    Util::ClearMyTween(grenadeContainer.get());
    grenadeContainer->SetActive(true);
    grenadeContainer->transform().SetLocalPosition({});
    grenadeContainer->transform().SetLocalScale(Scale(1.0f));
    for (const Ref<CommonSprite>& one : {m_inside, m_left, m_spark, m_face}) {
        one->ClearMyTween();
        one->SetAlpha(0.0f);
    }
    Util::ClearMyTween(zaded.get());
    zaded->transform().SetLocalPosition(ZADED_POS);
    Util::ClearMyTween(pinContainer.get());
    // The pin stays hidden until SetPinAnim, or a return to a running or finished turn, switches
    // it on.
    pinContainer->SetActive(false);
    pinContainer->transform().SetLocalPosition({});
    pinContainer->transform().SetLocalAngles({});
    Util::ClearMyTween(&grenade->gameObject());
    grenade->SetColor({});
    grenade->transform().SetLocalScale(Scale(1.0f));
    m_hot->ClearMyTween();
    m_hot->SetAlpha(0.0f);
    Util::ClearMyTween(&safety_pin->gameObject());
    safety_pin->SetColor({});
    safety_pin->transform().SetLocalAngles({});
    m_talk->Reset();
    ShowArrow(false);
    for (const Ref<GameObject>& one : m_explosions) one->SetActive(false);
    for (const Ref<CommonSprite>& crack : m_cracks) crack->gameObject().SetActive(false);
    for (const Ref<FlyMoonSmoke>& puff : m_puffs)
        if (puff) puff->gameObject().SetActive(false);
    Blacken(false);
    // ChangeZadedState does nothing for the state it is already in. Pretending another one first
    // makes sure that the figure is asked for DEF and turned the right way round.
    m_zadedState = ZadedState::OVER2;
    ChangeZadedState(ZadedState::DEF);
}

// The position is the grenade's foot, so the height leads to its upper edge, from where PIN_HOLE
// is measured. With the foot at -300 and a height of 600, the edge is at 300 and the hole at 228.
Pin Camp::MakePin(int32_t index) const {
    const Vec3 top = grenade->transform().LocalPosition() + Vec3(0, static_cast<float>(grenade->height()));
    return {index, top + PIN_HOLE};
}

void Camp::SetPinSize(const Pin& newPin) {
    pin = newPin;
    pin_stick->SetImageSize(pin.Length(), pin_stick->height());
    SetPinPos(pin.start);
    // Taking PIN_HOLE off again gives the middle of the upper edge, from which LEVER is measured
    // too.
    safety_pin->transform().SetLocalPosition(pin.start - PIN_HOLE + LEVER);
}

void Camp::RefuseFinger() {
    if (!m_slip.IsRunning()) m_slip = StartRoutine(Slip());
}

Routine Camp::Slip() {
    constexpr float TIME = 0.35f;
    constexpr Vec3 DOWN{0, -16};
    for (float passed = 0.0f; passed < TIME; passed += Time::Delta()) {
        // Half a sine wave, 0 at both ends and 1 in the middle: after 0.175 seconds the ring is 16
        // lower and 1.35 times as large.
        const float part = std::sin(passed / TIME * PI);
        pin_ring->transform().SetLocalPosition(pin.start + RING_OFFSET_POS + DOWN * part);
        pin_ring->transform().SetLocalScale(Scale(1.0f + 0.35f * part));  // beyond the fingertip
        co_await NextFrame();
    }
    // The loop leaves off somewhere short of the end of the wave, depending on the frame time, so
    // the place of rest is set exactly.
    pin_ring->transform().SetLocalPosition(pin.start + RING_OFFSET_POS);
    pin_ring->transform().SetLocalScale(Scale(1.0f));
    // The rest belongs to the routine, and RefuseFinger starts nothing while it runs. A finger
    // that stays down therefore sees a slip about every 0.8 seconds instead of a ring that
    // trembles in each frame.
    co_await Seconds(0.45f);
}

void Camp::SetPinPos(Vec3 pos) {
    // A slip still under way would pull the ring back to pin.start. It may also have been cut off
    // while the ring was enlarged, hence the scale.
    m_slip.Stop();
    pin_ring->transform().SetLocalScale(Scale(1.0f));
    pin_stick->transform().SetLocalPosition(pos);
    pin_ring->transform().SetLocalPosition(pos + RING_OFFSET_POS);
}

void Camp::ShowArrow(bool on) {
    m_arrow->gameObject().SetActive(on);
    // The arrow hangs from the field, the ring from the pin's container. Their coordinates agree
    // only while both containers stand at zero and unscaled, as they do during the pull.
    if (on)
        m_arrow->transform().SetLocalPosition(pin_ring->transform().LocalPosition() +
                                              Vec3(static_cast<float>(pin_ring->width()) + 45.0f, 0));
}

void Camp::ChangeZadedState(ZadedState next) {
    // Lets Fear ask for the same pose frame after frame without starting the animation over.
    if (m_zadedState == next) return;
    m_zadedState = next;
    AskFigure(*zaded, REQUESTS[static_cast<size_t>(next)]);
    // He falls into the picture, not out of it.
    zaded->transform().SetLocalScale({next == ZadedState::OVER2 ? -1.0f : 1.0f, 1, 1});
}

Routine Camp::ShowFukidashi(std::string txt, float waitTime, bool talks) {
    // Both callbacks are bound anew for each text. Without talks he keeps the pose that the caller
    // has given him, such as CRAZY1 or YAWN.
    m_talk->onTalk = Bind(this, [this, talks] {
        if (talks) ChangeZadedState(ZadedState::TALK);
    });
    m_talk->onSilent = Bind(this, [this, talks] {
        if (talks) ChangeZadedState(ZadedState::DEF);
    });
    co_await m_talk->Say(std::move(txt), waitTime, {-184, 23}, false);
}

Routine Camp::HideZadedFukidashi(float time, MyTween::Easing easing) {
    m_talk->look.closeTime = time;
    m_talk->look.closeEase = std::move(easing);
    co_await m_talk->Close();
}

// ---------------------------------------------------------------------------------------------------------
// The grenade's end

float Camp::ToMiddle() const { return -grenade->transform().LocalPosition().x; }

void Camp::FadeGrenade(float alpha, float time) {
    grenade->Fade(alpha, time);
    safety_pin->Fade(alpha, time);
}

void Camp::ShowInside(float time, std::string_view face) {
    constexpr float LARGER = 2.3f, NEAR_MIDDLE = 40.0f, LEAST = 6.0f;
    const Vec3 hole = pin.start;
    const Vec3 end = pin_stick->transform().LocalPosition();
    // The pin's length less the way its end has come out of the hole: of 300 with the end 250
    // outside, 50 are left. LEAST keeps a stump of 6 visible when next to nothing remains.
    const float left = std::max(static_cast<float>(pin.Length()) - (end.x - hole.x), LEAST);
    m_inside->transform().SetLocalPosition(hole - Vec3(0.5f * static_cast<float>(m_inside->width()) - 4, 0));
    m_left->SetImageSize(ToInt(left), m_left->height());
    m_left->transform().SetLocalPosition(hole);
    // The stump has its pivot on the right and reaches from the hole to the left, so this is its
    // inner end.
    m_spark->transform().SetLocalPosition(hole - Vec3(left, 0));
    m_spark->transform().SetLocalScale(Scale(0.4f));
    for (const Ref<CommonSprite>& one : {m_inside, m_left}) one->Fade(1.0f, time);
    m_face->SetImage(face);
    m_face->transform().SetLocalScale(Scale(1.0f));
    // The delay is the fade time, and the face, which Reset left at alpha 0, appears only when
    // this tween begins. Any face but the sleeping one moves in the quick rhythm.
    MyTween::Add(&m_face->gameObject(), face == "face_asleep" ? 0.8f : 0.14f, time,
                 MyTween::Loop::PING_PONG_LOOP)  // it breathes, or trembles
        ->Scale({1.0f, 1.07f, 1.0f}, &MyTween::EaseSineInOut)
        ->FadeUIWidget(1.0f, 1.0f);
    MyTween::Add(&m_spark->gameObject(), 0.12f, time, MyTween::Loop::PING_PONG_LOOP)
        ->Scale(Scale(0.62f))
        ->FadeUIWidget(0.5f, 1.0f, &MyTween::EaseLiner);
    // A point of the container appears at its position plus LARGER times the point, so subtracting
    // the scaled hole brings the hole to (40, 190). For a hole at x = -100 the container goes to
    // 270, and 270 - 230 is 40.
    MyTween::Add(grenadeContainer.get(), time)
        ->Scale(Scale(LARGER), &MyTween::EaseSineInOut)
        ->Move(Vec3(NEAR_MIDDLE, 190) - hole * LARGER, &MyTween::EaseSineInOut);
}

// A step aside for each quarter; and then flat on the ground.
void Camp::Fear(float pulled) {
    constexpr float STEP = 22.0f, TOO_MUCH = 0.9f;
    // Rounded down to whole quarters: 0.6 gives 2 steps, 44 to the right, and a full pull 88.
    const float away = STEP * std::floor(std::clamp(pulled, 0.0f, 1.0f) * 4.0f);
    const Vec3 now = zaded->transform().LocalPosition();
    // Covers a fifth of the remaining way per call, so it has to be called in every frame to look
    // like a walk. The height is left alone.
    zaded->transform().SetLocalPosition({now.x + (ZADED_POS.x + away - now.x) * 0.2f, now.y});
    ChangeZadedState(pulled >= TOO_MUCH ? ZadedState::DUCK : ZadedState::LOOK);
}

Routine Camp::Glow(float time) {
    m_hot->Fade(1.0f, time);
    const Ref<GameObject> object = &grenade->gameObject();
    struct Beat {
        float size, time;
    };
    // Three beats, each larger and shorter than the one before and waited for in turn.
    for (const Beat beat : {Beat{1.05f, 0.15f}, Beat{1.08f, 0.1f}, Beat{1.12f, 0.075f}}) {
        MyTween* tween = MyTween::Add(object.get(), beat.time, 0.0f, MyTween::Loop::PING_PONG_ONCE);
        tween->Scale(Scale(beat.size), &MyTween::EaseQuadOut);
        co_await tween->waitForTweenFinish;
    }
    // This last beat has no end: it goes on after the routine has returned, and also when the
    // routine is stopped, until Reset clears it.
    MyTween::Add(object.get(), 0.06f, 0.0f, MyTween::Loop::PING_PONG_LOOP)
        ->Scale(Scale(1.18f), &MyTween::EaseQuadOut);
    co_await Seconds(1.3f);
}

void Camp::ShowExplosion(size_t group, Vec3 pos) {
    constexpr Vec3 PLACES[BANGS] = {{0, 220}, {0, -220}, {176, 0}, {-176, 0}};
    for (size_t i = 0; i < BANGS; ++i) {
        // The group has to be 0 to 4. Its four figures stand above, below, right and left of pos.
        GameObject& one = *m_explosions[group * BANGS + i];
        one.transform().SetLocalPosition(pos + PLACES[i]);
        one.transform().SetLocalScale(Scale(1.65f));
        one.SetActive(true);
        SetFigureSpeed(one, 0.7f);
    }
}

Routine Camp::SmokeGenerate(float delay) {
    co_await Seconds(delay);
    m_smoke->SetColor({0.3f, 0.3f, 0.3f});
    m_smoke->SetParameter(0.01f, 0.03f, 0.65f, 1.0f, 0.0f);
    // Without an end of its own, so the caller has to keep the handle and stop it. The puffs
    // already made remain in m_puffs.
    while (true) {
        const Vec3 pos = ZADED_POS + Vec3(static_cast<float>(Chance().Int(-220, 220)), 10);
        FlyMoonSmoke::Next(m_puffs, *m_smoke)
            ->SmokeGenerate(pos, {Chance().Float(-2, 2), 30.0f * Chance().Float(0.75f, 1.0f)},
                            m_smoke->gameObject().Parent());
        co_await Seconds(0.06f);
    }
}

void Camp::StepSmoke() {
    // Generating only sets a puff going; it moves on here, so this is needed in each step, even
    // after the generator has been stopped.
    for (const Ref<FlyMoonSmoke>& puff : m_puffs)
        if (puff) puff->SmokeExec(false);
}

void Camp::Blacken(bool on) {
    constexpr Color SOOT{0.3f, 0.25f, 0.34f};
    // Soot is multiplied into the colour remembered by Build, not into the present one. Blackening
    // twice is therefore no darker than once, and false brings back the first colours.
    for (const auto& [part, color] : m_zadedParts) part->SetColor(on ? color * SOOT : color);
}

// i has to be below 3, the size of m_cracks; Reset hides them again.
void Camp::ShowCrack(size_t i, Vec3 pos) {
    m_cracks[i]->transform().SetLocalPosition(pos);
    m_cracks[i]->gameObject().SetActive(true);
}

}  // namespace game::grenade
