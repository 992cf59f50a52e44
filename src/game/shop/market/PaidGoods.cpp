/*
 * Shows and sells what the shop offers for money: diamond packs and packages. A card keeps its own
 * copy of its table row, fills its widgets from it when constructed, and hands it to
 * ShopManager::Buy together with a callback for the time after the purchase. The callbacks hold
 * copied values and at most a Ref to the icon, not the card, so they do not depend on the card
 * still being there.
 */
#include "game/shop/market/PaidGoods.h"

#include "framework/helpers/AppExtensions.h"
#include "framework/platform/GameAudioManager.h"
#include "framework/states/StateUI.h"
#include "framework/wiring/MessageCenter.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/board/rewards/RewardLoader.h"
#include "game/board_ui/windows/ItemWidgets.h"
#include "game/core/player/LocalUser.h"
#include "game/core/text/Localization.h"
#include "game/core/util/NameFamily.h"
#include "game/hud/counters/UIResPanel.h"
#include "game/shop/purchase/Rounding.h"
#include "game/shop/purchase/ShopManager.h"
#include "services/purchase/GamePurchase.h"

namespace fernhill {

namespace {

using RewardType = MergeReward::RewardType;

const NameFamily Boxes{NameFamily::Picture, "s_box_lv{0}", NameFamily::Numbers(1, 3)};
const NameFamily Signs{NameFamily::Picture, "s_sign{0}", NameFamily::Numbers(1, 3)};

// Diamonds per unit of money, for comparing packs. The price comes from PurchaseSetting, not from
// the store text on the card. An unknown code or a price of 0 gives 0 instead of a division by
// zero.
double DiamondsForMoney(int diamonds, int purchaseCode)
{
    const PurchaseSetting::PurchaseItem* const item = PurchaseSetting::GetPurchaseItem(purchaseCode);
    return item && item->price > 0 ? diamonds / double(item->price) : 0;
}

// The icon may be gone by now; the counter is then updated without a flight.
void FlyDiamonds(Ref<Node> icon, int count)
{
    GameRewardManager::Instance->Finished(); // first: the counter leaves out what waits for a window
    if (icon)
        Windows().Get<UIResPanel>()->PlayCollectEffect(icon, RewardType::Diamond, count);
    else
        LocalUser::Current()->RefreshAddDiamond(count);
    GameAudioManager::PlaySound("sound_buy");
}

} // namespace

// ---- Diamonds

DiamondPackView::DiamondPackView(Ref<Node> node, ShopSettingData::DiamondItem pack)
    : UIBase(node), diamondItem(std::move(pack))
{
    diamondCount->SetText(ToText(diamondItem.diamondCount));
    hotText->SetText(Format(Localization::Get("Shop_Extra"), ToText(ValuePercent()) + "%"));
    const std::vector<MergeReward>& extras = diamondItem.rewards;
    // Only the first extra is examined, so a card package has to lead the list to be shown on the
    // card.
    if (!extras.empty() && extras.front().type == RewardType::CardPackage)
        m_cardPackage->Refresh(extras.front());
    BindClick(btn, {this, &DiamondPackView::Buy});
}

// The constructor leaves the cost label alone; UIShop calls this for its packs at each full
// refresh.
void DiamondPackView::RefreshPrice()
{
    cost->SetText(GamePurchase::GetStorePurchaseString(diamondItem.purchaseCode));
}

int DiamondPackView::ValuePercent() const
{
    // The yardstick is the amount of the first pack at the price of BasePurchaseCode. If that is
    // 100 diamonds for 1, a pack of 400 for 3 has 133.3 per unit and shows 133, rounded down. The
    // list must not be empty, as front() needs an element.
    const double base = DiamondsForMoney(RewardLoader::GetDiamondItems().front().diamondCount, BasePurchaseCode);
    const double own = DiamondsForMoney(diamondItem.diamondCount, diamondItem.purchaseCode);
    return base > 0 ? RoundToWhole(own / base * 100, Rounding::Down) : 0;
}

void DiamondPackView::Buy()
{
    const int count = diamondItem.diamondCount;
    ShopManager::Buy(ShopManager::BuyItem(diamondItem), "Payment:Shop_Diamond" + ToText(count),
                     [count, from = Ref<Node>(icon), hasExtras = !diamondItem.rewards.empty()] {
                         // Extras are presented by GameRewardManager; a pack of diamonds alone
                         // just sends them from the icon to the counter.
                         if (hasExtras)
                             GameRewardManager::Instance->Show(UIWindowManager::WindowMode::PopSub);
                         else
                             FlyDiamonds(from, count);
                     });
}

// ---- Packages

PackageView::PackageView(Ref<Node> node, ShopSettingData::PackageItem package)
    : UIBase(node), packageItem(std::move(package))
{
    ShowLook();
    ShowTitle();
    ShowContents();
    priceText->SetText(GamePurchase::GetStorePurchaseString(packageItem.purchaseCode));
    BindClick(btn, {this, &PackageView::Buy});
    // The title is the only part set again when the language changes.
    MessageCenter::AddListener(GameMessage::ON_LANGUAGE_CHANGE, Callback<>(this, &PackageView::ShowTitle));
}

void PackageView::ShowLook()
{
    const bool isPink = packageItem.titleColor == ShopSettingData::PackageTitleColor::pink;
    SetSprite(nameFlag, isPink ? "s_tag_pink" : "s_tag_blue");
    name->SetPaint(isPink ? "TitleBerry" : "TitleTeal");
    // The icon values start at 0 and the pictures at 1, so value 0 gives s_box_lv1.
    SetSprite(icon, Boxes(int(packageItem.packageIcon) + 1));
    // Must follow SetSprite, because the size is taken from the picture just set.
    icon->SetNativeSize();

    const bool hasTag = packageItem.tagType != ShopSettingData::PackageTagType::None;
    SetActive(tag, hasTag);
    // Used without the + 1 of the boxes; None does not get here and needs no picture.
    if (hasTag)
        SetSprite(tag, Signs(int(packageItem.tagType)));
}

// All parts start hidden.
void PackageView::ShowContents()
{
    // Counts merge items only, so they fill the places without gaps wherever the diamonds and
    // hearts stand in the list: for diamond, item, heart, item, the items take slots 0 and 1.
    // Items beyond the last slot and rewards of other types are not shown.
    size_t slot = 0;
    for (const MergeReward& reward : packageItem.contents.mergeRewards) {
        if (reward.type == RewardType::Diamond) {
            diamondTrans->SetActive(true);
            diamondCount->SetText(reward.GetCountStr());
        } else if (reward.type == RewardType::Heart) {
            energyTrans->SetActive(true);
            energyCount->SetText(reward.GetCountStr());
        } else if (reward.type == RewardType::MergeItem && slot < packageIcons.size()) {
            packageIcons[slot++]->Refresh(reward);
        }
    }
}

void PackageView::Buy()
{
    const std::string key = packageItem.localizationKey;
    ShopManager::Buy(ShopManager::BuyItem(packageItem), "Payment:Shop_Package" + key, [key] {
        ShopManager::OnPackageBought(key);
        GameAudioManager::PlaySound("sound_buy");
    });
}

} // namespace fernhill
