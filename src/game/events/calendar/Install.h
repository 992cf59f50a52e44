#pragma once

namespace fernhill {

struct GameHubs;

void InstallCalendar(GameHubs& hubs);

} // namespace fernhill
