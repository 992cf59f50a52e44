/*
 * Pins down when the hooks of a component run and what happens when they interfere with the tree.
 * Each Witness appends its node's name and the hook to one shared string, and Seen takes that
 * string away, so each check covers only what happened since the last one. Hooks for creating,
 * enabling, disabling and destroying run inside the call that causes them, those for starting and
 * updating in Step. The largest test lets one witness do something drastic in a chosen hook and
 * then checks the state of all the others.
 */
#include "engine/scene/SceneTest.h"

#include "engine/base/errors/Log.h"
#include "engine/base/values/Text.h"

namespace fernhill::engine {
namespace {

// Writes down what happens to it, and does something of the test's choice in one of its hooks.
class Witness final : public Component {
public:
    Witness() : Component(Updates | LateUpdates) {}

    static inline std::string seen;
    std::function<void(Witness&, const std::string& hook)> act;

private:
    COMPONENT(Witness, Component)

    void Note(const std::string& hook)
    {
        // Written before the deed, so a hook that throws or destroys its node is still noted.
        seen += GetNode().Name() + "." + hook + " ";
        // Calls a copy, because the deed may clear act or destroy this witness while the function
        // is still running.
        if (const auto doing = act)
            doing(*this, hook);
    }
    void OnCreate() override { Note("create"); }
    void OnEnable() override { Note("enable"); }
    void OnStart() override { Note("start"); }
    void OnUpdate() override { Note("update"); }
    void OnLateUpdate() override { Note("late"); }
    void OnDisable() override { Note("disable"); }
    void OnDestroy() override { Note("destroy"); }
    void OnPause(bool paused) override { Note(paused ? "pause" : "resume"); }
    void OnQuit() override { Note("quit"); }
};

class LifeTest : public SceneTest {
protected:
    LifeTest() { Witness::seen.clear(); }
    // Sinks of the tests refer to their local variables and must not outlive them.
    ~LifeTest() override { Log::SetSink(nullptr); }

