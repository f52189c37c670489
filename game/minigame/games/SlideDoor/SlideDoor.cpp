/*
 * Runs a turn: the finger drags the door, its release becomes a GamePlayData, and the door slides
 * on while a close-up shows the gap. PlayDoor is the spine, for practice and production alike; it
 * waits in AwaitPush until a record exists, whether measured here, received, substituted or timed
 * out. The measuring phone sends drags and the record, and the others replay both. isTapEnable
 * marks the time in which a push may happen, and m_slidesBack holds the one routine that returns
 * the door after a push too weak. After production, ViewResult hands over to the room's ending.
 */
#include "game/minigame/games/SlideDoor/SlideDoor.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/draw/Camera.h"
#include "engine/kernel/Phone.h"
#include "engine/kernel/Time.h"
#include "engine/widget/HitBox.h"
#include "engine/widget/UIPanel.h"
#include "game/core/ConstantsLayerName.h"
#include "game/core/UtilZuzubell.h"
#include "game/minigame/framework/MiniGame.h"
#include "game/minigame/framework/effects/Arrow.h"
#include "game/minigame/framework/effects/TimeoutBomb.h"
#include "game/minigame/framework/toolbox/Figures.h"
#include "game/minigame/framework/viewers/FingerMotionController.h"
#include "game/minigame/framework/viewers/LastMetreViewer.h"
#include "game/minigame/framework/viewers/MiniGameStartCutinViewer.h"
#include "game/minigame/games/SlideDoor/ShownPush.h"
#include "game/minigame/games/SlideDoor/Viewers.h"
#include "game/sound/SoundManager.h"

