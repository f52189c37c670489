/*
 * Asks the player a question and reports the answer he picks. Init builds the labels, the list of
 * answers and two buttons; the list makes one SelectObject for each answer found under the
 * question's id. A tap goes to OnClickSelect, which stores the id in m_selectAnswerId and updates
 * the ticks, and the yes button passes that id to m_onSelect. Both buttons look up their actions
 * only when clicked, so m_onSelect and m_onCancel may be set after Init, but must be set before a
 * button is pressed.
 */
#include "game/social/RankingSelectScrollDialog.h"

#include "engine/base/Text.h"
#include "engine/widget/HitBox.h"
#include "engine/widget/UIPanel.h"
#include "game/core/UtilZuzubell.h"

namespace game {
namespace {

using ParamType = CommonLabel::ParamType;

constexpr int32_t DIALOG_WIDTH = 800, DIALOG_HEIGHT = 1000;
constexpr std::string_view LABEL_PARAM_QUESTION_TITLE_FORMAT = "【{0}】";
constexpr auto LABEL_PARAM_OUTLINE = CommonLabel::Look{}.Outlined(WHITE, 3);
constexpr auto LABEL_PARAM_TITLE =
    LABEL_PARAM_OUTLINE.Sized(50, 600, 50).Colored(Color::Rgb(0xE41965)).Heavy();
constexpr std::string_view MESSAGE =
    "新しいシーズンになりました。\nどのグループに所属するか選択してください。\n"
    "※1度決めたらこのシーズン中で変更出来ません。";
constexpr auto LABEL_PARAM_QUESTION_TITLE =
    LABEL_PARAM_OUTLINE.Sized(40, 700, 50).Bold().Outlined(Color::Rgb(0xF5F5AF), 3);
constexpr auto LABEL_PARAM_TEXT =
    CommonLabel::Look{24, 144, 24}.Outlined(WHITE, 2).Spaced(0).Pinned(Pivot::LEFT);

constexpr int32_t VIEW_NUM = 3;  // answers side by side
// Columns 0, 1 and 2 come to lie at x = -215, -5 and 205.
constexpr float OBJ_BASE_POS = -215.0f, OBJ_OFFSET_X = 210.0f;

// Three answers. The row itself can't be seen.
class AnswerRow : public BaseScrollContainer {
public:
    // Three columns of OBJ_OFFSET_X: 3 * 210 = 630. The list's SetGridSize repeats this width and
    // height, so change them together.
    int32_t width() const override { return 630; }
    int32_t height() const override { return 110; }
    void Init(ScrollView* scrollView) override {
        BaseScrollContainer::Init(scrollView);
        m_spBg->SetImage("");
    }
};

}  // namespace

void RankingSelectScrollDialog::Init(Order scrollPanelDepth,
                                     Row<ServerSeasonMstData::QuestionData> question) {
    CommonDialog2::Init(true);
    SetSize(DIALOG_WIDTH, DIALOG_HEIGHT);
    auto addLabel = [&](std::string_view key, const CommonLabel::Look& look, float y) {
        CommonLabel* label = CommonLabel::Create(gameObject(), look);
        label->transform().SetLocalPosition({0.0f, y});
        AddLabel(std::string(key), label);
        return label;
    };
    addLabel("title", LABEL_PARAM_TITLE, 310.0f)->SetParam(ParamType::TEXT, "スペシャルランキング");
    CommonLabel* message = GetLabel(DEFAULT_MSG_LABEL_KEY);
    message->SetLook(DEFAULT_MESSAGE_LABEL_PARAM.Sized(24, 700, 81).At({0.0f, 230.0f}));
    SetMessage(MESSAGE);
    CommonLabel* title = addLabel("question_title", LABEL_PARAM_QUESTION_TITLE, 155.0f);
    // Without a question the title gets no text, and the list below looks for answers under id 0.
    if (question)
        title->SetParam(ParamType::TEXT, Format(LABEL_PARAM_QUESTION_TITLE_FORMAT, question->m_title));

    m_scrollViewer = BaseScrollOnlyViewer::CreateObject<ScrollViewer>(&gameObject());
    m_scrollViewer->transform().SetLocalPosition({0.0f, -70.0f});
    m_scrollViewer->Init(scrollPanelDepth, question ? question->m_id : 0);

    // The height at which a button of default height rests on the dialog's lower border; the
    // offsets below lift each button from there.
    const float edge = -(DIALOG_HEIGHT - CommonButton2::DEFAULT_HEIGHT) / 2.0f;
    // The id is read at the click, so the last choice counts. With no answers it is still 0, which
    // is why HasAnswers exists for the caller.
    AddTextButton("yes", "決定", {165.0f, edge + 80.0f}, TILT_RIGHT,
                  Bind(this, [this] { m_onSelect(m_scrollViewer->m_selectAnswerId); }))
        ->transform()
        .SetLocalScale(Scale(0.9f));
    AddTextButton("no", "キャンセル", {-135.0f, edge + 50.0f}, TILT_LEFT,
                  Bind(this, [this] { m_onCancel(); }))
        ->transform()
        .SetLocalScale(Scale(0.85f));
    // Comes last because SetDepth also reaches m_scrollViewer, which has to exist by then.
    SetDepth(0);
}

bool RankingSelectScrollDialog::HasAnswers() const { return m_scrollViewer->HasAnswers(); }

Order RankingSelectScrollDialog::SetDepth(Order depth) {
    // The dialog's own parts take their depths first, and the list carries on from the value they
    // give back.
    return SetDepths(CommonDialog2::SetDepth(depth), m_scrollViewer);
}

Order RankingSelectScrollDialog::SetSortingOrder(Order order) {
    return m_scrollViewer->SetSortingOrder(order);
}

void RankingSelectScrollDialog::Show(float time, ViewAnimeType animeType) {
    CommonDialog2::Show(time, animeType);
    // Each showing starts with the list back at its initial position, wherever it was scrolled
    // before.
    m_scrollViewer->ResetPositionWithScroll();
}

// --- The answers ---

void RankingSelectScrollDialog::ScrollViewer::Init(Order scrollPanelDepth, int32_t questionId) {
    width = 700;
    height = 400;
    Init(scrollPanelDepth);
    m_scrollbar->transform().SetLocalPosition({320.0f, 0.0f});
    AnswerRow* row = nullptr;
    for (const auto& answer : ServerSeasonMstData::instance().GetAnswerDataListFromParam(questionId)) {
        // The number of answers made so far gives the column: with seven answers, numbers 0, 3 and
        // 6 open a new row, and the last row holds one. The first pass always gives column 0, so
        // row is set before it is used.
        const size_t column = m_objSelects.size() % VIEW_NUM;
        if (column == 0) {
            row = BaseScrollContainer::CreateObject<AnswerRow>(&m_scrollView->gameObject());
            row->Init(m_scrollView.get());
        }
        auto* one = Util::CreateObject<SelectObject>(&row->gameObject(), "Ans_" + ToText(answer->m_id));
        one->Init(answer->m_id, answer->m_answerName, Bind(this, &ScrollViewer::OnClickSelect));
        one->transform().SetLocalPosition({OBJ_BASE_POS + OBJ_OFFSET_X * static_cast<float>(column), 0.0f});
        m_objSelects.push_back(one);
    }
    // The first answer is chosen by the same path as a tap, so the stored id and the ticks agree
    // from the start.
    if (HasAnswers()) OnClickSelect(m_objSelects[0]->m_id);
    ResetPositionWithScroll();
}

void RankingSelectScrollDialog::ScrollViewer::OnClickSelect(int32_t id) {
    m_selectAnswerId = id;
    // Every answer is told, not just the new one, so that the old tick goes out as the new one
    // appears.
    for (const auto& one : m_objSelects) one->Select(one->m_id == id);
}

void RankingSelectScrollDialog::SelectObject::Init(int32_t id, std::string_view text,
                                                   Action<int32_t> onSelect) {
    constexpr int32_t WIDTH = 200, HEIGHT = 60;
    m_id = id;
    m_widget = Util::CreateObject<Widget>(&gameObject(), "widget");
    m_widget->SetSize(WIDTH, HEIGHT);
    GameObject& touch = m_widget->gameObject();
    // The touch area is 200 wide while columns are 210 apart, which leaves a gap of 10 between
    // neighbours.
    touch.AddComponent<HitBox>()->SetSize({static_cast<float>(WIDTH), static_cast<float>(HEIGHT)});
    touch.AddComponent<DragScroll>();
    TouchListener::Get(touch)->onClick =
        Bind(this, [this, onSelect = std::move(onSelect)](GameObject*) { onSelect(m_id); });
    m_spCheckBox = CommonSprite::Create(touch, "UI", "check_box", {-80.0f, 0.0f});
    m_spCheck = CommonSprite::Create(m_spCheckBox->gameObject(), "UI", "checkmark_yellow", {6.0f, 10.0f});
    m_labelText = CommonLabel::Create(touch, LABEL_PARAM_TEXT);
    m_labelText->SetParam(ParamType::TEXT, text);
    m_labelText->transform().SetLocalPosition({-50.0f, 0.0f});
}

void RankingSelectScrollDialog::SelectObject::Select(bool flgSelect) {
    m_spCheck->gameObject().SetActive(flgSelect);
    // The chosen answer takes no more taps, so it can't be unticked; only choosing another one
    // moves the tick.
    UtilZuzubell::SetHitEnable(&m_widget->gameObject(), !flgSelect);
}

Order RankingSelectScrollDialog::SelectObject::SetDepth(Order depth) {
    // Box and tick come first, then the widget, and the text starts one above the widget.
    depth = SetDepths(depth, m_spCheckBox, m_spCheck);
    m_widget->SetDepth(depth);
    return SetDepths(depth + 1, m_labelText);
}

}  // namespace game
