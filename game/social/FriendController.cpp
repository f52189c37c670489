/*
 * Runs the friend screen as coroutines that lock the pages, talk to the server or the player, and
 * unlock the pages at the end. OnAwake builds the screen locked; View then loads the data, brings
 * up open requests and hands over control. A flow that waits for a dialog shares m_choice with the
 * dialog's callbacks: they write it, and the flow polls until it is no longer NONE. Replies reach
 * the pages through the singleton managers, from which UpdatePages rebuilds both walls.
 */
#include "game/social/FriendController.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "game/core/ConstantsType.h"
#include "game/record/BattlePlayerSaveData.h"
#include "game/record/UserSaveData.h"
#include "game/social/FriendHoldList.h"
#include "game/social/FriendRequest.h"
#include "game/social/FriendSelfUserDialog.h"
#include "game/social/FriendTargeteUserDialog.h"
#include "game/social/TitleMonitor.h"
#include "game/sound/SoundManager.h"

namespace game {
namespace {

using FriendState = ConstantsType::FriendState;
using ConnectType = ConnectWebRequestObject::ConnectType;

// Seconds for one half of a page change; ShowPage waits for it twice, so the whole change takes
// 0.6 seconds.
constexpr float PAGE_TIME = 0.3f;

}  // namespace

class FriendController::FriendMonitor : public TitleMonitor {
protected:
    // The title is static, so the reference stays valid after the call.
    const Title& GetTitle() const override {
        static constexpr Title TITLE{"friend", {}, 1.0f, 150};
        return TITLE;
    }
};

// --- Building ---

void FriendController::OnAwake() {
    const int32_t addHeight = CreateScreen();
    m_monitor = CreateMonitor<FriendMonitor>(addHeight + UISceneFrameMonitor::DEFAULT_MONITOR_HEIGHT);
    CreatePages(addHeight);
    CreateDialogs();
    // Must follow the building steps, since it reaches into the monitor, both pages and the three
    // dialogs.
    SetDepthAndOrder();
    // Touch stays off until View has filled the pages and gone through the open requests.
    SetHitEnable(false);
    StartRoutine(View());
}

void FriendController::CreatePages(int32_t addHeight) {
    GameObject* panel = &m_monitor->PanelOnSpace()->gameObject();
    const Order depth = m_panelDefault->SortingOrder() + 1;
    // Turns a routine without parameters into a click action. The method is called at each tap, so
    // each tap gets a fresh routine.
    auto start = [this](auto method) {
        return Bind(this, [this, method] { StartRoutine((this->*method)()); });
    };
    // Both pages share this handler. The routine takes the player by value and so holds him in its
    // own frame while it is suspended.
    auto onClickUser = Bind(this, [this](User user) { StartRoutine(OnClickFriendPlayer(std::move(user))); });

    m_dialogFriendBlock =
        Util::CreateObject<FriendOtherInfoScrollDialog::FriendBlockDialog>(panel, "Dialog Friend");
    m_dialogFriendBlock->Init(depth, addHeight);
    m_dialogFriendBlock->m_onClickUser = onClickUser;
    m_dialogFriendBlock->m_onInvite = start(&FriendController::ShowInviteDialog);
    m_dialogFriendBlock->m_onClickSelf = start(&FriendController::OnClickSelf);
    m_dialogFriendBlock->m_onSearch = Bind(this, [this] { StartRoutine(ShowPage(true)); });

    m_dialogSearch =
        Util::CreateObject<FriendOtherInfoScrollDialog::SearchDialog>(panel, "Dialog Search", false);
    m_dialogSearch->Init(depth, addHeight);
    m_dialogSearch->m_onClickUser = onClickUser;
    m_dialogSearch->m_onSearch =
        Bind(this, [this](std::string code) { StartRoutine(ConnectSearch(std::move(code))); });

    // One button serves both pages, and the active flag of the search page tells which one is up.
    // From the search it slides back to the friends; from there it leaves the screen, so the lock
    // is not lifted again.
    m_buttonBack->SetClickAction(Bind(this, [this] {
        if (m_dialogSearch->gameObject().ActiveSelf()) {
            StartRoutine(ShowPage(false));
        } else {
            SetHitEnable(false);
            LeaveForMenu();
        }
    }));
}

void FriendController::CreateDialogs() {
    // These callbacks just note the choice. The routine that opened the dialog sees it at its next
    // poll and carries on from there.
    auto choose = [this](Choice choice) { return Bind(this, [this, choice] { Choose(choice); }); };
    m_dialogInvite = CreateDialog<InviteDialog::FriendInviteDialog>("Dialog Invite");
    m_dialogInvite->Init({}, choose(Choice::CLOSE));
    m_dialogTargetUserInfo = CreateDialog<FriendTargeteUserDialog>("DialogTargetUserInfo");
    m_dialogTargetUserInfo->Init();
    // REQUEST alone does not say what to send, so the type is stored first; ShowCard reads
    // m_request once its wait is over.
    m_dialogTargetUserInfo->m_onAction = Bind(this, [this](ConnectType type) {
        m_request = type;
        Choose(Choice::REQUEST);
    });
    m_dialogTargetUserInfo->m_onDelete = choose(Choice::DELETE_);
    m_dialogTargetUserInfo->m_onHold = choose(Choice::HOLD);
    m_dialogTargetUserInfo->m_onClose = choose(Choice::CLOSE);
    m_dialogSelfUserInfo = CreateDialog<FriendSelfUserDialog>("DialogSelfUserInfo");
    m_dialogSelfUserInfo->Init();
    m_dialogSelfUserInfo->m_onClose = choose(Choice::CLOSE);
}

// Depths and sorting orders are two separate stackings, and each call passes on the value at which
// the next one starts. The pages and the monitor are counted from the default panel, the two
// player dialogs from the system panel.
void FriendController::SetDepthAndOrder() {
    Order depth = SetDepths(0, m_commonBg, m_monitor, m_dialogFriendBlock, m_dialogSearch);
    SetDepths(SetSystemDepth(depth), m_dialogInvite, m_dialogTargetUserInfo, m_dialogSelfUserInfo);

    Order order = m_monitor->SetSortingOrderSpace(m_panelDefault->SortingOrder() + 1);
    order = m_monitor->SetSortingOrderOnSpace(order);
    order = m_dialogFriendBlock->SetSortingOrder(order);
    order = m_dialogSearch->SetSortingOrder(order);
    // The frame takes the order after both pages, so that the walls lie beneath it.
    m_monitor->SetSortingOrderFrame(order);
    order = m_dialogTargetUserInfo->SetSortingOrder(m_panelSystem->SortingOrder() + 1);
    m_dialogSelfUserInfo->SetSortingOrder(order);
}

// Switches the hidden page along with the visible one, so callers need not know which is up.
void FriendController::SetHitEnable(bool enable) {
    m_buttonBack->SetClickActionEnable(enable);
    m_dialogFriendBlock->SetHitEnable(enable);
    m_dialogSearch->SetHitEnable(enable);
}

// --- Entry ---

Routine FriendController::View() {
    // The friend list has to come first, because everything after it reads that list. If it fails,
    // the screen is still shown to carry the message, and the routine leaves without ever
    // unlocking the pages.
    co_await m_dialogs->Send(ConnectType::FRIEND_GET_LIST, {}, false);
    if (m_dialogs->HasFailed()) {
        co_await ShowScreen();
        m_dialogs->Dim();
        co_await m_dialogs->Tell(GetErrorMsg(m_dialogs->Code(), ""));
        LeaveForMenu();
        co_return;
    }
    // Needs the fresh list, and must run before CheckApplied, which passes over whoever is still
    // held.
    FriendHoldList::instance().ForgetAnswered();
    // The result is not checked: without these profiles the search page has fewer boxes, but the
    // entry goes on.
    co_await FetchRecentPlayers();
    UpdatePages();
    co_await ShowScreen();
    co_await CheckApplied();
    SetHitEnable(true);
    ShowBackButton(0.2f);
}

// Whoever has no profile is left out later.
Routine FriendController::FetchRecentPlayers() {
    std::vector<std::string> ids;
    for (const auto& recent : BattlePlayerSaveData::instance().GetMostBattlePlayerIdDataList())
        ids.push_back(ToText(recent.m_id));
    // With no opponents there is nobody to ask for, so no request is sent.
    if (ids.empty()) co_return;
    // The last entry goes first, as on the search page: ids 3, 8, 5 are sent as "5,8,3".
    std::ranges::reverse(ids);
    co_await m_dialogs->Send(ConnectType::GET_USER, {{"targetid", Join(ids, ",")}, {"svflg", 1}}, false);
}

void FriendController::UpdatePages() {
    m_dialogFriendBlock->UpdateUserData();
    m_dialogSearch->UpdateUserData();
}

// Collects the players before the first card opens. Answers given on the cards change the friend
// data, so the list must not be walked across the waits.
Routine FriendController::CheckApplied() {
    std::vector<User> users;
    for (const auto& entry : FriendDataManager::instance().GetFriendDataListApplied())
        if (!FriendHoldList::instance().IsFriendHold(entry->m_id))
            users.push_back(ViewFriendData::Create(entry.get()));
    if (users.empty()) co_return;
    co_await Seconds(0.4f);
    m_dialogs->Dim();
    // The screen stays dimmed for the whole run; the pause comes between cards, not before the
    // first.
    for (size_t i = 0; i < users.size(); ++i) {
        if (i > 0) co_await Seconds(SceneDialogs::TIME);
        co_await ShowCard(users[i], "");
    }
    m_dialogs->Dim(0.0f);
}

// --- The pages ---

Routine FriendController::ShowPage(bool search) {
    SetHitEnable(false);
    m_buttonBack->Hide(width());
    Ref<FriendOtherInfoScrollDialog> leaving = m_dialogFriendBlock.get(), coming = m_dialogSearch.get();
    if (!search) std::swap(leaving, coming);
    // The side from which the new page comes; the old one leaves by the opposite side. With a
    // width of 640, the search enters from 640 while the friends go to -640, and the way back is
    // mirrored.
    const Vec3 side{static_cast<float>(search ? width() : -width()), 0.0f};

    MyTween::Move(&leaving->gameObject(), side * -1.0f, PAGE_TIME);
    co_await Seconds(PAGE_TIME);
    // Switched off once it is out of view. The back button reads this flag to tell the pages
    // apart.
    leaving->gameObject().SetActive(false);

    coming->transform().SetLocalPosition(side);
    coming->gameObject().SetActive(true);
    coming->UpdateUserData();
    coming->PanelScroll()->SetAlpha(0.7f);
    MyTween::Move(&coming->gameObject(), {}, PAGE_TIME);
    co_await Seconds(PAGE_TIME);
    // The wait and the tween need not end on the same frame, so the rest of the tween is dropped
    // and the page put exactly at zero.
    Util::ClearMyTween(&coming->gameObject());
    coming->transform().SetLocalPosition({});
    coming->PanelScroll()->SetAlpha(1.0f);
    SetHitEnable(true);
    ShowBackButton(0.0f);
}

Routine FriendController::OnClickFriendPlayer(User user) {
    SetHitEnable(false);
    m_dialogs->Dim();
    // No number was typed here, so there is none to name in an error message.
    co_await ShowCard(user, "");
    m_dialogs->Dim(0.0f);
    SetHitEnable(true);
}

Routine FriendController::OnClickSelf() {
    SetHitEnable(false);
    m_dialogs->Dim();
    // Reset before the dialog opens: a CLOSE left from an earlier one would end the wait at once.
    m_choice = Choice::NONE;
    m_dialogSelfUserInfo->SetUserData();
    m_dialogSelfUserInfo->Show();
    co_await Until([this] { return m_choice != Choice::NONE; });
    m_dialogSelfUserInfo->Hide();
    m_dialogs->Dim(0.0f);
    SetHitEnable(true);
}

Routine FriendController::ShowInviteDialog() {
    SetHitEnable(false);
    m_dialogs->Dim();
    m_choice = Choice::NONE;
    m_dialogInvite->Show();
    co_await Until([this] { return m_choice != Choice::NONE; });
    m_dialogInvite->Hide();
    m_dialogs->Dim(0.0f);
    SetHitEnable(true);
}

// Cheap checks come before the request. Every branch runs on to the shared end, which lifts the
// dimming and the lock, so no branch may return early.
Routine FriendController::ConnectSearch(std::string friendCode) {
    SetHitEnable(false);
    m_dialogs->Dim();
    std::string own = UserSaveData::instance().m_friendCodeStr();
    // Spaces are dropped so that a stored "12 34" matches a typed "1234".
    std::erase(own, ' ');
    if (friendCode.empty()) {
        co_await m_dialogs->Tell("IDを入力してください");
    } else if (friendCode == own) {
        co_await m_dialogs->Tell("他のIDを入力してください");
    } else if (friendCode.size() < UserDataManager::FRIEND_CODE_LENGTH || !ParseInt(friendCode)) {
        co_await m_dialogs->Tell("入力に誤りがあります\nご確認ください");
    } else {
        UserDataManager& profiles = UserDataManager::instance();
        // Cleared before the request, so that a reply without a player cannot pass off the result
        // of an earlier search as its own.
        profiles.m_lastConnectParseUserData = nullptr;
        co_await m_dialogs->Send(ConnectType::SEARCH_USER, {{"fcode", friendCode}});
        if (m_dialogs->HasFailed()) {
            co_await m_dialogs->Tell(GetErrorMsg(m_dialogs->Code(), friendCode));
        } else if (User user = ViewFriendData::Create(profiles.m_lastConnectParseUserData.get())) {
            // The reply does not know of requests put off here, so an APPLIED one is turned into
            // HOLD before the card shows it.
            FriendHoldList::instance().Mark(*user);
            co_await ShowCard(user, friendCode);
        } else {
            // The request itself went through, but no player came of it.
            co_await m_dialogs->Tell("エラーが発生しました。");
        }
    }
    m_dialogs->Dim(0.0f);
    SetHitEnable(true);
}

// --- A card, and what comes of it ---

Routine FriendController::ShowCard(User user, std::string friendCode) {
    // Comes before SetViewData, so that the card opens with whatever profile could be had.
    co_await CompleteProfile(user);
    m_dialogTargetUserInfo->SetViewData(user);
    m_dialogTargetUserInfo->Show();
    // Repeats only when a deletion is refused: DELETE_ then "no" resets the choice and waits again
    // with the card still open. Other choices break out before the question, and "yes" leaves with
    // DELETE_ still in m_choice.
    do {
        m_choice = Choice::NONE;
        co_await Until([this] { return m_choice != Choice::NONE; });
        if (m_choice != Choice::DELETE_) break;
        // The card's buttons are off during the question, so that a tap beneath it cannot replace
        // the choice.
        m_dialogTargetUserInfo->SetClickActionEnableAll(false);
        co_await m_dialogs->Ask("削除しますがよろしいですか。");
        m_dialogTargetUserInfo->SetClickActionEnableAll(true);
        // Set even on a refusal; a later REQUEST overwrites it.
        m_request = ConnectType::FRIEND_CANCEL;
    } while (!m_dialogs->HasAccepted());
    m_dialogTargetUserInfo->Hide();
    if (m_choice == Choice::CLOSE) co_return;
    if (m_choice == Choice::HOLD) {
        co_await Hold(user);
    } else {
        // Reached by REQUEST and by a confirmed DELETE_, which differ just in m_request.
        co_await ConnectFriend(m_request, user, friendCode);
    }
}

// Tries the player's own data, then the stored profiles, then the server. If no profile is found,
// the player stays as he was and the caller goes on. What is filled in shows in the caller's
// object too, as both refer to the same one.
Routine FriendController::CompleteProfile(User user) {
    if (user->IsSetProfileId()) co_return;
    UserDataManager& profiles = UserDataManager::instance();
    if (!profiles.GetUserDataOther(user->m_id))
        co_await m_dialogs->Send(ConnectType::GET_USER, {{"targetid", user->m_id}, {"svflg", 1}});
    if (const auto profile = profiles.GetUserDataOther(user->m_id)) user->SetData(*profile);
    FriendHoldList::instance().Mark(*user);
}

Routine FriendController::ConnectFriend(ConnectType type, User user, std::string friendCode) {
    // Taken before the request, because the sound and the message depend on what has changed
    // since.
    const FriendRequest::Relation before{user->m_friendStatus, user->m_friendBlock};
    co_await m_dialogs->Send(type, {{"targetid", user->m_id}});
    // A failure ends here, with the friend data and the pages as they were.
    if (m_dialogs->HasFailed()) {
        co_await m_dialogs->Tell(GetErrorMsg(m_dialogs->Code(), friendCode));
        co_return;
    }
    const FriendRequest::Relation now = FriendRequest::TakeOutcome(type, before, user->m_id);
    FriendHoldList::instance().ForgetAnswered();
    // The search page hides blocked players through a set of its own. It must be changed before
    // UpdatePages, whose filter reads it.
    if (type == ConnectType::BLOCK || type == ConnectType::BLOCK_REMOVE)
        m_dialogSearch->SetRemoved(user->m_id, type == ConnectType::BLOCK);
    UpdatePages();
    // Only a friendship that has just come about is applauded; one that stood before the request
    // stays silent.
    if (now.friendState == FriendState::SUCCESS && before.friendState != FriendState::SUCCESS)
        Sound(SeType::GIRI2_CRAZY_APPLAUSE_1);
    const std::string_view text = FriendRequest::OutcomeText(before, now);
    if (!text.empty()) co_await m_dialogs->Tell(std::string(text));
}

Routine FriendController::Hold(User user) {
    // Nothing is sent to the server: the hold is noted in the friend data and in the hold list.
    FriendDataManager::instance().SetFriendDataHold(user->m_id);
    const bool isNew = FriendHoldList::instance().Add(user->m_id);
    UpdatePages();
    // Putting off the same request a second time brings no message.
    if (isNew) co_await m_dialogs->Tell("保留しました。");
}

// The number is named only when the server knows no such player; otherwise the text handed on
// speaks of the connection.
std::string FriendController::GetErrorMsg(ResponseCode code, std::string_view friendCode) {
    return FriendRequest::ErrorText(code, code == ResponseCode::ERROR_NONE_BATTLE_USER
                                              ? Format("ID:{0}の\nユーザーは存在しません。", friendCode)
                                              : "通信がタイムアウトしました。\n通信環境をご確認ください。");
}

}  // namespace game
