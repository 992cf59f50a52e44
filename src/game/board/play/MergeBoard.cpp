/*
 * Keeps the shared state of a merge board: the items in its cells, a count of the usable ones by
 * merge id, and how far each id has been discovered. A write takes the old item off the counts,
 * adds the new one, fills the cell and only then tells the derived board and the view, so both see
 * a finished change. The cells and discoveries belong to the caller and must be attached before
 * any cell is read. A view, real or null, must be set before cells are written.
 */
#include "game/board/play/MergeBoard.h"

#include "engine/base/values/Lists.h"
#include "game/board/items/ItemManualManager.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/play/NullScreens.h"
#include "game/core/player/GlobalVars.h"
#include "services/analytics/ThinkingAnalyticsUtils.h"

namespace fernhill {

namespace {

using LockType = UserMergeData::LockType;

// From one cell's edge to the next, gap included: 130 + 5 = 135 units.
constexpr float PitchX = MergeBoard::BLOCKWIDTH + MergeBoard::BLOCK_SPACE;
constexpr float PitchY = MergeBoard::BLOCKHEIGHT + MergeBoard::BLOCK_SPACE;

// The column or row whose centre is nearest to a distance from the board's edge; the lower one on a tie.
int NearestLine(float fromEdge, float half, float pitch, int count)
{
    // With half 65 and pitch 135 the first two centres lie at 65 and 200. Their midpoint 132.5
    // gives ceil(0.5 - 0.5) = 0, the lower line, and 133 already gives 1. The clamp is for points
    // beyond the last midpoint, which would give count.
    return std::clamp(int(std::ceil((fromEdge - half) / pitch - 0.5f)), 0, count - 1);
}

} // namespace

MergeBoard::MergeBoard()
{
    s_boards.push_back(this);
}

MergeBoard::~MergeBoard()
{
    // The routine works on this board, so it must not outlive it.
    m_ieAutoMove.Stop();
    std::erase(s_boards, this);
}

MergeBoard* MergeBoard::Playing()
{
    const auto playing = std::ranges::find_if(s_boards, &MergeBoard::IsPlaying);
    return playing != s_boards.end() ? *playing : nullptr;
}

void MergeBoard::Attach(Cells& cells, Discoveries& discoveries)
{
    m_cells = &cells;
    m_discoveries = &discoveries;
}

// A null view queues its completions in m_waiting, and the subscription runs them every frame.
// With a real view, afterSwitch is dropped.
void MergeBoard::SetView(std::unique_ptr<MergeView> view, Callback<> afterSwitch)
{
    m_frameCompletions = Frame::Current().On(Stage::Completions, {this, [this] { m_waiting.RunAll(); }});
    mergeView = view ? std::move(view) : std::make_unique<NullMergeView>(m_waiting, std::move(afterSwitch));
    mergeView->Init();
    mergeView->ResetHelpPos();
}

void MergeBoard::DestroyView()
{
    Expire(); // completions that the view gives up are not run any more
    mergeView.reset();
}

// ---- Geometry

Vec3 MergeBoard::GetPos(Position cell)
{
    // gameAreaX and gameAreaY are negative, half the board's size. Rows count downwards while y
    // grows upwards, hence the outer minus: row 0 has the highest y.
    return {gameAreaX + BLOCKWIDTHHALF + PitchX * float(cell.x),
            -(gameAreaY + BLOCKHEIGHTHALF + PitchY * float(cell.y))};
}

Position MergeBoard::GetBlockAt(Vec2 local)
{
    const float right = local.x - gameAreaX, down = -local.y - gameAreaY;
    // The right edge itself may pass, because NearestLine clamps the column. The bottom edge may
    // not: the division for the row has no clamp and would give BlockCountY.
    if (right < 0 || right > PitchX * BlockCountX || down < 0 || down >= PitchY * BlockCountY)
        return Position::UnAvailablePos;
    // The gap below a row belongs to that row.
    return {NearestLine(right, BLOCKWIDTHHALF, PitchX, BlockCountX), int(down / PitchY)};
}

Position MergeBoard::GetBlockByTouch(Vec2 screenPoint) const
{
    if (!GlobalVars::cameraGame)
        return Position::UnAvailablePos;
    // Takes off the board's place in the world, as GetBlockAt measures from the board's centre.
    const Vec3 local = GlobalVars::cameraGame->ScreenToWorld(screenPoint) - GameAreaOffset();
    return GetBlockAt({local.x, local.y});
}

// ---- Cells

MergeBoard::Item* MergeBoard::GetFreeItem(Position cell) const
{
    Item* item = GetMergeItem(cell);
    return item && IsUsable(*item) ? item : nullptr;
}

bool MergeBoard::IsMaxLevel(const Item& item)
{
    return item.mergeLevel >= MergeDataManager::Instance->GetGroupMaxLevel(item.groupId);
}

bool MergeBoard::HasGridDatas(Position cell) const
{
    const Item* item = GetMergeItem(cell);
    // An empty cell counts as ground; only an item without ground makes a hole.
    return cell.IsAvailable() && (!item || item->HasGround());
}

int MergeBoard::GetGridLockLevel(Position cell) const
{
    const Item* item = GetMergeItem(cell);
    if (!item)
        return 0;
    // A level lock hides the item's own lock level, which stays stored beneath it.
    return item->openLevel > 0 ? int(LockType::LevelLock) : item->lockLevel;
}

bool MergeBoard::SetGridLockLevel(Position cell, int lockLevel)
{
    if (!ChangeLock(cell, lockLevel))
        return false;
    NotifyCounted(cell);
    return true;
}

// False means that there is no item or that a level lock still holds it. In the second case the
// new lock level is stored all the same, but nothing is discovered or freed.
bool MergeBoard::ChangeLock(Position cell, int lockLevel)
{
    Item* item = GetMergeItem(cell);
    if (!item)
        return false;
    // Whether an item counts depends on its lock, so it is taken off under the old lock and added
    // under the new one. When a locked item becomes free, the first call does nothing and the
    // second adds 1.
    ChangeCount(*item, -1);
    item->lockLevel = lockLevel;
    ChangeCount(*item, 1);
    if (item->openLevel > 0)
        return false;

    if (lockLevel == 1)
        SetUserMergedInfo(item->groupId, item->mergeLevel, UserMergeData::Seen);
    if (lockLevel == 0) {
        SetUserMergedInfo(item->groupId, item->mergeLevel, UserMergeData::Obtained);
        OnGridFreed(cell);
    }
    return true;
}

void MergeBoard::SetMergeItem(Position cell, int mergeId)
{
    if (!cell.IsAvailable())
        return Overflow(mergeId);
    const auto [groupId, level] = MergeDataManager::ParseMergeId(mergeId);
    Item item(groupId, level);
    InitItem(item);
    SetMergeItem(cell, std::move(item));
    // Read from the cell again, since the local item has been moved away.
    Discover(cell, *GetMergeItem(cell));
}

void MergeBoard::SetMergeItem(Position cell, Item item)
{
    if (!cell.IsAvailable())
        return Overflow(item.MergeId());
    if (const Item* old = GetMergeItem(cell))
        ChangeCount(*old, -1);
    // Must come before the move below, which empties this item. NotifyCounted must come after it,
    // because it looks the item up on its cell.
    ChangeCount(item, 1);
    PutUncounted(cell, std::move(item));
    NotifyCounted(cell);
    mergeView->RefreshItem(cell);
    if (cell == m_selectPos)
        ShowSelectFrame(cell);
}

void MergeBoard::InitItem(Item& item)
{
    const MergeDataManager& data = *MergeDataManager::Instance;
    if (const auto* producer = data.GetContainerConfig(item.groupId, item.mergeLevel))
        StockProducer(item, *producer);
    if (const auto* gift = data.GetGiftConfig(item.groupId, item.mergeLevel))
        StockGift(item, *gift);
}

void MergeBoard::AddMergeItem(Position cell, int groupId, int level)
{
    // The temporary item below only yields the merge id; the one placed is made anew, with its
    // stock and discovery.
    if (groupId < 0)
        ClearCell(cell);
    else
        SetMergeItem(cell, Item(groupId, level).MergeId());
}

std::optional<MergeBoard::Item> MergeBoard::ClearCell(Position cell)
{
    std::optional<Item> item = TakeUncounted(cell);
    if (!item)
        return item;
    ChangeCount(*item, -1);
    OnItemCountChange();
    mergeView->RefreshItem(cell);
    if (cell == m_selectPos)
        ClearSelection(false);
    return item;
}

std::optional<MergeBoard::Item> MergeBoard::TakeUncounted(Position cell)
{
    Item* item = GetMergeItem(cell);
    if (!item)
        return std::nullopt;
    item->m_bCanWork = true; // the end of its flight, which sets this, looks for it on the board
    return std::exchange((*m_cells)(cell.x, cell.y), std::nullopt);
}

// Does not check the cell, unlike TakeUncounted: it must be on the board.
void MergeBoard::PutUncounted(Position cell, Item item)
{
    (*m_cells)(cell.x, cell.y) = std::move(item);
}

// Both cells must be on the board; either may be empty. The same items stay on the board, so the
// counts hold. The selection stays on its cell and does not follow the item.
void MergeBoard::ExchangeMergeItem(Position position1, Position position2)
{
    std::swap((*m_cells)(position1.x, position1.y), (*m_cells)(position2.x, position2.y));
    mergeView->ExchangeBlock(position1, position2);
}

void MergeBoard::SetItemProducts(Position cell, std::vector<int> products)
{
    if (Item* item = GetMergeItem(cell)) {
        item->products = std::move(products);
        // Drops the cooldown parts still running, so that the new products need no wait.
        item->containerCdPart.clear();
    }
}

void MergeBoard::SetItemProducts(Position cell, const std::vector<MergeData::ProductItem>& products, bool fixedOrder)
{
    SetItemProducts(cell, MergeDataManager::GetMergeRewardProducts(products, fixedOrder));
}

MergeBoard::ItemMark MergeBoard::Mark(Position cell) const
{
    const Item* item = GetMergeItem(cell);
    return item ? ItemMark{cell, item->serial} : ItemMark{};
}

MergeBoard::Item* MergeBoard::GetMarked(ItemMark mark) const
{
    Item* item = GetMergeItem(mark.cell);
    return item && item->serial == mark.serial ? item : nullptr;
}

Position MergeBoard::FindMarked(ItemMark mark) const
{
    // The mark of an empty cell has serial 0, which must not be searched for.
    if (!mark.cell.IsAvailable())
        return Position::UnAvailablePos;
    // Goes by serial alone, so an item that was moved or exchanged is still found, where GetMarked
    // gives none.
    return FindCell([&](const Item& item) { return item.serial == mark.serial; });
}

// ---- Counts

int MergeBoard::GetAreaItemCount(int mergeId) const
{
    const int* count = dictItemCount.Find(mergeId);
    return count ? *count : 0;
}

void MergeBoard::AddItemCount(int mergeId, int count)
{
    ChangeCount(mergeId, count);
    OnItemCounted(mergeId);
}

void MergeBoard::RemoveItemCount(int mergeId, int count)
{
    ChangeCount(mergeId, -count);
    OnItemCountChange();
}

void MergeBoard::NotifyCounted(Position cell)
{
    // A locked item or a bubble is not counted, so it brings only the general notice, without an
    // id.
    if (const Item* item = GetFreeItem(cell))
        OnItemCounted(item->MergeId());
    else
        OnItemCountChange();
}

void MergeBoard::ChangeCount(const Item& item, int change)
{
    if (IsUsable(item))
        ChangeCount(item.MergeId(), change);
}

void MergeBoard::ChangeCount(int mergeId, int change)
{
    // An id whose count falls below 1 leaves the map, so HasMergeItem can simply ask whether it is
    // there. Taking 3 from a count of 2 also removes it, and no negative count stays behind.
    if ((dictItemCount[mergeId] += change) < 1)
        dictItemCount.Remove(mergeId);
}

void MergeBoard::RefreshItemCount()
{
    dictItemCount.Clear();
    for (const Position cell : BoardCells) {
        if (const Item* item = GetMergeItem(cell))
            ChangeCount(*item, 1);
    }
}

void MergeBoard::RefreshUnlockGridIds()
{
    CanUnlockGridID.clear();
    for (const Position cell : BoardCells) {
        const Item* item = GetMergeItem(cell);
        if (!item || item->GetLockType() != LockType::WeakLock)
            continue;
        const int id = item->MergeId();
        // CanUnlockGrid reads the list being built here, so two weakly locked items of the same id
        // add it once.
        if (HasMergeItem(id) && !CanUnlockGrid(id) && HasItem(id)) // the count, which includes the bag, spares a scan
            CanUnlockGridID.push_back(id);
    }
}

// Answers from the last RefreshUnlockGridIds, and so may lag behind the cells until that runs
// again.
bool MergeBoard::CanUnlockGrid(int mergeId) const
{
    return Contains(CanUnlockGridID, mergeId);
}

// ---- Discovery

int MergeBoard::GetUserMergedInfo(int mergeId) const
{
    const int* state = m_discoveries->Find(mergeId);
    return state ? *state : UserMergeData::Unknown;
}

int MergeBoard::GetUserMergedInfo(int groupId, int level) const
{
    return GetUserMergedInfo(MergeDataManager::GetMergeId(groupId, level));
}

void MergeBoard::SetUserMergedInfo(int groupId, int level, int state)
{
    const int mergeId = MergeDataManager::GetMergeId(groupId, level);
    // The state only rises: setting Seen on an id that is already Obtained changes nothing. It is
    // stored before OnDiscovery, so an override reads the new value.
    if (state > GetUserMergedInfo(mergeId)) {
        (*m_discoveries)[mergeId] = state;
        OnDiscovery(groupId, level, state);
    }
    // Runs even when the state has not risen, so the analytics' lists are checked at each repeat
    // too.
    if (state == UserMergeData::Seen || state == UserMergeData::Obtained)
        CheckUnlocks(mergeId);
}

void MergeBoard::CheckUnlocks(int mergeId)
{
    ThinkingAnalyticsUtils::CheckUnlockChain(MergeDataManager::ParseMergeId(mergeId).first);
    ThinkingAnalyticsUtils::CheckUnlockContainer(mergeId);
    ThinkingAnalyticsUtils::CheckUnlockBook(mergeId);
}

void MergeBoard::OnDiscovery(int groupId, int level, int state)
{
    const int mergeId = MergeDataManager::GetMergeId(groupId, level);
    if (ItemManualManager::Instance && state == UserMergeData::Claimed)
        ItemManualManager::Instance->OnItemClaimed(mergeId);
    if (ItemManualManager::Instance && state == UserMergeData::Obtained)
        ItemManualManager::Instance->OnItemMerged(mergeId);
}

void MergeBoard::Discover(Position cell, const Item& item)
{
    // Comes first, so that an override can still tell a first find from a repeat.
    OnItemMade(cell, item);
    SetUserMergedInfo(item.groupId, item.mergeLevel, UserMergeData::Obtained);
}

int MergeBoard::GetMaxInfoLevel(int groupId) const
{
    return GetMaxLevelIn(groupId, UserMergeData::Obtained);
}

int MergeBoard::GetMaxLevelIn(int groupId, int state) const
{
    // Walks down from the top level, so gaps below do not matter: with a maximum of 8 and levels 1
    // to 3 and 5 obtained, it stops at 5. It ends at 0 when no level qualifies.
    int level = MergeDataManager::Instance->GetGroupMaxLevel(groupId);
    while (level > 0 && GetUserMergedInfo(groupId, level) < state)
        --level;
    return level;
}

} // namespace fernhill
