/*
 * Builds a guard behind a sliding door and plays his short scene. StandAt puts the closed place
 * into the wall, LightUp changes the seam's picture, OpenDoor reveals the man and slides the door
 * away, and Ask lets his balloon speak. ShowOpen jumps to the opened state without playing
 * anything. The parts hang in three different panels, so StandAt has to move each of them by
 * itself.
 */
#include "game/minigame/games/VuzOder/Guard.h"

#include "engine/widget/UIPanel.h"
#include "game/minigame/framework/viewers/TalkBalloon.h"
#include "game/sound/SoundManager.h"
#include "game/ui/CommonLabel.h"

namespace game::vuzoder {
namespace {

constexpr Order PANEL = -9, FRONT = 0;
constexpr Vec3 BALLOON_POS{250, 116};
constexpr std::string_view QUESTION = "なーにしてんだオメェ？";

}  // namespace

Guard* Guard::Create(GameObject& room, GameObject& front) {
    // The seam gets a panel of its own because the guard's panel is clipped to the doorway and
    // would cut it off.
    GameObject& wall = AddPanel(room, "PanelGuardSeam", PANEL)->gameObject();
    UIPanel* panel = AddPanel(room, "PanelGuard", PANEL);
    auto* guard = panel->gameObject().AddComponent<Guard>();
    GameObject& root = panel->gameObject();
    guard->m_seam = Add(wall, "seam", "guard_seam_01", 0);
    GameObject* man = Util::CreateGameObject(&root, "GuardMan");
    guard->m_inside = man;
    CommonSprite* hole = Add(*man, "doorway", "guard_01", 0);
    Add(*man, "body", "guard_body_01", 1, {-13, -75});
    Add(*man, "head", "guard_head_01", 2, {-17, 0});
    for (float x : {-11.0f, 21.0f}) Add(*man, "eye", "guard_eye_01", 3, {x, -19});
    guard->guard_door = Add(root, "door", "guard_door_01", 4);
    // The clip is as large as the doorway, 2 units less in height, so the door vanishes at the
    // upper edge as it slides up.
    panel->SetSoftClip({}, {static_cast<float>(hole->width()), static_cast<float>(hole->height() - 2)});

    guard->guard_fukidashi = Add(front, "GuardFukidashi", "fukidashi_01", FRONT);
    GameObject& balloon = guard->guard_fukidashi->gameObject();
    CommonLabel* text =
        CommonLabel::Create(balloon, CommonLabel::Look{32, 300, 130}.Heavy().Pinned(Pivot::LEFT));
    text->SetDepth(1);
    guard->m_talk = front.AddComponent<TalkBalloon>();
    guard->m_talk->Init(balloon, *text,
                        {.textSize = 42,
                         .lineDown = 22.0f,
                         .charTime = 0.05f,
                         .volume = 0.5f,
                         .voice = {SeType::COMMON_TALK_2}});
    // Reset touches the seam, the man, the door and the talk, so it comes when all of them exist.
    guard->Reset();
    return guard;
}

void Guard::Reset() {
    m_seam->gameObject().SetActive(false);
    m_inside->SetActive(false);
    guard_door->SetAlpha(0.0f);
    // OpenDoor leaves the door a whole height further up; without this the next one would begin
    // there.
    MoveTo(*guard_door, {});
    m_talk->Reset();
}

void Guard::StandAt(Vec3 pos) {
    transform().SetLocalPosition(pos);
    MoveTo(*guard_fukidashi, pos + BALLOON_POS);
    MoveTo(*m_seam, pos);
    m_seam->SetImage("guard_seam_01");
    m_seam->gameObject().SetActive(true);
}

void Guard::LightUp() {
    m_seam->SetImage("guard_seam_02");
    Sound(SeType::SPY_TURNON);
}

Routine Guard::OpenDoor() {
    GameObject* door = &guard_door->gameObject();
    guard_door->Fade(1.0f, 0.4f);
    co_await Seconds(0.4f);
    // The man appears after the door has fully faded in; any earlier he would show through it.
    m_inside->SetActive(true);
    co_await Seconds(0.2f);
    for (float y : {5.0f, 0.0f}) {  // he knocks from the inside
        MyTween::Add(door, 0.1f)->Move({0, y}, &MyTween::EaseLiner);
        co_await Seconds(0.1f);
    }
    co_await Seconds(0.2f);
    // The way is the door's own height. The wait is 0.1 s longer than the slide, so whoever awaits
    // this goes on with the door at rest.
    const float height = static_cast<float>(guard_door->height());
    MyTween::Add(door, 0.55f)->Move({0, height}, &MyTween::EaseQuadIn);
    co_await Seconds(0.65f);
}

Routine Guard::Ask() { co_await m_talk->Say(std::string(QUESTION), 1.0f, {-150, 6}); }

void Guard::ShowOpen() {
    m_seam->SetImage("guard_seam_02");
    m_inside->SetActive(true);
    // The door is made invisible where it is, not slid away. The seam is neither placed nor
    // switched on here; that is StandAt's work.
    guard_door->SetAlpha(0.0f);
}

}  // namespace game::vuzoder
