/*
 * Passes the same hubs to the installer of each event in a fixed order, from the calendar to the
 * jigsaw. What an earlier installer puts into the hubs is there for the later ones.
 */
#include "game/events/Install.h"

#include "game/events/balloon/Install.h"
#include "game/events/bingo/Install.h"
#include "game/events/calendar/Install.h"
#include "game/events/cards/Install.h"
#include "game/events/challenge/Install.h"
#include "game/events/jigsaw/Install.h"
#include "game/events/ladder/Install.h"
#include "game/events/order_bonus/Install.h"

namespace fernhill {

void InstallEvents(GameHubs& hubs)
{
    InstallCalendar(hubs);
    InstallChallenge(hubs);
    InstallOrderBonus(hubs);
    InstallBalloon(hubs);
    InstallLadder(hubs);
    InstallCards(hubs);
    InstallBingo(hubs);
    InstallJigsaw(hubs);
}

} // namespace fernhill
