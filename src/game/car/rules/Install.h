#pragma once

namespace fernhill {

// Answers the board, the missions and the reward service; enough for a game without screens.
void InstallCarRules();

} // namespace fernhill
