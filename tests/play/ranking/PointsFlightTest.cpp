#include "game/ranking/buttons/PointsFlight.h"
#include "play/ranking/RaceGame.h"
#include "ui/animation/AgileManager.h"

namespace fernhill::tests {

TEST(RacePoints, FlyAsUpToThreePicturesOrPopUpWhereTheirButtonIsOutOfSight)
{
    RaceGame game(EActivityType::B3, 5);
    game.WaitFor("");
    game.OpenBoard();
    game.WaitFor("");
    const int others = UIAgileObject::GetPlayingAgileCount();
    int landed = 0;
    const auto fly = [&](EActivityType race, int points) {
        FlyRankingPoints(race, "pionts_b3_harvest", points, {3, 4}, [&landed] { ++landed; });
        game.Run(0.45); // the last one has started, the first hasn't landed
        const int pictures = UIAgileObject::GetPlayingAgileCount() - others;
        game.Run(1.5);
        return pictures;
    };
    EXPECT_EQ(fly(EActivityType::B3, 4), 2);
    EXPECT_EQ(fly(EActivityType::B3, 6), 1);
    EXPECT_EQ(fly(EActivityType::B3, 8), 3);
    EXPECT_EQ(fly(EActivityType::A1, 8), 1) << "this race has no button on a Saturday";
    EXPECT_EQ(landed, 4);

    // The board is left in mid-flight.
    FlyRankingPoints(EActivityType::B3, "pionts_b3_harvest", 8, {3, 4}, [&landed] { ++landed; });
    game.CloseBoard();
    game.Run(2);
    EXPECT_EQ(landed, 5);
}

} // namespace fernhill::tests
