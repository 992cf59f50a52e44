#pragma once

#include "framework/Engine.h"

#include <filesystem>
#include <string>
#include <string_view>

namespace fernhill {

// Long texts as short ones: packed, then written in Base64.
struct ZipHelper {
    static std::string GZipCompressString(std::string_view rawString);
    static std::string GZipDecompressString(std::string_view zippedString); // damaged text throws
};

// Fingerprints in 32 upper-case hexadecimal digits.
struct MD5 {
    static std::string GetDataMD5(std::string_view data);
    static std::string GetFileMD5(const std::filesystem::path& path); // empty when there is no such file
};

} // namespace fernhill
