#include "services/purchase/PocketMoney.h"
#include "support/StoreTest.h"

namespace fernhill::tests {

namespace {

class PocketMoneyTest : public StoreTest {};

TEST_F(PocketMoneyTest, ASaveWithoutAPurseGetsTheTipsOfItsStars)
{
    const struct {
        int64_t stars;
        const char* money;
    } cases[] = {{0, "ƒ2.20"}, {44'399, "ƒ13.29"}, {9'000'000'000, "ƒ20.00"}, {-5, "ƒ2.20"}};
    for (const auto& [stars, money] : cases) {
        DB::DeleteKey("PocketMoney");
        DB::SetLong("TotalGetStars", stars);
        PocketMoney::Open();
        EXPECT_EQ(PocketMoney::TextOf(PocketMoney::Balance()), money);
        DB::SetLong("TotalGetStars", 0);
        PocketMoney::Open(); // only once
        EXPECT_EQ(PocketMoney::TextOf(PocketMoney::Balance()), money);
    }
}

TEST_F(PocketMoneyTest, HoldsNoMoreThanItsLimitAndNoDebt)
{
    PocketMoney::Open();
    PocketMoney::Earn(40);
    EXPECT_EQ(PocketMoney::TextOf(PocketMoney::Balance()), "ƒ2.21");
    PocketMoney::Pay(PocketMoney::StarsFor(0.99f));
    EXPECT_EQ(PocketMoney::TextOf(PocketMoney::Balance()), "ƒ1.22");
    PocketMoney::Earn(INT_MAX);
    EXPECT_EQ(PocketMoney::TextOf(PocketMoney::Balance()), "ƒ20.00");
    PocketMoney::Pay(PocketMoney::StarsFor(44.99f));
    EXPECT_EQ(PocketMoney::Balance(), 0);
}

} // namespace

} // namespace fernhill::tests
