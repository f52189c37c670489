/*
 * Converts between a count of 100 ns ticks and calendar fields, leaving the calendar's rules to
 * std::chrono. Dates pass through the days since 1970, which Calendar and TicksOf shift by
 * UNIX_EPOCH in opposite directions. Parse checks its fields before Of turns them into ticks, as
 * Of itself checks nothing.
 */
#include "engine/base/DateTime.h"

#include <algorithm>
#include <array>
#include <chrono>
#include <cmath>

#include "engine/base/Text.h"

namespace engine {

namespace {

std::chrono::year_month_day Calendar(int64_t ticks) {
    int64_t days = (ticks - DateTime::UNIX_EPOCH) / DateTime::DAY;
    // Division rounds towards zero, so a time before 1970 would land a day late. One tick before
    // the epoch gives 0 with a remainder of -1, and the step down makes it 31 December 1969.
    if ((ticks - DateTime::UNIX_EPOCH) % DateTime::DAY < 0) --days;
    return std::chrono::sys_days(std::chrono::days(days));
}

int64_t TicksOf(std::chrono::year_month_day date) {
    return DateTime::UNIX_EPOCH + std::chrono::sys_days(date).time_since_epoch().count() * DateTime::DAY;
}

std::chrono::year_month_day DateOf(int year, int month, int day) {
    return {std::chrono::year(year), std::chrono::month(static_cast<unsigned>(month)),
            std::chrono::day(static_cast<unsigned>(day))};
}

}  // namespace

DateTime DateTime::Of(int year, int month, int day, int hour, int minute, int second) {
    return {TicksOf(DateOf(year, month, day)) + hour * HOUR + minute * MINUTE + second * SECOND};
}

std::optional<DateTime> DateTime::Parse(std::string_view text) {
    text = Trim(text);
    std::array<int, 7> fields{1, 1, 1, 0, 0, 0, 0};
    size_t at = 0, count = 0;
    for (; count < fields.size() && at < text.size(); ++count) {
        // What may stand before each field.
        constexpr std::array<std::string_view, 7> BEFORE{"", "-/", "-/", " T", ":", ":", "."};
        if (count > 0) {
            if (BEFORE[count].find(text[at]) == std::string_view::npos) break;
            ++at;
        }
        size_t start = at;
        int value = 0;
        // Seven digits keep the value within an int and are as fine as a tick gets. An eighth
        // stays unread and makes the text fail.
        for (; at < text.size() && text[at] >= '0' && text[at] <= '9' && at - start < 7; ++at)
            value = value * 10 + text[at] - '0';
        if (at == start) return std::nullopt;
        // The digits count from the left: "25" behind the point becomes 2500000 ticks, a quarter
        // of a second.
        if (count == 6)
            for (size_t digits = at - start; digits < 7; ++digits) value *= 10;  // a fraction, in ticks
        fields[count] = value;
    }
    if (count > 4 && text.substr(at) == "Z") ++at;
    // A date alone has three fields and a time needs at least hour and minute, so an hour by
    // itself is refused.
    if (at != text.size() || count < 3 || count == 4) return std::nullopt;
    auto [year, month, day, hour, minute, second, fraction] = fields;
    // The plain ranges come first because chrono keeps month and day in a byte, which larger
    // numbers don't fit. Then ok() refuses month 0, day 0 and 30 February.
    if (year < 1 || year > 9999 || month > 12 || day > 31 || !DateOf(year, month, day).ok())
        return std::nullopt;
    if (hour > 23 || minute > 59 || second > 59) return std::nullopt;
    return DateTime{Of(year, month, day, hour, minute, second).ticks + fraction};
}

int DateTime::Year() const { return static_cast<int>(Calendar(ticks).year()); }
int DateTime::Month() const { return static_cast<int>(static_cast<unsigned>(Calendar(ticks).month())); }
int DateTime::Day() const { return static_cast<int>(static_cast<unsigned>(Calendar(ticks).day())); }

int DateTime::DaysInMonth() const {
    const std::chrono::year_month_day date = Calendar(ticks);
    const std::chrono::year_month_day last = date.year() / date.month() / std::chrono::last;
    return static_cast<int>(static_cast<unsigned>(last.day()));
}

DateTime DateTime::AddMonths(int months) const {
    // Months are counted from zero across years, so the division carries into the next year. 31
    // January 2018 plus 1 gives 24217, which is February 2018, and the day shrinks to 28.
    const int count = Year() * 12 + Month() - 1 + months;
    const DateTime first = Of(count / 12, count % 12 + 1, 1);
    return {first.AddDays(std::min(Day(), first.DaysInMonth()) - 1).ticks + ticks % DAY};
}

DateTime DateTime::AddSeconds(double seconds) const {
    return {ticks + static_cast<int64_t>(std::llround(seconds * static_cast<double>(SECOND)))};
}

double DateTime::SecondsSince(DateTime earlier) const {
    // Subtracting whole ticks first keeps the result exact for near times; ticks of today's dates
    // are too large for a double to hold each one.
    return static_cast<double>(ticks - earlier.ticks) / static_cast<double>(SECOND);
}

std::string DateTime::Format(std::string_view pattern) const {
    std::string result;
    for (size_t i = 0; i < pattern.size();) {
        char c = pattern[i];
        size_t run = std::min(pattern.find_first_not_of(c, i), pattern.size()) - i;
        int value = c == 'y'   ? Year()
                    : c == 'M' ? Month()
                    : c == 'd' ? Day()
                    : c == 'H' ? Hour()
                    : c == 'm' ? Minute()
                    : c == 's' ? Second()
                    : c == 'f' ? Millisecond()
                               : -1;
        if (value < 0) {
            result.append(run, c);
        } else {
            // The length of the run sets the least number of digits: "MM" asks for "00", "M" for
            // "0".
            result += FormatValue(value).ToText(std::string(run, '0'));
        }
        i += run;
    }
    return result;
}

}  // namespace engine
