// Shows a set that isn't the player's yet, and how it becomes his: for diamonds, or by a challenge.
#pragma once
#include <vector>

#include "game/master/ServerAvatarMstData.h"
#include "game/ui/CommonDialog2.h"

namespace game {

class CreateAvatarUnlockAvatarDialog : public CommonDialog2 {
public:
    using SetData = Row<ServerAvatarMstData::AvatarSetData>;

    static constexpr int32_t DIALOG_DIA_WIDTH = 780, DIALOG_DIA_HEIGHT = 680;
    static constexpr int32_t DIALOG_CHALLENGE_WIDTH = 780, DIALOG_CHALLENGE_HEIGHT = 600;
    static constexpr int32_t ICON_SIZE = 160;

    // A number of diamonds on a plate.
    class DiaViewer : public Component {
    public:
        void Init(std::string_view tagName);
        void SetNum(int32_t num);
        void SetColorDiaNum(Color color);
        Order SetDepthSp(Order depth);  // each gives the next free one
        Order SetDepthLabel(Order depth);

    private:
        Ref<CommonSprite> m_spDiaBg, m_spDia;
        Ref<CommonLabel> m_labelDiaNum, m_labelDiaTag;
    };

    void Init(bool createDefaultLabelFlg) override;
    void SetClickActionBuy(Action<int32_t> onBuy) { m_onClickActionBuy = std::move(onBuy); }
    void SetClickActionCancel(Action<> onCancel);
    void SetAvatarSetData(const SetData& setData);  // free and owned ones change nothing
    void SetChallengeContentsLabel(const SetData& setData);
    void Show(float time, ViewAnimeType animeType) override;
    Order SetDepth(Order depth = 0) override;

    SetData m_setData;

private:
    void InitDia();
    void InitChallenge();
    void ShowParts();

    Ref<CommonSprite> m_spTitleBg, m_spAvatarIconBg;
    Ref<CommonLabel> m_labelTitle, m_labelAvatarName, m_labelChallengeMsg;
    std::vector<Ref<CommonSprite>> m_spAvatarParts;
    Order m_depthAvatarBase = 0;
    Ref<GameObject> m_objRootDia, m_objRootChallenge;
    Ref<DiaViewer> m_diaViewerUse, m_diaViewerHas;
    Ref<CommonButton2> m_buttonDiaBuy, m_buttonDiaCancel, m_buttonChallengeBack;
    Action<int32_t> m_onClickActionBuy;
};

}  // namespace game
