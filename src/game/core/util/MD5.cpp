/*
 * Hashes bytes through Device and raises the digits to upper case. A file's contents are read into
 * memory first; if that fails, the path is logged.
 */
#include "game/core/util/MD5.h"

#include "engine/base/values/Text.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "game/core/debug/DeveloperAids.h"

namespace fernhill {

std::string MD5::GetDataMD5(std::string_view data)
{
    return ToUpper(Device::Md5(data));
}

std::string MD5::GetFileMD5(const std::filesystem::path& path)
{
    if (const auto data = Files::Read(path))
        return GetDataMD5(*data);
    Game_Debug::Log("GetFileMD5 Failed:" + path.string());
    return {};
}

} // namespace fernhill
