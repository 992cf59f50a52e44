#include "benchmark/Benchmark.h"

#include "game/HeadlessGame.h"
#include "game/board/play/TutorialGate.h"
#include "tutorial/FtueManager.h"

namespace fernhill::benchmark {

namespace {

// More than any frame asks: no lesson is finished, and no trigger is skipped because an earlier one failed.
void AskEverything()
{
    FtueManager::Instance->CanStart();
    TutorialGate::Current().CurrentStep();
    for (const FtueSettingData::FtueSetting& group : FtueSettingData::Instance->ftueSettings) {
        for (const FtueSettingData::Ftue& lesson : group.Ftues) {
            for (const auto& trigger : lesson.Triggers)
                trigger->Validate();
        }
    }
}

void MeasureTriggers(const std::string& row)
{
    Row(row, Quickest(&AskEverything) * 1e6, "us");
    const size_t before = Allocations();
    AskEverything();
    const size_t allocations = Allocations() - before;
    Row(row + ".new", double(allocations), "allocations");
}

} // namespace

// What looking for a lesson to start costs a frame.
void Lessons()
{
    const Silence silence;
    HeadlessGame game;
    game.RunToMap();
    game.Run(2);
    MeasureTriggers("triggers.town");
    game.OpenBoard();
    game.Run(2);
    MeasureTriggers("triggers.board");
}

} // namespace fernhill::benchmark
