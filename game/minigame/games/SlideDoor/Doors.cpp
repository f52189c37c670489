/*
 * Builds the row of sliding doors and moves the second one. Its place is counted from START_X, and
 * SetX and X convert to and from the panel's coordinates, so dragging, gliding and the ghost share
 * one scale. BringIn carries the door from its parking place to 0, Slide plays a push to its end,
 * and SlideBack or PracticeRefresh take it back. The movements are routines that set the same
 * position, so they must not overlap.
 */
#include "game/minigame/games/SlideDoor/Doors.h"

#include <array>
#include <cmath>

#include "game/core/MyTween.h"
#include "game/core/Util.h"
#include "game/minigame/games/SlideDoor/Viewers.h"
#include "game/sound/SoundManager.h"

namespace game::slidedoor {
namespace {

constexpr int32_t WIDTH = 180;
constexpr float START_X = -FUSUMA_RANGE, PARKED_X = -1.5f * WIDTH, FRONT = -303.0f, BACK = -300.0f;
constexpr size_t LEFT = 0, MOVABLE = 1, FIXED = 2;
constexpr float PRACTICE_ALPHA = 0.5f, BACK_STEP = 8.0f;
constexpr std::string_view PICTURES[] = {"husuma01", "husuma02", "husuma03", "husuma04"};

}  // namespace

Doors* Doors::Create(GameObject& panel3D) {
    auto* doors = Util::CreateObject<Doors>(&panel3D, "3DFusuma");
    GameObject& root = doors->gameObject();
    Pictures pictures{"AtlasSlideDoorFusuma"}, others{ATLAS};
    CommonSprite* rail = others.Add(root, "Shikii3D", "board_03");
    // The two back doors come first, so that the front pair gets the higher depths.
    for (size_t i : {size_t{0}, size_t{3}, MOVABLE, FIXED}) {
        const bool isFront = i == MOVABLE || i == FIXED;
        Door& door = doors->m_doors[i];
        // Two atlases with a depth counter each: both go on from the higher one, so what is added
        // later lies above what is there.
        others.depth = pictures.depth = std::max(others.depth, pictures.depth);
        // Gives x = -180, 0, 180 and 360; the front pair stands 3 nearer in z.
        const Vec3 pos{static_cast<float>(WIDTH) * (static_cast<float>(i) - 1.0f), 0, isFront ? FRONT : BACK};
        door.panel = pictures.Add(root, "3DFusuma" + std::to_string(i + 1), PICTURES[i], pos);
        others.depth = pictures.depth;
        door.edge = others.Solid(door.panel->gameObject(), "fuchi", Color::Rgb(0x201000), 3,
                                 door.panel->height(), {WIDTH * -0.5f, 0, 1}, Pivot::CENTER);
        // Turned by a quarter about the upright axis, the strip becomes the thickness of the door
        // at its left side.
        door.edge->transform().SetLocalAngles({0, 90, 0});
    }
    const auto height = static_cast<float>(doors->m_doors[MOVABLE].panel->height());
    rail->SetSpriteType(UIBasicSprite::Type::TILED);
    rail->SetImageSize(WIDTH * 5, 50);
    rail->transform().SetLocalPosition({0, height * -0.5f, FRONT - 6.0f});
    rail->transform().SetLocalAngles({90, 0, 0});

    doors->m_ghost = pictures.Add(root, "Ghost", PICTURES[MOVABLE]);
    doors->m_ghost->SetAlpha(0.0f);
    others.depth = pictures.depth;
    constexpr float DRAGGED = MOVE_LIMIT_R - MOVE_LIMIT_L;
    doors->guidePlayArea = others.Solid(root, "GuidePlayArea", {0, 0, 0, 0}, {WIDTH + DRAGGED, height},
                                        {START_X + 15.0f, 0, FRONT}, Pivot::CENTER);
    doors->guideLine_R =
        others.Add(root, "GuideLineR", "pointer_stick_01", {START_X + MOVE_LIMIT_R + WIDTH * 0.5f, 0, FRONT});
    doors->guideLine_R->SetSpriteType(UIBasicSprite::Type::TILED);
    // Twice the height here and a scale of 0.5 below make the line as high as the door.
    doors->guideLine_R->SetImageSize(doors->guideLine_R->width(), ToInt(height) * 2);
    doors->guideLine_R->transform().SetLocalScale({0.25f, 0.5f, 1});
    doors->guideLine_R->SetAlpha(0.0f);
    // SetX adds START_X again, so the door lands on PARKED_X, which is -270.
    doors->SetX(PARKED_X - START_X);
    doors->Fade(LEFT, 0.0f, 0.0f);
    return doors;
}

void Doors::SetX(float x) { m_doors[MOVABLE].panel->transform().SetLocalPosition({START_X + x, 0, FRONT}); }

float Doors::X() const { return m_doors[MOVABLE].panel->transform().LocalPosition().x - START_X; }

void Doors::Fade(size_t door, float alpha, float time) {
    for (const Ref<CommonSprite>& part : {m_doors[door].panel, m_doors[door].edge}) {
        if (time > 0.0f) {
            part->Fade(alpha, time, &MyTween::EaseLiner);
        } else {
            part->SetAlpha(alpha);
        }
    }
}

void Doors::Hide() {
    for (size_t i = 0; i < std::size(m_doors); ++i) Fade(i, 0.0f, 0.0f);
}

Routine Doors::BringIn(bool isPractice) {
    constexpr float TIME = 1.2f;
    const float alpha = isPractice ? PRACTICE_ALPHA : 1.0f;
    Fade(MOVABLE, alpha, 0.0f);
    SetX(PARKED_X - START_X);
    Sound(SeType::FUSUMA_APPEAR);
    MyTween::Add(&m_doors[MOVABLE].panel->gameObject(), TIME)
        ->Move({START_X, 0, FRONT}, &MyTween::EaseExpoOut);
    co_await Seconds(TIME);
    // The tween is removed before the exact place is set, so that it cannot move the door
    // afterwards.
    Util::ClearMyTween(&m_doors[MOVABLE].panel->gameObject());
    SetX(0.0f);
    Fade(LEFT, alpha, 0.0f);
}

Routine Doors::SlideBack() {
    // The direction is chosen once, which is enough because the loop ends within one step of 0:
    // from 30 the door goes to 22, 14 and 6, then is set to 0.
    const float step = X() > 0.0f ? -BACK_STEP : BACK_STEP;
    while (std::abs(X()) > BACK_STEP) {
        SetX(X() + step);
        co_await NextFrame();
    }
    SetX(0.0f);
}

// The glide is taken by value and advanced here, one step every STEP_TIME. It ends when Next
// returns false, or at a slam; then onSlam runs first, and in earnest the knock follows.
Routine Doors::Slide(Glide door, bool isPractice, Action<> onSlam) {
    Sound(SeType::FUSUMA_FLICK);
    SetX(door.x);
    while (door.Next()) {
        SetX(door.x);
        if (door.hasSlammed) {
            onSlam();
            if (!isPractice) co_await KnockBack(door.step);
            co_return;
        }
        co_await Seconds(STEP_TIME);
    }
}

// The door that was hit gives way, the other one trembles.
Routine Doors::KnockBack(float speed) {
    // The faster the hit, the farther and longer the fixed door moves: a speed of 20 means 200
    // units in 1 second. The routine waits only 0.2 seconds, so that move can outlast it.
    GameObject* hit = &m_doors[FIXED].panel->gameObject();
    MyTween::Add(hit, speed * 0.05f)
        ->Move(hit->transform().LocalPosition() + Vec3(speed * 10.0f, 0), &MyTween::EaseSineOut);
    GameObject* door = &m_doors[MOVABLE].panel->gameObject();
    const float x = X();
    MyTween::Add(door, 0.025f, 0.0f, MyTween::Loop::PING_PONG_LOOP)
        ->Move(door->transform().LocalPosition() + Vec3(5, 0));
    co_await Seconds(0.2f);
    // The trembling loops without end, so it has to be removed; the remembered x undoes whatever
    // offset it had reached.
    Util::ClearMyTween(&m_doors[MOVABLE].panel->gameObject());
    SetX(x);
}

Routine Doors::PracticeRefresh() {
    constexpr float TIME = 0.3f;
    Fade(MOVABLE, 0.0f, TIME);
    co_await Seconds(TIME);
    Fade(LEFT, 0.0f, 0.0f);
    // Moved only after the fade, when nobody sees the door jump back to its parking place.
    SetX(PARKED_X - START_X);
}

void Doors::ShowGuides(bool on) {
    guidePlayArea->Fade(on ? 0.3f : 0.0f, 0.1f, &MyTween::EaseLiner);
    guideLine_R->Fade(on ? 1.0f : 0.0f, 0.1f, &MyTween::EaseLiner);
}

void Doors::ShowGhost(float x, float alpha) {
    m_ghost->SetAlpha(alpha);
    m_ghost->transform().SetLocalPosition({START_X + x, 0, FRONT});
}

}  // namespace game::slidedoor
