// The blade's way, and what a stopped blade is worth. A record is what is left between its edge and the neck:
// 0 at the neck, 900 two thirds of the way up, negative when it went through.
#pragma once
#include <cstdint>
#include <string>

#include "engine/base/Bytes.h"
#include "game/core/ConstantsType.h"
#include "game/net/MessageTable.h"

namespace game::giri2chop {

using GameResusltType = ConstantsType::GameResusltType;

inline constexpr float BLADE_UP_Y = 606.0f, BLADE_RELAY_Y = 400.0f, BLADE_DOWN_Y = -336.0f;
inline constexpr float TAP_FROM_Y = BLADE_UP_Y - 50.0f;           // a higher blade can't be stopped
inline constexpr int32_t DROP_TIME_MIN = 20, DROP_TIME_MAX = 30;  // tenths of a second
inline constexpr int32_t DISCON_RECORD_MIN = 249, DISCON_RECORD_MAX = 498;
inline constexpr int32_t RECORD_OVER = -1;

float CalcDropBladePosY(float part);  // of the time that the fall takes
float CalcBladeScale(float y);        // it comes towards us
int32_t GetRecord(float y);

GameResusltType CalcResultType(int32_t record);
int32_t CalcPoint(int32_t record);

// What a player's turn measured.
struct GamePlayData {
    explicit GamePlayData(int32_t userId = -1) : m_userId(userId) {}
    GamePlayData(int32_t userId, int32_t record, int32_t posY, bool npc);
    std::string GetSendData() const;
    bool ReadSendData(const MessageFields& vals);  // false for a blade outside its way
    void WriteData(ByteWriter& w) const;
    static GamePlayData ReadData(ByteReader& r);

    int32_t m_userId;
    int32_t m_endRecord = RECORD_OVER;
    int32_t m_endPosY = static_cast<int32_t>(BLADE_DOWN_Y);
    bool m_npc = false;  // the computer played for him
    GameResusltType m_gameResType = GameResusltType::NONE;
};

}  // namespace game::giri2chop
