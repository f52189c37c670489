// The menu: two pages from which the player reaches everything, and the dialogs that lie over them. Before
// a page can be touched, whatever waits for the player is shown: notices, gifts, rewards, questions.
#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Enum.h"
#include "game/menu/MenuMainButtonBase.h"
#include "game/menu/MenuOnlineButton.h"
#include "game/scene/BaseSceneController.h"
#include "game/scene/SceneDialogs.h"

namespace game {

class CommonButtonBase;
class AdMovieDialog;
class GiftDialog;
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
    Routine TellNotBuilt();
    Routine TellNoLife();             // and opens the shop
    void ShowShop(bool withAdMovie);  // the page can be touched again when it has closed
    Routine OfferMovie();             // a life for a film

    // --- What waits for the player: MenuNotices.cpp ---

    Routine ViewSystemInfo();
    // Where a failed line lets the player try again.
    Routine SendWithRetry(SceneDialogs::ConnectType type, ConnectForm fields);
    Routine ViewNews();
    Routine ViewWarning();
    Routine ViewGift();
    Routine SendRecord();
    Routine ViewRewards(std::vector<int32_t> challengeIds);
    bool CheckShowReviewConfifrmDialog() const;
    bool CheckShowReviewMoveDialog() const;
    Routine ViewReview(bool withSurvey);
    Routine WaitForAnswer(Ref<CommonDialog2> dialog);
    ENUM(ReviewAnswer, YES = 1, LATER = 2, NO = 3);

    static constexpr PerPhone<bool> showStartupNotification{true};  // once a start of the game

    State m_state = State::INIT;
    Ref<MenuMainViewer> m_viewerMain;
    Ref<MenuOnlineViewer> m_viewerOnline;
    Ref<ShopScreenViewer> m_screenShop;
    Ref<SceneDialogs> m_dialogs;
    Ref<AdMovieDialog> m_dialogAdMovie;
    Ref<NewsDialog> m_dialogNews;
    Ref<GiftDialog> m_dialogGift;
    Ref<ReviewConfirmDialog> m_dialogReviewConfirm;
    Ref<ReviewResultDialog> m_dialogReviewResult;
    Ref<ReviewMoveDialog> m_dialogReviewMove;
    Ref<MenuGetRewardDialog> m_rewardDialog;
    Ref<CommonButtonBase> m_buttonRewardSkip;  // there when several rewards are announced
    std::optional<ReviewAnswer> m_reviewAnswer;
};

}  // namespace game
