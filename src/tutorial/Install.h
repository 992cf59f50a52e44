#pragma once

namespace fernhill {

// Registers the steps and triggers that know no game. Must run before the tutorial table is read.
void InstallTutorialEngine();

} // namespace fernhill
