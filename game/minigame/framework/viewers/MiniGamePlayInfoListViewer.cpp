/*
 * Keeps one row and one figure per player in two parallel lists, so that a place in the order of
 * turns finds both. Init builds the roots and the switch button, SetUserIds fills the lists, and
 * the state setters pass each turn's progress to row and figure alike. A drag on the player's own
 * figure goes out through the current MatchingLink under his place, and drags of others come back
 * through the listener methods to the figure at the sender's place. Showing and hiding only move
 * the row root in or out of the corner, so the component stays active and goes on listening while
 * hidden.
 */
#include "game/minigame/framework/viewers/MiniGamePlayInfoListViewer.h"

#include <algorithm>

#include "engine/net/Realtime.h"
#include "game/core/Constants.h"
#include "game/minigame/framework/viewers/PlayInfoRow.h"
#include "game/minigame/framework/viewers/Torimaki.h"
#include "game/minigame/framework/viewers/ViewerParts.h"
#include "game/net/RealtimeConnectManager.h"
#include "game/record/BattlePlayerSaveData.h"
#include "game/record/UserSaveData.h"

namespace game {
namespace {

constexpr int32_t BUTTON_TEXT_SIZE = 32;
constexpr float ROW_DELAY = 0.01f;

// Off where no room's settings allow it.
int32_t TeasingMode() {
    // Only password and friend matches have room settings to ask. A missing match, another mode or
    // a missing room gives the off index before any setting is read.
    const MatchingLink* match = MatchingLink::Current();
    if (!match || (match->GetGameMode() != Constants::GameMode::PASSWORD &&
                   match->GetGameMode() != Constants::GameMode::FRIEND))
        return Constants::GAME_SELECT_TORIMAKI_MODE_OFF_INDEX;
    const RealtimeRoom* room = Realtime::instance().Room();
    if (!room) return Constants::GAME_SELECT_TORIMAKI_MODE_OFF_INDEX;
    const auto settings = RealtimeConnectManager::GetRoomCustomPropertiesFriendRoomData(room->properties);
    constexpr int32_t MOST = std::size(Constants::GAME_SELECT_TORIMAKI_MODE_SCALE) - 1;
    // The index comes from the room's properties and is later used as a mode, so it is held within
    // the scale table. With 4 entries, 7 becomes 3 and -1 becomes 0. Unreadable settings give 0,
    // which SetUserIds takes as no teasing.
    return settings ? std::clamp(settings->m_torimakiIndex, 0, MOST) : 0;
}

}  // namespace

void MiniGamePlayInfoListViewer::Init() {
    m_panel = gameObject().AddComponent<UIPanel>();
    m_rootPlayerInfo = Util::CreateGameObject(&gameObject(), "Root PlayerInfo");
    m_rootTorimaki = Util::CreateGameObject(&gameObject(), "Root Torimaki");
    m_buttonViewSwitch = CommonButtonBase::CreateObject<CommonButton3>(m_rootPlayerInfo.get());
    m_buttonViewSwitch->Init();
    m_buttonViewSwitch->transform().SetLocalPosition(BUTTON_POS);
    m_buttonViewSwitch->transform().SetLocalScale(Scale(BUTTON_SCALE));
    m_buttonViewSwitch->SetClickAction(
        Bind(this, [this] { OnClickSwitch(!BattlePlayerSaveData::instance().GetShowTorimakiListFlg()); }));
    // Applies the remembered choice to the button's text. There are no rows yet, so nothing
    // slides, and the button must already exist.
    OnClickSwitch(BattlePlayerSaveData::instance().GetShowTorimakiListFlg());
    m_rootPlayerInfo->transform().SetLocalPosition(OutPos());
    m_isShow = false;
    // Comes last because Init runs on an inactive object: the component is enabled, and registers
    // as a listener, only once its parts are there.
    gameObject().SetActive(true);
}

// The safe area's upper left corner.
Vec3 MiniGamePlayInfoListViewer::InPos() const {
    return {-BaseSceneController::SafeAreaLeftWidth(0.0f), BaseSceneController::SafeAreaTopHeight(0.5f)};
}

// Can be called again for another set of players: the old objects are destroyed before the lists
// let go of them. The order of the ids becomes the order of turns.
void MiniGamePlayInfoListViewer::SetUserIds(const std::vector<int32_t>& userIds) {
    for (const auto& figure : m_torimakis) figure->gameObject().Destroy();
    for (const auto& row : m_playerInfos) row->gameObject().Destroy();
    m_torimakis.clear();
    m_playerInfos.clear();

    const int32_t teasing = TeasingMode(), ownId = UserSaveData::instance().m_id();
    for (int32_t userId : userIds) {
        // The row's place is the list's size before it is added: 0, 1, 2 and so on.
        const auto index = static_cast<int32_t>(m_playerInfos.size());
        auto* row = Util::CreateObject<PlayerInfo>(m_rootPlayerInfo.get(), std::string(PLAYER_INFO_OBJ_NAME));
        row->Init(userId);
        // Each row stands 100 below the one before: place 0 at y -160, place 2 at -360.
        row->transform().SetLocalPosition(INFO_BASE_POS -
                                          Vec3(0.0f, INOF_OFFSET_POS_Y * static_cast<float>(index)));
        Util::SetLayer(&row->gameObject(), gameObject().Layer());
        m_playerInfos.push_back(row);

        auto* figure = Util::CreateObject<Torimaki>(m_rootTorimaki.get(), "Torimaki");
        // Only the player's own figure can be picked up, and only where the teasing mode is above
        // 0. Every figure gets the mode itself.
        figure->Init(userId, row, teasing > 0 && userId == ownId, teasing);
        figure->m_onSendJammingStart = Bind(this, &MiniGamePlayInfoListViewer::OnSendJammingStart);
        figure->m_onSendJammingDrag = Bind(this, &MiniGamePlayInfoListViewer::OnSendJammingDrag);
        figure->m_onSendJammingRelease = Bind(this, &MiniGamePlayInfoListViewer::OnSendJammingRelease);
        // Takes the order stored by SetSortingOrder, so figures made after that call still land on
        // the right layer. SetSortingOrder updates those that exist already.
        figure->SetSortingOrder(m_sortingOrderPlayerInfo);
        m_torimakis.push_back(figure);
        // This place goes out with every drag message. If the player is not among the ids, the
        // former value stays.
        if (userId == ownId) m_playerIndex = index;
    }
}

Order MiniGamePlayInfoListViewer::SetSortingOrder(Order sortingOrder) {
    m_sortingOrderPlayerInfo = m_panel->SetOrder(sortingOrder);
    // All figures share one order, and the next free one is right above it.
    for (const auto& figure : m_torimakis) figure->SetSortingOrder(m_sortingOrderPlayerInfo);
    return m_sortingOrderPlayerInfo + 1;
}

Order MiniGamePlayInfoListViewer::SetDepth(Order depth) { return SetDepths(depth, m_playerInfos); }

// Both Show and Hide call this, so the rows follow the remembered switch even if it was changed
// elsewhere in the meantime.
void MiniGamePlayInfoListViewer::RefreshRows() {
    for (const auto& row : m_playerInfos)
        row->Refresh(BattlePlayerSaveData::instance().GetShowTorimakiListFlg());
}

void MiniGamePlayInfoListViewer::Show() {
    gameObject().SetActive(true);
    RefreshRows();
    for (const auto& figure : m_torimakis) figure->Show();
    m_rootPlayerInfo->transform().SetLocalPosition(InPos());
    m_isShow = true;
}

// The object stays active, as the figures may still have to react to messages while the list is
// out of sight.
void MiniGamePlayInfoListViewer::Hide() {
    RefreshRows();
    for (const auto& figure : m_torimakis) figure->Hide();
    m_rootPlayerInfo->transform().SetLocalPosition(OutPos());
    m_isShow = false;
}

bool MiniGamePlayInfoListViewer::Exists(int32_t index) const {
    return index >= 0 && index < static_cast<int32_t>(m_playerInfos.size());
}

void MiniGamePlayInfoListViewer::SetStatePlaying(int32_t index) {
    // A place outside the list is ignored, so callers need not check how many players there are.
    // One check serves both lists, since SetUserIds always fills them together.
    if (!Exists(index)) return;
    m_playerInfos[index]->SetStatePlaying();
    m_torimakis[index]->SetStatePlaying();
    // Remembers whether it is now the player's own turn. It holds until the next valid call of
    // this method, so a result does not clear it.
    m_isPlayer = m_playerInfos[index]->m_userId() == UserSaveData::instance().m_id();
}
void MiniGamePlayInfoListViewer::SetStateResult(int32_t index, Constants::GameResusltType resultType) {
    if (!Exists(index)) return;
    m_playerInfos[index]->SetStateResult(resultType);
    m_torimakis[index]->SetStateResult(resultType);
}
void MiniGamePlayInfoListViewer::SetStateDontPlaying(int32_t index) {
    if (!Exists(index)) return;
    m_playerInfos[index]->SetStateDontPlaying();
    m_torimakis[index]->SetStateDontPlaying();
}

void MiniGamePlayInfoListViewer::OnClickSwitch(bool show) {
    BattlePlayerSaveData::instance().SetShowTorimakiListFlg(show, true);
    m_buttonViewSwitch->SetText(show ? BUTTON_HIDE_TEXT : BUTTON_SHOW_TEXT, BUTTON_TEXT_SIZE, 0.0f, 0.0f);
    float delay = 0.0f;
    for (const auto& row : m_playerInfos) {
        // The rows start one after another, 0.01 seconds apart: 0, 0.01, 0.02.
        row->Slide(show, delay);
        delay += ROW_DELAY;
    }
}

void MiniGamePlayInfoListViewer::OnEnabled() {
    if (MatchingLink* match = MatchingLink::Current()) match->EntoryJammingListner(this);
}
void MiniGamePlayInfoListViewer::OnFrame() {
    // A frame may come before Init has made the root.
    if (!m_rootPlayerInfo) return;
    const Vec3 pos = m_isShow ? InPos() : OutPos();
    // Writes the position only when the corner has really moved, as after a change of the window's
    // shape, and leaves the transform alone on all other frames.
    if (m_rootPlayerInfo->transform().LocalPosition() != pos)
        m_rootPlayerInfo->transform().SetLocalPosition(pos);
}
void MiniGamePlayInfoListViewer::OnDisabled() {
    // Undoes the registration from OnEnabled, so that no messages reach a disabled component.
    if (MatchingLink* match = MatchingLink::Current()) match->RemoveJammingListner(this);
}

void MiniGamePlayInfoListViewer::OnSendJammingStart(Vec3 pos) {
    if (MatchingLink* match = MatchingLink::Current()) match->SendJammingDragStart(m_playerIndex, pos);
}
void MiniGamePlayInfoListViewer::OnSendJammingDrag(Vec3 pos) {
    if (MatchingLink* match = MatchingLink::Current()) match->SendJammingUpdateDrag(m_playerIndex, pos);
}
void MiniGamePlayInfoListViewer::OnSendJammingRelease(Vec3 pos) {
    if (MatchingLink* match = MatchingLink::Current()) match->SendJammingDragRelease(m_playerIndex, pos);
}

MiniGamePlayInfoListViewer::Torimaki* MiniGamePlayInfoListViewer::FindTeaser(int32_t playerIndex) const {
    // A message counts if the list is on show or if it is the player's own turn, when the list is
    // hidden but the others may tease him. The place comes from another device, so it is checked
    // before it is used.
    return Exists(playerIndex) && (m_isShow || m_isPlayer) ? m_torimakis[playerIndex].get() : nullptr;
}
void MiniGamePlayInfoListViewer::ReceiveJammingStart(int32_t playerIndex, Vec3 pos) {
    if (Torimaki* figure = FindTeaser(playerIndex)) figure->ReceiveJammingStart(pos);
}
void MiniGamePlayInfoListViewer::ReceiveJammingDrag(int32_t playerIndex, Vec3 pos) {
    if (Torimaki* figure = FindTeaser(playerIndex)) figure->ReceiveJammingDrag(pos);
}
void MiniGamePlayInfoListViewer::ReceiveJammingRelease(int32_t playerIndex, Vec3 pos) {
    if (Torimaki* figure = FindTeaser(playerIndex)) figure->ReceiveJammingRelease(pos);
}

}  // namespace game
