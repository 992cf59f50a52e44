/*
 * Checks the order and lifetime rules of a frame's work: completions, shared completions, staged
 * subscriptions and clocks. A completion that is called runs at once, while one destroyed uncalled
 * is left for the frame to run. Tests therefore count before and after Step, each with its own
 * local Frame.
 */
#include "engine/base/time/Frame.h"
#include "engine/base/calls/Lock.h"
#include "engine/base/calls/Share.h"
#include "engine/base/errors/Log.h"
#include "engine/base/values/Text.h"

#include <gtest/gtest.h>

namespace fernhill::engine {
namespace {

struct Window : Object {};

TEST(Completion, HasOneFate)
{
    struct Case {
        const char* name;
        std::function<void(Completion&, std::unique_ptr<Window>&)> happens;
        // The second number is the total after the frame, not what the frame adds.
        int runsAtOnce, runsInTheFrame;
    };
    const Case cases[] = {
        {"called twice", [](Completion& done, auto&) { done(), done(); }, 1, 1},
        {"destroyed", [](Completion& done, auto&) { Completion last(std::move(done)); }, 0, 1},
        {"replaced", [](Completion& done, auto&) { done = nullptr; }, 0, 1},
        {"handed on and called",
         [](Completion& done, auto&) { Completion([done = std::move(done)]() mutable { done(); })(); }, 1, 1},
        {"handed on and dropped",
         [](Completion& done, auto&) { Completion([done = std::move(done)]() mutable { done(); }).Drop(); }, 0, 1},
        {"dropped", [](Completion& done, auto&) { done.Drop(); }, 0, 0},
        {"called without its owner", [](Completion& done, auto& owner) { owner.reset(), done(); }, 0, 0},
        {"destroyed before its owner", [](Completion& done, auto& owner) { done = nullptr, owner.reset(); }, 0, 0},
        {"an orphan when the session ends",
         [](Completion& done, auto& owner) { done = nullptr, owner.reset(), Frame::Current().DropOrphans(); }, 0, 0},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        Frame frame;
        Lockable touch;
        int runs = 0;
        auto owner = std::make_unique<Window>();
        // The callback carries the lock, so touch opens again only when the callback itself is
        // destroyed. That must happen for every fate, even where it doesn't run.
        Completion done(*owner, [&runs, lock = touch.Close()] { ++runs; });
        EXPECT_TRUE(touch.IsClosed());

        c.happens(done, owner);
        EXPECT_EQ(runs, c.runsAtOnce);
        frame.Step(0.1);
        EXPECT_EQ(runs, c.runsInTheFrame);
        EXPECT_FALSE(touch.IsClosed());
        // A second frame shows that nothing runs twice.
        frame.Step(0.1);
        EXPECT_EQ(runs, c.runsInTheFrame);
    }
}

TEST(Completion, ThatOutlivesTheProgramDoesNothing)
{
    int runs = 0;
    {
        // Declared before the frame and so destroyed after it, when there is no frame left to run
        // it.
        const Completion late([&] { ++runs; });
        Frame frame;
        frame.Queue([&runs, next = Completion([&] { ++runs; })] { ++runs; });
    }
    EXPECT_EQ(runs, 0);
}

TEST(Share, RunsWhenAllItsCopiesHaveEnded)
{
    Frame frame;
    int runs = 0;
    Share all([&runs] { ++runs; });
    // Together with the original these make three holders. Calling the original twice ends only
    // its own share, so the lost one still holds the work back until the frame has dealt with it.
    Completion called(all), lost(all);
    called();
    all(), all();
    EXPECT_EQ(runs, 0);
    lost = nullptr;
    frame.Step(0.1);
    EXPECT_EQ(runs, 1);

    Share nobodyElse([&runs] { ++runs; });
    nobodyElse();
    EXPECT_EQ(runs, 2);
}

struct EndlessCompletion {
    int* runs;
    void operator()() const
    {
        ++*runs;
        // Destroyed uncalled at once, so each run leaves another one for the frame.
        const Completion next(*this);
    }
};

TEST(Frame, RunsCompletionsOfCompletionsButNotForEver)
{
    Frame frame;
    std::string said;
    {
        const Completion outer([&] {
            said += "1";
            const Completion inner([&] { said += "2"; });
        });
    }
    frame.Step(0.1);
    EXPECT_EQ(said, "12");

    int runs = 0;
    {
        const Completion endless(EndlessCompletion{&runs});
    }
    // That Step returns at all is half of the test.
    frame.Step(0.1);
    EXPECT_GT(runs, 10);
}

TEST(Frame, GoesOnAfterAnErrorAnywhere)
{
    std::string said, log;
    Log::SetSink([&](LogLevel, std::string_view, std::string_view text) { log += text; });
    Frame frame;
    const auto fails = [](const char* text) { return [text] { throw GameError(text); }; };
    std::vector<Subscription> work;
    work.push_back(frame.On(Stage::Late, [&] { said += "late "; }));
    // Registered before the others at this stage, but its order of 1 puts it behind them.
    work.push_back(frame.On(Stage::Update, [&] { said += "second "; }, 1));
    work.push_back(frame.On(Stage::Update, fails("u")));
    work.push_back(frame.On(Stage::Update, [&] { said += "first "; }));
    frame.Post(fails("p"));
    frame.Post([&] { said += "posted "; });
    // Each kind of work has a failing entry ahead of a good one, so the good one runs only if the
    // error was caught and logged. The log's "puc" gives their order: posted, update, completion.
    frame.Queue(fails("c"));
    frame.Queue([&] { said += "completed"; });
    frame.Step(0.1);
    Log::SetSink(nullptr);
    EXPECT_EQ(said, "posted first second late completed");
    EXPECT_EQ(log, "puc");
}

TEST(Clocks, KeepTheirTimesApart)
{
    Clocks clocks;
    clocks.UseVirtualTime(DateTime::Of(2026, 3, 1, 23, 59, 59), TimeSpan::Seconds(3600));
    clocks.SetTrustedOffset(TimeSpan::Days(-1));
    clocks.SetTimeScale(0.5f);
    const double real = clocks.RealTime();
    clocks.Advance(2);

    // Game time takes at most a third of a second from the step of 2, and half of that after
    // scaling; real time takes it whole.
    EXPECT_NEAR(clocks.UnscaledTime(), 1.0 / 3, 1e-9);
    EXPECT_NEAR(clocks.Time(), 0.5 / 3, 1e-9);
    EXPECT_NEAR(clocks.RealTime() - real, 2, 1e-9);
    EXPECT_EQ(clocks.DeviceUtc().ToString(), "2026-03-02 00:00:01");
    // Two seconds past 23:59:59, back one day, and an hour ahead for local time.
    EXPECT_EQ(clocks.TrustedLocal().ToString(), "2026-03-01 01:00:01");
}

} // namespace
} // namespace fernhill::engine
