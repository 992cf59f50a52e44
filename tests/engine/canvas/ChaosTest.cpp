/*
 * Changes a scene tree at random from inside its own hooks and callbacks, and checks that the
 * engine's bookkeeping still holds. Strike now and then calls Do on the current Chaos, which
 * applies one function from Deeds to two random nodes; many deeds attach further Strikes to the
 * engine, so the changes feed each other. Deeds and touches draw from one generator that is seeded
 * per run, so a failing seed can be run again. After each run the completions told must match
 * those handed out.
 */
#include "engine/canvas/CanvasTest.h"

#include "engine/base/errors/Log.h"
#include "engine/base/values/Random.h"
#include "engine/canvas/Controls.h"
#include "engine/canvas/Layout.h"
#include "engine/canvas/Scrolling.h"
#include "engine/scene/ClipPlayer.h"
#include "engine/scene/Particles.h"

namespace fernhill::engine {
namespace {

// Does anything to anybody, at any moment: in hooks, callbacks, scripts and completions, also while another such deed
// is going on. What the engine promises must hold all the same. A new kind of component gets its line below.
class Chaos {
public:
    // Hooks and plain function pointers have no Chaos at hand, so Strike finds it through
    // s_current. Only one may therefore live at a time, and once it is gone Strike does nothing.
    explicit Chaos(Node& stage) : m_stage(stage) { s_current = this; }
    ~Chaos() { s_current = nullptr; }

    static void Strike() // most often not
    {
        // A deed can set off hooks that strike again, so the depth limit keeps them from nesting
        // without end. Below it the chance is one in twelve, as Range excludes its upper bound.
        if (s_current && s_current->m_depth < 4 && s_current->random.Range(0, 12) == 0)
            s_current->Do();
    }

    void Do()
    {
        // A Ref turns empty when its node is destroyed, also by a deed further out, so the list is
        // swept before each pick.
        std::erase_if(m_nodes, [](const Ref<Node>& node) { return !node; });
        if (m_nodes.empty())
            m_nodes.push_back(m_stage->AddChild("Start"));
        const auto any = [this] { return m_nodes[size_t(random.Range(0, int(m_nodes.size())))]; };
        // Copies, because a nested deed may change m_nodes while this one runs. Both may be the
        // same node.
        const Ref<Node> node = any(), other = any();
        ++m_depth;
        Deeds()[size_t(random.Range(0, int(Deeds().size())))](*this, *node, *other);
        --m_depth;
    }

    Random random;
    int started = 0, completed = 0; // of what tells its end

private:
    using Deed = void (*)(Chaos& chaos, Node& node, Node& other);
    static const std::vector<Deed>& Deeds();

    // Counts a completion as started when it is handed out and as completed when it is told, so
    // one that is lost or told twice shows up as a difference at the end. It holds this, so it
    // must be told while the Chaos lives.
    Completion Done()
    {
        ++started;
        return [this] { ++completed, Strike(); };
    }
    // Nests routines by awaiting itself with half the step number, which shrinks to 0 and so ends:
    // Act(4) awaits Act(0), Act(0), Act(1) and Act(1).
    static Routine Act(int steps)
    {
        for (int i = 0; i < steps; ++i) {
            co_await Seconds(0.01 * i);
            Strike();
            co_await Act(i / 2);
        }
    }
    // The same nesting for tasks, by frames instead of time: Work(4) awaits NextFrame six times,
    // four times itself and once in each of its two Work(1).
    static Task<> Work(int steps)
    {
        for (int i = 0; i < steps; ++i) {
            co_await NextFrame();
            Strike();
            co_await Work(i / 2);
        }
    }
    // The node is called Imp but has just an Image until a deed adds that component. At 500 by 900
    // units it is large enough for random touches to hit it often.
    void Grow(Node& parent, Vec2 place)
    {
        Image& image = parent.AddChild("Imp").Add<Image>();
        image.Rect().SetSizeDelta({500, 900});
        image.Rect().SetAnchoredPosition(place);
        Keep(image.GetNode());
    }
    // Limits the tree, which copying would otherwise multiply. Beyond 60 entries the node is
    // destroyed at once, so a caller must not use it afterwards.
    void Keep(Node& node)
    {
        if (m_nodes.size() < 60)
            m_nodes.push_back(node);
        else
            node.Destroy();
    }

