/*
 * Checks the rules for pets mostly on the manager itself: levels and rewards, the order of
 * unlocking, stage numbers and the check of the configuration. The tests of the fixture begin with
 * StartAt, which takes the player's level and an archive of pets, then act and read the state
 * back. The last test needs no archive and spoils the loaded configuration instead.
 */
#include "bundles/GameBundleManager.h"
#include "engine/base/values/Lists.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/core/player/SkinManager.h"
#include "game/tile_match/pets/PetCheck.h"
#include "play/tile_match/TouchedTiles.h"

#include <set>

namespace fernhill::tests {
namespace {

using PetState = PetManager::PetState;
using PetRules = TouchedTiles;

TEST_F(PetRules, OneStageMayCrossSeveralLevelsAndEachPaysOnce)
{
    StartAt(14, PetAtStage(1));
    // Of the 35 points 10 and 20 are used up for levels 1 and 2, which leaves 5 of the 20 that
    // level 3 needs.
    TileMatchConfig::Instance->petExp = 35; // the first levels need 10, 20 and 20
    Pets().OnStageFinished(0);
    EXPECT_EQ(Pets().GetPetLevel(), 3);
    EXPECT_EQ(Pets().GetPetProgressText(), "5/20");
    EXPECT_EQ(Pets().GetLastPetProgressText(), "0/10");
    EXPECT_EQ(Pets().GetPetStageId(), 2);
    EXPECT_EQ(Pets().GetRedDotCount({"Pet", "1"}), 2);

    const int coins = User().TileCoin();
    // Only the first call pays: the second 2 is claimed by then, 3 isn't passed yet and 0 is no
    // level. Level 1 stays unclaimed and is the one red dot left.
    for (const int level : {2, 2, 3, 0})
        Pets().ClaimLevelReward(level);
    EXPECT_EQ(User().TileCoin(), coins + 20) << "only level 2 was passed and unclaimed";
    EXPECT_EQ(Pets().GetRedDotCount({"Pet"}), 1);
}

TEST_F(PetRules, PetsUnlockOneAtATimeAndNeverShareAStageNumber)
{
    StartAt(25, PetAtStage(1));
    std::set<int> stages;
    for (int id = 1; id <= Pets().GetPetCount(); ++id) {
        ASSERT_EQ(Pets().GetMaxPetCount(), id);
        Pets().SetPetSelected(id);
        Pets().SetEnterGame();
        EXPECT_EQ(Pets().GetPetConfigs()[size_t(id - 1)]->id, id) << "grown pets come first, locked ones last";
        while (Pets().GetPetState() != PetState::MaxLevel) {
            // The insertion fails for a number that was used before, by another pet or by this
            // one. That also ends the loop if a finished stage doesn't lead on to the next.
            ASSERT_TRUE(stages.insert(PetManager::GetTileStageId(id, Pets().GetPetStageId())).second);
            Pets().OnStageFinished(0);
        }
        EXPECT_EQ(Pets().GetPetStageId(), id < 12 ? 30 : 2000);
        EXPECT_EQ(Pets().GetPetProgressText(), "MAX");
    }
    // Different numbers from 1 on have no gap when the highest equals their count: 1, 2, 3 gives 3
    // and 3, but 1, 2, 4 gives 4 and 3.
    EXPECT_EQ(*stages.rbegin(), std::ssize(stages)) << "no number is left out";
}

TEST_F(PetRules, TheNextPetWaitsForItsLevelAndAMissedAnnouncementComesAfterARestart)
{
    StartAt(14, {.items = {{.id = 1, .level = 10, .waitPopUnlock = false}}});
    EXPECT_EQ(Pets().GetPetState(2), PetState::Locked);
    DB::SetInt("MergeLevel", 15);
    // Running only until the manager exists leaves no time for the announcement, so the second
    // start has to find it still waiting.
    for (int start = 0; start < 2; ++start) { // the first start unlocks it, and ends before the map shows
        game.Restart();
        game.RunUntil([] { return bool(PetManager::Instance); });
    }
    EXPECT_EQ(Pets().GetPetState(2), PetState::NewUnlocked);
    game.RunToMap();
    CloseOffers();
    EXPECT_EQ(Game::Pop(), "UINewPet");
}

TEST_F(PetRules, AClothThatALevelPaysSinceItWasClaimedIsGivenLater)
{
    constexpr int Buttercup = 7, TopLevel = 10, SkyCloth = 5;
    // Level 10 is listed as claimed, so no claim can bring the cloth any more; the start itself
    // has to.
    StartAt(21, {.items = {{.id = Buttercup, .level = TopLevel, .waitPopUnlock = false, .claimedLevels = {TopLevel}}}});
    EXPECT_TRUE(Contains(SkinManager::Instance->GetMergeSkins(), SkyCloth));
}

TEST_F(PetRules, EveryRewardHasAPictureAndEndsItsFlow)
{
    StartAt(25, {.items = {{.id = 1, .level = 10, .waitPopUnlock = false}, {.id = 2, .waitPopUnlock = false}}});
    for (const PetItemConfig& pet : PetConfig::Instance->items) {
        for (const PetLevelConfig& level : pet.levels) {
            for (const MergeReward& reward : level.rewards)
                EXPECT_TRUE(GameBundleManager::GetSprite(reward.GetRewardIcon())) << EnumName(reward.type);
        }
    }
    for (const int level : {5, 10}) { // with a card package, and with a pet puzzle
        Pets().ClaimLevelReward(level);
        game.Run(1.5);
        Click("UINewItem/Board");
        // The flow ends only after the reward's window is clicked away, so it gets time before it
        // is asked.
        game.Run(3);
        CloseOffers();
        EXPECT_EQ(GameRewardManager::Instance->Flow(), RewardFlow::Success);
    }
}

TEST(PetCheck, RefusesWhatThePetsCannotWorkWith)
{
    Game game;
    game.RunToMap();
    // The loaded configuration has to be free of faults, or the single message expected below
    // would prove nothing.
    EXPECT_EQ(CheckPets(*PetConfig::Instance), std::vector<std::string>());

    const std::function<void(PetItemConfig&)> faults[] = {
        [](PetItemConfig& pet) { pet.id = 2; },
        [](PetItemConfig& pet) { ++pet.unlockLevel; },
        [](PetItemConfig& pet) { pet.levels[3].exp = 0; },
        [](PetItemConfig& pet) { pet.levels[3].rewards.resize(5); },
        [](PetItemConfig& pet) { pet.levels[3].rewards.clear(); },
        [](PetItemConfig& pet) { pet.levels[3].rewards = {{MergeReward::RewardType::MergeItem, 1, 2299}}; }};
    PetItemConfig& first = PetConfig::Instance->items.front();
    for (const PetItemConfig sound = first; const auto& spoil : faults) {
        // Restores the copy before each fault, so faults don't add up. The pet is a reference into
        // the loaded configuration, which is what CheckPets reads.
        spoil(first = sound);
        EXPECT_EQ(CheckPets(*PetConfig::Instance).size(), 1u);
    }
}

} // namespace
} // namespace fernhill::tests
