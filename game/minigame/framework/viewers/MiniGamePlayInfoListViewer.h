// The players at the upper left, in the order of their turns: name, figure, and how it went. In rooms that
// allow it, an onlooker who touches the screen picks up his own figure and waves it before the player's eyes;
// it flies over all phones.
//
//     m_playInfoList->Init();
//     order = m_playInfoList->SetSortingOrder(order);
//     m_playInfoList->SetUserIds(userIds);
//     m_playInfoList->SetDepth(0);
//     m_playInfoList->SetStatePlaying(0);
//     m_playInfoList->Show();                                    // while somebody else plays
//     m_playInfoList->SetStateResult(0, ConstantsType::GameResusltType::NICE);
#pragma once
#include <memory>
#include <vector>

#include "game/core/ConstantsType.h"
#include "game/minigame/framework/MatchingLink.h"
#include "game/ui/CommonButton3.h"

namespace engine {
class UIPanel;
}

namespace game {

class Kigurumi;

class MiniGamePlayInfoListViewer : public Component, public MatchingLink::JammingListner {
public:
    static constexpr std::string_view PLAYER_INFO_OBJ_NAME = "PlayerInfo";
    static constexpr int32_t OUT_OFFSET_X = 350;
    static constexpr Vec3 BUTTON_POS{120, -60};
    static constexpr std::string_view BUTTON_SHOW_TEXT = "リスト表示";
    static constexpr std::string_view BUTTON_HIDE_TEXT = "リスト非表示";
    static constexpr float BUTTON_SCALE = 0.8f;
    static constexpr Vec3 INFO_BASE_POS{0, -160};
    static constexpr float INOF_OFFSET_POS_Y = 100.0f;
    static constexpr int32_t INOF_SHOW_POS_X = 0;
    static constexpr int32_t INOF_HIDE_POS_X = -300;

    class PlayerInfo;  // a row
    class Torimaki;    // a player's figure

    void Init();  // on an inactive object
    void SetUserIds(const std::vector<int32_t>& userIds);
    Order SetSortingOrder(Order sortingOrder = 0);  // each gives the next free one
    Order SetDepth(Order depth = 0);

    void Show();
    void Hide();

    // By place in the order of turns; others do nothing.
    void SetStatePlaying(int32_t index);
    void SetStateResult(int32_t index, ConstantsType::GameResusltType resultType);
    void SetStateDontPlaying(int32_t index);

    void OnClickSwitch(bool show);  // shows or hides the rows, and remembers it

    void ReceiveJammingStart(int32_t playerIndex, Vec3 pos) override;
    void ReceiveJammingDrag(int32_t playerIndex, Vec3 pos) override;
    void ReceiveJammingRelease(int32_t playerIndex, Vec3 pos) override;

protected:
    void OnEnabled() override;
    void OnFrame() override;  // keeps to the corner of a window that changes its shape
    void OnDisabled() override;

private:
    Vec3 InPos() const;
    Vec3 OutPos() const { return InPos() - Vec3(OUT_OFFSET_X, 0); }
    bool Exists(int32_t index) const;
    Torimaki* FindTeaser(int32_t playerIndex) const;  // null when a message from elsewhere doesn't apply
    void RefreshRows();
    void OnSendJammingStart(Vec3 pos);
    void OnSendJammingDrag(Vec3 pos);
    void OnSendJammingRelease(Vec3 pos);

    Ref<UIPanel> m_panel;
    Ref<GameObject> m_rootPlayerInfo, m_rootTorimaki;
    std::vector<Ref<PlayerInfo>> m_playerInfos;
    std::vector<Ref<Torimaki>> m_torimakis;
    Order m_sortingOrderPlayerInfo = 0;
    int32_t m_playerIndex = 0;  // the player's own place
    bool m_isShow = false;
    bool m_isPlayer = false;  // it is his turn
    Ref<CommonButton3> m_buttonViewSwitch;
};

}  // namespace game
