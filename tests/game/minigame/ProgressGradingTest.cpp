// Grades, records and points of plays that are measured as a progress.
#include "game/minigame/framework/ProgressGrading.h"

using game::ProgressGrading;
using Grade = ProgressGrading::Evaluation;

namespace {

// One progress and the three results that the grading must give for it.
struct Row {
    float progress;
    Grade grade;
    int32_t record, point;
};

// The three methods are asked independently of each other with the same progress, so a border that
// one of them draws elsewhere shows at once.
void Check(const ProgressGrading& grading, std::initializer_list<Row> rows) {
    for (const Row& row : rows) {
        SCOPED_TRACE(row.progress);
        EXPECT_EQ(grading.CalEvaluation(row.progress), row.grade);
        EXPECT_EQ(grading.GetRecord(row.progress), row.record);
        EXPECT_EQ(grading.CalcPoint(row.progress), row.point);
    }
}

}  // namespace

// The record is the part still missing times the maximum, cut down: 0.5 of 1000 leaves 500. Single
// precision can fall just short of a whole number, so 0.97 leaves 29 and not 30.
TEST(ProgressGrading, GivesTheWorkedResults) {
    Check({{1.0f, 0.97f, 0.92f, 0.0f}, 1000.0f}, {
                                                     {0.0f, Grade::ZUZUBELL, 1000, 1},
                                                     {0.5f, Grade::ZUZUBELL, 500, 135},
                                                     {0.92f, Grade::GOOD, 79, 500},
                                                     {0.95f, Grade::GOOD, 50, 673},
                                                     {0.97f, Grade::COOL, 29, 960},
                                                     {0.9999f, Grade::COOL, 0, 1200},
                                                     {1.0f, Grade::COOL_PERFECT, 0, 1200},
                                                     {1.001f, Grade::OVER, 0, 0},
                                                     {-1.0f, Grade::TIMEOUT, 0, 0},
                                                 });
    // Another border and maximum. The points jump where a grade begins: 0.87999 is worth 249 and
    // 0.88 is worth 500, though both leave a record of 60.
    Check({{1.0f, 0.97f, 0.88f, 0.0f}, 500.0f}, {
                                                    {0.0f, Grade::ZUZUBELL, 500, 1},
                                                    {0.5f, Grade::ZUZUBELL, 250, 142},
                                                    {0.87999f, Grade::ZUZUBELL, 60, 249},
                                                    {0.88f, Grade::GOOD, 60, 500},
                                                    {0.95f, Grade::GOOD, 25, 727},
                                                    {0.96999f, Grade::GOOD, 15, 792},
                                                    {0.97f, Grade::COOL, 14, 960},
                                                    {1.00001f, Grade::OVER, 0, 0},
                                                });
}

// Phones are built with other options than this one: they must still agree on every play.
TEST(ProgressGrading, IsTheSameInEveryBuild) {
    ProgressGrading grading{{1.0f, 0.97f, 0.88f, 0.0f}, 500.0f};
    uint64_t hash = 14695981039346656037u;
    // Starts two steps below zero and ends two above 100000, so the timeout and the overshoot are
    // part of the sum.
    for (int32_t i = -2; i <= 100002; ++i) {
        float progress = ProgressGrading::Fixed::IntToFloat(i);
        // The order of the three values belongs to the result. The cast keeps a negative value to
        // the lower 32 bits instead of filling the upper half with ones.
        for (int32_t value : {static_cast<int32_t>(grading.CalEvaluation(progress)),
                              grading.GetRecord(progress), grading.CalcPoint(progress)})
            hash = (hash ^ static_cast<uint32_t>(value)) * 1099511628211u;
    }
    // A single value that differs changes this number. It has to be replaced whenever the grading
    // is changed on purpose.
    EXPECT_EQ(hash, 932798090386523230u);
}

TEST(FixedPoint, CutsDownAndStaysInRange) {
    using Fixed = game::FixedPoint<100000>;
    // 0.95f is a little less than 0.95, but the product is rounded to 95000 in single precision
    // before it is cut.
    EXPECT_EQ(Fixed::FloatToInt(0.95f), 95000);
    EXPECT_EQ(Fixed::Fix(0.123459f), 0.12345f);
    // Cutting goes downwards and not towards zero, so the smallest negative part becomes a whole
    // step below it.
    EXPECT_EQ(Fixed::Fix(-0.000001f), -0.00001f);
    EXPECT_EQ(Fixed::Fix(-1.0f), -1.0f);
    // The exact product is 9999900000, but floats lie 1024 apart at this height.
    EXPECT_EQ(Fixed::FloatToInt(99999.0f), 9999899648);  // as single precision has it
    EXPECT_EQ(Fixed::FloatToInt32(99999.0f), 2147483647);
    // A bare cast of such a value, or of NaN below, would be undefined in C++ and could differ
    // between phones; here the result is settled.
    EXPECT_EQ(Fixed::FloatToInt(-1e30f), std::numeric_limits<int64_t>::min());
    EXPECT_EQ(Fixed::FloatToInt(std::numeric_limits<float>::quiet_NaN()), 0);
}
