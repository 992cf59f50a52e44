/*
 * Checks the player's saved values: what a new player gets, what earning and spending do to
 * balances and totals, how a save is repaired, and how experience turns into levels. Many tests
 * put values straight into DB or create a second LocalUser to see what was kept. The level tests
 * record hub calls and messages in one text, which fixes their order as well as their numbers.
 * They create a MergeLevelManager with its table of costs before they add experience.
 */
#include "game/core/player/LocalUser.h"

#include "game/core/app/MessageName.h"
#include "game/core/app/hubs/PlayerFacts.h"
#include "game/core/app/hubs/RewardHub.h"
#include "game/core/player/MergeLevelManager.h"
#include "support/SessionTest.h"

namespace fernhill::tests {

namespace {

using Type = MergeReward::RewardType;
using LocalUserTest = SessionTest;

TEST_F(LocalUserTest, StartsOnceWithWhatEverybodyGets)
{
    // The defaults have to be in the tables before the first LocalUser is created, as that is when
    // they are given out.
    MergeAppSettingData::Instance->DefaultDiamond = 100;
    TileMatchConfig::Instance->tileCoin = 7;
    {
        LocalUser player;
        EXPECT_EQ(player.Diamond(), 100);
        EXPECT_EQ(player.TileCoin(), 7);
        EXPECT_TRUE(player.UseDiamond(40, "Gift"));
        Step();
        EXPECT_EQ(Sent("Resources:Get:Diamond:Default"), std::pair(1, 100.0));
        EXPECT_EQ(Sent("Resources:Cost:TotalDiamond"), std::pair(1, 40.0));
    }
    // 100 less 40: the second player finds the save and isn't given the default again.
    EXPECT_EQ(LocalUser().Diamond(), 60);
}

TEST_F(LocalUserTest, KeepsEveryValueUnderAKeyOfItsOwn)
{
    struct Value {
        void (LocalUser::*set)(int);
        int (LocalUser::*get)() const;
    };
    static constexpr Value Values[] = {
        {&LocalUser::SetBingo, &LocalUser::Bingo},
        {&LocalUser::SetGold, &LocalUser::Gold},
        {&LocalUser::SetSilver, &LocalUser::Silver},
        {&LocalUser::SetCopper, &LocalUser::Copper},
        {&LocalUser::SetMissionProgress, &LocalUser::MissionProgress},
        {&LocalUser::SetNewMapId, &LocalUser::NewMapId},
        {&LocalUser::SetLastViewMapId, &LocalUser::LastViewMapId},
        {&LocalUser::SetFreeCDChance, &LocalUser::FreeCDChance},
        {&LocalUser::SetBubbleFreeTimes, &LocalUser::BubbleFreeTimes},
        {&LocalUser::SetEnergyBubbleGenTimes, &LocalUser::EnergyBubbleGenTimes},
        {&LocalUser::SetTotalAdsCount, &LocalUser::TotalAdsCount},
    };
    LocalUser player;
    int n = 5000;
    // All setters run before the first getter. Bingo gets 5001, Gold 5002 and so on up to 5011; if
    // two of them shared a key, the later number would come back from the earlier getter.
    for (const Value& value : Values)
        (player.*value.set)(++n);
    n = 5000;
    for (const Value& value : Values)
        EXPECT_EQ((player.*value.get)(), ++n);
}

TEST_F(LocalUserTest, RefusesWhatCantBePaid)
{
    LocalUser player;
    // Written after the player was created, so that the gifts of a new player don't change the 10.
    DB::SetInt("UserDiamond", 10);
    DB::SetInt("UserStar", 10);
    DB::SetInt("TileCoin", 10);
    struct Case {
        int price;
        bool diamonds, stars, tileCoins;
    };
    // The balances carry over from case to case. 11 is more than there is, and 0 is allowed. -5 is
    // refused for diamonds and stars but taken for tile coins, whose balance isn't compared at the
    // end. The 10 comes last because it empties the rest.
    const Case cases[] = {
        {11, false, false, false}, {-5, false, false, true}, {0, true, true, true}, {10, true, true, true}};
    for (const Case& c : cases) {
        EXPECT_EQ(player.UseDiamond(c.price, "Shop"), c.diamonds) << c.price;
        EXPECT_EQ(player.UseStar(c.price, "Shop"), c.stars) << c.price;
        EXPECT_EQ(player.UseTileCoin(c.price, "Shop"), c.tileCoins) << c.price;
    }
    EXPECT_EQ(player.Diamond(), 0);
    EXPECT_EQ(player.Star(), 0);

    // Develop mode lets a negative price through, and it adds to the balance: 0 less -5 is 5.
    GameApp::SetDevelopMode(true);
    EXPECT_TRUE(player.UseDiamond(-5, "Developer"));
    GameApp::SetDevelopMode(false);
    EXPECT_EQ(player.Diamond(), 5);
}

TEST_F(LocalUserTest, CountsWhereMoneyCameFrom)
{
    LocalUser player;
    // Creating the player may already have counted free diamonds, so only the growth is compared.
    const int free = DB::GetInt("TotalGetFreeDiamond");
    // The amounts are different powers of two, so a wrong total tells which call got into it. A
    // source that names both Ads and Payment counts as ads, one that names neither as free, and
    // the -8 doesn't lower the free total.
    player.AddDiamond(1, "Shop:Ads:Payment:Gift");
    player.AddDiamond(2, "Payment:Gift");
    player.AddDiamond(4, "Quest");
    player.AddDiamond(-8, "Quest");
    player.AddStar(16, "Ads:Shop", false);
    EXPECT_EQ(DB::GetInt("TotalGetAdsDiamond"), 1);
    EXPECT_EQ(DB::GetInt("TotalBuyDiamond"), 2);
    EXPECT_EQ(DB::GetInt("TotalGetFreeDiamond"), free + 4);
    EXPECT_EQ(DB::GetLong("TotalGetAdsStar"), 16);
}

TEST_F(LocalUserTest, RepairsProgressAndMapOfASave)
{
    GameMapSettingData::Instance->activeMaps = {3, 0, 4}; // a new player starts on the first, not on 0
    // Saved progress and what becomes of it: 1001, 40001 and 42999 stay, while 900 and 43000 go
    // back to 1001.
    const std::pair<int, int> missions[] = {{900, 1001}, {1001, 1001}, {42999, 42999}, {43000, 1001}, {40001, 40001}};
    for (const auto& [saved, repaired] : missions) {
        DB::SetInt("MissionProgress", saved);
        EXPECT_EQ(LocalUser().MissionProgress(), repaired) << saved;
    }
    EXPECT_EQ(LocalUser().LastViewMapId(), 3);
    // 4 is among the active maps and is followed; 9 isn't, so the view returns to the first active
    // one, 3.
    DB::SetInt("NewMapId", 4);
    EXPECT_EQ(LocalUser().LastViewMapId(), 4);
    DB::SetInt("NewMapId", 9);
    EXPECT_EQ(LocalUser().LastViewMapId(), 3);
}

TEST_F(LocalUserTest, IsCalledSomething)
{
    LocalUser player;
    EXPECT_TRUE(player.IsDefaultName());
    DB::SetString("UserShortId", "77");
    EXPECT_EQ(player.GetDisplayName(), "User77");
    // An empty nickname isn't the same as none: the name is now User0, although the short id was
    // set to 77.
    player.SetNickName("");
    EXPECT_EQ(player.GetDisplayName(), "User0");
    player.SetNickName("Ada");
    EXPECT_EQ(player.GetDisplayName(), "Ada");
    EXPECT_FALSE(player.IsDefaultName());
}

// Levels cost 10, 20, 30 ... and give one diamond reward each, as large as their number.
MergeLevel TenLevels()
{
    // Each level also gives a merge item, which the recorder below notes as "other".
    MergeLevel levels;
    for (int i = 1; i <= 10; ++i)
        levels.levelConfigs.push_back({i * 10, {{Type::Diamond, i}, {Type::MergeItem, 1, 100}}});
    return levels;
}

// Writes down what happens around a level as words with numbers. A test compares the whole text,
// so an added, lost or moved call makes it fail.
class LevelTest : public SessionTest {
protected:
    LevelTest()
    {
        hubs.levelFull.Fill("ChainManager", [this](int level) { Note("full", level); });
        hubs.levelUp.Fill("UILevelUp", [this](int level) { Note("up", level); });
        RewardHub::Instance->Append.Fill(*session, [this](const MergeReward& reward, const std::string& source) {
            Note(reward.type == Type::Diamond && source == "LevelReward" ? "reward" : "other", reward.count);
            // Called after the note, so whatever a test sets off from here is written behind the
            // reward that caused it.
            afterReward(reward);
            return true;
        });
        MessageCenter::AddListener(MessageName::ON_LEVEL_CHANGE, [this] { Note("level", player->MergeExp()); });
        MessageCenter::AddListener(MessageName::ON_EXP_CHANGE, [this] { Note("exp", player->MergeExp()); });
        // The message listeners above reach into this optional, so no level or experience message
        // may arrive before the player exists.
        player.emplace();
    }
    void Note(std::string_view what, int value) { heard += Format("{0} {1}, ", what, value); }

