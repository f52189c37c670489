// How far a pushed door slides, and what the gap is worth that it leaves. Doors move in units of half a
// centimetre, counted from where a run begins.
#pragma once
#include <cstdint>
#include <string>

#include "engine/base/Bytes.h"
#include "game/core/ConstantsType.h"
#include "game/net/MessageTable.h"

namespace game::slidedoor {

using GameResusltType = ConstantsType::GameResusltType;

inline constexpr float FUSUMA_RANGE = 135.0f;  // to the closed door
inline constexpr float UNIT_CM = 0.5f;
inline constexpr float MOVE_LIMIT_L = -10.0f, MOVE_LIMIT_R = 40.0f;  // for a finger
inline constexpr int32_t JUDGE_OVERSCORE = -10, JUDGE_TIMEOVERSCORE = 999990;

// What slows a door down, each step.
struct Friction {
    float minus = 0.0f, ratio = 0.96f;
    float flickSpeed = 0.65f;            // of the finger's, as the door begins
    float SpeedForGap(float gap) const;  // of a finger that leaves so many units, about
};

// A door that was let go, step by step.
struct Glide {
    Glide(float flickSpeed, float start) : x(start), step(flickSpeed * Friction().flickSpeed) {}
    bool Next();  // false when it has come to rest
    float x, step;
    bool hasSlammed = false;
};

// The last steps of a finger on the door, in design pixels each.
class PushSpeed {
public:
    void Add(float way);
    void Clear() { m_count = m_next = 0; }
    float Mean() const;
    bool IsFlick() const;
    // What comes of a door that is let go here: below 0 it slides back, from 1 on it slams.
    float Promise(float doorX) const;

private:
    float m_steps[8] = {};
    int32_t m_next = 0, m_count = 0;
};

// One push, and with it all that follows: every phone lets the door slide by itself.
struct GamePlayData {
    static constexpr int32_t FLICKSPEED_TIMEOVER = -99900, FASTEST = 15000;

    explicit GamePlayData(int32_t userId = -1) : m_userId(userId) {}
    GamePlayData(int32_t userId, int32_t flickSpeed, int32_t startPos, bool npc);
    std::string GetSendData() const;
    bool ReadSendData(const MessageFields& fields);  // false for what no finger can do
    void WriteData(ByteWriter& w) const;
    static GamePlayData ReadData(ByteReader& r);

    Glide Slide() const;
    bool IsTimeOver() const { return m_flickSpeed == FLICKSPEED_TIMEOVER; }
    float Gap() const { return static_cast<float>(m_endRecord) / 10.0f; }  // centimetres
    int32_t Point(float crazyScoreRate) const;

    int32_t m_userId;
    int32_t m_flickSpeed = FLICKSPEED_TIMEOVER, m_startPos = 0;  // hundredths
    int32_t m_endRecord = JUDGE_TIMEOVERSCORE;                   // millimetres
    bool m_npcFlg = false;
    GameResusltType m_gameResType = GameResusltType::NONE;
};

}  // namespace game::slidedoor
