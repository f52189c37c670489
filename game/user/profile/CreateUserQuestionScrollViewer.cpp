/*
 * Shows the answers of several questions as rows of tick boxes and remembers one choice for each
 * question. SetQuestion cuts the answers into rows of three and hands every row the index of its
 * first answer, so a tap reports an index within the whole question. SelectAnswer stores that
 * index for the active question and passes it to all its rows, which tick or clear their own
 * boxes. Taps are counted for m_activeQuestion, so ActiveQuestion has to name the question whose
 * rows are shown.
 */
#include "game/user/profile/CreateUserQuestionScrollViewer.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "engine/widget/HitBox.h"
#include "game/core/UtilZuzubell.h"

namespace game {
namespace {

using Container = CreateUserQuestionScrollContainer;

// Three answers stand at -280, -70 and 140.
constexpr float FIRST_X = -280.0f, STEP_X = 210.0f;  // of the answers in a row
constexpr Vec3 SP_CHECK_BOX_POS{-35.0f, 0.0f};
constexpr float CHECK_SCALE = 0.62f;  // it sticks out of its box a little

}  // namespace

// Returns the box and hands the tick out through check. The box is a child of the label, so the
// two move together.
CommonSprite* Container::CreateBox(CommonLabel& label, Ref<CommonSprite>& check) {
    CommonSprite* box = CommonSprite::Create(label.gameObject(), "UI", "check_box", SP_CHECK_BOX_POS);
    check = CommonSprite::Create(box->gameObject(), "UI", "checkmark_yellow");
    check->transform().SetLocalScale({CHECK_SCALE, CHECK_SCALE, 1.0f});
    return box;
}

void Container::Init(ScrollView* scrollView, int32_t indexBase, const std::vector<std::string>& answers,
                     Action<int32_t> onSelect) {
    BaseScrollContainer::Init(scrollView);
    m_spBg->SetImage("");
    m_indexBase = indexBase;
    for (std::size_t i = 0; i < answers.size(); ++i) {
        CommonLabel* label = CommonLabel::Create(gameObject(), LABEL_PARAM_ANSWER, answers[i]);
        label->transform().SetLocalPosition({FIRST_X + STEP_X * static_cast<float>(i), 0.0f});
        CommonSprite* box = CreateBox(*label, m_spChecks.emplace_back());
        auto* hit = box->gameObject().AddComponent<HitBox>();  // over its label, too
        // Reaches from -40 to 160 around the box. With answers 210 apart, 10 stay free between two
        // neighbours, so one tap can't hit both.
        hit->SetSize({200.0f, 100.0f});
        hit->SetCenter({60.0f, 0.0f});
        // Lets a drag that begins on an answer still scroll the list, while a click selects.
        auto* drag = box->gameObject().AddComponent<DragScroll>();
        drag->SetScrollView(scrollView);
        // In the second row the base is 3, so its middle answer reports 4.
        const int32_t index = indexBase + static_cast<int32_t>(i);
        drag->onClick += Bind(this, [onSelect, index] { onSelect(index); });
        m_labelAnswers.push_back(label);
        m_spSelectBoxs.push_back(box);
    }
}

// An index outside this row clears all its ticks: with a base of 3, index 7 matches none of 3, 4
// and 5. That is how a choice in one row undoes that in another.
void Container::Select(int32_t index) {
    for (std::size_t i = 0; i < m_spChecks.size(); ++i)
        m_spChecks[i]->gameObject().SetActive(index == m_indexBase + static_cast<int32_t>(i));
}

Order Container::SetDepthSp(Order depth) { return SetDepths(depth, m_spSelectBoxs, m_spChecks); }
Order Container::SetDepthLabel(Order depth) { return SetDepths(depth, m_labelAnswers); }

void Container::SetHitEnable(bool enabled) {
    BaseScrollContainer::SetHitEnable(enabled);
    for (const auto& box : m_spSelectBoxs) UtilZuzubell::SetHitEnable(&box->gameObject(), enabled);
}

// The size is set before the base class's Init runs.
void CreateUserQuestionScrollViewer::Init(Order scrollPanelDepth) {
    width = DEFAULT_WIDTH;
    height = DEFAULT_HEIGHT;
    BaseScrollOnlyViewer::Init(scrollPanelDepth);
    m_objScroll->transform().SetLocalPosition({10.0f, 0.0f});
    m_grid->sortByNumber = true;
    m_scrollbar->SetBarType(ScrollBar::BarType::DIALOG);
    m_scrollbar->SetWidthFg(SCROLL_BAR_WIDTH);
    m_scrollbar->transform().SetLocalPosition({static_cast<float>(width / 2 - 44), 0.0f});
}

void CreateUserQuestionScrollViewer::SetGridSize() {
    SetGridSize(Container::SP_BG_WIDTH, Container::SP_BG_HEIGHT);
}

// Replaces the rows of this question and its remembered choice; other questions keep theirs. Which
// rows are visible is settled by ActiveQuestion, so call that afterwards.
void CreateUserQuestionScrollViewer::SetQuestion(QuestionId question, int32_t selectIndex) {
    // Otherwise a second call would add the same answers again.
    DeleteQuestion(question);
    const ServerQuestionMstData& master = ServerQuestionMstData::instance();
    const std::vector<std::string> answers = master.GetAnswerNameList(question);
    const std::vector<int32_t> viewIds = master.GetAnswerViewIdList(question);
    m_selectIndexs[question] = selectIndex;
    for (std::size_t first = 0; first < answers.size(); first += Container::CONTAINER_NUM) {
        // The last row may be short: of 7 answers it gets only the one at index 6.
        const std::size_t end = std::min(first + Container::CONTAINER_NUM, answers.size());
        // Gives the row's name its range. For a last id of 3 the name starts at 5 / 3 * 3 - 2 = 1,
        // for 7 and 8 alike at 7. The view ids must run parallel to the answers.
        const int32_t lastId = viewIds[end - 1];
        auto* row = BaseScrollContainer::CreateObject<Container>(&m_grid->gameObject());
        // The grid puts the rows in the order of these names.
        row->gameObject().SetName(
            Format("{0}_{1:000}-{2:000}", std::string(EnumName(question)),
                   (lastId + 2) / Container::CONTAINER_NUM * Container::CONTAINER_NUM - 2, lastId));
        row->Init(m_scrollView.get(), static_cast<int32_t>(first),
                  {answers.begin() + static_cast<std::ptrdiff_t>(first),
                   answers.begin() + static_cast<std::ptrdiff_t>(end)},
                  Bind(this, &CreateUserQuestionScrollViewer::SelectAnswer));
        row->Select(selectIndex);
        m_containers[question].push_back(row);
    }
}

// The remembered choice stays; only the rows go.
void CreateUserQuestionScrollViewer::DeleteQuestion(QuestionId question) {
    for (const auto& row : m_containers[question]) row->gameObject().Destroy();
    m_containers[question].clear();
}

void CreateUserQuestionScrollViewer::ActiveQuestion(QuestionId question) {
    m_activeQuestion = question;
    for (const auto& [id, rows] : m_containers)
        for (const auto& row : rows) row->gameObject().SetActive(id == question);
}

// Two rows need 200; five would need 500 and are held to 350, the rest being scrolled. Without
// rows it is 0.
int32_t CreateUserQuestionScrollViewer::GetActiveQuestionHeight() const {
    auto rows = m_containers.find(m_activeQuestion);
    if (rows == m_containers.end()) return 0;
    return std::min(static_cast<int32_t>(rows->second.size()) * Container::SP_BG_HEIGHT, DEFAULT_HEIGHT);
}

void CreateUserQuestionScrollViewer::SelectAnswer(int32_t index) {
    m_selectIndexs[m_activeQuestion] = index;
    for (const auto& row : m_containers[m_activeQuestion]) row->Select(index);
}

// A question that was never set counts as its first answer.
int32_t CreateUserQuestionScrollViewer::GetSelectQuestionIndex(QuestionId question) const {
    auto index = m_selectIndexs.find(question);
    return index == m_selectIndexs.end() ? 0 : index->second;
}

void CreateUserQuestionScrollViewer::SetHitEnable(bool enabled) {
    for (const auto& [id, rows] : m_containers)
        for (const auto& row : rows) row->SetHitEnable(enabled);
}

// All boxes and ticks of all questions first, then all labels, hidden rows included.
Order CreateUserQuestionScrollViewer::SetDepthContainer(Order depth) {
    for (const auto& [id, rows] : m_containers)
        for (const auto& row : rows) depth = row->SetDepthSp(depth);
    for (const auto& [id, rows] : m_containers)
        for (const auto& row : rows) depth = row->SetDepthLabel(depth);
    return depth;
}

}  // namespace game
