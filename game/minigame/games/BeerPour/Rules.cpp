/*
 * Turns the poured volume into a level and the level into a score. A Mug sums up its inside once,
 * from the bottom to the brim, and Level and VolumeAt then look things up in that table in
 * opposite directions. Settle and ScoreOf keep no state.
 */
#include "game/minigame/games/BeerPour/Rules.h"

#include <algorithm>

namespace game::beerpour {
namespace {

// The insides as the pictures show them, in rows of four design pixels. They grow wider over the first rows.
struct Inside {
    int32_t width, rows, bottomWidth, widening, margin;
};
constexpr Inside INSIDES[MUGS] = {{75, 171, 57, 171, 400}, {97, 112, 77, 12, 1000}, {70, 201, 48, 201, 400}};

}  // namespace

Mug::Mug(int32_t kind) {
    const Inside& inside = INSIDES[std::clamp(kind, 1, MUGS) - 1];
    int32_t volume = 0;
    for (int32_t row = 0; row < inside.rows; ++row) {
        // Past the widening rows the width stays. Row 5 of mug 2 is 77 + 20 * 5 / 11 = 86 wide, so
        // 344 for a quarter.
        const int32_t grown = std::min(row, inside.widening - 1);
        const int32_t width =
            inside.bottomWidth + (inside.width - inside.bottomWidth) * grown / (inside.widening - 1);
        m_topRow = width * 4;
        for (int32_t quarter = 0; quarter < 4; ++quarter) m_below.push_back(volume += m_topRow);
    }
    m_capacity = volume + inside.margin;
}

int32_t Mug::Level(int32_t volume) const {
    // Mug 1 has a top quarter of 300: 299 beyond the capacity still reads 1000, 300 reads 1001.
    if (volume > m_capacity) return 1000 + (volume - m_capacity) / std::max(m_topRow, 230);
    // A volume equal to an entry counts to the next quarter, so an empty mug already reads at
    // least 1.
    const auto above = std::ranges::upper_bound(m_below, volume);
    if (above == m_below.end()) return 1000;
    return 1000 * static_cast<int32_t>(above - m_below.begin() + 1) / static_cast<int32_t>(m_below.size());
}

int32_t Mug::VolumeAt(int32_t level) const {
    const auto rows = static_cast<int32_t>(m_below.size());
    // Rounds up, then steps back one quarter, as Level counts an exact entry upwards. Mug 1 at
    // 500: 342 - 2 = 340, and Level finds entry 341, thus 342 of 684.
    const int32_t place = std::clamp((level * rows + 999) / 1000 - 2, 0, rows - 1);
    return m_below[static_cast<size_t>(place)];
}

int32_t Settle(int32_t volume, int32_t target) {
    return volume <= target ? std::min(volume + POUR, target) : std::max(volume - 720, target);
}

Score ScoreOf(int32_t level) {
    if (level > 1000) return {.inEva = Eva::OVER};
    // Levels 997 to 1000 all count as full, with nothing left.
    const int32_t full = level < 997 ? level : 1000, left = 1000 - full;
    static constexpr PointBand BANDS[] = {
        {19, 1080, 120, 19}, {39, 960, 120, 19}, {99, 500, 299, 59}, {999, 1, 248, 899}};
    return {.inEva = full >= 961   ? Eva::CRAZY
                     : full >= 901 ? Eva::NICE
                                   : Eva::CHICKEN,
            .inRecord = full,
            .inScore = PointsOf(left, BANDS),
            .inDetail = left};
}

}  // namespace game::beerpour
