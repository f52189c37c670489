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
    w.Int32(static_cast<int32_t>(m_gamMode));
    w.Int32(static_cast<int32_t>(m_returnData.Size()));
    for (const auto& [type, value] : m_returnData) {
        w.Int32(static_cast<int32_t>(type));
        switch (type) {
            case ReturnDataType::LOBBY_NAME:
            case ReturnDataType::ROOM_NAME: w.Text(GetText(type)); break;
            case ReturnDataType::ROOM_ID:
            case ReturnDataType::PAUSE_CNT: w.Int32(GetNumber(type)); break;
            case ReturnDataType::USER_ID_NAME:
            case ReturnDataType::USER_ID_QUESTION:
            case ReturnDataType::USER_ID_RECORD:
            case ReturnDataType::USER_ID_TWO_NAME: {
                Names names = GetNames(type);
                w.Int32(static_cast<int32_t>(names.Size()));
                for (const auto& [id, name] : names) w.Int32(id), w.Text(name);
            }
        }
    }
}

void ReturnSaveData::OnRead(ByteReader& r, const std::string& readVersion) {
    if (!IsReadable(readVersion)) return;
    m_flgReturn = r.Bool();
    m_gamMode = EnumFrom<ConstantsType::GameMode>(r.Int32()).value_or(ConstantsType::GameMode::CHIKIN);
    m_returnData.Clear();
    for (int32_t left = r.Count(4); left > 0; --left) {
        auto type = EnumFrom<ReturnDataType>(r.Int32());
        if (!type) continue;
        switch (*type) {
            case ReturnDataType::LOBBY_NAME:
            case ReturnDataType::ROOM_NAME: m_returnData.Set(*type, r.Text()); break;
            case ReturnDataType::ROOM_ID:
            case ReturnDataType::PAUSE_CNT: m_returnData.Set(*type, r.Int32()); break;
            case ReturnDataType::USER_ID_NAME:
            case ReturnDataType::USER_ID_QUESTION:
            case ReturnDataType::USER_ID_RECORD:
            case ReturnDataType::USER_ID_TWO_NAME: {
                Names names;
                for (int32_t players = r.Count(5); players > 0; --players) {
                    int32_t id = r.Int32();
                    names.Set(id, r.Text());
                }
                m_returnData.Set(*type, std::move(names));
            }
        }
    }
}

void ReturnSaveData::SetReturnData(ConstantsType::GameMode gameMode,
                                   const OrderedMap<ReturnDataType, Value>& vals) {
    m_flgReturn = true;
    m_gamMode = gameMode;
    SetReturnData(vals, true);
}

void ReturnSaveData::SetReturnData(ReturnDataType type, Value val, bool withSave) {
    m_returnData.Set(type, std::move(val));
    if (withSave) Save();
}

void ReturnSaveData::SetReturnData(const OrderedMap<ReturnDataType, Value>& vals, bool withSave) {
    for (const auto& [type, value] : vals) m_returnData.Set(type, value);
    if (withSave) Save();
}

void ReturnSaveData::Clear(bool withSave) {
    OnSetDefault();
    if (withSave) Save();
}

}  // namespace game
