#pragma once

#include "framework/data/DataSetting.h"
#include "game/core/items/MergeReward.h"

namespace fernhill {

// Numbers of the merge board that belong to no single item, and what a new player starts with.
struct MergeAppSettingData : Table<MergeAppSettingData> {
    int DefaultDiamond = 1000, DefaultStar = 1;
    int FreeCdChance = 3; // a new player's free cooldown skips

    // Skipping a cooldown costs ceil((ratio * seconds left) ^ discount) diamonds.
    float SkipCdRatio = 0.025f, SkipCdDiscount = 0.74f;

    std::vector<int> refillItemConfig; // by level of the refill booster: products put back
    std::vector<int> copyCamConfig;    // by level of the copy booster: highest level that it copies
    int infiniteEnergyDuration = 0;    // seconds
    int magicHatDuration = 0;          // seconds
    int AdsReduceCD = 20;              // minutes that an advert takes off a wait

    float bubbleTime = 1; // opening a bubble costs this times what its item sells for
    int bubbleInitialProbability = 0, bubbleProbabilityStep = 0; // percent at level 4 and for each above; the old rule

    int secondConfirmValue = 100; // removing a more valuable item needs a confirmation
    int SellLevel = 4;            // of the player, before items can be sold
    int firstRateUsLevel = 0, secondRateUsLevel = 0;
    std::optional<MergeReward> rateReward;
    int closeTaskTipLevel = 10; // below it, merging an item that an order needs asks for a confirmation
    float popHelpDuration = 180;
    int popHelpLevel = 10;

    struct HelpInterval {
        int level = 0; // of the player, up to which it counts
        float interval = 0;

        DESCRIBED(HelpInterval, void, level, interval)
    };
    std::vector<HelpInterval> helpIntervals;
    float openBubbleHelpInterval = 3, mergeBubbleHelpInterval = 20; // seconds between hints about bubbles
    int SkipConfig = 50; // seconds that a diamond takes off a wait in little games

    // Typed as the player's name: in the first story, it switches develop mode on; later, it is never stored.
    std::string DevelopModeNameCode, ClearServerDataNameCode;

    // Idle seconds before the board shows a hint.
    float GetHelpInterval(int playerLevel) const;
};
RECORD(MergeAppSettingData, DefaultDiamond, DefaultStar, FreeCdChance, SkipCdRatio, SkipCdDiscount, refillItemConfig,
       copyCamConfig, infiniteEnergyDuration, magicHatDuration, AdsReduceCD, bubbleTime, bubbleInitialProbability,
       bubbleProbabilityStep, secondConfirmValue, SellLevel, firstRateUsLevel, secondRateUsLevel, rateReward,
       closeTaskTipLevel, popHelpDuration, popHelpLevel, helpIntervals, openBubbleHelpInterval, mergeBubbleHelpInterval,
       SkipConfig, DevelopModeNameCode, ClearServerDataNameCode)

} // namespace fernhill
