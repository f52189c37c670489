/*
 * Shows keyed texts as rows of a scrolling list, with one button that mails them and one that
 * closes. SetText passes a text to the ScrollViewer, which keeps one ScrollContainer for each key
 * and either changes that row or adds a new one. The mail is put together from the labels of the
 * rows, so they are the only store of the texts. Init has to come first, since the other methods
 * use the viewer and the widget it creates. Both buttons end in OnButtonClose, which starts the
 * hiding and tells the owner through onClose.
 */
#include "game/scene/CommonDebugInfoDialog.h"

#include "engine/kernel/Phone.h"
#include "engine/widget/HitBox.h"
#include "game/core/ConstantsLayerName.h"
#include "game/sound/SoundTable.h"
#include "game/ui/BaseScrollOnlyViewer.h"
#include "game/ui/CommonButton.h"

namespace game {
namespace {

using ParamType = CommonLabel::ParamType;

constexpr int32_t ROW_WIDTH = 680;
constexpr int32_t ROW_HEIGHT = 40;
constexpr int32_t LIST_HEIGHT = 900;
constexpr Vec3 LIST_POS{0, 50};
constexpr int32_t TEXT_SIZE = 24;
constexpr int32_t HIGH_ROW = 72;  // holds several lines
constexpr float BUTTON_X = 160.0f;

}  // namespace

// One row of the list: a label on a transparent background, with a widget of its own that takes
// the lowest depth of the row.
class CommonDebugInfoDialog::ScrollContainer : public BaseScrollContainer {
public:
    int32_t width() const override { return ROW_WIDTH; }
    int32_t height() const override { return ROW_HEIGHT; }

    void Init(ScrollView* scrollView) override {
        BaseScrollContainer::Init(scrollView);
        m_spBg->SetAlpha(0.0f);
        // The label is 670 wide and pinned by its left corner at -335, half of that, so 5 units
        // stay free on each side of the row.
        m_labelText =
            CommonLabel::Create(gameObject(), CommonLabel::Look{TEXT_SIZE, ROW_WIDTH - 10, TEXT_SIZE}
                                                  .Bold()
                                                  .Spaced(0)
                                                  .Pinned(Pivot::TOP_LEFT)
                                                  .At({-335, 0}));
        m_widget = gameObject().AddComponent<Widget>();
        // Only now, because SetDepth uses m_widget.
        SetDepth(0);
    }
    void SetText(std::string_view text) { m_labelText->SetParam(ParamType::TEXT, text); }
    const std::string& GetText() const { return m_labelText->GetText(); }

    // The widget takes the given depth and the base goes on from the next one, so the return value
    // is free for whatever comes after the row.
    Order SetDepth(Order depth) override {
        m_widget->SetDepth(depth);
        return BaseScrollContainer::SetDepth(depth + 1);
    }
    Order SetDepthLabel(Order depth) override { return m_labelText->SetDepth(depth); }
    void SetLayer(int32_t layer) override { Util::SetLayer(&gameObject(), layer); }
    // The label is 16 lower than the row. A row of 40 leaves 24, one line of TEXT_SIZE; a row of
    // 72 leaves 56, enough for two lines with 3 between them (24 + 3 + 24 = 51). The object must
    // have a HitBox, as the result is not checked.
    void SetGridSize(int32_t h) {
        GetComponent<HitBox>()->SetSize({static_cast<float>(ROW_WIDTH), static_cast<float>(h)});
        m_labelText->SetParam({{ParamType::HEIGHT, h - 16}, {ParamType::SPACING_Y, h >= HIGH_ROW ? 3 : 0}});
    }

private:
    Ref<CommonLabel> m_labelText;
    Ref<Widget> m_widget;
};

// Owns the rows by key; AddContainer and ClearContainer keep the map and the objects in step.
class CommonDebugInfoDialog::ScrollViewer : public BaseScrollOnlyViewer {
public:
    void Init(Order scrollPanelDepth) override {
        // The size is set before the base's Init, so that the base already finds the measures of
        // this list.
        width = ROW_WIDTH;
        height = LIST_HEIGHT;
        BaseScrollOnlyViewer::Init(scrollPanelDepth);
        SetScrollLayer(ConstantsLayerName::L_DEBUGINFOSCROLL_ID);
    }
    // A known key changes its label only and leaves the scroll position alone, so texts can be
    // refreshed while someone reads. A new key adds a row and resets the position.
    void AddContainer(const std::string& key, std::string_view text) {
        if (Ref<ScrollContainer>* known = m_containers.Find(key)) {
            (*known)->SetText(text);
            return;
        }
        auto* row = AddRow<ScrollContainer>();
        row->SetText(text);
        // Init set the scroll layer before there were any rows, so a new row is put on it here.
        row->SetLayer(ConstantsLayerName::L_DEBUGINFOSCROLL_ID);
        m_containers[key] = row;
        ResetPositionWithScroll();
    }
    void ClearContainer() {
        // The objects go first, while the map can still reach them. After the map is cleared, a
        // key used before makes a new row.
        for (auto& [key, row] : m_containers) row->gameObject().Destroy();
        m_containers.Clear();
    }
    // The last row ends with a line break too; an empty list gives an empty text.
    std::string GetText() const {
        std::string text;
        for (const auto& [key, row] : m_containers) text += row->GetText() + "\n";
        return text;
    }

