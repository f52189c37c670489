/*
 * Gives dialogs with answers a shared title, flat buttons and a scrolling list, and fits the
 * dialog to the question on show. InitParts has to run first, because the other instance methods
 * use the list or the title label it creates. ShowQuestion then activates one question, measures
 * its answers and lays everything out from that height.
 */
#include "game/user/profile/QuestionDialogBase.h"

#include "game/core/ViewArea.h"

namespace game {
namespace {

using ParamType = CommonLabel::ParamType;

constexpr std::string_view LABEL_KEY_TITLE = "title";
constexpr auto LABEL_TITLE =
    CommonLabel::Look{50, 480, 50, Color::Rgb(0xE41965)}.Outlined(WHITE, 3).Heavy().Spaced(0);

}  // namespace

void QuestionDialogBase::InitParts(Order scrollPanelDepth) {
    CommonDialog2::Init(false);
    SetWideSize(DIALOG_HEIGHT);
    AddLabel(std::string(LABEL_KEY_TITLE), CommonLabel::Create(gameObject(), LABEL_TITLE));
    m_scrollViewer = BaseScrollOnlyViewer::CreateObject<CreateUserQuestionScrollViewer>(&gameObject());
    m_scrollViewer->Init(scrollPanelDepth);
}

// Half of the view's width beyond 750 is added: a view of 750 gives 810, one of 1000 gives 125
// more, 935.
void QuestionDialogBase::SetWideSize(int32_t height) {
    SetSize((ViewArea::ViewWidth() - 750) / 2 + DIALOG_WIDTH, height);
}

void QuestionDialogBase::SetTitle(std::string_view text, float y) {
    GetLabel(LABEL_KEY_TITLE)->SetParam({{ParamType::TEXT, text}, {ParamType::POS, Vec3{0.0f, y}}});
}

CommonButton3::Ver2* QuestionDialogBase::AddFlatButton(const char* key, std::string_view text, int32_t height,
                                                       Action<> onClick) {
    auto* button = CommonButtonBase::CreateObject<CommonButton3::Ver2>(&gameObject());
    button->Init();
    button->SetSize(200, height);
    button->SetText(text, 32, 0, 0);
    button->SetClickAction(std::move(onClick));
    AddButton(key, button);
    return button;
}

// Positions count from the dialog's middle, so title and list keep their distance from the upper
// edge at any height. Answers 400 high give a dialog of 730 and a half of 365, which puts the
// title at 240 and the list at 15. The question must be activated before its height is read.
int32_t QuestionDialogBase::ShowQuestion(QuestionId question) {
    m_scrollViewer->ActiveQuestion(question);
    const int32_t height = m_scrollViewer->GetActiveQuestionHeight() + DIALOG_BASE_HEIGHT;
    SetWideSize(height);
    const auto half = static_cast<float>(height) * 0.5f;
    const auto data = ServerQuestionMstData::instance().GetQuestionData(question);
    // A question without master data gets an empty title; the list is still laid out.
    SetTitle(data ? data->m_name : std::string(), half - 125.0f);
    m_scrollViewer->transform().SetLocalPosition({0.0f, half - 350.0f});
    m_scrollViewer->gameObject().SetActive(true);
    m_scrollViewer->ResetPositionWithScroll();
    return height;
}

Order QuestionDialogBase::SetDepth(Order depth) {
    return m_scrollViewer->SetDepth(CommonDialog2::SetDepth(depth));
}

// Panel depth and sorting order share one number, so the dialog uses up a single step: given 20,
// it returns 21.
Order QuestionDialogBase::SetSortingOrder(Order sortingOrder) {
    m_scrollViewer->SetScrollPanelDepth(sortingOrder);
    m_scrollViewer->SetSortingOrder(sortingOrder);
    return sortingOrder + 1;
}

void QuestionDialogBase::Show(float time, ViewAnimeType animeType) {
    CommonDialog2::Show(time, animeType);
    // Scrolling goes back to the start at each showing, whatever position the list was left in.
    m_scrollViewer->ResetPositionWithScroll();
}

std::string QuestionDialogBase::GetQuestionAnswer(QuestionId questionId, int32_t selectIndex) {
    const auto names = ServerQuestionMstData::instance().GetAnswerNameList(questionId);
    const auto place = static_cast<std::size_t>(selectIndex);  // below 0 it is beyond every list
    return place < names.size() ? names[place] : std::string();
}

}  // namespace game
