// Every paid offer against every end of a purchase.

#include "game/core/app/MergeApp.h"
#include "game/core/app/hubs/ShopHub.h"
#include "game/core/player/GlobalVars.h"
#include "game/core/text/Localization.h"
#include "game/events/ladder/InfiniteRewardManager.h"
#include "game/little_games/game/LittleGameManager.h"
#include "game/shop/adverts/ExemptAdsManager.h"
#include "game/shop/gifts/EnergyGiftManager.h"
#include "game/shop/gifts/StartGiftManager.h"
#include "game/shop/gifts/WeeklyGiftManager.h"
#include "game/shop/purchase/ShopManager.h"
#include "game/shop/store/PurseText.h"
#include "play/pass/PassGame.h"
#include "services/purchase/PocketMoney.h"

namespace fernhill::tests {

namespace {

using OrderState = GamePurchase::OrderState;

// One row of the table behind the tests: how to reach an offer, what it pays and how to tell that
// it took effect. The fixture checks renew, reveal and isMarked before it calls them, so a row may
// leave them empty.
struct Offer {
    std::string name, window, button;
    // Expect multiplies this by the deliveries it was told of. With 150, no delivery must leave
    // the balance as it was and one must add exactly 150.
    int diamonds;                        // among its goods
    std::string source;                  // that its order records
    std::function<bool()> isMarked = {}; // its own step has run
    std::function<void()> renew = {};    // makes it available, also again
    std::function<void()> reveal = {};   // once its window is open
    int day = 0;                         // after Monday
    // What isMarked has to answer after the crash and re-delivery. It is false where the goods
    // still come but the mark for the day doesn't.
    bool isMarkedLate = true;            // also by a re-delivery

