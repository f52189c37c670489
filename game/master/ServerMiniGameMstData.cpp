/*
 * Holds the mini-games split into open and closed ones by id, with the open ones entered again by
 * view number. A reply and the saved data both go through SetGames, which rebuilds all three maps,
 * so lists and lookups agree with each other. The result messages arrive separately, and the
 * record counts as existing only when it has both open games and messages.
 */
#include "game/master/ServerMiniGameMstData.h"
#include "game/core/ConstantsType.h"

#include <algorithm>

namespace game {

std::vector<Row<ServerMiniGameMstData::Data>> ServerMiniGameMstData::GetDataList(
    bool withNoneOepn, bool withCheckOpenOnline) const {
    std::vector<Row<Data>> list;
    const auto add = [&](const OrderedMap<int32_t, Row<Data>>& games) {
        for (const auto& [id, data] : games) {
            if (!withCheckOpenOnline || data->m_openOnline) list.push_back(data);
        }
    };
    add(m_data);
    // Closed games follow all the open ones, wherever they stood in the reply.
    if (withNoneOepn) add(m_noneOpenData);
    return list;
}

std::vector<Row<ServerMiniGameMstData::Data>> ServerMiniGameMstData::GetDataListSortViewNo(
    bool withCheckOpenOnline) const {
    std::vector<Row<Data>> list;
    for (const auto& [viewNo, data] : m_viewNoData) {
        if (!withCheckOpenOnline || data->m_openOnline) list.push_back(data);
    }
    return list;
}

Row<ServerMiniGameMstData::Data> ServerMiniGameMstData::GetDataFromId(int32_t id, bool withNoneOepn) const {
    // An open game is found whatever the flag says; the flag only decides whether the closed ones
    // are searched too.
    if (const Row<Data> data = m_data.Get(id)) return data;
    return withNoneOepn ? m_noneOpenData.Get(id) : nullptr;
}

Row<ServerMiniGameMstData::Data> ServerMiniGameMstData::GetDataFromSceneName(std::string_view sceneName,
                                                                             bool withNoneOepn) const {
    for (const Row<Data>& data : GetDataList(withNoneOepn)) {
        if (data->m_sceneName == sceneName) return data;
    }
    return nullptr;
}

int32_t ServerMiniGameMstData::GetDataNum(bool withNoneOepn, bool withCheckOpenOnline) const {
    const std::size_t closed = withNoneOepn ? m_noneOpenData.Size() : 0;
    return static_cast<int32_t>(GetDataList(false, withCheckOpenOnline).size() + closed);
}

std::vector<std::string> ServerMiniGameMstData::GetResultMessage(int32_t minigameId,
                                                                 ConstantsType::GameResusltType resultType,
                                                                 int32_t msgId) const {
    std::string text;
    const auto* common = m_resultMsgData.Find(COMMON_MINIGAME_ID);
    // A result type without an entry in the map adds no common line, and the text then begins with
    // the game's own message.
    if (common && RESULT_TYPE_MSG_ID_MAP.Contains(resultType)) {
        if (const std::string* message = common->Find(RESULT_TYPE_MSG_ID_MAP[resultType]))
            text = *message + "\n";
    }
    if (const auto* own = m_resultMsgData.Find(minigameId)) text += own->Get(msgId);
    // The list holds exactly one text, which is empty when there is neither a common message nor a
    // table for this game.
    return {text};
}

void ServerMiniGameMstData::SetGames(const NewRows<Data>& all) {
    OrderedMap<int32_t, Row<Data>> open, closed;
    for (const auto& data : all) AddUnique(data->m_open ? open : closed, data->m_id, Row<Data>(data));
    m_data = std::move(open);
    m_noneOpenData = std::move(closed);
    m_viewNoData.Clear();
    // Reads m_data, so the new open games must be in place before this call. Closed games get no
    // entry by view number.
    std::vector<Row<Data>> games = GetDataList();
    // View numbers 3, 1, 2 are entered as 1, 2, 3; the stable sort keeps games with equal numbers
    // in their listed order.
    std::stable_sort(games.begin(), games.end(),
                     [](const Row<Data>& a, const Row<Data>& b) { return a->m_viewNo < b->m_viewNo; });
    for (const Row<Data>& data : games) m_viewNoData.Set(data->m_viewNo, data);
}

void ServerMiniGameMstData::ReadResponse(const MyJsonObject* responseData) {
    if (!responseData) return;
    SetGames(ReadRows<Data>(responseData));
    SetExists();
}

void ServerMiniGameMstData::ReadResponseResultMsg(const MyJsonObject* responseData) {
    if (!responseData) return;
    // Filled aside and moved in whole, so messages that the reply no longer has disappear, and an
    // exception on the way leaves the held ones alone.
    decltype(m_resultMsgData) messages;
    EachRow(responseData, [&](const MyJsonObject& row) {
        messages[row.GetFieldInt("minigame_id")].Set(row.GetFieldInt("msg_id"), row.GetFieldString("msg"));
    });
    m_resultMsgData = std::move(messages);
    SetExists();
}

void ServerMiniGameMstData::OnSetDefault() {
    SetGames({});
    m_resultMsgData.Clear();
    _exists = false;
}

void ServerMiniGameMstData::OnWrite(ByteWriter& w) {
    // Open and closed games are written as one list; SetGames splits them again by m_open when
    // they are loaded.
    WriteRows(w, GetDataList(true));
    WriteValue(w, m_resultMsgData);
}

void ServerMiniGameMstData::OnRead(ByteReader& r, const std::string& readVersion) {
    if (!IsReadable(readVersion)) return;
    SetGames(LoadRows<Data>(r));
    ReadValue(r, m_resultMsgData);
    SetExists();
}

}  // namespace game
