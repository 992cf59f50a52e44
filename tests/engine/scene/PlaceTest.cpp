/*
 * Builds small trees of nodes, rectangles and cameras and compares the positions, angles, boxes
 * and screen points they report with values worked out by hand. A node's own values are relative
 * to its parent, so the tests change a parent and read the child, or set a world value and read
 * the local one. Several trees sit at 100000, where a float is coarse, to show that small offsets
 * survive there. One test compares matrices before and after a change of parent instead.
 */
#include "engine/scene/SceneTest.h"

#include "engine/base/values/Random.h"
#include "engine/scene/Camera.h"
#include "engine/scene/RectTransform.h"

namespace fernhill::engine {

namespace {

using PlaceTest = SceneTest;

void ExpectNear(Vec3 a, Vec3 b, float tolerance)
{
    EXPECT_LE((a - b).Length(), tolerance) << testing::PrintToString(a) << " is not " << testing::PrintToString(b);
}

TEST_F(PlaceTest, ChildrenFollowTheirParents)
{
    Node& board = world.AddRoot("board");
    Node& cell = board.AddChild("cell");
    Node& item = cell.AddChild("item");
    item.SetPosition({10, 0, 1});
    EXPECT_EQ(item.WorldPosition(), Vec3(10, 0, 1));

    board.SetPosition({100000, 100000});
    cell.SetAngles({0, 0, 90});
    cell.SetScale(2);
    // The scale comes first, then the turn, then the parent's shift: (10, 0, 1) becomes (20, 0,
    // 2), then (0, 20, 2), then (100000, 100020, 2).
    EXPECT_EQ(item.WorldPosition(), Vec3(100000, 100020, 2));
    EXPECT_EQ(item.ToLocal({100000, 100020, 2}), Vec3());
    item.SetWorldPosition({100001, 100000});
    ExpectNear(item.Position(), {0, -0.5f}, 1e-6f);
}

TEST_F(PlaceTest, TurnsStayAsTheyWereWritten)
{
    Node& parent = world.AddRoot("parent");
    Node& child = parent.AddChild("child");
    child.SetAngles({0, 0, -10});
    EXPECT_EQ(child.WorldAngles(), Vec3(0, 0, -10));
    // Angles aren't brought back into one turn, so 730 stays 730. Under a parent turned by 30 it
    // becomes 730 - 30 = 700, and a world angle of -5 becomes -35.
    child.SetAngles({0, 0, 730});
    child.SetParent(nullptr);
    EXPECT_EQ(child.Angles(), Vec3(0, 0, 730));
    parent.SetAngles({0, 0, 30});
    child.SetParent(parent);
    EXPECT_EQ(child.Angles(), Vec3(0, 0, 700));
    child.SetWorldAngles({0, 0, -5});
    EXPECT_EQ(child.Angles(), Vec3(0, 0, -35));
}

TEST_F(PlaceTest, ANewParentLeavesThePlaceInTheWorldAlone)
{
    Random random(5);
    const auto number = [&](float from, float to) { return from + (to - from) * float(random.Range(0, 1000)) / 1000; };
    for (bool plane : {true, false}) {
        const auto place = [&](Node& node) {
            node.SetPosition({number(-500, 500), number(-500, 500), number(-5, 5)});
            node.SetAngles(plane ? Vec3(0, 0, number(-400, 400))
                                 : Vec3(number(-80, 80), number(-170, 170), number(-170, 170)));
            // Apart from the mirroring, the scale is the same on all axes. Uneven scales under a
            // turned parent would shear the node, which a position, angles and a scale can't
            // express.
            node.SetScale(Vec3::All(number(0.5f, 2)) *
                          (plane ? Vec3(random.Range(0, 2) ? 1 : -1, 1, 1) : Vec3::All(1)));
        };
        for (int i = 0; i < 50; ++i) {
            Node& far = world.AddRoot("far");
            far.SetPosition({100000, 100000});
            Node& from = far.AddChild("from");
            Node& to = far.AddChild("to");
            Node& node = from.AddChild("node");
            place(from);
            place(to);
            place(node);
            const Matrix before = node.ToWorld();
            node.SetParent(to);
            const Matrix& after = node.ToWorld();
            for (int row = 0; row < 3; ++row) {
                // At 100000 a float moves in steps of 1/128, about 0.008, so this tolerance is
                // finer than one step.
                EXPECT_NEAR(before.t[row], after.t[row], 2e-3) << plane << i;
                for (int column = 0; column < 3; ++column)
                    EXPECT_NEAR(before.m[row][column], after.m[row][column], 1e-4) << plane << i;
            }
        }
    }
}

TEST_F(PlaceTest, ScaledToNothingIsNotForever)
{
    Node& closed = world.AddRoot("closed");
    Node& item = world.AddRoot("item");
    closed.SetScale(0);
    item.SetScale(2);
    // Keeping the world scale of 2 would need 2 / 0 here, so the scale has to survive this parent
    // without a division.
    item.SetParent(closed);
    item.SetParent(nullptr);
    EXPECT_EQ(item.Scale(), Vec3::All(2));
    closed.SetScale(Vec2{1, 1}); // without depth
    // The z scale is zero, and the inverse must still give a finite z instead of dividing by it.
    EXPECT_EQ(closed.ToLocal({3, 4}), Vec3(3, 4));
}

TEST_F(PlaceTest, RectanglesHangOnTheirParents)
{
    Node& window = world.AddRoot("window");
    auto& frame = window.Add<RectTransform>();
    frame.SetSize({1000, 2000});

    auto& filling = window.AddChild("filling").Add<RectTransform>();
    // The insets are left, top, right and bottom. The frame's box starts at (-500, -1000), so this
    // one starts at (-490, -960) and measures 1000 - 10 - 30 by 2000 - 20 - 40.
    filling.Stretch({10, 20, 30, 40});
    auto& corner = window.AddChild("corner").Add<RectTransform>();
    corner.SetAnchors({1, 1}, {1, 1});
    corner.SetPivot({1, 1});
    corner.SetSizeDelta({100, 50});
    corner.SetAnchoredPosition({-5, -5});
    auto& inside = filling.GetNode().AddChild("inside").Add<RectTransform>();
    inside.SetAnchors({0, 0}, {0.5f, 1});

    EXPECT_EQ(filling.WorldBox(), (Box{-490, -960, 960, 1940}));
    EXPECT_EQ(corner.WorldBox(), (Box{395, 945, 100, 50}));
    EXPECT_EQ(inside.WorldBox(), (Box{-490, -960, 480, 1940}));

    int told = 0;
    corner.OnSizeChanged.Add([&] { ++told; });
    inside.OnSizeChanged.Add([&] { ++told; });
    frame.SetSize({2000, 2000});
    // Inside is told and the corner isn't: the corner's anchors coincide, so its size doesn't
    // depend on the parent's.
    EXPECT_EQ(told, 1);
    EXPECT_EQ(corner.WorldBox(), (Box{895, 945, 100, 50}));
    EXPECT_EQ(inside.Size(), Vec2(980, 1940));
    frame.SetPivot({0, 0});
    EXPECT_EQ(corner.WorldBox(), (Box{1895, 1945, 100, 50}));

    corner.GetNode().SetPosition({2000, 2000});
    EXPECT_EQ(corner.AnchoredPosition(), Vec2());
    corner.GetNode().SetParent(filling.GetNode());
    EXPECT_EQ(corner.WorldBox(), (Box{1900, 1950, 100, 50}));
    inside.GetNode().SetParent(window, Keep::Local);
    EXPECT_EQ(inside.WorldBox(), (Box{0, 0, 1000, 2000}));
}

TEST_F(PlaceTest, WhatOneCameraShowsFindsItsPlaceBeforeAnother)
{
    auto& boards = world.AddRoot("boards").Add<Camera>();
    boards.GetNode().SetPosition({100000, 100000, -10});
    boards.GetNode().SetAngles({0, 0, 90});
    boards.SetHalfHeight(600);
    auto& interface = world.AddRoot("interface").Add<Camera>();
    world.SetScreenSize({540, 1200});

    EXPECT_EQ(boards.WorldToScreen({100000, 100000}), Vec2(270, 600));
    // One pixel is one unit here, as 1200 pixels show 2 * 600 units. The camera's turn makes world
    // y point right on the screen and world x down.
    EXPECT_EQ(boards.WorldToScreen({100000, 100010}), Vec2(280, 600));
    EXPECT_EQ(boards.ScreenToWorld({270, 0}), Vec3(100600, 100000));
    EXPECT_EQ(boards.ToOther({100000, 100010, 3}, interface), Vec3(20, 0, 3));
    interface.SetViewport({0.5f, 0, 0.5f, 1});
    EXPECT_EQ(interface.WorldToScreen({}), Vec2(405, 600));

    auto& first = world.AddRoot("first").Add<Camera>();
    first.SetOrder(-1);
    boards.GetNode().SetActive(false);
    // Being off and on again must not move boards behind interface, as neither has been given an
    // order.
    boards.GetNode().SetActive(true);
    EXPECT_EQ(Camera::All(world), (std::vector<Ref<Camera>>{first, boards, interface}));
    EXPECT_FALSE(Camera::Main(world));
    interface.GetNode().SetTag("MainCamera");
    EXPECT_EQ(Camera::Main(world), Ref<Camera>(interface));
}

} // namespace
} // namespace fernhill::engine
