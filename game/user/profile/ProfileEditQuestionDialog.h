// Changes the answer to one question. It keeps what was marked last, also when the player goes back.
#pragma once
#include "game/user/profile/QuestionDialogBase.h"

namespace game {

class ProfileEditQuestionDialog : public QuestionDialogBase {
public:
    using CommonDialog2::Init;
    void Init(Order scrollPanelDepth, Action<> onOk, Action<> onBack);
    void SetQuestionId(QuestionId questionId);  // before it is shown
    QuestionId GetSelectQuestionId() const { return m_questionId; }
    using QuestionDialogBase::GetSelectQuestionIndex;
    int32_t GetSelectQuestionIndex() const { return GetSelectQuestionIndex(m_questionId); }

private:
    QuestionId m_questionId = QuestionId::GENDER;
};

}  // namespace game
