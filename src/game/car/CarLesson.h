#pragma once

#include "tutorial/FtueSettingData.h"
#include "tutorial/FtueStep.h"

// The trigger and the step of the lesson about the material car.
namespace fernhill::ftue {

// On the main board, while the car's cell rests and shows its send button.
struct FirstTimeMaterialCarTrigger final : IFtueTrigger {
    bool Validate() override;
    std::string DumpLogic() const override { return "FirstTimeMaterialCarTrigger"; }
    DESCRIBED(FirstTimeMaterialCarTrigger, void)
};

struct ScrollToMaterialCar final : InstantStep {
    void Act() override;
    std::string DumpLogic() const override { return "ScrollToMaterialCar"; }
    DESCRIBED(ScrollToMaterialCar, InstantStep)
};

} // namespace fernhill::ftue
