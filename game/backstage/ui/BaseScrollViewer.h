// A scrolling list in a frame, with tabs on top of it.
#pragma once
#include <vector>

#include "game/backstage/ui/BaseScrollTab.h"
#include "game/ui/CommonLabel.h"
#include "game/ui/ScrollBar.h"

namespace engine {
class UIPanel;
}

namespace game {

class BaseScrollViewer : public Component {
public:
    static constexpr float MASK_Z = 1.0f;
    static constexpr float MASK_UNCLIP_Z = 0.0f;
    static constexpr float MASK_CLIP_Z = 2.0f;
    static constexpr Vec3 TAB_BASE_POS{-280.0f, 291.0f, 0.0f};
    static constexpr int32_t SP_BG_DEFAULT_WIDTH = 630;
    static constexpr int32_t SP_BG_DEFAULT_HEIGHT = 540;
    static constexpr int32_t FRAME_WIDTH = 14;
    static constexpr int32_t FRAME_HEIGHT = 20;
    static constexpr CommonLabel::Look LABEL_MSG_PARAM{32, 610, 35};

    virtual void Init(Order scrollPanelDepth);
    virtual void SetGridSize();
    virtual void SetLayer(int32_t layer) { gameObject().SetLayer(layer); }

    // Each gives the next free depth.
    virtual Order SetDepth(Order depth = 0);
    virtual Order SetDepthContainerBg(Order depth = 0);
    virtual Order SetDepthContainer(Order depth = 0) { return depth; }  // of the rows
    virtual Order SetDepthFrame(Order depth = 0);  // tabs lie under the frame, the active one over it

    virtual void AddTab(std::string_view spTabTitleName, Action<int32_t> onClick);
    virtual void SetTabWidth(int32_t tabWidth);  // narrower when there are too many
    virtual void SetActiveTab(int32_t indexActiveTab);

    void ResetPosition();            // places the rows again
    void ResetPositionWithScroll();  // and back to the list's start
    Rect PANEL_CLIP_REGION() const;  // its centre and its size

    Ref<GameObject> objScroll;
    Ref<UIPanel> panelScroll, panelFrame;
    Ref<ScrollView> scrollView;
    Ref<Grid> grid;
    Ref<ScrollBar> scrollbar;
    Ref<CommonLabel> labelMsg;
    Order baseDepth = 0;

protected:
    int32_t width = SP_BG_DEFAULT_WIDTH;
    int32_t height = SP_BG_DEFAULT_HEIGHT;
    int32_t tabMaxWidth = 560;   // of all tabs together
    int32_t tabOnPutWidth = 40;  // how far they overlap
    int32_t tabWidth = 132;
    Ref<CommonSprite> spBg, spFrame, spFrameTab;
    std::vector<Ref<BaseScrollTab>> tabs;
    int32_t indexActiveTab = 0;
};

}  // namespace game
