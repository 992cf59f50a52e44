#include "LittleGamePlay.h"

namespace fernhill::tests {
namespace {

class LittleBoards : public LittleGamePlay {};

TEST_F(LittleBoards, Look)
{
    EnterFromTown();
    game.Picture("Little_" + Live().Name);
}

} // namespace
} // namespace fernhill::tests
