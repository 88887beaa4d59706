/*
 * Checks, reads and prints dates, and moves UTC times into the device's zone. Parse and Print both
 * take a pattern apart with TakeField, a field or a plain character at a time. A Field is also the
 * index into kFields and into both arrays of values, so these must keep the same order. Parse
 * leaves it to the constructor to decide whether the numbers make a real date.
 */
#include "engine/time/DateTime.h"

#include <ctime>
#include <stdexcept>

namespace {
// The first match is taken, so "yyyy" has to stand before "yy"; otherwise it would be read as two
// short years.
constexpr std::string_view kFields[] = { "yyyy", "yy", "MM", "dd", "HH", "mm", "ss" };
enum Field { FullYear, ShortYear, Month, Day, Hour, Minute, Second, None };

// Takes a field's letters, or one other character, off the front of a pattern.
Field TakeField(std::string_view& pattern, char& other)
{
    for (int i = FullYear; i < None; ++i) {
        if (pattern.starts_with(kFields[i])) {
            pattern.remove_prefix(kFields[i].size());
            return Field(i);
        }
    }
    // The pattern must not be empty here; both callers test that before each call.
    other = pattern[0];
    pattern.remove_prefix(1);
    return None;
}
} // namespace

template <class Zone> DateTime<Zone>::DateTime(int year, int month, int day, int hour, int minute, int second)
{
    using namespace std::chrono;
    const year_month_day date { std::chrono::year(year), std::chrono::month(month), std::chrono::day(day) };
    const auto within = [](int value, int end) { return value >= 0 && value < end; };
    // ok() knows the length of each month: 29 February passes in 2024 and fails in 2023. A leap
    // second, 60, is refused.
    if (month < 0 || day < 0 || !date.ok() || !within(hour, 24) || !within(minute, 60) || !within(second, 60))
        throw std::invalid_argument("there is no such date or time");
    _since1970 = sys_days(date).time_since_epoch() + hours(hour) + minutes(minute) + seconds(second);
}

template <class Zone> DateTime<Zone> DateTime<Zone>::Parse(std::string_view text, std::string_view pattern)
{
    const auto fail = [&] {
        throw std::invalid_argument(
            "\"" + std::string(text) + "\" is not a date of the form \"" + std::string(pattern) + "\"");
    };
    // What the pattern leaves out keeps these values, so "HH:mm" gives a time on 1 January 1970.
    int values[] = { 1970, 0, 1, 1, 0, 0, 0 };
    std::string_view rest = text;
    for (std::string_view form = pattern; !form.empty();) {
        char other;
        const Field field = TakeField(form, other);
        // A field takes exactly as many digits as it has letters: for "dd", "05" fits and "5"
        // doesn't.
        const size_t length = field == None ? 1 : kFields[field].size();
        if (rest.size() < length || (field == None && rest[0] != other))
            fail();
        if (field != None) {
            // Back to 0, or the digits would be added to the default. When a field comes twice,
            // the later one counts.
            int& value = values[field] = 0;
            for (char digit : rest.substr(0, length)) {
                if (digit < '0' || digit > '9')
                    fail();
                value = value * 10 + (digit - '0');
            }
            // "05.03.24" with "dd.MM.yy" becomes day 5, month 3 and, from 24, the year 2024.
            if (field == ShortYear)
                values[Field::FullYear] = 2000 + value;
        }
        rest.remove_prefix(length);
    }
    if (!rest.empty())
        fail();
    // 31 February has the right form and fails only in the constructor. Its message is replaced by
    // one that shows text and pattern.
    try {
        return { values[Field::FullYear], values[Field::Month], values[Field::Day], values[Field::Hour],
            values[Field::Minute], values[Field::Second] };
    } catch (const std::invalid_argument&) {
        fail();
        throw;
    }
}

template <class Zone> std::string DateTime<Zone>::Print(std::string_view pattern) const
{
    const int values[] = { Year(), Year() % 100, Month(), Day(), Hour(), Minute(), Second() };
    std::string text;
    while (!pattern.empty()) {
        char other;
        const Field field = TakeField(pattern, other);
        if (field == None) {
            text += other;
            continue;
        }
        const std::string digits = std::to_string(values[field]);
        // Minute 7 gets 2 - 1 = 1 zero for "mm". A longer number isn't cut, and min keeps the
        // unsigned difference from wrapping around.
        text.append(kFields[field].size() - std::min(digits.size(), kFields[field].size()), '0') += digits;
    }
    return text;
}

template class DateTime<LocalZone>;
template class DateTime<UtcZone>;

LocalDateTime ToLocal(UtcDateTime time)
{
    // Rounded down, also before 1970, where half a second earlier is -1 and not 0.
    const time_t seconds = std::chrono::floor<std::chrono::seconds>(time.Since1970()).count();
    tm parts {};
    localtime_r(&seconds, &parts);
    // The offset in force at that moment, summer time included. It is added to the full time, so
    // the microseconds stay.
    return LocalDateTime(time.Since1970() + std::chrono::seconds(parts.tm_gmtoff));
}

std::string ClockLabel(LocalDateTime time, const std::string& beforeNoon, const std::string& afterNoon)
{
    // Hours 0 and 12 both show as 12, and 15 shows as 3.
    const int hour = time.Hour() % 12 == 0 ? 12 : time.Hour() % 12;
    // The hour goes into the pattern as plain digits: 15:07 prints " 3:mm" as " 3:07". The labels
    // stay outside, where their letters can't be taken for fields.
    return (time.Hour() < 12 ? beforeNoon : afterNoon) + time.Print(" " + std::to_string(hour) + ":mm");
}
