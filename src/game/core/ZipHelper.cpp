/*
 * Packs texts with gzip and Base64, unpacks them again, and makes MD5 fingerprints of texts and
 * whole files.
 */
#include "game/core/ZipHelper.h"

#include "engine/base/GameError.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"

namespace fernhill {

std::string ZipHelper::GZipCompressString(std::string_view rawString)
{
    // Gzip writes a header even for no data, so without this case an empty text would come out
    // non-empty.
    return rawString.empty() ? std::string() : Device::Base64(Device::Gzip(rawString));
}

std::string ZipHelper::GZipDecompressString(std::string_view zippedString)
{
    if (zippedString.empty())
        return {};
    const auto zipped = Device::FromBase64(zippedString);
    // Bad Base64 and bad gzip data both end as nullopt, and so in the same GameError.
    const auto raw = zipped ? Device::Gunzip(*zipped) : std::nullopt;
    if (!raw)
        throw GameError("A packed text is damaged");
    return *raw;
}

std::string MD5::GetDataMD5(std::string_view data)
{
    return ToUpper(Device::Md5(data));
}

std::string MD5::GetFileMD5(const std::filesystem::path& path)
{
    if (const auto data = Files::Read(path))
        return GetDataMD5(*data);
    // Callers must check for the empty result: it is not a fingerprint, and two unreadable files
    // would compare as equal.
    Log::Warning("MD5", "GetFileMD5 Failed:" + path.string());
    return {};
}

} // namespace fernhill
