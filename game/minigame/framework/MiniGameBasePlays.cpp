// The first template's plays: how they are graded, stored, sent, and told to a phone that comes back.
#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/kernel/Phone.h"
#include "game/core/Util.h"
#include "game/minigame/framework/MiniGameBaseTemplete.h"

namespace game {

using Templete = MiniGameBaseTemplete;

// ---------------------------------------------------------------------------------------------------------
// Grades

int32_t Templete::GetResultListIndex(float playData) const {
    // Cut off before it is compared, so that phones with slightly different floats still choose
    // the same row.
    float value = ConvertToFixedDecimal(playData);
    if (value < THRESHOLD_ZERO) return 0;
    if (value == THRESHOLD_ZERO) return 1;
    // The first border that isn't below the value wins, so the rows must stand in rising order.
    // With borders 0, 0.5 and 1.0, a value of 0.7 gives row 2; 1.2 is beyond the last border and
    // falls back to row 0, like a value below THRESHOLD_ZERO.
    for (size_t i = 1; i < _resultStatusList.size(); ++i)
        if (value <= _resultStatusList[i].border) return static_cast<int32_t>(i);
    return 0;
}

Templete::ResultStatus Templete::GetResultStatus(float playData) const {
    auto index = static_cast<size_t>(GetResultListIndex(ConvertToFixedDecimal(playData)));
    return index < _resultStatusList.size() ? _resultStatusList[index]
                                            : ResultStatus{.border = THRESHOLD_OVER};
}

// Ends the taking of messages for this run before it is graded; ResetForProduction switches the
// receivers of plays on again. The re-entry point is set first.
Templete::State Templete::GradeRun() {
    SetRunReconnectingPoint();
    CloseRunMessages();
    for (PlayMode mode : EnumValues<PlayMode>()) m_messages.SetActive(PlayKey(mode), false);
    return GetResult(PlayedValue());
}

// Returns only the state to go to; grade and points stay behind in _result_Grade and
// _result_Point.
Templete::State Templete::GetResult(float playData, bool isSaveGamePlayData) {
    float value = ConvertToFixedDecimal(playData);
    ResultStatus status = GetResultStatus(value);
    _result_Grade = status.grade;
    _result_Point = GetPoint(value, status.grade);
    return status.nextState;
}

// Points run in a straight line from point_Upper at the border of the row before to point_Lower at
// the row's own border. With borders 0.5 and 1.0, points from 60 to 80 and a value of 0.6, the
// share is 0.8 and the result 76.
int32_t Templete::GetPoint(float playData, ResultDialog::Type grade) const {
    auto index = static_cast<size_t>(GetResultListIndex(ConvertToFixedDecimal(playData)));
    // Row 0 is worth nothing, and it has no row before it whose border could be the near end.
    if (index == 0 || index >= _resultStatusList.size()) return 0;
    const ResultStatus& row = _resultStatusList[index];
    float value = ConvertToRecordFloat(playData);
    float nearest = ConvertToRecordFloat(_resultStatusList[index - 1].border);
    float farthest = ConvertToRecordFloat(row.border);
    float share = std::clamp((farthest - value) / (farthest - nearest), 0.0f, 1.0f);
    int32_t point =
        RoundToInt(static_cast<double>(row.point_Lower + (row.point_Upper - row.point_Lower) * share));
    // The bonus is put on points that are rounded already, then rounded again. At a rate of 1.5,
    // 76.4 becomes 76 and then 114, where a single rounding would give 115.
    if (grade != ResultDialog::Type::CRAZY) return point;
    return RoundToInt(static_cast<double>(static_cast<float>(point) * m_crazyScoreRate));
}

Templete::GameResusltType Templete::GetGameResultType(ResultDialog::Type grade) {
    return ResultDialog::GAME_RESULT_TYPE.Get(grade, GameResusltType::NONE);
}

float Templete::ConvertToRecordFloat(float playData) const {
    return ConvertToFixedDecimal(playData) * _playData2RecordVal;
}

// Cuts off and doesn't round: with a factor of 100, 0.125 is 12.5 and is recorded as 12.
int32_t Templete::ConvertToRecord(float playData) const {
    return ToInt(static_cast<double>(std::floor(ConvertToRecordFloat(playData))));
}

float Templete::SetZeroPlayData(float playdata) {
    const float value = ConvertToFixedDecimal(playdata);
    const float record = ConvertToRecordFloat(value);
    // A distance too small to show in the record becomes exactly 0. With a factor of 100 and a
    // smallest record of 1, 0.0075 gives 0.75 and becomes 0, while 0.0125 stays. Negative values
    // are left alone, so that running past the end is still graded as that.
    return record >= 0.0f && record < _smallestRecord ? 0.0f : value;
}

// Draws a play for somebody who can't play, around the far border of NICE. The two arguments tell
// how far it may stray to either side, as shares of the width between the borders of CRAZY and
// NICE.
float Templete::DrawSubstitute(float nearer, float farther) const {
    const auto border = [this](ResultDialog::Type grade) {
        float last = 0.0f;
        // A grade may have several rows; the last one counts, as its border is the farthest. A
        // grade without a row gives 0.
        for (const ResultStatus& row : _resultStatusList)
            if (row.grade == grade) last = row.border;
        return last;
    };
    Random& dice = Phone::Current().GameRandom();
    const float nice = border(ResultDialog::Type::NICE);
    // The small amount keeps the nearest draw just outside CRAZY. With borders 0.1 and 0.5 and
    // nearer at 1, a draw on the near side lies between about 0.10001 and 0.5.
    const float width = nice - (border(ResultDialog::Type::CRAZY) + 0.00001f);
    // Both sides are drawn before the choice between them, so each call takes three numbers from
    // the game's dice, whichever side wins.
    const float before = dice.Float(0.0f, 1.0f) * nearer, behind = dice.Float(0.0f, 1.0f) * farther;
    return nice + width * (dice.Float(0.0f, 1.0f) < DISCONNECT_GOOD_RATIO ? -before : behind);
}

// ---------------------------------------------------------------------------------------------------------
// A stored play

void DistancePlay::SetParam(float playData, GameResusltType gameResType, bool npcFlg) {
    m_playData = Fixed::Fix(playData);
    m_gameResType = gameResType;
    m_npcFlg = npcFlg;
}

std::vector<std::string> DistancePlay::GetAddData() const {
    return m_addData.empty() ? std::vector<std::string>() : Split(m_addData, MessageFields::DELIMITER);
}

void DistancePlay::WriteData(ByteWriter& w) const {
    w.Int32(m_userId);
    // Written as the whole number behind the cut value, so no float goes into the data. ReadData
    // must take the fields in this same order.
    w.Int32(Fixed::FloatToInt32(m_playData));
    w.Bool(m_npcFlg);
    w.Int32(static_cast<int32_t>(m_gameResType));
    w.Text(m_addData);
}

DistancePlay DistancePlay::ReadData(ByteReader& r) {
    DistancePlay data(r.Int32());
    data.m_playData = Fixed::IntToFloat(r.Int32());
    data.m_npcFlg = r.Bool();
    auto type = EnumFrom<GameResusltType>(r.Int32());
    // An unknown type marks the reader as failed, but reading goes on with NONE, so the caller has
    // to ask the reader before using the play.
    if (!type) r.Fail();
    data.m_gameResType = type.value_or(GameResusltType::NONE);
    data.m_addData = r.Text();
    return data;
}

// ---------------------------------------------------------------------------------------------------------
// Storing

void Templete::SaveGamePlayData(int32_t userId, float playData, PlayMode mode, bool isTimeout) {
    // Ids that aren't among the players store nothing, which matters as this is also called with
    // ids out of messages.
    if (!IsPlayer(userId)) return;
    float value = SetZeroPlayData(playData);
    ResultDialog::Type grade = isTimeout ? ResultDialog::Type::TIMEOUT : GetResultStatus(value).grade;
    GamePlayData data(userId);
    // A late value may belong to an earlier player, or to the other run.
    bool isSubstitute =
        isPlayerReconnected(userId, TableMode(mode)) || UserInfoList::instance().IsAway(userId);
    data.SetParam(value, GetGameResultType(grade), isSubstitute);
    m_plays.Set(TableMode(mode), std::move(data));
}

void Templete::SaveGamePlayDataOver(int32_t userId, PlayMode mode) {
    SaveGamePlayData(userId, THRESHOLD_OVER, mode, false);
}

void Templete::SaveGamePlayDataTimeout(int32_t userId, PlayMode mode) {
    _result_Grade = ResultDialog::Type::TIMEOUT;
    SaveGamePlayData(userId, THRESHOLD_OVER, mode, true);
}

// Stores the timeout on this phone without sending anything; SendTimeout is the one that tells the
// others.
void Templete::ForcedResultTimeout() {
    SaveGamePlayDataTimeout(m_turn.userId, m_playMode());
    ChangeState(State::RESULT_INFORMATION);
}

// The final record is built by the dialog, which also writes its text.
void Templete::SetRecord(int32_t userId) {
    // A play that never arrived counts as over the limit, so that every player gets a record.
    if (!m_plays.Contains(userId, PlayMode::PRODUCTION)) SaveGamePlayDataOver(userId, PlayMode::PRODUCTION);
    GamePlayData data = m_plays.Copy(userId, PlayMode::PRODUCTION);
    // The stored type has to be asked, since a timeout and a play over the limit both hold
    // THRESHOLD_OVER.
    ResultDialog::Type grade = data.m_gameResType == GameResusltType::TIME_OVER
                                   ? ResultDialog::Type::TIMEOUT
                                   : GetResultStatus(data.m_playData).grade;
    _resultDialog->SetRecord(grade, ConvertToRecord(data.m_playData), GetPoint(data.m_playData, grade));
}

// Reads what SetRecord left in the dialog, so it must follow SetRecord for the same player, as in
// WriteRecord.
void Templete::SetUserGameDatas(int32_t userId) {
    StoreRecord(userId, {.score = _resultDialog->point,
                         .record = _resultDialog->strRecord(),
                         .scoreDetail = _resultDialog->record,
                         .resusltType = _resultDialog->gameResultType,
                         .npcFlg = m_plays.Copy(userId, PlayMode::PRODUCTION).m_npcFlg});
}

void Templete::WriteRecord(int32_t playerIndex) {
    int32_t userId = m_userIds[static_cast<size_t>(playerIndex)];
    SetRecord(userId);
    SetUserGameDatas(userId);
}

// ---------------------------------------------------------------------------------------------------------
// Messages

void Templete::BindReceivers() {
    // Each receiver keeps the mode of its own key, so a play is stored under the run it was sent
    // for, even if this phone is in the other one by now.
    for (PlayMode mode : EnumValues<PlayMode>())
        m_messages.Add(PlayKey(mode),
                       Bind(this, [this, mode](const MessageFields& fields) { OnPlayData(fields, mode); }),
                       false, {.senderField = 0});  // nobody plays for others
}

void Templete::ResetForProduction() {
    ResetWaitSync();
    CloseRunMessages();
    for (PlayMode mode : EnumValues<PlayMode>()) m_messages.SetActive(PlayKey(mode), true);
    ResetParamForPractice();
}

void Templete::SetRunMessage(MessageKey practice, MessageKey production, int32_t numbers,
                             MessageTable::Receiver receiver) {
    m_runKeys = {practice, production};
    const auto receive = [this, receiver = std::move(receiver)](const MessageFields& fields) {
        // A message that belongs to another player's turn is dropped.
        if (fields.Get(0, NONE_USER_ID) == m_turn.userId) receiver(fields);
    };
    for (MessageKey key : m_runKeys)
        m_messages.Add(key, Bind(this, receive), false, {.numbers = numbers, .senderField = 0});
}

void Templete::SendRunMessage(std::vector<MessageItem> values) {
    // The player goes in front because the receivers compare field 0 with the player of the turn.
    values.insert(values.begin(), m_turn.userId);
    SendRPC(RunKey(), MessageText(values));
}

void Templete::ReceiveRunMessage() { m_messages.SetActive(RunKey(), true); }

void Templete::CloseRunMessages() {
    for (MessageKey key : m_runKeys) m_messages.SetActive(key, false);
}

void Templete::SendGamePlayData(int32_t userId, float playData, bool isTimeout) {
    // As the others will read it: seven digits can tell less than this phone knows.
    const float value = ParseFloat(ToText(ConvertToFixedDecimal(playData))).value_or(THRESHOLD_OVER);
    SendRPC(PlayKey(m_playMode()), {userId, value, PlaysSubstitute(), isTimeout});
    SaveGamePlayData(userId, value, m_playMode(), false);
}

// SendGamePlayData stores the play here as an ordinary one over the limit; the second call stores
// it once more with the grade of a timeout.
void Templete::SendTimeout() {
    SendGamePlayData(m_turn.userId, THRESHOLD_OVER, true);
    SaveGamePlayDataTimeout(m_turn.userId, m_playMode());
}

void Templete::OnPlayData(const MessageFields& fields, PlayMode mode) {
    int32_t userId = fields.Get(0, NONE_USER_ID);
    // A missing or unreadable value is taken as over the limit. The play is stored before the two
    // hooks run, so they can look it up.
    SaveGamePlayData(userId, fields.Get(1, THRESHOLD_OVER), mode, false);
    SaveGamePlayDataAdd(userId);
    OnPlayArrived(userId, mode);
}

void Templete::ReceiveLatePlays() { m_messages.SetActive(SendKeyCommon::PLAYDATA_PRODUCTION, true); }

}  // namespace game
