#pragma once

#include "framework/wiring/Hub.h"
#include "framework/wiring/Instance.h"

namespace fernhill {

// What tables and rules ask about the player. The neutral answers describe a player who has just begun.
struct PlayerFacts : Hub, Single<PlayerFacts> {
    PlayerFacts() : Hub("PlayerFacts") {}

    Hook<int()> MergeLevel{this, "MergeLevel", Always(1)};
    static bool IsNear(int openLevel, int levelsBefore = 2)
    {
        return Instance->MergeLevel() >= openLevel - levelsBefore;
    }
    Hook<int()> EnergyBubbleGenTimes{this, "EnergyBubbleGenTimes"}; // energy bubbles on this login day
    Hook<std::vector<int>()> CurrentChains{this, "CurrentChains"};  // producers whose chains are open, in order

    Hook<int()> LastChapter{this, "LastChapter", Always(42)}; // the highest chapter number that a profile may hold
    Hook<bool(int chapter, int majorProgress)> IsFinishMission{this, "IsFinishMission"};

    Hook<int()> PetCount{this, "PetCount"};               // unlocked pets, for the profile
    Hook<int()> FinishedJigsaws{this, "FinishedJigsaws"}; // for the profile

    Hook<int()> PurchaseCount{this, "PurchaseCount"};
    Hook<float()> TotalPurchase{this, "TotalPurchase"};
    Hook<bool()> IsEarlyPurchaseUser{this, "IsEarlyPurchaseUser"}; // bought soon after the first start
    Hook<bool()> IsBattlePassActive{this, "IsBattlePassActive"};

    // --- For the analytics. Optional ones are empty while their feature is absent or not running.
    Hook<float()> TotalPayByConfigPrice{this, "TotalPayByConfigPrice"};
    Hook<int()> HeartCount{this, "HeartCount"};
    Hook<std::optional<bool>()> IsEnergyBoosterOpen{this, "IsEnergyBoosterOpen"};
    Hook<std::optional<int>()> MaterialCount{this, "MaterialCount"};
    Hook<std::optional<int>()> CardSeasonStars{this, "CardSeasonStars"};
    Hook<int()> OwnedVariants{this, "OwnedVariants"};   // of all buildings together
    Hook<int()> OwnedBuildings{this, "OwnedBuildings"}; // with at least one variant
};

} // namespace fernhill
