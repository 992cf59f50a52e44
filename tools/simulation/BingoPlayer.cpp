#include "simulation/BingoPlayer.h"

#include "game/board/items/MergeDataManager.h"
#include "game/board/orders/ChainManager.h"
#include "game/board/orders/MergeTaskManager.h"

namespace fernhill::simulation {

namespace {

constexpr int TapsPerCardTap = 3;
constexpr int LastCells = 8; // they come before the orders

bool IsSpare(int mergeId)
{
    int wanted = 0;
    for (const TaskItemPtr& order : MergeTaskManager::Instance->GetCurrentTasks())
        wanted += int(std::ranges::count(order->collects, mergeId, &MergeTask::CollectItem::mergeId));
    return Board().GetAreaItemCount(mergeId) > wanted;
}

bool IsProducer(Position cell)
{
    const MergeBoard::Item* const item = Board().GetFreeItem(cell);
    return item && MergeDataManager::Instance->GetContainerConfig(item->groupId, item->mergeLevel);
}

} // namespace

Player::Choice BingoPlayer::Choose()
{
    const Player::Choice choice = m_player.Choose();
    if (choice && choice->kind == Action::Kind::Sell)
        return SellOther(*choice);
    const bool isTap = choice && choice->kind == Action::Kind::Tap && IsProducer(choice->cell);
    if (choice && (!isTap || ++m_taps % TapsPerCardTap != 0))
        return choice;
    const Player::Choice other = ProduceForCard();
    return other ? other : choice;
}

// Keeps what can still become something for the card, if there is anything else.
Player::Choice BingoPlayer::SellOther(const Action& sale) const
{
    const auto isForCard = [this](Position cell) {
        return std::ranges::any_of(m_bingo.GetRoundGrids(), [&](int itemId) {
            return MergeDataManager::GetMergeGroupId(itemId) == Board().GetMergeItem(cell)->groupId;
        });
    };
    if (!isForCard(sale.cell))
        return sale;
    Action other = sale;
    int lowest = INT_MAX;
    for (const Position cell : BoardCells) {
        const MergeBoard::Item* const item = Board().GetFreeItem(cell);
        if (!item || !m_player.IsOfChain(item->groupId) || item->mergeLevel >= lowest || isForCard(cell) ||
            !Board().CanRemove(*item) || Board().IsTaskNeedItem(item->groupId, item->mergeLevel, true))
            continue;
        lowest = item->mergeLevel;
        other.cell = cell;
    }
    return other;
}

void BingoPlayer::GoOn()
{
    if (!m_bingo.IsBeginBingo())
        m_bingo.SetGroupIndex(0);
    if (m_bingo.IsInitGrid())
        m_bingo.CheckRound();
    if (!m_bingo.IsInitGrid())
        m_bingo.InitGrid();
}

bool BingoPlayer::MayGo(int itemId) const
{
    const auto openCells = std::ranges::count_if(m_bingo.GetRoundGrids(), std::not_fn(&BingoGridState::IsDone));
    return IsSpare(itemId) || (openCells <= LastCells && m_bingo.CanCommit(itemId));
}

int BingoPlayer::HandIn()
{
    int finished = 0;
    m_bingo.Update();
    for (int gridId = 0; m_bingo.IsActive() && gridId < BingoConfig::Cells; ++gridId) {
        GoOn();
        const int itemId = m_bingo.GetRoundGrids()[size_t(gridId)];
        if (!BingoGridState::IsDone(itemId) && MayGo(itemId) &&
            m_bingo.CommitGrid(gridId, itemId, m_bingo.GetBingoRewards(gridId, itemId).rewards))
            finished += m_bingo.IsBingoAllGrid();
    }
    return finished;
}

// For the first open cell whose producer works. One that lies in the store is fetched.
Player::Choice BingoPlayer::ProduceForCard()
{
    if (!m_bingo.IsActive() || !m_bingo.IsInitGrid() || !Board().HasEmptyPos())
        return {};
    for (const int itemId : m_bingo.GetRoundGrids()) {
        if (BingoGridState::IsDone(itemId))
            continue;
        const int producer = ChainManager::GetContainerId(MergeDataManager::GetMergeGroupId(itemId));
        if (!m_bingo.IsOnBoard(producer))
            m_bingo.OutContainer(producer);
        for (const Position cell : BoardCells) {
            const MergeBoard::Item* const item = Board().GetFreeItem(cell);
            if (item && (item->groupId == producer || item->containerBagGroupId == producer) &&
                Board().CanProduce(cell))
                return Action{Action::Kind::Tap, cell};
        }
    }
    return {};
}

} // namespace fernhill::simulation
