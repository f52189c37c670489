// The face on the temple's door. Half asleep it is the door's own picture; only what is worth seeing opens
// its eyes, a light stone makes it yawn, and one that could open the door makes it sweat.
#pragma once
#include <array>

#include "engine/kernel/Component.h"
#include "game/minigame/framework/toolbox/Pictures.h"

namespace game::tenbindraw {

class DoorFace : public Component {
public:
    // In front of the doors, with which they move. The right one is the left one's mirror image.
    static DoorFace* Create(Pictures& pictures, CommonSprite& left, CommonSprite& right);

    void Look(Vec2 at);  // -1 to 1 to the right and up
    void Squint();       // at what is between them
    void Sleep();
    void Yawn();  // until it looks at something
    void Sweat(bool on);

private:
    void OnFrame() override;
    void Open(Vec2 left, Vec2 right);

    struct Eye {
        Ref<CommonSprite> white, pupil;
        Vec2 looksAt;
    };
    std::array<Eye, 2> m_eyes;  // left and right
    std::array<Ref<CommonSprite>, 2> m_yawn, m_drops;
    float m_time = 0.0f;  // since the yawn or the first drop
};

}  // namespace game::tenbindraw
