// Takes the events of the mini-games' figures, which number their sounds in a way of their own; all else is
// as in the base.
#pragma once
#include "game/backstage/minigame/AnimationEvent_Common.h"

namespace game {

class CommonAnimeEvent : public AnimationEvent_Common {
public:
    ENUM(SeType, KIRAN = 0, IYOU = 1, SOIYA = 2, COUNT = 3, BOM = 4, WOW = 5, CRUSH = 6, BOUND = 7, PUN2 = 8);

    void PlaySe(int32_t se);
    void Members(MemberTable& table) const override;
};

}  // namespace game
