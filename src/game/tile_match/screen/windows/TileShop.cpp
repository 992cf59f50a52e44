#include "game/tile_match/screen/windows/TileShop.h"

#include "game/core/app/GameSession.h"
#include "game/core/attention/ShopPopManager.h"
#include "game/core/player/GlobalVars.h"
#include "game/core/text/Localization.h"

namespace fernhill {

namespace {

constexpr char PurchaseSource[] = "PlayTile";

} // namespace

void TileShop::Open(bool popSub)
{
    if (!ShopPopManager::HasShop())
        return GameSession::Instance->Hubs().tell.Run(Localization::Get("UI_MoreDiamonds"));
    GlobalVars::PurchaseSource = PurchaseSource;
    ShopPopManager::CheckPop(ShopPopManager::PopPriority::Shop, popSub);
}

void TileShop::OpenOffer()
{
    GlobalVars::PurchaseSource = PurchaseSource;
    ShopPopManager::Instance->PopWindow(false, false);
}

} // namespace fernhill
