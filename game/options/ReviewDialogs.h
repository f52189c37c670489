// The menu asks whether the player likes the game, thanks him, and asks for a review.
#pragma once
#include "game/ui/CommonDialog2.h"

namespace game {

class ReviewConfirmDialog : public CommonDialog2 {
public:
    static constexpr int32_t DIALOG_WIDTH = 780;
    static constexpr int32_t DIALOG_HEIGHT = 500;

    using CommonDialog2::Init;
    void Init(Action<> onYes, Action<> onNo);
};

class ReviewResultDialog : public CommonDialog2 {
public:
    static constexpr int32_t DIALOG_WIDTH = 780;
    static constexpr int32_t DIALOG_HEIGHT = 500;

    using CommonDialog2::Init;
    void Init(Action<> onConfirm);
    void SetResult(bool yes);  // the answer that is thanked for
};

class ReviewMoveDialog : public CommonDialog2 {
public:
    static constexpr int32_t DIALOG_WIDTH = 800;
    static constexpr int32_t DIALOG_HEIGHT = 900;

    using CommonDialog2::Init;
    void Init(Action<> onYes, Action<> onAfter, Action<> onNo);
    // Who has written a review before is asked in other words.
    void Show(float time = 0.3f, ViewAnimeType animeType = ViewAnimeType::LEFT_IN_OUT_EASE_BACK) override;

private:
    Ref<CommonLabel> m_labelTitle;
};

}  // namespace game
