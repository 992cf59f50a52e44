/*
 * Packs text as gzip data in Base64 and unpacks it again. Empty text stays empty both ways,
 * without going through gzip.
 */
#include "game/core/util/ZipHelper.h"

#include "engine/base/errors/GameError.h"
#include "engine/device/Device.h"

namespace fernhill {

std::string ZipHelper::GZipCompressString(std::string_view rawString)
{
    return rawString.empty() ? std::string() : Device::Base64(Device::Gzip(rawString));
}

std::string ZipHelper::GZipDecompressString(std::string_view zippedString)
{
    if (zippedString.empty())
        return {};
    const auto zipped = Device::FromBase64(zippedString);
    // Bad Base64 and bad gzip data both end up as no value, so one check covers both steps.
    const auto raw = zipped ? Device::Gunzip(*zipped) : std::nullopt;
    if (!raw)
        throw GameError("A packed text is damaged");
    return *raw;
}

} // namespace fernhill
