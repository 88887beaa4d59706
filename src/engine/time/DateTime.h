#pragma once
#include <chrono>
#include <compare>
#include <string>
#include <string_view>

// A calendar date with the time of day. Local and UTC times are two types and do not mix.
//
// Patterns are made of yyyy, yy (20yy), MM, dd, HH, mm and ss; every other character stands for itself.
template <class Zone> class DateTime {
public:
    using Span = std::chrono::microseconds;

    DateTime() = default; // 1 January 1970, midnight
    explicit DateTime(Span since1970)
        : _since1970(since1970)
    {
    }
    // Throws when there is no such date or time.
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);
    // Throws unless the text has exactly the pattern's form and is a real date.
    static DateTime Parse(std::string_view text, std::string_view pattern);

    std::string Print(std::string_view pattern) const;
    int Year() const { return int(Date().year()); }
    int Month() const { return int(unsigned(Date().month())); }
    int Day() const { return int(unsigned(Date().day())); }
    int Hour() const { return int(SecondOfDay() / 3600); }
    int Minute() const { return int(SecondOfDay() / 60 % 60); }
    int Second() const { return int(SecondOfDay() % 60); }
    int Weekday() const { return int(std::chrono::weekday(Days()).c_encoding()); } // 0 is Sunday

    DateTime AddDays(int days) const { return DateTime(_since1970 + std::chrono::days(days)); }
    // In seconds, with their fraction.
    double operator-(DateTime earlier) const { return double((_since1970 - earlier._since1970).count()) / 1e6; }
    auto operator<=>(const DateTime&) const = default;

    Span Since1970() const { return _since1970; }

private:
    std::chrono::sys_days Days() const
    {
        return std::chrono::floor<std::chrono::days>(std::chrono::sys_time<Span>(_since1970));
    }
    std::chrono::year_month_day Date() const { return Days(); }
    int64_t SecondOfDay() const
    {
        return std::chrono::floor<std::chrono::seconds>(_since1970 - Days().time_since_epoch()).count();
    }

    Span _since1970 {};
};

using LocalDateTime = DateTime<struct LocalZone>;
using UtcDateTime = DateTime<struct UtcZone>;

// By the device's time zone.
LocalDateTime ToLocal(UtcDateTime time);

// The hour and minute as a clock on the screen shows them: "PM 3:07".
std::string ClockLabel(LocalDateTime time, const std::string& beforeNoon, const std::string& afterNoon);
