/*
 * Checks the texts of store prices and the exchange rates, which are kept between fetches. The
 * prices need only settings, while the rates need a running application whose backend gives the
 * answer that the test has chosen.
 */
#include "services/purchase/GamePurchase.h"
#include "services/registry/GamePluginSetting.h"
#include "support/TestGame.h"

namespace fernhill::tests {

TEST(Prices, ThePriceBeforeADiscountKeepsTheFormOfTheText)
{
    // The discount is the part of the price that is left, so the text is divided by it. The
    // expected prices are the nearest whole number less a cent: 4.99 / 0.8 is 6.24, which gives
    // 5.99. A text without a number falls back on the product's 1.5, and 1.5 / 0.5 gives 3.00.
    const struct {
        const char* text;
        float discount;
        const char* before;
    } cases[] = {{"$4.99", 0.5f, "$9.99"},
                 {"$4.99", 0.8f, "$5.99"},
                 {"$2.99", 0.6f, "$4.99"},
                 {"ƒ1.99", 0.4f, "ƒ4.99"},
                 {"US$1,999.00", 0.5f, "US$3,997.99"},
                 {"¥1999", 0.5f, "¥3997.99"},
                 {"$999.00", 0.5f, "$1,997.99"},
                 {"1.234,56 €", 0.5f, "1.234,56 €"},
                 {"free", 0.5f, "3.00"},
                 {"$4.99", 0, "$4.99"}};
    GamePluginSetting::AndroidSetting::SetInstance(std::make_unique<GamePluginSetting::AndroidSetting>());
    for (const auto& one : cases) {
        PurchaseSetting::SetInstance(std::make_unique<PurchaseSetting>());
        PurchaseSetting::Instance->GooglePlay = {{1, "{Package}.one", "One", one.text, 1.5f}};
        EXPECT_EQ(GamePurchase::GetStoreBeforeDiscountString(1, one.discount), one.before);
    }
    // The package name has taken the place of {Package} in the id.
    EXPECT_TRUE(PurchaseSetting::HasPurchaseId(GamePluginSetting::GetPackageName() + ".one"));
    EXPECT_EQ(GamePurchase::GetStorePurchaseString(2), "not found");
    EXPECT_EQ(GamePurchase::FormatMoney("-1234567.891"), "-1,234,567.891");
}

class Rates : public StoreTest {};

TEST_F(Rates, AreFetchedOnceADayAndKeptWhenTheAnswerIsBad)
{
    struct RateBackend final : Backend {
        std::string Url() const override { return "http://localhost"; }
        Task<Reply> GetExchangeRates() override { co_return reply; }
        Reply reply;
    };
    TestGame game;
    TestRun run(game);
    run.RunUntilComplete();
    GameApp::Instance->SetBackend(std::make_unique<RateBackend>());
    const auto rateAfter = [&](double hours, Backend::Reply reply) {
        static_cast<RateBackend&>(GameApp::Instance->Cloud()).reply = std::move(reply);
        run->Step(hours * 3600);
        // A new object each time, so a rate that lasts from one call to the next must come from
        // the save.
        ExchangeRates rates;
        const Task<> check = rates.CheckExchangeRate();
        return rates.UnitsPerUsd("EUR");
    };
    // A failed fetch does not use up the day: the next call, at the same time, fetches the 2.
    EXPECT_EQ(rateAfter(0, std::nullopt), 0);
    EXPECT_EQ(rateAfter(0, R"({"rates": {"EUR": 2}})"), 2);
    EXPECT_EQ(rateAfter(23, R"({"rates": {"EUR": 3}})"), 2);
    // 25 hours after the last good answer a fetch is due again, but a bad one keeps the 2 and
    // leaves the next call free to try.
    EXPECT_EQ(rateAfter(2, "<html>"), 2);
    EXPECT_EQ(rateAfter(0, R"({"rates": {"EUR": 3}})"), 3);
}

} // namespace fernhill::tests
