#pragma once

#include <filesystem>

namespace fernhill {

// From tests/life/saves: towns that earlier versions have saved.
void UnpackSave(const std::filesystem::path& packed, const std::filesystem::path& file);

} // namespace fernhill
