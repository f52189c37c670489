// How a play is graded whose measured value is a progress: 1 is exactly at the limit, more is over it, 0 is
// nothing done, below 0 the time ran out. Plain arithmetic, the same on every phone.
//
//     ProgressGrading grading{{1.0f, 0.97f, 0.88f, 0.0f}, 500.0f};
//     grading.GetRecord(0.9f);    // 50: how far it stayed from the limit, in the game's own unit
//     grading.CalcPoint(0.9f);
#pragma once
#include <array>

#include "engine/base/Enum.h"
#include "game/core/ConstantsType.h"
#include "game/minigame/framework/FixedPoint.h"

namespace game {

struct ProgressGrading {
    ENUM(Evaluation, COOL_PERFECT = 0, COOL = 1, GOOD = 2, ZUZUBELL = 3, OVER = 4, TIMEOUT = 5);
    using Fixed = FixedPoint<100000>;

    static constexpr float BASE_THRESHOLD_COOL = 0.95f;
    static constexpr float BASE_THRESHOLD_GOOD = 0.8f;
    static constexpr float BASE_THRESHOLD_ZUZUBELL = 0.0f;
    static constexpr int32_t POINT_MAX = 1200;
    static constexpr int32_t POINT_MIN = 0;

    // The lowest progress of each grade from COOL_PERFECT to ZUZUBELL. Choose borders and maximum so that
    // every band spans at least one whole record.
    std::array<float, 4> evalThreshold{1.0f, BASE_THRESHOLD_COOL, BASE_THRESHOLD_GOOD,
                                       BASE_THRESHOLD_ZUZUBELL};
    float recordMax = 100.0f;  // the record of progress 0; that of progress 1 is 0

    float Threshold(Evaluation grade) const;  // 0 for OVER and TIMEOUT
    Evaluation CalEvaluation(float progress) const;
    int32_t GetRecord(float progress) const;
    float GetProgress(int32_t record) const;  // -1 for a record above the maximum
    int32_t CalcPoint(float progress) const;  // grows with the record from border to border
    // The same with a record scale of the game's own.
    int32_t CalcPoint(float progress, float record, float recordLower, float recordUpper) const;

    static ConstantsType::GameResusltType ResultType(Evaluation grade);
    static bool IsCool(Evaluation grade) {
        return grade == Evaluation::COOL_PERFECT || grade == Evaluation::COOL;
    }
};

}  // namespace game
