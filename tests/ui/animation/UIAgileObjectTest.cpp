/*
 * Plays animations from small tables on a single UIAgileObject and checks the values they end
 * with, the order of the callbacks, and what stopping, replaying and triggers do. Settings and
 * listeners are chained onto the object before Play and count for the play that follows. Play in
 * the fixture publishes the tables on first use, so a test adds its records before that. Step
 * advances the world, and a tween of 0.2 s takes two frames.
 */
#include "ui/animation/AgileTest.h"

#include "engine/canvas/Graphic.h"
#include "engine/scene/Camera.h"
#include "engine/scene/MotionLibrary.h"
#include "support/TestAssets.h"

namespace fernhill {
namespace {

class UIAgileObjectTest : public AgileTest {
protected:
    UIAgileObjectTest()
    {
        Add(tables.pos, R"({"id": "Right", "duration": 0.2, "to": [10, 0]})");
        Add(tables.pos, R"({"id": "Up", "duration": 0.2, "to": [0, 5]})");
        Add(tables.pos, R"({"id": "Round", "duration": 0.2, "type": 1, "to": [10, 0]})");
        Add(tables.alpha, R"({"id": "Fade", "duration": 0.2, "from": 1, "to": 0.25})");
        AddAgile("Right", {"Right"});
        // The third step has the name of the first on purpose; one of the tests shows that it is
        // left out.
        AddAgile("Steps", {"Right", "Up", "Right"});
        AddAgile("Loop first", {"Round", "Up"});
        AddAgile("Fade and go", {"Fade", "Right"});
    }

    void Play(std::string_view name)
    {
        // Publishing moves the tables away, so it happens once, and later additions would not be
        // found. Tests that play directly on an object call Publish themselves.
        if (!db)
            Publish();
        object.Play(name);
    }

