// The picture buttons of the avatar editor: a board, an icon and a pictured caption, all by the button's
// type.
#pragma once
#include "game/ui/CommonButtonBase.h"

namespace game {

class CreateAvatarIconButton : public CommonButtonBase {
public:
    ENUM(Type, END = 0, MODE_CAM = 1, MODE_AVA = 2, CHANGE_CAM = 3, DECISION = 4, RESET = 5, RANDAM = 6,
         ARIA_ON = 7, ARIA_OFF = 8, PROFILE = 9);
    static constexpr float WAIT_BUTTON_TIME = 0.3f;

    using CommonButtonBase::Init;
    void Init() override { Init(Type::MODE_CAM); }
    void Init(Type buttonType);
    void SetType(Type buttonType);  // at any time
    void OnButtonRelease(GameObject* go) override;

    Ref<CommonSprite> m_spIcon, m_spText;

private:
    struct ButtonData;
    static const ButtonData BUTTON_DATA[];
    void ShowPressed();

    bool isSetTmpScale = false;  // the scales at rest are those of the first touch
    Vec3 tmpSpBgScale{1, 1, 1}, tmpSpIconScale{1, 1, 1}, tmpSpTextScale{1, 1, 1};
};

}  // namespace game
