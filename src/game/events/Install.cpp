#include "game/events/Install.h"

#include "game/events/calendar/Install.h"
#include "game/events/challenge/Install.h"

namespace fernhill {

void InstallEvents(GameHubs& hubs)
{
    InstallCalendar(hubs);
    InstallChallenge(hubs);
}

} // namespace fernhill
