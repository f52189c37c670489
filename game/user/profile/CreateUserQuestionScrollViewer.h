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
    static constexpr CommonLabel::Param LABEL_PARAM_ANSWER[] = {
        {CommonLabel::ParamType::PIVOT, Pivot::LEFT},
        {CommonLabel::ParamType::SIZE, 30},
        {CommonLabel::ParamType::WIDTH, 150},
        {CommonLabel::ParamType::HEIGHT, 30},
        {CommonLabel::ParamType::SPACING_Y, 0},
        {CommonLabel::ParamType::COLOR, Color{0.0f, 0.0f, 0.0f}},
        {CommonLabel::ParamType::MAX_LINE_COUNT, 1},
        {CommonLabel::ParamType::FONT_TYPE, CommonLabel::FontType::MPLUS_P_BLACK},
        {CommonLabel::ParamType::EFFECT_STYLE, CommonLabel::Effect::OUTLINE_8},
        {CommonLabel::ParamType::EFFECT_OUT_LINE_COLOR, Color()},
        {CommonLabel::ParamType::EFFECT_DISTANCE, Vec2{2.0f, 2.0f}},
    };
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