    std::string heard;
    std::function<void(const MergeReward&)> afterReward = [](const MergeReward&) {};
    std::optional<LocalUser> player;
};

TEST_F(LevelTest, LevelsPassedAtOnceAreRewardedTogetherAtTheEnd)
{
    MergeLevelManager levels(TenLevels());
    player->AddMergeExp(9, "Order", true);
    EXPECT_EQ(std::exchange(heard, {}), "exp 9, ");

    // 9 and 25 make 34. Level 1 takes 10 and leaves 24, level 2 takes 20 and leaves 4, which is
    // less than the 30 for level 3. Both levels are announced first, then come the rewards of
    // both, and the experience message ends it.
    player->AddMergeExp(25, "Order", true);
    EXPECT_EQ(heard, "full 1, up 2, level 24, full 2, up 3, level 4, "
                     "reward 1, other 1, reward 2, other 1, exp 4, ");
    EXPECT_EQ(player->MergeLevel(), 3);
    // The 10 and 20 already paid count again here, together with the 4 that are left.
    EXPECT_EQ(player->GetCurrentLevelTotalExp(), 34);
    EXPECT_EQ(PlayerFacts::Instance->MergeLevel(), 3);
}

TEST_F(LevelTest, ARewardMayBringTheNextLevel)
{
    MergeLevelManager levels(TenLevels());
    afterReward = [&](const MergeReward& reward) {
        // The merge items have a count of 1 too, so the level is asked as well. It is 2 only until
        // the 20 are added, which keeps this from running twice.
        if (reward.count == 1 && player->MergeLevel() == 2)
            player->AddMergeExp(20, "LevelReward", false);
    };
    player->AddMergeExp(10, "Order", false);
    EXPECT_EQ(player->MergeLevel(), 3);
    // The inner call finishes level 2 with all its rewards before the outer one goes on, so the
    // last "other" belongs to level 1. With false as the last argument no experience message is
    // sent.
    EXPECT_EQ(heard, "full 1, up 2, level 0, reward 1, full 2, up 3, level 0, reward 2, other 1, other 1, ");
}

TEST_F(LevelTest, WithoutAPriceThereIsNoLevel)
{
    MergeLevel free;
    free.levelConfigs.resize(3);
    // Once a table without rows, once three rows whose cost was not set.
    for (const MergeLevel& table : {MergeLevel(), free}) {
        MergeLevelManager levels(table);
        player->AddMergeExp(500, "Order", false);
        EXPECT_EQ(player->MergeLevel(), 1);
    }
    // 500 from each of the two rounds: the experience is kept, though no level takes any of it.
    EXPECT_EQ(player->MergeExp(), 1000);
}

TEST_F(LevelTest, HigherLevelsAreUploadedWithTheSave)
{
    MergeLevelManager levels(TenLevels());
    // Pays exactly for levels 1 to 4 and leads to level 5, which isn't uploaded yet. The 50 below
    // is the price of level 5, and reaching 6 brings the upload.
    player->AddMergeExp(10 + 20 + 30 + 40, "Order", false);
    EXPECT_EQ(player->MergeLevel(), 5);
    run->Run(1);
    EXPECT_EQ(uploads, 0);

    player->AddMergeExp(50, "Order", false);
    run->RunUntil([&] { return uploads == 1; });
    EXPECT_EQ(Sent("LevelUp:6").first, 1);
}

TEST(MergeLevelManager, LevelsGoOnBeyondTheTable)
{
    MergeLevel table = TenLevels();
    // Adds rows 11 and 12, which give stars only.
    table.levelConfigs.resize(12, {.exp = 900, .rewards = {{Type::Star, 5}}});
    const MergeLevelManager levels(table);
    // Level 12 ends the table with 900. 13 costs 30 more, and at 30 a level 100 comes to 900 + 88
    // * 30 = 3540; 130 costs no more than that.
    const std::pair<int, int> costs[] = {{0, 0}, {1, 10}, {12, 900}, {13, 930}, {100, 3540}, {130, 3540}};
    for (const auto& [level, exp] : costs)
        EXPECT_EQ(levels.GetLevelExp(level), exp) << level;

    // Packs two answers into one number: 22 means a first reward of 2 in a list of 2, 51 a reward
    // of 5 on its own, and 0 an empty list.
    const auto first = [&](int level, bool onlyConfig) {
        const std::vector<MergeReward> rewards = levels.GetLevelReward(level, onlyConfig);
        return rewards.empty() ? 0 : rewards[0].count * 10 + int(rewards.size());
    };
    EXPECT_EQ(first(2, false), 22);
    EXPECT_EQ(first(12, true), 51);
    EXPECT_EQ(first(12, false), 101); // as the tenth, without its item
    EXPECT_EQ(first(99, true), 0);
}

} // namespace
} // namespace fernhill::tests
