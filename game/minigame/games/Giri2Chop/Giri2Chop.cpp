/*
 * Runs a player's turn at the guillotine, from the opening fade to the verdict.
 * SetStateStartSetAnime leads to Step::PLAY, StartGame drops the blade and leads to Step::RESULT,
 * and ViewResult plays out the ending. While the blade falls, a stored record, a drawn one, a tap
 * or the bottom can end the fall, and StopsAt tells the first two from the rest. What the fall
 * leaves behind is a GamePlayData, whose record gives the verdict and whose place sets the blade,
 * also for a player who comes back.
 */
#include "game/minigame/games/Giri2Chop/Giri2Chop.h"

#include <algorithm>

#include "engine/base/Numbers.h"
#include "engine/draw/Camera.h"
#include "engine/kernel/Phone.h"
#include "engine/kernel/Time.h"
#include "engine/widget/UIPanel.h"
#include "game/core/ConstantsLayerName.h"
#include "game/minigame/framework/MiniGame.h"
#include "game/minigame/games/Giri2Chop/StartCutinViewer.h"

namespace game::giri2chop {
namespace {

constexpr int32_t SHAKES_BELOW = 900;  // a higher blade stops without a sound

// The player as a contestant in his chicken costume.
constexpr CutinFacts CUTIN{.width = 450,
                           .balloon = {.words = "目指せギロチン\n甲子園！！",
                                       .wordsSize = 50,
                                       .at = {-130, 170},
                                       .size = {400, 200},
                                       .arrowAt = {150, -80},
                                       .arrowAngle = -8},
                           .make = &MakeCutin<StartCutinViewer>};
constexpr MonitorFacts MONITOR{.atlas = ATLAS,
                               .pictures = {"op_giricho_01", "op_giricho_02"},
                               .text = "首ギリギリで\nタップしてとめろ！！",
                               .fingerPos = {50, -115},
                               .changes = {{16.0f / 120.0f, 0, 0.2f}, {50.0f / 120.0f, 1, 0.1f}}};

}  // namespace

Giri2ChopController::Giri2ChopController()
    : OwnTurns({.readyGame = static_cast<int32_t>(SendKey::READY_GAME),
                .record = static_cast<int32_t>(SendKey::STOP_GUILLOTINE)}) {}

// ---------------------------------------------------------------------------------------------------------
// Build

void Giri2ChopController::Init() {
    // MakeGuillotine hangs the camera under CameraRoot; the two must agree on this path.
    mainCamera = gameObject().Find("UI Root/CameraRoot/Camera")->GetComponent<Camera>();
    m_stage = Stage::Create(GetUIPanel()->gameObject(), *mainCamera);
    BuildUI();
    AddReceivers(GamePlayData::FIELDS);
}

void Giri2ChopController::BuildUI() {
    GameObject& ui = BuildOverlay(CUTIN, MONITOR,
                                  {.atlas = ATLAS,
                                   .cameraDepth = 3.0f,
                                   .ui = 52,
                                   .cutin = 100,
                                   .monitor = 202,
                                   .result = 500,
                                   .plates = 53,
                                   .fade = 900});
    m_spGameFade = m_reEntryFade;
    SetLayerChildren(ui, ConstantsLayerName::L_UI_ID);
}

// ---------------------------------------------------------------------------------------------------------
// States

void Giri2ChopController::ResetParam() {
    m_isAwaited = m_isGameStart = false;
    const UserInfoPtr& player = activePlayerInfo();
    // ViewResult starts HoldBreath beside itself and never waits for it, so it may still be
    // running. It has to end before the stage is set up anew.
    m_stage->StopRoutines();
    m_stage->Reflesh(isFirstPlay(), AvatarOf(player));
    HidePlates(-1.0f, false);
    m_startCutin->SetInfo(m_turn.isOwn, player->m_userName, false);
}

Routine Giri2ChopController::SetStateStartSetAnime() {
    m_spGameFade->SetAlpha(1.0f);
    m_spGameFade->Fade(0.0f, 0.3f);
    SoundManager::instance().PlayBgm(SoundManager::BgmType::GIRIGIRI);
    co_await Seconds(0.5f);
    ShowPlayerPlate(0.0f);
    // The blade is hauled up just once, before the first turn.
    if (isFirstPlay()) co_await m_stage->StartGuillotineUpAnime();
    co_await ShowStartCutin();
    // From here on whoever comes back is spared the cut-in and goes on with CallForTurn, as
    // ReconnectingViewCutin does.
    SetReconnectingPoint(ReConnectingPoint::VIEW_CUTIN);
    co_await CallForTurn();
    Enter(Step::PLAY);
}

// Takes 4.2 s: 2 s for both shouts, 0.2 s until the second starts to fade, and 2 s of quiet before
// the blade.
Routine Giri2ChopController::CallForTurn() {
    ShowSpectatorViewer(0.0f);
    co_await m_stage->crowd->Shouts({"ギリギリ！", SeType::GIRI2_BOICE_START_YAJI_1},
                                    {"ギリギリで！", SeType::GIRI2_BOICE_START_YAJI_2});
    co_await m_stage->crowd->FadeShouts();
    co_await Seconds(2.0f);
}

// ---------------------------------------------------------------------------------------------------------
// The fall

GamePlayData Giri2ChopController::PlayHere(bool npc) const {
    // One height gives both values, so the record and the place belong to the same moment.
    const float y = m_stage->GetGuillotinePosY();
    return GamePlayData(m_turn.userId, GetRecord(y), RoundToInt(y), npc);
}

// A record on hand comes before anything drawn, so a fall follows what was really played. Empty
// means that a finger, or the bottom, has to end the fall.
std::optional<int32_t> Giri2ChopController::StopsAt() const {
    if (ContainPlayData()) return ActivePlayerPlayData().m_endRecord;
    if (DEVELOPMENT) {
        switch (m_debResultControllType) {
            case GameResusltType::CRAZY: return 60;
            case GameResusltType::NICE: return 240;
            case GameResusltType::CHICKEN: return 700;
            case GameResusltType::OVER: return RECORD_OVER;
            default: break;
        }
    }
    if (!isDisconnectBeforeTime()) return {};
    // The second of the player's two shared values. At 249 to 498 it is a NICE up to 299 and a
    // CHICKEN above, never a CRAZY.
    return ToInt(ActivePlayerValue(1, DISCON_RECORD_MIN, DISCON_RECORD_MAX));
}

Routine Giri2ChopController::StartGame() {
    ShowWatching(false);  // it would lie on the blade
    // Whoever comes back after the stop already has the blade in place from
    // ReconnectingPlayProduction and must not see it fall again.
    if (!IsBackAtStop()) {
        // Set before the glint, so that OnStep can answer taps that come too early, during the
        // glint as well as in the first part of the fall.
        m_isAwaited = MeasuresHere() && !StopsAt();
        co_await m_stage->StartGuillotineEffectAnime();
        co_await DropGuillotine();
    }
    SoundManager::instance().StopBgm(0.5f);
    SetReconnectingPoint(ReConnectingPoint::PLAY_PRODUCTION);
    Enter(Step::RESULT);
}

// Whoever taps before the blade can be stopped has shown his nerves, no more.
void Giri2ChopController::OnStep() {
    // The strict comparison here and the <= in DropGuillotine share out the heights: at exactly
    // 556 a tap stops the blade instead of making the player flinch.
    if (m_isAwaited && isTouchDown() && m_stage->GetGuillotinePosY() > TAP_FROM_Y) m_stage->Flinch();
}

Routine Giri2ChopController::DropGuillotine() {
    // The player's first shared value, in tenths of a second: 25 makes a fall of 2.5 s.
    const float duration = ActivePlayerValue(0, DROP_TIME_MIN, DROP_TIME_MAX) / 10.0f;
    const double start = Time::Game();
    PlayLoopSeControll(SeType::GIRI2_GUILUTTIN_DOWN, 0.0f);
    int32_t lamp = 0;
    // Asked anew, because a record or a disconnection may have come in during the glint.
    m_isGameStart = MeasuresHere() && !StopsAt();
    while (true) {
        // The place follows from the time gone by and not from the number of frames, so a slow
        // phone sees the same fall in fewer pictures.
        const float part = std::min(static_cast<float>(Time::Game() - start) / duration, 1.0f);
        m_stage->SetBlade(CalcDropBladePosY(part));
        Whistle();
        // Lamps 0 to 3 come on at parts 0.506, 0.626, 0.746 and 0.866. The fifth beat, at 0.986,
        // stays dark and silent and is left to the player.
        if (lamp < LAMPS - 1 && part >= LampPart(lamp)) Count(lamp++);
        const std::optional<int32_t> stopsAt = StopsAt();
        // Frames seldom hit the record exactly, so the first one at or below it ends the fall.
        if (stopsAt && Record() <= *stopsAt) {
            if (!ContainPlayData()) {  // the record is the drawn one, whatever the step at hand makes of it
                const int32_t y = RoundToInt(m_stage->GetGuillotinePosY());
                SaveRecord(GamePlayData(m_turn.userId, *stopsAt, y, true));
            }
            break;
        }
        if (m_isGameStart && isTouchDown() && m_stage->GetGuillotinePosY() <= TAP_FROM_Y) {
            SendRecord(PlayHere(false));
            break;
        }
        // Nobody stopped it. On the player's own turn the bottom itself is the record, -64 and so
        // OVER; otherwise his phone may still send a better one.
        if (part >= 1.0f) {
            if (ContainPlayData()) break;
            if (m_turn.isOwn) {
                SendRecord(PlayHere(false));
            } else {
                co_await WaitForResult();
            }
            break;
        }
        co_await NextFrame();
    }
    m_isAwaited = m_isGameStart = false;
    SoundManager::instance().StopSe();
    StopSeControll(SeType::GIRI2_GUILUTTIN_DOWN);
    // Needs play data to be there, which is why WaitForResult stores a record even when none has
    // come.
    m_stage->SetBlade(static_cast<float>(ActivePlayerPlayData().m_endPlace));  // the very place, everywhere
}

// Louder and higher the lower it is.
void Giri2ChopController::Whistle() {
    // 0 at the top and 1 at the bottom, which takes the volume from 0.15 to 1 and the pitch from
    // 0.7 to 1.8.
    const float fallen = (BLADE_UP_Y - m_stage->GetGuillotinePosY()) / (BLADE_UP_Y - BLADE_DOWN_Y);
    SetVolumeSeControll(SeType::GIRI2_GUILUTTIN_DOWN, 0.15f + 0.85f * fallen);
    SetPitchSeControll(SeType::GIRI2_GUILUTTIN_DOWN, 0.7f + 1.1f * fallen);
}

void Giri2ChopController::Count(int32_t lamp) {
    m_stage->LightLamp(lamp);
    PlayNote(SeType::GIRI2_LAMP, 2 * lamp);
}

// His own phone knows where he stopped it. Who has left was too slow.
Routine Giri2ChopController::WaitForResult() {
    StartResultWait(true, 0.2f);
    while (!ContainPlayData() && !isDisconnect() && !isSyncTimeout()) co_await NextFrame();
    _EndResultWaitSync();
    // Asked again, since the loop also ends on a disconnection or a timeout. The blade then counts
    // as fallen all the way.
    if (!ContainPlayData())
        SaveRecord(GamePlayData(m_turn.userId, RECORD_OVER, static_cast<int32_t>(BLADE_DOWN_Y), false));
}

// ---------------------------------------------------------------------------------------------------------
// The result

Routine Giri2ChopController::ViewResult() {
    const bool hasEnded = isSelfReconnected && !IsBackAtStop();  // its last picture stands already
    FillResult();
    HidePlates(0.0f, false);
    const GameResusltType type = VerdictOf(ActivePlayerPlayData()).type;
    if (!hasEnded) {
        // Not awaited: it goes on under the shaking and the camera's move until ResetParam stops
        // it.
        if (type != GameResusltType::OVER) m_stage->StartRoutine(m_stage->HoldBreath(type));
        if (type == GameResusltType::OVER) {
            Vibration(true);
            co_await m_stage->ShakeHead();
        } else if (ActivePlayerPlayData().m_endRecord < SHAKES_BELOW) {
            // Records up to 899 get here; from 900 on the blade just stands still.
            Vibration(true);
            co_await m_stage->ShakeBlade();
        }
        co_await m_stage->MoveIn(type);
        co_await m_stage->ShowResult(type);
    }
    co_await CloseTurn();
}

Verdict Giri2ChopController::VerdictOf(const GamePlayData& play) const {
    // How far it went through is nobody's business, and not every phone knows it.
    const int32_t record = std::max(play.m_endRecord, RECORD_OVER), point = CalcPoint(record);
    const GameResusltType type = CalcResultType(record);
    // The rate applies to CRAZY alone and comes after CalcPoint, so the other grades keep their
    // plain points.
    return {.type = type,
            .record = record,
            .unit = ResultStage::ValueType::METER_F2,
            .point = type == GameResusltType::CRAZY ? RoundToInt(m_crazyScoreRate * static_cast<float>(point))
                                                    : point,
            .detail = record};
}

// For each player: how long his blade falls, in tenths of a second, and where the computer stops it.
void Giri2ChopController::SetShareData() {
    Random& dice = Phone::Current().GameRandom();
    for (size_t player = 0; player < m_userIds.size(); ++player) {
        // Two values for each player, and the order matters: DropGuillotine asks for number 0 and
        // StopsAt for number 1.
        m_initShareDataList->push_back(dice.Int(DROP_TIME_MIN, DROP_TIME_MAX + 1));
        m_initShareDataList->push_back(dice.Int(DISCON_RECORD_MIN, DISCON_RECORD_MAX + 1));
    }
}

// ---------------------------------------------------------------------------------------------------------
// Coming back

Routine Giri2ChopController::ReconnectingViewCutin() {
    m_stage->SetBlade(BLADE_UP_Y);
    co_await ReturnToCutin(SoundManager::BgmType::GIRIGIRI);
    co_await CallForTurn();
}

Routine Giri2ChopController::ReconnectingPlayProduction() {
    // Can rely on a stored play, because StartGame sets this point after the fall has ended.
    m_stage->SetBlade(static_cast<float>(ActivePlayerPlayData().m_endPlace));
    co_await FadeOutForReconnecting();
}

Routine Giri2ChopController::ReconnectingViewResult() {
    const GamePlayData play = ActivePlayerPlayData();
    m_stage->SetBlade(static_cast<float>(play.m_endPlace));
    m_stage->ShowEnd(play.m_gameResType);
    co_await FadeOutForReconnecting();
}

// ---------------------------------------------------------------------------------------------------------
// Whoever plays it well

std::optional<Vec2> Giri2ChopController::Finger(int32_t record) {
    const auto* game = GetSceneController<Giri2ChopController>();
    // Nothing while a tap wouldn't stop the blade. With the 120 given below, a record of 121 still
    // waits and 120 taps.
    if (!game || !game->m_isGameStart || game->Record() > record) return {};
    // Any spot would do, since DropGuillotine asks whether there is a touch and not where.
    return Vec2{375.0f, 667.0f};
}

// Its camera hangs on a root of its own, which pans and shakes; layers of plates are another camera's.
void MakeGuillotine(GameObject& scene) {
    GameObject* ui = MakeUIRoot(scene);
    GameObject* cameraRoot = Util::CreateGameObject(ui, "CameraRoot");
    GameObject* camera = ui->Find("Camera");
    camera->SetParent(cameraRoot, Keep::LOCAL);
    camera->GetComponent<Camera>()->SetLayers(1u << ConstantsLayerName::L_DEFAULT_ID);
    ui->Find("PanelDefault")->SetLayer(ConstantsLayerName::L_DEFAULT_ID);
    // Comes last, when the camera is already where Init looks for it.
    scene.AddComponent<Giri2ChopController>();
}

}  // namespace game::giri2chop

namespace game {

// A const at namespace scope is private to its source file by default; extern lets others link to
// it.
extern constinit const MiniGame Giri2ChopGame{
    .scene = {"Giri2Chop", giri2chop::MakeGuillotine},
    .finger = [] { return giri2chop::Giri2ChopController::Finger(120); }};

}  // namespace game
