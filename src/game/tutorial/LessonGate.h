#pragma once

#include "game/board/play/TutorialGate.h"

namespace fernhill {

// The running lesson as the boards see it. A board isn't saved during a lesson, so it takes only the touches that a
// step is waiting for.
class LessonGate final : public TutorialGate {
    bool IsRunning() const override;
    Step CurrentStep() const override;
    bool CanMove(Position cell) const override;
    bool CanMerge(Position cell) const override;
    bool CanClick(Position cell) const override;
    bool CanClickItem(int mergeId) const override;
    void CompleteStep() override;
    void OnDone(Skill skill) override;
};

} // namespace fernhill
