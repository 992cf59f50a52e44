/*
 * Describes sequences of steps to a flow manager, moves time on by hand and compares the order in
 * which steps, their ends and the ends of sequences are noted. Begin opens a sequence, Step adds
 * to it and flows.End closes it. After that Tick lets the manager choose and begin steps, and Go
 * ends the one that plays. A high sequence takes over from a normal one, which goes on afterwards.
 */
#include "framework/time/FlowManager.h"

#include "engine/base/time/Frame.h"

#include <gtest/gtest.h>

namespace fernhill::tests {

// Steps note their name when they run; completed ones add a dot.
class FlowManagerTest : public testing::Test {
protected:
    using Priority = FlowManager::ContextPriority;

    // The callback notes "/name" once the whole sequence is over, also when none of its steps
    // could play.
    void Begin(std::string name, Priority priority = Priority::Normal)
    {
        flows.Begin(name, priority, [this, name] { notes += "/" + name + " "; });
    }
    FlowManager::Flow& Step(std::string name)
    {
        return flows.Charge(name).Then([this, name] { notes += name + " "; }).OnComplete([this, name] {
            notes += name + ". ";
        });
    }
    void Tick(int times = 1, double seconds = 0.1)
    {
        for (int i = 0; i < times; ++i) {
            frame.Time().Advance(seconds);
            flows.Update();
        }
    }
    // The step that plays is done.
    void Go()
    {
        flows.GoToNextFlow();
        // The first update ends the step and chooses the next one, the second begins it.
        Tick(2);
    }
    std::string Notes() { return std::exchange(notes, {}); }