    Node& node = world.AddRoot("Object");
    UIAgileObject& object = node.Add<UIAgileObject>();
};

TEST_F(UIAgileObjectTest, EachKindOfTweenEndsWhereItsRecordSays)
{
    // The record under test and the place, size and turn the node must have after it. A tween
    // changes one of the three, and the other two must stay as they were.
    struct Case {
        std::string table, record;
        Vec3 place, scale, angles;
    };
    // None of these is neutral, so relative and absolute targets give different results. A
    // relative move by (10, 20) ends at (110, 120), a relative scale of 1.5 at 3, and a relative
    // turn of 720 at 730. The mirrored move goes 500 to the left instead of the right and ends at
    // -400.
    const Vec3 start{100, 100}, size{2, 2, 2}, turn{0, 0, 10};
    const std::vector<Case> cases{
        {"pos", R"("posType": 0, "from": [-5, 0], "to": [10, 20])", {110, 120}, size, turn},
        {"pos", R"("posType": 0, "to": [10, 20], "useCurve": true, "curveMoves": [50, 0])", {110, 120}, size, turn},
        {"pos",
         R"("posType": 0, "to": [500, 20], "mode": 1)",
         {-400, 120},
         size,
         turn}, // mirrored, to stay on the screen
        {"pos", R"("posType": 1)", {300, 310}, size, turn},
        {"pos", R"("posType": 2, "from": [10, 90], "to": [5, 5])", start, size, turn},
        {"pos", R"("posType": 3, "from": [10, 1], "to": [5, 5])", start, size, turn},
        {"pos", R"("posType": 4, "to": [7, 8])", {7, 8}, size, turn},
        {"pos", R"("posType": 5)", {300, 310}, size, turn},
        {"scale", R"("scaleType": 0, "from": [1, 1, 1], "to": [1.5, 2, 1])", start, {3, 4, 2}, turn},
        {"scale", R"("scaleType": 1)", start, {7, 7, 7}, turn},
        {"scale", R"("scaleType": 5, "from": [0, 0, 0], "to": [1, 1, 1])", start, {1, 1, 1}, turn},
        {"scale", R"("scaleType": 6, "to": [0.5, 2, 9])", start, {1, 4, 2}, turn},
        {"rotate", R"("rotateType": 0, "from": [0, 0, 5], "to": [0, 0, 720])", start, size, {0, 0, 730}},
        {"rotate", R"("rotateType": 1)", start, size, {0, 0, 400}},
        {"rotate", R"("rotateType": 4, "to": [0, 0, 90])", start, size, {0, 0, 90}},
        {"rotate", R"("rotateType": 6, "from": [0, 0, 30])", start, size, {0, 0, 30 - 45}}, // looks at (300, 300)
    };
    // Gives the mirrored move a screen to stay on.
    world.AddRoot("Camera").Add<Camera>();
    // All records are added before anything is played, because the first Play publishes them.
    for (size_t i = 0; i < cases.size(); ++i) {
        const std::string name = std::to_string(i),
                          record = R"({"id": ")" + name + R"(", "duration": 0.2, )" + cases[i].record + "}";
        AddAgile(name, {name});
        if (cases[i].table == "pos")
            Add(tables.pos, record);
        else if (cases[i].table == "scale")
            Add(tables.scale, record);
        else
            Add(tables.rotate, record);
    }
    for (size_t i = 0; i < cases.size(); ++i) {
        SCOPED_TRACE(cases[i].table + " " + cases[i].record);
        // Size and turn are put back by hand after the previous case. The place is not, since the
        // first point of MoveFromTo sets it.
        node.SetScale(size);
        node.SetAngles(turn);
        object.MoveFromTo(start, {300, 310})
            .ScaleFromTo({1, 1, 1}, {7, 7, 7})
            .RotateFromTo({}, {0, 0, 400})
            .RotateToPos({300, 300}, {});
        Play(std::to_string(i));
        Step(4);
        EXPECT_LT((node.Position() - cases[i].place).Length(), 1e-3f) << testing::PrintToString(node.Position());
        EXPECT_LT((node.Scale() - cases[i].scale).Length(), 1e-3f) << testing::PrintToString(node.Scale());
        EXPECT_LT(std::abs(node.Angles().z - cases[i].angles.z), 1e-3f) << node.Angles().z;
    }
}

// What starts at nothing finds its own size again, however it was left.
TEST_F(UIAgileObjectTest, GrowsFromNothingToItsSavedSize)
{
    Add(tables.scale, R"({"id": "Pop", "duration": 0.2, "from": [0, 0, 0], "to": [1, 1, 1]})");
    // This record has no "to" and so ends at zero. Its type sets the size itself, not a multiple
    // of the node's own.
    Add(tables.scale, R"({"id": "Shrink", "duration": 0.2, "scaleType": 5, "from": [1, 1, 1]})");
    AddAgile("Twice", {"Shrink", "Pop"});
    node.SetScale(3);
    Play("Twice");
    Step(2);
    EXPECT_EQ(node.Scale(), Vec3());
    Step(3);
    // "Pop" multiplies the size of 3 saved before "Shrink" ran. Taken from the node at its own
    // start, the size would be 0 and stay 0.
    EXPECT_EQ(node.Scale(), Vec3::All(3));
}

TEST_F(UIAgileObjectTest, StepsFollowEachOtherAndTheNamesakeOfTheFirstIsLeftOut)
{
    std::string told;
    object.OnTweenComplete([&](int step, int count, UITweenType type) {
        told += "tween" + std::to_string(step) + std::to_string(count) + std::to_string(int(type)) + " ";
    });
    object.OnSubItemComplete([&](int step) { told += "step" + std::to_string(step) + " "; });
    object.OnAllComplete([&] { told += "all"; });
    Play("Steps");
    EXPECT_EQ(object.State(), UIAgileObject::AnimState::Playing);
    Step(6);
    // The digits are the step, counted from 1, the number of tweens completed in it, and the type
    // of tween, 0 for a position. No third step is heard.
    EXPECT_EQ(told, "tween110 step1 tween210 all");
    EXPECT_EQ(node.Position(), Vec3(10, 5));
    EXPECT_EQ(object.State(), UIAgileObject::AnimState::Played);
}

TEST_F(UIAgileObjectTest, WhatComesAfterALoopFollowsAtOnce)
{
    bool over = false;
    object.OnAllComplete([&] { over = true; });
    Play("Loop first");
    // Already true before any frame has passed: the end of a loop would never come, so the next
    // step does not wait for it. The state stays Playing, because "Up" has only begun.
    EXPECT_TRUE(over);
    EXPECT_EQ(object.State(), UIAgileObject::AnimState::Playing);
    Step(5);
    EXPECT_EQ(node.Position(), Vec3(0, 5));
}

TEST_F(UIAgileObjectTest, StopJumpsToTheEndOfAllSteps)
{
    Play("Steps");
    Step(1);
    object.Stop();
    // "Up" had not begun yet, but its distance is included: 10 to the right from the first step
    // and 5 up from the second.
    EXPECT_EQ(node.Position(), Vec3(10, 5));
    EXPECT_EQ(object.State(), UIAgileObject::AnimState::Stoped);

    node.SetPosition({});
    // Played from zero again, so any leftover of the stopped "Up" would show as a height.
    Play("Right");
    Step(5);
    EXPECT_EQ(node.Position(), Vec3(10, 0)) << "a step was left from the play before";
}

TEST_F(UIAgileObjectTest, ResetOriginalBringsPlaceAndOpacityBack)
{
    Node& child = node.AddChild("Picture");
    child.Add<RectTransform>();
    Image& image = child.Add<Image>();
    image.SetAlpha(0.5f);
    // Asked for before Play, it takes effect when the play ends or is broken off.
    object.ResetOriginal();
    Play("Fade and go");
    Step(3);
    // The fade reaches the picture in the child, and its target is the opacity itself, not a share
    // of the 0.5 from before.
    EXPECT_FLOAT_EQ(image.Alpha(), 0.25f);
    node.SetActive(false); // in the middle of the second step
    EXPECT_EQ(node.Position(), Vec3());
    EXPECT_FLOAT_EQ(image.Alpha(), 0.5f);
}

// A listener belongs to its own play, whatever interrupts it.
// The icon of a counter, which is narrower while a window is open.
TEST_F(UIAgileObjectTest, ResetOriginalKeepsTheDistanceToAnEdgeThatHasMoved)
{
    RectTransform& counter = world.AddRoot("Counter").Add<RectTransform>();
    counter.SetSizeDelta({300, 76});
    Node& icon = counter.GetNode().AddChild("Icon");
    // Anchored to the left edge of the counter, so the icon's place depends on the counter's
    // width.
    icon.Add<RectTransform>().SetAnchors({0, 0.5f}, {0, 0.5f});
    Publish();
    icon.Add<UIAgileObject>().ResetOriginal().Play("Right");
    Step(1);
    // The width changes while the icon moves. Bringing back the old place in the parent would
    // leave the icon off the edge; what has to return is its distance to the anchor.
    counter.SetSizeDelta({352, 76});
    Step(6);
    EXPECT_EQ(icon.Rect()->AnchoredPosition(), Vec2());
}

TEST_F(UIAgileObjectTest, ANewPlayEndsTheRunningOneOnlyWhenRepeatIsOn)
{
    std::string told;
    object.OnAllComplete([&] { told += "first "; });
    Play("Steps");
    Step(1);
    // Ignored, because a play is running and repeat is off. "Steps" goes on, as the height of 5
    // further down shows.
    Play("Right");
    EXPECT_EQ(told, "");

    object.EnableRepeat();
    // With repeat on, the running play is first brought to its end and its listener told; then the
    // new one begins.
    Play("Right");
    EXPECT_EQ(told, "first ");
    EXPECT_EQ(node.Position(), Vec3(10, 5));

    Step(1);
    object.OnAllComplete([&] { told += "second "; });
    Play("Right");
    // The interrupted play had no listener. The one just added waits for the new play, although it
    // was set before the old one ended.
    EXPECT_EQ(told, "first ") << "the listener of the new play heard of the old one's end";
    Step(4);
    EXPECT_EQ(told, "first second ");
}

TEST_F(UIAgileObjectTest, CallbacksMayPlayOnAndStop)
{
    int rounds = 0;
    // Starts the next play from inside the end of the last, three in all. The object must have
    // finished with the old play before it tells the listener.
    std::function<void()> again = [&] {
        if (++rounds < 3)
            object.OnAllComplete(again).Play("Right");
    };
    Publish();
    again();
    Step(12);
    EXPECT_EQ(rounds, 3);

    std::string told;
    object.OnAllComplete([&] { told += "first "; }).OnSubItemComplete([&](int) {
        // Replaces the play from within the callback of its own step. The listeners of the old
        // play go with it: "first" is never told, and the steps of the new play do not call this
        // callback again.
        object.OnAllComplete([&] { told += "second "; }).Play("Steps");
        told += "started ";
    });
    Play("Right");
    Step(7);
    EXPECT_EQ(told, "started second ");

    node.SetPosition({});
    bool over = false;
    // Stopping within a callback still jumps to the end of the steps not yet played and tells the
    // end.
    object.OnSubItemComplete([&](int) { object.Stop(); }).OnAllComplete([&] { over = true; });
    Play("Steps");
    Step(3);
    EXPECT_TRUE(over);
    EXPECT_EQ(node.Position(), Vec3(10, 5));
}

TEST_F(UIAgileObjectTest, TriggersPassFromMainTargetToMainTarget)
{
    Node& second = world.AddRoot("Second");
    Node& third = world.AddRoot("Third");
    Node& hidden = world.AddRoot("Hidden");
    hidden.SetActive(false);
    std::string told;
    object.OnTriggerComplete([&](const std::string& agile) { told += agile + " "; })
        .OpenEndTrigger()
        .SetTrigger("Right", second, true)
        .SetTrigger("Right", hidden, false)
        .OpenEndTrigger()
        .SetTrigger("Steps", third, true);
    Play("Right");
    Step(3);
    // The object's own play is over by now, but the first link is still running.
    EXPECT_EQ(told, "");
    Step(10);
    // Only the plays of the main targets are named. The hidden node is passed over and does not
    // break the chain.
    EXPECT_EQ(told, "Right Steps ");
    EXPECT_EQ(hidden.Position(), Vec3());
    // After the play no link is open, and a target without one is refused.
    EXPECT_THROW(object.SetTrigger("Right", second, true), GameError);
}

TEST_F(UIAgileObjectTest, AStepBringsItsClipAndSetsOffWhatTheTablesName)
{
    MotionLibrary::Clips().Add(
        std::make_shared<Clip>(Clip{"Wave", 1, false, {{"", "angle", {{0, 0, 10, 10}, {1, 10, 10, 10}}}}}));
    // The first animation in the table is "Right", which gets a clip and triggers at both ends of
    // its only step.
    AgileData& step = tables.agiles.front().datas.front();
    step.clipName = "Wave";
    step.startTriggerObj = {"Nobody", "Second"};
    step.startTrigger = {"Steps", "Steps"};
    step.startTriggerCount = 2;
    step.endTriggerObj = {"Third"};
    step.endTrigger = {"Steps"};
    step.endTriggerCount = 1;
    Node& second = world.AddRoot("Second");
    Node& third = world.AddRoot("Third");

    // Twice as long, so that after two frames the step is half done: what its start sets off is
    // moving, and what its end sets off is not.
    tables.pos.front().duration = 0.4f;

    Play("Right");
    Step(2);
    EXPECT_GT(node.Angles().z, 0);
    EXPECT_GT(second.Position().x, 0);
    EXPECT_EQ(third.Position().x, 0);
    Step(3);
    EXPECT_GT(third.Position().x, 0);
    // The player was added for the clip and leaves with it.
    EXPECT_FALSE(node.Get<ClipPlayer>()) << "it was there for this animation only";
    EXPECT_EQ(log.size(), 1u); // of the trigger for nobody
    // The library is shared by all tests, so the clip must not stay in it.
    MotionLibrary::Clips().Remove("Wave");
}

TEST_F(UIAgileObjectTest, TablesLoadOnceForAllAndCanBeTriedAgain)
{
    tests::TestAssets assets;
    int failures = 0;
    // The counter is passed as an argument because a coroutine does not keep the captures of its
    // lambda alive.
    const auto load = [](int& failures) -> Task<> {
        try {
            co_await AgileDB::Load();
        } catch (const GameError&) {
            ++failures;
        }
    };
    // No table can be read yet. The failure must leave no half-filled instance behind and must not
    // block the next attempt.
    load(failures).Forget("test");
    Step();
    EXPECT_EQ(failures, 1);
    EXPECT_FALSE(AgileDB::Instance);

    for (const char* name :
         {"TweenerPos", "TweenerScale", "TweenerRotate", "TweenerAlpha", "TweenerColor", "WindowSchema"})
        assets.texts[name] = R"({"values": []})";
    // Two records with the same id, of which the first counts, as the duration of 1 shows below.
    assets.texts["TweenerPos"] = R"({"values": [{"id": "A", "duration": 1}, {"id": "A", "duration": 2}]})";
    assets.texts["Agile"] = R"({"values": [{"Name": "Go", "datas": [{"name": "A", "usePos": true}]}]})";
    load(failures).Forget("test");
    // Called while the first load may still be under way; both callers end without a failure.
    load(failures).Forget("test");
    Step();
    EXPECT_EQ(failures, 1);
    ASSERT_TRUE(AgileDB::Instance);
    EXPECT_EQ(AgileDB::Instance->GetAgile("Go")->datas.front().GetMaxTime(true), 1);
    // The instance is global and would otherwise be seen by the next test.
    AgileDB::Unload();
}

} // namespace
} // namespace fernhill
