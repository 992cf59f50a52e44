/*
 * Plays purchases and reward codes through the shop and contact windows while the server is told
 * to fail, then compares the player's diamonds with what the server received. The fixture notes
 * the balance once start-up has settled, and later checks subtract it. A scenario injects a fault,
 * acts in a window, waits until the server has met the fault, and then looks at the gain and at
 * the records or requests.
 */
#include "game/hud/support/RewardCodes.h"
#include "game/hud/support/UIContactUs.h"
#include "play/account/CloudGame.h"
#include "play/shop/ShopGame.h"

namespace fernhill::tests {

namespace {

// A purchase and a reward code as the player meets them: through their windows, on a failing network.
class WindowFaults : public CloudGame {
protected:
    WindowFaults()
    {
        mayLogErrors = true;
        OpenInSync("A");
        game.RunToMap();
        game.RunUntil([] { return HudManager::Instance->IsShowOver() && GameBundleManager::IsRequestClear(); });
        m_diamonds = LocalUser::Current()->Diamond();
    }

    void Open(std::string_view window)
    {
        Windows().Pop(UIWindowTypes::Find(window)->create());
        WaitUntilClickable(game, window);
    }

    void Touch(std::string_view path) { game->TapAt(*ShopGame::Part(path)); }

    void SendCode(const std::string& code)
    {
        server.Command({"code", code, "--diamonds", "50"});
        ShopGame::Part("InputCode")->Get<TextField>()->SetText(code);
        // A click that follows another too soon is dropped, so the button is touched after that
        // pause.
        game.Run(UIWindowManager::FastClickSpace);
        Touch("BtRewardCode");
    }

    // Counts from start-up, not from the last purchase or code, so gains add up within a test.
    int Gained() const { return LocalUser::Current()->Diamond() - m_diamonds; }

private:
    int m_diamonds = 0;
};

} // namespace

TEST_F(WindowFaults, AnOrderThatIsNotRecordedIsSoldAndRecordedLater)
{
    std::string orderId;
    // orderId is declared first and so outlives the subscription whose handler writes to it.
    const Subscription sales = GamePurchase::Instance->OnBuyStart.Subscribe(
        [&](const GamePurchase::PurchaseOrder& order) { orderId = order.orderId; });
    Open("UIShop");
    for (int turn = 0; const Fault fault : ApiFaults) {
        SCOPED_TRACE(int(fault));
        SetPocketMoney();
        const int met = server.FaultsMet();
        // Faults alternate between the two paths, starting with the query. turn has already grown
        // when the gain is checked, so 130 is expected after the first purchase and 260 after the
        // second.
        server.Inject(fault, 1, turn++ % 2 ? "UserOrder/objects" : "UserOrder/query");
        Touch("DiamondItem2/BuyBtn");
        WaitFor([&] { return server.FaultsMet() > met; });
        if (fault == Fault::Late)
            game.Run(3);
        WaitFor([] { return IsWindowUp("UISecondConfirmation"); });
        TakePurchase(game);
        EXPECT_EQ(Gained(), turn * 130);

        server.Heal();
        game.Run(60);
        // However many orders came before, one record has to remain, and its data must hold the id
        // of the newest order.
        WaitFor([&] {
            const std::vector<Value> records = server.Objects("UserOrder");
            return records.size() == 1 && records[0]["data"].AsText().find(orderId) != std::string::npos;
        });
    }
}

TEST_F(WindowFaults, ACodeThatIsAnsweredAfterItsWindowHasGoneIsStillCredited)
{
    Open("UIContactUs");
    server.Inject(Fault::InternalError, 1, "rewardcode");
    SendCode("spring50");
    WaitFor([] { return IsOpen("UIGameTips"); });
    EXPECT_EQ(Gained(), 0);

    server.Inject(Fault::Late, 1, "rewardcode");
    SendCode("spring50");
    // Two counts the internal error above and the late answer, so the late request is under way
    // when the second code is typed.
    WaitFor([&] { return server.FaultsMet() == 2; });
    SendCode("summer50");
    Windows().ClosePop();
    game.Run(1);
    UIWindowManager::Instance->Destory<UIContactUs>();
    game.Run(30);
    server.Heal();
    WaitFor([&] { return Gained() == 50; });
    EXPECT_EQ(server.Requests("rewardcode").size(), 2u) << "one at a time";
}

TEST_F(WindowFaults, ACodeWhoseAnswerIsLostIsCreditedByTheNextTryAndOnlyOnce)
{
    Open("UIContactUs");
    for (const Fault fault : {Fault::DroppedAfterCommit, Fault::CutShort}) {
        const int met = server.FaultsMet();
        server.Inject(fault, 1, "rewardcode");
        SendCode("spring50");
        // Meeting the fault is not enough: a code sent while the last request is still waiting
        // would not go out.
        WaitFor([&] { return server.FaultsMet() > met && !RewardCodes::Instance->IsWaiting(); });
        EXPECT_EQ(Gained(), 0);
    }
    SendCode("spring50");
    WaitFor([&] { return Gained() == 50; });

    game.Kill();
    game.RunToMap();
    Open("UIContactUs");
    SendCode("Spring50");
    game.Run(1);
    EXPECT_EQ(Gained(), 50);
    // The two lost answers and the successful try make three. The code typed again after the
    // restart, now with a capital, adds no request.
    EXPECT_EQ(server.Requests("rewardcode").size(), 3u);
}

} // namespace fernhill::tests
