#pragma once

#include "engine/base/calls/Completion.h"
#include "engine/base/values/Math.h"
#include "game/core/items/Position.h"

#include <array>
#include <vector>

namespace fernhill {

class BlockView;
class MergeLogic;

// Points an idle player at something useful. Tries one kind of hint a frame, from the most useful one down, and stays
// with the kind that worked.
class HintLadder final : public Object {
public:
    enum class HelpPriority {
        Min,
        Resource,
        ClickContainer,
        ClickGift,
        MergeItem,
        ClickTaskContainer,
        MergeContainer,
        ClickUITaskGift,
        FinishTask,
        CanBuild,
        UnlockRoom,
        Max,
    };

    explicit HintLadder(MergeLogic& board) : m_board(board) {}

    void ProcessHelp(); // once in every idle frame
    void ResetHelpTime() { m_HelpTime = 0; }
    void ResetHelpPos(); // starts again from the top
    void HideHelp();

    bool IsPlayingHelp() const { return m_playingHelp; }

private:
    using Target = std::array<Position, 2>; // from and to; a tap has no second cell

    bool Check(HelpPriority helpPriority);
    bool CheckCells(HelpPriority helpPriority);
    bool CheckUITaskGift();
    bool CheckFinishTask();
    std::vector<Target> FindTargets(HelpPriority helpPriority) const;

    void PlayButtonFinger(Vec3 inInterface);
    void PlayDragFinger(BlockView& from, BlockView& to);
    void StopNudge();
    Completion BeginHint();

    MergeLogic& m_board;
    HelpPriority m_curHelp = HelpPriority::Max;
    float m_HelpTime = 0;
    bool m_playingHelp = false;
    std::vector<Target> m_targets; // of the current kind, not shown yet
    std::array<Ref<BlockView>, 2> m_nudged;
};

} // namespace fernhill
