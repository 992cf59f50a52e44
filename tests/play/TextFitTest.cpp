/*
 * Shows a tip that is too long for one line and checks that its background stays within the
 * screen's width.
 */
#include "framework/states/StateUI.h"
#include "game/hud/messages/UIGameTips.h"
#include "support/Game.h"

namespace fernhill::tests {
namespace {

TEST(TextFit, ALongTipWrapsAndStaysOnTheScreen)
{
    Game game;
    game.RunToMap();
    UIGameTips& tips = *Windows().Get<UIGameTips>();
    tips.ShowTextTips("Three building orders are waiting already. Finish one of them first, then come back!", 2);
    game.Run(1);
    const Box pill = Canvas::OnScreen(*tips.transform->Find("ImageBG"));
    EXPECT_GT(pill.x, 0);
    EXPECT_LT(pill.x + pill.width, 1080);
    // An empty answer means that no label's text runs out of its box.
    EXPECT_EQ(OverflowingTexts(tips.transform->GetAllInChildren<Label>()), "");
}

} // namespace
} // namespace fernhill::tests
