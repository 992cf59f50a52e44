/*
 * Pins down the exact results of the engine's basic values: numbers and patterns written as text,
 * cutting and joining, UTF-8 decoding, calendar arithmetic, seeded random numbers and a map that
 * keeps its insertion order. Many tests run a table of inputs and expected results through one
 * loop, so a new case is usually one more row. The tests share no state and may run in any order.
 */
#include "engine/base/values/Text.h"

#include "engine/base/errors/GameError.h"
#include "engine/base/time/DateTime.h"
#include "engine/base/values/OrderedMap.h"
#include "engine/base/values/Random.h"

#include <gtest/gtest.h>

#include <limits>

namespace fernhill::engine {
namespace {

TEST(Text, WritesNumbersPlainlyAndReadsThemBack)
{
    const std::pair<std::string, std::string> cases[] = {
        {ToText(0.1f), "0.1"},
        {ToText(0.1), "0.1"},
        {ToText(100000.0), "100000"},
        {ToText(1e22), "10000000000000000000000"},
        {ToText(-0.000025), "-0.000025"},
        {ToText(-0.0), "0"},
        {ToText(16777216.0f), "16777216"},
        {ToText(std::numeric_limits<int64_t>::min()), "-9223372036854775808"},
        {ToText(std::numeric_limits<uint64_t>::max()), "18446744073709551615"},
        {ToText(uint8_t(7)), "7"},
        {ToText(true), "True"},
    };
    for (const auto& [written, expected] : cases)
        EXPECT_EQ(written, expected);
    // One third, the smallest positive double and the largest one must come back exactly, so
    // ToText may not drop a digit that matters.
    for (const double value : {1.0 / 3, 5e-324, 1.7976931348623157e308})
        EXPECT_EQ(ParseDouble(ToText(value)), value);
}

TEST(Text, ReadsOnlyWholeNumbers)
{
    EXPECT_EQ(ParseInt(" 12\n"), 12);
    EXPECT_EQ(ParseInt("+5"), 5);
    EXPECT_EQ(ParseFloat("-1.5e2"), -150.0f);
    // 2147483648 is one more than a 32-bit int can hold: overflow gives nullopt, not a clamped or
    // wrapped number. 1.0 is refused although its value is whole.
    for (const char* text : {"", " ", "12a", "1 2", "+-1", "2147483648", "1.0"})
        EXPECT_EQ(ParseInt(text), std::nullopt) << text;
    for (const char* text : {"", ".", "1,5", "nan", "inf", "1e999"})
        EXPECT_EQ(ParseDouble(text), std::nullopt) << text;
}

TEST(Text, FillsPatterns)
{
    // Halves round away from zero: 0.25 with 0.0 gives 0.3. The fifth row reads 3, 1.01 and 0.0:
    // 1.005 rounds up although its double lies slightly below, and -0.04 loses its sign along with
    // its digits. Placeholders without an argument stay as they are, and number patterns leave
    // text alone.
    const std::pair<std::string, std::string> cases[] = {
        {Format("{0} of {1}", 3, "5"), "3 of 5"},
        {Format("{1:00}:{0:00}", 5, 123), "123:05"},
        {Format("{0:D2}|{0:F2}|{0}", -7), "-07|-7.00|-7"},
        {Format("{0:0.0} {1:0.0#} {2:0.##} {3:#.0}", 0.25, 1.5, 2.999, 0.5), "0.3 1.5 3 .5"},
        {Format("{0:0}{1:F2}{2:0.0}", 2.5, 1.005, -0.04), "31.010.0"},
        {Format("{0:00}{1:00}", "text", true), "textTrue"},
        {Format("{0} {0:day|days}, {1} {1:day|days}, {2} {2:day|days}", 1, 0, "21"), "1 day, 0 days, 21 days"},
        {Format("{{0}} {2} {x} {0", "a"), "{0} {2} {x} {0"},
        {Format("{0}{0}", ""), ""},
        {Format("{0:D-5}{0:F}", 1), "11.00"},
        {Format("{0:0.0}", 1e21), "1000000000000000000000.0"},
    };
    for (const auto& [written, expected] : cases)
        EXPECT_EQ(written, expected);
}

TEST(Text, Rounds)
{
    EXPECT_EQ(RoundHalfEven(2.5), 2);
    EXPECT_EQ(RoundHalfEven(3.5), 4);
    EXPECT_EQ(RoundHalfAway(2.5), 3);
    EXPECT_EQ(RoundHalfAway(-2.5), -3);
}

TEST(Text, CutsAndJoins)
{
    using Parts = std::vector<std::string>;
    EXPECT_EQ(Split("a,,b,", ','), (Parts{"a", "", "b", ""}));
    EXPECT_EQ(Split("a,,b,", ',', false), (Parts{"a", "b"}));
    // An empty text is still one empty part; only the flag that drops empty parts leaves nothing.
    EXPECT_EQ(Split("", ','), Parts{""});
    EXPECT_EQ(Split("", ',', false), Parts{});
    EXPECT_EQ(Join({"a", "", "b"}, "; "), "a; ; b");
    // The search goes on behind each match, so the first two letters become b and the third stays.
    // An empty search text matches nowhere.
    EXPECT_EQ(Replace("aaa", "aa", "b"), "ba");
    EXPECT_EQ(Replace("abc", "", "x"), "abc");
    EXPECT_EQ(Trim(" \t a b\r\n"), "a b");
    EXPECT_TRUE(IsBlank(" \n"));
}

TEST(Text, CountsLettersAndSurvivesBadBytes)
{
    struct Case {
        std::string text;
        std::u32string letters;
        // Counts UTF-16 units: the bread lies above U+FFFF and takes two, which makes 3 with the
        // exclamation mark.
        size_t utf16;
    };
    // The literal with \xff is split because a hex escape would take the following a as another
    // digit.
    const Case cases[] = {
        {"aé€", U"aé€", 3},
        {"🍞!", U"🍞!", 3},
        {"\xff"
         "a",
         U"\ufffd"
         U"a",
         2},
        {"\xe2\x82", U"\ufffd\ufffd", 2},           // cut off
        {"\xc0\x80", U"\ufffd\ufffd", 2},           // too long a form
        {"\xed\xa0\x80", U"\ufffd\ufffd\ufffd", 3}, // half of a pair
    };
    for (const Case& c : cases) {
        EXPECT_EQ(ToUtf32(c.text), c.letters) << c.text;
        EXPECT_EQ(Utf16Length(c.text), c.utf16) << c.text;
        // U+FFFD no longer tells which byte it replaced, so only undamaged texts can make the way
        // back.
        if (c.letters.find(U'\ufffd') == std::u32string::npos)
            EXPECT_EQ(ToUtf8(c.letters), c.text);
    }
}

TEST(DateTime, KnowsTheCalendar)
{
    struct Case {
        const char* text;
        const char* written;
        // Sunday is weekday 0, as on 2000-12-31, and the first of January is day 1.
        int weekday, dayOfYear;
    };
    const Case cases[] = {
        {"2026-12-26 09:16:30", "2026-12-26 09:16:30", 6, 360},
        {"2024-02-29T23:59:59.999", "2024-02-29 23:59:59", 4, 60},
        {"2000-12-31", "2000-12-31 00:00:00", 0, 366},
        {"0001-01-01", "0001-01-01 00:00:00", 1, 1},
        {"9999-12-31 23:59", "9999-12-31 23:59:00", 5, 365},
    };
    for (const Case& c : cases) {
        DateTime time;
        ASSERT_TRUE(DateTime::TryParse(c.text, time)) << c.text;
        EXPECT_EQ(time.ToString(), c.written);
        EXPECT_EQ(time.DayOfWeek(), c.weekday) << c.text;
        EXPECT_EQ(time.DayOfYear(), c.dayOfYear) << c.text;
        EXPECT_EQ(time.Midnight().ToString(), std::string(c.written, 10) + " 00:00:00");
    }
    for (const char* text :
         {"", "2026", "2026-02-29", "2026-13-01", "2026-01-01 24:00:00", "2026-01-01 10:00:00 x", "26.12.2026"}) {
        // The 5 ticks show whether a failed parse has touched its output.
        DateTime time{5};
        EXPECT_FALSE(DateTime::TryParse(text, time)) << text;
        EXPECT_EQ(time.ticks, 5);
    }
    EXPECT_THROW(DateTime::Of(2026, 2, 30), GameError);
}

TEST(DateTime, CountsExactly)
{
    const DateTime time = DateTime::Of(2026, 12, 31, 23, 59, 59);
    EXPECT_EQ(time.AddSeconds(1.5).ToString(), "2027-01-01 00:00:00");
    EXPECT_EQ(time.AddDays(-365).ToString(), "2025-12-31 23:59:59");
    EXPECT_EQ((time.AddDays(2.5) - time).Days(), 2);
    // A second has 10,000,000 ticks. 0.29 has no exact double, so cutting off the fraction could
    // lose a tick on either side of zero.
    EXPECT_EQ(TimeSpan::Seconds(0.29).ticks, 2'900'000);
    EXPECT_EQ(TimeSpan::Seconds(-0.29).ticks, -2'900'000);
    EXPECT_EQ(DateTime::FromUnixSeconds(1798761599).ticks, time.ticks);
    EXPECT_EQ(time.UnixSeconds(), 1798761599.0);
}

TEST(Random, GivesTheSameGameForTheSameSeed)
{
    Random random(42);
    std::vector<int> first;
    for (int i = 0; i < 8; ++i)
        first.push_back(random.Range(0, 1000));
    // Fixes the sequence itself: a changed generator would turn existing seeds into different
    // games.
    EXPECT_EQ(first, (std::vector<int>{83, 378, 680, 924, 991, 769, 719, 850}));

    std::array<int, 6> seen{};
    // The upper bound is excluded, so -3 to 2 fill the six slots, about 10000 hits each.
    for (int i = 0; i < 60000; ++i)
        ++seen[size_t(random.Range(-3, 3) + 3)];
    for (const int count : seen)
        EXPECT_NEAR(count, 10000, 500);

    // An empty or reversed range gives its lower bound. The full range of int is wider than an int
    // can count, so its width needs a larger type.
    EXPECT_EQ(random.Range(5, 5), 5);
    EXPECT_EQ(random.Range(5, 2), 5);
    const int wide = random.Range(std::numeric_limits<int>::min(), std::numeric_limits<int>::max());
    EXPECT_LT(wide, std::numeric_limits<int>::max());
}

TEST(OrderedMap, KeepsTheOrderAtEverySize)
{
    OrderedMap<int, int> map;
    std::vector<std::pair<int, int>> expected;
    for (int i = 0; i < 40; ++i) {
        // 41 is prime, so the 40 keys differ, and they come unsorted: 0, 7, 14, 21, 28, 35, 1. A
        // map that sorted its keys would fail.
        map[i * 7 % 41] = i;
        expected.emplace_back(i * 7 % 41, i);
    }
    // Taking out the middle entry each time passes through every size from 40 down to 1 and moves
    // the entries behind the gap.
    while (!expected.empty()) {
        EXPECT_TRUE(std::equal(map.begin(), map.end(), expected.begin(), expected.end()));
        for (const auto& [key, value] : expected)
            ASSERT_EQ(map.At(key), value);
        const size_t middle = expected.size() / 2;
        EXPECT_FALSE(map.Add(expected[middle].first, 99));
        EXPECT_TRUE(map.Remove(expected[middle].first));
        EXPECT_FALSE(map.Contains(expected[middle].first));
        expected.erase(expected.begin() + ptrdiff_t(middle));
    }
    EXPECT_THROW(map.At(1), GameError);
}

} // namespace
} // namespace fernhill::engine
