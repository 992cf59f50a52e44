#include "engine/base/Random.h"
#include "framework/StoreTest.h"
#include "support/ForgetfulDisk.h"

#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

// The program ends hard at any moment of a save; the next start must find the last complete save, or the one that
// was being written, whole.

namespace fernhill::tests {

namespace {

void PlayDay(int day)
{
    DB::SetInt("day", day);
    DB::SetString("diary", std::string(size_t(day) % 50 * 100, char('a' + day % 26)));
}

// The day that a start finds, checked to be whole.
int FoundDay()
{
    DB::Init();
    const int day = DB::GetInt("day");
    const std::string diary = DB::GetString("diary");
    PlayDay(day);
    EXPECT_EQ(diary, DB::GetString("diary"));
    return day;
}

using PowerCutTest = StoreTest;

} // namespace

TEST_F(PowerCutTest, AtAnyStepOfTheDisk)
{
    ForgetfulDisk disk;
    Random random(5);
    int saved = FoundDay();
    for (int cut = 0; cut < 500; ++cut) {
        disk.CutAfter(cut < 50 ? cut : random.Range(0, 60)); // a save takes less than ten steps
        try {
            for (;;) {
                PlayDay(saved + 1);
                ASSERT_TRUE(DB::Save());
                ++saved;
            }
        } catch (const ForgetfulDisk::PowerCut&) {
        }
        disk.Restart();
        const int found = FoundDay();
        ASSERT_TRUE(found == saved || found == saved + 1) << "cut " << cut << ": saved " << saved << ", found " << found;
        saved = found;
    }
}

TEST_F(PowerCutTest, ByKillingTheProcess)
{
    Random random(5);
    int found = FoundDay();
    for (int kill = 0; kill < 200; ++kill) {
        int reports[2];
        ASSERT_EQ(::pipe(reports), 0);
        const pid_t player = ::fork();
        if (player == 0) {
            ::close(reports[0]); // so that it ends with this test, whatever happens
            for (int day = found + 1;; ++day) {
                PlayDay(day);
                if (!DB::Save() || ::write(reports[1], &day, sizeof day) != sizeof day)
                    ::_exit(1);
            }
        }
        ::close(reports[1]);
        ::usleep(useconds_t(random.Range(0, 3000)));
        ::kill(player, SIGKILL);
        int saved = found;
        while (::read(reports[0], &saved, sizeof saved) == sizeof saved) {
        }
        ::close(reports[0]);
        int status = 0;
        ::waitpid(player, &status, 0);
        ASSERT_TRUE(WIFSIGNALED(status));
        found = FoundDay();
        ASSERT_TRUE(found == saved || found == saved + 1) << "kill " << kill << ": saved " << saved << ", found " << found;
    }
    EXPECT_GT(found, 20);
}

} // namespace fernhill::tests
