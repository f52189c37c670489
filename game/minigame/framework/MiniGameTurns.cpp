/*
 * Carries a match from one player's turn to the next and keeps the phones together while it does.
 * Each stretch ends with Enter(), which hands over to the next Step: BeginTurn() lets the phones
 * meet, resets the scene and opens the curtain, and EndTurn() leads to another turn or to
 * EndGameWait(). The meetings run on barriers that hold the reports of who has arrived; Meet()
 * sends this phone's own and waits for the others up to a time limit. FollowTheOthers() watches
 * those same reports, so that an onlooker's phone can't stay behind. m_turn says whose turn it is,
 * and most of the plates, messages and waits ask it whether this phone plays or watches. A phone
 * that comes back enters by OnStartReConnect(), at the point the host has last stored.
 */
#include "game/minigame/framework/MiniGameTurns.h"

#include <algorithm>

#include "engine/kernel/Log.h"
#include "engine/kernel/Time.h"
#include "game/core/Util.h"
#include "game/minigame/framework/MatchingLink.h"
#include "game/minigame/framework/ResultStage.h"
#include "game/minigame/framework/toolbox/Heads.h"
#include "game/minigame/framework/viewers/BasePlayingInfoViewer.h"
#include "game/minigame/framework/viewers/MiniGamePictureMonitor.h"
#include "game/minigame/framework/viewers/MiniGamePlayInfoListViewer.h"
#include "game/minigame/framework/viewers/MiniGameTalkCutinViewer.h"
#include "game/minigame/framework/viewers/UIPlayStatusViewer.h"
#include "game/minigame/framework/viewers/UIPracticeViewer.h"
#include "game/minigame/framework/viewers/UIReconnectingCantPlayViewer.h"
#include "game/minigame/framework/viewers/UISpectatorStatusViewer.h"
#include "game/net/IconDataManager.h"
#include "game/net/RPCManager.h"
#include "game/record/UserSaveData.h"
#include "game/sound/SoundManager.h"

