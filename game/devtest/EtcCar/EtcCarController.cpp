/*
 * Moves a road and a toll gate towards a car that stays in place, lets a finger brake through
 * Driving, and grades the speed at which the gate is reached. OnAwake builds the panels and gives
 * them layers, which decide the camera that draws them. From then on ChangeState starts one
 * routine after another: BeforeAnime, StartGame, ViewResult and Refresh, and each names the next
 * state at its end. They share GateDistance(), the z of panelFieldObject, as the measure of how
 * far the run has come.
 */
#include "game/devtest/EtcCar/EtcCarController.h"

#include <cmath>

#include "engine/draw/Camera.h"
#include "engine/figure/Animator.h"
#include "engine/kernel/Time.h"
#include "engine/kernel/Touch.h"
#include "engine/widget/UIPanel.h"
#include "game/core/ConstantsLayerName.h"
#include "game/core/Util.h"
#include "game/core/UtilZuzubell.h"
#include "game/minigame/framework/toolbox/Figures.h"
#include "game/minigame/framework/toolbox/MiniGameToolbox.h"
#include "game/scene/SceneObjects.h"
#include "game/sound/SoundManager.h"
#include "game/ui/CommonLabel.h"

namespace game {
namespace {

using Layer = ConstantsLayerName;
using GameResusltType = ConstantsType::GameResusltType;

constexpr std::string_view ATLAS_NAME = "AtlasEtcCar";
constexpr SeType ENGINE = SeType::CHOROCAR_ENGINE1;
constexpr int32_t TARGET_SPEED = 40;  // km/h
// At 80 km/h the field moves 180 units in a 60th of a second, or 10800 a second, so the 41200
// units to the gate take just under 4 seconds without braking.
constexpr float SPEED_SCALE = 2.25f;  // units in a 60th of a second for each km/h
constexpr float ROAD_LENGTH = 90000.0f, TREE_DISTANCE = 8000.0f;
constexpr int32_t GROUND_COLUMNS = 40, GROUND_ROWS = 160;
constexpr float GAME_START_DISTANCE = 40000.0f, CAT_DISPLAY_DIST = 12000.0f;
constexpr float FIELD_OF_VIEW = 60.0f, VANISHING_POINT = -0.15f;

constexpr Vec3 BACK_POS{0, -10000}, UI_POS{0, 10000};  // out of sight of the cameras for the car
constexpr Vec3 FIELD_POS{0, -190}, OBJECT_POS{0, 0, 1200};
constexpr Vec3 PEDAL_HIDE_POS{1630, -1045, 1900}, PEDAL_POS{430, -1045, 1900};
constexpr Vec3 PEDAL_WINDOW_HIDE_POS{1500, -520}, PEDAL_WINDOW_POS{300, -520};
constexpr Vec3 PEDAL_PUSH_ANGLE{30, 10}, PEDAL_RELEASE_ANGLE{0, 10}, LYING{90, 0};
constexpr Vec3 CAT_HIDE_POS{-150, -1350}, CAT_POS{-150, -600};

enum Orders : Order {
    BACK = 0,
    FIELD = 100,
    OBJECTS = 200,
    GATE = 300,
    CAR = 400,
    CAT = 450,
    PEDAL = 500,
    UI = 1500
};

// Takes the wheel, in place of a match.
class Driver : public Component {
protected:
    // OnStartGame is refused outside WAIT, the state that OnAwake ends in, so this waits for the
    // start. ShowDebug comes first to have the label ready for the results.
    void OnStarted() override {
        auto* game = gameObject().GetComponent<EtcCarController>();
        game->ShowDebug();
        game->OnSetUser({1});
        game->OnStartGame();
    }
};

}  // namespace

void EtcCarController::MakeScene(GameObject& root) {
    game::MakeScene<EtcCarController>(root);
    root.AddComponent<Driver>();
}

// ---------------------------------------------------------------------------------------------------------
// Build

void EtcCarController::OnAwake() {
    BaseGameSceneController::OnAwake();
    gameObject().Find("UI Root/Camera")->transform().SetLocalPosition(BACK_POS);
    GameObject& panelDefault = *gameObject().Find("UI Root/PanelDefault");

    Pictures pictures{ATLAS_NAME};
    UIPanel* panelBack = AddPanel(panelDefault, "PanelBack", BACK);
    // The camera of the UI root was moved to the same place above, so the sky stays in front of
    // it.
    panelBack->transform().SetLocalPosition(BACK_POS);
    pictures.Add(panelBack->gameObject(), "Sky", "sky_2", {0, 300, 500})->SetImageSize(3000, 1500);
    Util::SetLayer(&panelBack->gameObject(), Layer::L_UI_ID);

    BuildRoad(panelDefault);
    BuildGate();
    BuildCar(panelDefault);
    BuildPedal();
    // The road camera draws the field with its trees and gate, the pedal camera only the pedal.
    // The layers are set after building, when the panels have their contents.
    Util::SetLayer(panelField.get(), Layer::L_3D_CAMERA_ID);
    Util::SetLayer(panelFieldObject.get(), Layer::L_3D_CAMERA_ID);
    Util::SetLayer(panelPedal.get(), Layer::L_CLIP_CAMERA_ID);
    SoundManager::instance().CreateControllSeCommon(ENGINE);
    SoundManager::instance().SetLoopSeControllCommon(ENGINE, true);
    // Last, because WAIT reports the game as ready and lets OnStartGame begin; the panels and the
    // engine sound must exist by then.
    ChangeState(State::WAIT);
}

Camera* EtcCarController::AddRoadCamera(std::string name, float depth, int32_t layer) {
    auto* camera = Util::CreateObject<Camera>(panel3D.get(), std::move(name));
    camera->SetPerspective(MiniGameToolbox::CalFieldOfView(FIELD_OF_VIEW));
    camera->SetPlanes(0.01f, 1000.0f);
    camera->SetDepth(depth);
    // Only depth is cleared, so what earlier cameras drew stays visible behind. The depths stack
    // the road at 500, the car at 1000, the pedal at 1500 and the debug text at 2000.
    camera->SetClear(Camera::Clear::DEPTH);
    camera->SetLayers(UtilZuzubell::CreateCameraMask(layer));
    return camera;
}

void EtcCarController::BuildRoad(GameObject& panelDefault) {
    panel3D = Util::CreateGameObject(&panelDefault, "Panel3D");
    // This element of the projection grows with distance and is divided by it again, so it shifts
    // the whole picture up or down by a constant amount. The horizon moves without a tilt of the
    // camera. The pedal camera goes without it.
    AddRoadCamera("3DCamera", 500.0f, Layer::L_3D_CAMERA_ID)->SetProjectionElement(1, 2, VANISHING_POINT);

    Pictures pictures{ATLAS_NAME};
    panelField = &AddPanel(*panel3D, "PanelField", FIELD)->gameObject();
    panelField->transform().SetLocalPosition(FIELD_POS);
    CommonSprite* ground = pictures.Add(*panelField, "Ground", "ground_1");
    // The height of a single tile, read before the sprite is enlarged to 160 rows. MoveField jumps
    // by this length, so it has to match the pattern exactly.
    groundSize = static_cast<float>(ground->height());
    ground->SetSpriteType(UIBasicSprite::Type::TILED);
    ground->SetImageSize(ground->width() * GROUND_COLUMNS, ground->height() * GROUND_ROWS);
    ground->transform().SetLocalAngles(LYING);
    CommonSprite* road = pictures.Add(*panelField, "Road", "road");
    road->SetSpriteType(UIBasicSprite::Type::SLICED);
    road->SetImageSize(road->width(), static_cast<int32_t>(ROAD_LENGTH));
    road->transform().SetLocalAngles(LYING);

    panelFieldObject = &AddPanel(*panel3D, "panelFieldObject", OBJECTS)->gameObject();
    panelFieldObject->transform().SetLocalPosition(OBJECT_POS);
    // The height is now that of the whole ground, which lies flat and so runs along z. With a tile
    // 500 high it is 80000, giving 10 and, with the one at 0, 11 trees.
    const int32_t trees = ground->height() / static_cast<int32_t>(TREE_DISTANCE);
    for (int32_t i = 0; i <= trees; ++i) {
        // Trees alternate left and right, 4000 apart, which makes 8000 on the same side. Their z
        // is negative, so they line the way before the gate, and the left ones are mirrored.
        const float side = i % 2 ? 1.0f : -1.0f;
        pictures
            .Add(*panelFieldObject, "tree", "tree",
                 {350 * side, 0, TREE_DISTANCE * -0.5f * static_cast<float>(i)})
            ->transform()
            .SetLocalScale({side, 1, 1});
    }
}

void EtcCarController::BuildGate() {
    Pictures pictures{ATLAS_NAME};
    GameObject& gate = AddPanel(*panelFieldObject, "PanelETC", GATE)->gameObject();
    for (float side : {1.0f, -1.0f}) {
        // Takes the lower depth before the stand takes its own, so the lever is drawn behind the
        // stand although it is added later as its child.
        const Order lever = pictures.depth++;
        CommonSprite* stand =
            pictures.Add(gate, "LeverStand", "leverstand_01", {side > 0 ? 149.0f : -154.0f, -48});
        stand->transform().SetLocalScale({side, 1, 1});
        pictures.Add(stand->gameObject(), "Lever", "lever_01", {13, 33}, Pivot::RIGHT)->SetDepth(lever);
    }
    pictures.Add(gate, "Tollgate", "tollgate_01", {207, 1});
    pictures.Add(gate, "Gate", "etcgate_01", {0, 65});
    pictures.Add(gate, "ElectricBoard", "speedsign_01", {261, -35});
    pictures.Add(gate, "police", "police")->SetAlpha(0.0f);
}

EtcCarController::Digits EtcCarController::AddDigits(Pictures& pictures, GameObject& parent, std::string name,
                                                     std::string picture, Vec3 ones, float step) {
    Digits digits{picture, {}};
    for (Ref<CommonSprite>& place : digits.places) {
        // Goes from the ones leftwards, the order in which Show fills the places: for the speed
        // the ones stand at x -128 and the tens at -181.
        place = pictures.Add(parent, name, picture + "0", ones);
        ones.x -= step;
    }
    return digits;
}

void EtcCarController::BuildCar(GameObject& panelDefault) {
    constexpr struct {
        const char *name, *picture;
        Vec3 pos;
        float angle;
    } NEEDLES[] = {{"Needle1", "needle_1", {-347, -48.5f}, 62},
                   {"Needle2", "needle_2", {-173, -61}, 105},
                   {"Needle3", "needle_3", {-3.5f, -38}, 0}};
    Pictures pictures{ATLAS_NAME};
    panelCar = &AddPanel(panelDefault, "PanelCar", CAR)->gameObject();
    camCar = UtilZuzubell::CreateCamera(panelCar.get(), 1000.0f, "CarCamera",
                                        UtilZuzubell::CreateCameraMask(Layer::L_DEFAULT_ID));
    // The car stays out of sight while the gate backs away; StartGame switches this camera on and
    // Refresh switches it off.
    camCar->SetEnabled(false);

    CommonSprite* car = pictures.Add(*panelCar, "DriverSeat", "car", {0, -521});
    pictures.Add(car->gameObject(), "Left", "car_left", {-742, 0});
    pictures.Add(car->gameObject(), "Right", "car_right", {742, 0});
    // Pivoted at the bottom, so that a needle turns about its foot.
    for (const auto& needle : NEEDLES)
        pictures.Add(car->gameObject(), needle.name, needle.picture, needle.pos, Pivot::BOTTOM)
            ->transform()
            .SetLocalAngles({0, 0, needle.angle});
    pictures.Add(car->gameObject(), "Handle", "handle", {-167, -199});
    speedNum = AddDigits(pictures, *panelCar, "SpeedNum", "speed", {-128, -322}, 53);
    pictures.Add(*panelCar, "SpeedMeterKM", "speedkm", {-54, -321});
    CommonSprite* sticker = pictures.Add(*panelCar, "Sticker", "sticker", {-162, -70});
    sticker->transform().SetLocalAngles({0, 0, 5});
    stickerNum = AddDigits(pictures, sticker->gameObject(), "StickerNum", "sticker", {60, 7}, 50);
    pedal_window = pictures.Add(*panelCar, "PedalWindow", "accelerator_window", PEDAL_WINDOW_HIDE_POS);

    cat = AddFigure(*panelCar, "EtcCar/Prefabs/", "27_cat", "Cat", CAT);
    cat->transform().SetLocalPosition(CAT_HIDE_POS);
    // After the cat and the digits are in, since CarCamera draws this layer alone.
    Util::SetLayer(panelCar.get(), Layer::L_DEFAULT_ID);
}

void EtcCarController::BuildPedal() {
    AddRoadCamera("PedalCamera", 1500.0f, Layer::L_CLIP_CAMERA_ID);
    Pictures pictures{ATLAS_NAME};
    panelPedal = &AddPanel(*panel3D, "PanelPedal", PEDAL)->gameObject();
    panelPedal->transform().SetLocalPosition(PEDAL_HIDE_POS);
    pictures.Add(*panelPedal, "PedalStick", "accelerator_stick", {40, 500});
    pedal = pictures.Add(*panelPedal, "Pedal", "accelerator_pedal", {}, Pivot::BOTTOM);
    PedalPush(false);
}

void EtcCarController::ShowDebug() {
    UIPanel* panel = AddPanel(*gameObject().Find("UI Root/PanelDefault"), "PanelUI", UI);
    panel->transform().SetLocalPosition(UI_POS);
    UtilZuzubell::CreateCamera(&panel->gameObject(), 2000.0f, "UICamera",
                               UtilZuzubell::CreateCameraMask(Layer::L_UI_ID) |
                                   UtilZuzubell::CreateCameraMask(Layer::L_UISCROLL_ID));
    // Hangs by its top right corner, 15 in from the right edge of the view and 80 below its top.
    // Without a call of ShowDebug there is no label, which is why its users test for it.
    debugText = CommonLabel::Create(
        panel->gameObject(), CommonLabel::Look{28, 600, 600}.Outlined(WHITE, 2).Pinned(Pivot::TOP_RIGHT));
    debugText->transform().SetLocalPosition(
        {static_cast<float>(width()) * 0.5f - 15, static_cast<float>(height()) * 0.5f - 80});
    Util::SetLayer(&panel->gameObject(), Layer::L_UI_ID);
}

// ---------------------------------------------------------------------------------------------------------
// Runs

bool EtcCarController::OnStartGame() {
    // Refuses a second start during a run, which would set two routines moving the same field.
    if (m_state != State::WAIT) return false;
    ChangeState(State::START_SET_ANIME);
    return true;
}

void EtcCarController::ChangeState(State nextState) {
    // Stored before the switch, because a case may call this function again: from WAIT_READY_NEXT
    // without users the inner call sets WAIT, and that must remain the last word.
    m_state = nextState;
    switch (nextState) {
        case State::WAIT: m_flgReady = true; break;
        case State::START_SET_ANIME: StartRoutine(BeforeAnime()); break;
        case State::START_GAME: StartRoutine(StartGame()); break;
        case State::VIEW_RESULT: StartRoutine(ViewResult()); break;
        case State::WAIT_READY_NEXT:
            // With users the next run follows by itself after Refresh; without them the game
            // stands ready for OnStartGame.
            if (m_userIds.empty()) {
                ChangeState(State::WAIT);
            } else {
                StartRoutine(Refresh());
            }
            break;
        case State::INIT:
        case State::START_GAME_SYNC_WAIT: break;
    }
}

void EtcCarController::OnFrame() {
    if (isTapEnable) {
        // Remembered before the update, so that the brake sounds in the frame it is first pressed
        // and not throughout.
        const bool wasBraking = driving.IsBraking();
        driving.TapUpdate(
            {Touches::WentDown(), !Touches::All().empty() && Touches::IsHeld(), Touches::WentUp()},
            Time::Delta());
        PedalPush(driving.IsBraking());
        if (driving.IsBraking() && !wasBraking) Sound(SeType::CHOROCAR_BREAK, 0.6f);
        // The engine's pitch follows the speed: 1.3 at 80 km/h and 0.65 at 15.
        SoundManager::instance().SetPitchSeControllCommon(ENGINE, 0.5f + driving.vehicleSpeed / 100.0f);
    }
    Time::SetScale(debugTimeScale);
}

void EtcCarController::_OnDestroy() {
    SoundManager::instance().StopSeControllCommon(ENGINE);
    // The time scale is shared beyond this scene and OnFrame sets it again in each frame, so it is
    // put back to 1 on leaving.
    Time::SetScale(1.0f);
}

// The gate backs away as far as the run is long.
Routine EtcCarController::BeforeAnime() {
    targetSpeed = TARGET_SPEED;
    stickerNum.Show(targetSpeed);
    // From 1200 this gives 41200. It builds on the present place, so Refresh must have put the
    // panel back, or the gate would start 40000 farther out with each run.
    const Vec3 target = panelFieldObject->transform().LocalPosition() + Vec3{0, 0, GAME_START_DISTANCE};
    // A negative speed drives the field away, twice as fast as the car starts. The last step
    // usually goes too far, so the exact place is set after the loop.
    for (; GateDistance() < target.z; co_await NextFrame()) MoveField(-2.0f * etccar::START_SPEED);
    panelFieldObject->transform().SetLocalPosition(target);
    ChangeState(State::START_GAME);
}

Routine EtcCarController::StartGame() {
    driving.Start();
    speedNum.Show(driving.ShownSpeed());
    camCar->SetEnabled(true);
    SoundManager::instance().PlaySeControllCommon(ENGINE, 0.5f);
    // Waits the second that the pedal takes to slide in, and only then lets touches count.
    co_await PedalDisplay(true);
    isTapEnable = true;
    // Ends in the first frame that finds the gate behind z 0. The cat comes out at most once, when
    // isCat is set and the gate is nearer than 12000; the `continue` still waits for the next
    // frame.
    for (bool isCatDisplay = false; GateDistance() >= 0.0f; co_await NextFrame()) {
        speedNum.Show(driving.ShownSpeed());
        MoveField(driving.vehicleSpeed);
        if (!isCat || isCatDisplay || GateDistance() >= CAT_DISPLAY_DIST) continue;
        isCatDisplay = true;
        CatDisplay(true);
    }
    isTapEnable = false;
    // Lets go of the brake but leaves vehicleSpeed alone, because ViewResult grades it.
    driving.ReleaseAction();
    PedalPush(false);
    speedNum.Show(driving.ShownSpeed());
    // Not awaited, unlike at the start, so the result does not wait for the pedal to leave.
    StartRoutine(PedalDisplay(false));
    CatDisplay(false);
    ChangeState(State::VIEW_RESULT);
}

Routine EtcCarController::ViewResult() {
    const int32_t speed = driving.ShownSpeed();
    // A speed without a grade would keep the previous result. With a target of 40 and a slowest
    // speed of 15 the difference is at most 25, well within the last grade.
    resultType = etccar::GetResult(targetSpeed, speed).value_or(resultType);
    SoundManager::instance().StopSeControllCommon(ENGINE, 0.5f);
    Sound(resultType == GameResusltType::CRAZY     ? SeType::RESULT_SE_COOL
          : resultType == GameResusltType::NICE    ? SeType::RESULT_SE_GOOD
          : resultType == GameResusltType::CHICKEN ? SeType::RESULT_SE_ZUZUBELL
                                                   : SeType::RESULT_SE_OVER);
    if (debugText)
        debugText->SetParam(CommonLabel::ParamType::TEXT, "目標速度:" + std::to_string(targetSpeed) +
                                                              "\n結果速度:" + std::to_string(speed) + "\n" +
                                                              std::string(EnumName(resultType)));
    co_await NextFrame();
    ChangeState(State::WAIT_READY_NEXT);
}

Routine EtcCarController::Refresh() {
    co_await Seconds(3.0f);
    camCar->SetEnabled(false);
    // Both panels go back to their places together with the count of the way moved, since
    // MoveField derives the ground's next jump from that count.
    panelFieldObject->transform().SetLocalPosition(OBJECT_POS);
    panelField->transform().SetLocalPosition(FIELD_POS);
    fieldMoveDist = 0.0f;
    // Stops a movement still under way, which could otherwise carry the cat off from the place set
    // next.
    Util::ClearMyTween(cat.get());
    cat->transform().SetLocalPosition(CAT_HIDE_POS);
    if (auto* animator = cat->GetComponent<Animator>()) animator->Play("27_cat_def");
    if (debugText) debugText->SetParam(CommonLabel::ParamType::TEXT, std::string());
    ChangeState(State::START_SET_ANIME);
}

// ---------------------------------------------------------------------------------------------------------
// Motion

float EtcCarController::GateDistance() const { return panelFieldObject->transform().LocalPosition().z; }

void EtcCarController::MoveField(float speed) {
    // Scaled by the frame's length in 60ths of a second, so the way covered does not depend on the
    // frame rate.
    const float step = SPEED_SCALE * Time::Delta() * 60.0f * speed;
    for (const Ref<GameObject>& panel : {panelFieldObject, panelField})
        panel->transform().SetLocalPosition(panel->transform().LocalPosition() - Vec3{0, 0, step});
    fieldMoveDist += std::abs(step);
    // Makes a limited ground look endless. With a tile of 500, 480 moved so far and a step of 180,
    // the count is 660: the field jumps back by 500 and 160 remain. The pattern repeats there, so
    // the jump does not show. The objects' panel does not jump, because its z is the distance to
    // the gate.
    if (fieldMoveDist <= groundSize) return;
    fieldMoveDist -= groundSize;
    // The jump goes against the movement: forward steps lower z and are answered with plus one
    // tile, the backing away with minus one.
    panelField->transform().SetLocalPosition(panelField->transform().LocalPosition() +
                                             Vec3{0, 0, std::copysign(groundSize, step)});
}

void EtcCarController::PedalPush(bool isPush) {
    pedal->transform().SetLocalAngles(isPush ? PEDAL_PUSH_ANGLE : PEDAL_RELEASE_ANGLE);
}

Routine EtcCarController::PedalDisplay(bool isDisplay) {
    // Clears earlier movements first, as the hiding at the end of a run goes on unwatched and
    // would pull against a new one.
    Util::ClearMyTween(panelPedal.get());
    Util::ClearMyTween(&pedal_window->gameObject());
    // The pedal and its window are on different cameras. Both travel 1200 in x, in the same second
    // and with the same easing, to arrive together.
    MyTween::Add(panelPedal.get(), 1.0f)
        ->Move(isDisplay ? PEDAL_POS : PEDAL_HIDE_POS, &MyTween::EaseCircInOut);
    MyTween::Add(&pedal_window->gameObject(), 1.0f)
        ->Move(isDisplay ? PEDAL_WINDOW_POS : PEDAL_WINDOW_HIDE_POS, &MyTween::EaseCircInOut);
    co_await Seconds(1.0f);
}

void EtcCarController::CatDisplay(bool isDisplay) {
    // The figure may come without an animator; it then slides in without its animation.
    auto* animator = cat->GetComponent<Animator>();
    if (isDisplay && animator) animator->Play("27_cat_frame_in");
    Util::ClearMyTween(cat.get());
    MyTween::Add(cat.get(), 0.8f)->Move(isDisplay ? CAT_POS : CAT_HIDE_POS, &MyTween::EaseCubicOut);
}

void EtcCarController::Digits::Show(int32_t number) {
    for (int32_t least = 1; Ref<CommonSprite> & place : places) {
        // Picks out one digit by place: for 80 the ones show 0, the tens 80 / 10 % 10 = 8.
        place->SetImage(picture + std::to_string(number / least % 10));
        // Hides leading zeros but keeps the ones, so 0 still shows as "0". For 80 the hundreds are
        // hidden, while 105 keeps the 0 in its middle.
        place->SetAlpha(least == 1 || number >= least ? 1.0f : 0.0f);
        least *= 10;
    }
}

}  // namespace game
