#pragma once

#include "engine/base/calls/Ref.h"
#include "engine/base/records/Record.h"
#include "framework/Engine.h"
#include "framework/wiring/Instance.h"

namespace fernhill {

// Sells a few items for diamonds: lower steps of what the orders want, and boosters. A timer replaces them.
class FlashSalesManager final : public Single<FlashSalesManager>, public Object {
public:
    struct FlashItem {
        int itemId = -1;
        int count = 0; // units left
        int price = 0; // diamonds for one

        DESCRIBED(FlashItem, void, itemId, count, price)
    };
    struct FlashSalesArchive {
        int freeRefreshTimes = 0;     // used so far; never reset
        std::vector<FlashItem> items; // the material slots, then the booster slots

        DESCRIBED(FlashSalesArchive, void, freeRefreshTimes, items)
    };

    FlashSalesManager();
    void SaveUserData();

    static bool IsOpenAble(); // switched on, and the player has the level
    bool IsActive() const { return m_isActive; }
    void DetectActive(); // at the start and after a level-up

    // --- The slots. Pointers last until the next refresh.
    const FlashItem* GetFlashItem(int index) const;
    const FlashItem* GetFlashItemById(int itemId) const; // in stock
    bool HasGroupItem(int itemId) const;                 // a lower level of its chain is in stock
    static bool IsUseful(const FlashItem& item); // an order, other than the side order, wants it or a higher level
    std::string GetTipIcon() const;              // empty when there is nothing to recommend

    // Sells one unit: takes the diamonds, credits the item and lowers the stock, in one save. Refused when the slot no
    // longer offers the item at the price that the player saw, and with a tip when diamonds are short.
    bool Sell(int index, int itemId, int price);
    bool Sell(int itemId, int price); // from the first slot that has it

    // --- New goods
    static std::string GetCountDownStr();
    static bool CanRefresh(); // the goods follow the orders, so there must be one
    int GetRefreshPrice() const;
    bool BuyRefresh(); // false when refused; a tip tells of missing diamonds
    void RefreshForAdvert();
    void RefreshFlashItems(); // leaves the timer running

private:
    void TryRefreshFlashItems();
    void OnCountDownComplete();
    void ReduceFreeTimes() { ++m_archive.freeRefreshTimes; }
    static void OnBuySuccess(FlashItem& item);

    FlashSalesArchive m_archive;
    bool m_isActive = false;
};

} // namespace fernhill
