/*
 * Carries a paid offer from the tap to its delivery, and delivers orders that come in late. Buy
 * turns a PaidOffer into an order, shows the waiting window and hands the result to Finish, which
 * credits the gives, runs the offer's step and saves. OnSupplement has no such step at hand, so it
 * credits what the order carries and finds the offer again by product id or purchase source.
 * GlobalVars::PurchaseSource is shared state: an offer's own source overwrites it, and an offer
 * without one uses what is there.
 */
#include "game/shop/purchase/ShopManager.h"

#include "framework/app/GameApp.h"
#include "framework/states/StateUI.h"
#include "framework/wiring/MessageCenter.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/core/app/GameSession.h"
#include "game/core/app/MessageName.h"
#include "game/core/app/hubs/ShopHub.h"
#include "game/core/player/GlobalVars.h"
#include "game/core/text/Localization.h"
#include "game/hud/Places.h"
#include "game/hud/energy/UIGetMoreHeart.h"
#include "game/hud/messages/UIMessageBox.h"
#include "game/shop/adverts/ExemptAdsManager.h"
#include "game/shop/store/RewardGive.h"
#include "game/shop/store/UIWaitting.h"

namespace fernhill {

namespace {

using OrderState = GamePurchase::OrderState;
using PurchaseOrder = GamePurchase::PurchaseOrder;

constexpr char DiamondSource[] = "HUD"; // of diamond packs, which can be bought without limit

PurchaseOrder OrderOf(const PaidOffer& offer)
{
    if (!offer.purchaseSource.empty())
        GlobalVars::PurchaseSource = offer.purchaseSource;
    // Blank only if neither the offer nor an earlier screen named a source, which is what the
    // logged text says. The order still goes ahead, under Default.
    if (IsBlank(GlobalVars::PurchaseSource)) {
        Log::Error("PurchaseManager", "没有设置 GlobalVars.PurchaseSource ");
        GlobalVars::PurchaseSource = "Default";
    }
    PurchaseOrder order = GamePurchase::Buy(offer.purchaseCode, GlobalVars::PurchaseSource).Order();
    order.gives = GivesOf(offer.gives);
    order.offerEnd = offer.end;
    order.type = offer.isSubscription ? GamePurchase::OrderType::Subscription : GamePurchase::OrderType::Normal;
    return order;
}

void Credit(const PurchaseOrder& order, const std::string& source)
{
    for (const auto& give : order.gives)
        give->Accept(source);
}

// The waiting window goes first, so that an error in an offer's step can't leave it on the screen.
void Finish(const PurchaseOrder& order, const std::string& creditSource, const Callback<>& onCredited)
{
    if (Windows().IsActive<UIWaitting>())
        Windows().Hide<UIWaitting>();

    if (order.state == OrderState::Complete) {
        // Gives first, then the offer's step, then the refresh, and the save last, so that the
        // stored game holds both the goods and the changes made by the step.
        Credit(order, creditSource);
        onCredited();
        MessageCenter::SendMessage(MessageName::ON_SHOP_REFRESH);
        GameApp::Instance->SaveGame(true);
    } else if (order.state == OrderState::Cancel) {
        UIMessageBox::Note(Localization::Get("Purchase_TipTitle_Canceled"), Localization::Get("Purchase_Tip_Canceled"))
            ->ShowMessage();
    } else if (order.state == OrderState::Error) {
        UIMessageBox::Note(Localization::Get("Purchase_TipTitle_Error"), Localization::Get("Purchase_Tip_Error"))
            ->ShowMessage();
    }
}

void CountPackage(const std::string& localizationKey)
{
    const std::string countKey = "BuyCount" + localizationKey;
    DB::SetInt(countKey, DB::GetInt(countKey) + 1);
    // Sent after the count is stored, so that listeners read the new number.
    MessageCenter::SendMessage(MessageName::ON_SHOP_REFRESH);
}

bool SupplementPackage(const std::string& productId)
{
    // A copy, so that the novice gift can be searched along with the packages without changing the
    // settings table.
    std::vector<ShopSettingData::PackageItem> packages = ShopSettingData::Instance->PackageItems;
    packages.push_back(ShopSettingData::Instance->noviceGiftItem);
    for (const ShopSettingData::PackageItem& package : packages) {
        const PurchaseSetting::PurchaseItem* const item = PurchaseSetting::GetPurchaseItem(package.purchaseCode);
        if (item && item->purchaseId == productId)
            return CountPackage(package.localizationKey), true;
    }
    return false;
}

bool SupplementBySource(const PurchaseOrder& order)
{
    for (const auto& [offer, step] : ShopHub::Instance->supplementBySource) {
        // A prefix match, because SourceOf appends the place: PiggyBankInGame still starts with
        // PiggyBank.
        if (order.purchaseSource.starts_with(offer))
            return Guarded(offer, [&] { step(order.purchaseSource, order.offerEnd); }), true;
    }
    // A diamond pack needs no step of its own; its gives are the whole delivery.
    return order.purchaseSource == DiamondSource;
}

// One product id may name several offers. False when no offer knows the order.
bool SupplementOffers(const PurchaseOrder& order)
{
    const auto names = [&](const char* word) { return order.purchaseId.find(word) != std::string::npos; };
    const bool isPass = names("battlepass"), isPig = names("piggy"), isAdvertCard = names("freeads");
    const Slots<>& steps = ShopHub::Instance->supplement;
    if (isPass) {
        // The longer names are tested first, since both contain battlepass and would otherwise be
        // taken for the plain pass.
        steps[names("superbattlepass")     ? "SuperBattlePass"
              : names("upgradebattlepass") ? "UpgradeBattlePass"
                                           : "BattlePass"]();
    }
    if (isPig)
        steps["PiggyBank"]();
    if (isAdvertCard)
        ExemptAdsManager::Instance->Supplement();
    // SupplementPackage and SupplementBySource act as well as answer, and each runs only if
    // nothing before it has matched.
    return isPass || isPig || isAdvertCard || SupplementPackage(order.purchaseId) || SupplementBySource(order);
}

} // namespace

void ShopManager::Buy(PaidOffer offer, std::string creditSource, Callback<> onCredited, Callback<OrderState> onEnd)
{
    // A second call during a purchase ends here, and neither of its callbacks runs.
    if (IsBuying())
        return;
    GamePurchase::PurchasePrepare purchase = GamePurchase::Buy(OrderOf(offer));
    Windows().Get<UIWaitting>()->ShowNormal();
    // Captures copies, since the result may arrive after this call has returned. onEnd runs
    // whatever the state, onCredited only for a completed order. Bound to the game session, so the
    // result doesn't depend on the window that started the purchase.
    purchase.OnComplete({*GameSession::Instance, [=](const PurchaseOrder& order) {
                             Finish(order, creditSource, onCredited);
                             onEnd(order.state);
                         }});
    purchase.Start();
}

// A season ticket has no gives: its own step delivers it.
void ShopManager::OnSupplement(const PurchaseOrder& order)
{
    if (order.gives.empty() && order.purchaseId.find("battlepass") == std::string::npos)
        Log::Error("ShopManager", "PurchaseOrder没有设置具体的奖励内容，补单失败，ID：" + order.purchaseId);
    // The prefix keeps late deliveries apart from direct purchases in the credit source.
    Credit(order, "Supplement:" + order.purchaseSource);
    if (!SupplementOffers(order))
        Log::Error("ShopManager",
                   Format("No offer takes note of {0} from {1}", order.purchaseId, order.purchaseSource));
    if (GameRewardManager::Instance->HasReward()) // over an open pop-up, which comes back afterwards
        GameRewardManager::Instance->Show(UIWindowManager::WindowMode::PopSub);
}

void ShopManager::ShowRewards()
{
    if (GameRewardManager::Instance->HasReward())
        GameRewardManager::Instance->Show(UIWindowManager::WindowMode::Pop);
}

void ShopManager::OnPackageBought(const std::string& localizationKey)
{
    GameRewardManager::Instance->NeedPlayFlyEffect(false);
    ShowRewards();
    CountPackage(localizationKey);
}

std::string ShopManager::SourceOf(const std::string& offerName, SourceDetail detail)
{
    // The energy window wins over the place if the caller asks for that detail. Otherwise
    // PiggyBank becomes PiggyBankInGame on the main board, PiggyBankInSubGame on the little board
    // and PiggyBankInHud elsewhere; with the MainBoard detail the little board counts as InHud
    // too.
    if (detail == SourceDetail::EnergyWindow && dynamic_cast<UIGetMoreHeart*>(Windows().CurrentPop().Get()))
        return offerName + UIGetMoreHeart::GetPurchaseSourceString();
    if (IsMainBoardPlaying())
        return offerName + "InGame";
    return offerName + (detail != SourceDetail::MainBoard && IsLittleBoardPlaying() ? "InSubGame" : "InHud");
}

// ---- Offers

PaidOffer ShopManager::BuyItem(const ShopSettingData::DiamondItem& diamondItem)
{
    PaidOffer offer{
        .purchaseCode = diamondItem.purchaseCode, .gives = diamondItem.rewards, .purchaseSource = DiamondSource};
    // The diamonds go to the front: a pack with rewards A and B gives diamonds, A, B.
    offer.gives.emplace(offer.gives.begin(), MergeReward::RewardType::Diamond, diamondItem.diamondCount);
    return offer;
}

PaidOffer ShopManager::BuyItem(const ShopSettingData::PackageItem& packageItem)
{
    return {.purchaseCode = packageItem.purchaseCode, .gives = packageItem.contents.mergeRewards};
}

PaidOffer ShopManager::Subscription(const ShopSettingData::PackageItem& packageItem)
{
    PaidOffer offer = BuyItem(packageItem);
    offer.isSubscription = true;
    return offer;
}

PaidOffer ShopManager::BuyBattlePass(int purchaseCode)
{
    return {.purchaseCode = purchaseCode};
}

PaidOffer ShopManager::BuyPiggyBank(int purchaseCode, int diamondCount)
{
    return {.purchaseCode = purchaseCode, .gives = {MergeReward(MergeReward::RewardType::Diamond, diamondCount)}};
}

PaidOffer ShopManager::BuyFreeAdsCard(int purchaseCode, const MergeRewards& contents)
{
    return {.purchaseCode = purchaseCode, .gives = contents.mergeRewards};
}

} // namespace fernhill
