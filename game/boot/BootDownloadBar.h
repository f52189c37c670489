// How far the download is: a yellow fill over running stripes.
#pragma once
#include "engine/draw/Order.h"
#include "engine/kernel/Component.h"
#include "game/Game.h"

namespace engine {
class UIPanel;
}

namespace game {

class CommonLabel;
class CommonSprite;

class BootDownloadBar : public Component {
public:
    void Init(int32_t panelDepth);
    Order SetDepth(Order depth = 0);   // gives the next free one
    void SetProgress(float progress);  // 0 to 1

private:
    Ref<UIPanel> m_panelMask;
    Ref<CommonSprite> m_spFrame, m_spBarBg, m_spBar;
    Ref<CommonLabel> m_labelProgress;
    int32_t m_widthMax = 0;
    int32_t m_barWidthMin = 0;  // hidden beside the mask at 0 %
};

}  // namespace game
