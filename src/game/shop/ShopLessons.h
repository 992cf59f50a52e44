#pragma once

#include "tutorial/FtueSettingData.h"
#include "tutorial/FtueStep.h"

// Triggers and steps of the lessons about the daily gift and the energy booster.
namespace fernhill::ftue {

// On the main board without a pop-up, while today's first gift waits.
struct DailyRewardTrigger final : IFtueTrigger {
    bool Validate() override;
    std::string DumpLogic() const override { return "DailyRewardTrigger"; }
    DESCRIBED(DailyRewardTrigger, void)
};

struct OpenBoosterTrigger final : IFtueTrigger {
    bool Validate() override;
    std::string DumpLogic() const override { return "OpenBoosterTrigger"; }
    DESCRIBED(OpenBoosterTrigger, void)
};

// Scrolls the shop to its top.
struct OpenShopView final : InstantStep {
    void Act() override;
    std::string DumpLogic() const override { return "打开商店界面后划到最上面"; }
    DESCRIBED(OpenShopView, InstantStep)
};

struct PopBoosterInfo final : InstantStep {
    void Act() override;
    std::string DumpLogic() const override { return "展示助力UI"; }
    DESCRIBED(PopBoosterInfo, InstantStep)
};

// Only logs an error; the content check refuses it.
struct ChangeBoosterMode final : InstantStep {
    void Act() override;
    std::string DumpLogic() const override { return "切换助力板"; }
    DESCRIBED(ChangeBoosterMode, InstantStep)
};

} // namespace fernhill::ftue
