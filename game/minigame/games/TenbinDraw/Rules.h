// What a drawn stone is worth beside a statue. A weight is painted pixels: 100 of them are a hundredth of a
// kilogram, and weights are whole hundredths. A record is the part of the statue's weight that is missing, in
// thousandths: 0 is exact, 1000 an empty sheet, and below 0 the stone is too heavy.
#pragma once
#include <cstdint>
#include <string>

#include "game/minigame/framework/MeasuredPlay.h"

namespace game::tenbindraw {

using GameResusltType = ConstantsType::GameResusltType;

inline constexpr int32_t NO_DRAW_RECORD = 1000;

int32_t CalcWeight(int32_t pixels);
// Of so many pixels at a scale in parts of a hundred.
int32_t CalcStatueWeight(int32_t pixels, float scale);
int32_t CalcRecord(int32_t drawWeight, int32_t targetWeight);
int32_t CalcDrawWeight(int32_t record, int32_t targetWeight);  // the other way round

GameResusltType CalcResultType(int32_t record);
int32_t CalcPoint(int32_t record, float crazyScoreRate);

std::string TimerStringConvert(float time);       // 07:45
std::string WeightStringConvert(int32_t weight);  // 2.07kg

struct Grading {
    static GameResusltType GradeOf(int32_t record) { return CalcResultType(record); }
    static bool CanBe(int32_t record, int32_t drawWeight);  // not heavier than a black sheet
};
using GamePlayData = MeasuredPlay<Grading>;  // its place is the stone's weight

}  // namespace game::tenbindraw
