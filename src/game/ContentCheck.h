#pragma once

#include <filesystem>

namespace fernhill {

// Finds what would only be missed while playing: layouts that can't be built; windows without a part that their class
// names; pictures, texts, sounds, motions and templates that the code names, literally or through a NameFamily, and the
// content doesn't have. Lists it all and gives an exit code.
int CheckContent(const std::filesystem::path& sources);

} // namespace fernhill
