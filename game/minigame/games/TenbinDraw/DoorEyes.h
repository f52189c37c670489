// The eyes of the face on the temple's door. Half asleep they are part of the door's picture; only what is
// worth seeing opens them.
#pragma once
#include <array>

#include "engine/kernel/Component.h"
#include "game/minigame/framework/toolbox/Pictures.h"

namespace game::tenbindraw {

class DoorEyes : public Component {
public:
    // In front of the doors, with which they move. The right one is the left one's mirror image.
    static DoorEyes* Create(Pictures& pictures, CommonSprite& left, CommonSprite& right);

    void Look(Vec2 at);  // -1 to 1 to the right and up
    void Squint();       // at what is between them
    void Sleep();

private:
    void OnFrame() override;
    void Open(Vec2 left, Vec2 right);

    struct Eye {
        Ref<CommonSprite> white, pupil;
        Vec2 looksAt;
    };
    std::array<Eye, 2> m_eyes;  // left and right
};

}  // namespace game::tenbindraw
