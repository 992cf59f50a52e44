/*
 * Wipes the player's data: ClearUserData has the backend delete the account, then runs
 * ClearLocalData whatever the answer was, and succeeds only if both did. Both set the flag first,
 * since ClearLocalData can also be called alone.
 */
#include "game/core/player/DataWipe.h"

#include "engine/device/Files.h"
#include "engine/device/ProtectedStorage.h"
#include "framework/app/GameApp.h"
#include "framework/helpers/GameDebug.h"
#include "framework/save/DB.h"
#include "game/core/app/hubs/ServicesHub.h"
#include "game/core/services/Install.h"

namespace fernhill {

Task<bool> DataWipe::ClearUserData()
{
    GameApp::ForeceClearData = true; // nothing may reach the backend behind its back
    const bool isDeleted = co_await ServicesHub::Instance->DeleteAccount();
    const bool isLocalDeleted = co_await ClearLocalData();
    co_return (isDeleted && isLocalDeleted);
}

Task<bool> DataWipe::ClearLocalData()
{
    GameApp::ForeceClearData = true;
    bool isDeleted = DB::DeleteAll();
    // The block runs even if DB::DeleteAll failed. An exception in one step skips the steps after
    // it.
    isDeleted &= Guarded("DataWipe", [] {
        Preferences::DeleteAll();
        DeleteServiceFiles();
        ProtectedStorage::DeleteAll();
        std::filesystem::remove_all(Files::CacheFolder());
        GameDebug::Log("GameEditorSetting", "Clear Cache!");
    });
    co_return isDeleted;
}

} // namespace fernhill
