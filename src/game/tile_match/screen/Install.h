#pragma once

namespace fernhill {

// Registers the windows of the tile match screen.
void InstallTileScreen();

} // namespace fernhill
