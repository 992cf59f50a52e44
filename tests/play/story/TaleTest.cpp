/*
 * Plays story missions one after another and compares what the player owns, which buildings stand
 * and where people are with figures worked out from the missions and from a replay of the
 * progress. The fixture takes snapshots before a mission, plays it while reading, skipping,
 * tapping about or closing the app, and then makes the same comparisons whichever way was taken.
 * Two further tests leave the stories out and watch the people on the map. The free helpers read
 * the running game's singletons, so they describe the game at the moment of the call, and the
 * order of snapshot, start and check matters.
 */
#include "game/city/buildings/Building.h"
#include "game/city/buildings/BuildingManager.h"
#include "game/city/buildings/BuildingObjectManager.h"
#include "game/city/buildings/debris/JungleManager.h"
#include "game/city/buildings/touch/FeedbackManager.h"
#include "game/city/map/MapGlobal.h"
#include "game/city/map/MultiMapManager.h"
#include "game/city/missions/MissionTest.h"
#include "game/city/people/RoleController3D.h"
#include "game/city/people/bubbles/RoleDialog.h"
#include "game/city/routing/MapRoutingManager.h"
#include "game/core/player/MergeLevelManager.h"
#include "support/MissionPlayer.h"

namespace fernhill::tests {
namespace {

using Mission = MissionManager::Mission;
using RewardType = MergeReward::RewardType;

// A debris id: the whole run ends by asking JungleManager whether it is clear.
constexpr int LastTrain = 2504;

enum class Way { Read, Skipped, Pestered, Closed, ClosedOften };
// These names become the suffixes of the test names through EnumName. A new way has to be added
// here and to the suite's Values as well.
ENUM_NAMES(Way, Read, Skipped, Pestered, Closed, ClosedOften)

int CountOf(RewardType type, const std::vector<MergeReward>& rewards)
{
    // Adds up the counts, not the entries: two rewards of the type with counts 2 and 3 give 5.
    int count = 0;
    for (const MergeReward& reward : rewards)
        count += reward.type == type ? reward.count : 0;
    return count;
}

// The player's stars, materials, experience, and the diamonds that didn't come from a new level.
std::vector<int> Belongings()
{
    const LocalUser& user = *LocalUser::Current();
    int materials = 0, diamonds = user.Diamond();
    for (int i = 0; i < MaterialItemManager::GetMaterialsCount(); ++i)
        materials += MissionManager::Owned({RewardType::Material, 1, MaterialItemManager::GetMaterialIdByIndex(i)});
    // At level 4 the diamonds listed for levels 1, 2 and 3 are taken off. Without this, a level
    // won during a mission would change the sum, and BelongingsAfter doesn't foresee it.
    for (int level = 1; level < user.MergeLevel(); ++level)
        diamonds -= CountOf(RewardType::Diamond, MergeLevelManager::Instance->GetLevelReward(level, false));
    // BelongingsAfter changes these four by index, so their order has to stay the same in both.
    return {user.Star(), materials, user.GetCurrentLevelTotalExp(), diamonds};
}

// What Belongings has to return once the mission is done. It builds on what is owned now, so call
// it after the player has been given the price and before the mission starts.
std::vector<int> BelongingsAfter(const Mission& mission)
{
    const MissionManager& missions = *MissionManager::Instance;
    std::vector<int> owned = Belongings();
    owned[0] -= mission.star;
    owned[1] -= CountOf(RewardType::Material, mission.needs);
    owned[2] += CountOf(RewardType::Exp, mission.rewards);
    // IsLastMission takes no argument and answers for the current progress, so it has to be asked
    // before this mission moves that on.
    if (missions.IsLastMission())
        owned[3] += CountOf(RewardType::Diamond, missions.GetChapterReward(mission.chapter)->m_listRewards);
    return owned;
}

// The live map is the one that a restart would build.
void ExpectMapFollowsProgress()
{
    const MissionManager& missions = *MissionManager::Instance;
    // The expectation is made from the chapter, the major progress and the finished missions, not
    // from the live buildings that the checks below look at.
    const MissionTest::MapContent due = MissionTest::Instance->Replay(
        missions.CurrentChapter(), missions.MajorProgress(), missions.DisplayFinishedMissions());
    const BuildingManager& buildings = *BuildingManager::Instance;
    const int map = MultiMapManager::Instance->GetCurrentMapIndex();
    // After a mission that changes maps, a map that wasn't switched would show up here.
    EXPECT_EQ(map, MultiMapManager::GetNeedLoadMapIndex());
    EXPECT_TRUE(MapGlobal::MapEnable);

    // Groups are checked both ways: the due ones have to be unlocked and the others locked.
    for (const auto& [id, group] : buildings.BuildingGroups) {
        const bool isDue = due.unlockedBuildingGroups.contains(id);
        EXPECT_EQ(buildings.IsBuildingGroupUnlock(id), isDue) << group.name;
        const Ref<Building> object = BuildingObjectManager::Instance->GetBuildingObject(id);
        // Only groups of the current map are asked for their object. No object and a
        // BuildingLocked both count as not built.
        if (group.m_mapID == map)
            EXPECT_EQ(object && !object.As<BuildingLocked>(), isDue) << group.name;
    }
    // Each number packs two arguments, the last digit being the second: 921 asks for 92 and 1.
    // Attachments and debris are checked one way only, so an extra one goes unnoticed.
    for (const int attachment : due.unlockedBuildingAttachs)
        EXPECT_TRUE(buildings.IsAttachUnlocked(attachment / 10, attachment % 10)) << attachment;
    for (const int debris : due.clearJungle)
        EXPECT_TRUE(JungleManager::Instance->IsClear(debris)) << debris;
    for (const int debris : due.showJungle)
        EXPECT_TRUE(JungleManager::Instance->IsShow(debris)) << debris;
}

// Returns a copy, so a set taken before a mission stays as it was and can be compared with a later
// one.
std::set<int> Built()
{
    std::set<int> built;
    for (const auto& [id, group] : BuildingManager::Instance->BuildingGroups) {
        if (BuildingManager::Instance->IsBuildingGroupUnlock(id))
            built.insert(id);
    }
    return built;
}

// The player has the look that was chosen, and the café's first one.
void ExpectLooksOfNewBuildings(const std::set<int>& before)
{
    for (const int group : Built()) {
        const int look = group == BuildingManager::RestaurantGroup ? 0 : MissionPlayer::ChosenVariant;
        if (before.contains(group))
            continue;
        EXPECT_EQ(BuildingManager::Instance->SelectionOf(group), look) << group;
        EXPECT_TRUE(BuildingManager::Instance->LooksOf(group).IsOwned(look)) << group;
    }
}

// PlayUntil calls this after each moment, so somebody who stops off the paths is noticed then and
// not only where they stand at the end.
void ExpectNobodyOffThePaths()
{
    for (const auto& [name, role] : MapGlobal::Roles) {
        if (role->GetActive() && !role->IsMoving()) // a route may cut a corner
            EXPECT_TRUE(MapRoutingManager::Instance->GetMapAreaMain().PositionInArea(role->pos)) << name;
    }
}

// Just after a story, before anybody sets off on their round.
void ExpectStageCleared()
{
    EXPECT_FALSE(MapUIDialog::Instance);
    EXPECT_TRUE(MapRoutingManager::Instance->LockPositions().empty());
    EXPECT_FALSE(MapGlobal::m_MapUICanvas->GetInChildren<RoleDialog>());
    EXPECT_TRUE(MapGlobal::Roles.at("MainRole")->GetActive());
    // Goes over inactive people as well: nobody may keep an item from the scene, and everybody's
    // idle machine has to be enabled again.
    for (const auto& [name, role] : MapGlobal::Roles) {
        EXPECT_EQ(role->role3DRenderSpace->ItemCount(), 0u) << name;
        EXPECT_TRUE(role->IdleFsmEnable()) << name;
    }
}

// One game serves for a whole run of missions, as each starts from what the last one left. The
// fixed seed of the random numbers makes a failing run repeat the same taps and closings.
class Tale : public testing::TestWithParam<Way> {
protected:
    // Snapshots come first, then the start, the disturbance, the rest of the story and the
    // comparisons. The expected belongings are worked out after Afford, which may add to them, and
    // before StartNext, which begins to use them.
    void PlayNextMission(Way way)
    {
        const Mission mission = player.Next();
        const std::string story = MissionManager::MissionKey(mission.chapter, mission.id);
        SCOPED_TRACE(story);
        player.Afford(mission);
        const std::vector<int> due = BelongingsAfter(mission);
        const std::set<int> builtBefore = Built();
        const int levelBefore = LocalUser::Current()->MergeLevel();
        // PlayMoment only sets this, so it has to be cleared for each mission.
        hasSeenLevel = false;

        player.StartNext();
        // A failed ASSERT leaves only this method; the loop in the test ends because it asks
        // HasFailure.
        ASSERT_EQ(StoryManager::Instance->CurrentStory(), story);
        if (way == Way::Skipped)
            Skip();
        if (way == Way::Pestered)
            Pester();
        constexpr int ShortestScene = 28, LongestScene = 80; // in moments
        // Within the shortest scene the player can't be idle yet, so this closing has to take
        // place. The longer limit below may run past the end, which is why nothing is expected of
        // it there.
        if (way == Way::Closed)
            EXPECT_TRUE(CloseWithin(ShortestScene, story, builtBefore));
        int more = way == Way::ClosedOften ? 4 : 0;
        // Up to four closings. The loop ends sooner when CloseWithin finds the player idle, with
        // nothing left to interrupt.
        while (more > 0 && CloseWithin(LongestScene, story, builtBefore))
            --more;
        // A story that was skipped, pestered or closed may be over by now, and then the moment for
        // checking the stage has passed.
        if (StoryManager::Instance->IsStoryMode()) {
            PlayUntil([] { return !StoryManager::Instance->IsStoryMode(); });
            game.Run(0.3);
            ExpectStageCleared();
            EXPECT_TRUE(StoryManager::Instance->LastFinishStoryID().ends_with(story));
        }
        // Windows can follow the story, so belongings are compared only when the player is idle.
        PlayUntil(&MissionPlayer::IsIdle);

        // Checked both ways: a new level needs its window, and the window needs a new level.
        EXPECT_EQ(hasSeenLevel, LocalUser::Current()->MergeLevel() > levelBefore);
        EXPECT_EQ(Belongings(), due);
        ExpectLooksOfNewBuildings(builtBefore);
        ExpectMapFollowsProgress();
    }

