/*
 * Adds the player's and the board's rows to the develop menu. Each row describes its control,
 * label, fields and command; the commands are the functions above, which read a number from the
 * input and call the managers. Input that names an unknown item or order is refused with a
 * DevRefusal before anything is changed. AddBoardDevRows needs the DevelopHub to exist, whereas
 * the managers are looked up only when a command runs.
 */
#include "game/board/Install.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/orders/AutoTaskManager.h"
#include "game/board/orders/MergeTaskManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/board/rewards/HeartManager.h"
#include "game/board/storage/MaterialItemManager.h"
#include "game/core/app/hubs/DevelopHub.h"
#include "game/core/app/hubs/HudHub.h"
#include "game/core/debug/DebugSwitch.h"
#include "game/core/player/LocalUser.h"

namespace fernhill {

namespace {

// The sign decides: 50 adds 50, and -20 uses 20, but only if the player can pay that much;
// otherwise nothing happens.
void ChangeEnergy(const DevInput& input)
{
    if (const int count = input.Number(); count > 0)
        HeartManager::Instance->AddHeart(count, "Dev", true);
    else if (HeartManager::Instance->CanUseHeart(-count))
        HeartManager::Instance->UseHeart("Dev", -count, true);
}

void AddMaterials(const DevInput& input)
{
    MaterialItemManager::Instance->AddMaterialByDev(input.Number());
}

void AddItem(const DevInput& input)
{
    const int mergeId = input.Number();
    // Checked first, so that an unknown id ends in a message to the person at the menu and no
    // reward is made from it.
    if (!MergeDataManager::Instance->IsAvailableItem(mergeId))
        throw DevRefusal(Format("There is no item {0}.", mergeId));
    // The item goes the way of a real reward: it is accepted with "Dev" as its source, and then
    // the reward manager is told that the rewards are finished.
    MergeReward(MergeReward::RewardType::MergeItem, 1, mergeId).Accept("Dev");
    GameRewardManager::Instance->Finished();
}

void AddOrder(const DevInput& input)
{
    const int id = input.Number();
    if (!MergeTaskManager::Instance->GetTaskItem(id))
        throw DevRefusal(Format("There is no order {0}.", id));
    using enum MergeTask::TaskType;
    // The order joins the kind that the player is on: Infinite once the main chapter is finished,
    // Main before that.
    MergeTaskManager::Instance->AddCurrentTasks(id, LocalUser::Current()->FinishMainChapter() ? Infinite : Main);
}

void ClearGifts(const DevInput&)
{
    // Empties the list in the player's merge data first and then updates the HUD's button, which
    // would otherwise still show the state from before.
    MergeLogic::Instance->userMergeData.rewardItems.clear();
    HudHub::Instance->RefreshGiftBtn(false);
}

void PassMainOrders(const DevInput&)
{
    // The flag is set before the refresh, so that the automatic orders are renewed for a player
    // who has finished the main chapter. From then on AddOrder adds its orders as Infinite too.
    LocalUser::Current()->SetFinishMainChapter(true);
    MergeTaskManager::Instance->AutoTask().RefreshAutoTask();
}

} // namespace

void AddBoardDevRows()
{
    using enum DevelopHub::Section;
    DevelopHub& hub = *DevelopHub::Instance;
    hub.Add(Player, {.control = "ButtonFullHeart",
                     .label = "Energy",
                     .verb = "Add",
                     .fields = {{"InputHeart", "+ / -"}},
                     .command = &ChangeEnergy,
                     .closes = true});
    hub.Add(Player, {.control = "ButtonAddMaterial",
                     .label = "Each material",
                     .verb = "Add",
                     .fields = {{"InputMaterial", "0", [](int) { return "100"; }}},
                     .command = &AddMaterials,
                     .closes = true});

    hub.Add(Board, {.control = "ButtonAddReward",
                    .label = "Item",
                    .verb = "Add",
                    .fields = {{"InputAddRewardId", "Id"}},
                    .command = &AddItem});
    hub.Add(Board, {.control = "ButtonAddTask",
                    .label = "Order",
                    .verb = "Add",
                    .fields = {{"InputAddTask", "Id"}},
                    .command = &AddOrder});
    hub.Add(Board, {.control = "ButtonClearItem",
                    .label = "Waiting gifts",
                    .verb = "Clear",
                    .command = &ClearGifts,
                    .closes = true});
    hub.Add(Board,
            {.control = "ButtonPassMainTask", .label = "Main orders", .verb = "Pass", .command = &PassMainOrders});
    // Command and readout use the same switch: one turns it over, the other reads it whenever it
    // is asked, so the text follows without a copy of the state. The command ignores its input, as
    // the row has no fields.
    hub.Add(
        Board,
        {.control = "ButtonOpenTestBubble",
         .label = "A bubble at every merge",
         .verb = "Switch",
         .readout = {"BubbleTestText",
                     [] { return DebugSwitch::Instance->OpenBubbleTest ? "Bubble test is on" : "Bubble test is off"; }},
         .command = [](auto&) { DebugSwitch::Instance->OpenBubbleTest = !DebugSwitch::Instance->OpenBubbleTest; }});
}

} // namespace fernhill
