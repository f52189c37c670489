/*
 * Turns a push into a result. PushSpeed averages the finger's last steps and decides whether they
 * count as a flick; the GamePlayData constructor then runs a Glide to its end, measures the gap
 * and grades it. Only whole numbers for speed and start are sent or stored, and whoever reads them
 * computes the slide anew, so a change to friction or limits changes results everywhere.
 */
#include "game/minigame/games/SlideDoor/Rules.h"

#include <algorithm>

#include "engine/base/Numbers.h"

namespace game::slidedoor {
namespace {

constexpr Friction FRICTION;
// Centimetres, compared with Gap().
constexpr float ABSOLUTE_DIST = 1.0f, PERFECT_DIST = 2.5f, COOL_DIST = 7.5f, GOOD_DIST = 20.0f;
constexpr float FULL_DIST = FUSUMA_RANGE * UNIT_CM;
// Times 100 this is FASTEST, so a measured push can't exceed what ReadSendData accepts.
constexpr float STEP_MAX = 150.0f;
constexpr int32_t STEPS_MAX = 7;
// Fewer steps must be faster: a single one needs 50, seven need a mean of 8.
constexpr float FLICK_LOW_THRESHOLD[] = {50, 20, 10, 10, 9, 9, 8, 8};  // by the number of steps

}  // namespace

// A door that would pass the end is put one unit beyond it and stops for good.
bool Glide::Next() {
    if (hasSlammed || step <= 1.0f) return false;
    if (x + step <= FUSUMA_RANGE) {
        x += step;
        step = (step - FRICTION.minus) * FRICTION.ratio;
    } else {
        x = FUSUMA_RANGE + 1.0f;
        hasSlammed = true;
    }
    return true;
}

float Friction::SpeedForGap(float gap) const {
    // Steps shrink by 0.96 until about that size is left, so a way w needs a first step near 0.96
    // + 0.04w. For a gap of 15, w is 120: 5.76 / 0.65 = 8.86.
    return (ratio - (ratio - 1.0f) * (FUSUMA_RANGE - gap)) / flickSpeed;
}

void PushSpeed::Add(float way) {
    m_steps[m_next] = std::clamp(way, -STEP_MAX, STEP_MAX);
    // A ring of eight slots, of which Mean reads the newest seven at most.
    m_next = (m_next + 1) % 8;
    m_count = std::min(m_count + 1, STEPS_MAX);
}

float PushSpeed::Mean() const {
    float sum = 0.0f;
    for (int32_t back = 1; back <= m_count; ++back) sum += m_steps[(m_next - back + 8) % 8];
    return m_count > 0 ? sum / static_cast<float>(m_count) : 0.0f;
}

bool PushSpeed::IsFlick() const { return m_count > 0 && Mean() >= FLICK_LOW_THRESHOLD[m_count]; }

float PushSpeed::Promise(float doorX) const {
    // The way left from doorX is FUSUMA_RANGE - doorX, so doorX can be passed as the gap. From 0,
    // slamming takes about 9.78; a speed of 9 gives 0.56.
    const float speed = Mean(), counts = FLICK_LOW_THRESHOLD[STEPS_MAX],
                slams = Friction().SpeedForGap(doorX);
    if (speed < counts) return std::max(speed, 0.0f) / counts - 1.0f;
    return 1.0f + (speed - slams) / std::max(slams - counts, 0.01f);
}

GamePlayData::GamePlayData(int32_t userId, int32_t flickSpeed, int32_t startPos, bool npc)
    : m_userId(userId), m_flickSpeed(flickSpeed), m_startPos(startPos), m_npcFlg(npc) {
    m_gameResType = GameResusltType::TIME_OVER;
    if (IsTimeOver()) return;
    Glide door = Slide();
    while (door.Next()) {
    }
    if (door.hasSlammed) {
        m_endRecord = JUDGE_OVERSCORE;
        m_gameResType = GameResusltType::OVER;
        return;
    }
    // Millimetres: a door resting at 122 leaves 13 * 0.5 * 10 = 65, or 6.5 cm.
    m_endRecord = RoundToInt((FUSUMA_RANGE - door.x) * UNIT_CM * 10.0f);
    m_gameResType = Gap() < COOL_DIST   ? GameResusltType::CRAZY
                    : Gap() < GOOD_DIST ? GameResusltType::NICE
                                        : GameResusltType::CHICKEN;
    // Up to one centimetre counts as fully shut.
    if (Gap() <= ABSOLUTE_DIST) m_endRecord = 0;
}

Glide GamePlayData::Slide() const {
    return Glide(static_cast<float>(m_flickSpeed) / 100.0f, static_cast<float>(m_startPos) / 100.0f);
}

std::string GamePlayData::GetSendData() const {
    return ToText(m_userId) + "," + ToText(m_flickSpeed) + "," + ToText(m_startPos) + "," +
           ToText(m_npcFlg ? 1 : 0);
}

bool GamePlayData::ReadSendData(const MessageFields& fields) {
    const int32_t speed = fields.Get(1, 0), start = fields.Get(2, 0);
    const bool canBe = speed == FLICKSPEED_TIMEOVER || (speed > 0 && speed <= FASTEST);
    // Checked before anything is assigned, so a refused message leaves the old play intact.
    if (!canBe || start < ToInt(MOVE_LIMIT_L * 100.0f) || start > ToInt(MOVE_LIMIT_R * 100.0f)) return false;
    *this = GamePlayData(m_userId, speed, start, fields.Get(3, 0) == 1);
    return true;
}

void GamePlayData::WriteData(ByteWriter& w) const {
    for (int32_t value : {m_userId, m_flickSpeed, m_startPos, m_npcFlg ? 1 : 0}) w.Int32(value);
}

GamePlayData GamePlayData::ReadData(ByteReader& r) {
    const int32_t userId = r.Int32(), speed = r.Int32(), start = r.Int32();
    const bool isNpc = r.Int32() == 1;
    // Stored plays are clamped where messages are refused.
    return GamePlayData(userId, speed > 0 ? std::min(speed, FASTEST) : FLICKSPEED_TIMEOVER,
                        std::clamp(start, ToInt(MOVE_LIMIT_L * 100.0f), ToInt(MOVE_LIMIT_R * 100.0f)), isNpc);
}

int32_t GamePlayData::Point(float crazyScoreRate) const {
    const float gap = Gap();
    switch (m_gameResType) {
        case GameResusltType::CRAZY: {
            // The pieces meet at 2.5 cm with 1080; 5 cm gives 1020 before the rate.
            const float point =
                gap <= ABSOLUTE_DIST ? 1200.0f
                : gap < PERFECT_DIST
                    ? 1080.0f + (PERFECT_DIST - gap) * 120.0f / (PERFECT_DIST - ABSOLUTE_DIST)
                    : 960.00006f + (COOL_DIST - gap) * 119.99994f / (COOL_DIST - PERFECT_DIST);
            return RoundToInt(crazyScoreRate * point);
        }
        case GameResusltType::NICE:
            // From 799 at 7.5 cm down to 500 at 20 cm.
            return 500 + RoundToInt((GOOD_DIST - gap) / (GOOD_DIST - COOL_DIST) * 299.0f);
        case GameResusltType::CHICKEN:
            return 1 + RoundToInt((FULL_DIST - gap) / (FULL_DIST - GOOD_DIST) * 248.5f);
        default: return 0;
    }
}

}  // namespace game::slidedoor
