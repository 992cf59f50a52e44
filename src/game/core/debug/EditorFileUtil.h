#pragma once

#include "engine/device/Files.h"
#include "framework/Engine.h"

namespace fernhill {

// Whole files, for developers' tools. Failures throw std::filesystem::filesystem_error.
struct EditorFileUtil {
    using Path = std::filesystem::path;
    static constexpr std::string_view ByteOrderMark = "\xEF\xBB\xBF";

    static uintmax_t FileLength(const Path& path) { return std::filesystem::file_size(path); }
    static std::optional<std::string> LoadDataFromFile(const Path& path) { return Files::Read(path); }
    static std::string LoadFromFile(const Path& path) // without a byte-order mark
    {
        const bool mayHaveMark = FileLength(path) > ByteOrderMark.size();
        const std::string text = Files::Read(path).value_or("");
        return mayHaveMark && text.starts_with(ByteOrderMark) ? text.substr(ByteOrderMark.size()) : text;
    }

    static void WriteIntoFile(const Path& path, std::string_view data) { Files::WriteSafely(path, data); }
    static void WriteFileUTF8(const Path& path, std::string_view str) { WriteIntoFile(path, str); }
    static void WriteFileUTF8WithHeader(const Path& path, std::string_view str)
    {
        WriteIntoFile(path, std::string(ByteOrderMark).append(str));
    }
};

} // namespace fernhill
