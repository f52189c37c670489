/*
 * Puts a white and a pupil on each of two doors and lets the pupils glide to where they are to
 * look. Look and Squint only set targets and show the eyes; OnFrame moves the pupils, which as
 * children of the whites appear and vanish with them.
 */
#include "game/minigame/games/TenbinDraw/DoorEyes.h"

#include "game/core/Util.h"

namespace game::tenbindraw {

DoorEyes* DoorEyes::Create(Pictures& pictures, CommonSprite& left, CommonSprite& right) {
    constexpr Vec3 PLACE{16, 20};
    auto* eyes = left.gameObject().AddComponent<DoorEyes>();
    for (size_t side : {0, 1}) {
        Eye& eye = eyes->m_eyes[side];
        eye.white = pictures.Add((side == 0 ? left : right).gameObject(), "Eye", "door_eye_01",
                                 {side == 0 ? PLACE.x : -PLACE.x, PLACE.y});
        eye.pupil = pictures.Add(eye.white->gameObject(), "Pupil", "door_pupil_01");
        eye.white->gameObject().SetActive(false);
    }
    return eyes;
}

void DoorEyes::Look(Vec2 at) { Open(at, at); }
void DoorEyes::Squint() { Open({1.0f, -0.3f}, {-1.0f, -0.3f}); }

void DoorEyes::Open(Vec2 left, Vec2 right) {
    m_eyes[0].looksAt = left;
    m_eyes[1].looksAt = right;
    for (const Eye& eye : m_eyes) eye.white->gameObject().SetActive(true);
}

void DoorEyes::Sleep() {
    for (const Eye& eye : m_eyes) eye.white->gameObject().SetActive(false);
}

void DoorEyes::OnFrame() {
    constexpr Vec2 REACH{24, 14};
    constexpr float QUICKNESS = 0.25f;
    for (const Eye& eye : m_eyes) {
        const Vec3 at = eye.pupil->transform().LocalPosition();
        // A quarter of the way that is left, each frame: towards 24 a pupil goes to 6, 10.5 and
        // then 13.9, slower and slower.
        eye.pupil->transform().SetLocalPosition(at + (Vec3(eye.looksAt * REACH) - at) * QUICKNESS);
    }
}

}  // namespace game::tenbindraw
