/*
 * Starts whole games with a device clock and a time server that the tests set by hand, and checks
 * the time the game then goes by and the days it counts. ServerOfTime answers the game's web
 * requests with its own time, which moves separately from the device's. ProtectUTCTime is expected
 * to follow the server and to hold still while an answer is due. Day counts, by contrast, follow
 * the device's calendar. Runs within a test share one save, so what one start stores decides what
 * the next one finds.
 */
#include "engine/base/values/Random.h"
#include "framework/time/TrustedClock.h"
#include "support/ForgetfulDisk.h"
#include "support/TestGame.h"

namespace fernhill::tests {
namespace {

// A world around the device: the true time, and a server that knows it and sometimes can't be reached.
class ServerOfTime {
public:
    ServerOfTime()
    {
        Web::SetAnswers([this](const WebRequest& request) {
            if (!request.url.ends_with("/api/time") || !isReachable)
                return WebReply();
            return WebReply{
                .result = WebReply::Result::Success, .status = 200, .body = ToText(int64_t(now.UnixSeconds()))};
        });
    }
    // The answers capture this object and must not outlive it.
    ~ServerOfTime() { Web::SetAnswers(nullptr); }

    DateTime now;
    bool isReachable = true;
};

struct ServerBackend final : Backend {
    std::string Url() const override { return "https://fernhill.test"; }
};

class ClockTest : public StoreTest {
protected:
    ClockTest()
    {
        game.project.LogicServers.push_back({.url = "https://fernhill.test", .appid = "fernhill"});
        game.backend = [] { return std::make_unique<ServerBackend>(); };
    }

