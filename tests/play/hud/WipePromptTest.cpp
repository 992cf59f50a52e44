/*
 * Answers the prompts that delete data, first with no and then with yes. After a no the marker
 * survives a restart. After a yes the game says so, asks to exit and leaves no save.
 */
#include "play/hud/HudGame.h"

#include "game/hud/settings/WipePrompt.h"

namespace fernhill::tests {

using Wipe = HudGame;

TEST_F(Wipe, DeletesOnlyAfterAYesAndThenEndsTheGameWithoutSaving)
{
    DB::SetInt("Marker", 1);
    WipePrompt::ClearLocalData();
    game.Run(0.7);
    Tap("UIMessageBox/ButtonLeft");
    game.Restart();
    Enter();
    EXPECT_TRUE(DB::HasKey("Marker"));

    bool exits = false;
    World::Current().Find("AppLoader")->Get<AppLoader>()->OnCloseAsked.Add([&exits] { exits = true; });
    WipePrompt::ClearUserData();
    game.Run(0.7);
    Tap("UIMessageBox/ButtonRight");
    game.RunUntil([&exits] { return exits; });
    EXPECT_EQ(Part("UIGameTips", "TextTips")->Get<Label>()->Text(), "Delete Data Success!");
    // Closing could write the save once more, so the file is looked for only afterwards.
    game.GetProgram().Close();
    EXPECT_FALSE(Files::Read(Files::UserFolder() / "fernhill.save"));
}

} // namespace fernhill::tests
