/*
 * Lets the player mark an answer to one question, with a button to confirm and one to leave. Init
 * marks the saved answer in every question's list; SetQuestionId then picks the list to show, and
 * the owner reads the marked place back. The record is read here but not written.
 */
#include "game/user/profile/ProfileEditQuestionDialog.h"

#include <algorithm>

#include "game/record/UserSaveData.h"
#include "game/user/profile/ProfileAnswers.h"

namespace game {

void ProfileEditQuestionDialog::Init(Order scrollPanelDepth, Action<> onOk, Action<> onBack) {
    InitParts(scrollPanelDepth);
    AddFlatButton("ok", "決定", 72, std::move(onOk));
    AddFlatButton("back", "戻る", 72, std::move(onBack))->transform().SetLocalScale({0.95f, 0.95f, 0.95f});

    const auto user = UserSaveData::instance().GetUserData();
    const ServerQuestionMstData& master = ServerQuestionMstData::instance();
    for (QuestionId question : EnumValues<QuestionId>()) {
        // The lists go by position and the record by id, so the answer's name is looked up;
        // without a match place 0 is marked.
        const auto saved = master.GetAnswerData(question, GetProfileAnswer(*user, question));
        const auto names = master.GetAnswerNameList(question);
        const auto place = saved ? std::ranges::find(names, saved->m_name) : names.end();
        m_scrollViewer->SetQuestion(question,
                                    place == names.end() ? 0 : static_cast<int32_t>(place - names.begin()));
    }
    SetQuestionId(QuestionId::BIRTH_PLACE);
    SetDepth(0);
    SetSortingOrder(scrollPanelDepth);
}

void ProfileEditQuestionDialog::SetQuestionId(QuestionId questionId) {
    m_questionId = questionId;
    // If ShowQuestion gives 400, bottom is -145: ok sits at -125, back at -145.
    const float bottom = -(static_cast<float>(ShowQuestion(questionId)) * 0.5f - 55.0f);
    GetButton("ok")->transform().SetLocalPosition({160, bottom + 20});
    GetButton("back")->transform().SetLocalPosition({-150, bottom});
}

}  // namespace game
