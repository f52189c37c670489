/*
 * Remembers an interrupted match as a flag, a game mode and a map of typed values, written and
 * read in that order. Starting a match record sets the flag and saves; Clear goes back to the
 * defaults, which also drops the flag.
 */
#include "game/record/ReturnSaveData.h"
#include "game/core/ConstantsType.h"

namespace game {

void ReturnSaveData::OnSetDefault() {
    m_flgReturn = false;
    m_gamMode = ConstantsType::GameMode::CHIKIN;
    m_returnData = {{ReturnDataType::LOBBY_NAME, std::string()},
                    {ReturnDataType::ROOM_NAME, std::string()},
                    {ReturnDataType::ROOM_ID, -1},
                    {ReturnDataType::USER_ID_NAME, Names()},
                    {ReturnDataType::PAUSE_CNT, 0}};
}

void ReturnSaveData::OnWrite(ByteWriter& w) {
    w.Bool(m_flgReturn);
    WriteValue(w, m_gamMode);
    WriteValue(w, m_returnData);
}

void ReturnSaveData::OnRead(ByteReader& r, const std::string& readVersion) {
    if (!IsReadable(readVersion)) return;
    OnSetDefault();
    m_flgReturn = r.Bool();
    ReadValue(r, m_gamMode);
    // The map is emptied before reading, and the defaults just supply a value for the type asked
    // for: ROOM_ID gives -1, while USER_ID_QUESTION has no default and gives empty Names.
    const auto defaults = std::exchange(m_returnData, {});
    ReadKeyed(r, m_returnData, [&](ReturnDataType type) { return defaults.Get(type, Names()); });
}

void ReturnSaveData::SetReturnData(ConstantsType::GameMode gameMode,
                                   const OrderedMap<ReturnDataType, Value>& vals) {
    // Flag and mode come before the values because the last call saves all three together.
    m_flgReturn = true;
    m_gamMode = gameMode;
    SetReturnData(vals, true);
}

void ReturnSaveData::SetReturnData(ReturnDataType type, Value val, bool withSave) {
    m_returnData.Set(type, std::move(val));
    if (withSave) Save();
}

void ReturnSaveData::SetReturnData(const OrderedMap<ReturnDataType, Value>& vals, bool withSave) {
    // A type that isn't in vals keeps its earlier value.
    for (const auto& [type, value] : vals) m_returnData.Set(type, value);
    if (withSave) Save();
}

void ReturnSaveData::Clear(bool withSave) {
    OnSetDefault();
    if (withSave) Save();
}

}  // namespace game
