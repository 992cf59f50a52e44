/*
 * Runs every way of playing an animation through every fate that can strike it and expects exactly
 * one completion each time. AllAnimations wraps the ways into a common pair of play and stop, and
 * the test combines them with the names of the animations, the fates and the moments at which a
 * fate strikes. The names include missing, empty, motionless and endless ones. Each round builds
 * its own nodes and destroys them again, so that no round sees what another has left.
 */
#include "ui/animation/FlightTest.h"

namespace fernhill {
namespace {

// One way to play something on a node and to hear when it is over. What the rooms bring joins AllAnimations.
struct Animation {
    std::string name;
    std::function<void(Node&, const std::string& what, Callback<>)> play; // a Completion would run once by itself
    // Ends this one animation by its own means; those without such a call fall back on stopping
    // everything, or do nothing.
    std::function<void(Node&)> stop;
};

// Turns an awaited end into a callback. Both arguments are taken by value because they have to
// outlive the call while the coroutine is suspended.
Task<> Await(Task<bool> over, Callback<> done)
{
    co_await std::move(over);
    done();
}

std::vector<Animation> AllAnimations()
{
    const auto stopAgile = [](Node& node) { node.Get<UIAgileObject>()->Stop(); };
    return {
        {"agile",
         [](Node& node, const std::string& what, Callback<> done) {
             node.Add<UIAgileObject>().OnAllComplete(std::move(done)).Play(what);
         },
         stopAgile},
        {"awaited agile",
         [](Node& node, const std::string& what, Callback<> done) {
             UIAgileObject& object = node.Add<UIAgileObject>();
             // The waiting has to begin before Play, since a missing or endless animation may be
             // over before Play returns.
             Await(object.WaitComplete(), std::move(done)).Forget("test");
             object.Play(what);
         },
         stopAgile},
        {"window",
         [](Node& node, const std::string& what, Callback<> done) {
             const Value tree = Value::Parse(
                 R"({"name": "Window", "components": [{"type": "UIWindowAnimation", "id": ")" + what + R"("}],
                 "children": [{"name": "Sub", "components": [{"type": "UIAgileObject", "id": "Sub"}]}]})");
             const auto window = NodeTemplate::Build(tree, node).Get<UIWindowAnimation>();
             // The parts are bound before Play. The window stands below the node, so switching off
             // or destroying the node reaches it too, and stop looks for it among the children.
             window->BindWindow();
             window->OnWindowPlayOver.Add(done);
             window->Play(UIWindowAnimationType::Show);
         },
         [](Node& node) { node.GetInChildren<UIWindowAnimation>()->Stop(); }},
        {"clip",
         [](Node& node, const std::string& what, Callback<> done) {
             ClipPlayer& player = node.Add<ClipPlayer>();
             // The only clip is called "Steps". With the other names the player is asked for a
             // clip it does not have, and the end must come nonetheless.
             player.Add(std::make_shared<Clip>(Clip{"Steps", 0.3f, false, {{"", "x", {{0, 0}, {0.3f, 10}}}}}));
             AnimationExtensions::CustomPlay(player, what).OnComplete(std::move(done)).Start();
         },
         [](Node& node) { node.Get<ClipPlayer>()->Stop(); }},
        {"flight",
         [](Node& node, const std::string& what, Callback<> done) {
             AgileManager::Mode1(what)
                 ->Image("Icon_Star")
                 .Depth(node, 5)
                 .MoveFromTo({}, {100, 0})
                 .OnAllComplete(std::move(done))
                 .Play();
         },
         [](Node&) { UIAgileObject::StopAll(); }},
        {"target",
         [](Node& node, const std::string& what, Callback<> done) {
             // The short delay lets a fate that strikes before the first frame meet a motion that
             // is still waiting.
             AgileManager::Mode2(what, node)->Delay(0.05f).OnAllComplete(std::move(done)).Play();
         },
         [](Node&) { UIAgileObject::StopAll(); }},
        {"copy of the target",
         [](Node& node, const std::string& what, Callback<> done) {
             // Nothing calls Play here: WaitComplete sets the copy off by itself.
             Await(AgileManager::Mode3(what, node)->WaitComplete(), std::move(done)).Forget("test");
         },
         [](Node&) { UIAgileObject::StopAll(); }},
        {"group",
         [](Node& node, const std::string& what, Callback<> done) {
             const auto tell = [done](const auto&) { done(); };
             // Two targets and still one call, because a group tells only of its first end.
             AgileManager::Mode2s(what, {node, node.AddChild("Other")})->OnComplete(tell).Play();
         },
         [](Node&) { UIAgileObject::StopAll(); }},
        {"effect",
         [](Node& node, const std::string& what, Callback<> done) {
             // "Steps" stands for an effect that ends by itself after 0.3 s. The other names
             // belong to no effect in the bundle, which must not keep the caller waiting either.
             const auto effect = EffectManager::CreateEffect<ParticleEffect>(what == "Steps" ? "Sparks" : what);
             effect->SetTarget(node).OnComplete(std::move(done)).Play();
         },
         [](Node&) {}},
    };
}

// Locks, flows and rewards hang on these: one that never comes freezes the game for good, one that comes twice pays
// twice.
TEST_F(FlightTest, EveryAnimationCompletesOnceInEveryFate)
{
    Add(tables.pos, R"({"id": "First", "duration": 0.2, "to": [10, 0]})");
    Add(tables.scale, R"({"id": "Second", "duration": 0.1, "dely": 0.1, "scaleType": 5, "to": [2, 2, 1]})");
    Add(tables.pos, R"({"id": "Round", "duration": 0.2, "type": 1, "to": [10, 0]})");
    Add(tables.pos, R"({"id": "Still", "duration": 0.2})");
    AddAgile("Steps", {"First", "Second"});
    AddAgile("Endless", {"Round"});
    AddAgile("Endless in the end", {"First", "Round"});
    AddAgile("Without steps", {});
    AddAgile("Without movement", {"Still"});
    // Each animation also becomes a window animation under its own name, so the same names serve
    // both. The part "Nobody" is not in the window, and its absence must not hold up the end.
    for (const Agile& agile : tables.agiles)
        tables.windows.push_back(
            {agile.Name, "", agile.Name, "", "", "", {{"Sub", agile.Name}, {"Nobody", agile.Name}}});
    // Collected now, because PrepareFlights moves the tables away.
    std::vector<std::string> all{"Missing"};
    for (const Agile& agile : tables.agiles)
        all.push_back(agile.Name);
    PrepareFlights();

    // Left alone, an endless animation has to complete as well: its end is told although the loop
    // goes on.
    const std::vector<std::pair<std::string, std::function<void(const Animation&, Node&)>>> fates{
        {"ends", [](const Animation&, Node&) {}},
        {"stopped", [](const Animation& animation, Node& node) { animation.stop(node); }},
        {"everything stopped", [](const Animation&, Node&) { UIAgileObject::StopAll(); }},
        {"tweens cut short", [](const Animation&, Node& node) { node.GetWorld().Motion().KillAll(); }},
        {"switched off", [](const Animation&, Node& node) { node.SetActive(false); }},
        {"hidden by its parent", [](const Animation&, Node& node) { node.Parent()->SetActive(false); }},
        {"destroyed", [](const Animation&, Node& node) { node.Destroy(); }},
    };
    // Nine ways with eight names, seven fates and three moments make 1512 rounds. The names are
    // "Missing", the five added above, and "Fly" and "Grow" from the fixture.
    for (const Animation& animation : AllAnimations()) {
        for (const std::string& what : all) {
            for (const auto& [fate, bring] : fates) {
                // Strikes before the first frame, in the middle of "First", and after "First" is
                // over while "Steps" is still at its second step.
                for (const int framesBefore : {0, 1, 3}) {
                    SCOPED_TRACE(animation.name + " '" + what + "', " + fate + " after " +
                                 std::to_string(framesBefore));
                    Node& parent = world.AddRoot("Parent");
                    Node& node = parent.AddChild("Target");
                    int completions = 0;
                    animation.play(node, what, [&] { ++completions; });
                    Run(framesBefore);
                    bring(animation, node);
                    // Goes on well past the longest animation, so that a second completion coming
                    // late is counted too.
                    Run(10);
                    EXPECT_EQ(completions, 1);
                    // A loop that still turns is not counted any more once its end has been told.
                    EXPECT_EQ(UIAgileObject::GetPlayingAgileCount(), 0);
                    parent.Destroy();
                    Step();
                }
            }
        }
    }
}

} // namespace
} // namespace fernhill
