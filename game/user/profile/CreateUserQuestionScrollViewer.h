// The answers to the profile questions, three a row, each with a box to tick. All questions lie in one list,
// which shows the rows of one of them.
#pragma once
#include <map>
#include <vector>

#include "game/master/ServerQuestionMstData.h"
#include "game/ui/BaseScrollOnlyViewer.h"

namespace game {

class CreateUserQuestionScrollContainer : public BaseScrollContainer {
public:
    static constexpr int32_t SP_BG_WIDTH = 620;
    static constexpr int32_t SP_BG_HEIGHT = 100;
    static constexpr int32_t CONTAINER_NUM = 3;
    static constexpr auto LABEL_PARAM_ANSWER =
        CommonLabel::Look{30, 150, 30}.Outlined(WHITE, 2).Heavy().Spaced(0).Lines(1).Pinned(Pivot::LEFT);
    // A box with its tick, left of a label.
    static CommonSprite* CreateBox(CommonLabel& label, Ref<CommonSprite>& check);

    using BaseScrollContainer::Init;
    void Init(ScrollView* scrollView, int32_t indexBase, const std::vector<std::string>& answers,
              Action<int32_t> onSelect);
    void Select(int32_t index);  // of the question's answers; the one of another row clears this one

    Order SetDepthSp(Order depth = 0) override;
    Order SetDepthLabel(Order depth = 0) override;
    void SetHitEnable(bool enabled) override;

private:
    std::vector<Ref<CommonLabel>> m_labelAnswers;
    std::vector<Ref<CommonSprite>> m_spSelectBoxs, m_spChecks;
    int32_t m_indexBase = 0;
};

class CreateUserQuestionScrollViewer : public BaseScrollOnlyViewer {
public:
    using QuestionId = ServerQuestionMstData::QuestionData::ID;
    static constexpr int32_t DEFAULT_WIDTH = 700;
    static constexpr int32_t DEFAULT_HEIGHT = 350;
    static constexpr int32_t SCROLL_BAR_WIDTH = 24;

    void Init(Order scrollPanelDepth) override;
    void SetQuestion(QuestionId question, int32_t selectIndex = 0);  // with all its answers
    void DeleteQuestion(QuestionId question);
    void ActiveQuestion(QuestionId question);
    int32_t GetActiveQuestionHeight() const;
    void SelectAnswer(int32_t index);  // to the question shown
    int32_t GetSelectQuestionIndex(QuestionId question) const;

    void SetHitEnable(bool enabled);
    Order SetDepthContainer(Order depth = 0) override;
    using BaseScrollOnlyViewer::SetGridSize;
    void SetGridSize() override;

    QuestionId m_activeQuestion = QuestionId::GENDER;

private:
    std::map<QuestionId, std::vector<Ref<CreateUserQuestionScrollContainer>>> m_containers;
    std::map<QuestionId, int32_t> m_selectIndexs;
};

}  // namespace game
