/*
 * Plays a clip on a ClipPlayer through AnimationExtensions and records in a string when its start,
 * timed action and end are told. An item is set up by chained calls and set off by Start, after
 * which AnimationExtensions::Update has to run once a frame to deliver the callbacks. The last
 * test poses the node without playing.
 */
#include "ui/animation/AgileTest.h"

#include "ui/animation/AnimationExtensions.h"

namespace fernhill {
namespace {

class AnimationExtensionsTest : public AgileTest {
protected:
    AnimationExtensionsTest()
    {
        // The slopes of 10 make the curve a straight line, so x is ten times the seconds played.
        player.Add(std::make_shared<Clip>(Clip{"Wave", 1, false, {{"", "x", {{0, 0, 10, 10}, {1, 10, 10, 10}}}}}));
    }

    void Run(int frames)
    {
        for (int i = 0; i < frames; ++i) {
            Step();
            AnimationExtensions::Update();
        }
    }

    AnimationExtensions::AnimationItem Item(std::string name)
    {
        AnimationExtensions::AnimationItem item = AnimationExtensions::CustomPlay(player, "Wave");
        item.OnStart([this, name] { told += name + " starts "; }).OnComplete([this, name] { told += name + " ends "; });
        return item;
    }

    Node& node = world.AddRoot("Box");
    ClipPlayer& player = node.Add<ClipPlayer>();
    std::string told;
};

TEST_F(AnimationExtensionsTest, WaitsPlaysAndTellsOneUpdateAfterTheEnd)
{
    // The clip starts at 0.5 s, the action counts from there and comes at 0.8 s, and the clip is
    // over at 1.5 s, the fifteenth frame. The end is told in the sixteenth.
    Item("A").SetDelay(0.5f).OnTimeAction(0.3f, [this] { told += "now "; }).Start();
    Run(4);
    EXPECT_EQ(told, "");
    Run(2);
    EXPECT_EQ(told, "A starts ");
    Run(2);
    EXPECT_EQ(told, "A starts now ");
    Run(7);
    EXPECT_EQ(told, "A starts now ");
    Run(1);
    EXPECT_EQ(told, "A starts now A ends ");
    EXPECT_FLOAT_EQ(node.Position().x, 10);
}

TEST_F(AnimationExtensionsTest, AReplacedOrClearedPlayTellsNothing)
{
    Item("A").Start();
    Run(3);
    Item("B").Start();
    Run(12);
    EXPECT_EQ(told, "A starts B starts B ends ");

    Item("C").Start();
    // The start has been told within Start already, so only the end is lost.
    AnimationExtensions::ClearPlayCallback(player);
    Run(12);
    EXPECT_EQ(told, "A starts B starts B ends C starts ");
}

TEST_F(AnimationExtensionsTest, PosesAtATimeWithoutPlaying)
{
    // Frame 30 is half of the one-second clip, which means 60 frames to the second.
    AnimationExtensions::SetToFrame(player, "Wave", 30);
    EXPECT_FLOAT_EQ(node.Position().x, 5);
    AnimationExtensions::SetToEnd(player, "Wave");
    EXPECT_FLOAT_EQ(node.Position().x, 10);
    // An unknown clip and a missing player are passed over and leave the pose as it was.
    AnimationExtensions::SetToTime(player, "Dance", 0.1f);
    AnimationExtensions::SetToTime(nullptr, "Wave", 0.1f);
    Run(2);
    EXPECT_FLOAT_EQ(node.Position().x, 10);
    AnimationExtensions::ResetAnimation(player, "Wave");
    EXPECT_FLOAT_EQ(node.Position().x, 0);
}

} // namespace
} // namespace fernhill
