#pragma once

#include <filesystem>
#include <string>

namespace fernhill {

struct PathHelper {
    // The path with "/" as its separator.
    static std::string GetValidatePath(const std::filesystem::path& path) { return path.generic_string(); }
};

} // namespace fernhill
