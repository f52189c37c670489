/*
 * Builds the spy of the room scene and moves him, with his rope, face, sticks, shadow, hole and
 * balloon. Two nested places carry him: spyContainer hangs and falls, and spy_anime is the figure
 * inside it, which is why Pos() and FigurePos() differ. Create() wires the parts and ends in
 * Reset(), which puts him out of sight again. While routines move him, OnLateFrame() ties the rope
 * to the hook, and the flags m_holdsKeys and m_holdsSticks tell it whether to move the hand
 * targets and the sticks too. Steps that need an animator, hook or arm are left out if the figure
 * has none.
 */
#include "game/minigame/games/VuzOder/Spy.h"

#include <algorithm>

#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/Texture.h"
#include "engine/figure/Animator.h"
#include "engine/figure/ObjectTemplate.h"
#include "engine/figure/Reach.h"
#include "engine/kernel/Time.h"
#include "engine/widget/UIPanel.h"
#include "game/minigame/framework/toolbox/Heads.h"
#include "game/scene/BaseSceneController.h"
#include "game/sound/SoundManager.h"
#include "game/ui/CommonLabel.h"

namespace game::vuzoder {
namespace {

constexpr Order PANEL = 0;
constexpr Order SHADOW = -9, ROPE = -1, STICK = 0, TIP = 1;
constexpr Order FACE = 7;  // in the figure: just behind his hat
constexpr float FACE_SIZE = 184.0f;
constexpr Vec3 FACE_POS{0, 44};
constexpr int32_t ROPE_LENGTH = 3000;
constexpr float DROP_START = 6300.0f;                          // out of sight
constexpr float LONGEST_CHANGE = 1.0f;                         // a figure that doesn't obey stops nobody
constexpr float SHADOW_FROM = 2000.0f;                         // above the target
constexpr Vec3 STICK_ON_KEYS[] = {{-220, -400}, {100, -490}};  // where they come to lie
constexpr Vec3 CRY_POS{-150, 330};
constexpr std::string_view CRY = "あ！\nちょっと待っ";

}  // namespace

Spy* Spy::Create(GameObject& room, GameObject& front, Computer& computer) {
    UIPanel* panel = AddPanel(room, "PanelSpy", PANEL);
    auto* spy = panel->gameObject().AddComponent<Spy>();
    GameObject& root = panel->gameObject();
    spy->m_computer = &computer;
    spy->spy_shadow = Add(root, "SpyShadow", "spy_shadow_01", SHADOW, FLOOR_POS);
    spy->m_hole = Add(root, "Hole", "hole_01", SHADOW + 1, FLOOR_POS);
    // The pivot is at the bottom, so the rope's position is its lower end. Moving it to the hook
    // is enough, and the tiled 3000 units reach up from there.
    spy->spy_rope = Add(root, "rope", "rope_02", ROPE, {}, Pivot::BOTTOM);
    spy->spy_rope->SetSpriteType(UIBasicSprite::Type::TILED);
    spy->spy_rope->SetImageSize(spy->spy_rope->width(), ROPE_LENGTH);

    spy->spyContainer = Util::CreateGameObject(&root, "SpyContainer");
    if (auto figure = BaseSceneController::LoadResPrefab("VuzOder/", "spy")) {
        spy->spy_anime = figure->Instantiate(spy->spyContainer.get());
    } else {
        // An empty object takes the prefab's place, so spy_anime can be used without a test. Only
        // what is looked up inside it has to be checked.
        spy->spy_anime = Util::CreateGameObject(spy->spyContainer.get(), "spy");
    }
    spy->m_animator = spy->spy_anime->GetComponent<Animator>();
    spy->m_hook = spy->spy_anime->FindBelow("hook");
    if (GameObject* head = spy->spy_anime->FindBelow("head")) {
        GameObject* face = Util::CreateGameObject(head, "face");
        face->transform().SetLocalPosition(FACE_POS);
        spy->m_face = face->AddComponent<SpriteRenderer>();
        spy->m_face->SetSortingOrder(FACE);
    }
    for (size_t i = 0; i < 2; ++i) {
        Hand& hand = spy->m_hands[i];
        hand.target = Util::CreateGameObject(&root, "Ik CCD_hold");
        hand.hand = spy->spy_anime->FindBelow(i == 0 ? "spy_hold_leftarm_03" : "spy_hold_rightarm_03");
        if (hand.hand) {
            hand.reach = hand.hand->AddComponent<Reach>();
            // Noted before Reach gets its first target, since HoldKeys(false) puts these angles
            // back. The elbow is the hand's parent and the shoulder is the parent of that, so the
            // figure's bones must keep this nesting.
            hand.elbow = hand.hand->Parent()->transform().LocalAngles();
            hand.shoulder = hand.hand->Parent()->Parent()->transform().LocalAngles();
        }
        hand.stick = AddPlate(root, i == 0 ? "Pointer_L" : "Pointer_R", "pointer_stick_01", STICK, {14, 10},
                              {}, Pivot::TOP);
        hand.tip = Add(hand.stick->gameObject(), "tip", "pointer_hand_01", TIP, {}, Pivot::TOP);
    }

    // It hangs under front and not under the spy's panel, so it doesn't follow him by itself:
    // Cry() places it and FlyUp() has to take it along.
    spy->spy_fukidashi = Add(front, "SpyFukidashi", "cutin_fukidasi", 0);
    CommonLabel::Create(spy->spy_fukidashi->gameObject(), CommonLabel::Look{42, 320, 130}.Heavy().At({0, 12}),
                        CRY)
        ->SetDepth(1);
    spy->Reset();
    return spy;
}

void Spy::Reset() {
    m_holdsSticks = false;
    Freeze(false);
    spyContainer->transform().SetLocalPosition({0, DROP_START});
    spy_anime->transform().SetLocalPosition(FIGURE_POS);
    spy_anime->SetActive(false);
    spy_rope->gameObject().SetActive(true);
    MoveTo(*spy_rope, {0, DROP_START});  // he comes with it
    spy_shadow->SetAlpha(0.0f);
    m_hole->gameObject().SetActive(false);
    spy_fukidashi->gameObject().SetActive(false);
    HoldKeys(false);
    for (const Hand& hand : m_hands) hand.stick->gameObject().SetActive(false);
}

void Spy::SetFace(std::shared_ptr<const Texture> head) {
    // Without a picture he keeps the face he has.
    if (!m_face || !head) return;
    m_face->SetSprite(HeadSprite(std::move(head), FACE_SIZE));
}

// ---------------------------------------------------------------------------------------------------------
// The rope

// It always ends at his back, or wherever he holds on to it.
void Spy::OnLateFrame() {
    // While the figure is hidden the rope is left alone, so the places that Reset() and Crash()
    // give it hold.
    if (m_hook && spy_anime->ActiveSelf()) {
        const Vec3 end = transform().ToLocal(m_hook->transform().Position());
        MoveTo(*spy_rope, {end.x, end.y});
    }
    for (int32_t i = 0; i < 2; ++i) {
        if (m_holdsKeys) m_hands[i].target->transform().SetLocalPosition(m_computer->KeyPos(i));
        if (m_holdsSticks) PlaceStick(i);
    }
}

void Spy::HangAt(float height) {
    spyContainer->transform().SetLocalPosition(TARGET_POS + Vec3(0, height));
    spy_anime->SetActive(true);
    Play("spy_get_off");
}

void Spy::MoveBy(Vec3 way, float time, MyTween::Easing easing) {
    MyTween::Add(spyContainer.get(), time)->Move(Pos() + way, std::move(easing));
}

Routine Spy::Sway() {
    // The ways add up to 0, so he ends where he began, after 1.8 seconds. Each wait is longer than
    // its tween because MoveBy() reckons its goal from Pos() at the call: from a place halfway,
    // the next goal would be off.
    for (float way : {-5.0f, 10.0f, -5.0f}) {
        MoveBy({way, 0}, 0.5f, &MyTween::EaseSineInOut);
        co_await Seconds(0.6f);
    }
}

Routine Spy::Fall() {
    spy_anime->SetActive(true);
    Play("spy_fall");
    spyContainer->transform().SetLocalPosition({0, FALL_HEIGHT});
    while (Pos().y > TARGET_POS.y) {
        co_await NextFrame();
        spyContainer->transform().SetLocalPosition(Pos() - Vec3(0, FALL_SPEED * Time::Delta()));
        // The shadow starts 2000 above the target and grows with the square: at y = 700 he is 1000
        // above -300, near is 0.5, and size and alpha are 0.25. The clamp is needed at both ends,
        // as he starts 2300 above and his last step may go below the target.
        const float near = std::clamp(1.0f - (Pos().y - TARGET_POS.y) / SHADOW_FROM, 0.0f, 1.0f);
        spy_shadow->transform().SetLocalScale(Scale(near * near));
        spy_shadow->SetAlpha(near * near);
    }
}

void Spy::Crash() {
    // Hiding him also stops OnLateFrame() from pulling the rope to his hook, so its end can stay
    // in the hole.
    spy_anime->SetActive(false);
    spy_shadow->SetAlpha(0.0f);
    m_hole->gameObject().SetActive(true);
    MoveTo(*spy_rope, FLOOR_POS);
}

void Spy::FlyUp(float way, float time) {
    MoveBy({0, way}, time, &MyTween::EaseSineIn);
    GameObject* balloon = &spy_fukidashi->gameObject();
    MyTween::Add(balloon, time)
        ->Move(balloon->transform().LocalPosition() + Vec3(0, way), &MyTween::EaseSineIn);
}

// ---------------------------------------------------------------------------------------------------------
// The figure

void Spy::Play(std::string_view state, float from) {
    if (!m_animator) return;
    m_animator->Play(state, 0, from);
    m_animator->Advance(0.0f);
}

Routine Spy::Request(std::string state) {
    if (!m_animator) co_return;
    // Any change of state ends the wait, not just one to the state asked for. If none comes, for
    // instance because he is in that state already, it gives up after LONGEST_CHANGE, and the
    // caller isn't told which it was.
    const std::string before = m_animator->CurrentState().name;
    m_animator->SetBool(state);
    for (float waited = 0.0f; waited < LONGEST_CHANGE; waited += Time::Delta()) {
        if (m_animator->CurrentState().name != before) co_return;
        co_await NextFrame();
    }
}

void Spy::Freeze(bool on) {
    if (m_animator) m_animator->SetSpeed(on ? 0.0f : 1.0f);
}

void Spy::MoveFigureBy(Vec3 way, float time, MyTween::Easing easing) {
    // This shifts the figure inside its container: FigurePos() changes, Pos() doesn't. A time of 0
    // or less puts it there at once, without a tween.
    const Vec3 pos = spy_anime->transform().LocalPosition() + way;
    if (time > 0.0f) {
        MyTween::Add(spy_anime.get(), time)->Move(pos, std::move(easing));
    } else {
        spy_anime->transform().SetLocalPosition(pos);
    }
}

// A plain sum, so it holds as long as the container is neither turned nor scaled. Hanging at
// height 0 he is at {0, -300} + {12, -120} = {12, -420}.
Vec3 Spy::FigurePos() const { return Pos() + spy_anime->transform().LocalPosition(); }

void Spy::HoldKeys(bool on) {
    m_holdsKeys = on;
    for (const Hand& hand : m_hands) {
        if (!hand.reach) continue;
        // OnLateFrame() keeps the targets on the keys while he types. When he lets go, the arm
        // gets its resting angles back, so it doesn't depend on how the reaching left it.
        hand.reach->SetTarget(on ? hand.target.get() : nullptr);
        if (on) continue;
        hand.hand->Parent()->transform().SetLocalAngles(hand.elbow);
        hand.hand->Parent()->Parent()->transform().SetLocalAngles(hand.shoulder);
    }
}

void Spy::Cry() {
    GameObject* balloon = &spy_fukidashi->gameObject();
    balloon->SetActive(true);
    // Taken once, at the call: if he moves later by anything but FlyUp(), the balloon stays
    // behind.
    balloon->transform().SetLocalPosition(FigurePos() + CRY_POS);
    balloon->transform().SetLocalScale({});
    MyTween::Add(balloon, 0.2f)->Scale({1, 1, 1}, &MyTween::EaseBackOut);
}

// ---------------------------------------------------------------------------------------------------------
// Telescopic pointers

// From his hand straight down, as long as it is drawn out now; the little hand at its end types.
void Spy::PlaceStick(int32_t place) {
    Hand& hand = m_hands[place];
    if (!hand.hand) return;
    const Vec3 grip = transform().ToLocal(hand.hand->transform().Position());
    MoveTo(*hand.stick, {grip.x, grip.y});
    hand.stick->SetImageSize(hand.stick->width(), std::max(static_cast<int32_t>(sticklength), 10));
    // Measured from the stick's upper end, which is its pivot: a stick of 200 has its tip at -192,
    // 8 above the lower end.
    MoveTo(*hand.tip, {0, 8 - static_cast<float>(hand.stick->height())});
}

Routine Spy::DrawSticks() {
    sticklength = 40.0f;
    m_holdsSticks = true;
    for (const Hand& hand : m_hands) hand.stick->gameObject().SetActive(true);
    co_await Seconds(0.5f);
    // The length is reckoned once, from where he hangs after the half second, so he must not
    // change his height while they grow. It is never below 60. The time follows from it: 1000
    // units take 0.7 seconds.
    const float length = std::max(FigurePos().y + 60.0f - Computer::KEYBOARD_POS.y - 115.0f, 60.0f);
    const float time = length * 0.0007f;
    for (float passed = 0.0f; passed < time; passed += Time::Delta()) {
        sticklength = MyTween::EaseSineOut(40.0f, length, passed / time);
        co_await NextFrame();
    }
    // The loop ends before passed / time is put in as 1, so the full length has to be set here.
    sticklength = length;
}

void Spy::ShowSticks() {
    // Otherwise OnLateFrame() would take them back to his hands in the same frame. The 200 added
    // below is the stick's length, as its position is the upper end and STICK_ON_KEYS means the
    // lower one.
    m_holdsSticks = false;
    for (size_t i = 0; i < 2; ++i) {
        m_hands[i].stick->gameObject().SetActive(true);
        MoveTo(*m_hands[i].stick, STICK_ON_KEYS[i] + Vec3(0, 200));
        m_hands[i].stick->SetImageSize(m_hands[i].stick->width(), 200);
        MoveTo(*m_hands[i].tip, {0, -192});
    }
}

// They come down after him, stick in the floor and tremble.
Routine Spy::DropSticks() {
    m_holdsSticks = false;
    for (size_t i = 0; i < 2; ++i) {
        GameObject* stick = &m_hands[i].stick->gameObject();
        // They fall with the length they have now, and nothing here switches them on: they must be
        // visible already.
        const auto height = static_cast<float>(m_hands[i].stick->height());
        const Vec3 end = STICK_ON_KEYS[i] + Vec3(0, height);
        stick->transform().SetLocalPosition(end + Vec3(0, 2500));
        MyTween::Add(stick, 0.2f, 0.05f * static_cast<float>(i))->Move(end, &MyTween::EaseSineIn);
    }
    // The second stick starts 0.05 later and needs 0.2, so both are down when the sound comes.
    co_await Seconds(0.25f);
    Sound(SeType::GIRI2_GUILUTTIN_STOP);
    float side = -1.0f;
    // One swing a frame, to the other side each time and 0.1 degrees weaker: about 40 frames, so
    // its length depends on the frame rate.
    for (float power = 4.0f; power > 0.0f; power -= 0.1f, side = -side) {
        for (const Hand& hand : m_hands) hand.stick->transform().SetLocalAngles({0, 0, power * side});
        co_await NextFrame();
    }
}

}  // namespace game::vuzoder
