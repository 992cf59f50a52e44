#pragma once

#include "framework/Engine.h"

#include <filesystem>
#include <string>
#include <string_view>

namespace fernhill {

// Fingerprints of texts and files: MD5 in 32 lower-case hexadecimal digits; empty when there is no such file.
class GameMd5Helper {
public:
    static std::string GetStringMD5(std::string_view content);
    static std::string GetBytesMD5(std::string_view bytes) { return GetStringMD5(bytes); }
    static std::string GetByteFileMD5(const std::filesystem::path& path);
    static std::string GetJsonFileMD5(const std::filesystem::path& path); // the same however the file is laid out

    // JSON without any white space between its parts, or with a line for each; the parts stay letter for letter.
    static std::string Compress(std::string_view json);
    static std::string Format(std::string_view json);
};

} // namespace fernhill