    // The condition is asked before each moment, so one that already holds plays nothing. After
    // 500 moments it throws and names the open window, so a stuck story fails instead of hanging.
    void PlayUntil(const std::function<bool()>& holds)
    {
        for (int moments = 0; !holds(); ++moments) {
            if (moments == 500)
                throw GameError("The story doesn't go on; window: " + player.OpenWindow());
            PlayMoment();
            ExpectNobodyOffThePaths();
        }
    }

    void PlayMoment()
    {
        // Looks at the window before playing on, since the player's moment may close it.
        hasSeenLevel |= player.OpenWindow() == "UILevelUp";
        player.PlayMoment();
    }

    static bool OffersSkip()
    {
        // The dialog has to be tested first, as there is no button to look for without it.
        return MapUIDialog::Instance && MapUIDialog::Instance->GetNode().FindDeep("SkipBtn")->IsActive();
    }

    // At the first or second line; the introduction's first chapter offers no skipping.
    void Skip()
    {
        PlayUntil([] { return bool(MapUIDialog::Instance); });
        if (chance.Range(0, 2))
            player.PlayMoment();
        // Waits for the story's end as well, as a scene may never offer the button.
        PlayUntil([] { return OffersSkip() || !StoryManager::Instance->IsStoryMode(); });
        if (!OffersSkip())
            return;
        player.Tap("MapUIDialog/SkipBtn");
        if (IsWindowUp("UIMessageBox")) // else the box was about to close
            player.Tap("UIMessageBox/ButtonLeft");
    }

