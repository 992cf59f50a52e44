#pragma once

#include "framework/Engine.h"

#include <string>
#include <string_view>

namespace fernhill {

// Compresses text with gzip and writes it in Base64.
struct ZipHelper {
    static std::string GZipCompressString(std::string_view rawString);
    static std::string GZipDecompressString(std::string_view zippedString); // damaged text throws
};

} // namespace fernhill
