// The scene, the set-up of a turn and the flick. What follows it is in Endings.cpp.
#include "game/minigame/games/FreeKick/FreeKick.h"

#include <algorithm>

#include "engine/draw/Camera.h"
#include "engine/draw/Light.h"
#include "engine/figure/ObjectTemplate.h"
#include "engine/kernel/Phone.h"
#include "engine/kernel/Touch.h"
#include "engine/physics/BoxShape.h"
#include "engine/widget/UIPanel.h"
#include "game/core/UtilZuzubell.h"
#include "game/minigame/framework/MiniGame.h"
#include "game/minigame/framework/effects/Arrow.h"
#include "game/minigame/framework/effects/ConcentrationLineObject.h"
#include "game/minigame/framework/effects/TimeoutBomb.h"
#include "game/minigame/framework/toolbox/Figures.h"
#include "game/minigame/framework/viewers/LastMetreViewer.h"
#include "game/minigame/games/FreeKick/GoalCaption.h"
#include "game/minigame/games/FreeKick/Pictures.h"

namespace game::freekick {
namespace {

constexpr float BASE_FOV = 60.0f, TOUCH_RADIUS = 50.0f;  // a finger is thicker than the ball
constexpr Color NIGHT = Color::Rgb(0x1B0C4A);
constexpr int32_t EFFECT_LAYER = 4;
constexpr Order KEEPER = 4, DEFENDERS = 6, HITS = 7, AIM_TEXT = -15, LAST_METRE = -14;
// The sum of the waits below: 0.3 + 2 * (0.35 + 0.35) + (1.3 + 0.1) = 3.1 seconds. StartSetAnime()
// derives the length of the ball's roll from it, so whoever changes a wait there has to change
// this too.
constexpr float AIM_TIME = 3.1f;     // of FlickCoolBorder()
constexpr float BEHIND_HINT = 0.3f;  // of the wall, while the text lies over it
constexpr Vec3 AIM_POST_TXT_POS{-135, 222}, ARROW_INIT_ANGLE{52, 0, -85}, ARROW_SCALE{0.9f, 0.9f, 0.9f};
// Of the ball's place before the camera, forwards and to the right
constexpr float PARALLEL_MIN = -60.0f, PARALLEL_MAX = 10.0f, VERTICAL_MIN = -50.0f, VERTICAL_MAX = -20.0f;

// He looks down at the ball.
constexpr CutinFacts CUTIN{
    .atlas = ATLAS,
    .at = {-30, -146},
    .angle = -4.85f,
    .layers = {{.picture = CutinFacts::FACE, .at = {-52, 421}, .angles = {-18, 25, 9.2f}, .scale = 0.86f},
               {.picture = "cutin_player", .pivot = Pivot::BOTTOM},
               {.picture = "cutin_player_hair", .at = {-57, 513}}},
    .balloon = {.words = "ここで決めるぜ!\nイナズマシュート!", .wordsSize = 32}};
constexpr MonitorFacts MONITOR{.atlas = ATLAS,
                               .pictures = {"op_soccer_01", "op_soccer_02"},
                               .text = "ゴールポストギリギリを狙って\nフリックしろ！",
                               .operation = ConstantsType::GameOperationType::FLICK,
                               .fingerPos = {43, -18},
                               .fingerAngle = 30,
                               .fingerHaste = {18.0f / 158.0f, 73.0f / 158.0f, 5.0f},
                               .changes = {{0.0f, 0, 0.15f}, {48.0f / 158.0f, 1, 0.25f}}};

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// The scene

void FreeKickController::SetStateInit() {
    // ResetScene() doesn't choose a place for the ball, hence the separate call after it. The same
    // method is bound here so that the base class can place the ball again.
    _initStartGameWait = Bind(this, &FreeKickController::PlaceActivePlayersBall);
    ResetScene();
    PlaceActivePlayersBall();
}

// The order matters. The pitch is the parent of nearly everything, keeper, wall and ball take the
// stadium's lawn for their shadows, and the ball can only be given obstacles that exist already.
void FreeKickController::InitObj() {
    mainCamera->SetClear(Camera::Clear::COLOR, NIGHT);
    mainCamera->SetPerspective(CalFieldOfView(BASE_FOV));
    mainCamera->SetPlanes(0.05f, 100.0f);

    m_pitch = Util::CreateGameObject(&panelMain->gameObject(), "Pitch");
    for (auto [angles, intensity] : {std::pair(Vec3(50, -30, 0), 0.75f), std::pair(Vec3(20, 40, 0), 0.4f),
                                     std::pair(Vec3(-60, 0, 0), 0.25f)}) {
        auto* light = Util::CreateObject<Light>(m_pitch.get(), "Light");
        light->intensity = intensity;
        light->transform().SetLocalAngles(angles);
    }
    m_stadium = Stadium::Create(*m_pitch);
    m_net = GoalNet::Create(*m_pitch);
    GameObject& shadows = m_stadium->Lawn();
    m_keeper = Keeper::Create(AddPanel(*m_pitch, "PanelKeeper", KEEPER)->gameObject(), shadows);
    m_wall = Wall::Create(AddPanel(*m_pitch, "PanelDefenders", DEFENDERS)->gameObject(), shadows);
    m_ball = Ball::Create(*m_pitch, shadows, *mainCamera);
    // The ball gets all its obstacles once, here: four sides of the net, the keeper and each
    // defender. ResetScene() switches the colliders of net and keeper on again instead of adding
    // them anew.
    for (GoalNet::Side side : {GoalNet::TOP, GoalNet::BACK, GoalNet::LEFT, GoalNet::RIGHT})
        m_ball->AddObstacle(m_net->Wall(side));
    m_ball->AddObstacle(m_keeper->Collider());
    for (size_t i = 0; i < Wall::COUNT; ++i) m_ball->AddObstacle(m_wall->Collider(i));
    effect_hit = AddPicture(AddPanel(*m_pitch, "PanelHits", HITS)->gameObject(), "effect_hit", "ball_hit", 0);
    effect_hit->transform().SetLocalScale(Scale(0.5f));
    // Tilted like the camera at its start, so that the flat picture faces the viewer squarely.
    effect_hit->transform().SetLocalAngles(CAMERA_INIT_ANGLE);

    // Outside the panels, one unit a pixel, seen by a camera of its own.
    GameObject* particle = Util::CreateGameObject(&gameObject(), "Particle");
    auto* camera =
        UtilZuzubell::CreateCamera(particle, 6, "Camera", UtilZuzubell::CreateCameraMask(EFFECT_LAYER));
    camera->SetOrthographic(CalOrthographicSize());
    camera->SetPlanes(-1600.0f, 800.0f);
    concentrationLine = ConcentrationLineObject::CreateObject(particle, CalOrthographicSize(), false);
    auto confetti = LoadResPrefab("FreeKick/Prefabs/", "prefab_freekick", "effect_confetti");
    // Without the prefab an empty object takes its place, so confettiObj is never null and
    // ResetScene() can switch it off without asking.
    confettiObj = confetti ? confetti->Instantiate(particle) : Util::CreateGameObject(particle, "confetti");
    confettiObj->transform().SetLocalPosition({0, CalOrthographicSize()});
    // Has to come last: it reaches the children that are there by now, and the camera above draws
    // this layer alone. Whatever is added to the particles later must be put on the layer by
    // itself.
    SetLayerChildren(*particle, EFFECT_LAYER);
}

// Makes the commentator, the caption, the label, the close-up and the arrow, all of which
// ResetScene() uses without a check. Both this and InitObj() must therefore have run before the
// first reset.
void FreeKickController::InitUI() {
    GameObject& ui = panelUI->gameObject();
    m_commentator = Commentator::Create(ui);
    m_caption = GoalCaption::Create(ui);
    aimPostLabel = AddText(AddPanel(ui, "PanelAim", AIM_TEXT)->gameObject(), "aimTxt", 40, 1, {800, 200},
                           Pivot::TOP_LEFT, Color::Rgb(0xDC1414));
    aimPostLabel->SetParam({{CommonLabel::ParamType::FONT_TYPE, CommonLabel::FontType::MPLUS_P_BLACK},
                            {CommonLabel::ParamType::EFFECT_STYLE, CommonLabel::Effect::OUTLINE_8},
                            {CommonLabel::ParamType::EFFECT_OUT_LINE_COLOR, Color{1, 1, 1}},
                            {CommonLabel::ParamType::EFFECT_DISTANCE, Vec2{4, 4}},
                            {CommonLabel::ParamType::TEXT, "←ここを狙え！"},
                            {CommonLabel::ParamType::POS, AIM_POST_TXT_POS}});
    m_lastMetre = LastMetreViewer::Create(ui, {.atlas = ATLAS,
                                               .vehicle = "close_up_ball",
                                               .scenery = "close_up_post",
                                               .toLeft = true,
                                               .limit = 200.0f,
                                               .ground = 70.0f,
                                               .halfAt = 40.0f,
                                               .arrowUp = 150.0f,
                                               .face = {150, 150},
                                               .faceScale = 0.72f});
    m_lastMetre->SetOrder(LAST_METRE);
    // The first value follows the height of the view: at a height of 1200 it is 600 - 190 = 410.
    m_lastMetre->Place(UtilZuzubell::ViewSize().y * 0.5f - 190.0f, 280.0f);
    arrow = Arrow::CreateObject(&ui, false);
    arrow->Init();
    arrow->SetSpeed(1.0f);
    timeoutBomb->SetDepth(11);
    timeoutBomb->SetBombDirection(TimeoutBomb::BombDir::LEFT);
    timeoutBomb->SetBombPos(TimeoutBomb::BombPos::TOP_RIGHT);
    timeoutBomb->SetFuseLength(0.5f);
    FinishUI(CUTIN, MONITOR);
    // Falls from the best grade to the worst, from 1 down to 0, the same range as progress.
    m_resultDialog->evalThreshold = {1.0f, THRESHOLD_COOL, THRESHOLD_GOOD, 0.0f};
    m_resultDialog->SetMaxRecord(MAX_RECORD);
    m_resultDialog->SetUnit(CommonMinigResultY::ValueType::METER_F2);
}

// The ball stays where it is; only PlaceActivePlayersBall() moves it to the next player's spot.
void FreeKickController::ResetParam() { ResetScene(); }

// Brings back the look before a kick, whatever point the last turn had reached. The routines are
// stopped first, since one still running could undo what is set further down.
void FreeKickController::ResetScene() {
    m_wallFade.Stop();
    m_delayed.Stop();
    m_nearing.Stop();
    m_lastMetre->Hide(true);
    // Before the camera is put back, or a tween still running would carry it off again.
    Util::ClearMyTween(&mainCamera->gameObject());
    mainCamera->transform().SetLocalPosition(CAMERA_INIT_POS);
    mainCamera->transform().SetLocalAngles(CAMERA_INIT_ANGLE);
    concentrationLine->gameObject().SetActive(false);
    confettiObj->SetActive(false);
    m_caption->Hide();
    aimPostLabel->gameObject().SetActive(false);
    arrow->gameObject().SetActive(false);
    // As with the camera, the tween goes first, then the value it may have been changing.
    effect_hit->ClearMyTween();
    effect_hit->SetAlpha(0.0f);
    // The ball may hang elsewhere by now. Its local values are kept, not its place in the world,
    // so it needs placing before the next kick.
    m_ball->gameObject().SetParent(m_pitch.get(), Keep::LOCAL);
    m_ball->hasShadow = m_ball->collides = true;
    m_stadium->Reset();
    m_net->Settle();
    for (GoalNet::Side side : {GoalNet::TOP, GoalNet::BACK, GoalNet::LEFT, GoalNet::RIGHT})
        m_net->Wall(side).SetEnabled(true);
    m_keeper->Reset();
    m_keeper->Collider().SetEnabled(true);
    m_wall->Reset();
    m_commentator->Reset(isFirstPlay());
}

// Reads values 0 and 1 of the active player, in the order in which SetShareData() wrote them and
// with the same bounds.
void FreeKickController::PlaceActivePlayersBall() {
    m_ball->Place(PlaceBall(ActivePlayerValue(0, PARALLEL_MIN, PARALLEL_MAX),
                            ActivePlayerValue(1, VERTICAL_MIN, VERTICAL_MAX)));
}

// The net gives way only while the ball is on its way or the result is shown, and only for a
// progress below THRESHOLD_ZUZUBELL1 or from THRESHOLD_GOOD on. With anything in between it stays
// still, even if the ball comes near.
void FreeKickController::OnStep() {
    const bool flies = m_state() == State::EVALUATION_ANIME || m_state() == State::VIEW_RESULT;
    if (flies && (progress < THRESHOLD_ZUZUBELL1 || progress >= THRESHOLD_GOOD)) m_net->Push(m_ball->Pos());
}

// ---------------------------------------------------------------------------------------------------------
// Shared values

void FreeKickController::SetShareData() {
    Random& dice = Phone::Current().GameRandom();
    for (size_t i = 0; i < m_userIds.size(); ++i) {
        const float parallel = dice.Float(PARALLEL_MIN, PARALLEL_MAX);
        const float vertical = dice.Float(VERTICAL_MIN, VERTICAL_MAX);
        // One triple for each user. The positions are a contract: 0 and 1 are the ball's place, 2
        // is the progress that GetShareData() reads for a substitute.
        SharePlayerValues({parallel, vertical, DrawSubstitute(SUBSTITUTE_LOWEST, SUBSTITUTE_HIGHEST)});
    }
}

void FreeKickController::GetShareData() {
    disconnectProg = PlayerValues(2, SUBSTITUTE_LOWEST, SUBSTITUTE_HIGHEST);
}

// ---------------------------------------------------------------------------------------------------------
// The set-up of a turn

Routine FreeKickController::StartSetAnime() {
    // The commentator talks on the first play only; every later turn goes from the opening
    // straight to the cut-in.
    co_await OpenTurn(SoundManager::BgmType::BAKUSOU);
    if (isFirstPlay()) {
        m_commentator->ChangeZadedState(Commentator::ZadedState::TALK1);
        co_await m_commentator->ShowFukidashi(Line(0, 0), 0.65f);
        co_await m_commentator->ShowFukidashi(Line(0, 1), 1.1f);
        m_commentator->ChangeZadedState(Commentator::ZadedState::DEF);
        // Neither the slide nor the vanishing balloon is awaited. They overlap, and the 0.3
        // seconds after them let both go on before the cut-in comes.
        m_commentator->Slide(false, 0.2f, 0.0f, &MyTween::EaseSineInOut);
        co_await Seconds(0.05f);
        m_commentator->HideFukidashi(0.2f, &MyTween::EaseSineInOut);
    }
    co_await Seconds(0.3f);
    co_await ShowPlayerCutin(true);
    // Slowly, while everybody is told where to aim.
    RoutineHandle ball = m_ball->StartRoutine(m_ball->RollIn(AIM_TIME + 1.0f));
    // The hint takes 3.1 seconds and the ball 4.1, so it is still rolling for about a second after
    // the last flash. It is awaited as well, because the flick needs a ball that has arrived.
    co_await FlickCoolBorder();
    co_await ball;
    ChangeState(State::START_GAME);
}

Routine FreeKickController::FlickCoolBorder() {
    // Switches everything that belongs to the hint together, so that the wall is never left faint
    // without the text. The sound comes with each switching on, three times in all.
    const auto show = [this](bool on) {
        m_stadium->ShowAim(on);
        aimPostLabel->gameObject().SetActive(on);
        m_wall->SetAlpha(on ? BEHIND_HINT : 1.0f);
        if (on) Sound(SeType::MINUT_WATCH);
    };
    co_await Seconds(0.3f);
    for (float time : {0.35f, 0.35f, 1.3f}) {
        show(true);
        co_await Seconds(time);
        show(false);
        // Two short flashes with an equal pause, then a long one. After the long one 0.1 seconds
        // are enough, as no other flash follows.
        co_await Seconds(time < 1.0f ? 0.35f : 0.1f);
    }
}

// Works out the place once and doesn't follow the ball, so it must be called when the ball lies
// still. The ball is seen by the main camera and the arrow by that of the UI, hence the way from
// one to the other; 40 lifts it above the ball.
void FreeKickController::ShowArrow() {
    GameObject& object = arrow->gameObject();
    const Vec3 place = WorldToScreenPoint(*mainCamera, *camera_UI, m_ball->gameObject());
    object.transform().SetLocalPosition(CalInverseTransformPoint(object, place) + Vec3(0, 40));
    object.transform().SetLocalAngles(ARROW_INIT_ANGLE);
    object.transform().SetLocalScale(ARROW_SCALE);
    object.SetActive(true);
}

// ---------------------------------------------------------------------------------------------------------
// The flick

Routine FreeKickController::StartGame() {
    // Clears what the last flick left. With _isTap still set, SetFlickPos() would look for a
    // finger of the previous turn.
    progress = 0.0f;
    _isTap = isShootFailure = false;
    flickAmount = flickSpeed = 0.0f;
    // The arrow is for the one who kicks on this device; the aim is shown to everybody.
    if (MeasuresHere()) ShowArrow();
    m_stadium->ShowAim(true);
    // The hints vanish when this is called or when the wait below ends. Both places switch off the
    // same things, and doing it twice changes nothing.
    GiveTime(6, Bind(this, [this] {
                 arrow->gameObject().SetActive(false);
                 m_stadium->ShowAim(false);
             }));
    co_await AwaitPlayer([this] { return IsFlicked(); });
    StopCountDown();
    arrow->gameObject().SetActive(false);
    m_stadium->ShowAim(false);
    if (MeasuresHere()) {
        playerFlickDirection = CalFlickDir();
        // Done before the speed is stored or compared, so that the check below judges the very
        // number that is handed on.
        flickSpeed = ConvertToFixedDecimal(flickSpeed);
        progress = CalProgress(m_ball->KickPos(), playerFlickDirection);
        // Emptied first, so that the speed ends up as value 0, which is where the other branch
        // reads it.
        ClearPlayAddData();
        SetPlayAddData(flickSpeed);
    } else {
        progress = PROGRESS_OVER;  // whatever comes counts at once
        while (!FollowPlay()) co_await NextFrame();
        flickSpeed = GetPlayDataAddValue(0, FLICK_SPEED_SHOOT_BORDER, PlayMode::PRODUCTION);
        playerFlickDirection = CalFlickDirFromProg(m_ball->KickPos(), progress);
    }
    // A speed of exactly the border still counts as a shot.
    isShootFailure = flickSpeed < FLICK_SPEED_SHOOT_BORDER;
    if (isShootFailure) progress = 0.0f;
    GradePlay();
    // GradePlay() may leave another progress than the 0 set above. Then the shot no longer counts
    // as too slow, and it gets a direction that fits the new progress.
    isShootFailure = isShootFailure && progress == 0.0f;
    // The same for everybody, whatever the fingers' last digits.
    if (!isShootFailure) playerFlickDirection = CalFlickDirFromProg(m_ball->KickPos(), progress);
    ChangeState(State::EVALUATION_ANIME);
}

// Not a mere question: each call first moves the flick on by one step. It answers yes while the
// finger is still down, as soon as the way is long enough, leads up the screen and lies strictly
// between both angles. A finger lifted before that ends the try.
bool FreeKickController::IsFlicked() {
    SetFlickPos();
    if (!_isTap || flickAmount <= FLICK_AMOUNT_BORDER || touchEndScreenPos.y <= touchStartScreenPos.y)
        return false;
    const float angle = AngleOf(CalFlickDir());
    return angle > FLICK_ANGLE_MIN && angle < FLICK_ANGLE_MAX;
}

// From the touch on the ball on; who rests there before he flicks is slow. Other fingers don't matter.
void FreeKickController::SetFlickPos() {
    // Works in two phases. Without a kicking finger it looks for a touch that has just begun on
    // the ball; with one it follows that finger by its id until it is lifted or gone.
    const std::vector<Touch>& touches = Touches::All();
    if (!_isTap) {
        const auto kick = std::ranges::find_if(touches, [this](const Touch& touch) {
            return touch.phase == TouchPhase::BEGAN && TouchesBall(touch.position);
        });
        if (kick == touches.end()) return CallFinger();
        const std::optional<Vec3> ground = GetIntersectionWithGround(kick->position);
        // If the ray misses the ground there is no start point, and the try doesn't begin. The
        // zero vector below is then never used, as the next touch overwrites it.
        _isTap = ground.has_value();
        m_finger = kick->id;
        touchStartTime = Time::Game();
        touchStartScreenPos = touchEndScreenPos = kick->position;
        touchStartWorldPos = touchEndWorldPos = ground.value_or(Vec3());
        flickAmount = flickSpeed = 0.0f;
        return;
    }
    const auto finger = std::ranges::find(touches, m_finger, &Touch::id);
    if (finger != touches.end() &&
        (finger->phase == TouchPhase::MOVED || finger->phase == TouchPhase::STATIONARY)) {
        touchEndScreenPos = finger->position;
        // A finger above the horizon meets no ground. The last ground point is kept then, while
        // the way on the screen goes on growing.
        touchEndWorldPos = GetIntersectionWithGround(finger->position).value_or(touchEndWorldPos);
        const auto time = static_cast<float>(Time::Game() - touchStartTime);
        flickAmount = Length(touchEndScreenPos - touchStartScreenPos) * screenRatio();
        // The mean since the touch, not the speed of the last step. 300 pixels in 0.25 seconds
        // make 1200; after a rest of half a second the same flick takes 0.75 and makes only 400.
        // The check spares a division by zero within the first step.
        flickSpeed = time > 0.0f ? flickAmount / time : 0.0f;
    } else {  // too short, or not towards the goal
        _isTap = false;
        // The ball gives a little in the direction of the failed flick. A way of one unit or less
        // has no direction worth the name and could be zero, which can't be normalized, so a fixed
        // one is taken.
        const Vec3 way = touchEndWorldPos - touchStartWorldPos;
        m_ball->Budge(Length(way) > 1.0f ? Normalized(way) : CamDirParallel);
    }
}

// Who puts it down beside the ball sees where it belongs.
void FreeKickController::CallFinger() {
    // Reached in every step without a kicking finger, so it must answer only to a new touch.
    if (!isTouchDown()) return;
    Sound(SeType::COMMON_CANCEL);
    // Set back first, or a second touch during the tween would start from an arrow already grown.
    // It swells from 0.9 to 1.62 and returns.
    arrow->transform().SetLocalScale(ARROW_SCALE);
    MyTween::Add(&arrow->gameObject(), 0.14f, 0.0f, MyTween::Loop::PING_PONG_ONCE)
        ->Scale(ARROW_SCALE * 1.8f, &MyTween::EaseSineOut);
}

// Calculates in the pitch's own space, where the ground is y = 0. The direction is the difference
// of two converted points, so that the pitch's position cancels out and its scale is kept. From a
// height of 300 with way.y = -0.5 the ground is 600 steps along the ray. A ray that is level or
// rises never gets there and gives nothing.
std::optional<Vec3> FreeKickController::GetIntersectionWithGround(Vec2 finger) const {
    const Ray ray = mainCamera->ScreenToRay(finger);
    const Vec3 eye = m_pitch->transform().ToLocal(ray.origin);
    const Vec3 way = m_pitch->transform().ToLocal(ray.origin + ray.direction) - eye;
    if (way.y >= 0.0f) return {};
    return eye + way * (-eye.y / way.y);
}

bool FreeKickController::TouchesBall(Vec2 finger) const {
    const Ray ray = mainCamera->ScreenToRay(finger);
    const Vec3 eye = m_pitch->transform().ToLocal(ray.origin);
    const Vec3 way = Normalized(m_pitch->transform().ToLocal(ray.origin + ray.direction) - eye);
    // The cross product with a direction of length 1 is the distance of the ball from the line of
    // sight. It holds only because the direction is normalized after the conversion, which may
    // change its length. The radius is thus in units of the pitch, not of the screen.
    return Length(Cross(m_ball->Pos() - eye, way)) <= TOUCH_RADIUS;
}

// Meant to be asked again in every step. It first gives the ball's own place, so that the touch
// begins there, and once SetFlickPos() has taken that touch, a point further along the shot each
// time. Outside a running, operable game there is no finger.
std::optional<Vec2> FreeKickController::Finger(float target, float speed) {
    const auto* game = GetSceneController<FreeKickController>();
    if (!game || game->m_state() != State::START_GAME || !game->isOperable()) return {};
    const Camera& camera = *game->mainCamera;
    const Transform& pitch = game->m_pitch->transform();
    const auto onGlass = [&](Vec3 place) { return camera.WorldToScreen(pitch.ToWorld(place)).xy(); };
    Vec2 at = onGlass(game->m_ball->Pos());
    if (game->_isTap) {
        const Vec3 start = game->touchStartWorldPos;
        const Vec2 from = game->touchStartScreenPos.xy();
        // The direction of the shot lies on the ground, so a point 500 units along it is projected
        // and the way to it measured on the screen.
        const Vec2 way =
            onGlass(start + CalFlickDirFromProg(game->m_ball->KickPos(), target) * 500.0f) - from;
        // The way so far plus one more step, turned back from design pixels into those of the
        // screen. With 70 covered, a speed of 35 and a ratio of 0.5 the finger is 105 / 0.5 = 210
        // from its start.
        at = from + Normalized(way) * ((game->flickAmount + speed) / screenRatio());
    }
    return FingerOn(at);
}

// ---------------------------------------------------------------------------------------------------------
// Coming back

Routine FreeKickController::ReconnectingViewCutin() {
    m_commentator->Reset(false);
    co_await ReturnToCutin(SoundManager::BgmType::BAKUSOU);
    // Here one comes after the other: first the whole hint, then a roll of one second, unlike in
    // StartSetAnime().
    co_await FlickCoolBorder();
    co_await m_ball->RollIn(1.0f);
}

Routine FreeKickController::ReconnectingPlayProduction() {
    m_commentator->Reset(false);
    // No roll this time; the ball has to lie ready at once, since StartGame() takes the direction
    // from its kick position.
    m_ball->PutAtKickPos();
    co_await ReturnToPlay(SoundManager::BgmType::BAKUSOU);
}

Routine FreeKickController::ReconnectingViewResult() {
    m_commentator->Reset(false);
    // Nothing is graded again. The stored progress comes first, as the evaluation is derived from
    // it and OnStep() decides by it whether the net moves.
    progress = ActivePlayerPlayData2(PlayMode::PRODUCTION).m_progress;
    m_eval = CalcEvaluation(progress);
    co_await FadeOutForReconnecting();
}

}  // namespace game::freekick

namespace game {

// A const at namespace scope would be visible in this file alone without extern, and constinit
// makes sure that it is ready before any code runs at start-up. The finger aims at 0.97, better
// than any substitute, who gets 0.93 at most.
extern constinit const MiniGame FreeKickGame{{"FreeKick", MakeMiniGame<freekick::FreeKickController>},
                                             {},
                                             [] { return freekick::FreeKickController::Finger(0.97f); }};

}  // namespace game
