/*
 * Declares the piggy bank's setup function, leaving GameHubs an incomplete type here.
 */
#pragma once

namespace fernhill {

struct GameHubs;

void InstallPiggyBank(GameHubs& hubs);

} // namespace fernhill
