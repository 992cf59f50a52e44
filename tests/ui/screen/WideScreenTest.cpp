#include "ui/screen/WideScreen.h"

#include <gtest/gtest.h>

namespace fernhill {
namespace {

TEST(WideScreen, TheTrayIsAsHighAsTheWindowUntilTheBenchBesideItWouldBecomeIllegible)
{
    struct Case {
        Vec2 window;
        Vec2 tray;          // pixels
        float bench, scale; // pixels; of its content
    };
    for (const Case& c : {Case{{1366, 768}, {588, 745}, 740, 1}, Case{{1920, 1080}, {827, 1048}, 1040, 1},
                          Case{{1280, 1000}, {766, 971}, 465, 0.72f}, Case{{922, 768}, {472, 598}, 413, 0.83f},
                          Case{{1843, 768}, {588, 745}, 864, 1}, Case{{1366, 600}, {460, 583}, 675, 1.07f}}) {
        const WideScreen screen = WideScreen::Of(c.window);
        EXPECT_NEAR(screen.trayScale * screen.pixels * 1008, c.tray.x, 1) << c.window.x;
        EXPECT_NEAR(screen.trayScale * screen.pixels * 1278, c.tray.y, 1) << c.window.x;
        EXPECT_NEAR(screen.bench.x * screen.benchScale * screen.pixels, c.bench, 1) << c.window.x;
        EXPECT_NEAR(screen.benchScale, c.scale, 0.01f) << c.window.x;
        EXPECT_GE(screen.benchScale * screen.pixels, 0.3999f) << c.window.x;

        const float left = screen.width / 2 + screen.trayMiddle.x - screen.trayScale * 504;
        EXPECT_GE(left + 0.01f, WideScreen::Margin + screen.bench.x * screen.benchScale) << "the tray covers the bench";
    }
}

TEST(WideScreen, TwoRowsOfCardsAreAsLargeAsOne)
{
    const Vec2 box{1392, 922};
    for (const size_t orders : {1u, 4u, 5u, 8u}) {
        const CardRows rows = CardRows::Of(std::vector<float>(orders, 290), {}, box, 0.8f);
        EXPECT_FLOAT_EQ(rows.scale, 1) << orders;
        EXPECT_EQ(rows.count, orders < 5 ? 1u : 2u);
    }
}

TEST(WideScreen, CardsShrinkUntilAllRowsFitAndThenScroll)
{
    const std::vector<float> features{230, 230, 210};
    const Vec2 box{1374, 922};
    constexpr float Least = 0.4f / 0.48f;
    struct Case {
        std::vector<float> orders;
        float scale;
        bool fits;
    };
    for (const Case& c :
         {Case{{312, 284, 368, 312, 284, 312}, 1, true}, Case{{312, 284, 368, 312, 284, 312, 284}, 0.88f, true},
          Case{{312, 284, 368, 312, 284, 312, 284, 368, 368}, 0.84f, false}}) {
        const CardRows rows = CardRows::Of(c.orders, features, box, Least);
        EXPECT_FLOAT_EQ(rows.scale, c.scale) << c.orders.size();
        EXPECT_EQ(rows.height * rows.scale <= box.y, c.fits) << c.orders.size();
        std::vector<float> widths = c.orders;
        widths.insert(widths.end(), features.begin(), features.end());
        for (size_t i = 0; i < widths.size(); ++i) {
            EXPECT_LE((rows.places[i].x + widths[i]) * rows.scale, box.x + 0.01f) << i;
            for (size_t j = i + 1; j < widths.size(); ++j) {
                const bool isApart = rows.places[i].y != rows.places[j].y ||
                                     rows.places[i].x + widths[i] <= rows.places[j].x ||
                                     rows.places[j].x + widths[j] <= rows.places[i].x;
                EXPECT_TRUE(isApart) << i << " covers " << j;
            }
        }
    }
}

TEST(WideScreen, TheLorryStandsInViewWhereASmallerFeatureHasToScroll)
{
    const CardRows rows = CardRows::Of(std::vector<float>(5, 288), {230, 230, 440}, {938, 922}, 0.8f);
    EXPECT_EQ(rows.count, 3u);
    EXPECT_EQ(rows.places.back().y, CardRows::First + CardRows::Pitch);
}

} // namespace
} // namespace fernhill
