#pragma once

#include "engine/base/calls/Callback.h"
#include "framework/Engine.h"

#include <optional>
#include <string>

namespace fernhill {

// Loose files in the user folder and in the package, by relative paths. A path that is empty, absolute or has a "." or
// ".." part throws a GameError; disk errors throw too.
class OvFileUtil {
public:
    // --- The user folder
    static bool IsExistFile(std::string_view path);
    static std::optional<std::string> LoadFile(std::string_view path); // none when it doesn't exist
    static void WriteFile(std::string_view path, std::string_view data);
    static void AppendFile(std::string_view path, std::string_view data);
    static void DeleteFileOrDir(std::string_view path);

    // --- The package
    static bool FileExistStreamingAssets(std::string_view path);
    static std::string LoadFileStreamingAssets(std::string_view path); // empty when it doesn't exist

    // --- The same, for texts
    static constexpr auto LoadFileUTF8 = &LoadFile;
    static constexpr auto WriteFileUTF8 = &WriteFile, AppendFileUTF8 = &AppendFile;
    static constexpr auto LoadFileUTF8StreamingAssets = &LoadFileStreamingAssets;

    static bool IsSafePath(std::string_view path);

    // --- Nobody uses this yet: for large files that are written while the game plays.
    static void WriteFileAsync(std::string_view path, std::string data, Callback<> finish);
};

} // namespace fernhill
