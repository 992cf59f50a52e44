#pragma once

#include "framework/data/DataSetting.h"
#include "game/core/items/MergeReward.h"

// Tables of what players receive for coming back and playing on. Days of the week count from Sunday, 0.

namespace fernhill {

// A balloon that crosses the board with items that an order lacks.
struct HotAirBloonSettingData : Table<HotAirBloonSettingData> {
    int openLevel = 6;
    int interval = 420;       // seconds at the open level; each later one takes 30 off,
    int minInterval = 240;    // but it never becomes less than this
    int reduceInterval = 30;  // nobody reads this
    int duration = 30;        // seconds on the screen
    float slowTime = 1.3f;    // what is left of the flight takes so much longer after a small balloon has popped
    int valueLine = 32;       // more valuable items are offered some levels lower
    float diamondTime = 1.2f; // diamonds for each coin that they would sell for
};
RECORD(HotAirBloonSettingData, openLevel, interval, reduceInterval, minInterval, duration, slowTime, valueLine,
       diamondTime)

// An endless ladder of rewards: two are free, the third is for sale, and so on.
struct InfiniteRewardSettingData : Table<InfiniteRewardSettingData> {
    struct WeekDuration {
        int week = 0;     // day of the week on which it begins
        int duration = 0; // days

        DESCRIBED(WeekDuration, void, week, duration)
    };
    struct InfiniteReward {
        std::vector<MergeReward> rewards;

        DESCRIBED(InfiniteReward, void, rewards)
    };
    struct PurchaseConfig {
        int purchaseId = 0;
        std::vector<InfiniteReward> config; // three

        DESCRIBED(PurchaseConfig, void, purchaseId, config)
    };

    int openLevel = 6;
    int AdsRound = 2; // groups after which a player who never buys begins again
    std::vector<WeekDuration> durations;
    std::vector<InfiniteReward> configs; // in turn
    std::vector<PurchaseConfig> purchaseConfigs;
};
RECORD(InfiniteRewardSettingData, openLevel, AdsRound, durations, configs, purchaseConfigs)

// The calendar in which players sign in every day.
struct RewardCalenderSettingData : Table<RewardCalenderSettingData> {
    int openLevel = 0;
    std::vector<MergeRewards> sevenSignRewards; // of days in a row
    std::vector<MergeRewards> monthSignRewards; // four boxes,
    std::vector<int> monthSignTargetDays;       // and the days that each takes
};
RECORD(RewardCalenderSettingData, openLevel, sevenSignRewards, monthSignRewards, monthSignTargetDays)

// Tasks for each day, whose coins bring the rewards of the week.
struct WeekChallengeSettingData : Table<WeekChallengeSettingData> {
    enum class ChallengeType { UseDiamond, GetStar, DoMerge, FinishTask, SendMaterialCarNum };
    friend ENUM_NAMES(ChallengeType, UseDiamond, GetStar, DoMerge, FinishTask, SendMaterialCarNum)

    struct WeekItem {
        int id = 0;
        int needCount = 0; // week coins
        MergeRewards rewards;

        DESCRIBED(WeekItem, void, id, needCount, rewards)
    };
    struct WeekChallenge {
        std::vector<WeekItem> weekRewards; // the cheapest first

        DESCRIBED(WeekChallenge, void, weekRewards)
    };
    struct ChallengeItem {
        ChallengeType type = ChallengeType::UseDiamond;
        int needCount = 0;
        MergeRewards rewards;
        int weekCoinCount = 0;

        DESCRIBED(ChallengeItem, void, type, needCount, rewards, weekCoinCount)
    };
    struct DayChallenge {
        int dayOfWeek = 0;
        std::vector<ChallengeItem> ladder1, ladder2; // all at once, then one after the other
        MergeRewards dailyReward;                    // between the two

        DESCRIBED(DayChallenge, void, dayOfWeek, ladder1, ladder2, dailyReward)
    };

    int OpenLevel = 10;
    float GetStarRatio = 5;
    WeekChallenge weekConfig;
    std::vector<DayChallenge> dayConfig;
};
RECORD(WeekChallengeSettingData, OpenLevel, GetStarRatio, weekConfig, dayConfig)

// The battle pass: 20 levels with a free and a paid reward each, and how merges bring its items.
struct BattlePassSettingData : Table<BattlePassSettingData> {
    struct GenProbability {
        int maxValue = 0;
        int probability = 0; // percent

        DESCRIBED(GenProbability, void, maxValue, probability)
    };
    struct ItemProbability {
        struct ProbabilityItem {
            int itemId = 0;
            int probability = 0; // a weight

            DESCRIBED(ProbabilityItem, void, itemId, probability)
        };

        int maxValue = 0;
        std::vector<ProbabilityItem> probability;

        DESCRIBED(ItemProbability, void, maxValue, probability)
    };
    struct GenConfig {
        int levelRange = 0;
        std::vector<GenProbability> genProbability;
        std::vector<ItemProbability> typeProbability;

        DESCRIBED(GenConfig, void, levelRange, genProbability, typeProbability)
    };
    struct ConfigGroup {
        std::vector<GenConfig> configs; // by the player's level

        DESCRIBED(ConfigGroup, void, configs)
    };

    int OpenLevel = 0; // of an earlier pass
    int OpenLevelB = 0;
    std::vector<int> expConfigs; // from each level to the next; the last one stays
    std::vector<MergeRewards> freeRewards, paidRewards;

    // The three tickets. The first paid reward is the ticket's own.
    int vipBuyCode = 0;
    std::vector<MergeReward> vipRewards;
    int superBuyCode = 0;
    std::vector<MergeReward> superRewards;
    int superExp = 0;
    int upgradeBuyCode = 0; // from the first to the second
    std::vector<MergeReward> upgradeRewards;
    int upgradeExp = 0;

    int generateValueLine = 0; // lowest value of a merged item that brings one of the pass
    ConfigGroup freeUser, paidUser, paidSuperUser;

    int GetOpenLevel() const { return OpenLevelB; }
};
RECORD(BattlePassSettingData, OpenLevel, OpenLevelB, expConfigs, freeRewards, paidRewards, vipBuyCode, vipRewards,
       superBuyCode, superRewards, superExp, upgradeBuyCode, upgradeRewards, upgradeExp, generateValueLine, freeUser,
       paidUser, paidSuperUser)

} // namespace fernhill
