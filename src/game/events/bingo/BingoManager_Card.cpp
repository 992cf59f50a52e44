/*
 * Deals the cards, answers what handing in an item would bring, and carries out the hand-in. A
 * cell holds the wanted merge id until it is done, then a negative mark, so progress, lines and
 * the end of a round are all derived from the cells and the round index. For a hand-in,
 * GetBingoRewards must run while the cell is still open; its rewards then go to CommitGrid, which
 * marks the cell and pays them. CheckRound follows once the card is full, and InitGrid deals the
 * next one.
 */
#include "framework/helpers/GameDebug.h"
#include "game/board/items/ItemValueManager.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/orders/MergeTaskManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/board/storage/ContainerStoreManager.h"
#include "game/core/tables/BoardTables.h"
#include "game/core/text/Localization.h"
#include "game/core/text/Tip.h"
#include "game/core/util/GameRandom.h"
#include "game/events/bingo/BingoManager.h"
#include "services/analytics/ShuShuSDK.h"

namespace fernhill {

namespace {

constexpr int Side = BingoManager::Side;

struct Line {
    std::array<int, Side> cells;
    bool isDiagonal = false;
};

// The row, the column and the diagonals that the cell is on.
std::vector<Line> LinesThrough(int gridId)
{
    const int row = gridId / Side, column = gridId % Side;
    const auto line = [](int first, int step, bool isDiagonal = false) {
        Line line{.isDiagonal = isDiagonal};
        for (int i = 0; i < Side; ++i)
            line.cells[size_t(i)] = first + i * step;
        return line;
    };
    // Cell 7 is in row 1 and column 2, giving 5 to 9 and 2, 7, 12, 17, 22, but no diagonal. Cell
    // 12, the centre, is on both: 0, 6, 12, 18, 24 and 4, 8, 12, 16, 20.
    std::vector<Line> lines{line(row * Side, 1), line(column, Side)};
    if (row == column)
        lines.push_back(line(0, Side + 1, true));
    if (row + column == Side - 1)
        lines.push_back(line(Side - 1, Side - 1, true));
    return lines;
}

template <class T>
void Append(std::vector<T>& list, const std::vector<T>& more)
{
    list.insert(list.end(), more.begin(), more.end());
}

} // namespace

// ---- The round

const BingoConfig::BingoSkin* BingoManager::GetSkinConfig() const
{
    return BingoConfig::Instance->GetSkin(m_archive.skinId);
}

const BingoConfig::BingoGroup* BingoManager::Group() const
{
    const BingoConfig::BingoSkin* const skin = GetSkinConfig();
    // Before the player has chosen, -1 becomes 0, so callers see the first group. An index beyond
    // the table throws.
    return skin ? &skin->groups.at(size_t(std::max(m_archive.groupIndex, 0))) : nullptr;
}

const BingoConfig::BingoRound& BingoManager::Round() const
{
    const BingoConfig::BingoGroup* const group = Group();
    if (!group)
        throw GameError("There is no bingo round without an event");
    return group->rounds.at(size_t(m_archive.roundIndex));
}

void BingoManager::SetGroupIndex(int groupIndex)
{
    m_archive.groupIndex = groupIndex;
    OnChange();
}

const std::vector<int>& BingoManager::GetRoundContainers() const
{
    return Round().containers;
}

const std::vector<int>& BingoManager::GetRoundGridLevels() const
{
    return Round().gridLevels;
}

const std::vector<int>& BingoManager::GetProducts(int index) const
{
    const int containerId = GetRoundContainers().at(size_t(index));
    const ChainSettingData::ChainTree* const tree = ChainSettingData::Instance->GetTree(containerId);
    // InitGrid picks a random entry from this list, so an empty one must not get through.
    if (!tree || tree->coverGroupId.empty())
        throw GameError(Format("Bingo can't ask for items of producer {0}", containerId));
    return tree->coverGroupId;
}

bool BingoManager::CheckRound()
{
    if (!IsBingoAllGrid())
        return false;
    // The last round keeps its index and its full card, because IsCompleteAllRound reads both.
    // Otherwise clearing initGrid makes the count 0, so a second call before the next deal returns
    // false and can't skip a round.
    if (!IsCompleteAllRound()) {
        m_archive.initGrid = false;
        ++m_archive.roundIndex;
    }
    return true;
}

bool BingoManager::IsCompleteAllRound() const
{
    const BingoConfig::BingoGroup* const group = Group();
    // With three rounds the last index is 2. A higher index, left by a table that has since become
    // shorter, counts as finished too.
    return group && IsBingoAllGrid() && m_archive.roundIndex >= std::ssize(group->rounds) - 1;
}

std::string BingoManager::GetRoundStr() const
{
    const BingoConfig::BingoGroup* const group = Group();
    return Format(Localization::Get("UI_Bingo_Round"), m_archive.roundIndex + 1, group ? group->rounds.size() : 0);
}

void BingoManager::OutContainer(int groupId)
{
    ContainerStoreManager& store = *ContainerStoreManager::Instance;
    MergeLogic& board = *MergeLogic::Instance;
    // Stays true when the producer is in neither the store nor the bag, so no tip claims that room
    // is lacking.
    bool hasRoom = true;
    if (store.GetItemState(groupId) == ContainerStoreManager::ItemState::InStore) {
        hasRoom = store.MoveToArea(groupId);
    } else if (auto* const slot = ItemBagManager::Instance->GetItemGrid(groupId, board.GetMaxInfoLevel(groupId))) {
        hasRoom = board.PushToArea(*slot) || board.IsPlaying(); // a board on the screen says it itself
    }
    if (!hasRoom)
        Tip::Show("Bingo_OutContainer_Fail");
}

bool BingoManager::IsOnBoard(int groupId)
{
    const MergeLogic& board = *MergeLogic::Instance;
    const int level = board.GetMaxInfoLevel(groupId);
    return std::ranges::any_of(BoardCells, [&](Position cell) {
        // Either the producer itself lies free in a cell, or a free item there carries it.
        const MergeLogic::Item* const item = board.GetFreeItem(cell);
        return item &&
               ((item->groupId == groupId && item->mergeLevel == level) || item->containerBagGroupId == groupId);
    });
}

// ---- The card

void BingoManager::InitGrid()
{
    const std::vector<int>& levels = GetRoundGridLevels();
    std::vector<int> cells;
    for (size_t i = 0; i < BingoConfig::Cells; ++i) {
        // First a producer is drawn, then one of its item groups, so a producer's chance doesn't
        // depend on how many groups it has.
        const std::vector<int>& groups = GetProducts(GameRandom::Range(0, int(GetRoundContainers().size())));
        const int group = groups[size_t(GameRandom::Range(0, int(groups.size())))];
        // Value levels count from 1: level 3 reads the band at index 2.
        const auto& band = BingoConfig::Instance->gridValueLevels.at(size_t(levels.at(i)) - 1);
        cells.push_back(CreateGridItem(group, band.minValue, band.maxValue));
    }
    // The card is replaced only when all cells are ready; if a lookup above throws, the old card
    // and its flag stay as they were.
    m_archive.grids = std::move(cells);
    m_archive.initGrid = true;
}

// The lowest level that is worth `minValue`, but none behind the first that is worth more than `maxValue`.
int BingoManager::CreateGridItem(int groupId, int minValue, int maxValue)
{
    const int top = MergeDataManager::Instance->GetGroupMaxLevel(groupId);
    const auto isReached = [&](int level) {
        const int value = ItemValueManager::Instance->GetDifficultyValue(groupId, level);
        return value >= minValue || value > maxValue;
    };
    // For a minimum of 10 and difficulties 4, 8, 25 this climbs to level 2. If the chain ends at
    // 8, it stops at level 1, the top, although the minimum isn't reached.
    int level = std::min(top, 0);
    while (level < top && !isReached(level))
        ++level;
    return MergeDataManager::GetMergeId(groupId, level);
}

int BingoManager::BingoCount() const
{
    // The cells of a finished round stay in the archive until the next deal, so they mustn't count
    // while initGrid is false.
    return IsInitGrid() ? int(std::ranges::count_if(m_archive.grids, &BingoGridState::IsDone)) : 0;
}

bool BingoManager::IsBingoAllGrid() const
{
    return BingoCount() == BingoConfig::Cells;
}

float BingoManager::GetProgress() const
{
    return float(BingoCount()) / float(BingoConfig::Cells);
}

std::string BingoManager::GetProgressStr() const
{
    return Format("{0}/{1}", BingoCount(), BingoConfig::Cells);
}

std::string BingoManager::GetProgressRewardIcon() const
{
    return IsBingoAllGrid() ? "bingo_select" : BingoConfig::Instance->progressRewards.at(0).GetRewardIcon();
}

float BingoManager::GetDistance(int targetGridId, int gridId)
{
    // From cell 0 to cell 7 it is two columns and one row, so the distance is 2.
    const int columns = std::abs(targetGridId % Side - gridId % Side);
    const int rows = std::abs(targetGridId / Side - gridId / Side);
    return float(std::max(columns, rows));
}

// ---- Handing in

bool BingoManager::CanCommit(int itemId) const
{
    return IsAlwaysBingo() || MergeLogic::Instance->GetAreaItemCount(itemId) > 0;
}

bool BingoManager::IsBingoItem(int groupId, int level) const
{
    // Cells that are done hold marks instead of ids, so an item already handed in matches only if
    // another open cell wants it.
    return IsInitGrid() && IsActive() &&
           std::ranges::count(m_archive.grids, MergeDataManager::GetMergeId(groupId, level)) > 0;
}

// The cell itself is still open, so four other cells complete a line.
BingoManager::HandIn BingoManager::GetBingoRewards(int gridId, int itemId) const
{
    const BingoConfig& config = *BingoConfig::Instance;
    HandIn result{.rewards = {GetGridReward(itemId)}};
    for (const Line& line : LinesThrough(gridId)) {
        std::vector<int> done;
        std::ranges::copy_if(line.cells, std::back_inserter(done),
                             [this](int cell) { return BingoGridState::IsDone(m_archive.grids.at(size_t(cell))); });
        // Each line through the cell is judged by itself, so one hand-in can complete a row, a
        // column and a diagonal and collect the rewards of all three.
        if (done.size() != Side - 1)
            continue;
        Append(result.rewards, line.isDiagonal ? config.diagonalRewards : config.lineRewards);
        // These lines cross only in the open cell, which isn't in the list, so no cell is added
        // twice.
        Append(result.bingoGrids, done);
    }
    // With 24 cells done this one fills the card. Both lists come on top of the line rewards
    // above.
    if (BingoCount() == BingoConfig::Cells - 1) {
        Append(result.rewards, config.completeRewards);
        Append(result.rewards, config.progressRewards);
    }
    return result;
}

// Crediting asks for a save at the end of this frame, which also holds the item and the cell.
bool BingoManager::CommitGrid(int gridId, int itemId, const std::vector<MergeReward>& rewards)
{
    // A negative item is refused first: it could equal the mark of a finished cell and be paid
    // again.
    const bool isWanted =
        IsInitGrid() && !BingoGridState::IsDone(itemId) && m_archive.grids.at(size_t(gridId)) == itemId;
    // The item is taken from the board only after the cell has been found to want it. On failure
    // the card is unchanged and nothing is paid.
    if (!isWanted || (!IsAlwaysBingo() && !MergeLogic::Instance->RemoveItemByBingo(itemId))) {
        GameDebug::LogError("BingoManager", Format("CommitGrid failed, gridId={0}, itemId={1}", gridId, itemId));
        return false;
    }
    // CheckLines needs this mark, because it looks for lines with all five cells done.
    m_archive.grids[size_t(gridId)] = BingoGridState::COMMIT;
    const Lines lines = CheckLines(gridId);
    // Pays the list that the caller passed in. It can't be worked out here any more, as
    // GetBingoRewards expects the cell to be open.
    for (const MergeReward& reward : rewards)
        reward.Accept("Bingo");
    GameRewardManager::Instance->Finished();
    ShuShuSDK::Track_bingo_commit(GetSkinId(), m_archive.groupIndex, m_archive.roundIndex, lines.bingoLine,
                                  lines.bingoDiagonal, lines.bingoAll);
    return true;
}

BingoManager::Lines BingoManager::CheckLines(int gridId)
{
    Lines lines;
    std::vector<int>& cells = m_archive.grids;
    for (const Line& line : LinesThrough(gridId)) {
        // Both marks count as done, so a cell from an earlier line also helps to complete one that
        // crosses it.
        if (!std::ranges::all_of(line.cells, [&](int cell) { return BingoGridState::IsDone(cells[size_t(cell)]); }))
            continue;
        for (const int cell : line.cells)
            cells[size_t(cell)] = BingoGridState::BINGO;
        ++(line.isDiagonal ? lines.bingoDiagonal : lines.bingoLine);
    }
    // Counts the full card for the analytics; the rewards don't depend on these numbers.
    if (IsBingoAllGrid()) {
        cells[size_t(gridId)] = BingoGridState::BINGO;
        lines.bingoAll = 1;
    }
    return lines;
}

// In single precision and in this order, so that it stays the same for the same item.
MergeReward BingoManager::GetGridReward(int itemId)
{
    const ItemValueManager& values = *ItemValueManager::Instance;
    const AutoTaskSettingData& orders = *AutoTaskSettingData::Instance;
    const auto level = float(MergeDataManager::GetMergeLevel(itemId));
    // For difficulty 120, start ratio 2 and difficulty ratio 3 the divisions give 20. With m_k 0.5
    // and level 2 the divisor is 2, leaving 10, and order ratios of 1 and 1.5 make it 15, which
    // gridRewardRatio then scales.
    const float stars =
        BingoConfig::Instance->gridRewardRatio *
        (float(values.GetDifficultyValue(itemId)) / values.GetStartRatio(itemId) / values.GetDifficultyRatio(itemId) /
         (orders.m_k * level + 1) * (orders.defaultRatio * orders.TaskRanges().at(0).ratio));
    // Halves go to the even neighbour, so 2.5 becomes 2 and 3.5 becomes 4 before the conversion.
    return {MergeReward::RewardType::Star, MergeTaskManager::CovertStarValue(int(RoundHalfEven(stars)))};
}

} // namespace fernhill
