#include "game/board/play/MergeLogic.h"
#include "game/board/rewards/EnergyBoosterManager.h"
#include "game/board_ui/orders/UIMergeTop.h"
#include "game/core/attention/MapPopManager.h"
#include "game/core/attention/ShopPopManager.h"
#include "game/core/tables/BoardTables.h"
#include "game/core/text/Localization.h"
#include "game/events/order_bonus/TaskDailyRewardManager.h"
#include "game/shop/gifts/EnergyGiftManager.h"
#include "game/shop/gifts/EnergyGiftSettingData.h"
#include "game/shop/gifts/StartGiftManager.h"
#include "game/shop/gifts/WeeklyGiftManager.h"
#include "play/shop/ShopGame.h"

namespace fernhill::tests {

namespace {

void Buy(ShopGame& game, std::string_view button = "BuyBtn")
{
    game.Touch(button);
    TakePurchase(game);
    game.CollectRewards();
    game.Run(1);
}

// In diamonds, where the shop and the energy window sell it; 0 for what nobody sells.
double PriceSingly(const MergeReward& reward)
{
    double price = 0;
    if (reward.type == MergeReward::RewardType::Diamond)
        return reward.count;
    if (reward.type == MergeReward::RewardType::Heart) {
        double left = reward.count;
        for (const HeartConfig::HeartPrice& step : HeartConfig::Instance->priceGroup) {
            price += std::min(left / step.count, 1.0) * step.price;
            left = std::max(left - step.count, 0.0);
        }
    }
    for (const auto& grid : FlashSalesSettingData::Instance->boosterGrids) {
        for (const auto& item : grid.items)
            price += item.itemId == reward.mergeId ? item.price * reward.count : 0;
    }
    return price;
}

} // namespace

TEST(Gifts, ACrossedOutPriceIsNoMoreThanThePartsCostSingly)
{
    ShopGame game(8);
    const ShopSettingData::DiamondItem& pack = ShopSettingData::Instance->DiamondItems.front();
    const double diamond = PurchaseSetting::GetPurchaseItem(pack.purchaseCode)->price / pack.diamondCount;
    const auto check = [&](int code, float discount, const std::vector<MergeReward>& rewards) {
        double price = 0;
        for (const MergeReward& reward : rewards)
            price += PriceSingly(reward) * diamond;
        const std::string before = GamePurchase::GetStoreBeforeDiscountString(code, discount);
        EXPECT_LE(ParseFloat(Replace(before, "ƒ", "")).value(), price + 0.02) << code;
    };
    const StartGiftSettingData& starter = *StartGiftSettingData::Instance;
    check(starter.purchaseId, starter.discountPercent, starter.rewards.mergeRewards);
    const EnergyGiftSettingData& energy = *EnergyGiftSettingData::Instance;
    check(energy.purchaseId, energy.discountPercent, energy.rewards);
    for (const WeeklyGiftSettingData::WeeklyGiftItem& gift : WeeklyGiftSettingData::Instance->configs)
        check(gift.purchaseId, gift.discountPercent, gift.rewards.mergeRewards);
}

TEST(Gifts, TheStarterGiftComesWithItsLevelAndMakesWayForTheWeeklyOnes)
{
    ShopGame game(5, Game::WithPictures);
    EXPECT_FALSE(game.HasHudButton("StartGiftBtn"));
    game.User().AddMergeExp(MergeLevelManager::Instance->GetLevelExp(5), "Test", true);
    WaitUntilClickable(game, "UILevelUp");
    game.Run(2.5);
    game.PressHud("UILevelUp/ClaimText");
    game.RunUntil([] { return HudManager::Instance->IsShowOver(); });

    const auto closeShop = [&] {
        game.PressHud("UIResPanel/ButtonShop");
        PressEscape(game);
        return game.Pop();
    };
    SetPocketMoney(0);
    EXPECT_EQ(closeShop(), "") << "nothing that is out of reach comes by itself";
    SetPocketMoney();
    game.PressHud("UIResPanel/ButtonShop");
    game.PressKey(Key::Back);
    game.RunUntil([] { return MapPopManager::Instance->IsSurprising(); }); // presses are still for the town
    game.Run(1);
    ASSERT_EQ(game.Pop(), "UIStarterGift");
    EXPECT_EQ(game.TextOf("DiscountText") + game.TextOf("TextFake"), "60%ƒ4.99");
    EXPECT_EQ(game.TextOf("TimeText"), "2d 23h");
    game.Picture("UIStarterGift");
    PressEscape(game);
    EXPECT_EQ(game.Pop(), "");
    EXPECT_EQ(closeShop(), "") << "once a day";

    game.Pass(TimeSpan::Days(7));
    StartGiftManager::PredayLogic();
    ASSERT_EQ(closeShop(), "UIStarterGift");
    EXPECT_FALSE(game.Part("TimeText")->IsActiveInTree()) << "it outlives its countdown";
    PressEscape(game);
    const int diamonds = game.User().Diamond();
    game.PressHud("UIHud/StartGiftBtn");
    Buy(game);
    EXPECT_FALSE(game.HasHudButton("StartGiftBtn"));
    game.PressHud("UIHud/WeeklyGiftBtn");
    game.Picture(game.Pop());
    game.Pass(TimeSpan::Days(1));
    EXPECT_EQ(game.Pop(), "") << "Monday's gift has expired";
    game.Run(1);

    game.PressHud("UIHud/WeeklyGiftBtn");
    game.Picture(game.Pop());
    game.Touch("BuyBtn");
    WaitUntilClickable(game, "UISecondConfirmation");
    game.Pass(TimeSpan::Days(1));
    TakePurchase(game);
    game.CollectRewards();
    EXPECT_EQ(game.User().Diamond(), diamonds + 200 + 70) << "Tuesday's gift, though Wednesday has begun";

    game.Restart();
    game.Enter();
    EXPECT_FALSE(game.HasHudButton("WeeklyGiftBtn") || game.HasHudButton("StartGiftBtn"));
    MapState::CheckBundle("ui/ui_exemptadscard", true, false);
    game.RunUntil(&GameBundleManager::IsRequestClear);
    for (const char* window : {"UIMixGift", "UINoviceGift", "UIExemptAdsCard"}) {
        game.Open(window);
        game.Picture(window);
    }
}

TEST(Gifts, TheBoardsButtonShowsOneOfferAfterTheOtherOrTheShop)
{
    ShopGame game(8, Game::WithPictures);
    game.OpenBoard();
    game.CloseOthers();
    game.Picture("UIMergeTop_Shop");
    const auto press = [&] {
        game.PressHud("UIMergeTop/ButtonGift");
        const std::string opened = game.Pop();
        Windows().ClosePop();
        game.Run(1);
        return opened;
    };
    SetPocketMoney(0); // the button also shows what is out of reach
    EXPECT_EQ(press(), "UIStarterGift");
    EXPECT_EQ(press(), "UIEnergyGift");
    EXPECT_EQ(press(), "UIShop");
    ShopPopManager::Instance->PopWindow(false, false);
    EXPECT_EQ(game.Pop(), "UIShop") << "but no such offer comes by itself";
}

TEST(Gifts, TheEnergyGiftSellsTwiceADay)
{
    ShopGame game(8, Game::WithPictures);
    game.CloseOthers();
    SetPocketMoney(0);
    HudManager::Instance->RefreshData();
    EXPECT_TRUE(game.HasHudButton("EnergyGiftBtn")) << "whatever the purse holds";
    SetPocketMoney();
    game.Picture("UIHud_Gifts");
    game.PressHud("UIHud/EnergyGiftBtn");
    game.Picture("UIEnergyGift");
    Buy(game);
    game.PressHud("UIHud/EnergyGiftBtn");
    EXPECT_EQ(game.TextOf("AvailableText"), Format(Localization::Get("UIEnergyGift_Available"), "1/2"));
    Buy(game);
    EXPECT_FALSE(game.HasHudButton("EnergyGiftBtn"));
    EXPECT_FALSE(ShopPopManager::CheckPop(ShopPopManager::PopPriority::EnergyGift, false));

    game.Pass(ShopGame::Hours(14));
    EXPECT_TRUE(game.HasHudButton("EnergyGiftBtn"));
}

TEST(Gifts, AnOfferCoversTheEnergyWindowWhenDiamondsAreShortAndGivesItBack)
{
    ShopGame game(6);
    HeartManager::Instance->SetBuyTimes(5);
    HeartManager::Instance->SetHeartCount(50);
    game.User().UseDiamond(game.User().Diamond(), "Test");
    game.PressHud("UIResPanel/ButtonHeart");
    game.Press("BuyBtn");
    ASSERT_EQ(game.Pop(), "UIStarterGift");
    Buy(game);
    EXPECT_EQ(game.Pop(), "UIGetMoreHeart");
    EXPECT_EQ(game.User().Diamond(), 200);
}

TEST(Gifts, AWindowThatEndsInAnOfferIsLeftByTwoEscapes)
{
    ShopGame game(6);
    for (const char* window : {"UIShop", "UIGetMoreHeart"}) {
        StartGiftManager::PredayLogic();
        SetPocketMoney();
        game.Open(window);
        PressEscape(game);
        EXPECT_EQ(game.Pop(), "UIStarterGift") << window;
        PressEscape(game);
        EXPECT_EQ(game.Pop(), "") << window;
    }
}

TEST(Booster, ItsButtonComesWithALevelUpOnTheBoard)
{
    ShopGame game(15);
    game.OpenBoard();
    game.User().AddMergeExp(MergeLevelManager::Instance->GetLevelExp(15), "Test", true);
    WaitUntilClickable(game, "UILevelUp");
    EXPECT_NO_THROW(game->ScreenPointOf("UIMergeTop/ButtonEnergyBooster"));
}

TEST(Booster, IsIntroducedOnceAndThenSwitchedFromTheBoard)
{
    ShopGame game(16, Game::WithPictures);
    TaskDailyRewardManager::Instance->StartCountDown(); // so that it isn't announced
    game.Restart();
    game.Enter();
    game.CloseOthers("UIEnergyBoosterInfo");
    WaitUntilClickable(game, "UIEnergyBoosterInfo");
    game.Picture("UIEnergyBoosterInfo");
    game.Press("Continue");
    game.Picture("UIEnergyBooster_On");
    game.Press("m_buttonSwitch");
    game.Picture("UIEnergyBooster_Off");
    game.Press("m_buttonClose");

    game.Restart();
    game.Enter();
    game.CloseOthers();
    game.OpenBoard();
    EXPECT_FALSE(EnergyBoosterManager::Instance->IsBoosterOpen());
    game.PressHud("UIMergeTop/ButtonEnergyBooster");
    game.Press("m_buttonSwitch");
    game.Press("m_buttonClose");
    const int energy = HeartManager::Instance->HeartCount();
    game.Tap({3, 3});
    game.Tap({3, 3});
    EXPECT_EQ(HeartManager::Instance->HeartCount(), energy - 2);
}

} // namespace fernhill::tests
