// Ten girls on their way to school, one of them Miki, and what a slap on the wall is worth. Places are in
// hundredths of a street unit, whole numbers, so that all phones see the same; 0 is where Miki's face is
// right beside the hand, and they come from above.
#pragma once
#include <array>

#include "game/minigame/legacy/Dice.h"
#include "game/minigame/legacy/Score.h"

namespace game::kabedon {

inline constexpr size_t GIRLS = 10, MIKI = 0;
inline constexpr int32_t LAST_STEP = 1000;
inline constexpr int32_t GONE = -25000;  // Miki is past

enum class Feature { FACE, BODY, HAIR, TOP, BAG, VEST, SKIRT, EYES, MOUTH, COUNT };
struct Look {
    std::array<int32_t, static_cast<size_t>(Feature::COUNT)> values{};
    int32_t& operator[](Feature feature) { return values[static_cast<size_t>(feature)]; }
    int32_t operator[](Feature feature) const { return values[static_cast<size_t>(feature)]; }
    // Hair is a style, a colour and a shade in one number.
    int32_t HairStyle() const { return (*this)[Feature::HAIR] % 20 / 5; }
    int32_t HairColor() const { return (*this)[Feature::HAIR] % 5; }
    int32_t HairShade() const { return (*this)[Feature::HAIR] / 20 - 4; }
    friend bool operator==(const Look&, const Look&) = default;
};
using Looks = std::array<Look, GIRLS>;
Looks FirstLooks(Dice& dice);                    // of the first four: Miki, and who walks with her
void DressLookAlikes(Looks& looks, Dice& dice);  // of all ten: nobody looks quite like Miki

struct Walker {
    int32_t delay = 1, speed = 550;
    int32_t nearness = 0;  // 0 to 9; nearer ones hide the others
    int32_t At(int32_t step) const { return 75000 + speed * (delay - 1 - step); }
};
using Queue = std::array<Walker, GIRLS>;
Queue MakeQueue(Dice& dice);
int32_t StepAt(const Walker& girl, int32_t place);  // the first one at which she is before it

enum class Slap { NONE, BESIDE_MIKI, HITS_MIKI, NOBODY, WRONG_GIRL };
struct Outcome {
    Slap slap = Slap::NONE;
    size_t girl = MIKI;
};
Outcome Judge(const Queue& queue, int32_t step);  // below 0: no slap
Score ScoreOf(const Queue& queue, int32_t step);

}  // namespace game::kabedon
