/*
 * Follows pictures from their bytes to the screen: decoding, packing, storing, unpacking on demand
 * and finding them by name. Stored textures get functions that produce their pixels, and the tests
 * count the calls or give the half-size version another colour to see which one is used. Values in
 * Pixels are 0xAARRGGBB, while Picture::At returns 0xRRGGBBAA, so 0xff00ff00 is read back as
 * 0x00ff00ff.
 */
#include "engine/draw/DrawTest.h"

#include "engine/base/tasks/WorkerPool.h"
#include "engine/device/Archive.h"
#include "engine/draw/Pixels.h"
#include "engine/draw/ThriftyView.h"

#include <filesystem>
#include <fstream>
#include <thread>

namespace fernhill::engine {
namespace {

std::shared_ptr<Texture> Decoded(const std::string& bytes)
{
    return Texture::Decode(std::as_bytes(std::span(bytes)));
}

TEST_F(DrawTest, PicturesFromOutsideAreDecodedOrRefused)
{
    Show(Plain(0xff0000ff, 40, 20));
    const std::string file = testing::TempDir() + "fernhill_texture_test.png";
    ASSERT_TRUE(renderer.Capture()->WritePng(file));
    std::ifstream stream(file, std::ios::binary);
    const std::string png{std::istreambuf_iterator<char>(stream), {}};
    std::filesystem::remove(file);

    const auto texture = Decoded(png);
    ASSERT_TRUE(texture);
    const auto sprite = std::make_shared<SpriteData>();
    sprite->texture = texture;
    sprite->area = {0, 0, 100, 100};
    sprite->size = {100, 100};
    // The decoded picture is moved up by 20, so its red part reaches from 10 to 30. The sprite
    // below it ends at 10, so (19, 29) can be red only through the decoded one.
    Show(sprite, {0, 20}).SetSortingOrder(1);
    EXPECT_EQ(Draw().At(19, 29), 0xff0000ffu);

    std::string vast = png;
    // Byte 16 of a PNG is the highest one of its width, which becomes more than two billion.
    vast[16] = 0x7f;
    for (const std::string& bad : {std::string(), std::string("nothing"), png.substr(0, png.size() / 2), vast,
                                   std::string("\xff\xd8\xff\xe0 no jpeg")})
        EXPECT_FALSE(Decoded(bad)) << bad.size();
}

TEST(Pixels, EveningOutShrinksAGradientAndMovesNoChannelByMoreThanOne)
{
    constexpr int Side = 256;
    Pixels soft(Side, Side);
    // The middle channel reaches at most 255 * 5 / 8 + 255 / 8 = 159 + 31 = 190 and the lowest
    // 127, so none spills into the next.
    for (int i = 0; i < Side * Side; ++i)
        soft.values[size_t(i)] = 0xff000000u | uint32_t(i % Side * 5 / 8 + i / Side / 8) << 8 | uint32_t(i / Side / 2);
    soft.values[Side + 3] = 0xfe000000; // an edge of the picture is no gradient
    Pixels even = soft;
    even.EvenOut();
    EXPECT_LT(even.Compress().size(), soft.Compress().size());
    for (size_t i = 0; i < soft.values.size(); ++i)
        for (const int shift : {0, 8, 16})
            ASSERT_LE(std::abs(int(even.values[i] >> shift & 255) - int(soft.values[i] >> shift & 255)), 1) << i;
    EXPECT_EQ(even.values[Side + 3], soft.values[Side + 3]);
}

TEST_F(DrawTest, WhatIsSeenSmallShowsAllOfItsPixels)
{
    // One white column in four, odd in size, seen at a quarter: the card alone would find only black.
    constexpr int Width = 61, Height = 33;
    Pixels pixels(Width, Height);
    for (int i = 0; i < Width * Height; ++i)
        pixels.values[size_t(i)] = i % Width % 4 == 0 ? 0xffffffff : 0xff000000;
    const auto sprite = std::make_shared<SpriteData>();
    // The function holds its own copy of the pixels, so it can be called at any later time.
    sprite->texture = Texture::Stored(Width, Height, true, [pixels] { return pixels; });
    sprite->area = {0, 0, Width, Height};
    sprite->size = sprite->area.Size();
    Show(sprite).GetNode().SetScale(25);
    const Picture picture = Draw();
    // One white column in four averages to 255 / 4, about 64. Sampling single pixels would give 0
    // or 255, far outside the tolerance of 20.
    for (const float x : {-6.5f, -0.5f, 5.5f})
        EXPECT_NEAR(int(picture.At(x, 0) >> 24), 64, 20) << x;
}

TEST_F(DrawTest, ASmallWindowEnlargesHalfSizePicturesALittleAndThriftyCamerasMore)
{
    constexpr uint32_t Whole = 0xff00ff00, Half = 0xff0000ff;
    constexpr int Size = 64;
    const auto filled = [](int size, uint32_t color) {
        return [size, color] {
            Pixels pixels(size, size);
            std::ranges::fill(pixels.values, color);
            return pixels;
        };
    };
    const auto sprite = std::make_shared<SpriteData>(SpriteData{.area = {0, 0, Size, Size}, .size = {Size, Size}});
    // The two sizes differ in colour, so a pixel tells which one was used. The half-size picture
    // fits exactly at 50 percent and is enlarged 1.2 times at 60, 1.34 times at 67 and 1.5 times
    // at 75. The limit must lie between the first two, and with a ThriftyView between the last
    // two.
    sprite->texture = Texture::Stored(Size, Size, true, filled(Size, Whole), filled(Size / 2, Half));
    Node& node = Show(sprite).GetNode();
    const auto shown = [&](float percent) {
        node.SetScale(percent);
        return Draw().At(0, 0);
    };
    EXPECT_EQ(shown(60), shown(50));
    EXPECT_NE(shown(67), shown(50));
    camera.GetNode().Add<ThriftyView>();
    EXPECT_EQ(shown(67), shown(50));
    EXPECT_NE(shown(75), shown(50));
}

TEST_F(DrawTest, AStoredPictureCostsMemoryOnlyWhileItIsSeen)
{
    constexpr int Size = 64;
    // Atomic because a worker may do the unpacking, and shared so that the counter lives as long
    // as the stored function.
    const auto unpacked = std::make_shared<std::atomic<int>>();
    const auto sprite = std::make_shared<SpriteData>(SpriteData{.area = {0, 0, Size, Size}, .size = {Size, Size}});
    sprite->texture = Texture::Stored(Size, Size, true, [unpacked] {
        ++*unpacked;
        Pixels pixels(Size, Size);
        std::ranges::fill(pixels.values, 0xff00ff00);
        return pixels;
    });
    const auto wait = [this](int seconds) {
        for (int i = 0; i < seconds * 10; ++i)
            frame.Step(0.1);
    };
    frame.Time().UseVirtualTime(DateTime::Of(2026, 1, 1));
    Node& node = Show(sprite).GetNode();
    node.SetScale(30);
    EXPECT_EQ(Texture::ResidentBytes(), 0u);

    sprite->texture->Prefetch();
    EXPECT_EQ(Draw().At(0, 0), 0x00ff00ffu); // whether or not the worker is done
    // Twenty seconds on screen must neither drop the picture nor unpack it again. At 30 percent
    // the half size is enough, so 32 * 32 * 4 = 4096 bytes stay.
    wait(20);
    EXPECT_EQ(*unpacked, 1);
    EXPECT_EQ(Texture::ResidentBytes(), size_t(Size / 2 * Size / 2 * 4));

    node.SetActive(false);
    wait(10);
    EXPECT_EQ(Texture::ResidentBytes(), 0u);
    node.SetActive(true);
    EXPECT_EQ(Draw().At(0, 0), 0x00ff00ffu);
    // A picture of no size counts as unseen too, though its node is active.
    node.SetScale(0);
    wait(10);
    EXPECT_EQ(Texture::ResidentBytes(), 0u);
}

TEST_F(DrawTest, ASmallWindowUnpacksAFullPageOnlyForWhatRests)
{
    constexpr int Size = 1024;
    const auto unpacked = std::make_shared<std::atomic<int>>();
    const auto plain = [](int size) {
        Pixels pixels(size, size);
        std::ranges::fill(pixels.values, 0xff00ff00);
        return pixels;
    };
    const auto page = std::make_shared<SpriteData>(SpriteData{.area = {0, 0, 50, 50}, .size = {50, 50}});
    // Only the full page is counted. At 60 percent the half page will do; at 110 the full one is
    // wanted.
    page->texture = Texture::Stored(
        Size, Size, true,
        [unpacked, plain] {
            ++*unpacked;
            return plain(Size);
        },
        [plain] { return plain(Size / 2); });
    Node& item = Show(page).GetNode();
    const auto draw = [&](float scale, int frames) {
        for (; frames > 0; --frames) {
            item.SetScale(scale);
            frame.Step(1 / 60.0);
            // Waits for the workers after each frame, so the count depends on the number of frames
            // and not on the speed of the machine.
            while (WorkerPool::Current().IsBusy())
                std::this_thread::yield();
        }
    };
    draw(60, 30);
    // Ten frames are a sixth of a second, too short to be worth the full page; the 30 frames
    // further down are half a second and unpack it once.
    draw(110, 10); // it jumps up
    draw(60, 30);
    EXPECT_EQ(*unpacked, 0);
    draw(110, 30);
    EXPECT_EQ(*unpacked, 1);
}

TEST_F(DrawTest, AnAtlasComesFromItsArchive)
{
    AtlasFile atlas;
    atlas.pages = {{4, 2}};
    // The margin of 1 on the left is not part of the size, so "Right" is 2 wide in the page but
    // has the size {1, 2}.
    atlas.sprites = {{.name = "Left", .width = 2, .height = 2},
                     {.name = "Right", .x = 2, .width = 2, .height = 2, .margin = {1, 0, 0, 0}}};
    Pixels pixels(4, 2);
    for (size_t i = 0; i < 8; ++i)
        pixels.values[i] = i % 4 < 2 ? 0xffff0000 : 0xff00ff00;
    ArchiveWriter writer;
    writer.Add("town.spriteatlas", ToRecordJson(atlas));
    writer.Add("town.0.pixels", pixels.Compress());
    const std::string file = testing::TempDir() + "fernhill_atlas_test";
    writer.Write(file);
    const auto archive = Archive::Open(file);

    SpriteLibrary::Add("town", LoadAtlas(archive, "town"));
    // The path goes away before the first draw; whatever is still read then must come through the
    // open archive.
    std::filesystem::remove(file);
    ASSERT_TRUE(SpriteLibrary::Find("Right"));
    EXPECT_EQ(SpriteLibrary::Find("Right")->size, (Vec2{1, 2}));
    SpriteRenderer& shown = Show(SpriteLibrary::Find("town", "Left"));
    shown.GetNode().SetScale(1000);
    EXPECT_EQ(Draw().At(-5, 5), 0xff0000ffu);
    SpriteLibrary::Remove("town");
    EXPECT_FALSE(SpriteLibrary::Find("Right"));
    EXPECT_EQ(Draw().At(-5, 5), 0xff0000ffu); // who shows it keeps it
    EXPECT_THROW(LoadAtlas(archive, "city"), GameError);
}

TEST(SpriteLibrary, WhatAnAtlasTakesAlongAnotherMayStillHave)
{
    const auto make = [](const char* name) { return std::make_shared<const SpriteData>(SpriteData{.name = name}); };
    const Sprite summer = make("Tree"), winter = make("Tree");
    SpriteLibrary::Add("summer", {summer, make("Sun")});
    SpriteLibrary::Add("winter", {winter});
    // Where two atlases have the same name, the one added first is found without naming an atlas.
    // Removing it brings the other one forward instead of losing the name.
    EXPECT_EQ(SpriteLibrary::Find("Tree"), summer);
    EXPECT_EQ(SpriteLibrary::Find("winter", "Tree"), winter);
    SpriteLibrary::Remove("summer");
    EXPECT_EQ(SpriteLibrary::Find("Tree"), winter);
    EXPECT_FALSE(SpriteLibrary::Find("Sun"));
    SpriteLibrary::Remove("winter");
    EXPECT_FALSE(SpriteLibrary::Find("Tree"));
}

} // namespace
} // namespace fernhill::engine
