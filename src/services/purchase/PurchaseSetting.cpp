/*
 * Looks up purchasable items in the loaded table by code, id or price. Each search goes through
 * GetPurchaseItems, which completes the ids on its first call with a table, so no search sees a
 * raw placeholder.
 */
#include "services/purchase/PurchaseSetting.h"

#include "framework/helpers/GameDebug.h"
#include "services/registry/GamePluginSetting.h"

namespace fernhill {

namespace {

using PurchaseItem = PurchaseSetting::PurchaseItem;

// The result points into the table's own vector, so it holds only as long as that vector is left
// as it is.
template <class Field, class Wanted>
const PurchaseItem* FindBy(Field PurchaseItem::* field, const Wanted& wanted)
{
    const std::vector<PurchaseItem>& items = PurchaseSetting::GetPurchaseItems();
    const auto found = std::ranges::find(items, wanted, field);
    return found == items.end() ? nullptr : &*found;
}

} // namespace

const std::vector<PurchaseItem>& PurchaseSetting::GetPurchaseItems()
{
    static const std::vector<PurchaseItem> none;
    if (!Instance)
        return none;
    if (std::exchange(Instance->m_isFirest, false)) {
        for (PurchaseItem& item : Instance->GooglePlay) {
            // Needs the plugin table to be loaded. With the package "org.fernhill.test",
            // "{Package}.a" becomes "org.fernhill.test.a".
            item.purchaseId = Replace(item.purchaseId, "{Package}", GamePluginSetting::GetPackageName());
            GameDebug::Log("PurchaseSetting", item.purchaseId);
        }
    }
    return Instance->GooglePlay;
}

const PurchaseItem* PurchaseSetting::GetPurchaseItem(int purchaseCode)
{
    return FindBy(&PurchaseItem::code, purchaseCode);
}

const PurchaseItem* PurchaseSetting::GetPurchaseItem(std::string_view purchaseId)
{
    return FindBy(&PurchaseItem::purchaseId, purchaseId);
}

// Compares floats exactly: a price that was computed and differs in the last bit finds nothing.
const PurchaseItem* PurchaseSetting::GetPurchaseItem(float price)
{
    return FindBy(&PurchaseItem::price, price);
}

} // namespace fernhill
