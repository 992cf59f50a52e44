/*
 * Plays card seasons at random, kills the game after each visit and checks that nothing saved is
 * lost or paid a second time. Win and Spend change the album through the managers, SaveUserData
 * writes it down, and Album joins the saved text and the diamonds into one string that must be
 * equal before the kill and after the restart. The random numbers are seeded from the year offset,
 * so a run can be repeated.
 */
#include "game/core/player/ArchiveLoader.h"
#include "game/events/cards/rules/CardSeasonManager.h"
#include "play/extras/ExtrasGame.h"

namespace fernhill::tests {
namespace {

using RewardType = MergeReward::RewardType;

CardSeasonManager& Cards()
{
    return *CardSeasonManager::Instance;
}

// All that the album and its rewards have brought, as it is saved.
std::string Album()
{
    return Format("{0} {1}", DB::GetString("CardSeasonArchive"), LocalUser::Current()->Diamond());
}

void Win(Random& random)
{
    for (int i = random.Range(1, 5); i > 0; --i) {
        MergeReward package(RewardType::CardPackage, random.Range(1, 4));
        package.cardPackageId = random.Range(1, 6);
        package.Accept("Test");
    }
    GameRewardManager::Instance->Finished();
}

// What a window does between two frames.
void Spend(Random& random)
{
    switch (random.Range(0, 4)) {
    case 0:
        while (Cards().TryClaimGroupReward()) {
        }
        break;
    case 1:
        if (const auto* box = Cards().GetCardBox(random.Range(0, 3)); Cards().IsEnoughStar(box->price)) {
            Cards().ConsumeStar(box->price);
            box->rewards.Accept("Test");
            GameRewardManager::Instance->Finished();
        }
        break;
    default:
        for (int i = random.Range(1, 6); i > 0; --i)
            Cards().TryOpenCardPackage();
    }
}

// From now on, and again five years later, when other seasons run.
TEST(CardWeeks, KillsLoseNothingAndPayNothingTwice)
{
    const bool isLong = std::getenv("FERNHILL_LONG_TESTS");
    for (const int years : isLong ? std::vector{0, 5} : std::vector{0}) {
        Random random{uint64_t(years + 3)};
        // Five years are 7 * 52 * 5 = 1820 days, whole weeks, so the weekday stays the same.
        ExtrasGame game(12, Game::NoPictures, 7 * 52 * years);
        Cards().DetectActive();
        std::set<std::string> seasons;
        // Fourteen visits six days apart reach over 78 days, which is what lets the long run meet
        // three season names.
        for (int visit = 0; visit < (isLong ? 14 : 3); ++visit) {
            for (int frame = 0; frame < 20; ++frame) {
                random.Range(0, 2) ? Win(random) : Spend(random);
                game.GetProgram().Step(0.05);
            }
            // Album reads the archive from DB, so the manager must save first or the comparison
            // would use an old state.
            Cards().SaveUserData();
            const std::string before = Album();
            seasons.insert(Cards().GetSeasonName());
            game.Kill(TimeSpan::Days(6));
            game.RunToLogin(); // on the map, packages open by themselves
            ASSERT_EQ(Album(), before) << "visit " << visit;

            game.Enter();
            if (ArchiveLoader::Load<CardSeasonArchive>("CardSeasonArchive").endTicks <
                GameApp::ProtectLocalTime().ticks)
                Cards().Settlement();
        }
        if (isLong)
            EXPECT_EQ(seasons.size(), 3u);
        EXPECT_FALSE(GameRewardManager::Instance->HasReward());
    }
}

} // namespace
} // namespace fernhill::tests
