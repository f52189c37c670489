// What the bear says: above him while the barrel stands on the ground, below him once it hangs.
#pragma once
#include "game/minigame/framework/toolbox/Pictures.h"

namespace game {
class TalkBalloon;
}

namespace game::vezuhige {

class Balloon : public Component {
public:
    static Balloon* Create(GameObject& parent, Pictures& pictures);

    void Reset();
    void PlaceAbove(Vec3 bear);
    void PlaceBelow(Vec3 bear);
    // `chars` full-width characters a line; the tail stands so far from the left end.
    void SetFukidashiSize(int32_t chars, float tail = DEFAULT_ARROW_OFFSET);
    Routine ShowFukidashi(std::string_view text, float standing);
    Routine Hide();

    static constexpr float DEFAULT_ARROW_OFFSET = 280.0f;

    Ref<TalkBalloon> talk;

private:
    Ref<GameObject> m_textPivot;
    Ref<CommonSprite> fukidashi[4];  // left, middle, right, tail
};

}  // namespace game::vezuhige
