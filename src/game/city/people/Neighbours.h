#pragma once

namespace fernhill {

// The people near a building that gets a new look leave their rounds for a moment: who stands before it steps aside,
// and all of them laugh and clap. In a story, only those who have nothing else to do.
void CheerForNewLook(int buildingGroup);

} // namespace fernhill
