// A date and time as a clock on the wall shows it, without a zone.
#pragma once
#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

struct DateTime {
    static constexpr int64_t SECOND = 10'000'000;  // ticks of 100 ns
    static constexpr int64_t MINUTE = 60 * SECOND;
    static constexpr int64_t HOUR = 60 * MINUTE;
    static constexpr int64_t DAY = 24 * HOUR;
    static constexpr int64_t UNIX_EPOCH = 719162 * DAY;

    int64_t ticks = 0;  // since the first day of year 1
    void Fields(auto& with) { with(ticks); }

    static DateTime Of(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);
    // "2018-04-30", "2018/4/30 07:05", "2018-04-30T07:05:09.25"; nothing for a day that no calendar has.
    static std::optional<DateTime> Parse(std::string_view text);

    int Year() const;
    int Month() const;
    int Day() const;
    int Hour() const { return static_cast<int>(ticks / HOUR % 24); }
    int Minute() const { return static_cast<int>(ticks / MINUTE % 60); }
    int Second() const { return static_cast<int>(ticks / SECOND % 60); }
    int Millisecond() const { return static_cast<int>(ticks / (SECOND / 1000) % 1000); }
    int WeekDay() const { return static_cast<int>((ticks / DAY + 1) % 7); }  // Sunday is 0
    int DaysInMonth() const;

    DateTime Date() const { return {ticks - ticks % DAY}; }  // its midnight
    DateTime AddDays(int days) const { return {ticks + days * DAY}; }
    DateTime AddMonths(int months) const;  // a day that the month doesn't have becomes its last one
    DateTime AddSeconds(double seconds) const;
    double SecondsSince(DateTime earlier) const;

    // yyyy MM M dd d HH H mm m ss s fff; everything else as it stands.
    std::string Format(std::string_view pattern = "yyyy-MM-dd HH:mm:ss") const;

    friend auto operator<=>(const DateTime&, const DateTime&) = default;
};

}  // namespace engine
