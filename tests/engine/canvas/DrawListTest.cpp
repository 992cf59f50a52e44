/*
 * Checks that the draw list a canvas keeps through random changes of its tree equals one built
 * afresh, and that the canvas fills its camera's view on screens of different shapes. The first
 * test draws its changes from a fixed seed, so a failing round comes back on every run. The second
 * works through a table of screens with the sizes and scales expected for them.
 */
#include "engine/canvas/CanvasTest.h"

#include "engine/base/values/Random.h"
#include "engine/canvas/CanvasTree.h"

namespace fernhill::engine {

class DrawListTest : public CanvasTest {
protected:
    // The list that was kept up to date equals one that is made from nothing.
    bool IsRight(Canvas& shown)
    {
        // Called for its effect, since the result is dropped: it brings the kept lists up to date
        // before they are compared.
        CanvasTree::Of(world).Canvases();
        // A canvas that is off or not drawn apart must hold no list at all.
        if (!shown.IsActiveAndEnabled() || !shown.IsApart())
            return !shown.m_list;
        DrawList fresh;
        fresh.Refresh(shown.GetNode(), {});
        return fresh == *shown.m_list;
    }
};

TEST_F(DrawListTest, FollowsEveryChangeOfTheTree)
{
    Random random{5};
    std::vector<Ref<Node>> nodes{Root()};
    const Ref<Canvas> second = MakeCanvas("Second");
    nodes.push_back(second->GetNode());

    for (int round = 0; round < 3000; ++round) {
        std::erase_if(nodes, [](const Ref<Node>& node) { return !node; });
        const auto any = [&] { return nodes[size_t(random.Range(0, int(nodes.size())))]; };
        Node& node = *any();
        // The two roots carry the canvases under test and have no parent to copy into, so they are
        // not destroyed, moved or copied.
        const bool isRoot = !node.Parent();
        switch (random.Range(0, 12)) {
        case 0: node.SetActive(!node.IsActive()); break;
        case 1:
            // Destroying takes the whole subtree along, so it happens only one time in three;
            // otherwise the tree would hardly grow.
            if (!isRoot && random.Range(0, 3) == 0)
                node.Destroy();
            break;
        case 2:
            if (!isRoot)
                node.SetSiblingIndex(random.Range(0, 5));
            break;
        case 3:
            if (const Ref<Node> to = any(); !isRoot && !to->IsChildOf(node))
                node.SetParent(to, Keep::Local);
            break;
        case 4:
            if (!node.Get<CanvasGroup>())
                node.Add<CanvasGroup>();
            break;
        case 5:
            if (!node.Get<Mask>())
                node.Add<Mask>();
            break;
        case 6:
            if (!node.Get<Canvas>())
                node.Add<Canvas>();
            break;
        case 7:
            if (const Ref<Canvas> inner = node.Get<Canvas>())
                inner->SetOrder(random.Range(-2, 3));
            break;
        case 8:
            if (const Ref<Image> image = node.Get<Image>())
                image->SetEnabled(!image->IsEnabled());
            break;
        case 9:
            // A copy brings its subtree, but only its top enters the list, so the parts below are
            // not picked themselves.
            if (nodes.size() < 150 && !isRoot)
                nodes.push_back(node.Copy(node.Parent()));
            break;
        default:
            if (nodes.size() < 150)
                nodes.push_back(AddImage(node, "Part", {0, 0, 10, 10}));
            break;
        }
        // Comparing every third round lets several changes pile up before the lists are refreshed.
        if (round % 3 > 0)
            continue;
        for (const Ref<Node>& each : nodes) {
            // A node destroyed in this round leaves empty references until the next round sweeps
            // them out.
            if (const Ref<Canvas> shown = each ? each->Get<Canvas>() : nullptr)
                ASSERT_TRUE(IsRight(*shown)) << "in round " << round;
        }
    }
    // With hardly any nodes left, the comparisons would have proved little.
    EXPECT_GT(nodes.size(), 20u);
}

TEST_F(DrawListTest, TheCanvasFillsItsCameraOnEveryScreen)
{
    const struct {
        Vec2 screen;
        // A match of 0 fits the width, 1 the height, and values between mix the two as powers:
        // 2160 by 2400 is 2 times as wide and 1 time as high as the reference, so 0.5 gives the
        // root of 2, and 2160 / 1.4142 is 1527.35.
        float halfHeight, match;
        Vec2 size;
        float scale;
    } cases[] = {
        {{1080, 2400}, 1200, 1, {1080, 2400}, 1},
        {{540, 1200}, 1200, 1, {1080, 2400}, 0.5f},
        {{1080, 1920}, 1200, 1, {1350, 2400}, 0.8f}, // wider: fits the height
        {{1080, 2640}, 1320, 0, {1080, 2640}, 1},    // higher: fits the width
        {{2160, 2400}, 1200, 0.5f, {1527.3506f, 1697.0563f}, 1.4142135f},
    };
    for (const auto& c : cases) {
        world.SetScreenSize(c.screen);
        camera->SetHalfHeight(c.halfHeight);
        canvas->SetReferenceSize({1080, 2400}, c.match);
        EXPECT_NEAR(canvas->Size().x, c.size.x, 0.01f);
        EXPECT_NEAR(canvas->Size().y, c.size.y, 0.01f);
        EXPECT_FLOAT_EQ(canvas->ScaleFactor(), c.scale);

        // The right size could still sit in the wrong place, so the root's corners are sent
        // through the camera, which stands away from the origin, and must land on the corners of
        // the screen.
        const Box shown = Root().Rect()->WorldBox();
        const Vec2 low = camera->WorldToScreen({shown.x, shown.y, 0}),
                   high = camera->WorldToScreen({shown.Right(), shown.Top(), 0});
        EXPECT_NEAR(low.x, 0, 0.01f);
        EXPECT_NEAR(low.y, 0, 0.01f);
        EXPECT_NEAR(high.x, c.screen.x, 0.01f);
        EXPECT_NEAR(high.y, c.screen.y, 0.01f);
    }
}

} // namespace fernhill::engine
