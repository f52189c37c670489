/*
 * Each throw steps one number on and takes its upper 16 bits, so the same seed and place give the
 * same row.
 */
#include "game/minigame/legacy/Dice.h"

namespace game {

Dice::Dice(int32_t seed, int32_t player) : m_state(static_cast<uint32_t>(seed + 100 * player)) {
    for (int32_t i = 0; i < player + 5; ++i) makeRandomIntSR(0);
}

int32_t Dice::makeRandomIntSR(int32_t below) {
    m_state = m_state * 17 + 1;
    const auto thrown = static_cast<int32_t>(m_state >> 16);
    return below == 0 ? thrown : thrown % below;
}

int32_t Dice::makeRandomIntSRN(int32_t below, int32_t never) {
    // No throw is made here: the row stays where it was.
    if (below < 2) return 0;
    const int32_t thrown = makeRandomIntSR(below - 1);
    // With 4 and never 1, throws of 0, 1, 2 give 0, 2, 3.
    return never >= 0 && thrown >= never ? thrown + 1 : thrown;
}

float Dice::makeRandomSR(float most) { return static_cast<float>(makeRandomIntSR(0) / 256) * most / 255.0f; }

}  // namespace game
