#include "engine/draw/DrawTest.h"

#include "engine/canvas/Install.h"
#include "engine/draw/Install.h"
#include "ui/widgets/pictures/GreyGroups.h"
#include "ui/widgets/pictures/RenderEffects.h"
#include "ui/widgets/pictures/SpriteMask.h"

namespace fernhill {
namespace {

constexpr uint32_t Red = 0xff0000ff, Green = 0x00ff00ff, Black = 0x000000ff;

class PicturesTest : public engine::DrawTest {
protected:
    static int Spread(uint32_t pixel) // how colourful it is
    {
        const int parts[] = {int(pixel >> 24), int(pixel >> 16 & 255), int(pixel >> 8 & 255)};
        return *std::max_element(parts, parts + 3) - *std::min_element(parts, parts + 3);
    }
};

TEST_F(PicturesTest, ACameraLosesItsColoursAndGetsThemBack)
{
    Show(Plain(Red), {20, 30});
    PostEffectSaturation& effect = camera.GetNode().Add<PostEffectSaturation>();
    effect.saturation = 0;
    effect.Refresh();
    const Picture grey = Draw();
    EXPECT_LT(Spread(grey.At(20, 30)), 3);
    EXPECT_GT(grey.At(20, 30) >> 24, 50u);
    EXPECT_EQ(grey.At(-20, -30), Black);
    effect.SetEnabled(false);
    EXPECT_EQ(Draw().At(20, 30), Red);
}

TEST_F(PicturesTest, AMaskCutsOnlyTheOrdersItIsFor)
{
    SpriteRenderer& below = Show(Plain(Red, 80, 80));
    SpriteRenderer& cut = Show(Plain(Green, 60, 60));
    below.SetSortingOrder(3);
    cut.SetSortingOrder(5);
    Node& window = world.AddRoot("Window");
    window.SetScale(20);
    SpriteMask& mask = window.Add<SpriteMask>();
    SpriteRendererMaskHelper::Refresh(mask, cut);
    mask.SetRange(4, 6);
    const Node& copy = window.Copy(); // a copy of a mask is one mask, too
    EXPECT_EQ(Draw().At(5, 5), Green);
    EXPECT_EQ(Draw().At(15, 15), Red);
    EXPECT_EQ(Draw().At(35, 35), Red);
    const_cast<Node&>(copy).Destroy();
    window.SetActive(false);
    EXPECT_EQ(Draw().At(15, 15), Green);
}

TEST_F(PicturesTest, AGroupTurnsGreyAndBack)
{
    Node& group = world.AddRoot("Group");
    Node& off = group.AddChild("Off");
    SpriteRenderer& sprite = Show(Plain(Red), {}, off);
    sprite.GetNode().SetScale(100);
    off.SetActive(false);
    GreySpriteGroup& grey = group.Add<GreySpriteGroup>();
    grey.ChangeToGrey();
    off.SetActive(true); // also what was off has changed
    EXPECT_LT(Spread(Draw().At(0, 0)), 120);
    grey.ChangeToWhite();
    EXPECT_EQ(Draw().At(0, 0), Red);
}

TEST_F(PicturesTest, ACameraIsFilmedOnceAndTheLastWishCounts)
{
    Show(Plain(Green, 40, 40));
    Node& node = world.AddRoot("Film");
    node.Add<Camera>().SetHalfHeight(50);
    RenderTex& film = node.Add<RenderTex>();
    node.SetActive(false);
    std::vector<int> widths;
    std::string pixels;
    film.Clip(10, 10, [&] { widths.push_back(film.Screen()->Width()); });
    film.Clip(20, 20, [&] {
        widths.push_back(film.Screen()->Width());
        pixels = film.Screen()->Read();
    });
    for (int i = 0; i < 4; ++i)
        frame.Step(0.02);
    EXPECT_EQ(widths, std::vector{20});
    ASSERT_EQ(pixels.size(), 1600u);
    EXPECT_EQ(pixels.substr((10 * 20 + 10) * 4, 4), std::string("\0\xff\0\xff", 4));
    EXPECT_FALSE(node.IsActive());

    film.Clip(30, 30, [&] { widths.push_back(0); });
    node.SetActive(false);
    EXPECT_EQ(widths.size(), 2u) << "who waits is told in any case";
    film.Clip(30, 30, [&] { widths.push_back(0); });
    node.Destroy();
    frame.Step(0.02);
    EXPECT_EQ(widths.size(), 3u);
}

} // namespace
} // namespace fernhill
