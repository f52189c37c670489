// The card of a player in the results, and what can be asked of him there: friendship, or never to meet
// again.
#include "engine/kernel/Log.h"
#include "game/core/Constants.h"
#include "game/core/ConstantsType.h"
#include "game/match/MatchingBaseController.h"
#include "game/match/lobby/MatchingLobbyLifeViewer.h"
#include "game/match/result/MatchingResultTargetUserDialog.h"
#include "game/options/shop/AdMovieDialog.h"
#include "game/options/shop/ShopScreenViewer.h"
#include "game/record/UserDataManager.h"
#include "game/record/UserInfoData.h"
#include "game/record/UserRecordCommonData.h"
#include "game/social/FriendRequest.h"

namespace game {
namespace {

using Response = ConnectWebRequestObject::ResponseCode;
using AnimeType = BaseCommonDialog::ViewAnimeType;

constexpr float DIALOG_TIME = 0.3f;

}  // namespace

// The switch only picks the text to fall back on. FriendRequest::ErrorText gets it together with
// the code and has the last word.
std::string MatchingBaseController::GetErrorMsg(Response code) {
    const auto otherwise = [code]() -> std::string_view {
        switch (code) {
            case Response::ERROR_TIME_OUT: return "通信がタイムアウトしました。\n通信環境をご確認ください";
            case Response::ERROR_DB:
            case Response::ERROR_NONE_BATTLE_USER: return "ユーザーは存在しません";
            default: return "エラーが発生しました";
        }
    };
    return FriendRequest::ErrorText(code, otherwise());
}

// onCloseEnd is how the caller learns that the card is done with, so each way out has to run it:
// no data for the user, the close button, or the end of AskPlayer.
Routine MatchingBaseController::ShowUserInfoDialog(int32_t userId, Action<> onCloseEnd) {
    co_await NextFrame();
    if (!UserInfoList::instance().GetUserInfoData(userId)) {
        if constexpr (DEVELOPMENT) LogInfo("BaseGameSceneController UserInfoData null");
        onCloseEnd();
        co_return;
    }
    FadeSystem(Constants::FADE_SP_ALPHA, DIALOG_TIME);
    // Ids from -1 upwards count as people, so -1 gets the buttons and -2 does not.
    const bool isPlayer = userId >= -1;  // the computer's have no profile and make no friends
    // The server is asked only if no record of this player is at hand, so opening the same card
    // again need not cost another request.
    if (isPlayer && !UserRecordCommonData::instance().GetMiniGameRecord(userId)) {
        SetLoading("Connecting...");
        co_await Connect(ConnectType::GET_USER, {{"targetid", userId}, {"svflg", 1}}, true, 1);
        SetLoading("");
    }
    m_targetUserDialog->SetUserData(CreateCardData(userId));
    m_targetUserDialog->SetActiveButton(isPlayer);
    m_targetUserDialog->m_onAction = Bind(this, [this, onCloseEnd](ConnectType type, int32_t target) {
        // Locked before the request starts, so that a second tap cannot start another AskPlayer
        // while the first still waits.
        m_targetUserDialog->SetClickActionEnableAll(false);
        StartRoutine(AskPlayer(type, target, onCloseEnd));
    });
    m_targetUserDialog->m_onClose = Bind(this, [this, onCloseEnd] {
        m_targetUserDialog->Hide(DIALOG_TIME, AnimeType::RIGHT_IN_OUT_EASE_BACK);
        FadeSystem(0.0f, 0.1f);
        onCloseEnd();
    });
    m_targetUserDialog->Show(DIALOG_TIME, AnimeType::LEFT_IN_OUT_EASE_BACK);
}

MatchingBaseController::CardData MatchingBaseController::CreateCardData(int32_t userId) {
    auto data = MatchingResultTargetUserDialog::UserInfoData::Create(
        UserInfoList::instance().GetUserInfoData(userId).get());
    data->SetData(UserDataManager::instance().GetUserDataOther(userId).get());
    // Kept under the user's id because TakeFriendOutcome needs the relation the card showed before
    // the request, and writes the new one back into the same card.
    prevUserData.Set(userId, data);
    return data;
}

// Hides the card once the answer is in, then tells the outcome. After a connection error
// TakeFriendOutcome is not called, so the relation kept in the card stays as it was.
Routine MatchingBaseController::AskPlayer(ConnectType type, int32_t userId, Action<> onCloseEnd) {
    SetLoading("Connecting...");
    co_await Connect(type, {{"targetid", userId}}, true, 1);
    SetLoading("");
    m_targetUserDialog->Hide(DIALOG_TIME, AnimeType::RIGHT_IN_OUT_EASE_BACK);
    const std::string text =
        m_flgConnectError ? GetErrorMsg(m_dialogs->Code()) : std::string(TakeFriendOutcome(type, userId));
    Action<> onFinish = Bind(this, [this, onCloseEnd] {
        FadeSystem(0.0f, DIALOG_TIME);
        onCloseEnd();
    });
    // An empty text means there is nothing to tell, and the fade and the caller's callback follow
    // at once. Otherwise they are left to Tell.
    text.empty() ? onFinish() : Tell(text, MSG_SIZE, onFinish, false);
}

std::string_view MatchingBaseController::TakeFriendOutcome(ConnectType type, int32_t userId) {
    CardData card = prevUserData.Get(userId);
    if (!card) card = CreateCardData(userId);
    // Copied out before the card is overwritten below: OutcomeText words its message from the
    // difference between the old and the new relation.
    const FriendRequest::Relation before{card->m_friendStatus, card->m_friendBlock};
    const FriendRequest::Relation now = FriendRequest::TakeOutcome(type, before, userId);
    card->SetFriendStatus(now.friendState);
    card->SetFriendBlock(now.block);
    return FriendRequest::OutcomeText(before, now);
}

// --- For players who are short of lives ---

void MatchingBaseController::ShowShop(Action<> onClose) {
    // The screen is built at the first call and used again later. Its movie handler is therefore
    // set once, while m_onHideEnd is set at each call, since each caller brings its own callback.
    if (!m_screenShop) {
        m_screenShop = ShopScreenViewer::Create(*GetUIPanel(PANEL_NAME_ON_DEFAULT), m_shopOrder);
        m_screenShop->m_onClickAdMovie = Bind(this, [this] {
            // The shop takes no taps while the movie is offered. OfferMovie runs the callback
            // after the offer has ended, and that lets the taps through again.
            m_screenShop->SetHitEnable(false);
            ShowAdMovieDialog(Bind(this, [this] { m_screenShop->SetHitEnable(true); }));
        });
    }
    m_screenShop->m_onHideEnd = std::move(onClose);
    m_screenShop->Show(true);
}

void MatchingBaseController::ShowAdMovieDialog(Action<> onFinish) {
    StartRoutine(OfferMovie(std::move(onFinish)));
}

Routine MatchingBaseController::OfferMovie(Action<> onFinish) {
    co_await m_dialogAdMovie->Offer(m_dialogs, m_dialogConnectError, Bind(this, [this] {
                                        // The view of the lives need not exist where the shop is
                                        // opened, hence the check.
                                        if (m_viewerLife) m_viewerLife->UpdateViewTime();
                                    }));
    onFinish();
}

}  // namespace game
