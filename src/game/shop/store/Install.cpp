/*
 * Wires the purchase layer into the game's hubs: reward kinds, windows, content checks, start-up
 * steps and facts about the player. InstallStore mostly hands over callbacks; one of them,
 * CreatePurchases, creates the purchase object and gives AskPlayer to the play-money store as the
 * way to settle an order. While a purchase covers the screen, ShownWaitingWindow is the shared
 * test, both for clearing the view when an order starts and for refusing the back key.
 */
#include "game/shop/store/Install.h"

#include "game/board_ui/bar/popups/Confirmations.h"
#include "game/core/app/MergeApp.h"
#include "game/core/app/hubs/BoardHub.h"
#include "game/core/app/hubs/BootHub.h"
#include "game/core/app/hubs/ContentHub.h"
#include "game/core/app/hubs/PlayerFacts.h"
#include "game/core/text/Localization.h"
#include "game/shop/store/PurseText.h"
#include "game/shop/store/RewardGive.h"
#include "game/shop/store/StoreCheck.h"
#include "game/shop/store/UIWaitting.h"
#include "services/purchase/MergePurchaseAnalytics.h"
#include "services/purchase/PlayMoneyStore.h"
#include "services/purchase/PocketMoney.h"
#include "ui/windows/UIWindowTypes.h"

namespace fernhill {

namespace {

using OrderState = GamePurchase::OrderState;

// The order ends only once the question is hidden: until then its pop-up would close whatever the offer opens. Too
// little money counts as declined, which nobody reports again: the question has said it.
Task<OrderState> AskPlayer(PurchaseSetting::PurchaseItem item, int purse)
{
    const int price = PocketMoney::StarsFor(item.price);
    // A purse that equals the price is enough: 80 against 80 can pay and leaves 0.
    const bool canPay = price <= purse;
    const UISecondConfirmation::Offer offer{
        .imgName = item.itemImgPath.empty() ? "Icon_Gift" : item.itemImgPath,
        .title = Localization::Get("Store_Title"),
        .text = Format(Localization::Get(canPay ? "Store_Question" : "Store_Short"), Localization::Get(item.name),
                       item.priceStr, PocketMoney::TextOf(purse), PocketMoney::TextOf(purse - price)),
        .buttonText = Localization::Get(canPay ? "Store_Take" : "Store_Later")};
    // Shared between this coroutine and the button's callback, so the flag lives as long as either
    // of them. It stays false unless the player takes the offer.
    const auto isTaken = std::make_shared<bool>(false);
    const Ref<UISecondConfirmation> question = Windows().Get<UISecondConfirmation>();
    if (canPay)
        question->PopOffer(offer, [isTaken] { *isTaken = true; });
    else
        question->PopOutOfReach(offer);
    co_await NextFrame(); // a pop-up that is asked for during another one's change opens after it
    // An empty reference ends the wait too, otherwise the order would hang on a window that no
    // longer exists.
    co_await Until([question] { return !question || question->IsGone(); });
    // The flag is false both for a question that was closed and for a price out of reach, so
    // canPay tells these apart: Cancel for the first, PaymentDeclined for the second.
    co_return *isTaken ? OrderState::Complete : canPay ? OrderState::Cancel : OrderState::PaymentDeclined;
}

// Null while the waiting window isn't active. Asking IsActive first means that Get runs only for a
// window on show.
Ref<UIWaitting> ShownWaitingWindow()
{
    UIWindowManager& windows = *UIWindowManager::Instance;
    return windows.IsActive<UIWaitting>() ? windows.Get<UIWaitting>() : nullptr;
}

void CreatePurchases(GameApp& app)
{
    GamePurchase& purchases = app.Create<GamePurchase>();
    GameSDKManager::Prepare<PlayMoneyStore>(&AskPlayer);
    GamePurchase::SetSupplementCondition([] { return MergeApp::RealInstance().CanSupplement(); });
    app.Services().Fill("Purchases", &GamePurchase::Update);

    purchases.OnBuyStart.Add([](const GamePurchase::PurchaseOrder&) {
        if (const Ref<UIWaitting> waiting = ShownWaitingWindow())
            waiting->MakeWayForStore();
    });
}

} // namespace

void InstallStore(GameHubs& hubs)
{
    RegisterKinds<PurchaseSetting::IReward, RewardGive>();
    RegisterComponent<PurseText>("PurseText");
    RegisterWindow<UIWaitting>();
    ContentHub::Instance->CheckFields<PurchaseSetting>();
    // The table is looked up when the check runs, not while it is registered here.
    ContentHub::Instance->checks.push_back([] { return CheckStoreItems(*PurchaseSetting::Instance); });

    BootHub::Instance->adapters.Fill("Purchases", &CreatePurchases);
    BootHub::Instance->purchases.Fill("MergePurchaseAnalytics",
                                      [](GameApp&) { GamePurchase::SetPurchaseAnalytics<MergePurchaseAnalytics>(); });
    hubs.startManagers.Fill("GamePurchase", [](GameSession&) {
        GamePurchase::LoadData();
        PocketMoney::Open();
    });
    BoardHub::Instance->OnOrderStars.Add(&PocketMoney::Earn);
    // While the waiting window is up, pop-ups refuse the back key. The store's question is the
    // exception, as the purchase waits for it to close.
    hubs.backKeyRefused.Fill(
        "UIWaitting", [](UIWindow& pop) { return ShownWaitingWindow() && !dynamic_cast<UISecondConfirmation*>(&pop); });

    PlayerFacts& facts = *PlayerFacts::Instance;
    // The functions themselves are handed over, not their results, so each reader gets the figure
    // of that moment.
    facts.PurchaseCount.Fill(&GamePurchase::PurchaseCount);
    facts.TotalPurchase.Fill(&GamePurchase::TotalPurchase);
    facts.TotalPayByConfigPrice.Fill(&GamePurchase::TotalPayByConfigPrice);
    facts.IsEarlyPurchaseUser.Fill(&GamePurchase::IsEarlyPurchaseUser);
}

} // namespace fernhill
