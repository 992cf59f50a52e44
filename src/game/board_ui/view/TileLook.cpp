/*
 * Turns an item's record into two plain values for the tile to draw: its background and its face.
 * Each `Of` walks a chain of rules in which the first match decides, so the order of the rules is
 * part of the behaviour. Marks that depend on the result or apply across the rules are added after
 * the chain. Fixed properties come from the data tables, and whatever depends on the board or the
 * orders comes from TileFacts. Nothing is kept between calls, so a changed item needs a new call.
 */
#include "game/board_ui/view/TileLook.h"

#include "game/board/items/MergeDataManager.h"
#include "game/board/orders/ChainManager.h"
#include "game/board/play/MergeBoard.h"
#include "game/board/storage/MaterialItemManager.h"

namespace fernhill {

namespace {

using Item = UserMergeData::MergeItem;
using BgColor = TileBackground::BgColor;
using LockType = UserMergeData::LockType;

// Other items keep TileFace's default of 0.83.
constexpr float ProducerScale = 0.86f, BubbleScale = 0.58f;

const MergeDataManager& Data()
{
    return *MergeDataManager::Instance;
}

const MergeData::ContainerItem* ContainerOf(const Item& item)
{
    return Data().GetContainerConfig(item.groupId, item.mergeLevel);
}

bool IsBasket(const Item& item)
{
    return item.groupId == ItemGroups::Basket;
}

// The other lock types don't count as closed, so an item under a weak lock still gets a
// background.
bool IsClosed(const Item& item)
{
    return item.GetLockType() == LockType::Lock || item.GetLockType() == LockType::EmptyGrid;
}

bool HasStock(const Item& item)
{
    return !item.products.empty() || !item.refillProducts.empty();
}

bool IsReady(const Item& producer)
{
    // Stock alone isn't enough: a producer with products left but time on its cooldown isn't
    // ready.
    return producer.containerCd == 0 && HasStock(producer);
}

// ---- The background: the first rule that fits decides

bool CanUnlockGrid(const Item& item, const TileFacts& facts)
{
    // A cell that has an open level is ruled out before the board is asked.
    return item.openLevel < 1 && facts.Board().IsPlaying() && facts.Board().CanUnlockGrid(item.MergeId());
}

BgColor UseColor(const Item& item, const TileFacts& facts)
{
    // Blue outranks orange: an item that could clear a lock is shown so even if a basket for its
    // group is on the board.
    if (CanUnlockGrid(item, facts))
        return BgColor::Blue;
    return facts.HasContainerBag(item.groupId) ? BgColor::Orange : BgColor::None;
}

TileBackground BasketBackground(Item& basket, const TileFacts& facts)
{
    // Null means an empty basket. It plays the idle hint as well, while a filled one does so only
    // if its producer is ready.
    const Item* const producer = facts.Board().GetProducer(basket);
    const bool hasChain = basket.containerBagGroupId >= 0; // without one it would match the bubbles
    const bool canBeFilled = hasChain && !facts.Board().GetItemPosByGroup(basket.containerBagGroupId).empty();
    return {.color = canBeFilled ? BgColor::Orange : BgColor::None,
            .needPlayContainerIdle = !producer || IsReady(*producer)};
}

TileBackground ProducerBackground(const Item& item, const TileFacts& facts)
{
    // Wider than IsReady, because automatic uses count too: no products, no cooldown and
    // autoContainerTimes of 2 is enough to play the idle hint.
    const bool canWork = item.containerCd == 0 && (HasStock(item) || item.autoContainerTimes > 0);
    return {.color = UseColor(item, facts), .needPlayContainerIdle = item.IsFree() && canWork};
}

TileBackground PlainBackground(const Item& item, const TileFacts& facts)
{
    const int group = item.groupId, level = item.mergeLevel;
    TileBackground look{.needPlayContainerIdle = (!item.products.empty() && Data().GetTranslatorConfig(group, level)) ||
                                                 Data().GetGrowConfig(group, level)};
    // A wanted item is coloured by its own order: green if it can finish an order, then blue if it
    // can unlock a cell, otherwise none. Orange is left to unwanted items, so a wanted one with a
    // matching basket shows only its check mark.
    look.isWanted = item.IsFree() && facts.CanCollect(item.MergeId());
    if (!look.isWanted)
        look.color = UseColor(item, facts);
    else if (facts.CanFinishTask(item.MergeId()))
        look.color = BgColor::Green;
    else if (CanUnlockGrid(item, facts))
        look.color = BgColor::Blue;
    return look;
}

TileBackground ChooseBackground(Item& item, const TileFacts& facts)
{
    const int group = item.groupId, level = item.mergeLevel;
    // Bubbles and closed cells get the empty background, whatever the item inside would have had.
    if (item.rewardFromId > 0 || IsClosed(item))
        return {};
    if (IsBasket(item))
        return BasketBackground(item, facts);
    if (const auto* config = ContainerOf(item); config && (config->times >= 1 || !config->autoProducts.empty()))
        return ProducerBackground(item, facts);
    // Reached by items that have automatic uses in their record but no producer's config that
    // passed the rule above.
    if (item.autoContainerTimes >= 1)
        return {.idleAnimName = "ContainerIdleLoop"};
    if (item.autoContainerCd > 0)
        return {};
    // A gift without products falls through to the later rules. With products it is emphasised
    // only once both the lock and the cooldown are gone; while locked, it plays the unlock prompt
    // instead.
    if (Data().GetGiftConfig(group, level) && !item.products.empty()) {
        return {.isEmphasised = !item.giftLock && item.giftCd == 0,
                .idleAnimName = item.giftLock && item.IsFree() ? "Ani_PromptUnlock" : ""};
    }
    if (item.rewardCd > 0)
        return {};
    if (MaterialItemManager::GetMaterialBox(group, level) || Data().GetBingoBoxConfig(group, level))
        return {.isEmphasised = true};
    return PlainBackground(item, facts);
}

// ---- The face: exactly one of these

std::string_view EnergyBadge(const Item& producer, const TileFacts& facts)
{
    // The badges must be literals, since TileFace keeps only a view of the name.
    if (facts.IsBoosted(producer))
        return "icon_energy_chargedpurple";
    return producer.refillProducts.empty() ? "icon_energy_charged" : "icon_energy_chargedgreen";
}

// Reads isGrey, so call it after that flag has its final value.
void Seat(TileFace& face)
{
    face.iconScale = ProducerScale;
    face.seat = face.isGrey ? "Cell_Resting" : "Cell_Ready";
}

void ShowLock(TileFace& face, const Item& item)
{
    constexpr int LevelLock = int(LockType::LevelLock);
    // An open level above 0 picks the level lock's picture, whatever lockLevel says. Otherwise
    // lockLevel is capped at Lock, so higher values share that picture.
    face.cover = Data().GetLockIcon(item.openLevel > 0 ? LevelLock : std::min(item.lockLevel, int(LockType::Lock)));
    face.openLevel = item.openLevel;
    // Only a full lock hides the item; under other locks its icon stays visible.
    if (item.GetLockType() == LockType::Lock)
        face.icon.clear();
}

void ShowEnergyProducer(TileFace& face, const Item& item, const MergeData::ContainerItem& config,
                        const TileFacts& facts)
{
    using enum MergeData::ContainerItem::OverType;
    face.isGrey = face.dial = !IsReady(item);
    if (IsReady(item))
        face.energy = EnergyBadge(item, facts);
    // For these types the products left are shown as a share of the uses: 3 of 10 gives 0.3, and
    // 12 of 10 is capped at 1. Others leave the value unset. ShowState calls this only with times
    // above 0, so the division holds.
    if (config.overType == BecomeNew || config.overType == Destory)
        face.progress = std::min(float(item.products.size()) / float(config.times), 1.f);
    Seat(face);
}

void ShowAutomaticProducer(TileFace& face, const Item& item, const MergeData::ContainerItem* config)
{
    const bool isEmpty = item.autoContainerTimes == 0, isPaused = item.containerCd > 0;
    face.autoDial = isEmpty || isPaused;
    // An empty producer turns grey only if its config lists automatic products, while a pause
    // always greys it. With no uses, no cooldown and no config, the dial shows but the colours
    // stay.
    face.isGrey = (isEmpty && config && !config->autoProducts.empty()) || isPaused;
    Seat(face);
}

void ShowGift(TileFace& face, const Item& item)
{
    face.dial = item.giftCd > 0;
    face.padlock = item.giftLock;
    const auto* const gift = Data().GetGiftConfig(item.groupId, item.mergeLevel);
    // A gift counts as opened if its config has a lock time but neither padlock nor dial is left.
    // The sprite is looked up first, so a gift without an "_open" picture keeps its normal one.
    const bool wasOpened = gift && gift->lockTime > 0 && !face.padlock && !face.dial;
    if (wasOpened && SpriteLibrary::Find(face.icon + "_open"))
        face.icon += "_open";
}

void ShowBasket(TileFace& face, Item& item, const TileFacts& facts)
{
    const int group = item.containerBagGroupId;
    const Item* const producer = facts.Board().GetProducer(item);
    // The basket's own parts replace the icon: the producer inside, or as a placeholder the
    // group's item at the level that GetMaxInfoLevel gives.
    face.icon.clear();
    if (!producer) {
        face.basket = {.placeholder = Data().GetItemIcon(group, facts.Board().GetMaxInfoLevel(group))};
        return;
    }
    face.basket = {.inside = Data().GetItemIcon(producer->MergeId()),
                   .tag = ChainManager::Instance && ChainManager::Instance->IsDisusedItem(group) ? "basket_max"
                                                                                                 : "basket_tag"};
    // Grey follows the stock alone here. A producer with 2 products and a running cooldown keeps
    // its colours in a basket, but would be grey on the board.
    if (const auto* config = ContainerOf(*producer); config && config->times > 0) {
        face.isGrey = face.dial = !HasStock(*producer);
        face.energy = HasStock(*producer) ? EnergyBadge(*producer, facts) : "";
    }
}

void ShowPlainItem(TileFace& face, const Item& item)
{
    const auto* const translator = Data().GetTranslatorConfig(item.groupId, item.mergeLevel);
    if (translator && item.translateTimes > 0)
        face.material = Data().GetItemIcon(translator->material.mergeId);
    if (Data().GetGrowConfig(item.groupId, item.mergeLevel))
        face.energy = "icon_energy_charged";
}

void ShowState(TileFace& face, Item& item, const TileFacts& facts)
{
    const auto* const config = ContainerOf(item);
    // Order matters: a lock hides a producer's marks, and a bubble shows its countdown even if it
    // holds a producer. Items with products that got past the producers are treated as gifts, with
    // or without a gift config, which is why ShowGift checks for null.
    if (!item.IsFree()) {
        ShowLock(face, item);
    } else if (face.bubble) {
        face.countdown = true;
    } else if (config && config->times > 0) {
        ShowEnergyProducer(face, item, *config, facts);
    } else if (item.autoContainerTimes > 0 || item.autoContainerCd > 0) {
        ShowAutomaticProducer(face, item, config);
    } else if (!item.products.empty()) {
        ShowGift(face, item);
    } else if (item.rewardCd >= 1) {
        face.cover = "fg_reward_wait";
        face.coverAlpha = 0.5f;
        face.countdown = true;
    } else if (item.boosterItemTime > 0) {
        face.hatProgress = item.boosterProgress;
    } else if (IsBasket(item)) {
        ShowBasket(face, item, facts);
    } else {
        ShowPlainItem(face, item);
    }
}

} // namespace

TileBackground TileBackground::Of(Item& item, const TileFacts& facts)
{
    TileBackground look = ChooseBackground(item, facts);
    // Needs the final colour, so it follows the chain.
    look.hasWeakLockEffect = look.color == BgColor::Blue && item.GetLockType() == LockType::WeakLock;
    return look;
}

TileFace TileFace::Of(Item& item, const TileFacts& facts, bool beforeBooster)
{
    // Level 4 before the booster is shown as 3, and 0 stays 0. This level picks the icon, the
    // collect mark and the bingo mark; ShowState still reads the record's own level.
    const int group = item.groupId, level = std::max(item.mergeLevel - int(beforeBooster), 0);
    TileFace face;
    face.bubble = item.rewardFromId >= 1;
    face.icon = face.bubble ? Data().GetItemIcon(item.rewardFromId) : Data().GetItemIcon(group, level);
    if (face.bubble)
        face.iconScale = BubbleScale;
    ShowState(face, item, facts);

    // Relies on the order of the lock types: from Lock upwards the resource marks are left out.
    // The highest level gets the max mark in place of the collect tag.
    const bool isCovered = item.GetLockType() >= LockType::Lock;
    if (const auto* resource = isCovered ? nullptr : Data().GetCollectConfig(group, level)) {
        face.maxMark = level == Data().GetGroupMaxLevel(group);
        face.collectTag = face.maxMark ? "" : MergeDataManager::GetCollectTag(resource->type);
    }
    face.bingoMark = item.IsFree() && facts.IsBingoItem(group, level);
    return face;
}

} // namespace fernhill
