// In which a new player answers the hosts: his name, a title out of four, and the five questions. It keeps
// what was picked; the scene reads it.
#pragma once
#include "game/master/ServerTwoNameMstData.h"
#include "game/user/profile/QuestionDialogBase.h"

namespace game {

class CreateUserQuestionDialog : public QuestionDialogBase {
public:
    ENUM(State, INIT = 0, INPUT_NAME = 1, TWO_NAME = 2, QUESTION_GENDER = 3, QUESTION_AGE = 4,
         QUESTION_BIRTH_PLACE = 5, QUESTION_FAVORITE_FOOD = 6, QUESTION_FAVORITE_ANIMAL = 7);
    static constexpr int32_t TWO_NAME_SELECT_NUM = 4;

    // One of the titles.
    class TwoNameSelectObject : public Component {
    public:
        void Init(int32_t index, Action<int32_t> onCheck);
        void SetTwoNameId(int32_t left, int32_t right);
        void SetSelect(bool select);
        Order SetDepth(Order depth = 0);

        int32_t m_twoNameId_L = 0, m_twoNameId_R = 0;
        bool m_select = false;

    private:
        Ref<CommonLabel> m_label;
        Ref<CommonSprite> m_spBox, m_spCheck;
    };

    using CommonDialog2::Init;
    void Init(Order scrollPanelDepth, Action<> onSkip);
    Order SetDepth(Order depth = 0) override;

    void ChangeState(State nextState);  // lays it out for the next step
    State state() const { return m_state; }
    void SetOnClickNextButtonAction(Action<> onNext) { m_onNext = std::move(onNext); }

    std::string GetInputName() const;
    int32_t GetSelectTwoNameId(ServerTwoNameMstData::Data::Type type) const;  // -1 when none is selected

private:
    void SetStateInputName(bool active);
    void SetStateTwoName(bool active);
    void SetStateQuestion(QuestionId question);
    void PlaceButtons(Vec3 next, bool withSkip, Vec3 skip = {});
    void ShowCaution(bool shown);
    void SelectTwoName(int32_t index);
    void CheckInputText();

    State m_state = State::INIT;
    Ref<GameObject> m_rootTwoNameSelect;
    std::vector<Ref<TwoNameSelectObject>> m_twoNameSelectObjects;
    Action<> m_onNext;
};

}  // namespace game
