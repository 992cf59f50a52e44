#include "game/core/tables/ShopTables.h"

#include "framework/DB.h"
#include "game/core/Util.h"

namespace fernhill {

std::string ShopSettingData::PackageItem::GetItemName() const
{
    return Localization::Get(localizationKey);
}

int ShopSettingData::PackageItem::GetBuyCount() const
{
    return DB::GetInt("BuyCount" + localizationKey);
}

} // namespace fernhill
