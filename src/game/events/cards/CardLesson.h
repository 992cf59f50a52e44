#pragma once

#include "tutorial/FtueSettingData.h"

namespace fernhill::ftue {

// The first card package lies in the gift area, in front of the board.
struct CardSeasonTrigger final : IFtueTrigger {
    int cardItemId = 0;

    bool Validate() override;
    std::string DumpLogic() const override { return "CardSeasonTrigger"; }
    DESCRIBED(CardSeasonTrigger, void, cardItemId)
};

} // namespace fernhill::ftue
