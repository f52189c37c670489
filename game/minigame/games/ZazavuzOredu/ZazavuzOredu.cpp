// The scene, the rules, the briefing and the cut. What follows is in Endings.cpp.
#include "game/minigame/games/ZazavuzOredu/ZazavuzOredu.h"
#include "game/core/Chance.h"

#include "engine/draw/Camera.h"
#include "engine/kernel/Phone.h"
#include "engine/physics/FallingBody.h"
#include "engine/widget/UIPanel.h"
#include "game/core/ConstantsLayerName.h"
#include "game/core/Util.h"
#include "game/core/UtilZuzubell.h"
#include "game/minigame/framework/MiniGame.h"
#include "game/minigame/framework/effects/Effect_Smork.h"
#include "game/minigame/framework/toolbox/GameObjectRewinder.h"
#include "game/minigame/games/ZazavuzOredu/Crane.h"
#include "game/minigame/games/ZazavuzOredu/House.h"
#include "game/minigame/games/ZazavuzOredu/Landscape.h"
#include "game/minigame/games/ZazavuzOredu/Lift.h"
#include "game/minigame/games/ZazavuzOredu/Places.h"

namespace game::zazavuzoredu {
namespace {

using enum ResultDialog::Type;
using State = MiniGameBaseTemplete::State;
constexpr MiniGameBaseTemplete::ResultStatus RESULTS[] = {
    {0.0f, 0.0f, 0.0f, State::RESULT_OVER, OVER},
    {0.003f, 1200.0f, 1200.0f, State::RESULT_SUCCESS, CRAZY},
    {0.024f, 1200.0f, 960.00006f, State::RESULT_SUCCESS, CRAZY},
    {0.09f, 799.0f, 500.0f, State::RESULT_SUCCESS, NICE},
    {1.0f, 249.5f, 1.0f, State::RESULT_SUCCESS, CHICKEN},
};
constexpr float RECORD_VAL = 5000.0f;  // tenths of a centimetre

constexpr float LIFT_SPEED_MIN = 0.11f;                     // in parts of the pillar, a second
constexpr float LIFT_UP_TIME = 3.0f, LIFT_UP_RANGE = 0.5f;  // seconds to the ordered length
// A played value is the ordered length less the cut one. Above 0 the pillar is too short, below 0
// too long; this one is ten units of 1000 over.
constexpr float TOO_LONG = -0.01f;                          // of who leaves in his own turn

constexpr std::string_view SIGNAL[] = {"signal_1", "signal_2", "signal_3", "signal_4"};
constexpr float SIGNAL_WIDTH = 150.0f;
constexpr int BURSTS = 10;

// The player in a samurai's helmet.
constexpr CutinFacts CUTIN{.atlas = ATLAS,
                           .at = {150, -120},
                           .angle = 1.5f,
                           .layers = {{.picture = "cutin_samurai_01", .pivot = Pivot::BOTTOM},
                                      {.picture = CutinFacts::FACE, .at = {-112, 305.3f}, .scale = 0.75f},
                                      {.picture = "cutin_samurai_02", .at = {-112, 330}}},
                           .balloon = {.words = "あいわかった。"}};
constexpr MonitorFacts MONITOR{.atlas = ATLAS,
                               .pictures = {"op_pillar_chop01", "op_pillar_chop02"},
                               .text = "注文と同じ長さに\n柱を斬れ！！",
                               .changes = {{0.0f, 0, 0.18f}, {0.37f, 1, 0.0f}}};

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// The scene

void ZazavuzOredu::SetStateInit() {
    _resultStatusList = RESULTS;
    BuildWorld();
    BuildSignal();
    CreateViewers(CUTIN, MONITOR);
    m_recordUnit = ResultDialog::RecordUnit::CM_F1;
    SetPlayData2RecordVal(RECORD_VAL);
}

void ZazavuzOredu::BuildWorld() {
    GameObject& root = *gameObject().Find("UI Root");
    mainCamera = root.Find("Camera")->GetComponent<Camera>();
    mainCamera->gameObject().SetLayer(ConstantsLayerName::L_DEFAULT_ID);
    // Read before the main camera loses all layers but the default one. The second camera takes
    // over the rest, so what it draws stays in place while the main camera travels.
    const uint32_t overlays = mainCamera->Layers();
    mainCamera->SetLayers(UtilZuzubell::CreateCameraMask(ConstantsLayerName::L_DEFAULT_ID));
    mainCamera->SetClear(Camera::Clear::COLOR);
    UtilZuzubell::CreateCamera(GetPanelUI(), 1.0f, "UICamera", overlays & ~mainCamera->Layers());

    m_world = &CreateUIPanel("PanelDefault", &root)->gameObject();
    m_smokeField = &CreateUIPanel("Smoke", &root)->gameObject();
    m_smokeField->GetComponent<UIPanel>()->SetOrder(1);
    CommonSprite* puff = Put(*m_smokeField, "Smork", "smog_01", {}, 0);
    FallingBody* drift = puff->gameObject().AddComponent<FallingBody>();
    drift->drag = 2.0f;
    // Below zero, so the puff drifts slowly upward, and the drag soon takes its first speed.
    drift->gravityScale = -0.03f;
    puff->gameObject().SetActive(false);
    _smork = SmorkManager(*puff->gameObject().AddComponent<Effect_Smork>());

    m_landscape = Landscape::Create(*m_world);
    m_lift = Lift::Create(*m_world);
    m_lift->transform().SetLocalPosition(PLAY_FIELD);
    m_house = House::Create(*m_world);
    m_crane = Crane::Create(*m_world, _smork);
    // Dust comes with each reported hit, noise and vibration only while m_isLoud is set and the
    // piece has a sound. The volume is twice the speed, so 0.3 gives 0.6 and anything from 0.5 up
    // is full.
    const auto hit = [this](Vec3 place, float speed, SeType type) {
        _smork.Generate({.startPos = m_smokeField->transform().ToLocal(place),
                         .parent = m_smokeField,
                         .startScale = 0.5f,
                         .scaleupRate = 0.02f,
                         .alphaRate = 0.02f},
                        true);
        if (!m_isLoud || type == SeType::NONE) return;
        Sound(type, std::min(2.0f * speed, 1.0f));
        DeviceVibration();
    };
    m_house->onHit += Bind(this, hit);
    m_lift->Kept().onHit += Bind(this, hit);
    m_house->onSwingPast += Bind(this, [this] { StartRoutine(CameraShake()); });
    // Comes last, when landscape, lift, house and crane all hang below m_world. The smoke has a
    // panel of its own beside it and is not rewound.
    m_rewinder = m_world->AddComponent<GameObjectRewinder>()->SetupAllChildObject();
    m_rewinder->MakeRestorePoint(true);
}

void ZazavuzOredu::BuildSignal() {
    m_signal = Util::CreateGameObject(GetPanelUI(), "StartSignal");
    for (size_t i = 0; i < std::size(SIGNAL); ++i) {
        // Four characters around the middle: -225, -75, 75 and 225.
        const float x = (static_cast<float>(i) - 1.5f) * SIGNAL_WIDTH;
        m_signalChars.push_back(Put(*m_signal, "Char" + std::to_string(i + 1), SIGNAL[i], {x, 120}, 20));
    }
    m_signal->SetActive(false);
}

void ZazavuzOredu::ResetParam() {
    m_zoom.Stop();
    // The snapshot first, then what differs from turn to turn: the ordered length and the player's
    // head. The other way round, the rewinder would overwrite what the two Reset() calls have set.
    m_rewinder->Restore(true);
    m_house->Reset(TargetRatio());
    m_lift->Reset(CUT_STRAT_RATIO);
    const auto head = PlayerHead();
    m_house->SetPlayer(head);
    m_lift->SetPlayer(head);
    _cutSizeRatio = CUT_STRAT_RATIO;
    m_crane->Place(CRANE_AWAY, CLAMP_WAITING);
    // A camera move still under way would pull it off CAM_START again.
    Util::ClearMyTween(&mainCamera->gameObject());
    mainCamera->transform().SetLocalPosition(CAM_START);
    mainCamera->SetOrthographic(1.0f);
    m_signal->SetActive(false);
    // Off for a single Exec(): OnStep() switches it on right after that.
    _smork.active = false;
    m_isLoud = true;
}

void ZazavuzOredu::OnStep() {
    _smork.Exec();
    _smork.active = true;
    m_landscape->Scroll(mainCamera->transform().LocalPosition().x);
}

void ZazavuzOredu::SetCutSize(float ratio) {
    // Sets the number and the picture together. The clamp lands exactly on CUT_MAX_RATIO, which is
    // why Climb() and Play() can tell by a plain comparison that the lift has reached its end.
    _cutSizeRatio = std::clamp(ratio, CUT_STRAT_RATIO, CUT_MAX_RATIO);
    m_lift->SetRatio(_cutSizeRatio);
}

Routine ZazavuzOredu::CameraTo(Vec3 pos, float time, MyTween::Easing easing) {
    MyTween::Add(&mainCamera->gameObject(), time)->Move(pos, easing);
    co_await Seconds(time);
}

// ---------------------------------------------------------------------------------------------------------
// Values

void ZazavuzOredu::SetShareData() {
    Random& dice = Phone::Current().GameRandom();
    for (size_t i = 0; i < m_userIds.size(); ++i) {
        // One order for each player, and beside it the length that a substitute would cut. With an
        // order of 0.6 and 0.15 drawn, 0.45 is shared, and Climb() gets the 0.15 back by
        // subtracting again.
        const float target = dice.Float(TARGET_LOWER, TARGET_UPPER);
        SharePlayerValues({target, target - DrawSubstitute(0.1f, 0.25f)});
    }
}

float ZazavuzOredu::SetZeroPlayData(float playdata) {
    // Rounded first, then judged, so that the limit is applied to the rounded value. Up to
    // PERFECTCOOL_RATIO too short counts as exact; too long is never forgiven, however little it
    // is.
    const float value = ConvertToFixedDecimal(playdata);
    return value >= 0.0f && value <= PERFECTCOOL_RATIO ? 0.0f : value;
}

// ---------------------------------------------------------------------------------------------------------
// The order

Routine ZazavuzOredu::Briefing() {
    ShowStatusViewer(0.3f);
    SoundManager::instance().PlayBgm(SoundManager::BgmType::MINUT);
    co_await CameraTo(CAM_BRIEFING1, 0.75f, &MyTween::EaseCubicInOut);
    co_await Seconds(0.5f);
    Sound(SeType::MINUT_VS_2);
    co_await m_house->Say("右の柱を\nこの長さで頼む！", BALLOON_POS, 1.0f);
    co_await Seconds(0.15f);
    co_await ShowCutin(false, true);
    co_await CameraTo(CAM_BRIEFING2, 0.5f, &MyTween::EaseCubicInOut);
    co_await m_house->PillerAnimation();
    co_await CameraTo(CAM_PLAY, 0.5f, &MyTween::EaseSineInOut);
    // Only now, with the camera at the raw pillar, may the turn begin.
    ChangeState(State::PLAY);
}

// ---------------------------------------------------------------------------------------------------------
// The cut

Routine ZazavuzOredu::Play() {
    // Who comes back after the cut sees what is left.
    if (!(isSelfReconnected && IsReceivePlayData())) {
        ShowWatching(false);  // it would lie on the samurai
        co_await Seconds(0.5f);
        co_await StartSignal();
        co_await Climb();
    }
    // Whatever the lift showed last, the cut is set from the played value, so it looks the same to
    // all who have that value. An order of 0.6 and a value of 0.012 give 0.588; a value of -0.01
    // gives 0.61.
    SetCutSize(TargetRatio() - PlayedValue());
    // Ends the noise of the lift that Climb() began. It has to come before the slash, or it would
    // silence that as well.
    SoundManager::instance().StopSe();
    HideStatusViewer(0.0f);
    if (_cutSizeRatio < CUT_MAX_RATIO) {
        Sound(SeType::SAMURAI_SLASH);
        Sound(SeType::MINUT_VS_1B);
        co_await m_lift->CutAnimation();
    } else {
        // The lift went up to its end: nothing is cut off, and the line and guide just fade.
        Sound(SeType::GIRI2_CUTIN_GUILLOTIN_HIT_TOP);
        m_lift->GuideFade(0.5f);
    }
    ChangeState(State::RESULT);
}

// Four characters slam down one by one, while steam blows from the lift's foot.
Routine ZazavuzOredu::StartSignal() {
    m_signal->SetActive(true);
    for (const Ref<CommonSprite>& character : m_signalChars) character->SetAlpha(0.0f);
    for (int i = 0; i < BURSTS; ++i) {
        // Bursts 0, 2, 4 and 6 each bring a character, that is one every 0.2 seconds. The last
        // bursts blow steam alone.
        if (i % 2 == 0 && i / 2 < static_cast<int>(m_signalChars.size())) {
            CommonSprite& character = *m_signalChars[static_cast<size_t>(i / 2)];
            character.transform().SetLocalScale(Scale(3.0f));
            MyTween::Add(&character.gameObject(), 0.15f)
                ->Scale({1, 1, 1}, &MyTween::EaseCubicIn)
                ->FadeUIWidget(1.0f);
            Sound(SeType::MINUT_WATCH);
        }
        Random& dice = Chance();
        // Two puffs a burst, mirrored to the left and right of the lift's foot.
        for (float side : {-1.0f, 1.0f})
            _smork.Generate({.startPos = PLAY_FIELD + LIFT_FOOT + Vec3(side * 60.0f, 0),
                             .startAccel = {side * dice.Float(1.1f, 1.5f), -dice.Float(0.1f, 0.3f)},
                             .parent = m_smokeField,
                             .startScale = 0.25f,
                             .scaleupRate = 0.025f,
                             .alphaRate = 0.025f});
        co_await Seconds(0.1f);
    }
    Sound(SeType::SAMURAI_MAIRU);
    StartRoutine(m_lift->StartAnime(CUT_STRAT_RATIO));
    // StartAnime() runs beside this and sets the lift's ratio itself. It has to be through before
    // Climb() does the same; its 17 frames take less than 0.3 seconds at 60 a second.
    co_await Seconds(0.6f);
    m_signal->SetActive(false);
}

// Everybody's lift rises at a speed of its own; those of the onlookers go on until they are where his was.
Routine ZazavuzOredu::Climb() {
    const float target = TargetRatio(), range = target - CUT_STRAT_RATIO;
    const float time = LIFT_UP_TIME + Chance().Float(-LIFT_UP_RANGE, LIFT_UP_RANGE);
    // The ordered length is reached after 2.5 to 3.5 seconds, but short ways go no slower than the
    // minimum: 0.3 in 3 seconds would be 0.1, so it rises at 0.11 and is there after 2.7.
    const float speed = std::max(range / time, LIFT_SPEED_MIN);
    const float substitute =
        SubstitutePlay(target - ActivePlayerValue(1, CUT_STRAT_RATIO, TARGET_UPPER), TOO_LONG);
    Sound(SeType::SAMURAI_LIFTUP);
    const double start = Time::Game();
    while (true) {
        // Reaching the end counts as a cut, so the loop cannot wait forever for a finger.
        const bool hasCut = isTouchDown() || _cutSizeRatio >= CUT_MAX_RATIO;
        float value = target - _cutSizeRatio;
        // As long as he has not cut, being past the order is not yet a result: with the lift at
        // 0.62 and an order of 0.6, IsPlayOver() is given 0 and not -0.02.
        if (MeasuresHere() && !hasCut && !debSetResultControllType()) value = std::max(value, 0.0f);
        // Nobody waits for his cut while there is a lift to be seen. Once it stands: what was sent is
        // rounded, and may lie just beyond its end.
        if (!MeasuresHere() && _cutSizeRatio >= CUT_MAX_RATIO) {
            // Lower than any value a lift can reach, since even at its end that is the order less
            // CUT_MAX_RATIO, and the order is above 0.
            value = -CUT_MAX_RATIO;
        } else if (!MeasuresHere() && !IsReceivePlayData()) {
            // Nothing has come from the player yet, so an onlooker's lift may pass the order
            // without that counting as too long.
            value = std::max(value, 0.0f);
        }
        if (IsPlayOver(hasCut, value, substitute)) break;
        co_await NextFrame();
        // Reckoned from the start and not added up frame by frame, so a slow frame does not change
        // the speed.
        SetCutSize(CUT_STRAT_RATIO + speed * static_cast<float>(Time::Game() - start));
        m_lift->Quake();
    }
}

// Gives a place to touch once the lift is about to reach the order, and nothing in another scene,
// outside PLAY or where the turn is not measured. With 0.012 it answers from 0.012 below the order
// to 0.008 above it; at a speed of 0.11 that is some 0.18 seconds, enough for several frames.
std::optional<Vec2> ZazavuzOredu::Finger(float before) {
    const auto* game = GetSceneController<ZazavuzOredu>();
    if (!game || game->m_state() != State::PLAY || !game->MeasuresHere()) return {};
    const float left = game->TargetRatio() - game->_cutSizeRatio;
    // The first condition waits until the climb is well under way, so that no touch falls at its
    // very start.
    if (game->_cutSizeRatio <= CUT_STRAT_RATIO + 0.011f || left > before || left < before - 0.02f) return {};
    return Vec2{375.0f, 667.0f};
}

}  // namespace game::zazavuzoredu

namespace game {

// The game's entry: how its scene is made, and when Finger() would touch. A const at namespace
// level is visible only in its own source file unless it is extern, and constinit has it ready
// before any code runs that might ask for it.
extern constinit const MiniGame ZazavuzOreduGame{{"ZazavuzOredu", MakeMiniGame<zazavuzoredu::ZazavuzOredu>},
                                                 {},
                                                 [] { return zazavuzoredu::ZazavuzOredu::Finger(0.012f); }};

}  // namespace game
