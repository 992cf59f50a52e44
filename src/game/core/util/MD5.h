#pragma once

#include "framework/Engine.h"

#include <filesystem>
#include <string>
#include <string_view>

namespace fernhill {

// MD5 hashes as 32 upper-case hexadecimal digits.
struct MD5 {
    static std::string GetDataMD5(std::string_view data);
    static std::string GetFileMD5(const std::filesystem::path& path); // empty when there is no such file
};

} // namespace fernhill
