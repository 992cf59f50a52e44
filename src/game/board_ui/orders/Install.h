#pragma once

namespace fernhill {

struct GameHubs;

// Registers the orders panel and fills the places through which lower rooms reach it.
void InstallOrdersPanel(GameHubs& hubs);

} // namespace fernhill
