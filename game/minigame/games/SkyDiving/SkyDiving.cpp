// The scene, the briefing, the jump and the fall. What follows is in Endings.cpp.
#include "game/minigame/games/SkyDiving/SkyDiving.h"

#include "engine/draw/Camera.h"
#include "engine/kernel/Phone.h"
#include "engine/widget/UIPanel.h"
#include "game/core/Util.h"
#include "game/minigame/framework/MiniGame.h"
#include "game/minigame/framework/effects/ConcentrationLineObject.h"
#include "game/minigame/framework/toolbox/Figures.h"
#include "game/minigame/games/SkyDiving/Names.h"

namespace game::skydiving {
namespace {

constexpr float BASE_TIME = 10.0f, LONGEST_TIME = 11.0f;
constexpr float ISLAND_MAX_SCALE_LOWER = 2.2f, ISLAND_MAX_SCALE_UPPER = 3.5f;
constexpr float ISLAND_ROTATION_LOWER = 90.0f, ISLAND_ROTATION_UPPER = 10.0f;
constexpr float CORD_PULL_TIME = 1.8f;  // the island grows on while he pulls
constexpr float CAT_SHOW_TIME = 1.0f, CAT_TWEEN_DURATION = 5.0f;
// 1 + 5 = 6 seconds into the fall, when the cat's flight ends. Progress is 0 here and 1 at
// borderTime, so ShowFall and StartGame must count from the same value.
constexpr float OPENING_TIME = CAT_SHOW_TIME + CAT_TWEEN_DURATION;  // of the cord's handle
constexpr float ZERO_RECORD = 0.992f;                               // from here on nothing is left
constexpr float BASE_FOV = 45.0f;

constexpr std::string_view FUKIDASHI_SENTENCE[] = {
    "[000000]いいか新兵!\nこれより敵地に\n潜入する![-]",
    "[000000]敵に見つからない\nギリギリで\nパラシュートを開け![-]",
    "[D41A1A]赤のドクロ[-][000000]に入らない\nギリギリのところだ!\nいいな![-]",
    "[000000]よし新兵!\n幸運を祈る![-]",
};
std::string Line(size_t number) { return std::string(FUKIDASHI_SENTENCE[number]); }

// A recruit who salutes.
constexpr CutinFacts CUTIN{.atlas = ATLAS,
                           .at = {-30, -120},
                           .angle = 1.5f,
                           .layers = {{.picture = "tyousensya", .pivot = Pivot::BOTTOM},
                                      {.picture = CutinFacts::FACE, .at = {70, 271}},
                                      {.picture = "tyousensya_met", .at = {73, 361}},
                                      {.picture = "tyousensya_arm", .at = {-150, 130}}},
                           .balloon = {.words = "サー!\nイエッサー!", .wordsSize = 46}};
constexpr MonitorFacts MONITOR{.atlas = ATLAS,
                               .pictures = {"op_parachute_01", "op_parachute_02"},
                               .text = "赤いドクロ手前\nギリギリでタップしろ！"};

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// The scene

void SkyDivingController::SetStateInit() {
    m_leavingIsOver = true;  // he pulls no cord
    ResetScene();
}

void SkyDivingController::InitObj() {
    m_sky = Util::CreateObject<Sky>(&panelMain->gameObject(), "PanelDiving");
    mainCamera->gameObject().SetParent(&m_sky->gameObject(), Keep::LOCAL);
    m_sky->Build(*mainCamera, CalFieldOfView(BASE_FOV), screenSize());
    // Far beside it, so that no camera sees both.
    m_landing = Util::CreateObject<Landing>(&panelMain->gameObject(), "PanelDirection");
    m_landing->transform().SetLocalPosition({8000, 0});
    m_landing->Build(static_cast<float>(DEFAULT_CAMERA_DEPTH), mainCamera->Layers(),
                     screenPos(ScrPos::TopLeft), screenPos(ScrPos::BottomRight));
    m_landing->onTouchdown = Bind(this, [this] { Vibration(); });
}

void SkyDivingController::InitUI() {
    m_arms = AddPanel(panelUI->gameObject(), "PanelArms", 2)->gameObject().AddComponent<Arms>();
    m_arms->Build(screenPos(ScrPos::BottomLeft), screenPos(ScrPos::BottomRight), screenPos(ScrPos::Top));
    concentrationLine = ConcentrationLineObject::CreateObject(
        &panelUI->gameObject(), ConcentrationLineObject::DEFAULT_CAM_SIZE, false);
    concentrationLine->SetSimulationSpeed(3.0f);
    concentrationLine->SetSortingOrder(1);
    FinishUI(CUTIN, MONITOR);
    m_resultDialog->evalThreshold = {THRESHOLD_COOL_PERFECT, THRESHOLD_COOL, THRESHOLD_GOOD, 0.0f};
    m_resultDialog->SetMaxRecord(MAX_RECORD);
    m_resultDialog->SetUnit(CommonMinigResultY::ValueType::METER);
}

void SkyDivingController::ResetParam() { ResetScene(); }

// Makes the sky the active picture again and puts the landing away. It touches what InitObj and
// InitUI create, so both must have run before.
void SkyDivingController::ResetScene() {
    _playSeCloth.Stop();
    sw.Reset();
    // 0 means that the handle is not free yet: taps only tug, Finger gives nothing and ShowFall
    // still flies the cat.
    m_opened = 0.0f;
    m_isFalling = false;
    mainCamera->gameObject().SetActive(true);
    m_landing->CameraObject().SetActive(false);
    m_landing->Reset();
    m_landing->SetDiver(PlayerHead());
    m_landing->gameObject().SetActive(false);
    m_sky->gameObject().SetActive(true);
    m_sky->Reset();
    m_arms->gameObject().SetActive(true);
    // Brief, which calls ShowLeft, runs only on the first play; the flag tells the arms whether
    // that will happen.
    m_arms->Reset(!isFirstPlay());
    concentrationLine->gameObject().SetActive(false);
}

// ---------------------------------------------------------------------------------------------------------
// Shared values

void SkyDivingController::SetShareData() {
    // Draws four values for each player. Their order matters to the readers: StartGame takes 0 as
    // the time to the skull, ShowMoment takes 1 and 2 as the island's size and angle, GetShareData
    // takes 3.
    Random& dice = Phone::Current().GameRandom();
    for (size_t i = 0; i < m_userIds.size(); ++i) {
        const float time = BASE_TIME + dice.Float();
        const float scale = dice.Float(ISLAND_MAX_SCALE_LOWER, ISLAND_MAX_SCALE_UPPER);
        const float rotation = dice.Float(ISLAND_ROTATION_LOWER, ISLAND_ROTATION_UPPER);
        SharePlayerValues(
            {time, scale, rotation, DrawSubstitute(DISCONNECT_THRESHOLD_LOWER, DISCONNECT_THRESHOLD_UPPER)});
    }
}

void SkyDivingController::GetShareData() {
    disconnectProg = PlayerValues(3, DISCONNECT_THRESHOLD_LOWER, DISCONNECT_THRESHOLD_UPPER);
}

// ---------------------------------------------------------------------------------------------------------
// The set-up of a turn

Routine SkyDivingController::StartSetAnime() {
    // Only the first play gets the full briefing; later turns hear just the rule about the skull.
    // The state changes last, so the game is not entered before the jump has ended.
    co_await OpenTurn(SoundManager::BgmType::PPAP);
    if (isFirstPlay()) {
        co_await Brief();
        co_await ShowPlayerCutin(true);
        co_await m_sky->Say(Line(3), 1.2f, true);
    } else {
        co_await Seconds(0.4f);
        co_await ShowPlayerCutin(true);
        co_await Seconds(0.2f);
        co_await m_sky->Say(Line(2), 1.8f, true);
    }
    co_await Seconds(0.1f);
    co_await Jump();
    ChangeState(State::START_GAME);
}

// Each line is said with close = false, so the balloon stays between them and has to be closed by
// CloseTalk. The skull rule still stands while the left arm comes in and for 2.1 seconds after.
Routine SkyDivingController::Brief() {
    co_await Seconds(0.5f);
    co_await m_sky->Say(Line(0), 1.3f, false);
    co_await m_sky->Say(Line(1), 1.7f, false);
    co_await m_sky->Say(Line(2), 1.0f, false);
    m_arms->ShowLeft(0.3f);
    co_await Seconds(2.1f);
    co_await m_sky->CloseTalk();
    co_await Seconds(0.1f);
}

Routine SkyDivingController::Jump() {
    co_await m_sky->IntroJumpAnim();
    BeginFall();
    m_arms->ShowRight(0.25f);
}

void SkyDivingController::BeginFall() {
    // Not awaited, so the sound runs beside the fall; the handle is kept because ResetScene must
    // be able to stop it.
    _playSeCloth = StartRoutine(PlaySe(SeType::DIVING_CLOTH, 0, 4.5f));
    concentrationLine->gameObject().SetActive(true);
}

// ---------------------------------------------------------------------------------------------------------
// The fall

Routine SkyDivingController::StartGame() {
    ShowWatching(false);  // it would lie on the island
    borderTime = ActivePlayerValue(0, BASE_TIME, LONGEST_TIME);
    timeoutSec = static_cast<int32_t>(LONGEST_TIME) + 2;
    sw.Restart();
    while (true) {
        const bool taps = isOperable() && isTouchDown();
        if (taps && m_opened <= 0.0f) m_arms->Tug();
        // When the play is measured here, it ends with a tap once the handle is free, or when
        // progress runs past the limit; otherwise FollowPlay decides. The check comes before
        // ShowFall, so a tap counts with the progress of the picture he was looking at.
        if (MeasuresHere() ? (taps && m_opened > 0.0f) || progress > PROGRESS_MAX : FollowPlay()) break;
        ShowFall();
        co_await NextFrame();
    }
    if (progress > PROGRESS_MAX) progress = PROGRESS_OVER;
    GradePlay(ZERO_RECORD);
    // Turns the formula in ShowFall round, so that the picture stands at the moment the progress
    // means: 0.9 with a borderTime of 10 gives 6 + 0.9 * 4 = 9.6 seconds.
    if (progress <= PROGRESS_MAX) ShowMoment(OPENING_TIME + progress * (borderTime - OPENING_TIME));
    ChangeState(State::EVALUATION_ANIME);
}

void SkyDivingController::ShowMoment(float time) {
    // The pointer reaches 1 exactly at the skull, while the island's share is spread over
    // CORD_PULL_TIME as well. With a borderTime of 10 the island is at 10 / 11.8, about 0.85, when
    // the pointer is at 1, which leaves it room to grow.
    m_arms->SetPointerAngle(time / borderTime);
    m_sky->ShowIsland(time / (borderTime + CORD_PULL_TIME),
                      ActivePlayerValue(1, ISLAND_MAX_SCALE_LOWER, ISLAND_MAX_SCALE_UPPER),
                      ActivePlayerValue(2, ISLAND_ROTATION_UPPER, ISLAND_ROTATION_LOWER));
}

void SkyDivingController::ShowFall() {
    // Held just behind the skull: with a borderTime of 10 the time stops at 10.01 and progress at
    // 4.01 / 4, about 1.0025, however long a frame takes.
    const float time = std::min(static_cast<float>(sw.Milliseconds()) * 0.001f, borderTime + 0.01f);
    ShowMoment(time);
    if (m_opened > 0.0f) {
        progress = (time - m_opened) / (borderTime - m_opened);
        return;
    }
    // Negative during the first second, 0 when the cat sets off and 1 at 6 seconds.
    const float flown = (time - CAT_SHOW_TIME) / CAT_TWEEN_DURATION;
    m_arms->FlyCat(flown);
    if (flown < 1.0f) return;
    // The fixed time, not the one measured in this frame, so a late frame does not shift where
    // progress begins. From the next frame on the branch above takes over, and CatStick runs once
    // a fall.
    m_opened = OPENING_TIME;
    CatStick();
}

void SkyDivingController::CatStick() {
    m_arms->StickCat();
    StartRoutine(ObjVibration(&m_arms->gameObject(), {0, 1, 0}, 0.2f, 0.35f));
    Sound(SeType::MINUT_CAT_1);
    Sound(SeType::MINUT_CAT_2, 1.0f, 1.6f);
    Sound(SeType::DIVING_DOGYU);
    SoundManager::instance().StopBgm(0.0f);
    // The turn may be over within these 0.6 seconds; without the check the new music would start
    // in a later state.
    ExecDelay(0.6f, Bind(this, [this] {
                  if (m_state() == State::START_GAME)
                      SoundManager::instance().PlayBgm(SoundManager::BgmType::CHOCO);
              }));
    Vibration();
}

// Gives a place to tap only while the game runs, input is allowed, the handle is free and progress
// has reached the wanted value; otherwise nothing.
std::optional<Vec2> SkyDivingController::Finger(float at) {
    const auto* game = GetSceneController<SkyDivingController>();
    if (!game || game->m_state() != State::START_GAME || !game->isOperable() || game->m_opened <= 0.0f ||
        game->progress < at)
        return {};
    return Vec2{375.0f, 600.0f};
}

}  // namespace game::skydiving

namespace game {

// 0.95 lies between THRESHOLD_COOL and THRESHOLD_COOL_PERFECT; with a borderTime of 10 it is
// reached after 6 + 0.95 * 4 = 9.8 seconds.
extern constinit const MiniGame SkyDivingGame{{"SkyDiving", MakeMiniGame<skydiving::SkyDivingController>},
                                              {},
                                              [] { return skydiving::SkyDivingController::Finger(0.95f); }};

}  // namespace game
