/*
 * Builds small scenes on the DrawTest fixture, draws them offscreen and checks the result. Show
 * hangs a sprite into the world, Draw captures the window, and At reads one pixel by its world
 * place. Tests of the effort spent call frame.Step instead and read the counts in
 * renderer.LastFrame(). The scene lives on between the draws of a test, so a row of changes works
 * on what the earlier rows left behind.
 */
#include "engine/draw/DrawTest.h"
#include "engine/scene/Particles.h"
#include "support/WindowPicture.h"

namespace fernhill::engine {
namespace {

// In the order that Picture::At puts together, 0xRRGGBBAA. Pixel strings for FromPixels run blue,
// green, red, alpha, hence the shifts 8, 16, 24, 0 below.
constexpr uint32_t Red = 0xff0000ff, Green = 0x00ff00ff, Blue = 0x0000ffff, Black = 0x000000ff;

TEST_F(DrawTest, HigherOrdersNearerOnesAndLaterOnesCoverOthers)
{
    // Each row: how the second of two pictures at one place stands to the first, and which one is seen.
    struct Case {
        const char* what;
        int order;
        float z;
        uint32_t seen;
    };
    SpriteRenderer& first = Show(Plain(Red));
    SpriteRenderer& second = Show(Plain(Green));
    // Each row sets both order and depth, so none depends on the row before. Depth counts only
    // between equal orders: order -1 at z -1 still lies below order 0 at z 0.
    for (const Case& c : {Case{"later in the tree", 0, 0, Green},
                          {"farther away", 0, 1, Red},
                          {"nearer", 0, -1, Green},
                          {"lower order, though nearer", -1, -1, Red},
                          {"higher order, though farther", 1, 1, Green}}) {
        second.SetSortingOrder(c.order);
        second.GetNode().SetPosition({0, 0, c.z});
        EXPECT_EQ(Draw().At(0, 0), c.seen) << c.what;
    }
    second.SetSortingOrder(0);
    second.GetNode().SetPosition({});
    first.GetNode().SetAsLastSibling();
    EXPECT_EQ(Draw().At(0, 0), Red);
}

TEST_F(DrawTest, AGroupIsSortedAsOne)
{
    // The group has the scale of 100 itself, as Show gives a child the scale 1. The child's order
    // of 50 counts only inside the group; what competes with the green one's 1 is the group's own
    // order.
    Node& group = world.AddRoot("Group");
    group.SetScale(100);
    SortingGroup& sorting = group.Add<SortingGroup>();
    Show(Plain(Red), {}, group).SetSortingOrder(50);
    Show(Plain(Green)).SetSortingOrder(1);
    EXPECT_EQ(Draw().At(0, 0), Green);
    sorting.SetOrder(2);
    EXPECT_EQ(Draw().At(0, 0), Red);
    group.SetActive(false);
    EXPECT_EQ(Draw().At(0, 0), Green);
}

TEST_F(DrawTest, TintsAreTheSameForUprightAndTurnedPictures)
{
    // The two go different ways through the software driver.
    camera.SetClear(Camera::Clear::Color, {0, 0, 1, 1});
    // White, so the pixel shows the tint itself. At alpha 0.2 over blue, green gives 0.2 * 255 =
    // 51 = 0x33 and blue keeps 0.8 * 255 = 204 = 0xcc.
    SpriteRenderer& shown = Show(Plain(0xffffffff, 40, 40));
    for (const float angle : {0.0f, 10.0f}) {
        shown.GetNode().SetAngles({0, 0, angle});
        for (const auto& [tint, seen] :
             {std::pair(Color{1, 0, 0, 1}, 0xff0000ffu), {Color{0, 1, 0, 0.2f}, 0x0033ccffu}}) {
            shown.SetColor(tint);
            const uint32_t pixel = Draw().At(1, 1);
            for (const int shift : {8, 16, 24, 0})
                EXPECT_NEAR(int(pixel >> shift & 255), int(seen >> shift & 255), 2)
                    << angle << " " << std::hex << pixel;
        }
    }
}

TEST_F(DrawTest, BordersKeepTheirSizeAndMarginsReachBeyond)
{
    // One pixel of glow, one of border, one inside.
    std::string pixels;
    for (int y = 0; y < 5; ++y) {
        for (int x = 0; x < 5; ++x) {
            const int edge = std::min({x, y, 4 - x, 4 - y});
            for (const int shift : {8, 16, 24, 0})
                pixels += char((edge == 0 ? Blue : edge == 1 ? Red : Green) >> shift);
        }
    }
    const auto sprite = FromPixels(5, 5, pixels);
    sprite->margin = sprite->border = {1, 1, 1, 1};
    sprite->size = {3, 3};
    SpriteRenderer& shown = Show(sprite);
    shown.SetMode(SpriteRenderer::Mode::Sliced);
    // At scale 100 this is a box of 40 by 20 pixels. Its sides lie 20 and 10 from the middle: red
    // is the last pixel inside, blue the first outside, and 21.5 is beyond the glow.
    shown.SetSize({0.4f, 0.2f});
    const Picture picture = Draw();
    for (const float side : {-1.0f, 1.0f}) {
        EXPECT_EQ(picture.At(side * 20.5f, 0), Blue);
        EXPECT_EQ(picture.At(side * 19.5f, 0), Red);
        EXPECT_EQ(picture.At(side * 18.4f, 0), Green);
        EXPECT_EQ(picture.At(0, side * 10.5f), Blue);
        EXPECT_EQ(picture.At(0, side * 9.5f), Red);
        EXPECT_EQ(picture.At(0, side * 8.4f), Green);
    }
    EXPECT_EQ(picture.At(21.5f, 0), Black);
}

TEST_F(DrawTest, CornersTooLargeForTheBoxShrinkAsAWhole)
{
    std::string pixels; // red ends, green between them
    for (int i = 0; i < 20 * 20; ++i) {
        for (const int shift : {8, 16, 24, 0})
            pixels += char((i % 20 < 8 || i % 20 >= 12 ? Red : Green) >> shift);
    }
    const auto sprite = FromPixels(20, 20, pixels);
    sprite->border = {8, 8, 8, 8};
    SpriteRenderer& shown = Show(sprite);
    shown.SetMode(SpriteRenderer::Mode::Sliced);
    // The box is 40 by 4 pixels, but two corners of 8 want a height of 16. Everything shrinks to 4
    // / 16, so the red ends are 2 pixels wide too; if only the height shrank, -16 would still be
    // red.
    shown.SetSize({0.4f, 0.04f}); // a quarter of the room that the corners want
    const Picture picture = Draw();
    EXPECT_EQ(picture.At(-19, 0), Red);
    EXPECT_EQ(picture.At(-16, 0), Green);
    EXPECT_EQ(picture.At(16, 0), Green);
}

TEST_F(DrawTest, OnlyAChangedFrameIsDrawn)
{
    const auto drawn = [&] {
        frame.Step(0.1);
        return renderer.LastFrame().pictures > 0;
    };
    SpriteRenderer& shown = Show(Plain(Red));
    const auto material = Material::Create("Saturation");
    shown.SetMaterial(material);
    EXPECT_TRUE(drawn());
    EXPECT_FALSE(drawn());

    // Each change must cause one drawn frame and no second one. The rows share one sprite and run
    // in this order. Material, window and texture change without any call to the sprite's
    // renderer, and must be noticed all the same.
    const std::pair<const char*, std::function<void()>> changes[] = {
        {"moved", [&] { shown.GetNode().SetPosition({5, 0}); }},
        {"switched off", [&] { shown.SetEnabled(false); }},
        {"switched on", [&] { shown.SetEnabled(true); }},
        {"its material", [&] { material->SetFloat("saturation", 0.5f); }},
        {"the window", [&] { window->Resize(120, 100); }},
        {"its atlas is gone", [&] { shown.GetSprite()->texture->Release(); }},
    };
    for (const auto& [what, change] : changes) {
        change();
        EXPECT_TRUE(drawn()) << what;
        EXPECT_FALSE(drawn()) << what;
    }
}

TEST_F(DrawTest, ChangedPartsMakeTheSamePictureAsAWholeOne)
{
    const auto texture = RenderTexture::Create(20, 20);
    Camera& filming = world.AddRoot("Filming").Add<Camera>();
    // So far out that the main camera sees the filmed sprite only through the texture.
    filming.GetNode().SetPosition({100000, 100000});
    filming.SetHalfHeight(10);
    filming.SetTarget(*texture);
    SpriteRenderer& filmed = Show(Plain(Red, 10, 10), {100000, 100000});
    const auto film = std::make_shared<SpriteData>(
        SpriteData{.texture = texture, .area = {0, 0, 20, 20}, .size = {20, 20}, .pivot = {0.5f, 0.5f}});

    Show(Plain(Blue, 100, 100));
    for (int i = 0; i < 20; ++i)
        Show(Plain(Green, 8, 8), {float(i % 5) * 20 - 40, float(i / 5) * 25 - 40});
    // Half transparent and partly below the next one, so a wrong order or a part drawn twice would
    // change the colour. With widths of 12 around -35 and -30, they share the strip from -36 to
    // -29.
    SpriteRenderer& moving = Show(Plain(0x80000080, 12, 12), {-35, -35});
    SpriteRenderer& upper = Show(Plain(Red, 12, 12), {-30, -30});
    Show(film, {30, 30});
    const auto written = Texture::Empty(10, 10);
    Show(std::make_shared<SpriteData>(SpriteData{.texture = written, .area = {0, 0, 10, 10}, .size = {10, 10}}),
         {30, -30});
    const auto blur = Material::Create("Blur");
    const auto filter = Material::Create("Saturation");
    filter->SetFloat("saturation", 0);
    Ref<SpriteRenderer> added;

    // The order of the rows matters: "one goes" destroys what "one comes" added, and "the blur
    // grows" needs the blur set just before. The moves after the filter, the window and the camera
    // try a small change right after a large one. The texture row writes 5 by 5 pixels of 4 bytes,
    // 20 bytes a row.
    const std::pair<const char*, std::function<void()>> changes[] = {
        {"all is new", [] {}},
        {"one moves", [&] { moving.GetNode().SetPosition({-28, -33}); }},
        {"one turns", [&] { moving.GetNode().SetAngles({0, 0, 30}); }},
        {"one changes its place in the order", [&] { upper.SetSortingOrder(-1); }},
        {"one comes", [&] { added = Show(Plain(Red), {0, 3}); }},
        {"one is blurred", [&] { upper.SetMaterial(blur); }},
        {"the blur grows", [&] { blur->SetFloat("radius", 9); }},
        {"one goes", [&] { added->GetNode().Destroy(); }},
        {"a filmed one moves", [&] { filmed.GetNode().SetPosition({100004, 100003}); }},
        {"a texture is written", [&] { written->Write(2, 2, 5, 5, std::string(100, '\xff').data(), 20); }},
        {"the camera has a filter", [&] { camera.SetFilter(filter); }},
        {"one moves below it", [&] { moving.GetNode().SetPosition({5, 5}); }},
        {"the filter goes", [&] { camera.SetFilter(nullptr); }},
        {"one moves again", [&] { moving.GetNode().SetPosition({9, 5}); }},
        {"the window grows", [&] { window->Resize(120, 110); }},
        {"one moves in it", [&] { moving.GetNode().SetPosition({-9, 5}); }},
        {"the camera moves", [&] { camera.GetNode().SetPosition({3, 3}); }},
        {"one moves back", [&] { moving.GetNode().SetPosition({9, 5}); }},
    };
    for (const auto& [what, change] : changes) {
        change();
        frame.Step(0.1);
        EXPECT_LE(tests::PictureError(renderer, *window), 2) << what;
    }
}

TEST_F(DrawTest, ManySmallChangesAreDrawnAtOnce)
{
    constexpr int Size = 2000, Drops = 20;
    window->Resize(Size, Size);
    camera.SetHalfHeight(Size / 2);
    const Sprite drop = Plain(Blue);
    std::vector<Ref<SpriteRenderer>> rain;
    // The drops stand on a diagonal from -900 to 810, far apart in a large window. They share a
    // texture, so all 20 must still go out in one batch.
    for (int i = 0; i < Drops; ++i)
        rain.push_back(Show(drop, {float(i) * 90 - 900, float(i) * 90 - 900}));
    for (int fall = 0; fall < 3; ++fall) {
        for (const Ref<SpriteRenderer>& one : rain)
            one->GetNode().SetPosition(one->GetNode().Position() - Vec3{0, 5, 0});
        frame.Step(0.1);
        EXPECT_EQ(renderer.LastFrame().batches, 1);
    }
}

TEST_F(DrawTest, OnlyWhatCoversOthersNeedsAnotherDrawCall)
{
    const Sprite red = Plain(Red), green = Plain(Green);
    // Pictures 10 wide and 15 apart leave gaps of 5. As none touches another, their order is free,
    // and one batch for each of the two textures is enough although the colours alternate.
    for (int i = 0; i < 6; ++i)
        Show(i % 2 ? green : red, {float(i) * 15 - 40, 0});
    frame.Step(0.1);
    EXPECT_EQ(renderer.LastFrame().batches, 2);

    Show(red, {-20, 3});   // covers a green one,
    Show(green, {20, 3});  // and this one the newest of the others
    Show(green, {-17, 0}); // covers the red one
    const Picture picture = Draw();
    // The first two points lie where just one of the overlapping pictures reaches. At the other
    // two the picture added last must win, so gathering by texture may not change what covers
    // what.
    const std::pair<Vec2, uint32_t> seen[] = {{{-23, 6}, Red}, {{-29, -4}, Green}, {{-17, 3}, Green}, {{20, 3}, Green}};
    for (const auto& [at, color] : seen)
        EXPECT_EQ(picture.At(at.x, at.y), color) << at.x << ", " << at.y;
}

TEST_F(DrawTest, AFilmedPictureMovesAsAWhole)
{
    for (int i = 0; i < 9; ++i)
        Show(Plain(i % 2 ? Green : Red, 3 + i, 9), {float(i) * 11 - 44, float(i * i % 7) * 13 - 40});
    const Picture before = Draw();
    for (const auto& [right, down] : {std::pair(30, 0), {-7, 0}, {0, 60}, {0, -13}}) {
        const auto texture = renderer.Capture();
        ASSERT_TRUE(texture->Shift(right, down));
        const Picture moved{before.width, before.height, texture->Read()};
        // Only what was in the picture before is compared, not the strip that comes in. After a
        // move of 60 down, rows 60 to 99 must hold the old rows 0 to 39.
        for (int y = std::max(0, down); y < std::min(100, 100 + down); ++y) {
            for (int x = std::max(0, right); x < std::min(100, 100 + right); ++x) {
                const size_t now = size_t(y * 100 + x) * 4, then = size_t((y - down) * 100 + x - right) * 4;
                ASSERT_EQ(moved.pixels.substr(now, 4), before.pixels.substr(then, 4)) << x << ", " << y;
            }
        }
    }
}

TEST_F(DrawTest, CamerasSeeTheirLayersInTheirPartOfTheScreen)
{
    Show(Plain(Red));
    Show(Plain(Green)).GetNode().SetLayer("Upper");
    camera.SetLayerMask(1);
    Camera& upper = world.AddRoot("Upper").Add<Camera>();
    upper.SetHalfHeight(25);
    upper.SetOrder(1);
    // The upper half of the window: 50 pixels for 50 units, so again one to one. The middle of
    // this view falls on 25 in the window. As nothing is cleared, the red picture of the first
    // camera stays visible at (0, 2).
    upper.SetViewport({0, 0.5f, 1, 0.5f});
    upper.SetClear(Camera::Clear::Nothing);
    upper.SetLayerMask(1u << world.LayerIndex("Upper"));
    const Picture picture = Draw();
    EXPECT_EQ(picture.At(0, 2), Red);
    EXPECT_EQ(picture.At(0, 25), Green);
}

TEST_F(DrawTest, AFilmedPictureStandsUprightAndIsFreshInTheSameFrame)
{
    const auto target = RenderTexture::Create(20, 20);
    Camera& filming = world.AddRoot("Filming").Add<Camera>();
    filming.GetNode().SetPosition({100000, 100000});
    filming.SetHalfHeight(10);
    // This camera comes after the main one in order, yet its target must be ready when the main
    // one shows it.
    filming.SetOrder(5);
    filming.SetTarget(*target);
    SpriteRenderer& filmed = Show(Plain(Red, 20, 10), {100000, 100005});

    const auto shown = std::make_shared<SpriteData>();
    shown->texture = target;
    shown->area = {0, 0, 20, 20};
    shown->size = {20, 20};
    Show(shown);
    Picture picture = Draw();
    EXPECT_EQ(picture.At(0, 5), Red);
    EXPECT_EQ(picture.At(0, -5), Black);
    filmed.GetNode().SetPosition({100000, 99995});
    picture = Draw();
    EXPECT_EQ(picture.At(0, 5), Black);
    EXPECT_EQ(picture.At(0, -5), Red);
}

struct Clipped final : Drawable {
    void Draw(Painter& painter) override
    {
        painter.PushClip({-20, -20, 30, 40});
        // Boxes are x, y, width, height. The first clip leaves x from -20 to 10 and y from -20 to
        // 20, the second x from 0 to 50; together x from 0 to 10 remains.
        painter.PushClip({0, -50, 50, 100});
        painter.Quad(*sprite->texture, sprite->area, Matrix(), {-40, -40, 80, 80}, {});
        painter.PopClip();
        painter.PopClip();
        // Left of both clips, so it shows only if neither is still in force.
        painter.Quad(*sprite->texture, sprite->area, Matrix(), {-45, 0, 5, 5}, {});
    }
    Sprite sprite;
    COMPONENT(Clipped, Component, FIELD(m_sortingOrder, "order"))
};

TEST_F(DrawTest, ClipsCutEachOtherAndEnd)
{
    Clipped& clipped = world.AddRoot("Clipped").Add<Clipped>();
    clipped.sprite = Plain(Red);
    const Picture picture = Draw();
    const std::pair<Vec2, uint32_t> seen[] = {{{1, 0}, Red},    {{9, 19}, Red},   {{-1, 0}, Black},
                                              {{11, 0}, Black}, {{5, 21}, Black}, {{-42, 2}, Red}};
    for (const auto& [at, color] : seen)
        EXPECT_EQ(picture.At(at.x, at.y), color) << at.x << ", " << at.y;
}

TEST_F(DrawTest, ParticlesAreDrawnWithoutFurtherAdo)
{
    Particles& particles = world.AddRoot("Effect").Add<Particles>();
    // One particle, 30 wide although its picture has 10, so (14, 14) is red only if the plan's
    // scale is applied.
    particles.SetPlan(OneSpark(Red));
    frame.Step(0.1);
    EXPECT_EQ(Draw().At(14, 14), Red);
    SpriteLibrary::Remove("effects");
    EXPECT_EQ(Draw().At(14, 14), Red); // until the last particle has gone
}

} // namespace
} // namespace fernhill::engine
