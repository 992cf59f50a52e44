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

// Scrolls to it first when it's out of view, as a player would.
inline void TapServe(Game& game, const TaskItemPtr& order)
{
    UIMergeTop& panel = *UIMergeTop::Existing();
    const UIMergeTop::Cell cell = panel.GetTaskItem(order);
    if (!panel.IsInView(*cell->FinishButton())) {
        panel.MoveScroll(cell->GetObject(), false);
        game.Run(0.5);
    }
    game->TapAt(*cell->FinishButton());
}

inline void GiveWantedAndServe(Game& game, const TaskItemPtr& order)
{
    GiveWanted(*order);
    game.Run(1.5); // the row may scroll to it
    TapServe(game, order);
}

} // namespace fernhill::tests
