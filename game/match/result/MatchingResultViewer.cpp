/*
 * Leads a player from the end of a match to his choice between another match and the menu. Each
 * step is a State: ChangeState records it and starts the coroutine that does its work, and taps,
 * dialog callbacks and finished movements lead to the next. The widgets are created once, in Init,
 * then shown, moved or hidden. After its first showing the newspaper is hung into the monitor, so
 * its later positions are relative to that. Page turns share m_playGameTypeIndex, and m_flgFirst
 * keeps the applause and the remark to the first ranking.
 */
#include "game/match/result/MatchingResultViewer.h"

#include "engine/widget/UIPanel.h"
#include "game/core/ConstantsLayerName.h"
#include "game/core/ConstantsType.h"
#include "game/core/ViewArea.h"
#include "game/match/lobby/MatchingLobbyLifeViewer.h"
#include "game/match/result/MatchingResultPunishmentAdDialog.h"
#include "game/record/UserLifeData.h"
#include "game/record/UserSaveData.h"
#include "game/scene/CommonSceneBg2.h"
#include "game/scene/MenuCommonLeaveButton.h"
#include "game/scene/MenuCommonRematchButton.h"
#include "game/sound/SoundManager.h"
#include "game/ui/MenuCharaDeskObject.h"
#include "game/ui/UIScreenTapObject.h"

