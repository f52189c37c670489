/*
 * Runs the waiting screen of a room with one of two views, eggs for online play and a school yard
 * otherwise, both driven through m_listnerPlayerInfo. Each frame UpdateSeats compares the seats in
 * the players' properties with the figures shown, as long as m_flgUpdate asks for it. Buttons and
 * views don't start or leave a game themselves but report through callbacks. Init must come before
 * the states, since the view and the back button are used without a test there.
 */
#include "game/match/lobby/MatchingViewer.h"

#include <array>

#include "engine/net/Realtime.h"
#include "game/core/Constants.h"
#include "game/core/Util.h"
#include "game/core/ViewArea.h"
#include "game/match/lobby/MatchingLobbyEggsObject.h"
#include "game/match/lobby/MatchingLobbyFriendBg.h"
#include "game/match/lobby/MatchingLobbyFriendObject.h"
#include "game/net/RPCManager.h"
#include "game/scene/MenuCommonBackButton.h"
#include "game/scene/MenuCommonStartButton.h"
#include "game/sound/SoundManager.h"
#include "game/ui/CommonButton.h"

namespace game {
namespace {

using Connect = RealtimeConnectManager;

// Seats are numbered from 1 in the players' properties and from 0 in the view, so property 3 is
// place 2.
constexpr int32_t SEATS = Constants::REALTIME_MATCHING_FRIEND_MAX;

constexpr Vec3 VS_POS_ONLINE{0, -15};
constexpr float VS_SCALE = 3.0f, VS_TURN = 11.0f, VS_TIME = 0.2f, VS_WAIT = 0.1f;
constexpr float GRAY_TIME = 0.3f;
constexpr float DEBUG_BUTTON_BOTTOM = 200.0f, DEBUG_BUTTON_SCALE = 0.6f;

int32_t SeatOf(const RealtimePlayerPtr& player) {
    // Zero means that the player has no seat yet.
    int32_t seat = 0;
    Connect::GetPlayerCustomProperties(player, Connect::PlayerCustomPropertyKey::PLAYER_STATE, seat);
    return seat;
}

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// Building

MatchingViewer* MatchingViewer::CreateObject(GameObject* parent, bool activeFlg) {
    return Util::CreateObject<MatchingViewer>(parent, "MatchingViewer", activeFlg);
}

void MatchingViewer::Init(Constants::GameMode gameMode) {
    m_gameMode = gameMode;
    m_panelMatchingViewer = Util::CreateObject<UIPanel>(&gameObject(), "Panel MatchingViewer");
    m_panelOnListner = Util::CreateObject<UIPanel>(&gameObject(), "Panel On Listner");
    for (const auto& panel : {m_panelMatchingViewer, m_panelOnListner})
        panel->gameObject().SetLayer(gameObject().Layer());
    m_spVS = CommonSprite::Create(m_panelOnListner->gameObject(), "UI", "vs");
    m_spVS->SetAlpha(0.0f);
    CreateButtons();
    if (gameMode == Constants::GameMode::ONLINE) {
        CreateEggs();
    } else {
        CreateSchoolYard();
    }
    // Begins with the view inactive and the buttons away. It has to come last, because SetState
    // needs the view and the back button.
    SetState(State::NONE, 0.5f);
}

void MatchingViewer::CreateButtons() {
    GameObject* parent = &m_panelOnListner->gameObject();
    m_buttonBack = CommonButtonBase::CreateObject<MenuCommonBackButton>(parent);
    m_buttonBack->Init();
    m_buttonBack->SetClickAction(Bind(this, [this] {
        m_buttonBack->Hide(ViewArea::ViewWidth());
        m_onLeave();
    }));
    // In other builds the button stays null, which is why its uses test for it.
    if constexpr (DEVELOPMENT) {
        m_debugButtonStart = CommonButtonBase::CreateObject<CommonButton>(parent);
        m_debugButtonStart->Init();
        m_debugButtonStart->SetText("DEB GameStart", 32, 0.0f, 0.0f);
        m_debugButtonStart->transform().SetLocalPosition(
            {0.0f, DEBUG_BUTTON_BOTTOM - static_cast<float>(ViewArea::ViewHeight() / 2)});
        m_debugButtonStart->transform().SetLocalScale(Scale(DEBUG_BUTTON_SCALE));
        m_debugButtonStart->SetClickAction(Bind(this, [this] { StartGame(true); }));
    }
}

void MatchingViewer::CreateEggs() {
    m_eggs = Util::CreateObject<MatchingLobbyEggsObject>(&m_panelMatchingViewer->gameObject(),
                                                         "MatchingLobbyEggsObject");
    // The eggs ask for the start themselves. There is no start button in this mode, so
    // m_buttonStart stays null.
    m_eggs->Init(Bind(this, [this] { StartGame(false); }));
    m_listnerPlayerInfo = m_eggs.get();
    m_spVS->transform().SetLocalPosition(VS_POS_ONLINE);
}

void MatchingViewer::CreateSchoolYard() {
    auto* yard = Util::CreateObject<MatchingLobbyFriendObject>(&m_panelMatchingViewer->gameObject(),
                                                               "MatchingLobbyFriendObject");
    yard->Init();
    yard->SetEntorPosition(MatchingLobbyFriendBg::SP_SCHOOL_POS);
    // The callback is looked up when the view calls, not now, so it may be set after Init.
    yard->m_onInfo = Bind(this, [this] { m_onInfo(); });
    m_listnerPlayerInfo = yard;

    m_buttonStart = CommonButtonBase::CreateObject<MenuCommonStartButton>(&m_panelOnListner->gameObject());
    m_buttonStart->Init();
    m_buttonStart->SetClickAction(Bind(this, [this] { StartGame(false); }));
}

Order MatchingViewer::SetDepth(Order depth) {
    return SetDepths(depth, m_listnerPlayerInfo, m_buttonBack, m_buttonStart, m_debugButtonStart, m_spVS);
}

// The figures stand between the two panels.
Order MatchingViewer::SetSortingOrder(Order sortingOrder) {
    // Each call begins at the order the last one returned, so the buttons and the VS sign end up
    // above the figures.
    Order next = m_listnerPlayerInfo->SetSortingOrder(m_panelMatchingViewer->SetOrder(sortingOrder));
    return m_panelOnListner->SetOrder(next);
}

void MatchingViewer::OnEnabled() { Realtime::instance().AddListener(*this); }
void MatchingViewer::OnDisabled() { Realtime::instance().RemoveListener(*this); }

// ---------------------------------------------------------------------------------------------------------
// States

void MatchingViewer::SetState(State state, float delay) {
    const bool isWaiting = state == State::WAIT_MATCHING;
    // Only a real change into waiting empties the seats; calling it again while waiting keeps the
    // figures. The test needs the old m_state and so stands before the assignment.
    if (isWaiting && m_state != state) m_listnerPlayerInfo->Clear();
    gameObject().SetActive(true);
    m_state = state;
    // INIT leaves the flag as it is, and UpdateSeats does nothing in that state anyway.
    if (state != State::INIT) m_flgUpdate = isWaiting;
    const int32_t width = ViewArea::ViewWidth();
    m_listnerPlayerInfo->SetActive(isWaiting);
    m_spVS->gameObject().SetActive(isWaiting);
    if (isWaiting || state == State::VIEW_BACK_ONLY) {
        m_buttonBack->Show(width, MenuCommonButton::DEFAULT_SHOW_TIME, delay);
    } else {
        m_buttonBack->Hide(width);
    }
    if (m_buttonStart && isWaiting) m_buttonStart->Show(width, MenuCommonButton::DEFAULT_SHOW_TIME, delay);
    if (m_buttonStart && !isWaiting) m_buttonStart->Hide(width);
    // Only the master gets this button; OnUpdateMasterClient brings it to a guest who takes over.
    if (m_debugButtonStart)
        m_debugButtonStart->gameObject().SetActive(isWaiting && Realtime::instance().IsMaster());
}

void MatchingViewer::SetHitEnable(bool enabled) {
    m_buttonBack->SetClickActionEnable(enabled);
    if (m_buttonStart) m_buttonStart->SetClickActionEnable(enabled);
    if (m_debugButtonStart) m_debugButtonStart->SetClickActionEnable(enabled);
    m_listnerPlayerInfo->SetHitEnable(enabled);
}

void MatchingViewer::OnUpdateMasterClient() {
    if (m_state != State::WAIT_MATCHING || !Realtime::instance().IsMaster()) return;
    // The seats may have settled long ago and the flag be off. Another pass is needed to tell the
    // eggs or the start button what the new master may do.
    m_flgUpdate = true;  // the start is now this phone's
    m_listnerPlayerInfo->OnUpdateMasterClient();
    if (m_debugButtonStart) m_debugButtonStart->gameObject().SetActive(true);
}

// ---------------------------------------------------------------------------------------------------------
// The start

void MatchingViewer::StartGame(bool debugFlg) {
    // Has the seats compared again in case the start is refused.
    m_flgUpdate = true;
    if (DEVELOPMENT && debugFlg) return m_onStart(StartGameResType::SUCCESS, true);
    // The master test comes first: a guest gets NONE_MASTER even when alone, a master alone gets
    // PLAYER_NUM_SHORT, and a master with one more player gets SUCCESS.
    m_onStart(!Realtime::instance().IsMaster()            ? StartGameResType::NONE_MASTER
              : Realtime::instance().Players().size() < 2 ? StartGameResType::PLAYER_NUM_SHORT
                                                          : StartGameResType::SUCCESS,
              false);
}

void MatchingViewer::SetStartFlg() {
    // From here UpdateSeats returns early, so players who come or go no longer change the figures.
    m_flgStart = true;
    if (m_eggs) m_eggs->HideTimer();
}

void MatchingViewer::SetStartButtonEmphasis(bool emphasis) {
    if (m_buttonStart) m_buttonStart->SetButtonEmphasis(emphasis);
}

void MatchingViewer::EntoryDummyUser(int32_t userId, std::string name, int32_t max) {
    // Takes the first free place below max: with 0 and 1 taken and max 4 it is 2. If all are
    // taken, nothing happens and the caller isn't told. The view is filled directly, so a later
    // pass of UpdateSeats clears the place if no player of the room has that seat.
    for (int32_t i = 0; i < max; ++i)
        if (!m_listnerPlayerInfo->IsEntory(i)) return m_listnerPlayerInfo->EntryUser(i, userId, name);
}

Routine MatchingViewer::StartViewVs() {
    Sound(SeType::GIRI2_CUTIN_GUILLOTIN);
    // The sign drops from three times its size to normal while it tilts and fades in. It is active
    // only in WAIT_MATCHING, so the call belongs there.
    m_spVS->transform().SetLocalScale(Scale(VS_SCALE));
    m_spVS->transform().SetLocalAngles({});
    MyTween::Add(&m_spVS->gameObject(), VS_TIME)
        ->Scale(Scale(1.0f), &MyTween::EaseBackOut)
        ->Rotate({0.0f, 0.0f, VS_TURN}, &MyTween::EaseSineOut)
        ->FadeUIWidget(1.0f, &MyTween::EaseBackOut);
    m_buttonBack->Hide(ViewArea::ViewWidth());
    if (m_buttonStart) m_buttonStart->Hide(ViewArea::ViewWidth());
    m_onHideInfo();
    // Half of the sign's 0.2 seconds: the caller goes on while it is still moving.
    co_await Seconds(VS_WAIT);
}

// ---------------------------------------------------------------------------------------------------------
// Seats

void MatchingViewer::OnFrame() { UpdateSeats(); }

void MatchingViewer::UpdateForce() {
    // Does the pass at once and not in the next frame. The early returns of UpdateSeats still
    // hold, and if one of them stops it the flag stays set for later frames.
    m_flgUpdate = true;
    UpdateSeats();
}

// Goes on until somebody's seat has changed while everybody had one: a seat may come later than its player.
void MatchingViewer::UpdateSeats() {
    if (m_state == State::INIT || !m_flgUpdate || m_flgStart) return;
    if (SeatOf(Realtime::instance().LocalPlayer()) == 0) return;  // the master hasn't given it yet

    std::array<RealtimePlayerPtr, SEATS> sitting;
    int32_t seated = 0;
    bool isSomebodyUnseated = false;
    for (const RealtimePlayerPtr& player : Realtime::instance().Players()) {
        const int32_t seat = SeatOf(player);
        if (seat == 0) isSomebodyUnseated = true;
        // A number outside the range gets no figure and isn't counted, but unlike 0 it doesn't
        // keep the updates going.
        if (seat < 1 || seat > SEATS) continue;
        RealtimePlayerPtr& place = sitting[static_cast<size_t>(seat - 1)];
        // If two players carry the same seat, the first in the list keeps it and the other is left
        // out of the count.
        if (place) continue;
        place = player;
        ++seated;
    }
    for (int32_t i = 0; i < SEATS; ++i) {
        const RealtimePlayerPtr& player = sitting[static_cast<size_t>(i)];
        const bool isTaken = m_listnerPlayerInfo->IsEntory(i);
        // A place needs work if its figure is missing or belongs to somebody else. In the second
        // case the newcomer is entered without a LeaveUser from here.
        if (player && !(isTaken && m_listnerPlayerInfo->Contains(i, Connect::GetPlayerUserId(player)))) {
            m_listnerPlayerInfo->EntryUser(i, Connect::GetPlayerUserId(player), player->nickname);
        } else if (!player && isTaken) {
            m_listnerPlayerInfo->LeaveUser(i);
        } else {
            continue;
        }
        // Reached only when a place has changed. If two sit down while a third still has 0, the
        // flag stays on; once he gets seat 3, that change finds nobody unseated and turns it off.
        // A pass without changes leaves it alone.
        m_flgUpdate = isSomebodyUnseated;
    }
    // Counts the players placed above, not all in the room, so one without a seat doesn't make up
    // the pair.
    if (m_eggs) m_eggs->CanStartGame(seated > 1);
    if (m_buttonStart) UpdateButtons(seated);
}

void MatchingViewer::UpdateButtons(int32_t seated) {
    const bool isMaster = Realtime::instance().IsMaster();
    const bool isGray = !isMaster || seated < 2;
    if (m_isStartGray != isGray) m_buttonStart->SetGray(isGray, GRAY_TIME);  // would start over every frame
    m_isStartGray = isGray;
    // A guest's button is only grey; its emphasis is left as it was.
    if (!isMaster) return;
    const RealtimeRoom* room = Realtime::instance().Room();
    // Stands out when the room is full: with maxPlayers 4 at the fourth seated player, and below
    // that it is plain again. Without a room the number of seats serves as the limit.
    m_buttonStart->SetButtonEmphasis(seated == (room ? room->maxPlayers : SEATS));
}

std::optional<MatchingViewer::SeatMap> MatchingViewer::GetIndexMapFromUserId() const {
    // Before Init there is no view. The caller then gets no map at all, which differs from an
    // empty one.
    if (!m_listnerPlayerInfo) return std::nullopt;
    return m_listnerPlayerInfo->GetIndexMapFromUserId();
}

void MatchingViewer::SetIndexMapFromUserId(const SeatMap& map) {
    if (m_listnerPlayerInfo) m_listnerPlayerInfo->SetIndexMapFromUserId(map);
}

int32_t MatchingViewer::GetIndexFromUserId(int32_t userId) const {
    // Without a view an empty map is asked, so the answer is the one for an unknown user.
    return GetIndexMapFromUserId().value_or(SeatMap()).Get(userId);
}

}  // namespace game
