/*
 * Both entries record "PlayTile" as the purchase source before they hand over to ShopPopManager,
 * so the source is already set when a window appears.
 */
#include "game/tile_match/screen/windows/TileShop.h"

#include "game/core/attention/ShopPopManager.h"
#include "game/core/player/GlobalVars.h"

namespace fernhill {

namespace {

constexpr char PurchaseSource[] = "PlayTile";

} // namespace

void TileShop::Open(bool popSub)
{
    GlobalVars::PurchaseSource = PurchaseSource;
    ShopPopManager::CheckPop(ShopPopManager::PopPriority::Shop, popSub);
}

void TileShop::OpenOffer()
{
    GlobalVars::PurchaseSource = PurchaseSource;
    ShopPopManager::Instance->ShowNext();
}

} // namespace fernhill
