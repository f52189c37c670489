// A player's card with his profile in words, his title in a balloon, and buttons. Cards derive from it:
//
//     void Card::Init(bool createDefaultLabelFlg) {
//         ProfileCardDialog::Init(createDefaultLabelFlg);
//         CreateTwoName();
//         m_buttonClose = AddCardButton<CommonButton3::Ver2>("ButtonClose", {0, -240}, Bind(this, ...));
//         SetDepth(0);
//     }
#pragma once
#include "game/social/BaseTargetUserDialog.h"
#include "game/social/FriendRecordWindow.h"
#include "game/ui/CommonButton3.h"

namespace game {

class ProfileCardDialog : public BaseTargetUserDialog {
public:
    // Red, for what one may regret.
    class ButtonWarning : public CommonButton3::Ver2 {
    public:
        void SetColor(bool gray) override;
        bool m_isNormal = false;  // yellow after all, from the next change of colours on
    };

    static std::string FriendCodeText(int32_t friendCode);  // "ID 123 456 789"; empty for none

protected:
    static constexpr float BUTTON_SCALE = 0.75f;
    static constexpr int32_t CAPTION_SIZE = 32;

    void CreateTwoName();
    FriendRecordWindow* CreateRecordWindow();  // below the card; hidden
    template <class Button>
    Button* AddCardButton(const std::string& name, Vec3 pos, Action<> onClick) {
        auto* button = CommonButtonBase::CreateObject<Button>(&gameObject());
        button->gameObject().SetName(name);
        button->Init();
        button->SetText("", CAPTION_SIZE, 0.0f, 0.0f);
        button->SetClickAction(std::move(onClick));
        button->SetColor(false);
        button->transform().SetLocalScale(Scale(BUTTON_SCALE));
        button->transform().SetLocalPosition(pos);
        AddButton(name, button);
        return button;
    }

    void SetTwoName(int32_t leftId, int32_t rightId);  // in the balloon
    // Where he lives, and what he is good and bad at. What isn't known reads "不明".
    void SetProfile(int32_t userId, std::string_view boardTop, std::string_view name, int32_t areaId);
    void ShowFace(int32_t userId);  // the loading one, until the real one is there
    virtual std::shared_ptr<const Texture> FindFace(int32_t userId) const;  // null while it is on its way
    void OnFrame() override;

private:
    Ref<CommonSprite> m_spTwoName;
    Ref<CommonLabel> m_LabelTwoName;
    int32_t m_faceUserId = 0;
    bool m_flgUpdateIcon = false;  // the loading face is still on
};

}  // namespace game