namespace game {
namespace {

constexpr float PRACTICE_WATCH_DELAY = 1.5f;  // onlookers see the practice's end for so long
// Follows the closing of the wait dialog on every phone, unless fewer than two can play.
constexpr float PRACTICE_END_DELAY = 0.2f;

}  // namespace

void MiniGameTurns::OnAwake() {
    BaseGameSceneController::OnAwake();
    m_flgReadyRecoonect = false;  // until a record was applied
    AddCommonReceivers();
}

void MiniGameTurns::_OnDestroy() {
    BaseGameSceneController::_OnDestroy();
    // The time scale is global: a game left in slow motion would hand it on to whatever comes
    // next.
    SetTimeScale(DEFAULT_TIME_SCALE);
}

// ---------------------------------------------------------------------------------------------------------
// Build

void MiniGameTurns::BuildPlates(GameObject& ui, GameObject& behindMonitor, GameObject& overAll,
                                Order spectatorOrder, Order playInfoListOrder) {
    m_plates.player = UIPlayStatusViewer::CreateObject(&behindMonitor);
    m_plates.player->Init();
    m_plates.spectator = UISpectatorStatusViewer::CreateObject(&ui);
    m_plates.spectator->Init();
    m_plates.spectator->SetSortingOrder(spectatorOrder);
    m_plates.playInfoList =
        Util::CreateObject<MiniGamePlayInfoListViewer>(&ui, "MiniGamePlayInfoListViewer", false);
    m_plates.playInfoList->Init();
    // Kept for later: FillPlayInfoList() applies it, once the players are known.
    m_plates.playInfoListOrder = playInfoListOrder;
    m_plates.cantPlay =
        Util::CreateObject<UIReconnectingCantPlayViewer>(&ui, "UIReconnectingCantPlayViewer", false);
    m_plates.cantPlay->Init();
    m_plates.cantPlay->SetSortingOrder(spectatorOrder);
    m_plates.practice = UIPracticeViewer::CreateObject(&overAll, false);
    m_plates.practice->Init();
}

void MiniGameTurns::AddCutin(GameObject& parent, const CutinFacts& facts, Order order) {
    // A game may build a cut-in of its own by facts.make; the others get the talking one.
    auto* cutin = facts.make ? facts.make(parent) : MakeCutin<MiniGameTalkCutinViewer>(parent);
    cutin->Init();
    cutin->Fill(facts);
    cutin->SetSortingOrder(order);
    cutin->SetDepth(order);
    m_startCutin = cutin;
}

void MiniGameTurns::AddMonitor(GameObject& parent, const MonitorFacts& facts, Order order) {
    auto* monitor = Util::CreateObject<MiniGamePictureMonitor>(&parent, "PlayOprationMonitor", false);
    monitor->Init();
    monitor->Fill(facts);
    monitor->SetSortingOrder(order);
    monitor->SetDepth(order);
    m_playOperationMonitor = monitor;
}

// ---------------------------------------------------------------------------------------------------------
// From turn to turn

Routine MiniGameTurns::OneFrame() { co_await NextFrame(); }

Routine MiniGameTurns::Wait() {
    co_await NextFrame();
    // Until this is set OnStartGame() begins nothing, however often it is asked.
    m_finishInit = true;
}

bool MiniGameTurns::OnStartGame() {
    // The order of the two tests matters: a call that comes before m_finishInit leaves m_hasBegun
    // alone, so the first turn still begins later, and just once.
    if (m_finishInit && !std::exchange(m_hasBegun, true)) {
        FillPlayInfoList();
        for (int32_t userId : m_userIds) {
            // Both stay on until OnPlayArrived() takes back the one for the run whose value has
            // come.
            isSetReconnectingPointPractice[userId] = isSetReconnectingPointProduction[userId] = true;
            const UserInfoPtr user = GetUserInfoData(userId);
            isDisconnectBeforeTimeDict[userId] =
                user && user->m_disconnectState == DisconnectState::BEFORE_TIME;
        }
        Enter(Step::TURN);
    }
    // Becomes true at the end of the first BeginTurn(), when the scene is ready and uncovered.
    return _isReadyGame;
}

Routine MiniGameTurns::BeginTurn() {
    co_await NextFrame();
    RenewActiveUserData(m_turn.index);
    m_onShowWaitScreen();
    // Dark and silent, people would think that the game has stopped: the channel changes, the curtain opens.
    SoundManager& sounds = SoundManager::instance();
    if (m_turn.index > 0) {
        sounds.PlaySe(SeType::TV_NOISE, 0.5f);
    } else {
        PlayNoise(SeType::GIRISIEN_SE01, 0.35f);  // an audience that waits
    }
    // Whoever drops out from here on comes back to the beginning of a turn, not into a run:
    // OnStartReConnect() sends this point to Step::TURN.
    SetReconnectingPoint(ReConnectingPoint::END_PLAY);
    ReceiveLatePlays();
    co_await Meet(SyncCountType::START_GAME, SYNC_WAIT_TIMEOUT);
    SetTorimakiResult(m_turn.index, true);
    m_plates.playInfoList->SetStatePlaying(m_turn.index);
    co_await Seconds(TurnDelay());
    // Normally the values were taken when they arrived; this is the last chance before ResetTurn()
    // uses them. A frame passes only when they were read just now.
    if (TakeShareData()) co_await NextFrame();

    // Who never came was decided at the start, since a phone that has been away can't tell. Others may come
    // yet.
    for (int32_t userId : m_userIds)
        if (!UserInfoList::instance().IsAway(userId)) isDisconnectBeforeTimeDict[userId] = false;
    // Still behind the wait screen, so nobody sees the scene jump back to its start.
    ResetTurn();
    co_await NextFrame();
    // FollowTheOthers() leaves the fade opaque when it breaks off a turn; without this line the
    // new one would stay hidden.
    m_reEntryFade->SetAlpha(0.0f);
    m_onHideWaitScreen();
    if (m_turn.index > 0) sounds.PlaySe(SeType::TRANSITION_SCENE);
    _isReadyGame = true;
}

// Brings a turn to its start without meeting anybody. BeginTurn(), RefreshReconnecting() and
// ResetOnePlayer() share it, so it has to work in the middle of a turn as well.
void MiniGameTurns::ResetTurn() {
    StopNoise();
    StopAllSeControll();  // loops of a turn that was left before its end
    // Set ahead of the two resets below, so that they already find the mode of the turn's first
    // run.
    _m_playMode = m_practiceEnabled ? PlayMode::PRACTICE : PlayMode::PRODUCTION;
    ResetForTurn();
    ResetParam();
    // The receivers were added switched off; from here on the reports that have queued up are
    // counted.
    m_messages.SetActive(m_keys.returned, true);
    for (SyncCountType type : EnumValues<SyncCountType>()) m_messages.SetActive(KeyOf(type), true);
    // A turn can be reset more than once, and two watchers would both try to end it.
    m_followTheOthers.Stop();
    m_followTheOthers = StartRoutine(FollowTheOthers());
    _initStartGameWait();
}

Routine MiniGameTurns::FinishPractice() {
    co_await WaitSyncForPractice();
    StartProduction();
}

Routine MiniGameTurns::WaitSyncForPractice() {
    ResetWaitSync();
    co_await NextFrame();
    // The dialog appears only when the others take longer than this delay. With false the wait
    // isn't marked as one for a result.
    StartResultWait(false, SYNC_WAIT_START_DELAY);
    co_await Meet(SyncCountType::PRACTICE_FINISH, SYNC_WAIT_TIMEOUT);
    // Counted after the meeting, since somebody may have dropped out during it. With nobody to
    // watch or wait for, both pauses are left out.
    const bool isAlone = PlayerCount() < 2;
    if (!isAlone && !m_turn.isOwn) co_await Seconds(PRACTICE_WATCH_DELAY);
    _EndResultWaitSync();
    if (!isAlone) co_await Seconds(PRACTICE_END_DELAY);
}

void MiniGameTurns::StartProduction() {
    StopNoise();
    ResetPracticeFinishCantPlay();
    ResetForProduction();
    // Changes only now: ResetForProduction() is still called under the mode before it.
    _m_playMode = PlayMode::PRODUCTION;
    Enter(Step::PLAY);
}

// Who missed just the practice may play the run that counts, so his mark and the notice are taken
// away. If a result for that run exists already, the method returns earlier and the notice stays.
void MiniGameTurns::ResetPracticeFinishCantPlay() {
    // He came back during his run that counts, which the computer has played for him.
    if (m_turn.isOwn && ProductionResult(m_turn.userId) != GameResusltType::NONE)
        return SetPlayerReconnected(m_turn.userId, PlayMode::PRODUCTION);
    ResetReconnected();
    m_plates.cantPlay->gameObject().SetActive(false);
}

void MiniGameTurns::FillResult() {
    _EndResultWaitSync();
    // Has to come first: the record read back below decides about the special sound.
    WriteRecord(m_turn.index);
    SetResultPlayerInfo();
    std::shared_ptr<UserGameData> record = GetUserGameData(m_turn.userId);
    if (record && record->resusltType == GameResusltType::CHICKEN &&
        record->score >= ResultStage::LITTLE_ZUZUBELL_POINT)
        m_resultStage->SetResultSeLittleZuzubell();
}

void MiniGameTurns::SetResultPlayerInfo() {
    const UserInfoPtr& now = activePlayerInfo();
    m_resultStage->SetNowInfo(AvatarOf(now), now->m_userName, m_turn.userId);
    // With three players, index 2 gives 3, which is past the end: the last one has no successor to
    // announce.
    size_t next = static_cast<size_t>(m_turn.index) + 1;
    if (next >= m_userIds.size()) return m_resultStage->SetNextInfo(false);
    UserInfoPtr user = GetUserInfoData(m_userIds[next]);
    // Somebody without user data still needs a name to show.
    if (!user) user = dummyUserInfoData();
    m_resultStage->SetNextInfo(true, AvatarOf(user), user->m_userName, m_userIds[next]);
}

void MiniGameTurns::PlayInterlude() {
    // The music was noted by SetReconnectingPoint() at the cut-in. If none was playing then,
    // nothing starts here.
    if (m_music != SoundManager::BgmType::NONE) SoundManager::instance().PlayBgm(m_music, 0.5f, 0.6f);
}

void MiniGameTurns::LeaveMusicFor(SeType noise, float fade, float volume) {
    SoundManager::instance().StopBgm(fade);
    PlayNoise(noise, volume);
}

void MiniGameTurns::PlayNoise(SeType noise, float volume) {
    // The same noise simply runs on, and the volume of the second call is ignored.
    if (m_noise == noise) return;
    StopNoise();
    m_noise = noise;
    CreateSeControll(noise);
    SetLoopSeControll(noise);
    SoundManager& sounds = SoundManager::instance();
    sounds.PlaySeControllMiniGame(m_minigameId, noise, 0.0f);
    sounds.SetVolumeSeControllMiniGame(m_minigameId, noise, volume, 0.5f);
}

void MiniGameTurns::StopNoise() {
    // The exchange forgets the noise while stopping it, so a second call does nothing and
    // PlayNoise() can start the same one again.
    if (m_noise != SeType::NONE) StopSeControll(std::exchange(m_noise, SeType::NONE), 0.3f);
}

void MiniGameTurns::PlayClimax(SeType own, SeType body, float silence) {
    SoundManager::instance().PlayClimax(own, body, silence);
}

// No game can hold up a match. Once the active player's phone has come to the next meeting, it waits for the
// others no longer than this; whoever still shows the turn then, since he is slow or waits for something that
// doesn't come, leaves it as well. Nobody sends a substitute's play: where OnTurnMissed() can't tell it, he
// stays for it as long again.
Routine MiniGameTurns::FollowTheOthers() {
    // The active player's phone sets the pace and needs no watcher.
    if (m_turn.isOwn) co_return;
    co_await Until([this] { return IsTurnOver(); });
    const float patience = IsLastTurn() ? SYNC_WAIT_TIMEOUT_ENDGAME : SYNC_WAIT_TIMEOUT;
    // The clock starts when the others are known to have moved on, not when the turn began, and it
    // doesn't use the game's scaled time.
    co_await Until([=, this, since = Time::Real()] {
        const double waited = Time::Real() - since;
        // Asked anew at each check: if the substitute's result comes after one and a half times
        // the patience, the wait ends there instead of going on to twice.
        const bool mustSee = PlaysSubstitute() && !KnowsSubstitute() &&
                             ProductionResult(m_turn.userId) == GameResusltType::NONE;
        return waited > static_cast<double>(mustSee ? 2.0f * patience : patience);
    });
    LogWarning(std::string(TURN_MISSED));
    _EndResultWaitSync();
    StopRoutines();  // none of what the turn has begun may reach into the next
    m_resultStage->Close();
    // A game needn't have made each of these, hence the test for null.
    for (Component* shown : std::initializer_list<Component*>{
             m_startCutin.get(), m_playOperationMonitor.get(), m_productionInfo.get()})
        if (shown) shown->gameObject().SetActive(false);
    HidePlates(0.0f, true);
    SetTimeScale(DEFAULT_TIME_SCALE);
    m_reEntryFade->SetAlpha(1.0f);  // the next turn uncovers it
    // OnTurnMissed() is to find the mode of the run that counts, even when the turn was left in
    // its practice.
    _m_playMode = PlayMode::PRODUCTION;
    OnTurnMissed();
    EndTurn();
}

// For the player's phone; when he is away, for any other.
bool MiniGameTurns::IsTurnOver() const {
    const SyncCountType type = IsLastTurn() ? SyncCountType::END_GAME : SyncCountType::START_GAME;
    // The sign that a turn is over is a report for the meeting after it. During turn 0 of 3 that
    // is the start under the name of player 1; in the last turn it is the end, and adding 1 there
    // would reach past the list of players. No report yet means not over.
    const auto there =
        BarrierOf(type).GetReports().Get(MeetingOf(type, m_turn.index + (IsLastTurn() ? 0 : 1)));
    return there && (isDisconnect() || std::ranges::count(*there, m_turn.userId) > 0);
}

void MiniGameTurns::EndTurn() {
    // The watcher reads m_turn, which is about to move on, and would take the next turn for the
    // one it guards.
    m_followTheOthers.Stop();
    ResetReconnected();
    // BeginTurn() takes the index as it finds it, so the step to the next player happens here,
    // once a turn.
    Enter(m_turn.Next(m_userIds) ? Step::TURN : Step::END);
}

// Replaces what a record holds except for its user id and rank, which stay as they were whatever
// `values` says. Without a record for this user nothing is stored.
void MiniGameTurns::StoreRecord(int32_t userId, UserGameData values) {
    std::shared_ptr<UserGameData> record = GetUserGameData(userId);
    if (!record) return;
    values.userId = record->userId;
    values.rank = record->rank;
    *record = std::move(values);
}

Routine MiniGameTurns::EndGameWait() {
    // When everybody arrives within a second the wait screen never shows, as its delayed start is
    // stopped below.
    RoutineHandle waitScreen = ExecDelay(1.0f, Bind(this, [this] { m_onShowWaitScreen(); }));
    ReceiveLatePlays();
    co_await Meet(SyncCountType::END_GAME, SYNC_WAIT_TIMEOUT_ENDGAME);
    waitScreen.Stop();
    // All are written once more, not just the last: plays may have arrived late, some during the
    // meeting itself.
    for (size_t i = 0; i < m_userIds.size(); ++i) WriteRecord(static_cast<int32_t>(i));
    if (!isOnePlayer()) {
        RPCManager::instance().pgm->ClearRPCData(m_minigameId);
        SoundManager::instance().ClearControllAudioSe();
        SoundManager::instance().ClearControllAudioBgm();
    }
    SoundManager::instance().StopBgm(0.3f);
    m_onFinishGame();
    Enter(Step::IDLE);
}

// ---------------------------------------------------------------------------------------------------------
// Whose turn it is

void MiniGameTurns::RenewActiveUserData(int32_t activePlayerIndex) {
    m_turn.Set(m_userIds, activePlayerIndex, myUserId());
    // Lets a developer see his own turn as an onlooker does, since isOwn is what tells the two
    // apart.
    if (DEVELOPMENT && debSpectator) m_turn.isOwn = false;
}

bool MiniGameTurns::IsPlayer(int32_t userId) const { return std::ranges::count(m_userIds, userId) != 0; }

// Of four players with one who can't play this gives 3. Below 2 there is nobody to wait for.
int32_t MiniGameTurns::PlayerCount() const {
    return static_cast<int32_t>(m_userIds.size()) - GetCantPlayingUserNum(false);
}

int32_t MiniGameTurns::myUserId() { return UserSaveData::instance().m_id(); }

std::shared_ptr<const Texture> MiniGameTurns::LoadingIcon() {
    return IconDataManager::instance().LoadingIcon();
}

std::shared_ptr<const Texture> MiniGameTurns::AvatarOf(const UserInfoPtr& user) {
    // Covers both a missing user and one without a picture, so callers needn't check either.
    return user && user->m_texAvatar ? user->m_texAvatar : LoadingIcon();
}

std::shared_ptr<const Texture> MiniGameTurns::PlayerHead() { return HeadOf(AvatarOf(activePlayerInfo())); }

// ---------------------------------------------------------------------------------------------------------
// Shared values

void MiniGameTurns::CreateInitShareData() {
    BaseGameSceneController::CreateInitShareData();
    if (m_initShareDataList) SetShareData();  // only the master has a list now
}

void MiniGameTurns::OnSetInitShareSendData() { TakeShareData(); }

// May be called from several places, as the first call that finds the players does the reading.
// True means that this very call did it.
bool MiniGameTurns::TakeShareData() {
    if (_isGetShareData || m_userIds.empty()) return false;
    GetShareData();
    _isGetShareData = true;
    return true;
}

// The list must exist, and each player must get equally many values in the same order, because
// PlayerValue() finds them by dividing. They travel as whole numbers; where ToWhole() counts in
// millionths, 0.5 goes out as 500000.
void MiniGameTurns::SharePlayerValues(std::initializer_list<float> values) {
    for (float value : values) m_initShareDataList->push_back(ToWhole(value));
}

// The values lie player after player. With 3 players and 6 entries each has 2, so player 1 finds
// his place 1 at 1 * 2 + 1 = 3. A place he has no value for, or a missing list, gives `lowest`.
float MiniGameTurns::PlayerValue(int32_t playerIndex, size_t place, float lowest, float highest) const {
    // At least 1, so that the division below holds before any player is known.
    const size_t players = std::max<size_t>(m_userIds.size(), 1);
    const size_t each = m_initShareDataList ? m_initShareDataList->size() / players : 0;
    if (place >= each) return lowest;
    return FromWhole(
        GetShareValue(static_cast<size_t>(playerIndex) * each + place, ToWhole(lowest), ToWhole(highest)));
}

std::vector<float> MiniGameTurns::PlayerValues(size_t place, float lowest, float highest) const {
    std::vector<float> values;
    for (size_t i = 0; i < m_userIds.size(); ++i)
        values.push_back(PlayerValue(static_cast<int32_t>(i), place, lowest, highest));
    return values;
}

// ---------------------------------------------------------------------------------------------------------
// Plates and cut-ins

void MiniGameTurns::FillPlayInfoList() {
    m_plates.playInfoList->SetUserIds(m_userIds);
    m_plates.playInfoList->SetSortingOrder(m_plates.playInfoListOrder);
    m_plates.playInfoList->SetDepth(0);
}

// Fills the rows of those who had their turn before: for index 2 these are rows 0 and 1.
void MiniGameTurns::SetTorimakiResult(int32_t activePlayerIndex, bool withSetDontPlaying) {
    if (activePlayerIndex >= static_cast<int32_t>(m_userIds.size())) return;
    for (int32_t i = 0; i < activePlayerIndex; ++i) {
        // Comes before the result, which replaces it. Whoever has none keeps this mark.
        if (withSetDontPlaying) m_plates.playInfoList->SetStateDontPlaying(i);
        GameResusltType result = ProductionResult(m_userIds[static_cast<size_t>(i)]);
        if (result != GameResusltType::NONE) m_plates.playInfoList->SetStateResult(i, result);
    }
}

Routine MiniGameTurns::ShowStartCutin() {
    if (!m_startCutin) co_return;
    m_startCutin->SetAvatar(AvatarOf(activePlayerInfo()), MatchingLink::SeatOf(m_turn.userId));
    co_await m_startCutin->ShowCutin();
    co_await m_startCutin->ShowUserInfo();
    co_await Seconds(1.5f);
    // The monitor comes while the cut-in still stands; the cut-in goes last.
    co_await ShowOperationMonitor();
    co_await m_startCutin->Hide();
}

Routine MiniGameTurns::ShowOperationMonitor() {
    // The instructions are shown for a first play only, and not on a phone that has come back, as
    // the others are further on by then.
    if (!m_playOperationMonitor || !isFirstPlay() || isSelfReconnected) co_return;
    co_await m_playOperationMonitor->Show();
    co_await m_playOperationMonitor->WaitLoopCnt(1.0f);
    m_playOperationMonitor->StartCountDown();
    co_await Until([this] { return m_playOperationMonitor->GetCountDownTime() < 1; });
    co_await m_playOperationMonitor->Hide();
}

void MiniGameTurns::ShowPlayerPlate(float delay) {
    // Decided at the call, not after the delay. ShowSpectatorViewer() is the counterpart, so a
    // caller can call both and one takes effect.
    if (!m_turn.isOwn) return;
    ExecDelay(delay, Bind(this, [this] {
                  m_plates.player->SetState(UIPlayStatusViewer::State::PLAYER);
                  m_plates.player->Show();
              }));
}

void MiniGameTurns::ShowSpectatorViewer(float delay) {
    if (m_turn.isOwn) return;
    ExecDelay(delay, Bind(this, [this] {
                  m_plates.spectator->Show();
                  m_plates.playInfoList->Show();
              }));
}

// Touches the spectator's plate alone; the list of the players stays as it is.
void MiniGameTurns::ShowWatching(bool on) {
    if (m_turn.isOwn) return;
    if (on) {
        m_plates.spectator->Show();
    } else {
        m_plates.spectator->Hide();
    }
}

void MiniGameTurns::HidePlates(float delay, bool withPractice) {
    // A negative delay switches the plates off at once. From 0 on they go by their own Hide(),
    // started through ExecDelay().
    if (delay < 0.0f) {
        m_plates.player->gameObject().SetActive(false);
        m_plates.spectator->gameObject().SetActive(false);
        m_plates.playInfoList->Hide();  // it goes on taking the onlookers' figures
        m_plates.cantPlay->gameObject().SetActive(false);
        if (withPractice) m_plates.practice->gameObject().SetActive(false);
        return;
    }
    ExecDelay(delay, Bind(this, [this, withPractice] {
                  m_plates.player->Hide(0.5f);
                  m_plates.spectator->Hide();
                  m_plates.playInfoList->Hide();
                  m_plates.cantPlay->Hide();
                  if (withPractice) m_plates.practice->Hide();
              }));
}

void MiniGameTurns::ShowReconnectingCantPlay() { m_plates.cantPlay->Show(); }

// Does nothing in a game without practice. Before the practice it puts up the sign and returns
// without waiting; before the run that counts it holds up the play until the announcement is gone.
Routine MiniGameTurns::AnnounceRun(float standing) {
    if (!m_practiceEnabled) co_return;
    if (IsPractice()) {
        m_plates.practice->Show();
        co_return;
    }
    m_plates.practice->Hide(true);
    ShowWatching(false);
    // Stored before the announcement, so that a phone lost during it comes back to the run that
    // counts and not to the practice.
    SetReconnectingPoint(ReConnectingPoint::VIEW_PRODUCTION);
    co_await m_productionInfo->Show();
    co_await Seconds(standing);
    co_await m_productionInfo->Hide();
    ShowWatching(true);
}

// ---------------------------------------------------------------------------------------------------------
// Messages, and where all meet

void MiniGameTurns::SendRPC(MessageKey key, const std::string& text, RealtimeTarget target) {
    RPCManager::instance().pgm->SendRPCData(
        m_minigameId, std::make_shared<RealtimeGameManager::RPCData>(key.number, text), target);
}

void MiniGameTurns::SendRPC(MessageKey key, std::initializer_list<MessageItem> fields) {
    SendRPC(key, MessageText(fields));
}

MessageKey MiniGameTurns::KeyOf(SyncCountType type) const {
    switch (type) {
        case SyncCountType::START_GAME: return m_keys.start;
        case SyncCountType::PRACTICE_FINISH: return m_keys.practice;
        case SyncCountType::END_GAME: return m_keys.end;
    }
}

// All are off at first: what comes early waits in its queue, also on a phone that is only coming back.
void MiniGameTurns::AddCommonReceivers() {
    for (SyncCountType type :  // the last one gets a number that two share
         {SyncCountType::END_GAME, SyncCountType::PRACTICE_FINISH, SyncCountType::START_GAME})
        if (KeyOf(type).number >= 0)
            m_messages.Add(
                KeyOf(type),
                Bind(this,
                     [this, type](const MessageFields& fields) {
                         const int32_t player = fields.Get(0, NONE_USER_ID);
                         const int32_t reporter = fields.Get(1, NONE_USER_ID);
                         // When the end shares its number with the starts, a single receiver
                         // serves both. A message without a player then means the end and goes to
                         // that barrier, whatever type this receiver was added for.
                         const bool isEnd = player == NONE_USER_ID;
                         if (!IsPlayer(reporter) || !(isEnd || IsPlayer(player))) return;
                         BarrierOf(isEnd ? SyncCountType::END_GAME : type).Report(player, reporter);
                     }),
                false, {.numbers = 2, .senderField = 1});
    // A number below 0 stands for a message that isn't used, and gets no receiver.
    if (m_keys.returned.number >= 0)
        m_messages.Add(m_keys.returned,
                       Bind(this,
                            [this](const MessageFields& fields) {
                                // A number that is no PlayMode is dropped.
                                if (auto mode = EnumFrom<PlayMode>(fields.Get(1, -1)))
                                    SetPlayerReconnected(fields.Get(0, NONE_USER_ID), *mode);
                            }),
                       false, {.numbers = 2, .senderField = 0});
}

// The player whose turn it is, or nobody at an end that shares its number with the starts.
int32_t MiniGameTurns::MeetingOf(SyncCountType type, int32_t turn) const {
    const bool isSharedEnd = type == SyncCountType::END_GAME && m_keys.end.number == m_keys.start.number;
    return isSharedEnd ? NONE_USER_ID : m_userIds[static_cast<size_t>(turn)];
}

Routine MiniGameTurns::Meet(SyncCountType type, float timeOut) {
    const int32_t player = MeetingOf(type, m_turn.index);
    // Reports are kept under the player whose turn it is, so a late one from an earlier turn can't
    // count for this meeting.
    SendRPC(KeyOf(type), {player, myUserId()});
    m_messages.SetActive(KeyOf(type), true);
    // Entered directly, so that this phone counts itself without relying on its own message.
    BarrierOf(type).Report(player, myUserId());
    auto allThere = BarrierOf(type).Meet(player, static_cast<int32_t>(m_userIds.size()), timeOut);
    co_await NextFrame();
    co_await std::move(allThere);
}

// ---------------------------------------------------------------------------------------------------------
// Waiting for a result

void MiniGameTurns::StartResultWait(bool startSync, float dialogDelay) {
    resultWaitSyncStart = startSync;
    resultWaitSyncEnd = false;
    m_resultWaitSince = Time::Real();
    // A delayed dialog from an earlier wait would otherwise open in the middle of this one.
    m_delayedDialog.Stop();
    m_delayedDialog = ExecDelay(dialogDelay, Bind(this, [this] { StartResultWaitSync(SYNC_WAIT_TIMEOUT); }));
}

bool MiniGameTurns::isSyncTimeout() const {
    // Without a wait under way this is false.
    return m_resultWaitSince && Time::Real() - *m_resultWaitSince > static_cast<double>(SYNC_WAIT_TIMEOUT);
}

// Ends a wait in both of its stages: the dialog that is still to come is stopped, the one that may
// be open is closed. FillResult() and FollowTheOthers() call it without asking whether a wait has
// begun.
void MiniGameTurns::_EndResultWaitSync() {
    resultWaitSyncEnd = true;
    m_resultWaitSince.reset();
    m_delayedDialog.Stop();
    EndResultWaitSync();
}

void MiniGameTurns::ResetWaitSync() {
    // Must come before the flags are cleared, since it sets resultWaitSyncEnd itself.
    _EndResultWaitSync();
    resultWaitSyncStart = resultWaitSyncEnd = resultWaitSyncTimeout = false;
}

// ---------------------------------------------------------------------------------------------------------
// Coming back

void MiniGameTurns::SetReconnectingPoint(ReConnectingPoint reconnectingPoint) {
    const SoundManager& sounds = SoundManager::instance();
    // Done ahead of the test below, so that PlayInterlude() has its music even when nobody takes
    // the state.
    if (reconnectingPoint == ReConnectingPoint::VIEW_CUTIN && sounds.isBgmPlaying())
        m_music = sounds.prevBgmType;
    if (reconnectingPoint == ReConnectingPoint::NONE || !m_onSendReconnectiongData) return;
    // The point has to be set before the call: the state that OnGetReConnectData() writes contains
    // it.
    m_reconnectingPoint = reconnectingPoint;
    m_onSendReconnectiongData();
}

void MiniGameTurns::SetRunReconnectingPoint() {
    SetReconnectingPoint(IsPractice() ? ReConnectingPoint::PLAY_PRACTICE
                                      : ReConnectingPoint::PLAY_PRODUCTION);
}

bool MiniGameTurns::isPlayerReconnected(int32_t userId, PlayMode mode) const {
    return (mode == PlayMode::PRACTICE ? isPlayerReconnectedDictPractice : isPlayerReconnectedDictProduction)
        .Get(userId);
}

void MiniGameTurns::SetPlayerReconnected(int32_t userId, PlayMode mode) {
    (mode == PlayMode::PRACTICE ? isPlayerReconnectedDictPractice : isPlayerReconnectedDictProduction)
        .Set(userId, true);
}

void MiniGameTurns::OnPlayArrived(int32_t userId, PlayMode mode) {
    (mode == PlayMode::PRACTICE ? isSetReconnectingPointPractice : isSetReconnectingPointProduction)
        .Set(userId, false);
}

// The order is part of the stored state: OnGetReConnectData() writes the flags in it and
// OnSetReConnectData() gives them back by position. Another order on one side would swap their
// meanings.
std::vector<PlayerFlags*> MiniGameTurns::ReEntryFlags() {
    return {&isDisconnectBeforeTimeDict, &isPlayerReconnectedDictPractice, &isPlayerReconnectedDictProduction,
            &isSetReconnectingPointPractice, &isSetReconnectingPointProduction};
}

void MiniGameTurns::OnStartReConnect() {
    // Keeps OnStartGame() from beginning the match a second time.
    m_hasBegun = true;
    // Between two turns there is no scene to rebuild, so the phone joins the meeting at the start
    // of the turn like the others.
    Enter(m_reconnectingPoint == ReConnectingPoint::END_PLAY ? Step::TURN : Step::RE_ENTRY);
}

void MiniGameTurns::OnReEntry() { m_plates.playInfoList->SetStatePlaying(m_turn.index); }

Routine MiniGameTurns::RefreshReconnecting() {
    co_await NextFrame();
    if (m_reEntryFade) m_reEntryFade->SetAlpha(1.0f);  // nobody sees how the scene is rebuilt
    // The index comes from the stored state; whether the turn is this phone's own has to be worked
    // out again.
    RenewActiveUserData(m_turn.index);
    ResetTurn();
    isSelfReconnected = true;
    co_await NextFrame();
    OnReEntry();

    // Who comes back in his own turn doesn't play it: the computer does, on every phone.
    bool toResult = false;
    PlayMode missed = PlayMode::PRODUCTION;
    switch (m_reconnectingPoint) {
        // ResetTurn() has just set the turn's first mode, so this is the practice where there is
        // one and otherwise the run that counts.
        case ReConnectingPoint::VIEW_CUTIN: missed = m_playMode(); break;
        case ReConnectingPoint::PLAY_PRACTICE: missed = PlayMode::PRACTICE; break;
        case ReConnectingPoint::PLAY_PRODUCTION:
        case ReConnectingPoint::VIEW_PRODUCTION: break;
        // At any other point the run is over and just its result is left to show.
        default: toResult = true;
    }
    // Set before OnCantPlay() and the rebuilding, which work on the run that was missed.
    _m_playMode = missed;
    if (!toResult) OnCantPlay();
    if (m_turn.isOwn) {
        if (!toResult) ShowReconnectingCantPlay();
        // The others learn from this which run he can't play. The line after it notes the same on
        // this phone.
        SendRPC(m_keys.returned, {m_turn.userId, static_cast<int32_t>(missed)});
        SetPlayerReconnected(m_turn.userId, missed);
    }
    switch (m_reconnectingPoint) {
        case ReConnectingPoint::VIEW_CUTIN: co_await ReconnectingViewCutin(); break;
        case ReConnectingPoint::PLAY_PRACTICE: co_await ReconnectingPlayPractice(); break;
        case ReConnectingPoint::PLAY_PRODUCTION: co_await ReconnectingPlayProduction(); break;
        case ReConnectingPoint::VIEW_PRODUCTION: co_await ReconnectingViewProduction(); break;
        default: SoundManager::instance().StopBgm(); co_await ReconnectingViewResult();
    }
    // Makes sure that the scene is visible, even if the rebuilding didn't end with a fade of its
    // own.
    if (m_reEntryFade) m_reEntryFade->SetAlpha(0.0f);
    Enter(toResult ? Step::RESULT : Step::PLAY);
}

Routine MiniGameTurns::FadeOutForReconnecting() {
    co_await Seconds(0.1f);
    if (m_reEntryFade) m_reEntryFade->Fade(0.0f, 0.2f, &MyTween::EaseLiner);
    // As long as the fade takes; with the pauses around it the whole lasts 0.4 s.
    co_await Seconds(0.2f);
    co_await Seconds(0.1f);
}

void MiniGameTurns::CoverScene() {
    m_reEntryFade->SetColor({0.0f, 0.0f, 0.0f});  // a practice may have faded to white
    m_reEntryFade->Fade(0.6f, 1.0f, 0.2f, &MyTween::EaseLiner);
}

Routine MiniGameTurns::ReturnToPlay(SoundManager::BgmType bgm) {
    SoundManager::instance().PlayBgm(bgm);
    // Each of the two returns at once on the wrong side, so the player gets his plate and an
    // onlooker the others.
    ShowPlayerPlate(0.2f);
    ShowSpectatorViewer(0.2f);
    // Only then: a play whose result is known already hides them at once.
    co_await FadeOutForReconnecting();
}

Routine MiniGameTurns::ReturnToCutin(SoundManager::BgmType bgm) {
    SoundManager::instance().PlayBgm(bgm);
    // Here the scene is uncovered first, unlike in ReturnToPlay(), since the cut-in that follows
    // is meant to be seen from its beginning.
    co_await FadeOutForReconnecting();
    ShowPlayerPlate(0.2f);
    co_await ShowCutinAgain();
}

// ---------------------------------------------------------------------------------------------------------
// Developers

void MiniGameTurns::DebReset() {
    debWaitResult = debSpectator = false;
    debTimeScale = DEFAULT_TIME_SCALE;
    SetTimeScale(DEFAULT_TIME_SCALE);
}

void MiniGameTurns::ResetOnePlayer() {
    if (!isOnePlayer()) return;
    RenewActiveUserData(0);
    ClearPlays();
    // A fresh list, as SharePlayerValues() appends: 2 old values and 2 new ones would make 4 for
    // the one player, and he would go on reading the old.
    m_initShareDataList.emplace();
    SetShareData();
    GetShareData();
    // The values were read just above; this keeps TakeShareData() from doing it again.
    _isGetShareData = true;
    ResetTurn();
    m_reEntryFade->SetAlpha(0.0f);
    Enter(Step::OPENING);
}

// A negative scale counts as 0, so time can stand still but not run backwards.
void MiniGameTurns::SetTimeScale(float timeScale) { Time::SetScale(std::max(0.0f, timeScale)); }

}  // namespace game
