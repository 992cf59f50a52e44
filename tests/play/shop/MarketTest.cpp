#include "game/board/items/MergeDataManager.h"
#include "game/board/orders/MergeTaskManager.h"
#include "game/core/app/MessageName.h"
#include "game/core/app/hubs/HudHub.h"
#include "game/core/tables/ShopTables.h"
#include "game/core/text/Localization.h"
#include "game/hud/counters/UIResPanel.h"
#include "game/shop/ShopCheck.h"
#include "game/shop/adverts/ExemptAdsConfig.h"
#include "game/shop/gifts/EnergyGiftSettingData.h"
#include "game/shop/market/DailyRewardManager.h"
#include "game/shop/purchase/Rounding.h"
#include "play/shop/ShopGame.h"
#include "support/Orders.h"

namespace fernhill::tests {

namespace {

constexpr int ShopLevel = 4;
constexpr int Dough = 101, Loaf = 103, Cupcake = 108, Clover = 402, Present = 2200;

FlashSalesManager& Sales()
{
    return *FlashSalesManager::Instance;
}

// Replaces all orders with one for each item, and the goods with new ones.
void Order(std::initializer_list<int> wishes)
{
    MergeTaskManager& orders = *MergeTaskManager::Instance;
    for (const TaskItemPtr& order : std::vector(orders.GetCurrentTasks()))
        orders.RemoveCurrentTasks(order);
    Sales().RefreshFlashItems(); // none, so that all items count as new
    for (const int wish : wishes) {
        orders.AddCurrentTask(std::make_shared<MergeTask::TaskItem>(MergeTask::TaskItem{
            .id = 7000 + wish, .rewards = {{MergeReward::RewardType::Star, 4}}, .collects = {{wish, 1}}}));
    }
    Sales().RefreshFlashItems();
}

} // namespace

TEST(Rounding, AllowsForSinglePrecision)
{
    EXPECT_EQ(RoundToWhole((1 - 0.4f) * 100, Rounding::Up), 60);
    EXPECT_EQ(RoundToWhole((1 - double(0.35f)) * 100, Rounding::Up), 65);
    EXPECT_EQ(RoundToWhole(double(0.53f) * 100, Rounding::Down), 53);
    EXPECT_EQ(RoundToWhole(double(0.8f) * 11, Rounding::Up), 9);
    EXPECT_EQ(RoundToWhole(double(0.8f) * 10, Rounding::Up), 8);
    EXPECT_EQ(RoundToWhole(64.2, Rounding::Up), 65);
    EXPECT_EQ(RoundToWhole(118.9, Rounding::Down), 118);
}

TEST(FlashSales, SlotsServeTheOrdersInTurnByValue)
{
    ShopGame game(ShopLevel);
    std::array<std::set<int>, 4> seen;
    for (int round = 0; round < 60; ++round) {
        Order({Clover, Cupcake});
        for (int slot = 0; slot < 4; ++slot) {
            const FlashSalesManager::FlashItem& item = *Sales().GetFlashItem(slot);
            seen[slot].insert(item.itemId);
            EXPECT_EQ(item.price, (MergeDataManager::Instance->GetItemSellValue(item.itemId) * 8 + 9) / 10);
        }
    }
    EXPECT_EQ(seen, (std::array<std::set<int>, 4>{{{107}, {400}, {105}, {400}}}));
    EXPECT_TRUE(Sales().HasGroupItem(Cupcake));
    EXPECT_FALSE(Sales().HasGroupItem(Loaf));
    EXPECT_FALSE(Sales().GetFlashItem(6) || Sales().GetFlashItem(-1));

    game.User().AddDiamond(100000, "Test");
    for (int slot = 0; slot < 6; ++slot) {
        EXPECT_NE(Sales().GetTipIcon(), "") << slot;
        const FlashSalesManager::FlashItem item = *Sales().GetFlashItem(slot);
        EXPECT_FALSE(Sales().Sell(slot, item.itemId, item.price - 1)) << "not at a price that was never shown";
        int sold = 0;
        while (Sales().Sell(slot, item.itemId, item.price))
            ++sold;
        EXPECT_EQ(sold, item.count);
    }
    EXPECT_EQ(Sales().GetTipIcon(), "");
    EXPECT_FALSE(Sales().HasGroupItem(Cupcake) || Sales().GetFlashItemById(400));
}

TEST(FlashSales, TwoRefreshesInALifeAreFreeAndNoneIsSoldWithoutAnOrder)
{
    ShopGame game(ShopLevel);
    game.Open("UIShop");
    const int diamonds = game.User().Diamond();
    EXPECT_FALSE(game.Part("RefreshAdsBtn")->IsActive());
    game.Press("RefreshBtn");
    game.Press("RefreshBtn");
    EXPECT_EQ(game.User().Diamond(), diamonds);
    game.Press("Item1/InfoBtn");
    EXPECT_EQ(game.Pop(), "UIMergeItemInfo");
    game.Press("ButtonClose");
    EXPECT_EQ(game.Pop(), "") << "it has taken the shop's place";

    game.Kill(TimeSpan::Days(1));
    game.Enter();
    game.Open("UIShop");
    game.Press("RefreshBtn");
    EXPECT_EQ(game.User().Diamond(), diamonds - 10);

    game.Press("Item5/BuyBtn");
    EXPECT_TRUE(game.Part("Item5/SoldOut")->IsActive());
    const int beforeAdvert = game.User().Diamond();
    game.Touch("RefreshAdsBtn");
    WatchAdvert(game);
    EXPECT_FALSE(game.Part("Item5/SoldOut")->IsActive());

    Order({});
    game.Run(0.5);
    game.Press("RefreshBtn");
    EXPECT_EQ(game.User().Diamond(), beforeAdvert);
    game.Pass(ShopGame::Hours(4.1));
    game.Run(1);
    EXPECT_FALSE(game.Part("Item1")->IsActive());
    EXPECT_EQ(game.TextOf("TimeText"), "00:00:00");
}

// Five years in the long run: absences, jumps of the clock in both directions, and kills.
TEST(FlashSales, EveryStartFindsGoodsAndARunningTimer)
{
    const int visits = std::getenv("FERNHILL_LONG_TESTS") ? 1830 : 40;
    ShopGame game(ShopLevel);
    Random random{18};
    for (int visit = 1; visit <= visits; ++visit) {
        const TimeSpan away = ShopGame::Hours(random.Range(-24, 73));
        if (visit % 20 == 0) {
            game.Kill(away);
            game.Enter();
            ASSERT_NE(Sales().GetCountDownStr(), "00:00:00") << visit;
        } else {
            game.Pass(away);
        }
        ASSERT_TRUE(Sales().IsActive() && Sales().GetFlashItem(5)) << visit;
    }
}

TEST(FlashSales, WhoseTimeIsUpChangeOnceUntilTheNextStart)
{
    ShopGame game(ShopLevel);
    int refreshes = 0;
    MessageCenter::AddListener(MessageName::ON_FLASHSALE_REFRESH, Callback<>(game.User(), [&] { ++refreshes; }));
    for (int day = 0; day < 2; ++day) {
        game.Pass(ShopGame::Hours(24));
        EXPECT_EQ(refreshes, 1);
        EXPECT_EQ(Sales().GetCountDownStr(), "00:00:00");
    }
}

TEST(Shop, GivesItsDailyGiftsAndSellsAnItemThatServesItsOrder)
{
    ShopGame game(ShopLevel, Game::WithPictures);
    const int energy = HeartManager::Instance->HeartCount();
    Order({Loaf, 404, 505});
    game.OpenBoard();
    EXPECT_EQ(HudHub::Instance->ShopDotCount(), 2);
    game.PressHud("UIResPanel/ButtonShop");
    for (int pack = 0; const char* percent : {"100%", "107%", "115%", "123%", "134%", "143%"})
        EXPECT_EQ(game.TextOf(Format("DiamondItem{0}/MoreText", ++pack)),
                  Format(Localization::Get("Shop_Extra"), percent));
    EXPECT_EQ(game.TextOf("m_textTime"), "13h 59m");

    game.Press("RewardItem_1/m_buttonInfo");
    game.Picture("UIShop_GiftInfo");
    game.Run(3);
    EXPECT_FALSE(game.Part("m_panelInfo")->IsActive());
    game.Press("RewardItem_2/m_buttonFree");
    WaitUntilClickable(game, "UINewItem");
    game.Picture("UIShop_DailyEnergy");
    game.CollectRewards();
    EXPECT_EQ(HeartManager::Instance->HeartCount(), energy + 20);
    game.Press("Item5/BuyBtn");
    game.Run(1);
    game.Picture("UIShop");
    game.Press("RewardItem_1/m_buttonFree");
    EXPECT_FALSE(IsWindowUp("UINewItem"));

    // An order for just what the first slot sells.
    const FlashSalesManager::FlashItem item = *Sales().GetFlashItem(0);
    const TaskItemPtr order = MergeTaskManager::Instance->GetCurrentTasks().front();
    order->collects = {{item.itemId, 1}};
    const int diamonds = game.User().Diamond(), stars = game.User().Star();
    game.Press("Item1/BuyBtn");
    game.Press("BtnClose");
    const auto& gifts = MergeLogic::Instance->GetRewardItems();
    ASSERT_GE(gifts.size(), 2u);
    for (size_t click = gifts.size(); click > 0; --click) {
        game.Click("UIMergeTop/GiftItems");
        game.Run(0.12);
    }
    EXPECT_TRUE(gifts.empty()) << "each of the quick clicks brings one";
    game.Run(1);
    TapServe(game, order);
    game.Run(3);
    EXPECT_EQ(game.User().Star(), stars + 4);

    game.Kill();
    game.Enter();
    EXPECT_EQ(game.User().Diamond(), diamonds - item.price);
    EXPECT_EQ(Sales().GetFlashItem(0)->count, item.count - 1);
    EXPECT_EQ(MergeLogic::Instance->GetAreaItemCount(Present), 1);
    EXPECT_EQ(HudHub::Instance->ShopDotCount(), 0);

    game.Open("UIShop");
    game.Pass(ShopGame::Hours(14));
    EXPECT_TRUE(game.Part("RewardItem_1/m_buttonFree")->IsActive()) << "renewed at midnight, while it is open";
    game.Part("ScrollView")->Get<ScrollView>()->SetNormalizedPosition({0, 0});
    game.Run(0.1);
    game.Picture("UIShop_Diamonds");

    for (Node* const row : game.Part("Content")->Children())
        row->SetActive(row->Name().starts_with("Shop_Package") || row->Name() == "MoreOffersItem");
    game.Run(1);
    game.Picture("UIShop_Packages");

    DailyRewardManager::Instance->SetState(0, true);
    Windows().ClosePop();
    game.Pass(TimeSpan::Days(1));
    EXPECT_EQ(HudHub::Instance->ShopDotCount(), 2) << "the next midnight, with the shop closed";
}

TEST(Shop, DiamondsWithoutAFlightAreCountedAtOnce)
{
    ShopGame game(10);
    game.Open("UIShop");
    const Ref<Node> icon = game.Part("DiamondItem2/Icon");
    game.Touch("DiamondItem2/BuyBtn");
    icon->Destroy();
    TakePurchase(game);
    game.Run(1);
    const Ref<Label> counter =
        NamesChildren::Find("TextDiamondCount", Windows().Get<UIResPanel>()->transform)->Get<Label>();
    EXPECT_EQ(counter->Text(), ToText(game.User().Diamond()));
}

// The shop raises the counters above everything, and so above the message, too.
TEST(Shop, AMessageIsAnsweredBeforeTheRaisedCounters)
{
    ShopGame game(10);
    game.Open("UIShop");
    EndPurchasesAs(GamePurchase::OrderState::Cancel);
    game.Touch("DiamondItem2/BuyBtn");
    WaitUntilClickable(game, "UIMessageBox");

    game.PressHud("UIResPanel/ButtonHeart");
    EXPECT_EQ(game.Pop(), "UIShop");
    game.PressHud("UIMessageBox/ButtonCenter");
    EXPECT_FALSE(IsWindowUp("UIMessageBox"));
    game.PressHud("UIResPanel/ButtonHeart");
    EXPECT_EQ(game.Pop(), "UIGetMoreHeart");
}

TEST(Shop, OpensAtItsTopButComesBackAsItWasCovered)
{
    ShopGame game(ShopLevel);
    game.Open("UIShop");
    const Ref<ScrollView> list = game.Part("ScrollView")->Get<ScrollView>();
    list->SetNormalizedPosition({0, 0});
    game.Run(0.3);
    game.Touch("DiamondItem6/BuyBtn");
    WaitUntilClickable(game, "UISecondConfirmation");
    game.PressKey(Key::Back);
    game.Run(2);
    EXPECT_FLOAT_EQ(list->NormalizedPosition().y, 0);

    Windows().ClosePop();
    game.Run(1);
    game.Open("UIShop");
    EXPECT_FLOAT_EQ(list->NormalizedPosition().y, 1);
}

TEST(Shop, TheFreshGoodsStandBesideItsListOnALandscapeScreenOnly)
{
    ShopGame game(10);
    game.Open("UIShop");
    const auto resize = [&game](Vec2 size) {
        game->GetProgram().GetWindow().Resize(int(size.x), int(size.y));
        game.Run(0.2);
    };
    const auto goods = [&game] { return Canvas::OnScreen(*game.Part("FlashSales")); };
    const Vec2 upright = World::Current().ScreenSize();
    const Box inList = goods();

    resize({1366, 768});
    EXPECT_LT(goods().Right(), Canvas::OnScreen(*game.Part("ScrollView")).x);
    const int stock = Sales().GetFlashItem(0)->count;
    game.Press("Item1/BuyBtn");
    EXPECT_EQ(Sales().GetFlashItem(0)->count, stock - 1);

    resize(upright);
    EXPECT_EQ(goods(), inList);
}

TEST(Shop, TheTipOfAPackageStandsOverItAlsoOnALandscapeScreen)
{
    ShopGame game(1, Game::WithPictures);
    game->GetProgram().GetWindow().Resize(1366, 768);
    game.Open("UIShop");
    game.Touch("DiamondItem6/ButtonTip");
    game.Run(0.1);
    game.Picture("Shop_CardTip");
    const Box tip = Canvas::OnScreen(*World::Current().Find("UI/PopUp/UICardPackageTip/m_panelTip"));
    EXPECT_TRUE(tip.x < Canvas::OnScreen(*game.Part("DiamondItem6/ButtonTip")).x && tip.Right() < 1366);
    EXPECT_GT(tip.Center().x, Canvas::OnScreen(*game.Part("DiamondItem6")).x);
}

TEST(Shop, TheChainWindowSellsFromTheSameStock)
{
    ShopGame game(ShopLevel, Game::WithPictures);
    Order({Dough}); // so the first slot sells wheat
    game.OpenBoard();
    game.PressHud("UIMergeTop/CollectItem1");
    game.Picture("UIMergeItemInfo_FlashSale");
    const int price = Sales().GetFlashItem(0)->price;
    game.User().UseDiamond(game.User().Diamond() - price, "Test");

    game.Press("Item1/FlashSaleBtn");
    game.Press("Item1/FlashSaleBtn"); // too dear now
    EXPECT_EQ(game.User().Diamond(), 0);
    EXPECT_EQ(Sales().GetFlashItem(0)->count, 1);
    EXPECT_TRUE(MergeLogic::Instance->HasRewardItem(100));
    EXPECT_TRUE(IsWindowUp("UIGameTips"));
    game.Press("BtnFlashSale");
    EXPECT_EQ(game.Pop(), "UIShop");

    game.CloseOthers();
    game.PressHud("UIMergeTop/CollectItem1");
    game.User().AddDiamond(1000, "Test");
    for (int left = 20; left > 0 && game.Part("Item1/FlashSaleBtn")->IsActive(); --left)
        game.Press("Item1/FlashSaleBtn");
    EXPECT_FALSE(game.Part("BtnFlashSale")->IsActive()) << "nothing is left to buy";
}

TEST(ShopCheck, NamesEachFaultyTable)
{
    Game game;
    game.RunToMap();
    EXPECT_EQ(CheckShopTables(), std::vector<std::string>());

    ShopSettingData::Instance->DiamondItems.front().purchaseCode = 999; // missing, and not code 1
    ShopSettingData::Instance->dailyReward.rewards.pop_back();
    FlashSalesSettingData::Instance->materialGrids.pop_back();
    FlashSalesSettingData::Instance->materialGrids.front().minOffset = 9;
    WeeklyGiftSettingData::Instance->configs.front().openDay.pop_back();
    EnergyGiftSettingData::Instance->rewards.emplace_back();
    StartGiftSettingData::Instance->rewards.mergeRewards.back() = {MergeReward::RewardType::Star, 1};
    ExemptAdsConfig::Instance->purchaseCode = 2; // lacks the word, which another product has
    EXPECT_EQ(CheckShopTables().size(), 10u);
}

} // namespace fernhill::tests