namespace game::slidedoor {
namespace {

constexpr int32_t COUNT_DOWN = 9;
// Fills the speed field of the message that tells of a push too weak to count. It is never made
// into a record.
constexpr int32_t FLICKSPEED_MISS = -99999;
// What the computer's pushes leave, in tenths of a door unit: the last one isn't drawn.
struct Gaps {
    int32_t least, end;
};
// Practice may slam, as its gaps go below zero. When it counts, the door is left 25 to 74.9 units
// open, about 12.5 to 37.5 cm.
constexpr Gaps PRACTICE_GAPS{-150, 350}, GAPS{250, 750};

constexpr Order ORDER_BOMB = 500;

// The first change comes when the hand touches the glass, at 0.5 / 2.6 = 0.19 of the loop.
constexpr MonitorFacts MONITOR{
    .atlas = "slidedoor2",
    .pictures = {"op_pull", "op_push", "op_shut"},
    .text = "ふすまをフリック！\nギリギリまで閉めろ！！",
    .operation = ConstantsType::GameOperationType::PRESS,
    .fingerPos = {-60, -40},
    .fingerAngle = -95.0f,
    .act = &shownpush::Act,
    .thing = "op_door",
    .changes = {{shownpush::DOWN / shownpush::LOOP, 0, 0.18f}, {0.54f, 1, 0.1f}, {0.99f, 2, 0.0f}}};

constexpr Vec3 HAND_POS{-10, 87}, ARROW_POS{-20, -40}, ARROW_SCALE{0.55f, 0.9f, 1.0f};
constexpr float GHOST_ALPHA = 0.45f;

}  // namespace

// Tells the shared turn logic which of this game's message keys to use for its steps and records.
SlideDoorController::SlideDoorController()
    : OwnTurns({.readyGame = static_cast<int32_t>(SendKey::READY_GAME),
                .practiceFinish = static_cast<int32_t>(SendKey::PRACTICE_FINISH),
                .record = static_cast<int32_t>(SendKey::RESULT),
                .practiceRecord = static_cast<int32_t>(SendKey::FLICK_FUSUMA_PRACTICEGAME)}) {}

// ---------------------------------------------------------------------------------------------------------
// Build

void SlideDoorController::Init() {
    m_practiceEnabled = true;
    gameObject().Find("UI Root/Camera")->SetActive(false);  // the room has its own
    GameObject& scene = GetUIPanel()->gameObject();
    // The room comes first, because its camera becomes the main one and the grip is made with that
    // camera.
    m_room = Room::Create(scene);
    mainCamera = m_room->cam3D;
    GameObject* glass = Util::CreateGameObject(&scene, "Glass");
    // Far larger than the screen, so that a push can start anywhere and not just on the door.
    glass->AddComponent<HitBox>()->SetSize({9000, 9000, 0});
    m_grip = Grip(*glass, *mainCamera);
    BuildUI();
    CreateSeControll(SeType::TSUPPARI_SE01);  // his snore, which follows the finger
    AddReceivers(4);
    AddDragReceivers();
    // Elsewhere m_debug stays empty, which SpeedLeaving checks before it takes the friction from
    // there.
    if constexpr (DEVELOPMENT) m_debug = gameObject().AddComponent<SlideDoorDebug>();
}

void SlideDoorController::BuildUI() {
    // The overlay is the parent of all that follows, and it lies on another layer than the room.
    GameObject& ui = BuildOverlay(CUTIN, MONITOR, {.atlas = ATLAS});
    timeBomb = TimeoutBomb::CreateObject(&ui);
    timeBomb->Init();
    timeBomb->SetDepth(ORDER_BOMB);
    timeBomb->SetBombPos(TimeoutBomb::BombPos::BOTTOM_RIGHT);
    timeBomb->SetBombDirection(TimeoutBomb::BombDir::LEFT);

    fingerParent = Util::CreateGameObject(&ui, "Finger");
    fingerParent->transform().SetLocalPosition(HAND_POS);
    fingerParent->transform().SetLocalAngles({0, 0, -95});
    fingerParent->transform().SetLocalScale({0.8f, 0.8f, 1});
    m_fingerMotion = FingerMotionController::CreateObject(fingerParent.get());
    // The motion may be missing; OnStep and ShowHand test for it too, and then the hand simply
    // stands still.
    if (m_fingerMotion) m_fingerMotion->SetOperationType(FingerMotionController::OperationType::PRESS, true);
    fingerParent->SetActive(false);
    m_arrow = Arrow::CreateObject(&ui, false);
    m_arrow->Init();
    m_arrow->SetDirection(Arrow::Dir::RIGHT, false);
    m_arrow->SetSpeed(1.2f);
    // The orders count down from the bomb: prompt 499, arrow 498, close-up 497, so that the clock
    // is covered by none of them.
    m_arrow->SetSortingOrder(ORDER_BOMB - 2);
    m_arrow->transform().SetLocalScale(ARROW_SCALE);
    m_arrow->transform().SetLocalPosition(ARROW_POS);

    m_prompt = &AddPanel(ui, "PanelShimero", ORDER_BOMB - 1)->gameObject();
    Pictures pictures{ATLAS};
    pictures.Solid(*m_prompt, "ShimeroBack", {0, 0, 0, 0.5f}, 2500, 100, {}, Pivot::CENTER);
    pictures.Text(*m_prompt, "ShimeroTxt", 50, 3, "フリックでふすまを閉めろ！");
    m_prompt->transform().SetLocalPosition({0, UtilZuzubell::ViewSize().y * 0.5f - 280.0f});
    // Starts folded; ShowPrompt opens it.
    m_prompt->transform().SetLocalScale(FOLDED);

    m_closeUp = LastMetreViewer::Create(ui, {.atlas = ATLAS,
                                             .vehicle = "close_up_door",
                                             .scenery = "close_up_post",
                                             .limit = 1040.0f,
                                             .halfAt = 12.0f,
                                             .decimals = 1,
                                             .arrowUp = 300.0f,
                                             .face = {-300.0f, 222.0f},
                                             .faceScale = 0.8f,
                                             .cap = "close_up_hood"});
    m_closeUp->SetOrder(ORDER_BOMB - 3);
    m_closeUp->Place(-375.0f, 360.0f);

    zovuve = Bear::Create(ui);
    // Last, so that the children built above are on the UI layer as well.
    SetLayerChildren(ui, ConstantsLayerName::L_UI_ID);
}

void SlideDoorController::OnStep() {
    // Reads the door itself and not the rules, so the number runs along with the picture. Outside
    // a slide m_slides is false, and dragging doesn't touch the close-up.
    if (m_slides) m_closeUp->SetGap((FUSUMA_RANGE - m_room->doors->X()) * UNIT_CM);
    if (m_fingerMotion && fingerParent->ActiveSelf()) MoveHand();
}

// ---------------------------------------------------------------------------------------------------------
// States

void SlideDoorController::ResetParam() {
    // Stopped before the rest, since TryAgain would otherwise allow touches and show the hand
    // again in the middle of the next turn.
    m_slidesBack.Stop();
    isTapEnable = m_slides = false;
    m_closeUp->Hide(true);
    // Before the room's reset, as hiding the hand still moves the door and ends the snore.
    ShowHand(false);
    ShowPrompt(false);
    m_room->Reset();
    zovuve->Refresh();
    HidePlates(-1.0f, true);
    m_startCutin->SetInfo(m_turn.isOwn, activePlayerInfo()->m_userName, true);
}

Routine SlideDoorController::Before3DGameAnime() {
    m_reEntryFade->SetAlpha(1.0f);
    m_reEntryFade->Fade(0.0f, 1.0f, &MyTween::EaseLiner);
    co_await Seconds(0.5f);
    SoundManager::instance().PlayBgm(SoundManager::BgmType::MINUT);
    co_await Seconds(0.5f);
    ShowPlayerPlate(0.0f);
    if (m_turn.isOwn) co_await Seconds(0.5f);
    // The bear greets on the first play only and stays through the cut-in, so leaving is tied to
    // the same condition.
    if (isFirstPlay()) co_await zovuve->Greet();
    co_await ShowStartCutin();
    ShowSpectatorViewer(0.0f);
    if (isFirstPlay()) co_await zovuve->Disappear();
    // Set once the cut-in is over, just before play starts.
    SetReconnectingPoint(ReConnectingPoint::VIEW_CUTIN);
    Enter(Step::PLAY);
}

// ---------------------------------------------------------------------------------------------------------
// The push

Routine SlideDoorController::PlayDoor() {
    // Practice and production share this routine and differ only at its end: production goes on to
    // the result, practice is judged by the bear and then leads to production.
    const bool isPractice = IsPractice();
    co_await AnnounceRun(0.5f);
    co_await m_room->doors->BringIn(isPractice);
    if (std::optional<GamePlayData> forced = ForcedPlay()) SaveRecord(*forced);
    // A record may be there already, forced or known from before. Then there is nothing to wait
    // for, and the door slides at once.
    if (ContainPlayData()) {
        LeaveStageToLord();
    } else {
        co_await AwaitPush();
    }
    // From here a record exists whichever way was taken, so ActivePlayerPlayData can be read.
    SetRunReconnectingPoint();
    const GamePlayData play = ActivePlayerPlayData();
    if (!play.IsTimeOver()) {
        m_closeUp->Show(AvatarOf(activePlayerInfo()));
        m_slides = true;
        // The same Glide that graded the push moves the door, so it comes to rest at the gap the
        // record states.
        co_await m_room->doors->Slide(play.Slide(), isPractice, Bind(this, &SlideDoorController::OnSlam));
        m_slides = false;
        if (play.m_gameResType == GameResusltType::OVER) {
            m_closeUp->Wreck();  // no gap at all isn't the best one
        } else {
            // Corrects the running number to the recorded gap, which is rounded to a millimetre
            // and is 0 up to one centimetre.
            m_closeUp->Rest(play.Gap());
        }
    }
    co_await Seconds(0.3f);
    // In production the close-up stays a little longer, yet is told to go before the first snore
    // rises at 0.7 seconds.
    ExecDelay(isPractice ? 0.0f : 0.6f, Bind(this, [this] { m_closeUp->Hide(); }));
    if (!isPractice) {
        Enter(Step::RESULT);
        co_return;
    }
    co_await zovuve->Judge(play.m_gameResType);
    co_await zovuve->Disappear();
    // Practice ends for all together; the door is made ready again only after that.
    co_await WaitSyncForPractice();
    co_await m_room->doors->PracticeRefresh();
    StartProduction();
}

void SlideDoorController::ResetForProduction() { isTapEnable = false; }

// Bear and lord have something to say.
void SlideDoorController::LeaveStageToLord() {
    ShowWatching(false);
    if (!IsPractice()) LeaveMusicFor(SeType::ZUZUCURE_WIND, 1.0f);  // the night outside
}

// Runs on each phone until the record is there or the clock is out. Only where MeasuresHere holds
// is the finger followed and the hand shown; onlookers wait for messages.
Routine SlideDoorController::AwaitPush() {
    m_grip.Reset();
    m_heldSteps = 0;
    isTapEnable = true;
    timeBomb->SetCount(COUNT_DOWN);
    timeBomb->StartAnimation(0.0f);
    m_room->doors->ShowGuides(true);
    m_room->snore->ShowRing(true);
    ShowHand(MeasuresHere());
    ShowPrompt(MeasuresHere());
    while (!ContainPlayData() && !timeBomb->timeoutFlg) {
        if (PlaysSubstitute()) {  // who is back tells it to those who haven't seen him go
            // The owner sends the substitute to the others, while onlookers note it for
            // themselves. Both build it from the shared values, so they get the same push.
            if (m_turn.isOwn) {
                SendRecord(Substitute());
            } else {
                SaveRecord(Substitute());
            }
        } else if (MeasuresHere()) {
            FollowFinger();
        }
        co_await NextFrame();
    }
    // Cleared first, so that late drags are ignored. Stopping m_slidesBack next matters as much,
    // because TryAgain would set it to true again.
    isTapEnable = false;
    m_slidesBack.Stop();
    m_room->doors->ShowGuides(false);
    m_room->snore->ShowRing(false);
    LetGo();
    ShowHand(false);
    ShowPrompt(false);
    LeaveStageToLord();
    // The clock ran out with nothing pushed. The measuring phone says so, and the others learn it
    // from that record.
    if (MeasuresHere() && !ContainPlayData())
        SendRecord(GamePlayData(m_turn.userId, GamePlayData::FLICKSPEED_TIMEOVER, 0, false));
    // A time-over may arrive before the clock here has run down. Then the explosion is forced, so
    // that everyone sees it.
    if (!ContainPlayData() || ActivePlayerPlayData().IsTimeOver()) {
        timeBomb->forcedExpFlg = !timeBomb->timeoutFlg;
        timeBomb->startExpFlg = true;
        co_await Until([this] { return timeBomb->isFinished; });
        if (!ContainPlayData()) co_await ResultWaitDialog();
    }
    timeBomb->FinishAnimation();
}

// His own phone knows how hard he pushed. Nobody waits for ever.
Routine SlideDoorController::ResultWaitDialog() {
    // Leaves a record behind in each case: the one that arrives, the substitute for a player who
    // has gone, or a time-over when the wait has lasted too long. PlayDoor relies on that.
    StartResultWait(true, SYNC_WAIT_START_DELAY);
    while (!ContainPlayData() && !PlaysSubstitute() && !isSyncTimeout()) co_await NextFrame();
    _EndResultWaitSync();
    if (ContainPlayData()) co_return;
    SaveRecord(PlaysSubstitute() ? Substitute()
                                 : GamePlayData(m_turn.userId, GamePlayData::FLICKSPEED_TIMEOVER, 0, false));
}

void SlideDoorController::FollowFinger() {
    // Whether he held it is read before Step changes it. The pair tells the first touch, the hold
    // and the release apart.
    const bool wasHeld = m_grip.IsHeld(), isHeld = m_grip.Step(isTapEnable);
    if (wasHeld && !isHeld) return EndPush();
    if (!isHeld) return CallFinger();
    if (!isTapEnable) return;
    // A new hold starts from nothing: an earlier try must lend it neither speed nor way.
    if (!wasHeld) {
        m_speed.Clear();
        m_heldSteps = 0;
        m_moved = 0.0f;
        ShowHand(false);
        ShowPrompt(false);
    }
    // Screen pixels become design pixels, so that a push counts alike on different screens.
    const float way = m_grip.LastStep().x * screenRatio();
    m_moved += way;
    m_speed.Add(way);
    ++m_heldSteps;
    // The way since the touch, not the last step: 100 design pixels make 23.1 door units.
    const float x = m_moved * shownpush::DRAG_GAIN;
    Drag(x);
    SendRPC(SendKey::DRAG_FUSUMA, {m_turn.userId, x});
}

// One that was down before the door had come pushes nothing. The arrow tells it once.
void SlideDoorController::CallFinger() {
    // Touching but not holding. m_isIdle remembers it, so sound and arrow come once a touch and
    // not each frame.
    const bool isIdle = isTapEnable && isTouching();
    if (isIdle && !m_isIdle) {
        Sound(SeType::COMMON_CANCEL);
        m_arrow->transform().SetLocalScale(ARROW_SCALE);
        MyTween::Add(&m_arrow->gameObject(), 0.14f, 0.0f, MyTween::Loop::PING_PONG_ONCE)
            ->Scale(ARROW_SCALE * 1.8f, &MyTween::EaseSineOut);
    }
    m_isIdle = isIdle;
}

// A flick becomes a record, which ends the loop in AwaitPush. Anything weaker is told to the
// onlookers, and the door goes back for another try.
void SlideDoorController::EndPush() {
    // Read before the door slides back. Speed and place are sent as hundredths: a mean of 9.1 at
    // 12.5 units becomes 910 and 1250.
    const float x = m_room->doors->X();
    m_heldSteps = 0;
    if (m_speed.IsFlick())
        return SendRecord(
            GamePlayData(m_turn.userId, RoundToInt(m_speed.Mean() * 100.0f), RoundToInt(x * 100.0f), false));
    SendRPC(SendKey::FLICK_FUSUMA_GAME, {m_turn.userId, FLICKSPEED_MISS, x});
    // No new push while the door slides back; TryAgain allows it again.
    isTapEnable = false;
    LetGo();
    m_slidesBack.Stop();
    m_slidesBack = StartRoutine(TryAgain());
}

Routine SlideDoorController::TryAgain() {
    co_await m_room->doors->SlideBack();
    // He may push as soon as the door is back. The hand waits another 0.8 seconds and stays away
    // if he has already taken hold.
    isTapEnable = true;
    co_await Seconds(0.8f);  // he sees how hard that was
    if (isTapEnable && !m_grip.IsHeld()) ShowHand(true);
}

// Used for the own finger and for drags that come from the player's phone, so both look and sound
// alike. x is the way since the touch, in door units.
void SlideDoorController::Drag(float x) {
    // The first drag after LetGo begins a new snore and counts from 0 again.
    if (!m_room->snore->HearsPush()) {
        m_room->snore->Begin();
        PlayLoopSeControll(SeType::TSUPPARI_SE01);
        m_draggedTo = 0.0f;
    }
    m_room->doors->Move(x);
    // The snore wants steps in design pixels, so the difference is divided by the gain: from 23.1
    // to 25.41 units is a step of 10. The door is moved first, as its new place is passed along.
    m_room->snore->Add((x - m_draggedTo) / shownpush::DRAG_GAIN, m_room->doors->X());
    m_draggedTo = x;
    SetPitchSeControll(SeType::TSUPPARI_SE01, 0.8f + m_room->snore->Size());
}

// Ends what Drag began, after a release and also when the clock cuts a push short.
void SlideDoorController::LetGo() {
    m_room->snore->End();
    StopSeControll(SeType::TSUPPARI_SE01, 0.5f);
}

// Onlookers see the door in his hand, and how it slides back when that was nothing.
void SlideDoorController::AddDragReceivers() {
    const auto add = [this](SendKey key, auto react) {
        m_messages.Add(key,
                       Bind(this,
                            [this, react](const MessageFields& fields) {
                                // Heeds only the player whose turn it is, and only while a push is
                                // awaited, so that a late message can't pull at a door that slides
                                // already.
                                if (isTapEnable && !ContainPlayData() && fields.Get(0, -1) == m_turn.userId)
                                    react(fields);
                            }),
                       true, {.numbers = 2, .senderField = 0});
    };
    add(SendKey::DRAG_FUSUMA, [this](const MessageFields& fields) {
        // He has hold of it again, so the way back stops; otherwise two would move the door at
        // once.
        m_slidesBack.Stop();
        Drag(fields.Get(1, 0.0f));
    });
    add(SendKey::FLICK_FUSUMA_GAME, [this](const MessageFields&) {
        m_slidesBack.Stop();
        LetGo();
        // Only the sliding back, without TryAgain: an onlooker needs no hand and his isTapEnable
        // has to stay true for further drags.
        m_slidesBack = StartRoutine(m_room->doors->SlideBack());
    });
}

void SlideDoorController::OnSlam() {
    // Called by the sliding door when it hits the end. Practice keeps to the plain crash; shaking
    // and vibration are for when it counts.
    if (IsPractice()) return Sound(SeType::FUSUMA_CRASH);
    PlayClimax(SeType::FUSUMA_CRASH, SeType::CLIMAX_SLAM);
    StartRoutine(m_room->Shake(0.4f));
    Vibration(true);
}

void SlideDoorController::ShowPrompt(bool on) {
    MyTween::Add(m_prompt.get(), 0.3f)->Scale(on ? Vec3(1, 1, 1) : FOLDED);
}

void SlideDoorController::ShowHand(bool on) {
    // Undoes what MoveHand did to door, ghost and snore, but only if the hand was showing. Without
    // that test, the call after a push would move the player's door back to 0 just before it
    // slides.
    if (!on && fingerParent->ActiveSelf()) {
        m_room->doors->Move(0.0f);
        m_room->doors->ShowGhost(0.0f, 0.0f);
        m_room->snore->End();
    }
    fingerParent->SetActive(on);
    m_arrow->gameObject().SetActive(on);
    if (on && m_fingerMotion) m_fingerMotion->RePlay();
}

// It pulls the door back and pushes it as hard as one should; what then slides on is its ghost.
void SlideDoorController::MoveHand() {
    using namespace shownpush;
    // Whole loops are cut off, the rest becomes seconds: 1.5 loops are 1.3 seconds into the second
    // one.
    const float loops = m_fingerMotion->GetLoopProgress(), time = std::fmod(loops, 1.0f) * LOOP;
    const float way = HandAt(time);
    fingerParent->transform().SetLocalPosition(HAND_POS + Vec3(way, 0));
    m_arrow->SetDirection(PullsAt(time) ? Arrow::Dir::LEFT : Arrow::Dir::RIGHT, false);
    const bool isDown = time > DOWN && time < UP;
    m_room->doors->Move(isDown ? way * DRAG_GAIN : 0.0f);
    // The ghost slides on past the end of the loop: at 0.3 seconds into a new one, 0.3 + 2.6 - 2.0
    // = 0.9 have passed since the release.
    const float sinceUp = time >= UP ? time - UP : time + LOOP - UP;
    // In the first loop nothing has been let go before UP, so there is no ghost yet.
    const bool hasGhost = !isDown && (loops > 1.0f || time >= UP);
    m_room->doors->ShowGhost(hasGhost ? SlidAt(sinceUp) : 0.0f, hasGhost ? GHOST_ALPHA : 0.0f);
    Snore& snore = *m_room->snore;  // his bubble fills the ring
    // The frame of the touch only begins the snore; steps are added from the next frame on.
    // m_handWas is kept up in each frame, so the first step is no jump.
    if (isDown && snore.HearsPush()) {
        snore.Add(way - m_handWas, m_room->doors->X());
    } else if (isDown) {
        snore.Begin();
    } else {
        snore.End();
    }
    m_handWas = way;
}

// A result chosen in development, made by a real push so that slide and grading run as usual. Gaps
// are tenths of a unit: 130 is 13 units or 6.5 cm, and -150 lies beyond the end and slams.
std::optional<GamePlayData> SlideDoorController::ForcedPlay() const {
    if (!DEVELOPMENT) return {};
    int32_t gap = 0;
    switch (m_debResultControllType) {
        case GameResusltType::CRAZY: gap = 130; break;
        case GameResusltType::NICE: gap = 380; break;
        case GameResusltType::CHICKEN: gap = 550; break;
        case GameResusltType::OVER: gap = -150; break;
        case GameResusltType::TIME_OVER:
            return GamePlayData(m_turn.userId, GamePlayData::FLICKSPEED_TIMEOVER, 0, false);
        default: return {};
    }
    return GamePlayData(m_turn.userId, SpeedLeaving(gap), 0, false);
}

// ---------------------------------------------------------------------------------------------------------
// The result

Routine SlideDoorController::ViewResult() {
    // Who comes back at this point finds the last picture set by ReconnectingViewResult, so the
    // ending isn't played again.
    const bool hasEnded = isSelfReconnected && m_reconnectingPoint == ReConnectingPoint::VIEW_RESULT;
    HidePlates(0.0f, true);
    FillResult();
    if (!hasEnded) co_await m_room->EndingOf(ActivePlayerPlayData().m_gameResType);
    co_await CloseTurn(0.2f);
}

Verdict SlideDoorController::VerdictOf(const GamePlayData& play) const {
    return {.type = play.m_gameResType,
            .record = play.m_endRecord,
            .unit = ResultStage::ValueType::CENTI_METER_F1,
            .point = play.Point(m_crazyScoreRate),
            .detail = play.m_endRecord};
}

// ---------------------------------------------------------------------------------------------------------
// Shared values: how hard the computer pushes for each player, in the practice and when it counts

int32_t SlideDoorController::SpeedLeaving(int32_t gap) const {
    // Takes tenths of a unit and gives hundredths of a speed, as GamePlayData wants it. For 250:
    // (0.96 + 0.04 * 110) / 0.65 = 8.246, hence 824.
    const Friction friction = m_debug ? m_debug->friction : Friction();
    return ToInt(friction.SpeedForGap(static_cast<float>(gap) / 10.0f) * 100.0f);
}

void SlideDoorController::SetShareData() {
    Random& dice = Phone::Current().GameRandom();
    for (size_t i = 0; i < m_userIds.size(); ++i) {
        const int32_t practice = SpeedLeaving(dice.Int(PRACTICE_GAPS.least, PRACTICE_GAPS.end));
        const int32_t push = SpeedLeaving(dice.Int(GAPS.least, GAPS.end));
        // The order matters: Substitute reads the practice push at index 0 and the real one at
        // index 1.
        SharePlayerValues({static_cast<float>(practice), static_cast<float>(push)});
    }
}

GamePlayData SlideDoorController::Substitute() const {
    const Gaps gaps = IsPractice() ? PRACTICE_GAPS : GAPS;
    // The widest gap needs the slowest push, so the largest gap gives the lower limit and the
    // least gap the upper one: 517 to 824 when it counts.
    const float speed =
        ActivePlayerValue(IsPractice() ? 0 : 1, static_cast<float>(SpeedLeaving(gaps.end - 1)),
                          static_cast<float>(SpeedLeaving(gaps.least)));
    return GamePlayData(m_turn.userId, ToInt(speed), 0, true);
}

// ---------------------------------------------------------------------------------------------------------
// Coming back

Routine SlideDoorController::ReconnectingViewCutin() {
    // The bear was greeting when the connection went, so he is simply set in place and then leaves
    // as usual.
    zovuve->Stand();
    co_await ReturnToCutin(SoundManager::BgmType::MINUT);
    ShowSpectatorViewer(0.0f);
    co_await zovuve->Disappear();
}

Routine SlideDoorController::ReconnectingPlayProduction() {
    return ReturnToPlay(SoundManager::BgmType::MINUT);
}

Routine SlideDoorController::ReconnectingViewResult() {
    const GamePlayData play = ActivePlayerPlayData();
    // The picture is complete before the fade lets anyone see it.
    m_room->ShowLastPicture(play.m_gameResType, play.Gap());
    return FadeOutForReconnecting();
}

// ---------------------------------------------------------------------------------------------------------
// Whoever plays it well

std::optional<Vec2> SlideDoorController::Finger(float speed) {
    constexpr int32_t STEPS = 8;
    const auto* game = GetSceneController<SlideDoorController>();
    // No finger means that it is lifted. After eight held steps it lets go, enough to fill the
    // seven that PushSpeed looks at.
    if (!game || !game->isTapEnable || game->m_heldSteps >= STEPS) return {};
    return Vec2{250.0f + speed * static_cast<float>(game->m_heldSteps), 500.0f};
}

}  // namespace game::slidedoor

namespace game {

// A const at namespace scope would be private to its file, so extern makes it visible to others.
// The finger moves 8.5 a step, above the 8 that seven steps need for a flick.
extern constinit const MiniGame SlideDoorGame{
    .scene = {"SlideDoor", MakeMiniGame<slidedoor::SlideDoorController>},
    .finger = [] { return slidedoor::SlideDoorController::Finger(8.5f); }};

}  // namespace game
