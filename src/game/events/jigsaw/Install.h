/*
 * Entry points that connect the jigsaws to the game's hubs.
 */
#pragma once

namespace fernhill {

struct GameHubs;

void InstallJigsaw(GameHubs& hubs);
void AddJigsawDevRows();

} // namespace fernhill
