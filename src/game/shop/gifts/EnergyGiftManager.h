#pragma once

#include "framework/wiring/Instance.h"

namespace fernhill {

// A pack of energy that can be bought a few times a day.
class EnergyGiftManager final : public Single<EnergyGiftManager> {
public:
    static bool CanBuy();
    static int BuyCount(); // today
    static void Buy();     // doesn't test the limit: the gift is only offered while CanBuy holds
    static std::string GetTimeStr();

    static void PredayLogic() { SetBuyCount(0); }
    void OnUpdate(); // renews it once a day

private:
    static void SetBuyCount(int count);
    static void OnBought();
};

} // namespace fernhill
