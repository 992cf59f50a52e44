#include "framework/save/UserBigSave.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "framework/save/DB.h"

namespace fernhill {

UserBigSave UserBigSave::OfThisDevice()
{
    return {DB::LoadStringData()};
}

std::optional<std::string> UserBigSave::RawBytes() const
{
    if (IsBlank(SavedData))
        return std::nullopt;
    std::optional<std::string> bytes = Device::FromBase64(SavedData);
    if (!bytes)
        throw GameError("The save from the backend is damaged");
    return bytes;
}

void UserBigSave::Adopt() const
{
    DB::AppendRaw(RawBytes().value_or(""));
    DB::LockWrite();
}

bool CloudSaveGuard::AllowsUpload(int buildVersionNum) const
{
    if (appVer && buildVersionNum < *appVer) {
        Log::Error("GameCloud",
                   Format("client version lower then server! client:{0} server:{1}", buildVersionNum, *appVer));
        return false;
    }
    if (serverSaveWon)
        Log::Info("GameCloud", "The save in the cloud is ahead and stays; the next start decides again");
    return !serverSaveWon;
}

} // namespace fernhill
