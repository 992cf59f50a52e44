/*
 * Supplies what differs between the gifts to the shared OfferWindow: which parts the prefab has,
 * what is sold and how it is bought. The base class asks GetGoods at each opening, so settings and
 * counts are read afresh, and renews the time text from GetTimeStr on updates. Buying goes through
 * the gift's manager, except for the novice gift, which orders from ShopManager itself.
 */
#include "game/shop/gifts/GiftWindows.h"

#include "bundles/GameBundleManager.h"
#include "game/core/player/GlobalVars.h"
#include "game/shop/gifts/EnergyGiftManager.h"
#include "game/shop/gifts/EnergyGiftSettingData.h"
#include "game/shop/gifts/StartGiftManager.h"
#include "game/shop/gifts/WeeklyGiftManager.h"
#include "game/shop/purchase/ShopManager.h"

namespace fernhill {

namespace {

// Takes any settings record with these two fields. The empty result is what hides the discount
// parts; a discount of 0 would still show them.
template <class Gift>
std::optional<float> ShownDiscount(const Gift& gift)
{
    return gift.showDiscount ? std::optional(gift.discountPercent) : std::nullopt;
}

} // namespace

// ---- The starter gift

UIStarterGift::UIStarterGift()
    : OfferWindow(
          {.slotCount = ItemSlots, .diamonds = "DiamondText", .energy = "HeartText", .cost = {}, .available = {}})
{
}

void UIStarterGift::OnPreShow()
{
    StartGiftManager::OnPopTipWindow();
    // The base calls OnUpdate virtually, so the time node is already switched correctly while the
    // window opens.
    OfferWindow::OnPreShow();
}

void UIStarterGift::OnUpdate()
{
    m_time->SetActive(StartGiftManager::IsCountingDown());
    OfferWindow::OnUpdate();
}

OfferWindow::Goods UIStarterGift::GetGoods() const
{
    const StartGiftSettingData& gift = *StartGiftSettingData::Instance;
    // The discount goes in directly, not through ShownDiscount, so this window has no setting to
    // hide it.
    return {gift.rewards.mergeRewards, gift.purchaseId, gift.discountPercent};
}

std::string UIStarterGift::GetTimeStr() const
{
    return StartGiftManager::GetTimeStr();
}

void UIStarterGift::OnBuy()
{
    StartGiftManager::Buy();
}

// ---- The novice gift

UINoviceGift::UINoviceGift()
    : OfferWindow({.slotCount = ItemSlots,
                   .diamonds = "DiamondCount",
                   .energy = "HeartCount",
                   .cost = "BuyCost",
                   .time = {},
                   .available = {},
                   .hasDiscount = false})
{
}

void UINoviceGift::BeforeCreate()
{
    // The novice gift registers no bundle of its own, so the shop's sprites are loaded here,
    // before the window is created.
    GameBundleManager::LoadBundleAllSpriteAtlas("ui/ui_shop");
}

OfferWindow::Goods UINoviceGift::GetGoods() const
{
    const ShopSettingData::PackageItem& package = ShopSettingData::Instance->noviceGiftItem;
    // Leaves the discount empty, in keeping with hasDiscount = false in the constructor; a value
    // would make the base write to labels this prefab needn't have.
    return {package.contents.mergeRewards, package.purchaseCode};
}

void UINoviceGift::OnBuy()
{
    const ShopSettingData::PackageItem& package = ShopSettingData::Instance->noviceGiftItem;
    GlobalVars::PurchaseSource = "NoviceGiftInHud";
    // The callback holds a copy of the key, so it doesn't lean on the table entry when the
    // purchase completes.
    ShopManager::Buy(ShopManager::BuyItem(package), "Payment:NoviceGift",
                     [key = package.localizationKey] { ShopManager::OnPackageBought(key); });
}

// ---- The energy gift

UIEnergyGift::UIEnergyGift() : OfferWindow({.close = "CloseBtn", .firstSlot = 1, .slotCount = Slots}) {}

OfferWindow::Goods UIEnergyGift::GetGoods() const
{
    const EnergyGiftSettingData& gift = *EnergyGiftSettingData::Instance;
    // With a limit of 3 and one purchase today, 3 - 1 = 2 are left and the window gets 2/3.
    return {gift.rewards, gift.purchaseId, ShownDiscount(gift), gift.perdayLimit - EnergyGiftManager::BuyCount(),
            gift.perdayLimit};
}

std::string UIEnergyGift::GetTimeStr() const
{
    return EnergyGiftManager::GetTimeStr();
}

void UIEnergyGift::OnBuy()
{
    EnergyGiftManager::Buy();
}

// ---- The weekly gifts

WeeklyGiftWindow::WeeklyGiftWindow() : OfferWindow({.slotCount = Slots}) {}

void WeeklyGiftWindow::OnPreShow()
{
    WeeklyGiftManager::OnPopTipWindow();
    OfferWindow::OnPreShow();
}

OfferWindow::Goods WeeklyGiftWindow::GetGoods() const
{
    // Needs a current gift, as value() throws without one. The HUD button and the offer test
    // IsOffered before they open the window.
    const WeeklyGiftManager::Gift& gift = WeeklyGiftManager::Instance->CurrentGift().value();
    return {gift.rewards.mergeRewards, gift.purchaseId, ShownDiscount(gift)};
}

std::string WeeklyGiftWindow::GetTimeStr() const
{
    return WeeklyGiftManager::Instance->GetTimeStr();
}

void WeeklyGiftWindow::OnBuy()
{
    WeeklyGiftManager::Instance->BuyItem();
}

} // namespace fernhill
