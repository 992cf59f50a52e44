/*
 * Predicts from the board's state how an action may change the player's goods, then reports
 * changes outside that prediction. Construction takes the first count, and ExpectAction picks the
 * rule for the action's kind and writes ranges into m_expected; Check counts again and compares.
 * So a ledger is built before the action runs and checked after it. Ranges for one good add up,
 * which lets a rule consist of several small permissions. A good without a range may not change,
 * unless m_mayGainAnything lifts the upper limits.
 */
#include "simulation/Ledger.h"

#include "framework/time/CountDownManager.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/orders/MergeTaskManager.h"
#include "game/board/rewards/EnergyBoosterManager.h"
#include "game/board/rewards/HeartManager.h"
#include "game/board/storage/MaterialItemManager.h"
#include "game/core/player/LocalUser.h"
#include "game/core/player/MergeLevelManager.h"
#include "game/core/tables/BoardTables.h"

namespace fernhill::simulation {

namespace {

using enum Action::Kind;

const MergeDataManager& Items()
{
    return *MergeDataManager::Instance;
}

const MergeTask::TaskItem* CoveredOrderWanting(int mergeId)
{
    for (const TaskItemPtr& order : MergeTaskManager::Instance->GetCurrentTasks()) {
        const bool wantsIt = std::ranges::count(order->collects, mergeId, &MergeTask::CollectItem::mergeId) > 0;
        if (wantsIt && Board().IsCovered(*order) && !MergeTaskManager::IsLocked(*order))
            return order.get();
    }
    return nullptr;
}

// Simulated time passes in whole seconds, so a countdown can stand at exactly zero: loading counts it as over.
bool IsEnergyDueThisTick()
{
    constexpr auto Local = CountDownManager::CountDownType::Local;
    return CountDownManager::Instance->GetCountDownTimeSpan(HeartManager::KEY_HEART_COUNTDOWN, Local).ticks == 0;
}

} // namespace

// Members are initialised in the order of their declaration, so m_before is counted before the
// body runs and ExpectTimers reads it.
Ledger::Ledger(const Action& action) : m_action(action), m_levelBefore(LocalUser::Current()->MergeLevel())
{
    ExpectAction();
}

Ledger::Goods Ledger::Count()
{
    const LocalUser& user = *LocalUser::Current();
    Goods goods{{Stars, user.Star()}, {Diamonds, user.Diamond()}, {Energy, HeartManager::Instance->HeartCount()}};
    for (const Position cell : BoardCells) {
        // The item in a bubble isn't the player's yet. Leaving it out makes a bought bubble show
        // up as a gain of one, which BuyBubble expects.
        if (const Item* item = Board().GetMergeItem(cell); item && !item->IsBubble())
            ++goods[item->MergeId()];
    }
    // Bag, baskets and waiting gifts count like the board, so a move between them cancels out and
    // needs no rule.
    for (const ItemBagManager::BagGrid& slot : ItemBagManager::Instance->GetGrids()) {
        if (slot.item)
            ++goods[slot.item->MergeId()];
    }
    for (const UserMergeData::ContainerBag& basket : Board().userMergeData.containerBag) {
        for (const Item& producer : basket.mergeItemList)
            ++goods[producer.MergeId()];
    }
    for (const UserMergeData::RewardItem& gift : Board().GetRewardItems())
        ++goods[gift.mergeId];
    return goods;
}

// Meant for one call per ledger: level rewards are added to m_expected here, and a second call
// would add them again.
std::string Ledger::Check(bool isDone)
{
    Goods changes = Count();
    // The [] makes an entry for a good that has vanished: 3 before and none now gives 0 - 3 = -3.
    for (const auto& [good, count] : m_before)
        changes[good] -= count;
    std::erase_if(changes, [](const auto& change) { return change.second == 0; });
    m_hasChanged = !changes.empty();

    // A tap or drag can be performed and still change no goods. For other kinds a finished action
    // without change goes on to the comparison, where an exact price or reward is then missed.
    const bool mayBeRefused = !isDone || m_action.kind == Tap || m_action.kind == Drag;
    if (changes.empty() && mayBeRefused)
        return {};
    if (!isDone)
        m_expected.clear();
    // Rising from level 4 to 6 adds the rewards of levels 4 and 5, whatever the action was.
    for (int level = m_levelBefore; level < LocalUser::Current()->MergeLevel(); ++level)
        ExpectAll(MergeLevelManager::Instance->GetLevelReward(level, false));

    // Unforeseen changes get a range of 0 to 0, so the loop below meets them too; ranges already
    // written stay as they are.
    for (const auto& [good, change] : changes)
        m_expected.try_emplace(good);
    std::string faults;
    for (const auto& [good, range] : m_expected) {
        const int change = changes[good];
        // Only the upper limit can be waived: losing more than allowed is a fault even when the
        // rewards are open.
        if (change < range.least || (change > range.most && !m_mayGainAnything))
            faults += Format("{0} changed by {1}, not by {2} to {3}. ", good, change, range.least, range.most);
    }
    return faults;
}

// ---- Writing down expectations

void Ledger::Allow(int good, int least, int most)
{
    // Ranges add up: -1 to -1 for an item used and 0 to 1 for the same item produced make -1 to 0.
    m_expected[good].least += least;
    m_expected[good].most += most;
}

void Ledger::Expect(const MergeReward& reward)
{
    using Type = MergeReward::RewardType;
    if (reward.type == Type::Star)
        Expect(Stars, reward.count);
    else if (reward.type == Type::Diamond)
        Expect(Diamonds, reward.count);
    else if (reward.type == Type::Heart)
        Expect(Energy, reward.count);
    else if (reward.type == Type::MergeItem && !MaterialItemManager::IsMaterialGroup(reward.mergeId / 100))
        Expect(reward.mergeId, reward.count);
}

void Ledger::ExpectAll(const std::vector<MergeReward>& rewards)
{
    for (const MergeReward& reward : rewards)
        Expect(reward);
}

void Ledger::AllowGroup(int groupId, int least, int most)
{
    // The range holds for each level by itself, so 0 to 1 permits one item of every level in the
    // group.
    for (int level = 0; level <= Items().GetGroupMaxLevel(groupId); ++level)
        Allow(MergeDataManager::GetMergeId(groupId, level), least, most);
}

void Ledger::AllowOneOf(const std::vector<int>& products, int most)
{
    // The set keeps a repeated product from widening its own range: 1201 listed twice still gets 0
    // to most.
    for (const int product : std::set(products.begin(), products.end()))
        Allow(product, 0, most);
}

void Ledger::AllowOneOf(const std::vector<MergeData::ProductItem>& products, int most)
{
    for (const MergeData::ProductItem& product : products)
        Allow(product.mergeId, 0, most);
}

// ---- The rules

void Ledger::ExpectAction()
{
    Item* const item = Board().GetMergeItem(m_action.cell);
    const Item* const target = Board().GetMergeItem(m_action.target);
    switch (m_action.kind) {
    case Tap: return item ? ExpectTap(*item) : void();
    // Dropping an item on an empty cell or on itself adds no range, so the goods must then stay as
    // they are.
    case Drag: return item && target && item != target ? ExpectDrag(*item, *target) : void();
    case Serve: return ExpectOrder(*m_action.order);
    case ToBag: // materials and retired producers have stores of their own
        if (item &&
            (MaterialItemManager::IsMaterialGroup(item->groupId) || MergeLogic::IsContainerGroup(item->groupId)))
            Allow(item->MergeId(), -1, 0);
        return;
    case PayMission:
        m_mayGainAnything = true; // a chapter's reward
        Expect(Stars, -m_action.mission->star);
        return ExpectAll(m_action.mission->rewards);
    case ClaimBook:
    case ClaimStore:
    // Undoing a sale takes stars back, so they may fall. For the two claims the range stays 0 to 0
    // and only gains pass.
    case UndoSale: m_mayGainAnything = true; return Allow(Stars, m_action.kind == UndoSale ? -Many : 0, 0);
    case Sell:
        if (item) {
            Expect(item->MergeId(), -1);
            Expect(Stars, item->mergeLevel);
        }
        return;
    // The number is a group and its top item is what moves: group 12 with top level 5 gives 1205.
    // The store isn't counted, so putting in is a loss and taking out a gain.
    case ToStore: return Expect(m_action.number * 100 + Items().GetGroupMaxLevel(m_action.number), -1);
    case FromStore: return Expect(m_action.number * 100 + Items().GetGroupMaxLevel(m_action.number), 1);
    case TakeGift: return AllowGroup(ItemGroups::CardPackage, -1, 0); // it is opened at once
    case BreakBubble: return AllowGroup(ItemGroups::Medal, 0, 1);
    case BuyBubble:
        m_rule = "bubble";
        Expect(item->rewardFromId, 1);
        return Expect(Diamonds, -m_action.Price());
    case BuyEnergy: Expect(Energy, HeartManager::Instance->GetBuyGetCount()); [[fallthrough]];
    case BuySkip:
    case BuyOpening:
    case BuyBagSlot: return Expect(Diamonds, -m_action.Price());
    case Receive: return Expect(m_action.reward);
    case TakeAway: return Expect(m_action.number, -1);
    case Wait: return ExpectTimers();
    // The bool becomes the upper limit: one unit when the countdown stands at zero, otherwise
    // none.
    case Restart: return Allow(Energy, 0, IsEnergyDueThisTick());
    case Land:
        for (const Position cell : BoardCells) {
            if (const Item* any = Board().GetMergeItem(cell))
                AllowTrade(*any);
        }
        return;
    default: return; // only moves things
    }
}

void Ledger::ExpectOrder(const MergeTask::TaskItem& order)
{
    m_rule = Format("{0} order", EnumName(order.type));
    for (const MergeTask::CollectItem& wish : order.collects)
        Expect(wish.mergeId, -wish.count);
    ExpectAll(order.rewards);
}

void Ledger::ExpectTap(Item& item)
{
    const int id = item.MergeId(), groupId = item.groupId, level = item.mergeLevel;
    // The producer can be another item than the one tapped, which is the basket case below. For
    // bubbles and items that aren't free no range is added.
    const Item* const producer = item.IsBubble() ? nullptr : Board().GetProducer(item);
    if (!item.IsFree() || !producer)
        return;
    // The order of the tests is their precedence: an item that a covered order wants is handed in,
    // whatever its own tables would make of it.
    if (const MergeTask::TaskItem* order = CoveredOrderWanting(id)) {
        ExpectOrder(*order);
    } else if (const auto* config = Items().GetContainerConfig(producer->groupId, producer->mergeLevel)) {
        m_rule = producer != &item ? "basket" : Format("{0} producer", EnumName(config->overType));
        ExpectProduction(*producer, *config);
    } else if (const auto* resource = Items().GetCollectConfig(groupId, level)) {
        using Type = MergeData::CollectType;
        m_rule = Format("{0} resource", EnumName(resource->type));
        Expect(id, -1);
        Expect(Stars, resource->type == Type::Star ? resource->count : 0);
        Expect(Diamonds, resource->type == Type::Diamond ? resource->count : 0);
        Expect(Energy, resource->type == Type::Energy ? resource->count : 0);
    } else if (const auto* grow = Items().GetGrowConfig(groupId, level)) {
        m_rule = "growing item";
        Expect(id, -1);
        Expect(id + 1, 1);
        Expect(Energy, HeartManager::Instance->HasInfiniteEnergy() ? 0 : -grow->energy);
    } else if (const auto* special = Items().GetSpecialConfig(groupId, level)) {
        m_rule = EnumName(special->item);
        Expect(id, -1);
    } else if (MaterialItemManager::GetMaterialBox(groupId, level) || Items().GetBingoBoxConfig(groupId, level)) {
        m_rule = Items().GetBingoBoxConfig(groupId, level) ? "bingo box" : "material box";
        m_mayGainAnything = true; // drawn by what the player needs
        Allow(id, -1, 0);
    } else if (const auto* translator = Items().GetTranslatorConfig(groupId, level)) {
        m_rule = "translator";
        Allow(translator->material.mergeId, -1, 0); // it fetches one from the board
        AllowTrade(item);
    } else if (!item.products.empty()) {
        m_rule = Items().GetGiftConfig(groupId, level) ? "gift" : "factory";
        // The front product comes out, one a tap. With two left the item must stay (0 to 0); with
        // the last one it may go (-1 to 0).
        Allow(id, item.products.size() == 1 ? -1 : 0, 0);
        Expect(item.products.front(), 1);
    }
}

void Ledger::ExpectProduction(const Item& producer, const MergeData::ContainerItem& config)
{
    using Over = MergeData::ContainerItem::OverType;
    const int hats = int(Board().FindAllItemPos(ItemIds::MagicHat).size()); // each doubles a product now and then
    // Two hats on the board allow up to 3 of each product; for an exploding producer Many stands
    // for no real limit.
    const int most = config.overType == Over::Explode ? Many : 1 + hats;
    if (EnergyBoosterManager::Instance->IsBoosterOpen() && !config.isAuto &&
        ChainSettingData::Instance->IsBaseContainer(producer.groupId))
        return ExpectBoostedProduction(producer, config.energy, most);

    AllowOneOf(config.products, most);
    AllowOneOf(config.autoProducts, most);
    AllowOneOf(producer.products, most); // a reward may have brought its own
    Allow(Energy, HeartManager::Instance->HasInfiniteEnergy() ? 0 : -config.energy, 0);
    if (config.overType != Over::CD) {
        Allow(producer.MergeId(), -1, 0);
        Allow(config.overItem.mergeId, 0, 1);
    }
}

void Ledger::ExpectBoostedProduction(const Item& producer, int energy, int most)
{
    // Refill products come before the producer's own, and the front one is due next, raised to the
    // boosted level. With both lists empty no range is added.
    const std::vector<int>& stock = producer.refillProducts.empty() ? producer.products : producer.refillProducts;
    if (stock.empty())
        return;
    m_rule = "boosted producer";
    const auto [groupId, level] = MergeDataManager::ParseMergeId(stock.front());
    Allow(MergeDataManager::GetMergeId(groupId, EnergyBoosterManager::GetMergeLevel(groupId, level)), 1, most);
    Expect(Energy, HeartManager::Instance->HasInfiniteEnergy() ? 0 : -energy * EnergyBoosterManager::GetEnergy());
}

void Ledger::ExpectDrag(const Item& item, const Item& target)
{
    const int id = item.MergeId();
    // Equal ids are tested first, so two special items of one kind merge instead of acting on each
    // other. Merging two of 1203 gives -2 for 1203 and +1 for 1204.
    if (id == target.MergeId()) {
        m_rule = target.IsFree() ? "merge" : "merge onto a lock";
        Expect(id, -2);
        Expect(id + 1, 1);
        AllowGroup(ItemGroups::Medal, 0, 1);
    } else if (const auto* special = Items().GetSpecialConfig(item.groupId, item.mergeLevel)) {
        ExpectSpecial(item, target, special->item);
    } else if (target.groupId == ItemGroups::Basket) {
        m_rule = "merge in a basket";
        AllowGroup(item.groupId, -2, 1);
    } else if (Items().GetTranslatorConfig(target.groupId, target.mergeLevel)) {
        m_rule = "translator fed";
        Expect(id, -1);
        AllowTrade(target);
    }
}

void Ledger::ExpectSpecial(const Item& item, const Item& target, MergeData::SpecialGameItem kind)
{
    using enum MergeData::SpecialGameItem;
    const int id = target.MergeId();
    m_rule = EnumName(kind);
    Expect(item.MergeId(), -1);
    // Kinds that don't touch a good expect 0 for it. On a 1204, Scissor gives -1 and two of 1203,
    // UniversalCard gives -1 and one 1205, and CopyCam gives one more 1204.
    Expect(id, kind == CopyCam ? 1 : kind == Scissor || kind == UniversalCard ? -1 : 0);
    Expect(id - 1, kind == Scissor ? 2 : 0);
    Expect(id + 1, kind == UniversalCard ? 1 : 0);
}

// A translator gives its products when its material has landed, and goes after its last trade.
void Ledger::AllowTrade(const Item& item)
{
    if (const auto* translator = Items().GetTranslatorConfig(item.groupId, item.mergeLevel)) {
        AllowOneOf(translator->products, translator->count);
        AllowEnd(item, translator->becomeItem);
    }
}

void Ledger::AllowEnd(const Item& item, const MergeData::ProductItem& successor)
{
    Allow(item.MergeId(), -1, 0);
    Allow(successor.mergeId, 0, 1);
}

void Ledger::ExpectTimers()
{
    // Energy refills up to the maximum: 70 of 100 may gain 30. With 120 the room would be -20, so
    // it is held at 0.
    Allow(Energy, 0, std::max(0, HeartManager::Instance->MaxCount() - m_before.at(Energy)));
    for (const Position cell : BoardCells) {
        Item* const item = Board().GetMergeItem(cell);
        if (!item)
            continue;
        // Each bubble or hat adds its own room, so three bubbles allow up to 3 medals of each
        // level. Only a hat can be lost, as bubbles aren't counted.
        if (item->IsBubble() || item->MergeId() == ItemIds::MagicHat) {
            AllowGroup(ItemGroups::Medal, 0, 1);
            Allow(ItemIds::MagicHat, item->IsBubble() ? 0 : -1, 0);
        } else if (const auto* factory = Items().GetFactoryConfig(item->groupId, item->mergeLevel)) {
            AllowOneOf(item->products, int(item->products.size()));
            AllowEnd(*item, factory->becomeItem);
        } else if (const auto* translator = Items().GetTranslatorConfig(item->groupId, item->mergeLevel)) {
            AllowOneOf(item->products, int(item->products.size()));
            AllowEnd(*item, translator->becomeItem);
        } else if (const Item* producer = Board().GetProducer(*item)) {
            if (const auto* config = Items().GetContainerConfig(producer->groupId, producer->mergeLevel))
                AllowOneOf(config->autoProducts, config->autoTimes);
        }
    }
}

} // namespace fernhill::simulation
