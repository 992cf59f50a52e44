/*
 * Keeps the player's booster switch and the flag of its daily reminder in DB, and derives the
 * boosted cost factor and product level from the setting table. The key of the switch has two
 * uses: its value is the switch, and its mere existence tells that the player has used it, which
 * ends the need for an introduction.
 */
#include "game/board/rewards/EnergyBoosterManager.h"

#include "game/board/items/MergeDataManager.h"
#include "game/core/app/hubs/RewardHub.h"
#include "game/core/attention/MapPopManager.h"
#include "game/core/player/LocalUser.h"
#include "game/core/tables/BoardTables.h"
#include "game/core/tables/ModuleSwitch.h"

namespace fernhill {

namespace {
constexpr char KEY_BOOSTER_OPEN[] = "EnergyBooster_Open";
constexpr char KEY_BOOSTER_POP[] = "EnergyBooster_Pop";
} // namespace

EnergyBoosterManager::EnergyBoosterManager()
    : Single("重复的单例：EnergyBoosterManager"), m_isBoosterOpen(DB::GetInt(KEY_BOOSTER_OPEN, 1) == 1)
{
    // Works during construction because it is static and reads no member. The module switch, the
    // local user and the settings must be ready by then.
    DetectActive();
}

bool EnergyBoosterManager::IsActive()
{
    return ModuleSwitch::Instance->EnergyBooster.IsActive() &&
           LocalUser::Current()->MergeLevel() >= EnergyBoosterSettingData::Instance->openLevel;
}

void EnergyBoosterManager::DetectActive()
{
    if (!IsActive() || DB::HasKey(KEY_BOOSTER_OPEN))
        return;
    MapPopManager::Instance->Add("PopEnergyBoosterInfo")
        .SetPriority(MapPopManager::PopPriority::Normal)
        .SetCondition([] { return !DB::HasKey(KEY_BOOSTER_OPEN); }) // the lesson may show it first
        .SetPop([] { RewardHub::Instance->OpenEnergyBoosterInfo(); });
    MapPopManager::Instance->CheckPopWindow();
}

void EnergyBoosterManager::SetIsBoosterOpen(bool open)
{
    m_isBoosterOpen = open;
    DB::SetInt(KEY_BOOSTER_OPEN, open);
}

bool EnergyBoosterManager::IsBoosterPop()
{
    // A missing key counts as shown, so no reminder is due until PerDayLogic has written 0.
    return DB::GetInt(KEY_BOOSTER_POP, 1) == 1;
}

void EnergyBoosterManager::SetIsBoosterPop(bool shown)
{
    DB::SetInt(KEY_BOOSTER_POP, shown);
}

bool EnergyBoosterManager::NeedPopWindow() const
{
    return IsActive() && !IsBoosterPop() && !m_isBoosterOpen;
}

int EnergyBoosterManager::GetEnergy()
{
    return EnergyBoosterSettingData::Instance->energy;
}

int EnergyBoosterManager::GetMergeLevel(int groupId, int level)
{
    // The group's top level caps the boost: with a bonus of 2 and a maximum of 4, level 3 gives 4,
    // not 5.
    return std::min(level + EnergyBoosterSettingData::Instance->level,
                    MergeDataManager::Instance->GetGroupMaxLevel(groupId));
}

} // namespace fernhill
