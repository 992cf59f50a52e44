/*
 * Checks how a player gets an A/B test group, how long the group lasts and what it changes. The
 * fixture installs the core and sets an install version. Each test then parses a table from JSON,
 * makes it the shared instance and creates an ABTestManager afterwards. A new manager plays the
 * part of a new start of the game, while the save lives on between them. The version and the table
 * are static, so the destructor resets both for the tests that follow.
 */
#include "framework/app/GameApp.h"
#include "game/core/Install.h"
#include "game/core/tables/ABTestSettingData.h"
#include "support/SessionTest.h"

namespace fernhill::tests {

namespace {

class ABTestManagerTest : public SessionTest {
protected:
    ABTestManagerTest()
    {
        InstallCore();
        // Compared with FirstVersion in the energy test below: 10 takes part in a test that began
        // at 10, but not in one that began at 11.
        GameApp::InstallVersionNum = 10;
    }
    ~ABTestManagerTest() override
    {
        GameApp::InstallVersionNum = 0;
        ABTestSettingData::SetInstance(nullptr);
    }

    static void Table(std::string_view tests)
    {
        auto table = std::make_unique<ABTestSettingData>();
        ASSERT_TRUE(ReadJson("{\"ABTests\": [" + std::string(tests) + "]}", *table));
        ABTestSettingData::SetInstance(std::move(table));
    }
};

} // namespace

TEST_F(ABTestManagerTest, AGroupStaysUntilItIsForcedOrItsTestIsGone)
{
    const std::string shop =
        R"({"$type": "ABTestItem", "TestName": "Shop", "GroupCount": 50, "IsUsingInAndroid": true})";
    const std::string hints =
        R"({"$type": "ABTestItem", "TestName": "Hints", "TestType": 1, "IsUsingInAndroid": true})";
    Table(shop + "," + hints);
    // Whatever group comes out here is the reference; the five later managers have to find the
    // same one.
    const int group = ABTestManager().GetABTestGroup("Shop");
    for (int start = 0; start < 5; ++start) {
        const ABTestManager tests;
        EXPECT_EQ(tests.GetABTestGroup("Shop"), group);
        EXPECT_EQ(tests.GetFuncTestList(), std::vector<std::string>{"Hints"});
    }

    Step();
    AnalyticsValue report;
    const Subscription listening = analytics->OnSend.Subscribe([&](const AnalyticsEvent& event) {
        if (const AnalyticsValue* groups = event.data.Find("ab_user"))
            report = *groups;
    });
    // 77 is larger than the GroupCount of 50, so it can't be mistaken for the group from before.
    // Hints is absent from this table, so its entry has to go.
    Table(R"({"$type": "ABTestItem", "TestName": "Shop", "IsUsingInAndroid": true,
              "androidSetting": {"IsAllUseOneGroup": true, "AllUseGroup": 77}})");
    {
        ABTestManager tests;
        EXPECT_EQ(tests.GetABTestGroup("Shop"), 77);
        Step();
        EXPECT_EQ(report, AnalyticsValue(std::vector<std::string>{"Shop_77"}));
        EXPECT_FALSE(tests.SetABTestGroup("Shop", 0)) << "forced";
        EXPECT_TRUE(tests.GetFuncTestList().empty()) << "that test is over";
    }
    Table(shop);
    EXPECT_EQ(ABTestManager().GetABTestGroup("Shop"), 77) << "also when it is forced no longer";
}

TEST_F(ABTestManagerTest, TheEnergyTestGivesItsLevelToThoseWhoTakePart)
{
    EnergyABTestConfig levels;
    ASSERT_TRUE(ReadJson(R"({"energyLevels": [{"id": 3, "energyItem": {"times": 30}},
                                              {"id": 4, "energyItem": {"times": 40}}]})",
                         levels));
    EXPECT_EQ(levels.GetEnergyItem(), nullptr) << "nobody plays yet";

    const auto giftOf = [&](int firstVersion, int group) {
        Table(R"({"$type": "ABTest_EnergyLevel", "TestName": "Energy", "levelA": 3, "levelB": 4,
                  "IsUsingInAndroid": true, "androidSetting": {"IsAllUseOneGroup": true, "AllUseGroup": )" +
              std::to_string(group) + R"(, "FirstVersion": )" + std::to_string(firstVersion) + "}}");
        // Before any manager exists GetEnergyItem gives null, so one is created first, although
        // nothing refers to it by name.
        const ABTestManager tests;
        const MergeData::GiftItem* gift = levels.GetEnergyItem();
        return gift ? gift->times : 0;
    };
    EXPECT_EQ(giftOf(11, 1), 0) << "installed before the test began";
    // Group 0 leads to levelA, which is id 3 with 30 times; group 2 leads to levelB, id 4 with 40.
    EXPECT_EQ(giftOf(10, 0), 30);
    EXPECT_EQ(giftOf(10, 2), 40) << "another save brings other groups";
}

} // namespace fernhill::tests
