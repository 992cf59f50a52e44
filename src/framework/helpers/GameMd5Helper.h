#pragma once

#include "framework/Engine.h"

#include <filesystem>
#include <string>
#include <string_view>

namespace fernhill {

// MD5 hashes of texts and files as 32 lower-case hexadecimal digits; empty for a missing file.
class GameMd5Helper {
public:
    static std::string GetStringMD5(std::string_view content);
    static std::string GetBytesMD5(std::string_view bytes) { return GetStringMD5(bytes); }
    static std::string GetByteFileMD5(const std::filesystem::path& path);
    static std::string GetJsonFileMD5(const std::filesystem::path& path); // ignores white space

    // Minifies or pretty-prints JSON without changing its tokens.
    static std::string Compress(std::string_view json);
    static std::string Format(std::string_view json);
};

} // namespace fernhill
