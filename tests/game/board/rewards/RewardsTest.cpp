/*
 * Checks that rewards are credited when appended, kept if no feature takes them yet, and written
 * to disk in time, and that energy comes back by the clock. Rewards go through the manager's
 * Append, Finished, OnAllComplete and Show; features plug in through the functions filled into the
 * hubs. The energy tests move the clock with Resume while the game runs and with Reload while it
 * is closed. Their numbers start from a full 100 points.
 */
#include "game/board/BoardDataTest.h"
#include "game/board/play/TutorialGate.h"
#include "game/board/rewards/EnergyBoosterManager.h"
#include "game/board/rewards/KeptRewards.h"
#include "game/core/app/hubs/BoardHub.h"
#include "game/core/app/hubs/RewardHub.h"

namespace fernhill::tests {
namespace {

class Rewards : public BoardDataTest {
protected:
    // Put before Start(), so the started board already holds the item; the purchase test below
    // needs it as its producer.
    Rewards() { Put(200); }
    static GameRewardManager& Manager() { return *GameRewardManager::Instance; }

    // Reads a value as it is on disk. The restart drops what was only in memory, so GetInt sees
    // just what was written; the bytes taken before it are appended afterwards, and the test goes
    // on with its unsaved values.
    int OnDisk(std::string_view key)
    {
        DB::FinishSaves(); // while the start's save is written, the next one waits
        Step();
        DB::FinishSaves();
        const std::string inMemory = DB::LoadRawBytes();
        Restart();
        const int value = DB::GetInt(key);
        DB::AppendRaw(inMemory);
        return value;
    }
};

TEST_F(Rewards, AreCreditedAtOnceEachToItsPlace)
{
    Start();
    const int stars = LocalUser::Current()->Star();
    // These types have no place to go to here: they are dropped without opening a reward flow.
    for (const RewardType ignored : {RewardType::Gold, RewardType::Material, RewardType::RacePoint, RewardType::BP})
        Manager().Append(ignored, 1, "Test");
    EXPECT_FALSE(Manager().HasReward());
    EXPECT_EQ(Manager().Flow(), RewardFlow::None);

    Manager()
        .Append(RewardType::Star, 3, "")
        .Append(RewardType::Heart, 7, "Test")
        .Append(RewardType::Puzzle, 1, "Test");
    // Both are MergeItem rewards, but the id decides the place: 103 waits for the board, 7202 goes
    // to the material stock.
    Manager().Append({RewardType::MergeItem, 2, 103}, "Test").Append({RewardType::MergeItem, 4, 7202}, "Test");
    EXPECT_EQ(LocalUser::Current()->Star(), stars + 3);
    EXPECT_EQ(HeartManager::Instance->HeartCount(), 107);
    EXPECT_EQ(Logic().GetRewardItemCount(), 2);
    EXPECT_EQ(MaterialItemManager::Instance->GetMaterialCount(7202), 4);
    EXPECT_EQ(Manager().Flow(), RewardFlow::HasSavedToLocal);
    EXPECT_TRUE(errors.empty());
}

TEST_F(Rewards, ThatNoFeatureCreditsAreKeptAndCreditedOnceWhenOneDoes)
{
    Start();
    MergeReward package(RewardType::CardPackage, 2);
    package.cardPackageId = 3;
    Manager().Append(package, "PetLevelUp").Append(RewardType::PetPuzzle, 1, "Gift").Append(RewardType::BP, 1, "Test");

    std::vector<std::string> credited;
    // Kept rewards have to survive each Reload and be handed over one time only, although Deliver
    // runs three times.
    for (const char* type : {"CardPackage", "BP", "PetPuzzle"}) { // one more feature in each version
        RewardHub::Instance->credit.Fill(type, [&](MergeReward& reward, const std::string& source) {
            credited.push_back(Format("{0} {1} {2}", source, reward.count, reward.cardPackageId));
        });
        Reload();
        KeptRewards::Deliver();
    }
    // Source, count and package id come through unchanged. The BP reward is missing even though BP
    // gets its receiver in the second round: it is dropped, not kept.
    EXPECT_EQ(credited, (std::vector<std::string>{"PetLevelUp 2 3", "Gift 1 0"}));
    EXPECT_TRUE(errors.empty());
}

TEST_F(Rewards, AnOwnedHeadIsReplacedByItsSubstitute)
{
    SkinConfig::Instance->heads = {{.id = 1, .m_subReward = MergeReward(RewardType::Diamond, 9)}};
    int credited = 0;
    // The head counts as owned once it has been credited, so the first Append credits it and the
    // second turns into the 9 diamonds.
    RewardHub::Instance->OwnsSkin.Fill([&](const MergeReward&) { return credited > 0; });
    RewardHub::Instance->credit.Fill("HeadSkin", [&](MergeReward&, const std::string&) { ++credited; });
    Start();
    const int diamonds = LocalUser::Current()->Diamond();
    MergeReward head(RewardType::HeadSkin, 1);
    head.skinId = 1;
    Manager().Append(head, "Test").Append(head, "Test");
    EXPECT_EQ(credited, 1);
    EXPECT_EQ(LocalUser::Current()->Diamond(), diamonds + 9);
}

TEST_F(Rewards, AnEmptyShowCompletesAndItsCompletionMayBeginTheNextFlow)
{
    Start();
    // The completion starts a new flow from within the old one. That works only if the manager
    // lets go of the old completion before it calls it, since a second one while one is waiting
    // throws, as the next line shows.
    Manager().OnAllComplete([] { Manager().Append(RewardType::Star, 1, "Test").OnAllComplete([] {}); });
    EXPECT_THROW(Manager().OnAllComplete([] {}), GameError);
    Manager().Show(GameRewardManager::WindowMode::Pop);
    EXPECT_EQ(errors, std::vector<std::string>{"Empty reward! CurrentPop Empty PopFrom Empty"});
    EXPECT_TRUE(Manager().HasReward());
}

TEST_F(Rewards, AreOnDiskAfterTheirFrameButNotDuringATutorial)
{
    struct Tutorial : TutorialGate {
        bool IsRunning() const override { return isRunning; }
        bool isRunning = true;
    } tutorial;
    BoardHub::Instance->Tutorial.Fill([&] { return &tutorial; });
    Start();
    Manager().Append(RewardType::Star, 50, "Test").Finished();
    Step();
    // Less than the 50 just credited, so the stars were still only in memory.
    EXPECT_LT(OnDisk("UserStar"), 50);
    tutorial.isRunning = false;
    // The save held back by the tutorial follows in the first frame after it, without another
    // reward to trigger it.
    Step();
    EXPECT_EQ(OnDisk("UserStar"), LocalUser::Current()->Star());
}

TEST_F(Rewards, WhatIsBoughtOnTheBoardIsOnDiskAfterItsFrame)
{
    Start();
    LocalUser::Current()->AddDiamond(50, "Test");
    const Position producer = Logic().FindItemPos(200);
    // SkipCd works on the selected producer and needs a wait to skip, so it gets one of 60
    // seconds.
    Logic().GetMergeItem(producer)->containerCd = GameApp::ProtectUTCTime().AddSeconds(60).ticks;
    Logic().SetSelectPos(producer, false);
    Logic().SkipCd(7);
    Step();
    EXPECT_EQ(OnDisk("TotalSpendDiamond"), 7);
}

// ---- Energy: 100 at most, one point in 90 seconds

class Energy : public Rewards {
protected:
    static HeartManager& Hearts() { return *HeartManager::Instance; }

