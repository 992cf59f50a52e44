/*
 * Draws the flash sale's slots, timer and refresh buttons, and passes clicks on to
 * FlashSalesManager, which owns the goods and the prices. RefreshView redraws the whole board,
 * while a slot redraws itself after a purchase attempt. Goods can be renewed through the refresh
 * button, free or for diamonds, or by watching an advert. Each slot keeps a copy of the item it
 * shows, and buys just that item at that price.
 */
#include "game/shop/market/FlashSalesBoard.h"

#include "framework/helpers/AppExtensions.h"
#include "framework/platform/GameAudioManager.h"
#include "framework/states/StateUI.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board_ui/windows/ItemWidgets.h"
#include "game/board_ui/windows/UIMergeItemInfo.h"
#include "game/core/app/hubs/HudHub.h"
#include "game/core/app/hubs/ServicesHub.h"
#include "game/core/text/Localization.h"
#include "game/hud/rewards/RewardFlights.h"

namespace fernhill {

namespace {

// Tracking, the readiness check and the advert itself use this same name, so the button reflects
// the advert that it will show.
constexpr char AdsPoint[] = "RefreshFlashSale";

FlashSalesManager& Sales()
{
    return *FlashSalesManager::Instance;
}

void WatchAdvert()
{
    // Asked before the advert starts: without a wish on any order, a refresh would clear the goods
    // and add none, and the player would have watched for nothing.
    if (!FlashSalesManager::CanRefresh())
        return;
    // Bound to the manager, not to the board, so the new goods do not depend on the board still
    // being there. RefreshForAdvert announces them by message.
    ServicesHub::Instance->ShowAds(AdsPoint, {Sales(), [] {
                                                  Sales().RefreshForAdvert();
                                                  GameAudioManager::PlaySound("sound_buy");
                                              }});
}

} // namespace

FlashSalesBoard::FlashSalesBoard(Ref<Node> node) : UIBase(node)
{
    for (const Child<Node>& slot : m_slots)
        flashSaleUIItems.emplace_back(slot, int(flashSaleUIItems.size()));
    BindClick(refreshBtn, {this, &FlashSalesBoard::OnRefresh});
    BindClick(adsBtn, &WatchAdvert);
}

void FlashSalesBoard::RefreshView()
{
    for (FlashSalesUIItem& item : flashSaleUIItems)
        item.Refresh();
    RefreshButtons();
    // Fills in the timer at once instead of leaving the old text until the next update.
    OnUpdate();
}

void FlashSalesBoard::RefreshButtons()
{
    const int price = Sales().GetRefreshPrice();
    const bool canRefresh = FlashSalesManager::CanRefresh();
    ServicesHub::Instance->TrackLogicPoint(AdsPoint);
    // The advert is offered just when the next refresh costs diamonds; at price 0 the free refresh
    // makes it pointless.
    SetActive(adsBtn, canRefresh && price != 0 && ServicesHub::Instance->IsAdvertReady(AdsPoint));
    refreshFree->SetActive(price == 0);
    refreshCost->SetActive(price != 0);
    m_refreshPrice->SetText(ToText(price));
    refreshBtn->SetInteractable(canRefresh);
}

void FlashSalesBoard::OnUpdate()
{
    refreshTime->SetText(FlashSalesManager::GetCountDownStr());
}

void FlashSalesBoard::OnRefresh()
{
    // False when there is no wish to refill from or the payment fails; the goods are then
    // unchanged and there is nothing to redraw.
    if (!Sales().BuyRefresh())
        return;
    RefreshView();
    GameAudioManager::PlaySound("sound_buy");
}

// ---- One slot

FlashSalesBoard::FlashSalesUIItem::FlashSalesUIItem(Ref<Node> node, int index) : UIBase(node), m_index(index)
{
    BindClick(buyBtn, {this, &FlashSalesUIItem::Buy});
    BindClick(infoBtn, {*this, [this] { ShowInfo(); }});
}

void FlashSalesBoard::FlashSalesUIItem::Refresh()
{
    const FlashSalesManager::FlashItem* const item = Sales().GetFlashItem(m_index);
    SetActive(m_uiObject, item != nullptr);
    if (!item)
        return;

    // A copy, not the pointer: a refresh clears the stock vector, which would leave a kept pointer
    // dangling until the next redraw.
    m_item = *item;
    const bool isUseful = FlashSalesManager::IsUseful(m_item), isInStock = m_item.count > 0;
    SetSprite(m_uiObject->Get<Image>(), isUseful ? "s_item_bg_1" : "s_item_bg");
    SetSprite(inside, isUseful ? "s_item_inside_1" : "s_item_inside");
    SetSprite(icon, MergeDataManager::Instance->GetItemIcon(m_item.itemId));
    price->SetText(ToText(m_item.price));
    leftCount->SetText(Format(Localization::Get("Shop_Left"), m_item.count));
    SetActive(buyBtn, isInStock);
    SetActive(leftCount, isInStock);
    SetActive(soldOut, !isInStock);
}

void FlashSalesBoard::FlashSalesUIItem::Buy()
{
    // Sends the id and price that the player saw. If the slot was renewed since it was drawn, they
    // no longer match, Sell takes no diamonds and returns false.
    if (Sales().Sell(m_index, m_item.itemId, m_item.price)) {
        HudHub::Instance->RefreshGiftBtn(false);
        GameAudioManager::PlaySound("sound_buy");
        RewardFlights::FloatOff(icon->GetNode());
    }
    // Runs after a refusal too, so that an outdated slot catches up with the stock.
    Refresh();
}

void FlashSalesBoard::FlashSalesUIItem::ShowInfo() const
{
    const auto [groupId, level] = MergeDataManager::ParseMergeId(m_item.itemId);
    const Ref<UIMergeItemInfo> info = Windows().Get<UIMergeItemInfo>();
    info->SetItem(groupId, level, true, false);
    Windows().Pop(info);
}

} // namespace fernhill
