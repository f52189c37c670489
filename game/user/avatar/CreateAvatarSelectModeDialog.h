// Greets who has no face yet: with a photo, or with an avatar?
#pragma once
#include "game/ui/CommonDialog2.h"

namespace game {

class CreateAvatarSelectModeDialog : public CommonDialog2 {
public:
    // A large picture with its caption below.
    class SelectButton : public CommonButtonBase {
    public:
        using CommonButtonBase::Init;
        void Init(float buttonScale);
        void SetCaption(std::string_view text);
        void SetGray(bool grayFlg) override;
        void OnButtonRelease(GameObject* go) override;

    private:
        float m_scale = 1.0f;
    };

    using CommonDialog2::Init;
    void Init(Action<> onSelectCam, Action<> onSelectAva);
    void SetHitEnable(bool enable);
    void SetCantsUseCam();  // for the rest of the visit
    void Show(float time, ViewAnimeType animeType) override;

private:
    SelectButton* CreateButton(std::string_view key, std::string_view picture, std::string_view caption,
                               Vec3 pos, Action<> onClick);
    Ref<SelectButton> m_buttonCam, m_buttonAva;
    bool m_cameraCantUse = false;
};

}  // namespace game