    // A frame after a pause.
    static void Resume(double seconds)
    {
        // The hearts get a frame before the clock moves and the countdowns one after it, so a
        // pause of any length is met by a single late update.
        Hearts().Update();
        Pass(seconds);
        CountDownManager::Instance->Update();
    }
};

TEST_F(Energy, ComesBackWhileTheGameIsClosed)
{
    struct Case {
        int count;
        double away;
        int after;
    };
    Start();
    // One point takes 90 seconds: 89 give none, 91 give one, and 57 * 90 + 1 give 57, so 40
    // becomes 97. A day stops at 100, but the 130 above the maximum aren't cut, and a negative
    // count climbs as well.
    for (const auto [count, away, after] : {Case{40, 0, 40},
                                            {40, 89, 40},
                                            {40, 91, 41},
                                            {40, 57 * 90 + 1, 97},
                                            {40, 86400, 100},
                                            {130, 86400, 130},
                                            {-3, 91, -2}}) {
        Hearts().AddHeart(200, "Test", false); // no point is on its way
        Resume(0);
        // One more than wanted, because the use that follows brings the count down to the case's
        // value and starts the wait for the next point at a known moment.
        Hearts().SetHeartCount(count + 1);
        Hearts().UseHeart("Test", 1, false);
        Resume(0);
        Reload(away);
        EXPECT_EQ(Hearts().HeartCount(), after) << count << " after " << away;
    }
}

TEST_F(Energy, SpentBetweenTwoPointsDoesNotDelayTheNextOne)
{
    Start();
    Hearts().UseHeart("Test", 60, false);
    Resume(50);
    Hearts().UseHeart("Test", 1, false);
    Reload(50);
    // 100 - 60 - 1 = 39, and the first point came 90 seconds after the first use, not the second.
    // The other 10 seconds already count towards the next of the 60 missing points.
    EXPECT_EQ(Hearts().HeartCount(), 40);
    EXPECT_EQ(Hearts().GetFullHeartTime(), 60 * 90 - 10);
}

TEST_F(Energy, CatchesUpAfterAPauseAndStopsAtTheMaximum)
{
    Start();
    Hearts().UseHeart("Test", 60, false);
    Resume(91);
    EXPECT_EQ(Hearts().HeartCount(), 41);
    // The second left over from the 91 isn't lost: 992 seconds in all make 11 points, 40 + 11 =
    // 51.
    Resume(10 * 90 + 1);
    EXPECT_EQ(Hearts().HeartCount(), 51);
    Resume(86400);
    Resume(86400);
    EXPECT_EQ(Hearts().HeartCount(), 100);
}

TEST_F(Energy, DoesNotWaitForAClockThatWasSetBack)
{
    Start();
    Hearts().UseHeart("Test", 60, false);
    // If the wait kept its old end time, the next point would be more than an hour away.
    Resume(-3600);
    Resume(91);
    EXPECT_EQ(Hearts().HeartCount(), 41);
}

TEST_F(Energy, IsFreeWhileInfiniteWhichAddsUp)
{
    MergeAppSettingData::Instance->infiniteEnergyDuration = 100;
    Start();
    Hearts().StartInfiniteEnergy();
    Hearts().StartInfiniteEnergy();
    // Two starts of 100 seconds make 200, so 50 are left after this. The use of 10 is free
    // meanwhile, and 51 seconds later the 500 can no longer be paid from 100.
    Reload(150);
    EXPECT_TRUE(Hearts().CanUseHeart(500));
    Hearts().UseHeart("Test", 10, false);
    EXPECT_EQ(Hearts().HeartCount(), 100);
    Resume(51);
    EXPECT_FALSE(Hearts().CanUseHeart(500));
}

TEST_F(Energy, PriceStepsStartAnewEachDayButFreePurchasesDont)
{
    HeartConfig::Instance->freeTimes = 1;
    HeartConfig::Instance->priceGroup = {{10, 100}, {20, 100}};
    Start();
    std::vector<int> prices;
    for (int i = 0; i < 5; ++i) {
        if (i == 4)
            HeartManager::PerDayLogic();
        prices.push_back(Hearts().GetBuyPrice());
        Hearts().OnBuyHeart();
    }
    // One free purchase, then the two steps, the last of which repeats. After the new day the
    // price is 10 and not 0, because the free one stays used.
    EXPECT_EQ(prices, (std::vector{0, 10, 20, 20, 10}));
}

TEST_F(Energy, ASourceThatNamesPaymentAndAdvertCountsAsPayment)
{
    Start();
    // Both words are in the source, but the 5 go to the bought total only. The overall total is
    // the starting 100 plus 5 and 3.
    Hearts().AddHeart(5, "Ads:Payment:Card", false);
    Hearts().AddHeart(3, "Ads:", false);
    EXPECT_EQ(Hearts().TotalBuyEnergy(), 5);
    EXPECT_EQ(Hearts().TotalGetAdsEnergy(), 3);
    EXPECT_EQ(Hearts().TotalGetEnergy(), 108);
}

TEST_F(Energy, TheBoosterNeedsItsLevelAndRemindsFromTheNextDayOn)
{
    SwitchOn(ModuleSwitch::Instance->EnergyBooster);
    Start();
    EnergyBoosterManager& booster = session->Create<EnergyBoosterManager>();
    // The module switch alone doesn't open the booster; the player's level has to be reached too.
    EXPECT_FALSE(booster.IsBoosterOpen());
    SetLevel(EnergyBoosterSettingData::Instance->openLevel);
    EXPECT_TRUE(booster.IsBoosterOpen());
    booster.SetIsBoosterOpen(false);
    EXPECT_FALSE(booster.NeedPopWindow());
    EnergyBoosterManager::PerDayLogic();
    EXPECT_TRUE(booster.NeedPopWindow());
    // A merge can't be boosted beyond the top level.
    EXPECT_EQ(EnergyBoosterManager::GetMergeLevel(Bread, TopItem), TopItem);
}

} // namespace
} // namespace fernhill::tests
