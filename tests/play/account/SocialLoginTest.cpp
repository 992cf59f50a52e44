/*
 * Plays the platform's side of a sign-in against SocialLoginManager and checks how each answer
 * ends. Platform keeps the callback of Authenticate, so a test decides when it is answered and
 * with which status, while player and reply hold what the manager asks for afterwards. The fixture
 * builds the manager on it and records events and failures. The last two tests take the Facebook
 * adapter through the test server and through its parser for friends.
 */
#include "cloud/social/FBLoginAdapter.h"
#include "cloud/social/SocialLoginManager.h"
#include "play/account/CloudGame.h"

namespace fernhill::tests {

namespace {

using Status = SignInService::Status;

// A platform that answers as the test says.
struct Platform final : SignInService {
    // Kept and not called: a test answers later through pending, or lets the time run out.
    void Authenticate(Callback<Status> answer) override { pending = std::move(answer); }
    std::optional<Player> LocalPlayer() const override { return player; }
    void SignOut() override { player.reset(); }
    std::string ApiUrl() const override { return "https://example.org/"; }
    // Answers inside the call, so reply has to be set before pending is called.
    void Api(std::string_view, Callback<std::optional<std::string>> answer) override { answer(reply); }

    Callback<Status> pending;
    std::optional<Player> player;
    std::optional<std::string> reply;
};

// Without a server the game has no manager of its own.
class SocialLogin : public testing::Test {
protected:
    SocialLogin()
    {
        game.RunToLogin();
        login.emplace(platform);
        login->OnEvent.Add([this](const std::string& event) { events.push_back(event); });
    }
    void Begin(SocialPlatform on)
    {
        login->Login({}, [this] { ++failures; }, on);
    }

    // Members are destroyed in reverse order, so the manager goes before the platform it asks, and
    // both before the game.
    Game game;
    Platform platform;
    std::optional<SocialLoginManager> login;
    std::vector<std::string> events;
    int failures = 0;
};

} // namespace

TEST_F(SocialLogin, EveryBadAnswerOfThePlatformEndsInFailed)
{
    using enum SocialPlatform;
    using Player = SignInService::Player;
    struct Case {
        SocialPlatform platform;
        Status status;
        std::optional<Player> player;
        std::optional<std::string> profile;
        std::string event;
    };
    // A token of one blank counts as missing, and a profile that isn't JSON ends like no profile
    // at all.
    const Case cases[] = {
        {Facebook, Status::Canceled, {}, {}, "SDKAuthorizedCancel"},
        {Facebook, Status::InternalError, {}, {}, "SDKAuthorizedError"},
        {Facebook, Status::Success, Player{"id", " "}, "{}", "UserIdOrTokenNull"},
        {Facebook, Status::Success, Player{"id", "token"}, {}, "GetSDKUserDataError"},
        {Facebook, Status::Success, Player{"id", "token"}, "<html>", "GetSDKUserDataError"},
        {Google, Status::Canceled, {}, {}, "GPLoginFailed"},
        {Google, Status::Success, Player{}, {}, "User Data Error"},
    };
    for (const Case& c : cases) {
        events.clear();
        failures = 0;
        // One manager goes through all the cases, so this also shows that a new login can begin
        // after a failed one.
        Begin(c.platform);
        platform.player = c.player;
        platform.reply = c.profile;
        platform.pending(c.status);
        login->ChangeSDKState(SocialLoginState::Success); // only a new authorisation leads out of Failed
        EXPECT_EQ(login->CurrentLoginState(), SocialLoginState::Failed) << c.event;
        EXPECT_EQ(failures, 1) << c.event;
        EXPECT_TRUE(Contains(events, "SocialLogin:" + c.event)) << c.event;
    }
}

TEST_F(SocialLogin, APlatformHasAMinuteToAnswerAndOneSignInRunsAtATime)
{
    // The throw must not count as a failure: the total below is 1, and that comes from the second
    // Google login, which is turned away while the first goes on.
    EXPECT_THROW(Begin(SocialPlatform::Apple), GameError);
    Begin(SocialPlatform::Google);
    Begin(SocialPlatform::Google);
    EXPECT_EQ(failures, 1);
    game.Run(59);
    EXPECT_TRUE(login->IsLogining());
    // Now 61 seconds have passed, and the first login gives up as the second failure.
    game.Run(2);
    EXPECT_EQ(failures, 2);

    // An answer after the time is up must not log anybody in.
    platform.player = {"id"};
    platform.pending(Status::Success);
    EXPECT_EQ(login->GetSocialLoginID(), "");
}

TEST_F(CloudGame, TheAdapterWithoutAButtonReachesTheSameAccount)
{
    const TownKey key = TownKey::Make();
    OpenInSync("A");
    TownKeyService::Instance->Offer(key);
    SocialLoginManager::Instance->Login({}, {}, SocialPlatform::Facebook);
    Settle();
    // The account is checked after another start, so the sign-in has to outlive the game that made
    // it.
    OpenInSync("A");
    EXPECT_EQ(Cloud().GetAccount(), key.SocialId());
    // The cast to a reference throws if another adapter is current, which fails the test too.
    EXPECT_TRUE(dynamic_cast<FBLoginAdapter&>(SocialLoginManager::Instance->GetCurrentAdapter()).HasSocialToken());
}

TEST(FBLoginAdapter, ReadsFriendsFromOneShapeOnly)
{
    // The 7 is no object and is skipped, while the entry with only an id counts: two friends
    // remain.
    const auto friends = FBLoginAdapter::GetFriends(
        R"({"data":[{"id":"1","name":"Rosa","picture":{"data":{"url":"u"}}},7,{"id":"2"}]})");
    ASSERT_EQ(friends.size(), 2u);
    EXPECT_EQ(friends[0].Name + friends[0].Id + friends[0].ImgUrl, "Rosa1u");
    for (const char* other : {"", "{", "[1]", R"({"data":3})"})
        EXPECT_TRUE(FBLoginAdapter::GetFriends(other).empty()) << other;
}

} // namespace fernhill::tests
