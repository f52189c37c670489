/*
 * Runs the turns of the game: the spy drops down the shaft, someone stops him, and the room shows
 * how close he came. StartGame() settles the record or lets DropSpy3D() find it, ShowStop() plays
 * it in the room, and ViewResult() adds the scene and the verdict. The record is a height in the
 * shaft, turned into the room's measure by ConvertResult3Dto2D() before it is judged; one below 0
 * means he hit the floor. One phone measures the tap and sends the record, and the others play
 * towards it. Speed and substitutes come from values shared beforehand.
 */
#include "game/minigame/games/VuzOder/VuzOder.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/draw/Camera.h"
#include "engine/kernel/Phone.h"
#include "engine/kernel/Time.h"
#include "engine/widget/UIPanel.h"
#include "game/core/ConstantsLayerName.h"
#include "game/minigame/framework/MiniGame.h"
#include "game/minigame/framework/toolbox/MiniGameToolbox.h"
#include "game/minigame/framework/viewers/MiniGameStartCutinViewer.h"
#include "game/minigame/framework/viewers/TalkBalloon.h"
#include "game/sound/SoundManager.h"
#include "game/ui/CommonLabel.h"

namespace game::vuzoder {
namespace {

constexpr int32_t SLOWEST = 1150, FASTEST = 1449;  // units a second
constexpr int32_t SUBSTITUTE_MIN = 143, SUBSTITUTE_MAX = 430;
// One substitute record and three spins of two values each: 1 + 3 * 2. SetShareData() must push
// just as many for each player, or Substitute() reads the wrong place.
constexpr int32_t SHARED_EACH = 7;  // values a player, after the one for all

constexpr std::string_view MISSION =
    "最下層のコンピューターから\nデータを盗む      \n床ぎりぎりで\nロープを止めてくれ。";

// The player as the agent, under his hat.
constexpr CutinFacts CUTIN{.atlas = ATLAS,
                           .at = {30, -120},
                           .angle = 1.5f,
                           .width = 510,
                           .layers = {{.picture = "cutin_bolvetta_01", .pivot = Pivot::BOTTOM},
                                      {.picture = CutinFacts::FACE, .at = {0, 338}, .scale = 0.85f},
                                      {.picture = "cutin_bolv_hat_glass_01", .at = {0, 418}}},
                           .balloon = {.words = "了解だ。\n任せておけ。",
                                       .wordsSize = 55,
                                       .at = {-130, 170},
                                       .size = {400, 200},
                                       .wordsAt = {16, 6},
                                       .arrowAt = {190, -10},
                                       .arrowAngle = 78}};
constexpr MonitorFacts MONITOR{.atlas = ATLAS,
                               .pictures = {"op_spy_fall01", "op_spy_fall02"},
                               .text = "床ギリギリでタップ！\nロープを止めろ！！",
                               .fingerPos = {27, -65},
                               .changes = {{0.0f, 0, 0.18f}, {0.37f, 1, 0.0f}}};

}  // namespace

VuzOderController::VuzOderController()
    : OwnTurns({.readyGame = static_cast<int32_t>(SendKey::READY_GAME),
                .record = static_cast<int32_t>(SendKey::STOP_SPY)}) {}

// ---------------------------------------------------------------------------------------------------------
// Build

void VuzOderController::Init() {
    cam = gameObject().Find("UI Root/Camera")->GetComponent<Camera>();
    // This camera draws the default layer only. BuildUI() puts the overlay on the UI layer, so it
    // neither moves nor grows when this camera glides, and doesn't vanish when ShowRoom(false)
    // turns the camera off.
    cam->SetLayers(1u << ConstantsLayerName::L_DEFAULT_ID);
    mainCamera = cam;
    GameObject& scene = GetUIPanel()->gameObject();
    m_room = Room::Create(scene);
    m_shaft = Shaft::Create(scene);
    BuildUI();
    AddReceivers(GamePlayData::FIELDS);
    ShowRoom(false);
}

void VuzOderController::BuildUI() {
    GameObject& ui = BuildOverlay(CUTIN, MONITOR,
                                  {.atlas = ATLAS,
                                   .ui = 1000,
                                   .cutin = 950,
                                   .monitor = 1001,
                                   .result = 1009,
                                   .plates = 1100,
                                   .fade = 9999});
    fadePanel = m_reEntryFade;

    fukidashi3d = AddPlate(ui, "Fukidashi", "fukidashi", 300, {600, 240}, {0, -410});
    Add(fukidashi3d->gameObject(), "FukidashiArrow", "fukidashi_arrow", 301, {-90, 140});
    CommonLabel* text = CommonLabel::Create(fukidashi3d->gameObject(),
                                            CommonLabel::Look{32, 560, 220}.Heavy().Pinned(Pivot::TOP_LEFT));
    text->SetDepth(302);
    m_mission = fukidashi3d->gameObject().AddComponent<TalkBalloon>();
    m_mission->Init(fukidashi3d->gameObject(), *text,
                    {.textSize = 40,
                     .lineDown = 0,
                     .charTime = 0.033f,
                     .volume = 0.5f,
                     .voice = {SeType::COMMON_TALK_2}});

    // Has to come last, when the balloon and its parts hang below ui.
    SetLayerChildren(ui, ConstantsLayerName::L_UI_ID);
}

void VuzOderController::ShowRoom(bool on) {
    // Room and shaft are never shown together, and the room's camera goes on and off with the
    // room.
    cam->gameObject().SetActive(on);
    m_room->gameObject().SetActive(on);
    m_shaft->Show(!on);
}

void VuzOderController::MoveCamera(Vec3 pos) { cam->transform().SetLocalPosition(pos); }

Routine VuzOderController::LookAtNose(bool isNear) {
    constexpr Vec3 NOSE{-30, -280};
    // The way back ends at the origin with size 1, the same view that ResetParam() sets.
    return MiniGameToolbox::GlideCamera(cam, isNear ? NOSE : Vec3(), isNear ? 0.52f : 1.0f, 0.3f);
}

// ---------------------------------------------------------------------------------------------------------
// States

void VuzOderController::ResetParam() {
    isOperable = false;
    // Stopped before the rest, so that a scene still running can't move things that have just been
    // put back.
    m_afterScene.Stop();
    m_room->Reset();
    m_room->spy->SetFace(PlayerHead());
    // In the first play he starts at the roof, and SetStateStartSetAnime() lowers him to
    // DROP_DIST_3D before the mission is told. Later turns begin at that height, as they leave
    // both out.
    m_shaft->Reset(isFirstPlay() ? Shaft::ROOF : DROP_DIST_3D);
    m_mission->Reset();
    MoveCamera({});
    cam->SetOrthographic(1.0f);
    ShowRoom(false);
    HidePlates(-1.0f, false);
    const UserInfoPtr& player = activePlayerInfo();
    m_startCutin->SetInfo(m_turn.isOwn, player->m_userName, false);
}

Routine VuzOderController::SetStateStartSetAnime() {
    fadePanel->SetAlpha(1.0f);
    fadePanel->Fade(0.0f, 1.0f);
    co_await Seconds(0.5f);
    SoundManager::instance().PlayBgm(SoundManager::BgmType::SPY);
    co_await Seconds(0.5f);
    ShowPlayerPlate(0.0f);
    if (m_turn.isOwn) co_await Seconds(0.5f);
    if (isFirstPlay()) {
        co_await m_shaft->LowerTo(DROP_DIST_3D, 0.5f);
        co_await ExplainMission();
    }
    co_await ShowStartCutin();
    ShowSpectatorViewer(0.0f);
    SetReconnectingPoint(ReConnectingPoint::VIEW_CUTIN);
    Enter(Step::PLAY);
}

Routine VuzOderController::ExplainMission() {
    co_await m_mission->Say(std::string(MISSION), 1.2f, {-265, 92});
}

// ---------------------------------------------------------------------------------------------------------
// The way down

std::optional<int32_t> VuzOderController::ForcedRecord() const {
    // Empty means that the turn is played normally. The numbers are heights in the shaft, like a
    // real record.
    if (!DEVELOPMENT) return {};
    switch (m_debResultControllType) {
        case GameResusltType::CRAZY: return m_turn.index % 2 == 0 ? 60 : 10;  // it has two scenes
        case GameResusltType::NICE: return 160;
        case GameResusltType::CHICKEN: return 900;
        case GameResusltType::OVER:
        case GameResusltType::TIME_OVER: return OVER_RECORD;
        default: return {};
    }
}

Routine VuzOderController::StartGame() {
    // A record that exists before the drop decides it: DropSpy3D() then ignores taps and stops him
    // there. The substitute comes from the shared values, so every phone that needs it reads the
    // same entry of the list.
    if (!ContainPlayData()) {
        if (std::optional<int32_t> forced = ForcedRecord()) {
            SaveRecord(GamePlayData(m_turn.userId, *forced));
        } else if (PlaysSubstitute()) {  // who is back tells it to those who haven't seen him go
            const GamePlayData play(m_turn.userId, Substitute());
            if (m_turn.isOwn) {
                SendRecord(play);
            } else {
                SaveRecord(play);
            }
        }
    }
    // With a speed of 0 he would never reach the floor and the loop in DropSpy3D() could go on for
    // ever.
    if (dropDistPerSecond < 1) dropDistPerSecond = Phone::Current().GameRandom().Int(SLOWEST, FASTEST + 1);
    // Who comes back at the stop has the record already and goes straight to the room.
    if (!IsBackAtStop()) co_await DropSpy3D();
    SetReconnectingPoint(ReConnectingPoint::PLAY_PRODUCTION);
    co_await ShowStop();
    Enter(Step::RESULT);
}

// A beat to the floor: each ring of lamps a semitone higher, and louder.
void VuzOderController::TickRing(int32_t ring) {
    // The first ring sounds at 0.35 and the tenth at 0.8.
    PlayNote(SeType::SPY_TURNON, ring, 0.3f + 0.05f * static_cast<float>(ring));
}

Routine VuzOderController::DropSpy3D() {
    // Taps count only on the phone that measures, and only while there is no record, be it forced,
    // substituted or received.
    const bool measures = MeasuresHere() && !ContainPlayData();
    co_await Progress(0.3f, Bind(this, [this, measures](float) {
                          if (measures && isTouchDown()) m_shaft->Twitch();
                      }));
    for (int32_t heard = 0;;) {
        m_shaft->Drop(static_cast<float>(dropDistPerSecond) * Time::Delta());
        // Two rings passed in one frame give one note, that of the lower lamp.
        if (m_shaft->RingsPassed() > heard) TickRing(heard = m_shaft->RingsPassed());
        const float height = m_shaft->Height();
        if (measures) {
            // The floor is asked first: once he is below it, a tap in the same frame is too late.
            // At exactly 0 a tap still counts, and Drop() sees to it that there is such a step.
            if (height < 0.0f) break;
            // Finger() reads this flag too. A tap above that height only makes him twitch, and the
            // drop goes on.
            isOperable = height < TAP_ENABLE_HEIGHT;
            if (isTouchDown()) {
                if (isOperable) break;
                m_shaft->Twitch();
            }
        } else if (height < 0.0f) {
            // He is down on this phone but nobody has told where he stopped. After the wait there
            // is always a record, so EndRecord() can be read below.
            if (!ContainPlayData()) co_await ResultWaitDialog();
            break;
        } else if (ContainPlayData() && height <= static_cast<float>(EndRecord())) {
            break;
        }
        co_await NextFrame();
    }
    isOperable = false;
    LeaveMusicFor(SeType::TOKAKE_SE06, 0.5f, 0.35f);  // the computers
    // The others see the very place.
    const float end = measures ? m_shaft->Height() : static_cast<float>(EndRecord());
    if (end >= 0.0f) {
        SoundManager::instance().StopSe();
        Sound(SeType::ACTION);
        // A frame carries him too far: at 1200 a second and 60 frames it is 20 units, so he may be
        // up to that much below the record when the loop ends.
        if (!measures) m_shaft->SetHeight(end);
        // Rounded down, 59.9 is sent as 59 and 0.4 as 0, which still counts as stopped. It goes
        // out before the jolt, so the others needn't wait for that.
        if (measures) SendRecord(GamePlayData(m_turn.userId, static_cast<int32_t>(std::floor(end))));
        co_await m_shaft->DropStop3D();
    } else if (measures) {
        SendRecord(GamePlayData(m_turn.userId, OVER_RECORD));
    }
    co_await Seconds(0.3f);
}

// His own phone knows where he stopped. Who is lost on the way down hits the floor.
Routine VuzOderController::ResultWaitDialog() {
    StartResultWait(true, 0.3f);
    while (!ContainPlayData() && !isDisconnect() && !isSyncTimeout()) co_await NextFrame();
    _EndResultWaitSync();
    // The wait also ends when he is disconnected or time runs out. From here on the turn has a
    // record in any case.
    if (!ContainPlayData()) SaveRecord(GamePlayData(m_turn.userId, OVER_RECORD));
}

Routine VuzOderController::ShowStop() {
    ShowWatching(false);  // it would lie on him
    fadePanel->Fade(1.0f, 0.1f);
    // Shaft and room change places only once the screen is covered.
    co_await Seconds(0.1f);
    ShowRoom(true);
    MoveCamera({});
    const float dist = EndDist();
    if (dist < 0.0f) {
        fadePanel->Fade(0.0f, 0.1f);
        co_await Seconds(0.1f);
        // Started just before the fall and given its length, (2000 + 300) / 6000 or about 0.38
        // seconds, so both belong together: who changes the fall's height or speed changes this as
        // well.
        PlayClimax(SeType::DIVING_HIT_GROUND, SeType::CLIMAX_SLAM, Spy::FALL_TIME);
        co_await m_room->spy->Fall();
        co_await DropMiss();
        co_return;
    }
    m_room->spy->HangAt(dist);
    fadePanel->Fade(0.0f, 0.1f);
    if (ResultOf(dist) == Result::ZUZUBELL) {  // the floor first: it takes a while up to him
        co_await Seconds(0.3f);
        const Vec3 target = m_room->spy->Pos() + Vec3(0, 200);
        m_room->guard->StandAt(target + GUARD_POS);
        // The camera starts at the origin, so target.y is its way. Up to 2400 it takes the least
        // time, 0.5 seconds; 4800 would take 1.
        const float time = std::max(target.y / 4800.0f, 0.5f);
        MyTween::Add(&cam->gameObject(), time)->Move(target, &MyTween::EaseSineInOut);
    }
    const bool isClose = dist <= COOL_HEIGHT;
    // Not awaited: the camera glides in while he sways. The sway takes 1.8 seconds and the glide
    // 0.3, so it is over before the one back starts.
    if (isClose) StartRoutine(LookAtNose(true));
    co_await m_room->spy->Sway();
    if (isClose) StartRoutine(LookAtNose(false));
    if (ResultOf(dist) == Result::ZUZUBELL) m_room->guard->LightUp();
}

Routine VuzOderController::DropMiss() {
    Vibration(true);
    m_room->spy->Crash();
    m_room->computer->KeyboardFlies();
    m_room->computer->ShowWarning();
    GameObject* camera = &cam->gameObject();
    // Down 50 and back takes 0.1 seconds, which makes about ten shakes in the second that follows.
    // Then the camera is brought back to the origin, where ShowStop() had put it.
    MyTween::Add(camera, 0.05f, 0.0f, MyTween::Loop::PING_PONG_LOOP)->Move({0, -50});
    co_await Seconds(1.0f);
    MyTween::Add(camera, 0.05f)->Move({}, &MyTween::EaseLiner);
    co_await Seconds(0.1f);
}

// ---------------------------------------------------------------------------------------------------------
// The result

Routine VuzOderController::ViewResult() {
    // True only for who returns after the scene: ReconnectingViewResult() has set up its end, so
    // just the result is filled in and the turn closed.
    const bool hasEnded = isSelfReconnected && !IsBackAtStop();  // the scene's last picture stands already
    FillResult();
    HidePlates(0.0f, false);
    if (!hasEnded) {
        co_await Seconds(0.5f);
        const auto record = static_cast<float>(ActivePlayerPlayData().m_endRecord);
        co_await SceneOf(ResultOf(ConvertResult3Dto2D(record)));
    }
    co_await CloseTurn(0.0f, 0.5f);
}

Verdict VuzOderController::VerdictOf(const GamePlayData& play) const {
    // Type, record and points all come from this one converted distance, so they can't contradict
    // each other.
    const float dist = ConvertResult3Dto2D(static_cast<float>(play.m_endRecord));
    const Result result = ResultOf(dist);
    return {.type = TypeOf(result),
            .record = RoundToInt(dist),
            .unit = ResultStage::ValueType::METER_F2,
            .point = ScoreCalc(result, dist, m_crazyScoreRate),
            .detail = RoundToInt(dist)};
}

// ---------------------------------------------------------------------------------------------------------
// Shared values: the speed for all; then for each player his substitute and three turns of the spy, an angle
// and a time each.

void VuzOderController::SetShareData() {
    Random& dice = Phone::Current().GameRandom();
    const int32_t speed = dice.Int(SLOWEST, FASTEST + 1);
    // The time of the whole drop and a second more, times ten: a drop of 3 seconds gives 40. It
    // serves as the time of each player's third spin.
    const int32_t lastTime = ToInt((DROP_DIST_3D / static_cast<float>(speed) + 1.0f) * 10.0f);
    m_initShareDataList->push_back(speed);
    for (size_t player = 0; player < m_userIds.size(); ++player) {
        const int32_t record = dice.Int(SUBSTITUTE_MIN, SUBSTITUTE_MAX);
        const bool isChicken = ConvertResult3Dto2D(static_cast<float>(record)) > GOOD_HEIGHT;
        // A substitute who would stop too high is moved up by half, from 400 to 600 for example,
        // so that he is clearly early.
        m_initShareDataList->push_back(isChicken ? record * 3 / 2 : record);
        for (int32_t spin = 0; spin < 3; ++spin) {
            const int32_t angle = dice.Int(15, 30);
            m_initShareDataList->push_back(dice.Int(0, 2) == 0 ? angle : -angle);
            const int32_t time = dice.Int(8, 15);
            m_initShareDataList->push_back(spin < 2 ? time : lastTime);
        }
    }
}

void VuzOderController::GetShareData() { dropDistPerSecond = GetShareValue(0, SLOWEST, FASTEST); }

int32_t VuzOderController::Substitute() const {
    // The speed has place 0, so the player with index 2 finds his block at 1 + 2 * 7 = 15, with
    // the substitute first in it.
    const size_t place = 1 + static_cast<size_t>(m_turn.index * SHARED_EACH);
    // The upper limit is 645 and not 430, because SetShareData() stretches high records by half.
    return GetShareValue(place, SUBSTITUTE_MIN, SUBSTITUTE_MAX * 3 / 2);
}

// ---------------------------------------------------------------------------------------------------------
// Coming back

Routine VuzOderController::ReconnectingViewCutin() {
    // He hangs where the mission would have left him, as neither the lowering nor the words are
    // repeated.
    m_shaft->Reset(DROP_DIST_3D);
    co_await ReturnToCutin(SoundManager::BgmType::SPY);
    ShowSpectatorViewer(0.0f);
}

// The stop is shown again, from the shaft into the room.
Routine VuzOderController::ReconnectingPlayProduction() {
    // A record below 0 would put him under the floor, so he is shown at 0.
    m_shaft->SetHeight(static_cast<float>(std::max(EndRecord(), 0)));
    co_await FadeOutForReconnecting();
}

Routine VuzOderController::ReconnectingViewResult() {
    ShowRoom(true);
    ShowLastPicture(ResultOf(EndDist()));
    co_await FadeOutForReconnecting();
}

// ---------------------------------------------------------------------------------------------------------
// Whoever plays it well

std::optional<Vec2> VuzOderController::Finger(float height) {
    const auto* game = GetSceneController<VuzOderController>();
    // No finger while taps don't count: isOperable is set only on the phone that measures, and
    // only near the floor. The point given is fixed, since the drop asks whether there is a touch
    // and not where.
    if (!game || !game->isOperable || game->m_shaft->Height() > height) return {};
    return Vec2{375.0f, 400.0f};
}

}  // namespace game::vuzoder

namespace game {

extern constinit const MiniGame VuzOderGame{
    .scene = {"VuzOder", MakeMiniGame<vuzoder::VuzOderController>},
    .finger = [] { return vuzoder::VuzOderController::Finger(70.0f); }};

}  // namespace game
