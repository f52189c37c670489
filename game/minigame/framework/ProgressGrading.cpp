/*
 * Turns a measured progress into a grade, a whole-number record and points, and a record back into
 * a progress. Each grade owns a band between two thresholds. CalcPoint finds the band, converts
 * its borders to records and interpolates between the grade's point borders. Nothing is stored
 * besides the thresholds and recordMax.
 */
#include "game/minigame/framework/ProgressGrading.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"
#include "game/core/Constants.h"
#include "game/core/ConstantsType.h"

namespace game {
namespace {

using Evaluation = ProgressGrading::Evaluation;
using ResultType = ConstantsType::GameResusltType;

// Points at a grade's lower and upper border.
struct GradeRow {
    float pointMin, pointMax;
    ResultType type;
};
constexpr GradeRow GRADES[] = {
    // by Evaluation
    {Constants::GAME_RESULT_POINT_CRAZY_PERFECT, Constants::GAME_RESULT_POINT_CRAZY_PERFECT,
     ResultType::CRAZY},
    {Constants::GAME_RESULT_POINT_CRAZY_MIN, Constants::GAME_RESULT_POINT_CRAZY_PERFECT, ResultType::CRAZY},
    {Constants::GAME_RESULT_POINT_NICE_MIN, Constants::GAME_RESULT_POINT_NICE_MAX, ResultType::NICE},
    {Constants::GAME_RESULT_POINT_CHICKEN_MIN, Constants::GAME_RESULT_POINT_CHICKEN_MAX, ResultType::CHICKEN},
    {0.0f, 0.0f, ResultType::OVER},
    {0.0f, 0.0f, ResultType::TIME_OVER},
};
constexpr float SAME = 0.000001f;

std::size_t Index(Evaluation grade) { return static_cast<std::size_t>(grade); }
bool IsMeasured(float progress) { return progress >= 0.0f && progress <= 1.0f; }

}  // namespace

float ProgressGrading::Threshold(Evaluation grade) const {
    return Index(grade) < evalThreshold.size() ? evalThreshold[Index(grade)] : 0.0f;
}

Evaluation ProgressGrading::CalEvaluation(float progress) const {
    float fixed = Fixed::Fix(progress);
    if (fixed > 1.0f) return Evaluation::OVER;
    // Tried from the best grade down, so the thresholds must descend; a progress below the last
    // one falls through to TIMEOUT.
    for (Evaluation grade :
         {Evaluation::COOL_PERFECT, Evaluation::COOL, Evaluation::GOOD, Evaluation::ZUZUBELL})
        if (fixed >= Threshold(grade)) return grade;
    return Evaluation::TIMEOUT;
}

int32_t ProgressGrading::GetRecord(float progress) const {
    if (!IsMeasured(progress)) return 0;
    // Rounded down to whole units: with recordMax 500 a progress of 0.903 gives 48.5 and so 48.
    return std::max(ToInt(std::floor((1.0f - progress + 0.00000001f) * recordMax)), 0);
}

float ProgressGrading::GetProgress(int32_t record) const {
    float progress = 1.0f - static_cast<float>(record) / recordMax;
    return Fixed::Fix(progress < 0.0f ? -1.0f : progress);
}

int32_t ProgressGrading::CalcPoint(float progress) const {
    Evaluation grade = CalEvaluation(progress);
    // The upper border is the threshold of the next better grade. COOL_PERFECT has none, and
    // TIMEOUT's index would reach past the array.
    float upper = grade == Evaluation::COOL_PERFECT || Index(grade) > evalThreshold.size()
                      ? 1.0f
                      : evalThreshold[Index(grade) - 1];
    return CalcPoint(progress, static_cast<float>(GetRecord(progress)),
                     static_cast<float>(GetRecord(Threshold(grade))), static_cast<float>(GetRecord(upper)));
}

int32_t ProgressGrading::CalcPoint(float progress, float record, float recordLower, float recordUpper) const {
    if (!IsMeasured(progress)) return POINT_MIN;
    if (std::abs(progress - 1.0f) <= SAME) return POINT_MAX;
    const GradeRow& grade = GRADES[Index(CalEvaluation(progress))];
    float span = recordUpper - recordLower;
    // Records fall as progress rises, so both differences are negative and the part is positive.
    // With the default thresholds and recordMax 100, progress 0.9 has record 10 between 20 and 5:
    // -10 / -15, two thirds of the band. An empty band gives the grade's lowest points.
    float part = span == 0.0f ? 0.0f : (record - recordLower) / span;
    return ToInt(std::floor(grade.pointMin + part * (grade.pointMax - grade.pointMin)));
}

ResultType ProgressGrading::ResultType(Evaluation grade) {
    return Index(grade) < std::size(GRADES) ? GRADES[Index(grade)].type : ResultType::NONE;
}

}  // namespace game