    std::string Seen() { return std::exchange(Witness::seen, {}); }
};

TEST_F(LifeTest, HooksComeInTheirOrderAndInsideTheCallThatCausesThem)
{
    Node& a = world.AddRoot("a");
    a.SetActive(false);
    Node& b = a.AddChild("b");
    auto& onA = a.Add<Witness>();
    b.Add<Witness>();
    Step();
    EXPECT_EQ(Seen(), "");

    // The first time on, all are created before any is enabled, parents before children. Starting
    // waits for the next step and happens once; switching off and on later brings neither create
    // nor start again.
    a.SetActive(true);
    EXPECT_EQ(Seen(), "a.create b.create a.enable b.enable ");
    Step();
    EXPECT_EQ(Seen(), "a.start b.start a.update b.update a.late b.late ");
    onA.SetEnabled(false);
    EXPECT_EQ(Seen(), "a.disable ");
    Step();
    EXPECT_EQ(Seen(), "b.update b.late ");
    onA.SetEnabled(true);
    a.SetActive(false);
    EXPECT_EQ(Seen(), "a.enable a.disable b.disable ");
    // Switched off below a parent that is off already, so nothing is told. The parent then comes
    // back alone.
    b.SetActive(false);
    a.SetActive(true);
    EXPECT_EQ(Seen(), "a.enable ");
    Step();
    EXPECT_EQ(Seen(), "a.update a.late ");
    b.SetParent(nullptr);
    b.SetActive(true);
    EXPECT_EQ(Seen(), "b.enable ");
    world.PauseAll(true);
    world.QuitAll();
    EXPECT_EQ(Seen(), "a.pause b.pause a.quit b.quit ");
    b.SetParent(a);
    // All are disabled first, and only then destroyed, the parent first in both rounds.
    a.Destroy();
    EXPECT_EQ(Seen(), "a.disable b.disable a.destroy b.destroy ");
    Step();
    EXPECT_EQ(Seen(), "");
}

TEST_F(LifeTest, OneThatWasNeverOnEndsInSilence)
{
    // The node is never active, so the witness is never created and must not hear of its end
    // either.
    Node& node = world.AddRoot("a");
    node.SetActive(false);
    node.Add<Witness>();
    node.Destroy();
    EXPECT_EQ(Seen(), "");
}

TEST_F(LifeTest, HandlesAreEmptyAtOnceAndTheTreeIsWalkedOnSafely)
{
    Node& parent = world.AddRoot("parent");
    std::vector<Ref<Node>> children;
    for (int i = 0; i < 20; ++i)
        children.push_back(parent.AddChild(std::to_string(i)));

    int visited = 0;
    // The loop sees the 20 children it began with, not the new ones, though each turn destroys one
    // and adds one. The count of 20 afterwards is that of the new ones.
    for (Node* child : parent.Children()) {
        ++visited;
        child->Destroy();
        parent.AddChild("new");
    }
    EXPECT_EQ(visited, 20);
    EXPECT_EQ(parent.ChildCount(), 20u);
    for (const Ref<Node>& child : children)
        EXPECT_FALSE(child);
    EXPECT_THROW((void)children[0]->Name(), GameError);
}

// Whatever a hook does to the tree around it, all others are treated as their nodes then stand:
// nothing runs on what is off or gone, nothing that is on sleeps, and nobody is told twice.
TEST_F(LifeTest, AnyHookMaySwitchMoveAndDestroyAnything)
{
    // Each deed is done by the witness on "b", which has "a" before it, "c" after it and "b1"
    // below it. Names are looked up when the deed runs, as "c" may no longer be found then.
    const std::pair<const char*, std::function<void(Node & top, Witness & self)>> deeds[] = {
        {"destroy itself", [](Node&, Witness& w) { w.Destroy(); }},
        {"destroy its node", [](Node&, Witness& w) { w.GetNode().Destroy(); }},
        {"destroy everything", [](Node& top, Witness&) { top.Destroy(); }},
        {"destroy a sibling",
         [](Node& top, Witness&) {
             if (auto n = top.FindDeep("c"))
                 n->Destroy();
         }},
        {"switch everything off", [](Node& top, Witness&) { top.SetActive(false); }},
        {"switch everything off and on",
         [](Node& top, Witness&) {
             top.SetActive(false);
             top.SetActive(true);
         }},
        {"switch itself off", [](Node&, Witness& w) { w.SetEnabled(false); }},
        {"switch the next one off",
         [](Node& top, Witness&) {
             if (auto n = top.FindDeep("c"))
                 n->SetActive(false);
         }},
        {"leave its parent", [](Node&, Witness& w) { w.GetNode().SetParent(nullptr); }},
        {"take the next one along",
         [](Node& top, Witness& w) {
             if (auto n = top.FindDeep("c"))
                 n->SetParent(w.GetNode());
         }},
        {"get a child and go off",
         [](Node&, Witness& w) {
             w.GetNode().AddChild("d").Add<Witness>();
             w.GetNode().SetActive(false);
         }},
        {"bring a copy",
         [](Node& top, Witness& w) {
             w.act = nullptr;
             w.GetNode().Copy(top);
         }},
    };
    // An error in a hook is logged rather than passed on to the caller, so any message makes the
    // test fail.
    Log::SetSink([](LogLevel, std::string_view, std::string_view text) { ADD_FAILURE() << text; });

    for (const char* hook : {"create", "enable", "start", "update", "late", "disable", "destroy"}) {
        for (const auto& [name, deed] : deeds) {
            if (hook == std::string("destroy") && name == std::string("take the next one along"))
                continue; // refused: nothing can be put below what is being destroyed
            SCOPED_TRACE(std::string("in ") + hook + ": " + name);
            Node& top = world.AddRoot("top");
            // The deed may destroy top; the handle is then empty, and the plain reference must not
            // be used any more.
            const Ref<Node> topRef = top;
            // Off while the tree is built, so no hook runs before the deed is in place and all
            // begin together.
            top.SetActive(false);
            for (const char* child : {"a", "b", "c"})
                top.AddChild(child).Add<Witness>();
            top.FindDeep("b")->AddChild("b1").Add<Witness>();
            bool done = false;
            top.FindDeep("b")->Get<Witness>()->act = [&](Witness& witness, const std::string& now) {
                // Marked as done before the deed starts, so hooks that the deed itself sets off do
                // not repeat it.
                if (now == hook && !std::exchange(done, true))
                    deed(top, witness);
            };

            // On, off and on again brings each hook but destroy, which comes with closing the
            // scene. That also ends nodes which have left top, so afterwards each enable must have
            // its disable.
            top.SetActive(true);
            Step(2);
            if (topRef)
                top.SetActive(false);
            Step();
            if (topRef)
                top.SetActive(true);
            for (const Ref<Witness>& witness : world.FindComponents<Witness>(Inactive::Include))
                EXPECT_EQ(witness->IsActiveAndEnabled(), witness->IsEnabled() && witness->GetNode().IsActiveInTree());
            world.CloseScene("Main");
            Step();
            EXPECT_TRUE(done);

            std::map<std::string, int> enabled; // how often it was told to go on, less how often to go off
            for (const std::string& event : Split(Seen(), ' ')) {
                // Adds 1 for an enable, takes 1 off for a disable and leaves the sum alone for all
                // others.
                enabled[event.substr(0, event.find('.'))] += event.ends_with(".enable") - event.ends_with(".disable");
            }
            for (const auto& [who, left] : enabled)
                EXPECT_EQ(left, 0) << who;
        }
    }
}

TEST_F(LifeTest, RoutinesAndTasksEndWithTheirComponent)
{
    struct Count {
        static Routine Steps(int& count)
        {
            for (;; co_await NextStep())
                ++count;
        }
        static Task<> Frames(int& count)
        {
            for (;; co_await NextFrame())
                ++count;
        }
    };
    Log::SetSink([](LogLevel, std::string_view, std::string_view) {});
    Node& parent = world.AddRoot("parent");
    Node& node = parent.AddChild("node");
    auto& witness = node.Add<Witness>();
    int steps = 0, frames = 0;
    const RoutineHandle routine = witness.StartRoutine(Count::Steps(steps));
    witness.Start(Count::Frames(frames));
    Step(3);
    // Both run at once up to their first wait, which counts 1, and then once in each of the 3
    // steps.
    EXPECT_EQ(steps, 4);
    EXPECT_EQ(frames, 4);

    // Switching off the component alone stops neither. Switching off its node's parent ends the
    // routine for good and refuses a new one, while the task goes on to 6. Destroying the node
    // ends both.
    witness.SetEnabled(false);
    Step();
    EXPECT_EQ(steps, 5);
    parent.SetActive(false);
    EXPECT_FALSE(routine.IsRunning());
    EXPECT_FALSE(witness.StartRoutine(Count::Steps(steps)).IsRunning());
    Step();
    EXPECT_EQ(steps, 5);
    EXPECT_EQ(frames, 6);
    parent.SetActive(true);
    // Counts to 6 at once, before the node is destroyed; the two steps after that add nothing.
    witness.StartRoutine(Count::Steps(steps));
    node.Destroy();
    Step(2);
    EXPECT_EQ(steps, 6);
    EXPECT_EQ(frames, 6);
}

TEST_F(LifeTest, AnErrorEndsOnlyItsHook)
{
    std::string log;
    Log::SetSink([&](LogLevel, std::string_view tag, std::string_view text) {
        log += std::string(tag) + ": " + std::string(text);
    });
    Node& node = world.AddRoot("a");
    auto& broken = node.Add<Witness>();
    node.Add<Witness>();
    // Set after create and enable have run. The throw costs the first witness only the rest of its
    // update: the second still gets its own, and both get their late one. The log carries the
    // node's name as its tag.
    broken.act = [](Witness&, const std::string& hook) {
        if (hook == "update")
            throw GameError("oh");
    };
    Step();
    EXPECT_EQ(Seen(), "a.create a.enable a.create a.enable a.start a.start a.update a.update a.late a.late ");
    EXPECT_EQ(log, "a: oh");
}

} // namespace
} // namespace fernhill::engine
