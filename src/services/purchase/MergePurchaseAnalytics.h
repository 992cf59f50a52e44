#pragma once

#include "services/purchase/GamePurchase.h"

namespace fernhill {

// Reports every finished order to the analytics. The totals already count the order.
class MergePurchaseAnalytics final : public GamePurchase::IPurchaseAlanytics {
public:
    void OnInit(GamePurchase::PurchaseApiState apiState) override;
    void OnPurchaseAnalytics(const GamePurchase::PurchaseOrder& order, const std::string& receipt) override;

    // The revenue records and the payer's properties.
    static void LogMarketUSDPurchase(const GamePurchase::PurchaseOrder& order, const std::string& receipt);
};

} // namespace fernhill
