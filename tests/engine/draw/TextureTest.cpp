#include "engine/draw/DrawTest.h"

#include "engine/device/Archive.h"

#include <filesystem>
#include <fstream>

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
    Show(sprite, {0, 20}).SetSortingOrder(1);
    EXPECT_EQ(Draw().At(19, 29), 0xff0000ffu);

    std::string vast = png;
    vast[16] = 0x7f;
    for (const std::string& bad : {std::string(), std::string("nothing"), png.substr(0, png.size() / 2), vast,
                                   std::string("\xff\xd8\xff\xe0 no jpeg")})
        EXPECT_FALSE(Decoded(bad)) << bad.size();
}

TEST_F(DrawTest, WhatIsSeenSmallShowsAllOfItsPixels)
{
    // One white column in four, odd in size, seen at a quarter: the card alone would find only black.
    constexpr int Width = 61, Height = 33;
    const auto pixels = std::make_shared<std::vector<uint32_t>>();
    for (int i = 0; i < Width * Height; ++i)
        pixels->push_back(i % Width % 4 == 0 ? 0xffffffff : 0xff000000);
    const auto sprite = std::make_shared<SpriteData>();
    sprite->texture = Texture::FromPixels(Width, Height, std::as_bytes(std::span(*pixels)), true, pixels);
    sprite->area = {0, 0, Width, Height};
    sprite->size = sprite->area.Size();
    Show(sprite).GetNode().SetScale(25);
    const Picture picture = Draw();
    for (const float x : {-6.5f, -0.5f, 5.5f})
        EXPECT_NEAR(int(picture.At(x, 0) >> 24), 64, 20) << x;
}

TEST_F(DrawTest, AnAtlasComesFromItsArchive)
{
    AtlasFile atlas;
    atlas.pages = {{4, 2}};
    atlas.sprites = {{.name = "Left", .width = 2, .height = 2},
                     {.name = "Right", .x = 2, .width = 2, .height = 2, .margin = {1, 0, 0, 0}}};
    std::string pixels;
    for (int i = 0; i < 8; ++i)
        pixels += i % 4 < 2 ? std::string("\0\0\xff\xff", 4) : std::string("\0\xff\0\xff", 4);
    ArchiveWriter writer;
    writer.Add("town.spriteatlas", ToRecordJson(atlas));
    writer.Add("town.0.pixels", pixels);
    const std::string file = testing::TempDir() + "fernhill_atlas_test";
    writer.Write(file);
    const auto archive = Archive::Open(file);

    SpriteLibrary::Add("town", LoadAtlas(archive, "town"));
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
