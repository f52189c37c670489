// The rows of the profile: the player's name, his title, and his answer to each question. Plain, it is the
// heading.
#pragma once
#include "game/master/ServerQuestionMstData.h"
#include "game/ui/BaseScrollContainer.h"
#include "game/ui/CommonButton3.h"
#include "game/ui/CommonInputObject2.h"
#include "game/user/profile/OptionButtonBase.h"

namespace game {

class ProfileEditScrollContainer : public BaseScrollContainer {
public:
    ENUM(Type, NAME = 0, TWO_NAMES = 1, QUESTION = 2);
    class InputNameContainer;
    class InputTwoNameContainer;
    class QuestionContainer;

    int32_t width() const override { return 680; }
    int32_t height() const override { return 120; }
    void ShowHeading();
    virtual void UpdateData() {}  // shows what is saved now

protected:
    void CreateTitle(std::string_view text, float x, float angle);
    Ref<CommonLabel> m_labelTitle;
};

class ProfileEditScrollContainer::InputNameContainer : public ProfileEditScrollContainer {
public:
    using BaseScrollContainer::Init;
    void Init(ScrollView* scrollView, Action<std::string> action);  // of the button, with the field's text
    void SetHitEnabledInput(bool enabled);  // off, a tap on the field counts for the button
    void SetHitEnable(bool enabled) override;
    void UpdateData() override;
    Order SetDepth(Order depth = 0) override;
    CommonInputObject2* Input() const { return m_input.get(); }

private:
    Ref<CommonButton3::Ver2> m_buttonChange;
    Ref<CommonInputObject2> m_input;
    bool m_flgInputEnable = true;
};

class ProfileEditScrollContainer::InputTwoNameContainer : public ProfileEditScrollContainer {
public:
    using BaseScrollContainer::Init;
    void Init(ScrollView* scrollView, int32_t index, Action<> onAction);
    void SetHitEnable(bool enabled) override;
    void UpdateData() override;
    Order SetDepth(Order depth = 0) override;

protected:
    void CreateBoard(ScrollView* scrollView, int32_t index, Action<> onAction);
    Ref<OptionButtonBase> m_button;
};

class ProfileEditScrollContainer::QuestionContainer : public InputTwoNameContainer {
public:
    using QuestionData = ServerQuestionMstData::QuestionData;
    using InputTwoNameContainer::Init;
    void Init(ScrollView* scrollView, int32_t index, const QuestionData& data,
              Action<QuestionData::ID> action);
    void UpdateData() override;

private:
    QuestionData::ID m_question = QuestionData::ID::GENDER;
};

}  // namespace game
