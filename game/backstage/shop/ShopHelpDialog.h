// A tall dialog with a title and a text that scrolls when it is long.
//
//     help->SetData(ConstantsText::HELP_DIALOG_TITLE[index], ConstantsText::HELP_TEXT[index]);
//     help->SetClickActionButton(Bind(this, &Screen::HideHelp));
//     help->Show();
#pragma once
#include "game/ui/CommonButton3.h"
#include "game/ui/CommonDialog2.h"

namespace game {

class ShopHelpDialogScrollViewer;

class ShopHelpDialog : public CommonDialog2 {
public:
    static constexpr int32_t DIALOG_WIDTH = 746;
    static constexpr int32_t DIALOG_HEIGHT = 975;

    using CommonDialog2::Init;
    void Init(Order scrollPanelDepth, Action<> onClick = {});
    void SetData(std::string_view titleTxt, std::string_view text);
    void SetClickActionButton(Action<> onClick);  // without one the former stays
    void Show(float time = 0.3f, ViewAnimeType animeType = ViewAnimeType::LEFT_IN_OUT_EASE_BACK) override;
    Order SetSortingOrder(Order order = 0);  // of the text; gives the next free one

private:
    Ref<CommonSprite> m_spTitleBg, m_spScrollBg;
    Ref<CommonLabel> m_labelTitle;
    Ref<CommonButton3> m_buttonClose;
    Ref<ShopHelpDialogScrollViewer> m_scrollViewer;
};

}  // namespace game
