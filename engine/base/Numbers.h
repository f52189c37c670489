// Arithmetic that gives the same result on every phone.
#pragma once
#include <cstdint>

namespace engine {

int32_t ToInt(double value);       // cuts toward zero, clamps to the range; NaN is 0
int32_t RoundToInt(double value);  // half to even
int64_t ToLong(double value);

constexpr int HexDigit(char32_t c) {  // -1: it is none
    return c >= '0' && c <= '9'   ? static_cast<int>(c - '0')
           : c >= 'a' && c <= 'f' ? static_cast<int>(c - 'a') + 10
           : c >= 'A' && c <= 'F' ? static_cast<int>(c - 'A') + 10
                                  : -1;
}

// Our own series: the C library's results differ between systems in the last bit.
double Sin(double radians);
double Cos(double radians);
double Atan2(double y, double x);  // radians
double Exp(double x);
double Log(double x);
double Pow(double base, double exponent);
float SinDegrees(float degrees);  // exact at multiples of 90
float CosDegrees(float degrees);

inline constexpr float PI = 3.14159265358979f;

}  // namespace engine
