#pragma once

#include "framework/data/DataSetting.h"

namespace fernhill {

// The store's list of items: content/tables/resources/PurchaseSetting.yaml. Offers name an item by its code.
struct PurchaseSetting : Table<PurchaseSetting> {
    // One thing that a purchase gives. Its classes are registered kinds, so that an order can be written to disk.
    struct IReward {
        virtual ~IReward() = default;
        virtual void Accept(const std::string& sources) const = 0; // credits it
    };

    enum class PurchaseItemType { Consumable, NonConsumable, Subscription };
    friend ENUM_NAMES(PurchaseItemType, Consumable, NonConsumable, Subscription)

    struct PurchaseItem {
        int code = 0;
        std::string purchaseId; // the store's product id; "{Package}" stands for the package name
        std::string name;
        std::string priceStr; // shown while the store names no price
        float price = 0;      // USD
        PurchaseItemType type = PurchaseItemType::Consumable;
        std::string itemImgPath; // a sprite

        DESCRIBED(PurchaseItem, void, code, purchaseId, name, priceStr, price, type, itemImgPath)
    };

    std::vector<PurchaseItem> GooglePlay, AppleStore, WeChat; // only the first list is read

    static const std::vector<PurchaseItem>& GetPurchaseItems(); // empty until the table is loaded

    // The first item that matches, or null.
    static const PurchaseItem* GetPurchaseItem(int purchaseCode);
    static const PurchaseItem* GetPurchaseItem(std::string_view purchaseId);

    // --- Nobody uses these yet: for offers that a server names, by their id or price.
    static bool HasPurchaseId(std::string_view purchaseId) { return GetPurchaseItem(purchaseId) != nullptr; }
    static const PurchaseItem* GetPurchaseItem(float price);

private:
    bool m_isFirest = true; // "{Package}" is not replaced yet
};
RECORD(PurchaseSetting, GooglePlay, AppleStore, WeChat)

// Price factors by country, for stores that don't convert prices themselves. The play-money store needs none.
struct CurrencyPriceConfig : Table<CurrencyPriceConfig> {
    struct CurrencyPriceItem {
        std::string countryCode;
        float ratio = 0;

        DESCRIBED(CurrencyPriceItem, void, countryCode, ratio)
    };

    std::vector<CurrencyPriceItem> CurrencyPrice, CurrencyPriceIOS;

    // --- Nobody uses this yet: for a store whose prices depend on the country.
    const std::vector<CurrencyPriceItem>& Config() const { return CurrencyPrice; }
};
RECORD(CurrencyPriceConfig, CurrencyPrice, CurrencyPriceIOS)

} // namespace fernhill
