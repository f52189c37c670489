// The menu: two pages from which the player reaches everything, and the dialogs that lie over them. Before
// a page can be touched, whatever waits for the player is shown: notices, gifts, rewards, questions.
#pragma once
#include <string>
#include <string_view>

#include "engine/base/Enum.h"
#include "game/menu/MenuMainButtonBase.h"
#include "game/menu/MenuOnlineButton.h"
#include "game/net/ConnectWebRequestObject.h"
#include "game/scene/BaseSceneController.h"

namespace game {

class CommonButtonBase;
class AdMovieDialog;
class CommonDialog2;
class GiftDialog;
class LoadingObject2;
class MenuGetRewardDialog;
class MenuMainViewer;
class MenuOnlineViewer;
class NewsDialog;
class ReviewConfirmDialog;
class ReviewMoveDialog;
class ReviewResultDialog;
class ShopScreenViewer;

class MenuController : public BaseSceneController {
public:
    ENUM(State, INIT = 0, WAIT_MAIN = 1, WAIT_SUB_ONLINE = 2);  // which page is up
    static constexpr float SP_DIALOG_FADE_ALPHA = 0.5f;         // behind an open dialog

    void ChangeState(State nextState);
    State GetState() const { return m_state; }

    void OnClickMainButton(MenuMainButtonBase::Type type);
    void OnClickOnlineButton(MenuOnlineButton::Type type);

protected:
    void OnAwake() override;

private:
    void SetStateInit();
    void InitPages();
    void InitDialogs();
    void ShowFirstPage();

    Routine ShowMainViewer();
    Routine ShowOnlineViewer();
    void HideMainViewer();
    void HideOnlineViewer();
    void SetHitEnableStateButton(bool enabled);  // of the page that is up
    void UpdateLife();

    void OpenScene(std::string_view sceneName);
    Routine LoadSceneNext(std::string nextSceneName);

    // --- Dialogs ---

    void Dim(float alpha, float time);
    Routine ShowMsgDialog(std::string msg, Action<> onClick);
    Routine HideMsgDialog(Action<> showEndAction);
    Routine Tell(std::string msg, int32_t width, int32_t height);  // until the player has tapped it
    void ShowNotBuilt();
    void OnShowShop(Action<> onClose, bool withAdMovie);  // the page can be touched again when it has closed
    void OpenAdMovieDialog(Action<> onFinish);
    Routine ViewAdMoview(Action<> onFinishAction);
    Routine CloseAdMovieDialog(Action<> onFinishAction);
    Routine Send(ConnectWebRequestObject::ConnectType type, ConnectForm fields = {});  // and wait for it

    // --- What waits for the player: MenuNotices.cpp ---

    Routine ViewSystemInfo();
    Routine SendShown(ConnectWebRequestObject::ConnectType type, ConnectForm fields);
    Routine ViewNews();
    Routine ViewWarning();
    Routine ViewGift();
    Routine SendRecord();
    Routine ViewRewards(std::vector<int32_t> challengeIds);
    bool CheckShowReviewConfifrmDialog() const;
    bool CheckShowReviewMoveDialog() const;
    Routine ShowReviewConfirmDialog();
    Routine HideReviewConfirmDialog(bool result);
    Routine HideReviewResultDialog();
    Routine ShowReviewMoveDialog();
    ENUM(ReviewAnswer, YES = 1, LATER = 2, NO = 3);
    Routine HideReviewMoveDialog(ReviewAnswer answer);

    static constexpr PerPhone<bool> showStartupNotification{true};  // once a start of the game

    State m_state = State::INIT;
    Ref<MenuMainViewer> m_viewerMain;
    Ref<MenuOnlineViewer> m_viewerOnline;
    Ref<ShopScreenViewer> m_screenShop;
    Ref<LoadingObject2> m_loading2;
    Ref<ConnectWebRequestObject> m_connect;  // for every call of the menu, one at a time
    Ref<CommonSprite> m_spDialogFade;
    Ref<CommonDialog2> m_dialogMsg;
    Ref<AdMovieDialog> m_dialogAdMovie;
    Ref<NewsDialog> m_dialogNews;
    Ref<GiftDialog> m_dialogGift;
    Ref<ReviewConfirmDialog> m_dialogReviewConfirm;
    Ref<ReviewResultDialog> m_dialogReviewResult;
    Ref<ReviewMoveDialog> m_dialogReviewMove;
    Ref<MenuGetRewardDialog> m_rewardDialog;
    Ref<CommonButtonBase> m_buttonRewardSkip;  // there when several rewards are announced
    bool m_flgShowReview = false;              // the player is being asked about the game
};

}  // namespace game
