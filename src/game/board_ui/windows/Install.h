#pragma once

namespace fernhill {

// Registers the board's pop-up windows and fills the places that open them.
void InstallBoardWindows();

} // namespace fernhill
