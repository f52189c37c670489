/*
 * Turns a record into centimetres, and centimetres into a result, a grade and points.
 * ConvertResult3Dto2D has to come first, because ResultOf and ScoreCalc measure with the stretched
 * heights. A fall is passed on as a negative distance.
 */
#include "game/minigame/games/VuzOder/Rules.h"

#include "engine/base/Numbers.h"

namespace game::vuzoder {

float ConvertResult3Dto2D(float record) {
    if (record < 0.0f) return OVER_DIST;
    // The pieces meet at 480, which becomes 800, so there is no jump. Record 150 gives about 314
    // and then 441; record 301 gives 630 and then about 942; 3010 stays at 6300. Up to record 21
    // the result is 0.
    float dist = record / DROP_DIST_3D * DROP_DIST_2D;
    if (dist > GOOD_HEIGHT_NEW) {
        dist = (dist - GOOD_HEIGHT_NEW) / (DROP_DIST_2D - GOOD_HEIGHT_NEW) * (DROP_DIST_2D - GOOD_HEIGHT) +
               GOOD_HEIGHT;
    } else if (dist > COOL_HEIGHT) {
        dist = (dist - COOL_HEIGHT) / (GOOD_HEIGHT_NEW - COOL_HEIGHT) * (GOOD_HEIGHT - COOL_HEIGHT) +
               COOL_HEIGHT;
    }
    return dist <= PERFECT_COOL_HEIGHT ? 0.0f : dist;
}

Result ResultOf(float dist) {
    if (dist < 0.0f) return Result::OVER;
    if (dist <= PERFECT_COOL_HEIGHT) return Result::PERFECT_COOL;
    if (dist <= COOL_HEIGHT) return Result::COOL;
    return dist <= GOOD_HEIGHT ? Result::GOOD : Result::ZUZUBELL;
}

GameResusltType TypeOf(Result result) {
    switch (result) {
        case Result::PERFECT_COOL:
        case Result::COOL: return GameResusltType::CRAZY;
        case Result::GOOD: return GameResusltType::NICE;
        case Result::ZUZUBELL: return GameResusltType::CHICKEN;
        case Result::OVER: break;
    }
    return GameResusltType::OVER;
}

int32_t ScoreCalc(Result result, float dist, float crazyScoreRate) {
    // 1 at the near end of a grade and 0 at its far end, so dist has to belong to the result. COOL
    // runs from nearly 1200 down to 960, GOOD from 799 to 500, ZUZUBELL from 249 to 1; the rate
    // touches just the two best.
    auto left = [dist](float from, float to) { return 1.0f - (dist - from) / (to - from); };
    switch (result) {
        case Result::PERFECT_COOL: return RoundToInt(crazyScoreRate * 1200.0f);
        case Result::COOL:
            return RoundToInt(crazyScoreRate *
                              (left(PERFECT_COOL_HEIGHT, COOL_HEIGHT) * 239.99994f + 960.00006f));
        case Result::GOOD: return RoundToInt(left(COOL_HEIGHT, GOOD_HEIGHT) * 299.0f) + 500;
        case Result::ZUZUBELL: return RoundToInt(left(GOOD_HEIGHT, DROP_DIST_2D) * 248.5f) + 1;
        case Result::OVER: break;
    }
    return 0;
}

}  // namespace game::vuzoder
