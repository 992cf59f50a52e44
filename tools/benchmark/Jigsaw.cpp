/*
 * Measures how long the jigsaw window takes to open and how many frames a second a drag over the
 * nearly finished puzzle reaches. A drawn game with its own save folder is brought to the town,
 * the event is unlocked and the large puzzle is set up through its manager before the clock
 * starts. The window has to stand before the drag, since the finger takes its first place from a
 * block in it.
 */
#include "benchmark/Benchmark.h"

#include "framework/states/StateUI.h"
#include "game/HeadlessGame.h"
#include "game/core/debug/DebugSwitch.h"
#include "game/core/states/MapState.h"
#include "game/events/jigsaw/rules/JigsawPuzzleManager.h"
#include "game/events/jigsaw/windows/UIJigsawPuzzle.h"

#include <GLES3/gl3.h>

namespace fernhill::benchmark {

// The last piece is dragged over 47 laid ones, in the default window.
void Jigsaw()
{
    const Silence silence;
    // The time in the name keeps the saves of separate runs apart.
    const std::filesystem::path save = std::filesystem::temp_directory_path() / Format("fernhill-jigsaw-{0}", Now());
    {
        HeadlessGame game({.size = DefaultWindow, .drawing = true, .save = save});
        game.RunToMap();
        DebugSwitch::Instance->bNotPopWindow = true;
        const auto step = [&](int frames = 1) {
            for (; frames > 0; --frames) {
                game.GetProgram().Step();
                glFinish(); // the driver draws on threads of its own
            }
        };
        DB::SetInt("MergeLevel", JigsawPuzzleSettingData::Instance->openLevel);
        MapState::TryLoadBundle();
        game.RunUntil(&JigsawPuzzleManager::IsActive);
        constexpr int LargePuzzle = 7; // of 48 pieces
        JigsawPuzzleManager& rules = *JigsawPuzzleManager::Instance;
        rules.AddPetPuzzle(LargePuzzle); // out of turn
        rules.SetCurrentPuzzleId(LargePuzzle);
        rules.FinishPuzzleByDev();
        rules.CreateBlock(LargePuzzle);
        // What the setup has set going gets sixty frames to settle, so that it isn't counted as
        // opening.
        step(60);

        const double start = Now();
        Windows().Show<UIJigsawPuzzle>();
        step();
        Row("jigsaw.open", (Now() - start) * 1000, "ms");
        step(60);

        Vec2 finger = game.ScreenPointOf("UIJigsawPuzzle/BlockGrid_0");
        game.Touch(Finger::Phase::Began, finger);
        constexpr int Frames = 300;
        const double drag = Now();
        for (int frame = 0; frame < Frames; ++frame) {
            // The finger stays between 0.2 and 0.8 of the width and between 0.25 and 0.55 of the
            // height. The different divisors keep it from going round the same loop again and
            // again.
            finger.x = DefaultWindow.x * (0.5f + 0.3f * std::sin(float(frame) / 20));
            finger.y = DefaultWindow.y * (0.4f + 0.15f * std::cos(float(frame) / 13));
            game.Touch(Finger::Phase::Moved, finger);
            glFinish();
        }
        Row("jigsaw.drag", Frames / (Now() - drag), "frames/s");
    }
    // Only after the inner block, whose end destroys the game that uses this folder.
    std::filesystem::remove_all(save);
}

} // namespace fernhill::benchmark
