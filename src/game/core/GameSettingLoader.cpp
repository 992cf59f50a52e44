/*
 * Registers the polymorphic kinds first, then starts one load for each type in AllTables and
 * returns the task that waits for them, as Forget leaves the single loads unawaited.
 */
#include "game/core/GameSettingLoader.h"

#include "game/core/tables/AllTables.h"

namespace fernhill {

Task<> GameSettingLoader::LoadSettingData()
{
    RegisterKinds<ABTestManager::ABTestItem, ABTestManager::ABTestItem, ABTest_EnergyLevel>();
    RegisterKinds<LittleGameConfig, LittleGameConfig_Ball, LittleGameConfig_CollectItem, LittleGameConfig_MergeChain>();

    AllTables::ForEach([]<class T>() { DataSetting::RuntimeThreadLoad<T>(false).Forget("GameSettingLoader"); });
    return DataSetting::WaitThreadLoadComplete();
}

} // namespace fernhill
