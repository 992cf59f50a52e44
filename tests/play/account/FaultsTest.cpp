/*
 * Breaks one request of a cloud flow at a time and checks that what was played still reaches the
 * cloud. RequestsOf lists the requests of a flow, and the test pairs them with faults. Try
 * prepares a computer, injects the fault, begins the flow, waits until the fault is met, then
 * heals the server and compares the save here with the one in the cloud. Flows that give an answer
 * leave it in m_request, where Try checks it.
 */
#include "game/core/app/GameSession.h"
#include "play/account/CloudGame.h"

namespace fernhill::tests {

namespace {

enum class Flow { FirstStart, LaterStart, SignIn, Upload, Purchase, Code };

// The n-th request whose first line contains the text.
struct Request {
    const char* containing;
    int n = 1;
};

constexpr char PostUsers[] = "POST /api/apps/fernhill/users";

std::vector<Request> RequestsOf(Flow flow)
{
    switch (flow) {
    case Flow::FirstStart:
    case Flow::SignIn:
        // The last entry has n = 2, so it hits the second request with this text; the others hit
        // the first.
        return {{PostUsers},
                {"oauth2"},
                {"GET /api/apps/fernhill/users/"},
                {"UserBigSave/query"},
                {"UserBigSave/objects"},
                {PostUsers, 2}};
    case Flow::LaterStart:
        return {{"users/me"}, {"UserBigSave/query"}, {"gp/version"}, {"/api/time"}, {"remoteconfig"}};
    case Flow::Upload: return {{"UserBigSave/objects"}, {PostUsers}};
    case Flow::Purchase: return {{"UserOrder/query"}, {"UserOrder/objects"}};
    case Flow::Code: return {{"rewardcode"}};
    }
    // A flow without a case above gets an empty list, and its test passes without trying anything.
    return {};
}

class CloudFaults : public CloudGame, public testing::WithParamInterface<Flow> {
protected:
    // Each case has a computer, and so an account, of its own.
    void Try(Fault fault, Request request)
    {
        const std::string computer = ToText(++m_cases);
        // A first start must find no account, so it skips the preparation and Played begins at 0
        // instead of 1.
        if (GetParam() != Flow::FirstStart) {
            OpenInSync(computer);
            Play("Played", 1);
            DB::Save();
        }
        // The count goes on from case to case. Only a higher one shows that this fault was met and
        // not an earlier one.
        const int met = server.FaultsMet();
        server.Inject(fault, request.n, request.containing);
        Begin(computer);
        game.RunUntil([] { return GameSession::Instance && GameApp::Instance->CanControl(); });
        WaitFor([&] { return server.FaultsMet() > met; });
        // Late is the one fault whose request still succeeds: the answer comes once the server is
        // healed.
        if (fault == Fault::Late)
            server.Heal();
        Settle();
        WaitFor([&] { return !m_request || m_request.IsDone(); });
        if (m_request)
            EXPECT_EQ(m_request.Result(), fault == Fault::Late);

        // A first start goes from 0 to 1, the other flows from 1 to 2. The reopened game must show
        // the same number.
        Play("Played", DB::GetInt("Played") + 1);
        Upload();
        server.Heal();
        OpenInSync(computer);
        EXPECT_EQ(DB::GetInt("Played"), GetParam() == Flow::FirstStart ? 1 : 2);
        Play("Played", 3);
        EXPECT_TRUE(Await(Cloud().UploadSaves()));
        EXPECT_EQ(CloudSaves().size(), 1u);
        EXPECT_EQ(InCloud("Played"), 3);
        // The fault may or may not have stopped the sign-in. Either is accepted, as long as
        // account and login state agree.
        if (GetParam() == Flow::SignIn) {
            const bool isInKeysAccount = Cloud().GetAccount() == m_key.SocialId();
            EXPECT_EQ(isInKeysAccount, SocialLoginManager::Instance->HasLogined());
        }
    }

private:
    void Begin(const std::string& computer)
    {
        switch (GetParam()) {
        case Flow::FirstStart:
        case Flow::LaterStart: return Open(computer);
        case Flow::SignIn: return SignIn(m_key = TownKey::Make());
        case Flow::Upload: Cloud().SetUserData("userName", "Rosa"); return Cloud().UploadSaves().Forget("Test");
        case Flow::Purchase: m_request = Cloud().GenPurchaseOrder({"gems", "{}", 1}); break;
        case Flow::Code: m_request = Redeem(); break;
        }
    }

    // Turns the reply into a bool, so that a code fits into the same m_request as a purchase.
    Task<bool> Redeem()
    {
        server.Command({"code", "spring50", "--diamonds", "50"});
        const Backend::Reply reply = co_await Cloud().UseCode("spring50");
        co_return reply.has_value();
    }

    int m_cases = 0;
    TownKey m_key = TownKey::Make();
    Task<bool> m_request;
};

} // namespace

// Long: every fault at every request. Quick: one fault for each request.
TEST_P(CloudFaults, NothingIsLostAndTheCloudEndsWithTheNewestSave)
{
    mayLogErrors = true;
    // The quick run moves on by one fault for each request and wraps around. Upload has the value
    // 3, so its two requests take the faults 9 and 10, modulo their number.
    size_t turn = size_t(GetParam()) * 3;
    for (const Request& request : RequestsOf(GetParam())) {
        const Fault ofThisTurn = ApiFaults[turn++ % std::size(ApiFaults)];
        for (const Fault fault : ApiFaults) {
            SCOPED_TRACE(Format("fault {0} at {1} {2}", int(fault), request.containing, request.n));
            // The variable only has to exist; even an empty value turns the long run on.
            if (fault == ofThisTurn || std::getenv("FERNHILL_LONG_TESTS"))
                Try(fault, request);
        }
    }
}

INSTANTIATE_TEST_SUITE_P(, CloudFaults,
                         testing::Values(Flow::FirstStart, Flow::LaterStart, Flow::SignIn, Flow::Upload, Flow::Purchase,
                                         Flow::Code));

} // namespace fernhill::tests
