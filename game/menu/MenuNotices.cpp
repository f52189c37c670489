// What waits for the player when a page of the menu comes up: each thing is shown to its end before the next.
#include <algorithm>

#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "game/core/ConstantsText.h"
#include "game/master/ServerData.h"
#include "game/master/ServerGiftData.h"
#include "game/master/ServerNewsData.h"
#include "game/master/ServerTriggerData.h"
#include "game/menu/MenuController.h"
#include "game/net/ResumeConnector.h"
#include "game/net/dialogs/ConnectErrorDialog.h"
#include "game/net/dialogs/NewsDialog.h"
#include "game/options/GiftDialog.h"
#include "game/options/ReviewDialogs.h"
#include "game/record/FriendDataManager.h"
#include "game/record/UserCharangeInfoSaveData.h"
#include "game/record/UserRecordCommonData.h"
#include "game/record/UserReviewSaveData.h"
#include "game/record/UserSaveData.h"
#include "game/social/MenuGetRewardDialog.h"

namespace game {
namespace {

using Connect = ConnectWebRequestObject;
using ConnectType = Connect::ConnectType;
using Trigger = ServerTriggerData;

constexpr float SHOW_TIME = 0.3f;
constexpr float HIDE_TIME = 0.1f;
// Counted from the start of the hiding, so with HIDE_TIME at 0.1 the dialog is gone for another
// 0.1 seconds before the next row comes.
constexpr float PAUSE = 0.2f;  // between two notices
constexpr int32_t PLAYS_BEFORE_SURVEY = 12;
constexpr int32_t CRAZY_RESULTS_BEFORE_SURVEY = 2;

// A trigger without data counts as open; only one that is there and not enabled closes the way.
bool IsOpen(const Trigger::Data* trigger) { return !trigger || trigger->m_enable; }

// Joins the ids with commas for a single request: rows 3 and 7 give "3,7", and no rows give an
// empty text.
template <class List>
std::string Ids(const List& rows) {
    std::string ids;
    for (const auto& row : rows) ids += (ids.empty() ? "" : ",") + std::to_string(row->m_id);
    return ids;
}

// Ends when the player has confirmed the row; the dialog is still open then.
template <class Dialog, class Data>
Routine ShowUntilConfirmed(Ref<Dialog> dialog, Row<Data> row) {
    // The dialog keeps the handler after this routine has ended, so the flag is shared with it and
    // not a local variable. A confirmation during the fade-in is kept too, as the flag is already
    // set when the wait begins.
    auto isConfirmed = std::make_shared<bool>(false);
    dialog->m_onConfirm = Bind([isConfirmed](int32_t) { *isConfirmed = true; });
    dialog->SetData(row);
    dialog->Show(SHOW_TIME);
    co_await Seconds(SHOW_TIME);
    co_await Until([isConfirmed] { return *isConfirmed; });
}

// Uses one dialog for all rows, filled anew each time. An empty list shows nothing and costs no
// pause.
template <class Dialog, class Data>
Routine ShowEach(Ref<Dialog> dialog, std::vector<Row<Data>> rows) {
    for (const Row<Data>& row : rows) {
        co_await ShowUntilConfirmed(dialog, row);
        dialog->Hide(HIDE_TIME);
        co_await Seconds(PAUSE);
    }
}

}  // namespace

// Decides once what there is to tell, then goes through it in a fixed order under a dimmed page.
// If nothing is waiting it returns before dimming, so the player sees no flicker.
Routine MenuController::ViewSystemInfo() {
    // An open connection is resumed and waited for first; the questions below are asked only after
    // it has ended.
    if (ResumeConnector* resume = ResumeConnector::instance(); resume && resume->CanConnecting()) {
        m_dialogs->SetLoading(LoadingObject2::TEXT_CONNECTING);
        resume->ForceResumeConnecting();
        co_await Until([] { return !ResumeConnector::instance()->IsConnecting(); });
        m_dialogs->SetLoading("");
    }

    // These answers are taken before the first dialog, so what happens in one notice can't add or
    // drop a later one. News and warnings are the exception: they are asked for again when their
    // turn comes.
    const std::vector<int32_t> challengeIds =
        UserCharangeInfoSaveData::instance().GetNewComplateChallengeIds(true);
    const bool isSurveyDue = CheckShowReviewConfifrmDialog(), isReviewDue = CheckShowReviewMoveDialog();
    const bool tellIcon =
        UserSaveData::instance().IsIconNg() && UserSaveData::instance().m_showNgIconNotification;
    const bool tellName =
        UserSaveData::instance().IsNameNg() && UserSaveData::instance().m_showNgNameNotification;
    const ServerNewsData& news = ServerNewsData::instance();
    const bool hasGift = ServerGiftData::instance().HasGift();
    const bool hasRecord = UserRecordCommonData::instance().m_flgUpdate;
    if (!news.HasNews() && !news.HasWarning() && !hasGift && !hasRecord && challengeIds.empty() &&
        !isSurveyDue && !isReviewDue && !tellIcon && !tellName && !*showStartupNotification)
        co_return;

    m_dialogs->Dim();
    if (news.HasNews()) co_await ViewNews();
    if (news.HasWarning()) co_await ViewWarning();
    if (hasGift) co_await ViewGift();
    if (hasRecord) co_await SendRecord();
    if (!challengeIds.empty()) co_await ViewRewards(challengeIds);
    // One call serves both cases. When the survey is due it comes first, and its answer decides
    // whether the review question follows.
    if (isSurveyDue || isReviewDue) co_await ViewReview(isSurveyDue);
    if (tellIcon) {
        co_await m_dialogs->Tell(
            "アバターに使用されている\n写真に問題があったため\nアバターの公開が停止されました。\n\n速やかに変"
            "更してください。",
            {680, 400});
        // Cleared only after the message has run to its end, so a routine stopped earlier leaves
        // the flag set.
        UserSaveData::instance().m_showNgIconNotification = false;
    }
    if (tellName) {
        co_await m_dialogs->Tell(
            "使用されている名前に\n問題があったため\n名前の公開が停止されました。\n速やかに変更してください"
            "。",
            {680, 400});
        UserSaveData::instance().m_showNgNameNotification = false;
    }
    if (*showStartupNotification) {
        *showStartupNotification = false;
        // The flag is used up even if nobody has applied; then no message is shown.
        if (!FriendDataManager::instance().GetFriendDataListApplied().empty())
            co_await m_dialogs->Tell("フレンド申請が来ています。", {500, 300});
    }
    m_dialogs->Dim(0.0f, HIDE_TIME);
    co_await Seconds(SHOW_TIME);  // a second tap on the last one doesn't reach the page
}

// The connector has the error dialog only during this one request. It is taken away again
// afterwards, because the plain Send calls of the other notices use the same connector without it.
Routine MenuController::SendWithRetry(ConnectType type, ConnectForm fields) {
    m_dialogs->m_connector->SetConnectErrorDialog(m_dialogConnectError.get());
    co_await m_dialogs->Send(type, std::move(fields));
    m_dialogs->m_connector->SetConnectErrorDialog(nullptr);
}

Routine MenuController::ViewNews() {
    ServerNewsData& news = ServerNewsData::instance();
    // Both lists are held here until the end, so the ids sent below are exactly those of the rows
    // the player has seen.
    const auto forAll = news.GetNewsAll(), forUser = news.GetNewsUser();
    co_await ShowEach(m_dialogNews, forAll);
    co_await ShowEach(m_dialogNews, forUser);
    if (!forAll.empty())
        co_await m_dialogs->Send(ConnectType::READ_NEWS_ALL, {{Connect::CSK_NEWS_ID, Ids(forAll)}});
    if (!forUser.empty())
        co_await m_dialogs->Send(ConnectType::READ_NEWS_USER, {{Connect::CSK_NOTICE_ID, Ids(forUser)}});
    // Cleared whatever the two requests came to; their result is not asked for.
    ServerNewsData::instance().ClearNewsAll();
    ServerNewsData::instance().ClearNewsUser();
}

// Each is confirmed to the server while it is still to be seen.
Routine MenuController::ViewWarning() {
    // The loop runs over its own list because RemoveWarnig changes the stored one on the way. As
    // each warning is sent and removed singly, stopping at the third leaves the first two settled.
    const auto warnings = ServerNewsData::instance().GetWarning();
    for (const auto& warning : warnings) {
        co_await ShowUntilConfirmed(m_dialogNews, warning);
        co_await m_dialogs->Send(ConnectType::READ_WARNING, {{Connect::CSK_WARNING_ID, warning->m_id}});
        ServerNewsData::instance().RemoveWarnig(warning->m_id);
        m_dialogNews->Hide(HIDE_TIME);
        co_await Seconds(PAUSE);
    }
}

// The gifts are shown one by one but received with a single request, which says "all" in place of
// ids. The list is emptied before UpdateLife runs.
Routine MenuController::ViewGift() {
    co_await ShowEach(m_dialogGift, ServerGiftData::instance().GetDataList());
    co_await m_dialogs->Send(ConnectType::GIFT_RECEIVE, {{Connect::CSK_GIFT_ID, std::string("all")}});
    ServerGiftData::instance().ClearData();
    UpdateLife();
}

Routine MenuController::SendRecord() {
    UserRecordCommonData& record = UserRecordCommonData::instance();
    co_await m_dialogs->Send(ConnectType::SAVE_RECORD_DATA,
                             {{Connect::CSK_SAVEDATA, record.GetSendJsonData().ToString()}});
    // The flag stays set after a failure, and ViewSystemInfo takes that as a record still to be
    // sent.
    if (m_dialogs->HasFailed()) co_return;  // the next time, then
    // Has to come before Save, so that the stored record no longer counts as waiting.
    record.m_flgUpdate = false;
    record.Save();
}

Routine MenuController::ViewRewards(std::vector<int32_t> challengeIds) {
    // Skipping makes sense only if another reward follows.
    m_buttonRewardSkip->gameObject().SetActive(challengeIds.size() > 1);
    co_await m_rewardDialog->Show(challengeIds);
    co_await SendWithRetry(ConnectType::SET_USER_CHALLENGE, {{Connect::CSK_IDS, m_rewardDialog->IdsText()}});
    UserCharangeInfoSaveData& challenges = UserCharangeInfoSaveData::instance();
    // The ids are noted in memory in either case but saved only when the request went through, so
    // the saved data doesn't run ahead of the server.
    challenges.AddNewData(challengeIds);
    if (m_dialogs->HasFailed()) {
        co_await m_dialogs->Tell("通信エラーが発生しました。", {500, 300});
    } else {
        challenges.Save();
    }
}

// --- Whether the player likes the game ---

bool MenuController::CheckShowReviewConfifrmDialog() const {
    // All conditions have to hold together: 12 plays with just one such result are not enough.
    const UserRecordCommonData& record = UserRecordCommonData::instance();
    return !ServerData::instance().flgReviewOff &&
           IsOpen(Trigger::instance().GetData(Trigger::ID::REVIEW_PREV)) &&
           record.GetTotalPyayNumMiniGame() >= PLAYS_BEFORE_SURVEY &&
           record.GetTotalCoolNumMiniGame() >= CRAZY_RESULTS_BEFORE_SURVEY;
}

// With a survey trigger present, only a stored YES opens the way to the review question; without
// one, the question doesn't depend on a survey. A YES given in a survey just shown doesn't pass
// through here, as ViewReview goes straight on.
bool MenuController::CheckShowReviewMoveDialog() const {
    const Trigger::Data* survey = Trigger::instance().GetData(Trigger::ID::REVIEW_PREV);
    return !ServerData::instance().flgReviewOff && IsOpen(Trigger::instance().GetData(Trigger::ID::REVIEW)) &&
           UserReviewSaveData::instance().IsAfterReviewTiming() &&
           (!survey || survey->m_result == Trigger::ResultType::YES);
}

// With the survey comes thanks, and the question for a review only for those who like the game.
Routine MenuController::ViewReview(bool withSurvey) {
    if (withSurvey) {
        co_await WaitForAnswer(m_dialogReviewConfirm.get());
        // Copied now because the next WaitForAnswer resets m_reviewAnswer. Anything but YES counts
        // as no and is sent as 2.
        const bool likesIt = m_reviewAnswer == ReviewAnswer::YES;
        co_await SendWithRetry(ConnectType::ENQUETE, {{Connect::CSK_RESULT, likesIt ? 1 : 2}});
        m_dialogReviewResult->SetResult(likesIt);
        co_await WaitForAnswer(m_dialogReviewResult.get());
        UpdateLife();
        if (!likesIt) co_return;
    }
    co_await WaitForAnswer(m_dialogReviewMove.get());
    // Later means that only the date is moved on: the server hears nothing, so the question stays
    // open.
    if (m_reviewAnswer == ReviewAnswer::LATER)
        co_return UserReviewSaveData::instance().UpdateAfterReviewDate(true);
    const bool writesOne = m_reviewAnswer == ReviewAnswer::YES;
    co_await m_dialogs->Send(ConnectType::REVIEW,
                             {{Connect::CSK_TRG_ID, static_cast<int32_t>(Trigger::ID::REVIEW)},
                              {Connect::CSK_RESULT, writesOne ? 1 : 2}});
    if (!writesOne) co_return;
    // Counted before the address is opened, since that can take the player out of the game.
    UserReviewSaveData::instance().AddReviewCnt(true);
    Device::instance().OpenUrl(ConstantsText::UPDATE_URL());
}

Routine MenuController::WaitForAnswer(Ref<CommonDialog2> dialog) {
    // Without this the answer to the previous dialog would end the wait at once. The buttons of
    // the dialog have to set m_reviewAnswer, or the routine never goes on.
    m_reviewAnswer.reset();
    dialog->Show(SHOW_TIME);
    co_await Until([this] { return m_reviewAnswer.has_value(); });
    dialog->Hide(HIDE_TIME);
    // Waits until the dialog is gone, so two of them in a row don't overlap.
    co_await Seconds(HIDE_TIME);
}

}  // namespace game
