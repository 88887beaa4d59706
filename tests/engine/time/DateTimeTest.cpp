/*
 * Checks that dates print and parse by pattern, that calendar sums cross year ends and the leap
 * day, and that the twelve-hour label gets midnight and noon right. The last test sets a static
 * clock to a fixed moment and puts it back afterwards, as the setting outlives the test body.
 */
#include "engine/time/DateTime.h"

#include <gtest/gtest.h>

#include "engine/time/WallClock.h"

TEST(DateTimeTest, PrintAndParse)
{
    const LocalDateTime time(2016, 12, 18, 9, 5, 7);
    const std::pair<const char*, const char*> cases[] = {
        { "yyyy-MM-dd HH:mm:ss", "2016-12-18 09:05:07" },
        { "yyyy-MM-dd_HH-mm-ss", "2016-12-18_09-05-07" },
        { "yyMMddHHmmss", "161218090507" },
    };
    for (const auto& [pattern, text] : cases) {
        EXPECT_EQ(time.Print(pattern), text);
        EXPECT_EQ(LocalDateTime::Parse(text, pattern), time);
    }
    EXPECT_EQ(time.Print("yyyy-MM-dd_HH-mm"), "2016-12-18_09-05");
    EXPECT_EQ(time.Print("HH:mm:ss"), "09:05:07");
    EXPECT_EQ(LocalDateTime::Parse("2016-12-18", "yyyy-MM-dd"), LocalDateTime(2016, 12, 18));
}

TEST(DateTimeTest, ParsingIsExact)
{
    for (const char* text : { "", "2015-02-29", "2016-13-01", "2016-00-10", "2016-1-01", "2016-01-1 ", "2016-01-011",
             "2016/01/01", "+016-01-01", "2016-01" })
        EXPECT_THROW(UtcDateTime::Parse(text, "yyyy-MM-dd"), std::invalid_argument) << text;
    // Hours end at 23, so 24 is refused even with no minutes or seconds.
    EXPECT_THROW(UtcDateTime::Parse("240000", "HHmmss"), std::invalid_argument);
}

TEST(DateTimeTest, Calendar)
{
    const UtcDateTime eve(2023, 12, 31, 23, 59, 59);
    EXPECT_EQ(eve.Weekday(), 0);
    // 31 days lead to 31 January and 29 more to 29 February, as 2024 is a leap year; the time of
    // day stays.
    EXPECT_EQ(eve.AddDays(60), UtcDateTime(2024, 2, 29, 23, 59, 59));
    const UtcDateTime later(eve.Since1970() + std::chrono::milliseconds(1250));
    EXPECT_EQ(later.Year(), 2024);
    EXPECT_DOUBLE_EQ(later - eve, 1.25);
    // Two hours before 1970 the count is negative, yet the hour must come out as 22, not -2.
    EXPECT_EQ(UtcDateTime(1969, 12, 31, 22).Hour(), 22);
}

TEST(DateTimeTest, ClockLabel)
{
    EXPECT_EQ(ClockLabel(LocalDateTime(2024, 1, 1, 0, 7), "AM", "PM"), "AM 12:07");
    EXPECT_EQ(ClockLabel(LocalDateTime(2024, 1, 1, 12, 0), "AM", "PM"), "PM 12:00");
    EXPECT_EQ(ClockLabel(LocalDateTime(2024, 1, 1, 15, 59), "오전", "오후"), "오후 3:59");
}

TEST(WallClockTest, CanBeSet)
{
    // 20:00 UTC on Sunday plus 540 minutes is 05:00 on Monday, so the two clocks disagree about
    // the day.
    WallClock::Set(UtcDateTime(2024, 3, 3, 20), 9 * 60);
    EXPECT_EQ(WallClock::UtcNow().Weekday(), 0);
    EXPECT_EQ(WallClock::Now(), LocalDateTime(2024, 3, 4, 5));

    WallClock::Reset();
    EXPECT_LT(std::abs(WallClock::UtcNow() - UtcDateTime(std::chrono::seconds(time(nullptr)))), 5);
}
