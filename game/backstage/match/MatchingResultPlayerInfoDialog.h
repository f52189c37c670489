// A player's page in a notebook: his photo on a board with a pin, his title on a tape, and a sheet with his
// home, his strength and his weakness.
//
//     auto* dialog = CommonDialog::CreateObject<MatchingResultPlayerInfoDialog>(panel, false);
//     dialog->Init(onFriend, onBlock, onClose);
//     dialog->SetUser(*participant);
//     dialog->Show();
#pragma once
#include <vector>

#include "game/record/UserInfoData.h"
#include "game/ui/CommonDialog.h"

namespace engine {
class TextureWidget;
}

namespace game {

class CommonButton3;

class MatchingResultPlayerInfoDialog : public CommonDialog {
public:
    static constexpr int32_t DIALOG_WIDTH = 700;
    static constexpr int32_t DIALOG_HEIGHT = 700;

    void Init(bool createDefaultLabelFlg = true, float alphaLimit_ = BG_ALPHA_LIMIT) override;
    void Init(Action<> onFriend, Action<> onBlock, Action<> onClose);
    Order SetDepthDialog(Order depth = 0) override;
    void Show(float time = 0.3f, ViewAnimeType animeType = ViewAnimeType::RIGHT_IN_OUT_EASE_BACK) override;
    void Hide(float time = 0.3f, ViewAnimeType animeType = ViewAnimeType::RIGHT_IN_OUT_EASE_BACK) override;

    void SetClickActionFriend(Action<> action);
    void SetClickActionBlock(Action<> action);
    void SetClickActionClose(Action<> action);
    void SetUser(const UserInfoData& user);
    int32_t m_userId = -1;

private:
    CommonSprite* Picture(GameObject& parent, std::string_view image, Vec3 pos, float angle = 0.0f);
    CommonLabel* Text(GameObject& parent, std::string_view key, Vec3 pos);
    CommonButton3* AddCardButton(std::string_view text, Vec3 pos, Action<> onClick);

    Ref<CommonSprite> m_spPlayerBg;
    Ref<TextureWidget> m_texAvatar;
    Ref<CommonLabel> m_labelPlayerName, m_labelNickName;
    Ref<CommonLabel> m_labelArea, m_labelSpecialty, m_labelWeek;
    Ref<CommonButton3> m_buttonFriend, m_buttonBlock, m_buttonClose;
    std::vector<Ref<CommonSprite>> m_pictures;  // from the farthest
};

}  // namespace game
