/*
 * Drives tweens and sequences frame by frame and checks where they leave the node, which callbacks
 * come and in what order. The tests share one node and one string of notes. A frame is a tenth of
 * a second, so a linear move of 0.2 seconds is halfway after one step. Several tests act from
 * inside a frame or a callback, where it matters whether a tween still moves in that frame or only
 * in the next.
 */
#include "engine/scene/SceneTest.h"

#include "engine/base/time/Pace.h"
#include "engine/scene/RectTransform.h"
#include "engine/scene/Tweens.h"

namespace fernhill::engine {
namespace {

bool Near(Vec3 a, Vec3 b)
{
    return (a - b).Length() < 0.001f;
}

class MotionTweenTest : public SceneTest {
protected:
    Node& node = world.AddRoot("node");
    std::string seen;

    auto Note(std::string what)
    {
        // Only the returned function writes the note, so it can be handed over as a callback; to
        // note something at once it is called on the spot, as in Note("start")().
        return [this, what] { seen += what + " "; };
    }
};

TEST_F(MotionTweenTest, EndsExactlyWhereItWasSent)
{
    node.Add<RectTransform>();
    float number = 1;
    const auto get = [&] { return number; };
    const auto set = [&](float value) { number = value; };
    struct Case {
        std::string name;
        std::function<Tween()> make;
        std::function<Vec3()> where;
        Vec3 end;
    };
    const auto position = [&] { return node.Position(); };
    const auto scale = [&] { return node.Scale(); };
    const auto angles = [&] { return node.Angles(); };
    // 0.1, 0.7 and a third have no exact binary form. The results are compared exactly, so a tween
    // has to set its end value and not merely add its way up to it.
    const Vec3 start(3.25f, 7.5f, 1.125f), end(0.1f, 0.7f, 1 / 3.0f);
    const Case cases[] = {
        {"place", [&] { return Tween::MoveLocal(node, end, 0.7f); }, position, end},
        {"one axis", [&] { return Tween::MoveLocalY(node, end.y, 0.7f); }, position, {start.x, end.y, start.z}},
        {"path", [&] { return Tween::PathLocal(node, {{5, 5}, {9, 1}, end}, 0.7f); }, position, end},
        {"there and back", [&] { return Tween::MoveLocal(node, end, 0.3f).SetLoops(2, Loop::YoYo); }, position, start},
        {"step by step",
         [&] { return Tween::MoveLocal(node, start + Vec3(1, 0), 0.3f).SetLoops(3, Loop::Incremental); }, position,
         start + Vec3(3, 0)},
        {"from there to here", [&] { return Tween::MoveLocal(node, end, 0.3f).SetFrom(); }, position, start},
        {"shake", [&] { return Tween::ShakePosition(node, 0.7f, {9, 9, 9}); }, position, start},
        {"punch", [&] { return Tween::PunchScale(node, {9, 9, 9}, 0.7f); }, scale, start},
        {"scale", [&] { return Tween::Scale(node, end, 0.7f).SetEase(Ease::OutElastic); }, scale, end},
        {"turns", [&] { return Tween::Rotate(node, {0, 0, 800}, 0.7f); }, angles, {0, 0, 800}},
        {"shortest turn", [&] { return Tween::Rotate(node, {0, 0, 350}, 0.7f, true); }, angles, {0, 0, 350}},
        {"curve that comes back",
         [&] { return Tween::MoveLocal(node, end, 0.7f).SetEase(Curve({{0, 0}, {0.5f, 1}, {1, 0}})); }, position,
         start},
        {"number",
         [&] { return Tween::Value(node, get, set, 0.7f, 0.7f); },
         [&] { return Vec3(number, 0); },
         {0.7f, 0}},
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(one.name);
        // The cases share the node, so each is set back to the same start.
        node.SetPosition(start);
        node.SetScale(start);
        node.SetAngles({});
        Tween tween = one.make();
        Step(3);
        // After three frames the move of 0.3 seconds with SetFrom may be over; it ends at the
        // start, which the second half allows for.
        EXPECT_TRUE(tween.IsRunning() || one.end == start);
        // Ten frames in all outlast the longest case, three loops of 0.3 seconds.
        Step(7);
        EXPECT_FALSE(tween.IsRunning());
        EXPECT_EQ(one.where(), one.end);
    }
}

TEST_F(MotionTweenTest, TakesItsStartWhenItReallyStarts)
{
    Tween::MoveLocalX(node, 10, 0.4f).SetEase(Ease::Linear).SetDelay(0.2f).OnStart([&] {
        Note("start")();
        node.SetPosition({2, 0});
    });
    EXPECT_EQ(seen, "");
    Step();
    node.SetPosition({100, 0});
    EXPECT_EQ(seen, "");
    Step();
    EXPECT_EQ(seen, "start ");
    Step(2);
    // The start is read after OnStart has set x to 2, so halfway to 10 is 6. Read at creation it
    // would give 5, and read before the callback, from 100, it would give 55.
    EXPECT_FLOAT_EQ(node.Position().x, 6);

    // The short way to 350 degrees is -10, so half the time gives -5.
    Tween::Rotate(node, {0, 0, 350}, 0.2f, true).SetEase(Ease::Linear);
    Step();
    EXPECT_FLOAT_EQ(node.Angles().z, -5);
}

TEST_F(MotionTweenTest, WhatIsMadeDuringAFrameStartsBeforeThePicture)
{
    // Made after the frame's update, the tween must still put the node at -500 before Draw, or the
    // picture would show it at 0 for one frame.
    const Subscription late = frame.On(Stage::Late, [&] {
        if (frame.Time().FrameCount() == 1)
            Tween::MoveLocalX(node, -500, 0.2f).SetEase(Ease::Linear).SetFrom();
    });
    std::vector<float> drawn;
    const Subscription draw = frame.On(Stage::Draw, [&] { drawn.push_back(node.Position().x); });
    Step(3);
    EXPECT_EQ(drawn, (std::vector<float>{-500, -250, 0}));
}

TEST_F(MotionTweenTest, CallbacksMayStartEndAndDestroyAnything)
{
    Node& other = world.AddRoot("other");
    Tween second, third;
    // The kill at the end of this update calls the update once more, so "first" and the child's
    // tween both come twice. Both other tweens end before their first update: one is killed here,
    // the other loses its node in the completion below.
    Tween first = Tween::Wait(node, 0.3f).OnUpdate([&] {
        Note("first")();
        second.Kill();
        first.Kill(true);
        Tween::Wait(node, 0).OnStart(Note("child")).OnComplete(Note("born"));
    });
    first.OnComplete([&] {
        Note("over")();
        first.Kill(true);
        other.Destroy();
    });
    second = Tween::Wait(node, 1).OnUpdate(Note("second")).OnComplete(Note("cut"));
    third = Tween::MoveLocalX(other, 1, 1).OnUpdate(Note("third")).OnComplete(Note("orphan"));
    Step();
    // The update that kills its own tween is called once more, at the end it jumps to.
    EXPECT_EQ(seen, "first first over child born child born cut orphan ");

    // Something that starts itself again without taking time must not hold up the frame.
    int rounds = 0;
    std::function<void()> again = [&] { ++rounds, Tween::Wait(node, 0).OnComplete([&] { again(); }); };
    again();
    Step(3);
    EXPECT_GT(rounds, 3);
    // Some rounds may share a frame, but their number is bounded; without a bound the first step
    // would not return.
    EXPECT_LT(rounds, 20);
    // The last wait still refers to `again`; from here on calling it starts nothing.
    again = [] {};
}

TEST_F(MotionTweenTest, WhatIsResumedDuringAFrameStartsFromThere)
{
    Sequence sequence(node);
    sequence.Append(Tween::MoveLocalX(node, 10, 0.2f).SetEase(Ease::Linear));
    Tween held = Tween::MoveLocalY(node, 10, 0.2f).SetEase(Ease::Linear);
    Step();
    held.Pause();
    Step();
    const Subscription before = frame.On(Stage::Update, [&] { sequence.Play(); });
    const Subscription after = frame.On(Stage::Late, [&] { held.Resume(); });
    Step();
    // Neither moves in the frame that sets it going: the sequence is at its start and the held
    // tween at the 5 where it paused. Calling Play and Resume again in the next frame does not
    // disturb them.
    EXPECT_EQ(node.Position(), Vec3(0, 5));
    Step();
    EXPECT_EQ(node.Position(), Vec3(5, 10));
}

TEST_F(MotionTweenTest, ErrorsEndOnlyTheirOwn)
{
    bool over = false;
    Tween::Value(
        node, [] { return 0.0f; }, [](float) { throw GameError("broken"); }, 1, 5)
        .OnComplete([&] { over = true; });
    Tween::MoveLocalX(node, 5, 0.1f);
    Step();
    // The setter throws, yet its tween still completes, and the other one gets to its end in the
    // same frame.
    EXPECT_TRUE(over);
    EXPECT_EQ(node.Position().x, 5);
}

TEST_F(MotionTweenTest, PausedOnesWaitAndDroppedOnesAreSilent)
{
    Tween tween = Tween::MoveLocalX(node, 10, 1).SetEase(Ease::Linear).OnComplete(Note("done"));
    tween.Pause();
    Step(3);
    EXPECT_EQ(node.Position().x, 0);
    tween.Resume();
    Step(5);
    EXPECT_FLOAT_EQ(node.Position().x, 5);
    frame.Time().SetTimeScale(0);
    Tween::MoveLocalY(node, 10, 0.2f).SetUnscaled();
    Step(2);
    EXPECT_FLOAT_EQ(node.Position().x, 5);
    EXPECT_FLOAT_EQ(node.Position().y, 10);
    tween.Drop();
    Step(2);
    EXPECT_EQ(seen, "");
    EXPECT_FALSE(tween.IsRunning());
}

TEST_F(MotionTweenTest, SequencesKeepTheirOrder)
{
    // One round lasts 0.6 seconds: x to 10 by 0.2 with y beside it, the callback at 0.2, a pause
    // until 0.3, a delay until 0.4, then x to 20.
    const auto make = [&] {
        return Sequence(node)
            .Append(Tween::MoveLocalX(node, 10, 0.2f).SetEase(Ease::Linear).OnComplete(Note("there")))
            .Join(Tween::MoveLocalY(node, 4, 0.1f))
            .AppendCallback(Note("call"))
            .AppendInterval(0.1f)
            .Append(Tween::MoveLocalX(node, 20, 0.2f).SetEase(Ease::Linear).OnStart(Note("on")).SetDelay(0.1f))
            .Play();
    };
    make().OnComplete(Note("end"));
    Step();
    EXPECT_PRED2(Near, node.Position(), Vec3(5, 4));
    Step(4);
    EXPECT_PRED2(Near, node.Position(), Vec3(15, 4)) << "the second part goes on from where the first ended";
    EXPECT_EQ(seen, "there call on ");
    Step();
    EXPECT_EQ(seen, "there call on end ");

    // All at once: the same end, the same calls, but nothing really starts any more.
    seen.clear();
    node.SetPosition({});
    make().OnComplete(Note("end")).Kill(true);
    EXPECT_EQ(node.Position(), Vec3(20, 4));
    EXPECT_EQ(seen, "there call end ");

    // In loops it begins anew from its first start; what completes does so once.
    seen.clear();
    node.SetPosition({});
    Tween looping = make().SetLoops(-1);
    // 0.7 seconds is 0.1 into the second round, which sets out from 0 again and not from 20, so x
    // is 5.
    Step(7);
    EXPECT_PRED2(Near, node.Position(), Vec3(5, 4));
    Step(1);
    EXPECT_EQ(seen, "there call on call ");
    // At 2.6 seconds the callback has come at 0.2, 0.8, 1.4, 2.0 and 2.6, five times, while the
    // notes of the tweens' own start and completion came once.
    Step(18);
    EXPECT_EQ(seen, "there call on call call call call ");
    looping.Kill(true);
    EXPECT_PRED2(Near, node.Position(), Vec3(10, 4)) << "an endless one just ends";

    // And back again.
    node.SetPosition({});
    make().SetLoops(2, Loop::YoYo);
    Step(11);
    EXPECT_FLOAT_EQ(node.Position().x, 5);
    Step(1);
    EXPECT_EQ(node.Position(), Vec3());
    EXPECT_EQ(world.Motion().Count(), 0u);
}

TEST_F(MotionTweenTest, PathsAreWalkedEvenly)
{
    Tween::PathLocal(node, {{100, 0}, {300, 0}, {1000, 0}}, 1).SetEase(Ease::Linear);
    // Half the time is half the length, 500. An equal share of time for each of the three
    // stretches would give about 200.
    Step(5);
    EXPECT_NEAR(node.Position().x, 500, 5);
}

TEST_F(MotionTweenTest, OnlyWhatComesToAnEndNeedsTheFullRate)
{
    const auto isFollowed = [&] {
        // The flag is read after a frame, as it is the frame that settles it.
        Step(1);
        return Pace::isFollowed;
    };
    Tween::MoveLocalX(node, 5, 10).SetLoops(-1, Loop::YoYo);
    Sequence pulse(node);
    pulse.Append(Tween::MoveLocalY(node, 5, 2)).Append(Tween::MoveLocalY(node, 0, 2)).Play().SetLoops(-1);
    Tween::Wait(node, 100);
    EXPECT_FALSE(isFollowed());
    Tween::Scale(node, Vec3::All(2), 0.15f);
    EXPECT_TRUE(isFollowed());
    // The scale of 0.15 seconds ends in this second frame, so the next one finds only the endless
    // tweens and the plain wait.
    Step(1);
    EXPECT_FALSE(isFollowed());
}

} // namespace
} // namespace fernhill::engine
