/*
 * Shows one news entry with its date, title and a body that can be scrolled. Init builds the
 * parts, SetData fills them, and Show puts the scrolling back to its start; SetData relies on the
 * labels and the viewer, so Init has to come first. The body lives in a viewer of its own that
 * fits its touch area to the text. BanDialog reuses all this for a suspended account, swaps the
 * confirm button for quit and support, and places itself over the rest of the game.
 */
#include "game/net/dialogs/NewsDialog.h"

#include "engine/base/Text.h"
#include "engine/widget/HitBox.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Assets.h"
#include "game/core/ConstantsLayerName.h"
#include "game/core/ConstantsResource.h"
#include "game/ui/DialogParts.h"
#include "game/ui/UIRootSystem.h"

namespace game {

namespace {

using P = CommonLabel::ParamType;

constexpr auto LABEL_PARAM_TITLE = CommonLabel::Look{36, 660, 36, WHITE}.Heavy().Spaced(0);
constexpr auto LABEL_PARAM_DATE = CommonLabel::Look{24, 240, 24, WHITE}.Bold().Spaced(0);
constexpr auto LABEL_PARAM_BODY = CommonLabel::Look{32, 640, 35}
                                      .Outlined(WHITE, 2)
                                      .Bold()
                                      .Overflowing(Overflow::RESIZE_HEIGHT)
                                      .Pinned(Pivot::TOP_LEFT)
                                      .At({-330.0f, 0.0f});

}  // namespace

// The label and the hit box have to exist before ResizeHitBox, which measures the one and sizes
// the other.
void NewsDialog::ScrollBodyViewer::Init(Order scrollPanelDepth) {
    width = WIDTH;
    height = HEIGHT;
    gameObject().SetLayer(ConstantsLayerName::L_UISCROLL_ID);
    BaseScrollOnlyViewer::Init(scrollPanelDepth);
    m_scrollbar->SetBarType(ScrollBar::BarType::DIALOG);
    m_scrollbar->transform().SetLocalPosition({static_cast<float>(WIDTH) / 2.0f - 4.0f, 0.0f});

    m_widget = Util::CreateObject<Widget>(&m_grid->gameObject(), "Widget");
    m_widget->SetSize(WIDTH, HEIGHT);
    m_labelBody = CommonLabel::Create(m_widget->gameObject(), LABEL_PARAM_BODY);
    m_widget->gameObject().AddComponent<HitBox>();
    // Lets the player scroll by dragging the text itself, not just the bar.
    m_widget->gameObject().AddComponent<DragScroll>()->SetScrollView(m_scrollView.get());
    ResizeHitBox();
}

// The new text has to be measured before the scrolling is reset, because the reset relies on the
// size of the content.
void NewsDialog::ScrollBodyViewer::SetText(std::string_view text) {
    m_labelBody->SetParam(P::TEXT, text);
    ResizeHitBox();
    ResetPositionWithScroll();
}

// Fits the widget and its hit box to the height of the text. The label is pinned at its top left,
// so it is raised by half the height to stay centred: a text 400 high starts at y 200 and runs
// down to -200. An empty text still counts as 1 high, so no size becomes zero.
void NewsDialog::ScrollBodyViewer::ResizeHitBox() {
    const float height = std::max(1.0f, m_labelBody->GetStringHeight());
    m_widget->SetSize(WIDTH, ToInt(height));
    m_labelBody->transform().SetLocalPosition({-330.0f, height / 2.0f});
    m_widget->gameObject().GetComponent<HitBox>()->SetSize({640.0f, height});
    SetGridSize();
}

// The text lies one step above its widget, and the label's result is passed on so that the caller
// can continue from there.
Order NewsDialog::ScrollBodyViewer::SetDepth(Order depth) {
    depth = BaseScrollOnlyViewer::SetDepth(depth);
    m_widget->SetDepth(depth);
    return m_labelBody->SetDepth(depth + 1);
}

void NewsDialog::Init(Order scrollPanelDepth) {
    // No default label is made, as the message goes into the scrolling body instead.
    CommonDialog2::Init(false);
    SetSize(DIALOG_WIDTH, DIALOG_HEIGHT);
    const auto atlas = Assets::LoadResAtlas(ConstantsResource::RES_ATLAS_NAME_UI);

    // Has to exist before SetDepth at the end of Init, which passes the depth on to it.
    m_scrollviewer = BaseScrollOnlyViewer::CreateObject<ScrollBodyViewer>(&gameObject());
    m_scrollviewer->Init(scrollPanelDepth);
    m_scrollviewer->transform().SetLocalPosition({0.0f, -50.0f});

    const auto sprite = [&](const char* key, std::string_view image, int32_t width, int32_t height,
                            Vec3 pos) {
        auto* made = CommonSprite::Create(gameObject(), atlas, image);
        made->SetSpriteType(UIBasicSprite::Type::SLICED);
        made->SetImageSize(width, height);
        made->transform().SetLocalPosition(pos);
        AddSprite(key, made);
        return made;
    };
    m_spScrollBg = sprite("scroll_bg", "dialog_s", 685, 545, {0.0f, -50.0f});
    m_spScrollBg->SetAlpha(0.8f);
    m_spTitleBg = sprite("title_bg", "common_solid", 660, 100, TITLE_POS);
    m_spTitleBg->SetColor(SP_TITLE_BG_COLOR);
    m_spTitleBg->SetVertexAdjust({0.95f, 1.0f}, {1.0f, 1.0f}, {0.95f, 1.0f}, {1.0f, 1.0f});  // slants it

    const auto label = [&](const char* key, const CommonLabel::Look& look, Vec3 pos) {
        auto* made = CommonLabel::Create(gameObject(), look);
        made->transform().SetLocalPosition(pos);
        AddLabel(key, made);
        return made;
    };
    // Both are placed relative to the title bar: the title 20 below its centre, the date 25 above
    // it and to the left.
    m_labelTitle = label("title", LABEL_PARAM_TITLE, TITLE_POS + Vec3{0.0f, -20.0f});
    m_labelDate = label("date", LABEL_PARAM_DATE, TITLE_POS + Vec3{-245.0f, 25.0f});

    m_buttonConfirm =
        AddTextButton("confirm", "確認", {}, TILT_MIDDLE, Bind(this, &NewsDialog::OnClickConfirm));
    m_buttonConfirm->transform().SetLocalPosition({0.0f, ButtonHeight(65.0f)});
    SetDepth(0);
}

// Gives the y of a button's centre so that its lower side lies aboveEdge over the dialog's lower
// edge, measured from the dialog's centre. In a dialog 800 high, a button 100 high with aboveEdge
// 65 gets -(350 - 65) = -285; its lower side is then at -335, 65 above the edge at -400.
float NewsDialog::ButtonHeight(float aboveEdge) const {
    return -((static_cast<float>(DIALOG_HEIGHT) - static_cast<float>(CommonButton2::DEFAULT_HEIGHT)) / 2.0f -
             aboveEdge);
}

// The entry must not be null. It is kept, because OnClickConfirm later passes on its id.
void NewsDialog::SetData(Row<ServerNewsData::Data> data) {
    m_newsData = std::move(data);
    const DateTime date = m_newsData->m_date;
    // Only the day is shown; the time is left out.
    const std::string day = Format(LABEL_PARAM_DATE_TEXT_FORMAT, date.Year(), date.Month(), date.Day());
    m_labelDate->SetParam(P::TEXT, day);
    m_labelTitle->SetParam(P::TEXT, m_newsData->m_title);
    m_scrollviewer->SetText(m_newsData->m_body);
}

void NewsDialog::Show(float time, ViewAnimeType animeType) {
    CommonDialog2::Show(time, animeType);
    // SetText resets the scrolling only when the text changes. This makes a dialog that is opened
    // again with the same entry start from the beginning too.
    m_scrollviewer->ResetPositionWithScroll();
}

// The viewer starts from the depth the dialog's own parts return, so the body is stacked after
// them.
Order NewsDialog::SetDepth(Order depth) { return m_scrollviewer->SetDepth(CommonDialog2::SetDepth(depth)); }

// Uses up a single sorting order, whatever the viewer returns.
Order NewsDialog::SetSortingOrder(Order order) {
    m_scrollviewer->SetSortingOrder(order);
    return order + 1;
}

void NewsDialog::OnClickConfirm() {
    // Before SetData there is no entry to confirm, so a click does nothing.
    if (m_newsData) m_onConfirm(m_newsData->m_id);
}

// Makes a new dialog at each call, or returns null when there is no UI root to hang it on. The
// caller still has to set the data and show it.
NewsDialog::BanDialog* NewsDialog::BanDialog::CreateSystemBanDialog() {
    constexpr Order SCROLL_PANEL_DEPTH = 2000;
    constexpr Order OVER_EVERYTHING = 3000;
    const UIRootSystem* root = UIRootSystem::instance();
    if (!root) return nullptr;
    auto* dialog = Util::CreateObject<BanDialog>(root->PanelTransform(), "BanDialog", false);
    dialog->Init(SCROLL_PANEL_DEPTH);
    dialog->SetClickActionEnable(true);  // nothing behind it can be touched
    // The scrolling body is drawn by a panel of its own, which needs the system layer too, or the
    // text could end up behind the dialog.
    dialog->m_scrollviewer->m_panelScroll->SetSortingLayer(ConstantsLayerName::SL_SYSTEM);
    dialog->SetDepth(OVER_EVERYTHING);
    dialog->SetSortingOrder(OVER_EVERYTHING);
    UIRootSystem::SetLayerSystem(&dialog->gameObject(), ConstantsLayerName::L_SYSTEM_ID);
    return dialog;
}

// Runs the normal Init first, since the confirm button has to exist before it can be hidden. The
// two new buttons take its place, and both work without any action set by the owner.
void NewsDialog::BanDialog::Init(Order scrollPanelDepth) {
    NewsDialog::Init(scrollPanelDepth);
    m_buttonConfirm->gameObject().SetActive(false);
    m_buttonQuuit = AddTextButton("quit", "終了", {-160.0f, ButtonHeight(45.0f)}, TILT_LEFT,
                                  Bind([] { QuitApplication(); }));
    m_buttonSupport = AddTextButton("support", "お問い合わせ", {160.0f, ButtonHeight(55.0f)}, TILT_RIGHT,
                                    Bind([] { OpenSupportMail(); }));
}

}  // namespace game
