/*
 * Checks coroutines that are driven by a frame loop. A Task starts at its call, a Routine when a
 * RoutineRunner starts it; both run to their first wait and go on as the Frame or the runner is
 * stepped, so the tests count steps to say when something must happen. Guest objects held by the
 * coroutines show what is still alive, and a log sink catches the errors that nobody awaits.
 */
#include "engine/base/errors/Log.h"
#include "engine/base/tasks/Routine.h"
#include "engine/base/time/Frame.h"
#include "engine/base/values/Text.h"

#include <gtest/gtest.h>

#include <thread>

namespace fernhill::engine {
namespace {

// Says when it is destroyed: stands for whatever a coroutine holds while it waits.
struct Guest {
    explicit Guest(int& count) : count(&count) { ++count; }
    Guest(const Guest& other) : Guest(*other.count) {}
    Guest& operator=(const Guest&) = delete;
    ~Guest() { --*count; }
    int* count;
};

class Coroutines : public testing::Test {
protected:
    Coroutines()
    {
        Log::SetSink([this](LogLevel, std::string_view tag, std::string_view text) {
            log.push_back(std::string(tag) + ": " + std::string(text));
        });
    }
    // The sink writes into log through this, so it must go before the members do.
    ~Coroutines() override { Log::SetSink(nullptr); }

    void Run(int frames, double seconds = 0.1)
    {
        for (int i = 0; i < frames; ++i)
            frame.Step(seconds);
    }

