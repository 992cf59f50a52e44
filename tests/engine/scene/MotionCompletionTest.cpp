/*
 * Holds every kind of movement to one promise: its completion comes exactly once, however the
 * movement ends. A table of movements, each with a way to start it and a way to cut it short, is
 * crossed with a table of fates, and each pair runs on a fresh node, both before and after the
 * first frame. A completion may not come inside the call that starts the movement, and in the end
 * nothing may be left running in the world.
 */
#include "engine/scene/SceneTest.h"

#include "engine/base/errors/Log.h"
#include "engine/scene/Animator.h"
#include "engine/scene/Particles.h"
#include "engine/scene/RectTransform.h"

namespace fernhill::engine {
namespace {

// Three and a half frames of a tenth of a second: the end falls between two frames, and well
// within the ten the test waits for.
constexpr float Seconds = 0.35f;

// One kind of movement, and how it is cut short.
struct Movement {
    std::string name;
    std::function<void(Node&, Completion)> start;
    std::function<void(Node&, bool complete)> stop = [](Node& node, bool complete) { Tween::KillAll(node, complete); };
    bool isTween = true;
};

Movement Of(std::string name, std::function<Tween(Node&)> make)
{
    // The tween is made only when the movement is started, on the node given then, so one entry
    // serves all the fates in turn.
    return {std::move(name), [make](Node& node, Completion done) { make(node).OnComplete(std::move(done)); }};
}

std::shared_ptr<const Clip> WaveClip()
{
    return std::make_shared<Clip>(Clip{"Wave", Seconds, false, {{"", "x", {{0, 0}, {Seconds, 10}}}}});
}

std::vector<Movement> AllMovements()
{
    const auto get = [] { return 0.0f; };
    const auto set = [](float) {};
    std::vector<Movement> all{
        Of("move", [](Node& n) { return Tween::Move(n, {1, 2}, Seconds); }),
        Of("local", [](Node& n) { return Tween::MoveLocal(n, {1, 2}, Seconds); }),
        Of("delayed axis", [](Node& n) { return Tween::MoveLocalX(n, 3, 0.1f).SetDelay(0.2f); }),
        Of("path", [](Node& n) { return Tween::Path(n, {{1, 2}, {3, 4}}, Seconds); }),
        Of("scale", [](Node& n) { return Tween::Scale(n, {2, 2}, Seconds); }),
        Of("turn", [](Node& n) { return Tween::Rotate(n, {0, 0, 400}, Seconds); }),
        Of("shake", [](Node& n) { return Tween::ShakePosition(n, Seconds, {5, 5}); }),
        Of("punch", [](Node& n) { return Tween::PunchScale(n, {1, 1}, Seconds); }),
        Of("anchored", [](Node& n) { return Tween::AnchoredPosition(n, {1, 1}, Seconds); }),
        Of("size", [](Node& n) { return Tween::SizeDelta(n, {1, 1}, Seconds); }),
        Of("value", [=](Node& n) { return Tween::Value(n, get, set, 1, Seconds); }),
        Of("wait", [](Node& n) { return Tween::Wait(n, Seconds); }),
        Of("loops", [](Node& n) { return Tween::MoveLocalX(n, 3, 0.1f).SetLoops(3, Loop::YoYo); }),
        Of("no time", [](Node& n) { return Tween::MoveLocalX(n, 3, 0); }),
        Of("nothing to move", [](Node& n) { return Tween::Property(n, "nonsense", 3, 100); }),
        Of("sequence",
           [](Node& n) { return Sequence(n).Append(Tween::MoveLocalX(n, 1, 0.1f)).AppendInterval(0.2f).Play(); }),
        {"part of a sequence",
         [](Node& n, Completion done) {
             // The completion hangs on the inner tween, not on the sequence. With its interval of
             // 0.1 in front, an early fate strikes before that tween has begun, and its completion
             // is still owed.
             Sequence(n).AppendInterval(0.1f).Append(Tween::MoveLocalX(n, 1, 0.1f).OnComplete(std::move(done))).Play();
         }},
    };
    const auto clip = [](std::string name) {
        return [name](Node& node, Completion done) {
            node.GetOrAdd<ClipPlayer>().Add(WaveClip());
            node.Get<ClipPlayer>()->Play(name, std::move(done));
        };
    };
    // A clip has no way to be completed early, so the flag is ignored and both kinds of stop are
    // the same.
    const auto stopClip = [](Node& node, bool) { node.Get<ClipPlayer>()->Stop(); };
    all.push_back({"clip", clip("Wave"), stopClip, false});
    // No clip of this name is added, so there is nothing to play, yet whoever waits must still be
    // told.
    all.push_back({"missing clip", clip("Dance"), stopClip, false});

    const auto state = [](std::string clipName) {
        return [clipName](Node& node, Completion done) {
            auto& animator = node.Add<Animator>();
            animator.AddClip(WaveClip());
            animator.SetPlan(std::make_shared<AnimatorPlan>(
                AnimatorPlan{"Plan", {{"Base", "", {{"Wave", "", clipName}, {"Other"}}}}}));
            animator.WhenOver(std::move(done));
        };
    };
    const auto leave = [](Node& node, bool) { node.Get<Animator>()->Play("Other"); };
    all.push_back({"animator", state("Wave"), leave, false});
    all.push_back({"animator without the clip", state("Dance"), leave, false});

    // Emission lasts 0.1 seconds and a particle lives for 0.2, so the effect is over after about
    // 0.3.
    all.push_back({"particles",
                   [](Node& node, Completion done) {
                       auto& particles = node.Add<Particles>();
                       particles.SetPlan(std::make_shared<ParticlePlan>(
                           ParticlePlan{.name = "Puff", .duration = 0.1f, .rate = 50, .life = {0.2f, 0.2f}}));
                       particles.WhenOver(std::move(done));
                   },
                   [](Node& node, bool) { node.Get<Particles>()->Stop(true); }, false});
    all.push_back({"particles without a plan",
                   [](Node& node, Completion done) { node.Add<Particles>().WhenOver(std::move(done)); },
                   [](Node& node, bool) { node.Get<Particles>()->Stop(true); }, false});
    return all;
}

struct Fate {
    std::string name;
    std::function<void(const Movement&, Node&)> bring;
};

class MotionCompletionTest : public SceneTest {
protected:
    MotionCompletionTest()
    {
        // The sink belongs to Log and not to the fixture, so the destructor has to take it out
        // again, or it would go on swallowing the messages of later tests.
        Log::SetSink([](LogLevel, std::string_view, std::string_view) {});
    }
    ~MotionCompletionTest() override { Log::SetSink(nullptr); }
};

// A completion that never comes freezes the game for good; one that comes twice pays twice.
TEST_F(MotionCompletionTest, EveryMovementCompletesOnceInEveryFate)
{
    const std::vector<Fate> fates{
        {"ends", [](const Movement&, Node&) {}},
        {"cut short", [](const Movement& m, Node& node) { m.stop(node, false); }},
        {"completed", [](const Movement& m, Node& node) { m.stop(node, true); }},
        {"target destroyed", [](const Movement&, Node& node) { node.Destroy(); }},
        {"switched off", [](const Movement&, Node& node) { node.SetActive(false); }},
        {"hidden by its parent", [](const Movement&, Node& node) { node.Parent()->SetActive(false); }},
        {"everything ends", [](const Movement&, Node& node) { node.GetWorld().Motion().KillAll(); }},
    };
    for (const Movement& movement : AllMovements()) {
        for (const Fate& fate : fates) {
            // With 0 the fate strikes before the movement has had a frame. With 1 it is under way,
            // or, like the one that takes no time, may be over already.
            for (const int framesBefore : {0, 1}) {
                SCOPED_TRACE(movement.name + ", " + fate.name + " after " + std::to_string(framesBefore));
                Node& parent = world.AddRoot("parent");
                Node& node = parent.AddChild("target");
                node.Add<RectTransform>();
                Step();

                int completions = 0;
                movement.start(node, [&] { ++completions; });
                EXPECT_EQ(completions, 0) << "inside the call that starts it";
                Step(framesBefore);
                // Taken before the fate, since a very short movement may have completed by now;
                // what counts is whether the fate's own call adds to it.
                const int before = completions;
                // One of the fates destroys the node, so from here on only the parent may be used.
                fate.bring(movement, node);
                // Only a tween told to complete calls back at once. The rest wait for a frame: a
                // move cut short after one frame still counts 0 here, then 1 after the next steps.
                if (fate.name == "completed" && movement.isTween) {
                    EXPECT_EQ(completions, 1) << "inside the call that completes it";
                } else {
                    EXPECT_EQ(completions, before) << "only from the frame";
                }
                // Ten frames outlast every movement here, and also give a second completion time
                // to show. The tween of 100 seconds has no property to move, so it must not take
                // its time.
                Step(10);
                EXPECT_EQ(completions, 1);
                EXPECT_EQ(world.Motion().Count(), 0u);
                parent.Destroy();
            }
        }
    }
}

} // namespace
} // namespace fernhill::engine
