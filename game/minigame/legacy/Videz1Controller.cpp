/*
 * Runs a minigame in which players on several phones take turns. Enter swaps one state routine for
 * the next, while OnFrame dispatches messages, reads the fingers and steps the game and its
 * actors. The phone whose turn it is sends its values as text; the others file them by user and
 * mode, and Grade makes a score of them. Where no play comes, substitute or time-over values take
 * its place, and a score that arrives by itself can still replace the one graded from time-over
 * values.
 */
#include "game/minigame/legacy/Videz1Controller.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/base/Numbers.h"
#include "engine/draw/Camera.h"
#include "engine/kernel/Phone.h"
#include "engine/kernel/Touch.h"
#include "engine/net/Realtime.h"
#include "game/minigame/framework/ResultStage.h"
#include "game/minigame/framework/effects/TimeoutBomb.h"
#include "game/minigame/framework/viewers/MiniGameStartCutinViewer.h"
#include "game/minigame/framework/viewers/PerformancePlayingInfoViewer.h"
#include "game/minigame/legacy/DebugDialog.h"
#include "game/minigame/legacy/Stage.h"
#include "game/net/RPCManager.h"
#include "game/ui/CommonSprite.h"

namespace game {
namespace {

constexpr int32_t SEEDS = 32768;
constexpr Order SPECTATOR_ORDER = 119, PLAY_INFO_LIST_ORDER = 120, BOMB_ORDER = 60, RESULT_ORDER = 200,
                DEBUG_ORDER = 900, VEIL_ORDER = -51;
constexpr float FADE_CAMERA_DEPTH = 990.0f;
constexpr float BOMB_DELAY = 2.0f;
constexpr float RESULT_TIME = 1.5f;  // that the next player's plate stands

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// A stored play

void LegacyPlay::SetScore(const Score& newScore) {
    // The result type is derived from the score, so both are set here together; writing to score
    // alone would leave the old type standing.
    score = newScore;
    m_gameResType = score.ResultType();
}

// ReadData takes the fields in exactly this order, so a change here needs the same change there.
// The result type isn't written, as SetScore derives it again on reading.
void LegacyPlay::WriteData(ByteWriter& w) const {
    w.Int32(m_userId);
    for (float value : values) w.Float(value);
    for (int32_t number : score.Numbers()) w.Int32(number);
    w.Bool(m_npcFlg);
    w.Bool(hasGivenUp);
}

// Values that aren't finite and a first number that is no Eva fail the reader. Reading goes on to
// the end even so, and the caller learns of it from the reader and not from the play returned.
LegacyPlay LegacyPlay::ReadData(ByteReader& r) {
    LegacyPlay play(r.Int32());
    for (float& value : play.values) {
        value = r.Float();
        if (!std::isfinite(value)) r.Fail();
    }
    std::array<int32_t, 6> numbers{};
    for (int32_t& number : numbers) number = r.Int32();
    if (!EnumFrom<Eva>(numbers[0])) r.Fail();
    play.SetScore(Score::Of(numbers));
    play.m_npcFlg = r.Bool();
    play.hasGivenUp = r.Bool();
    return play;
}

// ---------------------------------------------------------------------------------------------------------
// Emblem, record, plates

class LegacyResult : public ResultStage {
public:
    void Init(MiniGameTurns* game) {
        m_pace = {.untilAnime = 0.5f, .untilRecord = 1.5f, .untilNext = 2.0f};
        Build(game, *gameObject().AddComponent<UIPanel>(), gameObject(), "MiniGamePlayerRecordViewer",
              "UINextPlayUserInfoViewer2");
        SetSortingOrder(RESULT_ORDER);
    }
    // A negative record means that nothing was measured. It is written as 0 with the unit
    // KEISOKUFUNOU, and viewNokori is off for this one write and put back afterwards, since the
    // same object writes the next player's record too.
    void Write(GameResusltType type, const Score& score, int32_t point) {
        const bool isMeasured = score.inRecord >= 0;
        const bool wasNokori = std::exchange(viewNokori, viewNokori && isMeasured);
        WriteRecord(type, std::max(score.inRecord, 0), isMeasured ? unit : ValueType::KEISOKUFUNOU, point,
                    score.resoptmes);
        viewNokori = wasNokori;
    }
    std::string Text() const { return m_recordViewer->StrRecord(); }
    Routine Show(GameResusltType type) { return ShowAll(type); }
    Routine Away() { return HideAll(0.3f); }

