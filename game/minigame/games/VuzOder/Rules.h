// What a stopped spy is worth. A record is his height over the floor in the shaft, a whole number; seen from
// the side, and for the players, it becomes centimetres: what is near the floor counts as more.
#pragma once
#include <cstdint>
#include <string>

#include "engine/base/Bytes.h"
#include "game/core/ConstantsType.h"
#include "game/net/MessageTable.h"

namespace game::vuzoder {

using GameResusltType = ConstantsType::GameResusltType;

ENUM(Result, PERFECT_COOL = 0, COOL = 1, GOOD = 2, ZUZUBELL = 3, OVER = 4);

inline constexpr float DROP_DIST_3D = 3010.0f, DROP_DIST_2D = 6300.0f;  // the whole way down
inline constexpr int32_t OVER_RECORD = -1;
inline constexpr float OVER_DIST = -3000.0f;
inline constexpr float PERFECT_COOL_HEIGHT = 45.0f, COOL_HEIGHT = 205.0f, GOOD_HEIGHT = 800.0f;
inline constexpr float GOOD_HEIGHT_NEW = 480.0f;  // what becomes GOOD_HEIGHT

float ConvertResult3Dto2D(float record);
Result ResultOf(float dist);
GameResusltType TypeOf(Result result);
int32_t ScoreCalc(Result result, float dist, float crazyScoreRate);

// What a player's turn measured.
struct GamePlayData {
    explicit GamePlayData(int32_t userId = -1) : m_userId(userId) {}
    GamePlayData(int32_t userId, int32_t record);
    std::string GetSendData() const;
    bool ReadSendData(const MessageFields& vals);  // false above the full height
    void WriteData(ByteWriter& w) const;
    static GamePlayData ReadData(ByteReader& r);

    int32_t m_userId;
    int32_t m_endRecord = OVER_RECORD;
    int32_t m_endPosY = OVER_RECORD;  // goes with the record
    bool m_npcFlg = false;
    GameResusltType m_gameResType = GameResusltType::NONE;
};

}  // namespace game::vuzoder
