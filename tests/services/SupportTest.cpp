/*
 * Answers for the support service by hand: Start launches an application, writes the settings,
 * installs the services and gives the SDK a scripted service that records what is asked of it. The
 * tests then call that service's answers themselves, let time pass and compare what was recorded.
 */
#include "services/Install.h"
#include "services/ServicesTest.h"
#include "services/analytics/AnalyticsPlayer.h"
#include "services/support/AIHelperSDK.h"

namespace fernhill::tests {

namespace {

class SupportTest : public ServicesTest {
protected:
    struct ScriptedSupport final : SupportService {
        void Login(const std::string&, const std::string& name) override { userName = name; }
        void FetchUnreadMessageCount() override { ++fetches; }
        void Show(const std::string& entranceId) override { shown.push_back(entranceId); }
        std::string userName;
        int fetches = 0;
        Texts shown;
    };
    struct Payer final : AnalyticsPlayer {
        float TotalPurchase() const override { return 4.99f; }
    };

    AIHelperSDK& Start(const std::string& appId)
    {
        Launch();
        AIHelpSettingData::SetInstance(std::make_unique<AIHelpSettingData>());
        AIHelpSettingData::Instance->AppID_Android = appId;
        AIHelpSettingData::Instance->entranceId = "Front";
        GameApp::Instance->Create<Payer>();
        InstallServices(*GameApp::Instance);
        // The unique_ptr below takes ownership; this plain pointer only lets the tests read the
        // service and answer for it.
        service = new ScriptedSupport;
        AIHelperSDK& support = GameSDKManager::Prepare<AIHelperSDK>(std::unique_ptr<SupportService>(service));
        GameSDKManager::Instance->Load(&NoSettings);
        return support;
    }

    ScriptedSupport* service = nullptr;
};

TEST_F(SupportTest, TheCentreOpensOnlyAfterALoginThatComesInTime)
{
    AIHelperSDK& support = Start("local");
    const Task<> unanswered = support.ShowGeneralCenter();
    // After 15.5 seconds the request has lapsed, so the login that follows still sets the user
    // name but opens nothing. The next request finds the login done and opens at once.
    run->Run(15.5);
    service->OnLogin();
    run->Run(0.2);
    EXPECT_EQ(service->userName, "USD-4.99-Ads-0-LT-1-Lv-1-Ver-1");
    EXPECT_EQ(service->shown, Texts{}) << "nobody expects it any more";

    const Task<> loggedIn = support.ShowGeneralCenter();
    EXPECT_EQ(service->shown, Texts{"Front"});
}

TEST_F(SupportTest, AsksForUnreadMessagesEveryTenMinutesAndKeepsTheCountOverBadAnswers)
{
    AIHelperSDK& support = Start("local");
    service->OnLogin();
    // Text that is cut short and an object without msgCount must both leave the 3 standing.
    for (const char* answer : {R"({"msgCount": 3})", "{", "{}"})
        service->OnMessageArrival(answer);
    EXPECT_EQ(support.GetUnReadMessageCount(), 3);

    // 599 and 2 seconds make 601, just past the ten minutes after which the second fetch is due.
    run->Run(599);
    EXPECT_EQ(service->fetches, 1);
    run->Run(2);
    EXPECT_EQ(service->fetches, 2);
}

TEST_F(SupportTest, NothingOpensWithoutAnAppId)
{
    // An id of one blank counts as none.
    const Task<> asked = Start(" ").ShowGeneralCenter();
    EXPECT_EQ(Logged({"AIHelp"}).back(), "AIHelperSDK is not initialized!");
    EXPECT_EQ(service->shown, Texts{});
}

} // namespace
} // namespace fernhill::tests
