/*
 * Shows a gift's rewards, price and remaining count in a prefab whose parts vary with the
 * subclass. The constructor decides which parts must exist, and the later steps pass over those
 * that don't. OnPreShow asks the subclass for its goods once and fills the window from them; after
 * that OnUpdate renews only the time text.
 */
#include "game/shop/gifts/OfferWindow.h"

#include "framework/helpers/AppExtensions.h"
#include "framework/states/StateUI.h"
#include "game/core/text/Localization.h"
#include "game/hud/counters/UIResPanel.h"
#include "game/shop/purchase/Rounding.h"
#include "services/purchase/GamePurchase.h"

namespace fernhill {

namespace {

using RewardType = MergeReward::RewardType;

// A part that a subclass names must be in the prefab; one it leaves empty may be missing.
NamesChildren::Need NeededIf(bool isNeeded)
{
    return isNeeded ? NamesChildren::Required : NamesChildren::Optional;
}

void SetText(const Child<Label>& label, const std::string& text)
{
    // An optional label may not be there; its text is then dropped, so callers needn't test.
    if (label)
        label->SetText(text);
}

} // namespace

// Slots are numbered from firstSlot: 1 with a count of 3 gives Item_1 to Item_3. NormalItem is
// required only with both a cost label and a discount, because ShowPrice then swaps it with
// DiscountItem.
OfferWindow::OfferWindow(const Parts& parts)
    : m_closeBtn(this, parts.close),
      m_slots(this, "Item_", parts.firstSlot, parts.slotCount),
      m_diamondText(this, parts.diamonds, NeededIf(!parts.diamonds.empty())),
      m_heartText(this, parts.energy, NeededIf(!parts.energy.empty())),
      m_costText(this, parts.cost, NeededIf(!parts.cost.empty())),
      m_timeText(this, parts.time, NeededIf(!parts.time.empty())),
      m_availableText(this, parts.available, NeededIf(!parts.available.empty())),
      m_normalItem(this, "NormalItem", NeededIf(parts.hasDiscount && !parts.cost.empty())),
      m_tag(this, "Tag", NeededIf(parts.hasDiscount)),
      m_discountItem(this, "DiscountItem", NeededIf(parts.hasDiscount)),
      m_discountText(this, "DiscountText", NeededIf(parts.hasDiscount)),
      m_realCostText(this, "TextReal", NeededIf(parts.hasDiscount)),
      m_fakeCostText(this, "TextFake", NeededIf(parts.hasDiscount))
{
}

void OfferWindow::OnCreate()
{
    m_closeBtn->OnClick({this, &OfferWindow::OnBackKey});
    m_underBtn->OnClick({this, &OfferWindow::OnBackKey});
    // OnBuy is virtual, so the tap reaches the subclass's purchase.
    m_buyBtn->OnClick({this, &OfferWindow::OnBuy});
}

void OfferWindow::OnPreShow()
{
    const Goods goods = GetGoods();
    ShowRewards(goods.rewards);
    ShowPrice(goods);
    // The pair is formatted first and goes into the localized sentence as one value, such as 2/3.
    const std::string available = Format("{0}/{1}", goods.left, goods.limit);
    SetText(m_availableText, Format(Localization::Get("UIEnergyGift_Available"), available));
    // Fills the time text now instead of leaving it stale until the first update.
    OnUpdate();
    // Paired with the call in OnPreHide, which sets all four to false again.
    Windows().Get<UIResPanel>()->HightAll(true, true, true, false);
}

void OfferWindow::OnPreHide()
{
    Windows().Get<UIResPanel>()->HightAll(false, false, false, false);
}

void OfferWindow::OnUpdate()
{
    SetText(m_timeText, GetTimeStr());
}

void OfferWindow::ShowRewards(const std::vector<MergeReward>& rewards)
{
    size_t slot = 0;
    // The order of the branches decides where a reward goes. With a diamond label, diamonds go
    // there and only merge items take slots; other types without a label are logged. Without that
    // label, even diamonds take a slot.
    for (const MergeReward& reward : rewards) {
        if (m_diamondText && reward.type == RewardType::Diamond)
            m_diamondText->SetText(reward.GetCountStr());
        else if (m_heartText && reward.type == RewardType::Heart)
            m_heartText->SetText(reward.GetCountStr());
        else if (m_diamondText && reward.type != RewardType::MergeItem)
            Log::Error(Name(), Format("暂不支持{0}配置.", EnumName(reward.type)));
        else if (slot == m_slots.size())
            Log::Error(Name(), Format("暂不支持{0}个道具以上配置.", int(m_slots.size())));
        else
            m_slots[slot++]->Refresh(reward);
    }
    // Two rewards in three slots leave the last one to be hidden.
    for (; slot < m_slots.size(); ++slot)
        m_slots[slot]->SetActive(false);
}

void OfferWindow::ShowPrice(const Goods& goods)
{
    const std::string price = GamePurchase::GetStorePurchaseString(goods.purchaseCode);
    const std::optional<float> share = goods.discountPercent;
    SetActive(m_tag, share.has_value());
    SetActive(m_discountItem, share.has_value());
    SetActive(m_normalItem, !share);
    SetText(m_costText, price);
    // The labels below are required only in windows with a discount, so goods for the others must
    // leave the discount empty.
    if (!share)
        return;
    // Despite its name the value is a fraction, the share still paid: 0.333 gives (1 - 0.333) *
    // 100 = 66.7, shown as 67%.
    m_discountText->SetText(ToText(RoundToWhole((1 - double(*share)) * 100, Rounding::Up)) + "%");
    m_realCostText->SetText(price);
    // The store's price is the one paid; the higher one is derived from it and the share.
    m_fakeCostText->SetText(GamePurchase::GetStoreBeforeDiscountString(goods.purchaseCode, *share));
}

} // namespace fernhill
