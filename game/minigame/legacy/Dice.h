// Dice that fall the same on all phones: the master draws one seed a game, every turn begins at a place of
// its own in the row. Every phone must throw them equally often; decoration takes Phone::DecorationRandom().
#pragma once
#include <cstdint>
#include <span>
#include <utility>

#include "game/Game.h"

namespace game {

class Dice {
public:
    Dice(int32_t seed, int32_t player);  // his place among the players, from 0

    int32_t makeRandomIntSR(int32_t below);                  // 0 to below - 1; 0 gives all 16 bits
    int32_t makeRandomIntSRN(int32_t below, int32_t never);  // the same, but never this one
    float makeRandomSR(float most);                          // 0 to a little above `most`
    template <class T>
    void shuffleArraySR(std::span<T> list) {  // as many throws as entries
        for (T& entry : list)
            std::swap(entry, list[static_cast<size_t>(makeRandomIntSR(static_cast<int32_t>(list.size())))]);
    }

private:
    uint32_t m_state;
};

}  // namespace game
