/*
 * Runs small story scripts, written as JSON, through the template and world code and checks their
 * order, timing and errors. Create builds an inactive template, copies it and switches the copy
 * on; the script's first state is entered only at the next Step. The test actions leave marks in
 * s_trace, and a holding Note leaves its finish callback in s_finishers, so a test decides when a
 * state is done. Logged texts gather in errors. The trace and the callbacks are static and outlive
 * a test, so the constructor empties them.
 */
#include "game/story/runtime/Script.h"
#include "engine/scene/SceneTest.h"
#include "engine/scene/Template.h"
#include "game/story/runtime/StandardActions.h"

namespace fernhill {
namespace {

std::string s_trace;
// One entry is added each time a holding Note is entered, so the index counts entries: re-entering
// the same state gives a new callback and leaves the old one in place.
std::vector<Callback<>> s_finishers;

// Writes its text into the trace. With `holds` it waits for one of s_finishers.
class Note final : public ScriptAction {
    Var<std::string> text;
    bool holds = false, throws = false;
    DESCRIBED(Note, void, text, holds, throws)

    void OnEnter() override
    {
        s_trace += text.Get();
        // The throw comes before Finish, so a broken Note never reports its own end. If its state
        // is left by 'finished' all the same, the script has done that.
        if (throws)
            throw GameError("broken");
        if (holds)
            s_finishers.emplace_back(*this, [this] { Finish(); });
        else
            Finish();
    }
    void OnUpdate(float) override { s_trace += "."; }
};

class EndItself final : public ScriptAction {
    void OnEnter() override
    {
        GetOwner().Destroy();
        // The second call checks that destroying a node that is already going does no harm, and
        // the mark after it that the running action still gets to its end.
        GetOwner().Destroy();
        s_trace += "end";
    }
};

class ScriptTest : public engine::SceneTest {
protected:
    ScriptTest()
    {
        InstallScripts();
        RegisterAction<Note>("Note");
        RegisterAction<EndItself>("EndItself");
        s_trace.clear();
        s_finishers.clear();
        Log::SetSink([this](LogLevel, std::string_view, std::string_view text) { errors.emplace_back(text); });
    }
    // The sink holds this fixture and writes into errors, so it has to go before the members do.
    ~ScriptTest() override { Log::SetSink(nullptr); }

    // A copy of the template, as the game makes them. Single quotes stand for double ones.
    Ref<Script> Create(const std::string& states, const std::string& variables = "{}")
    {
        const std::string tree = "{'name': 'Story', 'active': false, 'components': [{'type': 'Script', 'plan': "
                                 "{'variables': " +
                                 variables + ", 'states': [" + states + "]}}]}";
        // The replacement reaches every single quote, those inside texts too, so a state given to
        // Create can't contain an apostrophe.
        Node& copy = NodeTemplate::Build(Value::Parse(Replace(tree, "'", "\"")), world).Copy();
        copy.SetActive(true);
        return copy.Get<Script>();
    }

