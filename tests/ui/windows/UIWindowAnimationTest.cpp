/*
 * Plays window animations from small tables and counts how often the window reports that a play is
 * over. The Stage schema mixes a root animation with parts that end, loop, are switched off or
 * don't exist, so the count shows which of them the window waits for. Each test plays an animation
 * type, steps the time and compares the count.
 */
#include "ui/animation/AgileTest.h"

#include "engine/canvas/Canvas.h"

namespace fernhill {
namespace {

class UIWindowAnimationTest : public AgileTest {
protected:
    // The node tree is a member, so it exists before this body fills the tables. BindWindow
    // follows Publish, when there is a schema for Stage.
    UIWindowAnimationTest()
    {
        Add(tables.alpha, R"({"id": "In", "duration": 0.2, "from": 0, "to": 1})");
        Add(tables.alpha, R"({"id": "Out", "duration": 0.2, "from": 1, "to": 0})");
        Add(tables.pos, R"({"id": "Long", "duration": 0.4, "to": [10, 0]})");
        Add(tables.pos, R"({"id": "Breathe", "duration": 0.4, "type": 1, "to": [10, 0]})");
        for (const char* name : {"In", "Out", "Long", "Breathe"})
            AddAgile(name, {name});
        Add(tables.windows,
            R"({"objectId": "Stage", "Show": "In", "Hide": "Out", "ShowSubs": [{"objectId": "Sub", "agile": "Long"},
            {"objectId": "Loop", "agile": "Breathe"}, {"objectId": "Off", "agile": "Long"}, {"objectId": "Elsewhere", "agile": "Long"}],
            "IdleSubs": [{"objectId": "Loop", "agile": "Breathe"}]})");
        Publish();
        window.BindWindow();
        window.OnWindowPlayOver.Add([this] { ++over; });
    }

    Node& root = Build(
        R"({"name": "Window", "components": [{"type": "UIWindowAnimation", "id": "Stage"}, {"type": "CanvasGroup"}],
        "children": [{"name": "Sub", "components": [{"type": "UIAgileObject", "id": "Sub"}]},
                     {"name": "Loop", "components": [{"type": "UIAgileObject", "id": "Loop"}]},
                     {"name": "Off", "active": false, "components": [{"type": "UIAgileObject", "id": "Off"}]}]})");
    UIWindowAnimation& window = *root.Get<UIWindowAnimation>();
    int over = 0;
};

TEST_F(UIWindowAnimationTest, PlayIsOverWhenAllThatEndsHasEnded)
{
    // Of the four parts only Sub is waited for: In takes 0.2 s and Long takes 0.4 s, so the end
    // comes with Long. The parts that are off or missing must not hold it up.
    window.Play(UIWindowAnimationType::Show);
    Step(3);
    EXPECT_EQ(over, 0) << "the root has ended, a part inside has not";
    Step(2);
    EXPECT_EQ(over, 1);
    window.Play(UIWindowAnimationType::Idle);
    EXPECT_EQ(over, 2) << "what loops is not waited for";
    // The schema has nothing for Click, and a play without animations is over at once.
    window.Play(UIWindowAnimationType::Click);
    EXPECT_EQ(over, 3);
    EXPECT_EQ(db->GetWindowSchema("Stage")->ShowSubs.size(), 4u) << "other windows share the schema";
}

// Closing a sub-pop-up quickly brings the covered window back while it still hides.
TEST_F(UIWindowAnimationTest, AQuickShowLeavesNothingOfTheHide)
{
    window.Play(UIWindowAnimationType::Show);
    Step(6);
    window.Play(UIWindowAnimationType::Hide);
    Step(1);
    // Counts from here on, so that the hide which is broken off next would be noticed if it
    // reported an end.
    over = 0;
    window.Play(UIWindowAnimationType::Show);
    EXPECT_EQ(over, 0);
    Step(10);
    EXPECT_EQ(over, 1);
    // Out would have brought the alpha to 0; anything left of it would still pull the value down.
    EXPECT_FLOAT_EQ(root.Get<CanvasGroup>()->Alpha(), 1);
}

} // namespace
} // namespace fernhill
