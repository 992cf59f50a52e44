/*
 * Answers questions about energy from the level of the player's test group. Without a level, the
 * gift is null and the other values come from the ordinary tables. The getters all go through
 * Level, which keeps the result of ChooseLevel until ABTestManager has another instance.
 */
#include "game/core/tables/ABTestSettingData.h"

#include "engine/base/errors/Log.h"
#include "engine/base/values/Text.h"
#include "game/core/tables/BoardTables.h"
#include "game/core/tables/Tiers.h"

namespace fernhill {

const MergeData::GiftItem* EnergyABTestConfig::GetEnergyItem()
{
    const EnergyLevel* level = Level();
    return level ? &level->energyItem : nullptr;
}

const WeekChallengeSettingData::DayChallenge& EnergyABTestConfig::GetWeekChallengeDayConfig(DateTime day)
{
    using DayChallenge = WeekChallengeSettingData::DayChallenge;
    // Static, because the method returns a reference that must outlive the call.
    static const DayChallenge none;
    const EnergyLevel* level = Level();
    const std::vector<DayChallenge>& days =
        level ? level->WeekChallengeDayConfig : WeekChallengeSettingData::Instance->dayConfig;
    const DayChallenge* today = FindEntry(days, &DayChallenge::dayOfWeek, day.DayOfWeek());
    return today ? *today : none;
}

int EnergyABTestConfig::GetEnergyInterval()
{
    const EnergyLevel* level = Level();
    return level ? level->energyInterval : HeartConfig::Instance->interval;
}

const EnergyLevel* EnergyABTestConfig::Level()
{
    const Ref<ABTestManager> tests = ABTestManager::Instance.Get();
    // A null choice is kept too, so a missing level is searched for and logged once per manager.
    // The kept pointer leads into energyLevels, which therefore mustn't be changed or moved while
    // it is in use.
    if (tests != m_chosenFor) {
        m_chosenFor = tests;
        m_level = tests ? ChooseLevel() : nullptr;
    }
    return m_level;
}

const EnergyLevel* EnergyABTestConfig::ChooseLevel() const
{
    ABTestManager& tests = *ABTestManager::Instance;
    if (!tests.IsABTesting<ABTest_EnergyLevel>())
        return nullptr;
    const ABTest_EnergyLevel& test = *tests.GetConfig<ABTest_EnergyLevel>();
    const int id = tests.GetABTestGroup<ABTest_EnergyLevel>() == 0 ? test.levelA : test.levelB;
    const EnergyLevel* level = FindEntry(energyLevels, &EnergyLevel::id, id);
    if (!level)
        Log::Error("EnergyABTestConfig", "找不到对应的能量档位配置:" + ToText(id));
    return level;
}

} // namespace fernhill
