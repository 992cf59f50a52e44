/*
 * Plays the two missions of one chapter through the game's own windows, checking the texts shown
 * on the way, and that the end unlocks a building group and leaves no mission open.
 */
#include "game/city/buildings/BuildingManager.h"
#include "game/core/text/Localization.h"
#include "support/MissionPlayer.h"

namespace fernhill::tests {
namespace {

std::string TextOf(const char* part)
{
    // Reads from the window on top, so the mission's window must be open.
    return FindComponent<Label>(Windows().CurrentPop()->transform, part)->Text();
}

} // namespace

// The chapter of docs/adding-a-chapter.md.
TEST(ExampleChapter, FollowsTheTaleAndEndsIt)
{
    constexpr int Chapter = 26, TeaGarden = 247;
    Game game;
    MissionPlayer player(game);
    player.JumpTo(Chapter, 1);
    EXPECT_FALSE(BuildingManager::Instance->IsBuildingGroupUnlock(TeaGarden));

    for (const char* const title : {"MissionDesc26-1-1", "MissionDesc26-2-1"}) {
        // The cost has to be covered before the build button is clicked.
        player.Afford(player.Next());
        player.Open();
        EXPECT_EQ(TextOf("TextMissionName"), Localization::Get(title));
        EXPECT_EQ(TextOf("TextTitle"), Localization::Get("ChapterTitile_26"));
        game.Click("UIMissionDetail/BuildButton");
        player.WaitUntilIdle();
    }
    EXPECT_TRUE(BuildingManager::Instance->IsBuildingGroupUnlock(TeaGarden));
    // Getting the key itself back counts as having no text.
    EXPECT_NE(Localization::Get("BuildingMended247"), "BuildingMended247"); // the ribbon's text

    EXPECT_TRUE(MissionManager::Instance->CurrentMissions().empty());
}

} // namespace fernhill::tests
