#pragma once

#include "services/ads/AdsPlaySetting.h"
#include "services/purchase/PlayMoneyStore.h"
#include "services/purchase/PocketMoney.h"
#include "support/Game.h"
#include "ui/windows/UIWindow.h"

// The player at the store's question and in front of an advert. Call these after the tap that starts the purchase or
// the advert; they return when it is over.
namespace fernhill::tests {

inline bool IsWindowUp(std::string_view name)
{
    const Ref<UIWindow> window = UIWindowManager::Instance->TryGetWindow(name);
    return window && (window->Activite() || window->State() == UIWindow::UIWindowState::Hiding);
}

inline void WaitUntilClickable(Game& game, std::string_view name)
{
    game.RunUntil([name] {
        const Ref<UIWindow> window = UIWindowManager::Instance->TryGetWindow(name);
        return window && window->State() == UIWindow::UIWindowState::Show;
    });
    game.Run(0.6); // one that has come by itself takes no click at first
}

inline void PressEscape(Game& game)
{
    game.PressKey(Key::Back);
    game.Run(1);
}

// A window takes no clicks while it plays something.
inline void WaitUntilUnlocked(Game& game)
{
    game.RunUntil([] { return !Windows().CurrentPop()->IsEventLocked(); });
    game.Run(0.5);
}

// ---- The store

inline void SetPocketMoney(int stars = PocketMoney::Limit)
{
    PocketMoney::Pay(PocketMoney::Balance());
    PocketMoney::Earn(stars);
}

inline void AnswerStore(Game& game, const std::string& button)
{
    WaitUntilClickable(game, "UISecondConfirmation");
    game.Click("UISecondConfirmation/" + button);
    game.RunUntil([] { return !GamePurchase::IsBuying(); });
}

inline void TakePurchase(Game& game)
{
    AnswerStore(game, "TakeBtn");
}

inline void CancelPurchase(Game& game)
{
    AnswerStore(game, "CancelBtn");
    WaitUntilClickable(game, "UIMessageBox");
    game.Click("UIMessageBox/ButtonCenter");
    game.RunUntil([] { return !IsWindowUp("UIMessageBox"); });
}

// Takes it, and the game is killed before anything is saved: on the map, the order comes again as a late one.
inline void TakePurchaseAndCrash(Game& game)
{
    WaitUntilClickable(game, "UISecondConfirmation");
    GameApp::Instance->SaveGame(true);
    GameApp::ForeceClearData = true; // no more saves in this run
    TakePurchase(game);
    game.Kill();
}

// Call it before the tap: until the next start the store asks nobody, and ends each order so a frame later.
inline void EndPurchasesAs(GamePurchase::OrderState state)
{
    constexpr auto answer = [](GamePurchase::OrderState given) -> Task<GamePurchase::OrderState> {
        co_await NextFrame();
        co_return given;
    };
    GameSDKManager::Get<PlayMoneyStore>()->SetCheckout(
        [=](const PurchaseSetting::PurchaseItem&, int) { return answer(state); });
}

// ---- Adverts

// No point has a rule until the next start.
inline void SwitchOffAdverts()
{
    AdsPlaySetting::Instance->logicUnits.clear();
}

inline void CloseAdvert(Game& game, const std::string& button)
{
    game.Click("UIMockADS/" + button);
    game.RunUntil([] { return !IsWindowUp("UIMockADS"); });
}

// A rewarded one, to its end.
inline void WatchAdvert(Game& game)
{
    constexpr double Seconds = 5;
    WaitUntilClickable(game, "UIMockADS");
    game.Run(Seconds);
    CloseAdvert(game, "CollectBtn");
}

// Closes a rewarded one too early, or an interstitial.
inline void SkipAdvert(Game& game)
{
    WaitUntilClickable(game, "UIMockADS");
    CloseAdvert(game, "CancelBtn");
}

} // namespace fernhill::tests
