// The help's text, which can be dragged anywhere.
#pragma once
#include "game/ui/BaseScrollOnlyViewer.h"

namespace engine {
class Widget;
}

namespace game {

class ShopHelpDialogScrollViewer : public BaseScrollOnlyViewer {
public:
    static constexpr int32_t DEFAULT_WIDTH = 596;
    static constexpr int32_t DEFAULT_HEIGHT = 525;

    void Init(Order scrollPanelDepth) override;
    void SetHelpText(std::string_view txt);
    using BaseScrollOnlyViewer::SetGridSize;
    void SetGridSize() override { SetGridSize(DEFAULT_WIDTH, DEFAULT_HEIGHT); }
    Order SetDepthContainer(Order depth = 0) override { return m_helpText->SetDepth(depth); }

private:
    void ResizeHitBox();  // the text's size

    Ref<Widget> m_widget;  // carries the text
    Ref<CommonLabel> m_helpText;
};

}  // namespace game
