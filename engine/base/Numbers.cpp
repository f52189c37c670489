/*
 * Converts reals to integers with clamping and computes the elementary functions from fixed
 * constants and series. The functions bring their argument into a small range near zero, sum a
 * series there and then undo the reduction. Sine and cosine share one path and differ only by a
 * shift of a quarter turn. Pow multiplies for small whole exponents and otherwise goes through Log
 * and Exp. Changing a constant, a number of terms or the order of operations can change the last
 * bits of results.
 */
#include "engine/base/Numbers.h"

#include <cmath>
#include <limits>

namespace engine {
namespace {

constexpr double HALF_PI = 1.57079632679489661923;
constexpr double LN2 = 0.69314718055994530942;

// Both for |x| <= pi / 4.
double SinNear0(double x) {
    double z = x * x;
    double r = 8.33333333332248946124e-03 +
               z * (-1.98412698298579493134e-04 +
                    z * (2.75573137070700676789e-06 +
                         z * (-2.50507602534068634195e-08 + z * 1.58969099521155010221e-10)));
    return x + x * z * (-1.66666666666666324348e-01 + z * r);
}

double CosNear0(double x) {
    double z = x * x;
    double r = 4.16666666666666019037e-02 +
               z * (-1.38888888888741095749e-03 +
                    z * (2.48015872894767294178e-05 +
                         z * (-2.75573143513906633035e-07 +
                              z * (2.08757232129817482790e-09 + z * -1.13596475577881948265e-11))));
    return 1.0 - (0.5 * z - z * z * r);
}

// sin(x + quarter * 90 degrees)
double SinQuarter(double x, int64_t quarter) {
    // The mask works for negative counts too: -1 & 3 is 3, and sin(x - 90 degrees) is -cos(x).
    switch (quarter & 3) {
        case 0: return SinNear0(x);
        case 1: return CosNear0(x);
        case 2: return -SinNear0(x);
        default: return -CosNear0(x);
    }
}

double SinShifted(double radians, int shift) {
    if (!std::isfinite(radians)) return 0.0;
    double quarters = std::nearbyint(radians / HALF_PI);
    // Half pi is subtracted in two parts. The first has few enough bits that its product with a
    // moderate count is exact, and the second adds what it lacks; a single constant would lose
    // digits of the small rest.
    double rest = (radians - quarters * 1.57079632673412561417) - quarters * 6.07710050650619224932e-11;
    return SinQuarter(rest, ToLong(quarters) + shift);
}

float SinDegreesShifted(float degrees, int shift) {
    if (!std::isfinite(degrees)) return 0.0f;
    // Reducing in degrees is exact, unlike in radians: 450 becomes 90, one quarter with a rest of
    // 0, and so the sine is exactly 1.
    double turned = std::fmod(static_cast<double>(degrees), 360.0);
    double quarters = std::nearbyint(turned / 90.0);
    double rest = (turned - quarters * 90.0) * (HALF_PI / 90.0);
    return static_cast<float>(SinQuarter(rest, ToLong(quarters) + shift));
}

// For 0 <= x <= 1: halve the angle twice, then the series.
double AtanNear0(double x) {
    // Uses atan(x) = 2 * atan(x / (1 + sqrt(1 + x * x))). Two rounds bring x = 1 down to about
    // 0.199, where 13 terms are enough; the factor 4 at the end undoes them.
    for (int i = 0; i < 2; ++i) x = x / (1.0 + std::sqrt(1.0 + x * x));
    double z = x * x, sum = 0.0;
    for (int n = 25; n >= 1; n -= 2) sum = 1.0 / n - z * sum;
    return 4.0 * x * sum;
}

}  // namespace

// The limits are tested before the cast, because casting a double that doesn't fit is undefined
// behaviour.
int32_t ToInt(double value) {
    if (std::isnan(value)) return 0;
    if (value <= std::numeric_limits<int32_t>::min()) return std::numeric_limits<int32_t>::min();
    if (value >= std::numeric_limits<int32_t>::max()) return std::numeric_limits<int32_t>::max();
    return static_cast<int32_t>(value);
}

int32_t RoundToInt(double value) { return ToInt(std::nearbyint(value)); }

int64_t ToLong(double value) {
    if (std::isnan(value)) return 0;
    if (value <= -9223372036854775808.0) return std::numeric_limits<int64_t>::min();
    // This is 2^63, which a double holds exactly. The greatest int64_t is one less and would be
    // rounded up to it.
    if (value >= 9223372036854775808.0) return std::numeric_limits<int64_t>::max();
    return static_cast<int64_t>(value);
}

double Sin(double radians) { return SinShifted(radians, 0); }
double Cos(double radians) { return SinShifted(radians, 1); }
float SinDegrees(float degrees) { return SinDegreesShifted(degrees, 0); }
float CosDegrees(float degrees) { return SinDegreesShifted(degrees, 1); }

double Atan2(double y, double x) {
    if (x == 0.0 && y == 0.0) return 0.0;
    double ax = std::abs(x), ay = std::abs(y);
    // Dividing the smaller side by the larger keeps the argument within 0 to 1, as AtanNear0
    // needs. The signs are put back below: y = 1, x = -1 gives 45 degrees, then 135.
    double angle = ay <= ax ? AtanNear0(ay / ax) : HALF_PI - AtanNear0(ax / ay);
    if (x < 0.0) angle = 2.0 * HALF_PI - angle;
    return y < 0.0 ? -angle : angle;
}

double Exp(double x) {
    if (std::isnan(x)) return x;
    if (x > 709.78) return std::numeric_limits<double>::infinity();
    if (x < -745.2) return 0.0;
    // Splits x into halvings * ln 2 + r with |r| at most about 0.35. The series gives e^r, and
    // ldexp multiplies it by the power of two.
    double halvings = std::nearbyint(x / LN2);
    double r = (x - halvings * 6.93147180369123816490e-01) - halvings * 1.90821492927058770002e-10;
    double sum = 1.0;
    for (int n = 15; n >= 1; --n) sum = 1.0 + r * sum / n;
    return std::ldexp(sum, static_cast<int>(halvings));
}

double Log(double x) {
    if (std::isnan(x) || x < 0.0) return std::numeric_limits<double>::quiet_NaN();
    if (x == 0.0) return -std::numeric_limits<double>::infinity();
    if (std::isinf(x)) return x;
    int exponent = 0;
    double m = std::frexp(x, &exponent);
    // Moves m from [0.5, 1) to about [0.707, 1.414), around 1, where s is small and the series
    // short. For x = 8, m = 0.5 and exponent = 4 become 1 and 3, so the result is 3 * ln 2.
    if (m < 0.70710678118654752440) m *= 2.0, --exponent;
    double s = (m - 1.0) / (m + 1.0), z = s * s, sum = 0.0;
    for (int n = 23; n >= 1; n -= 2) sum = 1.0 / n + z * sum;
    return 2.0 * s * sum + exponent * LN2;
}

double Pow(double base, double exponent) {
    if (exponent == 0.0 || base == 1.0) return 1.0;
    bool whole = std::floor(exponent) == exponent;
    // Squaring avoids the errors of Log and Exp and handles negative bases by itself. For 3^5, the
    // bits of 5 pick the factors 3 and 81, which give 243.
    if (whole && std::abs(exponent) <= 64.0) {
        double result = 1.0, factor = base;
        for (int n = static_cast<int>(std::abs(exponent)); n > 0; n >>= 1) {
            if (n & 1) result *= factor;
            factor *= factor;
        }
        return exponent < 0.0 ? 1.0 / result : result;
    }
    if (base == 0.0) return exponent > 0.0 ? 0.0 : std::numeric_limits<double>::infinity();
    if (base < 0.0 && !whole) return std::numeric_limits<double>::quiet_NaN();
    double size = Exp(exponent * Log(std::abs(base)));
    // Only whole exponents get here with a negative base; an odd one makes the result negative.
    return base < 0.0 && std::fmod(exponent, 2.0) != 0.0 ? -size : size;
}

}  // namespace engine
