// Offers a life for watching a film, and tells how it went.
//
//     dialog->SetViewAction(Bind(this, [this] { StartRoutine(m_dialog->ViewMovie(...)); }));
//     dialog->SetMode(AdMovieDialog::Mode::CONFIRM);
//     dialog->Show();
#pragma once
#include "game/net/ConnectWebRequestObject.h"
#include "game/ui/CommonDialog2.h"

namespace game {

class AdMovieDialog : public CommonDialog2 {
public:
    ENUM(Mode, CONFIRM = 0, SUCCESS = 1, CANCEL = 2, NO_MOVIE = 3);

    using CommonDialog2::Init;
    void Init(Action<> onView, Action<> onClose);
    void SetMode(Mode mode);
    void SetViewAction(Action<> onView);
    void SetCloseAction(Action<> onClose);
    void Show(float time = 0.3f, ViewAnimeType animeType = ViewAnimeType::LEFT_IN_OUT_EASE_BACK) override;

    // Shows the film and asks the server for the life. The scene runs it, since the dialog hides meanwhile.
    // It comes back with its answer, unless there was an error. Who has seen the film may ask for his life
    // again when the line fails: `retryDialog` offers it.
    Routine ViewMovie(Action<> onLife, Action<> onError, Ref<ConnectErrorDialog> retryDialog);

private:
    Routine Send(ConnectWebRequestObject::ConnectType type, Ref<ConnectErrorDialog> retryDialog = {});

    Ref<ConnectWebRequestObject> m_connect;
    Ref<CommonLabel> m_labelTitle, m_labelMsg, m_labelLifeNum;
    Ref<CommonSprite> m_spTitleBg, m_spLifeIcon;
    Ref<CommonButton2> m_buttonCancel, m_buttonView, m_buttonConfirm;
};

}  // namespace game
