#include "game/board_ui/windows/ProductShares.h"

namespace fernhill::tests {

using namespace ProductShares;

namespace {

// Items 1, 2, 3 ... with these weights; a weight of 0 leaves the item out.
Products Weights(std::initializer_list<int> weights)
{
    Products products;
    for (int id = 0; const int weight : weights) {
        ++id;
        if (weight > 0)
            products.push_back({id, weight});
    }
    return products;
}

} // namespace

TEST(ProductShares, TheChainWindowRoundsEachShareByItself)
{
    EXPECT_EQ(Rounded(Weights({1, 1, 1})), (std::vector{33, 33, 33}));
    EXPECT_EQ(Rounded(Weights({1, 7})), (std::vector{13, 88}));
}

TEST(ProductShares, TheNewProducerWindowCorrectsTheLargestShareTo100)
{
    const struct {
        Products before, now;
        std::vector<Change> shown;
    } cases[] = {
        {{}, Weights({1, 1, 1}), {{1, 0, 32}, {2, 0, 34}, {3, 0, 34}}},
        {Weights({1}), Weights({1, 3}), {{1, 100, 25}, {2, 0, 75}}},
        {Weights({70, 30}), Weights({55, 30, 15}), {{1, 70, 55}, {2, 30, 30}, {3, 0, 15}}},
        {Weights({2, 1, 1}), Weights({0, 1, 2}), {{2, 75, 34}, {3, 25, 66}}}, // the first is no longer made
    };
    for (const auto& [before, now, shown] : cases)
        EXPECT_EQ(Changes(before, now), shown);
}

TEST(ProductShares, MoreThanFourProductsStandInTwoRowsOfAtMostFour)
{
    const std::pair<size_t, std::array<size_t, 2>> cases[] = {{4, {4, 0}}, {5, {3, 2}}, {6, {3, 3}},
                                                              {7, {4, 3}}, {8, {4, 4}}, {9, {4, 4}}};
    for (const auto& [count, rows] : cases)
        EXPECT_EQ(Rows(count), rows) << count;
}

} // namespace fernhill::tests
