#include "simulation/Action.h"

#include "game/board/items/ItemManualManager.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/orders/AutoTaskManager.h"
#include "game/board/orders/MergeTaskManager.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/board/rewards/HeartManager.h"
#include "game/board/storage/ContainerStoreManager.h"
#include "game/board/storage/MaterialItemManager.h"
#include "game/core/player/LocalUser.h"
#include "simulation/RulesGame.h"

namespace fernhill::simulation {

namespace {

using Item = MergeBoard::Item;
using enum Action::Kind;

void Select(Position cell)
{
    Board().SetSelectPos(Position::UnAvailablePos, true);
    Board().Tap(cell);
}

// The end of the wait that the item bar offers to skip on this cell; 0 for none.
int64_t EndOfWait(Position cell)
{
    Item* item = Board().GetFreeItem(cell);
    const Item* producer = item ? Board().GetProducer(*item) : nullptr;
    if (!producer)
        return 0;
    if (producer->containerCd > 0)
        return producer->containerCd;
    if (producer->autoContainerCd > 0)
        return producer->autoContainerCd;
    return producer->containerCdPart.empty() ? 0 : producer->containerCdPart.front();
}

int OpeningPrice(const Item& gift)
{
    const auto* config = MergeDataManager::Instance->GetGiftConfig(gift.groupId, gift.mergeLevel);
    return gift.giftCd > 0 ? Board().GetGiftTimePrice(gift.giftCd) : config ? config->unlockPrice : 0;
}

bool Pay(const MissionManager::Mission& mission)
{
    MissionManager& missions = *MissionManager::Instance;
    if (!MissionManager::CanPay(mission) || !missions.FinishMission(mission))
        return false;
    LocalUser::Current()->UseStar(mission.star, "MapMission");
    for (const MergeReward& need : mission.needs)
        MaterialItemManager::Instance->UseMaterial(need.mergeId, need.count);
    MergeRewards{mission.rewards}.Accept("FromMapMission");
    missions.PayChapterReward(mission.chapter);
    missions.SaveData();
    return true;
}

// False when there is nothing to buy, or the diamonds are short.
bool Buy(const Action& action)
{
    const int price = action.Price();
    const bool canPay = LocalUser::Current()->Diamond() >= price;
    const Item* item = Board().GetMergeItem(action.cell);
    Select(action.cell);
    if (action.kind == BuyBubble && item && item->IsBubble()) {
        Board().KeepBubbleData(item->rewardFromId);
        Board().BuyBubble(price);
    } else if (action.kind == BuySkip && EndOfWait(action.cell) > 0) {
        Board().SkipCd(price);
    } else if (action.kind == BuyOpening && Board().GetFreeItem(action.cell) && (item->giftLock || item->giftCd > 0)) {
        Board().OpenGiftNow(price);
    } else if (action.kind == BuyEnergy && LocalUser::Current()->UseDiamond(price, "Heart")) {
        HeartManager::Instance->AddHeart(HeartManager::Instance->GetBuyGetCount(), "Diamond:Buy", true);
        HeartManager::Instance->OnBuyHeart();
    } else if (action.kind == BuyBagSlot && !ItemBagManager::Instance->IsUnlockAllGrid() &&
               LocalUser::Current()->UseDiamond(price, "ItemBag")) {
        ItemBagManager::Instance->UnlockGrid();
    } else {
        return false;
    }
    return canPay;
}

// Whether the item on the cell is gone after the gesture.
template <class Gesture>
bool Removes(Position cell, Gesture&& gesture)
{
    const MergeBoard::ItemMark mark = Board().Mark(cell);
    gesture();
    return mark.cell.IsAvailable() && !Board().GetMarked(mark);
}

bool Do(const Action& action, RulesGame& game)
{
    MergeLogic& board = Board();
    const Position cell = action.cell;
    const int number = action.number;
    switch (action.kind) {
    case Tap: return Select(cell), board.Tap(cell), true;
    case Drag: return board.Drag(cell, action.target), true;
    case Serve: return board.FinishTask(action.order);
    case PayMission: return Pay(*action.mission);
    case ClaimBook: return ItemManualManager::Instance->ClaimAllRewards(), true;
    case TakeGift: return board.GetRewardItemCount() > 0 && board.AddRewardToArea();
    case Sell: return Removes(cell, [&] { Select(cell), board.RemoveSelectItem(); });
    case UndoSale: return board.GetRemovedItemBack();
    case ToBag: return Removes(cell, [&] { board.DragToBag(cell); });
    case FromBag: return board.PushToArea(*ItemBagManager::Instance->GetBagGrid(number));
    case ToStore: return ContainerStoreManager::Instance->MoveToStore(number, -1, -1);
    case FromStore: return ContainerStoreManager::Instance->MoveToArea(number);
    case ClaimStore: return ContainerStoreManager::Instance->ClaimReward(number);
    case PickInBasket: return board.SelectBasketItem(board.GetMergeItem(cell)->containerBagGroupId, number), true;
    case OutOfBasket: return board.PopOutBasketItem(board.GetMergeItem(cell)->containerBagGroupId, number);
    case BreakBubble: return Removes(cell, [&] { board.BreakBubble(cell); });
    case BuyBubble:
    case BuySkip:
    case BuyOpening:
    case BuyEnergy:
    case BuyBagSlot: return Buy(action);
    case Receive: return action.reward.Accept("Simulation"), true;
    case TakeAway: return board.RemoveItemByBingo(number);
    case AskForBuilding: return AutoTaskManager::CreateBuildingNeedTask(number, 1, 0, 1, {}), true;
    case Dismiss: return board.ForceFinishTask(action.order), true;
    case Wait: return game.Pass(number), true;
    case Land: return game.Flights().RunAt(size_t(number)), true;
    case Restart: return game.Restart(), true;
    }
    return false;
}

} // namespace

int Action::Price() const
{
    const Item* item = Board().GetMergeItem(cell);
    switch (kind) {
    case BuyBubble:
        return item && item->IsBubble()
                   ? MergeLogic::GetBuyBubblePrice(item->rewardFromId / 100, item->rewardFromId % 100)
                   : 0;
    case BuySkip: return Board().GetContainerTimePrice(EndOfWait(cell));
    case BuyOpening: return item ? OpeningPrice(*item) : 0;
    case BuyEnergy: return HeartManager::Instance->GetBuyPrice();
    case BuyBagSlot: return ItemBagManager::Instance->GetGridPrice();
    default: return 0;
    }
}

bool Action::Perform(RulesGame& game) const
{
    const int level = LocalUser::Current()->MergeLevel();
    const bool isDone = Do(*this, game);
    if (GameRewardManager::Instance->HasReward())
        GameRewardManager::Instance->Finished();
    if (LocalUser::Current()->MergeLevel() > level) { // the level's window closes, and the board is entered again
        ContainerStoreManager::Instance->TryAddNewGrid();
        Board().TryUnlockGrid();
    }
    return isDone;
}

} // namespace fernhill::simulation