    // Double taps, back keys and withdrawn skips at random, until the story ends.
    void Pester()
    {
        // A draw of 1 taps the next button, too, while no skip is offered. The player's own moment
        // follows in the same round, so both can meet the same line.
        for (int moments = 0; moments < 500 && StoryManager::Instance->IsStoryMode(); ++moments) {
            const int mischief = chance.Range(0, 6);
            if (mischief == 0)
                player.PressBack();
            else if (mischief == 1 && OffersSkip())
                game.Click("MapUIDialog/SkipBtn");
            else if (MapUIDialog::Instance)
                game.Click("MapUIDialog/NextBtn");
            player.PlayMoment();
        }
        // The loop ends by the story or by the count; this tells the two apart.
        EXPECT_FALSE(StoryManager::Instance->IsStoryMode()) << "The story doesn't go on";
    }

    // Or kills it, at random, and finds the town as it was before the scene, which begins again. False when even the
    // last window that follows the scene had been left.
    bool CloseWithin(int moments, const std::string& story, const std::set<int>& builtBefore)
    {
        for (int left = chance.Range(0, moments); left > 0 && !player.IsIdle(); --left)
            PlayMoment();
        if (player.IsIdle())
            return false;
        // Read before the game closes, because it decides what is expected afterwards: a finished
        // story must not be current again, and an unfinished one must be, with no building added.
        const bool isOver = !StoryManager::Instance->IsStoryMode();
        chance.Range(0, 2) ? game.Kill() : game.Restart();
        game.RunToMap();
        EXPECT_EQ(StoryManager::Instance->CurrentStory(), isOver ? "" : story);
        if (!isOver)
            EXPECT_EQ(Built(), builtBefore);
        return true;
    }

