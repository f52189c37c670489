// A restless dark halo behind round buttons and badges: spikes and dots that swell and shrink, each in its
// own rhythm.
#pragma once
#include <vector>

#include "game/ui/CommonSprite.h"

namespace game {

class UIUneUneShadow : public Component {
public:
    // One spike or dot.
    struct ViewData {
        Vec3 m_pos, m_scaleStart, m_scaleEnd;
        float m_rot;  // degrees
        MyTween::Easing::Function m_easeing;
    };

    void Init();
    Order SetDepth(Order depth = 0);     // gives the next free one
    void Show(float time, float scale);  // grows or shrinks to this scale; at once when the time is 0
    void Hide();

    std::vector<Ref<CommonSprite>> m_spToges;
    std::vector<Ref<CommonSprite>> m_spMarus;

private:
    struct Kind;
    void CreateParts(std::vector<Ref<CommonSprite>>& list, const Kind& kind);
};

}  // namespace game
