/*
 * Turns a Score into six numbers and back, finds the result type for its grade, and reckons points
 * from bands. Numbers and Of must keep the same order of fields, or a score comes back with its
 * values mixed up.
 */
#include "game/minigame/legacy/Score.h"

#include <algorithm>

namespace game {

std::array<int32_t, 6> Score::Numbers() const {
    return {static_cast<int32_t>(inEva), inRecord, inScore, inDetail, resoptmes, resoptSE};
}

Score Score::Of(const std::array<int32_t, 6>& numbers) {
    // A number that is no grade becomes NONE; the other five are taken as they are.
    return {.inEva = EnumFrom<Eva>(numbers[0]).value_or(Eva::NONE),
            .inRecord = numbers[1],
            .inScore = numbers[2],
            .inDetail = numbers[3],
            .resoptmes = numbers[4],
            .resoptSE = numbers[5]};
}

ConstantsType::GameResusltType Score::ResultType() const {
    using GameResusltType = ConstantsType::GameResusltType;
    switch (inEva) {
        case Eva::NONE: return GameResusltType::NONE;
        case Eva::CRAZY: return GameResusltType::CRAZY;
        case Eva::NICE: return GameResusltType::NICE;
        case Eva::CHICKEN: return GameResusltType::CHICKEN;
        case Eva::TIME: return GameResusltType::TIME_OVER;
        // OVER and BRAVE both end here.
        default: return GameResusltType::OVER;
    }
}

// The bands must rise by `until`, as the first that fits is taken. For {39, 1080, 120, 39} a value
// of 13 gives 1080 + 26 * 120 / 39 = 1160. Multiplying first keeps the whole-number division from
// losing the fraction too early.
int32_t PointsOf(int32_t value, std::span<const PointBand> bands) {
    for (const PointBand& band : bands)
        if (value <= band.until) return band.low + (band.until - value) * band.range / band.width;
    return bands.empty() ? 0 : bands.back().low;
}

}  // namespace game
