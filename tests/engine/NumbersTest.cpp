/*
 * Holds the engine's own mathematics against the standard library, within tolerances near the
 * precision of a double, and checks the edges: exact zeros, values out of range, NaN, and matrices
 * that cannot truly be inverted.
 */
#include "engine/base/Numbers.h"

#include <gtest/gtest.h>

#include <cmath>
#include <limits>

#include "engine/base/Vector.h"

using namespace engine;

TEST(Numbers, AgreeWithTheLibraryToTheLastDigits) {
    for (double x = -40.0; x < 40.0; x += 0.0371) {
        EXPECT_NEAR(Sin(x), std::sin(x), 1e-14);
        EXPECT_NEAR(Cos(x), std::cos(x), 1e-14);
        // Compared as a ratio, since e^x grows beyond 1e17 here and an absolute tolerance would
        // mean nothing.
        EXPECT_NEAR(Exp(x) / std::exp(x), 1.0, 1e-14);
        EXPECT_NEAR(Atan2(x, 3.0), std::atan2(x, 3.0), 1e-14);
        EXPECT_NEAR(Atan2(x, -0.1), std::atan2(x, -0.1), 1e-14);
        if (x > 0.0) {
            EXPECT_NEAR(Log(x), std::log(x), 1e-14);
            EXPECT_NEAR(Pow(x, 1.7) / std::pow(x, 1.7), 1.0, 1e-13);
        }
    }
    // Exact on purpose: going through a rounded pi would leave a tiny remainder.
    EXPECT_EQ(SinDegrees(180.0f), 0.0f);
    EXPECT_EQ(CosDegrees(-90.0f), 0.0f);
    EXPECT_EQ(Pow(2.0, -10.0), 1.0 / 1024.0);
}

TEST(Numbers, CutsAndRounds) {
    EXPECT_EQ(ToInt(-2.9), -2);
    EXPECT_EQ(ToInt(1e20), std::numeric_limits<int32_t>::max());
    EXPECT_EQ(ToInt(std::nan("")), 0);
    // Halves go to the even neighbour, so 16.5 falls and 17.5 rises.
    EXPECT_EQ(RoundToInt(16.5), 16);
    EXPECT_EQ(RoundToInt(17.5), 18);
}

TEST(Matrix, FlattenedAxesInvertWithoutNaN) {
    for (Vec3 scale : {Vec3(1, 1, 0), Vec3(0.55f, 0.9f, 0), Vec3(1, 0, 1), Vec3(0, 0, 0), Vec3(-1, 2, 3)}) {
        Mat4 m = Mat4::Transform({10, 20, 5}, {0, 180, 30}, scale);
        Vec3 local(3, 4, 0);
        Vec3 back = m.Inverse().Point(m.Point(local));
        // An axis scaled to 0 has lost its coordinate; the inverse gives 0 for it and still
        // restores the others.
        EXPECT_NEAR(back.x, scale.x == 0.0f ? 0.0f : 3.0f, 1e-4f);
        EXPECT_NEAR(back.y, scale.y == 0.0f ? 0.0f : 4.0f, 1e-4f);
        EXPECT_FALSE(std::isnan(back.z));
    }
}
