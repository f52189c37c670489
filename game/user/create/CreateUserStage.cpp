// The stage of the first run: how it is built, and how it moves with the music.
#include <algorithm>
#include <cmath>
#include <optional>

#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Constants.h"
#include "game/core/ConstantsLayerName.h"
#include "game/core/UtilZuzubell.h"
#include "game/effect/RadialBluarOnRenderImage.h"
#include "game/net/ConnectWebRequestObject.h"
#include "game/net/dialogs/ConnectErrorDialog.h"
#include "game/scene/CommonSceneBg2.h"
#include "game/scene/SceneObjects.h"
#include "game/scene/ScreenWipeEffect.h"
#include "game/sound/SoundManager.h"
#include "game/ui/Kigurumi.h"
#include "game/ui/MenuCharaDeskObject.h"
#include "game/ui/UIScreenTapObject.h"
#include "game/user/create/CreateUserController.h"
#include "game/user/create/CreateUserLightObject.h"
#include "game/user/create/CreateUserMicObject.h"
#include "game/user/create/CreateUserMonitorObject.h"
#include "game/user/create/TermsOfServiceDialog.h"

namespace game {
namespace {

using Anime = BaseCommonDialog::ViewAnimeType;
using LightTrigger = CreateUserLightObject::AnimeTrigger;
using SpeakerTrigger = MenuMonitorObject::AnimeTrigger;
using BluarType = CreateUserController::BluarType;

// Shared by the default panel, the background and PanelOnDesk, so positions on all three are
// counted from the same point, 500 below the middle.
constexpr Vec3 POS_PANEL_POS{0, -500};
constexpr float KIGURUMI_SCALE = 0.7f;
constexpr Color SP_TRUSS_PAILLER_COLOR{0.8274511f, 0.8980393f, 0.9019608f, 1.0f};
constexpr Color SPR_DARK_COLOR{0.196f, 0.098f, 0.5f, 0.5f};
// Dark at 502 lies over the truss panel at 500; the fukidashi starts at 503 and stays bright. The
// system panel at 1000 leaves room for all of them.
constexpr Order ORDER_ON_DESK = 500, ORDER_DARK = 502, ORDER_SYSTEM = 1000;

// The bag is on the guest, or beside the picture; it flies in a bow. On the sofa.
constexpr Vec3 SP_BAG_POS{40, 5}, SP_BAG_OUT_POS{-300, 260}, SP_BAG_BEZIER_POS{55, 260};

// What happens at the places of the music's timing list. At the fourth the lights black out.
struct Beat {
    // Place in the timing list, counted from 0. The stage blur goes to the main camera, the space
    // blur to the background camera; an empty field leaves its part alone.
    std::size_t index;
    std::optional<LightTrigger> lights, moreLights;
    std::optional<SpeakerTrigger> speakers;
    std::optional<BluarType> blurStage, blurSpace;
};
constexpr std::size_t BLACKOUT = 3;
// Places of the timing list that have no row here still pass, only without any effect.
constexpr Beat BEATS[] = {
    {1, LightTrigger::LIGHT_SWITCH_1, {}, SpeakerTrigger::SPEAKER_ROTATION_3, {}, {}},
    {BLACKOUT, {}, {}, SpeakerTrigger::SPEAKER_ROTATION_2, BluarType::STR_1, {}},
    {5, LightTrigger::LIGHT_SWITCH_1, {}, SpeakerTrigger::SPEAKER_ROTATION_3, {}, {}},
    {9, LightTrigger::LIGHT_SWITCH_1, {}, SpeakerTrigger::SPEAKER_ROTATION_3, {}, {}},
    {11,
     LightTrigger::TRANS_ROTATION,
     LightTrigger::LIGHT_SWITCH_2,
     SpeakerTrigger::SPEAKER_ROTATION_2,
     BluarType::STR_1,
     {}},
    {13, LightTrigger::LIGHT_SWITCH_1, {}, SpeakerTrigger::SPEAKER_ROTATION_3, {}, BluarType::STR_3},
};

// The strength at the top, the wait before the rise, and how long the top is held before it falls
// back; times in seconds.
struct Bluar {
    float peak, delay, hold;
};
// Picked by the numeric value of BluarType, so the rows must keep the order of that enum.
constexpr Bluar BLUARS[] = {{0.05f, 0.0f, 0.05f}, {0.07f, 0.0f, 0.07f}, {0.12f, 0.025f, 0.75f}};
constexpr float BLUAR_RISE_TIME = 0.15f;

}  // namespace

// Splits the picture between two cameras so that each can be blurred by itself. CameraBg clears
// the colour and draws only the background layer; the main camera clears depth alone, which keeps
// the background visible behind the stage.
void CreateUserController::MakeScene(GameObject& sceneRoot) {
    GameObject* root = MakeUIRoot(sceneRoot);
    constexpr uint32_t SPACE = UtilZuzubell::CreateCameraMask(ConstantsLayerName::L_UIBG_ID);
    Camera* camera = root->Find("Camera")->GetComponent<Camera>();
    camera->SetClear(Camera::Clear::DEPTH);
    // Without this the main camera would draw the background layer a second time, and the stage
    // blur would catch it too.
    camera->SetLayers(camera->Layers() & ~SPACE);
    Camera* cameraBg = UtilZuzubell::CreateCamera(root, -1.0f, "CameraBg", SPACE);
    cameraBg->SetClear(Camera::Clear::COLOR);
    // The cameras are handed over only after the component exists, which is why StartInit lets a
    // frame pass before it touches them.
    auto* controller = sceneRoot.AddComponent<CreateUserController>();
    controller->m_cam = camera;
    controller->m_camBg = cameraBg;
}

// Builds everything behind a fully opaque fade, then uncovers it. The depth and sorting calls
// reach into objects of both InitStage and InitDialogs, so they must follow the two.
Routine CreateUserController::StartInit() {
    SetFadeAlpha(1.0f);
    co_await NextFrame();  // the cameras are known
    InitStage();
    InitDialogs();
    SetDepth(0);
    SetSortingOrder();
    ScreenWipeEffect* wipe = ScreenWipeEffect::instance();
    // Runs on the wipe itself and isn't awaited; this routine goes on after its own 0.1 s.
    wipe->StartRoutine(wipe->Hide());
    co_await Seconds(0.1f);

    SoundManager::instance().PlayBgm(SoundManager::BgmType::MENU, 0.0f, 1.0f, true);
    for (const auto& light : {m_objLightL, m_objLightC, m_objLightR}) light->StartAnime();
    m_objMic->StartAnime();
    m_monitor->StartAnime();
    // From here on OnFrame follows the music. It uses the lights, the monitor and the dialogs
    // without checking them, so the flag may not be set before they are built.
    m_flgBgmAnimation = true;
    Fade(0.0f, Constants::FADE_SCENE_TIME);
    co_await Seconds(Constants::FADE_SCENE_TIME);
    // Only after the fade has run its full time, so that the first state doesn't begin behind a
    // half-dark screen.
    ChangeState(*m_initEndState);
}

// Sets up the picture from back to front: background, truss with lights, hosts, monitor and the
// darkening sprite. The drawing order is not decided here but in SetDepth and SetSortingOrder.
void CreateUserController::InitStage() {
    // StartBluar fetches this component from the camera it is given, so both cameras need one
    // before the first beat.
    m_cam->gameObject().AddComponent<RadialBluarOnRenderImage>();
    m_camBg->gameObject().AddComponent<RadialBluarOnRenderImage>();
    UIPanel* panelDefault = GetUIPanel();
    panelDefault->transform().SetLocalPosition(POS_PANEL_POS);

    UIPanel* panelBg = CreateUIPanel("PanelBg");
    m_bg = Util::CreateObject<CommonSceneBg2>(&panelBg->gameObject(), "Bg");
    m_bg->Init(POS_PANEL_POS);
    m_bg->StartAnime();
    // Moves the background to the layer that MakeScene took from the main camera; on any other
    // layer CameraBg would not draw it.
    Util::SetLayer(&panelBg->gameObject(), ConstantsLayerName::L_UIBG_ID);

    InitTruss();
    InitHosts();
    m_monitor = Util::CreateObject<CreateUserMonitorObject>(&panelDefault->gameObject(), "Monitor");
    m_monitor->Init();
    m_monitor->transform().SetLocalPosition({0, 560});

    // Hangs beside the default panel, not in it, and so isn't shifted down by POS_PANEL_POS.
    m_sprDark = Util::CreateObject<SpriteRenderer>(panelDefault->gameObject().Parent(), "Dark");
    const auto solid =
        Sprite::FromAtlas(LoadResSpriteAtlas("Textures/Sprites/UI/", "CommonUI"), "common_solid");
    m_sprDark->SetSprite(solid);
    // Multiplying darkens what lies beneath instead of covering it. Together with the mask setting
    // below, the places masked by the lights stay bright.
    m_sprDark->SetMaterial(Material::Create("Mobile/Particles/Multiply"));
    m_sprDark->SetColor(SPR_DARK_COLOR);
    m_sprDark->SetMaskInteraction(MaskInteraction::VISIBLE_OUTSIDE);
    m_sprDark->gameObject().SetLayer(ConstantsLayerName::L_UI_ID);
    // The scale counts whole sprites. With a view 750 wide and a sprite of 16, 750 / 16 gives 46,
    // plus 20 makes 66, or 1056 across; the floor alone would fall short of the edge.
    m_sprDark->transform().SetLocalScale({std::floor(static_cast<float>(ViewWidth()) / solid->size.x) + 20,
                                          std::floor(static_cast<float>(ViewHeight()) / solid->size.y) + 20,
                                          1.0f});
}

// The pillars and the lights are children of the truss, so their positions are relative to it and
// they move along with it.
void CreateUserController::InitTruss() {
    UIPanel* panel = CreateUIPanel("PanelOnDesk");
    panel->gameObject().SetLayer(ConstantsLayerName::L_UI_ID);
    panel->transform().SetLocalPosition(POS_PANEL_POS);

    m_spTruss = CommonSprite::Create(panel->gameObject(), "CreateUser", "truss", {0, 1060});
    const int32_t tile = m_spTruss->width();
    m_spTruss->SetSpriteType(UIBasicSprite::Type::TILED);
    // The number of tiles is made odd, which keeps the pattern even on both sides of the middle.
    // With a view of 750 and a tile of 200: 3 + 1 = 4, and 4 | 1 = 5 tiles, 1000 wide.
    m_spTruss->SetImageSize(((ViewWidth() / tile + 1) | 1) * tile, m_spTruss->height());

    // Always an even number: 750 gives 3 columns and 4 pillars, 800 gives 4 columns and 6 pillars.
    const int32_t columns = ViewWidth() / 200, pillars = columns + (columns % 2 != 0 ? 1 : 2);
    for (int32_t i = 0; i < pillars; ++i) {
        CommonSprite* pillar = CommonSprite::CreatePlate(m_spTruss->gameObject(), "AtlasMenuMain",
                                                         "common_solid", 16, AddedHeight() / 2 + 80);
        pillar->SetColor(SP_TRUSS_PAILLER_COLOR);
        // The foot stays at 58 and the added height of tall screens goes upwards.
        pillar->SetPivot(Pivot::BOTTOM);
        // Four pillars stand at -300, -100, 100 and 300. Being even in number they leave the
        // middle free, where the centre light hangs.
        pillar->transform().SetLocalPosition({static_cast<float>(100 - pillars * 100 + 200 * i), 58});
        m_spTrussPillars.push_back(pillar);
    }

    using PosType = CreateUserLightObject::PosType;
    // Keeps the outer lights at the same distance from the edge: 280 at a width of 750, 380 at
    // 950, both 95 inside.
    const float side = static_cast<float>((ViewWidth() - 750) / 2 + 280);
    auto createLight = [&](std::string name, PosType type, float x, float angle) {
        auto* light = Util::CreateObject<CreateUserLightObject>(&m_spTruss->gameObject(), std::move(name));
        light->Init(type);
        light->transform().SetLocalPosition({x, -48});
        light->transform().SetLocalAngles({0, 0, angle});
        Util::SetLayer(&light->gameObject(), ConstantsLayerName::L_UI_ID);
        return light;
    };
    m_objLightL = createLight("Light L", PosType::LEFT, -side, 10);
    m_objLightC = createLight("Light C", PosType::CENTER, 0, 0);
    m_objLightR = createLight("Light R", PosType::RIGHT, side, -10);
    // Mirrored, so that the right light is the reflection of the left one; the angles are opposite
    // for the same reason.
    m_objLightR->transform().SetLocalScale({-1, 1, 1});
}

// Places the hosts' desk, and on its character panel the microphone, the sofa and the space
// picture. The guest and the bag are children of the sofa.
void CreateUserController::InitHosts() {
    m_objCharaDesk =
        Util::CreateObject<MenuCharaDeskObject>(&GetUIPanel()->gameObject(), "MenuCharaDeskObject");
    m_objCharaDesk->Init(MenuCharaDeskObject::PosType::RIGHT);
    Util::SetLayer(&m_objCharaDesk->gameObject(), ConstantsLayerName::L_UI_ID);
    m_objCharaDesk->SetMessagePos({0, -60});
    m_objCharaDesk->SetMessageSize(750, 200);
    m_objCharaDesk->SetHitEnable(false);  // taps anywhere lead on
    m_objCharaDesk->Show();

    GameObject& panel = m_objCharaDesk->GetOnCharacterPanel()->gameObject();
    m_objMic = Util::CreateObject<CreateUserMicObject>(&panel, "Mic");
    m_objMic->Init();
    // 15 inside the left edge at any width: -360 when the view is 750 wide.
    m_objMic->transform().SetLocalPosition({static_cast<float>(-(ViewWidth() / 2 - 15)), 360});
    m_spChair = CommonSprite::Create(panel, "AtlasMenuMain", "menu_sofa");
    // Lets the sofa stick out 70 past the left edge whatever the width. A sofa of 300 in a view of
    // 750 is centred at -295 and begins at -445, with the edge at -375.
    m_spChair->transform().SetLocalPosition(
        {static_cast<float>(-((ViewWidth() - m_spChair->width()) / 2 + 70)), -48});
    m_spSpace = CommonSprite::Create(panel, "AtlasMenuMain", "menu_galaxy", {0, -450});

    m_kigurumi = Kigurumi::CreateObject(&m_spChair->gameObject());
    // There may be no guest figure; SetSortingOrder makes the same check. When there is one, it
    // stays hidden for now.
    if (m_kigurumi) {
        m_kigurumi->Init();
        m_kigurumi->transform().SetLocalPosition({40, 120});
        m_kigurumi->transform().SetLocalScale({KIGURUMI_SCALE, KIGURUMI_SCALE, KIGURUMI_SCALE});
        m_kigurumi->gameObject().SetActive(false);
    }
    m_sprBag = Util::CreateObject<SpriteRenderer>(&m_spChair->gameObject(), "Bag");
    m_sprBag->SetSprite(LoadResSprite("Textures/Sprites/UI/", "zutabukuro", "zutabukuro"));
    // Waits outside at the left until ShowBag fetches it.
    m_sprBag->transform().SetLocalPosition(SP_BAG_OUT_POS);
    Util::SetLayer(&m_spChair->gameObject(), ConstantsLayerName::L_UI_ID);
}

// Creates what lies above the stage, on a panel of its own. Agreeing to the terms and tapping the
// screen both clear the same m_flgWait, so only one of them can be waited for at a time.
void CreateUserController::InitDialogs() {
    UIPanel* panel = CreateUIPanel(Constants::PANEL_NAME_SYSTEM);
    panel->SetOrder(ORDER_SYSTEM);
    GameObject* parent = &panel->gameObject();
    parent->SetLayer(ConstantsLayerName::L_UI_ID);

    m_dialogs = SceneDialogs::Create(*panel);

    m_dialogQuestion = Util::CreateObject<CreateUserQuestionDialog>(parent, "QuestionDialog");
    m_dialogQuestion->Init(ORDER_SYSTEM + 1, Bind(this, &CreateUserController::OnSkipQuestionDialog));
    m_dialogQuestion->SetPos({0, 315});
    m_dialogQuestion->gameObject().SetActive(false);

    m_dialogTermsOfService = Util::CreateObject<TermsOfServiceDialog>(parent, "TermsOfServiceDialog", false);
    m_dialogTermsOfService->Init(Bind(this, [this] {
        m_dialogs->Dim(0.0f, 0.1f);
        m_dialogTermsOfService->Hide(0.3f, Anime::RIGHT_IN_OUT_EASE_BACK);
        m_flgWait = false;
    }));

    m_objScreenTap = UIScreenTapObject::CreateObject(parent, false);
    m_objScreenTap->Init(Bind(this, [this] { m_flgWait = false; }), ViewWidth(), ViewHeight());

    m_dialogError = Util::CreateObject<ConnectErrorDialog>(parent, "Dialog ConnectError", false);
    m_dialogError->Init();
    // The connector gets a plain pointer, so the dialog has to be created first.
    m_dialogs->m_connector->SetConnectErrorDialog(m_dialogError.get());
}

// Each call takes the next free depth and returns the one after its own, so the order of these
// lines is the order from back to front. A new object belongs at the line where it should lie.
Order CreateUserController::SetDepth(Order depth) {
    depth = SetDepths(depth, m_bg, m_monitor);
    depth = m_objCharaDesk->SetDepthDesk(depth);
    depth = SetDepths(depth, m_spSpace, m_spTrussPillars, m_objMic, m_spChair);
    depth = m_objCharaDesk->SetDepthFukidashi(depth);
    depth = m_spTruss->SetDepth(depth);
    // Two rounds, not one: the second parts of all three lights come after the first parts of all
    // three, so no light covers its neighbour's.
    for (const auto& light : {m_objLightL, m_objLightC, m_objLightR}) depth = light->SetDepthSp(depth);
    for (const auto& light : {m_objLightL, m_objLightC, m_objLightR}) depth = light->SetDepthAddSp(depth);
    return SetDepths(depth, m_objScreenTap, m_dialogs, m_dialogQuestion, m_dialogTermsOfService,
                     m_dialogError);
}

// Orders whole panels and renderers, where SetDepth orders widgets. The monitor, the character,
// the things on its panel, the guest and the bag follow each other, each starting where the one
// before ended.
void CreateUserController::SetSortingOrder() {
    const Order first = GetUIPanel()->SortingOrder();
    auto place = [this](std::string_view panel, Order order) { GetUIPanel(panel)->SetOrder(order); };
    place("PanelBg", first - 10);
    Order order = m_monitor->SetSortingOrder(first + 1);
    order = m_objCharaDesk->SetSortingOrderCharacter(order);
    order = m_objCharaDesk->SetSortingOrderOnCharacter(order);
    if (m_kigurumi) order = m_kigurumi->SetBaseSortingOrder(order);
    m_sprBag->SetSortingOrder(order);

    place("PanelOnDesk", ORDER_ON_DESK);
    m_sprDark->SetSortingOrder(ORDER_DARK);
    const Order front = m_objCharaDesk->SetSortingOrderFukidashi(ORDER_DARK + 1);
    // The range runs from 501, just below Dark, up to the order returned by the fukidashi. It has
    // to enclose 502, or the lights would cut no holes into the darkness.
    for (const auto& light : {m_objLightL, m_objLightC, m_objLightR})
        light->SetMaskRange(ORDER_DARK - 1, front);
    // The inner call comes first: the question dialog begins at 1001 and the other dialogs are
    // placed after it.
    m_dialogs->SetSortingOrder(m_dialogQuestion->SetSortingOrder(ORDER_SYSTEM + 1));
}

// --- With the music ---

void CreateUserController::OnFrame() {
    if (m_flgBgmAnimation) UpdateBgmAnimation();
}

// Handles at most one place of the timing list a frame. m_indexBgmAnimation is the place being
// waited for; after a delay the missed ones are caught up one by one in the following frames.
void CreateUserController::UpdateBgmAnimation() {
    constexpr auto& TIMING = Constants::SOUND_BGM_AMINATION_TIMING_MENU_2;
    const float time = SoundManager::instance().GetTimeRateBgm(false);
    if (time <= 0.0f) return;
    const std::size_t i = m_indexBgmAnimation;
    // The last place could be missed if the music starts over between two frames. Say the last two
    // are 0.90 and 0.97: a rate of 0.02 is below 0.90, so the music has wrapped and the last place
    // is played now.
    const bool isLast = i == TIMING.size() - 1;
    // After the last one the music may have started over already.
    if (time < TIMING[i] && !(isLast && time < TIMING[i - 1])) return;
    // Moves on before the table is searched, since a place without a row must be counted as well.
    m_indexBgmAnimation = (i + 1) % TIMING.size();
    const Beat* beat = std::ranges::find(BEATS, i, &Beat::index);
    if (beat == std::end(BEATS)) return;

    if (beat->blurSpace) StartBluar(*m_camBg, *beat->blurSpace);
    // The stage stays sharp while there is text to read; the blur of the space behind goes on.
    const bool isReading = m_dialogTermsOfService->showFlg || m_dialogQuestion->showFlg;
    if (beat->blurStage && !isReading) StartBluar(*m_cam, *beat->blurStage);
    // The three get different times, so the blackout doesn't hit them all alike.
    if (i == BLACKOUT) {
        StartRoutine(m_objLightL->StartAnimeLightOffOn(0.2f));
        StartRoutine(m_objLightC->StartAnimeLightOffOn(0.3f));
        StartRoutine(m_objLightR->StartAnimeLightOffOn(0.4f));
    }
    // The second trigger is sent after the first has gone to all three lights; at place 11 that is
    // TRANS_ROTATION, then LIGHT_SWITCH_2.
    for (const auto& trigger : {beat->lights, beat->moreLights})
        for (const auto& light : {m_objLightL, m_objLightC, m_objLightR})
            if (trigger) light->SetAnimeTrigger(*trigger);
    if (beat->speakers) m_monitor->SetAnimeTrigger(*beat->speakers);
}

// Raises the strength from 0 to the peak, holds it and lets it return. The row {0.12, 0.025, 0.75}
// waits 0.025 s, rises to 0.12 in 0.15 s and holds for 0.75 s.
void CreateUserController::StartBluar(Camera& camera, BluarType type) {
    const Bluar& bluar = BLUARS[static_cast<std::size_t>(type)];
    camera.GetComponent<RadialBluarOnRenderImage>()
        ->GetTweenStrength(0.0f, bluar.peak, BLUAR_RISE_TIME, bluar.delay, &MyTween::EaseExpoIn,
                           MyTween::Loop::PING_PONG_ONCE)
        ->SetPingPongDelay(bluar.hold);
}

// --- The guest's bag ---

Routine CreateUserController::ShowBag() {
    GameObject* bag = &m_sprBag->gameObject();
    MyTween* tween = MyTween::Add(bag, 0.2f);
    tween->MoveBezier(SP_BAG_POS, SP_BAG_BEZIER_POS, &MyTween::EaseLiner);
    tween->Rotate({0, 0, -20}, &MyTween::EaseExpoOut);
    // The swing starts from the angle the flight leaves behind, so it has to wait. That angle,
    // -20, reads as 340: going to 370 is 30 degrees forwards, while a target of 10 would turn the
    // bag back by 330.
    co_await tween->waitForTweenFinish;
    // Angles read back as 0 to 360, so this is a swing from -20 to 10.
    MyTween::Add(&m_sprBag->gameObject(), 0.2f, 0.0f, MyTween::Loop::PING_PONG_LOOP)
        ->Rotate({0, 0, 370}, &MyTween::EaseSineInOut);
}

// Goes back over the same control point, so the way out is the same bow as the way in, only
// slower.
void CreateUserController::HideBag() {
    MyTween::Add(&m_sprBag->gameObject(), 0.5f)
        ->MoveBezier(SP_BAG_OUT_POS, SP_BAG_BEZIER_POS, &MyTween::EaseLiner);
}

}  // namespace game