namespace game {
namespace {

using Way = BaseCommonDialog::ViewAnimeType;
using Who = SerifData::Who;

constexpr int32_t LAYER = ConstantsLayerName::L_UI_ID;
constexpr Order LIST_PANEL_DEPTH = 1001;
constexpr Vec3 MONITOR_POS{0.0f, 50.0f};
// The newspaper's tweens and the waits after them share this length. With a shorter wait, Place
// would cut the movement off.
constexpr float MOVE_TIME = 0.3f;
constexpr float NEWS_SCALE = 0.5f;  // of the newspaper in the monitor
constexpr Vec3 NEWS_TILT{0.0f, 0.0f, 5.0f};
constexpr std::string_view SERIF_LAUGH = "まじウケる（笑）";
// Said when the rankings come next. A loser who gets the penalty first hears SERIF_LAUGH, which
// doesn't point to the results.
constexpr std::string_view SERIF_LAUGH_RESULT = "まじウケる（笑）\n詳しい結果はこちら！";
constexpr std::string_view SERIF_EXEMPTION = "萎えるぅ～";

// Puts an object exactly where a tween should have left it. Its tweens are cleared first, since
// one with a step still to go would move it again after these lines.
void Place(GameObject& object, Vec3 pos, float scale, Vec3 angles) {
    Util::ClearMyTween(&object);
    object.transform().SetLocalPosition(pos);
    object.transform().SetLocalScale(Scale(scale));
    object.transform().SetLocalAngles(angles);
}

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// The screen

MatchingResultViewer* MatchingResultViewer::CreateObject(GameObject* parent, bool activeFlg) {
    return Util::CreateObject<MatchingResultViewer>(parent, "MatchingResultViewer", activeFlg);
}

// InitDesk and InitOnCharacter have to run before OnLateFrame and SetDepth, which use the widgets
// that those two create.
void MatchingResultViewer::Init(ConstantsType::GameMode gameMode, const std::vector<int32_t>& userIds,
                                const SeatMap& seats) {
    m_state = State::INIT;
    m_gameMode = gameMode;
    m_panelOnCharacter = Util::CreateObject<UIPanel>(&gameObject(), "OnCharacterPanel");
    m_bg = Util::CreateObject<CommonSceneBg2>(&gameObject(), "Bg");
    m_bg->Init({0.0f, -static_cast<float>(ViewArea::ViewHeight() / 2 - 100)});
    m_viewerNews =
        Util::CreateObject<MatchingResultNewsViewer>(&gameObject(), "MatchingResultNewsViewer", false);
    m_viewerNews->Init(m_gameMode);
    InitDesk();
    InitOnCharacter(userIds, seats);
    Util::SetLayer(&gameObject(), LAYER);
    // Called by hand once, so that the desk and the life viewer have their places before the first
    // late frame.
    OnLateFrame();
    m_rematchi = false;
    SetDepth(0);
}

void MatchingResultViewer::InitDesk() {
    m_objCharaDesk = Util::CreateObject<MenuCharaDeskObject>(&gameObject(), "MenuCharaDeskObject", false);
    m_objCharaDesk->Init(MenuCharaDeskObject::PosType::RIGHT);
    m_objCharaDesk->transform().SetLocalScale(Scale(0.65f));
    m_objCharaDesk->SetMessageSize(400, 180);
    m_objCharaDesk->SetMessageScale(1.6f);
    m_objCharaDesk->SetMessagePos({-423.0f, 237.0f});
    m_objCharaDesk->SetMessageArrowFlip(UIBasicSprite::Flip::HORIZONTALLY);
    m_objCharaDesk->SetMessageArrowOffsetPos({-277.0f, 36.0f});
    m_objCharaDesk->SetMessageArrowRot(90.0f);
    m_objCharaDesk->SetMessageRot({0.0f, 0.0f, 2.0f});
    m_objCharaDesk->SetAnimeDirovu(VudirivuzAduzur::AnimeState::LOL, VudirivuzAduzur::AnimeState::LOL);
    m_objCharaDesk->SetAnimeZovuve(CharacterZovuve::AnimeState::LOL, CharacterZovuve::AnimeState::LOL);
}

void MatchingResultViewer::InitOnCharacter(const std::vector<int32_t>& userIds, const SeatMap& seats) {
    GameObject* panel = &m_panelOnCharacter->gameObject();
    const int32_t width = ViewArea::ViewWidth(), height = ViewArea::ViewHeight();
    m_buttonNext = CommonButtonBase::CreateObject<MenuCommonRematchButton>(panel);
    m_buttonNext->Init();
    m_buttonNext->SetClickAction(Bind(this, &MatchingResultViewer::OnClickRematch));
    // Both buttons start hidden and stay so until StartViewResult shows them.
    m_buttonNext->Hide(width);
    m_buttonLeave = CommonButtonBase::CreateObject<MenuCommonLeaveButton>(panel);
    m_buttonLeave->Init();
    m_buttonLeave->SetClickAction(Bind(this, &MatchingResultViewer::OnClickLeave));
    m_buttonLeave->Hide(width);
    m_viewerLife = Util::CreateObject<MatchingLobbyLifeViewer>(panel, "Life Viewer", false);
    m_viewerLife->Init();
    m_viewerLife->UpdateViewTime();
    m_viewerLife->transform().SetLocalAngles({0.0f, 0.0f, 8.0f});

    m_monitorResult = Util::CreateObject<MatchingResultScrollMonitor>(panel, "MatchingResultScrollMonitor");
    m_monitorResult->Init(userIds, seats, LIST_PANEL_DEPTH);
    m_monitorResult->transform().SetLocalPosition(MONITOR_POS);
    // Left steps one page back and moves the pages to the right; right does the reverse.
    m_monitorResult->m_onPageLeft = Bind(this, [this] { TurnPage(-1, MoveType::RIGHT); });
    m_monitorResult->m_onPageRight = Bind(this, [this] { TurnPage(1, MoveType::LEFT); });
    m_monitorResult->m_onNewsZoom = Bind(this, [this] { ChangeState(State::VIEW_NEWS); });
    m_monitorResult->m_onContainerClick = Bind(this, &MatchingResultViewer::OnClickUser);

    // The callbacks below hold copies of this lambda, because they run after the local is gone.
    auto hideBalloon = [this] { m_objCharaDesk->HideMessege(0.1f); };
    m_dialogPunishmentAd = CommonDialog::CreateObject<MatchingResultPunishmentAdDialog>(panel, false);
    // The exemption callback changes just the characters' mood and words. The state moves on
    // through the second callback, which clears the balloon and then lets the dialog slide out.
    m_dialogPunishmentAd->Init(Bind(this, hideBalloon),
                               Bind(this,
                                    [this, hideBalloon] {
                                        hideBalloon();
                                        StartRoutine(HidePunishmentAdDialog());
                                    }),
                               Bind(this, &MatchingResultViewer::OnExemption));
    m_dialogPunishmentAd->SetPos(MONITOR_POS);
    m_screenTap = UIScreenTapObject::CreateObject(panel, false);
    m_screenTap->Init({}, width, height);
}

// At the lower edge of any window, like the buttons.
void MatchingResultViewer::OnLateFrame() {
    // Worked out anew on each call, so the places follow a change of the window. If the height is
    // 600, edge is -600, the desk stands at -505 and the life viewer at -500.
    const float edge = -ViewArea::SafeAreaBottomHeight(1.0f);
    m_objCharaDesk->transform().SetLocalPosition({85.0f, edge + 95.0f});
    m_viewerLife->transform().SetLocalPosition({0.0f, edge + 100.0f});
}

Order MatchingResultViewer::SetDepth(Order depth) {
    return SetDepths(depth, m_bg, m_monitorResult, m_dialogPunishmentAd, m_objCharaDesk, m_viewerLife,
                     m_buttonLeave, m_buttonNext, m_viewerNews, m_screenTap);
}

Order MatchingResultViewer::SetSortingOrder(Order order) {
    // Each call starts from the order that the one before it returned, so the sequence here
    // decides the layering: background, monitor, characters, button panel, balloon and finally the
    // newspaper.
    order = m_monitorResult->SetSortingOrder(m_bg->SetSortingOrder(order));
    order = m_objCharaDesk->SetSortingOrderCharacter(order);
    order = m_objCharaDesk->SetSortingOrderOnCharacter(order);
    order = m_panelOnCharacter->SetOrder(order);
    return m_viewerNews->SetSortingOrder(m_objCharaDesk->SetSortingOrderFukidashi(order));
}

void MatchingResultViewer::SetHitEnable(bool enabled) {
    m_buttonLeave->SetClickActionEnable(enabled);
    m_buttonNext->SetClickActionEnable(enabled);
    m_monitorResult->SetClickActionEnableAll(enabled);
}

// With a delay of zero or less it doesn't suspend before it switches the input.
Routine MatchingResultViewer::SetHitEnableDelay(bool enabled, float delay) {
    if (delay > 0.0f) co_await Seconds(delay);
    SetHitEnable(enabled);
}

// ---------------------------------------------------------------------------------------------------------
// States

// The match calls it again after two requests. On a slow line the player is far ahead by then.
void MatchingResultViewer::Show() {
    gameObject().SetActive(true);
    // Compares the states by number, so their order in the enum matters. From 3 on, END included,
    // a late call can't throw the player back to the monitor.
    if (m_state >= State::VIEW_PUNISHMENT_AD) return;
    m_bg->StartAnime();
    // StartViewResult doesn't show the desk itself, unlike StartViewMonitor, so a lone player, who
    // skips the monitor state, gets it here.
    if (m_userIds.size() == 1) m_objCharaDesk->Show();
    ChangeState(m_userIds.size() == 1 ? State::VIEW_TOTAL_RESULT : State::VIEW_MONITOR);
}

// The new state is visible to GetState before its routine has done its work. A routine of the
// former state isn't stopped here, which is why the routines that move on call this as their last
// step. INIT and END start nothing; END just waits to be noticed by the owner.
void MatchingResultViewer::ChangeState(State state) {
    m_state = state;
    switch (state) {
        case State::VIEW_MONITOR: StartRoutine(StartViewMonitor()); break;
        case State::VIEW_NEWS_FIRST: StartRoutine(StartViewNewsFirst()); break;
        case State::VIEW_PUNISHMENT_AD: StartRoutine(StartViewPunishmentAd()); break;
        case State::VIEW_TOTAL_RESULT: StartRoutine(StartViewResult()); break;
        case State::VIEW_NEWS: StartRoutine(StartViewNews()); break;
        case State::INIT:
        case State::END: break;
    }
}

Routine MatchingResultViewer::StartViewMonitor() {
    m_buttonNext->gameObject().SetActive(false);
    m_viewerLife->gameObject().SetActive(false);
    m_objCharaDesk->Show();
    m_monitorResult->SetTitleVisible(false, true);
    m_monitorResult->Show();
    // Page numbers are the games from 0, then the newspaper, then the total. With 3 games this
    // gives 4, the total.
    m_playGameTypeIndex = static_cast<int32_t>(m_playMiniGameList.size()) + 1;
    co_await NextFrame();
}

Routine MatchingResultViewer::StartViewNewsFirst() {
    co_await m_viewerNews->Show();
    m_monitorResult->SetNews();
    m_monitorResult->Show();
    m_monitorResult->SetClickActionEnableAll(false);
    // Keeping the world position stops the newspaper from jumping when its parent changes. From
    // now on a local position of zero means the page's own origin, which StartDialogInsertNews
    // moves it to.
    m_viewerNews->gameObject().SetParent(m_monitorResult->NewsPage(), Keep::WORLD);
    WaitForTap(Bind(this, &MatchingResultViewer::OnTapScreenFromViewNewsFirst));
    m_monitorResult->SetTitleVisible(true, false);
}

void MatchingResultViewer::WaitForTap(Action<> onTap) {
    m_screenTap->SetClickAction(std::move(onTap));
    m_screenTap->gameObject().SetActive(true);
    m_viewerNews->ShowTapSign(true);
}

// Undoes WaitForTap. The tap handlers call it before anything else, so a second tap during the
// movement can't start the next step twice.
void MatchingResultViewer::EndWaitForTap() {
    m_screenTap->SetClickAction({});
    m_screenTap->gameObject().SetActive(false);
    m_viewerNews->ShowTapSign(false);
}

void MatchingResultViewer::OnTapScreenFromViewNewsFirst() {
    EndWaitForTap();
    // The penalty needs both an online match and this player as the loser. The others go straight
    // to the total ranking.
    const bool isPunished =
        m_gameMode == ConstantsType::GameMode::ONLINE && m_loserUserId == UserSaveData::instance().m_id();
    StartRoutine(isPunished
                     ? StartDialogInsertNews(State::VIEW_PUNISHMENT_AD, std::string(SERIF_LAUGH))
                     : StartDialogInsertNews(State::VIEW_TOTAL_RESULT, std::string(SERIF_LAUGH_RESULT)));
}

// The newspaper drops into the monitor, and becomes one of its pages.
Routine MatchingResultViewer::StartDialogInsertNews(State nextState, std::string serif) {
    // The text is taken by value because it is read after a wait, when a reference to the caller's
    // temporary would no longer be valid.
    GameObject& news = m_viewerNews->gameObject();
    MyTween::Add(&news, MOVE_TIME)
        ->Move({}, &MyTween::EaseExpoIn)
        ->Scale(Scale(NEWS_SCALE), &MyTween::EaseExpoIn)
        ->Rotate(NEWS_TILT, &MyTween::EaseExpoIn);
    Sound(SeType::CHOCO_DASU, 1.0f, 0.24f);
    co_await Seconds(MOVE_TIME);
    Place(m_viewerNews->gameObject(), {}, NEWS_SCALE, NEWS_TILT);
    // From here the monitor counts as holding a page, so the next SetResultPage moves the
    // newspaper out before it brings another page in.
    m_monitorResult->m_viewPage = true;
    // On the way back from VIEW_NEWS the text is empty, and the state changes without a speech or
    // its waiting time.
    if (!serif.empty()) {
        m_objCharaDesk->SetMessage(Who::DIROVU, serif);
        m_objCharaDesk->ShowMessage(MOVE_TIME);
        co_await Seconds(m_objCharaDesk->GetCurrentAutoMessageViewTime(true) + 1.0f);
        m_objCharaDesk->HideMessege(MOVE_TIME);
    }
    ChangeState(nextState);
}

Routine MatchingResultViewer::StartViewPunishmentAd() {
    m_monitorResult->SetTitleVisible(true, true);
    m_monitorResult->SetPunishmentAd();
    m_monitorResult->SetClickActionEnableAll(false);
    m_monitorResult->NewsPage()->SetActive(false);
    // The newspaper's page was just switched off, so SetResultPage must not spend time moving it
    // out when the ranking comes.
    m_monitorResult->m_viewPage = false;
    co_await NextFrame();
    m_dialogPunishmentAd->Show(MOVE_TIME, Way::RIGHT_IN_OUT_EASE_EXPO);
}

// Waits for as long as the dialog takes to slide out, so that the ranking doesn't start underneath
// it.
Routine MatchingResultViewer::HidePunishmentAdDialog() {
    m_dialogPunishmentAd->Hide(MOVE_TIME, Way::LEFT_IN_OUT_EASE_EXPO);
    co_await Seconds(MOVE_TIME);
    ChangeState(State::VIEW_TOTAL_RESULT);
}

// Leaves the state alone. The balloon stays until a callback of the dialog hides it or
// StartViewResult sets a new remark.
void MatchingResultViewer::OnExemption() {
    m_objCharaDesk->SetAnimeDirovu(VudirivuzAduzur::AnimeState::AKIRE, VudirivuzAduzur::AnimeState::AKIRE);
    m_objCharaDesk->SetAnimeZovuve(CharacterZovuve::AnimeState::AKIRE, CharacterZovuve::AnimeState::AKIRE);
    m_objCharaDesk->SetMessage(Who::DIROVU, std::string(SERIF_EXEMPTION));
    m_objCharaDesk->ShowMessage(MOVE_TIME);
}

Routine MatchingResultViewer::StartViewResult() {
    m_monitorResult->SetTitleVisible(true, true);
    // Runs on the first visit alone. A return from the newspaper finds the page, the mood and the
    // remark as they were, and just gets the controls back.
    if (m_flgFirst) {
        Sound(SeType::GIRI2_CRAZY_APPLAUSE_1);
        m_playGameTypeIndex = static_cast<int32_t>(m_playMiniGameList.size()) + 1;
        co_await SetResultPage(MoveType::LEFT);
        // OnExemption may have left the characters in the other mood.
        m_objCharaDesk->SetAnimeDirovu(VudirivuzAduzur::AnimeState::LOL, VudirivuzAduzur::AnimeState::LOL);
        m_objCharaDesk->SetAnimeZovuve(CharacterZovuve::AnimeState::LOL, CharacterZovuve::AnimeState::LOL);
        SetComment();
    }
    m_objCharaDesk->ShowMessage(MOVE_TIME);
    // SetResultPage has already done this on a first visit, but a return from VIEW_NEWS skips that
    // call and would otherwise leave the monitor locked.
    m_monitorResult->SetClickActionEnableAll(true);
    m_buttonNext->gameObject().SetActive(true);
    m_buttonNext->Show(ViewArea::ViewWidth(), MOVE_TIME, 0.0f);
    m_buttonLeave->Show(ViewArea::ViewWidth(), MOVE_TIME, 0.0f);
    m_viewerLife->gameObject().SetActive(true);
    // Cleared at the very end, because the branch above suspends while the page moves in.
    m_flgFirst = false;
}

void MatchingResultViewer::SetComment() {
    struct Comment {
        std::string_view first, second;
    };
    constexpr Comment LOSER{"やっちまったな（笑）", "君こそズズベルだ！"},
        WINNER{"真剣だな～（笑）", "他も真剣にやれよ～！"}, SECOND{"よくやったよ（笑）", "結局２位だがな！"},
        OTHER{"平凡な記録だな（笑）", "でも、似合ってるぜ！"};
    const int32_t rank = GetMyTotalRank();
    // -1 stands for a match in which all are equal, so nobody is teased as its loser.
    const bool isLoser = m_loserUserId != -1 && m_loserUserId == UserSaveData::instance().m_id();
    // The loser is tested before the rank. In a match of two, the second is also the last and gets
    // LOSER, not SECOND.
    const Comment& comment = isLoser ? LOSER : rank == 1 ? WINNER : rank == 2 ? SECOND : OTHER;
    m_objCharaDesk->SetMessage(std::vector{SerifData(Who::DIROVU, std::string(comment.first)),
                                           SerifData(Who::DIROVU, std::string(comment.second))});
    m_objCharaDesk->SetSerifAutoShowTime(2.0f);
    m_objCharaDesk->SetSerifAutoHideTime(0.3f);
}

// Brings the newspaper out of the monitor at full size. The monitor, the buttons and the life
// viewer are put out of use first, so the tap that ends the reading can't press anything else.
Routine MatchingResultViewer::StartViewNews() {
    m_monitorResult->SetTitleVisible(true, true);
    m_monitorResult->SetClickActionEnableAll(false);
    m_objCharaDesk->HideMessege(0.1f);
    m_buttonNext->Hide(ViewArea::ViewWidth());
    m_buttonLeave->Hide(ViewArea::ViewWidth());
    m_viewerLife->gameObject().SetActive(false);
    const int32_t raised = m_viewerNews->m_flgResize ? 0 : MatchingResultNewsViewer::ResizeOffsetY / 2;
    // The newspaper is a descendant of the monitor, so the monitor's own height is taken off
    // again. With the monitor at 50 and nothing raised, y becomes -50.
    const Vec3 pos{0.0f, static_cast<float>(raised) - m_monitorResult->transform().LocalPosition().y};
    MyTween::Add(&m_viewerNews->gameObject(), MOVE_TIME)
        ->Move(pos, &MyTween::EaseExpoOut)
        ->Scale(Scale(1.0f), &MyTween::EaseExpoOut)
        ->Rotate(Vec3(), &MyTween::EaseExpoOut);
    co_await Seconds(MOVE_TIME);
    Place(m_viewerNews->gameObject(), pos, 1.0f, {});
    WaitForTap(Bind(this, &MatchingResultViewer::OnTapScreenFromViewNews));
}

void MatchingResultViewer::OnTapScreenFromViewNews() {
    EndWaitForTap();
    // Goes back the way it first came in. As m_flgFirst is false by then, StartViewResult doesn't
    // repeat the applause or change the page.
    StartRoutine(StartDialogInsertNews(State::VIEW_TOTAL_RESULT, {}));
}

// ---------------------------------------------------------------------------------------------------------
// Pages

void MatchingResultViewer::TurnPage(int32_t step, MoveType moveType) {
    // With 3 games there are 5 pages: 0 to 2 for the games, 3 for the newspaper and 4 for the
    // total.
    const auto games = static_cast<int32_t>(m_playMiniGameList.size()), pages = games + 2;
    // Adding pages keeps the sum from going negative, as % would keep the minus sign. From 0, a
    // step of -1 gives (0 - 1 + 5) % 5 = 4, and from 4 a step of 1 gives 0.
    auto turn = [&] { m_playGameTypeIndex = (m_playGameTypeIndex + step + pages) % pages; };
    turn();
    // A second step in the same direction jumps over the newspaper: back from 4 lands on 3, then
    // on 2.
    if (m_playGameTypeIndex == games && m_userIds.size() < 2) turn();  // nobody wrote about a lone player
    StartRoutine(SetResultPage(moveType));
}

// Swaps the page in the monitor for the one in m_playGameTypeIndex, which the caller sets
// beforehand. Clicks are off during both movements, so another turn can't begin halfway.
Routine MatchingResultViewer::SetResultPage(MoveType moveType) {
    const auto games = static_cast<int32_t>(m_playMiniGameList.size());
    m_monitorResult->SetClickActionEnableAll(false);
    if (m_monitorResult->m_viewPage)
        co_await m_monitorResult->MoveOutPage(moveType, m_monitorResult->NewsPage()->ActiveSelf());
    // The new content is set after the old page has left; earlier, it would change before the
    // player's eyes.
    const int32_t page = m_playGameTypeIndex;
    if (page == games) {
        m_monitorResult->SetNews();
    } else if (page == games + 1) {
        // When everybody shares the last place, 0 losers are passed, so none is marked. With 2 of
        // 4 at the bottom, it is 2.
        m_monitorResult->SetResultTotal(m_userTotalScore,
                                        IsEverybodyEqual() ? 0 : static_cast<int32_t>(m_loserUserIds.size()));
    } else {
        const auto index = static_cast<size_t>(page);
        m_monitorResult->SetResultMiniGame(m_playMiniGameList[index]->m_title, m_playUserGameData[index]);
    }
    co_await m_monitorResult->MoveInPage(moveType, page == games);
    m_monitorResult->SetClickActionEnableAll(true);
}

// ---------------------------------------------------------------------------------------------------------
// Choices

void MatchingResultViewer::OnClickUser(int32_t userId) {
    // Without a handler nobody would call the closing action, and the monitor would stay locked.
    if (!m_onShowUserInfo) return;
    m_monitorResult->SetClickActionEnableAll(false);
    m_onShowUserInfo(userId, Bind(this, [this] { m_monitorResult->SetClickActionEnableAll(true); }));
}

void MatchingResultViewer::OnClickRematch() {
    // A life is only checked for here, not taken. The wish is stored before END, where the owner
    // reads it.
    if (UserLifeData::instance().GetHasLifeNum() > 0) {
        m_rematchi = true;
        ChangeState(State::END);
    } else if (m_onShortOfLife) {
        // The state stays as it is while the dialog is open. Once it closes, the time is refreshed
        // and the input returns a moment later, so the player has to press again for his rematch.
        SetHitEnable(false);
        m_onShortOfLife(Bind(this, [this] {
            m_viewerLife->UpdateViewTime();
            StartRoutine(SetHitEnableDelay(true, 0.1f));
        }));
    }
}

void MatchingResultViewer::OnClickLeave() {
    m_rematchi = false;
    ChangeState(State::END);
}

}  // namespace game
