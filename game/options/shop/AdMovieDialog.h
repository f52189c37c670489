// Offers a life for watching a film, shows it, and tells how it went.
//
//     co_await m_dialogAdMovie->Offer(m_dialogs, m_dialogConnectError, Bind(this, &Screen::UpdateLife));
#pragma once
#include "game/scene/SceneDialogs.h"

namespace game {

class AdMovieDialog : public CommonDialog2 {
public:
    ENUM(Mode, CONFIRM = 0, SUCCESS = 1, CANCEL = 2, NO_MOVIE = 3);

    void Init(bool createDefaultLabelFlg = true) override;
    void SetMode(Mode mode);
    void Show(float time = 0.3f, ViewAnimeType animeType = ViewAnimeType::LEFT_IN_OUT_EASE_BACK) override;

    // Until the player has closed it. Who has seen the film may ask for his life again when the line fails:
    // `retryDialog` offers it.
    Routine Offer(Ref<SceneDialogs> dialogs, Ref<ConnectErrorDialog> retryDialog, Action<> onLife);

private:
    Routine ShowMovie(Ref<ConnectErrorDialog> retryDialog, Action<> onLife);
    Routine WaitForAnswer();

    Ref<ConnectWebRequestObject> m_connect;
    Ref<CommonLabel> m_labelTitle, m_labelMsg, m_labelLifeNum;
    Ref<CommonSprite> m_spTitleBg, m_spLifeIcon;
    Ref<CommonButton2> m_buttonCancel, m_buttonView, m_buttonConfirm;
    bool m_isAnswered = false, m_wantsMovie = false;
};

}  // namespace game
