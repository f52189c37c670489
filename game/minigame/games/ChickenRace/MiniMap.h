// The way to the fence at the upper edge, with a mark for the player's car.
#pragma once
#include "game/ui/CommonSprite.h"

namespace game::chickenrace {

class MiniMap : public Component {
public:
    void Init();
    void Show(bool practice);
    void Hide() { m_shown = false; }   // it slides out
    void SetProgress(float progress);  // 0 at the start, 1 at the fence
    void Exec();                       // a frame

private:
    Ref<CommonSprite> m_marker, m_practice, m_performance;
    bool m_shown = false;
    float _miniMapPosY = 200.0f;  // 0 is in place
};

}  // namespace game::chickenrace
