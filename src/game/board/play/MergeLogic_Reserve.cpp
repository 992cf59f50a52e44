/*
 * Sets board items aside for a map building and takes them off the board shortly afterwards. Cells
 * are first picked into m_listMapBuildingNeedItems and then moved to m_listMapBuildingUseItems,
 * the list that counts as reserved and is saved in the DB. SetState starts a countdown,
 * UpdateTakeAway advances it by the frame time, and TakeReservedItems clears the cells and hands
 * the pending action to the last flight.
 */
#include "game/board/play/MergeLogic.h"

#include "engine/base/values/Lists.h"

namespace fernhill {

namespace {

constexpr std::string_view ReservationKey = "DB_MapBuildingUseMergeItem"; // x0, y0, x1, y1 ...
constexpr float TakeAwayDelay = 0.5f; // seconds in which the player still sees the items

} // namespace

int MergeLogic::GetItemNumOnGrid(int itemID, int needCount)
{
    int picked = 0;
    for (const Position cell : FindAllItemPos(itemID)) {
        // Earlier picks are skipped, so calls for several ids add up and no cell is counted twice.
        if (picked < needCount && !IsReserved(cell) && !Contains(m_listMapBuildingNeedItems, cell)) {
            m_listMapBuildingNeedItems.push_back(cell);
            ++picked;
        }
    }
    return picked;
}

void MergeLogic::UseMergeItemByMapBuilding(int num0)
{
    if (int(m_listMapBuildingNeedItems.size()) >= num0)
        UseMergeItemByMapMaterialCar();
}

void MergeLogic::UseMergeItemByMapMaterialCar()
{
    Append(m_listMapBuildingUseItems, std::exchange(m_listMapBuildingNeedItems, {}));
    SaveReservation();
}

bool MergeLogic::IsReserved(Position cell) const
{
    return Contains(m_listMapBuildingUseItems, cell);
}

void MergeLogic::LoadReservation()
{
    const std::vector<int> numbers = DB::GetIntArray(ReservationKey);
    // Appends to the list, so it expects an empty one; a last number without a partner is ignored.
    for (size_t i = 0; i + 1 < numbers.size(); i += 2)
        m_listMapBuildingUseItems.emplace_back(numbers[i], numbers[i + 1]);
}

void MergeLogic::SaveReservation()
{
    std::vector<int> numbers;
    for (const Position cell : m_listMapBuildingUseItems)
        numbers.insert(numbers.end(), {cell.x, cell.y});
    if (numbers.empty())
        DB::DeleteKey(ReservationKey);
    else
        DB::SetIntArray(ReservationKey, numbers);
}

void MergeLogic::SetState(MergeLogicState state, Completion action)
{
    if (action)
        m_actionPlayRemoveItem = std::move(action);
    if (m_actionPlayRemoveItem) // also when the board was hidden before its turn
        state = MergeLogicState::MapBuildingUseMergeItem;
    m_mlState = state;
    // A value of 0 starts the countdown, while an empty optional means that none is running.
    m_tickDisappearMergeItem = 0;
    if (state == MergeLogicState::MapBuildingUseMergeItem)
        DeselectForWindow(); // the item bar would still sell a reserved item
}

void MergeLogic::UpdateTakeAway()
{
    if (!m_tickDisappearMergeItem || (*m_tickDisappearMergeItem += Frame::Current().Time().Delta()) <= TakeAwayDelay)
        return;
    // Reset before the items go, so that the finish action below can tell a newer countdown from
    // this one.
    m_tickDisappearMergeItem.reset();
    TakeReservedItems();
}

void MergeLogic::TakeReservedItems()
{
    const std::vector<Position> cells = std::exchange(m_listMapBuildingUseItems, {});
    SaveReservation();

    // Must be read before the lambda below moves the action out.
    const bool isForCar = bool(m_actionPlayRemoveItem);
    Completion finish(this, [this, action = std::move(m_actionPlayRemoveItem)]() mutable {
        if (!m_tickDisappearMergeItem) // unless the next take-away has been asked for
            m_mlState = MergeLogicState::Running;
        action();
    });

    const auto holdsItem = [&](Position cell) { return GetFreeItem(cell) != nullptr; };
    for (auto cell = cells.begin(); cell != cells.end(); ++cell) {
        if (!holdsItem(*cell))
            continue;
        const int mergeId = GetMergeItem(*cell)->MergeId();
        ClearCell(*cell);
        if (isForCar) {
            // The cell just cleared no longer counts. With items on A and B and C already empty, A
            // flies without the action and B carries it.
            const bool isLast = std::none_of(cell, cells.end(), holdsItem);
            Panels().PlayCarCollect(int(cell - cells.begin()), mergeId, *cell,
                                    isLast ? std::move(finish) : Completion());
        }
    }
    finish(); // unless it went with the last flight
}

} // namespace fernhill
