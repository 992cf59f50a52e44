/*
 * Runs the shop window. The boards and cards are built once in OnCreate; afterwards Refresh only
 * switches them on or off and updates them. That full pass runs at each opening and on
 * ON_SHOP_REFRESH, while ON_FLASHSALE_REFRESH redraws just the flash sale. Each update also puts
 * the flash sale in the place that suits the screen.
 */
#include "game/shop/market/UIShop.h"

#include "bundles/GameBundleManager.h"
#include "framework/helpers/AppExtensions.h"
#include "framework/states/StateUI.h"
#include "framework/wiring/MessageCenter.h"
#include "game/board/rewards/RewardLoader.h"
#include "game/core/app/MessageName.h"
#include "game/core/attention/ShopPopManager.h"
#include "game/core/text/Localization.h"
#include "game/hud/counters/UIResPanel.h"
#include "game/shop/gifts/StartGiftManager.h"
#include "game/shop/market/DailyRewardManager.h"
#include "ui/screen/WideWindow.h"

namespace fernhill {

void UIShop::BeforeCreate()
{
    // InstallMarket registers this bundle with autoLoadAtlas off, so the pictures are loaded here,
    // before OnCreate makes cards that use them.
    GameBundleManager::LoadBundleAllSpriteAtlas("ui/ui_shop");
}

void UIShop::OnCreate()
{
    closeBtn->OnClick({this, &UIShop::OnBackKey});
    buttonExtra->OnClick({*this, [this] { Refresh(true); }});
    // Both boards have to exist before the first Refresh or OnUpdate, which use them without a
    // check.
    flashSaleBoard.emplace(m_flashSales);
    dailyBoard.emplace(m_dailyDeals);
    CreatePackages();
    CreateDiamondPacks();
    MessageCenter::AddListener(MessageName::ON_SHOP_REFRESH, Callback<>(this, &UIShop::OnShopRefresh));
    MessageCenter::AddListener(MessageName::ON_FLASHSALE_REFRESH, Callback<>(this, &UIShop::RefreshFlashSale));
}

void UIShop::CreatePackages()
{
    for (const ShopSettingData::PackageItem& package : ShopSettingData::Instance->PackageItems) {
        const Ref<Node> card = packageDefaultPrefab->Copy(content);
        card->SetName(package.localizationKey);
        // The card takes the index of moreOffersItem, which moves down by one. With that item at
        // 4, the first card goes to 4 and the next to 5, so the cards keep the table's order in
        // front of it.
        card->SetSiblingIndex(moreOffersItem->SiblingIndex());
        packageItems.emplace_back(card, package);
    }
}

void UIShop::CreateDiamondPacks()
{
    const std::vector<ShopSettingData::DiamondItem>& packs = RewardLoader::GetDiamondItems();
    // With four packs, slots 0 to 3 get cards and the other two are hidden. Packs beyond MostPacks
    // get no card.
    for (size_t i = 0; i < m_diamondSlots.size(); ++i) {
        m_diamondSlots[i]->SetActive(i < packs.size());
        if (i < packs.size())
            diamondItems.emplace_back(m_diamondSlots[i], packs[i]);
    }
}

void UIShop::OnPreShow()
{
    Refresh(false);
    // Places the flash sale and updates the boards now, so that the first picture is already
    // right.
    OnUpdate();
    if (HideMode() != WindowMode::PopSub) // a covered shop comes back as it was
        SetTop();                         // who comes from an item on sale finds it there
    Windows().Get<UIResPanel>()->HightAll(true, true, true, false);
}

void UIShop::OnShowOver()
{
    SafeCall(onShowOver);
}

void UIShop::OnPreHide()
{
    Windows().Get<UIResPanel>()->HightAll(false, false, false, false);
}

void UIShop::Refresh(bool extraView)
{
    m_flashSales->SetActive(FlashSalesManager::Instance->IsActive());
    m_freshLater->SetText(Format(Localization::Get("Shop_FreshLater"), FlashSalesSettingData::Instance->openLevel));
    RefreshFlashSale();
    m_dailyDeals->SetActive(DailyRewardManager::IsActive());
    dailyBoard->Refresh();
    RefreshPackages(extraView);
    for (DiamondPackView& pack : diamondItems)
        pack.RefreshPrice();
    // Comes last, because the steps above show and hide parts and so change the height of the
    // list.
    ForceRebuildLayout(content);
}

void UIShop::RefreshPackages(bool extraView)
{
    constexpr int FirstPackages = 2;
    int shown = 0;
    for (const PackageView& package : packageItems) {
        // Only packages on offer use up the first places: if the second of four has reached its
        // limit, the short view shows the first and the third.
        const bool isShown = package.IsOffered() && (extraView || shown < FirstPackages);
        package.GetObject()->SetActive(isShown);
        shown += isShown;
    }
    moreOffersItem->SetActive(shown > 0 && !extraView);
}

void UIShop::RefreshFlashSale()
{
    // This also runs on a message, so it checks for an active window and a running sale first.
    if (Activite() && FlashSalesManager::Instance->IsActive())
        flashSaleBoard->RefreshView();
}

void UIShop::PlaceFreshGoods()
{
    const Ref<Node> place = WideWindow::PlacesParts(*transform) ? m_freshGoods : content;
    // OnUpdate calls this again and again, since the screen's shape may change while the shop is
    // open. Without this return the node would be attached anew each time.
    if (m_flashSales->Parent() == place)
        return;
    m_flashSales->SetParent(place, Keep::Local);
    m_flashSales->SetAsFirstSibling();
}

void UIShop::SetTop()
{
    // Stop first, or the remaining speed would carry the list away from the top again.
    m_scroll->StopMoving();
    ResetContent();
}

void UIShop::OnUpdate()
{
    PlaceFreshGoods();
    if (flashSaleBoard->IsVisible())
        flashSaleBoard->OnUpdate();
    if (dailyBoard->IsVisible())
        dailyBoard->OnUpdate();
}

void UIShop::OnBackKey()
{
    CloseThis();
    ShopPopManager::PopInPause([] {
        // CheckPop is asked only if the gift has not popped up today.
        return !StartGiftManager::PopedToday() &&
               ShopPopManager::CheckPop(ShopPopManager::PopPriority::StarterGift, false);
    });
}

} // namespace fernhill