    Frame frame;
    FlowManager flows{"Test"};
    std::string notes;
};

TEST_F(FlowManagerTest, PlaysStepsOneAfterTheOther)
{
    Begin("A");
    Step("a1");
    Step("a2").If([] { return false; });
    Step("a3");
    flows.End();
    Begin("B");
    Step("b1").If([] { return false; });
    flows.End();

    Tick(5);
    EXPECT_EQ(Notes(), "a1 ");
    EXPECT_TRUE(flows.IsRunning());
    Go();
    EXPECT_EQ(Notes(), "a1. a3 ");
    Go();
    EXPECT_EQ(Notes(), "a3. /A /B ");
    EXPECT_FALSE(flows.IsRunning());
}

TEST_F(FlowManagerTest, GoesOnWhenAConditionThrowsOrAnOwnerDiesBeforeItsCall)
{
    struct Window : Object {};
    std::optional<Window> window(std::in_place);
    Begin("A");
    Step("a1");
    Step("a2").If([]() -> bool { throw GameError("condition"); });
    // The condition is asked in one tick and the call would come in the next. The window dies in
    // between, so the sequence goes on with a4.
    flows.Charge("a3").If([&] { return notes += "a3? ", true; }).Then({*window, [&] { notes += "a3 "; }});
    Step("a4");
    flows.End();

    Tick(3);
    flows.GoToNextFlow();
    Tick();
    EXPECT_EQ(Notes(), "a1 a1. a3? ");
    window.reset();
    Tick(3);
    EXPECT_EQ(Notes(), "a4 ");
}

TEST_F(FlowManagerTest, GroupsPlayTogetherOrChooseOne)
{
    const auto yes = [] { return true; };
    const auto no = [] { return false; };
    Begin("A");
    // p2 falls out by its If, while p3 plays because its group condition is not asked without one.
    // s1 falls out by its group condition; s2 and s3 both qualify, and the first of them is
    // played.
    Step("p1").ParallelWhen("P");
    Step("p2").ParallelWhen("P").If(no);
    Step("s1").SwitchWhen("S", no).If(yes);
    Step("p3").ParallelWhen("P", no); // asked only with an If
    Step("s2").SwitchWhen("S", yes).If(yes);
    Step("s3").SwitchWhen("S", yes).If(yes);
    flows.End();

    Tick(2);
    EXPECT_EQ(Notes(), "p1 p3 ");
    // p1 and p3 play together, so the group is over at the second Go.
    Go();
    EXPECT_EQ(Notes(), "");
    Go();
    EXPECT_EQ(Notes(), "p1. p3. s2 ");
    Go();
    EXPECT_EQ(Notes(), "s2. /A ");
}

TEST_F(FlowManagerTest, AHighSequenceTakesOver)
{
    Begin("A");
    Step("a1");
    Step("a2");
    flows.End();
    Tick(2);
    Begin("H", Priority::High);
    Step("h1");
    flows.End();
    Tick(2);
    EXPECT_EQ(Notes(), "a1 h1 ");

    // Ends while another waits above it: only its own end counts.
    Begin("H2", Priority::High);
    Step("h2");
    flows.End();
    // Ends h1 before H2 has had a tick, and h2 still plays in full. A then goes on with a2,
    // because a1 had already begun.
    flows.GoToNextFlow();
    Tick(2);
    EXPECT_EQ(Notes(), "h2 ");
    Go();
    Tick(3);
    EXPECT_EQ(Notes(), "h2. /H2 /H a2 ");
}

TEST_F(FlowManagerTest, ACompletionEndsOnlyItsOwnStep)
{
    std::map<std::string, Completion> ends;
    const auto step = [&](std::string name) {
        // Keeps the Completion of each step, so the step stays open until the test calls it or
        // drops it.
        flows.Charge(name).Then([&, name](Completion next) {
            notes += name + " ";
            ends[name] = std::move(next);
        });
    };
    Begin("A");
    step("a1");
    step("a2");
    flows.End();
    Tick(2);
    Begin("H", Priority::High);
    step("h1");
    step("h2");
    flows.End();
    Tick(2);
    EXPECT_EQ(Notes(), "a1 h1 ");

    ends["a1"](); // its flight lands after the other sequence took over
    Tick(2);
    EXPECT_EQ(Notes(), "");
    ends["h1"]();
    Tick(2);
    EXPECT_EQ(Notes(), "h2 ");
    ends["h2"] = nullptr; // lost, so it runs at the end of the frame
    frame.Step(0);
    Tick(4);
    EXPECT_EQ(Notes(), "/H a2 ");
}

TEST_F(FlowManagerTest, LosesNoStepThatHasNotBegun)
{
    Begin("A");
    Step("a1");
    flows.End();
    Tick(1); // chosen, but not begun
    Begin("H", Priority::High);
    Step("h1");
    flows.End();
    Tick(2);
    Go();
    Tick(2);
    EXPECT_EQ(Notes(), "h1 h1. /H a1 ");
}

TEST_F(FlowManagerTest, NothingThatFailsOrDiesStopsTheRest)
{
    struct Window : Object {};
    auto window = std::make_unique<Window>();

    Begin("A");
    flows.Charge("Broken").Then([] { throw GameError("a broken step"); });
    flows.Charge("Closed").Then(Callback<>(*window, [] { FAIL(); }));
    Step("a1").OnComplete([] { throw GameError("a broken end"); });
    Step("a2");
    flows.End();
    Tick(1);
    // "Closed" loses its owner before its turn. Its call would fail the test, so it has to be
    // passed over like the step that throws.
    window.reset();
    Tick(4);
    EXPECT_EQ(Notes(), "a1 ");
    Go();
    EXPECT_EQ(Notes(), "a2 ");
}

TEST_F(FlowManagerTest, PausedStepsCannotBeFinishedButRunOutOfTime)
{
    Begin("A");
    Step("a1").TimeOut(0.25f, [this] { notes += "late "; });
    Step("a2");
    flows.End();
    Tick(2);
    // The two ticks in Go add 0.2 s, still below the limit of 0.25 s. The limit passes during the
    // pause and notes "late ", but the step ends after Resume.
    flows.Pause("A");
    Go();
    EXPECT_EQ(Notes(), "a1 ");
    Tick(5);
    EXPECT_EQ(Notes(), "late ");
    EXPECT_FALSE(flows.Resume("B"));
    EXPECT_TRUE(flows.Resume("A"));
    Tick(2);
    EXPECT_EQ(Notes(), "a1. a2 ");
}

TEST_F(FlowManagerTest, StopsAtOnceWhenClearedOrInterrupted)
{
    bool isOver = false;
    Begin("A");
    Step("a1").OnInterrupt([this] { notes += "interrupted "; });
    flows.InterruptWhen([&isOver] { return isOver; });
    flows.End();
    Tick(2);
    isOver = true;
    Tick(3);
    EXPECT_EQ(Notes(), "a1 interrupted ");

    flows.Clear();
    Begin("B");
    // Clears the manager from within the end of the group, so neither the end of b2 nor "/B " is
    // noted.
    Step("b1").ParallelWhen("P").OnComplete([this] { flows.Clear(); });
    Step("b2").ParallelWhen("P");
    flows.End();
    Tick(2);
    Go();
    Go();
    EXPECT_EQ(Notes(), "b1 b2 ");
}

TEST_F(FlowManagerTest, RefusesAWrongDescription)
{
    // Refused are a step outside a sequence, a Begin inside an open one, an End without steps and
    // a step in two kinds of group.
    EXPECT_THROW(flows.Charge("a1"), GameError);
    Begin("A");
    EXPECT_THROW(Begin("B"), GameError);
    EXPECT_THROW(flows.End(), GameError);
    EXPECT_THROW(Step("a1").SwitchWhen("S").ParallelWhen("P"), GameError);
}

} // namespace fernhill::tests
