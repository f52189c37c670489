/*
 * Turns the time of the fall into the blade's height, the height into a record, and the record
 * into grade and points. CalcBladeScale feeds BladeEdge, which GetRecord measures from, because a
 * blade that grows as it comes down also reaches lower. GRADES must stay sorted by border, as
 * PlaceOf walks it upwards.
 */
#include "game/minigame/games/Giri2Chop/Rules.h"

#include <algorithm>
#include <cmath>
#include <iterator>

#include "engine/base/Numbers.h"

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
    // Doubles with each tenth of the time: halfway through, the blade has gone 1/32 of its way, to
    // about 577.
    return BLADE_UP_Y + (BLADE_DOWN_Y - BLADE_UP_Y) * std::exp2(10.0f * (part - 1.0f));
}

float CalcBladeScale(float y) {
    return y > BLADE_RELAY_Y
               ? SCALE_UP + (SCALE_RELAY - SCALE_UP) * (BLADE_UP_Y - y) / (BLADE_UP_Y - BLADE_RELAY_Y)
               : SCALE_RELAY +
                     (SCALE_DOWN - SCALE_RELAY) * (BLADE_RELAY_Y - y) / (BLADE_RELAY_Y - BLADE_DOWN_Y);
}

float BladeEdge(float y) { return y - EDGE * CalcBladeScale(y); }

int32_t GetRecord(float y) {
    const float edge = BladeEdge(y);
    // Two slopes that meet at 900. With the blade fully up the edge is at 603.9, a record of 1989;
    // fully down it is -64.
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
    // Each grade starts one above the border before it, and CRAZY after the steep part. So 60
    // gives 120 * 39 / 79 + 960, cut to 1019.
    const int32_t from = grade.type == GameResusltType::CRAZY ? STEEP + 1 : GRADES[place - 1].border + 1;
    return between(from, grade.border, grade.most, grade.least);
}

bool Grading::CanBe(int32_t, int32_t y) {
    return static_cast<float>(y) >= BLADE_DOWN_Y && static_cast<float>(y) <= BLADE_UP_Y;
}

}  // namespace game::giri2chop
