/*
 * Checks how the purse is filled on its first opening, and that earning and paying keep its
 * balance between zero and its limit. The purse is saved in DB, so the tests prepare a save by
 * writing or deleting its keys.
 */
#include "services/purchase/PocketMoney.h"
#include "support/StoreTest.h"

namespace fernhill::tests {

namespace {

class PocketMoneyTest : public StoreTest {};

TEST_F(PocketMoneyTest, ASaveWithoutAPurseGetsTheTipsOfItsStars)
{
    const struct {
        int64_t stars;
        int purse;
    } cases[] = {{0, PocketMoney::Start},
                 {4000, PocketMoney::Start + 4000},
                 {9'000'000'000, PocketMoney::Limit},
                 {-5, PocketMoney::Start}};
    for (const auto& [stars, purse] : cases) {
        // Without this key the save has no purse, and Open makes one from the stars.
        DB::DeleteKey("PocketMoney");
        DB::SetLong("TotalGetStars", stars);
        PocketMoney::Open();
        EXPECT_EQ(PocketMoney::Balance(), purse);
        DB::SetLong("TotalGetStars", 0);
        PocketMoney::Open(); // only once
        EXPECT_EQ(PocketMoney::Balance(), purse);
    }
}

TEST_F(PocketMoneyTest, HoldsNoMoreThanItsLimitAndNoDebt)
{
    const auto text = [] { return PocketMoney::TextOf(PocketMoney::Balance()); };
    DB::SetInt("PocketMoney", 0);
    PocketMoney::Earn(PocketMoney::StarsFor(12.04f));
    EXPECT_EQ(text(), "ƒ12.04");
    // 12.04 less 0.99 is 11.05; the one star more that is paid costs less than a cent but pulls
    // the text down to 11.04.
    PocketMoney::Pay(PocketMoney::StarsFor(0.99f) + 1);
    EXPECT_EQ(text(), "ƒ11.04") << "rounded down";
    // A plain int sum would overflow here.
    PocketMoney::Earn(INT_MAX);
    EXPECT_EQ(PocketMoney::Balance(), PocketMoney::Limit);
    PocketMoney::Pay(PocketMoney::Limit + 1);
    EXPECT_EQ(PocketMoney::Balance(), 0);
}

} // namespace

} // namespace fernhill::tests
