/*
 * Checks when GameSDKManager starts its adapters and how long it waits for them, with fakes that
 * become ready after a set time. Prepare registers them, Load starts them, and Run lets the game's
 * time pass; the log then tells the outcomes.
 */
#include "services/Install.h"
#include "services/ServicesTest.h"
#include "services/registry/GameSDKManager.h"

namespace fernhill::tests {

namespace {

// Ready some seconds after its Init; never when that is negative, and then its Init fails.
class SlowAdapter : public GameSDKManager::GameSDK {
public:
    explicit SlowAdapter(double seconds) : m_seconds(seconds) {}
    Task<> Init() override
    {
        startedAt = Frame::Current().Time().Time();
        co_await WaitSeconds(m_seconds);
        if (m_seconds < 0)
            throw GameError("broken");
        isReady = true;
    }
    bool IsInitialized() const override { return isReady; }
    void Update() override { ++updates; }

    bool isReady = false;
    double startedAt = -1;
    int updates = 0;

private:
    double m_seconds;
};

// The manager keeps one adapter per type, so each number gives a type of its own. A second Prepare
// of the same type returns the first adapter.
template <int Number>
struct Numbered final : SlowAdapter {
    using SlowAdapter::SlowAdapter;
};

class RegistryTest : public ServicesTest {
protected:
    RegistryTest()
    {
        Launch();
        InstallServices(*GameApp::Instance);
    }

    Texts Outcomes() const
    {
        Texts outcomes;
        for (const std::string& line : Logged({"Init"}))
            outcomes.push_back(line.substr(0, line.find(':')));
        return outcomes;
    }
};

TEST_F(RegistryTest, AllAdaptersShareOneWindowThatOnlyATimeOutRestarts)
{
    const SlowAdapter& first = GameSDKManager::Prepare<Numbered<1>>(10);
    const SlowAdapter& late = GameSDKManager::Prepare<Numbered<2>>(8); // gets the 5 s that are left
    const SlowAdapter& third = GameSDKManager::Prepare<Numbered<3>>(14);
    SlowAdapter& ready = GameSDKManager::Prepare<Numbered<4>>(1);
    GameSDKManager::Prepare<Numbered<5>>(-1);
    ready.isReady = true;
    EXPECT_EQ(&GameSDKManager::Prepare<Numbered<1>>(0), &first);
    EXPECT_EQ(GameSDKManager::Get<SlowAdapter>(), nullptr);

    // The window is 15 s. The first is ready at 10, the second times out at 15 and is ready at 18.
    // The third starts at 15 in a new window and is ready at 29. The fourth was ready before, so
    // it gets no Init and no outcome. The fifth fails at once, but its window still runs out at
    // 30, hence two outcomes.
    GameSDKManager::Instance->Load(&NoSettings);
    run->Run(32);

    EXPECT_NEAR(third.startedAt - first.startedAt, 15, 0.2);
    EXPECT_TRUE(late.isReady) << "a time-out doesn't stop it";
    EXPECT_EQ(ready.startedAt, -1);
    EXPECT_EQ(Outcomes(), (Texts{"InitSuccess", "InitTimeOut", "InitSuccess", "InitError", "InitTimeOut"}));
    EXPECT_EQ(late.updates, first.updates);
}

TEST_F(RegistryTest, NoAdapterStartsOrTicksWithoutItsSettings)
{
    const SlowAdapter& adapter = GameSDKManager::Prepare<Numbered<1>>(0);
    GameSDKManager::Instance->Load([]() -> Task<> {
        co_await WaitSeconds(1);
        throw GameError("no table");
    });
    run->Run(3);
    EXPECT_EQ(adapter.startedAt, -1);
    EXPECT_EQ(adapter.updates, 0);
    EXPECT_EQ(Logged({"GameSDKManager"}), Texts{"GameSDKManager inner error:no table"});
}

} // namespace
} // namespace fernhill::tests
