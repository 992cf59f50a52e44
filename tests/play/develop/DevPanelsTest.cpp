/*
 * Presses the rows of the two develop panels, UIDevelop and UITest, and checks what they change in
 * the running game. Cases lists a control, the texts to type and a condition; the first test walks
 * the list in order in one game, so a row finds the state that earlier rows left. DevelopGame does
 * the pressing, RunUntil waits for the condition, and ReturnToPanelOrMap clears what the row
 * opened before the next one. The other tests cover jumps between missions, a change of day,
 * refused input, test groups and when the panel may open.
 */
#include "play/develop/DevelopGame.h"

#include "engine/device/Device.h"
#include "framework/platform/FPSLogger.h"
#include "game/board/orders/MergeTaskManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/board/rewards/HeartManager.h"
#include "game/car/rules/MapMaterialManager.h"
#include "game/city/buildings/BuildingManager.h"
#include "game/city/map/MapGlobal.h"
#include "game/city/map/MultiMapManager.h"
#include "game/city/windows/UIMission.h"
#include "game/core/debug/DebugSwitch.h"
#include "game/core/screens/UILoadingGame.h"
#include "game/core/tables/ABTestSettingData.h"
#include "game/events/bingo/BingoManager.h"
#include "game/events/calendar/RewardCalenderManager.h"
#include "game/events/challenge/WeekChallengeManager.h"
#include "game/events/jigsaw/rules/JigsawPuzzleManager.h"
#include "game/shop/adverts/ExemptAdsManager.h"
#include "game/shop/pass/BattlePassManager.h"
#include "game/shop/piggy/PiggyBankManager.h"
#include "services/ads/AdsAdapter.h"
#include "support/Customer.h"

