/*
 * Keeps one entry per day of the daily check, keyed by its date as a number, both in the save data
 * and as the server sends it. A day collects its plays, then SetZodadoPoint turns the total score
 * into the point and adds the day to the play records. GetDontSendDataList gives the days to send,
 * working out missing points first, and UpdateSendConnectedFlg marks a day once it is known to the
 * server. Two flags on each day, sent and calculated, keep these steps from being repeated.
 */
#include "game/record/ServerUserCheckZodadoData.h"

#include "engine/base/Text.h"
#include "engine/kernel/Log.h"
#include "engine/store/Preferences.h"
#include "game/core/Constants.h"
#include "game/core/MyJsonObject.h"
#include "game/core/UtilZuzubell.h"
#include "game/master/ServerData.h"
#include "game/record/UserRecordCommonData.h"
#include "game/record/UserSaveData.h"

namespace game {

namespace {

// The last day of the month twelve months before this one; it and what is older is forgotten.
DateTime CutOff() {
    const DateTime now = ServerData::Now();
    // Steps to the first of the next month a year back, then one day back, which spares knowing
    // the month's length. 30 April 2018 gives 1 May 2017 and so 30 April 2017; in December, month
    // 13 becomes 1 January and so 31 December 2017 for a day in 2018.
    int month = now.Month() + 1, year = now.Year() - 1;
    return (month > 12 ? DateTime::Of(year + 1, 1, 1) : DateTime::Of(year, month, 1)).AddDays(-1);
}

}  // namespace

void ServerUserCheckZodadoData::Data::UpdateMiniGameData(GameData gameData) {
    // With no play yet there is nothing to replace, and the new one is simply added.
    if (!m_gameDatas.empty()) m_gameDatas.pop_back();
    m_gameDatas.push_back(gameData);
}

int32_t ServerUserCheckZodadoData::Data::GetTotalScore() const {
    int32_t sum = 0;
    for (const GameData& game : m_gameDatas) sum += game.m_score;
    return sum;
}

int32_t ServerUserCheckZodadoData::Data::GetCoolNum() const {
    int32_t count = 0;
    for (const GameData& game : m_gameDatas) count += game.m_flgCool ? 1 : 0;
    return count;
}

std::string ServerUserCheckZodadoData::Data::GetGameDataStr() const {
    std::string text;
    for (const GameData& game : m_gameDatas) {
        if (!text.empty()) text += SPLIT_2;
        text += Format("{0}:{1}:{2}:{3}", game.m_minigaeId, game.m_score, game.m_flgCool ? 1 : 0,
                       static_cast<int32_t>(game.m_resulType));
    }
    return text;
}

void ServerUserCheckZodadoData::Data::SetGameDataStr(std::string_view strData) {
    m_gameDatas.clear();
    if (strData.empty()) return;
    // The separators are single chars without a closing zero, so the view needs the length 1.
    for (const std::string& piece : Split(strData, std::string_view(&SPLIT_2, 1))) {
        std::vector<std::string> parts = Split(piece, std::string_view(&SPLIT_1, 1));
        // Makes the four reads below valid for a piece with too few parts. Parts after the fourth
        // are ignored.
        parts.resize(std::max<size_t>(parts.size(), 4));
        auto id = ParseInt(parts[0]), score = ParseInt(parts[1]), cool = ParseInt(parts[2]),
             result = ParseInt(parts[3]);
        // Stops at the first bad piece but keeps the plays before it: "3:812:1:1,7:x:0:4" leaves
        // one play, and the day then counts as having one.
        if (!id || !score || !cool || !result) {
            LogWarning("SetGameDataStr Parse Error str:" + std::string(strData.substr(0, 200)));
            return;
        }
        GameData game(*id);
        game.m_score = *score;
        game.m_flgCool = *cool == 1;
        // A number outside the enum becomes NONE instead of making the whole text fail.
        game.m_resulType =
            EnumFrom<Constants::GameResusltType>(*result).value_or(Constants::GameResusltType::NONE);
        m_gameDatas.push_back(game);
    }
}

void ServerUserCheckZodadoData::Data::SetZodadoPoint() {
    m_zodadoPoint = UtilZuzubell::CalcZodadoPt(GetTotalScore());
    // Set before the save below, so the stored day already counts as calculated and
    // GetDontSendDataList won't add it to the records again.
    m_flgCalcZodadoPoint = true;

    OrderedMap<int32_t, std::vector<UserGameData>> results;
    for (const GameData& game : m_gameDatas) {
        UserGameData result;
        result.userId = UserSaveData::instance().m_id();
        result.rank = 1;
        result.score = game.m_score;
        result.resusltType = game.m_resulType;
        // Grouped by minigame: two plays of minigame 3 and one of 7 give two results under 3 and
        // one under 7.
        results[game.m_minigaeId].push_back(result);
    }
    UserRecordCommonData& records = UserRecordCommonData::instance();
    records.AddRecordData(Constants::GameMode::CHIKIN, GetTotalScore(), 1, 1, results);
    Preferences::instance().Together([&] {
        records.Save();
        // Saves the whole record, so this day's flag is stored only if the day has been put in
        // with SetData.
        ServerUserCheckZodadoData::instance().Save();
    });
}

Row<ServerCheckZodadoAnimalMstData::Data> ServerUserCheckZodadoData::Data::GetAnimalMstData() const {
    return ServerCheckZodadoAnimalMstData::instance().GetData(m_dateTime, m_zodadoPoint);
}

bool ServerUserCheckZodadoData::Data::ReadResponce(const MyJsonObject& responseData) {
    std::optional<DateTime> date = DateTime::Parse(responseData.GetFieldString("date"));
    // The date is the day's key, so without it the row is given up before any field changes.
    if (!date) return false;
    m_dateTime = *date;
    m_zodadoPoint = responseData.GetFieldInt("point", 0);
    SetGameDataStr(responseData.GetFieldString("info"));
    m_rewardFix = responseData.GetFieldInt("fix", 0) != 0;
    m_coolContinueNum = responseData.GetFieldInt("rencoolnum", 0);
    // A day that comes from the server needs neither sending nor adding to the play records, so
    // both flags are set.
    m_flgSendConnected = true;
    m_flgCalcZodadoPoint = true;
    return true;
}

// OnRead takes the fields in this same order, so the two must change together. The key isn't
// written; SetData makes it again from the date.
void ServerUserCheckZodadoData::OnWrite(ByteWriter& w) {
    w.Int32(static_cast<int32_t>(m_datas.Size()));
    for (const auto& [key, day] : m_datas) {
        w.Text(day->m_dateTime.Format());
        w.Text(day->GetGameDataStr());
        w.Int32(day->m_zodadoPoint);
        w.Int32(day->m_coolContinueNum);
        w.Int32(day->m_rewardFix);
        w.Int32(day->m_flgSendConnected);
        w.Int32(day->m_flgCalcZodadoPoint);
    }
}

void ServerUserCheckZodadoData::OnRead(ByteReader& r, const std::string& readVersion) {
    if (!IsReadable(readVersion)) return;
    DateTime cutOff = CutOff();
    m_datas.Clear();
    for (int32_t left = r.Count(22); left > 0; --left) {
        auto day = std::make_shared<Data>();
        day->m_dateTime = DateTime::Parse(r.Text()).value_or(DateTime());
        day->SetGameDataStr(r.Text());
        day->m_zodadoPoint = r.Int32();
        day->m_coolContinueNum = r.Int32();
        day->m_rewardFix = r.Int32() != 0;
        day->m_flgSendConnected = r.Int32() != 0;
        day->m_flgCalcZodadoPoint = r.Int32() != 0;
        // Tested after all fields are read, because even a day that is dropped must be read
        // through for the next one to start at the right place.
        if (day->m_dateTime > cutOff) SetData(day);
    }
}

int32_t ServerUserCheckZodadoData::GetKey(DateTime dateTime) {
    // Month and day take two digits each, so no two dates share a key: 2018, 4 and 30 give
    // 20180000 + 400 + 30.
    return dateTime.Year() * 10000 + dateTime.Month() * 100 + dateTime.Day();
}

void ServerUserCheckZodadoData::SetData(std::shared_ptr<Data> data) {
    // A day with the same date is replaced; null is ignored.
    if (data) m_datas.Set(GetKey(data->m_dateTime), data);
}

bool ServerUserCheckZodadoData::ExistData(int32_t key) const {
    std::shared_ptr<Data> day = GetData(key);
    return day && day->GetGameIndex() >= Constants::CEHCK_CHICKEN_GAME_NUM;
}

bool ServerUserCheckZodadoData::IsFirstTime() const {
    // A single entry for today still counts as the first time, so the answer stays true while the
    // first day is being played.
    return m_datas.Empty() || (m_datas.Size() == 1 && m_datas.At(0).first == GetKey(ServerData::Now()));
}

std::vector<std::shared_ptr<ServerUserCheckZodadoData::Data>>
ServerUserCheckZodadoData::GetDontSendDataList() {
    int32_t today = GetKey(ServerData::Now());
    std::vector<std::shared_ptr<Data>> unsent;
    for (const auto& [key, day] : m_datas) {
        // Today is held back until all its games are played. An earlier day goes out even when it
        // was left unfinished.
        bool isBeingPlayed = key == today && day->GetGameIndex() < Constants::CEHCK_CHICKEN_GAME_NUM;
        if (!day->m_flgSendConnected && !isBeingPlayed) unsent.push_back(day);
    }
    // Days handed out have their point worked out. Each one calculated here also saves this record
    // and the play records.
    for (const auto& day : unsent)
        if (!day->m_flgCalcZodadoPoint) day->SetZodadoPoint();
    return unsent;
}

void ServerUserCheckZodadoData::UpdateSendConnectedFlg(int32_t key, bool withSave) {
    std::shared_ptr<Data> day = GetData(key);
    // An unknown day is skipped, and nothing is saved then.
    if (!day) return;
    day->m_flgSendConnected = true;
    if (withSave) Save();
}

void ServerUserCheckZodadoData::ReadResponse(const MyJsonObject& responseData) {
    // Built apart and moved in at the end. Local days that the answer lacks are gone afterwards,
    // unsent ones included.
    OrderedMap<int32_t, std::shared_ptr<Data>> days;
    EachRow(&responseData, [&](const MyJsonObject& row) {
        auto day = std::make_shared<Data>();
        if (day->ReadResponce(row)) {
            days.Set(GetKey(day->m_dateTime), day);
        } else {
            LogWarning("a day of the daily check has no date");
        }
    });
    m_datas = std::move(days);
}

}  // namespace game
