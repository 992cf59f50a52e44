#include "game/board_ui/windows/ItemInfoCells.h"

#include "game/board/items/MergeDataManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/board_ui/bar/popups/Notes.h"
#include "game/board_ui/windows/ItemWidgets.h"
#include "game/core/app/hubs/BoardScreenHub.h"
#include "game/core/app/hubs/HudHub.h"
#include "game/core/text/Localization.h"
#include "game/hud/rewards/RewardFlights.h"

namespace fernhill {

namespace {

constexpr float UnknownMarkScale = 0.62f;

const MergeData::TranslatorItem* TranslatorOf(int mergeId)
{
    const auto [group, level] = MergeDataManager::ParseMergeId(mergeId);
    return MergeDataManager::Instance->GetTranslatorConfig(group, level);
}

std::string_view PlateOf(int mergeId)
{
    return DiscoveryOf(mergeId) != UserMergeData::Unknown ? "c_upgrade_bg" : "c_menupock";
}

} // namespace

ItemInfoCell::ItemInfoCell(Ref<Node> node) : UIBase(node)
{
    BindClick(btnFlashSale, {this, &ItemInfoCell::Buy});
}

void ItemInfoCell::ShowCell(int mergeId, bool offersSale)
{
    m_mergeId = mergeId;
    m_uiObject->SetActive(true);
    imageIcon->GetNode().SetScale(1);
    RefreshFlashSale(offersSale);
}

void ItemInfoCell::ShowUnknown()
{
    SetSprite(imageIcon, "c_lock_1");
    imageIcon->SetColor({});
    imageIcon->GetNode().SetScale(UnknownMarkScale);
}

void ItemInfoCell::RefreshPlate()
{
    SetSprite(imageBg, IsFlashSaleItem() ? "c_upgrade_bg_pink" : PlateOf(m_mergeId));
}

void ItemInfoCell::RefreshFlashSale(bool offersSale)
{
    const std::optional<int> price = offersSale ? BoardScreenHub::Instance->FlashSalePrice(m_mergeId) : std::nullopt;
    SetActive(btnFlashSale, price.has_value());
    if (price)
        resCount->SetText(ToText(*price));
    RefreshPlate();
}

void ItemInfoCell::Buy()
{
    if (BoardScreenHub::Instance->SellFlashItem(m_mergeId, ToInt(resCount->Text()))) {
        RewardFlights::FloatOff(imageIcon->GetNode(), [] { HudHub::Instance->RefreshGiftBtn(false); });
        onBought();
    }
    RefreshFlashSale(true);
}

// ---- The chain

UIMergeItem::UIMergeItem(Ref<Node> node) : ItemInfoCell(node)
{
    BindClick(buttonHelp, {this, [this] { OpenHelp(); }});
}

void UIMergeItem::Show(int mergeId, bool current, bool forceShow, bool offersSale)
{
    const auto [group, level] = MergeDataManager::ParseMergeId(mergeId);
    isCurrent = current;
    ShowCell(mergeId, offersSale);
    imageArrow->SetActive(HasStepArrow(level, MergeDataManager::Instance->GetGroupMaxLevel(group)));
    SetActive(buttonHelp, TranslatorOf(mergeId) != nullptr);

    const int state = DiscoveryOf(mergeId);
    if (state == UserMergeData::Unknown && !isCurrent) {
        ShowUnknown();
        m_textName->SetText(Format(Localization::Get("UIMergeItemInfo_Step"), level + 1));
        m_textName->SetStyle("Hint");
        return;
    }
    ShowItem(imageIcon, mergeId, state >= UserMergeData::Obtained || (state == UserMergeData::Unknown && forceShow));
    m_textName->SetText(ItemName(mergeId));
    m_textName->SetStyle("TagInk");
}

void UIMergeItem::RefreshPlate()
{
    if (isCurrent)
        SetSprite(imageBg, "c_upgrade_bg_green");
    else
        ItemInfoCell::RefreshPlate();
}

void UIMergeItem::OpenHelp() const
{
    const auto [group, level] = MergeDataManager::ParseMergeId(m_mergeId);
    if (const MergeData::TranslatorItem* translator = TranslatorOf(m_mergeId))
        Windows().PopSub(Windows().Get<UITranslatorHelp>()->SetData(group, level, *translator));
}

// ---- Products and sources

LinkedItemCell::LinkedItemCell(Ref<Node> node, Callback<int> open) : ItemInfoCell(node)
{
    BindClick(buttonInfo, {this, [this, open] { open(m_mergeId); }});
}

void UIContainItem::Show(int mergeId, int percent, bool offersSale)
{
    ShowCell(mergeId, offersSale);
    ShowItem(imageIcon, mergeId, DiscoveryOf(mergeId) >= UserMergeData::Obtained);
    m_textPercent->SetText(ToText(percent) + "%");
}

void UIContainItem::RefreshPlate()
{
    ItemInfoCell::RefreshPlate();
    SetActive(m_textPercent, !IsFlashSaleItem()); // the price stands in its place
}

void UIFromItem::Show(int mergeId, bool isFirst, bool offersSale)
{
    ShowCell(mergeId, offersSale);
    const bool isKnown = DiscoveryOf(mergeId) != UserMergeData::Unknown;
    SetActive(buttonInfo, isKnown || isFirst);
    if (isKnown || isFirst)
        ShowItem(imageIcon, mergeId, isKnown);
    else
        ShowUnknown();
}

void UIFromItem::RefreshPlate()
{
    SetSprite(imageBg, PlateOf(m_mergeId));
}

} // namespace fernhill
