/*
 * Plays the live little game one step at a time. Act tries its moves in a fixed order, stops at
 * the first that succeeds, and then runs the flights and waiting work to their end, so the next
 * call finds a settled board. The energy spent on producers adds up over the player's lifetime and
 * is read by the caller.
 */
#include "simulation/LittlePlayer.h"

#include "game/board/items/MergeDataManager.h"
#include "game/board/play/BoardCells.h"
#include "game/little_games/board/LittleMergeLogic.h"
#include "game/little_games/game/LittleGameCtrl.h"
#include "simulation/RulesGame.h"

namespace fernhill::simulation {

namespace {

constexpr int RoomForNewItems = 4; // empty cells

LittleMergeLogic& Board()
{
    return *LittleMergeLogic::Instance;
}

const MergeDataManager& Items()
{
    return *MergeDataManager::Instance;
}

bool IsTop(const MergeBoard::Item& item)
{
    return item.mergeLevel >= Items().GetGroupMaxLevel(item.groupId);
}

} // namespace

bool LittlePlayer::Act()
{
    // Measured once, before any move. With 4 or more empty cells new items may come in, with 1 to
    // 3 only producers and free energy are tried before resources are pressed, and with none the
    // producers are skipped.
    const int room = Board().GetEmptyAreaCount();
    const bool hasActed = Merge() || UseResource(false) || OpenGift() || (room >= RoomForNewItems && LetItemsOut()) ||
                          (room > 0 && (Produce() || TakeFreeEnergy())) ||
                          (room < RoomForNewItems && UseResource(true));
    m_game.Flights().RunAll();
    Board().Waiting().RunAll();
    return hasActed;
}

bool LittlePlayer::LetItemsOut()
{
    return Board().AddBallBubbleToArea();
}

bool LittlePlayer::Merge()
{
    Position from, to;
    if (!Board().GetAutoItems(from, to))
        return false;
    Board().Drag(from, to);
    return true;
}

bool LittlePlayer::UseResource(bool isPressed)
{
    for (const Position cell : BoardCells) {
        const MergeBoard::Item* item = Board().GetFreeItem(cell);
        // A resource below its group's top level is left for merging until the board runs short of
        // room.
        if (item && Items().GetCollectConfig(item->groupId, item->mergeLevel) && (isPressed || IsTop(*item)))
            return Board().CollectItem(cell);
    }
    return false;
}

bool LittlePlayer::OpenGift()
{
    for (const Position cell : BoardCells) {
        const MergeBoard::Item* item = Board().GetFreeItem(cell);
        if (!item || !Items().GetGiftConfig(item->groupId, item->mergeLevel) || item->giftCd > 0)
            continue;
        if (!item->giftLock)
            return Board().GiftProduce(cell);
        // Goes on searching while another gift unlocks, since a later cell may hold one that can
        // be opened already.
        if (Board().HasUnlockingGift())
            continue;
        // StartUnlockGift takes no cell, so the gift must be selected first.
        Board().SetSelectPos(cell, false);
        return Board().StartUnlockGift();
    }
    return false;
}

// The first refills of a game with its own energy.
bool LittlePlayer::TakeFreeEnergy()
{
    constexpr int LowEnergy = 3;
    LittleGameCtrl& game = Board().GameCtrl;
    // A price above zero ends the refills, which keeps the player from spending diamonds.
    if (game.Config.heartType != HeartType::Local || game.Heart->HeartCount() >= LowEnergy ||
        game.Heart->GetBuyPrice() > 0)
        return false;
    game.Heart->AddHeart(game.Heart->GetBuyGetCount(), "Free", false);
    game.Heart->OnBuyHeart();
    return true;
}

// The finest producer first.
bool LittlePlayer::Produce()
{
    Position best = Position::UnAvailablePos;
    int bestLevel = -1;
    for (const Position cell : BoardCells) {
        const MergeBoard::Item* item = Board().GetFreeItem(cell);
        // Being strictly greater, the test leaves a tie with the first cell in board order.
        if (item && item->mergeLevel > bestLevel && Board().CanProduce(cell)) {
            best = cell;
            bestLevel = item->mergeLevel;
        }
    }
    if (!best.IsAvailable())
        return false;
    const MergeBoard::Item& producer = *Board().GetMergeItem(best);
    // The cost is read before the tap, which may change the item that the reference points to.
    m_energySpent += Items().GetContainerConfig(producer.groupId, producer.mergeLevel)->energy;
    return Board().ContainerProduce(best);
}

} // namespace fernhill::simulation
