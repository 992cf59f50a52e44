#pragma once

#include "game/board/play/MergeLogic.h"
#include "game/board_ui/orders/UITaskItem.h"
#include "support/Game.h"

namespace fernhill::tests {

// Puts what the order wants on free cells of the main board. It counts as known, so no window presents it.
inline void GiveWanted(const MergeTask::TaskItem& order)
{
    MergeLogic& board = *MergeLogic::Instance;
    for (const MergeTask::CollectItem& wanted : order.collects) {
        board.userMergeData.mergedInfos[wanted.mergeId] = UserMergeData::Claimed;
        for (int i = 0; i < wanted.count; ++i)
            board.SetMergeItem(board.GetEmptyAreaPos(), wanted.mergeId);
    }
}

inline void TapServe(Game& game, const TaskItemPtr& order)
{
    game->TapAt(*UIMergeTop::Existing()->GetTaskItem(order)->FinishButton());
}

inline void GiveWantedAndServe(Game& game, const TaskItemPtr& order)
{
    GiveWanted(*order);
    game.Run(1.5); // the order moves to the front
    TapServe(game, order);
}

} // namespace fernhill::tests
