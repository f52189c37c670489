// What the dialogs with answers have in common: the title, flat buttons, and the list that gives the dialog
// its height.
#pragma once
#include "game/ui/CommonButton3.h"
#include "game/ui/CommonDialog2.h"
#include "game/user/profile/CreateUserQuestionScrollViewer.h"

namespace game {

class QuestionDialogBase : public CommonDialog2 {
public:
    using QuestionId = CreateUserQuestionScrollViewer::QuestionId;
    static constexpr int32_t DIALOG_WIDTH = 810;
    static constexpr int32_t DIALOG_HEIGHT = 700;
    static constexpr int32_t DIALOG_BASE_HEIGHT = 330;  // without the answers

    Order SetDepth(Order depth = 0) override;
    Order SetSortingOrder(Order sortingOrder);  // of the list's panel; gives the next free one
    void Show(float time, ViewAnimeType animeType) override;

    int32_t GetSelectQuestionIndex(QuestionId question) const {
        return m_scrollViewer->GetSelectQuestionIndex(question);
    }
    QuestionId activeQuestion() const { return m_scrollViewer->m_activeQuestion; }
    // "" where the question has no such answer.
    static std::string GetQuestionAnswer(QuestionId questionId, int32_t selectIndex);

protected:
    void InitParts(Order scrollPanelDepth);
    void SetWideSize(int32_t height);  // on wide screens it is wider
    void SetTitle(std::string_view text, float y);
    CommonButton3::Ver2* AddFlatButton(const char* key, std::string_view text, int32_t height,
                                       Action<> onClick);
    int32_t ShowQuestion(QuestionId question);  // gives the dialog's height

    Ref<CreateUserQuestionScrollViewer> m_scrollViewer;
};

}  // namespace game
