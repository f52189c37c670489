// How beer fills a mug. Volumes are units of the pour, levels thousandths of the mug's height; above 1000 it
// runs over.
#pragma once
#include <vector>

#include "game/minigame/legacy/Score.h"

namespace game::beerpour {

constexpr int32_t MUGS = 3;            // 1 to 3
constexpr int32_t POUR = 1200;         // a step
constexpr int32_t RUN_OUT = 300;       // a step after the tap,
constexpr int32_t RUN_OUT_STEPS = 50;  // for so many
constexpr int32_t MOST_OVER = 1500;    // beyond the capacity when somebody stops

class Mug {
public:
    explicit Mug(int32_t kind);

    int32_t Capacity() const { return m_capacity; }  // a little more than up to the brim
    int32_t Level(int32_t volume) const;
    int32_t VolumeAt(int32_t level) const;  // the least that reads as this level, up to 1000

private:
    std::vector<int32_t> m_below;  // the volume under each quarter of a row, from the bottom
    int32_t m_capacity = 0;
    int32_t m_topRow = 0;  // volume of a quarter of a row at the brim
};

int32_t Settle(int32_t volume, int32_t target);  // a step nearer to what another phone has told
Score ScoreOf(int32_t level);

}  // namespace game::beerpour
