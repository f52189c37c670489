#include "game/menu/MenuController.h"

#include <algorithm>
#include <optional>

#include "engine/widget/UIPanel.h"
#include "game/ads/AdManagerZuzubell.h"
#include "game/ads/AdMovieDialog.h"
#include "game/check/CheckDay.h"
#include "game/core/ConstantsSceneName.h"
#include "game/core/Util.h"
#include "game/menu/MenuMainViewer.h"
#include "game/menu/MenuOnlineViewer.h"
#include "game/net/NewsDialog.h"
#include "game/net/ResumeConnector.h"
#include "game/options/GiftDialog.h"
#include "game/options/ReviewDialogs.h"
#include "game/options/shop/ShopScreenViewer.h"
#include "game/record/UserCharangeInfoSaveData.h"
#include "game/record/UserLifeData.h"
#include "game/scene/ScreenWipeEffect.h"
#include "game/scene/TransitionController.h"
#include "game/social/MenuGetRewardDialog.h"
#include "game/sound/SoundManager.h"
#include "game/ui/CommonButton3.h"
#include "game/ui/LoadingObject2.h"
#include "game/ui/SetDepths.h"

namespace game {
namespace {

constexpr Order SYSTEM_ORDER = 1000;  // of everything that lies over the pages
constexpr Order SHOP_ORDER = 500;     // over the pages
constexpr float DIALOG_TIME = 0.3f;
constexpr int32_t MSG_WIDTH = 500, MSG_HEIGHT = 300;
constexpr float BGM_FADE_TIME = 0.3f;
constexpr float BOOT_FADE_TIME = 0.6f;
constexpr float PAGE_DELAY = 0.1f;

constexpr std::string_view MATCHING_SCENES[] = {
    ConstantsSceneName::MATCHINGONLINE,  // by MenuOnlineButton::Type
    ConstantsSceneName::MATCHINGPASSWORD,
    ConstantsSceneName::MATCHINGFRIEND,
};
bool IsMatching(std::string_view scene) {
    return std::ranges::find(MATCHING_SCENES, scene) != std::end(MATCHING_SCENES);
}

}  // namespace

// --- Building ---

void MenuController::OnAwake() { ChangeState(State::INIT); }

void MenuController::SetStateInit() {
    ResumeConnector::instance()->SetConnectingFlg(true);
    m_connect = ConnectWebRequestObject::CreateObject(&gameObject());
    InitPages();
    InitDialogs();
    ShowFirstPage();
}

void MenuController::InitPages() {
    UIPanel* panel = GetUIPanel("PanelDefault");
    m_viewerMain = Util::CreateObject<MenuMainViewer>(&panel->gameObject(), "MenuMainViewer", false);
    m_viewerMain->Init(Bind(this, &MenuController::OnClickMainButton));
    m_viewerOnline = Util::CreateObject<MenuOnlineViewer>(&panel->gameObject(), "MenuOnlineViewer", false);
    m_viewerOnline->Init(Bind(this, &MenuController::OnClickOnlineButton), Bind(this, [this] {
                             m_viewerOnline->SetHitEnable(false);
                             ChangeState(State::WAIT_MAIN);
                         }));
    SetDepths(0, m_viewerMain, m_viewerOnline);
    m_viewerOnline->SetSortingOrder(m_viewerMain->SetSortingOrder(panel->Depth() + 1));
}

void MenuController::InitDialogs() {
    UIPanel* panel = CreateUIPanel("PanelSystem");
    panel->SetOrder(SYSTEM_ORDER);
    GameObject* parent = &panel->gameObject();
    parent->SetLayer(GetUIPanel("PanelDefault")->gameObject().Layer());

    m_spDialogFade = CommonSprite::CreatePlate(*parent, "UI", "common_solid", COVER_SIZE, COVER_SIZE);
    m_spDialogFade->SetColor(Color{0.0f, 0.0f, 0.0f, 0.0f});
    Order depth = m_spDialogFade->SetDepth(0);

    m_loading2 = Util::CreateObject<LoadingObject2>(parent, "Loading", false);
    m_loading2->Init();
    m_loading2->PlaceInCorner();
    depth = m_loading2->SetDepth(depth);
    Order order = m_loading2->SetSortingOrder(SYSTEM_ORDER + 1);

    auto create = [&]<class Dialog>(Ref<Dialog>& dialog, std::string name, auto... arguments) {
        dialog = Util::CreateObject<Dialog>(parent, std::move(name), false);
        dialog->Init(std::move(arguments)...);
        depth = dialog->SetDepth(depth);
    };
    create(m_dialogReviewConfirm, "ReviewConfirmDialog",
           Bind(this, [this] { StartRoutine(HideReviewConfirmDialog(true)); }),
           Bind(this, [this] { StartRoutine(HideReviewConfirmDialog(false)); }));
    create(m_dialogReviewResult, "ReviewResultDialog",
           Bind(this, [this] { StartRoutine(HideReviewResultDialog()); }));
    create(m_dialogReviewMove, "ReviewMoveDialog",
           Bind(this, [this] { StartRoutine(HideReviewMoveDialog(ReviewAnswer::YES)); }),
           Bind(this, [this] { StartRoutine(HideReviewMoveDialog(ReviewAnswer::LATER)); }),
           Bind(this, [this] { StartRoutine(HideReviewMoveDialog(ReviewAnswer::NO)); }));
    create(m_dialogAdMovie, "AdMovieDialog", Action<>(), Action<>());
    create(m_dialogNews, "NewsDialog", SYSTEM_ORDER + 1);
    m_dialogNews->SetSortingOrder(order);
    create(m_dialogGift, "GiftDialog", true);
    create(m_dialogMsg, "MessageDialog", true);
    create(m_rewardDialog, "RewardDialog");
    auto* skip = CommonButtonBase::CreateObject<CommonButton3::Ver2>(&m_rewardDialog->gameObject());
    skip->gameObject().SetName("buttonRewardSkip");
    skip->Init();
    skip->SetSize(220, 80);
    skip->SetText("スキップ", 32, 0, 0);
    skip->transform().SetLocalPosition({245, 135});
    skip->transform().SetLocalAngles({0, 0, -9});
    skip->transform().SetLocalScale({0.7f, 0.7f, 0.7f});
    skip->SetClickAction(Bind(this, [this] { m_rewardDialog->flgSkip = true; }));
    skip->SetDepth(depth);
    m_rewardDialog->AddButton("skip", skip);  // can't be tapped while the dialog moves
    skip->gameObject().SetActive(false);
    m_buttonRewardSkip = skip;
}

void MenuController::ShowFirstPage() {
    const std::string& previous = *TransitionController::m_prevScene;
    if (previous == ConstantsSceneName::BOOT) {
        Fade(1.0f, 0.0f, BOOT_FADE_TIME);
    } else if (ScreenWipeEffect* wipe = ScreenWipeEffect::instance();
               wipe && wipe->m_showFlg() && !IsMatching(previous)) {
        wipe->StartRoutine(wipe->Hide());
    }
    if (AdManagerZuzubell* ads = AdManagerZuzubell::instance()) ads->SetVisibleBunner(true);
    SoundManager::instance().PlayBgm(SoundManager::BgmType::MENU, BGM_FADE_TIME);
    ChangeState(IsMatching(previous) ? State::WAIT_SUB_ONLINE : State::WAIT_MAIN);
}

// --- Pages ---

void MenuController::ChangeState(State nextState) {
    if (m_state == State::WAIT_MAIN) HideMainViewer();
    if (m_state == State::WAIT_SUB_ONLINE) HideOnlineViewer();
    m_state = nextState;
    switch (nextState) {
        case State::INIT: SetStateInit(); break;
        case State::WAIT_MAIN: StartRoutine(ShowMainViewer()); break;
        case State::WAIT_SUB_ONLINE: StartRoutine(ShowOnlineViewer()); break;
    }
}

Routine MenuController::ShowMainViewer() {
    m_viewerMain->gameObject().SetActive(true);
    m_viewerMain->Refresh();
    m_viewerMain->Hide();  // the studio alone, until its buttons come
    co_await Seconds(PAGE_DELAY);
    co_await m_viewerMain->Show();
    co_await ViewSystemInfo();
    m_viewerMain->SetHitEnable(true);
}

Routine MenuController::ShowOnlineViewer() {
    m_viewerOnline->SetHitEnable(false);
    m_viewerOnline->gameObject().SetActive(true);
    if (ScreenWipeEffect* wipe = ScreenWipeEffect::instance(); wipe && wipe->m_showFlg())
        co_await wipe->Hide();
    co_await m_viewerOnline->Show();
    co_await ViewSystemInfo();
    m_viewerOnline->SetHitEnable(true);
}

void MenuController::HideMainViewer() {
    m_viewerMain->Hide();
    m_viewerMain->gameObject().SetActive(false);
}
void MenuController::HideOnlineViewer() {
    m_viewerOnline->Hide();
    m_viewerOnline->gameObject().SetActive(false);
}

void MenuController::SetHitEnableStateButton(bool enabled) {
    if (m_state == State::WAIT_MAIN) m_viewerMain->SetHitEnable(enabled);
    if (m_state == State::WAIT_SUB_ONLINE) m_viewerOnline->SetHitEnable(enabled);
}

void MenuController::UpdateLife() {
    m_viewerMain->UpdateLifeViewer();
    m_viewerOnline->UpdateLifeViewer();
}

// --- Buttons ---

void MenuController::OnClickMainButton(MenuMainButtonBase::Type type) {
    using Type = MenuMainButtonBase::Type;
    m_viewerMain->SetHitEnable(false);
    switch (type) {
        case Type::ONLINE: return ChangeState(State::WAIT_SUB_ONLINE);
        case Type::CHIKIN:
            return CanPlayCheck() ? OpenScene(ConstantsSceneName::CHECKCHICKEN) : ShowNotBuilt();
        case Type::CHARENGE: return OpenScene(ConstantsSceneName::CHARENGE);
        case Type::ZUZUTV: return OpenScene(ConstantsSceneName::RANKING);
        case Type::AVATAR: return OpenScene(ConstantsSceneName::CREATEAVATAR);
        case Type::OPTION: return OpenScene(ConstantsSceneName::OPTION);
        case Type::FRIEND: return OpenScene(ConstantsSceneName::FRIEND);
        case Type::AD_MOVIE: return OpenAdMovieDialog(Bind(this, [this] { SetHitEnableStateButton(true); }));
        case Type::SHOP: return OnShowShop(Bind(this, &MenuController::UpdateLife), false);
    }
}

// A match costs a life.
void MenuController::OnClickOnlineButton(MenuOnlineButton::Type type) {
    m_viewerOnline->SetHitEnable(false);
    if (UserLifeData::instance().GetHasLifeNum() != 0)
        return OpenScene(MATCHING_SCENES[static_cast<std::size_t>(type)]);
    m_dialogMsg->SetSize(MSG_WIDTH, MSG_HEIGHT);
    StartRoutine(ShowMsgDialog("ライフが不足しています。", Bind(this, [this] {
                                   StartRoutine(HideMsgDialog(Bind(this, [this] {
                                       OnShowShop(Bind(this, &MenuController::UpdateLife), true);
                                   })));
                               })));
}

void MenuController::OnShowShop(Action<> onClose, bool withAdMovie) {
    SetHitEnableStateButton(false);
    if (!m_screenShop) {
        m_screenShop = ShopScreenViewer::Create(*GetUIPanel("PanelDefault"), SHOP_ORDER);
        m_screenShop->m_onClickAdMovie = Bind(this, [this] {
            m_screenShop->SetHitEnable(false);
            OpenAdMovieDialog(Bind(this, [this] { m_screenShop->SetHitEnable(true); }));
        });
    }
    m_screenShop->m_onHideEnd = Bind(this, [this, onClose] {
        SetHitEnableStateButton(true);
        onClose();
    });
    m_screenShop->Show(withAdMovie);
}

void MenuController::OpenScene(std::string_view sceneName) {
    if (!Scenes::Exists(sceneName)) return ShowNotBuilt();
    StartRoutine(LoadSceneNext(std::string(sceneName)));
}

Routine MenuController::LoadSceneNext(std::string nextSceneName) {
    UserCharangeInfoSaveData::instance().ClearCache();
    if (ScreenWipeEffect* wipe = ScreenWipeEffect::instance(); wipe && !wipe->m_showFlg()) {
        if (IsMatching(nextSceneName)) {
            co_await wipe->Show(ScreenWipeEffect::WipeType::ROCKET_UP, false);
        } else {
            co_await wipe->Show(false);
        }
    }
    LoadScene(nextSceneName);
}

// --- Dialogs ---

void MenuController::Dim(float alpha, float time) { m_spDialogFade->Fade(alpha, time); }

Routine MenuController::ShowMsgDialog(std::string msg, Action<> onClick) {
    Dim(SP_DIALOG_FADE_ALPHA, DIALOG_TIME);
    m_dialogMsg->SetMessage(msg);
    m_dialogMsg->SetClickAction(std::move(onClick));
    m_dialogMsg->Show(DIALOG_TIME);
    co_await Seconds(DIALOG_TIME);
}

Routine MenuController::HideMsgDialog(Action<> showEndAction) {
    m_dialogMsg->Hide(DIALOG_TIME);
    Dim(0.0f, DIALOG_TIME);
    co_await Seconds(DIALOG_TIME);
    showEndAction();
}

void MenuController::ShowNotBuilt() {
    SetHitEnableStateButton(false);
    m_dialogMsg->SetSize(MSG_WIDTH, MSG_HEIGHT);
    StartRoutine(ShowMsgDialog("まだ未実装です。", Bind(this, [this] {
                                   m_dialogMsg->Hide(DIALOG_TIME);
                                   Dim(0.0f, 0.1f);
                                   SetHitEnableStateButton(true);
                               })));
}

Routine MenuController::Send(ConnectWebRequestObject::ConnectType type, ConnectForm fields) {
    m_connect->Init(type);
    m_connect->SetTypeFormData(fields);
    m_connect->Connect(true, ConnectWebRequestObject::DEFAULT_RETRY_CNT, ConnectWebRequestObject::TIME_OUT);
    co_await Until([this] { return m_connect->isDone; });
}

// --- A life for a film ---

void MenuController::OpenAdMovieDialog(Action<> onFinish) {
    m_dialogAdMovie->SetViewAction(Bind(this, [this, onFinish] { StartRoutine(ViewAdMoview(onFinish)); }));
    m_dialogAdMovie->SetCloseAction(
        Bind(this, [this, onFinish] { StartRoutine(CloseAdMovieDialog(onFinish)); }));
    Dim(SP_DIALOG_FADE_ALPHA, DIALOG_TIME);
    m_dialogAdMovie->SetMode(AdMovieDialog::Mode::CONFIRM);
    m_dialogAdMovie->Show(DIALOG_TIME);
}

Routine MenuController::ViewAdMoview(Action<> onFinishAction) {
    Action<> onError = Bind(this, [this, onFinishAction] {
        m_dialogMsg->SetSize(MSG_WIDTH, MSG_HEIGHT);
        StartRoutine(ShowMsgDialog("エラーが発生しました。", Bind(this, [this, onFinishAction] {
                                       StartRoutine(HideMsgDialog(onFinishAction));
                                   })));
    });
    return m_dialogAdMovie->ViewMovie(Bind(this, &MenuController::UpdateLife), std::move(onError),
                                      m_dialogConnectError);
}

Routine MenuController::CloseAdMovieDialog(Action<> onFinishAction) {
    Dim(0.0f, DIALOG_TIME);
    m_dialogAdMovie->Hide(DIALOG_TIME);
    co_await Seconds(DIALOG_TIME);
    onFinishAction();
}

}  // namespace game
