// What the train stop's screen is made of: the view from the cab, the side view that opens on the way, the
// boards that tell how far it is.
#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/widget/HitBox.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Util.h"
#include "game/core/UtilZuzubell.h"
#include "game/minigame/framework/effects/CommonBillboardY.h"
#include "game/minigame/framework/effects/ConcentrationLineObject.h"
#include "game/minigame/games/Densyado/Densyado.h"
#include "game/minigame/games/Densyado/Pictures.h"
#include "game/sound/SoundManager.h"
#include "game/ui/UIFukidashiObject.h"

namespace game::densyado {
namespace {

// Lower orders lie beneath higher ones: the dimming darkens the cab's picture at -4, but leaves
// the lines, the last metre and the console in full light.
constexpr Order SCREEN = -4, DIMMING = -3, LINES = -2, LAST_METRE = -1, CONSOLE = 0, SUB_DISPLAY = 2,
                LED_BOARD = 121;
constexpr Order UI_ABOVE = 10;  // what all games show, over the side view; the list of players is at 120

// The cab
constexpr float RESOLUTION = 0.5f;  // of both views
constexpr float FIELD_OF_VIEW = 66.0f, NEAR_PLANE = 0.05f, FAR_PLANE = 80.0f;
constexpr Color DIMMED{0.0f, 0.0f, 0.0f, 0.8f}, CLEAR{0.0f, 0.0f, 0.0f, 0.0f};

// The side view
constexpr Rect SIDE_VIEWPORT{0.0f, 0.3f, 1.0f, 0.38f};
constexpr float SIDE_FIELD_OF_VIEW = 37.0f;
constexpr Vec3 SIDE_CAMERA{3.6f, 1.02f, 6.95f}, SIDE_ANGLES{0.0f, -90.0f, 0.0f};
// Limits for the z handed to the side camera; the upper one equals its starting z in SIDE_CAMERA,
// so it stands still until the train is near.
constexpr float SIDECAMERA_MOVERANGE_MIN = -2.0f, SIDECAMERA_MOVERANGE_MAX = 6.95f;
// Used twice: the side camera is kept this far below the distance left, and the side view opens at
// the latest when less than this is left.
constexpr float TO_NOSE = 2.5f;
constexpr float SIDE_TOP = 150.0f;                                 // below the screen's upper edge
constexpr float BEHIND_SIDE_VIEW = 20.0f, BEHIND_CONSOLE = 45.0f;  // so much of the last metre

// The board of lights
constexpr float LED_BOARD_SHOW_TIME = 0.3f;
constexpr int32_t LED_WIDTH = 640, LED_HEIGHT = 84;
constexpr float LED_MARGIN = 18.0f;  // before a text
constexpr float LED_RISE = 50.0f;    // above the console: onlookers have the players' list at the top
struct LedText {
    std::string_view name, text;
    float end, time;  // how far it runs, and how long
};
// `end` is the x the text is moved to from x 0, so a longer text needs a lower end, and more time
// if it is to stay readable.
constexpr LedText LED_PRACTICE{"Text_Practice", "まもなく終点　練習です　気楽にどうぞ", -260.0f, 0.7f};
constexpr LedText LED_PERFORMANCE{"Text_Performance", "まもなく終点おるばね　本番！この先 線路なし！",
                                  -555.0f, 1.8f};

constexpr float SIGNBOARD_STEP = 5.0f;

constexpr float BRAKE_POS_VIEW_RANGE[] = {1.28f, 17.4f};  // nearer and farther marks can't be seen

using ParamType = CommonLabel::ParamType;
// The text starts at y -100, below the clip that reaches only 42 down from the middle, so it is
// out of sight until LedBord lifts it.
constexpr auto LED_PARAM =
    CommonLabel::Look{46, 1400, 60, Color::Rgb(0xFFB300)}.Heavy().Pinned(Pivot::LEFT).At({0.0f, -100.0f});

constexpr CutinFacts CUTIN{
    .atlas = ATLAS,
    .at = {80, -120},
    .angle = 1.5f,
    .width = 640,
    .layers = {{.picture = "cutin_driver_01", .pivot = Pivot::BOTTOM, .isMirrored = true},
               {.picture = CutinFacts::FACE, .at = {-76, 416}, .scale = 0.88f},
               {.picture = "cutin_driver_02", .at = {-72.8f, 519.5f}}},
    .balloon = {.words = "次は終点～\nおるばね～",
                .wordsSize = 46,
                .at = {-146, 154},
                .size = {360, 200},
                .wordsAt = {0, -6},
                .arrowAt = {178, -40},
                .arrowShadowAt = Vec3(160, -46)}};
constexpr MonitorFacts MONITOR{.atlas = ATLAS,
                               .pictures = {"op_densyado01", "op_densyado02"},
                               .text = "タップでブレーキ！！\n停車位置ギリギリに止めろ！",
                               .changes = {{16.0f / 120.0f, 0, 0.1f}, {50.0f / 120.0f, 1, 0.05f}}};

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// Build

void RavazuDu::BuildScreens() {
    // "UI Root" must already hang below this object, for it is used at once. The parts that need
    // the train's camera wait for BuildOverlays, and sizes that follow the window are left to
    // FitWindow.
    GameObject& ui = *gameObject().Find("UI Root");
    // The hit box covers the whole screen, so a tap anywhere counts. The key input sits on the
    // same object, which is why SetTapEnable can switch taps through m_keyInput.
    ui.AddComponent<HitBox>()->SetSize({COVER_SIZE, COVER_SIZE});
    m_keyInput = ui.AddComponent<RavazuDu_KeyInput>();

    UIPanel* main = CreateUIPanel("MainDisplay", &ui);
    main->SetSortingOrder(SCREEN);
    m_screen = Util::CreateObject<TextureWidget>(&main->gameObject(), "Screen");

    mainScreenFadeSp = Stand(ui, "mainFade", FindSprite("MiniGameUI", "common_solid"), {}, {}, DIMMING, 1.0f);
    mainScreenFadeSp->SetFill(SpriteFill::SLICED);
    mainScreenFadeSp->SetSize({COVER_SIZE, COVER_SIZE});

    // FitWindow moves this panel, not the picture in it, by asking the console for its parent.
    // Putting another object between the two would break that.
    UIPanel* console = CreateUIPanel("Console", &main->gameObject());
    console->SetSortingOrder(CONSOLE);
    auto* panel = Util::CreateObject<SpriteWidget>(&console->gameObject(), "MainPanel");
    panel->SetAtlas(LoadResAtlas(ATLAS));
    panel->SetSpriteName("console");
    panel->MakePixelPerfect();
    _console = panel->gameObject().AddComponent<Console>();
    _console->Init();

    GameObject* lines = Util::CreateGameObject(&main->gameObject(), "ConcentrationLine");
    lines->transform().SetLocalPosition({0.0f, 200.0f});
    m_concentrationLine =
        ConcentrationLineObject::CreateObject(lines, ConcentrationLineObject::DEFAULT_CAM_SIZE, false);
    m_concentrationLine->SetSimulationSpeed(5.0f);
    m_concentrationLine->SetSortingOrder(LINES);
    Util::SetLayer(&main->gameObject(), ConstantsLayerName::L_UI_ID);
    BuildSideView(ui);
    BuildLastMetre(ui);
    BuildLedBoard(ui);

    // An empty holder that SetBrakeTxtActive moves along the track. The text has to stay its first
    // child, since BuildOverlays takes the front one to make it turn to the cab's camera.
    m_brakeTxt = Util::CreateGameObject(&gameObject(), "brakeTxt");
    m_brakeTxt->SetLayer(CAB_LAYER);
    Stand(*m_brakeTxt, "Text", FindSprite(ATLAS, "brake_text"), {0.0f, 0.2f}, {}, Orders::PROPS + 1,
          PIXEL * 0.68f);  // between the platform and the wall
    m_chick = Stand(gameObject(), "Chick", FindSprite(ATLAS, "chick"), {}, {0.0f, 180.0f}, Orders::PROPS + 2);
    m_snail = Stand(gameObject(), "Snail", FindSprite(ATLAS, "snail"), {}, {0.0f, 180.0f}, Orders::PROPS + 2);
    // On the cab's layer they show in the driver's view only; the side camera's mask leaves that
    // layer out.
    for (const Ref<SpriteRenderer>& somebody : {m_chick, m_snail}) somebody->gameObject().SetLayer(CAB_LAYER);
    m_yawner = Stand(ui, "Yawner", FindSprite(ATLAS, "yawner"), {}, {}, LAST_METRE, 1.0f);
}

void RavazuDu::BuildSideView(GameObject& ui) {
    m_sideCamera = Util::CreateObject<Camera>(&gameObject(), "SideCamera");
    // Both cameras see the default layer, and each has one layer of its own besides. So a flat
    // picture can stand twice in one place, turned once to the driver and once to the platform.
    m_sideCamera->SetLayers(UtilZuzubell::CreateCameraMask(ConstantsLayerName::L_DEFAULT_ID) |
                            UtilZuzubell::CreateCameraMask(SIDE_LAYER));
    m_sideCamera->SetPerspective(SIDE_FIELD_OF_VIEW);
    m_sideCamera->SetPlanes(NEAR_PLANE, FAR_PLANE);
    // The camera fills only this band of its target, from 0.3 to 0.68 of the height. The screen
    // below cuts out the same band with its uv rect, so the two must stay equal or empty parts of
    // the target would show.
    m_sideCamera->SetViewport(SIDE_VIEWPORT);
    m_sideCamera->transform().SetLocalPosition(SIDE_CAMERA);
    m_sideCamera->transform().SetLocalAngles(SIDE_ANGLES);
    _sideCameraManager = m_sideCamera->gameObject().AddComponent<CameraManager>();
    _sideCameraManager->Init();

    UIPanel* sub = CreateUIPanel("SubDisplay", &ui);
    sub->SetSortingOrder(SUB_DISPLAY);
    m_subDisplay = &sub->gameObject();
    m_subScreen = Util::CreateObject<TextureWidget>(m_subDisplay.get(), "Screen");
    m_subScreen->SetUvRect(SIDE_VIEWPORT);
    // With the pivot at the top, the position set in FitWindow is the upper edge of the view, and
    // the two edge pictures can be placed from the same point.
    m_subScreen->SetPivot(Pivot::TOP);
    for (Ref<CommonSprite>& edge : m_sideEdges) {
        edge = CommonSprite::Create(*m_subDisplay, ATLAS, "side_edge");
        edge->SetDepth(1);
    }

    m_driverFukidashi = Util::CreateObject<UIFukidashiObject>(m_subDisplay.get(), "FukidashiDriver");
    m_driverFukidashi->Init(true);
    m_driverFukidashi->SetSize(550, 280);
    m_driverFukidashi->SetArrowParam({-190.0f, -122.0f}, -40.0f);
    m_driverFukidashi->m_labelMsg->SetParam(
        {{ParamType::SIZE, 74}, {ParamType::FONT_TYPE, CommonLabel::FontType::MPLUS_P_BLACK}});
    m_driverFukidashi->SetDepth(10);
    Util::SetLayer(m_subDisplay.get(), ConstantsLayerName::L_UI_ID);
}

// The driver looks out, his passengers would rather not.
void RavazuDu::BuildLastMetre(GameObject& ui) {
    // Only what stays the same is told here. Its place and height come from FitWindow, and the
    // face and the gap from ShowSideView each time the view opens.
    m_lastMetre = LastMetreViewer::Create(ui, {.atlas = ATLAS,
                                               .vehicle = "close_up_train",
                                               .scenery = "close_up_edge",
                                               .toLeft = true,
                                               .limit = 202.0f,
                                               .ground = 74.0f,
                                               .gapFromTop = 80.0f,
                                               .gapSize = 80,
                                               .face = {176.0f, 190.0f},
                                               .faceScale = 0.62f,
                                               .cap = "cutin_driver_02",
                                               .capPos = {4.0f, 118.0f}});
    m_lastMetre->SetOrder(LAST_METRE);
    Util::SetLayer(&m_lastMetre->gameObject(), ConstantsLayerName::L_UI_ID);
}

void RavazuDu::BuildLedBoard(GameObject& ui) {
    UIPanel* board = CreateUIPanel("LedBoard", &ui);
    board->SetSortingOrder(LED_BOARD);
    const Vec2 size{static_cast<float>(LED_WIDTH), static_cast<float>(LED_HEIGHT)};
    // x 0 is where a text begins, not the board's middle. With 640 and 18 the middle lies at 302,
    // and the clip runs from -18 to 622.
    const Vec3 middle{size.x * 0.5f - LED_MARGIN, 0.0f};
    board->SetSoftClip(middle.xy(), size);
    m_ledBoard = &board->gameObject();
    CommonSprite::Create(*m_ledBoard, ATLAS, "led_board", middle);
    for (const LedText& led : {LED_PRACTICE, LED_PERFORMANCE}) {
        CommonLabel* label = CommonLabel::Create(*m_ledBoard, LED_PARAM, led.text);
        // LedBord finds the label again by this name, so it must be the one in the table.
        label->gameObject().SetName(std::string(led.name));
        label->SetDepth(1);
    }
    Util::SetLayer(m_ledBoard.get(), ConstantsLayerName::L_UI_ID);
}

// All that depends on the window's shape, which may change during a turn.
void RavazuDu::FitWindow() {
    // Uses the train's camera, the side camera and all the screens, so everything must be built
    // before the first call. It can be called again at any time after that, as it sets each size
    // and place anew and adds nothing up.
    m_view = {static_cast<float>(width()), static_cast<float>(height())};
    // Half the size of the UI camera's target in each direction, thus a quarter of the pixels:
    // 1080 by 1920 gives 540 by 960 for either view.
    const Vec2 pixels =
        gameObject().Find("UI Root/Camera")->GetComponent<Camera>()->TargetSize() * RESOLUTION;
    for (auto [camera, screen] :
         {std::pair(&m_train->camera(), m_screen.get()), std::pair(m_sideCamera.get(), m_subScreen.get())}) {
        const auto target =
            Texture::CreateTarget(ToInt(pixels.x), ToInt(pixels.y), {.smooth = false, .samples = 2});
        // Camera and screen must get the same new target together; with only one of them changed,
        // the screen would go on showing a picture nobody draws any more.
        camera->SetTarget(target);
        screen->SetTexture(target);
    }
    m_screen->SetSize(width(), height());

    // `low` is how far the console's lower edge lies beneath the middle of the screen. Its upper
    // edge is then at HEIGHT - low, from where the board of lights and the last metre are
    // measured.
    const float low = SafeAreaBottomHeight(0.5f), tall = SIDE_VIEWPORT.height * m_view.y;
    _console->gameObject().Parent()->transform().SetLocalPosition({0.0f, Console::HEIGHT * 0.5f - low});
    // The board's own middle is at x 302, so moving it to 18 - 320 = -302 centres it on the
    // screen.
    m_ledBoard->transform().SetLocalPosition(
        {LED_MARGIN - static_cast<float>(LED_WIDTH) * 0.5f, Console::HEIGHT + LED_RISE - low});

    // For a window 1920 high the side view begins at y 810 and, being 0.38 of the height or 729.6,
    // ends at 80.4.
    const Vec3 top{0.0f, m_view.y * 0.5f - SIDE_TOP};
    m_subScreen->SetSize(width(), ToInt(tall));
    m_subScreen->transform().SetLocalPosition(top);
    for (size_t i = 0; i < std::size(m_sideEdges); ++i) {
        // Wider than the window by 40, so that the ends of the edges stay outside it. The first
        // edge lies on the upper border, the other on the lower one.
        m_sideEdges[i]->SetImageSize(width() + 40, m_sideEdges[i]->height());
        m_sideEdges[i]->transform().SetLocalPosition(top - Vec3(0.0f, i == 0 ? 0.0f : tall));
    }
    // The last metre fills what is left between side view and console and reaches a little behind
    // both, so no slit opens at the seams. In the example above its upper end is at 80.4 + 20 =
    // 100.4.
    const float upper = top.y - tall + BEHIND_SIDE_VIEW, lower = Console::HEIGHT - low - BEHIND_CONSOLE;
    m_lastMetre->Place((upper + lower) * 0.5f, upper - lower);
}

void RavazuDu::BuildOverlays() {
    // The cab's view. Both views need their pictures only where a screen shows them.
    Camera& cab = m_train->camera();
    // The counterpart of the side camera's mask: the shared scenery and the cab's own layer,
    // without what is meant for the side.
    cab.SetLayers(UtilZuzubell::CreateCameraMask(ConstantsLayerName::L_DEFAULT_ID) |
                  UtilZuzubell::CreateCameraMask(CAB_LAYER));
    cab.SetPlanes(NEAR_PLANE, FAR_PLANE);
    mainCamera = &cab;
    for (Camera* camera : {&cab, m_sideCamera.get()}) {
        camera->SetClear(Camera::Clear::COLOR, Color::Rgb(0x1B0C4A));
        camera->SetDepth(-1.0f);
    }
    FitWindow();
    // Done only here because the billboard needs the cab's camera, which belongs to the train.
    m_brakeTxt->Children().front()->AddComponent<CommonBillboardY>()->Init(&cab.gameObject(),
                                                                           {0.0f, 180.0f, 0.0f});

    GetPanelUI();  // makes it
    _panelUI->SetSortingOrder(SUB_DISPLAY + UI_ABOVE);
    CreateViewers(CUTIN, MONITOR);
}

// Puts all screens back to how they are before a run. The board of lights and the driver's balloon
// are hidden by a scale of zero and not switched off, so whoever shows them has to set the scale
// again.
void RavazuDu::ResetScreens() {
    m_train->camera().SetPerspective(FIELD_OF_VIEW);
    // Also clears the flag that TrainCommonExec asks, so that the side view can open again in the
    // next run.
    ShowSideView(false);
    _sideCameraManager->Reset();
    m_signboard->gameObject().SetActive(false);
    m_brakeTxt->SetActive(false);
    for (const Ref<SpriteRenderer>& somebody : {m_chick, m_snail, m_yawner})
        somebody->gameObject().SetActive(false);
    _console->Reset();
    m_concentrationLine->gameObject().SetActive(false);
    // Stopped before the board is shrunk, since a routine still under way would go on to move the
    // text and scale the board.
    m_ledRoutine.Stop();
    m_ledBoard->transform().SetLocalScale({});
    m_driverFukidashi->transform().SetLocalScale({});
}

void RavazuDu::SetTapEnable(bool enable) { UtilZuzubell::SetHitEnable(&m_keyInput->gameObject(), enable); }

// ---------------------------------------------------------------------------------------------------------
// On the way

void RavazuDu::TrainCommonExec(float distance, bool display, bool ledBoard) {
    // Called once a frame while the train runs. The way of this frame and the speed are passed on
    // even in the tunnel, where `display` is false and nothing after them is wanted.
    m_train->moveDistance = _speed * Time::Delta();
    _console->ChangeSpeed(_speed);
    if (!display) return;
    // With 6 left the camera gets z 3.5. Above 9.45 it stays at 6.95, and below 0.5 it stays at
    // -2.
    _sideCameraManager->SetZ(
        std::clamp(distance - TO_NOSE, SIDECAMERA_MOVERANGE_MIN, SIDECAMERA_MOVERANGE_MAX));
    // A train that has slowed to under a quarter of its top speed opens the side view from 10 on;
    // a faster one opens it only when less than 2.5 is left. The flag keeps it from being opened
    // anew each frame.
    const bool arrives = distance < 10.0f && _speed < _maxSpeed_mps * 0.25f;
    if (!_flg_SideCameraDisp && (_goalDistance < TO_NOSE || arrives)) ShowSideView(true);
    // playStartTime is taken in Play before the wait for the end of the tunnel's piece, so that
    // wait counts too, and the board may come up in the first frame of the run.
    if (ledBoard && !_flg_ShowLedBord &&
        Time::Game() - playStartTime > static_cast<double>(LED_BOARD_SHOW_TIME)) {
        _flg_ShowLedBord = true;
        m_ledRoutine = StartRoutine(LedBord());
    }
    ShowSignboard(distance);
}

// The camera, its screen, the dimming and the last metre change together, so the side camera draws
// only while its picture can be seen.
void RavazuDu::ShowSideView(bool show) {
    _flg_SideCameraDisp = show;
    m_sideCamera->gameObject().SetActive(show);
    m_subDisplay->SetActive(show);
    mainScreenFadeSp->SetColor(show ? DIMMED : CLEAR);
    if (show) {
        m_lastMetre->Show(AvatarOf(activePlayerInfo()));
        // Without this the gap would have no value for the current distance when the view appears;
        // the distance is turned into centimetres first.
        m_lastMetre->SetGap(_goalDistance * UNIT_CM);
    } else {
        m_lastMetre->Hide(true);
    }
}

// _result_Grade must be settled before this call, as it alone decides between the wreck and a
// train at rest. `value` goes through the record's rounding, so the gap shown agrees with the
// record.
void RavazuDu::EndLastMetre(float value) {
    if (_result_Grade == ResultDialog::Type::OVER)
        m_lastMetre->Wreck();
    else
        m_lastMetre->Rest(static_cast<float>(ConvertToRecord(value)) * RECORD_CM);
}

// Beside the track stands how much is left there; only the driver reads it.
void RavazuDu::ShowSignboard(float distance) {
    // Goes down by one step of 5 at a time, but only tens have a board. If the range stands at 25
    // and the distance falls below it, the range becomes 20 and the board for 20 appears; at the
    // next step, 15, it is left standing.
    if (distance >= _nextSignboardRange) return;
    _nextSignboardRange -= SIGNBOARD_STEP;
    const int32_t metres = RoundToInt(static_cast<double>(_nextSignboardRange));
    // The range has been lowered before this, so it keeps pace on onlookers' phones as well.
    if (!_isActivePlayer || metres % 10 != 0) return;
    m_signboard->gameObject().SetActive(metres > 0);
    if (metres <= 0) return;
    // The atlas needs a picture for each ten that can come up here, such as "signboard_20".
    m_signboard->SetSprite(FindSprite(ATLAS, "signboard_" + std::to_string(metres)));
    // Only z changes; x and y stay as the station set them.
    Vec3 place = m_signboard->transform().LocalPosition();
    place.z = _nextSignboardRange - Train::LENGTH;
    m_signboard->transform().SetLocalPosition(place);
}

// Shows him who drives for good where he braked in the practice.
void RavazuDu::SetBrakeTxtActive() {
    // Has to run before the run itself, for Play writes the new braking place into the same
    // _brakeTextPosZ at its end.
    m_brakeTxt->transform().SetLocalPosition({0.0f, 0.06f, _brakeTextPosZ});
    m_brakeTxt->SetActive(!IsPractice() && _brakeTextPosZ > BRAKE_POS_VIEW_RANGE[0] &&
                          _brakeTextPosZ < BRAKE_POS_VIEW_RANGE[1]);
}

Routine RavazuDu::LedBord() {
    const LedText& shown = IsPractice() ? LED_PRACTICE : LED_PERFORMANCE;
    Ref<GameObject> text = m_ledBoard->Find(shown.name);
    // Both texts go back below the clip, so the one from an earlier run can't show beside the new
    // one.
    for (const LedText& led : {LED_PRACTICE, LED_PERFORMANCE})
        m_ledBoard->Find(led.name)->transform().SetLocalPosition({0.0f, -100.0f});
    m_ledBoard->transform().SetLocalScale(Scale(1.0f));
    SoundManager::instance().PlayJingle(SoundManager::JingleType::GIRI2_FAILD);
    co_await Seconds(0.4f);
    // Three legs: up into the board, left until the end of the text has been seen, then up and out
    // by 84, the board's height. With the practice text the whole routine takes about 4 seconds,
    // with the other about 5.1.
    const struct {
        Vec3 to;
        float time, rest;
    } way[] = {{{}, 0.5f, 0.75f}, {{shown.end, 0.0f}, shown.time, 1.05f}, {{shown.end, 84.0f}, 0.4f, 0.0f}};
    for (const auto& part : way) {
        co_await MyTween::Move(text.get(), part.to, part.time)->waitForTweenFinish;
        if (part.rest > 0.0f) co_await Seconds(part.rest);
    }
    // An empty board has nothing to say.
    co_await MyTween::Add(m_ledBoard.get(), 0.2f)->Scale({1, 0, 1})->waitForTweenFinish;
    // The tween only flattens the board; this brings it to the same zero scale that ResetScreens
    // leaves.
    m_ledBoard->transform().SetLocalScale({});
}

}  // namespace game::densyado
