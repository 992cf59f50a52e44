/*
 * Draws actions for a random but repeatable run. Choose takes the sensible player's suggestion in
 * most draws, and otherwise calls Anything until it yields an action. Anything draws a kind, thins
 * out the rare ones and fills in what that kind needs, giving nothing when the board can't supply
 * it. The same seed repeats a run only while the number and order of the draws stay the same.
 */
#include "simulation/Monkey.h"

#include "game/board/items/MergeDataManager.h"
#include "game/board/orders/MergeTaskManager.h"

namespace fernhill::simulation {

namespace {

using Item = MergeBoard::Item;
using enum Action::Kind;

constexpr int SensiblePercent = 70, LongestWait = 900;

// Out of a hundred times that an action is drawn, how often it is tried. Those that hold a game back are rare.
int Frequency(Action::Kind kind)
{
    switch (kind) {
    case Restart:
    case Dismiss:
    case AskForBuilding: return 5;
    case Receive:
    case Sell:
    case TakeAway: return 25;
    default: return 100;
    }
}

bool IsBubble(const Item& item)
{
    return item.IsBubble();
}

bool IsBasket(const Item& item)
{
    return item.groupId == ItemGroups::Basket && item.containerBagGroupId > 0;
}

bool IsResting(const Item& item)
{
    return !item.containerCdPart.empty() || item.autoContainerCd > 0 || item.giftLock || item.giftCd > 0;
}

} // namespace

Monkey::Monkey(uint64_t seed) : m_random(seed)
{
    const MergeDataManager& items = *MergeDataManager::Instance;
    for (const int groupId : items.GetMergeGroupList()) {
        const auto* producer = items.GetContainerConfig(groupId, 0);
        const bool isForLittleBoards = producer && producer->energy < 1; // taps on the main board cost energy
        if (m_player.IsOfChain(groupId) || MergeLogic::IsContainerGroup(groupId) || groupId == ItemGroups::Basket ||
            isForLittleBoards)
            continue;
        // These are the items that AnyReward can give: what is left after the player's own chains,
        // containers, baskets and producers that cost no energy, at every level.
        for (int level = 0; level <= items.GetGroupMaxLevel(groupId); ++level)
            m_specialItems.push_back(MergeDataManager::GetMergeId(groupId, level));
    }
}

Action Monkey::Choose(size_t flights)
{
    // If the sensible player has no suggestion, the draw falls through to a random action.
    if (m_random.Range(0, 100) < SensiblePercent) {
        if (const Player::Choice sensible = m_player.Choose())
            return *sensible;
    }
    for (;;) {
        if (const Player::Choice choice = Anything(flights))
            return *choice;
    }
}

Player::Choice Monkey::Anything(size_t flights)
{
    // Braces evaluate from left to right, so kind, cell and target are drawn in a fixed order.
    // Cell and target may be empty or the same.
    Action action{Action::Kind(m_random.Range(0, Action::KindCount)), AnyCell(), AnyCell()};
    // A kind with frequency 5 passes only on a draw of 0 to 4.
    if (m_random.Range(0, 100) >= Frequency(action.kind))
        return {};
    const std::vector<TaskItemPtr>& orders = MergeTaskManager::Instance->GetCurrentTasks();
    // Looked up for the cell drawn first; the kinds that pick another cell below don't use it.
    const Item* const item = Board().GetFreeItem(action.cell);

    switch (action.kind) {
    case Serve:
    case Dismiss:
        if (orders.empty())
            return {};
        action.order = AnyOf(orders);
        break;
    case PayMission: return {}; // the sensible player pays all that can be paid
    case FromBag: action.number = m_random.Range(0, ItemBagManager::Instance->GetGridCount()); break;
    case ToStore:
    case FromStore:
    case ClaimStore: action.number = AnyOf(MergeDataManager::Instance->GetContainerGroups()); break;
    case PickInBasket:
    case OutOfBasket:
        // Without a basket the cell becomes unavailable, and the last line then drops the action.
        // Bubbles and resting items work the same way.
        action.cell = AnyCellWith(IsBasket);
        action.number = m_random.Range(0, 3);
        break;
    case BreakBubble:
    case BuyBubble: action.cell = AnyCellWith(IsBubble); break;
    case BuySkip:
    case BuyOpening: action.cell = AnyCellWith(IsResting); break;
    case Receive: action.reward = AnyReward(); break;
    case TakeAway:
    case AskForBuilding:
        if (!item || !m_player.IsOfChain(item->groupId))
            return {};
        action.number = item->MergeId();
        break;
    case Wait: action.number = m_random.Range(1, LongestWait); break;
    case Land:
        // With nothing in flight there is no index to draw.
        if (flights == 0)
            return {};
        action.number = m_random.Range(0, int(flights));
        break;
    default: break;
    }
    return action.cell.IsAvailable() ? Player::Choice(action) : std::nullopt;
}

MergeReward Monkey::AnyReward()
{
    using enum MergeReward::RewardType;
    // The item entry stands twice, so two of five rewards are items. Both are drawn each time,
    // even if another reward is picked.
    const MergeReward rewards[] = {{MergeItem, 1, AnyOf(m_specialItems)},
                                   {MergeItem, 1, AnyOf(m_specialItems)},
                                   {Heart, 100},
                                   {Diamond, 100},
                                   {Exp, 20}};
    return AnyOf(std::span(rewards));
}

Position Monkey::AnyCellWith(bool (*test)(const Item&))
{
    std::vector<Position> cells;
    for (const Position cell : BoardCells) {
        // Takes items that aren't free as well, unlike the lookup in Anything. The cells are
        // collected first so that each match has the same chance.
        if (const Item* item = Board().GetMergeItem(cell); item && test(*item))
            cells.push_back(cell);
    }
    return cells.empty() ? Position::UnAvailablePos : AnyOf(cells);
}

} // namespace fernhill::simulation
