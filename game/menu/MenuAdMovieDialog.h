// Offers a life for watching a film, and tells how it went.
#pragma once
#include "game/menu/MenuController.h"
#include "game/ui/CommonDialog2.h"

namespace game {

class MenuController::AdMovieDialog : public CommonDialog2 {
public:
    ENUM(Mode, CONFIRM = 0, SUCCESS = 1, CANCEL = 2);

    using CommonDialog2::Init;
    // Would hide the base's Init overloads if the using-declaration above did not bring them back.
    void Init(Action<> onView, Action<> onClose);
    void SetMode(Mode mode);
    void SetViewAction(Action<> onView);
    void SetCloseAction(Action<> onClose);
    // Default arguments follow the static type: a call through a CommonDialog2 pointer runs this
    // override, but with the defaults declared in the base.
    void Show(float time = 0.3f, ViewAnimeType animeType = ViewAnimeType::LEFT_IN_OUT_EASE_BACK) override;

private:
    Ref<CommonLabel> m_labelTitle, m_labelMsg, m_labelLifeNum;
    Ref<CommonSprite> m_spTitleBg, m_spLifeIcon;
    Ref<CommonButton2> m_buttonCancel, m_buttonView, m_buttonConfirm;
};

}  // namespace game
