/*
 * Runs the menu as a small state machine: ChangeState hides the page being left and starts the
 * coroutine that brings up the next. A tap first turns off touches on its page; the flow it starts
 * turns them on again when it ends in the menu, and leaves them off when another scene is loaded.
 * Dialogs live on a panel of their own and are built at the start, while the shop is built when
 * first opened and then reused.
 */
#include "game/menu/MenuController.h"

#include <algorithm>
#include <optional>

#include "game/ads/AdManagerZuzubell.h"
#include "game/check/CheckDay.h"
#include "game/core/Constants.h"
#include "game/core/ConstantsSceneName.h"
#include "game/core/Util.h"
#include "game/menu/MenuMainViewer.h"
#include "game/menu/MenuOnlineViewer.h"
#include "game/net/ResumeConnector.h"
#include "game/net/dialogs/NewsDialog.h"
#include "game/options/GiftDialog.h"
#include "game/options/ReviewDialogs.h"
#include "game/options/shop/AdMovieDialog.h"
#include "game/options/shop/ShopScreenViewer.h"
#include "game/record/UserCharangeInfoSaveData.h"
#include "game/record/UserLifeData.h"
#include "game/scene/ScreenWipeEffect.h"
#include "game/scene/TransitionController.h"
#include "game/social/MenuGetRewardDialog.h"
#include "game/sound/SoundManager.h"
#include "game/ui/CommonButton3.h"
#include "game/ui/SetDepths.h"