    friend void PrintTo(const Offer& offer, std::ostream* out) { *out << offer.name; }
};

// The kind names both the window and the source: "MixGift" gives "UIMixGift" and "MixGiftInHud".
// The day reaches the game's start date, so 2 opens the game on a Wednesday.
Offer Weekly(const std::string& kind, int diamonds, int day)
{
    return {.name = kind,
            .window = "UI" + kind,
            .button = "BuyBtn",
            .diamonds = diamonds,
            .source = kind + "InHud",
            .isMarked = &WeeklyGiftManager::BoughtToday,
            .renew = [] { DB::DeleteKey("WeeklyGift_BoughtToday"); },
            .day = day,
            .isMarkedLate = false};
}

// Must run before OpenOffer waits for the bundle requests, so that a bundle requested here has
// arrived when the window opens.
void RenewStarterGift()
{
    StartGiftManager::SetClosed(false);
    MapState::CheckBundle("ui/ui_startergift", true, false);
}

// Each purchase finds a season without this ticket.
Offer PassTicket(const std::string& name, const std::string& window, const std::string& button, int diamonds)
{
    // Golden is marked by IsVip, Grand and Upgrade by IsSuperVip. The name is captured by value
    // because these functions run long after this call has returned.
    return {
        .name = name,
        .window = window,
        .button = button,
        .diamonds = diamonds,
        .source = "BattlePassInHud",
        .isMarked = [name] { return name == "Golden" ? PassGame::Season().IsVip() : PassGame::Season().IsSuperVip(); },
        .renew =
            [name] {
                // A whole new season replaces the old one, which drops the ticket bought at the
                // previous end. Upgrade begins with a paid season, since its window sells the step
                // from there.
                PassGame::Season() = {.finishTicks = BattlePassManager::GetFinishTick(), .paid = name == "Upgrade"};
                // Saved, because some ends kill the game and the next start has to find this
                // season.
                PassGame::Season().Save();
            }};
}

// The reset comes first: the row takes level 1 as its mark, so a level kept from the last purchase
// would look like a new one. The 80 put in afterwards are the diamonds that the row expects back.
void FillFirstPig()
{
    PassGame::Bank().ResetData();
    PassGame::Bank().OnDev(80);
}

// Puts the player right before the paid pack: two rewards are taken, and the purchase makes it
// three, which is the row's mark. The count is written after Reset and before OnInit, so that
// neither an old count nor a cleared one is left in place.
void ReachPaidPack()
{
    DB::SetInt("MergeLevel", 10);
    InfiniteRewardManager::Reset();
    DB::SetInt("InfiniteReward_GetCount", 2);
    InfiniteRewardManager::Instance->OnInit();
}

// Looked up on every call and not kept, as the test kills and restarts the game between its uses.
LittleGameCtrl& LittleGame()
{
    return *LittleGameManager::Instance->GameCtrl;
}

// No package is ever listed, so the test shows the first one itself.
void RevealPackage()
{
    ShopGame::Part("FlashSales")->SetActive(false);
    ShopGame::Part("Shop_PackageSmall")->SetActive(true);
}

// GoogleTest asks for this list before any test runs, when there is no game yet. So the rows hold
// functions for later and read nothing from the managers here.
std::vector<Offer> AllOffers()
{
    return {
        {"Diamonds", "UIShop", "DiamondItem2/BuyBtn", 130, "HUD"},
        {"Package", "UIShop", "Shop_PackageSmall/BuyBtn", 150, "InMap",
         [] { return DB::HasKey("BuyCountShop_PackageSmall"); }, [] { DB::DeleteKey("BuyCountShop_PackageSmall"); },
         &RevealPackage},
        {"Novice", "UINoviceGift", "BuyBtn", 250, "NoviceGiftInHud",
         [] { return DB::HasKey("BuyCountShop_PackageNovice"); }, [] { DB::DeleteKey("BuyCountShop_PackageNovice"); }},
        {"Starter", "UIStarterGift", "BuyBtn", 200, "StartGiftInHud", &StartGiftManager::Closed, &RenewStarterGift},
        {"Energy",
         "UIEnergyGift",
         "BuyBtn",
         30,
         "EnergyGiftInHud",
         [] { return EnergyGiftManager::BuyCount() > 0; },
         &EnergyGiftManager::PredayLogic,
         {},
         0,
         false},
        Weekly("RefillGift", 105, 0),
        Weekly("ScissorGift", 70, 1),
        Weekly("MixGift", 95, 2),
        {.name = "AdsCard",
         .window = "UIExemptAdsCard",
         .button = "BuyButton",
         .diamonds = 60,
         .source = "InMap",
         .isMarked = [] { return DB::HasKey("ExemptAdsLoseTime"); },
         .renew =
             [] {
                 // Without this the card from the previous end would still count as bought, and a
                 // cancelled purchase would seem marked.
                 DB::DeleteKey("ExemptAdsLoseTime");
                 MapState::CheckBundle("ui/ui_exemptadscard", true, false);
             }},
        PassTicket("Golden", "UIBattlePassSuperTicket", "m_buttonBuyVip", 100),
        PassTicket("Grand", "UIBattlePassSuperTicket", "m_buttonBuySuper", 300),
        PassTicket("Upgrade", "UIBattlePassUpgrade", "m_buttonBuySuper", 200),
        {.name = "Piggy",
         .window = "UIPiggyBank",
         .button = "BuyButton",
         .diamonds = 80,
         .source = "PiggyBankInHud",
         .isMarked = [] { return PassGame::Bank().CurrentLevel() == 1; },
         .renew = &FillFirstPig},
        {.name = "Ladder",
         .window = "UIInfiniteReward",
         .button = "Reward0/PayBtn",
         .diamonds = 45,
         .source = "InfiniteRewardInHud",
         .isMarked = [] { return InfiniteRewardManager::GotRewardCount() == 3; },
         .renew = &ReachPaidPack},
        {.name = "LittleGame",
         .window = "UIBallGift",
         .button = "m_buttonBuy",
         .diamonds = 20,
         .source = "BallGift_Forest",
         .isMarked = [] { return LittleGame().HasBuyGift(); },
         .renew = [] { LittleGame().gameArchive().m_nBuyGift = 0; }},
        {.name = "LittleGameEnergy",
         .window = "UILittleGameEnergyGift",
         .button = "m_buttonBuy",
         .diamonds = 30,
         .source = "LittleGameEnergyGift_Forest",
         .isMarked = [] { return LittleGame().HasBuyEnergyGift(); },
         .renew = [] { LittleGame().gameArchive().buyEnergyGift = false; }},
    };
}

// Starts a game for one offer. OpenOffer, or Begin which calls it, notes the diamonds and
// purchases, and Expect measures from there. So every end needs one of them first, or it would
// count the deliveries of the end before.
class EveryOffer : public testing::TestWithParam<Offer> {
protected:
    void OpenOffer()
    {
        // Fills the purse again, which the end with too little money leaves empty.
        SetPocketMoney();
        PassGame::OpenFeatures(game);
        if (offer.renew)
            offer.renew();
        game.RunUntil(&GameBundleManager::IsRequestClear);
        // A known value before the window opens. The test then sees whether the offer has put its
        // own source there; for rows that expect "InMap" it simply has to stay.
        GlobalVars::PurchaseSource = "InMap";
        game.Open(offer.window);
        if (offer.reveal)
            offer.reveal();
        game.Run(0.1);
        // Read last, so that nothing that renewing or opening has changed counts as a delivery.
        m_diamonds = game.User().Diamond();
        m_purchases = GamePurchase::PurchaseCount();
    }

    // Returns right after the tap, with the store's question still unanswered; the caller chooses
    // the end.
    void Begin()
    {
        OpenOffer();
        game.Touch(offer.button);
    }

    // The title is compared through its key, so the check holds in whatever language is set. A
    // wrong title is reported, but the box is still closed and the later ends can go on.
    void DismissMessage(const std::string& titleKey)
    {
        WaitUntilClickable(game, "UIMessageBox");
        const Ref<Node> box = UIWindowManager::Instance->TryGetWindow("UIMessageBox")->transform;
        EXPECT_EQ(box->FindDeep("TextTitle")->Get<Label>()->Text(), Localization::Get(titleKey));
        game.Click("UIMessageBox/ButtonCenter");
    }

