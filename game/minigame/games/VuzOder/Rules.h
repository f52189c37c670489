// What a stopped spy is worth. A record is his height over the floor in the shaft, a whole number; seen from
// the side, and for the players, it becomes centimetres: what is near the floor counts as more.
#pragma once
#include <cstdint>

#include "game/minigame/framework/MeasuredPlay.h"

namespace game::vuzoder {

using GameResusltType = ConstantsType::GameResusltType;

ENUM(Result, PERFECT_COOL = 0, COOL = 1, GOOD = 2, ZUZUBELL = 3, OVER = 4);

inline constexpr float DROP_DIST_3D = 3010.0f, DROP_DIST_2D = 6300.0f;  // the whole way down
inline constexpr int32_t OVER_RECORD = -1;
inline constexpr float OVER_DIST = -3000.0f;
inline constexpr float PERFECT_COOL_HEIGHT = 45.0f, COOL_HEIGHT = 205.0f, GOOD_HEIGHT = 800.0f;
inline constexpr float GOOD_HEIGHT_NEW = 480.0f;  // what becomes GOOD_HEIGHT

float ConvertResult3Dto2D(float record);
Result ResultOf(float dist);
GameResusltType TypeOf(Result result);
int32_t ScoreCalc(Result result, float dist, float crazyScoreRate);

struct Grading {
    static GameResusltType GradeOf(int32_t record) {
        return TypeOf(ResultOf(ConvertResult3Dto2D(static_cast<float>(record))));
    }
    static bool CanBe(int32_t record, int32_t) { return static_cast<float>(record) <= DROP_DIST_3D; }
};
using GamePlayData = MeasuredPlay<Grading>;

}  // namespace game::vuzoder
