// Who has taken which seat while players gather, and whether the match may start: eggs in the online lobby,
// whose count-down asks for the start by itself, and a school yard with a start button in rooms of friends.
// The match uses it in this order:
//
//     viewer = MatchingViewer::CreateObject(panel, true);
//     viewer->Init(gameMode);
//     viewer->m_onStart = ...;                              // a verdict on every request to start
//     viewer->SetState(MatchingViewer::State::WAIT_MATCHING, 0.5f);   // in the room
//     viewer->SetStartFlg();                                // the master starts: nobody moves any more
//     viewer->EntoryDummyUser(id, name, players);           // computer players, one by one
//     co_await viewer->StartViewVs();
//
// Afterwards it is hidden and only knows the seats.
#pragma once
#include <cstdint>
#include <optional>
#include <string>

#include "engine/base/OrderedMap.h"
#include "engine/kernel/Action.h"
#include "engine/net/RealtimeClient.h"
#include "engine/widget/UIPanel.h"
#include "game/core/ConstantsType.h"

namespace game {

class CommonButton;
class CommonSprite;
class MatchingLobbyEggsObject;
class MenuCommonBackButton;
class MenuCommonStartButton;

class MatchingViewer : public Component, public RealtimeListener {
public:
    ENUM(State, INIT = 0, NONE = 1, IN_ROOM = 2, WAIT_MATCHING = 3, VIEW_BACK_ONLY = 4);
    ENUM(StartGameResType, SUCCESS = 0, NONE_MASTER = 1, PLAYER_NUM_SHORT = 2);
    using SeatMap = OrderedMap<int32_t, int32_t>;  // user id to seat; occupied ones only

    class PlayerInfoListner;  // the seats on the screen: PlayerInfoListner.h

    static MatchingViewer* CreateObject(GameObject* parent, bool activeFlg);
    void Init(ConstantsType::GameMode gameMode);
    Order SetDepth(Order depth = 0);  // these two give the next free one
    Order SetSortingOrder(Order sortingOrder = 0);

    void SetState(State state, float delay);
    State GetState() const { return m_state; }
    void SetHitEnable(bool enabled);
    void OnUpdateMasterClient();

    void StartGame(bool debugFlg);  // gives its verdict to m_onStart
    void SetStartFlg();
    void SetStartButtonEmphasis(bool emphasis);
    void EntoryDummyUser(int32_t userId, std::string name, int32_t max);  // on the first free seat below max
    Routine StartViewVs();
    void UpdateForce();  // looks who is in the room now

    std::optional<SeatMap> GetIndexMapFromUserId() const;
    void SetIndexMapFromUserId(const SeatMap& map);
    int32_t GetIndexFromUserId(int32_t userId) const;  // 0 for one it doesn't know

    Action<StartGameResType, bool> m_onStart;
    Action<> m_onLeave;     // the back button
    Action<> m_onInfo;      // the button that shows the room's settings
    Action<> m_onHideInfo;  // the match starts: what that button has opened must close
    bool m_reMatching = false;

protected:
    void OnFrame() override;

private:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnPlayerEnteredRoom(const RealtimePlayerPtr&) override { m_flgUpdate = true; }
    void OnPlayerLeftRoom(const RealtimePlayerPtr&) override { m_flgUpdate = true; }
    void CreateEggs();
    void CreateSchoolYard();
    void CreateButtons();
    void UpdateSeats();
    void UpdateButtons(int32_t seated);

    ConstantsType::GameMode m_gameMode = ConstantsType::GameMode::ONLINE;
    State m_state = State::INIT;
    bool m_flgUpdate = false;  // the seats may differ from the room
    bool m_flgStart = false;

    Ref<UIPanel> m_panelMatchingViewer;  // the seats
    Ref<UIPanel> m_panelOnListner;       // what lies over them
    Ref<PlayerInfoListner> m_listnerPlayerInfo;
    Ref<MatchingLobbyEggsObject> m_eggs;  // the same, in an online match
    Ref<MenuCommonBackButton> m_buttonBack;
    Ref<MenuCommonStartButton> m_buttonStart;  // in all others
    std::optional<bool> m_isStartGray;
    Ref<CommonSprite> m_spVS;
    Ref<CommonButton> m_debugButtonStart;
};

}  // namespace game
