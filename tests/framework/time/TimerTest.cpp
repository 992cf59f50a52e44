/*
 * Drives the Timer by hand, with 0.1 s and one Update a frame, and lets jobs on other threads
 * report back through the ThreadManager. Delayed calls wait for a time or a condition and then run
 * one a frame, while the callbacks of jobs wait for Update on the main thread.
 */
#include "framework/time/Timer.h"

#include "engine/base/time/Frame.h"
#include "framework/time/ThreadManager.h"

#include <gtest/gtest.h>

#include <thread>

namespace fernhill::tests {

class TimerTest : public testing::Test {
protected:
    // The Timer's entries are static, so those of one test would otherwise run in the next.
    TimerTest() { Timer::Clear(); }
    ~TimerTest() override { Timer::Clear(); }

    void Tick(int times = 1)
    {
        for (int i = 0; i < times; ++i) {
            frame.Time().Advance(0.1);
            Timer::Update();
        }
    }
    Callback<> Note(char name)
    {
        return [this, name] { notes += name; };
    }

    Frame frame;
    std::string notes;
};

TEST_F(TimerTest, RunsOneCallAFrame)
{
    bool isReady = false;
    int asked = 0;
    Timer::AddDelayFunc([&] { return isReady; }, Note('c'));
    Timer::AddIntervalFunc(Owner::Program(), [&] { return ++asked == 4; });
    // This call and the next both fall due in the second tick, at 0.2 s, so b has to wait for the
    // third.
    Timer::AddDelayFunc(0.15f, Note('a'));
    Timer::AddDelayFunc(0.15f, Note('b'));
    Timer::AddDelayFunc(0, Note('0'));
    EXPECT_EQ(notes, "0");

    Tick(2);
    EXPECT_EQ(notes, "0a");
    Tick();
    EXPECT_EQ(notes, "0ab");
    isReady = true;
    Tick(3);
    EXPECT_EQ(notes, "0abc");
    EXPECT_EQ(asked, 4); // not in the frame that belonged to the call before it
}

TEST_F(TimerTest, ForgetsWhatFailsOrHasNoOwner)
{
    struct Window : Object {};
    auto window = std::make_unique<Window>();
    Timer::AddDelayFunc([]() -> bool { throw GameError("a broken condition"); }, Note('x'));
    Timer::AddDelayFunc(0.05f, Callback<>(*window, [] { FAIL(); }));
    Timer::AddDelayFunc([] { return true; }, Callback<>(*window, [] { FAIL(); }));
    Timer::AddDelayFunc(0.05f, [] { throw GameError("a broken action"); });
    // Two frames are enough to reach this call, so of the four entries before it at most one takes
    // up a frame.
    Timer::AddDelayFunc(0.05f, Note('a'));
    window.reset();
    Tick(2);
    EXPECT_EQ(notes, "a");
}

TEST_F(TimerTest, JobsOfOtherThreadsCallBackHereNewestFirst)
{
    ThreadManager& threads = *ThreadManager::Instance;
    threads.RunAsync([&threads, this] { threads.RunInMainThread(Note('m')); }, Note('a'));
    // Waiting here puts the calls of the first job in the queue before b is added, which fixes the
    // order: b is the newest, then m, then a.
    ASSERT_TRUE(threads.WaitForJobs(10));
    threads.RunAsync([] { throw GameError("a broken job"); }, Note('b'));
    ASSERT_TRUE(threads.WaitForJobs(10));

    EXPECT_EQ(notes, "");
    threads.Update();
    EXPECT_EQ(notes, "bma");
    threads.Update();
    EXPECT_EQ(notes, "bma");

    // Nobody waits for jobs that a program has not begun before it ended.
    {
        Frame ending;
        for (int i = 0; i < 20; ++i)
            threads.RunAsync([] { std::this_thread::sleep_for(std::chrono::milliseconds(2)); });
    }
    EXPECT_TRUE(threads.WaitForJobs(0));
}

} // namespace fernhill::tests
