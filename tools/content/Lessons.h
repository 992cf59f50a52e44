#pragma once

#include "content/board/Catalogue.h"

#include <filesystem>

namespace fernhill::content {

// Makes the tutorial table from the files in content/tutorial, whose README says how lessons are written. Item names
// are checked here; all else by the game's content check, which knows the steps.
engine::Value CompileLessons(const std::filesystem::path& folder, const Catalogue& items);

} // namespace fernhill::content
