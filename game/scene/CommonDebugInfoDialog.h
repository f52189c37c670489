// Lists what developers want to know about a device, and mails it to them. Development builds only.
#pragma once
#include "engine/widget/Widget.h"
#include "game/ui/CommonDialog.h"

namespace game {

class CommonButton;

class CommonDebugInfoDialog : public CommonDialog {
public:
    static constexpr int32_t DIALOG_WIDTH = 720;
    static constexpr int32_t DIALOG_HEIGHT = 1100;

    using CommonDialog::Init;
    void Init(Order scrollPanelDepth);
    void SetText(const std::string& key, std::string_view text);  // a row; one of the same key is replaced
    void ClearText();
    std::string GetText() const;  // all rows, a line each
    void SetGridSize(int32_t h);  // the height of every row

    Order SetDepth(Order depth = 0) override;  // each gives the next free one
    Order SetSortingOrder(Order order = 0);
    void Show(float time = 0.3f, ViewAnimeType animeType = ViewAnimeType::SCALE) override;
    void Hide(float time = 0.3f, ViewAnimeType animeType = ViewAnimeType::SCALE) override;

    Action<> onClose;  // one of the buttons has begun to hide it

private:
    class ScrollViewer;
    class ScrollContainer;

    void OnButtonSend();
    void OnButtonClose();

    Ref<CommonSprite> m_spScrollBg;
    Ref<CommonButton> m_buttonClose, m_buttonSend;
    Ref<ScrollViewer> m_scrollViewer;
    Ref<Widget> m_widget;
    Order m_depthBase = 0;
};

}  // namespace game
