#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace fernhill::engine {

// Where things lie and the few ways files are read and written.
class Files {
public:
    static std::filesystem::path ContentFolder();     // compiled bundles; FERNHILL_CONTENT overrides
    static std::filesystem::path UserFolder();        // saves, by XDG rules; FERNHILL_USER overrides; made when missing
    static std::filesystem::path CacheFolder();

    static std::optional<std::string> Read(const std::filesystem::path& file);

    // Temporary file, flush to disk, rename: the old content or the new one, never half of it.
    // Throws std::filesystem::filesystem_error (or GameError) with the reason.
    static void WriteSafely(const std::filesystem::path& file, std::string_view bytes);
};

// Small settings of this device, apart from the save: window size, last language before a save exists.
class Preferences {
public:
    static std::string Get(std::string_view key, std::string_view byDefault = {});
    static void Set(std::string_view key, std::string_view value);
};

} // namespace fernhill::engine
