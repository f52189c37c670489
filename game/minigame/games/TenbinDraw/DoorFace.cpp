/*
 * Puts eyes, a mouth in two halves and drops of sweat on two doors, mirrored on the right one. The
 * calls from outside just switch parts and set targets or the clock, while OnFrame moves the
 * parts, shown or not. Mouth and drops share m_time, so a call of Sweat during a yawn begins the
 * yawn anew.
 */
#include "game/minigame/games/TenbinDraw/DoorFace.h"

#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/kernel/Time.h"
#include "game/core/Util.h"

namespace game::tenbindraw {

DoorFace* DoorFace::Create(Pictures& pictures, CommonSprite& left, CommonSprite& right) {
    constexpr Vec3 EYE{16, 20}, MOUTH{99, -92};
    auto* face = left.gameObject().AddComponent<DoorFace>();
    for (size_t side : {0, 1}) {
        GameObject& door = (side == 0 ? left : right).gameObject();
        const Vec3 mirror{side == 0 ? 1.0f : -1.0f, 1.0f, 1.0f};
        const auto add = [&](std::string name, std::string_view picture, Vec3 at, Pivot pivot) {
            CommonSprite* part = pictures.Add(door, std::move(name), picture, {at.x * mirror.x, at.y}, pivot);
            // A scale of -1 turns the right door's picture over at its pivot. The whites don't get
            // it, so looksAt means the same direction for both eyes.
            part->transform().SetLocalScale(mirror);
            part->gameObject().SetActive(false);
            return part;
        };
        face->m_yawn[side] = add("Yawn", "door_yawn_01", MOUTH, Pivot::RIGHT);
        face->m_drops[side] = add("Drop", "door_sweat_01", {}, Pivot::CENTER);
        Eye& eye = face->m_eyes[side];
        eye.white = pictures.Add(door, "Eye", "door_eye_01", {EYE.x * mirror.x, EYE.y});
        eye.pupil = pictures.Add(eye.white->gameObject(), "Pupil", "door_pupil_01");
        eye.white->gameObject().SetActive(false);
    }
    return face;
}

void DoorFace::Look(Vec2 at) { Open(at, at); }
void DoorFace::Squint() { Open({1.0f, -0.3f}, {-1.0f, -0.3f}); }

void DoorFace::Open(Vec2 left, Vec2 right) {
    m_eyes[0].looksAt = left;
    m_eyes[1].looksAt = right;
    for (const Eye& eye : m_eyes) eye.white->gameObject().SetActive(true);
    for (const auto& half : m_yawn) half->gameObject().SetActive(false);
}

void DoorFace::Sleep() {
    for (const Eye& eye : m_eyes) eye.white->gameObject().SetActive(false);
    for (const auto& half : m_yawn) half->gameObject().SetActive(false);
    Sweat(false);
}

void DoorFace::Yawn() {
    // Has to come first: it shuts the eyes and ends the sweat, but would also hide the mouth
    // again.
    Sleep();
    m_time = 0.0f;
    for (const auto& half : m_yawn) half->gameObject().SetActive(true);
}

void DoorFace::Sweat(bool on) {
    m_time = 0.0f;
    for (const auto& drop : m_drops) drop->gameObject().SetActive(on);
}

void DoorFace::OnFrame() {
    constexpr Vec2 REACH{24, 14};
    constexpr float QUICKNESS = 0.25f, YAWN_TIME = 1.8f, DROP_TIME = 0.9f;
    for (const Eye& eye : m_eyes) {
        const Vec3 at = eye.pupil->transform().LocalPosition();
        eye.pupil->transform().SetLocalPosition(at + (Vec3(eye.looksAt * REACH) - at) * QUICKNESS);
    }
    m_time += Time::Delta();
    // 0.25 at the start, 1 after 0.9 seconds and 0.25 again from 1.8 on. Without the min the sine
    // would turn negative and flip the mouth upside down.
    const float open = 0.25f + 0.75f * std::sin(PI * std::min(m_time / YAWN_TIME, 1.0f));
    for (size_t side : {0, 1}) {
        const float mirror = side == 0 ? 1.0f : -1.0f;
        m_yawn[side]->transform().SetLocalScale({mirror, open, 1});
        // The right drop is 0.4 of a fall ahead, so the two don't fall together. Halfway the left
        // one is at -49, 78.5, having dropped 37.5 of its 150, because the square makes it speed
        // up.
        const float way = std::fmod(m_time / DROP_TIME + 0.4f * static_cast<float>(side), 1.0f);
        m_drops[side]->transform().SetLocalPosition({mirror * (-36 - 26 * way), 116 - 150 * way * way});
    }
}

}  // namespace game::tenbindraw
