/*
 * Checks two managers that keep their state in DB: one adjusts a stage's number of colours to how
 * often stages had to be opened, the other holds boosters that may expire. The difficulty tests
 * write the recorded counts first and then create the manager, which asks the fixture for the
 * pet's stage. The booster test saves, creates the manager anew and moves the clock.
 */
#include "game/tile_match/rules/GameUserItemManager.h"
#include "game/tile_match/stages/StageDifficultyManager.h"
#include "support/SessionTest.h"

namespace fernhill::tests {
namespace {

class StageDifficulty : public SessionTest {
protected:
    StageDifficulty()
    {
        DynamicDifficulty::SetInstance(std::make_unique<DynamicDifficulty>(*FromRecordJson<DynamicDifficulty>(R"({
            "A_DificultyColor": 1, "C_DificultyColor": -1, "failCount": 3, "failLimit": 10,
            "DificultySections": [{"StageUpperLimit": 20, "StageLowerLimit": 40, "ADifficulty": 1.5, "CDifficulty": 3}],
            "LastDificultySection": {"StageUpperLimit": 40, "ADifficulty": 2.5, "CDifficulty": 4},
            "FailColorConfigs": [{"sourceColor": 8, "changeColor": 2}]})")));
        // The adjustment is behind this switch, so the tests turn it on.
        ReadJson(R"({"DynamicDifficulty": {"cloudKey": "Difficulty", "state": true}})", *ModuleSwitch::Instance);
    }

    void StartWith(const std::vector<int>& recorded)
    {
        DB::SetIntArray("BeforeTenStageOpenCount", recorded);
        DB::SetInt("CurStageOpenCount", 0);
        manager.emplace([this] { return petStage; });
    }

    int Open(int colors) { return manager->GetCurStageColorCount(petStage, colors); }

    int petStage = 21;
    std::optional<StageDifficultyManager> manager;
};

TEST_F(StageDifficulty, GradesByTheLastTenStagesAndTheSection)
{
    // The section holds stages 21 to 40: a mean below 1.5 opens adds a colour, one above 3 takes
    // one away, and exactly 3 changes nothing. Stage 41 falls under the last section, where 2 is
    // below 2.5. Stage 9, or only nine records, leaves the number alone, and so do the ends, 1 and
    // 18 colours.
    const struct {
        int stage, recorded, opensEach, colors, expected;
    } cases[] = {
        {21, 10, 1, 8, 9}, {21, 10, 2, 8, 8}, {40, 10, 3, 8, 8}, {40, 10, 4, 8, 7},
        {41, 10, 2, 8, 9}, {20, 10, 1, 8, 7}, // no section
        {9, 10, 1, 8, 8},  {21, 9, 1, 8, 8},  {21, 10, 4, 1, 1}, {21, 10, 1, 18, 18},
    };
    for (const auto& [stage, recorded, opensEach, colors, expected] : cases) {
        petStage = stage;
        StartWith(std::vector<int>(size_t(recorded), opensEach));
        EXPECT_EQ(Open(colors), expected) << "stage " << stage << ", " << recorded << " times " << opensEach;
    }
}

TEST_F(StageDifficulty, TheFourthOpenRemovesColoursAndAQuickLossIsNoOpen)
{
    // The mean is 1.9, between 1.5 and 3, so the section itself changes nothing and only the opens
    // of this stage can.
    StartWith({1, 2, 2, 2, 2, 2, 2, 2, 2, 2});
    Open(8);
    manager->OnStageFailed(); // the only open stays
    Open(8);
    Open(8);
    manager->OnStageFailed();
    EXPECT_EQ(Open(8), 8);
    // Eleven seconds are beyond the failLimit of 10, so this loss keeps its open. The next one is
    // the fourth, above the failCount of 3, and 8 colours lose 2.
    run->Run(11);
    manager->OnStageFailed();
    EXPECT_EQ(Open(8), 6);
    EXPECT_EQ(manager->GetCurStageColorCount(petStage + 30, 8), 9) << "another pet's stage number";

    ++petStage;
    Open(8);
    // The count went 1, 2, 3, back to 2, then 3 and 4, and the call for the other stage number
    // made it 5. The new stage pushes it in at the end and the oldest record, the 1, falls out.
    EXPECT_EQ(DB::GetIntArray("BeforeTenStageOpenCount"), (std::vector{2, 2, 2, 2, 2, 2, 2, 2, 2, 5}));
    EXPECT_EQ(DB::GetInt("CurStageOpenCount"), 1);
}

using BoosterStock = SessionTest;
constexpr GameItem Undo = GameItem::ItemInGame_UnDo;

TEST_F(BoosterStock, GivesWhatExpiresFirstAndSurvivesARestart)
{
    std::optional<GameUserItemManager> stock(std::in_place);
    stock->AddItem(Undo, 5, 0, "Test");
    stock->AddItem(Undo, 2, 10, "Test");
    stock->AddItem(Undo, 1, 5, "Test");
    stock->AddTemporaryItem(Undo, 1);
    stock->AddBackGround(3, "Test");
    EXPECT_TRUE(stock->UseItem(Undo, 1, "Test"));
    EXPECT_EQ(stock->GetItemCount(Undo), 8) << "the temporary one went first";
    // There are 8 in all, but the entry whose turn it is holds a single one, the one for five
    // minutes.
    EXPECT_FALSE(stock->UseItem(Undo, 2, "Test")) << "entries are not combined";

    stock->Save();
    const std::string saved = DB::GetString("UserItemData");
    EXPECT_EQ(GameUserItemManager::ConverToClientData(GameUserItemManager::ConvertToCloudData(saved)), saved);
    // The old manager is destroyed and the new one has only the saved data to start from.
    stock.emplace();

    const auto scanAfter = [&](double seconds, double minutesOnTheClock) {
        Timer::s_currentTime += seconds;
        Frame::Current().Time().SetVirtualUtc(Frame::Current().Time().DeviceUtc().AddSeconds(60 * minutesOnTheClock));
        stock->Update();
        return stock->GetItemCount(Undo);
    };
    // Six minutes on, the booster for five minutes is gone: 5 + 2 are left.
    EXPECT_EQ(scanAfter(61, 6), 7);
    EXPECT_EQ(scanAfter(30, 6), 7);
    // The clock is back at the device's time, yet the pair for ten minutes goes as well. The 5
    // without a time limit stay.
    EXPECT_EQ(scanAfter(31, 0), 5);
}

} // namespace
} // namespace fernhill::tests
