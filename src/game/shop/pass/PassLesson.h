#pragma once

#include "tutorial/FtueSettingData.h"
#include "tutorial/FtueStep.h"

// The trigger and the step of the lesson about the season pass.
namespace fernhill::ftue {

// The pass is active, and the player has no ticket.
struct BattlePassTrigger final : IFtueTrigger {
    bool Validate() override;
    std::string DumpLogic() const override { return "BattlePassTrigger"; }
    DESCRIBED(BattlePassTrigger, void)
};

struct PopUIBattlePass final : FtueStep {
    void Begin() override;
    std::string DumpLogic() const override { return "PopUIBattlePass"; }
    DESCRIBED(PopUIBattlePass, FtueStep)
};

} // namespace fernhill::ftue
