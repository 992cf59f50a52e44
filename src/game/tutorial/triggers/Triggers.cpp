/*
 * Answers whether a lesson may begin, by reading the state of the board, orders panel, windows,
 * HUD and town. The triggers keep no state of their own between calls. Conditions are chained so
 * that cheap guards come first and protect the later ones: Board and Panel dereference their
 * objects untested, so callers check IsOnBoard or IsBoardPlaying, or the instance itself,
 * beforehand. Keep that order when adding a condition.
 */
#include "game/tutorial/triggers/Triggers.h"

#include "game/board/items/MergeDataManager.h"
#include "game/board/orders/MergeTaskManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/board/rewards/HeartManager.h"
#include "game/board/storage/ContainerStoreManager.h"
#include "game/board_ui/orders/UITaskItem.h"
#include "game/board_ui/view/BlockView.h"
#include "game/board_ui/windows/UIItemBag.h"
#include "game/city/map/MultiMapManager.h"
#include "game/core/app/hubs/TownHub.h"
#include "game/core/attention/MapPopManager.h"
#include "game/core/player/LocalUser.h"
#include "game/core/states/MapState.h"
#include "game/core/tables/BoardTables.h"
#include "game/hud/energy/UIGetMoreHeart.h"
#include "game/hud/map/HudManager.h"
#include "game/story/StoryManager.h"
#include "tutorial/SysTriggers.h"

