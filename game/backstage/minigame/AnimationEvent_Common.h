// Takes the events of a figure's clips: effects to play, and a bounce of its size.
#pragma once
#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace game {

class AnimationEvent_Common : public Component {
public:
    ENUM(SeType, KIRAN = 0, IYOU = 1, SOIYA = 2, COUNT = 3, ATFIELD = 4, DODON = 5, BOM = 6, WOW = 7,
         CRUSH = 8, BOUND = 9, PUN2 = 10, SHOBON = 11, JUMP = 12, DOOR_OPEN = 13, MAIRU = 14, SHUBA = 15,
         DAN = 16, FUKIDASHI = 17);

    void PlaySe(SeType se);
    void Bounce();

    void Members(MemberTable& table) const override;

    // Moved by clips.
    float scaleBounce_Strength = 0.0f;   // above 0 it bounces
    float scaleBounce_FrameRate = 1.0f;  // bounces a second
    int32_t checkPoint = 0;              // games wait until it is 1

protected:
    void OnLateFrame() override;

private:
    void PlayNumber(int32_t se);

    Vec3 m_restScale{1.0f, 1.0f, 1.0f};
    float m_clock = 0.0f;
    bool m_bouncing = false;
};

}  // namespace game
