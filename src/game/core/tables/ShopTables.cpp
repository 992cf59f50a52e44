/*
 * Derives a package's shown name and its purchase count from the same localizationKey.
 */
#include "game/core/tables/ShopTables.h"

#include "framework/save/DB.h"
#include "game/core/text/Localization.h"

namespace fernhill {

std::string ShopSettingData::PackageItem::GetItemName() const
{
    return Localization::Get(localizationKey);
}

int ShopSettingData::PackageItem::GetBuyCount() const
{
    // The key "Gift" reads "BuyCountGift", so renaming a key leaves its old count behind.
    return DB::GetInt("BuyCount" + localizationKey);
}

} // namespace fernhill
