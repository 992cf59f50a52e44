#include "engine/base/values/Random.h"
#include "support/ForgetfulDisk.h"
#include "support/TestGame.h"

#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

// The game ends hard at any moment of a save. The next start must find the last complete save, or the one that was
// being written, whole.

namespace fernhill::tests {

namespace {

void PlayDay(int day)
{
    DB::SetInt("day", day);
    DB::SetString("diary", std::string(size_t(day) % 50 * 100, char('a' + day % 26)));
}

// The day that a start has found; -1 when it isn't whole.
int FoundDay()
{
    const int day = DB::GetInt("day");
    const std::string diary = DB::GetString("diary");
    PlayDay(day);
    return diary == DB::GetString("diary") ? day : -1;
}

struct CountingBackend final : Backend {
    explicit CountingBackend(int& uploads) : uploads(uploads) {}
    Task<bool> UploadSaves() override { co_return ++uploads; }
    int& uploads;
};

// What the player of a killed game tells the test about.
struct Report {
    enum Kind { Found, Saving, Saved } kind;
    int day;
};

// Plays the whole application, saving in every way it knows, until somebody kills it.
[[noreturn]] void PlayUntilKilled(int reports, uint64_t seed)
{
    const auto tell = [reports](Report::Kind kind, int day) {
        const Report report{kind, day};
        if (::write(reports, &report, sizeof report) != sizeof report)
            ::_exit(1);
    };
    Random random(seed);
    int day = 0;
    TestGame game;
    game.onSave = [&] { PlayDay(day); };
    TestRun run(game);
    run.Run(0.2);
    tell(Report::Found, day = FoundDay());
    run.RunUntilComplete();
    GameApp& app = *GameApp::Instance;
    for (;;) {
        tell(Report::Saving, ++day);
        switch (random.Range(0, 4)) {
        case 0: app.SaveGame(); break;  // at the end of the frame, by another thread
        case 1: app.ForceSave(); break; // at once, by another thread
        case 2:
            run->Pause(true);
            tell(Report::Saved, day);
            run->Pause(false);
            break;
        case 3:
            if (!app.SaveGame(true))
                ::_exit(1);
            tell(Report::Saved, day);
            break;
        }
        run->Step(random.Range(0, 7));
    }
}

using PowerCutTest = StoreTest;

} // namespace

// Each kind of save is cut before each of its steps, and then at random.
TEST_F(PowerCutTest, AtAnyStepOfTheDisk)
{
    constexpr int Steps = 12, RandomCuts = 200; // a save takes fewer steps
    ForgetfulDisk disk;
    int day = 0, uploads = 0;
    const std::pair<const char*, std::function<bool(TestRun&)>> kinds[] = {
        // false: the game is over
        {"while the player waits", [](TestRun&) { return GameApp::Instance->SaveGame(true); }},
        {"by another thread",
         [&](TestRun& run) {
             uploads = 0;
             GameApp::Instance->UploadSave();
             run.RunUntil([&] { return uploads > 0 || !disk.HasPower(); });
             return true;
         }},
        {"at a pause", [](TestRun& run) { return run->Pause(true), run->Pause(false), true; }},
        {"at the end", [](TestRun& run) { return run->Close(), false; }},
    };
    TestGame game;
    game.onSave = [&] { PlayDay(day); };
    game.backend = [&] { return std::make_unique<CountingBackend>(uploads); };

    Random random(5);
    for (int cut = 0; cut < int(std::size(kinds)) * Steps + RandomCuts; ++cut) {
        const size_t row = size_t(cut / Steps);
        const auto& [when, save] = row < std::size(kinds) ? kinds[row] : kinds[random.Range(0, 4)];
        const int steps = row < std::size(kinds) ? cut % Steps : random.Range(0, 60);
        SCOPED_TRACE(Format("saved {0}, cut after {1} steps", when, steps));
        int saved = day;
        {
            TestRun run(game);
            run.RunUntilComplete();
            ASSERT_TRUE(GameApp::Instance->SaveGame(true));
            disk.CutAfter(steps);
            try {
                for (bool goesOn = true; goesOn && disk.HasPower();) {
                    ++day;
                    goesOn = save(run);
                    if (disk.HasPower())
                        saved = day;
                }
            } catch (const ForgetfulDisk::PowerCut&) {
            }
        }
        disk.Restart();
        TestRun run(game);
        run.Run(0.2);
        const int found = FoundDay();
        ASSERT_TRUE(found == saved || found == saved + 1) << "saved " << saved << ", found " << found;
        day = found;
    }
}

TEST_F(PowerCutTest, ByKillingTheGame)
{
    const int kills = std::getenv("FERNHILL_LONG_TESTS") ? 1000 : 200;
    Random random(5);
    int sure = 0, newest = 0, starts = 0;
    for (int kill = 0; kill < kills; ++kill) {
        int reports[2];
        ASSERT_EQ(::pipe(reports), 0);
        const pid_t player = ::fork();
        if (player == 0) {
            ::close(reports[0]); // so that it ends with this test, whatever happens
            PlayUntilKilled(reports[1], uint64_t(kill));
        }
        ::close(reports[1]);

        Report report;
        bool isKilled = false;
        const auto killSoon = [&] {
            ::usleep(useconds_t(random.Range(0, 10000)));
            isKilled = ::kill(player, SIGKILL) == 0;
        };
        // Half of the games die while they start, a quarter while they save. The others save at least once, however
        // busy the machine is.
        if (kill % 2)
            killSoon();
        while (::read(reports[0], &report, sizeof report) == sizeof report) {
            if (report.kind == Report::Found) {
                ++starts;
                EXPECT_TRUE(report.day >= sure && report.day <= newest)
                    << "kill " << kill << ": found " << report.day << ", saved " << sure << " to " << newest;
                sure = newest = report.day;
            } else {
                (report.kind == Report::Saving ? newest : sure) = report.day;
                if (!isKilled && (report.kind == Report::Saved || kill % 4 == 0))
                    killSoon();
            }
        }
        ::close(reports[0]);
        int status = 0;
        ::waitpid(player, &status, 0);
        ASSERT_TRUE(WIFSIGNALED(status));
    }
    EXPECT_GT(starts, kills / 4);
    EXPECT_GE(newest, kills / 4);
}

} // namespace fernhill::tests
