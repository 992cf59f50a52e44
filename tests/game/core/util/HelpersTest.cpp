/*
 * Checks small helpers of the game core: rewards, board positions, hiding under conditions,
 * loading tips, the device's identity and the wiping of data. The hubs are reached through static
 * instances, so a test builds a GameHubs first and then fills in just the answers its helper asks
 * for. Tests that read or write saved values run on the StoreTest fixture, where Restart stands
 * between what was saved and what is read back.
 */
#include "engine/scene/World.h"
#include "framework/app/GameApp.h"
#include "framework/platform/DeviceInfo.h"
#include "game/core/app/GameHubs.h"
#include "game/core/app/hubs/BoardHub.h"
#include "game/core/app/hubs/PlayerFacts.h"
#include "game/core/app/hubs/ServicesHub.h"
#include "game/core/attention/AutoHide.h"
#include "game/core/device/DeviceID.h"
#include "game/core/items/GameUtils.h"
#include "game/core/items/MergeTask.h"
#include "game/core/player/DataWipe.h"
#include "game/core/screens/LoadingTextManager.h"
#include "game/core/util/GameMapUtils.h"
#include "support/StoreTest.h"

namespace fernhill::tests {

TEST(MergeReward, ReadsWhatATableLeavesOut)
{
    // An empty object is read as one Exp, so a table may leave out both kind and count.
    const auto rewards = *FromRecordJson<MergeRewards>(R"({"mergeRewards": [{}, {"type": 20, "photoId": 7}]})");
    EXPECT_TRUE(rewards.mergeRewards[0].IsEquals({MergeReward::RewardType::Exp, 1}));
    EXPECT_EQ(rewards.mergeRewards[1].GetRewardIcon(), "rm_mm_photo_icon");
    EXPECT_EQ(rewards.GetCountStr(), "x1");
}

TEST(MergeReward, IsTheSameByWhatItsKindCounts)
{
    using Type = MergeReward::RewardType;
    const MergeReward item(Type::MergeItem, 1, 1203);
    // IsSame passes over the count, 1 against 5, while IsEquals takes it in; another item id, 1204
    // for 1203, breaks both.
    EXPECT_TRUE(item.IsSame({Type::MergeItem, 5, 1203}));
    EXPECT_FALSE(item.IsEquals({Type::MergeItem, 5, 1203}));
    EXPECT_FALSE(item.IsSame({Type::MergeItem, 1, 1204}));
    EXPECT_TRUE(MergeReward(Type::Star, 1).IsSame({Type::Star, 9}));
}

TEST(Position, StepsAndPacks)
{
    // Up lowers y: two steps right and up turn (3, 3) into (5, 1).
    EXPECT_EQ(Position(3, 3).GoTo(TDirection::EDir_RightUp, 2), Position(5, 1));
    EXPECT_EQ(Position::FromInt(Position(4, 7).ToInt()), Position(4, 7));
    EXPECT_TRUE(Position(6, 8).IsAvailable());
    // Column 6 is still on the board and column 7 is not, as x counts from 0.
    EXPECT_FALSE(Position(7, 0).IsAvailable());
    EXPECT_FALSE(Position::UnAvailablePos.IsAvailable());
}

TEST(GameUtils, AsksTheBoardThatIsPlayed)
{
    struct Board final : BoardSpace {
        explicit Board(float size) : size(size) {}
        bool IsPlaying() const override { return isPlaying; }
        float GetXPos(int x) const override { return float(x) * size; }
        float GetYPos(int y) const override { return float(y) * size; }
        Vec3 GameAreaOffset() const override { return {size, 0}; }
        float size;
        bool isPlaying = true;
    };
    GameHubs hubs;
    // With no board filled in yet, the answer is a zero vector rather than a failure.
    EXPECT_EQ(GameUtils::GetAreaPos(2, 1), Vec3());
    Board main(100), little(10);
    BoardHub::Instance->space.Fill("MergeLogic", [&] { return &main; });
    BoardHub::Instance->space.Fill("LittleMergeLogic", [&] { return &little; });
    // While both boards play, MergeLogic is asked first. Its GetYPos gives 100 for row 1, which
    // comes out as -100.
    EXPECT_EQ(GameUtils::GetAreaPos(2, 1), Vec3(200, -100));
    main.isPlaying = false;
    EXPECT_EQ(GameUtils::GetAreaPos(2, 1), Vec3(20, -10));
}

TEST(AutoHide, ThingsStayAwayWhileTheirConditionHolds)
{
    using Condition = AutoHideManager::Condition;
    Frame frame;
    World world(frame);
    Node& lamp = world.MainScene().AddRoot("Lamp");
    // The lamp lists PopWindow alone, so LowDevice, begun first and ended last, must leave it
    // active throughout.
    lamp.Add<AutoHideObject>().HideConditions = {Condition::PopWindow};
    frame.Step(0.1);

    AutoHideManager::BeginCondition(Condition::LowDevice);
    EXPECT_TRUE(lamp.IsActive());
    AutoHideManager::BeginCondition(Condition::PopWindow);
    EXPECT_FALSE(lamp.IsActive());
    AutoHideManager::EndCondition(Condition::PopWindow);
    EXPECT_TRUE(lamp.IsActive());
    AutoHideManager::EndCondition(Condition::LowDevice);
}

using HelpersTest = StoreTest;

TEST_F(HelpersTest, FolkTakeTurnsOnTheLoadingScreen)
{
    Frame frame;
    GameHubs hubs;
    int known = 0; // chapters that the player has finished
    // The lambda holds known by reference, so raising it later changes the answer without filling
    // the hub again.
    PlayerFacts::Instance->IsFinishMission.Fill([&](int chapter, int) { return chapter <= known; });
    LoadingTextManager& tips = *LoadingTextManager::Instance;
    const auto who = [&tips] { return tips.GetLoadingText(); }; // the speaker's key, as there are no texts here

    EXPECT_EQ(who(), "");
    known = 6;
    // The three calls run from left to right, so they are three turns in a row; the fourth call
    // below starts the round again.
    const std::string first = who(), second = who(), third = who();
    EXPECT_EQ((std::set{first, second, third}.size()), 3u);
    EXPECT_EQ(who(), first);
}

TEST_F(HelpersTest, ADeviceWithoutANameKeepsTheOneItWasGiven)
{
    EXPECT_TRUE(DeviceID::IsErrorDeviceID("00000000-0000-0000-0000-000000000000"));
    // The name has to be stored before the DeviceID exists, as it is what the id falls back on.
    DB::SetString("CloudAccount", "Rose");
    const DeviceID id;
    EXPECT_EQ(id.Get(), "Rose");
    EXPECT_TRUE(id.IsDeviceIDChanged());
    EXPECT_EQ(DB::GetInt("CloudAccountAlert"), 2);
}

TEST_F(HelpersTest, WipingTellsWhenTheBackendFailed)
{
    Frame frame;
    Preferences::Set("Language", "de");
    DB::SetInt("Stars", 3);
    // Saved before the wipe, so that the checks after Restart show the stored values gone and not
    // merely unsaved ones.
    DB::Save();
    GameHubs hubs;
    ServicesHub::Instance->DeleteAccount.Fill([]() -> Task<bool> { co_return false; });
    EXPECT_FALSE(DataWipe::ClearUserData().Result());
    EXPECT_TRUE(DataWipe::ClearLocalData().Result());

    EXPECT_TRUE(GameApp::ForeceClearData);
    // A static flag outlives this test's objects, so it is put back by hand before the restart.
    GameApp::ForeceClearData = false;
    Restart();
    EXPECT_FALSE(DB::HasKey("Stars"));
    EXPECT_EQ(Preferences::Get("Language"), "");
}

} // namespace fernhill::tests
