/*
 * Checks how the flags in a backend's reply reach the game's store. LaunchWith is a launch with a
 * given reply, which has to be set before Launch, and it saves at the end, so the next one in the
 * same test starts from the flags of the last.
 */
#include "services/Install.h"
#include "services/ServicesTest.h"
#include "services/flags/FireBaseFlag.h"

namespace fernhill::tests {

namespace {

class RemoteFlagsTest : public ServicesTest {
protected:
    struct FlagBackend final : Backend {
        explicit FlagBackend(Reply reply) : reply(std::move(reply)) {}
        std::string Url() const override { return "http://backend.test"; }
        bool HasLoginHistory() const override { return true; }
        Task<Reply> GetRemoteConfig() override { co_return reply; }
        Reply reply;
    };

    // True when the adapter has become ready.
    bool LaunchWith(const Backend::Reply& reply)
    {
        game.backend = [reply] { return std::make_unique<FlagBackend>(reply); };
        Launch();
        InstallServices(*GameApp::Instance);
        const FireBaseFlag& flags = GameSDKManager::Prepare<FireBaseFlag>();
        GameSDKManager::Instance->Load(&NoSettings);
        run->Run(0.3);
        DB::Save();
        return flags.IsInitialized();
    }
};

TEST_F(RemoteFlagsTest, AreMirroredByKindAndRemovedWhenEmptyOrGone)
{
    ASSERT_TRUE(LaunchWith(R"({"results": [{"key": "emptied", "valueA": 1}, {"key": "gone", "valueA": 2}]})"));
    EXPECT_EQ(CloudFlag::GetInt("gone"), 2);

    ASSERT_TRUE(LaunchWith(R"({"results": [{"key": "emptied", "valueA": " "}, {"key": "digits", "valueA": "5"},
        {"key": "text", "valueA": "abc"}, {"key": "large", "valueA": 4294967301}, {"key": "real", "valueA": 3.5},
        {"key": "test", "abTest": true, "valueA": 10, "valueB": 11}]})"));
    // A flag is kept as a number or as a text, and the getter of the other kind gives its default.
    // The text "5" becomes a number, 3.5 a text. 4294967301 is 2^32 + 5, of which 32 bits keep 5.
    // The test flag takes valueA or valueB, 10 or 11, depending on GameApp::AB.
    const struct {
        const char* key;
        int number; // read with the default -1
        const char* text;
    } flags[] = {{"emptied", -1, ""},           {"gone", -1, ""}, {"digits", 5, ""},
                 {"text", -1, "abc"},           {"large", 5, ""}, {"real", -1, "3.5"},
                 {"test", 10 + GameApp::AB, ""}};
    for (const auto& flag : flags) {
        EXPECT_EQ(CloudFlag::GetInt(flag.key, -1), flag.number) << flag.key;
        EXPECT_EQ(CloudFlag::GetString(flag.key), flag.text) << flag.key;
    }
}

TEST_F(RemoteFlagsTest, StayAsTheyAreWithoutKeysOrWithoutAnAnswer)
{
    ASSERT_TRUE(LaunchWith(R"({"results": [{"key": "kept", "valueA": 7}]})"));
    // An empty list is a valid answer, so the adapter becomes ready, but it removes nothing. The
    // other three are no answer at all, and the adapter isn't ready. The flag must outlast all
    // four launches in a row.
    const std::pair<Backend::Reply, bool> replies[] = {
        {R"({"results": []})", true}, {std::nullopt, false}, {"<html>", false}, {"{}", false}};
    for (const auto& [reply, becomesReady] : replies) {
        EXPECT_EQ(LaunchWith(reply), becomesReady) << reply.value_or("no reply");
        EXPECT_EQ(CloudFlag::GetInt("kept"), 7) << reply.value_or("no reply");
    }
}

} // namespace
} // namespace fernhill::tests
