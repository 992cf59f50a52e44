/*
 * Starts loading all tables of ContentHub side by side, then returns one task that waits for them.
 */
#include "game/core/app/GameSettingLoader.h"

#include "game/core/app/hubs/ContentHub.h"

namespace fernhill {

Task<> GameSettingLoader::LoadSettingData()
{
    for (const ContentHub::TableType& table : ContentHub::Instance->tables)
        table.load().Forget("GameSettingLoader");
    return DataSetting::WaitThreadLoadComplete();
}

} // namespace fernhill
