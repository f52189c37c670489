// The scene, the rules and the six seconds in which he bends. Briefing.cpp has what comes before, Endings.cpp
// what comes after.
#include "game/minigame/games/Zovazudov/Zovazudov.h"

#include <cmath>
#include <utility>

#include "engine/draw/Camera.h"
#include "engine/kernel/Phone.h"
#include "engine/kernel/Time.h"
#include "engine/widget/HitBox.h"
#include "engine/widget/UIBasicSprite.h"
#include "engine/widget/UIPanel.h"
#include "game/core/ConstantsLayerName.h"
#include "game/core/Util.h"
#include "game/core/UtilZuzubell.h"
#include "game/effect/BlurScreen.h"
#include "game/minigame/framework/MiniGame.h"
#include "game/minigame/framework/effects/BroadcastingAccidentViewer.h"
#include "game/minigame/framework/effects/LineEffectObject.h"
#include "game/minigame/framework/toolbox/Figures.h"
#include "game/minigame/games/Zovazudov/Arena.h"
#include "game/minigame/games/Zovazudov/Overlay.h"
#include "game/minigame/games/Zovazudov/Places.h"
#include "game/minigame/games/Zovazudov/Sonicboom.h"
#include "game/minigame/games/Zovazudov/StartCutinViewer.h"

