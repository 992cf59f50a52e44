#pragma once

#include "engine/base/records/Record.h"
#include "game/core/items/Position.h"

namespace fernhill {

// What lessons teach. Who does it without them is not taught any more.
enum class Skill {
    PutIntoBag,
    TakeFromBag,
    TakeGift,
    AskAboutWish,
    StoreProducer,
    UseScissors,
    TakeDailyGift,
    SwitchBooster,
    SendLorry
};
ENUM_NAMES(Skill, PutIntoBag, TakeFromBag, TakeGift, AskAboutWish, StoreProducer, UseScissors, TakeDailyGift,
           SwitchBooster, SendLorry)

// The running tutorial step as a merge board sees it. The tutorial overrides the virtual operations and offers its gate
// through BoardHub::Tutorial; this class by itself stands for "no tutorial".
class TutorialGate {
public:
    // The steps that restrict touches. Every other step is None.
    enum class Step {
        None,
        WaitingMerge,
        DragItemToBag,
        WaitingClick,
        WaitingSelectMergeItem,
        WaittingGenerate,
        WaitingDoubleClickItem,
    };
    enum class Release { Allowed, Undone, Ignored }; // Undone: the dragged tile goes back

    virtual ~TutorialGate() = default;

    static TutorialGate& Current();

    // --- What the tutorial answers
    virtual bool IsRunning() const { return false; }
    virtual Step CurrentStep() const { return Step::None; }
    virtual bool CanMove(Position) const { return true; }             // WaitingMerge, DragItemToBag: the source cell
    virtual bool CanMerge(Position) const { return true; }            // WaitingMerge: the target cell
    virtual bool CanClick(Position) const { return true; }            // the three steps that wait for a tap on an item
    virtual bool CanClickItem(int /*mergeId*/) const { return true; } // WaitingSelectMergeItem
    virtual void CompleteStep() {} // its DoMerge, OnDragEnd, OnSelected, DoClick or CallBack
    virtual void OnDone(Skill) {}  // the player has just done this

    // --- What the boards ask and tell
    bool AllowsBegin(Position cell, bool holdsItem, int mergeId); // completes a step that waits for a selection
    bool AllowsDrag(Position cell) const;
    Release JudgeRelease(Position cell, bool isOverBag) const;
    void Report(Step done); // completes the running step if it is of this kind
};

} // namespace fernhill
