/*
 * Lets a simulated player go through the first lessons, a restored house and a level-up, then
 * kills the game and checks that nothing is lost. Reach drives the Pupil from one milestone to the
 * next and takes a picture at each, so the milestones must come in the order of play. Belongings
 * turns the progress into named texts, which are compared before and after the kill. A separate
 * test checks the dates of the season pass.
 */
#include "game/board/orders/MergeTaskManager.h"
#include "game/board/rewards/HeartManager.h"
#include "game/city/buildings/BuildingManager.h"
#include "game/core/schedule/ActivityManager.h"
#include "support/Pupil.h"

namespace fernhill::tests {
namespace {

// All that a player would miss after a restart, by name.
std::map<std::string, std::string> Belongings()
{
    const LocalUser& user = *LocalUser::Current();
    const BuildingManager& buildings = *BuildingManager::Instance;
    std::map<std::string, std::string> all{
        {"name", user.NickName()},
        {"level", Format("{0} + {1}", user.MergeLevel(), user.MergeExp())},
        {"stars", ToText(user.Star())},
        {"diamonds", ToText(user.Diamond())},
        {"energy", ToText(HeartManager::Instance->HeartCount())},
        {"mission", MissionManager::MissionKey(MissionPlayer::Next().chapter, MissionPlayer::Next().id)},
        {"lessons", testing::PrintToString(DB::GetIntArray("FtueFinishedList"))},
        {"gifts", ToRecordJson(MergeLogic::Instance->userMergeData.rewardItems)},
    };
    // Empty cells get no entry, so an item that vanishes or appears also changes the number of
    // entries.
    for (const Position cell : BoardCells) {
        if (const auto* const item = MergeLogic::Instance->GetMergeItem(cell))
            all[Format("cell {0},{1}", cell.x, cell.y)] = ToRecordJson(*item);
    }
    for (const TaskItemPtr& order : MergeTaskManager::Instance->GetCurrentTasks())
        all[Format("order {0}", order->id)] = ToRecordJson(order->collects);
    for (const auto& [group, data] : buildings.BuildingGroups) {
        if (buildings.IsBuildingGroupUnlock(group))
            all[Format("building {0}", group)] = ToText(buildings.SelectionOf(group));
    }
    return all;
}

struct WholeGame : testing::Test {
    void Picture(const std::string& name) { game.Picture("Whole_" + name); }

    // The pupil plays until this holds; then the picture is taken.
    void Reach(const std::string& name, const std::function<bool()>& holds)
    {
        // The second argument limits how long the pupil may try.
        pupil.PlayUntil(holds, 180);
        std::cout << name << " after " << Pupil::Now() << " s\n";
        game.Run(1.5);
        Picture(name);
    }

    static std::function<bool()> Shows(std::string window)
    {
        // The name is captured by value, because the returned function outlives the parameter.
        return [window] { return Windows().CurrentPop() && Windows().CurrentPop()->Name() == window; };
    }

    // Must stay above the pupil, which is built from it: members are initialised in the order of
    // their declaration.
    Game game{Game::WithLessons, Game::WithPictures};
    Pupil pupil{game};
};

TEST_F(WholeGame, ANewPlayerRestoresAHouseLevelsUpAndLosesNothingToAKill)
{
    constexpr int Dough = 101, Cottage = 402;
    // A fixed seed, so that chance falls the same way in each run.
    Random::Shared().Seed(1);
    game.RunToLogin();
    Picture("01_Login");
    game.RunToMap();
    const LocalUser& user = *LocalUser::Current();
    const MergeLogic& board = *MergeLogic::Instance;
    // Noted before the pupil plays, as the marks that the milestones below are measured against.
    const int energy = HeartManager::Instance->HeartCount(), stars = user.Star();
    const int price = MissionPlayer::Next().star;
    Reach("02_Town", [] { return Pupil::Lesson() != 0; });
    Reach("03_Board", [&] { return board.IsPlaying(); });
    Reach("04_Merged", [&] { return board.GetAreaItemCount(Dough) > 0; });
    Reach("05_Produced", [&] { return HeartManager::Instance->HeartCount() < energy; });
    Reach("06_Served", [&] { return user.Star() > stars; });

    Reach("07_Mission", Shows("UIMissionDetail"));
    // Read while the mission's window is open and nothing is paid yet. Once the story begins,
    // exactly the price must be gone.
    const int earned = user.Star();
    Reach("08_Story", [] { return MapUIDialog::Instance != nullptr; });
    EXPECT_EQ(user.Star(), earned - price);

    Reach("09_Variants", Shows("UIChangeBuilding"));
    Reach("10_Restored", [] { return MissionPlayer::IsIdle(); });
    EXPECT_EQ(Belongings()[Format("building {0}", Cottage)], ToText(MissionPlayer::ChosenVariant));

    Reach("11_LevelUp", Shows("UILevelUp"));
    EXPECT_EQ(user.MergeLevel(), 2);
    const int left = user.Star();
    Reach("12_ServedAgain", [&] { return user.Star() > left; }); // a hand-in is saved at once

    const auto before = Belongings();
    // No time passes during the kill, so energy can't refill and blur the comparison.
    game.Kill(TimeSpan());
    game.RunToMap();
    auto after = Belongings();
    // The equal size rules out additional entries. The loop finds lost ones, since after[name]
    // gives an empty text for a missing name.
    EXPECT_EQ(after.size(), before.size());
    for (const auto& [name, value] : before)
        EXPECT_EQ(after[name], value) << name;
    game.Run(1.5);
    Picture("13_AfterTheKill");

    const int mission = MissionPlayer::Next().id;
    // Waits for the next mission and for the end of the current one's scenes, which shows that
    // play goes on after the kill.
    Reach("14_PlayingOn", [&] { return MissionPlayer::Next().id != mission && MissionPlayer::IsIdle(); });
}

TEST(Schedule, TheSeasonPassRunsThirtyDaysAtATime)
{
    Game game(DateTime::Of(2026, 6, 1, 10));
    game.RunToMap();
    const auto* const season = ActivityManager::Instance->GetConfig(ActivityIdentifier::BattlePass);
    ASSERT_TRUE(season && season->IsActive());
    EXPECT_EQ(season->GetStartDate(), DateTime::Of(2026, 5, 31, 0));
    // Thirty days from 31 May end at midnight on 30 June. From 10 o'clock on 1 June that leaves 28
    // days and 14 hours, of which Days gives the whole days.
    EXPECT_EQ(season->GetTimeSpan().Days(), 28);
}

} // namespace
} // namespace fernhill::tests