    std::vector<std::string> errors;
};

TEST_F(ScriptTest, StartsAtItsFirstStepAndRunsFinishedStatesInOneFrame)
{
    const Ref<Script> script = Create(R"(
        {'name': 'A', 'actions': [{'action': 'Note', 'text': '$word'}, {'action': 'Note', 'text': 'a'}],
         'on': {'finished': 'B'}},
        {'name': 'B', 'actions': [{'action': 'Note', 'text': 'b', 'holds': true}], 'on': {'finished': 'C'}},
        {'name': 'C', 'actions': [{'action': 'Note', 'text': 'c'}]})",
                                      "{'word': 'old'}");
    // The variable changes after the template was read and before the first step. The trace begins
    // with "new", so '$word' is looked up when the action is entered.
    script->Variables().Set("word", std::string("new"));
    EXPECT_EQ(s_trace, "");
    Step();
    EXPECT_EQ(s_trace, "newab");
    Step();
    // Finishing between steps changes no state at once: the trace stays "newab." until the next
    // step enters C. C's Note ends on entry, so the second step adds no dot.
    s_finishers[0]();
    EXPECT_EQ(s_trace, "newab.");
    Step(2);
    EXPECT_EQ(s_trace, "newab.c");
}

TEST_F(ScriptTest, AFinishBelongsToOneEntryAndTheFirstAcceptedEventWins)
{
    const Ref<Script> script = Create(R"(
        {'name': 'A', 'actions': [{'action': 'Note', 'holds': true}],
         'on': {'again': 'A', 'left': 'Left', 'finished': 'Done'}},
        {'name': 'Left'}, {'name': 'Done'})");
    Step();
    script->SendEvent("again");
    Step();
    // This callback belongs to the first entry of A, which 'again' has already replaced. Were it
    // accepted, the next step would lead to Done.
    s_finishers[0]();
    Step();
    EXPECT_EQ(script->StateName(), "A");

    // The current entry is finished now, but that doesn't yet choose the next state. 'unknown'
    // isn't listed under 'on', 'left' is taken, and 'again' comes too late.
    s_finishers[1]();
    for (const char* event : {"unknown", "left", "again"})
        script->SendEvent(event);
    EXPECT_EQ(script->StateName(), "A");
    Step();
    EXPECT_EQ(script->StateName(), "Left");
}

TEST_F(ScriptTest, MayDestroyItselfInsideAnAction)
{
    const Ref<Script> script = Create(R"(
        {'name': 'A', 'actions': [{'action': 'EndItself'}, {'action': 'Note', 'text': 'late'}]})");
    Step(2);
    EXPECT_FALSE(script);
    EXPECT_EQ(s_trace, "end");
    EXPECT_TRUE(errors.empty());
}

TEST_F(ScriptTest, WaitsOnlyWhileItRunsAndLeavingAStateStopsItsTween)
{
    const Ref<Script> script = Create(R"(
        {'name': 'Wait', 'actions': [{'action': 'Wait', 'time': 0.25}], 'on': {'finished': 'Move'}},
        {'name': 'Move', 'actions': [{'action': 'MoveTo', 'position': [100, 0], 'time': 1, 'ease': 'Linear'},
                                     {'action': 'Branch', 'value': '$count', 'equals': 2, 'isTrue': 'stop'}],
         'on': {'stop': 'Stopped'}},
        {'name': 'Stopped'})",
                                      "{'count': 2}");
    Step(2);
    script->SetEnabled(false);
    Step(10);
    script->SetEnabled(true);
    // The ten steps while disabled must not count towards the 0.25 seconds, or this step would
    // find the script beyond Wait.
    Step();
    EXPECT_EQ(script->StateName(), "Wait");
    Step(20);
    EXPECT_EQ(script->StateName(), "Stopped");
    // Branch sends 'stop' without waiting for MoveTo, which was started just before it. Had the
    // tween outlived its state, x would have moved towards 100 in these steps.
    EXPECT_EQ(script->GetNode().Position().x, 0);
}

TEST_F(ScriptTest, ErrorsAndEndlessChainsAreLoggedAndTheScriptGoesOn)
{
    Create(R"(
        {'name': 'A', 'actions': [{'action': 'Note', 'throws': true}], 'on': {'finished': 'Loop'}},
        {'name': 'Loop', 'actions': [{'action': 'Note', 'text': 'x'}], 'on': {'finished': 'Loop'}})");
    Step(2);
    // Loop enters itself without end, so a frame has to cut the chain. Two steps leave 400 marks,
    // and beside the thrown error there is room for one message about the chain in each step.
    EXPECT_EQ(s_trace.size(), 400u);
    ASSERT_EQ(errors.size(), 3u);
    EXPECT_EQ(errors[0], "Story, state A, Note: broken");
}

TEST_F(ScriptTest, MistakesAreToldWithTheirLineWhenTheTemplateIsRead)
{
    const std::pair<std::string, std::string> cases[] = {
        {"'action': 'Dance'", "there is no action 'Dance'"},
        {"'action': 'Wait', 'seconds': 1", "Wait has no field 'seconds'"},
        {"'action': 'Wait', 'time': 'long'", "Wait's 'time' can't be \"long\""},
        {"'action': 'Wait', 'time': '$storyStart'", "Wait's 'time' can't be \"$storyStart\""},
        {"'action': 'Wait', 'time': '$pause'", "there is no variable 'pause'"},
    };
    for (const auto& [action, error] : cases) {
        errors.clear();
        Create("{'name': 'A', 'actions': [{'at': '1.yaml:7: ', " + action + "}]}");
        // Comparing the whole list also proves that a mistake is told once, with the text of 'at'
        // in front.
        EXPECT_EQ(errors, std::vector{"1.yaml:7: " + error});
    }
}

} // namespace
} // namespace fernhill
