/*
 * Runs the gift windows that offer a pack for sale and a free pack that opens once the first is
 * bought. The base class asks GetGift() for the code, reward lists and flags whenever it needs
 * them and turns them into button states, while subclasses supply that data and forward Buy() and
 * Claim() to the live game. OnUpdate() notices the end of a purchase by comparing the current flag
 * with the one from the last fill, and then fills the window again. The game's gift adds a
 * background and a tip with two item icons.
 */
#include "game/little_games/windows/GiftWindows.h"

#include "framework/helpers/AppExtensions.h"
#include "framework/states/StateUI.h"
#include "game/board/items/MergeDataManager.h"
#include "game/core/device/TouchEventManager.h"
#include "game/core/tables/LittleGameSettingData.h"
#include "game/core/text/Tip.h"
#include "game/little_games/game/LittleGameManager.h"
#include "game/little_games/game/LittleGameScreens.h"
#include "services/purchase/GamePurchase.h"

namespace fernhill {

namespace {

LittleGameCtrl& Game()
{
    return LittleGameManager::Instance->Live();
}

// The slots set the count: a list with fewer rewards than slots makes at() throw
// std::out_of_range, and rewards beyond the last slot are not shown.
void Fill(const Children<UIRewardItemModule>& slots, const std::vector<MergeReward>& rewards)
{
    for (size_t i = 0; i < slots.size(); ++i)
        slots[i]->Refresh(rewards.at(i));
}

// What the gift helps to get: the ball, or the two grandest targets. Chain games say it without a tip.
std::vector<int> TipItems()
{
    // One ball is returned twice because ShowTip() reads an item for each of its two icons.
    if (const auto* ball = dynamic_cast<const LittleGameConfig_Ball*>(&Game().Config))
        return {ball->balls.front(), ball->balls.front()};
    if (const auto* collect = dynamic_cast<const LittleGameConfig_CollectItem*>(&Game().Config)) {
        // The last two entries are taken, so the config needs at least two targets: with ids 11,
        // 12, 13 and 14 the tip shows 13 and 14.
        const auto& targets = collect->collectConfigs;
        return {targets.end()[-2].itemId, targets.end()[-1].itemId};
    }
    return {};
}

} // namespace

// ---- What both have in common

TwoPartGiftWindow::TwoPartGiftWindow(int slots)
    : m_buyRewards(m_panelBuy, "Item_", 1, slots), m_freeRewards(m_panelFree, "Item_", 1, slots)
{
}

void TwoPartGiftWindow::OnCreate()
{
    m_buttonMask->OnClick({this, &TwoPartGiftWindow::OnBackKey});
    m_buttonClose->OnClick({this, &TwoPartGiftWindow::OnBackKey});
    // The grey and locked buttons share the handlers of their live twins. The handler asks for the
    // gift again and answers with a tip when the action isn't possible.
    m_buttonBuy->OnClick({this, &TwoPartGiftWindow::OnBuy});
    m_buttonGrey->OnClick({this, &TwoPartGiftWindow::OnBuy});
    m_buttonFree->OnClick({this, &TwoPartGiftWindow::OnFree});
    m_buttonLocked->OnClick({this, &TwoPartGiftWindow::OnFree});
}

void TwoPartGiftWindow::OnPreShow()
{
    const Gift gift = GetGift();
    m_wasBought = gift.isBought;
    const std::string price = GamePurchase::GetStorePurchaseString(gift.code);
    m_textPrice->SetText(price);
    m_textPriceGrey->SetText(price);
    SetActive(m_buttonBuy, !gift.isBought);
    SetActive(m_buttonGrey, gift.isBought);
    SetActive(m_buttonFree, gift.isBought);
    SetActive(m_buttonLocked, !gift.isBought);
    m_imageLocked->SetActive(!gift.isBought);
    Fill(m_buyRewards, gift.buyRewards);
    Fill(m_freeRewards, gift.freeRewards);
}

void TwoPartGiftWindow::OnUpdate()
{
    // Once the game is no longer active nothing below is read, so the countdown and buttons keep
    // their last state.
    if (!LittleGameManager::Instance->IsActive())
        return;
    m_textCountdown->SetText(Game().GetCountdownStr());
    // The call is virtual, so a subclass's version runs in full: in GameGiftWindow it also hides
    // an open tip and replaces the touch subscription.
    if (GetGift().isBought != m_wasBought) // the purchase has ended
        OnPreShow();
}

void TwoPartGiftWindow::OnBuy()
{
    GetGift().isBought ? Tip::Show("UI_CollectItemGift_HasBuy") : Buy();
}

void TwoPartGiftWindow::OnFree()
{
    const Gift gift = GetGift();
    if (!gift.isBought)
        return Tip::Show("UI_CollectItemGift_NotBuy");
    // After the claim the same button closes the window. The menu is refreshed in both cases.
    gift.isClaimed ? CloseThis() : Claim();
    LittleGameScreens::Current().RefreshMenuWindow();
}

// ---- The game's gift

void GameGiftWindow::OnCreate()
{
    TwoPartGiftWindow::OnCreate();
    m_buttonTip1->OnClick([this] { ShowTip(m_tipPos1); });
    m_buttonTip2->OnClick([this] { ShowTip(m_tipPos2); });
}

void GameGiftWindow::OnPreShow()
{
    TwoPartGiftWindow::OnPreShow();
    SetSprite(m_imageBg, Game().Theme().GetGiftBg());
    SetActive(m_buttonTip1, !TipItems().empty());
    SetActive(m_buttonTip2, !TipItems().empty());
    m_panelTip->SetActive(false);
    m_touches = TouchEventManager::Instance->OnTouchBegin.Subscribe(
        {this, [this](const Finger&) { m_panelTip->SetActive(false); }});
}

void GameGiftWindow::OnPreHide()
{
    // An empty subscription replaces the old one, so a hidden window no longer reacts to touches.
    // OnPreShow() subscribes again.
    m_touches = {};
}

// Needs one id from TipItems() for each icon. Where that list is empty, OnPreShow() has hidden
// both tip buttons, so no click leads here.
void GameGiftWindow::ShowTip(Ref<Node> place)
{
    const std::vector<int> items = TipItems();
    for (size_t i = 0; i < m_tipIcon.size(); ++i)
        SetSprite(m_tipIcon[i], MergeDataManager::Instance->GetItemIcon(items.at(i)));
    m_panelTip->SetWorldPosition(place->WorldPosition());
    m_panelTip->SetActive(true);
}

TwoPartGiftWindow::Gift GameGiftWindow::GetGift() const
{
    const LittleGameCtrl::Gift gift = Game().GetGift();
    return {gift.code, gift.buyRewards, gift.freeRewards, Game().HasBuyGift(), Game().HasClaimFreeGift()};
}

void GameGiftWindow::Buy()
{
    Game().BuyGift();
}

void GameGiftWindow::Claim()
{
    Game().ClaimFreeGift();
}

// ---- The energy gift

TwoPartGiftWindow::Gift UILittleGameEnergyGift::GetGift() const
{
    const LittleGameSettingData& table = *LittleGameSettingData::Instance;
    return {table.energyGiftCode, table.energyBuyRewards, table.energyFreeRewards, Game().HasBuyEnergyGift(),
            Game().HasClaimFreeEnergyGift()};
}

void UILittleGameEnergyGift::Buy()
{
    Game().BuyEnergyGift();
}

void UILittleGameEnergyGift::Claim()
{
    Game().ClaimFreeEnergyGift();
}

} // namespace fernhill
