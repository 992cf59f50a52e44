/*
 * Checks when the rows of a schedule are open and how long the flags for things already done last.
 * The tests move a virtual clock and build small tables as JSON text. The order of the two
 * matters: some cases set the clock before the manager is created, others let time pass for a
 * manager that already exists. Both kinds of flags are used through static methods, but only while
 * an object of their manager is alive.
 */
#include "game/core/schedule/ActivityManager.h"
#include "game/core/schedule/PerDayLogicManager.h"
#include "game/core/schedule/PerFixedTimeLogicManager.h"
#include "support/SessionTest.h"

namespace fernhill::tests {

// Every row made by Row opens on 4 March 2024, so the days in the cases are counted from there.
class Schedule : public SessionTest {
protected:
    static void SetNow(DateTime now) { Frame::Current().Time().SetVirtualUtc(now); }
    static DateTime March(int day, int hour = 0) { return DateTime::Of(2024, 3, day, hour); } // the 4th is a Monday
    static std::string TableOf(const std::string& rows) { return R"({"values":[)" + rows + "]}"; }
    static std::string Row(const std::string& identifier, const std::string& fields)
    {
        return R"({"identifier":")" + identifier + R"(","openDate":"2024.3.4",)" + fields + "}";
    }
};

TEST_F(Schedule, ARowIsOpenDuringItsRuns)
{
    // A duration of 3 covers the 4th to the 6th and ends at midnight. The weekly row runs from the
    // 4th at 10 to the 6th at 22 and again from the 11th at 10. Without a duration the hours hold
    // for the first day of each run only, and a duration of 0 has no end.
    const std::string once = R"("duration":3)", weekly = R"("duration":2,"interval":7,"openTime":10,"endTime":22)";
    const std::string halfDay = R"("interval":7,"openTime":8,"endTime":20)", forGood = R"("duration":0)";
    const struct {
        std::string fields;
        DateTime now;
        bool open;
    } cases[] = {
        {once, March(3, 23), false},    {once, March(4), true},         {once, March(6, 23), true},
        {once, March(7), false},        {weekly, March(4, 9), false},   {weekly, March(6, 21), true},
        {weekly, March(6, 22), false},  {weekly, March(11, 9), false},  {weekly, March(11, 10), true},
        {halfDay, March(11, 19), true}, {halfDay, March(12, 9), false}, {forGood, March(30), true},
    };
    for (const auto& c : cases) {
        SetNow(c.now);
        const ActivityManager schedule(TableOf(Row("A", c.fields)));
        EXPECT_EQ(schedule.IsActive("A"), c.open) << c.fields << " at " << c.now.ToString();
        // A name that the table doesn't mention counts as open.
        EXPECT_TRUE(schedule.IsActive("WithoutRow"));
    }
    EXPECT_TRUE(errors.empty());
}

TEST_F(Schedule, TheRowsOfAGroupTakeTurns)
{
    const auto member = [](int turn) {
        return Row(ToText(turn), R"("duration":7,"interval":7,"group":5,"group_order":)" + ToText(turn));
    };
    for (int week = 0; week < 4; ++week) {
        // The 5th, 12th, 19th and 26th, each a day into a run of 7 days. With three rows in the
        // group, the fourth week belongs to the first row again.
        SetNow(March(5 + 7 * week));
        const ActivityManager schedule(TableOf(member(0) + "," + member(1) + "," + member(2)));
        for (int turn = 0; turn < 3; ++turn)
            EXPECT_EQ(schedule.IsActive(ToText(turn)), turn == week % 3) << week;
    }
}

TEST_F(Schedule, AnEndedRunStaysOpenUntilItsEndIsAskedForAndThenStaysClosed)
{
    SetNow(March(4, 12));
    ActivityManager schedule(TableOf(Row("A", R"("duration":2,"interval":7)")));
    // The run ended at the start of the 6th. The manager was created while it was open and goes on
    // calling it open until GetEndTicks is asked.
    SetNow(March(7));
    EXPECT_TRUE(schedule.IsActive("A"));
    EXPECT_EQ(schedule.GetEndTicks("A"), March(6).ticks);
    EXPECT_FALSE(schedule.IsActive("A"));

    // By the interval of 7 days a new run has begun on the 11th, but this manager keeps the row
    // closed.
    SetNow(March(11, 12));
    schedule.GetEndTicks("A");
    EXPECT_FALSE(schedule.IsActive("A"));
}

TEST_F(Schedule, ABadRowEndsTheLoadingAndTheRowsBeforeItStay)
{
    SetNow(March(1));
    const std::string closed = Row("A", R"("duration":1)"), after = Row("C", R"("duration":1)");
    // The first bad row repeats an identifier, the second has a date that doesn't exist.
    for (const std::string& bad : {closed, std::string(R"({"identifier":"B","openDate":"2024.2.30"})")}) {
        errors.clear();
        const ActivityManager schedule(TableOf(closed + "," + bad + "," + after));
        // On the 1st both A and C would be closed by their date. A was loaded and is closed; C was
        // not reached, so it counts as a name without a row and is open.
        EXPECT_FALSE(schedule.IsActive("A"));
        EXPECT_TRUE(schedule.IsActive("C"));
        EXPECT_EQ(errors.size(), 1u);
    }
}

// Also when the clock is set back over midnight, but not when the flag comes from a clock that was days ahead.
TEST_F(Schedule, ADayFlagLastsUntilMidnightAlsoInANewSession)
{
    SetNow(March(4, 23));
    std::optional<PerDayLogicManager> flags(std::in_place);
    EXPECT_FALSE(PerDayLogicManager::IsTodayExcuted("Gift"));
    PerDayLogicManager::SetTodayExcute("Gift");
    // The whole text is compared, because saves written in this form have to stay readable.
    EXPECT_EQ(DB::GetString("PerDayItems"), R"({"keys":["Gift"],"values":[8829]})");

    flags.emplace();
    // The flag was set on the 4th. It still holds on the evening of the 3rd, but not on the 2nd,
    // and the 5th ends it.
    for (const auto& [now, done] :
         {std::pair{March(4, 23), true}, {March(3, 21), true}, {March(2), false}, {March(5), false}}) {
        SetNow(now);
        EXPECT_EQ(PerDayLogicManager::IsTodayExcuted("Gift"), done) << now.ToString();
    }
}

TEST_F(Schedule, AFixedTimeFlagLastsUntilTheNextRefreshTimeHasPassed)
{
    using Flags = PerFixedTimeLogicManager;
    const Flags flags;
    // Seconds since midnight: 5:00 and 17:00.
    const Flags::RefreshTimes times{{{5 * 3600}, {17 * 3600}}};
    SetNow(March(4, 20));
    Flags::SetExcute("Gift", times);
    // At 20:00 the next refresh is at 5:00, nine hours ahead. Anything from 32398 to 32400 seconds
    // passes.
    EXPECT_NEAR(Flags::GetLeftTime(times).TotalSeconds(), 9 * 3600 - 1, 1);

    SetNow(March(5, 5));
    EXPECT_TRUE(Flags::HasExcuted("Gift", times)) << "a refresh time equal to now has not passed";
    SetNow(March(5, 5).AddSeconds(1));
    EXPECT_FALSE(Flags::HasExcuted("Gift", times));
    SetNow(March(5, 12));
    EXPECT_EQ(Flags::GetLeftTime(times), TimeSpan::Seconds(5 * 3600));
}

} // namespace fernhill::tests
