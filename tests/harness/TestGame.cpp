/*
 * Plays a match in which the players take turns in the order of m_userIds. Play() is the coroutine
 * that walks the turns, and OnFrame() feeds it: messages fetched through RPCManager fill m_points
 * and m_finished, and Play() waits until those, a player's absence or a time limit let it go on.
 * This phone's own points take the same way, sent to all and counted only when OnFrame() reads
 * them back. Play() starts from OnStartGame() or, after a return, from OnStartReConnect(), which
 * needs OnSetReConnectData() before it to know the turn.
 */
#include "tests/harness/TestGame.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "engine/kernel/Time.h"
#include "engine/net/Realtime.h"
#include "game/net/RPCManager.h"
#include "game/record/UserSaveData.h"
#include "game/scene/SceneObjects.h"

using namespace engine;
using namespace game;

namespace {

void Make(GameObject& root) { MakeScene<TestGame>(root); }
constexpr SceneEntry SCENES[] = {
    {"TestGame1", Make}, {"TestGame2", Make}, {"TestGame3", Make}, {"TestGame4", Make}};
// Ids run on from here in the order of SCENES: "TestGame1" gets 901, "TestGame4" 904.
constexpr int32_t FIRST_ID = 901;
constexpr int32_t MOST_POINTS = 1000;

}  // namespace

std::span<const SceneEntry> TestGame::Scenes() { return SCENES; }

std::string TestGame::MasterTable() {
    std::vector<std::string> rows;
    for (const SceneEntry& scene : SCENES)
        rows.push_back(MasterRow(FIRST_ID + static_cast<int32_t>(rows.size()), scene.name, "test"));
    return "[" + Join(rows, ",") + "]";
}

std::string TestGame::MasterRow(int32_t id, std::string_view scene, std::string_view title) {
    return "{\"id\":" + ToText(id) + ",\"name\":\"test\",\"title\":\"" + std::string(title) +
           "\",\"scene_name\":\"" + std::string(scene) + "\",\"view_no\":" + ToText(id) +
           ",\"open\":1,\"open_online\":1}";
}

bool TestGame::IsAway(int32_t userId) const {
    UserInfoPtr info = GetUserInfoData(userId);
    return info && info->m_disconnectState != DisconnectState::NONE;
}

// What each player gets when he can't play himself.
void TestGame::CreateInitShareData() {
    BaseGameSceneController::CreateInitShareData();
    if (!m_initShareDataList) return;
    // One value a player, in the order of the turns, as Play() asks for it by m_turn.
    for (size_t i = 0; i < m_userIds.size(); ++i)
        m_initShareDataList->push_back(Phone::Current().GameRandom().Int(0, MOST_POINTS));
}

bool TestGame::OnStartGame() {
    // A second call must not start a second Play(), as both would move the same m_turn.
    if (!std::exchange(m_started, true)) StartRoutine(Play());
    return true;
}

Routine TestGame::Play() {
    const float turnSeconds = ParseFloat(Phone::Current().Setting("test.turn", "2")).value_or(2.0f);
    const int32_t own = UserSaveData::instance().m_id();
    for (; m_turn < m_userIds.size(); ++m_turn) {
        const int32_t player = m_userIds[m_turn];
        // Points for the turn this phone came back into may have been sent while it was gone, so
        // it neither plays that turn nor waits for it.
        const bool isAway = IsAway(player) || m_returnedIn == m_turn;
        m_onSendReconnectiongData();
        co_await Seconds(turnSeconds);
        if (player == own && !isAway) Send(POINTS, Phone::Current().GameRandom().Int(0, MOST_POINTS));
        double since = Time::Real();
        // Ten real seconds are the most that one player can hold up the others.
        co_await Until([=, this] {
            return isAway || m_points.Contains(player) || IsAway(player) || Time::Real() - since > 10.0;
        });
        UserGameData& result = *m_userGameDatas[player];
        result.npcFlg = !m_points.Contains(player);
        // With 640 points the score is 640, the detail 360 and the record "640m"; without any the
        // shared value steps in.
        result.score = m_points.Get(player, GetShareValue(m_turn, 0, MOST_POINTS));
        result.scoreDetail = MOST_POINTS - result.score;
        result.record = ToText(result.score) + "m";
        co_await Seconds(0.5f);
    }
    Send(END, 0);
    double since = Time::Real();
    // Whoever is away counts as finished, and after 30 real seconds the game ends anyway.
    co_await Until([=, this] {
        return Time::Real() - since > 30.0 || std::ranges::all_of(m_userIds, [&](int32_t userId) {
                   return IsAway(userId) || std::ranges::count(m_finished, userId) > 0;
               });
    });
    m_onFinishGame();
}

void TestGame::Send(Key key, int32_t value) {
    RPCManager::instance().pgm->SendRPCData(
        m_minigameId, std::make_shared<RealtimeGameManager::RPCData>(key, ToText(value)),
        RealtimeTarget::ALL);
}

void TestGame::OnFrame() {
    if (m_minigameId == -1) return;
    for (const RPCDataPtr& data : RPCManager::instance().pgm->GetRPCDataList(m_minigameId, true)) {
        // Own messages come back too; they are booked under the local user's id.
        int32_t sender = data->isOwn ? UserSaveData::instance().m_id() : data->senderUserId;
        if (data->key == POINTS) m_points.Set(sender, ParseInt(data->val).value_or(0));
        if (data->key == END) m_finished.push_back(sender);
    }
}

// --- Coming back ---

std::string TestGame::OnGetReConnectData() { return ToText(static_cast<int32_t>(m_turn)); }

void TestGame::OnSetReConnectData(std::string_view text) {
    // Text that is no number means turn 0.
    m_turn = m_returnedIn = static_cast<size_t>(ParseInt(text).value_or(0));
}

void TestGame::OnStartReConnect() {
    // Keeps a later OnStartGame() from starting Play() again.
    m_started = true;
    StartRoutine(Play());
}
