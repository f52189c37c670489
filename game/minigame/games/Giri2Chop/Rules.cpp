#include "game/minigame/games/Giri2Chop/Rules.h"

#include <algorithm>
#include <cmath>
#include <iterator>

#include "engine/base/Numbers.h"
#include "engine/base/Text.h"

namespace game::giri2chop {
namespace {

constexpr float SCALE_UP = 0.03f, SCALE_RELAY = 0.08f, SCALE_DOWN = 0.75f;
constexpr float EDGE = 70.0f;  // below the blade's middle
constexpr int32_t NEARLY_ZERO = 9;
constexpr int32_t STEEP = 19;  // so near every hair counts

struct Grade {
    GameResusltType type;
    int32_t border;  // its highest record
    float most, least;
};
constexpr Grade GRADES[] = {
    {GameResusltType::OVER, -1, 0.0f, 0.0f},
    {GameResusltType::CRAZY, 99, 1080.0f, 960.00006f},
    {GameResusltType::NICE, 299, 799.0f, 500.0f},
    {GameResusltType::CHICKEN, 900, 249.5f, 1.0f},
};

size_t PlaceOf(int32_t record) {
    size_t place = 0;
    while (place + 1 < std::size(GRADES) && record > GRADES[place].border) ++place;
    return place;
}

}  // namespace

float CalcDropBladePosY(float part) {
    return BLADE_UP_Y + (BLADE_DOWN_Y - BLADE_UP_Y) * std::exp2(10.0f * (part - 1.0f));
}

float CalcBladeScale(float y) {
    return y > BLADE_RELAY_Y
               ? SCALE_UP + (SCALE_RELAY - SCALE_UP) * (BLADE_UP_Y - y) / (BLADE_UP_Y - BLADE_RELAY_Y)
               : SCALE_RELAY +
                     (SCALE_DOWN - SCALE_RELAY) * (BLADE_RELAY_Y - y) / (BLADE_RELAY_Y - BLADE_DOWN_Y);
}

int32_t GetRecord(float y) {
    const float edge = y - EDGE * CalcBladeScale(y);
    if (edge >= BLADE_RELAY_Y)
        return RoundToInt((edge - BLADE_RELAY_Y) * 1100.0f / (BLADE_UP_Y - BLADE_RELAY_Y) + 900.0f);
    const int32_t record = RoundToInt((edge - BLADE_DOWN_Y) * 900.0f / (BLADE_RELAY_Y - BLADE_DOWN_Y));
    return record >= 0 && record <= NEARLY_ZERO ? 0 : record;
}

GameResusltType CalcResultType(int32_t record) { return GRADES[PlaceOf(record)].type; }

int32_t CalcPoint(int32_t record) {
    const size_t place = PlaceOf(record);
    const Grade& grade = GRADES[place];
    if (grade.type == GameResusltType::OVER) return 0;
    if (record > grade.border) return 1;
    auto between = [record](int32_t from, int32_t to, float most, float least) {
        return static_cast<int32_t>(std::floor(
            (most - least) * static_cast<float>(to - record) / static_cast<float>(to - from) + least));
    };
    if (record <= STEEP) return between(0, STEEP, 1200.0f, 1080.0f);
    const int32_t from = grade.type == GameResusltType::CRAZY ? STEEP + 1 : GRADES[place - 1].border + 1;
    return between(from, grade.border, grade.most, grade.least);
}

GamePlayData::GamePlayData(int32_t userId, int32_t record, int32_t posY, bool npc)
    : m_userId(userId),
      m_endRecord(record),
      m_endPosY(posY),
      m_npc(npc),
      m_gameResType(CalcResultType(record)) {}

std::string GamePlayData::GetSendData() const {
    return ToText(m_userId) + "," + ToText(m_endRecord) + "," + ToText(m_endPosY) + "," +
           ToText(m_npc ? 1 : 0);
}

bool GamePlayData::ReadSendData(const MessageFields& vals) {
    *this = GamePlayData(m_userId, vals.Get(1, RECORD_OVER), vals.Get(2, 0), vals.Get(3, 0) == 1);
    return static_cast<float>(m_endPosY) >= BLADE_DOWN_Y && static_cast<float>(m_endPosY) <= BLADE_UP_Y;
}

void GamePlayData::WriteData(ByteWriter& w) const {
    w.Int32(m_userId);
    w.Int32(m_endRecord);
    w.Int32(m_endPosY);
    w.Bool(m_gameResType != GameResusltType::NONE);
    w.Bool(m_npc);
}

GamePlayData GamePlayData::ReadData(ByteReader& r) {
    const int32_t userId = r.Int32(), record = r.Int32(), posY = r.Int32();
    if (!r.Bool()) r.Fail();
    return GamePlayData(userId, record, posY, r.Bool());
}

}  // namespace game::giri2chop