    Game game;
    // Refers to game and so has to be declared after it, as members are built in this order and
    // destroyed in the reverse one.
    MissionPlayer player{game};
    Random chance{7};
    bool hasSeenLevel = false;
};

// From the last bus to the evening train in one game. The short run plays the two missions around the change of maps.
TEST_P(Tale, PriceRewardsProgressAndMapAlwaysAgreeAndTheStageIsCleared)
{
    // getenv returns null only when the variable is missing, so even an empty value asks for the
    // whole run.
    const bool isWhole = std::getenv("FERNHILL_LONG_TESTS");
    isWhole ? game.RunToMap() : player.JumpTo(1, 1);
    const auto isOver = [isWhole] {
        const MissionManager& missions = *MissionManager::Instance;
        return isWhole ? missions.CurrentMissions().empty() : missions.MajorProgress() == 3;
    };
    // Stops at the first mission that fails. Later ones would build on a wrong state, and one that
    // can't start would be tried for ever.
    while (!isOver() && !HasFailure())
        PlayNextMission(GetParam());
    if (isWhole)
        EXPECT_TRUE(JungleManager::Instance->IsClear(LastTrain));
}

INSTANTIATE_TEST_SUITE_P(Ways, Tale,
                         testing::Values(Way::Read, Way::Skipped, Way::Pestered, Way::Closed, Way::ClosedOften),
                         [](const auto& test) { return std::string(EnumName(test.param)); });

TEST(Townsfolk, EverybodyGoesTheirRoundAlsoAfterTheBoardAndAfterTheLastChapter)
{
    const bool isLong = std::getenv("FERNHILL_LONG_TESTS");
    Game game;
    MissionPlayer player(game);
    // Some come into the tale later, and some leave with the evening train.
    using Counts = std::map<int, size_t>; // by chapter
    // The pairs are a chapter and its number of walkers: 7 in chapter 2, 9 in chapter 5, 8 in
    // chapter 26.
    for (const auto& [chapter, count] : isLong ? Counts{{2, 7}, {5, 9}, {11, 9}, {18, 9}, {26, 8}} : Counts{{26, 8}}) {
        player.JumpTo(chapter, 1);
        game.OpenBoard();
        game.CloseBoard();
        std::set<std::string> walkers;
        const int leastSeconds = isLong ? 240 : 40, mostSeconds = 600; // their pauses are drawn by chance
        // The bound is worked out anew each second. While somebody is missing it is 600; once all
        // have walked it falls to the least time, which still leaves room for one too many to
        // show. In the short run, 8 walkers found after 15 seconds mean going on to 40, and found
        // after 100 they end the loop at once.
        for (int seconds = 0; seconds < (walkers.size() < count ? mostSeconds : leastSeconds); ++seconds) {
            player.Wait(1);
            ExpectNobodyOffThePaths();
            for (const auto& [name, role] : MapGlobal::Roles) {
                if (role->GetActive() && role->IsMoving())
                    walkers.insert(name);
            }
        }
        EXPECT_EQ(walkers.size(), count) << chapter;
    }
}

TEST(Townsfolk, WhoHasLeftTheMapNeitherStandsThereNorAnswers)
{
    constexpr int TownHall = 92;
    Game game;
    MissionPlayer player(game);
    player.JumpTo(16, 1);
    player.WaitUntilIdle();
    // Travels through the world map as a player would. The six seconds let the journey get under
    // way before idleness is asked for.
    player.Tap("UIHud/m_buttonMap");
    game.Click("UIWorldMap/DestPos_0");
    game.Run(6);
    player.WaitUntilIdle();
    EXPECT_FALSE(MapGlobal::Roles.at("MainRole")->GetActive()) << "Marlo is at the sea";

    // Calls the feedback directly, so the test doesn't depend on where the building stands on the
    // screen. A speech bubble after it would come from somebody who isn't there.
    BuildingObjectManager::Instance->GetBuildingObject(TownHall)
        ->GetNode()
        .GetInChildren<BuildingFeedback>()
        ->OnFeedback();
    game.Run(1);
    EXPECT_FALSE(MapGlobal::m_MapUICanvas->GetInChildren<RoleDialog>());
}

} // namespace
} // namespace fernhill::tests
