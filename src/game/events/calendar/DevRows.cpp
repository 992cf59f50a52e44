/*
 * Adds a developer row that sets the days signed in a row and in all, then reopens the calendar to
 * show the result.
 */
#include "game/core/app/hubs/DevelopHub.h"
#include "game/events/calendar/Install.h"
#include "game/events/calendar/RewardCalenderManager.h"
#include "game/events/calendar/UIRewardCalender.h"

namespace fernhill {

namespace {

void SetSignInDays(const DevInput& input)
{
    // The positions follow the order of the row's fields below: 0 is the run, 1 the total.
    const int inARow = input.RequiredNumber(0), inAll = input.RequiredNumber(1);
    if (inARow < 0 || inAll < 0)
        throw DevRefusal("Days can't be negative.");
    // Stores remainders, so 7 in a row or 30 in all starts again at 0.
    RewardCalenderManager::Instance->DevAddSign(inARow, inAll);
    input.closePanel();
    // The days are set even if the calendar is inactive; only its window is then left out.
    if (RewardCalenderManager::IsActive())
        Windows().Pop<UIRewardCalender>();
}

} // namespace

void AddCalendarDevRows()
{
    using enum DevelopHub::Section;
    DevelopHub& hub = *DevelopHub::Instance;
    hub.Add(Features, {.control = "AddMonthSignBtn",
                       .label = "Calendar days",
                       .verb = "Set",
                       .fields = {{"SevenSignDaysInput", "In a row"}, {"MonthSignDaysInput", "In all"}},
                       .command = &SetSignInDays,
                       .closes = true});
}

} // namespace fernhill
