#include "game/board/play/MergeBoard.h"
#include "game/city/map/MapGlobal.h"
#include "simulation/PackedSave.h"
#include "support/Game.h"

#include <atomic>
#include <cstdlib>
#include <new>

#if !__has_feature(address_sanitizer) // it counts by itself

namespace {
std::atomic<size_t> s_allocations = 0;
}

void* operator new(size_t size)
{
    ++s_allocations;
    if (void* const memory = std::malloc(size ? size : 1))
        return memory;
    throw std::bad_alloc();
}

void operator delete(void* memory) noexcept
{
    std::free(memory);
}

void operator delete(void* memory, size_t) noexcept
{
    std::free(memory);
}

namespace fernhill::tests {
namespace {

void ClosePopUps(Game& game)
{
    for (int quiet = 0; quiet < 20; ++quiet) {
        if (Windows().CurrentPop()) {
            Windows().ClosePop();
            quiet = 0;
        }
        game.Run(0.1);
    }
}

int AllocatingFrames(Game& game, int frames)
{
    int allocating = 0;
    for (; frames > 0; --frames) {
        if (MergeBoard* const board = MergeBoard::Playing())
            board->View().ResetHelpTime();
        const size_t before = s_allocations;
        game.GetProgram().Step();
        allocating += s_allocations != before;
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
    ClosePopUps(game);
    MapGlobal::DestoryAllFsm(); // the people stand still
    MapGlobal::SetRoleIdle();
    game.Run(3);
    EXPECT_LE(AllocatingFrames(game, Frames), OnceASecond) << "in town";

    game.OpenBoard();
    ClosePopUps(game);
    game.Run(3);
    EXPECT_LE(AllocatingFrames(game, Frames), OnceASecond) << "on the board";
}

} // namespace
} // namespace fernhill::tests

#endif
