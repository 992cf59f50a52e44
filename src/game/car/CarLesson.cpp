/*
 * Lets the car lesson start only on a board in play, with a car ready to send and the top panel at
 * rest, and scrolls that panel to the car.
 */
#include "game/car/CarLesson.h"

#include "game/board_ui/orders/UIMergeTop.h"
#include "game/car/windows/CarEntries.h"
#include "game/tutorial/triggers/Triggers.h"

namespace fernhill::ftue {

bool FirstTimeMaterialCarTrigger::Validate()
{
    return IsBoardPlaying() && BoardScreenHub::Instance->IsCarCanSend() && UIMergeTop::Existing()->IsAtRest();
}

void ScrollToMaterialCar::Act()
{
    UIMergeTop::Existing()->MoveScroll(UISubTaskCar::Find()->GetTransform(), false);
}

} // namespace fernhill::ftue