    void SetGridSize() override { SetGridSize(ROW_WIDTH, ROW_HEIGHT); }
    void SetGridSize(int32_t w, int32_t h) override {
        BaseScrollOnlyViewer::SetGridSize(w, h);
        // Reaches the rows present at the time of the call; AddContainer itself passes no height
        // to a later one.
        for (auto& [key, row] : m_containers) row->SetGridSize(h);
    }

private:
    OrderedMap<std::string, Ref<ScrollContainer>> m_containers;
};

void CommonDebugInfoDialog::Init(Order scrollPanelDepth) {
    CommonDialog::Init(true, 1.0f);
    SetSize(DIALOG_WIDTH, DIALOG_HEIGHT);
    m_spScrollBg = CommonSprite::CreatePlate(gameObject(), "UI", "dialog_s", ROW_WIDTH, LIST_HEIGHT);
    m_spScrollBg->SetAlpha(0.8f);
    m_spScrollBg->transform().SetLocalPosition(LIST_POS);
    m_scrollViewer = BaseScrollOnlyViewer::CreateObject<ScrollViewer>(&gameObject());
    m_scrollViewer->Init(scrollPanelDepth);
    m_scrollViewer->transform().SetLocalPosition(LIST_POS);

    auto create = [&](const char* key, std::string_view text, float x,
                      void (CommonDebugInfoDialog::*onClick)()) {
        auto* button = CommonButtonBase::CreateObject<CommonButton>(&gameObject());
        button->Init();
        button->SetText(text, 32, 0, 0);
        button->SetClickAction(Bind(this, onClick));
        // Puts the button's lower edge 20 above that of the dialog: a button 100 high gives y =
        // (1100 - 100) / 2 - 20 = 480, so it spans -430 to -530 and the dialog ends at -550.
        int32_t y = (DIALOG_HEIGHT - button->m_spBg->height()) / 2 - 20;
        button->transform().SetLocalPosition({x, static_cast<float>(-y)});
        AddButton(key, button);
        return button;
    };
    m_buttonSend = create("send", "送信", BUTTON_X, &CommonDebugInfoDialog::OnButtonSend);
    m_buttonClose = create("close", "閉じる", -BUTTON_X, &CommonDebugInfoDialog::OnButtonClose);
    m_buttonClose->SetSeType(SeType::COMMON_CANCEL);
    m_widget = gameObject().AddComponent<Widget>();
    // Comes last, because it goes through the widget, the plate and the viewer, which must all
    // exist.
    SetDepth(0);
}

void CommonDebugInfoDialog::SetText(const std::string& key, std::string_view text) {
    m_scrollViewer->AddContainer(key, text);
}
void CommonDebugInfoDialog::ClearText() { m_scrollViewer->ClearContainer(); }
std::string CommonDebugInfoDialog::GetText() const { return m_scrollViewer->GetText(); }
void CommonDebugInfoDialog::SetGridSize(int32_t h) { m_scrollViewer->SetGridSize(ROW_WIDTH, h); }

// Numbers upwards from the widget through the dialog's own parts and the plate to the list, so the
// rows lie over their plate. The result is the next free depth.
Order CommonDebugInfoDialog::SetDepth(Order depth) {
    m_depthBase = depth;
    m_widget->SetDepth(depth);
    return SetDepths(CommonDialog::SetDepth(depth + 1), m_spScrollBg, m_scrollViewer);
}
Order CommonDebugInfoDialog::SetSortingOrder(Order order) { return m_scrollViewer->SetSortingOrder(order); }

void CommonDebugInfoDialog::Show(float time, ViewAnimeType animeType) {
    CommonDialog::Show(time, animeType);
    // The list may have been scrolled when it was last open, so its position is reset at each
    // showing.
    m_scrollViewer->ResetPositionWithScroll();
}
void CommonDebugInfoDialog::Hide(float time, ViewAnimeType animeType) { CommonDialog::Hide(time, animeType); }

// The text is read before the closing starts, since an onClose listener may clear the rows.
void CommonDebugInfoDialog::OnButtonSend() {
    Util::MailTo(Phone::Current().Setting("mail.bugs"), "DebInfo", GetText());
    OnButtonClose();
}
void CommonDebugInfoDialog::OnButtonClose() {
    Hide(0.3f, ViewAnimeType::RIGHT_IN_OUT_EASE_EXPO);
    // Called when the hiding begins, not after its 0.3 seconds; a listener that destroys the
    // dialog at once cuts the animation short.
    onClose();
}

}  // namespace game
