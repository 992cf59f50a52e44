/*
 * Passes the boards' questions on to the board step that is waiting now. The step is looked up
 * anew for each question, so no pointer to a finished one is kept.
 */
#include "game/tutorial/LessonGate.h"

#include "game/tutorial/steps/BoardSteps.h"

namespace fernhill {

namespace {

// Null for other kinds of steps and for a board step that isn't waiting. The manager must exist.
ftue::BoardStep* WaitingStep()
{
    auto* const step = dynamic_cast<ftue::BoardStep*>(&FtueManager::Instance->GetCurrentBehaviour());
    return step && step->IsWaiting() ? step : nullptr;
}

} // namespace

bool LessonGate::IsRunning() const
{
    return FtueManager::Instance && FtueManager::Instance->IsRunning();
}

TutorialGate::Step LessonGate::CurrentStep() const
{
    if (!IsRunning())
        return Step::None;
    // Other steps count as WaitingClick, not None, so the boards still see a lesson.
    return WaitingStep() ? WaitingStep()->GateStep() : Step::WaitingClick;
}

// The boards ask these only while CurrentStep names a board step.

bool LessonGate::CanMove(Position cell) const
{
    return WaitingStep()->CanMove(cell);
}

bool LessonGate::CanMerge(Position cell) const
{
    return WaitingStep()->CanMerge(cell);
}

bool LessonGate::CanClick(Position cell) const
{
    return WaitingStep()->CanClick(cell);
}

bool LessonGate::CanClickItem(int mergeId) const
{
    return WaitingStep()->CanClickItem(mergeId);
}

void LessonGate::CompleteStep()
{
    WaitingStep()->Complete();
}

void LessonGate::OnDone(Skill skill)
{
    // The enum's name is the logic point, so renaming a skill changes it.
    if (FtueManager::Instance)
        FtueManager::Instance->PassLogicPoint(std::string(EnumName(skill)));
}

} // namespace fernhill
