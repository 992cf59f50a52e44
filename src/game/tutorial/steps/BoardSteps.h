#pragma once

#include "game/board/play/TutorialGate.h"
#include "game/tutorial/steps/Summary.h"
#include "tutorial/FtueStep.h"

namespace fernhill {
class MergeBoard;
}

// Steps that wait for an action on the board that is being played.
namespace fernhill::ftue {

// Tells the board, through LessonGate, which touches it may take. Ends the lesson as soon as its action is impossible.
class BoardStep : public FtueStep {
public:
    using Step = TutorialGate::Step;
    using FtueStep::IsWaiting;

    virtual Step GateStep() const = 0;
    virtual bool CanMove(Position) const { return true; }
    virtual bool CanMerge(Position) const { return true; }
    virtual bool CanClick(Position) const { return true; }
    virtual bool CanClickItem(int /*mergeId*/) const { return true; }
    virtual void Complete() = 0; // the board has carried the action out

    DESCRIBED(BoardStep, FtueStep)

private:
    virtual bool IsPossible(const MergeBoard& board) const = 0;
    void Update() final;
};

struct WaitingMerge final : BoardStep {
    Position from, to;

    Step GateStep() const override { return Step::WaitingMerge; }
    bool CanMove(Position cell) const override { return cell == from; }
    bool CanMerge(Position cell) const override { return cell == to; }
    void DoMerge() { Continue(); }
    void Complete() override { DoMerge(); }
    bool IsPossible(const MergeBoard& board) const override;
    std::string DumpLogic() const override { return "等待一次合并 from:" + Summary(from) + " to:" + Summary(to); }
    DESCRIBED(WaitingMerge, BoardStep, from, to)
};

struct WaittingGenerate final : BoardStep {
    Position pos;

    Step GateStep() const override { return Step::WaittingGenerate; }
    bool CanClick(Position cell) const override { return cell == pos; }
    void DoClick() { Continue(); }
    void Complete() override { DoClick(); }
    bool IsPossible(const MergeBoard& board) const override;
    std::string DumpLogic() const override { return "等待生成 pos:" + Summary(pos); }
    DESCRIBED(WaittingGenerate, BoardStep, pos)
};

// A negative `pos.x` or `id` means any.
struct WaitingSelectMergeItem final : BoardStep {
    Position pos{-1, -1};
    int id = -1;

    Step GateStep() const override { return Step::WaitingSelectMergeItem; }
    bool CanClick(Position cell) const override { return pos.x < 0 || cell == pos; }
    bool CanClickItem(int mergeId) const override { return id < 0 || mergeId == id; }
    void OnSelected() { Continue(); }
    void Complete() override { OnSelected(); }
    bool IsPossible(const MergeBoard& board) const override;
    std::string DumpLogic() const override { return "等待选中MergeItem pos:" + Summary(pos) + " id:" + Summary(id); }
    DESCRIBED(WaitingSelectMergeItem, BoardStep, pos, id)
};

// Accepts the cells that hold one of the items when it begins.
class WaitingDoubleClickItem final : public BoardStep {
public:
    std::vector<int> id;

    Step GateStep() const override { return Step::WaitingDoubleClickItem; }
    bool CanClick(Position cell) const override { return std::ranges::count(m_pos, cell) > 0; }
    void CallBack() { Continue(); }
    void Complete() override { CallBack(); }
    std::string DumpLogic() const override { return "等待一次双击元素\nid:" + Summary(id) + "\n"; }
    DESCRIBED(WaitingDoubleClickItem, BoardStep, id)

private:
    void Begin() override;
    bool IsPossible(const MergeBoard&) const override { return m_canBeUsed; }

    std::vector<Position> m_pos;
    bool m_canBeUsed = false; // judged at the start: a used item is gone before its animation completes the step
};

// Also sets up the overlay: the mask, the first free item, the bag and the hand.
class DragItemToBag final : public BoardStep {
public:
    Step GateStep() const override { return Step::DragItemToBag; }
    bool CanMove(Position cell) const override { return cell == m_pos; }
    void OnDragEnd() { Continue(); }
    void Complete() override { OnDragEnd(); }
    std::string DumpLogic() const override { return "显示Mask并且等待拖东西进包包"; }
    DESCRIBED(DragItemToBag, BoardStep)

private:
    void Begin() override;
    bool IsPossible(const MergeBoard& board) const override;

    Position m_pos;
};

// The bag window doesn't ask it, so the content check refuses it.
struct WaitingSelectBagGrid final : FtueStep {
    Position pos{-1, -1};

    std::string DumpLogic() const override { return "等待选中BagGrid pos:" + Summary(pos); }

    // --- Nobody uses these yet: for a lesson inside the bag, once its window asks for the lesson.
    bool CanClick(Position cell) const { return pos.x < 0 || cell == pos; }
    void OnSelected() { Continue(); }

    DESCRIBED(WaitingSelectBagGrid, FtueStep, pos)
};

} // namespace fernhill::ftue
