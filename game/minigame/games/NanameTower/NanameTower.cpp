// The scene, the rules and the play. What follows a play is in Endings.cpp.
#include "game/minigame/games/NanameTower/NanameTower.h"

#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/draw/Camera.h"
#include "engine/kernel/Phone.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Util.h"
#include "game/minigame/framework/MiniGame.h"
#include "game/minigame/framework/effects/Arrow.h"
#include "game/minigame/framework/effects/CommonAnimationEventY.h"
#include "game/minigame/framework/effects/TimeoutBomb.h"
#include "game/minigame/framework/toolbox/Figures.h"
#include "game/minigame/framework/toolbox/GameObjectRewinder.h"
#include "game/minigame/games/NanameTower/AngleNavigator.h"
#include "game/minigame/games/NanameTower/Crowd.h"
#include "game/minigame/games/NanameTower/Hostess.h"
#include "game/minigame/games/NanameTower/Scenery.h"
#include "game/minigame/games/NanameTower/Tower.h"

namespace game::nanametower {
namespace {

using ListState = Crowd::ChibiListState;

// Start and end of the camera's path as the tower goes from upright to TOWER_ANGLE_MAX;
// AdjustCamera() mixes them.
constexpr Vec3 CAMERA_START_POS{60, 0}, CAMERA_END_POS{310, 0};
constexpr float CAMERA_START_SIZE = 1.1f, CAMERA_END_SIZE = 1.6f;
constexpr Vec3 CHIBI_OVERALL_POS_MAX{500, 0};  // the crowd gives way to the tower
constexpr int32_t PLAY_TIME = 8;
constexpr Vec3 ARROW_SCALE{0.8f, 0.9f, 1.0f};

// ANGLE is a mark in the texts, for which ReplaceTxt() puts the number of the current target.
constexpr std::string_view TXT_ANGLE_VALUE = "ANGLE", TXT_TELOP = "ドラッグで塔を倒せ！";
constexpr std::string_view TXT_ZADED_INTRO[] = {
    "[000000]大変じゃ！\nピサの斜塔が\n斜めじゃない！[-]",
    "[000000]限界は地面から\n[-][D41A1A]ANGLE度[-][000000]じゃな！\nギリギリまで\n攻めてやれ！[-]"};

constexpr CutinFacts CUTIN{.atlas = ATLAS,
                           .at = {20, -120},
                           .angle = 1.5f,
                           .layers = {{.picture = "cutin_angel_01", .pivot = Pivot::BOTTOM},
                                      {.picture = CutinFacts::FACE, .at = {0, 274}, .scale = 0.985f},
                                      {.picture = "cutin_angel_02", .at = {0, 298}}},
                           .balloon = {.words = "お任せ下さい！"}};
// The tower follows the hand, and stands upright again when it comes back.
constexpr MonitorFacts MONITOR{.atlas = ATLAS,
                               .pictures = {"op_shato_01", "op_shato_02"},
                               .text = "目標の角度ギリギリまで倒せ！",
                               .operation = ConstantsType::GameOperationType::DRAG,
                               .fingerPos = {-122, -75},
                               .fingerAngle = -36,
                               .fingerScale = {-1, 1, 1},
                               .changes = {{45.0f / 158.0f, 1, 0.6f}, {148.0f / 158.0f, 0, 0.2f}}};

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// The scene

void NanameTowerController::SetStateInit() {
    isTimeoutWithExp = false;
    RecvCallBack_Add(SendKey::TOUCH_PHASE,
                     Bind(this,
                          [this](const MessageFields& fields) {
                              if (fields.IsFrom(activePlayerUserId())) m_isMoving = fields.Get(1, 0) == 1;
                          }),
                     false, {.numbers = 2, .senderField = 0});
}

// Builds everything that the rewinder brings back between plays. The tower comes before the
// navigator, the arrow and the grip, which need it or its sorting order.
void NanameTowerController::InitObj() {
    Pictures pictures;
    auto* panelBG = Util::CreateObject<UIPanel>(&panelMain->gameObject(), "PanelBG");
    panelBG->SetDepth(2);
    auto* panelObj = Util::CreateObject<UIPanel>(&panelMain->gameObject(), "PanelObj");
    panelObj->SetDepth(3);
    m_scenery = Util::CreateObject<Scenery>(&panelBG->gameObject(), "Scenery");
    m_scenery->Build(*panelBG, pictures);
    m_tower = Tower::Create(panelObj->gameObject(), pictures);
    m_tower->onHit += Bind(this, [this](float speed) {
        Vibration();
        // The speed is limited first, so even a light hit shakes a little and a hard one not too
        // much: the strength lies between 0.45 and 3.15.
        StartRoutine(CameraVibration(0.4f, std::clamp(speed, 0.5f, 3.5f) * 0.9f, 1.25f));
    });
    m_tower->onFirstHit += Bind(this, &NanameTowerController::OnFirstHit);
    m_navigator = AngleNavigator::Create(*m_tower, pictures);
    m_crowd = Crowd::Create(panelObj->gameObject(), pictures);
    m_arrow = Arrow::CreateObject(&panelObj->gameObject(), false);
    m_arrow->Init();
    m_arrow->SetDirection(Arrow::Dir::RIGHT, false);
    m_arrow->SetSpeed(1.2f);
    m_arrow->SetSortingOrder(Tower::TOWER_SORTING_ORDER + 4);
    m_arrow->transform().SetLocalPosition({-5, 220});
    m_arrow->transform().SetLocalAngles({0, 0, -22});
    m_arrow->transform().SetLocalScale(ARROW_SCALE);
    // One step above the smoke, so that the dome can bounce out in front of it.
    UIPanel* beforeDust = AddPanel(m_tower->gameObject(), "Dome", Tower::SMOKE_SORTING_ORDER + 1);
    m_dome = pictures.Redden(pictures.Add(beforeDust->gameObject(), "dome", "tower_03"), 0.3f);
    // Hidden until DropDome(). CollapseTower() therefore gives it its red at once instead of
    // fading it.
    m_dome->gameObject().SetActive(false);
    m_flash =
        Pictures().Add(AddPanel(m_crowd->gameObject(), "Flash", Tower::SMOKE_SORTING_ORDER + 1)->gameObject(),
                       "flash", "lightning_01");
    // Invisible until TakePhotos() fades it from full to nothing.
    m_flash->SetAlpha(0.0f);
    m_grip = Grip(m_tower->towerObj(), *mainCamera);
    // `pictures` ends with this function, so the list moves to the controller, where
    // CollapseTower() goes through it.
    red_fill = std::move(pictures.red_fill);
    m_rewinder = panelMain->gameObject().AddComponent<GameObjectRewinder>()->SetupAllChildObject();
    // Must stay last: the restore point holds the scene as it is now, and ResetParam() goes back
    // to it before each play.
    m_rewinder->MakeRestorePoint(true);
}

void NanameTowerController::InitUI() {
    m_hostess = Hostess::Create(panelUI->gameObject(), panelFront->gameObject());
    BuildAids();
    timeoutBomb->SetDepth(1);
    timeoutBomb->SetBombDirection(TimeoutBomb::BombDir::LEFT);
    timeoutBomb->SetBombPos(TimeoutBomb::BombPos::TOP_RIGHT);
    timeoutBomb->SetFuseLength(0.5f);
    FinishUI(CUTIN, MONITOR);
    m_resultDialog->SetUnit(CommonMinigResultY::ValueType::DO_F1);
}

// The plate at the side with the limit, and the band across the screen that says what to do. The
// plate's text is set in SetNaviPanelPos(), because the target differs from play to play.
void NanameTowerController::BuildAids() {
    Pictures pictures;
    GameObject& ui = panelUI->gameObject();
    angleNavigator_side = pictures.Add(ui, "navi_side", "targetpanel_01", {}, Pivot::TOP_LEFT);
    angleNavigator_side->transform().SetLocalScale(Scale(0.65f));
    angleNavigatorLabel_side =
        pictures.ColoredText(angleNavigator_side->gameObject(), "label_side", 86, Pivot::LEFT, COLOR_RED);
    angleNavigatorLabel_side->transform().SetLocalPosition({122, -166});
    fukidashiTelopObj = Util::CreateGameObject(&ui, "FukidashiTelop");
    fukidashiTelopObj->transform().SetLocalPosition({0, 320});
    pictures.Solid(*fukidashiTelopObj, "fukidashi", {0, 0, 0, 0.5f}, ToInt(screenSize().x), 150, {},
                   Pivot::CENTER);
    CommonLabel* labelTelop =
        pictures.ColoredText(*fukidashiTelopObj, "labelTelop", 40, Pivot::CENTER, {1, 1, 1}, {0, 0, 0}, 2.0f);
    labelTelop->SetParam(CommonLabel::ParamType::TEXT, std::string(TXT_TELOP));
}

void NanameTowerController::ResetParam() {
    *CommonAnimationEventY::isPlay = true;
    StopSe(true);
    // The restore comes first, since the resets below set their own state on top of it.
    m_rewinder->Restore(true);
    m_scenery->Reset();
    m_tower->Reset();
    m_navigator->Hide();
    m_crowd->Reset();
    // In the first play she is hidden, because StartSetAnime() lets her come in; in later ones she
    // stands there from the start.
    m_hostess->Reset(!isFirstPlay());
    m_arrow->gameObject().SetActive(false);
    // Flat, and so invisible, until ShowAids() unfolds it.
    fukidashiTelopObj->transform().SetLocalScale({1, 0, 1});
    SetNaviPanelPos(false, 0.0f);
    SetEvalThreshold(playNumIdx());
    // After the resets, so that tower, camera and crowd start together from the upright position.
    ShowTowerAngle(0.0f);
    isRunningTimeupAnimation = false;
}

// Everything follows the angle in a straight line: at half of TOWER_ANGLE_MAX the camera is at x =
// 185 with size 1.35, and the crowd has moved 250 to the right.
void NanameTowerController::AdjustCamera(float towerAngle) {
    const float part = towerAngle / TOWER_ANGLE_MAX;
    mainCamera->transform().SetLocalPosition(Lerp(CAMERA_START_POS, CAMERA_END_POS, part));
    mainCamera->SetOrthographic(Lerp(CAMERA_START_SIZE, CAMERA_END_SIZE, part));
    m_crowd->transform().SetLocalPosition(CHIBI_OVERALL_POS_MAX * part);
}

// Keeps the stored angle, the tower and the camera in step. What only shakes the tower calls
// Lean() directly and leaves the stored angle alone.
void NanameTowerController::ShowTowerAngle(float towerAngle) {
    currentTowerAngle = towerAngle;
    m_tower->Lean(towerAngle);
    AdjustCamera(towerAngle);
}

void NanameTowerController::SetNaviPanelPos(bool isShown, float time) {
    angleNavigatorLabel_side->SetParam(CommonLabel::ParamType::TEXT, ReplaceTxt("ANGLE度"));
    // The plate hangs by its top left corner, so 20 units past the right edge hide it completely.
    const Vec3 pos{screenPos(ScrPos::Right).x + (isShown ? -262.0f : 20.0f), 200.0f};  // below bomb and words
    if (time > 0.0f) {
        MyTween::Add(&angleNavigator_side->gameObject(), time)->Move(pos, &MyTween::EaseSineOut);
    } else {
        // A slide still under way would pull the plate off the place set below.
        Util::ClearMyTween(&angleNavigator_side->gameObject());
        angleNavigator_side->transform().SetLocalPosition(pos);
    }
}

void NanameTowerController::ShowAids(bool show) {
    m_arrow->gameObject().SetActive(show);
    MyTween::Add(fukidashiTelopObj.get(), 0.2f)->Scale({1, show ? 1.0f : 0.0f, 1}, &MyTween::EaseSineOut);
    if (show) {
        m_navigator->Show(0.0f, false);
    } else {
        m_navigator->Hide();
    }
}

// ---------------------------------------------------------------------------------------------------------
// Shared values and rules

void NanameTowerController::SetShareData() {
    Random& dice = Phone::Current().GameRandom();
    for (size_t i = 0; i < m_userIds.size(); ++i) {
        const int32_t index = dice.Int(0, static_cast<int32_t>(std::size(TAGERT_TOWER_ANGLE_LIST)));
        const Target target(index);
        // The progress of a tower that stops so many degrees before its limit.
        const auto shortOf = [&target](float degrees) {
            return target.CalcProgress(static_cast<float>(target.Tilt()) - degrees);
        };
        constexpr float BELOW = 0.0001f;  // the border belongs to the better grade
        // `low` ends just under the GOOD border and `high` begins on it. Both are drawn before the
        // choice, so each player takes the same draws whichever is used.
        const float low = dice.Float(shortOf(DISCONNECT_DIFFERENCE_UPPER), shortOf(DIFFERENCE_GOOD) - BELOW);
        const float high = dice.Float(shortOf(DIFFERENCE_GOOD), shortOf(DISCONNECT_DIFFERENCE_LOWER) - BELOW);
        SharePlayerValues({static_cast<float>(index), dice.Float() < DISCONNECT_GOOD_RATIO ? high : low});
    }
}

void NanameTowerController::GetShareData() { disconnectProg = PlayerValues(1, 0.0f, PROGRESS_MAX); }

Target NanameTowerController::TargetOf(int32_t playerIndex) const {
    return Target(ToInt(PlayerValue(playerIndex, 0, 0.0f, 1000.0f)));
}

// The borders run from the best grade to the worst, and depend on the target; they must be set
// again whenever another player's result is meant.
void NanameTowerController::SetEvalThreshold(int32_t playerIndex) {
    const Target target = TargetOf(playerIndex);
    m_resultDialog->evalThreshold = {PROGRESS_MAX, target.GetThreshold(DIFFERENCE_COOL),
                                     target.GetThreshold(DIFFERENCE_GOOD), 0.0f};
    m_resultDialog->SetMaxRecord(target.Tilt());
}

void NanameTowerController::OverrideRecord(int32_t playerIndex, float progress_) {
    // Before the early return, so that the dialog has this player's borders even if his record
    // stays as it is.
    SetEvalThreshold(playerIndex);
    // A tower that fell has a progress above the maximum and gets no angle as its record.
    if (progress_ > PROGRESS_MAX || progress_ < PROGRESS_MIN) return;
    const Target::Record record = TargetOf(playerIndex).GetRecord(progress_);
    const bool isCool = progress_ >= m_resultDialog->Threshold(Evaluation::COOL);
    m_resultDialog->OverridePoint(
        m_resultDialog->CalcPoint(progress_, static_cast<float>(record.record),
                                  static_cast<float>(record.lower), static_cast<float>(record.upper)),
        isCool);
    m_resultDialog->OverrideRecord(record.record, false);
}

std::string NanameTowerController::ReplaceTxt(std::string_view text) const {
    return Replace(text, TXT_ANGLE_VALUE, std::to_string(CurrentTarget().GroundAngle()));
}

// ---------------------------------------------------------------------------------------------------------
// The opening

Routine NanameTowerController::StartSetAnime() {
    co_await OpenTurn(SoundManager::BgmType::ZUZUJU);
    co_await Seconds(0.2f);
    m_crowd->SetSpeedChibi(1.0f);
    // Only the first play has her entrance and her first words; later she is there already and
    // goes straight to the limit.
    if (isFirstPlay()) {
        Sound(SeType::STAMP_05);
        co_await Seconds(1.2f);
        co_await m_hostess->ShowZaded();
        co_await m_hostess->ShowFukidashiZaded(std::string(TXT_ZADED_INTRO[0]), 1.45f);
    } else {
        co_await Seconds(0.3f);
    }
    co_await m_hostess->ShowFukidashiZaded(ReplaceTxt(TXT_ZADED_INTRO[1]), 1.7f);
    co_await m_hostess->HideZaded();
    co_await Seconds(0.1f);
    Sound(SeType::ZUJULI_LIVE);
    // The plate with the limit slides in once she has named it.
    SetNaviPanelPos(true, 0.26f);
    co_await Seconds(1.06f);
    co_await ShowPlayerCutin(true);
    co_await Seconds(0.1f);
    ChangeState(State::START_GAME);
}

// ---------------------------------------------------------------------------------------------------------
// The play

Routine NanameTowerController::StartGame() {
    m_grip.Reset();
    // All flags of the last play go at once; a leftover _isEnabledRelease would end the new one
    // before the tower is touched.
    m_isHeld = _isEnabledRelease = m_isMoving = m_isCrowdWalking = false;
    m_restTime = 0.0f;
    for (SeType type : {CREAKING, PULLING, APPLAUSE}) {
        CreateSeControll(type);
        SetLoopSeControll(type);
    }
    m_crowd->ChangeChibiState(ListState::PLAYING, Crowd::From::RANDOM);
    PlaySeControll(CREAKING);
    if (isOperable()) ShowAids(true);
    GiveTime(PLAY_TIME, Bind(this, &NanameTowerController::OnTimeUp));
    // Waits for the first grab. A touch that misses the tower makes tower and arrow call for the
    // finger instead.
    co_await AwaitPlayer([this] {
        const bool isHeld = IsTapRelease();
        if (!isHeld && isOperable() && isTouchDown()) CallFinger();
        return isHeld;
    });

    m_wobble.Stop();
    ShowAids(false);
    isOperated = true;
    // The player's own phone sends this message, so only the others listen.
    RecvCallBack_SetActive(SendKey::TOUCH_PHASE, !isActivePlayer());
    const Target target = CurrentTarget();
    const PullPace pace{.sendEvery = 10,
                        .arrived = PlaysSubstitute() ? 0.002f : 0.01f,
                        .highest = target.CalcProgress(TOWER_ANGLE_MAX)};
    bool hasAids = false;
    while (true) {
        if (MeasuresHere()) {
            // The tower leans by as much as the finger has turned since the grab: grabbed at 70
            // degrees and now at 45, it leans 25. Without a hold the last angle stays.
            if (IsTapRelease())
                currentTowerAngle = std::clamp(startTapAngle - CalAngleWithHorizon(), 0.0f, TOWER_ANGLE_MAX);
            TrackTouchPhase();
        }
        // Letting go counts once _isEnabledRelease is set; otherwise the play ends when the bomb
        // has gone off.
        const bool hasLetGo = _isEnabledRelease && !m_isHeld, isTimeUp = isBombStart && isBombEnd;
        if (RelayPlay(pace, hasLetGo || isTimeUp, target.CalcProgress(currentTowerAngle))) break;
        // Who has only touched it sees again what to do.
        const bool isIdle = MeasuresHere() && isOperable() && !m_isHeld && !_isEnabledRelease;
        // Switches only on a change, so that the tweens and the arrow do not start anew in every
        // frame.
        if (isIdle != hasAids) ShowAids(isIdle);
        if (isIdle) {
            if (!hasAids || isTouchDown()) CallFinger();
        } else {
            // The wobble also leans the tower, and would fight with the angle set on the next
            // line.
            m_wobble.Stop();
            // The phone that measures shows its own angle at once; the others work theirs out from
            // the progress.
            ShowTowerAngle(MeasuresHere() ? currentTowerAngle : target.CalcTowerAngle(progress));
        }
        hasAids = isIdle;
        // From here on a release is final. Before that, who lets go may grab again.
        if (progress >= PLAY_THRETHOLD) _isEnabledRelease = true;
        SwitchChibiPlayingWalk(m_isMoving || PlaysSubstitute());
        co_await NextFrame();
    }

    // The loop may break while the aids are still out, so wobble and aids are cleared here once
    // more.
    m_wobble.Stop();
    if (hasAids) ShowAids(false);
    RecvCallBack_SetActive(SendKey::TOUCH_PHASE, false);
    StopPlaySounds();
    LeaveMusicFor(SeType::ZUZUCURE_WIND);
    SwitchChibiPlayingWalk(false);
    StopCountDown();
    SetNaviPanelPos(false, 0.26f);
    GradePlay(THRESHOLD_COOL_PERFECT);
    // Set from the final progress rather than from the finger, so that the ending starts from the
    // angle that was graded.
    ShowTowerAngle(target.CalcTowerAngle(progress));
    ChangeState(State::EVALUATION_ANIME);
}

// Each grab goes on from the angle at which the finger is then: the tower begins upright again.
bool NanameTowerController::IsTapRelease() {
    // The exchange keeps the old state beside the new one, so the starting angle is taken at the
    // moment of the grab and not while it lasts.
    const bool wasHeld = std::exchange(m_isHeld, m_grip.Step(isOperable()));
    if (m_isHeld && !wasHeld) startTapAngle = CalAngleWithHorizon();
    return m_isHeld;
}

// The tower waves its flag, and the arrow jumps.
void NanameTowerController::CallFinger() {
    Sound(SeType::COMMON_CANCEL);
    // An earlier jump may still be half way; without this the arrow would start from the wrong
    // size.
    m_arrow->transform().SetLocalScale(ARROW_SCALE);
    MyTween::Add(&m_arrow->gameObject(), 0.14f, 0.0f, MyTween::Loop::PING_PONG_ONCE)
        ->Scale(ARROW_SCALE * 1.7f, &MyTween::EaseSineOut);
    m_wobble.Stop();
    // Two swings that fade out: 2.6 degrees at an eighth of the time, nothing at the end. They are
    // added to the stored angle, which stays as it is.
    m_wobble = StartRoutine(Progress(0.5f, Bind(this, [this](float part) {
                                         m_tower->Lean(currentTowerAngle +
                                                       3.0f * SinDegrees(part * 720.0f) * (1.0f - part));
                                     })));
}

// The finger's direction from the tower's foot, as the moving camera shows them.
float NanameTowerController::CalAngleWithHorizon() const {
    const GameObject& foot = m_tower->towerObj();
    const Vec3 finger = m_grip.Finger(*foot.Parent()) - foot.transform().LocalPosition();
    return static_cast<float>(Atan2(finger.y, finger.x)) * 180.0f / PI;
}

// A finger that trembles rests.
void NanameTowerController::TrackTouchPhase() {
    constexpr float MOVE_THRESHOLD = 2.0f, REST_TIME = 0.05f;  // squared pixels
    m_restTime += Time::Delta();
    // Steps add up until they count, so a slow finger is noticed too: three of half a pixel in one
    // direction make 1.5, squared 2.25, which is over the threshold.
    if (m_isHeld) m_moved += m_grip.LastStep();
    const bool hasMoved = m_isHeld && Dot(m_moved, m_moved) >= MOVE_THRESHOLD;
    if (hasMoved) m_moved = {}, m_restTime = 0.0f;
    // Once moving, it stays so through a rest of up to 0.05 seconds, which keeps the crowd from
    // flickering between two clips.
    const bool isMoving = m_isHeld && (hasMoved || (m_isMoving && m_restTime <= REST_TIME));
    // Only changes are sent, not every frame.
    if (isMoving == m_isMoving) return;
    m_isMoving = isMoving;
    SendRPC(SendKey::TOUCH_PHASE, {activePlayerUserId(), isMoving ? 1 : 0});
}

void NanameTowerController::SwitchChibiPlayingWalk(bool isMoving) {
    // Called in each frame of the play; without this check the pulling sound would be started over
    // and over.
    if (isMoving == m_isCrowdWalking) return;
    m_isCrowdWalking = isMoving;
    m_crowd->ChangeChibiState(isMoving ? ListState::PLAYING_WALK : ListState::PLAYING, Crowd::From::SAME);
    if (isMoving) {
        PlaySeControll(PULLING, 12.0f);
    } else {
        StopSeControll(PULLING);
    }
}

void NanameTowerController::StopPlaySounds() {
    StopSeControll(CREAKING);
    StopSeControll(PULLING);
}

// Only clears the screen and lets the crowd complain; the loop in StartGame() ends by itself when
// the bomb is done.
void NanameTowerController::OnTimeUp() {
    ShowAids(false);
    SetNaviPanelPos(false, 0.26f);
    StopPlaySounds();
    StartRoutine(TimeupAnimation());
}

Routine NanameTowerController::TimeupAnimation() {
    // ViewResult() waits for this flag, so it must be cleared at the end.
    isRunningTimeupAnimation = true;
    co_await NextFrame();
    // Goes on when the bomb has finished, or at once if none was started, so that the crowd does
    // not complain before the bang.
    co_await Until([this] { return !timeoutBomb->isStarted || timeoutBomb->isFinished; });
    m_crowd->ChangeChibiState(ListState::TIMEOUT, Crowd::From::START);
    co_await m_crowd->ShowFukidashiChibi(0, 0.3f, SeType::STAMP_05);
    co_await Seconds(1.0f);
    isRunningTimeupAnimation = false;
}

// Where a finger has to be next to lead the play up to the progress `until`; empty while there is
// nothing to drag or the goal is reached.
std::optional<Vec2> NanameTowerController::Finger(float until) {
    const auto* game = GetSceneController<NanameTowerController>();
    if (!game || game->m_state() != State::START_GAME || !game->isOperable() || game->progress >= until)
        return {};
    // Round the foot, half way up the shaft, slower towards the end.
    constexpr float START = 70.0f, REACH = 600.0f;
    const Target target = game->CurrentTarget();
    // Aims a little past the goal, so that it is really crossed.
    const float missing = target.CalcTowerAngle(until + 0.001f) - game->currentTowerAngle;
    // The reverse of the sum in StartGame(): the finger's angle is the grab's minus the lean. Each
    // step takes 15 percent of what is missing, between 0.02 and 0.8 degrees: 10 missing give 0.8,
    // 2 give 0.3. Before the grab it waits at 70 degrees, on the shaft.
    const float angle = game->m_isHeld ? game->startTapAngle - game->currentTowerAngle -
                                             std::clamp(missing * 0.15f, 0.02f, 0.8f)
                                       : START;
    const GameObject& foot = game->m_tower->towerObj();
    const Vec3 place = foot.transform().LocalPosition() + Vec3(CosDegrees(angle), SinDegrees(angle)) * REACH;
    return FingerOn(*game->mainCamera, foot.Parent()->transform().ToWorld(place));
}

}  // namespace game::nanametower

namespace game {

// Enters the game under its name, with the function that makes its controller and a finger that
// pulls until the progress is 0.9.
extern constinit const MiniGame NanameTowerGame{
    {"NanameTower", MakeMiniGame<nanametower::NanameTowerController>}, {}, [] {
        return nanametower::NanameTowerController::Finger(0.9f);
    }};

}  // namespace game
