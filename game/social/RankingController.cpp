/*
 * Runs the ranking screen. OnAwake builds everything with input locked, and InitView loads the
 * first list and unlocks it. From then on taps start routines that lock input, do their work
 * across frames and unlock it at the end, so that two of them don't overlap. Fetch is where a list
 * is requested, becomes m_list and goes to the viewer. The dialogs report back through m_decided
 * and m_answer, on which the waiting routines depend.
 */
#include "game/social/RankingController.h"

#include "engine/draw/SpriteMask.h"
#include "game/master/ServerData.h"
#include "game/record/UserSaveData.h"
#include "game/social/RankingSelectScrollDialog.h"
#include "game/social/RankingTargetUserDialog.h"
#include "game/social/TitleMonitor.h"

namespace game {
namespace {

using Ranking = ServerRankingDataManager;
using RankingType = Ranking::RankingType;
using ViewType = Ranking::RankingViewType;
using NumType = Ranking::GetNumType;

struct TabRow {
    RankingType rtype;
    ViewType vtype;
};
// OnActionTopButton indexes this with the number of the PosType and no check, so the rows have to
// keep the order of the enum, and a new tab needs a row here.
constexpr TabRow TABS[] = {
    // by RankingSelectButton::PosType
    {RankingType::ONLINE, ViewType::ALL},
    {RankingType::ONLINE, ViewType::FRIEND},
    {RankingType::AREA, ViewType::ALL},
    {RankingType::PLEASURE, ViewType::ALL},
};
constexpr int32_t MONITOR_HEIGHT = 800;
constexpr const char* ERROR_MSG = "エラーが発生しました。";

}  // namespace

// Its mask reaches over the figures of the list.
class RankingController::RankingMonitor : public TitleMonitor {
public:
    Order SetMonitorMaskSortingOrder(Order order) {
        return m_smMonitor->SetSortingOrder(m_smMonitor->SetFrontOrder(order));
    }

protected:
    const Title& GetTitle() const override {
        // Static, because GetTitle returns a reference that has to outlive the call.
        static constexpr Title TITLE{"ranking", {14.0f, 3.0f}, 0.9f, 208};
        return TITLE;
    }
};

// --- Building ---

void RankingController::OnAwake() {
    const int32_t addHeight = CreateScreen();
    // Read once, so the title, the off-season test and the poll all judge by the same moment,
    // however long the visit lasts.
    m_seasonDateTimeNow = ServerData::instance().Now();
    m_seasonDataNow = ServerSeasonMstData::instance().GetRankingData(m_seasonDateTimeNow);
    m_monitor = CreateMonitor<RankingMonitor>(addHeight + MONITOR_HEIGHT);
    m_viewerMain =
        Util::CreateObject<RankingMainViewer>(&m_monitor->PanelFrame()->gameObject(), "MainViewer");
    m_viewerMain->Init(
        m_panelDefault->Depth() + 1, addHeight, m_seasonDataNow, m_seasonDateTimeNow,
        {.onClickMore = Bind(this, [this] { StartRoutine(OnClickMore()); }),
         .onActionTopButton = Bind(this, [this](PosType tab) { StartRoutine(OnActionTopButton(tab)); }),
         .onClickUser = Bind(this, [this](int32_t userId) { StartRoutine(OnClickUser(userId)); })});
    CreateDialogs();
    SetDepthAndOrder();
    m_buttonBack->SetClickAction(Bind(this, [this] {
        SetHitEnable(false);
        LeaveForMenu();
    }));
    SetHitEnable(false);
    StartRoutine(InitView());
}

void RankingController::CreateDialogs() {
    m_dialogTargetUser = CreateDialog<RankingTargetUserDialog>("TargetUserDialog");
    m_dialogTargetUser->Init(Bind(this, [this] { m_decided = true; }));
    m_dialogSelectScroll = CreateDialog<RankingSelectScrollDialog>("SelectScrollDialog");
    m_dialogSelectScroll->Init(
        m_panelSystem->Depth() + 1,
        m_seasonDataNow ? ServerSeasonMstData::instance().GetQuestionData(m_seasonDataNow->m_param1)
                        : nullptr);
    m_dialogSelectScroll->m_onSelect = Bind(this, [this](int32_t answer) {
        m_answer = answer;
        m_decided = true;
    });
    // Sets no answer: an empty m_answer is how ShowSelectDialog tells cancelling from choosing.
    m_dialogSelectScroll->m_onCancel = Bind(this, [this] { m_decided = true; });
}

// Runs again after each change of list, because the number of rows moves all that comes after
// them. In the sorting orders the monitor's mask has to follow the list's figures, and the frame
// follows the mask.
void RankingController::SetDepthAndOrder() {
    const Order depth = SetSystemDepth(SetDepths(0, m_commonBg, m_monitor, m_viewerMain));
    SetDepths(depth, m_dialogTargetUser, m_dialogSelectScroll);

    Order order = m_monitor->SetSortingOrderSpace(m_panelDefault->SortingOrder() + 1);
    order = m_monitor->SetSortingOrderOnSpace(order);
    order = m_viewerMain->SetSortingOrder(order);
    order = m_monitor->SetMonitorMaskSortingOrder(order);
    m_monitor->SetSortingOrderFrame(order);
    order = m_dialogSelectScroll->SetSortingOrder(m_panelSystem->SortingOrder() + 1);
    m_dialogTargetUser->SetSortingOrder(order);
}

void RankingController::SetHitEnable(bool enabled) {
    m_buttonBack->SetClickActionEnable(enabled);
    m_viewerMain->SetHitEnable(enabled);
}

// The fetched lists live until the screen goes, so the next visit asks the server again.
void RankingController::_OnDestroy() { Ranking::instance().ClearData(); }

// Due while the season runs and the stored answer belongs to another one: stored season 11 against
// current 12 asks, 12 against 12 doesn't.
bool RankingController::IsPollDue() const {
    return m_seasonDataNow && !m_seasonDataNow->IsOffSeason(m_seasonDateTimeNow) &&
           UserSaveData::instance().GetUserData()->m_seasonId != m_seasonDataNow->m_seasonId &&
           m_dialogSelectScroll->HasAnswers();
}

// --- What happens ---

Routine RankingController::InitView() {
    // Loaded before the screen is shown, so the list is there from the start. Fetch reads the
    // season's id, so without a season it mustn't be called.
    if (m_seasonDataNow) co_await Fetch(m_list);
    co_await ShowScreen();
    ShowBackButton(0.0f);
    if (!m_seasonDataNow) {
        co_await Seconds(0.7f);
        co_await m_dialogs->Tell("開催されていません");
    } else if (!HasList(m_list)) {
        co_await m_dialogs->Tell(ERROR_MSG);
    } else if (IsPollDue()) {
        co_await ShowSelectDialog();
    }
    // Reached on every path, so that the player can at least go back when there is no season or no
    // list.
    SetHitEnable(true);
}

bool RankingController::HasList(const RankingList& list) {
    return Ranking::instance().HasRankDatas(list.Key());
}

Routine RankingController::Fetch(RankingList list) {
    if (!HasList(list))
        co_await m_dialogs->Send(ConnectType::GET_RANKING,
                                 {{"rtype", static_cast<int32_t>(list.rtype)},
                                  {"stype", static_cast<int32_t>(list.stype)},
                                  {"vtype", static_cast<int32_t>(list.vtype)},
                                  {"rnum", static_cast<int32_t>(list.rnum)},
                                  {"seasonid", m_seasonDataNow->m_seasonId}},
                                 false);
    // Tests for the data itself after the request, and leaves before anything is changed.
    if (!HasList(list)) co_return;
    m_list = list;
    // Kept by type, not by tab: after GET_100 for ONLINE with ALL, the tab for ONLINE with FRIEND
    // asks for GET_100 as well.
    m_rankUnit.Set(list.rtype, list.rnum);
    m_viewerMain->ChangeViewList(list);
    SetDepthAndOrder();
}

Routine RankingController::ShowList(RankingList list) {
    co_await Fetch(list);
    if (!HasList(list)) co_await m_dialogs->Tell(ERROR_MSG);
}

Routine RankingController::OnActionTopButton(PosType posType) {
    const TabRow& tab = TABS[static_cast<size_t>(posType)];
    RankingList list{.rtype = tab.rtype, .vtype = tab.vtype};
    list.rnum = m_rankUnit.Get(tab.rtype, NumType::GET_5);
    // A second tap on the open tab does nothing, but if its list never came the tap tries again.
    // This leaves before the lock, so nothing has to be unlocked.
    if (!m_seasonDataNow || (posType == m_list.Tab() && HasList(m_list))) co_return;
    SetHitEnable(false);
    if (posType == PosType::SEPCIAL && IsPollDue()) {
        co_await ShowSelectDialog();
    } else {
        co_await ShowList(list);
    }
    SetHitEnable(true);
}

Routine RankingController::OnClickMore() {
    SetHitEnable(false);
    RankingList list = m_list;
    list.rnum = NumType::GET_100;
    co_await ShowList(list);
    SetHitEnable(true);
}

Routine RankingController::ShowSelectDialog() {
    // Cleared before the dialog opens: a value left by the last dialog would end the wait at once.
    m_decided = false;
    m_answer.reset();
    m_dialogs->Dim();
    m_dialogSelectScroll->Show();
    co_await Until([this] { return m_decided; });
    m_dialogSelectScroll->Hide();
    if (m_answer) {
        co_await m_dialogs->Send(ConnectType::SEND_SEASON_QUESTION, {{"answer", *m_answer}});
        // Whoever has answered before, and lost the reply, belongs to a group already.
        if (m_dialogs->HasFailed() && m_dialogs->Code() != ResponseCode::ERROR_ANSWERED) {
            co_await m_dialogs->Tell(ERROR_MSG);
            // Without an answer the ranking below is skipped, and the list that was up stays.
            m_answer.reset();
        }
    }
    m_dialogs->Dim(0.0f);
    if (m_answer)
        co_await ShowList(
            {.rtype = RankingType::PLEASURE, .rnum = m_rankUnit.Get(RankingType::PLEASURE, NumType::GET_5)});
}

Routine RankingController::OnClickUser(int32_t userId) {
    SetHitEnable(false);
    m_dialogs->Dim();
    UserDataManager& profiles = UserDataManager::instance();
    if (!profiles.GetUserData(userId))
        co_await m_dialogs->Send(ConnectType::GET_USER, {{"targetid", userId}, {"svflg", 1}});
    // Looked up again, as the request may have brought nothing; a profile already there costs no
    // request.
    if (const auto user = profiles.GetUserData(userId)) {
        m_decided = false;
        m_dialogTargetUser->SetUserData(*user);
        m_dialogTargetUser->Show();
        co_await Until([this] { return m_decided; });
        m_dialogTargetUser->Hide();
    } else {
        co_await m_dialogs->Tell(ERROR_MSG);
    }
    m_dialogs->Dim(0.0f);
    SetHitEnable(true);
}

}  // namespace game
