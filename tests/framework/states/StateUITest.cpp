/*
 * Checks that a UI state takes away just the windows it made. Hiding a window that was never
 * opened loads nothing, a HUD does not count as an active UI, and disposing of a state leaves sub
 * windows and the windows of other states alone.
 */
#include "framework/states/StateUI.h"
#include "ui/windows/WindowTest.h"

namespace fernhill {
namespace {

template <char Letter>
class UI final : public UIWindow {
    std::string GetUIName() const override { return std::string("UI") + Letter; }
    bool IsHud() const override { return Letter == 'A'; }
};
using Hud = UI<'A'>;
using Shop = UI<'B'>;
using Tip = UI<'C'>;
using Bag = UI<'D'>;

class StateUITest : public WindowTest {
protected:
    StateUITest() : WindowTest({"UIA", "UIB", "UIC", "UID"}) {}
};

TEST_F(StateUITest, TakesAwayTheWindowsThatItsStateMade)
{
    State::StateUI map, start;
    map.Hide<Shop>();
    EXPECT_FALSE(windows.HasLoad<Shop>());

    map.Show<Hud>();
    EXPECT_FALSE(map.HasActiveUI());
    map.Pop<Shop>();
    EXPECT_TRUE(map.HasActiveUI());
    map.PopSub<Tip>(); // belongs to no state, also when one asks for it later
    map.Get<Tip>();
    start.Create<Bag>();

    // The shop was made by map, so start cannot destroy it, and it is still loaded after the Step.
    start.Destory<Shop>();
    Step();
    EXPECT_TRUE(windows.HasLoad<Shop>());
    map.Dispose();
    Step();
    EXPECT_FALSE(windows.HasLoad<Hud>() || windows.HasLoad<Shop>());
    EXPECT_TRUE(windows.HasLoad<Tip>() && windows.HasLoad<Bag>());
    start.Destory<Bag>();
    Step();
    EXPECT_FALSE(windows.HasLoad<Bag>());
}

} // namespace
} // namespace fernhill
