/*
 * Translates the running tutorial step into answers for the phases of a touch: begin, drag and
 * release. The step's kind selects which of the virtual checks, if any, is asked about the cell.
 * Most answers leave the step alone, but AllowsBegin and Report can complete it.
 */
#include "game/board/play/TutorialGate.h"

#include "game/core/app/hubs/BoardHub.h"

namespace fernhill {

TutorialGate& TutorialGate::Current()
{
    // Its virtual defaults report step None and allow everything, so callers need no null check.
    static TutorialGate noTutorial;
    TutorialGate* gate = BoardHub::Instance->Tutorial();
    return gate ? *gate : noTutorial;
}

bool TutorialGate::AllowsBegin(Position cell, bool holdsItem, int mergeId)
{
    switch (CurrentStep()) {
    case Step::None: return true;
    case Step::WaitingClick: return false;
    case Step::WaitingMerge:
    case Step::DragItemToBag: return CanMove(cell);
    case Step::WaittingGenerate:
    case Step::WaitingDoubleClickItem: return holdsItem && CanClick(cell);
    // This step alone goes on below, where a permitted touch also completes it. So ask once per
    // touch.
    case Step::WaitingSelectMergeItem: break;
    }
    if (!holdsItem || !CanClick(cell) || !CanClickItem(mergeId))
        return false;
    CompleteStep();
    return true;
}

bool TutorialGate::AllowsDrag(Position cell) const
{
    switch (CurrentStep()) {
    case Step::WaitingMerge:
    case Step::DragItemToBag: return CanMove(cell);
    case Step::WaittingGenerate:
    case Step::WaitingDoubleClickItem: return false;
    default: return true;
    }
}

TutorialGate::Release TutorialGate::JudgeRelease(Position cell, bool isOverBag) const
{
    switch (CurrentStep()) {
    case Step::WaitingMerge: return CanMerge(cell) ? Release::Allowed : Release::Undone;
    case Step::DragItemToBag: return isOverBag ? Release::Allowed : Release::Undone;
    case Step::WaittingGenerate:
    // A wrong cell gives Ignored, not Undone: these steps wait for taps, so there is no dragged
    // tile to put back.
    case Step::WaitingDoubleClickItem: return CanClick(cell) ? Release::Allowed : Release::Ignored;
    default: return Release::Allowed;
    }
}

void TutorialGate::Report(Step done)
{
    if (CurrentStep() == done)
        CompleteStep();
}

} // namespace fernhill
