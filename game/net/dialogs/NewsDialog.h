// One notice of the server: a slanted title bar, the text in a list that scrolls, and a button that says it
// has been read. The menu shows the pending ones one after the other in it.
#pragma once
#include "game/master/ServerNewsData.h"
#include "game/ui/BaseScrollOnlyViewer.h"
#include "game/ui/CommonDialog2.h"

namespace game {

class NewsDialog : public CommonDialog2 {
public:
    class BanDialog;

    static constexpr int32_t DIALOG_WIDTH = 810;
    static constexpr int32_t DIALOG_HEIGHT = 975;

    // The text, as long as it is, in a list of one row.
    class ScrollBodyViewer : public BaseScrollOnlyViewer {
    public:
        static constexpr int32_t WIDTH = 660;
        static constexpr int32_t HEIGHT = 525;

        void Init(Order scrollPanelDepth) override;
        void SetText(std::string_view text);
        Order SetDepth(Order depth = 0) override;
        using BaseScrollOnlyViewer::SetGridSize;
        void SetGridSize() override { SetGridSize(WIDTH, HEIGHT); }

    private:
        void ResizeHitBox();
        Ref<Widget> m_widget;  // carries the text's hit box
        Ref<CommonLabel> m_labelBody;
    };

    using CommonDialog2::Init;
    virtual void Init(Order scrollPanelDepth);
    virtual void SetData(Row<ServerNewsData::Data> data);
    virtual Order SetSortingOrder(Order order = 0);
    Order SetDepth(Order depth = 0) override;
    void Show(float time = 0.3f, ViewAnimeType animeType = ViewAnimeType::LEFT_IN_OUT_EASE_BACK) override;
    void OnClickConfirm();

    Action<int32_t> m_onConfirm;  // told the notice's id

protected:
    float ButtonHeight(float aboveEdge) const;  // where a button stands at the lower edge

    Ref<ScrollBodyViewer> m_scrollviewer;
    Ref<CommonButton2> m_buttonConfirm;
    Row<ServerNewsData::Data> m_newsData;

private:
    static constexpr Color SP_TITLE_BG_COLOR = Color::Rgb(0xFF8EAF);
    static constexpr Vec3 TITLE_POS{0.0f, 287.0f, 0.0f};
    static constexpr std::string_view LABEL_PARAM_DATE_TEXT_FORMAT = "{0}-{1}-{2}";

    Ref<CommonLabel> m_labelTitle, m_labelDate;
    Ref<CommonSprite> m_spTitleBg, m_spScrollBg;
};

// The notice that the account is stopped. It lies over everything, and nothing closes it.
class NewsDialog::BanDialog : public NewsDialog {
public:
    static BanDialog* CreateSystemBanDialog();  // to be filled and shown; null while the phone ends

    using NewsDialog::Init;
    void Init(Order scrollPanelDepth) override;

private:
    Ref<CommonButton2> m_buttonQuuit, m_buttonSupport;
};

}  // namespace game
