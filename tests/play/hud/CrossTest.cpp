#include "game/ShowWindow.h"
#include "support/Game.h"

namespace fernhill::tests {
namespace {

bool IsPopUpWithCross(const UIWindow& window)
{
    return window.GetPrefabRenderNodePath().starts_with("UI/PopUp") &&
           std::ranges::any_of(window.transform->GetAllInChildren<Button>(),
                               [](const Ref<Button>& button) { return button->GetNode().Tag() == "Cross"; });
}

TEST(Cross, AClickBesideItsWindowPressesItToo)
{
    constexpr std::string_view Busy[] = {"UIRewardCalender", "UIBingoCommit"}; // it does more than to close them
    HeadlessGame game({.size = {1366, 768}});
    game.RunToMap();
    int closed = 0;
    ShowWindow::ForEach(game, 1, [&](const std::string& name) {
        const Ref<UIWindow> window = Windows().CurrentPop();
        if (!window || window->Name() != name || !IsPopUpWithCross(*window) || Contains(Busy, name))
            return;
        game.TapAt({4, 400});
        game.Run(0.8);
        EXPECT_NE(Windows().CurrentPop(), window) << name;
        ++closed;
    });
    EXPECT_GT(closed, 60);
}

} // namespace
} // namespace fernhill::tests