    std::vector<std::string> log;
    std::vector<std::string> said;
    int guests = 0;
    // Declared last and so destroyed first: coroutines that it frees still find guests and said
    // alive.
    Frame frame;
};

Task<int> Doubled(Task<int> task)
{
    const int value = co_await std::move(task);
    co_return value * 2;
}

Task<int> Fails(std::string text)
{
    co_await NextFrame();
    throw GameError(text);
}

// The unnamed Guest lives in the coroutine's own storage until that is freed, finished or not.
Task<> WaitFor(Task<int> task, Guest)
{
    co_await std::move(task);
}

Task<std::string> Describe(std::string text, std::vector<int> numbers)
{
    co_await NextFrame();
    co_return text + ToText(int(numbers.size()));
}

Task<> Say(std::vector<std::string>* said)
{
    said->push_back("begin");
    // The two waits come one after the other, so the line takes two frames. Forty letters are too
    // long for the buffer inside a common std::string, so memory on the heap has to survive the
    // waits.
    said->push_back(co_await Describe(std::string(40, 'x'), {1, 2, 3}) + co_await Describe("y", {4}));
    try {
        co_await Fails("no luck");
    } catch (const GameError& error) {
        said->push_back(error.what());
    }
    // Asked once a frame: false in the third and fourth, true in the fifth.
    co_await Until([count = 0]() mutable { return ++count == 3; });
    said->push_back("end");
}

TEST_F(Coroutines, ATaskGoesOnInTheFrameInWhichItsWaitEnds)
{
    const Task<> task = Say(&said);
    EXPECT_EQ(said, std::vector<std::string>{"begin"});
    Run(2);
    EXPECT_EQ(said.back(), std::string(40, 'x') + "3y1");
    Run(1);
    EXPECT_EQ(said.back(), "no luck"); // asked the first time in this frame
    Run(1);
    EXPECT_FALSE(task.IsDone());
    Run(1);
    EXPECT_TRUE(task.IsDone());
    EXPECT_EQ(log, std::vector<std::string>{});
}

TEST_F(Coroutines, TheAnswerOfASourceWakesAWholeChainInOneFrame)
{
    TaskSource<int> source;
    Task<int> task = source.GetTask();
    // Makes a chain of two thousand tasks. The source answers 0 because 0 doubled stays 0, where
    // any other value would overflow an int.
    for (int i = 0; i < 1000; ++i)
        task = Doubled(Doubled(std::move(task)));
    source.SetResult(0);
    source.SetResult(7); // too late
    EXPECT_FALSE(task.IsDone());
    Run(1);
    ASSERT_TRUE(task.IsDone());
    EXPECT_EQ(task.Result(), 0);

    // What is done continues at once, however often.
    TaskSource<int> done;
    done.SetResult(1);
    // No frame runs here: awaiting a finished task goes on within the call, and 1 doubled 20 times
    // is 2^20 = 1048576.
    Task<int> chain = done.GetTask();
    for (int i = 0; i < 20; ++i)
        chain = Doubled(std::move(chain));
    EXPECT_EQ(chain.Result(), 1 << 20);
}

TEST_F(Coroutines, EveryWayToGiveUpATaskFreesWhatItHolds)
{
    struct Case {
        const char* name;
        std::function<void(TaskSource<int>&, Task<>&)> giveUp;
    };
    const Case cases[] = {
        {"its owner goes", [](auto&, Task<>& task) { task = {}; }},
        {"the source is dropped", [](TaskSource<int>& source, auto&) { source = {}; }},
        {"the source fails",
         [](TaskSource<int>& source, auto&) { source.SetError(std::make_exception_ptr(GameError("x"))); }},
        {"the source answers", [](TaskSource<int>& source, auto&) { source.SetResult(1); }},
        {"forgotten, then the source is dropped",
         [](TaskSource<int>& source, Task<>& task) {
             std::move(task).Forget("test");
             source = {};
         }},
        {"replaced by another task", [](auto&, Task<>& task) { task = WhenAll(std::vector<Task<>>{}); }},
        {"moved into a scope that ends", [](auto&, Task<>& task) { TaskScope().Start(std::move(task)); }},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        TaskSource<int> source;
        std::vector<Task<>> tasks;
        tasks.push_back(WaitFor(Doubled(source.GetTask()), Guest(guests)));
        Task<> task = WhenAll(std::move(tasks));
        // The Guest made for the call is gone by now, and one copy is left inside WaitFor.
        EXPECT_EQ(guests, 1);
        c.giveUp(source, task);
        Run(1);
        EXPECT_EQ(guests, 0);
        EXPECT_TRUE(!task || task.IsDone());
    }
}

TEST_F(Coroutines, TheEndOfTheFrameFreesWhatStillWaits)
{
    // Takes over the waits of the tasks started below, although the fixture's Frame still exists.
    auto inner = std::make_unique<Frame>();
    TaskSource<int> source;
    WaitFor(Fails("never thrown"), Guest(guests)).Forget("test");
    WaitFor(source.GetTask(), Guest(guests)).Forget("test");
    WaitFor(OnWorker([] { return 1; }), Guest(guests)).Forget("test");
    EXPECT_EQ(guests, 3);
    inner.reset();
    // Left is the one that waits for source, which belongs to the test and not to the frame.
    EXPECT_EQ(guests, 1);
    source = {};
    Run(1);
    EXPECT_EQ(guests, 0);
}

TEST_F(Coroutines, AnErrorThatNobodyAwaitsIsLoggedOnce)
{
    Fails("forgotten").Forget("Shop");
    TaskScope scope;
    scope.Start(Fails("scoped"), "Scope");
    Task<int> held = Fails("held");
    Run(1);
    // held has an owner who asks for the result, so its error is thrown here and isn't in the log.
    EXPECT_THROW(held.Result(), GameError);
    held = {};
    EXPECT_EQ(log, (std::vector<std::string>{"Shop: forgotten", "Scope: scoped"}));

    log.clear();
    OnWorker([] { throw 7; }).Forget("Odd");
    // The worker ends in its own time, and its error gets into the log while a frame is stepped.
    while (log.empty())
        Run(1);
    EXPECT_EQ(log, std::vector<std::string>{"Odd: An error that is no std::exception"});
}

TEST_F(Coroutines, WorkersAnswerOnTheMainThread)
{
    const auto here = std::this_thread::get_id();
    std::vector<Task<bool>> tasks;
    for (int i = 0; i < 50; ++i)
        tasks.push_back(OnWorker([here] { return std::this_thread::get_id() == here; }));
    bool answered = false;
    WhenAll(std::move(tasks)).Then([&](std::vector<bool> wereHere) {
        answered = std::this_thread::get_id() == here;
        EXPECT_EQ(wereHere, std::vector<bool>(50, false));
    });
    Task<> failing = OnWorker([] { throw GameError("broken"); });
    // Gives up after 60,000 rounds of at least 1 ms, a minute or more, so a lost answer fails the
    // test instead of hanging it.
    for (int i = 0; i < 60'000 && !(answered && failing.IsDone()); ++i) {
        Run(1);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_TRUE(answered);
    EXPECT_THROW(failing.Result(), GameError);
}

// A component, seen from its routines.
struct Actor : Object {
    RoutineRunner runner;
};

Routine Count(int* steps)
{
    for (;;) {
        ++*steps;
        co_await NextStep();
    }
}

// With 0.1 seconds a frame it starts in frame 0, NextStep ends in 1 and 0.3 seconds end in 4.
// RealSeconds(0) still waits one step, to 5, and a finished task adds none, so its note says 5 as
// well.
Routine Timed(std::vector<std::string>* said, Frame* frame, Task<int> task)
{
    const auto note = [said, frame](std::string what) { said->push_back(what + ToText(frame->Time().FrameCount())); };
    note("start ");
    co_await NextStep();
    note("step ");
    co_await Seconds(0.3f);
    note("seconds ");
    co_await RealSeconds(0);
    note("next ");
    note("task " + ToText(co_await std::move(task)) + " ");
}

Routine Inside(std::vector<std::string>* said, Frame* frame)
{
    TaskSource<int> answer;
    answer.SetResult(5);
    co_await Timed(said, frame, answer.GetTask());
    said->push_back("done " + ToText(frame->Time().FrameCount()));
}

TEST_F(Coroutines, ARoutineKeepsTime)
{
    Actor actor;
    const Subscription steps = frame.On(Stage::Routines, Callback<>(actor, [&] { actor.runner.Step(); }));
    const RoutineHandle handle = actor.runner.Start(Inside(&said, &frame));
    Run(8);
    EXPECT_EQ(said, (std::vector<std::string>{"start 0", "step 1", "seconds 4", "next 5", "task 5 5", "done 5"}));
    EXPECT_FALSE(handle.IsRunning());
    EXPECT_TRUE(actor.runner.IsIdle());
}

Routine EndsItself(std::function<void()> end, int steps, Guest, int* reached)
{
    for (int i = 0; i < steps; ++i)
        co_await NextStep();
    // May stop this very routine or destroy its runner. Unless it throws, the code still goes on
    // to the next wait, which makes reached 1; the 100 behind that wait is for a routine that was
    // not stopped.
    end();
    ++*reached;
    co_await NextStep();
    *reached += 100;
}

Routine Waits(RoutineHandle other, int* reached)
{
    co_await other;
    ++*reached;
}

TEST_F(Coroutines, ARoutineCanBeEndedFromEverywhere)
{
    for (const int steps : {0, 2}) {
        for (const std::string how : {"handle", "all", "runner", "throw"}) {
            SCOPED_TRACE(how + " after " + ToText(steps));
            auto actor = std::make_unique<Actor>();
            RoutineHandle handle;
            int reached = 0, waited = 0, others = 0;
            // With 0 steps this runs inside Start, before handle is assigned, so Stop has nothing
            // to stop and the routine runs to its end.
            const auto end = [&] {
                if (how == "handle")
                    handle.Stop();
                if (how == "all")
                    actor->runner.StopAll();
                if (how == "runner")
                    actor.reset();
                if (how == "throw")
                    throw GameError("expected");
            };
            handle = actor->runner.Start(EndsItself(end, steps, Guest(guests), &reached));
            if (actor) {
                actor->runner.Start(Count(&others));
                actor->runner.Start(Waits(handle, &waited));
            }
            for (int i = 0; i < 4 && actor; ++i) {
                frame.Time().Advance(0.1);
                actor->runner.Step();
            }
            EXPECT_EQ(guests, 0);
            EXPECT_FALSE(handle.IsRunning());
            // The remainder hides the 100 of a routine that went on, as with "handle" after 0
            // steps: 101 % 100 is 1.
            EXPECT_EQ(reached % 100, how == "throw" ? 0 : 1);
            // Count adds 1 at its start and 1 in each of four steps, which makes 5. If everything
            // ends in step 2 it has 1 + 1 = 2, because the routine that ends it was started
            // earlier and runs first.
            EXPECT_EQ(others, how == "runner" || (how == "all" && steps > 0) ? steps : 5);
            // Whoever waits for a stopped or failed routine goes on. With "all" and "runner" the
            // waiter can be ended too.
            if (how == "handle" || how == "throw")
                EXPECT_EQ(waited, 1);
        }
    }
    Actor last;
    int waited = 0;
    last.runner.Start(Waits(RoutineHandle(), &waited)); // what a component on a node that is off gives
    EXPECT_EQ(waited, 1);
    {
        // A routine doesn't run until a runner starts it, so the empty function and the nullptr
        // are not touched, but its Guest has to go with it.
        const Routine neverStarted = EndsItself({}, 0, Guest(guests), nullptr);
    }
    EXPECT_EQ(guests, 0);
    EXPECT_EQ(log.size(), 2u);
}

// What the everyday patterns are made of: a value that comes at once or a frame later, and a guest in its company.
struct Parcel {
    std::string text;
    Guest guest;
    // Makes Parcel movable but not copyable, so a result must be moved out of its task.
    std::unique_ptr<int> onlyMoves = std::make_unique<int>(1);
};

struct Post {
    int* guests;
    bool late;

    Task<Parcel> Get(std::string text) const { return Deliver(text, Guest(*guests), late); }
    static Task<Parcel> Deliver(std::string text, Guest guest, bool late)
    {
        if (late)
            co_await NextFrame();
        if (text == "bad")
            throw GameError("bad parcel");
        co_return Parcel{text, guest};
    }
};

std::string Glue(const Parcel& a, const std::string& b, Parcel c)
{
    return a.text + b + c.text;
}

TEST_F(Coroutines, EverydayPatternsGiveTheirResultAndLeaveNothingBehind)
{
    using Pattern = Task<std::string> (*)(Post);
    const Pattern patterns[] = {
        [](Post post) -> Task<std::string> { co_return (co_await post.Get("ok")).text; },
        [](Post post) -> Task<std::string> {
            co_return Glue(co_await post.Get("o"), std::string(), co_await post.Get("k"));
        },
        [](Post post) -> Task<std::string> {
            const Parcel& kept = co_await post.Get("ok"); // lives as long as the reference
            co_await NextFrame();
            co_return kept.text;
        },
        [](Post post) -> Task<std::string> {
            co_return post.late ? (co_await post.Get("ok")).text : std::string("ok");
        },
        [](Post post) -> Task<std::string> {
            const bool both = (co_await post.Get("a")).text == "a" && (co_await post.Get("b")).text == "b";
            co_return both ? "ok" : "wrong";
        },
        [](Post post) -> Task<std::string> {
            std::string text;
            // Adding "" makes a string of its own, which the loop keeps alive to its end.
            for (const char letter : (co_await post.Get("ok")).text + "")
                text += letter;
            co_return text;
        },
        [](Post post) -> Task<std::string> {
            auto [text, guest, number] = co_await post.Get("ok");
            co_return std::move(text);
        },
        [](Post post) -> Task<std::string> {
            std::string text;
            try {
                const Guest inner(*post.guests);
                text = (co_await post.Get("bad")).text;
            } catch (const GameError& error) {
                text = error.what();
            }
            // C++ allows no co_await inside a catch block, so the second try has to come after it.
            if (text == "bad parcel")
                text = (co_await post.Get("ok")).text; // a second try
            co_return text;
        },
        [](Post post) -> Task<std::string> {
            // All three start at once and two are awaited in the opposite order; unused isn't
            // awaited and is freed with the coroutine.
            Task<Parcel> first = post.Get("o"), second = post.Get("k"), unused = post.Get("x");
            const Parcel k = co_await std::move(second);
            co_return (co_await first).text + k.text;
        },
        [](Post post) -> Task<std::string> {
            std::vector<Task<Parcel>> tasks;
            for (const char* text : {"o", "", "k"})
                tasks.push_back(post.Get(text));
            std::string text;
            for (const Parcel& parcel : co_await WhenAll(std::move(tasks)))
                text += parcel.text;
            co_return text;
        },
        [](Post post) -> Task<std::string> {
            const auto nested = [](Post inner, Parcel carried) -> Task<std::string> {
                co_return carried.text + (co_await inner.Get("k")).text;
            };
            co_return co_await nested(post, co_await post.Get("o"));
        },
        [](Post post) -> Task<std::string> {
            // Gets the parcels 0 to 3, so the late case needs four frames, and each parcel is
            // freed by continue or co_return.
            for (int i = 0;; ++i) {
                const Parcel parcel = co_await post.Get(ToText(i));
                if (i < 3)
                    continue;
                if (parcel.text == "3")
                    co_return "ok";
            }
        },
        [](Post post) -> Task<std::string> {
            std::optional<Parcel> parcel;
            parcel.emplace(co_await post.Get("o"));
            parcel->text += (co_await post.Get("k")).text;
            co_return parcel->text;
        },
    };
    for (const Pattern& pattern : patterns) {
        for (const bool late : {false, true}) {
            SCOPED_TRACE("pattern " + ToText(&pattern - patterns) + (late ? ", late" : ""));
            {
                const Task<std::string> task = pattern({&guests, late});
                Run(8);
                ASSERT_TRUE(task.IsDone());
                EXPECT_EQ(task.Result(), "ok");
            }
            EXPECT_EQ(guests, 0);
            // Gives up after 0, 1, 2 and 3 frames; the guests must be gone at once, without
            // another frame.
            for (int frames = 0; frames < 4; ++frames) { // given up on its way
                Task<std::string> task = pattern({&guests, late});
                Run(frames);
                task = {};
                EXPECT_EQ(guests, 0);
            }
        }
    }
}

struct Table {
    std::array<TaskSource<>, 2> turns;
    int hits = 0;
};

Task<> Play(Table* table, size_t me)
{
    for (;;) {
        // A player's own source has to be new before the other one is woken, because that one will
        // answer it.
        table->turns[me] = {};
        const Task<> myTurn = table->turns[me].GetTask();
        table->turns[1 - me].SetResult();
        ++table->hits;
        co_await myTurn;
    }
}

TEST_F(Coroutines, TasksThatWakeEachOtherForEverDoNotStopTheFrame)
{
    Table table;
    const Task<> one = Play(&table, 0), other = Play(&table, 1);
    // One of the two is always ready to go on, so Run returns only if a frame limits how many
    // wakes it follows. More than 100 hits show that the limit is not just a few.
    Run(2);
    EXPECT_GT(table.hits, 100);
}

} // namespace
} // namespace fernhill::engine
