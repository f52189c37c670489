/*
 * Builds the setup pages and the two buttons, slides pages in and out, and passes questions and
 * settings on to the page that knows the answer. Init has to run before anything else, since
 * nearly all methods reach into the pages. Taps on OK, back, search and create go through Run,
 * which lets them pass while m_hitEnable is true; SetHitEnable sets that flag together with the
 * pages and buttons. The choices themselves are kept by the pages, not here.
 */
#include "game/match/rooms/MathingFriendSettingRoomMonitor.h"

#include "game/core/Constants.h"
#include "game/match/MatchingBaseController.h"
#include "game/match/rooms/ConfirmRoomSettingViewer.h"
#include "game/match/rooms/InputPassViewer.h"
#include "game/match/rooms/SelectFriendViewer.h"
#include "game/match/rooms/SelectMiniGameViewer.h"
#include "game/match/rooms/SelectModeViewer.h"
#include "game/match/rooms/SelectRoomViewer.h"
#include "game/scene/MenuCommonBackButton.h"
#include "game/scene/MenuCommonOkButton.h"

namespace game {
namespace {

constexpr int32_t FRAME_HEIGHT = 334;  // what the view is higher than the monitor's window

int32_t ViewWidth() { return BaseSceneController::ViewWidth(); }

}  // namespace

// --- Building ---

void MathingFriendSettingRoomMonitor::Init(bool isAmongFriends) {
    UISceneFrameMonitor::Init();
    Util::SetLayer(&gameObject(), gameObject().Layer());
    // A view 1136 high leaves 802 for the monitor. The pages get the same figure and place their
    // titles and hints by it.
    const int32_t height = BaseSceneController::ViewHeight() - FRAME_HEIGHT;
    const int32_t addHeight = BaseSceneController::AddedHeight();
    SetMonitorHeight(height);

    // Page is deduced from the Ref that is passed in, so the member's declared type decides which
    // class is made. The remaining arguments go to that page's own Init.
    auto create = [this]<class Page>(Ref<Page>& page, std::string name, auto... arguments) {
        page = Util::CreateObject<Page>(&m_panelOnSpace->gameObject(), std::move(name), false);
        page->Init(std::move(arguments)...);
    };
    create(m_inputPasswordViewer, "Password Input",
           Bind(this, &MathingFriendSettingRoomMonitor::OnActionSearchPassword));
    // The last callback looks up m_onEnterRoom when it is called, not now, so the scene can set or
    // replace it after Init.
    create(m_selectRoomViewer, "RoomSelect", height, addHeight,
           Bind(this, &MathingFriendSettingRoomMonitor::OnActionCreateRoom),
           Bind(this, [this](std::string room, const FriendRoomData& data) { m_onEnterRoom(room, data); }));
    create(m_selectModeViewer, "RoomSetting", height);
    // Without friends this Ref stays null. Methods that call the friend page directly have to
    // check it first, as those below do.
    if (isAmongFriends) create(m_selectFriendViewer, "FriendSelect", height, addHeight);
    create(m_selectMinigameViewer, "MiniGameSelect", height, addHeight);
    create(m_confirmRoomSettingViewer, "ConfirmRoomSetting", height, addHeight);

    auto createButton = [this]<class Button>(Ref<Button>& button, std::string name, Action<> onClick) {
        // Buttons hang on the frame panel and not on the panel of the pages, so a sliding page
        // doesn't carry them along.
        button = Util::CreateObject<Button>(&m_panelFrame->gameObject(), std::move(name));
        button->Init();
        // Both start hidden and wait for ShowButtonOk or ShowButtonBack.
        button->Hide(ViewWidth());
        button->SetClickAction(std::move(onClick));
    };
    createButton(m_buttonOk, "Button Ok", Bind(this, &MathingFriendSettingRoomMonitor::OnActionOk));
    createButton(m_buttonBack, "Button Back", Bind(this, &MathingFriendSettingRoomMonitor::OnActionBack));
}

// The frame comes first, then the pages, and the buttons last, which puts them above whatever page
// is shown.
Order MathingFriendSettingRoomMonitor::SetDepth(Order depth) {
    return SetDepths(UISceneFrameMonitor::SetDepth(depth), m_inputPasswordViewer, m_selectRoomViewer,
                     m_selectModeViewer, m_selectFriendViewer, m_selectMinigameViewer,
                     m_confirmRoomSettingViewer, m_buttonBack, m_buttonOk);
}

// The order is handed from page to page, each returning where the next begins: the mini-game page
// given 5 returns 6 for the confirmation. The password and mode pages take no part.
Order MathingFriendSettingRoomMonitor::SetSortingOrder(Order sortingOrder) {
    Order order = UISceneFrameMonitor::SetSortingOrder(sortingOrder);
    order = m_selectRoomViewer->SetSortingOrder(order);
    if (m_selectFriendViewer) order = m_selectFriendViewer->SetSortingOrder(order);
    order = m_selectMinigameViewer->SetSortingOrder(order);
    return m_confirmRoomSettingViewer->SetSortingOrder(order);
}

// --- Pages ---

void MathingFriendSettingRoomMonitor::Show(Component* page, float time) {
    GameObject& object = page->gameObject();
    object.SetActive(true);
    // Drops a slide that is still running. A Hide not yet finished would go on pulling the page
    // away and switch it off at its end, although it has just been shown again.
    Util::ClearMyTween(&object);
    if (time > 0.0f) {
        // Pages enter from the right and Hide sends them out to the left. With a view 640 wide,
        // the new page goes from 640 to 0 while the old one goes from 0 to -640.
        page->transform().SetLocalPosition({static_cast<float>(ViewWidth()), 0.0f});
        MyTween::Move(&object, {}, time);
    } else {
        page->transform().SetLocalPosition({});
        // Reaches all pages and both buttons, not just this page.
        SetHitEnable(true);
    }
}

void MathingFriendSettingRoomMonitor::Hide(Component* page, float time) {
    GameObject& object = page->gameObject();
    const Vec3 outside{-static_cast<float>(ViewWidth()), 0.0f};
    Util::ClearMyTween(&object);
    if (time > 0.0f) {
        // The page has to stay active while it slides, or it would vanish at once; it is switched
        // off when the move is done.
        MyTween::Move(&object, outside, time)->OnFinish =
            Bind(page, [page] { page->gameObject().SetActive(false); });
    } else {
        page->transform().SetLocalPosition(outside);
        object.SetActive(false);
    }
}

void MathingFriendSettingRoomMonitor::ShowInputPassword(float time) {
    Show(m_inputPasswordViewer.get(), time);
}
void MathingFriendSettingRoomMonitor::HideInputPassword(float time) {
    Hide(m_inputPasswordViewer.get(), time);
}
void MathingFriendSettingRoomMonitor::ShowSelectRoom(float time) {
    Show(m_selectRoomViewer.get(), time);
    m_selectRoomViewer->ResetPositionWithScroll();
}
void MathingFriendSettingRoomMonitor::HideSelectRoom(float time) { Hide(m_selectRoomViewer.get(), time); }
void MathingFriendSettingRoomMonitor::ShowSelectMode(float time) { Show(m_selectModeViewer.get(), time); }
void MathingFriendSettingRoomMonitor::HideSelectMode(float time) { Hide(m_selectModeViewer.get(), time); }
void MathingFriendSettingRoomMonitor::ShowSelectFriend(float time) {
    // Without a friend page this does nothing, so the caller needn't know which kind of room it
    // is.
    if (!m_selectFriendViewer) return;
    Show(m_selectFriendViewer.get(), time);
    m_selectFriendViewer->ResetPositionWithScroll();
}
void MathingFriendSettingRoomMonitor::HideSelectFriend(float time) {
    if (m_selectFriendViewer) Hide(m_selectFriendViewer.get(), time);
}
void MathingFriendSettingRoomMonitor::ShowSelectMiniGame(float time) {
    Show(m_selectMinigameViewer.get(), time);
    m_selectMinigameViewer->ResetPositionWithScroll();
}
void MathingFriendSettingRoomMonitor::HideSelectMiniGame(float time) {
    Hide(m_selectMinigameViewer.get(), time);
}
void MathingFriendSettingRoomMonitor::ShowConfirmRoomSetting(float time) {
    Show(m_confirmRoomSettingViewer.get(), time);
    m_confirmRoomSettingViewer->ResetPositionWithScroll();
}
void MathingFriendSettingRoomMonitor::HideConfirmRoomSetting(float time) {
    Hide(m_confirmRoomSettingViewer.get(), time);
}

void MathingFriendSettingRoomMonitor::ShowButtonOk() {
    m_buttonOk->Show(ViewWidth(), MenuCommonButton::DEFAULT_SHOW_TIME, 0.0f);
}
void MathingFriendSettingRoomMonitor::HideButtonOk() { m_buttonOk->Hide(ViewWidth()); }
void MathingFriendSettingRoomMonitor::ShowButtonBack() {
    m_buttonBack->Show(ViewWidth(), MenuCommonButton::DEFAULT_SHOW_TIME, 0.0f);
}
void MathingFriendSettingRoomMonitor::HideButtonBack() { m_buttonBack->Hide(ViewWidth()); }

// Hidden pages are switched too, so a page shown later is already in the current state.
void MathingFriendSettingRoomMonitor::SetHitEnable(bool enabled) {
    m_hitEnable = enabled;
    m_buttonBack->SetClickActionEnable(enabled);
    m_buttonOk->SetClickActionEnable(enabled);
    m_inputPasswordViewer->SetHitEnable(enabled);
    m_selectRoomViewer->SetHitEnable(enabled);
    m_selectModeViewer->SetHitEnable(enabled);
    if (m_selectFriendViewer) m_selectFriendViewer->SetHitEnable(enabled);
    m_selectMinigameViewer->SetHitEnable(enabled);
    m_confirmRoomSettingViewer->SetHitEnable(enabled);
}

void MathingFriendSettingRoomMonitor::Run(Action<> action) {
    // A tap that is turned away here is lost, not kept until taps are on again.
    if (m_hitEnable) action();
}

// --- What the player has chosen ---

std::string MathingFriendSettingRoomMonitor::GetInputPassword() const {
    return m_inputPasswordViewer->GetInputPassword();
}
void MathingFriendSettingRoomMonitor::UpdateRoomList() { m_selectRoomViewer->UpdateRoomList(); }
int32_t MathingFriendSettingRoomMonitor::GetRoundSelectIndex() const {
    return m_selectModeViewer->GetRoundSelectIndex();
}
Constants::GameSelectType MathingFriendSettingRoomMonitor::GetGameSelectType() const {
    return m_selectModeViewer->GetGameSelectType();
}
int32_t MathingFriendSettingRoomMonitor::GetSelectJoinMaxNum() const {
    return m_selectModeViewer->GetSelectJoinMaxNum();
}
int32_t MathingFriendSettingRoomMonitor::GetSelectTorimakiIndex() const {
    return m_selectModeViewer->GetSelectTorimakiIndex();
}
void MathingFriendSettingRoomMonitor::SaveSelectModeData() { m_selectModeViewer->SaveSelectModeData(); }
// Takes effect on the page's counter at once. Games already chosen stay chosen, even if they are
// now more than the count.
void MathingFriendSettingRoomMonitor::SetSelectMaxMiniGame(int32_t count) {
    m_selectMinigameViewer->SetSelectMax(count);
}
std::vector<int32_t> MathingFriendSettingRoomMonitor::GetSelectMiniGameList() const {
    return m_selectMinigameViewer->GetSelectMiniGameList();
}
int32_t MathingFriendSettingRoomMonitor::GetSelectNumMiniGame() const {
    return m_selectMinigameViewer->GetSelectNum();
}
void MathingFriendSettingRoomMonitor::UnSelectAllMiniGame() { m_selectMinigameViewer->UnSelectAll(); }
// Choosing alone stores nothing; the selection is written when this is called.
void MathingFriendSettingRoomMonitor::SaveSelectMiniGameList() {
    m_selectMinigameViewer->SaveSelectMiniGame();
}
std::vector<int32_t> MathingFriendSettingRoomMonitor::GetSelectFriendUserIdList() const {
    // Having no friend page gives the same empty list as having chosen nobody.
    return m_selectFriendViewer ? m_selectFriendViewer->GetSelectList() : std::vector<int32_t>();
}

// --- The confirmation ---

void MathingFriendSettingRoomMonitor::SetRoomData(const FriendRoomData& data, MsgType type) {
    m_confirmRoomSettingViewer->SetRoomData(data, type);
}
FriendRoomData MathingFriendSettingRoomMonitor::GetRoomData() const {
    return m_confirmRoomSettingViewer->GetRoomData();
}
void MathingFriendSettingRoomMonitor::SetConfirmMessageType(MsgType type) {
    m_confirmRoomSettingViewer->SetMessageType(type);
}
int32_t MathingFriendSettingRoomMonitor::GetRoomSettingRoundIndex() const {
    return m_confirmRoomSettingViewer->GetRoomSettingRoundIndex();
}

}  // namespace game
