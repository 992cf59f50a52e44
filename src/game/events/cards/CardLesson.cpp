/*
 * Decides when the card package lesson may start: the season is active, the board plays without a
 * popped window, and the package is the front gift of a resting panel.
 */
#include "game/events/cards/CardLesson.h"

#include "framework/states/StateUI.h"
#include "game/board/play/MergeLogic.h"
#include "game/board_ui/orders/UIMergeTop.h"
#include "game/events/cards/rules/CardSeasonManager.h"
#include "game/tutorial/triggers/Triggers.h"

namespace fernhill::ftue {

bool CardSeasonTrigger::Validate()
{
    if (!CardSeasonManager::Instance->IsActive() || !IsBoardPlaying() || Windows().CurrentPop())
        return false;
    const Ref<UIMergeTop> panel = UIMergeTop::Existing();
    const auto& gifts = MergeLogic::Instance->GetRewardItems();
    // Emptiness is tested before front(), which needs an element.
    return panel->RewardBtnShowed() && panel->IsAtRest() && !gifts.empty() && gifts.front().mergeId == cardItemId;
}

} // namespace fernhill::ftue
