/*
 * Forces one race after another through the develop rank index, works their develop rows and
 * checks the managers behind them. The order matters: forcing the next race ends the one before,
 * and the last step lifts the forcing and expects no race to be left.
 */
#include "game/core/states/MapState.h"
#include "game/ranking/race/AllLocalRankingManager.h"
#include "play/develop/DevelopGame.h"

namespace fernhill::tests {

TEST(DevPanels, AnyRaceCanBeForcedAndDecided)
{
    DevelopGame dev;
    DB::SetInt("MergeLevel", 8); // too low for any race
    MapState::TryLoadBundle();
    dev.game.Run(3);
    const auto race = [](EActivityType type) -> LocalRankingManager& {
        return AllLocalRankingManager::Instance->GetLocalRankingManager(type);
    };
    const auto force = [&](const std::string& id) {
        const auto& skins = LocalRankingSettingData::Instance->rankingSkins;
        const auto skin = std::ranges::find(skins, id, &LocalRankingManager::RankingSkinConfig::id);
        // The index is the skin's position in rankingSkins, so the id has to be one of that list.
        AllLocalRankingManager::Instance->SetDevRankIndex(int(skin - skins.begin()));
        for (int second = 0; second < 5; ++second) { // its windows come one after the other
            dev.game.Run(1);
            dev.player.WaitUntilIdle();
        }
    };
    // The starting point: at this level no such race runs by itself, so the later ones come from
    // the forcing.
    EXPECT_FALSE(race(EActivityType::B1).IsActive());

    force("B1_Tractor");
    LocalRankingManager& duel = race(EActivityType::B1);
    ASSERT_TRUE(duel.IsActive());
    dev.Press("ButtonAddRank", {"7"});
    EXPECT_EQ(duel.GetSelf()->score, 7);
    dev.Press("ButtonRobotWin");
    EXPECT_TRUE(duel.IsRobotWin());

    force("B3_Harvest");
    EXPECT_FALSE(duel.IsActive());
    LocalRankingManager& cup = race(EActivityType::B3);
    ASSERT_TRUE(cup.IsActive());
    cup.DoConfirmStart();
    dev.Press("ButtonEndRound");
    dev.game.Run(2);
    EXPECT_TRUE(cup.IsRoundTimeout());

    force("A1_Post");
    // Read before the race is ended, because the still forced race opens again and counts one
    // more.
    const int races = race(EActivityType::A1).CurrentData.activeTimes;
    dev.Press("ButtonEndRank");
    dev.game.Run(2);
    EXPECT_EQ(race(EActivityType::A1).CurrentData.activeTimes, races + 1) << "the forced one opens again";
    // With -1 nothing is forced and the low level decides again.
    AllLocalRankingManager::Instance->SetDevRankIndex(-1);
    dev.game.Run(2);
    for (const RankingVariant& variant : RankingVariant::All())
        EXPECT_FALSE(race(variant.type).IsActive()) << variant.code;
}

} // namespace fernhill::tests
