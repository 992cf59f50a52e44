#include "benchmark/Allocations.h"
#include "engine/base/tasks/WorkerPool.h"
#include "game/board/play/MergeBoard.h"
#include "game/city/map/MapGlobal.h"
#include "game/core/app/hubs/PeopleHub.h"
#include "simulation/PackedSave.h"
#include "support/Game.h"

#if !__has_feature(address_sanitizer) // it counts by itself

namespace fernhill::tests {
namespace {

void Settle(Game& game)
{
    game->ClosePopUps();
    game.RunUntil([] { return !WorkerPool::Current().IsBusy(); });
}

int AllocatingFrames(Game& game, int frames)
{
    int allocating = 0;
    for (; frames > 0; --frames) {
        if (MergeBoard* const board = MergeBoard::Playing())
            board->View().ResetHelpTime();
        const size_t before = benchmark::Allocations();
        game.GetProgram().Step();
        allocating += benchmark::Allocations() != before;
    }
    return allocating;
}

// The town of day 120 shows all buttons with their countdowns. To find who allocates, break at the counter above.
TEST(IdleGame, DoesNotAllocateInEachFrame)
{
    constexpr int Frames = 120, OnceASecond = Frames / 60; // a countdown may show another text
    const TemporaryFolder folder;
    UnpackSave(FERNHILL_SAVES "/day_120.save.gz", folder / "fernhill.save");
    Game game(HeadlessGame::Options().start.AddDays(120));
    game.MoveTo(folder.Path());
    game.RunToMap();
    Settle(game);
    MapGlobal::DestoryAllFsm(); // the people stand still
    PeopleHub::Instance->SetRoleIdle();
    game.Run(3);
    EXPECT_LE(AllocatingFrames(game, Frames), OnceASecond) << "in town";

    game.OpenBoard();
    Settle(game);
    game.Run(3);
    EXPECT_LE(AllocatingFrames(game, Frames), OnceASecond) << "on the board";
}

} // namespace
} // namespace fernhill::tests

#endif
