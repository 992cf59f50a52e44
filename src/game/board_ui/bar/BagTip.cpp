/*
 * Alternates between a quiet phase and a tip phase, driven by repeated calls of Update. The board
 * and the bag are searched just once, at the start of a tip phase, and the icon found then stays
 * until the phase ends.
 */
#include "game/board_ui/bar/BagTip.h"

#include "game/board/items/MergeDataManager.h"
#include "game/board/orders/MergeTaskManager.h"
#include "game/board/play/MergeBoard.h"
#include "game/board/storage/ItemBagManager.h"

namespace fernhill {

namespace {

constexpr double ShowTipDuration = 3, ShowTipInterval = 5; // seconds

bool IsWanted(int mergeId)
{
    return std::ranges::any_of(MergeTaskManager::Instance->GetCurrentTasks(), [mergeId](const auto& order) {
        return std::ranges::count(order->collects, mergeId, &MergeTask::CollectItem::mergeId) > 0;
    });
}

} // namespace

void BagTip::Update(const MergeBoard& board)
{
    const double now = Frame::Current().Time().UnscaledTime();
    // After a tip ends at second 10, the next search comes at 15 and that phase ends at 18.
    if (now - m_showTipTime < (m_showingTips ? ShowTipDuration : ShowTipInterval))
        return;
    m_showTipTime = now;
    m_showingTips = !m_showingTips;
    if (!m_showingTips)
        return Hide();

    const int mergeId = ItemBagManager::Instance->IsItemBagOpen() ? GetBagCanMergeID(board) : -1;
    // The phase has already changed, so without a match its 3 seconds pass with nothing new shown,
    // and the next search comes 8 seconds after this one.
    if (mergeId < 0)
        return;
    m_tipItem->SetSprite(MergeDataManager::Instance->GetItemIcon(mergeId));
    AgileManager::Mode2("UIMergeMenu_ShowTips", m_tip)->Play();
}

void BagTip::Hide()
{
    if (!m_tip->IsActive())
        return;
    const Ref<Node> tip = m_tip;
    // The node is switched off only when the animation is over; earlier, the closing wouldn't be
    // seen.
    AgileManager::Mode2("UIMergeMenu_HideTips", tip)
        ->EnableRepeat()
        .OnAllComplete({tip, [tip] { tip->SetActive(false); }})
        .Play();
}

// Returns the first match in the order of BoardCells. The item must have a lock type below Lock,
// be under its group's top level and have a twin of the same group and level in the bag. Items
// that a current order collects are passed over, so the tip doesn't suggest merging them away.
int BagTip::GetBagCanMergeID(const MergeBoard& board)
{
    for (const Position cell : BoardCells) {
        const MergeBoard::Item* const item = board.GetMergeItem(cell);
        if (!item || item->GetLockType() >= UserMergeData::LockType::Lock)
            continue;
        if (item->mergeLevel < MergeDataManager::Instance->GetGroupMaxLevel(item->groupId) &&
            ItemBagManager::Instance->GetItemGrid(item->groupId, item->mergeLevel) && !IsWanted(item->MergeId()))
            return item->MergeId();
    }
    return -1;
}

} // namespace fernhill
