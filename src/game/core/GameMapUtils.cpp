/*
 * Works out what is left of the player's day and wipes the player's data. ClearUserData goes on to
 * ClearLocalData even when deleting the account failed, and reports true only if both succeeded.
 */
#include "game/core/GameMapUtils.h"

#include "engine/device/Files.h"
#include "framework/DB.h"
#include "framework/GameApp.h"
#include "framework/GameDebug.h"

namespace fernhill {

TimeSpan GameMapUtils::GetTodayLeftTime()
{
    const DateTime now = GameApp::ProtectLocalTime();
    // 86399 seconds is 23:59:59, so at 18:00:00 this gives 5:59:59.
    return now.Midnight().AddSeconds(86399) - now;
}

Task<bool> GameMapUtils::ClearUserData()
{
    GameApp::ForeceClearData = true; // nothing may reach the backend behind its back
    bool isDeleted = true;
    if (DeleteAccount)
        isDeleted = co_await DeleteAccount();
    const bool isLocalDeleted = co_await ClearLocalData();
    co_return isDeleted && isLocalDeleted;
}

Task<bool> GameMapUtils::ClearLocalData()
{
    GameApp::ForeceClearData = true;
    bool isDeleted = DB::DeleteAll();
    // `&=` doesn't short-circuit: settings and cache go even after DB::DeleteAll failed.
    isDeleted &= Guarded("GameMapUtils", [] {
        Preferences::DeleteAll();
        std::filesystem::remove_all(Files::CacheFolder());
        GameDebug::Log("GameEditorSetting", "Clear Cache!");
    });
    co_return isDeleted;
}

} // namespace fernhill
