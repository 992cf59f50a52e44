/*
 * Follows one board cell and shows what its item is, what it waits for and what can be done with
 * it. Each frame the cell is read into a snapshot and compared with m_shown; a difference goes
 * through SetSelectPos, which chooses texts and buttons anew. Items with a wait get their buttons
 * from RefreshTime, others from OfferUntimed. The tip board comes last, as it depends on the
 * button type they leave in m_curType. An undo offer and an item shown by id stand outside the
 * cell, and the next selection ends them.
 */
#include "game/board_ui/bar/ItemBar.h"

#include "framework/states/StateUI.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/storage/MaterialItemManager.h"
#include "game/board_ui/bar/ItemTexts.h"
#include "game/core/text/Localization.h"

namespace fernhill {

namespace {

using Layout = ItemBar::NormalBoardType;

const MergeDataManager& Data()
{
    return *MergeDataManager::Instance;
}

bool IsMax(int mergeId)
{
    const auto [group, level] = MergeDataManager::ParseMergeId(mergeId);
    return level == Data().GetGroupMaxLevel(group);
}

// Such a gift no longer merges once it is open.
bool NeededUnlocking(const MergeBoard::Item& item)
{
    const auto* const gift = Data().GetGiftConfig(item.groupId, item.mergeLevel);
    return gift && gift->lockTime > 0;
}

// An item without a layout of its own may still do something when it is tapped.
std::string DescribePlain(const MergeBoard::Item& item, bool isMax)
{
    const int group = item.groupId, level = item.mergeLevel;
    // The order decides when several configs fit: growth, then translator, then the gift at the
    // end of the chain, then the container or plain tip.
    if (const auto* const growing = Data().GetGrowConfig(group, level))
        return Format(Localization::Get("UIMergeItemBar_Grow"), growing->energy);
    if (const auto* const translator = Data().GetTranslatorConfig(group, level)) {
        const auto [materialGroup, materialLevel] = MergeDataManager::ParseMergeId(translator->material.mergeId);
        return Format(Localization::Get("UIMergeItemBar_Translator"),
                      Localization::Get(Data().GetItemName(materialGroup, materialLevel)));
    }
    // Looks at the config of the group's top level, not of this item: below the top, the text
    // announces the gift that merging leads to.
    if (!isMax && Data().GetGiftConfig(group, Data().GetGroupMaxLevel(group)))
        return Localization::Get("UIMergeItemBar_ItemTipGift");
    const bool isBox = MaterialItemManager::GetMaterialBox(group, level) || Data().GetBingoBoxConfig(group, level);
    return ItemTexts::Describe(isBox ? "UIMergeItemBar_Container" : "UIMergeItemBar_ItemTip", isMax);
}

} // namespace

// ---- The window

void ItemBar::OnCreate()
{
    BindButtons();
    ShowEmpty();
}

void ItemBar::OnPreShow()
{
    // Marks the content stale, so the bar is written even if the cell reads the same as when it
    // was last shown.
    Rebuild();
    m_autoPlay.Show(m_board);
}

void ItemBar::OnPreHide()
{
    m_tipBoard.Hide();
    m_autoPlay.Hide();
}

// Items also change by themselves: a wait ends, a bubble bursts, an order takes them.
void ItemBar::OnUpdate()
{
    // The snapshot holds the end of a wait, not the time left, so a running countdown isn't a
    // change and only reaches RefreshTime when the next second is due. The current m_hidesTipBoard
    // is passed on so that a tip board closed by the back key stays closed.
    if (Read(m_selectPos) != m_shown)
        SetSelectPos(m_selectPos, m_hidesTipBoard);
    else if (m_shown.timeTick != 0 && Frame::Current().Time().UnscaledTime() >= m_nextTimeRefresh)
        RefreshTime();
    m_tipBoard.Follow();
}

bool ItemBar::TakesBackKey() const
{
    return m_tipBoard.IsShown() && !Windows().CurrentPop();
}

// ---- Selecting

ItemBar::Item* ItemBar::SelectedItem() const
{
    return m_board ? m_board->GetMergeItem(m_selectPos) : nullptr;
}

ItemBar::Item* ItemBar::SelectedProducer() const
{
    Item* const item = SelectedItem();
    return item ? m_board->GetProducer(*item) : nullptr;
}

ItemBar::Shown ItemBar::Read(Position cell) const
{
    Item* const item = m_board ? m_board->GetMergeItem(cell) : nullptr;
    if (!item)
        return {};
    // Layout and wait come from the producer, while serial, id and isFree stay those of the item
    // in the cell. A basket can thus show a running wait under its own name.
    const Item* const producer = m_board->GetProducer(*item);
    const auto [layout, timeTick] = ChooseLayout(producer ? *producer : *item);
    return {cell,   item->serial, item->rewardFromId > 0 ? item->rewardFromId : item->MergeId(),
            layout, timeTick,     item->IsFree()};
}

// The first rule that fits picks the layout. Also gives the end of the wait that the layout shows.
std::pair<Layout, int64_t> ItemBar::ChooseLayout(const Item& item) const
{
    // Stock in any of the three forms counts. With containerCd 0, one product left and an entry in
    // containerCdPart, the layout is ContainerNormal without a wait. Once the stock is gone, the
    // same item falls to ContainerCD and shows that entry, unless IsResting claims it first.
    const bool hasStock = !item.products.empty() || !item.refillProducts.empty() || item.autoContainerTimes > 0;
    if (item.giftLock)
        return {Layout::Gift, 0};
    if (item.giftCd >= 1)
        return {Layout::UnlockGift, item.giftCd};
    if (item.rewardCd >= 1)
        return {Layout::Bubble, item.rewardCd};
    if (item.containerCd == 0 && hasStock)
        return {Layout::ContainerNormal, 0};
    // A running containerCd wins over stock, so an item that still has products shows its wait.
    if (item.containerCd > 0 || IsResting(item))
        return {Layout::AutoContainerCD, item.containerCd > 0 ? item.containerCd : item.autoContainerCd};
    if (!item.containerCdPart.empty() && !hasStock)
        return {Layout::ContainerCD, item.containerCdPart.front()};
    if (Data().GetSpecialConfig(item.groupId, item.mergeLevel))
        return {Layout::SpecialItem, 0};
    if (Data().GetCollectConfig(item.groupId, item.mergeLevel))
        return {Layout::CollectItem, 0};
    return {Layout::Normal, 0};
}

void ItemBar::SetSelectPos(Position selectPos, bool hideBoard)
{
    m_selectPos = selectPos;
    m_hidesTipBoard = hideBoard;
    // Every selection forgets an item shown by id. It also forces a rewrite below, because
    // SetSelectItem writes its texts without recording them in m_shown.
    const bool hadItemId = std::exchange(m_itemId, -1) >= 0;
    const Shown shown = Read(selectPos);
    if (std::exchange(m_isStale, false) || hadItemId || shown != m_shown) {
        m_shown = shown;
        // RefreshTime clamps prices to 0 or more, so -1 never matches and it is sure to choose
        // buttons for the new item.
        m_price = -1;
        const Item* const item = SelectedItem();
        item ? ShowItem(*item) : ShowEmpty();
    }
    if (hadItemId)
        OnShownItemIdCleared();
    // Runs also when the content stayed the same, because hideBoard alone may have changed.
    ShowBlockTipBoard();
}

void ItemBar::Rebuild()
{
    m_isStale = true;
    SetSelectPos(m_selectPos, false);
}

void ItemBar::SetSelectItem(int mergeId)
{
    if (!m_board || !Data().IsAvailableItem(mergeId))
        return;
    // The board drops its selection before m_itemId is set, since a pass through SetSelectPos
    // resets the id to -1. The texts are then written directly; as long as the cell reads the same
    // as m_shown, OnUpdate leaves them alone.
    m_board->SetSelectPos(Position::UnAvailablePos, false);
    m_itemId = mergeId;
    const auto [group, level] = MergeDataManager::ParseMergeId(mergeId);
    SetMidText(mergeId, ItemTexts::Level(group, level), ItemTexts::Describe("UIMergeItemBar_ItemTip", IsMax(mergeId)));
    SetButton(BtnType::Empty);
}

// ---- The layouts

void ItemBar::ShowEmpty()
{
    SetMidText(-1, {}, Localization::Get("UIMergeItemBar_Empty"));
    SetButton(BtnType::Empty);
}

// SetSelectPos must come first, as it clears m_isStale and may write the empty text over the
// offer.
void ItemBar::ShowUndo(int soldMergeId)
{
    SetSelectPos(Position::UnAvailablePos, true); // another item on that cell must not end the offer
    SetMidText(soldMergeId, {}, Localization::Get("UIMergeItemBar_Undo"));
    SetButton(BtnType::Undo);
    m_isStale = true; // the next selection ends it, also an empty one
}

void ItemBar::ShowItem(const Item& item)
{
    const bool hasLevel = m_shown.layout != Layout::Bubble && item.groupId != ItemGroups::Basket;
    SetMidText(m_shown.mergeId, hasLevel ? ItemTexts::Level(item.groupId, item.mergeLevel) : "", Describe(item));
    m_shown.timeTick != 0 ? RefreshTime() : OfferUntimed(item);
}

std::string ItemBar::Describe(const Item& item) const
{
    const int group = item.groupId, level = item.mergeLevel;
    const bool isMax = IsMax(m_shown.mergeId);
    if (!item.IsFree())
        return Localization::Get("UIMergeItemBar_Stuck");
    if (group == ItemGroups::Basket && m_shown.timeTick == 0)
        return Localization::Get("UIMergeItemBar_Basket");
    switch (m_shown.layout) {
    case Layout::Gift: return Localization::Get("UIMergeItemBar_RewardBox_CloseMax");
    case Layout::UnlockGift: return Localization::Get("UIMergeItemBar_RewardBox_Waitting");
    case Layout::Bubble: return Localization::Get("UIMergeItemBar_Bubble");
    // ChooseLayout found the producer's config before giving this layout or the next. Neither has
    // a wait, so a basket has already returned above and its own group isn't looked up here.
    case Layout::SpecialItem: return ItemTexts::Special(Data().GetSpecialConfig(group, level)->item, level, isMax);
    case Layout::CollectItem: return ItemTexts::Collect(*Data().GetCollectConfig(group, level), group, isMax);
    case Layout::AutoContainerCD:
    case Layout::ContainerCD: return ItemTexts::Describe("UIMergeItemBar_ContainerCD", isMax);
    case Layout::ContainerNormal:
        return ItemTexts::Describe("UIMergeItemBar_Container", isMax || NeededUnlocking(item));
    default: return DescribePlain(item, isMax);
    }
}

void ItemBar::OfferUntimed(const Item& item)
{
    const int price = Data().GetSellPrice(item.groupId, item.mergeLevel);
    const bool canRemove = CanRemove(item);
    switch (m_shown.layout) {
    case Layout::Gift: {
        const auto* const gift = Data().GetGiftConfig(item.groupId, item.mergeLevel);
        const std::string lockTime = ItemTexts::Duration(gift ? gift->lockTime : 0);
        // ShowLockedTreasure takes no text, so the tip board gets the duration here: a lockTime of
        // 5400 becomes "1h30m".
        m_tipBoard.SetLockTime(lockTime);
        return SetButton(item.IsFree() ? BtnType::Unlock : BtnType::Empty, lockTime);
    }
    case Layout::SpecialItem:
        return SetButton(canRemove ? BtnType::SellAndTutorial : BtnType::Tutorial, "+" + ToText(price));
    case Layout::CollectItem: return SetButton(BtnType::Tutorial);
    case Layout::ContainerNormal: return SetButton(canRemove ? BtnType::Sell : BtnType::Empty, ToText(price));
    default:
        return SetButton(!canRemove  ? BtnType::Empty
                         : price > 0 ? BtnType::Sell
                                     : BtnType::Remove,
                         "+" + ToText(price));
    }
}

// -1 shows no item.
void ItemBar::SetMidText(int mergeId, std::string_view levelText, std::string_view content)
{
    // m_shown must already describe the new item, as the bubble picture and the time row follow it
    // and not the arguments.
    const bool hasItem = mergeId >= 0, isBubble = m_shown.layout == Layout::Bubble;
    const auto [group, level] = MergeDataManager::ParseMergeId(mergeId);
    m_textName->SetText(Localization::Get(hasItem ? Data().GetItemName(group, level) : "UIMergeItemBar_EmptyTitle"));
    m_textInfo->SetText(content);
    m_textLevel->SetText(levelText);
    SetActive(m_buttonInfo, hasItem);
    FitWords();
    m_timeTransform->SetActive(m_shown.timeTick != 0);

    SetActive(m_frontButton, hasItem);
    SetActive(m_frontImage, !isBubble);
    SetActive(m_bubbleImage, isBubble);
    (isBubble ? m_bubbleImage : m_frontImage)->SetSprite(hasItem ? Data().GetItemIcon(mergeId) : "");
    // Records the id in any case, since OpenItemInfo opens m_pictureId, but pops the picture only
    // when it changed. A rebuild of the same item stays still, and so does a bubble, whose front
    // image is inactive.
    if (std::exchange(m_pictureId, mergeId) != mergeId && m_frontImage->IsActiveAndEnabled())
        AgileManager::Mode2("ItemBar_Pop", m_frontImage->GetNode())->EnableRepeat().Play();
}

// ---- The tip board

void ItemBar::ShowBlockTipBoard()
{
    const Item* const item = SelectedItem();
    if (!item || !item->IsFree() || m_hidesTipBoard || m_board->Draged())
        return m_tipBoard.Hide();

    m_tipBoard.SetCell(m_selectPos, *m_board);
    // Mirrors the bar: the button type chosen last decides the board, so SetButton must have run
    // before. Types without a case, such as Sell or SellAndTutorial, hide it.
    switch (m_curType) {
    case BtnType::SkipCd:
    case BtnType::SellAndSkipCd: return m_tipBoard.ShowContainer(m_price, CanRefill(*SelectedProducer()), {});
    case BtnType::SkipCdAndWatchAd:
        return m_tipBoard.ShowContainer(m_price, CanRefill(*SelectedProducer()), AdvertText());
    case BtnType::OpenNow: return m_tipBoard.ShowTreasure(m_price, {});
    case BtnType::OpenNowAndWatchAd: return m_tipBoard.ShowTreasure(m_price, AdvertText());
    case BtnType::Unlock: return m_tipBoard.ShowLockedTreasure();
    case BtnType::Cell:
    case BtnType::CellAndWatchAD: return m_tipBoard.ShowBubble(m_price, m_curType == BtnType::CellAndWatchAD);
    case BtnType::Tutorial: return ShowCollectTip(*item);
    default: return m_tipBoard.Hide();
    }
}

void ItemBar::ShowCollectTip(const Item& item)
{
    const auto* const special = Data().GetSpecialConfig(item.groupId, item.mergeLevel);
    const bool isMax = IsMax(item.MergeId());
    if (isMax && Data().GetCollectConfig(item.groupId, item.mergeLevel))
        m_tipBoard.ShowResource();
    else if (isMax && special && special->item == MergeData::SpecialGameItem::InfiniteHeart)
        m_tipBoard.ShowInfiniteHeart();
    else
        m_tipBoard.Hide();
}

} // namespace fernhill
