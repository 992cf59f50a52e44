#pragma once

#include "framework/data/DataSetting.h"

namespace fernhill {

// Turns whole features on and off: ModuleSwitch::Instance->Pet.IsActive(). A new feature has its SwitchItem in its own
// table, so that nobody else compiles again.
struct ModuleSwitch : Table<ModuleSwitch> {
    struct SwitchItem {
        std::string cloudKey; // its remote flag is "CloudSwitch" + this; off without one
        bool state = false;   // the default when the flag has no value

        bool IsActive(); // cached for the whole run

    private:
        std::optional<bool> m_active;

        DESCRIBED(SwitchItem, void, cloudKey, state)
    };

    SwitchItem Ads, Subscription, RateUs, GoldRate, FBLogin, IDFATips, DailyReward, HotAirBalloon, InfiniteReward,
        HatLottery, BattlePass, EnergyBooster, SpContainerTask, LoopSpContainer, WeeklyGift, ExtraStar, WeekChallenge,
        MissionDWA, ThinkingAnalytics, ThinkingAnalyticsOptimize, NewBubbleGenerate, TaxCoin, Mail, Dialog,
        ManualReward, ContainerStore, NewValueConfig, FlashSales, RewardCalender, CardSeason, SailSetting,
        EndlessReward, NewEverydayPackage, DigHole, TaskDailyReward, LittleGame, JigsawPuzzle, Pet, DynamicDifficulty,
        HeadSystem, LocalRanking, Bingo;
};
RECORD(ModuleSwitch, Ads, Subscription, RateUs, GoldRate, FBLogin, IDFATips, DailyReward, HotAirBalloon, InfiniteReward,
       HatLottery, BattlePass, EnergyBooster, SpContainerTask, LoopSpContainer, WeeklyGift, ExtraStar, WeekChallenge,
       MissionDWA, ThinkingAnalytics, ThinkingAnalyticsOptimize, NewBubbleGenerate, TaxCoin, Mail, Dialog, ManualReward,
       ContainerStore, NewValueConfig, FlashSales, RewardCalender, CardSeason, SailSetting, EndlessReward,
       NewEverydayPackage, DigHole, TaskDailyReward, LittleGame, JigsawPuzzle, Pet, DynamicDifficulty, HeadSystem,
       LocalRanking, Bingo)

} // namespace fernhill
