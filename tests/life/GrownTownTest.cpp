#include "simulation/PackedSave.h"
#include "support/Game.h"

namespace fernhill::tests {
namespace {

// Most pictures show a new game; here the streets, the orders and the board are full.
TEST(GrownTown, CanBeReadAfterAMonth)
{
    const TemporaryFolder folder;
    UnpackSave(std::filesystem::path(FERNHILL_SAVES) / "day_30.save.gz", folder / "fernhill.save");
    Game game(DateTime::Of(2026, 7, 1, 10), Game::WithPictures);
    game.MoveTo(folder.Path());
    game.RunToMap();
    game.CloseOthers();
    game.Run(3);
    game.Picture("GrownTown");
    game.OpenBoard();
    game.CloseOthers();
    game.Run(3);
    game.Picture("GrownTown_Board");
}

} // namespace
} // namespace fernhill::tests
