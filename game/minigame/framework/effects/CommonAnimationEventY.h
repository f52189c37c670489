// Sounds that a crowd's figures make at events of their clips, while somebody has switched them on.
#pragma once
#include "engine/base/Enum.h"
#include "engine/kernel/Component.h"
#include "engine/kernel/PerPhone.h"
#include "game/Game.h"

namespace game {

class CommonAnimationEventY : public Component {
public:
    ENUM(SeType, KICK = 0, CAMERA_FLASH = 1);
    static constexpr PerPhone<bool> isPlay{false};

    void PlaySe(int32_t se);
    void PlaySeRandom(int32_t se);  // three events in ten

    void Members(MemberTable& table) const override;
};

}  // namespace game
