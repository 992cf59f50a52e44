#include "framework/save/UserBigSave.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "framework/save/DB.h"

namespace fernhill {

UserBigSave UserBigSave::Of(std::string_view raw)
{
    return {Device::Base64(raw)};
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
    DB::Save();
    DB::LockWrite();
}

void UserBigSave::SetAside(std::string_view raw, DateTime now)
{
    constexpr size_t Kept = 10;
    const std::string prefix = "fernhill.save.aside-"; // a wipe removes all that is named like the save
    const std::filesystem::path newest = Files::UserFolder() / (prefix + ToText(int64_t(now.UnixSeconds())));
    Files::WriteSafely(newest, raw);

    std::vector<std::filesystem::path> files = Files::Disk().List(Files::UserFolder());
    std::erase_if(files, [&](const std::filesystem::path& file) { // the clock may have been ahead before
        return file == newest || !file.filename().string().starts_with(prefix);
    });
    for (size_t i = 0; i + Kept <= files.size(); ++i)
        Files::Disk().Remove(files[i]);
}

bool CloudSaveGuard::AllowsUpload(int buildVersionNum) const
{
    if (appVer && buildVersionNum < *appVer) {
        Log::Error("GameCloud",
                   Format("client version lower then server! client:{0} server:{1}", buildVersionNum, *appVer));
        return false;
    }
    return true;
}

} // namespace fernhill
