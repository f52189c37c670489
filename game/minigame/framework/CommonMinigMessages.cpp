// What the second template's phones tell each other: who is ready, what was played, who ran out of time or
// came back; and what a returning phone is sent.
#include <algorithm>
#include <cmath>

#include "engine/base/Fields.h"
#include "engine/kernel/Log.h"
#include "game/core/ConstantsType.h"
#include "game/core/Util.h"
#include "game/minigame/framework/CommonMinigTempleteY.h"
#include "game/net/RPCManager.h"

namespace game {
namespace {

constexpr float DEFAULT_SUBSTITUTE = 0.8f;

}  // namespace

// ---------------------------------------------------------------------------------------------------------
// Receiving

void CommonMinigTempleteY::ClearRPCData() { RPCManager::instance().pgm->ClearRPCData(m_minigameId); }

// Build() registers these once, and the listening is then switched on and off turn by turn.
// Messages about the player whose turn it is are compared with m_turn when they arrive, so the
// same receivers serve each turn.
void CommonMinigTempleteY::AddReceivers() {
    constexpr MessageCheck OWN{.numbers = 1, .senderField = 0};  // nobody speaks for somebody else
    RecvCallBack_Add(SendKey::TAP, Bind(this, [this](const MessageFields& fields) {
                         if (fields.IsFrom(m_turn.userId)) m_hasHeard = true;
                     }));
    RecvCallBack_Add(SendKey::PLAYING,
                     Bind(this,
                          [this](const MessageFields& fields) {
                              if (!fields.IsFrom(m_turn.userId)) return;
                              // RelayPlay() eases towards this value rather than jumping to it,
                              // and takes a long silence for a lost phone, hence the reset below.
                              m_pull.relayed = fields.Get(1, 0.0f);
                              m_pull.silence = 0.0f;
                              OnPlaying(fields);
                          }),
                     false, {.numbers = 2, .senderField = 0});
    RecvCallBack_Add(SendKey::TIMEOUT, Bind(this, &CommonMinigTempleteY::OnTimeout), false, OWN);
    // Each mode has a key of its own, and the captured mode tells OnPlayData() which table the
    // play belongs in.
    for (PlayMode mode : EnumValues<PlayMode>())
        RecvCallBack_Add(PlayKey(mode),
                         Bind(this, [this, mode](const MessageFields& fields) { OnPlayData(fields, mode); }),
                         false, OWN);
}

// The player's phone measures his play itself, so only onlookers listen. This depends on whose
// turn it is and must be called again after each change of turn or reset of the receivers.
void CommonMinigTempleteY::SetPlayReceivers() {
    for (PlayMode mode : EnumValues<PlayMode>()) RecvCallBack_SetActive(PlayKey(mode), !isActivePlayer());
    RecvCallBack_SetActive(SendKey::PLAYING, !isActivePlayer());
}

// Besides raising the flag that receiveTimeout() reads, it stores a play with PROGRESS_TIMEOUT, so
// that those who wait for a play find one. A mode that can't be read drops the whole message.
void CommonMinigTempleteY::OnTimeout(const MessageFields& fields) {
    std::optional<PlayMode> mode = EnumFrom<PlayMode>(fields.Get(1, 0));
    if (!mode) return;
    int32_t userId = fields.Get(0, NONE_USER_ID);
    TimeoutDict(*mode).Set(userId, true);
    SavePlayData(userId, PROGRESS_TIMEOUT, false, *mode);
}

// ---------------------------------------------------------------------------------------------------------
// Plays

void ProgressPlay::SetParam(float progress_, GameResusltType gameResType, bool npcFlg) {
    m_progress = Fixed::Fix(progress_);
    m_gameResType = gameResType;
    m_npcFlg = npcFlg;
}

void ProgressPlay::SetAddData(const std::string& text) {
    if (!text.empty()) m_sendAddData = text;
}

// The first four fields are fixed and the rest belongs to the game: of six fields, the last two
// land in m_addDataVals. Fewer than four are refused before anything is changed, while an unknown
// grade is taken as NONE.
bool ProgressPlay::SetPlayData(const MessageFields& vals) {
    constexpr size_t FIXED_FIELDS = 4;
    if (vals.size() < FIXED_FIELDS) return false;
    m_userId = vals.Get(0, -1);
    m_progress = Fixed::Fix(vals.Get(1, CommonMinigTempleteY::PROGRESS_OVER));
    m_npcFlg = vals.Get(2, false);
    m_gameResType = EnumFrom<GameResusltType>(vals.Get(3, 0)).value_or(GameResusltType::NONE);
    m_addDataVals.assign(vals.begin() + FIXED_FIELDS, vals.end());
    return true;
}

// The order must remain that of SetPlayData(), which reads by position. The game's own data comes
// last because it may hold several fields. A delimiter follows each field, the last one too.
std::string ProgressPlay::GetSendData() const {
    std::string text;
    for (const std::string& field : {ToText(m_userId), ToText(m_progress), ToText(m_npcFlg),
                                     ToText(static_cast<int32_t>(m_gameResType)), m_sendAddData})
        text += field + std::string(MessageFields::DELIMITER);
    return text;
}

// ReadData() must take the same fields in the same order. Progress travels as a fixed-point
// integer.
void ProgressPlay::WriteData(ByteWriter& w) const {
    w.Int32(m_userId);
    w.Int32(Fixed::FloatToInt32(m_progress));
    w.Bool(m_npcFlg);
    w.Int32(static_cast<int32_t>(m_gameResType));
    w.Text(m_sendAddData);
    WriteValue(w, m_addDataVals);
}

ProgressPlay ProgressPlay::ReadData(ByteReader& r) {
    ProgressPlay play(r.Int32());
    play.m_progress = Fixed::IntToFloat(r.Int32());
    play.m_npcFlg = r.Bool();
    std::optional<GameResusltType> type = EnumFrom<GameResusltType>(r.Int32());
    // The reader is marked as failed but reading goes on, so a play is returned in either case;
    // the caller has to ask the reader whether it is usable.
    if (!type) r.Fail();
    play.m_gameResType = type.value_or(GameResusltType::NONE);
    play.m_sendAddData = r.Text();
    ReadValue(r, static_cast<std::vector<std::string>&>(play.m_addDataVals));
    return play;
}

void CommonMinigTempleteY::OnPlayData(const MessageFields& fields, PlayMode mode) {
    GamePlayData play;
    if (!play.SetPlayData(fields) || !IsPlayer(play.m_userId)) return;
    // Told before the play is stored, and before the move below empties it.
    OnPlayArrived(play.m_userId, mode);
    m_plays.Set(TableMode(mode), std::move(play));
}

// Saves first, then takes the stored play back out of the table to add the game's own data, so
// what is sent is what this phone keeps. The table has no such play if SavePlayData() refused the
// id.
void CommonMinigTempleteY::SendPlayData(float progress_, PlayMode mode) {
    if (!isActivePlayer() || isPlayerReconnected()) return;
    SavePlayData(m_turn.userId, progress_, isDisconnect(), mode);
    GamePlayData* play = m_plays.Of(TableMode(mode)).Find(m_turn.userId);
    if (!play) return;
    play->SetAddData(_sendPlayAddData);
    SendRPC(PlayKey(mode), play->GetSendData());
}

// The grade is always worked out from the progress, and the play is built anew: it has no
// additional data until SendPlayData() puts it in.
void CommonMinigTempleteY::SavePlayData(int32_t userId, float progress_, bool npcFlg, PlayMode mode) {
    if (!IsPlayer(userId)) return;
    GamePlayData play(userId);
    play.SetParam(progress_, GetGameResultType(CalcEvaluation(progress_)), npcFlg);
    m_plays.Set(TableMode(mode), std::move(play));
}

// ---------------------------------------------------------------------------------------------------------
// Players whom the computer stands in for

float CommonMinigTempleteY::GetDisconnectProg(int32_t playerIndex) const {
    // A negative index becomes a huge one by the cast, so it falls back to 0.8 just like one past
    // the end.
    size_t place = static_cast<size_t>(playerIndex);
    return place < disconnectProg.size() ? disconnectProg[place] : DEFAULT_SUBSTITUTE;
}
float CommonMinigTempleteY::GetDisconnectProgPractice(int32_t playerIndex) const {
    size_t place = static_cast<size_t>(playerIndex);
    return place < disconnectProgPractice.size() ? disconnectProgPractice[place] : DEFAULT_SUBSTITUTE;
}

float CommonMinigTempleteY::Substitute() const {
    const float drawn =
        IsPractice() ? GetDisconnectProgPractice(m_turn.index) : GetDisconnectProg(m_turn.index);
    return m_leavingIsOver ? SubstitutePlay(drawn, PROGRESS_OVER) : drawn;
}

// A play that did arrive is kept; the substitute, marked as the computer's, only fills a gap.
void CommonMinigTempleteY::OnTurnMissed() {
    if (PlaysSubstitute() && !ContainPlayData())
        SavePlayData(m_turn.userId, Substitute(), true, PlayMode::PRODUCTION);
}

// ---------------------------------------------------------------------------------------------------------
// A play that another phone measures

Routine CommonMinigTempleteY::AwaitPlayer(std::function<bool()> hasBegun) {
    // Cleared before listening starts, or a tap from an earlier wait would end this one at once.
    m_hasHeard = false;
    RecvCallBack_SetActive(SendKey::TAP, !isActivePlayer());
    // The player's phone leaves the loop when he may operate and has begun, the others when his
    // TAP arrives. Substitutes, returning players and plays already received end it too, since no
    // tap may ever come for them.
    while (!(isOperable() && hasBegun()) && !m_hasHeard) {
        if (PlaysSubstitute()) {
            co_await Seconds(0.3f);
            break;
        }
        if (isReconnectedPlayProduction()) break;
        if (!isActivePlayer() && !receiveTimeout()) {
            if (IsReceivePlayData()) break;
            if (isTimeout() && !resultWaitSyncStart) _StartResultWaitSync();
        }
        co_await NextFrame();
    }
    RecvCallBack_SetActive(SendKey::TAP, false);  // the next one belongs to the run that counts
    // This is what ends the same loop on the other phones.
    if (MeasuresHere()) SendRPC(SendKey::TAP, "");
    ResetWaitSync();
}

// Called while an onlooker's phone runs the play by itself; true means that progress is now final.
// A received play goes before a substitute, and that before the OVER of a returning player.
bool CommonMinigTempleteY::FollowPlay(bool isAtEnd) {
    if (ContainPlayData()) {
        float played = ActivePlayerPlayData().m_progress;
        // If 0.7 was played and progress is at 0.5, the scene runs on until it has passed 0.7 and
        // is then set back to exactly that. At the end of the run the value is taken wherever
        // progress stands.
        if (played >= progress && !isAtEnd && !isReconnectedPlayProduction()) return false;
        progress = played;
        return true;
    }
    if (PlaysSubstitute()) {
        const float substitute = Substitute();
        // The limit matters for a substitute beyond PROGRESS_MAX: passing PROGRESS_MAX is then
        // enough.
        if (progress <= std::min(substitute, PROGRESS_MAX)) return false;
        progress = substitute;
        SavePlayData(m_turn.userId, progress, true, m_playMode());
        return true;
    }
    if (isReconnectedPlayProduction()) {
        progress = PROGRESS_OVER;
        return true;
    }
    if (isAtEnd && !resultWaitSyncStart) _StartResultWaitSync();
    return false;
}

// The measuring phone passes its value on and ends when the game says so. The others ease after
// it, and end only on a finished play, a substitute or a return. After a time-out neither ends
// here, as the count-down takes over.
bool CommonMinigTempleteY::RelayPlay(const PullPace& pace, bool hasEnded, float value) {
    if (isBombExp || receiveTimeout()) return false;
    if (MeasuresHere()) {
        progress = ConvertToFixedDecimal(value);
        SendPlaying(pace);
        return hasEnded;
    }

    const bool hasCome = ContainPlayData(), isSubstitute = !hasCome && PlaysSubstitute();
    // Relayed values are kept within the range of the pull, whatever the other phone sent.
    float target = std::clamp(m_pull.relayed, pace.lowest, pace.highest);
    if (hasCome) {
        target = ActivePlayerPlayData().m_progress;
    } else if (isSubstitute) {
        target = Substitute();
    } else if (isReconnectedPlayProduction()) {
        target = PROGRESS_OVER;
    } else {
        m_pull.silence += Time::Delta();
        const bool isLost = isTimeout() || m_pull.silence > static_cast<float>(DEFAULT_TIMEOUT_SEC);
        if (isLost && !resultWaitSyncStart) _StartResultWaitSync();
    }

    // A share of the remaining way per call: with an ease of 0.2, 0.5 moves towards 1.0 by way of
    // 0.6 and 0.68. It would never quite arrive, so within pace.arrived the value is set to the
    // target below.
    progress += (target - progress) * (isSubstitute ? pace.substituteEase : pace.ease);
    if (!isReconnectedPlayProduction()) {
        if ((!hasCome && !isSubstitute) || std::abs(target - progress) > pace.arrived) return false;
    }
    progress = target;
    if (isSubstitute) SavePlayData(m_turn.userId, progress, true, m_playMode());
    return true;
}

void CommonMinigTempleteY::SendPlaying(const PullPace& pace) {
    constexpr int32_t A_SECOND = 60;
    // At rest a value goes out every 60 calls. Once something has changed, sendEvery applies to
    // all calls since the last message: with sendEvery 6, the first change after 30 quiet calls is
    // sent at once.
    progress != m_pull.last ? ++m_pull.changed : ++m_pull.unchanged;
    m_pull.last = progress;
    // Also when it rests again: the others shouldn't wait a second for the end of a quick pull.
    const int32_t longest = m_pull.changed > 0 ? pace.sendEvery : A_SECOND;
    if (m_pull.changed + m_pull.unchanged < longest) return;
    m_pull.changed = m_pull.unchanged = 0;
    const std::string own = PlayingData();
    SendRPC(SendKey::PLAYING,
            {m_turn.userId, progress, own.empty() ? MessageItem(nullptr) : MessageItem(own)});
}

// ---------------------------------------------------------------------------------------------------------
// Waiting for others

Routine CommonMinigTempleteY::WaitSyncForPractice() {
    // This function is no coroutine itself, so the count-down stops at the call and not when the
    // returned routine first runs.
    StopCountDown();
    return MiniGameTurns::WaitSyncForPractice();
}

void CommonMinigTempleteY::ResetForProduction() {
    ResetCountDown();
    SetPlayReceivers();
    m_eval = Evaluation::OVER;
    progress = 0.0f;
}

// Looks after a wait that was begun elsewhere. A play that has arrived ends it; past the limit, a
// bomb still on screen is set off 1.5 seconds later, and without one the turn is stored as OVER.
void CommonMinigTempleteY::UpdateSync() {
    if (!resultWaitInSync()) return;
    if (ContainPlayData()) return _EndResultWaitSync();
    if (!isSyncTimeout()) return;
    _EndResultWaitSync();
    resultWaitSyncTimeout = true;
    if (PlaysSubstitute()) return;  // the game takes his substitute
    if (isBombStart && !isBombEnd) {
        ExecDelay(1.5f, Bind(this, [this] { SetForcedBombExp(true); }));
    } else {
        // Closed before saving, so that a late play doesn't overwrite the OVER.
        RecvCallBack_SetActive(PlayKey(m_playMode()), false);
        SavePlayData(m_turn.userId, PROGRESS_OVER, false, m_playMode());
    }
}

bool CommonMinigTempleteY::PassedSyncTime(float startSyncTime) {
    return static_cast<float>(Time::Game()) - startSyncTime > SYNC_WAIT_TIMEOUT + SYNC_WAIT_START_DELAY;
}

PlayerFlags& CommonMinigTempleteY::TimeoutDict(PlayMode mode) {
    return TableMode(mode) == PlayMode::PRACTICE ? receiveTimeoutDictPractice : receiveTimeoutDictProduction;
}

bool CommonMinigTempleteY::receiveTimeout() const {
    // TimeoutDict() hands out a table for writing and so isn't const; the cast lets this query
    // share its choice of table.
    return const_cast<CommonMinigTempleteY*>(this)->TimeoutDict(m_playMode()).Get(m_turn.userId);
}

// ---------------------------------------------------------------------------------------------------------
// Coming back

std::vector<PlayerFlags*> CommonMinigTempleteY::ReEntryFlags() {
    std::vector<PlayerFlags*> flags = MiniGameTurns::ReEntryFlags();
    flags.push_back(&receiveTimeoutDictPractice);
    flags.push_back(&receiveTimeoutDictProduction);
    return flags;
}

}  // namespace game