    // The goods came so many times, and nothing is left open or locked.
    void Expect(const char* end, int deliveries, bool isMarked)
    {
        // Puts the name of the end into each failure below, which would otherwise look alike for
        // all of them.
        SCOPED_TRACE(end);
        game.CollectRewards();
        // For Golden with its 100 diamonds, one delivery must give 100; 200 would mean that it
        // came twice.
        EXPECT_EQ(game.User().Diamond() - m_diamonds, deliveries * offer.diamonds);
        EXPECT_EQ(GamePurchase::PurchaseCount() - m_purchases, deliveries);
        // An offer without a mark compares the expected value with itself, so this passes for it.
        EXPECT_EQ(offer.isMarked ? offer.isMarked() : isMarked, isMarked);
        EXPECT_FALSE(ShopManager::IsBuying() || IsWindowUp("UIWaitting") || IsWindowUp("UIMessageBox"));
        // The offer's own window may still be open, or already be gone. Either way the next
        // OpenOffer starts from the bare map.
        while (Windows().CurrentPop())
            Windows().ClosePop();
        game.RunUntil([] { return GameApp::Instance->CanControl() && HudManager::Instance->IsShowOver(); });
    }

    const Offer& offer = GetParam();
    // Has to stay below offer: members are initialised in the order of declaration, and this one
    // reads offer.day.
    ShopGame game{8, Game::NoPictures, offer.day};

private:
    int m_diamonds = 0, m_purchases = 0;
};

} // namespace

// Runs through the ends in one game, so what one end leaves behind meets the next.
TEST_P(EveryOffer, DeliversOnceOrNotAtAllAtEveryEnd)
{
    Begin();
    EXPECT_EQ(GlobalVars::PurchaseSource, offer.source);
    AnswerStore(game, "CancelBtn");
    DismissMessage("Purchase_TipTitle_Canceled");
    Expect("a no", 0, false);

    // Begin won't do here: OpenOffer fills the purse, so it has to be emptied between opening and
    // tapping.
    OpenOffer();
    SetPocketMoney(0);
    game.Touch(offer.button);
    AnswerStore(game, "LaterBtn");
    Expect("too little money", 0, false);

    OpenOffer();
    // Worked out before the first tap and used for both, so the second lands on the same spot
    // whatever has come up over the button.
    const Vec2 button = Canvas::OnScreen(*game.Part(offer.button)).Center();
    for (const auto phase : {Finger::Phase::Began, Finger::Phase::Ended, Finger::Phase::Began, Finger::Phase::Ended})
        game->Touch(phase, button);
    // A different purchase, asked for while the first is under way. It must be turned away too, as
    // Expect allows one delivery.
    ShopManager::Buy(ShopManager::BuyPiggyBank(1, 1000), "Payment:Second", nullptr);
    EXPECT_TRUE(Windows().CurrentPop() && IsWindowUp("UIWaitting"));
    TakePurchase(game);
    Expect("double tap", 1, true);

    Begin();
    WaitUntilClickable(game, "UISecondConfirmation");
    // The offer's window goes while the store still asks, so the delivery can't depend on it.
    UIWindowManager::Instance->TryGetWindow(offer.window)->DestoryWindow();
    TakePurchase(game);
    Expect("window gone", 1, true);

    Begin();
    // The balance from before the crash still counts, so what was saved and what is re-delivered
    // must make one delivery together.
    TakePurchaseAndCrash(game);
    game.RunToMap();
    WaitUntilClickable(game, "UINewItem");
    Expect("killed and re-delivered", 1, offer.isMarkedLate);

    Begin();
    TakePurchase(game);
    // No reward window is tapped before the kill. The goods and the mark must be there after the
    // start, even for offers that a re-delivery leaves unmarked.
    game.Kill();
    game.Enter();
    Expect("complete, then killed", 1, true);

    // Kept for the end, so that no successful purchase has to follow it.
    EndPurchasesAs(OrderState::Error);
    Begin();
    DismissMessage("Purchase_TipTitle_Error");
    Expect("error", 0, false);
}

TEST_P(EveryOffer, ShowsThePurse)
{
    OpenOffer();
    const Ref<PurseText> purse = Windows().CurrentPop()->transform->GetInChildren<PurseText>();
    // Stops the test here, since the next line would follow a null reference.
    ASSERT_TRUE(purse);
    EXPECT_NE(purse->GetNode().Get<Label>()->Text().find(PocketMoney::TextOf(PocketMoney::Balance())),
              std::string::npos);
}

// The names become part of the test names, so they must be unique and made of letters, digits or
// underscores.
INSTANTIATE_TEST_SUITE_P(Shop, EveryOffer, testing::ValuesIn(AllOffers()),
                         [](const auto& info) { return info.param.name; });

} // namespace fernhill::tests
