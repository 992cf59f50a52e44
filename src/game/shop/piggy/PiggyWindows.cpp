/*
 * Shows the pig and leads through its purchase, reading the state from PiggyBankManager through
 * Bank(). UIPiggyBankFull leads on to UIPiggyBank, whose buy button starts the order; once that is
 * paid, the manager opens UIPiggyBankUpgrade, which ends in UIPiggyBank again. The upgrade window
 * only presents: when it opens, the bank already holds the next pig. Bank() dereferences the
 * instance, so the manager has to exist before a window is shown.
 */
#include "game/shop/piggy/PiggyWindows.h"

#include "framework/helpers/AppExtensions.h"
#include "framework/states/StateUI.h"
#include "game/board/play/MergeLogic.h"
#include "game/board_ui/bar/popups/Confirmations.h"
#include "game/core/attention/MapPopManager.h"
#include "game/core/text/Localization.h"
#include "game/core/util/NameFamily.h"
#include "game/core/util/Util.h"
#include "game/hud/counters/UIResPanel.h"
#include "game/shop/piggy/PiggyBankManager.h"
#include "game/shop/purchase/Rounding.h"
#include "services/purchase/GamePurchase.h"
#include "ui/effects/EffectManager.h"

namespace fernhill {

namespace {

const NameFamily Shards{
    NameFamily::Template, "UIEffect_pigbank_broken_{0}",
    [] { return NameFamily::Numbers(0, int(PiggyBankSettingData::Instance->levelConfig.size()) - 1)(); }};

PiggyBankManager& Bank()
{
    return *PiggyBankManager::Instance;
}

std::string CurrentPig()
{
    return PiggyBankManager::GetPigIcon(Bank().CurrentLevel());
}

std::string Advice()
{
    // Tested first, because a full pig is also for sale.
    if (Bank().IsFull())
        return Localization::Get("UIPiggyBank_Full");
    if (Bank().IsForSale())
        return Localization::Get("UIPiggyBankBuy_Tip");
    return Format(Localization::Get("UIPiggyBank_Tip"), Bank().CurMinDiamond());
}

} // namespace

// ---- The pig

void UIPiggyBank::OnCreate()
{
    m_closeBtn->OnClick([this] { OnBackKey(); });
    m_infoBtn->OnClick([] { Windows().PopSub<UIPiggyBankInfo>(); });
    m_buyButton->OnClick([] { Bank().OnBuy(); });
    m_mergeBtn->OnClick([this] {
        Windows().ClearWindowStack();
        CloseThis();
        if (!MergeLogic::Instance->IsPlaying())
            MergeLogic::Instance->ShowMergeArea();
    });
}

void UIPiggyBank::OnPreShow()
{
    SetSprite(m_piggy, CurrentPig());
    m_lastChance->SetActive(Bank().WaittingResetData);
    SetActive(m_textTip, !Bank().WaittingResetData);
    m_textTip->SetText(Advice());
    // Sets the time at once, so that the window doesn't open with an old text.
    OnUpdate();
    RefreshBar();
    RefreshOffer();
    PlayNewDiamonds();
    // Comes last, because it clears diamondChanged, which PlayNewDiamonds has to read first.
    Bank().OnPopTipWindow();
}

void UIPiggyBank::OnUpdate()
{
    m_timeText->SetText(Bank().GetTimeString());
}

void UIPiggyBank::RefreshBar()
{
    const float progress = Bank().CurProgress();
    m_current->SetText(ToText(Bank().CurDiamond()));
    m_half->SetText(ToText(Bank().CurMaxDiamond() / 2));
    m_max->SetText(ToText(Bank().CurMaxDiamond()));
    m_progress->SetFillAmount(progress);
    // Both anchors take the fill as their x, so at a progress of 0.5 the flag sits at the middle
    // of its parent's width.
    m_flag->Rect()->SetAnchors({progress, 1}, {progress, 1});
}

void UIPiggyBank::RefreshOffer()
{
    const bool isForSale = Bank().IsForSale();
    SetActive(m_mergeBtn, !isForSale);
    SetActive(m_buyButton, isForSale);
    m_purse->SetActive(isForSale);
    m_tag->SetActive(Bank().IsFull()); // its discount is a full pig's
    m_price->SetText(GamePurchase::GetStorePurchaseString(Bank().CurPurchaseId()));
    // Rounds down with a tolerance: 0.29f times 100 lies slightly below 29 and still shows as 29.
    m_offPercent->SetText(ToText(RoundToWhole(double(Bank().CurDiscount()) * 100, Rounding::Down)) + "%");
}

void UIPiggyBank::PlayNewDiamonds()
{
    const bool hasNew = Bank().diamondChanged;
    m_collectEffect->SetActive(hasNew && !Bank().IsFull());
    m_fullEffect->SetActive(hasNew && Bank().IsFull());
    if (hasNew)
        AgileManager::Mode2("UIPiggy_Shake", m_piggy->GetNode())->Sound("sound_piggyshake").Play();
}

// A no leaves the pig waiting, with neither window open.
void UIPiggyBank::OnBackKey()
{
    if (!Bank().WaittingResetData)
        return CloseThis();
    // The answer is bound to the bank, not to this window, which may be closed by then. LevelDown
    // runs before RefreshView, so that the buttons show the replacement pig.
    Windows().Get<UISecondConfirmation>()->PopConfirm(CurrentPig(), "PiggyBankWillEmpty", "UI_Btn_Abandon",
                                                      {Bank(),
                                                       [] {
                                                           Bank().LevelDown();
                                                           PiggyBankManager::RefreshView();
                                                       }},
                                                      false);
}

// ---- Full

void UIPiggyBankFull::OnCreate()
{
    m_mask->OnClick([this] { OnBackKey(); });
}

void UIPiggyBankFull::OnPreShow()
{
    SetSprite(m_piggy, CurrentPig());
    SetSprite(m_piggyFull, CurrentPig());
    m_text->SetText(ToText(Bank().CurDiamond()));
    MapPopManager::Instance->WhenSeen(&PiggyBankManager::OnPopFullWindow);
}

void UIPiggyBankFull::OnBackKey()
{
    Windows().Pop<UIPiggyBank>();
}

Task<> UIPiggyBankFull::RunAfterPigWindow(Completion action)
{
    // Started from OnPreHide, so this window may still be hiding at first. The second test covers
    // UIPiggyBank, which a tap opens next; without it the action would run while that window is
    // still up.
    co_await Until([this] { return State() != UIWindowState::Hiding && !Windows().IsActive<UIPiggyBank>(); });
    action();
}

// ---- Bought

void UIPiggyBankUpgrade::OnCreate()
{
    m_mask->OnClick([this] { GoOn(); });
}

void UIPiggyBankUpgrade::OnPreShow()
{
    clickCount = 0;
    // The bank has already moved on, so the broken pig is one level below the current one, except
    // at the top. With levels 0 to 2, buying 0 leaves the bank at 1 and shows 0; buying 2 leaves
    // it at 2 and shows 2.
    m_boughtLevel = Bank().IsBuyingMaxLevel ? Bank().CurrentLevel() : std::max(Bank().CurrentLevel() - 1, 0);
    SetSprite(m_piggy, PiggyBankManager::GetPigIcon(m_boughtLevel));
    SetActive(m_piggy, true);
    m_text->SetText(ToText(Bank().LastBuyCount));
    m_hint->SetText(Localization::Get("UIPiggyBankUpgrade_Break"));
    m_diamondImg->SetActive(false);
    m_upgradeEffect->SetActive(false);
}

void UIPiggyBankUpgrade::GoOn()
{
    // Compared before it grows, so the taps see 0, 1, 2; from the third on the pig's window opens.
    switch (clickCount++) {
    case 0: return BreakPig();
    case 1: return CollectDiamonds();
    default: Windows().Pop<UIPiggyBank>();
    }
}

void UIPiggyBankUpgrade::BreakPig()
{
    // Taps stay locked until the shards are done, otherwise a quick second tap would start the
    // collecting in the middle of the break.
    LockEvent();
    SetActive(m_piggy, false);
    m_diamondImg->SetActive(true);
    m_hint->SetText(Localization::Get("UIPiggyBankUpgrade_Collect"));
    const Vec3 at = m_piggy->GetNode().WorldPosition();
    EffectManager::CreateEffect<ParticleEffect>(Shards(m_boughtLevel))
        ->SetTarget(transform)
        .SetPosition({at.x, at.y})
        .SetScale({100, 100, 1})
        .SetAudio("sound_piggybreak")
        .OnComplete({this, [this] { UnLockEvent(); }})
        .Play();
}

void UIPiggyBankUpgrade::CollectDiamonds()
{
    constexpr int ManyDiamonds = 1000; // only decides how many fly
    // This lock is released at the end of NewPig, after the flight and the new pig's entrance.
    LockEvent();
    m_diamondImg->SetActive(false);
    m_hint->SetText({});
    Windows().Get<UIResPanel>()->PlayCollectEffect(m_diamondImg, MergeReward::RewardType::Diamond, ManyDiamonds,
                                                   {this, [this] { NewPig(); }});
}

void UIPiggyBankUpgrade::NewPig()
{
    constexpr float Pause = 0.7f;
    // The picture changes while the pig is still hidden by BreakPig; OnStart reveals it.
    SetSprite(m_piggy, CurrentPig());
    AgileManager::Mode2("UINewPiggy", m_piggy->GetNode())
        ->Sound("sound_piggylevelup")
        .Delay(Pause)
        .OnStart({this, [this](Ref<Node>) { SetActive(m_piggy, true); }})
        .OnAllComplete({this,
                        [this] {
                            UnLockEvent();
                            m_upgradeEffect->SetActive(true);
                            m_hint->SetText(Localization::Get("UIPiggyBankUpgrade_NewPig"));
                        }})
        .Play();
}

} // namespace fernhill
