// How much of the one hair is left. On the screen it is 1000 units long, whatever it measures.
#pragma once
#include "game/minigame/legacy/Score.h"

namespace game::zubayoushi {

inline constexpr int32_t SHORTEST_HAIR = 25, LONGEST_HAIR = 40;     // centimetres, before the cut
inline constexpr int32_t LEAST_WANTED = 5, MOST_WANTED = 20;        // and after it
inline constexpr float HIGHEST_CUT = 150.0f, LOWEST_CUT = 1114.0f;  // where the scissors can be, y down

// What one customer wants.
struct Wish {
    int32_t hair, wanted;  // centimetres
    int32_t Data() const { return hair * 100 + wanted; }
    static Wish Of(int32_t data);
};

int32_t UnitsLeft(float cutAt);                       // on the head, after a cut at this height
int32_t Measured(int32_t units, const Wish& wish);    // in hundredths of a centimetre
float CutFor(int32_t over, const Wish& wish);         // where to cut to leave so much more than wanted
int32_t AbsentCut(int32_t chance, const Wish& wish);  // for somebody who is away; 0 to 24, 24 is a coward's
Score ScoreOf(float cutAt, const Wish& wish);

}  // namespace game::zubayoushi
