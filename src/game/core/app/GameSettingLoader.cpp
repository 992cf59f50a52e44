#include "game/core/app/GameSettingLoader.h"

#include "game/core/tables/AllTables.h"

namespace fernhill {

Task<> GameSettingLoader::LoadSettingData()
{
    AllTables::ForEach([]<class T>() { DataSetting::RuntimeThreadLoad<T>(false).Forget("GameSettingLoader"); });
    return DataSetting::WaitThreadLoadComplete();
}

} // namespace fernhill