    static inline Chaos* s_current = nullptr;
    Ref<Node> m_stage;
    std::vector<Ref<Node>> m_nodes;
    // How many deeds are running inside one another.
    int m_depth = 0;
};

// Strikes from its hooks, so that deeds break into every stage of a component's life and of a
// touch, even deeds that destroy this component or its node.
class Imp final : public Component, public TouchTarget {
public:
    Imp() : Component(Updates | LateUpdates) {}

private:
    COMPONENT(Imp, Component)
    void OnCreate() override { Chaos::Strike(); }
    void OnEnable() override { Chaos::Strike(); }
    void OnStart() override { Chaos::Strike(); }
    void OnUpdate() override { Chaos::Strike(); }
    void OnLateUpdate() override { Chaos::Strike(); }
    void OnDisable() override { Chaos::Strike(); }
    void OnDestroy() override { Chaos::Strike(); }
    bool OnPress(const Finger&) override { return Chaos::Strike(), true; }
    void OnRelease(const Finger&) override { Chaos::Strike(); }
    void OnClick(const Finger&) override { Chaos::Strike(); }
    bool OnBeginDrag(const Finger&) override { return Chaos::Strike(), true; }
    void OnDrag(const Finger&) override { Chaos::Strike(); }
};

// Each entry is equally likely, so one that is listed twice comes up twice as often. The lambdas
// capture nothing, since a Deed is a plain function pointer; what they need comes through the
// arguments.
const std::vector<Chaos::Deed>& Chaos::Deeds()
{
    static const std::vector<Deed> deeds{
        // --- The tree
        [](Chaos&, Node& node, Node&) { node.Destroy(); },
        [](Chaos&, Node& node, Node&) { node.SetActive(!node.IsActive()); },
        [](Chaos&, Node& node, Node&) { node.SetActive(!node.IsActive()); },
        [](Chaos& c, Node& node, Node&) { node.SetSiblingIndex(c.random.Range(0, 5)); },
        [](Chaos&, Node& node, Node& other) {
            // Moving a node below its own descendant would close a circle.
            if (!other.IsChildOf(node))
                node.SetParent(other);
        },
        [](Chaos& c, Node& node, Node& other) { c.Keep(node.Copy(other)); },
        [](Chaos& c, Node&, Node&) {
            c.Keep(World::Current().OpenScene("Other").AddRoot("Root").Add<Imp>().GetNode());
        },
        [](Chaos&, Node&, Node&) { World::Current().CloseScene("Other"); },
        [](Chaos& c, Node& node, Node&) { c.Grow(node, {-200, 300}); },
        [](Chaos& c, Node& node, Node&) { c.Grow(node, {100, -100}); },
        // --- Components
        [](Chaos&, Node& node, Node&) { node.GetOrAdd<Imp>().SetEnabled(true); },
        [](Chaos&, Node& node, Node&) { node.GetOrAdd<Imp>().SetEnabled(true); },
        [](Chaos&, Node& node, Node&) { node.GetOrAdd<Imp>().SetEnabled(false); },
        [](Chaos&, Node& node, Node&) {
            if (const auto imp = node.Get<Imp>())
                imp->Destroy();
        },
        [](Chaos&, Node& node, Node&) { node.GetOrAdd<Imp>().StartRoutine(Act(4)); },
        [](Chaos&, Node& node, Node&) { node.GetOrAdd<Imp>().Start(Work(4)); },
        // --- Movement
        [](Chaos& c, Node& node, Node&) {
            Tween::MoveLocalX(node, 5, 0.05f).OnStart(&Strike).OnUpdate(&Strike).OnComplete(c.Done());
        },
        [](Chaos& c, Node& node, Node& other) {
            Sequence sequence(node);
            sequence.Append(Tween::Scale(other, {1, 1}, 0.03f).OnComplete(c.Done())).AppendCallback(&Strike);
            // Play is left out half the time, yet the Scale tween's completion is already counted
            // as started and must be told either way.
            if (c.random.Range(0, 2))
                sequence.Play().OnComplete(c.Done());
        },
        [](Chaos& c, Node& node, Node&) { Tween::KillAll(node, c.random.Range(0, 2)); },
        [](Chaos& c, Node& node, Node&) {
            // The clip switches its own node off at 0.02 and on again at 0.04, in the middle of
            // playing.
            const Clip clip{"Wave", 0.05f, false, {{"", "active", {{0, 1}, {0.02f, 0}, {0.04f, 1}}}}, {{0.03f, "now"}}};
            node.GetOrAdd<ClipPlayer>().Add(std::make_shared<Clip>(clip));
            node.Get<ClipPlayer>()->Play("Wave", c.Done());
        },
        [](Chaos& c, Node& node, Node&) {
            const ParticlePlan plan{.name = "Puff", .duration = 0.05f, .rate = 50, .life = {0.05f, 0.05f}};
            node.GetOrAdd<Particles>().SetPlan(std::make_shared<ParticlePlan>(plan));
            node.Get<Particles>()->WhenOver(c.Done());
        },
        // --- The interface
        [](Chaos&, Node& node, Node&) {
            if (!node.Get<LayoutGroup>())
                node.Add<LineLayout>();
        },
        [](Chaos&, Node& node, Node&) { node.GetOrAdd<SizeFitter>(); },
        [](Chaos&, Node& node, Node&) { LayoutGroup::RebuildNow(node); },
        [](Chaos& c, Node& node, Node&) { node.GetOrAdd<Canvas>().SetOrder(c.random.Range(-1, 2)); },
        [](Chaos& c, Node& node, Node&) { node.GetOrAdd<CanvasGroup>().SetInteractable(c.random.Range(0, 4)); },
        [](Chaos&, Node& node, Node&) {
            // Asking for the base class also finds a TextField, so this deed and the next never
            // put two controls on one node.
            if (!node.Get<Control>())
                node.Add<Button>().OnClick(&Strike);
        },
        [](Chaos&, Node& node, Node&) {
            if (!node.Get<Control>())
                node.Add<TextField>().OnChange.Add([](const std::string&) { Strike(); });
        },
        [](Chaos&, Node& node, Node& other) {
            if (!node.Get<ScrollView>() && other.IsChildOf(node))
                node.Add<ScrollView>().SetContent(other);
        },
        [](Chaos& c, Node& node, Node& other) {
            if (node.Get<ScrollView>() || &other == &node || !other.IsChildOf(node) || other.ChildCount() == 0)
                return;
            auto& list = node.Add<RecyclingList>();
            list.SetContent(other);
            list.SetCount(c.random.Range(0, 30), [](int, Node&) { Strike(); });
        },
    };
    return deeds;
}

TEST_F(CanvasTest, HoldsWhateverItsPartsDoToEachOther)
{
    Log::SetSink([](LogLevel, std::string_view, std::string_view) {}); // many deeds are errors, and may be
    for (uint64_t seed = 1; seed <= 100; ++seed) {
        SCOPED_TRACE(seed);
        Node& stage = AddImage(Root(), "Stage", {0, 0, 1000, 2000});
        Chaos chaos(stage);
        chaos.random.Seed(seed);
        for (int i = 0; i < 200; ++i) {
            chaos.Do();
            const Vec2 place{chaos.random.Range(0.0f, 1000.0f), chaos.random.Range(0.0f, 2000.0f)};
            // Phases come in no sensible order: a finger may move or lift without having begun.
            input.PushFinger(chaos.random.Range(0, 2), Phase(chaos.random.Range(0, 5)), place);
            input.PushText("x");
            Step();
        }
        // Inactive components are included, so that the false side of the rule is checked as well.
        for (const Ref<Component>& component : world.FindComponents<Component>(Inactive::Include))
            EXPECT_EQ(component->IsActiveAndEnabled(), component->IsEnabled() && component->GetNode().IsActiveInTree());
        // Hooks that run during destruction may strike and add new children, so one pass may not
        // be enough.
        while (!stage.Children().empty())
            stage.DestroyChildren();
        world.CloseScene("Other");
        // 20 frames of 0.02 make 0.4 seconds, enough for the tweens, clips and puffs of about 0.05
        // to run out before the count.
        Step(20);
        stage.Destroy();
        EXPECT_EQ(chaos.completed, chaos.started);
    }
    // The sink outlives the test, so the silent one is taken off again.
    Log::SetSink(nullptr);
}

} // namespace
} // namespace fernhill::engine
