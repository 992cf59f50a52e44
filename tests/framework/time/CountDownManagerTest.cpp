/*
 * Runs the countdown manager against a virtual clock and the saved store. A test starts
 * countdowns, moves the clock and reads the texts, the time left or the notes that callbacks
 * leave. Calling Start again plays a restart of the program, in which the list comes back from the
 * store. A countdown is known by its key together with its type, so one key can run under both
 * types.
 */
#include "framework/time/CountDownManager.h"
#include "engine/base/time/Frame.h"
#include "support/StoreTest.h"

namespace fernhill::tests {

using Type = CountDownManager::CountDownType;

class CountDownManagerTest : public StoreTest {
protected:
    CountDownManagerTest()
    {
        // One second before midnight, so that the rest of today is exactly 1 second.
        m_frame.Time().UseVirtualTime(DateTime::Of(2026, 3, 1, 23, 59, 59));
        Start();
    }

    // The program starts, with what it has saved.
    void Start()
    {
        // The old manager is gone before the new one is built; assigning over it would keep both
        // alive for a moment.
        countDowns.reset();
        countDowns = std::make_unique<CountDownManager>();
        countDowns->Load();
        countDowns->StartWork();
    }

    // Moves the clock in steps of at most 0.25 s with an Update after each: 10.1 s makes 40 full
    // steps and one of about 0.1 s.
    void Pass(double seconds)
    {
        for (; seconds > 0; seconds -= 0.25) {
            m_frame.Time().Advance(std::min(seconds, 0.25));
            countDowns->Update();
        }
    }

    Callback<> Note(std::string name)
    {
        return [this, name] { notes += name + " "; };
    }

    Frame m_frame;
    std::unique_ptr<CountDownManager> countDowns;
    std::string notes;
};

TEST_F(CountDownManagerTest, TellsWhatIsLeft)
{
    struct {
        double seconds;
        const char *standard, *extended;
    } const cases[] = {
        {247, "04:07", "04:07"},
        {3 * 3600 + 12 * 60, "3h 12m", "3h 12m"},
        {2 * 86400 + 5 * 60, "2d 0h", "2d 0h"},
        {3 * 86400 + 5 * 3600, "3d 5h", "3"},
    };
    for (const auto& c : cases) {
        countDowns->StartCountDown("Offer", c.seconds, Type::LocalUTC);
        EXPECT_EQ(countDowns->GetCountDownStandardStr("Offer", Type::LocalUTC), c.standard);
        EXPECT_EQ(countDowns->GetCountDownExtendStr("Offer", Type::LocalUTC), c.extended);
    }
    EXPECT_EQ(countDowns->GetCountDownStandardStr("Offer", Type::Local), "00:00:00");
    EXPECT_EQ(CountDownManager::TodayTimeRemainingSecond(), 1);
}

TEST_F(CountDownManagerTest, GoesOnWhileTheGameIsClosed)
{
    countDowns->StartCountDown("Short", 60, Type::LocalUTC);
    countDowns->StartCountDown("Event", 7200, Type::LocalUTC);
    countDowns->StartCountDown("Day", 7200, Type::Local);
    Pass(2);

    // The player has flown an hour to the east meanwhile.
    m_frame.Time().UseVirtualTime(DateTime::Of(2026, 3, 2, 0, 30, 1), TimeSpan::Seconds(3600));
    Start();
    EXPECT_FALSE(countDowns->HasCountDown("Short", Type::LocalUTC));
    // 2 seconds ran before the restart and 1800 while the game was closed, which leaves 5398. The
    // local countdown below also loses the hour of the new time zone, which leaves 1798.
    EXPECT_EQ(countDowns->GetCountDownTimeSpan("Event", Type::LocalUTC).TotalSeconds(), 7200 - 1802);
    EXPECT_EQ(countDowns->GetCountDownTimeSpan("Day", Type::Local).TotalSeconds(), 7200 - 1802 - 3600);

    countDowns->RemoveCountDown("Event", Type::LocalUTC);
    countDowns->RemoveCountDown("Day", Type::Local);
    Pass(2);
    Start();
    EXPECT_FALSE(countDowns->HasCountDown("Event", Type::LocalUTC)); // the last one is gone for good, too
}

TEST_F(CountDownManagerTest, BeginsAgainAfterAClockThatWasAYearAhead)
{
    const DateTime now = m_frame.Time().DeviceUtc();
    m_frame.Time().SetVirtualUtc(now.AddDays(365));
    // Saved with an end 365 days and 2 hours after the real time. Once the clock is back, the
    // length of 7200 limits what is left.
    countDowns->StartCountDown("Offer", 7200, Type::Local);
    countDowns->Save();
    m_frame.Time().SetVirtualUtc(now);
    Start();
    EXPECT_LE(countDowns->GetCountDownTimeSpan("Offer", Type::Local).TotalSeconds(), 7200);

    // Old saves don't tell how long a countdown was.
    for (const auto& [left, expected] : {std::pair(20, 20), std::pair(365, 100)}) {
        // Without a length the time left is kept up to 100 days: 20 stays 20, and 365 becomes 100.
        DB::SetString("CountDownString",
                      R"({"values":[{"key":"Old","endTime":)" + ToText(now.AddDays(left).ticks) + R"(,"type":0}]})");
        Start();
        EXPECT_NEAR(countDowns->GetCountDownTimeSpan("Old", Type::Local).TotalDays(), expected, 0.1);
    }
}

TEST_F(CountDownManagerTest, CallsBackForEachEnd)
{
    countDowns->StartCountDown("Energy", 10, Type::LocalUTC);
    countDowns->StartCountDown("Broken", 10, Type::LocalUTC);
    countDowns->StartCountDown("Energy", 10, Type::Local);
    countDowns->StartCountDown("Removed", 10, Type::LocalUTC);
    countDowns->OnComplete("Energy", Type::LocalUTC, [this] {
        notes += "energy ";
        EXPECT_LT(countDowns->GetCountDownTimeSpan("Broken", Type::LocalUTC), TimeSpan()); // can still be asked
        // The callback stays in force for this second run, which is why "energy" is noted twice
        // without another OnComplete.
        countDowns->StartCountDown("Energy", 10, Type::LocalUTC);
    });
    countDowns->OnComplete("Broken", Type::LocalUTC, [] { throw GameError("a broken feature"); });
    countDowns->OnComplete("Energy", Type::Local, Note("other"));
    countDowns->OnComplete("Removed", Type::LocalUTC, Note("removed"));
    countDowns->RemoveCountDown("Removed", Type::LocalUTC);

    Pass(10);
    EXPECT_EQ(notes, ""); // nothing is left, but it isn't over yet
    // Starting the key again must not bring back the callback of the removed countdown.
    countDowns->StartCountDown("Removed", 10, Type::LocalUTC);
    countDowns->RemoveCountDown("Removed", Type::LocalUTC);
    Pass(0.1);
    EXPECT_EQ(notes, "energy other ");
    EXPECT_FALSE(countDowns->HasCountDown("Broken", Type::LocalUTC));

    Pass(10.1);
    EXPECT_EQ(notes, "energy other energy ");
}

TEST_F(CountDownManagerTest, SurvivesADamagedList)
{
    // The text breaks off in the middle; the manager still has to start and take new countdowns.
    DB::SetString("CountDownString", R"({"values":[{"key":"Energy")");
    Start();
    EXPECT_TRUE(countDowns->StartCountDown("Energy", 10, Type::LocalUTC));
    EXPECT_THROW(countDowns->StartCountDown("My_Energy", 10, Type::LocalUTC), GameError);
}

} // namespace fernhill::tests
