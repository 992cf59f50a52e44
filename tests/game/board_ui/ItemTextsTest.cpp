#include "game/board_ui/bar/ItemTexts.h"

namespace fernhill::tests {

TEST(ItemTexts, TimesDropNoHoursOrDays)
{
    const struct {
        int seconds;
        const char *onTile, *duration, *inBar;
    } cases[] = {
        {-70, "", "", ""},
        {0, "", "", ""},
        {59, "59s", "59s", "59s"},
        {60, "1m", "1m", "1m0s"},
        {3661, "61m1s", "1h1m1s", "1h1m1s"},
        {25 * 3600, "1500m", "25h", "25h0m0s"},
    };
    for (const auto& one : cases) {
        EXPECT_EQ(ItemTexts::MinutesAndSeconds(one.seconds), one.onTile);
        EXPECT_EQ(ItemTexts::Duration(one.seconds), one.duration);
        EXPECT_EQ(ItemTexts::Countdown(one.seconds), one.inBar);
    }
}

} // namespace fernhill::tests
