#include "LittleGamePlay.h"

namespace fernhill::tests {
namespace {

// By week of the rotation.
class LittleBoards : public LittleGamePlay, public testing::WithParamInterface<int> {
protected:
    LittleBoards() : LittleGamePlay(GetParam()) {}
};

TEST_P(LittleBoards, Look)
{
    EnterFromTown();
    game.Picture("Little_" + Live().Name);
}

INSTANTIATE_TEST_SUITE_P(Weeks, LittleBoards, testing::Range(0, 9));

} // namespace
} // namespace fernhill::tests