namespace game::zovazudov {
namespace {

using enum ResultDialog::Type;
using State = MiniGameBaseTemplete::State;
// These limits are shares of TRAVEL, as Play measures them: (target - height) / TRAVEL, so a value
// below zero means he is still above the target. The rows rise by limit, and 9999 takes what the
// others leave. With the factor 5000, a share of 0.025 becomes 125, which is 1.25 cm.
constexpr float THRESHOLD_COOL = 0.025000036f, THRESHOLD_GOOD = 0.06999999f, THRESHOLD_ZUZUBELL = 0.45f;
constexpr MiniGameBaseTemplete::ResultStatus RESULTS[] = {
    {0.0f, 0.0f, 0.0f, State::RESULT_OVER, OVER},
    {THRESHOLD_COOL, 1200.0f, 960.00006f, State::RESULT_PERFECT, CRAZY},
    {THRESHOLD_GOOD, 799.0f, 500.0f, State::RESULT_PERFECT, NICE},
    {THRESHOLD_ZUZUBELL, 249.5f, 1.0f, State::RESULT_PERFECT, CHICKEN},
    {9999.0f, 1.0f, 1.0f, State::RESULT_PERFECT, CHICKEN},
};
constexpr float PLAYDATA_TO_RECORD_VALUE = 5000.0f;  // the whole way is half a metre
constexpr float SMALLEST_RECORD = 15.0f;

constexpr float DEFAULT_TIME_LIMIT = 6.0f, RETURNER_TIME_LIMIT = 2.0f;
constexpr int32_t SEND_INTERVAL_FPS = 10;
constexpr float BULLET_SPEED = 350.0f;
constexpr float BOOM_EVERY = 130.0f;  // of its way
constexpr Vec3 BOOM_BEHIND{-20, 0};
constexpr float JUMP_HEIGHT = 220.0f;
constexpr float NEAR_PLANE = 12.0f, FAR_PLANE = 9000.0f;

constexpr float ARM_MIN = -0.05f, ARM_MAX = 0.85f, CLOUCH_MIN = 0.5f, CLOUCH_MAX = 1.0f;
// The size's place in its table is shared as a whole number, everything else in millionths.
constexpr float WHOLE = 0.000001f;

// The player in his fighting coat.
constexpr CutinFacts CUTIN{.atlas = ATLAS,
                           .at = {-30, -120},
                           .angle = 1.5f,
                           .layers = {{.picture = "cutin_avater_back", .pivot = Pivot::BOTTOM},
                                      {.picture = CutinFacts::FACE,
                                       .at = {17.8f, 534.5f},
                                       .angles = {7.6f, -22, -7},
                                       .scale = 0.75f},
                                      {.picture = "cutin_avater_front", .at = {39.7f, 600}}},
                           .balloon = {.words = "よろしくおねがい\nしまとりっくす！"},
                           .make = &MakeCutin<StartCutinViewer>};
constexpr MonitorFacts MONITOR{
    .atlas = ATLAS,
    .pictures = {"op_matrin_01", "op_matrin_02"},
    .text = "弾丸をギリギリの\n高さでよけろ！",
    .operation = ConstantsType::GameOperationType::DRAG,
    .fingerPos = {96, 110},
    .fingerAngle = 140,
    .changes = {{0.0f, 0, 0.2f}, {40.0f / 158.0f, 1, 1.05f}, {148.0f / 158.0f, 0, 0.2f}}};

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// The scene

void Zovazudov::SetStateInit() {
    _resultStatusList = RESULTS;
    _smallestRecord = SMALLEST_RECORD;
    BuildWorld();
    BuildParticles();
    m_overlay = Overlay::Create(*GetPanelUI(), static_cast<float>(height()));
    _lineEffect = Util::CreateObject<LineEffectObject>(GetPanelUI(), "Line Effect", false);
    _lineEffect->Init();
    // Height and width change places because the effect is turned by 90 degrees below.
    _lineEffect->SetSize(static_cast<float>(height()) + 100.0f, static_cast<float>(width()));
    _lineEffect->SetSortingOrder(12);
    _lineEffect->transform().SetLocalAngles({0, 0, 90});
    m_faildAccident = Util::CreateObject<BroadcastingAccidentViewer>(GetPanelUI(), "FaildAccident", false);
    m_faildAccident->Init();
    m_faildAccident->SetDepth(100);
    CreateViewers(CUTIN, MONITOR);
    SetRunMessage(SendKey::DRAGGING_PRACTICE, SendKey::DRAGGING, 2,
                  Bind(this, [this](const MessageFields& fields) {
                      // A missing field counts as 1, upright, and the clamp keeps a received ratio
                      // within the way he can bend.
                      _receivePlayerDodgeRatio = std::clamp(fields.Get(1, 1.0f), 0.0f, 1.0f);
                  }));
    m_recordUnit = ResultDialog::RecordUnit::CM_F2;
    SetPlayData2RecordVal(PLAYDATA_TO_RECORD_VALUE);
}

void Zovazudov::BuildWorld() {
    GameObject& root = *gameObject().Find("UI Root");
    mainCamera = root.Find("Camera")->GetComponent<Camera>();
    mainCamera->gameObject().SetLayer(ConstantsLayerName::L_DEFAULT_ID);
    // Read before SetLayers narrows the mask: the UI camera below gets what the main camera showed
    // until now, less the default layer.
    const uint32_t overlays = mainCamera->Layers();
    const float unit = root.transform().LossyScale().x;
    mainCamera->SetLayers(UtilZuzubell::CreateCameraMask(ConstantsLayerName::L_DEFAULT_ID));
    mainCamera->SetPerspective(CalFieldOfView(BASE_FOV));
    // The planes are given in the root's units and scaled to world units, so they fit the places
    // in Places.h whatever the root's scale.
    mainCamera->SetPlanes(NEAR_PLANE * unit, FAR_PLANE * unit);
    mainCamera->SetClear(Camera::Clear::COLOR);
    UtilZuzubell::CreateCamera(GetPanelUI(), 1.0f, "UICamera", overlays & ~mainCamera->Layers());

    // The capture camera copies the main camera's settings, so this has to follow the set-up
    // above.
    BuildTrail(root);
    m_world = &CreateUIPanel("BlurObjects", &root)->gameObject();
    // One Pictures serves the whole world, so the order of creation below is also the order of
    // depths: the first rain comes before the duellists, the second after everything else. Moving
    // a line changes what covers what.
    Pictures pictures{ATLAS};
    m_arena = Arena::Create(*m_world, pictures);
    _rains[0] = Zovazudov_Rain::Create(*m_world, "Rain1", pictures, 8.0f);
    m_opponent = Fighter::Create(*m_world, "Opponent", "gunman", pictures);
    m_opponent->transform().SetLocalScale({-1, 1, 1});
    BuildWeapons(pictures);
    m_player = Fighter::Create(*m_world, "Player", "player", pictures);
    _effect_Sonicboom = Sonicboom::Create(*m_world, pictures);
    m_bullet = pictures.Add(*m_world, "Bullet", "bullet");
    pictures.Add(m_bullet->gameObject(), "Wake", "bullet_wake", {-40, 0}, Pivot::RIGHT);
    m_burst = pictures.Add(*m_world, "blood", "burst");
    m_headband = pictures.Add(*m_world, "Headband", "headband");
    for (Ref<CommonSprite>& drop : m_sweat) drop = pictures.Add(*m_world, "Sweat", "sweat");
    _rains[1] = Zovazudov_Rain::Create(*m_world, "Rain2", pictures, 12.0f);

    m_line = Util::CreateGameObject(m_world.get(), "BulletPathLine");
    // The box is far larger than the figures, so that a finger need not land on the player to take
    // hold.
    m_line->AddComponent<HitBox>()->SetSize({4000, 4000, 0});
    m_grip = Grip(*m_line, *mainCamera);
}

// In slow motion everything that moves leaves a trail: a second camera films the duel, and what it saw a
// moment ago lies over the picture.
void Zovazudov::BuildTrail(GameObject& root) {
    auto* capture = Util::CreateObject<Camera>(&root, "CaptureCamera");
    capture->CopyFrom(*mainCamera);
    capture->SetDepth(mainCamera->Depth() - 1.0f);
    m_trail = Util::CreateObject<TextureWidget>(GetPanelUI(), "BlurScreen");
    _blurScreen = gameObject().AddComponent<BlurScreen>();
    _blurScreen->captureCamera = capture;
    _blurScreen->blurScreen = m_trail;
    _blurScreen->Init(width(), height());
}

void Zovazudov::ShowTrail() {
    // Full speed gives 0 and switches both the camera and the picture off; a time scale of 0.2
    // gives 0.4, and a standstill 0.5, the most there is.
    const float alpha = 0.5f - 0.5f * _timeScale;
    Camera& capture = *_blurScreen->captureCamera;
    capture.gameObject().SetActive(alpha > 0.01f);
    m_trail->gameObject().SetActive(alpha > 0.01f);
    if (alpha <= 0.01f) return;
    // The main camera moves and zooms during the duel, so its pose is copied anew each time;
    // otherwise the trail would slip away from the picture.
    capture.transform().SetLocalPosition(mainCamera->transform().LocalPosition());
    capture.transform().SetLocalAngles(mainCamera->transform().LocalAngles());
    capture.SetPerspective(mainCamera->FieldOfView());
    m_trail->SetAlpha(alpha);
    _blurScreen->Exec();
}

// The revolver lies in his hand, and the flames before it.
void Zovazudov::BuildWeapons(Pictures& pictures) {
    m_gun = Util::CreateGameObject(&m_opponent->hand(), "Gun");
    AddByPivot(pictures, *m_gun, "Sprite", "gun");
    m_muzzle = Util::CreateGameObject(m_gun.get(), "Muzzle");
    m_muzzle->transform().SetLocalPosition({-GUN_LENGTH, MUZZLE_UP});
    // The flames stand on their lower end: 90 degrees lays one along the barrel, and the other two
    // fan out 35 degrees to either side.
    constexpr float ANGLES[] = {90.0f, 55.0f, 125.0f};
    for (size_t i = 0; i < m_fire.size(); ++i) {
        m_fire[i] = pictures.Add(*m_muzzle, "Fire", "fire", {}, Pivot::BOTTOM);
        m_fire[i]->transform().SetLocalAngles({0, 0, ANGLES[i]});
    }
}

// Seen by a camera of its own, one unit a pixel.
void Zovazudov::BuildParticles() {
    GameObject* field = Util::CreateGameObject(&gameObject(), "Particle");
    field->AddComponent<ViewRoot>();
    auto* camera = UtilZuzubell::CreateCamera(
        field, 0.5f, "Camera", UtilZuzubell::CreateCameraMask(ConstantsLayerName::L_DEFAULT_ID));
    camera->SetOrthographic(CalOrthographicSize());
    camera->SetPlanes(-1600.0f, 800.0f);
    m_particles = AddFigure(*field, "Zovazudov/Prefabs/", "effect_confetti", "Confetti", 0, false);
    m_particles->transform().SetLocalPosition({0, CalOrthographicSize()});
}

void Zovazudov::ResetParam() {
    SoundManager::instance().CreateControllBGM(BGM_TYPE);
    SoundManager::instance().SetPitchBgmControll(BGM_TYPE, 1.0f, 0.0f);
    // The fade of the arm is stopped before SetArmAlpha below, and the camera's tweens before its
    // place is set; one still running would overwrite the fresh values.
    _changeArmAlpha.Stop();
    isReconnectedPlayProduction = _adjustShadow = false;
    _timeScale = _bulletMoveingScale = 1.0f;
    _receivePlayerDodgeRatio = 1.0f;
    _playerHeight = m_sentHeight = CROWN_HEIGHT;
    m_sendInterval = 0;
    m_grip.Reset();
    m_isFollowing = false;

    Util::ClearMyTween(&mainCamera->gameObject());
    mainCamera->transform().SetLocalPosition(CAMERA_POS);
    mainCamera->SetPerspective(CalFieldOfView(BASE_FOV));
    m_arena->Reset();
    for (const auto& rain : _rains) rain->Reset();
    for (Fighter* fighter : {m_player.get(), m_opponent.get()}) {
        fighter->JointReset();
        fighter->body().transform().SetLocalPosition({});
        fighter->ChangeBrightness(1.0f);
        fighter->SetArmAlpha(1.0f);
    }
    m_player->SetFace(PlayerHead());
    m_player->Look(0.0f);
    m_player->SetShorn(false);
    m_player->transform().SetLocalPosition(PLAYER_POS);
    m_opponent->transform().SetLocalPosition(OPPONENT_POS);
    m_gun->SetActive(false);
    for (const auto& fire : m_fire) fire->SetAlpha(0.0f);
    m_bullet->gameObject().SetActive(false);
    _effect_Sonicboom->Reset();
    // Starting with a full stretch makes the first step of the bullet throw a ring at once.
    m_quietWay = BOOM_EVERY;
    // The size comes from the values SetShareData gave out, so those must be there before this
    // runs.
    const float scale = BulletScale();
    m_bullet->transform().SetLocalScale({scale, scale, 1});
    // The burst is hung back under the world, wherever it was put meanwhile, and keeps its local
    // values.
    m_burst->gameObject().SetParent(m_world.get(), Keep::LOCAL);
    m_burst->gameObject().SetActive(false);
    m_bullet->SetImage("bullet");
    m_headband->gameObject().SetActive(false);
    m_isBending = false;
    for (const auto& drop : m_sweat) drop->gameObject().SetActive(false);
    m_particles->SetActive(false);
    m_overlay->Reset();
    m_faildAccident->Refleash();
    m_faildAccident->gameObject().SetActive(false);
}

void Zovazudov::OnStep() {
    if (MeasuresHere()) StepFinger();
    if (m_bullet->gameObject().IsActive()) {
        // Two scales act on the bullet: _timeScale slows the whole film, _bulletMoveingScale the
        // bullet alone. At 60 frames a second and full speed it goes about 5.8 units a frame, so a
        // ring comes roughly every 0.37 seconds.
        const float way = Time::Delta() * BULLET_SPEED * _timeScale * _bulletMoveingScale;
        m_bullet->transform().SetLocalPosition(m_bullet->transform().LocalPosition() + Vec3(way, 0));
        m_quietWay += way;
        if (m_quietWay >= BOOM_EVERY) {
            _effect_Sonicboom->Generate(m_bullet->transform().LocalPosition() + BOOM_BEHIND);
            // What went beyond BOOM_EVERY is dropped, so a long frame throws one ring and not
            // several.
            m_quietWay = 0.0f;
        }
    }
    // The rings follow _timeScale only, and go on spreading while Play holds the bullet still.
    _effect_Sonicboom->Exec(_timeScale);
    // Full speed gives 48. Below a time scale of 0.04 the value turns negative, down to -2 at a
    // standstill.
    for (const auto& rain : _rains) rain->timeScale = _timeScale * 50.0f - 2.0f;
    if (m_isBending) Fear();
    ShowTrail();
    // What follows is for the shadows alone; work needed in every frame belongs above this line.
    if (!_adjustShadow) return;
    // Both shadows shrink by the player's height, down to 0.8 at JUMP_HEIGHT or more. They follow
    // each body sideways but stay on the ground.
    const float up = std::clamp(m_player->body().transform().LocalPosition().y / JUMP_HEIGHT, 0.0f, 1.0f);
    for (Fighter* fighter : {m_player.get(), m_opponent.get()}) {
        const float x = fighter->body().transform().LocalPosition().x;
        fighter->shadow().transform().SetLocalPosition({x, Fighter::SHADOW_POS.y});
        fighter->shadow().transform().SetLocalScale(Scale(1.0f - 0.2f * up));
    }
}

// ---------------------------------------------------------------------------------------------------------
// Values

void Zovazudov::SetShareData() {
    Random& dice = Phone::Current().GameRandom();
    for (size_t i = 0; i < m_userIds.size(); ++i) {
        const float crouch = dice.Float(CLOUCH_MIN, CLOUCH_MAX);
        const float substitute = dice.Float();
        const int32_t size = dice.Int(0, static_cast<int32_t>(std::size(BULLET_SCALE_RATE)));
        // The places in this list are the indices that OpponentStance, Substitute and BulletScale
        // read, so they must change together. The arm follows from the crouch: 0.5 gives -0.05,
        // 0.75 gives 0.4 and 1.0 gives 0.85. The added half guards the size against rounding:
        // place 2 goes out as 2.5 millionths, which is still 2 when cut to whole ones.
        SharePlayerValues({(crouch - CLOUCH_MIN) * 2.0f * (ARM_MAX - ARM_MIN) + ARM_MIN, crouch, substitute,
                           (static_cast<float>(size) + 0.5f) * WHOLE});
    }
}

Stance Zovazudov::OpponentStance() const {
    return {.arm = ActivePlayerValue(0, ARM_MIN, ARM_MAX),
            .crouch = ActivePlayerValue(1, CLOUCH_MIN, CLOUCH_MAX)};
}

float Zovazudov::BulletScale() const {
    constexpr auto LAST = static_cast<float>(std::size(BULLET_SCALE_RATE) - 1);
    // The value is brought back from millionths to a place in the table, and the clamp keeps the
    // index inside it whatever arrives.
    const int32_t place = RoundToInt(ActivePlayerValue(3, 0.0f, LAST * WHOLE) / WHOLE);
    return BULLET_SCALE_RATE[static_cast<size_t>(std::clamp(place, 0, static_cast<int32_t>(LAST)))];
}

// Three in ten just reach NICE, the others are just behind it.
float Zovazudov::Substitute() const {
    const float dice = ActivePlayerValue(2, 0.0f, 1.0f);
    // The width is about 0.0449. A dice of 0.2 gives 0.07 - 0.0449 * 0.03, about 0.0687, just
    // inside NICE; 0.5 gives 0.07 + 0.0449 * 0.3, about 0.0835, just outside. The dice is a shared
    // value, not a fresh draw, so asking again gives the same result.
    const float width = THRESHOLD_GOOD - (THRESHOLD_COOL + 0.0001f);
    return THRESHOLD_GOOD + width * (dice < DISCONNECT_GOOD_RATIO ? -0.15f * dice : 0.6f * (1.0f - dice));
}

// ---------------------------------------------------------------------------------------------------------
// He bends

Routine Zovazudov::Play() {
    constexpr float CAMERA_TIME = 1.0f, LINE_TIME = 0.1f, GLIDE_LONGEST = 3.0f, REACHED = 0.2f;
    ShowWatching(false);  // it would lie on the bullet
    co_await Seconds(0.5f);
    _lineEffect->gameObject().SetActive(true);
    _lineEffect->Show(LINE_TIME);
    // Showing takes 0.1 seconds and hiding the other 0.9, so the lines are gone when the camera
    // arrives.
    ExecDelay(LINE_TIME, Bind(this, [this] { _lineEffect->Hide(CAMERA_TIME - LINE_TIME); }));
    const Vec3 camera = mainCamera->transform().LocalPosition();
    // The view stops 40 units short of ANCHOR_START; FollowLean glides over the rest once the loop
    // runs.
    co_await ChangeCameraFOV(CAMERA_TIME, VIEW_PLAY, Vec3(ANCHOR_START - 40.0f, camera.y),
                             &MyTween::EaseQuadInOut);

    // Only the bullet stops here; rain, rings and his balance go on. Finger also takes this zero
    // as the sign that he may bend.
    _bulletMoveingScale = 0.0f;
    m_isBending = true;
    // One who comes back in the middle does not see the line again, and his clock starts at 2
    // seconds instead of 6.
    if (!isReconnectedPlayProduction) {
        const Camera& overlay = *GetPanelUI()->Find("UICamera")->GetComponent<Camera>();
        // Bullet and line are seen by different cameras, so the height goes by way of the screen
        // before it becomes local to the overlay.
        const Vec3 place = WorldToScreenPoint(*mainCamera, overlay, m_bullet->gameObject());
        m_overlay->KeepLine(m_overlay->transform().ToLocal(place).y);
        if (!MeasuresHere()) m_overlay->FadeLine();
    }
    m_overlay->SlideBoard(true, 0.3f);
    m_overlay->CountStart(isReconnectedPlayProduction ? RETURNER_TIME_LIMIT : DEFAULT_TIME_LIMIT);
    if (!MeasuresHere()) ReceiveRunMessage();
    const float target = Target(), substitute = Substitute();
    // The frame is awaited in the loop's last clause, so the first pass runs at once and a break
    // leaves without another frame. The clock is counted on both sides, but only the measuring
    // side takes the result from the finger; the other one waits for it and shows his moves
    // meanwhile.
    for (float waited = 0.0f; true; co_await NextFrame()) {
        const bool isOver = !m_overlay->Count();
        if (MeasuresHere()) {
            FollowFinger();
            if (isOver) {
                IsPlayOver(true, DebPlayData((target - _playerHeight) / TRAVEL), substitute);
                break;
            }
            SendLean();
        } else {
            // Once his time is over there is nothing left to wait for but his result.
            const bool isKnown = IsPlayOver(false, isOver ? -TRAVEL : TRAVEL, substitute);
            // Until the result is there, the last received ratio leads him; from then on he heads
            // for the height that belongs to the result.
            const float height =
                IsReceivePlayData() ? target - PlayedValue() * TRAVEL : HeightOf(_receivePlayerDodgeRatio);
            // A tenth of the remaining way each frame smooths the sparse messages: after ten
            // frames about 35 percent is left.
            Lean(Lerp(_playerHeight, std::clamp(height, LOWEST, CROWN_HEIGHT), 0.1f));
            if (isKnown) waited += Time::Delta();
            // The distance is taken to the unclamped height, which a result beyond the limits
            // would never let him reach; the 3 seconds end the wait then.
            if (isKnown && (std::abs(height - _playerHeight) < REACHED || waited > GLIDE_LONGEST)) break;
        }
        FollowLean();
    }
    // This turns the formula of the play data round: height = target - value * TRAVEL. Both sides
    // thus end in the same pose, however far the glide had come.
    Lean(target - PlayedValue() * TRAVEL);
    m_overlay->ShowHint(false, {});
    m_overlay->FadeLine();
    m_arena->RestReferee();
    ExecDelay(1.0f, Bind(this, [this] { m_overlay->SlideBoard(false, 0.2f); }));
    // The bullet flies on before the result state takes over, and with that Finger stops giving a
    // point.
    _bulletMoveingScale = 1.0f;
    HideStatusViewer(0.0f);
    SoundManager::instance().StopSe();
    ChangeState(State::RESULT);
}

void Zovazudov::Lean(float height) {
    // Height and pose are set together. Changing _playerHeight alone would let the figure differ
    // from what is measured and sent.
    _playerHeight = height;
    m_player->Dodge(height);
}

// He fights for his balance, his eyes follow the bullet, and sweat takes its time to fall: it rises.
void Zovazudov::Fear() {
    const auto time = static_cast<float>(Time::Game());
    m_player->KeepBalance(time);
    const Vec3 head = m_player->HeadPlace();
    // A halted bullet counts as far before him, so his eyes rest at -1. In flight they turn with
    // it: 50 units past his head gives 0.5.
    const float passed =
        _bulletMoveingScale > 0.0f ? m_bullet->transform().LocalPosition().x - head.x : -1000.0f;
    m_player->Look(std::clamp(passed / 100.0f, -1.0f, 1.0f));
    for (size_t i = 0; i < m_sweat.size(); ++i) {
        const auto lane = static_cast<float>(i);
        // Each drop needs 2.5 seconds for its way, a third of a turn apart from its neighbour. Its
        // size follows a half sine, 0 at both ends and 0.75 in the middle, so the jump back to the
        // start is not seen.
        const float turn = time * 0.4f + lane / 3.0f, part = turn - std::floor(turn);
        m_sweat[i]->gameObject().SetActive(_playerHeight < 0.8f * CROWN_HEIGHT);
        m_sweat[i]->transform().SetLocalPosition(head + Vec3(50.0f + 14.0f * lane, 10.0f + 150.0f * part));
        m_sweat[i]->transform().SetLocalScale(Scale(0.75f * std::sin(3.1415927f * part)));
    }
}

// One that is down before he may bend will do. Until he does, the newest counts: others may rest on the
// glass.
void Zovazudov::StepFinger() {
    // Upright here means within the first 5 percent of the way. Deeper than that, a further touch
    // no longer resets the grip, so it can't take him over.
    if (_playerHeight > CROWN_HEIGHT - 0.05f * TRAVEL && m_grip.IsTouched()) {
        m_grip.Reset();
        m_isFollowing = false;
    }
    m_grip.Step(true);
}

// A new grab goes on from where he stands. A forced grade bends him by itself.
void Zovazudov::FollowFinger() {
    if (debSetResultControllType()) {
        Lean(Lerp(_playerHeight, Target() - DebPlayData(0.0f) * TRAVEL, 0.04f));
        return;
    }
    const float finger = m_grip.Finger(*m_world).y;
    // The exchange stores whether he is held now and returns whether he was before, so isNew is
    // true only in the first frame of a hold.
    const bool isNew = !std::exchange(m_isFollowing, m_grip.IsHeld());
    if (m_isFollowing) {
        // With his height at 300 and the finger at 120 the offset is 180; moving the finger to 100
        // brings him to 280. Without it he would jump to the finger.
        if (isNew) m_grabOffset = _playerHeight - finger;
        Lean(std::clamp(finger + m_grabOffset, LOWEST, CROWN_HEIGHT));
    }
    // Letting go, or coming back upright, makes this false and brings the hint back by his head.
    const bool bends = m_isFollowing && _playerHeight < CROWN_HEIGHT;
    if (bends) m_overlay->FadeLine();
    const Camera& overlay = *GetPanelUI()->Find("UICamera")->GetComponent<Camera>();
    m_overlay->ShowHint(!bends, bends ? Vec3() : WorldToScreenPoint(*mainCamera, overlay, m_player->crown()));
}

void Zovazudov::SendLean() {
    // At the earliest every eleventh call sends. The counter runs on while he keeps still, so the
    // first move after a rest goes out at once.
    if (++m_sendInterval <= SEND_INTERVAL_FPS || _playerHeight == m_sentHeight) return;
    m_sendInterval = 0;
    m_sentHeight = _playerHeight;
    SendRunMessage({DodgeRatioOf(_playerHeight)});
}

// The deeper he leans, the further the view goes with him.
void Zovazudov::FollowLean() {
    const float deep = 1.0f - DodgeRatioOf(_playerHeight);
    Vec3 place = mainCamera->transform().LocalPosition();
    // The view aims at 610 when he is upright and at 770 when he is bent double, half the way to
    // ANCHOR_END, and goes 5 percent of the remainder each frame.
    place.x += (ANCHOR_START + (ANCHOR_END - ANCHOR_START) * 0.5f * deep - place.x) * 0.05f;
    mainCamera->transform().SetLocalPosition(place);
}

Routine Zovazudov::ChangeCameraFOV(float time, float endFOV, std::optional<Vec3> endPos,
                                   MyTween::Easing easing) {
    // The current angle is taken as it is, while endFOV still goes through CalFieldOfView; pass a
    // design value such as VIEW_PLAY, not a converted one. Depth is kept, and without endPos the
    // place is left untouched.
    const float startFOV = mainCamera->FieldOfView();
    const Vec3 start = mainCamera->transform().LocalPosition();
    const Vec3 end = endPos.value_or(start);
    co_await Progress(time, Bind(this, [=, this](float part) {
                          mainCamera->SetPerspective(easing(startFOV, CalFieldOfView(endFOV), part));
                          if (endPos)
                              mainCamera->transform().SetLocalPosition(
                                  {easing(start.x, end.x, part), easing(start.y, end.y, part), start.z});
                      }));
}

std::optional<Vec2> Zovazudov::Finger(float gap) {
    constexpr Vec2 GRAB{375.0f, 950.0f};
    auto* game = GetSceneController<Zovazudov>();
    // No point is given unless he is bending, is measured on this phone and the bullet is halted.
    if (!game || !game->m_isBending || !game->MeasuresHere() || game->_bulletMoveingScale > 0.0f) return {};
    if (!game->m_grip.HasHeld()) return GRAB;
    // The way from upright to gap * TRAVEL below the target, turned into pixels: 200 units are
    // about 275 pixels below GRAB. It starts at GRAB because the grip must first have been held
    // there.
    const float way = CROWN_HEIGHT - (game->Target() - gap * TRAVEL);
    return GRAB - Vec2(0, way * PIXELS_A_UNIT);
}

}  // namespace game::zovazudov

namespace game {

// A gap of 0.014 lies between 0 and THRESHOLD_COOL, hence within the row of the best grade.
extern constinit const MiniGame ZovazudovGame{{"Zovazudov", MakeMiniGame<zovazudov::Zovazudov>}, {}, [] {
                                                  return zovazudov::Zovazudov::Finger(0.014f);
                                              }};

}  // namespace game