namespace fernhill::tests {

namespace {

struct Case {
    std::string control;
    DevelopGame::Texts texts;
    std::function<bool()> holds; // false before the press and true after it; none where only the log could tell
};

LocalUser& User()
{
    return *LocalUser::Current();
}

std::function<bool()> Saved(std::string key, int value)
{
    // The default of -1 keeps a missing key apart from a saved 0, which Performance0Btn expects.
    return [key, value] { return DB::GetInt(key, -1) == value; };
}

std::function<bool()> Shows(std::string window)
{
    return [window] { return MissionPlayer::OpenWindow() == window; };
}

bool ShowsAdvert()
{
    return IsWindowUp("UIMockADS");
}

bool ShowsQuestion()
{
    return IsWindowUp("UIMessageBox");
}

// Holds once fewer are shown than at an earlier call.
std::function<bool()> ShownObjectsFall()
{
    // Each returned function keeps its own maximum, starting from 0. The first call can't hold, as
    // no count is below 0, but it stores the count. If it saw 12 and a later call sees 9, exchange
    // hands back 12 and 9 < 12 holds. It must therefore be called once before the press.
    return [most = ptrdiff_t()]() mutable {
        const auto shown =
            std::ranges::count_if(MapGlobal::mapRoot->FindPath("StaticObjects")->Children(), &Node::IsActive);
        return shown < std::exchange(most, std::max(most, shown));
    };
}

ptrdiff_t BuiltGroups()
{
    const BuildingManager& town = *BuildingManager::Instance;
    return std::count_if(town.BuildingGroups.begin(), town.BuildingGroups.end(),
                         [&town](const auto& group) { return town.IsBuildingGroupUnlock(group.first); });
}

int MapIndex()
{
    return MultiMapManager::Instance->GetCurrentMapIndex();
}

bool IsOnShow(int order)
{
    return std::ranges::count(MergeTaskManager::Instance->GetCurrentTasks(), order, &MergeTask::TaskItem::id) > 0;
}

// Finds the lowest id that has an order and isn't among the current tasks. Ids without an order
// are skipped, and the search ends only if such an order exists.
int OrderNotOnShow()
{
    int order = 1;
    while (!MergeTaskManager::Instance->GetTaskItem(order) || IsOnShow(order))
        ++order;
    return order;
}

// In the order in which they are pressed.
std::vector<Case> Cases(const int& exits)
{
    // Holds a reference to the caller's counter, so the counter must outlive the list.
    const auto hasExited = [&exits](int times) { return [&exits, times] { return exits == times; }; };
    // Both values are read when the list is built, before the first press. The condition for 300
    // hearts therefore needs the energy to be unchanged until that row, and the order must stay
    // off show until ButtonAddTask.
    const int energy = HeartManager::Instance->HeartCount();
    const int order = OrderNotOnShow();
    // Rows lean on the ones before them: diamonds go to 0, then 70, then 70 - 50 = 20, and the two
    // ButtonShowFPS rows switch the display on and off again. Mission progress is chapter * 1000 +
    // step, so {"41", "3"} gives 41003. MapMillLaneBtn leaves index 3, so the Map1Btn after it has
    // a change to show. ButtonCloseDevelopMode ends the mode that the panels need, so it must stay
    // last.
    return {
        {"ButtonClearMoney", {}, [] { return User().Diamond() == 0; }},
        {"ButtonAddMoney", {"70"}, [] { return User().Diamond() == 70; }},
        {"ButtonAddMoney", {"-50"}, [] { return User().Diamond() == 20; }},
        {"ButtonAddStar", {"9"}, [] { return User().Star() >= 9; }},
        {"ButtonClearStar", {}, [] { return User().Star() == 0; }},
        {"ButtonAddCoin", {"5000"}, [] { return User().TileCoin() >= 5000; }},
        {"ButtonFullHeart", {"300"}, [energy] { return HeartManager::Instance->HeartCount() == energy + 300; }},
        {"ButtonAddPocketMoney", {}, [] { return PocketMoney::Balance() == PocketMoney::Limit; }},
        {"ButtonAddExp", {"1"}, [] { return User().MergeExp() == 1; }},
        {"ButtonAddMaterial", {}, [] { return MaterialItemManager::Instance->GetMaterialCount() >= 100; }},
        {"ButtonAddPuzzleBlock", {}, [] { return JigsawPuzzleManager::Instance->GetBlockCount() == 120; }},
        {"ButtonAddPuzzleHelp", {}, [] { return JigsawPuzzleManager::Instance->GetHelpCount() == 103; }},
        {"ButtonFinishPuzzle", {}, [] { return JigsawPuzzleManager::Instance->GetProgressStr(1) == "95%"; }},
        {"ButtonAddReward", {"101"}, [] { return MergeLogic::Instance->HasRewardItem(101); }},
        {"ButtonClearItem", {}, [] { return MergeLogic::Instance->GetRewardItemCount() == 0; }},
        {"ButtonAddTask", {ToText(order)}, [order] { return IsOnShow(order); }},
        {"ButtonPassMainTask", {}, [] { return User().FinishMainChapter(); }},
        {"ButtonOpenTestBubble", {}, [] { return DebugSwitch::Instance->OpenBubbleTest; }},

        {"ButtonAddBPExp", {"5"}, {}},
        {"ButtonAddPiggy", {"7"}, [] { return PiggyBankManager::Instance->CurDiamond() > 0; }},
        {"ButtonResetPiggy", {}, [] { return PiggyBankManager::Instance->CurDiamond() == 0; }},
        {"ButtonTestWeekChallenge", {}, {}},
        {"ButtonResetWeekChallenge", {}, {}},
        {"AddMonthSignBtn",
         {"3", "12"},
         [] { return RewardCalenderManager::Instance->CurrentData.m_totalSignDays == 12; }},
        {"m_buttonTaskDailyReward", {}, {}},
        {"ToggleAlwaysBingo", {}, [] { return BingoManager::Instance->IsAlwaysBingo(); }},
        {"ButtonResetBingo", {}, {}},
        {"m_togglePackageFree", {}, [] { return DebugSwitch::Instance->CardPackageFree; }},
        {"m_inputPackageFinishGroup", {"2"}, {}}, // until the next tap ends the editing
        {"m_buttonTestCardPackage", {"3-2"}, [] { return DebugSwitch::Instance->CardPackageFinishGroup == 2; }},
        {"m_buttonResetCardPackage", {}, {}},
        {"ToggleCollectItem", {}, [] { return DebugSwitch::Instance->littleGameForceTarget; }},

        {"ButtonAdsInsert", {}, &ShowsAdvert},
        {"ButtonAdsVideo", {}, &ShowsAdvert},
        {"ButtonAdsLog", {}, {}},
        {"ToggleAds", {}, [] { return GameApp::Ads->RemovedPopAds(); }},
        {"ToggleInsertAds", {}, [] { return ExemptAdsManager::Instance->DevForceOpen; }},
        {"ButtonChangePurchase",
         {"4.5"},
         [] { return GamePurchase::TotalPurchase() == 4.5f && GamePurchase::PurchaseCount() == 1; }},

        {"ButtonShowFPS", {}, [] { return FPSLogger::ShowFPS; }},
        {"ButtonShowFPS", {}, [] { return !FPSLogger::ShowFPS; }},
        {"ButtonVibrationSuccess", {}, [] { return !Device::Scheduled().empty(); }},
        {"ToggleHighANR", {}, Saved("TestHighANR", 1)},
        {"ButtonCopyIDFA", {}, {}}, // no clipboard without a display
        {"ButtonLogHash", {}, {}},
        {"ButtonResetTimeMerge", {}, {}},
        {"ButtonLogTestKey", {}, {}},
        {"ButtonOpenDiscount", {}, {}},
        {"ButtonFinishAllBuilding", {}, {}},
        {"ButtonCDN", {}, {}},

        {"ButtonMapTest", {}, Shows("UITest")},
        {"ButtonAddAccelerateTicket",
         {"500"},
         [] { return MapMaterialManager::Instance->GetAccelerateCount() >= 500; }},
        {"ButtonResetMapMaterial", {}, [] { return MapMaterialManager::Instance->GetAccelerateCount() < 500; }},
        {"DebugLogBtn", {}, Saved("GameDebugLog", 1)},
        {"ChallengeForceOpenBtn", {}, Saved("DB_ChallengeForceOpenBtn", 1)},
        {"Performance3Btn", {}, Saved("Performance", 3)},
        {"Performance2Btn", {}, Saved("Performance", 2)},
        {"Performance1Btn", {}, Saved("Performance", 1)},
        {"Performance0Btn", {}, Saved("Performance", 0)},

        {"Map1Btn", {}, [] { return MapIndex() == 0; }},
        {"MissionBtn", {"41", "3"}, [] { return User().MissionProgress() == 41003 && MapIndex() == 3; }},
        {"ToggleNoUseMaterial", {}, [] { return MissionManager::Instance->m_bDebugFinishMissionNotUserMaterial; }},
        {"MissionBtn", {"2", "1"}, [] { return User().MissionProgress() == 2001 && MapIndex() == 0; }},
        {"MissionTestAutoBtn", {"1", "2"}, [] { return User().ParrotName() == "TestParrot"; }},
        {"Map2Btn", {}, [] { return MapIndex() == 1; }},
        {"MapHighlarkBtn", {}, [] { return MapIndex() == 2; }},
        {"MapMillLaneBtn", {}, [] { return MapIndex() == 3; }},
        {"Map1Btn", {}, [] { return MapIndex() == 0; }},
        {"Map3Btn", {}, ShownObjectsFall()},
        {"TestJumpBuildingBtn", {ToText(BuildingManager::RestaurantGroup)}, {}},
        {"TestStoryBtn", {"2-1-1"}, [] { return StoryManager::Instance->CurrentStory() == "2-1-1"; }},

        {"ButtonClearLocal", {}, &ShowsQuestion},
        {"ButtonClearData", {}, &ShowsQuestion},
        {"ButtonABTest_User", {}, {}},
        {"ButtonABTest_Event", {}, {}},
        {"ButtonSwitchABUser", {}, hasExited(1)},
        {"ButtonCloseDevelopMode", {}, [] { return !GameApp::DevelopMode(); }},
    };
}

// The handler writes to exits by reference, so the callers declare the counter before the game,
// which is then destroyed first.
void CountExits(int& exits)
{
    World::Current().Find("AppLoader")->Get<AppLoader>()->OnCloseAsked.Add([&exits] { ++exits; });
}

void WaitForCurtain(Game& game)
{
    game.RunUntil([] { return World::Current().FindComponents<UILoadingGame>().empty(); });
}

// Adverts are skipped, questions answered with no, and stories played.
void ReturnToPanelOrMap(DevelopGame& dev)
{
    // Adverts and questions are dealt with first; the loop then plays on until the map is loaded
    // and either a panel is in front or the player is idle.
    if (ShowsAdvert())
        SkipAdvert(dev.game);
    if (ShowsQuestion()) {
        dev.game.Click("UIMessageBox/ButtonLeft");
        dev.game.Run(0.7);
    }
    const auto isPanel = [] { return Shows("UIDevelop")() || Shows("UITest")(); };
    for (int moments = 0; MultiMapManager::Instance->IsLoadingMap() || !(isPanel() || MissionPlayer::IsIdle());
         ++moments) {
        // Gives up after 500 moments on a story or window that doesn't end, and names the window.
        // ASSERT returns from this helper only, so the caller wraps the call in
        // ASSERT_NO_FATAL_FAILURE.
        ASSERT_LT(moments, 500) << MissionPlayer::OpenWindow();
        dev.player.PlayMoment();
    }
}

} // namespace

TEST(DevPanels, EveryRowDoesItsWork)
{
    int exits = 0;
    DevelopGame dev;
    CountExits(exits);
    std::set<std::string> pressed{// these have tests of their own
                                  "DropdownBundleServer", "ButtonLoadUserData", "ButtonAddRank", "ButtonRobotWin",
                                  "ButtonEndRound",       "ButtonEndRank",      "DropdownRank",  "ButtonNextDay"};
    for (const Case& one : Cases(exits)) {
        SCOPED_TRACE(one.control);
        const auto [section, row] = DevelopGame::Find(one.control);
        // With the map panel open, a row of the other panel needs that one closed first; Tab does
        // this.
        if (Shows("UITest")() && DevelopGame::PanelOf(section) != "UITest")
            dev.PressTab();
        while (one.control == "ButtonAdsInsert" && GameApp::Ads->GetResult("InsertTest") == ShowResult::CDErr)
            dev.game.Run(1); // interstitials wait after the start
        // A condition that holds already would prove nothing after the press. This call also gives
        // ShownObjectsFall its starting count.
        EXPECT_FALSE(one.holds && one.holds());
        dev.Press(one.control, one.texts);
        if (row->closes)
            EXPECT_FALSE(Shows(DevelopGame::PanelOf(section))());
        if (one.holds)
            ASSERT_NO_THROW(dev.game.RunUntil(one.holds)) << MissionPlayer::OpenWindow();
        if (one.control == "MissionBtn")
            WaitForCurtain(dev.game);
        ASSERT_NO_FATAL_FAILURE(ReturnToPanelOrMap(dev));
        pressed.insert(one.control);
    }
    // Checks the other direction: a row added to the hub without a line in Cases or a name in the
    // set above fails here.
    for (const auto& [section, rows] : DevelopHub::Instance->rows) {
        for (const DevRow& row : rows)
            EXPECT_TRUE(pressed.contains(row.control)) << row.control << " has no line in Cases";
    }
}

TEST(DevPanels, AJumpOnTheSameMapRebuildsTheTownInBothDirectionsAndIsSaved)
{
    DevelopGame dev;
    // Jumps to step 1 of a chapter and returns how much is built once the loading screen is gone
    // and nothing is playing, since a count taken earlier could catch the town half rebuilt.
    const auto jump = [&dev](int chapter) {
        dev.Press("MissionBtn", {ToText(chapter), "1"});
        WaitForCurtain(dev.game);
        dev.player.WaitUntilIdle();
        EXPECT_TRUE(MapGlobal::MapEnable);
        return BuiltGroups();
    };
    // Chapters 2, 4, 2: the count must rise and then come back to the same number, so a jump back
    // has to take buildings away and not just add them.
    const auto early = jump(2);
    EXPECT_GT(jump(4), early);
    EXPECT_EQ(jump(2), early);

    // The restart loads from the save, so progress 2001 (chapter 2, step 1) and the same count
    // show that the jump was stored.
    dev.game.Restart();
    dev.game.RunToMap();
    EXPECT_EQ(User().MissionProgress(), 2001);
    EXPECT_EQ(BuiltGroups(), early);
}

TEST(DevPanels, AJumpLeavesNoWindowOfTheOldMission)
{
    DevelopGame dev;
    // Opens the mission's window first, as the jump has to remove it by itself; an idle player at
    // the end shows that nothing else is left open.
    UIMission::PopFirst();
    dev.game.Run(1);
    dev.Press("MissionBtn", {"3", "1"});
    dev.game.Run(5);
    EXPECT_EQ(User().MissionProgress(), 3001);
    EXPECT_FALSE(IsWindowUp("UIMissionDetail"));
    EXPECT_TRUE(MissionPlayer::IsIdle()) << MissionPlayer::OpenWindow();
}

// A new player's game, as above, has neither pass nor challenge.
TEST(DevPanels, FeatureRowsReachFeaturesThatAreOpen)
{
    DevelopGame dev;
    // Written straight into the save, so the restart is needed for the game to start up with level
    // 20.
    DB::SetInt("MergeLevel", 20);
    dev.game.Restart();
    dev.game.RunToMap();
    for (int second = 0; second < 10; ++second) {
        dev.game.Run(1);
        dev.player.WaitUntilIdle();
    }

    dev.Press("ButtonAddBPExp", {"1"});
    EXPECT_EQ(BattlePassManager::Instance->CurrentData->exp, 1);

    // Sums the day's four counters, so the test needs to know only that the first row raises some
    // of them and that the reset clears them.
    const auto challenge = [] {
        const WeekChallengeManager::DayData& day = WeekChallengeManager::Instance->dayData;
        return day.diamondCount + day.mergeCount + day.starCount + day.taskCount;
    };
    dev.Press("ButtonTestWeekChallenge");
    EXPECT_GT(challenge(), 0);
    dev.Press("ButtonResetWeekChallenge");
    EXPECT_EQ(challenge(), 0);

    dev.Press("AddMonthSignBtn", {"3", "12"});
    EXPECT_TRUE(IsWindowUp("UIRewardCalender"));
}

TEST(DevPanels, TheNextDayBeginsAtOnceAndTimeGoesOn)
{
    DevelopGame dev;
    for (int day = 0; day < 2; ++day) {
        User().SetEnergyBubbleGenTimes(3); // counted each day
        const DateTime before = GameApp::ProtectLocalTime();
        dev.Press("ButtonNextDay");
        // The counter was set to 3, so reading 0 marks the moment when the new day has been
        // handled.
        dev.game.RunUntil([] { return User().EnergyBubbleGenTimes() == 0; });
        EXPECT_EQ(GameApp::ProtectLocalTime().DayNumber(), before.DayNumber() + 1);
        // The jump must neither stop the clock nor change its speed: 5 seconds of play have to
        // move it by 5, within 0.1. The second round shows that the row works again on the day it
        // made.
        const DateTime now = GameApp::ProtectLocalTime();
        dev.game.Run(5);
        EXPECT_NEAR((GameApp::ProtectLocalTime() - now).TotalSeconds(), 5, 0.1);
        dev.game.CloseOthers();
    }
}

TEST(DevPanels, UnknownIdsAndTextsGiveATipAndChangeNothing)
{
    const struct {
        std::string control;
        DevelopGame::Texts texts;
        std::string tip;
    } refused[] = {
        {"MissionBtn", {"30", "1"}, "There is no step 1 in chapter 30."},
        {"MissionBtn", {"2", "999"}, "There is no step 999 in chapter 2."},
        {"MissionBtn", {"two", "1"}, "Type a whole number into each field."},
        {"MissionTestAutoBtn", {"-1", "1"}, "There is no step 1 in chapter -1."},
        {"ButtonAddReward", {"199"}, "There is no item 199."},
        {"ButtonAddTask", {"-4"}, "There is no order -4."},
        {"TestJumpBuildingBtn", {"99999"}, "There is no building 99999."},
        {"TestStoryBtn", {"nothing"}, "There is no such story."},
    };
    DevelopGame dev;
    // Gathers what these rows could change if they were accepted, so one comparison after each
    // press covers progress, parrot name, reward items, orders and map.
    const auto state = [] {
        return std::tuple(User().MissionProgress(), User().ParrotName(), MergeLogic::Instance->GetRewardItemCount(),
                          MergeTaskManager::Instance->GetCurrentTasks().size(), MapIndex());
    };
    const auto before = state();
    for (const auto& [control, texts, tip] : refused) {
        dev.Press(control, texts);
        EXPECT_EQ(DevelopGame::Tip(), tip);
        EXPECT_EQ(state(), before) << tip;
    }
}

TEST(DevPanels, AnAcceptedTestGroupEndsTheGameAndARefusedOneDoesNot)
{
    int exits = 0;
    DevelopGame dev;
    CountExits(exits);
    // A reference to the element inside the vector, so nothing may be added to ABTests while test
    // is in use.
    const auto& test = ABTestSettingData::Instance->ABTests.emplace_back(std::make_unique<ABTestManager::ABTestItem>());
    test->TestName = "Colours";
    test->IsUsingInAndroid = true;
    // The group is 0 or 1 here, so 1 - group names the other one, while 7 names no group and is
    // refused.
    const int group = ABTestManager::Instance->TryCreateABTestGroup(*test);

    dev.PressTab();
    EXPECT_EQ(DevelopGame::Part("InputABTest_User")->Get<TextField>()->Text(), ToText(group));
    dev.Press("ButtonABTest_User", {"7"});
    EXPECT_EQ(DevelopGame::Tip(), "Error Set Group!");
    EXPECT_EQ(exits, 0);
    dev.Press("ButtonABTest_User", {ToText(1 - group)});
    EXPECT_EQ(ABTestManager::Instance->GetABTestGroup("Colours"), 1 - group);
    EXPECT_EQ(exits, 1);
}

TEST(DevPanels, OpenInDevelopModeOnlyAndOfferOtherSavesInDevelopmentBuildsOnly)
{
    int exits = 0;
    DevelopGame dev(Game::WithPictures);
    CountExits(exits);
    GameApp::SetDevelopMode(false);
    dev.PressTab();
    EXPECT_FALSE(Windows().CurrentPop());

    GameApp::SetDevelopMode(true);
    dev.player.Tap("UIHud/m_buttonSetting");
    dev.player.Tap("UISetting/VersionText");
    FPSLogger::ShowFPS = true;
    dev.game.Run(0.5);
    dev.game.Picture("develop");
    FPSLogger::ShowFPS = false;
    // DevelopPackage is still false, so the row that loads other saves stays hidden although
    // develop mode is on.
    EXPECT_FALSE(DevelopGame::Part("ButtonLoadUserData")->IsActiveInTree());
    dev.Tap("ButtonMapTest");
    dev.game.Picture("develop_map");
    dev.PressTab();
    EXPECT_FALSE(Windows().CurrentPop());

    // The flag swaps the offer: the row that loads other saves can be used, and the one that
    // closes develop mode goes.
    World::Current().Find("AppLoader")->Get<AppLoader>()->DevelopPackage = true;
    dev.Press("ButtonLoadUserData", {"somebody", ""});
    EXPECT_FALSE(DevelopGame::Part("ButtonCloseDevelopMode")->IsActiveInTree());
    EXPECT_EQ(DevelopGame::Tip(), "This game has no backend.");
    World::Current().Find("AppLoader")->Get<AppLoader>()->DevelopPackage = false;

    dev.Tap("DropdownBundleServer");
    dev.game.Picture("develop_data");
    const Ref<Node> options = DevelopGame::Part("DropdownBundleServer")->FindDeep("Content");
    // Gives the second option a name that Click can find; its index, 1, is what BundleServerType
    // must then hold, and the choice asks once to leave the game.
    options->Child(1)->SetName("TestServer");
    dev.game.Click("UIDevelop/TestServer");
    EXPECT_EQ(DB::GetInt("BundleServerType"), 1);
    EXPECT_EQ(exits, 1);
}

} // namespace fernhill::tests
