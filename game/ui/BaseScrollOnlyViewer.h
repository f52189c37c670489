// A scrolling list: a clipping panel with rows below each other, and a bar that shows when they don't fit.
//
//     auto* list = BaseScrollOnlyViewer::CreateObject<FriendList>(&gameObject());
//     list->Init();                              // sets `width` and `height` first, if they are others
//     for (const auto& data : friends) list->AddRow<FriendRow>(data);
//     list->ResetPositionWithScroll();
//     depth = list->SetDepth(depth);             // of its bar and its message, on the panel around it
#pragma once
#include "game/ui/BaseScrollContainer.h"
#include "game/ui/CommonLabel.h"
#include "game/ui/ScrollBar.h"

namespace engine {
class UIPanel;
}

namespace game {

class BaseScrollOnlyViewer : public Component {
public:
    static constexpr int32_t SP_BG_DEFAULT_WIDTH = 630;
    static constexpr int32_t SP_BG_DEFAULT_HEIGHT = 540;
    static constexpr CommonLabel::Look LABEL_MSG_PARAM{};

    template <class T>
    static T* CreateObject(GameObject* parent, bool activeFlg = true) {
        return Util::CreateObject<T>(parent, std::string(TypeName<T>()), activeFlg);
    }
    // The rows have a panel of their own. It is drawn with the one around it, and over it when its depth is
    // higher; without a depth it is one higher.
    virtual void Init(Order scrollPanelDepth);
    void Init();
    // Calls Row::Init() with the list's scroll view and `more`.
    template <class Row, class... More>
    Row* AddRow(More&&... more) {
        Row* row = BaseScrollContainer::CreateObject<Row>(&m_grid->gameObject());
        row->Init(m_scrollView.get(), std::forward<More>(more)...);
        return row;
    }

    // Each gives the next free depth.
    virtual Order SetDepth(Order depth = 0);
    virtual Order SetDepthContainerBg(Order depth = 0) { return m_labelMsg->SetDepth(depth); }
    virtual Order SetDepthContainer(Order depth = 0);  // of the rows
    virtual Order SetDepthScrollBar(Order depth = 0) { return m_scrollbar->SetDepth(depth); }
    virtual void SetScrollPanelDepth(Order depth);
    virtual Order SetSortingOrder(Order sortingOrder = 0);
    virtual void SetLayer(int32_t layer) { gameObject().SetLayer(layer); }
    void SetScrollLayer(int32_t layer);

    virtual void SetGridSize() { SetGridSize(width, 100); }
    virtual void SetGridSize(int32_t w, int32_t h);  // of one row
    void ResetPosition();                            // places the rows again; the list stays where it is
    void ResetPositionWithScroll();                  // and back to its start
    void ShowMessage(std::string_view text);         // why there are no rows; none when empty
    Rect PANEL_CLIP_REGION() const;                  // its centre and its size

    Ref<GameObject> m_objScroll;  // what the list is made of lies below it
    Ref<UIPanel> m_panelScroll;
    Ref<ScrollView> m_scrollView;
    Ref<Grid> m_grid;
    Ref<ScrollBar> m_scrollbar;
    Ref<CommonLabel> m_labelMsg;
    Order m_baseDepth = 0;
    Order m_baseSortingOrder = 0;
    bool m_flgResetPosition = false;  // the rows have been placed

protected:
    int32_t width = SP_BG_DEFAULT_WIDTH;
    int32_t height = SP_BG_DEFAULT_HEIGHT;
};

}  // namespace game
