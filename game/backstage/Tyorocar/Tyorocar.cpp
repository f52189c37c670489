// The scene, the pull and the run. How each grade ends is in Endings.cpp.
#include "game/backstage/Tyorocar/Tyorocar.h"
#include "game/core/Chance.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Drawing.h"
#include "engine/kernel/Phone.h"
#include "engine/widget/HitBox.h"
#include "engine/widget/UIPanel.h"
#include "game/minigame/framework/MiniGame.h"
#include "game/minigame/framework/effects/Arrow.h"
#include "game/minigame/framework/effects/TimeoutBomb.h"

namespace game::tyorocarolder {
namespace {

using chickenrace::Course;
using chickenrace::Depths;
using enum ResultDialog::Type;
using State = MiniGameBaseTemplete::State;

// The order of the rows matters: the two borders below are read from rows 1 and 2, and
// StartRivalAgain picks the rival's pull by the same row index.
constexpr MiniGameBaseTemplete::ResultStatus RESULTS[] = {
    {0.0f, 0.0f, 0.0f, State::RESULT_OVER, OVER},
    {1.99f, 1200.0f, 960.00006f, State::RESULT_PERFECT, CRAZY},
    {6.99f, 799.0f, 500.0f, State::RESULT_SUCCESS, NICE},
    {99999.0f, 249.5f, 1.0f, State::RESULT_SUCCESS, CHICKEN},
};
constexpr float BORDER_CRAZY = RESULTS[1].border, BORDER_NICE = RESULTS[2].border;

constexpr float CM = 100.0f;  // a metre
constexpr float TIME_LIMIT = 10.0f, BOMB_TIME = 5.0f;
// Both in centimetres of pull: the first spaces out the messages to the other players, the second
// the clicks of the spring.
constexpr float SEND_STEP = 10.0f, CLICK_STEP = 22.0f;
constexpr float FAR = 1.0e6f;  // metres: not over yet

constexpr Vec3 CAMERA_ANGLE{17.0f, -2.0f, 0.0f};
constexpr int32_t ROAD_BEFORE_START = 16;
constexpr float FIELD_OF_VIEW = 60.0f;
// The ratio grows by 0.06 a second in Drive, so the camera needs about 1.3 seconds to come back to
// its full 0.08.
constexpr float TRACKING = 0.08f, TRACKING_GROWTH = 0.06f;
constexpr float CAR_X = 55.0f, RIVAL_X = -100.0f;
constexpr Vec3 TOUCH_SIZE{240.0f, 240.0f};  // a finger is thicker than the car

constexpr CutinFacts CUTIN{
    .atlas = chickenrace::Course::ATLAS,
    .at = {40, -120},
    .width = 460,
    .layers = {{.picture = "playe_b_avater_base", .at = {-4.5f, 246.6f}},
               {.picture = CutinFacts::FACE, .at = {-4.8f, 260}},
               {.picture = "player_b", .pivot = Pivot::BOTTOM},
               {.picture = "player_f", .at = {49, 291}}},
    .balloon = {
        .words = "爆走兄貴！\n勝負だ！！", .at = {-146, 80}, .size = {360, 200}, .arrowAt = {178, -40}}};
constexpr MonitorFacts MONITOR{.atlas = "AtlasTTyorocar",
                               .pictures = {"op_tyorocar01", "op_tyorocar02", "op_tyorocar03"},
                               .text = "チョロカーを後ろにドラッグ\n離してスタート！！",
                               .operation = ConstantsType::GameOperationType::DRAG,
                               .fingerPos = {32, -64},
                               .fingerAngle = 30.0f,
                               .changes = {{0.0f, 0, 0.2f}, {0.2848101f, 1, 0.6f}, {0.7341772f, 2, 0.05f}}};

}  // namespace

// Constant initialisation: the entry is complete before any dynamic initialiser of another source
// could look at it.
constinit const MiniGame Tyorocar::GAME{{"TyorocarOlder", MakeMiniGame<Tyorocar>}};

// ---------------------------------------------------------------------------------------------------------
// Build

void Tyorocar::SetStateInit() {
    _resultStatusList = RESULTS;
    m_practiceEnabled = true;
    BuildWorld();
    BuildOverlays();
    AddMessages();
}

void Tyorocar::BuildWorld() {
    GameObject& root = *gameObject().Find("UI Root");
    m_view = mainCamera = chickenrace::SetView(root, *GetPanelUI(), PULL_CAMERA, CAMERA_ANGLE, FIELD_OF_VIEW);
    GameObject& rig = m_view->gameObject();

    m_world = &CreateUIPanel("Game", &root)->gameObject();
    // The road is built once for the longest case, a fence at 310 * 59.5 = 18445 cm. A shorter
    // turn merely moves its end, in ResetParamForPractice.
    m_course.Build(*m_world, rig, ToInt(Pull(Pull::MOST_PARTS).goal / Course::PARTS_LENGTH) + 1,
                   ROAD_BEFORE_START);
    m_car = AddCar("Car", "car1_a");
    m_rival = AddCar("Car2P", "car2_a");
    m_car->AddComponent<HitBox>()->SetSize(TOUCH_SIZE);
    m_grip = Grip(*m_car, *m_view);
    m_camera = ExCamera(&rig);

    effect_Smork.Init(Course::ATLAS, {"gasS"});
    effect_Smork.alphaRate = 0.03f;  // soon gone: the camera drives through it
    effect_Explode.Init(Course::ATLAS, {"explosion_01S", "explosion_02S", "explosion_03S", "explosion_04S"},
                        {"explosion_01bS", "explosion_02bS", "explosion_03bS", "explosion_04bS"});
    // Both effects live inside the world object, so that their pictures share its scale with the
    // cars.
    for (UIEffect* effect : std::initializer_list<UIEffect*>{&effect_Smork, &effect_Explode}) {
        effect->parent = m_world;
        effect->targetCamera = &rig;
        effect->obj_Resource->SetParent(m_world.get(), Keep::LOCAL);
    }
}

// The car's origin is on the ground: the shadow lies flat there and the body stands on its bottom
// edge. PlaceCar can therefore use height 0 for a car on the road.
GameObject* Tyorocar::AddCar(std::string name, std::string_view picture) {
    GameObject* car = Util::CreateGameObject(m_world.get(), std::move(name));
    chickenrace::Put(*car, "Shadow", "car_shadow_a", {0.0f, 1.0f, -8.0f}, 0, Pivot::CENTER, Course::FLAT);
    chickenrace::Put(*car, "Body", picture, {}, 0, Pivot::BOTTOM);
    return car;
}

void Tyorocar::BuildOverlays() {
    GameObject* ui = GetPanelUI();
    m_miniMap = Util::CreateObject<chickenrace::MiniMap>(ui, "MiniMap");
    m_miniMap->Init();
    practiceResult = Util::CreateObject<chickenrace::PracticeResult>(ui, "PracticeResult", false);
    practiceResult->transform().SetLocalPosition(
        {static_cast<float>(width()) * 0.5f - 205.0f, static_cast<float>(height()) * -0.5f - 10.0f});
    practiceResult->Init();
    m_arrow = Arrow::CreateObject(ui, false);
    m_arrow->Init();
    m_arrow->SetDirection(Arrow::Dir::DOWN, false);
    _timeoutBomb = TimeoutBomb::CreateObject(ui);
    _timeoutBomb->Init();
    _timeoutBomb->SetBombDirection(TimeoutBomb::BombDir::LEFT);
    _timeoutBomb->SetFuseLength(0.5f);
    CreateViewers(CUTIN, MONITOR);
}

// The manager is fetched and given its messages at the first call, which comes from AddMessages.
// The game id and the active player are written again at every call, because the turn passes on;
// go through here instead of using _pgmc directly.
RealtimeGameManagerCommon& Tyorocar::pgmc() {
    if (!_pgmc) {
        _pgmc = &RealtimeGameManagerCommon::Instance(&gameObject());
        _pgmc->Use(m_messages, m_barriers);
    }
    _pgmc->send_MiniGameId = m_minigameId;
    _pgmc->activePlayerUserId = m_turn.userId;
    return *_pgmc;
}

void Tyorocar::AddMessages() {
    // Wraps a receiver so that it runs only when field 0 names the player whose turn it is. A late
    // message from the player before is dropped that way.
    const auto add = [this](SendKey key, int32_t numbers, auto receiver) {
        pgmc().RecvCallBack_Add(static_cast<int32_t>(key),
                                Bind(this,
                                     [this, receiver](const MessageFields& fields) {
                                         if (fields.Get(0, -1) == m_turn.userId) receiver(fields);
                                     }),
                                true, {.numbers = numbers, .senderField = 0});
    };
    add(SendKey::CAR_DRAGGING, 2, [this](const MessageFields& fields) {
        // The car can't be pulled forward or further than the longest pull, whatever arrives: 50
        // becomes 0 and -900 becomes -800.
        recieveCarPosZ = std::clamp(fields.Get(1, 0.0f), -Pull::LONGEST, 0.0f);
    });
    add(SendKey::TIMEOUT, 1, [this](const MessageFields&) { _timeout = true; });
}

void Tyorocar::_OnDestroy() {
    MiniGameBaseTemplete::_OnDestroy();
    // Drawing is shared beyond this scene, so a sky left in it would outlive the road it belongs
    // to.
    Drawing::instance().SetSky(nullptr);
}

// The widgets of a car get consecutive depths from the given one upwards, in the order in which
// they are found.
void Tyorocar::SetDepth(GameObject& car, Order depth) {
    for (Widget* part : car.GetComponentsBelow<Widget>(true)) part->SetDepth(depth++);
}

// ---------------------------------------------------------------------------------------------------------
// Every frame, every turn

void Tyorocar::OnStep() {
    m_miniMap->Exec();
    effect_Smork.Exec();
    effect_Explode.Exec();
    m_frames.Count();
    m_camera.averageDeltaTime = m_frames.average;
}

// The camera moves first, then the road is laid out from its new place. The other way round the
// road would lag one frame behind the view.
void Tyorocar::OnLateStep() {
    m_camera.Exec();
    m_course.ShowFrom(m_camera.obj->transform().LocalPosition().z);
    m_course.Exec();
}

// Following is switched off, or the next late step would pull the camera away again. Play switches
// it back on.
void Tyorocar::SetCamera(Vec3 pos) {
    m_camera.active = false;
    m_camera.SetPos(pos);
}

// The master draws one road for all, and for everybody where his car stops without him.
void Tyorocar::SetShareData() {
    Random& dice = Phone::Current().GameRandom();
    // 1 is added so that the longest road can be drawn too.
    const int32_t parts = dice.Int(Pull::FEWEST_PARTS, Pull::MOST_PARTS + 1);
    for (size_t i = 0; i < m_userIds.size(); ++i) {
        // In metres before the fence, from -1.4 (over it) to nearly 14. HasLetGo takes this value
        // in a practice and the third one in the real run.
        const float practice = dice.Float(-0.2f, 2.0f) * BORDER_NICE;
        SharePlayerValues({static_cast<float>(parts), practice, DrawSubstitute(0.3f, 2.0f)});
    }
}

void Tyorocar::ResetParam() {
    effect_Smork.Stop();
    effect_Explode.Stop();
}

void Tyorocar::ResetParamForPractice() {
    // The number of parts is the same for everybody, so player 0's copy will do. 40 parts put the
    // fence at 310 * 40.5 = 12555 cm.
    m_pull = Pull(ToInt(
        PlayerValue(0, 0, static_cast<float>(Pull::FEWEST_PARTS), static_cast<float>(Pull::MOST_PARTS))));
    m_course.SetEnd(m_pull.goal);
    _timeout = m_isPulling = false;
    recieveCarPosZ = m_sentZ = 0.0f;
    // A default Run has phase 1 and counts as over, so StepRival leaves the rival standing until
    // Drive gives him a run.
    m_run = m_rivalRun = Run();
    m_course.Reset();
    m_miniMap->Hide();
    m_miniMap->SetProgress(0.0f);
    practiceResult->ReciteClose();
    ShowHint(false);
    _timeoutBomb->FinishAnimation();
    for (auto [car, x, depth] :
         {std::tuple(m_car, CAR_X, Depths::PLAYER_CAR), std::tuple(m_rival, RIVAL_X, Depths::RIVAL_CAR)}) {
        car->SetActive(true);
        SetDepth(*car, depth);
        car->transform().SetLocalPosition({x, 0.0f});
        car->transform().SetLocalAngles({});
    }
    SetCamera(PULL_CAMERA);
}

Routine Tyorocar::Briefing() {
    ShowStatusViewer(0.3f);
    // The flight begins just before the fence, to show how far it is, and ends above the car at
    // the start.
    SetCamera(BehindCar(m_pull.goal - 250.0f));
    co_await Seconds(0.5f);
    SoundManager::instance().PlayBgm(SoundManager::BgmType::BAKUSOU);
    co_await Seconds(0.7f);
    MyTween* flight = MyTween::Add(m_camera.obj.get(), 2.0f)->Move(PULL_CAMERA, &MyTween::EaseCircInOut);
    co_await flight->waitForTweenFinish;
    co_await Seconds(0.5f);
    co_await ShowCutin(true, true);
    ChangeState(State::PLAY);
}

// ---------------------------------------------------------------------------------------------------------
// A run

Routine Tyorocar::Play() {
    co_await AnnounceRun();
    // The target is set before following begins, otherwise the camera would set off towards a
    // place left from earlier.
    m_camera.pos = PULL_CAMERA;
    m_camera.trackingRatio = TRACKING;
    m_camera.active = true;
    m_miniMap->Show(IsPractice());
    Sound(SeType::MINUT_VS_1B);
    m_course.Signal(true, "PULL");
    co_await PullBack();
    // A timeout skips the drive altogether: no run is started and the state changes to TIMEOUT
    // instead of RESULT.
    if (_timeout) {
        ChangeState(State::TIMEOUT);
        co_return;
    }
    _timeoutBomb->FinishAnimation();
    co_await Drive();
    ChangeState(State::RESULT);
}

// Moves the car back frame by frame until HasLetGo or a timeout ends the loop. The device of the
// active player measures the finger and sends the place; the others follow what they receive, or
// the recorded pull when a play is shown again.
Routine Tyorocar::PullBack() {
    m_grip.Reset();
    m_isPulling = true;
    _timeoutCount = TIME_LIMIT;
    _timeoutBomb->startExpFlg = false;
    bool hasBomb = false;
    ShowHint(MeasuresHere());
    float z = 0.0f, clicked = 0.0f;
    while (!_timeout) {
        _timeoutCount -= Time::Delta();
        // The exchange lights the bomb once, in the first frame with less than five seconds left.
        // Before that the left condition fails and hasBomb stays false.
        if (_timeoutCount < BOMB_TIME && !std::exchange(hasBomb, true)) _timeoutBomb->StartAnimation(0.0f);
        if (!MeasuresHere()) {
            // A tenth of the remaining gap per frame smooths the coarse steps of the messages:
            // towards -100 the car goes to -10, -19, -27.1 and so on.
            z += ((IsReceivePlayData() ? -PlayedPull() : recieveCarPosZ) - z) * 0.1f;
        } else if (debSetResultControllType()) {
            z = std::max(z - 4.0f, -Pull::LONGEST);
        } else if (m_grip.Step(true)) {
            // z changes only while the car is held, so after letting go it still has the last
            // place of the finger, and HasLetGo judges that one.
            z = std::clamp(PlaceUnderFinger(), -Pull::LONGEST, 0.0f);
        }
        if (HasLetGo(-z)) break;
        PlaceCar(z);
        // Compared with the last place sent, not with the last frame, so that slow pulling adds up
        // as well. From 0, nothing goes out at -10, but -10.5 is sent.
        if (MeasuresHere() && std::abs(z - m_sentZ) > SEND_STEP) {
            m_sentZ = z;
            pgmc().ClearSendData();
            pgmc().AddSendData({m_turn.userId, z});
            pgmc().Send(static_cast<int32_t>(SendKey::CAR_DRAGGING), RealtimeTarget::OTHERS);
        }
        if (z < 0.0f) ShowHint(false);
        if (z < clicked - CLICK_STEP) Sound(SeType::CHOCO_PORI);
        // The mark follows at once when the car goes forward, but backward only with a click.
        // After a click at -23 and a return to -5, the next one comes beyond -27.
        if (z < clicked - CLICK_STEP || z > clicked) clicked = z;
        // The measuring device alone decides that time is up and tells the others, whose loops end
        // through the TIMEOUT receiver. The bomb is asked only once this run has lit it.
        if (MeasuresHere() && hasBomb && _timeoutBomb->timeoutFlg) {
            _timeout = true;
            pgmc().ClearSendData();
            pgmc().AddSendData(m_turn.userId);
            pgmc().Send(static_cast<int32_t>(SendKey::TIMEOUT), RealtimeTarget::OTHERS);
        }
        co_await NextFrame();
    }
    m_isPulling = false;
    ShowHint(false);
}

// The others have seen it when their car stands where his was.
bool Tyorocar::HasLetGo(float pull) {
    if (MeasuresHere()) {
        // A tap that didn't move the car back doesn't count; the player may take hold again until
        // the time is up.
        const bool hasPulled = pull > 0.0f && m_grip.HasHeld() && !m_grip.IsHeld();
        return IsPlayOver(hasPulled, hasPulled || debSetResultControllType() ? ValueOf(pull) : FAR, 0.0f);
    }
    // Someone who only watches waits until five seconds past the limit, 15 in all, before the
    // value falls below 0. When a play is shown again, the end comes instead as soon as the car is
    // within 1 cm of the recorded pull.
    float left = _timeoutCount < -BOMB_TIME ? -1.0f : FAR;
    if (IsReceivePlayData()) left = std::abs(pull - PlayedPull()) < 1.0f ? -FAR : FAR;
    // Slot 1 holds the drawn value for the practice, slot 2 that for the real run; see
    // SetShareData. The limits are -6.99 and 20.97 metres.
    return IsPlayOver(false, left, ActivePlayerValue(IsPractice() ? 1 : 2, -BORDER_NICE, 3 * BORDER_NICE));
}

// Whoever comes as close as CRAZY stands right at the fence.
float Tyorocar::ValueOf(float pull) const {
    const float left = (m_pull.goal - m_pull.StopOf(pull)) / CM;
    return left >= 0.0f && left <= BORDER_CRAZY ? 0.0f : left;
}

// Goes back from the graded value to a pull, so that every device drives the same run, whoever
// measured it.
float Tyorocar::PlayedPull() const { return std::clamp(m_pull.PullOf(PlayedStop()), 0.0f, Pull::LONGEST); }

// The value may come from elsewhere, but no car stops before the start.
float Tyorocar::PlayedStop() const { return std::max(m_pull.goal - PlayedValue() * CM, 0.0f); }

// Where the line from the eye through the finger meets the road.
float Tyorocar::PlaceUnderFinger() const {
    const Vec3 eye = m_world->transform().ToLocal(m_view->transform().Position());
    const Vec3 finger = m_grip.Finger(*m_world);
    // A finger at eye height or above points at no place on the road ahead; this also keeps the
    // divisor above 0.
    if (finger.y >= eye.y) return 0.0f;
    // With the eye at height 380 and z -1400, a finger at height 190 and z -1000 is halfway down,
    // so the road is met at -1400 + 400 * 2 = -600.
    return eye.z + (finger.z - eye.z) * eye.y / (eye.y - finger.y);
}

// Sets the height back to 0 as well, so the shaking in Drive starts afresh each frame instead of
// adding up. Behind the start the map shows 0.
void Tyorocar::PlaceCar(float z) {
    m_car->transform().SetLocalPosition({CAR_X, 0.0f, z});
    m_miniMap->SetProgress(std::max(z, 0.0f) / m_pull.goal);
}

void Tyorocar::ShowHint(bool on) {
    m_arrow->gameObject().SetActive(on);
    if (!on) return;
    const Camera& overlay = *GetPanelUI()->Find("UICamera")->GetComponent<Camera>();
    // The car is seen by the world's camera and the arrow by the overlay's, so the place is
    // carried over first. The 70 units downwards are then taken off in the overlay's own measure.
    m_arrow->transform().SetPosition(WorldToScreenPoint(*m_view, overlay, *m_car));
    m_arrow->transform().SetLocalPosition(m_arrow->transform().LocalPosition() - Vec3(0.0f, 70.0f));
}

// Plays the run from the graded value: the car starts at -pull and goes on until its run is over
// or it has passed the fence. What happens beyond the fence is left to the result.
Routine Tyorocar::Drive() {
    const float pull = PlayedPull(), stop = PlayedStop();
    m_course.Signal(true);
    Sound(SeType::CHOROCAR_START);
    Sound(SeType::CHOROCAR_ACCELL);
    ShowWatching(false);  // it would stand before the cars
    m_camera.trackingRatio = 0.0f;
    m_run = Run(-pull, stop, pull);
    // The rival sets off with a quarter of the player's pull, and gets his real run from
    // StartRivalAgain when the player begins to slow down. In a practice he stays where he is.
    if (!IsPractice()) m_rivalRun = Run(0.0f, m_pull.StopOf(0.25f * pull), 0.25f * pull);
    bool isFirst = true;  // half of the run
    for (int32_t step = 0; !m_run.IsOver() && m_run.z <= m_pull.goal; ++step) {
        m_run.Step();
        PlaceCar(m_run.z);
        if (m_run.IsAccelerating()) {
            // The shaking fades while the car gathers speed: up to 10 at the beginning, up to 5 at
            // phase 0.25, none at 0.5.
            const float shake = Chance().Float(0.0f, 10.0f) * (0.5f - m_run.Part()) * 2.0f;
            m_car->transform().SetLocalPosition(m_car->transform().LocalPosition() + Vec3(0.0f, shake));
            // A puff every third step, to alternate sides: step 0 goes to -2, step 3 to 2, step 6
            // to -2.
            if (step % 3 == 0) Puff(*m_car, {step % 2 == 0 ? -2.0f : 2.0f, -1.0f});
        } else if (std::exchange(isFirst, false)) {
            SoundManager::instance().StopSe(1.0f);
            if (!IsPractice()) StartRivalAgain();
        }
        m_camera.trackingRatio = std::min(m_camera.trackingRatio + TRACKING_GROWTH * Time::Delta(), TRACKING);
        // The camera stops at the fence, even when the car goes over it.
        m_camera.pos = BehindCar(std::min(m_run.z, m_pull.goal));
        if (m_run.z > 3000.0f) m_course.HideStart();
        StepRival();
        co_await NextFrame();
    }
}

// He knows how the player will do: he dares more beside a brave one, and shows a chicken how it is done.
void Tyorocar::StartRivalAgain() {
    const float pull = PlayedPull(), fence = m_pull.PullOf(m_pull.goal), STEP = 0.01f * Pull::RANGE_MAX;
    // One pull for each row of RESULTS, in that order. If the player goes over, the rival stops at
    // the fence; beside a CRAZY one he goes over himself with 1050; beside a NICE one he pulls 7
    // less, beside a CHICKEN 7 more, but not past the fence.
    const float wanted[] = {fence, 1.5f * Pull::RANGE_MAX, pull - STEP, std::min(pull + STEP, fence)};
    const float his = wanted[GetResultListIndex(PlayedValue())];
    // The new run starts where the old one has brought him, so that he doesn't jump.
    m_rivalRun = Run(m_rivalRun.z, m_pull.StopOf(his), his);
}

bool Tyorocar::StepRival() {
    if (m_rivalRun.IsOver() || m_rivalRun.z > m_pull.goal) return false;
    m_rivalRun.Step();
    m_rival->transform().SetLocalPosition({RIVAL_X, 0.0f, m_rivalRun.z});
    return true;
}

void Tyorocar::Puff(const GameObject& car, Vec3 move) {
    effect_Smork.Generate(car.transform().Position(), move, static_cast<int32_t>(Depths::PLAYER_CAR) - 1);
}

Routine Tyorocar::Timeout() {
    // The active player's device reports the timeout; the others enter it for him on their own.
    if (MeasuresHere()) {
        SendTimeout();
    } else {
        SaveGamePlayDataTimeout(m_turn.userId, m_playMode());
    }
    GradeRun();
    // Must come after GradeRun, as it replaces the grade for this turn.
    _result_Grade = TIMEOUT;
    _timeoutBomb->startExpFlg = true;
    // A bomb that has been hidden would not finish, so being inactive ends the wait too.
    co_await Until([this] { return _timeoutBomb->isFinished || !_timeoutBomb->gameObject().ActiveSelf(); });
    ChangeState(State::RESULT_INFORMATION);
}

// ---------------------------------------------------------------------------------------------------------
// Coming back

Routine Tyorocar::ReconnectingViewCutin() { return ReturnToCutin(SoundManager::BgmType::BAKUSOU); }
Routine Tyorocar::ReconnectingPlayProduction() { return ReturnToPlay(SoundManager::BgmType::BAKUSOU); }

// Shows the end without the run: the grade is worked out again from the recorded value and the car
// put where it stopped, or hidden if it went over.
Routine Tyorocar::ReconnectingViewResult() {
    const float stop = PlayedStop();
    GetResult(PlayedValue());
    m_car->SetActive(_result_Grade != OVER);
    PlaceCar(stop);
    SetCamera(BehindCar(std::min(stop, m_pull.goal)));
    return FadeOutForReconnecting();
}

std::optional<Vec2> Tyorocar::Finger(float metres) {
    auto* game = GetSceneController<Tyorocar>();
    if (!game || !game->m_isPulling || !game->MeasuresHere()) return {};
    // The place where the car must be let go, below 0 because it lies behind the start.
    const float wanted = -game->m_pull.PullOf(game->m_pull.goal - metres * CM);
    const float z = game->m_car->transform().LocalPosition().z;
    // No finger means letting go: either that has happened already, or the car is within half a
    // centimetre of the wanted place.
    if (game->m_grip.HasHeld() && (!game->m_grip.IsHeld() || z <= wanted + 0.5f)) return {};
    // Down on the car, then along the road to where it should be let go
    const Vec3 place{CAR_X, 0.0f, game->m_grip.HasHeld() ? std::max(z - 12.0f, wanted) : 0.0f};
    return FingerOn(*game->m_view, game->m_world->transform().ToWorld(place));
}

}  // namespace game::tyorocarolder