    TestGame game;
    ServerOfTime server;
};

double Error(DateTime time, DateTime truth)
{
    return std::abs((time - truth).TotalSeconds());
}

TEST_F(ClockTest, StandsStillAfterAPauseUntilTheServerHasAnswered)
{
    const DateTime noon = DateTime::Of(2026, 3, 1, 12);
    server.now = noon.AddSeconds(-600); // the device is ten minutes fast
    TestRun run(game, noon);
    run.RunUntilComplete();
    EXPECT_LT(Error(GameApp::ProtectUTCTime(), server.now), 3);

    const DateTime paused = GameApp::ProtectUTCTime();
    run->Pause(true);
    run->GetFrame().Time().SetVirtualUtc(noon.AddDays(30)); // the player turns the clock
    server.now = server.now.AddSeconds(3600);
    run->Pause(false);
    // Nothing has run since the resume, so no answer is in and the time is exactly that of the
    // pause.
    EXPECT_EQ(GameApp::ProtectUTCTime(), paused);
    GameApp::Instance->FollowDate(); // what begins a new day reads this clock
    run.Run(0.3);
    EXPECT_LT(Error(GameApp::ProtectUTCTime(), server.now), 3);
    GameApp::Instance->FollowDate();
    // The server went on by an hour, yet 30 days are counted, because the day comes from the
    // device's date.
    EXPECT_EQ(game.calls, (std::vector<std::string>{"pause 1", "resume 1", "gap", "30 days", "login"}));
    EXPECT_EQ(GameApp::LT, 30);
}

// By the player, or by the system that has just found the network.
TEST_F(ClockTest, IsPutRightWhenTheDevicesClockIsSetDuringPlay)
{
    const DateTime noon = DateTime::Of(2026, 3, 1, 12);
    server.now = noon;
    TestRun run(game, noon.AddDays(-30));
    run.RunUntilComplete();
    // First the device is set right, then 30 days ahead. The time is checked after every short
    // run, so that not even a brief wrong value passes.
    for (const int days : {0, 30}) {
        run->GetFrame().Time().SetVirtualUtc(noon.AddDays(days));
        for (int frame = 0; frame < 5; ++frame) {
            run.Run(0.05);
            EXPECT_LT(Error(GameApp::ProtectUTCTime(), noon), 3) << days << ", " << frame;
        }
        // When device and server are 30 days apart, the time stays at noon but isn't called the
        // server's.
        EXPECT_EQ(GameApp::Instance->HasServersTime(), days == 0) << "the server may be the one that is wrong";
    }
}

TEST_F(ClockTest, StandsStillAlsoWhenTheDevicesClockIsSetBeforeTheServerHasAnswered)
{
    const DateTime noon = DateTime::Of(2026, 3, 1, 12);
    TestRun run(game, noon);
    run.RunUntilComplete();
    TrustedClock clock;
    clock.OnPause();
    const Task<> request = clock.GetServerTime("https://fernhill.test");
    clock.HasJumped();
    run->GetFrame().Time().SetVirtualUtc(noon.AddDays(-30));
    EXPECT_TRUE(clock.HasJumped());
    const DateTime held = GameApp::ProtectUTCTime();
    const Task<> second = clock.GetServerTime("https://fernhill.test");
    EXPECT_EQ(GameApp::ProtectUTCTime(), held);
}

// Every day of a year the player starts the game or comes back to it, sometimes days later, in another time zone, with
// a turned clock or without a network.
TEST_F(ClockTest, AYearOfLogins)
{
    const ForgetfulDisk disk; // quicker than a real one
    Random random(7);
    DateTime truth = DateTime::Of(2027, 6, 1, 9);
    const DateTime end = truth.AddDays(366);
    int64_t lastDay = 0; // by the device's calendar
    int days = 0, row = 0, launches = 0;

    while (truth < end) {
        const TimeSpan zone = TimeSpan::Seconds(3600 * random.Range(-11, 13));
        const TimeSpan turned = random.Range(0, 4) ? TimeSpan() : TimeSpan::Seconds(random.Range(-40000, 90000));
        const DateTime device = truth + turned;
        const int64_t day = (device + zone).DayNumber();
        if (day < lastDay) { // the old rule knows only the season; the counts start from what it made of it
            truth = truth.AddSeconds(3600 * random.Range(1, 20));
            continue;
        }
        const int64_t gap = launches ? day - lastDay : 0;
        days += gap != 0 || !launches;
        // The same day keeps the streak, the next day adds one and a longer gap starts again at 1.
        // With a row of 4, gaps of 0, 1 and 3 give 4, 5 and 1.
        row = gap == 0 && launches ? row : gap == 1 ? row + 1 : 1;
        lastDay = day;
        ++launches;

        server.now = truth;
        server.isReachable = random.Range(0, 3) != 0;
        game.calls.clear();
        TestRun run(game, device, zone);
        run.RunUntilComplete();
        SCOPED_TRACE(device.ToString());
        ASSERT_EQ(GameApp::TotalLoginCount, days);
        ASSERT_EQ(GameApp::ContinuousLoginCount, row);
        // True once per day, and this holds across starts: a second start on the same day gets
        // false at once.
        ASSERT_EQ(GameApp::StartPerDayLogic("gift"), gap != 0 || launches == 1);
        ASSERT_FALSE(GameApp::StartPerDayLogic("gift"));
        GameApp::Instance->RefreshAppLanuchInfo();
        // A new day reports the kind of gap, the number of days and the login; the same day
        // reports the login alone.
        ASSERT_EQ(game.calls.size(), gap ? 3 : 1);

        // What must be added to the device's clock to get the expected time. Without the server
        // the device is taken at its word, so this is zero even for a turned clock.
        TimeSpan offset = server.isReachable ? -turned : TimeSpan();
        for (int pause = random.Range(0, 3); pause > 0; --pause) {
            ASSERT_LT(Error(GameApp::ProtectUTCTime(), run->GetFrame().Time().DeviceUtc() + offset), 3);
            run->Pause(true);
            const TimeSpan away = TimeSpan::Seconds(random.Range(60, 7000));
            const TimeSpan jump = TimeSpan::Seconds(random.Range(-5000, 5000));
            truth = truth + away;
            run->GetFrame().Time().SetVirtualUtc(run->GetFrame().Time().DeviceUtc() + away + jump);
            server.now = truth;
            server.isReachable = random.Range(0, 2);
            // Without an answer the old offset stays in force, so a jump of 1000 seconds during
            // the pause moves the expected time by 1000 too.
            if (server.isReachable)
                offset = truth - run->GetFrame().Time().DeviceUtc();
            run->Pause(false);
            run.Run(0.5);
            ASSERT_EQ(GameApp::Instance->HasServersTime(), server.isReachable);
        }
        ASSERT_LT(Error(GameApp::ProtectUTCTime(), run->GetFrame().Time().DeviceUtc() + offset), 3);
        run->Close();
        truth = truth.AddSeconds(3600 * random.Range(1, random.Range(0, 9) ? 30 : 90));
    }
    EXPECT_GT(days, 150);
}

TEST_F(ClockTest, DaysAreToldApartByTheirDate)
{
    struct Case {
        const char* what;
        DateTime last, now;
        bool hasDate; // older saves know only the day of the year
        int gap;
    };
    const DateTime newYear = DateTime::Of(2026, 1, 1, 8);
    // Going forward, dates differ by their day numbers. Going back by one day counts as 0 and by a
    // year as 1. Without a stored date, December 31 to January 1 gives 1, but a whole year gives
    // 0.
    const Case cases[] = {
        {"the same day", newYear, newYear.AddSeconds(3600), true, 0},
        {"the next year", newYear.AddDays(-1), newYear, true, 1},
        {"exactly a year later", newYear, newYear.AddDays(365), true, 365},
        {"from an older save", newYear.AddDays(-1), newYear, false, 1},
        {"from an older save, a year later", newYear, newYear.AddDays(365), false, 0},
        {"with a clock set back over midnight", newYear, newYear.AddSeconds(-9 * 3600), true, 0},
        {"after a day with the clock ahead", newYear.AddDays(365), newYear, true, 1},
        {"after a day with an empty clock battery", DateTime::Of(1970, 1, 1), newYear, true, 1},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        // Each case starts from nothing: one run at the last date leaves its save, and the calls
        // of the second run are compared.
        DB::DeleteAll();
        {
            TestRun run(game, c.last);
            run.RunUntilComplete();
            if (!c.hasDate)
                DB::DeleteKey("LastLoginDayNumber");
            run->Close();
        }
        game.calls.clear();
        TestRun run(game, c.now);
        run.RunUntilComplete();
        GameApp::Instance->RefreshAppLanuchInfo();
        if (c.gap == 0)
            EXPECT_EQ(game.calls, (std::vector<std::string>{"login"}));
        else
            EXPECT_EQ(game.calls,
                      (std::vector<std::string>{c.gap == 1 ? "next day" : "gap", Format("{0} days", c.gap), "login"}));
    }
}

TEST_F(ClockTest, ThePlayersDayCountsFromOne)
{
    // Passed on as minutes, rounded up: 1 day is 1440 and gives 2, 2.01 days are 2895 and give 3,
    // and at 721 days the count is 1 again.
    const std::pair<double, int> cases[] = {{0, 1}, {0.99, 1}, {1, 2},     {1.5, 2},
                                            {2, 2}, {2.01, 3}, {720, 720}, {721, 1}};
    for (const auto& [days, expected] : cases)
        EXPECT_EQ(GameApp::GetLT(int(std::ceil(days * 1440))), expected) << days;
}

} // namespace
} // namespace fernhill::tests
