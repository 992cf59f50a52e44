#pragma once

namespace fernhill {

struct GameHubs;

void InstallCalendar(GameHubs& hubs);
void AddCalendarDevRows(); // its rows in the developer panels

} // namespace fernhill
