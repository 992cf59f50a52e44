/*
 * Checks how configuration tables reach their shared Instance: from an asset text, from a remote
 * flag text that may replace it, and by way of a worker or not. A test fills the maps of asset and
 * flag texts, starts a load, and lets ErrorOf step frames until the task ends and turn its outcome
 * into a string. Instances are static and outlive a test, so the fixture clears them when it is
 * destroyed.
 */
#include "framework/data/DataSetting.h"
#include "engine/base/time/Frame.h"
#include "framework/data/CloudFlag.h"
#include "support/TestAssets.h"

#include <gtest/gtest.h>

#include <thread>

namespace fernhill::tests {

struct HeartConfig : Table<HeartConfig> {
    int maxHeart = 100;
    int refillSeconds = 0;

    // Notes whether Instance was already set when the hook ran. The field starts as true, so a
    // hook that is never called fails the check as well.
    void OnRuntimeLoadComplete() override { hadInstance = bool(Instance); }
    bool hadInstance = true;
};
RECORD(HeartConfig, maxHeart, refillSeconds)

struct ShopConfig : Table<ShopConfig> {
    std::vector<int> prices;
};
RECORD(ShopConfig, prices)

struct StoryConfig : Table<StoryConfig> {
    int chapters = 0;
    DataMode GetMode() const override { return DataMode::SerializerBinary; }
};
RECORD(StoryConfig, chapters)

namespace {

class Flags final : public CloudFlagInterface {
public:
    int GetIntFlag(std::string_view, int defaultValue) override { return defaultValue; }
    // An unknown key gives an empty text, which for a table means that no remote version exists.
    std::string GetStringFlag(std::string_view key) override { return texts[std::string(key)]; }
    std::map<std::string, std::string> texts;
};

class DataSettingTest : public testing::Test {
protected:
    DataSettingTest() { CloudFlag::Load(flags); }
    ~DataSettingTest() override
    {
        HeartConfig::SetInstance(nullptr);
        ShopConfig::SetInstance(nullptr);
        StoryConfig::SetInstance(nullptr);
    }

    // Empty when it went well.
    std::string ErrorOf(const Task<>& task)
    {
        // The sleep gives a worker real time to finish, and the step gives its turn to work that
        // waits for a frame. The bound ends a hang after a minute or a little more.
        for (int i = 0; i < 60'000 && !task.IsDone(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            frame.Step(0.01);
        }
        try {
            task.Result();
        } catch (const std::exception& error) {
            return error.what();
        }
        return "";
    }

    Frame frame;
    TestAssets assets;
    Flags flags;
};

} // namespace

TEST_F(DataSettingTest, ARemoteTableCountsOnlyWhenItHoldsOne)
{
    assets.texts = {{"HeartConfig", R"({"maxHeart": 50, "refillSeconds": 120})"},
                    {"StoryConfig", R"({"chapters": 3})"}};
    // Only the first text holds an object, so it alone beats the asset's 50 hearts.
    const std::pair<const char*, int> cases[] = {
        {R"({"maxHeart": 70})", 70}, {"", 50}, {" \n", 50}, {"{", 50}, {"null", 50}, {"[1]", 50}};
    for (const auto& [remote, hearts] : cases) {
        flags.texts["HeartConfig"] = remote;
        for (const bool onWorker : {false, true}) {
            HeartConfig::SetInstance(nullptr);
            ASSERT_EQ(ErrorOf(onWorker ? DataSetting::RuntimeThreadLoad<HeartConfig>(true)
                                       : DataSetting::RuntimeLoad<HeartConfig>()),
                      "");
            EXPECT_EQ(HeartConfig::Instance->maxHeart, hearts) << remote;
            // The remote text leaves out refillSeconds, so 70 hearts go with the member's default
            // of 0 and not with the asset's 120.
            EXPECT_EQ(HeartConfig::Instance->refillSeconds, hearts == 70 ? 0 : 120) << "no mixture: " << remote;
            EXPECT_FALSE(HeartConfig::Instance->hadInstance) << "it finishes itself before others see it";
        }
    }

    flags.texts["StoryConfig"] = R"({"chapters": 9})";
    ASSERT_EQ(ErrorOf(DataSetting::RuntimeLoad<StoryConfig>()), "");
    EXPECT_EQ(StoryConfig::Instance->chapters, 3) << "not open to tuning";
}

TEST_F(DataSettingTest, WaitingForAllTablesEndsAndNamesThoseThatFailed)
{
    EXPECT_EQ(ErrorOf(DataSetting::WaitThreadLoadComplete()), "") << "nothing was started";

    const auto loadAll = [&] {
        // With false the returned task is done at once, even for a table that fails; the failure
        // comes out of the wait.
        EXPECT_TRUE(DataSetting::RuntimeThreadLoad<HeartConfig>(false).IsDone());
        EXPECT_TRUE(DataSetting::RuntimeThreadLoad<ShopConfig>(false).IsDone());
        EXPECT_TRUE(DataSetting::RuntimeThreadLoad<StoryConfig>(false).IsDone());
        return ErrorOf(DataSetting::WaitThreadLoadComplete());
    };
    // HeartConfig loads with its defaults, ShopConfig's list is cut off and StoryConfig has no
    // text, so the error must name the last two.
    assets.texts = {{"HeartConfig", "{}"}, {"ShopConfig", R"({"prices": [1, 2)"}};
    const std::string error = loadAll();
    EXPECT_EQ(error.find("HeartConfig"), error.npos) << error;
    EXPECT_NE(error.find("\nShopConfig: "), error.npos) << error;
    EXPECT_NE(error.find("\nStoryConfig: "), error.npos) << error;
    EXPECT_TRUE(HeartConfig::Instance);
    EXPECT_FALSE(ShopConfig::Instance);

    // Each round reports its own failures only: once both texts are mended, the final wait gives
    // an empty error.
    assets.texts["ShopConfig"] = R"({"prices": [1, 2]})";
    assets.texts["StoryConfig"] = "  ";
    EXPECT_NE(loadAll().find("StoryConfig"), std::string::npos) << "a text that holds nothing is no table";
    assets.texts["StoryConfig"] = "{}";
    EXPECT_EQ(loadAll(), "");
    EXPECT_EQ(ShopConfig::Instance->prices, (std::vector<int>{1, 2}));
}

} // namespace fernhill::tests
