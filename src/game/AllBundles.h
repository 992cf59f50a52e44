#pragma once

namespace fernhill {

class HeadlessGame;

// For tools: also the bundles of features that a new player's game hasn't loaded yet.
void LoadAllBundles(HeadlessGame& game);

} // namespace fernhill