    ValueType unit = ValueType::KEISOKUFUNOU;
};

// ---------------------------------------------------------------------------------------------------------
// Build

void Videz1Controller::OnStarted() {
    DebReset();
    if constexpr (!DEVELOPMENT) m_debResultControllType = GameResusltType::NONE;
    m_stage = Stage::Create(gameObject());
    m_panelUI = CreateUIPanel("UI");
    GameObject* ui = &m_panelUI->gameObject();
    m_result = Util::CreateObject<LegacyResult>(ui, "Result");
    // Set before Init, so that a game which calls SetRecord there keeps its own choice. SetRecord
    // writes into m_result, which therefore has to exist by then.
    m_result->viewNokori = false;
    m_resultStage = m_result;
    CalScreenPos();
    Init();
    m_result->Init(this);
    m_result->gameObject().SetActive(false);

    UIPanel* behindMonitor = CreateUIPanel("PanelBehindMonitor", ui);
    behindMonitor->SetSortingOrder(MONITOR_ORDER - 1);
    BuildPlates(*ui, behindMonitor->gameObject(), *ui, SPECTATOR_ORDER, PLAY_INFO_LIST_ORDER);
    // The veil exists only in games with a practice; that is why the other methods test m_veil
    // before they use it.
    if (m_practiceEnabled) {
        m_productionInfo = Util::CreateObject<PerformancePlayingInfoViewer>(ui, "Info_Performance", false);
        m_productionInfo->Init();
        UIPanel* behindBanner = CreateUIPanel("PanelVeil", ui);
        behindBanner->SetOrder(VEIL_ORDER);
        m_veil = CommonSprite::CreatePlate(behindBanner->gameObject(), "UI", "common_solid", COVER_SIZE,
                                           COVER_SIZE);
        m_veil->SetColor({0.0f, 0.0f, 0.0f, 0.0f});
    }
    m_timebomb = TimeoutBomb::CreateObject(ui);
    m_timebomb->Init();
    m_timebomb->SetDepth(BOMB_ORDER);
    // Comes after the plates, the veil and the bomb have been hung below ui, so that they get the
    // layer as well.
    SetLayerChildren(*ui, "UI");

    // Black until the first turn begins, or until a returning phone has rebuilt the scene.
    _spFade = m_spFade;
    _spFade->SetColor({0.0f, 0.0f, 0.0f});
    m_reEntryFade = _spFade;
    _cameraFade = _spFade->gameObject().Find("../CameraFade")->GetComponent<Camera>();
    _cameraFade->SetDepth(FADE_CAMERA_DEPTH);

    if constexpr (DEVELOPMENT) CreateDebugDialog();
    AddReceivers();
    Enter(Step::IDLE);
}

void Videz1Controller::CreateDebugDialog() {
    UIPanel* panel = CreateUIPanel("PanelDebug", &m_panelUI->gameObject());
    panel->SetOrder(DEBUG_ORDER);
    m_debDialog = DebugDialog::Create(panel->gameObject());
    m_debDialog->onForce = Bind(this, [this](GameResusltType type) { m_debResultControllType = type; });
    // DebUpdate stops the time when it opens the dialog; closing it is what lets the time run
    // again.
    m_debDialog->onClose = Bind(this, [this] { SetTimeScale(debTimeScale = DEFAULT_TIME_SCALE); });
}

bool Videz1Controller::DebUpdate() {
    if (isOnePlayer() && m_isBuilt && !m_debDialog->IsOpen() && HaveTouched(4)) {
        // Half of the largest number, so that even the distance from -ANY to ANY, 2147483646,
        // still fits into 32 bits.
        constexpr int32_t ANY = std::numeric_limits<int32_t>::max() / 2;
        std::string text = "dataMinig " + ToText(dataMinig(-ANY, ANY)) + "\npicNPCData " +
                           ToText(picNPCData(-ANY, ANY)) + "\nghostat";
        for (float value : ghostat()) text += " " + ToText(value);
        m_debDialog->Open(text + "\n" + std::string(EnumName(m_debResultControllType)));
        SetTimeScale(debTimeScale = 0.0f);
    }
    return m_debDialog->IsOpen();
}

void Videz1Controller::CreateViewers(const CutinFacts& cutin, const MonitorFacts& monitor) {
    AddCutin(m_panelUI->gameObject(), cutin, CUTIN_ORDER);
    AddMonitor(m_panelUI->gameObject(), monitor, MONITOR_ORDER);
}

void Videz1Controller::SetRecord(ValueType unit, bool viewNokori) {
    m_result->unit = unit;
    m_result->viewNokori = viewNokori;
}

// ---------------------------------------------------------------------------------------------------------
// States

void Videz1Controller::Enter(Step step) {
    // Each change of state ends the play: OnFrame calls Run no more until Play sets the flag
    // again. The veil is cleared as well, since the routine that was fading it may be replaced
    // halfway.
    m_isPlaying = false;
    if (m_veil) m_veil->SetAlpha(0.0f);
    switch (step) {
        case Step::IDLE: return m_stateRoutine.Change(*this, Wait());
        case Step::TURN: return m_stateRoutine.Change(*this, Turn());
        case Step::OPENING: return m_stateRoutine.Change(*this, Opening());
        case Step::PLAY: return m_stateRoutine.Change(*this, Play());
        case Step::RESULT: return m_stateRoutine.Change(*this, Result());
        case Step::END: return m_stateRoutine.Change(*this, EndGameWait());
        case Step::RE_ENTRY: return m_stateRoutine.Change(*this, RefreshReconnecting());
    }
}

Routine Videz1Controller::Turn() {
    co_await BeginTurn();
    Enter(Step::OPENING);
}

// Takes down the last turn before the new one is built: first the running scene and the actors,
// then what they stood on. The dice are made from the shared first value and the turn's index, so
// phones with the same shared list roll alike; they must be ready before Build, which may roll
// them.
void Videz1Controller::ResetForTurn() {
    ResetWaitSync();
    StopSe();
    m_scene.Stop();
    for (auto& level : m_actors) level.clear();
    m_timebomb->gameObject().SetActive(false);
    m_hasBomb = false;
    m_stage->Clear();
    m_dice = Dice(GetShareValue(0, 0, SEEDS - 1), m_turn.index);
    Build();
    // From here on OnFrame also calls Idle and steps the actors, which need what Build has made.
    m_isBuilt = true;
}

Routine Videz1Controller::Opening() {
    SoundManager::instance().PlayBgm(bgm());
    ShowPlayerPlate(0.2f);
    co_await Odem();
    Enter(Step::PLAY);
}

Routine Videz1Controller::waitCutin() {
    co_await ShowCutinAgain();
    // Set only once the cut-in is over. ShowCutinAgain leaves the point alone, so it can be used
    // without moving it.
    SetReconnectingPoint(ReConnectingPoint::VIEW_CUTIN);
}

Routine Videz1Controller::ShowCutinAgain() {
    if (m_startCutin) m_startCutin->SetInfo(m_turn.isOwn, activePlayerInfo()->m_userName, m_practiceEnabled);
    co_await ShowStartCutin();
    ShowSpectatorViewer(0.0f);
}

Routine Videz1Controller::Play() {
    // Darkens the scene behind the announcement of the run that counts; a practice is announced
    // without it.
    if (m_veil && !IsPractice()) m_veil->Fade(0.5f, 0.1f);
    co_await AnnounceRun();
    if (m_veil) m_veil->Fade(0.0f, 0.1f);
    m_thinking = 0;
    TurnGame();
    // Last, so that Run isn't called before TurnGame has prepared the game and the count of the
    // substitute's thinking is back at 0.
    m_isPlaying = true;
}

Routine Videz1Controller::Result() {
    StopSe();
    SoundManager::instance().StopBgm(0.2f);
    HidePlates(0.0f, true);
    const LegacyPlay play = GetGamePlayDataCopy(m_turn.userId, PlayMode::PRODUCTION);
    FillResult();
    if (play.score.resoptSE == Score::RESULT_SE_ZUZUBELL_LITTLE) m_result->SetResultSeLittleZuzubell();
    co_await m_result->Show(play.m_gameResType);
    co_await Seconds(RESULT_TIME);
    // The scene is covered while the emblem still stands, so that it doesn't show bare once the
    // emblem has gone.
    CoverScene();
    co_await m_result->Away();
    if (DEVELOPMENT && isOnePlayer()) co_await Until([this] { return !debWaitResult; });
    EndTurn();
}

// ---------------------------------------------------------------------------------------------------------
// A step

void Videz1Controller::OnFrame() {
    if (!m_finishInit) return;
    if (DEVELOPMENT && debTimeScale != DEFAULT_TIME_SCALE) SetTimeScale(debTimeScale);
    // Messages go first, so a play that arrives in this frame is already there when Run asks for
    // it. Run needs a play in progress, while Idle and the actors go on during the cut-in and the
    // result as well.
    m_messages.Dispatch(m_minigameId);
    if (DEVELOPMENT && DebUpdate()) return;
    ReadTouch();
    if (m_isPlaying) Run();
    if (!m_isBuilt) return;
    Idle();
    StepActors();
}

// A single finger that lies there when the play begins is the thumb of the hand that holds the phone.
void Videz1Controller::ReadTouch() {
    std::vector<Touch> down = Touches::All();
    std::erase_if(down, [](const Touch& finger) {
        return finger.phase == TouchPhase::ENDED || finger.phase == TouchPhase::CANCELLED;
    });
    // Decided anew in each frame until the play begins. One finger is taken for the thumb and kept
    // from m_touch; with two or more there is no thumb and all of them count.
    if (!m_isPlaying) m_thumb = down.size() == 1 ? std::optional(down[0].id) : std::nullopt;
    // Nothing erased means that the thumb has been lifted. It is forgotten then, so that a later
    // finger with the same id counts as a touch.
    if (std::erase_if(down, [this](const Touch& finger) { return finger.id == m_thumb; }) == 0)
        m_thumb.reset();

    std::vector<Vec2> fingers;
    for (const Touch& finger : down) fingers.push_back(Stage::FromPixels(gameObject(), finger.position));
    m_touch.Refresh(fingers);
}

void Videz1Controller::StepActors() {
    for (auto& level : m_actors) {
        // An actor may add others while it runs, which can move the list in memory; hence the
        // index, and the size read again each time. Those added to this level still run in this
        // step. The dead are removed only after the loop, so that no index shifts under it.
        for (size_t i = 0; i < level.size(); ++i)  // it grows meanwhile
            if (Actor* actor = level[i].get(); actor && !actor->gameObject().IsDestroyed()) actor->Run();
        std::erase_if(level,
                      [](const Ref<Actor>& actor) { return !actor || actor->gameObject().IsDestroyed(); });
    }
}

// One scene at a time: a new one takes the place of the one that runs, and ResetForTurn stops it.
void Videz1Controller::Perform(Routine scene) { m_scene.Change(*this, std::move(scene)); }

// ---------------------------------------------------------------------------------------------------------
// The play

bool Videz1Controller::PlaysHere() const {
    const bool isForced = DEVELOPMENT && m_debResultControllType != GameResusltType::NONE;
    // Whether the finger on this phone plays. It stops being so as soon as a play is kept, even if
    // Run is still called.
    return m_isPlaying && m_turn.isOwn && !isForced && !PlaysSubstitute() && !ContainPlayData();
}

// To be asked again and again until it returns true, which it does once a play for this user and
// mode is kept. Who provides the play depends on the turn: a substitute after some thinking, the
// own phone by sending, and for anybody else the message, or time-over values if that doesn't
// come.
bool Videz1Controller::IsPlayed(bool isTimeUp, int32_t thinking) {
    const GameResusltType forced = DEVELOPMENT ? m_debResultControllType : GameResusltType::NONE;
    if (ContainPlayData()) {
        // It has come, or been kept, already.
    } else if (PlaysSubstitute()) {
        // Counts the calls: with thinking at 90, the first 89 return false and the 90th keeps the
        // values.
        if (++m_thinking < thinking) return false;
        Keep(ValuesFor(forced), true, false);
    } else if (m_turn.isOwn) {
        if (forced != GameResusltType::NONE) {
            // sndParam keeps only final values; with others the check below still finds no play.
            sndParam(ValuesFor(forced));
        } else if (isTimeUp) {
            sndParam(ValuesFor(GameResusltType::TIME_OVER));
        }
    } else if (isTimeUp) {
        // The time being up here doesn't mean that the message is lost, so a wait begins, and only
        // its end or the arrival of the score alone gives the play up.
        if (!resultWaitSyncStart) StartResultWait(true, SYNC_WAIT_START_DELAY);
        // His score alone has come: nobody sees how he did it.
        if (isSyncTimeout() || m_records.Contains(m_turn.userId))
            Keep(ValuesFor(GameResusltType::TIME_OVER), false, true);
    }
    if (!ContainPlayData()) return false;
    _EndResultWaitSync();
    return true;
}

// What is allowed depends on the turn, and it may have come while another one was still shown here.
Videz1Controller::Values Videz1Controller::ghostat() const {
    // A kept play goes before a ghost. With neither, all values are 0, so a caller who must tell
    // that from real zeros has to ask HasGhost.
    if (ContainPlayData()) return Kept(ActivePlayerPlayData().values);
    return HasGhost() ? Kept(m_ghosts.Get(m_turn.userId).values) : Values{};
}

bool Videz1Controller::HasGhost() const {
    // A ghost of the other mode doesn't count: one left from the practice isn't shown in the run
    // after it.
    return ContainPlayData() ||
           (m_ghosts.Contains(m_turn.userId) && m_ghosts.Get(m_turn.userId).mode == TableMode(m_playMode()));
}

bool Videz1Controller::HasGlimpse() const {
    return !m_turn.isOwn && !ContainPlayData() && HasGhost() && ghostat()[2] == GLIMPSE;
}

// The play is stored without a score. Its inEva stays NONE until Grade, which is how OnTurnMissed
// knows that grading is still to be done.
void Videz1Controller::Keep(const Values& values, bool npcFlg, bool hasGivenUp) {
    LegacyPlay play(m_turn.userId);
    play.values = values;
    play.m_npcFlg = npcFlg;
    play.hasGivenUp = hasGivenUp;
    m_plays.Set(TableMode(m_playMode()), play);
}

Score Videz1Controller::Grade() {
    LegacyPlay play = ActivePlayerPlayData();
    // This is a copy, so the graded play has to be set back into the table.
    play.SetScore(createScore());
    m_plays.Set(TableMode(m_playMode()), play);
    ResetWaitSync();
    SetRunReconnectingPoint();
    if (IsPractice()) return play.score;
    // The player's phone and the master both send, so the others get a score even if one of them
    // falls silent. A play given up isn't sent, because its score rests on time-over values and
    // not on what the player did.
    if (!play.hasGivenUp && (m_turn.isOwn || Realtime::instance().IsMaster()))
        SendRPC(SEND_RESULT, Util::Serialize([&](ByteWriter& w) {
                    // OnResult reads this count first and refuses a message whose count isn't six.
                    w.Int32(static_cast<int32_t>(play.score.Numbers().size()));
                    for (int32_t number : play.score.Numbers()) w.Int32(number);
                }));
    // The score may have come before the grading. TakeRecord changes only the stored play, so what
    // is returned below is still the score graded here.
    TakeRecord(m_turn.userId);
    return play.score;
}

// Makes sure that a turn which passed without being shown here has a graded play. Values that have
// come are used; otherwise a substitute gets ordinary values and a player those of a time-over,
// marked as given up so that a received score can replace them.
void Videz1Controller::OnTurnMissed() {
    if (!ContainPlayData()) {
        const bool isSubstitute = PlaysSubstitute();  // whom the others have seen play
        Keep(ValuesFor(isSubstitute ? GameResusltType::NONE : GameResusltType::TIME_OVER), isSubstitute,
             !isSubstitute);
    }
    if (ActivePlayerPlayData().score.inEva == Eva::NONE) Grade();
}

void Videz1Controller::closeGame() {
    // The practice branch doesn't go through Enter, so the flag has to be cleared here or Run
    // would go on.
    m_isPlaying = false;
    if (IsPractice()) {
        m_stateRoutine.Change(*this, FinishPractice());
    } else {
        Enter(Step::RESULT);
    }
}

void Videz1Controller::ResetForProduction() {
    ResetWaitSync();
    m_timebomb->gameObject().SetActive(false);
    m_hasBomb = false;
}

// ---------------------------------------------------------------------------------------------------------
// The bomb

void Videz1Controller::initTimeBomb(int32_t seconds, Vec2 at, bool topRight) {
    m_timebomb->SetCount(seconds);
    m_timebomb->SetBombPos(topRight ? TimeoutBomb::BombPos::TOP_RIGHT : TimeoutBomb::BombPos::BOTTOM_RIGHT);
    m_timebomb->SetBombDirection(topRight ? TimeoutBomb::BombDir::LEFT : TimeoutBomb::BombDir::UP);
    m_timebomb->SetFuseLength(topRight ? 0.5f : 1.0f);
    // From the stage's corner with y down to the middle with y up: 600, 200 becomes 225, 467.
    m_timebomb->SetExplosionPos({at.x - Stage::WIDTH * 0.5f, Stage::HEIGHT * 0.5f - at.y});
    m_timebomb->isVibration = m_turn.isOwn;
    // The same bomb serves all turns, and flags left from the last one would make it go off or
    // count as timed out at once.
    m_timebomb->startExpFlg = m_timebomb->forcedExpFlg = m_timebomb->timeoutFlg = false;
    m_timebomb->StartAnimation(BOMB_DELAY);
    m_hasBomb = true;
}

bool Videz1Controller::zeroTimeBomb() const { return m_hasBomb && m_timebomb->timeoutFlg; }

void Videz1Controller::closeTimeBomb() {
    // Finishes the bomb once at most; a second call does nothing. Afterwards zeroTimeBomb is false
    // and endTimeBomb true, even while the animation is still finishing.
    if (std::exchange(m_hasBomb, false)) m_timebomb->FinishAnimation();
}

void Videz1Controller::enableTimeBomb() { m_timebomb->startExpFlg = m_timebomb->forcedExpFlg = true; }

// Without a bomb this is true, so that waiting for its end doesn't last forever.
bool Videz1Controller::endTimeBomb() const { return !m_hasBomb || m_timebomb->isFinished; }

// ---------------------------------------------------------------------------------------------------------
// Values of the master, and records

void Videz1Controller::SetShareData() {
    // Lays out one seed and then three blocks with a value for each player. With 4 players the
    // seed is at 0, dataMinig at 1 to 4, substitute at 5 to 8 and productionSubstitute at 9 to 12.
    // ResetForTurn, dataMinig and picNPCData count on this order.
    const auto players = static_cast<int32_t>(m_userIds.size());
    const std::vector<FirstData> data = getFirstData(players);
    m_initShareDataList->push_back(Phone::Current().GameRandom().Int(0, SEEDS));
    for (int32_t FirstData::* value :
         {&FirstData::dataMinig, &FirstData::substitute, &FirstData::productionSubstitute})
        for (const FirstData& player : data) m_initShareDataList->push_back(player.*value);
}

int32_t Videz1Controller::dataMinig(int32_t lowest, int32_t highest) const {
    return GetShareValue(static_cast<size_t>(m_turn.index) + 1, lowest, highest);
}

int32_t Videz1Controller::picNPCData(int32_t lowest, int32_t highest) const {
    // Block 2 serves the run after a practice, block 1 all else. With 4 players and turn index 2
    // this reads place 7 or, after a practice, place 11.
    const size_t block = m_practiceEnabled && !IsPractice() ? 2 : 1;
    return GetShareValue(m_userIds.size() * block + static_cast<size_t>(m_turn.index) + 1, lowest, highest);
}

int32_t Videz1Controller::ToWhole(float value) const { return static_cast<int32_t>(value); }
float Videz1Controller::FromWhole(int32_t value) const { return static_cast<float>(value); }

// Puts a received score in place of the one graded from time-over values. Play and score may come
// in either order, so both Grade and OnResult call this, and it does nothing until a given-up play
// has been graded and a score is there.
void Videz1Controller::TakeRecord(int32_t userId) {
    if (!m_plays.Contains(userId, PlayMode::PRODUCTION) || !m_records.Contains(userId)) return;
    LegacyPlay play = m_plays.Copy(userId, PlayMode::PRODUCTION);
    if (!play.hasGivenUp || play.score.inEva == Eva::NONE) return;
    play.SetScore(m_records.Get(userId).score);
    m_plays.Set(PlayMode::PRODUCTION, play);
}

std::string Videz1Controller::MatchRecord(int32_t) const { return m_result->Text(); }

void Videz1Controller::WriteRecord(int32_t playerIndex) {
    const int32_t userId = m_userIds[static_cast<size_t>(playerIndex)];
    const LegacyPlay play = m_plays.Copy(userId, PlayMode::PRODUCTION);
    // A play without a result type is shown and stored as OVER.
    const GameResusltType type =
        play.m_gameResType == GameResusltType::NONE ? GameResusltType::OVER : play.m_gameResType;
    int32_t point = play.score.inScore;
    // The rate goes into the stored score as well as the plate: at a rate of 1.5, 30 points become
    // 45.
    if (type == GameResusltType::CRAZY)
        point = RoundToInt(static_cast<double>(static_cast<float>(point) * m_crazyScoreRate));
    // Has to come before StoreRecord, whose record text is read back from this plate, by
    // MatchRecord too unless a game overrides it.
    m_result->Write(type, play.score, point);
    StoreRecord(userId,
                {.score = point,
                 .record = play.score.inRecord < 0 ? m_result->Text() : MatchRecord(play.score.inRecord),
                 .scoreDetail = play.score.inDetail,
                 .resusltType = type,
                 .npcFlg = play.m_npcFlg});
}

// ---------------------------------------------------------------------------------------------------------
// Coming back

Routine Videz1Controller::ReconnectingViewCutin() {
    // The opening isn't played again on return; OdemEnd is called in place of Odem.
    OdemEnd();
    co_await ReturnToCutin(bgm());
}

Routine Videz1Controller::ReconnectingPlayProduction() {
    OdemEnd();
    co_await ReturnToPlay(bgm());
}

Routine Videz1Controller::ReconnectingViewResult() {
    OdemEnd();
    co_await FadeOutForReconnecting();
}

// ---------------------------------------------------------------------------------------------------------
// Messages

void Videz1Controller::sndParam(Values values) {
    // What the others will read, to the last digit.
    for (size_t i = 0; i < values.size(); ++i) {
        const std::string text = ToText(values[i]);
        // This phone goes on with the number read back from the text, so that it grades the same
        // values as the others.
        values[i] = ParseFloat(text).value_or(0.0f);
        SendRPC(SEND_ACT1 + static_cast<int32_t>(i), text);
    }
    const bool countsAfterPractice = m_practiceEnabled && !IsPractice();
    // Goes last, because the fourth text closes the set in OnRunText. It holds the user and the
    // kind of run: user 123 gives 247 in the run after a practice, otherwise 246.
    SendRPC(SEND_ACT4, {m_turn.userId * 2 + (countsAfterPractice ? 1 : 0)});
    if (IsFinal(values)) {
        Keep(values, false, false);
    } else {
        m_ghosts.Set(m_turn.userId, {TableMode(m_playMode()), values});
    }
}

// The game, this phone's place and the turn's, what it is about, the sender: " 2037123".
std::string Videz1Controller::SyncCode(int32_t index, int32_t type) const {
    // Game 5, own place 1, turn index 3, type 2 and user 123 give " 5132123". OnSync finds the
    // index at position 3, the type at 4 and the sender from 5 on, so the game may take two digits
    // at most, and place and index one each.
    const auto own = std::ranges::find(m_userIds, myUserId());
    std::string game = ToText(selectGame());
    if (game.size() < 2) game.insert(0, " ");
    return game + ToText(static_cast<int32_t>(own == m_userIds.end() ? 0 : own - m_userIds.begin())) +
           ToText(index) + ToText(type) + ToText(myUserId());
}

// It tells of the end of a turn, which is the beginning of the next: the first has none.
int32_t Videz1Controller::MeetingOf(SyncCountType type, int32_t turn) const {
    // To start the turn with index 3 the phones meet at 2; for the first turn this gives -1, and
    // Meet returns at once.
    return type == SyncCountType::START_GAME ? turn - 1 : turn;
}

Routine Videz1Controller::Meet(SyncCountType type, float timeOut) {
    const int32_t index = MeetingOf(type, m_turn.index);
    if (index < 0) co_return;
    SendRPC(SEND_SYNC, SyncCode(index, type == SyncCountType::PRACTICE_FINISH ? 1 : 2));
    // The own report is entered directly, so the meeting doesn't depend on the message coming back
    // to its sender.
    BarrierOf(type).Report(index, myUserId());
    co_await BarrierOf(type).Meet(index, static_cast<int32_t>(m_userIds.size()), timeOut);
}

int32_t Videz1Controller::TurnOf(int32_t userId) {
    int32_t turn = 0;
    // A report for index 2 says that its sender has gone on to turn 3. The highest counts, so the
    // order of arrival doesn't matter; with no report it is turn 0.
    for (const auto& [index, reporters] : BarrierOf(SyncCountType::START_GAME).GetReports())
        if (std::ranges::count(*reporters, userId) > 0) turn = std::max(turn, index + 1);
    return turn;
}

void Videz1Controller::AddReceivers() {
    m_messages.Add(SEND_SYNC, Bind(this, [this](const MessageFields& fields) { OnSync(fields); }));
    for (size_t i = 0; i < 4; ++i)
        m_messages.Add(SEND_ACT1 + static_cast<int32_t>(i),
                       Bind(this, [this, i](const MessageFields& fields) { OnRunText(fields, i); }));
    m_messages.Add(SEND_RESULT, Bind(this, [this](const MessageFields& fields) { OnResult(fields); }));
}

void Videz1Controller::OnSync(const MessageFields& fields) {
    const std::string code = fields.Get(0, std::string());
    // Five signs stand before the sender, who needs one digit at least.
    if (code.size() < 6) return;
    const std::optional<int32_t> sender = ParseInt(std::string_view(code).substr(5));
    const int32_t index = code[3] - '0';
    if (!sender || !IsPlayer(*sender) || !fields.IsFrom(*sender) || index < 0 ||
        index >= static_cast<int32_t>(m_userIds.size()))
        return;
    // Type 2 stands for both other meetings, told apart by the index: with 4 players, 3 is the end
    // of the game and 0 to 2 lead to a next turn.
    const bool isLast = index + 1 == static_cast<int32_t>(m_userIds.size());
    BarrierOf(code[4] == '1' ? SyncCountType::PRACTICE_FINISH
              : isLast       ? SyncCountType::END_GAME
                             : SyncCountType::START_GAME)
        .Report(index, *sender);
}

// The fourth text makes a set of what the same phone has sent before. It may come before the turn begins
// here.
void Videz1Controller::OnRunText(const MessageFields& fields, size_t place) {
    std::array<std::string, 4>& texts = m_texts[fields.senderUserId];
    texts[place] = fields.Get(0, std::string());
    if (place < 3) return;
    // Emptied before anything is checked, so a set that is refused leaves no texts behind for the
    // next one.
    const std::array<std::string, 4> set = std::exchange(texts, {});
    const std::optional<int32_t> run = ParseInt(set[3]);
    Values values{};
    for (size_t i = 0; i < values.size(); ++i) {
        const std::optional<float> value = ParseFloat(set[i]);
        if (!value || !std::isfinite(*value)) return;
        values[i] = *value;
    }
    // The user in the fourth text must be the sender: 247 gives 123 by the shift, and its last bit
    // 1 stands for the run after a practice.
    if (!run || *run >> 1 != fields.senderUserId || !IsPlayer(*run >> 1)) return;

    const int32_t userId = fields.senderUserId;
    const PlayMode mode = TableMode((*run & 1) == 0 ? PlayMode::PRACTICE : PlayMode::PRODUCTION);
    // Values that aren't final replace the ghost each time. Of the final ones the first set stays,
    // and later ones are dropped.
    if (!IsFinal(values)) return m_ghosts.Set(userId, {mode, values});
    if (m_plays.Contains(userId, mode)) return;
    LegacyPlay play(userId);
    play.values = values;
    m_plays.Set(mode, play);
    OnPlayArrived(userId, mode);
}

// It doesn't say whose score it is: that of the turn in which the sender is.
void Videz1Controller::OnResult(const MessageFields& fields) {
    std::array<int32_t, 6> numbers{};
    const bool isWhole = Util::Desirialize(fields.Get(0, std::string()), [&](ByteReader& r) {
        if (r.Count(4) != static_cast<int32_t>(numbers.size())) return r.Fail();
        for (int32_t& number : numbers) number = r.Int32();
    });
    const Score score = Score::Of(numbers);
    const auto turn = static_cast<size_t>(TurnOf(fields.senderUserId));
    if (!isWhole || score.inEva == Eva::NONE || turn >= m_userIds.size()) return;
    const int32_t userId = m_userIds[turn];
    const bool isPlayers = fields.IsFrom(userId);
    // The player's own score wins in either order: it replaces the master's, while the master's is
    // dropped once the player's is there.
    if (!isPlayers && (!fields.isFromMaster || m_records.Get(userId).isPlayers)) return;
    m_records.Set(userId, {score, isPlayers});
    TakeRecord(userId);
}

}  // namespace game