namespace game {
namespace {

constexpr Order SHOP_ORDER = 500;  // over the pages
constexpr Vec2 MSG_SIZE{500.0f, 300.0f};
constexpr float BGM_FADE_TIME = 0.3f;
constexpr float PAGE_DELAY = 0.1f;

// OnClickOnlineButton uses the button type as an index here, so the order must follow the enum.
constexpr std::string_view MATCHING_SCENES[] = {
    ConstantsSceneName::MATCHINGONLINE,  // by MenuOnlineButton::Type
    ConstantsSceneName::MATCHINGPASSWORD,
    ConstantsSceneName::MATCHINGFRIEND,
};
// Decides two things: whether a return from that scene leads to the online page, and whether the
// way there uses the rocket wipe.
bool IsMatching(std::string_view scene) {
    return std::ranges::find(MATCHING_SCENES, scene) != std::end(MATCHING_SCENES);
}

}  // namespace

// --- Building ---

void MenuController::OnAwake() { ChangeState(State::INIT); }

// Pages and dialogs must exist before ShowFirstPage, which starts coroutines that use them. It
// also calls ChangeState again from inside the outer ChangeState(INIT).
void MenuController::SetStateInit() {
    ResumeConnector::instance()->SetConnectingFlg(true);
    InitPages();
    InitDialogs();
    ShowFirstPage();
}

void MenuController::InitPages() {
    UIPanel* panel = GetUIPanel();
    m_viewerMain = Util::CreateObject<MenuMainViewer>(&panel->gameObject(), "MenuMainViewer", false);
    m_viewerMain->Init(Bind(this, &MenuController::OnClickMainButton));
    m_viewerOnline = Util::CreateObject<MenuOnlineViewer>(&panel->gameObject(), "MenuOnlineViewer", false);
    m_viewerOnline->Init(Bind(this, &MenuController::OnClickOnlineButton), Bind(this, [this] {
                             m_viewerOnline->SetHitEnable(false);
                             ChangeState(State::WAIT_MAIN);
                         }));
    SetDepths(0, m_viewerMain, m_viewerOnline);
    // The main page starts one above its panel, and the online page goes on from the order the
    // main page returns.
    m_viewerOnline->SetSortingOrder(m_viewerMain->SetSortingOrder(panel->Depth() + 1));
}

void MenuController::InitDialogs() {
    UIPanel* panel = CreateUIPanel(Constants::PANEL_NAME_SYSTEM);
    panel->SetOrder(Constants::PANEL_DEPTH_SYSTEM);
    GameObject* parent = &panel->gameObject();
    parent->SetLayer(GetUIPanel()->gameObject().Layer());

    m_dialogs = SceneDialogs::Create(*panel);
    Order depth = m_dialogs->SetDepth();
    const Order order = m_dialogs->SetSortingOrder(Constants::PANEL_DEPTH_SYSTEM + 1);

    // Passes the running depth through each dialog, so one created later goes on where the one
    // before it ended. The arguments are taken by value and moved on, since Init may keep the
    // actions.
    auto create = [&]<class Dialog>(Ref<Dialog>& dialog, std::string name, auto... arguments) {
        dialog = Util::CreateObject<Dialog>(parent, std::move(name), false);
        dialog->Init(std::move(arguments)...);
        depth = dialog->SetDepth(depth);
    };
    // Makes an action that merely records the answer in m_reviewAnswer. The inner lambda copies
    // the answer, because it runs long after this call has returned.
    auto answer = [this](ReviewAnswer answer) {
        return Bind(this, [this, answer] { m_reviewAnswer = answer; });
    };
    create(m_dialogReviewConfirm, "ReviewConfirmDialog", answer(ReviewAnswer::YES), answer(ReviewAnswer::NO));
    create(m_dialogReviewResult, "ReviewResultDialog", answer(ReviewAnswer::YES));
    create(m_dialogReviewMove, "ReviewMoveDialog", answer(ReviewAnswer::YES), answer(ReviewAnswer::LATER),
           answer(ReviewAnswer::NO));
    create(m_dialogAdMovie, "AdMovieDialog", true);
    create(m_dialogNews, "NewsDialog", Order{Constants::PANEL_DEPTH_SYSTEM + 1});
    m_dialogNews->SetSortingOrder(order);
    create(m_dialogGift, "GiftDialog", true);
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
    // Continues from the depth the reward dialog returned, which is why the button is made right
    // after it.
    skip->SetDepth(depth);
    m_rewardDialog->AddButton("skip", skip);  // can't be tapped while the dialog moves
    skip->gameObject().SetActive(false);
    m_buttonRewardSkip = skip;
}

void MenuController::ShowFirstPage() {
    const std::string& previous = *TransitionController::m_prevScene;
    // There are three ways in. From BOOT the scene fades; from a matching scene nothing is done
    // here, because ShowOnlineViewer takes the wipe away itself; from elsewhere the wipe is taken
    // away now.
    if (previous == ConstantsSceneName::BOOT) {
        Fade(1.0f, 0.0f, Constants::FADE_SCENE_TIME);
    } else if (!IsMatching(previous)) {
        StartRoutine(ScreenWipeEffect::instance()->Hide());
    }
    AdManagerZuzubell::instance().SetVisibleBunner(true);
    SoundManager::instance().PlayBgm(SoundManager::BgmType::MENU, BGM_FADE_TIME);
    ChangeState(IsMatching(previous) ? State::WAIT_SUB_ONLINE : State::WAIT_MAIN);
}

// --- Pages ---

void MenuController::ChangeState(State nextState) {
    // Must look at the old state, before it is overwritten. During the first call m_state is still
    // INIT, so neither viewer is used before it has been created.
    if (m_state == State::WAIT_MAIN) HideMainViewer();
    if (m_state == State::WAIT_SUB_ONLINE) HideOnlineViewer();
    // Set before the switch because INIT changes the state again from within: the inner call then
    // sets the page's state, and nothing overwrites it afterwards.
    m_state = nextState;
    switch (nextState) {
        case State::INIT: SetStateInit(); break;
        case State::WAIT_MAIN: StartRoutine(ShowMainViewer()); break;
        case State::WAIT_SUB_ONLINE: StartRoutine(ShowOnlineViewer()); break;
    }
}

Routine MenuController::ShowMainViewer() {
    m_viewerMain->gameObject().SetActive(true);
    // The viewer lives on while the online page is up, so its contents are brought up to date at
    // each showing.
    m_viewerMain->Refresh();
    m_viewerMain->Hide();  // the studio alone, until its buttons come
    co_await Seconds(PAGE_DELAY);
    co_await m_viewerMain->Show();
    co_await ViewSystemInfo();
    m_viewerMain->SetHitEnable(true);
}

Routine MenuController::ShowOnlineViewer() {
    // Touches go off before the page becomes active, since it is already there while the wipe and
    // its own entrance are running.
    m_viewerOnline->SetHitEnable(false);
    m_viewerOnline->gameObject().SetActive(true);
    co_await ScreenWipeEffect::instance()->Hide();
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

// Does nothing during INIT, when no page is up.
void MenuController::SetHitEnableStateButton(bool enabled) {
    if (m_state == State::WAIT_MAIN) m_viewerMain->SetHitEnable(enabled);
    if (m_state == State::WAIT_SUB_ONLINE) m_viewerOnline->SetHitEnable(enabled);
}

// Updates the hidden page too, so that the number of lives agrees after a change of page.
void MenuController::UpdateLife() {
    m_viewerMain->UpdateLifeViewer();
    m_viewerOnline->UpdateLifeViewer();
}

// --- Buttons ---

void MenuController::OnClickMainButton(MenuMainButtonBase::Type type) {
    using Type = MenuMainButtonBase::Type;
    // Keeps a second tap from starting another flow. The branches that stay on this page turn
    // touches on again when their dialog or the shop has closed.
    m_viewerMain->SetHitEnable(false);
    switch (type) {
        case Type::ONLINE: return ChangeState(State::WAIT_SUB_ONLINE);
        case Type::CHIKIN:
            if (CanPlayCheck()) return OpenScene(ConstantsSceneName::CHECKCHICKEN);
            StartRoutine(TellNotBuilt());
            break;
        case Type::CHARENGE: return OpenScene(ConstantsSceneName::CHARENGE);
        case Type::ZUZUTV: return OpenScene(ConstantsSceneName::RANKING);
        case Type::AVATAR: return OpenScene(ConstantsSceneName::CREATEAVATAR);
        case Type::OPTION: return OpenScene(ConstantsSceneName::OPTION);
        case Type::FRIEND: return OpenScene(ConstantsSceneName::FRIEND);
        case Type::AD_MOVIE: StartRoutine(OfferMovie()); break;
        case Type::SHOP: ShowShop(false); break;
    }
}

// A match costs a life.
void MenuController::OnClickOnlineButton(MenuOnlineButton::Type type) {
    m_viewerOnline->SetHitEnable(false);
    // The lives are only looked at, not reduced, before the matching scene opens.
    if (UserLifeData::instance().GetHasLifeNum() != 0)
        return OpenScene(MATCHING_SCENES[static_cast<std::size_t>(type)]);
    StartRoutine(TellNoLife());
}

Routine MenuController::TellNoLife() {
    co_await m_dialogs->Tell("ライフが不足しています。", MSG_SIZE);
    // Touches are still off here; the shop gives them back when it closes.
    ShowShop(true);
}

void MenuController::ShowShop(bool withAdMovie) {
    SetHitEnableStateButton(false);
    // The actions are set once, when the shop is built. They ask for the current page when they
    // run, so the same shop serves both pages.
    if (!m_screenShop) {
        m_screenShop = ShopScreenViewer::Create(*GetUIPanel(), SHOP_ORDER);
        m_screenShop->m_onClickAdMovie = Bind(this, [this] { StartRoutine(OfferMovie()); });
        m_screenShop->m_onHideEnd = Bind(this, [this] {
            SetHitEnableStateButton(true);
            UpdateLife();
        });
    }
    m_screenShop->Show(withAdMovie);
}

// From the page, or from the shop over it.
Routine MenuController::OfferMovie() {
    // Remembered before the first wait, so that touches return to the screen they were taken from.
    // A shop that was built but is closed counts as the page.
    const bool fromShop = m_screenShop && m_screenShop->gameObject().IsActive();
    if (fromShop) m_screenShop->SetHitEnable(false);
    co_await m_dialogAdMovie->Offer(m_dialogs, m_dialogConnectError, Bind(this, &MenuController::UpdateLife));
    // With the shop open, the page beneath stays untouchable until m_onHideEnd runs.
    fromShop ? m_screenShop->SetHitEnable(true) : SetHitEnableStateButton(true);
}

void MenuController::OpenScene(std::string_view sceneName) {
    StartRoutine(Scenes::Exists(sceneName) ? LoadSceneNext(std::string(sceneName)) : TellNotBuilt());
}

Routine MenuController::TellNotBuilt() {
    SetHitEnableStateButton(false);
    co_await m_dialogs->Tell("まだ未実装です。", MSG_SIZE);
    SetHitEnableStateButton(true);
}

// Takes the name by value, because it is needed again after the wipe; a view might have lost its
// text by then.
Routine MenuController::LoadSceneNext(std::string nextSceneName) {
    UserCharangeInfoSaveData::instance().ClearCache();
    ScreenWipeEffect* wipe = ScreenWipeEffect::instance();
    // Waits until the wipe has been shown, so that the change of scene happens behind it.
    co_await (IsMatching(nextSceneName) ? wipe->Show(ScreenWipeEffect::WipeType::ROCKET_UP, false)
                                        : wipe->Show(false));
    LoadScene(nextSceneName);
}

}  // namespace game
