/*
 * Declares the calls that add the card season to the game.
 */
#pragma once

namespace fernhill {

struct GameHubs;

void InstallCards(GameHubs& hubs);
void AddCardDevRows();

} // namespace fernhill
