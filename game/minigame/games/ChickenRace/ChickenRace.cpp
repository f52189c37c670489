/*
 * Sets up the braking race, readies it for each turn and keeps its camera, instruments and shared
 * random values. BuildWorld makes road, cars and effects, and BuildOverlays lays meter, map and
 * viewers over them. In a frame OnStep moves the cars first, and OnLateStep then brings the camera
 * after them. ResetParamForPractice and ResetCarParam put back what a run has changed, using the
 * values that SetShareData drew for the active player. After a reconnection the picture is built
 * up again from the played value alone.
 */
#include "game/minigame/games/ChickenRace/ChickenRace.h"

#include <algorithm>

#include "engine/base/Numbers.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Drawing.h"
#include "engine/kernel/Phone.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Util.h"
#include "game/minigame/framework/MiniGame.h"
#include "game/minigame/framework/viewers/UIPracticeViewer.h"
#include "game/sound/SoundManager.h"

namespace game::chickenrace {
namespace {

constexpr float FIELD_OF_VIEW = 77.0f;  // both cars side by side fill the design screen
constexpr float FAST_VIEW = 12.0f;      // so much wider at full speed: the road's edges rush
// Part of the remaining difference that the view makes up in a frame.
constexpr float VIEW_TRACKING = 0.06f;
constexpr float LOOK_UP = 26.0f;          // degrees
constexpr Order LAST_METRE = 1;           // over the speedometer
constexpr float SMALLEST_RECORD = 10.0f;  // centimetres; less is none at all

constexpr float TRACKING_GROWTH = 0.25f;                        // a second
constexpr float PRACTICE_CAMERA_END = Course::LENGTH - 360.0f;  // in a practice it stays before the fence

using enum ResultDialog::Type;
using State = MiniGameBaseTemplete::State;
// The order of the rows matters: BORDER_NICE below reads the row of NICE by its index.
constexpr MiniGameBaseTemplete::ResultStatus RESULTS[] = {
    {0.0f, 0.0f, 0.0f, State::RESULT_OVER, OVER},
    {2.0f, 1200.0f, 960.00006f, State::RESULT_PERFECT, CRAZY},
    {6.99f, 799.0f, 500.0f, State::RESULT_SUCCESS, NICE},
    {60.0f, 249.5f, 1.0f, State::RESULT_MISS, CHICKEN},
    {99999.0f, 1.0f, 1.0f, State::RESULT_MISS, CHICKEN},
};
constexpr float BORDER_NICE = RESULTS[2].border;
constexpr float LONGEST_BRAKE_POS = Course::LENGTH * ChickenRace::UNIT_M;

constexpr auto GUIDE_PARAM =
    CommonLabel::Look{44, 300, 50, WHITE}.Outlined(Color::Rgb(0x2B1740), 4).Heavy().At({0.0f, 44.0f});

// The face looks out between the helmet and the collar.
constexpr CutinFacts CUTIN{.atlas = Course::ATLAS,
                           .at = {40, -120},
                           .angle = 1.5f,
                           .width = 460,
                           .layers = {{.picture = "playe_b_avater_base", .at = {-4.5f, 246.6f}},
                                      {.picture = CutinFacts::FACE, .at = {-4.8f, 260}},
                                      {.picture = "player_b", .pivot = Pivot::BOTTOM},
                                      {.picture = "player_f", .at = {48.9f, 290.9f}}},
                           .balloon = {.words = "いくぜ兄貴！\n勝負だ！！",
                                       .at = {-146, 80},
                                       .size = {360, 200},
                                       .wordsAt = {12, 4},
                                       .arrowAt = {178, -40},
                                       .arrowShadowAt = Vec3(160, -46)}};
constexpr MonitorFacts MONITOR{.atlas = Course::ATLAS,
                               .pictures = {"op_bakusou_01", "op_bakusou_02"},
                               .text = "タップでブレーキ！！\nフェンスギリギリで止めろ！",
                               .changes = {{16.0f / 120.0f, 0, 0.1f}, {50.0f / 120.0f, 1, 0.05f}}};

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// Build

void ChickenRace::SetStateInit() {
    _resultStatusList = RESULTS;
    _smallestRecord = SMALLEST_RECORD;
    m_practiceEnabled = true;
    BuildWorld();
    BuildOverlays();
    // The message brings the place where the other side braked; it is kept in _recieveBrakePosZ,
    // with -1 handed to Get as the fallback.
    SetRunMessage(SendKey::STOP_PRACTICE, SendKey::STOP, 2, Bind(this, [this](const MessageFields& fields) {
                      _recieveBrakePosZ = fields.Get(1, -1.0f);
                  }));
}

void ChickenRace::BuildWorld() {
    GameObject& root = *gameObject().Find("UI Root");
    // Both names mean the same camera. Its object is the rig that road, effects and m_camera work
    // with below.
    m_view = mainCamera =
        SetView(root, *GetPanelUI(), DEFAULT_CAMERA_POS, DEFAULT_CAMERA_ANGLE, FIELD_OF_VIEW);
    GameObject& rig = m_view->gameObject();

    UIPanel* panel = CreateUIPanel("Game", &root);
    m_world = &panel->gameObject();
    m_course.Build(*m_world, rig);
    m_car = Car::Create(*m_world, 0, *this);
    // Just this car feeds the speedometer; with two, the rival's values would overwrite the
    // player's.
    m_car->speedMeterActive = true;
    m_rival = Car::Create(*m_world, 1, *this);

    m_camera = ExCamera(&rig);
    m_camera.pos = DEFAULT_CAMERA_POS;

    effect_Smork.Init(Course::ATLAS, {"gasS"});
    effect_Explode.Init(Course::ATLAS, {"explosion_01S", "explosion_02S", "explosion_03S", "explosion_04S"},
                        {"explosion_01bS", "explosion_02bS", "explosion_03bS", "explosion_04bS"});
    GameObject* smork = Util::CreateGameObject(m_world.get(), "Smork");
    // Smoke and explosions share one parent and one camera. Local places are kept when their
    // resources move there.
    for (UIEffect* effect : std::initializer_list<UIEffect*>{&effect_Smork, &effect_Explode}) {
        effect->parent = smork;
        effect->targetCamera = &rig;
        effect->obj_Resource->SetParent(smork, Keep::LOCAL);
    }
    SpriteWidget* line = Put(*m_world, "StreamLine", "stream_line", {}, Depths::STREAM_LINE);
    line->gameObject().SetActive(false);
    GameObject* lines = Util::CreateGameObject(m_world.get(), "StreamLines");
    lines->transform().SetLocalPosition({70.0f, 0.0f});
    m_streamLine.Init(*lines, *line);
}

void ChickenRace::BuildOverlays() {
    GameObject* ui = GetPanelUI();
    // The middle of the panel is 0, so the edges lie at half the size: on a screen 750 wide, right
    // is 375 and the meter stands at 161.
    const float right = static_cast<float>(width()) * 0.5f, bottom = static_cast<float>(height()) * -0.5f;

    GameObject* meter = Util::CreateGameObject(ui, "SpeedMeter");
    meter->transform().SetLocalPosition({right - 214.0f, bottom + 195.0f});
    _speedMeter.Init(*meter);

    m_miniMap = Util::CreateObject<MiniMap>(ui, "MiniMap");
    m_miniMap->Init();

    CommonSprite* guide = CommonSprite::Create(*ui, Course::ATLAS, "guide_arrow");
    guide->gameObject().SetName("YourMachine");
    guide->SetDepth(10);
    m_machineGuide = CommonLabel::Create(guide->gameObject(), GUIDE_PARAM);
    m_machineGuide->textLabel->SetMarkUp(false);  // a name shows its brackets
    m_machineGuide->SetDepth(11);
    // Hidden for now; the name hangs on the arrow and goes with it.
    guide->gameObject().SetActive(false);

    m_practiceResult = Util::CreateObject<PracticeResult>(ui, "PracticeResult", false);
    m_practiceResult->transform().SetLocalPosition({right - 205.0f, bottom - 10.0f});
    m_practiceResult->Init();

    const float tall = static_cast<float>(height()) * 0.3f;
    m_lastMetre = LastMetreViewer::Create(*ui, {.atlas = Course::ATLAS,
                                                .vehicle = "close_up_car",
                                                .scenery = "close_up_edge",
                                                .limit = 1040.0f,
                                                .ground = 68.0f,
                                                .face = {-290.0f, 186.0f},
                                                .faceScale = 0.62f,
                                                .isFaceBehind = true,
                                                .helmet = "playe_b_avater_base",
                                                .helmetPos = {0.0f, -14.0f}});
    m_lastMetre->SetOrder(LAST_METRE);
    // Three tenths of the screen high. Half of that plus 24 above the bottom edge, so on a screen
    // 1334 high it is at -667 + 200.1 + 24 = -442.9.
    m_lastMetre->Place(bottom + tall * 0.5f + 24.0f, tall);

    CreateViewers(CUTIN, MONITOR);
}

void ChickenRace::_OnDestroy() {
    MiniGameBaseTemplete::_OnDestroy();
    // Drawing is one shared instance, so a sky left in it would outlast this game.
    Drawing::instance().SetSky(nullptr);
}

// ---------------------------------------------------------------------------------------------------------
// Every frame

void ChickenRace::OnStep() {
    // A tap is only noted here, and the note isn't cleared in this step. Taps on the phones of
    // those who aren't playing are ignored.
    if (_isActivePlayer && isTouchDown() && !debSetResultControllType()) _touch = true;
    m_miniMap->Exec();
    effect_Smork.Exec();
    m_car->Exec();
    m_rival->Exec();
    m_streamLine.Exec(m_camera.obj->transform().LocalPosition().z + 2000.0f);
    // After the cars, because a braking car writes speed and needle in its own step.
    _speedMeter.Exec();
    // Counted after the cars have moved: they go by the average up to the last frame, the camera
    // gets the one with this frame in it.
    _averageDeltaTime.Count();
    m_camera.averageDeltaTime = AverageFrame();
}

void ChickenRace::OnLateStep() {
    // The cars have moved in OnStep by now, so the camera follows their new places and doesn't
    // trail a frame behind.
    m_camera.Exec();
    const bool isFast = m_car->isRunning() && !m_car->isBraking();
    // Widens with the speed and narrows as soon as the car brakes, by 6 per cent of the difference
    // a frame. At maxSpeeds[2] the view tends to 77 + 12 = 89 degrees.
    m_wideness = Lerp(m_wideness, isFast ? m_car->speed() / maxSpeeds[2] : 0.0f, VIEW_TRACKING);
    m_view->SetPerspective(CalFieldOfView(FIELD_OF_VIEW + FAST_VIEW * m_wideness));
    // m_lookUp is the share of LOOK_UP: at 0 the camera has its usual angle, at 1 it is turned by
    // 26 degrees.
    m_camera.obj->transform().SetLocalAngles(DEFAULT_CAMERA_ANGLE - Vec3(LOOK_UP * m_lookUp, 0.0f));
    m_course.Exec();
}

void ChickenRace::Play_CameraCommon(float trackingRatio) {
    // Sets the goal alone; the camera gets there in its own step. In a practice the goal stops 360
    // cm before the road's end, however far the car goes.
    m_camera.pos.z = m_car->z() - _cameraDistance;
    if (IsPractice()) m_camera.pos.z = std::min(m_camera.pos.z, PRACTICE_CAMERA_END);
    m_miniMap->SetProgress(m_car->z() / Course::LENGTH);
    // Follows more closely bit by bit, 0.25 a second: from 0.2 to 0.7 takes two seconds. A smaller
    // ratio passed in doesn't loosen it again.
    if (trackingRatio > m_camera.trackingRatio) m_camera.trackingRatio += TRACKING_GROWTH * AverageFrame();
}

void ChickenRace::SetCamera(Vec3 pos) {
    // Switched off for a fixed view. Play_CameraCommon doesn't switch it on again, so whoever
    // wants the camera to follow has to.
    m_camera.active = false;
    m_camera.SetPos(pos);
}

// ---------------------------------------------------------------------------------------------------------
// A turn begins

void ChickenRace::ResetParam() {
    effect_Smork.Stop();
    effect_Explode.Stop();
}

void ChickenRace::ResetParamForPractice() {
    // Stopped first, so that a crash still running can't change what is put back below.
    m_crash.Stop();
    _isCarCrashing = false;
    m_lookUp = 0.0f;
    m_lastMetre->Hide(true);
    m_course.Reset();
    m_miniMap->Hide();
    m_miniMap->SetProgress(0.0f);
    m_streamLine.density = 0.0f;
    _practiceViewer->Hide(true);
    SetCamera(DEFAULT_CAMERA_POS);
    // ResetCarParam leaves the camera alone, so the ratio that grew during the last run is taken
    // back here.
    m_camera.trackingRatio = TRACKING_START;
    _speedMeter.Reset();
    ResetCarParam();
    m_practiceResult->ReciteClose();
}

void ChickenRace::ResetCarParam() {
    for (Car* car : {m_car.get(), m_rival.get()}) {
        // Both cars get the same share of the top speeds, so neither has an advantage. maxSpeed
        // stays unscaled on purpose of the sum in Car::brakingDistance: at a ratio of 0.95 the car
        // needs 0.95 of brakingDistance.
        for (size_t i = 0; i < car->maxSpeeds.size(); ++i)
            car->maxSpeeds[i] = maxSpeeds[i] * ActiveDrawn().speedRatio;
        car->maxSpeed = maxSpeeds[2];
        car->brakingDistanceMax = brakingDistance;
        car->brakingPower = brakingPower;
        car->speedAdjust = 0.0f;
        // Wipes the braking place of the last turn, or the car would brake there by itself again.
        car->autoStopLength = -1.0f;
        car->PosReset();
    }
}

// A car whose player is away stops somewhere around the border of NICE, never very near.
void ChickenRace::SetShareData() {
    Random& dice = Phone::Current().GameRandom();
    for (size_t i = 0; i < m_userIds.size(); ++i) {
        const float ratio = dice.Float(1.0f - maxSpeedRandomRatio, 1.0f);
        // Metres left before the fence. A negative draw means a car that goes over the edge, which
        // may happen in a practice.
        const float practice = dice.Float(-0.4f * BORDER_NICE, 1.1f * BORDER_NICE);
        const float counted = DrawSubstitute(0.2f, 0.3f);
        // From where it is to stand back to where it must brake: to stop 5 m short with a braking
        // distance of 20, it brakes 25 m before the end. The order of the three values is the one
        // ActiveDrawn reads them in.
        SharePlayerValues({ratio, LONGEST_BRAKE_POS - practice - brakingDistance,
                           LONGEST_BRAKE_POS - counted - brakingDistance});
    }
}

ChickenRace::Drawn ChickenRace::ActiveDrawn() const {
    // The numbers 0, 1 and 2 follow the order in SetShareData; change both together. The bounds of
    // the ratio are those it was drawn with.
    return {.speedRatio = ActivePlayerValue(0, 1.0f - maxSpeedRandomRatio, 1.0f),
            .brakePosPractice = ActivePlayerValue(1, 0.0f, LONGEST_BRAKE_POS),
            .brakePos = ActivePlayerValue(2, 0.0f, LONGEST_BRAKE_POS)};
}

Routine ChickenRace::Briefing() {
    ShowStatusViewer(0.3f);
    // Starts at the far end of the road and flies back to the start in two seconds. SetCamera has
    // switched the following off, so the tween moves the camera alone.
    SetCamera(DEFAULT_CAMERA_POS + Vec3(0.0f, 0.0f, Course::PARTS_LENGTH * Course::RANGE));
    Sound(SeType::CHOCO_KAZE1, 0.6f);  // there the cliff ends
    co_await Seconds(0.5f);
    SoundManager::instance().PlayBgm(SoundManager::BgmType::BAKUSOU);
    MyTween* flight =
        MyTween::Add(m_camera.obj.get(), 2.0f)->Move(DEFAULT_CAMERA_POS, &MyTween::EaseCircInOut);
    co_await flight->waitForTweenFinish;
    co_await Seconds(0.5f);
    co_await ShowCutin(true, true);
    // Comes last, after the cut-in has been waited for, so play can't begin under it.
    ChangeState(State::PLAY);
}

// ---------------------------------------------------------------------------------------------------------
// Coming back

Routine ChickenRace::ReconnectingPlayProduction() {
    // This is no coroutine itself: the camera is placed at the call, before the routine handed
    // back takes its first step. ReconnectingViewCutin does the same.
    SetCamera(DEFAULT_CAMERA_POS);
    return ReturnToPlay(SoundManager::BgmType::BAKUSOU);
}

Routine ChickenRace::ReconnectingViewCutin() {
    SetCamera(DEFAULT_CAMERA_POS);
    return ReturnToCutin(SoundManager::BgmType::BAKUSOU);
}

// As it looked after the run.
Routine ChickenRace::ReconnectingViewResult() {
    const float value = PlayedValue();
    // The played value gives the place of braking, that one the place of standing, in metres; the
    // cars need centimetres.
    const float stop = GetStopPosZ(GetBrakePosZ(value)) * UNIT_CM;
    // Must come before the grade is read below.
    GetResult(value);
    _cameraDistance = CAMERA_DISTANCE_BRAKE;
    if (_result_Grade == OVER) {
        // After a fall there is no car to look at, so the camera is set by the pipe and the car is
        // hidden.
        const float pipe = m_course.pipe().transform().LocalPosition().z;
        SetCamera({DEFAULT_CAMERA_POS.x, DEFAULT_CAMERA_POS.y, pipe - CAMERA_DISTANCE_CAR - 150.0f});
        m_car->gameObject().SetActive(false);
    } else {
        const auto park = [](Car& car, float z) {
            // Keeps the side of the road and the height that the car has from its reset. STOP
            // shows the body in a skid, and a trail time of 0 keeps the jump to the place from
            // drawing a streak.
            const Vec3 place = car.transform().LocalPosition();
            car.SetAction(Car::MODE::STOP, 0.0f, 0.0f);
            car.transform().SetLocalPosition({place.x, place.y, z});
        };
        park(*m_car, stop);
        // The rival stands 6 m further on, and stays in sight only for CHICKEN; for the better
        // grades it is hidden below.
        park(*m_rival, stop + 600.0f);
        // CRAZY keeps the camera at its usual height, NICE and CHICKEN look from above the roof.
        const float up = _result_Grade == CRAZY ? 0.0f : OVER_THE_ROOF;
        SetCamera({DEFAULT_CAMERA_POS.x, DEFAULT_CAMERA_POS.y + up, stop - _cameraDistance});
        if (_result_Grade != CHICKEN) {
            m_rival->gameObject().SetActive(false);
            m_practiceResult->Recite(PracticeResult::ReciteType::CRASH, "", false);
        }
    }
    // The curtain goes up after everything has its place.
    co_await FadeOutForReconnecting();
}

std::optional<Vec2> ChickenRace::Finger() {
    constexpr float RESPECT = 0.7f;  // metres from the fence: it takes a moment until the foot is down
    const auto* game = GetSceneController<ChickenRace>();
    // No tap while another scene runs, or before the third gear.
    if (!game || !game->MeasuresHere() || game->m_car->mode() != Car::MODE::ACCELL_3RD) return {};
    // The car's place in metres against the place from which it would stop 0.7 m short. Until it
    // gets there no finger is given.
    if (game->m_car->z() * UNIT_M < game->GetBrakePosZ(RESPECT)) return {};
    return Vec2{375, 667};
}

}  // namespace game::chickenrace

namespace game {

// A const object would be private to its source file without extern. With constinit it is ready
// before any code runs, whatever the order of start-up.
extern constinit const MiniGame ChickenRaceGame{
    .scene = {"ChickenRace", MakeMiniGame<chickenrace::ChickenRace>},
    .finger = &chickenrace::ChickenRace::Finger};

}  // namespace game
