/*
 * Checks which sounds and music are played as windows and the board open and close. The speaker
 * keeps a record of what it played, and each check takes that record, so a check sees only what
 * came after the one before it. Dropping or moving a check therefore changes what the next one may
 * find.
 */
#include "game/city/catalogue/UIMoreSkinNew2.h"
#include "game/hud/rewards/UILevelUp.h"
#include "play/hud/HudGame.h"

namespace fernhill::tests {
namespace {

class HudSound : public HudGame {
protected:
    Sound& Speaker() { return game.GetProgram().GetSound(); }

    // These sounds were played since the last call, among others.
    void ExpectHeard(std::initializer_list<std::string_view> sounds)
    {
        const std::vector<std::string> played = Speaker().TakePlayed();
        for (const std::string_view sound : sounds)
            EXPECT_NE(std::ranges::find(played, sound), played.end())
                << sound << " in " << testing::PrintToString(played);
    }
};

TEST_F(HudSound, WindowsAreHeardOpeningAndClosing)
{
    // Also takes the sounds of the start out of the record, before the first tap adds its own.
    ExpectHeard({"UILoginButton", "MapMusic"});
    const std::pair<const char*, const char*> windows[] = {
        {"UIHud/m_buttonSetting", "UISetting/m_buttonClose"},
        {"UIResPanel/ButtonHeart", "UIGetMoreHeart/ButtonClose"},
    };
    for (const auto& [open, close] : windows) {
        SCOPED_TRACE(open);
        // The click and the window's own sound come from the same tap, so both are looked for.
        Tap(open);
        ExpectHeard({"sound_button1", "sound_uishow"});
        Tap(close);
        ExpectHeard({"sound_button1", "sound_uifold"});
    }
    Windows().Pop<UIMoreSkinNew2>(); // the town stays in sight below it
    game.Run(0.7);
    ExpectHeard({"sound_uishow"});
    Tap("UIMoreSkinNew2/CloseBtn");
    ExpectHeard({"sound_button1", "sound_uifold"});
}

TEST_F(HudSound, TheBoardKeepsItsMusicAfterALevelUp)
{
    constexpr double Glance = 1.1; // seconds
    game.OpenBoard();
    game.Run(Glance);
    ExpectHeard({"sound_swtichboard", "BoardMusic"});
    game.Drag({2, 4}, Position{3, 4});
    game.Run(1);
    ExpectHeard({"sound_pickup", "sound_merge1"});

    Windows().Pop<UILevelUp>();
    game.Run(1.5);
    EXPECT_EQ(Speaker().Music(), "");
    Tap("UILevelUp/ClaimText");
    game.Run(3);
    ExpectHeard({"sound_levelup", "sound_energyhit", "sound_gemhit", "sound_collect"});
    // The board is still open below the window, so its tune has to return and not the town's.
    EXPECT_EQ(Speaker().Music(), "BoardMusic");

    game.CloseBoard();
    game.Run(Glance);
    EXPECT_EQ(Speaker().Music(), "MillLaneMusic2"); // the other tune of where a new player begins
}

} // namespace
} // namespace fernhill::tests
