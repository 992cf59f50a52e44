/*
 * Draws small pictures of a canvas and compares single pixels, to show how images and particles
 * cover each other and what masks, groups, nested canvases and fills do to them. A test builds
 * nodes under the shared root, calls Draw for a fresh picture and reads it with At, which counts
 * from the middle, x to the right and y upwards. Changes pile up on the same nodes, so the steps
 * of a test depend on those before them.
 */
#include "engine/canvas/Graphic.h"
#include "engine/canvas/Install.h"
#include "engine/draw/DrawTest.h"
#include "engine/scene/Particles.h"
#include "engine/scene/Template.h"

namespace fernhill::engine {
namespace {

// Red, green, blue and alpha from the highest byte down, so a shift by 24 leaves the red part.
// Black is what an empty place shows.
constexpr uint32_t Red = 0xff0000ff, Green = 0x00ff00ff, Black = 0x000000ff;

// A canvas of 100 x 100 units, one pixel each.
class PictureTest : public DrawTest {
protected:
    PictureTest() { root.Add<Canvas>().SetReferenceSize({100, 100}); }

    Image& Add(Node& parent, Vec2 middle, Vec2 size, uint32_t color)
    {
        Image& image = parent.AddChild("Image").Add<Image>();
        image.SetSprite(Plain(color));
        image.Rect().SetSizeDelta(size);
        image.Rect().SetAnchoredPosition(middle);
        return image;
    }

    Node& root = world.AddRoot("UI");
};

// Otherwise the sparkles of a window would shine through the one that covers it.
TEST_F(PictureTest, ParticlesLieAmongThePartsAroundThem)
{
    // The panel ends at x = 10 and the spark reaches beyond it, so the mask added later cuts the
    // spark at 12 and leaves it at 8.
    Node& panel = Add(root, {}, {20, 20}, Green).GetNode();
    Node& effect = panel.AddChild("Effect");
    effect.Add<Particles>().SetPlan(OneSpark(Red));
    frame.Step(0.1);
    EXPECT_EQ(Draw().At(12, 0), Red);
    Node& cover = Add(root, {}, {100, 100}, Green).GetNode();
    EXPECT_EQ(Draw().At(12, 0), Green);
    effect.Add<SortingGroup>().SetOrder(1);
    EXPECT_EQ(Draw().At(12, 0), Red);
    effect.Get<SortingGroup>()->Destroy();
    cover.Destroy();
    panel.Add<Mask>();
    EXPECT_EQ(Draw().At(12, 0), Black);
    EXPECT_EQ(Draw().At(8, 0), Red);
    panel.Add<CanvasGroup>().SetAlpha(0.5f);
    EXPECT_NEAR(int(Draw().At(8, 0) >> 24), 128, 2);
    SpriteLibrary::Remove("effects");
}

TEST_F(PictureTest, GroupsFadeMasksCutAndOrdersLift)
{
    Node& panel = Add(root, {}, {40, 40}, Red).GetNode();
    Node& inner = Add(panel, {20, 0}, {40, 20}, Green).GetNode(); // half of it reaches out of the panel
    EXPECT_EQ(Draw().At(30, 0), Green);
    panel.Add<Mask>();
    EXPECT_EQ(Draw().At(30, 0), Black);
    EXPECT_EQ(Draw().At(10, 0), Green);

    CanvasGroup& group = panel.Add<CanvasGroup>();
    group.SetAlpha(0.5f);
    EXPECT_NEAR(int(Draw().At(-10, 0) >> 24), 128, 2);
    group.SetAlpha(0);
    EXPECT_EQ(Draw().At(-10, 0), Black);
    group.SetAlpha(1);

    // What is drawn apart is neither covered nor cut by what is around it.
    Add(root, {}, {100, 100}, Red);
    EXPECT_EQ(Draw().At(10, 0), Red);
    inner.Add<Canvas>().SetOrder(1);
    EXPECT_EQ(Draw().At(10, 0), Green);
    EXPECT_EQ(Draw().At(30, 0), Green);
    // Its own canvas frees inner from the mask and from the order around it, but not from the
    // fading of the group above it, so the red cover is seen again.
    group.SetAlpha(0);
    EXPECT_EQ(Draw().At(10, 0), Red);
}

TEST_F(PictureTest, FilledImagesShowTheirShare)
{
    using Fill = Image::Fill;
    // What can be seen of a square at its upper right, lower right, lower left and upper left.
    const struct {
        Fill fill;
        bool reversed;
        float amount;
        const char* seen;
    } cases[] = {
        {Fill::Horizontal, false, 0.5f, "--xx"}, {Fill::Horizontal, true, 0.5f, "xx--"},
        {Fill::Vertical, false, 0.5f, "-xx-"},   {Fill::Vertical, true, 0.5f, "x--x"},
        {Fill::Radial360, false, 0.25f, "x---"}, {Fill::Radial360, false, 0.75f, "xxx-"},
        {Fill::Radial360, true, 0.25f, "---x"},  {Fill::Radial360, true, 0.75f, "-xxx"},
        {Fill::Radial180, false, 0.5f, "--xx"},  {Fill::Radial180, true, 0.5f, "xx--"},
        {Fill::Radial90, false, 0.3f, "---x"},   {Fill::Radial90, true, 0.3f, "-xx-"},
        {Fill::Radial360, false, 0, "----"},     {Fill::Radial360, false, 1, "xxxx"},
    };
    Image& image = Add(root, {}, {80, 80}, Red);
    for (const auto& c : cases) {
        image.SetFill(c.fill, c.reversed);
        image.SetFillAmount(c.amount);
        const Picture picture = Draw();
        std::string seen;
        // For Radial90, look from the lower left corner at (-40, -40): the upper left place is 10
        // degrees off the vertical, inside the 0.3 * 90 = 27 that are shown, and the upper right
        // one is 38 degrees off, outside.
        for (const Vec2 place : {Vec2{15, 30}, {30, -15}, {-15, -30}, {-30, 15}})
            seen += picture.At(place.x, place.y) == Red ? 'x' : '-';
        EXPECT_EQ(seen, c.seen) << int(c.fill) << (c.reversed ? " reversed " : " ") << c.amount;
    }
}

// A flat hut floated above the meadow of its card.
TEST_F(PictureTest, WhatKeepsItsShapeStandsWhereThePivotIs)
{
    InstallCanvas();
    const char* const hut = R"({"name": "Hut", "rect": {"pivot": [0.5, 0], "at": [0, -40], "size": [80, 80]},
                                "components": [{"type": "Image", "keepsAspect": true}]})";
    // The sprite is twice as wide as high, so in the square of 80 it becomes 80 x 40. Standing on
    // the pivot at y = -40 it ends at 0; centred, it would fill -20 to 20 and fail both checks.
    NodeTemplate::Build(Value::Parse(hut), root).Get<Image>()->SetSprite(Plain(Red, 20, 10));
    const Picture picture = Draw();
    EXPECT_EQ(picture.At(0, -35), Red);
    EXPECT_EQ(picture.At(0, 5), Black);
}

} // namespace
} // namespace fernhill::engine
