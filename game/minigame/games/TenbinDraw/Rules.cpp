/*
 * Turns painted pixels into weights, weights into a record, and a record into a grade and points.
 * One table of borders serves both CalcResultType and CalcPoint, so the grade and its points can't
 * disagree. The two text functions write times and weights for the screen.
 */
#include "game/minigame/games/TenbinDraw/Rules.h"

#include <algorithm>
#include <iterator>

#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "game/minigame/games/TenbinDraw/Canvas.h"

namespace game::tenbindraw {
namespace {

constexpr int32_t HEAVIEST = Canvas::WIDTH * Canvas::HEIGHT / 100;
constexpr int32_t EXACT = 2;  // whoever misses less has hit it

struct Grade {
    int32_t border;  // of records below it
    GameResusltType type;
    float most, least;  // points at the border before it and just below its own
};
constexpr Grade GRADES[] = {
    {0, GameResusltType::OVER, 0.0f, 0.0f},
    {EXACT, GameResusltType::CRAZY, 1200.0f, 1200.0f},
    {50, GameResusltType::CRAZY, 1200.0f, 960.00006f},
    {200, GameResusltType::NICE, 799.0f, 500.0f},
    {NO_DRAW_RECORD, GameResusltType::CHICKEN, 249.5f, 1.0f},
    {99999, GameResusltType::TIME_OVER, 0.0f, 0.0f},
};

// Takes the first grade whose border lies above the record: 1 and 49 are CRAZY, 50 is NICE, 200 is
// CHICKEN. The last row is left out of the search and is the answer when nothing matches, so 1000
// and more are TIME_OVER.
const Grade& GradeAt(int32_t record) {
    return *std::ranges::find_if(std::begin(GRADES), std::end(GRADES) - 1,
                                 [record](const Grade& grade) { return record < grade.border; });
}

std::string TwoDigits(int32_t number) { return (number <= 9 ? "0" : "") + ToText(number); }

}  // namespace

int32_t CalcWeight(int32_t pixels) { return RoundToInt(static_cast<float>(pixels) / 100.0f); }

int32_t CalcStatueWeight(int32_t pixels, float scale) {
    // The scale counts twice because it is an area: 10000 pixels at scale 50 are 2500, a weight of
    // 25.
    return CalcWeight(ToInt(scale * static_cast<float>(pixels) * 0.01f * scale * 0.01f));
}

int32_t CalcRecord(int32_t drawWeight, int32_t targetWeight) {
    const int32_t target = std::max(targetWeight, 1), missing = (target - drawWeight) * NO_DRAW_RECORD;
    // Only a stone that is too light is forgiven. With a target of 1000, 999 gives 0, but 1001
    // gives -1 and is OVER.
    if (missing >= 0 && missing < EXACT * target) return 0;
    return RoundToInt(static_cast<double>(missing) / target);
}

int32_t CalcDrawWeight(int32_t record, int32_t targetWeight) {
    return RoundToInt(static_cast<float>(NO_DRAW_RECORD - record) * 0.001f *
                      static_cast<float>(targetWeight));
}

GameResusltType CalcResultType(int32_t record) { return GradeAt(record).type; }

int32_t CalcPoint(int32_t record, float crazyScoreRate) {
    const Grade& grade = GradeAt(record);
    if (grade.type == GameResusltType::OVER || grade.type == GameResusltType::TIME_OVER) return 0;
    // There is always a row before: the first one is OVER and has returned above. Record 125 lies
    // halfway between 50 and 200, so it gets 500 + 0.5 * 299 = 649.5 before rounding.
    const int32_t from = (&grade - 1)->border;
    const float left = 1.0f - static_cast<float>(record - from) / static_cast<float>(grade.border - from);
    const float point = grade.least + left * (grade.most - grade.least);
    return RoundToInt(grade.type == GameResusltType::CRAZY ? point * crazyScoreRate : point);
}

std::string TimerStringConvert(float time) {
    const int32_t seconds = ToInt(time);
    return TwoDigits(seconds) + ":" + TwoDigits(ToInt((time - static_cast<float>(seconds)) * 100.0f));
}

std::string WeightStringConvert(int32_t weight) {
    return ToText(weight / 100) + "." + TwoDigits(weight % 100) + "kg";
}

bool Grading::CanBe(int32_t record, int32_t drawWeight) {
    return record <= NO_DRAW_RECORD && record >= -NO_DRAW_RECORD * HEAVIEST && drawWeight >= 0 &&
           drawWeight <= HEAVIEST;
}

}  // namespace game::tenbindraw
