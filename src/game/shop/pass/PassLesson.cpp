/*
 * Offers the pass lesson only to players without a ticket, and opens the pass window as its step.
 */
#include "game/shop/pass/PassLesson.h"

#include "framework/states/StateUI.h"
#include "framework/time/Timer.h"
#include "game/shop/pass/BattlePassManager.h"
#include "game/shop/pass/UIBattlePass.h"

namespace fernhill::ftue {

bool BattlePassTrigger::Validate()
{
    return BattlePassManager::IsActive() && !BattlePassManager::Instance->IsPaidUser();
}

void PopUIBattlePass::Begin()
{
    constexpr float OpeningSeconds = 0.3f;
    Windows().Pop<UIBattlePass>();
    // Continues after 0.3 seconds, so the window can open first.
    Timer::AddDelayFunc(OpeningSeconds, Continuation());
}

} // namespace fernhill::ftue
