#include "benchmark/Frames.h"

#include "game/HeadlessGame.h"
#include "game/core/player/ArchiveLoader.h"
#include "game/tile_match/pets/PetManager.h"
#include "game/tile_match/rules/MireoLogic.h"
#include "game/tile_match/rules/TileMatchManager.h"

#include <GLES3/gl3.h>

namespace fernhill::benchmark {

namespace {

constexpr int MostTiles = 144;

// The figure of the first stage that has the most tiles, without its warm-up.
StageData LargestStage()
{
    for (int number = 1; number < TileMatchConfig::Instance->startLoopLevel; ++number) {
        StageData stage = StageData::LoadStage(number).value();
        stage.stageParts.erase(stage.stageParts.begin(), stage.stageParts.end() - 1);
        if (RunningStage(stage.stageParts.back()).GetBlockCount() == MostTiles)
            return stage;
    }
    throw GameError("No stage has 144 tiles");
}

void Step(HeadlessGame& game, int frames = 1)
{
    for (; frames > 0; --frames) {
        game.GetProgram().Step();
        glFinish(); // the driver draws on threads of its own
    }
}

// Milliseconds from the request to the first picture in which it can be played.
double Open(HeadlessGame& game)
{
    const double start = Now();
    TileMatchManager::Instance->EnterGame();
    do
        Step(game);
    while (!MireoLogic::Instance || !MireoLogic::Instance->IsPlaying());
    return (Now() - start) * 1000;
}

void SaveWithPet(const std::filesystem::path& save)
{
    HeadlessGame game({.save = save});
    game.RunToMap();
    DB::SetInt("MergeLevel", PetConfig::Instance->openLevel);
    ArchiveLoader::Save("PetArchive", PetArchive{.items = {{.id = 1, .waitPopUnlock = false}}});
    game.GetProgram().Close();
}

} // namespace

// A stage of 144 tiles in the default window, entered from the merge board.
void Tiles()
{
    const Silence silence;
    const std::filesystem::path save = std::filesystem::temp_directory_path() / Format("fernhill-tiles-{0}", Now());
    SaveWithPet(save);
    {
        HeadlessGame game({.size = DefaultWindow, .drawing = true, .save = save});
        game.OpenBoard();
        PetManager::Instance->SaveCurrentPetStage(StageArchive{.stageData = LargestStage()});
        Step(game, 120);
        Row("switch.tiles.first", Open(game), "ms");

        double best = 1e9;
        for (int i = 0; i < 5; ++i) {
            Step(game, 60);
            TileMatchManager::Instance->OnStagePause();
            Step(game, 120);
            best = std::min(best, Open(game));
        }
        Row("switch.tiles", best, "ms");
        Step(game, 300);
        Row("idle.tiles.allocating", CountAllocating(game), "of 600 frames");
        Row("memory.tiles", ResidentMegabytes(), "MB");
    }
    std::filesystem::remove_all(save);
}

} // namespace fernhill::benchmark
