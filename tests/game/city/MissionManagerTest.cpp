#include "game/city/missions/MissionManager.h"

#include "game/city/missions/MissionTest.h"
#include "game/core/player/LocalUser.h"
#include "support/SessionTest.h"

namespace fernhill::tests {
namespace {

class MissionManagerTest : public SessionTest {
protected:
    MissionManagerTest() { session->Create<LocalUser>(); }

    MissionManager& Load(int progress, const std::string& finished = "")
    {
        LocalUser::Current()->SetMissionProgress(progress);
        LocalUser::Current()->SetMissionFinished(finished);
        return Reload();
    }

    MissionManager& Reload()
    {
        const auto row = [](int chapter, const char* id, const char* prev = "") {
            return GenData::Map_Mission{.m_chapter = chapter, .m_id = id, .m_prev = prev, .m_needStar = 2};
        };
        return missions.emplace(std::vector{row(40, "1,1"), row(41, "1,1"), row(1, "1,1"), row(1, "4,1"),
                                            row(1, "4,2", "4,1"), row(1, "4,3"), row(39, "1,1")},
                                std::vector<GenData::Map_ChapterReward>{});
    }

    std::vector<int> Offered() const
    {
        std::vector<int> ids;
        for (const MissionManager::Mission* mission : missions->CurrentMissions())
            ids.push_back(mission->id);
        return ids;
    }

    std::optional<MissionManager> missions;
};

TEST_F(MissionManagerTest, GoesFromTheIntroductionThroughStepsAndPrerequisitesAcrossRestarts)
{
    struct Step {
        int finish, progress;
        std::string finished;
        std::vector<int> offered;
        float share;
    };
    const Step steps[] = {
        {101, 41001, "", {101}, 0},
        {101, 1001, "", {101}, 0},
        {101, 1004, "", {401, 403}, 0.25f},
        {401, 1004, "10401", {402, 403}, 0.5f},
        {403, 1004, "10401,10403", {402}, 0.75f},
        {402, 2001, "", {}, 1},
    };
    Load(40001);
    for (const Step& step : steps) {
        ASSERT_TRUE(missions->FinishMission(0, step.finish));
        missions->SaveData();
        EXPECT_EQ(DB::GetInt("MissionProgress"), step.progress);
        EXPECT_EQ(DB::GetString("MissionFinished"), step.finished);
        EXPECT_EQ(Reload().ChapterProgress(), step.share);
        EXPECT_EQ(Offered(), step.offered);
    }
    EXPECT_EQ(missions->OwedChapters(), (std::vector{40, 41, 1}));
    EXPECT_FALSE(missions->FinishMission(1, 402));
}

TEST_F(MissionManagerTest, ReadsThePlainIdsOfOldSavesAndRefusesBlockedMissions)
{
    EXPECT_FALSE(Load(1004).FinishMission(1, 402));
    EXPECT_EQ(Load(1004, "401|403").DisplayFinishedMissions(), (std::set{10401, 10403}));
    EXPECT_EQ(Offered(), std::vector{402});
}

TEST_F(MissionManagerTest, TheLastChapterDoesNotLeadBackIntoTheIntroduction)
{
    Load(39001).FinishMission(39, 101);
    missions->SaveData();
    EXPECT_EQ(Reload().CurrentChapter(), 39);
    EXPECT_EQ(Offered(), std::vector<int>{});
    EXPECT_EQ(missions->OwedChapters(), std::vector{39});
}

TEST(MissionOrder, TheIntroductionComesFirst)
{
    const std::tuple<int, int, int> cases[] = {
        {41005, 1001, -1}, {2003, 2003, 0}, {2001, 40009, 1}, {40002, 41001, -1}, {3002, 3001, 1}};
    for (const auto& [left, right, order] : cases)
        EXPECT_EQ(MissionManager::CompareMissionProgress(left, right), order) << left << " " << right;
}

TEST(MissionReplay, EarlierChaptersThenTheIntroductionThenStepsThenSingleMissions)
{
    const MissionTest map(
        {
            {.chapter = 40, .majorProgress = 1, .building = "401", .clearJungle = "-1", .showJungle = "7"},
            {.chapter = 2, .majorProgress = 1, .buildingAttach = "12-3", .clearJungle = "7", .showJungle = "8"},
            {.chapter = 3, .majorProgress = 1, .clearJungle = "8,9", .showJungle = "9"},
            {.chapter = 3, .majorProgress = 2, .building = "31,32"},
        },
        {{.chapter = 3, .majorProgress = 2, .subProgress = 2, .building = "32"}});

    using Content = MissionTest::MapContent;
    EXPECT_EQ(map.Replay(40, 1, {}), Content{});
    EXPECT_EQ(map.Replay(41, 1, {}), (Content{.showJungle = {7}, .unlockedBuildingGroups = {401}}));
    EXPECT_EQ(map.Replay(3, 2, {30202}), (Content{.showJungle = {7},
                                                  .clearJungle = {8, 9},
                                                  .unlockedBuildingGroups = {32, 401},
                                                  .unlockedBuildingAttachs = {123}}));
}

} // namespace
} // namespace fernhill::tests
