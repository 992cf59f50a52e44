/*
 * Buys twice while the server is stopped and checks that both orders reach it once it runs again.
 */
#include "play/account/CloudGame.h"
#include "services/purchase/GamePurchase.h"
#include "support/Customer.h"

namespace fernhill::tests {

class StoreOffline : public CloudGame {
protected:
    StoreOffline() { mayLogErrors = true; }

    void Buy(int code)
    {
        GamePurchase::Buy(code, "Test").OnComplete([](const GamePurchase::PurchaseOrder&) {}).Start();
        TakePurchase(game);
    }
};

// The first start ever has no account on the server yet.
TEST_F(StoreOffline, SellsAndTheServerHearsOfTheOrdersLater)
{
    server.Stop();
    // The same computer is opened anew before each purchase, so the count, 1 and then 2, has to
    // outlive a restart. The codes double as the expected counts.
    for (const int code : {1, 2}) {
        Open("A");
        game.RunToMap();
        SetPocketMoney();
        Buy(code);
        EXPECT_EQ(GamePurchase::PurchaseCount(), code);
    }
    server.Start();
    OpenInSync("A");
    game.RunToMap();
    WaitFor([this] { return server.Objects("UserOrder").size() == 2; });
}

} // namespace fernhill::tests
