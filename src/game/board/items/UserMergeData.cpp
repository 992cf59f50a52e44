/*
 * Loads the main board and brings it in line with the present tables. LoadUserData() takes the
 * save, or the first board when there is none, and both go through CheckUserData(). That fits the
 * grid, repairs cells and baskets, records discoveries, gives baskets a cell and finally settles
 * the gift area. Items that the table doesn't know move to UnknownItems, and a later check brings
 * them back. MergeDataManager must exist before, since the steps ask its instance.
 */
#include "game/board/items/UserMergeData.h"

#include "engine/base/values/TakeIf.h"
#include "framework/helpers/GameDebug.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/items/RequiredTable.h"
#include "game/board/items/SaveRepair.h"
#include "game/board/items/UnknownItems.h"
#include "game/board/play/MergeBoard.h"
#include "game/board/storage/ContainerStoreManager.h"
#include "game/core/player/ArchiveLoader.h"
#include "services/analytics/AnalyticsManager.h"

namespace fernhill {

namespace {

using Cell = UserMergeData::Cell;
using MergeItem = UserMergeData::MergeItem;

constexpr char SaveKey[] = "UserMergeData";
constexpr int CellCount = Position::BlockCountX * Position::BlockCountY;

// A save has no default board, so that a missing or damaged one can be told from an empty one.
struct SavedBoard : UserMergeData {
    // Leaves the grid without rows, which is what LoadUserData() tests for.
    SavedBoard() { mergeItems = {}; }
};
RECORD_OF(SavedBoard, UserMergeData)

// In board order: x outer, y inner.
Position PositionAt(int index)
{
    // If BlockCountY were 9, index 20 would be x 2, y 2.
    return {index / Position::BlockCountY, index % Position::BlockCountY};
}

Cell& CellAt(UserMergeData& data, int index)
{
    const Position position = PositionAt(index);
    return data.mergeItems(position.x, position.y);
}

// Gives the first match in board order, or null. The pointer leads into the data's own grid, so
// callers can change the cell.
template <class Test>
Cell* FindCell(UserMergeData& data, Test&& test)
{
    for (int index = 0; index < CellCount; ++index) {
        if (Cell& cell = CellAt(data, index); test(cell))
            return &cell;
    }
    return nullptr;
}

bool Raise(UserMergeData::DictMergedInfo& infos, int mergeId, int state)
{
    int& saved = infos[mergeId];
    // exchange() returns the old state, so the result tells whether it rose: from Seen to Obtained
    // gives true, while Claimed stays Claimed and gives false.
    return std::exchange(saved, std::max(saved, state)) < state;
}

void Discover(UserMergeData::DictMergedInfo& infos, const MergeItem& item, Position position)
{
    // A bubble has group -1, so at level 0 its MergeId() would be -100, which is no item. Covered
    // and level-locked items must not count as seen.
    if (item.IsBubble() || (!item.IsFree() && item.GetLockType() != UserMergeData::LockType::WeakLock))
        return;
    const int state = item.IsFree() ? UserMergeData::Obtained : UserMergeData::Seen;
    if (Raise(infos, item.MergeId(), state))
        GameDebug::Log("AddMergeID",
                       Format("pos{0}{1}mergeId:{2}Lv{3}", position.x, position.y, item.MergeId(), state));
    // Called on each check, also when the state didn't rise.
    MergeBoard::CheckUnlocks(item.MergeId());
}

void MigrateRewards(std::vector<UserMergeData::RewardItem>& rewards)
{
    constexpr std::pair<int, int> RenamedGroups[] = {{14, 28}, {16, 4}};
    const auto isAvailable = [](int mergeId) { return MergeDataManager::Instance->IsAvailableItem(mergeId); };
    for (UserMergeData::RewardItem& reward : rewards) {
        // The group is read once, before the renaming, so a reward is renamed at most once: 1403
        // becomes 2803, and 1602 becomes 402.
        const auto [groupId, level] = MergeDataManager::ParseMergeId(reward.mergeId);
        for (const auto& [oldGroup, newGroup] : RenamedGroups) {
            if (groupId == oldGroup)
                reward.mergeId = MergeDataManager::GetMergeId(newGroup, level);
        }
        const auto* const special = MergeDataManager::Instance->GetSpecialConfig(groupId, level);
        if (!special || special->item != MergeData::SpecialGameItem::CardPackage) // that names its cards, not items
            std::erase_if(reward.products, std::not_fn(isAvailable));
    }
    // Comes after the renaming, so that rewards with an old group are judged by their new id and
    // not set aside as unknown.
    for (UserMergeData::RewardItem& unknown :
         TakeIf(rewards, [&](const auto& reward) { return !isAvailable(reward.mergeId); }))
        UnknownItems::Keep(std::move(unknown));
}

bool IsBasketCell(const Cell& cell, int bagGroupId)
{
    return cell && cell->groupId == ItemGroups::Basket && cell->containerBagGroupId == bagGroupId;
}

bool IsInStore(int groupId)
{
    // Without an active store no basket counts as stored, so a filled one needs a cell.
    const auto& store = ContainerStoreManager::Instance;
    return store && store->IsActive() && store->GetItemState(groupId) == ContainerStoreManager::ItemState::InStore;
}

// On a full board the first free plain item makes room and goes to the gift area.
void PlaceBasket(UserMergeData& data, int bagGroupId)
{
    Cell* place = FindCell(data, [](const Cell& cell) { return !cell; });
    if (!place) {
        // The first search found no empty cell, so this test reads the items directly.
        place = FindCell(data, [](const Cell& cell) {
            return cell->IsFree() && cell->GetMergeItemType() == UserMergeData::MergeItemType::Normal;
        });
        // Nothing can make room: the board stays as it is, and the basket has no cell until a
        // later check finds one.
        if (!place)
            return;
        // Must come before emplace(), which destroys the item whose id is read here.
        data.rewardItems.insert(data.rewardItems.begin(), {(*place)->MergeId()});
    }
    place->emplace(ItemGroups::Basket, 0).containerBagGroupId = bagGroupId;
}

void DealAnew(MergeItem& item)
{
    const auto* producer = MergeDataManager::Instance->GetContainerConfig(item.groupId, item.mergeLevel);
    if (!producer)
        return;
    item.prepareProducts.clear();
    // exchange() empties the list before the fill and passes on its old length. The next line does
    // the same but caps it at a full load: with times 6, 9 waiting products ask for 6 new ones,
    // and 4 ask for 4. Refills have no such cap.
    item.FillContainerByItem(int(std::exchange(item.refillProducts, {}).size()));
    item.FillContainerByCount(std::min(producer->times, int(std::exchange(item.products, {}).size())));
}

} // namespace

UserMergeData UserMergeData::LoadUserData()
{
    UserMergeData data = ArchiveLoader::Load<SavedBoard>(SaveKey);
    if (data.mergeItems.Rows() == 0)
        return LoadAreaData();
    data.CheckUserData();
    return data;
}

UserMergeData UserMergeData::LoadAreaData()
{
    auto data = RequiredTable<UserMergeData>("MergeAreaData", "加载游戏区数据失败，请检查游戏区数据配置文件");
    data.CheckUserData();
    return data;
}

void UserMergeData::SaveUserData(const UserMergeData* data)
{
    // Without data nothing is written, so this call doesn't replace the last save.
    if (data)
        ArchiveLoader::Save(SaveKey, *data);
    else
        AnalyticsManager::LogEvent<AnalyticsGA>("PerhapLossData");
}

void UserMergeData::CheckUserData()
{
    // Has to be first, because CellAt() counts by the board's size and would reach outside a
    // smaller saved grid.
    FitToBoard(mergeItems);
    for (int index = 0; index < CellCount; ++index) {
        Cell& cell = CellAt(*this, index);
        // Before Discover(), so that ids the table has dropped don't enter mergedInfos from here.
        RepairOwnCell(cell);
        if (!cell)
            continue;
        Discover(mergedInfos, *cell, PositionAt(index));
        RefillIdleProducer(*cell);
    }
    for (ContainerBag& basket : containerBag) {
        // The test also repairs the items and sets unknown ones aside. erase_if() applies it once
        // to each item, so none is set aside twice.
        std::erase_if(basket.mergeItemList, std::not_fn(RepairOwnItem));
        for (MergeItem& producer : basket.mergeItemList) {
            // On the board a partly used producer is topped up too; in a basket only an empty one
            // is filled.
            if (producer.products.empty())
                RefillIdleProducer(producer);
        }
    }
    // Needs the repaired baskets, since one that lost all its producers gets no cell.
    CheckBusketExist();
    // Before MigrateRewards(), so that returning items are renamed and have their products
    // filtered as well.
    std::ranges::move(UnknownItems::TakeKnown(), std::back_inserter(rewardItems));
    MigrateRewards(rewardItems);
}

void UserMergeData::CheckBusketExist()
{
    for (const ContainerBag& basket : containerBag) {
        const bool hasCell = FindCell(*this, [&](const Cell& cell) { return IsBasketCell(cell, basket.bagGroupId); });
        if (!basket.mergeItemList.empty() && !hasCell && !IsInStore(basket.bagGroupId))
            PlaceBasket(*this, basket.bagGroupId);
        // Discover() looks at cells only, so the producers inside baskets are recorded here.
        for (const MergeItem& item : basket.mergeItemList)
            Raise(mergedInfos, item.MergeId(), Obtained);
    }
}

void UserMergeData::RefeshAllContainer()
{
    for (int index = 0; index < CellCount; ++index) {
        Cell& cell = CellAt(*this, index);
        if (!cell)
            continue;
        if (ContainerBag* basket =
                cell->groupId == ItemGroups::Basket ? GetContainerBag(cell->containerBagGroupId) : nullptr)
            std::ranges::for_each(basket->mergeItemList, DealAnew);
        // The cell's own item gets a new deal as well; without a producer entry it stays
        // unchanged.
        DealAnew(*cell);
    }
}

UserMergeData::ContainerBag* UserMergeData::GetContainerBag(int bagGroupId)
{
    // The result points into the vector, so adding or removing baskets can make it invalid.
    const auto found = std::ranges::find(containerBag, bagGroupId, &ContainerBag::bagGroupId);
    return found != containerBag.end() ? &*found : nullptr;
}

} // namespace fernhill