namespace fernhill::ftue {

namespace {

MergeLogic& Board()
{
    return *MergeLogic::Instance;
}

bool IsOnBoard()
{
    return IsMapReady() && IsBoardPlaying();
}

UIMergeTop& Panel()
{
    return *UIMergeTop::Existing();
}

// With no pop-up the cast of null gives null, hence false. A window derived from `Window` counts
// too.
template <class Window>
bool IsCurrentPop()
{
    return dynamic_cast<Window*>(Windows().CurrentPop().Get()) != nullptr;
}

// An empty cell yields no item and so never matches.
bool Holds(Position cell, int mergeId)
{
    const MergeBoard::Item* const item = Board().GetMergeItem(cell);
    return item && item->MergeId() == mergeId;
}

// The item and its view are separate: a cell counts only if its view exists, its item has the id
// and the view is visible. The scan stops at the first such cell.
bool HasVisibleTile(int mergeId)
{
    return std::ranges::any_of(BoardCells, [mergeId](Position cell) {
        const BlockView* const tile = Board().GetMergeBlockView(cell);
        return tile && Holds(cell, mergeId) && tile->IsVisible();
    });
}

// The count test also guards ContainerBagOnStackTrigger, which reads the first gift right after
// this call.
bool CanTakeGift()
{
    // The button stays a moment after its last item has gone.
    return IsOnBoard() && Board().HasEmptyPos() && Board().GetRewardItemCount() > 0 && Panel().RewardBtnShowed();
}

} // namespace

bool IsMapReady()
{
    // Any state other than MapState, or none at all, makes the cast null and the answer false.
    const auto* const map = dynamic_cast<MapState*>(GameApp::Instance->CurentState().Get());
    return map && map->IsComplete();
}

bool IsBoardPlaying()
{
    return MergeLogic::Instance && Board().IsPlaying();
}

bool UITrigger::Validate()
{
    using enum UIWindowManager::UIWindowState;
    return IsWindowIn(WindowName, Mode == TriggerMode::OnShow ? Showing : Hiding);
}

bool LevelTrigger::Validate()
{
    // Tests the instance itself instead of calling IsBoardPlaying, which is also false when there
    // is no MergeLogic; `inMerge` = false would then hold without one.
    return LocalUser::Current()->MergeLevel() >= level && IsMapReady() && MergeLogic::Instance &&
           Board().IsPlaying() == inMerge;
}

bool NewToTrigger::Validate()
{
    // The enumerator's name is the key of the logic point, so renaming a Skill changes which point
    // is looked up.
    return !FtueManager::Instance->IsPassLogicPoint(EnumName(skill));
}

bool HandsOffTrigger::Validate()
{
    constexpr double Pause = 2; // seconds
    return MapPopManager::Instance->HasLetGo(Pause);
}

// ---- The board

bool ItemUnlockTrigger::Validate()
{
    // (0, 4) means anywhere, while (3, 4) asks for the item on that very cell. The visible tile
    // may still be a different one, as HasVisibleTile looks at the whole board.
    const bool isAnywhere = position.x == 0 || position.y == 0 || !position.IsAvailable();
    return IsOnBoard() && Board().HasMergeItem(itemID) && HasVisibleTile(itemID) &&
           (isAnywhere || Holds(position, itemID));
}

bool UnlockBagTrigger::Validate()
{
    return IsOnBoard() && !Windows().CurrentPop() && ItemBagManager::Instance->IsItemBagOpen() &&
           Board().GetAvalibleBlockPos().IsAvailable();
}

bool CrowdedBoardTrigger::Validate()
{
    // With `empty` = 3 it holds for 0 to 3 empty cells, and no longer for 4.
    return IsOnBoard() && Board().GetEmptyAreaCount() <= empty;
}

bool FilledBagTrigger::Validate()
{
    // One filled slot is enough. The board isn't asked, so this can hold away from it as well.
    return std::ranges::any_of(ItemBagManager::Instance->GetGrids(),
                               [](const ItemBagArchive::BagGrid& slot) { return slot.item.has_value(); });
}

bool EnterBagTrigger::Validate()
{
    return IsOnBoard() && IsCurrentPop<UIItemBag>();
}

bool EnergyUseUp::Validate()
{
    return IsBoardPlaying() && HeartManager::Instance->HeartCount() < 1 && IsCurrentPop<UIGetMoreHeart>();
}

bool ContainerStoreTrigger::Validate()
{
    const auto& chains = ChainSettingData::Instance->chainTree;
    // The test for an empty list has to come before front() below.
    if (!ContainerStoreManager::Instance->IsActive() || !IsBoardPlaying() || Windows().CurrentPop() || chains.empty())
        return false;
    const int group = chains.front().containerGroupId;
    // Only the top level counts: if the group ends at level 8, a producer of level 7 doesn't do.
    return Board().HasMergeItem(
        MergeDataManager::GetMergeId(group, MergeDataManager::Instance->GetGroupMaxLevel(group)));
}

// ---- The orders panel

bool FirstOrderTrigger::Validate()
{
    // While the panel sorts, its first entry may be about to change, so the trigger waits. The
    // empty test protects front().
    if (!IsOnBoard() || !Panel().Activite() || Panel().IsSorting() || Panel().TaskItems().empty())
        return false;
    const UIMergeTop::UITaskItem& first = *Panel().TaskItems().front();
    // With `isReady` = false it holds for an open order that is still unfinished, not for a closed
    // one.
    return first.IsOpen() && first.IsFinished() == isReady;
}

bool FirstTimeCanBuildTrigger::Validate()
{
    return IsOnBoard() && Panel().BuildBtnShowed() && Panel().IsAtRest();
}

bool CanPayMissionTrigger::Validate()
{
    return TownHub::Instance->CanDoMissionCount() > 0;
}

bool FirstTimeCanRewardTrigger::Validate()
{
    // Also waits for the panel to rest, which ContainerBagOnStackTrigger doesn't.
    return CanTakeGift() && Panel().IsAtRest();
}

bool ContainerBagOnStackTrigger::Validate()
{
    return CanTakeGift() && Board().GetRewardItems().front().mergeId == ItemIds::Basket;
}

bool GameChapterTrigger::Validate()
{
    // Doesn't go through CanTakeGift, so it holds on a full board too, and the item may be
    // anywhere among the gifts.
    return IsOnBoard() && MergeTaskManager::Instance->GetCurrentChapterId() >= chapterId && Panel().RewardBtnShowed() &&
           Board().HasRewardItem(id);
}

// ---- The town

bool EnterMapTrigger::Validate()
{
    // Each manager is tested before its first use, as this may be asked before they exist.
    return MapState::IsInitOver() && StoryManager::Instance && !StoryManager::Instance->IsStoryMode() &&
           HudManager::Instance && IsMapReady() && MultiMapManager::Instance &&
           MultiMapManager::Instance->GetCurrentMapIndex() == mapId && HudManager::Instance->IsShowOver();
}

bool HudButtonTrigger::Validate()
{
    return HudManager::Instance && HudManager::Instance->IsShowOver() &&
           HudManager::Instance->GetButton(hudButton)->IsActive();
}

bool MapStroyEndTrigger::Validate()
{
    if (!StoryManager::Instance)
        return false;
    const std::string& last = StoryManager::Instance->LastFinishStoryID();
    // An empty id is found in every string, so it is ruled out first. With `storyId` "1004,1007"
    // and a last story of "1007", the search succeeds at index 5.
    return !last.empty() && storyId.find(last) != storyId.npos;
}

} // namespace fernhill::ftue
