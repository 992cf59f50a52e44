#pragma once

#include "game/shop/adverts/ExemptAdsConfig.h"
#include "services/purchase/GamePurchase.h"

namespace fernhill {

// Shows at most one interstitial a day at a few fixed moments, and sells the ad-free card that switches them off.
class ExemptAdsManager final : public Single<ExemptAdsManager>, public Object {
public:
    using InsertAdsPoint = ExemptAdsConfig::InsertAdsPoint;

    ExemptAdsManager();

    // An interstitial may come. The buttons that offer the card are shown just as long.
    static bool IsOpenAble();
    bool CanShowInsert(InsertAdsPoint point) const;
    void TryShowInsert(InsertAdsPoint point);
    static std::string LogicPointOf(InsertAdsPoint point); // empty for an unknown one

    void SetPopInsertToday(bool hasPopped);
    void PerDayLogic(int /*days*/) { SetPopInsertToday(false); }

    // --- The card
    void BuyCard(Callback<GamePurchase::OrderState> onComplete);
    void Supplement(); // starts the card's period today
    bool HasCard() const;

    bool DevForceOpen = false; // counts in develop mode only

    // --- Nobody uses these yet: for a window that tells whether today's advert has come, and what is paid instead.
    const MergeRewards& RefillOrderRewards() const { return ExemptAdsConfig::Instance->rewards; }
    bool PopInsertToday() const { return m_popInsertToday; }

private:
    void OnInsertShown();

    int64_t loseTick = 0; // the card's end on the trusted local clock; 0 when none was bought
    bool m_popInsertToday = false;
};

} // namespace fernhill
