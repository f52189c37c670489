/*
 * Sets up three defenders with their colliders and shadows, and plays what they do about a shot.
 * Reset puts them back in line whatever happened before. When the ball hits, FindHit names the
 * man, Crash remembers him in m_hit, and Fall tips him over and hands on to LieDown when its tween
 * finishes. LookAfter and Stare are for shots that miss the wall; Stare is a routine that waits
 * between its steps.
 */
#include "game/minigame/games/FreeKick/Wall.h"

#include "engine/draw/Camera.h"
#include "engine/physics/BoxShape.h"
#include "game/core/Util.h"
#include "game/minigame/games/FreeKick/Pictures.h"
#include "game/minigame/games/FreeKick/Shot.h"
#include "game/sound/SoundManager.h"

namespace game::freekick {
namespace {

constexpr Vec3 DEFENDER_INIT_POS{120, 0, -1600};
constexpr float DEFENDER_SPACING = 80.0f, DEFENDER_SCALE_RATE = 0.39f, LYING_SCALE = 0.52f, SOUL_SCALE = 1.1f;
constexpr float DEFENDER_HEIGHT = 480.0f, HEAD_HEIGHT = 186.0f;
constexpr Order FRONT = 10, SOUL = 30;
// Keeps the camera's turn about y and drops its tilt, so the figures face it and still stand
// upright.
constexpr Vec3 FACING{CAMERA_INIT_ANGLE * Vec3(0, 1, 0)};  // the camera
constexpr Vec2 SHADOW_SIZE{280, 120}, SPREAD_SHADOW_SIZE{370, 270};

// Gives 11, 10 and 13 from right to left.
Order DepthOf(size_t i) { return FRONT + (i == 1 ? 0 : static_cast<Order>(i) + 1); }  // the middle one behind

}  // namespace

// Three quarters of a man's height: 0.75 * 0.39 * 480 = 140.4.
float Wall::FaceHeight() { return 0.75f * DEFENDER_SCALE_RATE * DEFENDER_HEIGHT; }

Wall* Wall::Create(GameObject& panel, GameObject& shadows) {
    auto* wall = Util::CreateObject<Wall>(&panel, "Defenders");
    const float height = DEFENDER_HEIGHT * DEFENDER_SCALE_RATE;
    for (size_t i = 0; i < COUNT; ++i) {
        Man& man = wall->m_men[i];
        man.object = Util::CreateGameObject(&wall->gameObject(), "Defender" + std::to_string(i + 1));
        man.body = AddPicture(*man.object, "defender", "defender_1", DepthOf(i), {}, Pivot::BOTTOM);
        man.collider = Util::CreateObject<BoxShape>(man.object.get(), "collider" + std::to_string(i + 1));
        // At 88 a box is wider than the spacing of 80, so neighbours overlap and a ball finds no
        // gap between them.
        man.collider->size = {88, height, 10};
        man.collider->center = {0, height * 0.5f, 0};
        man.shadow = AddShadow(shadows, "defenderShadow", SHADOW_SIZE);
    }
    wall->m_soul = AddPicture(wall->gameObject(), "defender_phantom", "defender_5", SOUL, {}, Pivot::BOTTOM);
    wall->m_soul->transform().SetLocalScale(Scale(DEFENDER_SCALE_RATE));
    wall->m_soul->transform().SetLocalAngles(FACING);
    wall->m_sausage = AddPicture(wall->gameObject(), "sausage", "sausage", SOUL);
    wall->m_sausage->transform().SetLocalScale(Scale(DEFENDER_SCALE_RATE));
    wall->m_sausage->transform().SetLocalAngles(FACING);
    wall->Reset();
    return wall;
}

// Picture and scale change together, because the lying figure needs another scale than the
// standing ones.
void Wall::SetBody(size_t i, std::string_view picture, float scale) {
    CommonSprite& body = *m_men[i].body;
    body.SetImage(picture);
    body.transform().SetLocalScale(Scale(scale));
}

// Tweens are cleared before the values are set, or one still running would write over them.
void Wall::Reset() {
    for (const Ref<CommonSprite>& sprite : {m_soul, m_sausage}) {
        sprite->ClearMyTween();
        sprite->SetAlpha(0.0f);
    }
    for (size_t i = 0; i < COUNT; ++i) {
        Man& man = m_men[i];
        Util::ClearMyTween(man.object.get());
        // Measured along the camera's view, not along z. The middle man stands 5 farther off, at
        // about x 714, z -1446; the right one is at about 796, -1450.
        const float line = DEFENDER_INIT_POS.z + (i == 1 ? 5.0f : 0.0f);
        const Vec3 pos = Vec3(DEFENDER_INIT_POS.x - DEFENDER_SPACING * static_cast<float>(i), 0, 0) +
                         CamDirParallel * line;
        man.object->transform().SetLocalPosition(pos);
        man.object->transform().SetLocalAngles({});
        man.object->transform().SetLocalScale(Scale(1.0f));
        man.body->ClearMyTween();
        man.body->SetAlpha(1.0f);
        man.body->SetDepth(DepthOf(i));
        man.body->transform().SetLocalPosition({});
        man.body->transform().SetLocalAngles(FACING);
        SetBody(i, "defender_1", DEFENDER_SCALE_RATE);
        man.shadow->ClearMyTween();
        man.shadow->SetImageSize(SHADOW_SIZE * DEFENDER_SCALE_RATE);
        man.shadow->SetAlpha(0.35f);
        // The shadow lies on the lawn, whose y is the pitch's z.
        man.shadow->transform().SetLocalPosition({pos.x, pos.z});
    }
    SetCollides(true);
}

void Wall::SetCollides(bool on) {
    for (Man& man : m_men) man.collider->SetEnabled(on);
}

Vec3 Wall::MiddlePos() const { return m_men[1].object->transform().LocalPosition(); }

// Tries the men in turn and keeps the nearest hit. The ray starts close to the ground, so the
// ball's real height plays no part.
size_t Wall::FindHit(Vec3 from, Vec3 direction) const {
    constexpr float ABOVE_GROUND = 3.0f, LENGTH = 10000.0f;
    from.y = ABOVE_GROUND;
    const Transform& pitch = transform();
    // Subtracting the transformed origin takes the pitch's position out and leaves a pure
    // direction.
    const Ray ray{pitch.ToWorld(from), Normalized(pitch.ToWorld(direction) - pitch.ToWorld({}))};
    size_t hit = 1;
    float nearest = LENGTH;
    for (size_t i = 0; i < COUNT; ++i) {
        const std::optional<float> way = m_men[i].collider->Enters(ray, nearest);
        if (way && *way < nearest) nearest = *way, hit = i;
    }
    return hit;
}

// Must come before Fall, which along with LieDown takes its man from m_hit.
void Wall::Crash(size_t hit) {
    m_hit = hit;
    SetBody(hit, "defender_2", DEFENDER_SCALE_RATE);
    // Comes to 14, in front of the other two, whose highest is 13.
    m_men[hit].body->SetDepth(FRONT + static_cast<Order>(COUNT) + 1);
    GameObject& man = *m_men[hit].object;
    const Vec3 place = man.transform().LocalPosition();
    MyTween* back = MyTween::Add(&man, 0.1f);
    back->Move(place + Vec3(0, 0, 15), &MyTween::EaseQuadOut)->Scale(Scale(0.95f), &MyTween::EaseQuadOut);
}

void Wall::Fall() {
    MyTween* fall = MyTween::Add(m_men[m_hit].object.get(), 0.5f, 0.1f);
    fall->Rotate({0, 0, 90}, &MyTween::EaseCubicIn)->Scale(Scale(1.0f));
    fall->OnFinish += Bind(this, &Wall::LieDown);
    m_men[m_hit].shadow->Fade(0.0f, 0.4f);
}

void Wall::LieDown() {
    Sound(SeType::CHANBA_BATA, 1.4f);
    Sound(SeType::CHANBA_BELL, 1.0f, 0.45f);
    Man& down = m_men[m_hit];
    // The new picture shows him lying already, so the turn made by Fall is taken back.
    down.object->transform().SetLocalAngles({});
    SetBody(m_hit, "defender_4", LYING_SCALE);
    down.body->transform().SetLocalPosition({-30, -20, -30});
    for (size_t i = 0; i < COUNT; ++i) {
        if (i == m_hit) continue;
        SetBody(i, "defender_3", DEFENDER_SCALE_RATE);
        // They look down at him.
        const bool looksLeft = i < m_hit;
        // Men with a smaller index stand to his right and look left as drawn; the others are
        // turned half round. With the middle one down, man 0 stays as he is and man 2 is turned.
        m_men[i].body->transform().SetLocalAngles(FACING + Vec3(0, looksLeft ? 0.0f : 180.0f, 0));
        m_men[i].shadow->SetImageSize(SPREAD_SHADOW_SIZE * DEFENDER_SCALE_RATE);
    }
    const Vec3 place = down.object->transform().LocalPosition() + Vec3(0, 40, -20);
    m_soul->transform().SetLocalPosition(place);
    // The soul starts at a defender's size and grows while it rises and appears.
    m_soul->transform().SetLocalScale(Scale(DEFENDER_SCALE_RATE));
    MyTween::Add(&m_soul->gameObject(), 0.8f, 0.2f)
        ->Move(place + Vec3(0, 100, 0), &MyTween::EaseSineInOut)
        ->Scale(Scale(SOUL_SCALE), &MyTween::EaseSineInOut)
        ->FadeUIWidget(1.0f, &MyTween::EaseSineInOut);
}

void Wall::LookAfter() {
    for (size_t i = 0; i < COUNT; ++i) SetBody(i, "defender_6", DEFENDER_SCALE_RATE);
}

Routine Wall::Stare() {
    // Goes from the left man to the right one. Testing before the decrement lets the unsigned
    // index stop at 0 without wrapping.
    for (size_t i = COUNT; i-- > 0;) {
        SetBody(i, "defender_7", DEFENDER_SCALE_RATE);
        Sound(SeType::MINUT_WATCH, 0.6f);
        co_await Seconds(0.16f);
    }
    co_await Seconds(0.7f);
    // Somebody sells sausages where the ball came down.
    const Vec3 head = MiddlePos() + Vec3(0, HEAD_HEIGHT, -12);
    m_sausage->transform().SetLocalPosition(head + Vec3(60, 330, 0));
    m_sausage->SetAlpha(1.0f);
    MyTween* fall = MyTween::Add(&m_sausage->gameObject(), 0.45f);
    fall->Move(head, &MyTween::EaseQuadIn);
    // The landing sound and the new face wait until the fall is over.
    co_await fall->waitForTweenFinish;
    Sound(SeType::PENGUIN_LANDING, 1.2f);
    SetBody(1, "defender_3", DEFENDER_SCALE_RATE);
    MyTween::Add(&m_sausage->gameObject(), 0.12f, 0.0f, MyTween::Loop::PING_PONG_ONCE)
        ->Move(head + Vec3(0, 22, 0), &MyTween::EaseQuadOut);
}

// Bodies alone; the shadows keep their own alpha, unlike in FadeOut.
void Wall::SetAlpha(float alpha) {
    for (Man& man : m_men) man.body->SetAlpha(alpha);
}

void Wall::FadeOut() {
    for (Man& man : m_men) {
        man.body->Fade(0.0f, 0.25f, &MyTween::EaseSineOut);
        man.shadow->Fade(0.0f, 0.25f, &MyTween::EaseSineOut);
    }
}

}  // namespace game::freekick
