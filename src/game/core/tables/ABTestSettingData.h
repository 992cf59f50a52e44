#pragma once

#include "framework/app/GameApp.h"
#include "framework/data/DataSetting.h"
#include "game/core/items/MergeData.h"
#include "game/core/player/ABTestManager.h"
#include "game/core/tables/RewardTables.h"

namespace fernhill {

// The tests that run.
struct ABTestSettingData : Table<ABTestSettingData> {
    PolyList<ABTestManager::ABTestItem> ABTests;
};
RECORD(ABTestSettingData, ABTests)

// Gives two groups of players different amounts of energy: the levels are ids of EnergyABTestConfig.
struct ABTest_EnergyLevel : ABTestManager::ABTestItem {
    int levelA = 0, levelB = 0; // for group 0, for all others
};
RECORD_OF(ABTest_EnergyLevel, ABTestManager::ABTestItem, levelA, levelB)

struct EnergyLevel {
    int id = 0;
    int energyInterval = 0;         // seconds for one
    MergeData::GiftItem energyItem; // what the energy gift holds
    std::vector<WeekChallengeSettingData::DayChallenge> WeekChallengeDayConfig;
};
RECORD(EnergyLevel, id, energyInterval, energyItem, WeekChallengeDayConfig)

// What depends on the player's group in that test.
struct EnergyABTestConfig : Table<EnergyABTestConfig> {
    int energyItemId = 0; // the energy gift on the board
    std::vector<EnergyLevel> energyLevels;

    const MergeData::GiftItem* GetEnergyItem(); // none: the gift holds what it always does
    // An empty one for a day without tasks.
    const WeekChallengeSettingData::DayChallenge& GetWeekChallengeDayConfig(DateTime day = GameApp::ProtectLocalTime());

    // --- Nobody uses this yet: for energy that comes back faster for one group of players.
    int GetEnergyInterval();

private:
    const EnergyLevel* Level(); // none without the test
    const EnergyLevel* ChooseLevel() const;

    Ref<ABTestManager> m_chosenFor; // the cached choice is valid while this manager lives
    const EnergyLevel* m_level = nullptr;
};
RECORD(EnergyABTestConfig, energyItemId, energyLevels)

} // namespace fernhill
