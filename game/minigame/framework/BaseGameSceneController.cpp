/*
 * Holds what a running mini-game shares with its host and with other phones: the players and their
 * records, the values drawn by the master, and the state of the wait dialog. The master's list
 * travels as text through GetInitShareSendData and SetInitShareSendData; a returning phone gets
 * the list and the records together through the pair for reconnecting. Both readers decode into
 * local variables first and store them only when the whole text was readable. The calls about
 * users are passed on to the one UserInfoList, so they need no running game.
 */
#include "game/minigame/framework/BaseGameSceneController.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/kernel/Log.h"
#include "engine/net/Realtime.h"
#include "game/core/Constants.h"
#include "game/core/Util.h"

namespace game {

// A member of the base class, defined here because the cast needs the full type of
// BaseGameSceneController.
BaseGameSceneController* BaseSceneController::GetGameSceneController() {
    return GetSceneController<BaseGameSceneController>();
}

void BaseGameSceneController::OnAwake() {
    BaseSceneController::OnAwake();
    m_minigameId = -1;
    // Starts as true; OnSetReConnectDataCommon takes it back when the text is damaged.
    m_flgReadyRecoonect = true;
}

void BaseGameSceneController::OnSetUser(const std::vector<int32_t>& userIds) {
    m_userIds = userIds;
    // Everybody starts with a fresh record. Whoever still holds an old pointer keeps the old
    // record, which is no longer updated from here.
    m_userGameDatas.Clear();
    for (int32_t userId : userIds)
        m_userGameDatas[userId] = std::make_shared<UserGameData>(UserGameData{.userId = userId});
}

// ---------------------------------------------------------------------------------------------------------
// Shared values

void BaseGameSceneController::CreateInitShareData() {
    // An empty list is not the same as none: GetInitShareSendData warns only when there is none.
    // Calling this again drops what was appended before.
    if (Realtime::instance().IsMaster()) m_initShareDataList.emplace();
}

void BaseGameSceneController::ClearInitShareData() {
    if (Realtime::instance().IsMaster()) m_initShareDataList.reset();
}

std::string BaseGameSceneController::GetInitShareSendData() const {
    if (!Realtime::instance().IsMaster()) return {};
    if (!m_initShareDataList) LogWarning("GetInitShareSendData error data null");
    // Without a list the master still sends a readable text, one that holds an empty list. Other
    // phones have returned an empty string above.
    return Util::Serialize(
        [&](ByteWriter& w) { WriteValue(w, m_initShareDataList.value_or(std::vector<int32_t>())); });
}

void BaseGameSceneController::SetInitShareSendData(std::string_view text) {
    std::vector<int32_t> values;
    if (!Util::Desirialize(text, [&](ByteReader& r) { ReadValue(r, values); })) {
        LogWarning("the shared values can't be read");
        return;
    }
    m_initShareDataList = std::move(values);
    // Runs only after the list has been replaced, so an override can read it through
    // GetShareValue.
    OnSetInitShareSendData();
}

int32_t BaseGameSceneController::GetShareValue(size_t place, int32_t lowest, int32_t highest) const {
    if (!m_initShareDataList || place >= m_initShareDataList->size()) return lowest;
    // With limits 0 and 5, a value of 9 becomes 5 and one of -2 becomes 0. `lowest` must not be
    // above `highest`, as std::clamp requires.
    return std::clamp((*m_initShareDataList)[place], lowest, highest);
}

// ---------------------------------------------------------------------------------------------------------
// Coming back

std::string BaseGameSceneController::OnGetReConnectDataCommon() {
    // OnSetReConnectDataCommon reads the same fields in the same order: the list, the number of
    // players, then id, score, record, detail and grade for each. Change both together.
    return Util::Serialize([&](ByteWriter& w) {
        WriteValue(w, m_initShareDataList.value_or(std::vector<int32_t>()));
        w.Int32(static_cast<int32_t>(m_userGameDatas.Size()));
        for (const auto& [userId, data] : m_userGameDatas) {
            w.Int32(userId);
            w.Int32(data->score);
            w.Text(data->record);
            w.Int32(data->scoreDetail);
            w.Int32(static_cast<int32_t>(data->resusltType));
        }
    });
}

void BaseGameSceneController::OnSetReConnectDataCommon(std::string_view text) {
    std::vector<int32_t> values;
    std::vector<UserGameData> records;
    bool isWhole = Util::Desirialize(text, [&](ByteReader& r) {
        ReadValue(r, values);
        // Four numbers of 4 bytes and one byte for the text make 17, the size of a record handed
        // to Count. The loop also ends at the first failed read.
        for (int32_t left = r.Count(4 * sizeof(int32_t) + 1); left > 0 && r.Ok(); --left) {
            UserGameData data;
            data.userId = r.Int32();
            data.score = r.Int32();
            data.record = r.Text();
            data.scoreDetail = r.Int32();
            auto grade = EnumFrom<Constants::GameResusltType>(r.Int32());
            // An unknown grade spoils the whole text. The NONE below only fills the field until
            // the loop stops.
            if (!grade) r.Fail();
            data.resusltType = grade.value_or(Constants::GameResusltType::NONE);
            records.push_back(std::move(data));
        }
    });
    if (!isWhole) {
        LogWarning("what a returning phone was sent can't be read");
        // Nothing has been stored yet, so the list and the records stay as they were. A host that
        // waits for this flag doesn't go on to OnStartReConnect.
        m_flgReadyRecoonect = false;
        return;
    }
    m_initShareDataList = std::move(values);
    // Replaces or adds the players named in the text; records of others stay. The flag isn't
    // touched, as OnAwake has already set it.
    for (UserGameData& data : records) {
        int32_t userId = data.userId;
        m_userGameDatas[userId] = std::make_shared<UserGameData>(std::move(data));
    }
}

// ---------------------------------------------------------------------------------------------------------
// The registry

void BaseGameSceneController::AddUserInfoData(UserInfoPtr userInfo) {
    UserInfoList::instance().AddUserInfoData(std::move(userInfo));
}
void BaseGameSceneController::RemoveUserInfoData(int32_t userId) {
    UserInfoList::instance().RemoveUserInfoData(userId);
}
void BaseGameSceneController::ClearUserInfoData() { UserInfoList::instance().ClearUserInfoData(); }
BaseGameSceneController::UserInfoPtr BaseGameSceneController::GetUserInfoData(int32_t userId) {
    return UserInfoList::instance().GetUserInfoData(userId);
}
// The map is a copy, but its pointers lead to the registry's own entries.
OrderedMap<int32_t, BaseGameSceneController::UserInfoPtr> BaseGameSceneController::GetUserInfoData() {
    return UserInfoList::instance().GetUserInfoData();
}
void BaseGameSceneController::SetDissconectUserInfoData(int32_t userId, DisconnectState state) {
    UserInfoList::instance().SetDissconectUserInfoData(userId, state);
}
int32_t BaseGameSceneController::GetCanPlayingUserNum() {
    return UserInfoList::instance().GetCanPlayingUserNum();
}
int32_t BaseGameSceneController::GetCantPlayingUserNum(bool exclusionReMatch) {
    return UserInfoList::instance().GetCantPlayingUserNum(exclusionReMatch);
}
std::vector<int32_t> BaseGameSceneController::GetCantPlayingUserIdList(bool exclusionReMatch) {
    return UserInfoList::instance().GetCantPlayingUserIdList(exclusionReMatch);
}

// ---------------------------------------------------------------------------------------------------------
// The wait dialog

void BaseGameSceneController::StartResultWaitSync(float waitTime) {
    m_flgResultWaitSync = true;
    m_flgResultWaitSyncShowConnecting = false;
    // Ends an earlier wait, whose timeout would otherwise hide the new dialog.
    m_resultWait.Stop();
    // Has to be set before the routine starts, which measures from it.
    m_swResultWaitSync = Time::Real();
    m_resultWait = StartRoutine(ResultWait(waitTime));
    m_onShowWaitDialog();
}

// Counts in real time, so the wait doesn't depend on how game time runs. It ends by itself after
// waitTime; EndResultWaitSync ends it sooner.
Routine BaseGameSceneController::ResultWait(float waitTime) {
    for (double elapsed = 0.0; elapsed < static_cast<double>(waitTime);
         elapsed = Time::Real() - m_swResultWaitSync) {
        // Worked out anew each frame: false at first, true once the wait has reached the limit.
        m_flgResultWaitSyncShowConnecting =
            elapsed >= static_cast<double>(Constants::MINIGAME_WAIT_RESULT_SYNC_SHOW_CONNECTING);
        co_await NextFrame();
    }
    m_flgResultWaitSync = false;
    m_onHideWaitDialog();
}

void BaseGameSceneController::EndResultWaitSync() {
    m_flgResultWaitSync = false;
    m_flgResultWaitSyncShowConnecting = false;
    // Stopped before the callback, so the timeout can't hide the dialog a second time.
    m_resultWait.Stop();
    m_onHideWaitDialog();
}

}  // namespace game
