/*
 * Checks how text is counted, wrapped, shrunk and placed, and how it looks when drawn. Laid makes
 * a layout without a window for the tests that only measure; the last test draws one through Sign
 * and counts lit pixels.
 */
#include "engine/draw/DrawTest.h"
#include "engine/draw/Text.h"

namespace fernhill::engine {
namespace {

TextLayout Laid(std::string_view text, Vec2 box = {}, const TextStyle& style = {})
{
    TextLayout layout;
    layout.Set(text, style, box);
    return layout;
}

TEST(TextLayout, CountsLettersWithoutTags)
{
    // Letters are characters, not bytes, and a sprite tag counts as one. The line break is not
    // counted: 3 + 5 = 8. Whatever is no valid tag stays as plain text, so a closing tag with
    // nothing open and an unknown name give 4 + 9 = 13.
    const std::pair<const char*, int> cases[] = {
        {"", 0},
        {"Bread", 5},
        {"<b>Br</b>e<color=#ff0000>ad</color>", 5},
        {"<size=20><size=150%>a</size>b</size>", 2},
        {"<sprite=Nobody>x", 2},
        {"1 < 2 > 0", 9},
        {"<b", 2},
        {"</b><unknown>", 13},
        {"Käse 🥐", 6},
        {"two\nlines", 8},
    };
    for (const auto& [text, letters] : cases)
        EXPECT_EQ(Laid(text).LetterCount(), letters) << text;

    TextStyle typed;
    typed.tags = false;
    EXPECT_EQ(Laid("<b>x</b>", {}, typed).LetterCount(), 8);
}

TEST(TextLayout, WrapsAndShrinksToItsBox)
{
    const char* const text = "Bring the baker three loaves";
    const TextLayout line = Laid(text);
    EXPECT_EQ(line.LineCount(), 1);

    const TextLayout wrapped = Laid(text, {line.Size().x * 0.6f, 0});
    EXPECT_EQ(wrapped.LineCount(), 2);
    EXPECT_FLOAT_EQ(line.HeightFor(line.Size().x * 0.6f), wrapped.Size().y);

    TextStyle style;
    style.smallest = 10;
    // Half the width and the height of one line: at half the font size the text fits on one line,
    // so it need not shrink further.
    const TextLayout shrunk = Laid(text, {line.Size().x / 2, line.Size().y}, style);
    EXPECT_GE(shrunk.FontSize(), style.size / 2 - 1);
    EXPECT_LT(shrunk.FontSize(), style.size);
    EXPECT_LE(shrunk.Size().y, line.Size().y + 1);
}

TEST(TextLayout, ACentredTextLeavesNoSingleWordForItsLastLine)
{
    struct Case {
        std::string text, width; // of the box: as wide as this text
        int firstLine;           // its letters
    };
    // Filled greedily, the first text would leave "again!" alone, so it breaks after "The honey
    // cottage ", which has 18 letters with its spaces. The second leaves two words anyway and
    // keeps its full first line of 22.
    const Case cases[] = {
        {"The honey cottage is a home again!", "The honey cottage is a home", 18},
        {"Bring the baker three fresh loaves", "Bring the baker three", 22}, // is even enough
        {"Rhododendronhedge to go", "Rhododendronhedge ", 18},               // no word is broken for it
    };
    for (const auto& [text, width, firstLine] : cases) {
        const TextLayout layout = Laid(text, {Laid(width).Size().x + 1, 0});
        EXPECT_EQ(layout.LineCount(), 2) << text;
        // Here y grows downwards, so the smaller one belongs to the line above.
        EXPECT_LT(layout.LetterBox(firstLine - 1).y, layout.LetterBox(firstLine).y) << text;
    }
}

TEST(TextLayout, LettersStandWhereTheyAreDrawn)
{
    TextStyle style;
    style.align = Align::Right;
    style.valign = VAlign::Top;
    const TextLayout layout = Laid("ab", {300, 100}, style);
    const Box a = layout.LetterBox(0), b = layout.LetterBox(1);
    EXPECT_FLOAT_EQ(a.Right(), b.x);
    EXPECT_NEAR(b.Right(), 300, 0.1f);
    EXPECT_NEAR(a.y, 0, 0.1f);
}

struct Sign final : Drawable {
    void Draw(Painter& painter) override { layout.Draw(painter, GetNode().ToWorld(), box, {}); }
    TextLayout layout;
    Box box{-50, -20, 100, 40};
    COMPONENT(Sign, Component, FIELD(m_sortingOrder, "order"))
};

TEST_F(DrawTest, CapitalsStandInTheMiddleAndLettersCanBeHidden)
{
    Sign& sign = world.AddRoot("Sign").Add<Sign>();
    TextStyle style;
    style.size = 40;
    style.color = {1, 1, 1, 1};
    // The layout gets the size of the box it is later drawn into; the two must agree for the text
    // to stand in its middle.
    sign.layout.Set("II", style, sign.box.Size());
    const auto inked = [&](Box part) {
        const Picture picture = Draw();
        int count = 0;
        for (float y = part.y; y < part.Top(); ++y) {
            // Counts pixels whose red is above 128, which is enough for white text on black. The
            // added 0.5 aims at the middle of a pixel.
            for (float x = part.x; x < part.Right(); ++x)
                count += picture.At(x + 0.5f, y + 0.5f) >> 24 > 128;
        }
        return count;
    };
    const int upper = inked({-50, 0, 100, 30}), lower = inked({-50, -30, 100, 30});
    EXPECT_GT(upper, 100);
    EXPECT_NEAR(upper, lower, upper / 8);

    // The hidden letter keeps its room, so the first one stays left of the middle. A strip of 4
    // pixels between the two is left out of the counts.
    sign.layout.ShowLetters(1);
    EXPECT_GT(inked({-50, -30, 48, 60}), 100);
    EXPECT_EQ(inked({2, -30, 48, 60}), 0);
    sign.layout.ShowLetters(-1);
    sign.layout.SetLetterAlpha(0, 0);
    EXPECT_EQ(inked({-50, -30, 48, 60}), 0);
    EXPECT_GT(inked({2, -30, 48, 60}), 100);
}

} // namespace
} // namespace fernhill::engine
