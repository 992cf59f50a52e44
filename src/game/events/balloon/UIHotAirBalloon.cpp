/*
 * Sells the balloon's items for diamonds or for watching an advert. SetItem must fill the list
 * before the window shows, because the items, the price and the advert button all follow from it.
 * Both ways to pay end in OnWatched, which empties the list, lets the manager credit the items and
 * scrolls the orders before the reward flow appears.
 */
#include "game/events/balloon/UIHotAirBalloon.h"

#include "framework/helpers/AppExtensions.h"
#include "framework/states/StateUI.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/board_ui/orders/UITaskItem.h"
#include "game/core/app/hubs/BoardHub.h"
#include "game/core/app/hubs/ServicesHub.h"
#include "game/core/attention/ShopPopManager.h"
#include "game/core/player/GlobalVars.h"
#include "game/core/player/LocalUser.h"
#include "game/core/text/Localization.h"
#include "game/events/balloon/BalloonOffer.h"
#include "game/events/balloon/HotAirBalloonManager.h"
#include "game/hud/counters/UIResPanel.h"

namespace fernhill {

namespace {

constexpr char AdsPoint[] = "GetHotAirBloon", Source[] = "HotAirBalloon";
constexpr int MostForAdvert = 20; // diamonds
constexpr int RewardBoxId = 10, RewardBoxType = 1;

// Runs when the window has hidden and again when the reward flow completes; without an order panel
// there is nothing to sort.
void SortOrders()
{
    if (const Ref<UIMergeTop> panel = UIMergeTop::Existing())
        panel->TrySortItem();
}

} // namespace

void UIHotAirBalloon::OnCreate()
{
    m_closeBtn->OnClick({this, &UIHotAirBalloon::OnBackKey});
    m_underBtn->OnClick({this, &UIHotAirBalloon::OnBackKey});
    m_adsBtn->OnClick({this, &UIHotAirBalloon::OnAds});
    m_buyBtn->OnClick({this, &UIHotAirBalloon::OnBuy});
}

int UIHotAirBalloon::GetCost() const
{
    return BalloonOffer::Cost(itemList);
}

// ---- Showing

void UIHotAirBalloon::OnPreShow()
{
    ShowItems();
    ShowOrder();
    m_costText->SetText(ToText(GetCost()));
    // A price of 20 still offers the advert, 21 doesn't. The point is tracked only when the button
    // is really shown.
    const bool offersAdvert = GetCost() <= MostForAdvert && ServicesHub::Instance->IsAdvertReady(AdsPoint);
    SetActive(m_adsBtn, offersAdvert);
    if (offersAdvert)
        ServicesHub::Instance->TrackLogicPoint(AdsPoint);
    Windows().Get<UIResPanel>()->HightAll(true, false, true, false);
}

void UIHotAirBalloon::ShowItems()
{
    m_cargo.Show(itemList);
    // All slots are hidden first, or a single item would appear beside the pair of an earlier
    // offer.
    for (const Child<Node>& slot : m_items)
        slot->SetActive(false);
    // A single item uses slot 0, a pair slots 1 and 2, so the list may hold two items at most.
    for (size_t slot = itemList.size() > 1 ? 1 : 0; const int mergeId : itemList) {
        m_items[slot]->SetActive(true);
        SetSprite(m_itemImgs[slot], MergeDataManager::Instance->GetItemIcon(mergeId));
        // Merge levels count from 0 but are shown from 1. The slot moves on here, after its last
        // use for this item.
        m_levelTexts[slot++]->SetText(
            Format(Localization::Get("UIMergeItemBar_Level"), MergeDataManager::GetMergeLevel(mergeId) + 1));
    }
}

void UIHotAirBalloon::ShowOrder()
{
    const Ref<UIMergeTop> panel = UIMergeTop::Existing();
    const UIMergeTop::Cell cell = panel ? panel->GetTaskItem(HotAirBalloonManager::Instance->TaskItem()) : nullptr;
    // Removes the copy from the last showing, even when the order has no cell now and the whole
    // place stays hidden.
    DestroyChildren(m_cardPlace);
    m_taskItem->SetActive(bool(cell));
    if (cell)
        cell->CopyCard(m_cardPlace);
}

void UIHotAirBalloon::OnPreHide()
{
    Windows().Get<UIResPanel>()->HightAll(false, false, false, false);
}

void UIHotAirBalloon::OnHideOver()
{
    SortOrders();
}

// ---- Taking the offer

void UIHotAirBalloon::OnAds()
{
    ServicesHub::Instance->ShowAds(AdsPoint, {this, &UIHotAirBalloon::OnWatched});
}

void UIHotAirBalloon::OnBuy()
{
    if (LocalUser::Current()->UseDiamond(GetCost(), Source))
        return OnWatched();
    // Set before the shop opens, so that the source is in place for whatever is bought there.
    GlobalVars::PurchaseSource = Source;
    ShopPopManager::Instance->PopWindow(true, false);
    BoardHub::Instance->OnDiamondsShort();
}

void UIHotAirBalloon::OnWatched()
{
    // The list is empty once the offer has been taken, so a second call credits nothing.
    if (itemList.empty())
        return;
    // Input stays locked during the scroll; ShowReward unlocks it.
    LockEvent();
    // The list is emptied before the manager runs, while the temporary vector keeps the items
    // alive until TakeOffer returns.
    HotAirBalloonManager::Instance->TakeOffer(std::exchange(itemList, {}));
    UIMergeTop::Existing()->MoveScroll(0, true, {this, [this] { ShowReward(); }});
}

void UIHotAirBalloon::ShowReward()
{
    UnLockEvent();
    GameRewardManager& rewards = *GameRewardManager::Instance;
    if (rewards.HasReward())
        rewards.BoxId(RewardBoxId).BoxType(RewardBoxType).OnAllComplete(&SortOrders).Show(WindowMode::Pop);
    else
        CloseThis(); // another flow has ended during the scroll and emptied the list
}

} // namespace fernhill
