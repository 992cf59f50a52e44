/*
 * Shows the season pass and lets the player claim its rows. OnCreate builds the rows once;
 * OnPreShow paints the top bar, the rows and the scroll position from ShownStanding, which yields
 * the old standing while a level-up waits, so that OnShowOver can animate from there. A click goes
 * through TryClaim, and if nothing could be claimed, a tip explains. The season can end while the
 * window exists, so the show hooks check CurrentData before they read it.
 */
#include "game/shop/pass/UIBattlePass.h"

#include "framework/helpers/AppExtensions.h"
#include "framework/platform/GameAudioManager.h"
#include "framework/states/StateUI.h"
#include "framework/wiring/MessageCenter.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/board_ui/orders/UIMergeTop.h"
#include "game/core/app/MessageName.h"
#include "game/core/app/hubs/HudHub.h"
#include "game/core/attention/MapPopManager.h"
#include "game/core/text/Localization.h"
#include "game/hud/map/HudManager.h"
#include "game/shop/pass/BattlePassManager.h"
#include "game/shop/pass/PassNotices.h"
#include "game/shop/pass/TicketWindows.h"
#include "ui/screen/WideWindow.h"

namespace fernhill {

namespace {

BattlePassManager& Pass()
{
    return *BattlePassManager::Instance;
}

void OfferTickets()
{
    if (!Pass().IsPaidUser())
        Windows().PopSub<UIBattlePassSuperTicket>();
}

void OpenCardPackages()
{
    Completion none;
    HudHub::Instance->TryPopPackageWindow(false, none);
}

} // namespace

void UIBattlePass::OnCreate()
{
    m_boxTip.emplace(TipsRoot);
    m_textTip.emplace(TipsTextRoot);
    for (int lv = 0; lv < BattlePassData::MaxLevel; ++lv) {
        // m_rows is a deque, so adding a row leaves references to the earlier ones valid. The
        // handlers copy lv, which is both the index of the row and the level its rewards are
        // looked up by.
        PassRow& row = m_rows.emplace_back(*m_rowPattern, m_content, lv);
        AddClickEvent(row.Card(true).GetButton(), {this, [this, lv] { OnClickFreeCollectBtn(lv); }});
        AddClickEvent(row.Card(false).GetButton(), {this, [this, lv] { OnClickPaidCollectBtn(lv); }});
    }
    BindButtons();
    MessageCenter::AddListener(MessageName::ON_CARD_SEASON_ACTIVE, Callback<>(this, &UIBattlePass::RefreshRewards));
    MessageCenter::AddListener(MessageName::ON_BATTLEPASS_TIMEUP, Callback<>(this, [this] { CloseThis(); }));
    // A tip is placed next to a card, and a resize can move that card away from it.
    ScreenAdaption::Instance->BeforeResize.Add({this, &UIBattlePass::HideTips});
}

void UIBattlePass::BindButtons()
{
    m_closeBtn->OnClick([this] { CloseThis(); });
    m_helpBtn->OnClick([] {
        GameAudioManager::PlaySound("sound_show_help");
        Windows().PopSub<UIBattlePassInfo>();
    });
    m_expInfoBtn->OnClick([] { Windows().PopSub<UIBattlePassInfo>(); });
    m_purchaseBtn->OnClick([] { OfferTickets(); });
    m_premiumBtn->OnClick([] { OfferTickets(); });
    m_buttonUpgrade->OnClick([] { Windows().PopSub<UIBattlePassUpgrade>(); });
}

void UIBattlePass::OnPreShow()
{
    if (!Pass().CurrentData) // the season has ended while another window covered this one; OnUpdate closes it
        return;
    MapPopManager::Instance->WhenSeen([] { Pass().OnPopTipWindow(); });
    // These two are reset at opening, but tmp_level and tmp_exp are left alone, because a waiting
    // animation still starts from them.
    Pass().LevelUp = false;
    Pass().lastAddExp = 0;
    // Sizing comes first, because the scroll goal in RefreshMidBoard depends on the height of the
    // scroll view.
    FitToScreen();
    RefreshTopBoard();
    RefreshMidObjs();
    RefreshMidBoard();
    Effect_UIBattlePassGlow->SetActive(true);
}

void UIBattlePass::OnShowOver()
{
    if (!Pass().CurrentData)
        return;
    effectTrans->SetActive(true);
    RefreshPaidRewardEffect(true);
    if (Pass().waittingPlayLevelUpEffect)
        PlayLevelUpEffect();
}

void UIBattlePass::OnUpdate()
{
    if (!Pass().CurrentData)
        return CloseThis();
    m_timeText->SetText(Pass().GetDeltaTime());
}

void UIBattlePass::OnPreHide()
{
    // Comes before the effects are switched off, so that no later step of a running animation
    // plays in a hidden window.
    StopLevelUpEffect();
    effectTrans->SetActive(false);
    Effect_UIBattlePassGlow->SetActive(false);
    RefreshPaidRewardEffect(false);
    BattlePassManager::RefreshView();
    if (HudManager::Instance)
        HudManager::Instance->RefreshData();
}

void UIBattlePass::HideTips()
{
    m_boxTip->Hide();
    m_textTip->Hide();
}

// ---- What it shows

UIBattlePass::Standing UIBattlePass::ShownStanding()
{
    const BattlePassManager& pass = Pass();
    return pass.waittingPlayLevelUpEffect ? Standing{pass.tmp_level, pass.tmp_exp}
                                          : Standing{pass.CurrentData->level, pass.CurrentData->exp};
}

// On a taller screen the list is longer.
void UIBattlePass::FitToScreen()
{
    constexpr float Around = 316; // above and below the board
    // A window 1600 high gives a board of 1284. If WideWindow places the board itself, its size is
    // left alone.
    if (!WideWindow::PlacesParts(*m_board))
        m_board->Rect()->SetSize({m_board->Rect()->Size().x, transform->Rect()->Size().y - Around});
}

void UIBattlePass::RefreshTopBoard()
{
    const Standing shown = ShownStanding();
    ShowLevel(shown.level);
    // At the last level there is no next goal to measure against, so the bar is simply full.
    if (shown.level < BattlePassData::MaxLevel) {
        ShowExp(shown.exp, BattlePassData::GetNextLevelExp(shown.level));
    } else {
        m_expText->SetText(Localization::Get("UI_Max"));
        m_progressImg->SetFillAmount(1);
    }
    // Without a ticket the purchase button shows, with a ticket below SuperVip the upgrade button,
    // and with SuperVip the purchased mark.
    SetActive(m_purchaseBtn, !Pass().IsPaidUser());
    SetActive(m_buttonUpgrade, Pass().IsPaidUser() && !Pass().IsSuperVip());
    SetActive(m_purchasedImg, Pass().IsSuperVip());
}

// The disc at the end of the bar names the row in progress.
void UIBattlePass::ShowLevel(int level)
{
    // The level counts the rows already reached: at level 3, rows 0 to 2 are open and the disc
    // says 4.
    m_lvText->SetText(level < BattlePassData::MaxLevel ? ToText(level + 1) : Localization::Get("UI_Max"));
}

void UIBattlePass::ShowExp(int exp, int need)
{
    m_expText->SetText(Format("{0}/{1}", exp, need));
    m_progressImg->SetFillAmount(float(exp) / float(need));
}

void UIBattlePass::RefreshMidBoard()
{
    // While a level-up waits, waiting rewards are ignored. The list then starts at the old row
    // with the same offset that PlayUnlockEffect scrolls to later.
    const bool hasRewards = !Pass().waittingPlayLevelUpEffect && Pass().WaittingCollectRewardCount() > 0;
    // A list still gliding from a drag would move on from the position set next.
    m_scroll->StopMoving();
    m_content->Rect()->SetAnchoredPosition({0, ScrollGoal(hasRewards)});
}

// The row in progress, with so much of the rows above it.
float UIBattlePass::ScrollGoal(bool hasRewards) const
{
    // At level 5 the goal is 5 * 380 - 490 = 1410, or 1160 with rewards waiting, which keeps 250
    // more of the earlier rows in view. Level 1 gives -110 and is held at 0.
    const float above = hasRewards ? 740 : 490;
    const float end = float(m_rows.size()) * RowHeight - m_scroll->GetNode().Rect()->Size().y;
    // When the rows are shorter than the view, end is negative. It is raised to 0 because
    // std::clamp needs its bounds in order.
    return std::clamp(float(ShownStanding().level) * RowHeight - above, 0.0f, std::max(end, 0.0f));
}

void UIBattlePass::RefreshMidObjs()
{
    const Standing shown = ShownStanding();
    const float progress = float(shown.exp) / float(BattlePassData::GetNextLevelExp(shown.level));
    for (int lv = 0; PassRow& row : m_rows) {
        row.RefreshTrack(shown.level, progress);
        // Row lv is reached once the level is above it, so row 0 opens at level 1. Both cards of a
        // row get the same answer.
        for (const bool free : {true, false})
            row.Card(free).RefreshState(*Pass().CurrentData, lv < shown.level);
        ++lv;
    }
}

void UIBattlePass::RefreshPaidRewardEffect(bool isShown)
{
    // With isShown false, the && stops before CurrentData is read, so OnPreHide can call this
    // after the season has ended. lv then stays 0, which does no harm as it isn't used.
    for (int lv = 0; PassRow& row : m_rows)
        row.Card(false).ShowGlow(isShown && !Pass().CurrentData->IsCollectedReward(lv++, false));
}

void UIBattlePass::RefreshRewards()
{
    for (PassRow& row : m_rows) {
        row.Card(true).RefreshRewards();
        row.Card(false).RefreshRewards();
    }
}

// ---- Claims

void UIBattlePass::OnClickFreeCollectBtn(int lv)
{
    if (!TryClaim(lv, true))
        ShowTips(lv, true);
}

void UIBattlePass::OnClickPaidCollectBtn(int lv)
{
    // Row 0 without a ticket leads straight to the offer. On later rows the same player gets the
    // locked animation and a tip.
    if (lv == 0 && !Pass().IsPaidUser())
        OfferTickets();
    else if (!TryClaim(lv, false))
        ShowTips(lv, false);
}

bool UIBattlePass::TryClaim(int lv, bool free)
{
    const std::optional<MergeRewards> bundle = Pass().AcceptReward(lv, free);
    if (!bundle)
        return false;
    // Redrawn after AcceptReward, so that the cards and the glow follow what the pass now lists as
    // collected.
    RefreshMidObjs();
    RefreshPaidRewardEffect(true);
    GameAudioManager::PlaySound("sound_battlepass_getitem");

    GameRewardManager& rewards = *GameRewardManager::Instance;
    // An iconId of 1 or more means a box, which the reward manager shows in its own window. A
    // loose bundle is played by its card instead, so Finished() is called here without a Show.
    if (bundle->iconId >= 1) {
        rewards.BoxId(bundle->iconId).BoxType(0).NeedPlayFlyEffect(false).Show(WindowMode::Normal);
    } else {
        m_rows.at(size_t(lv)).Card(free).PlayClaim(*bundle, {this, &OpenCardPackages});
        rewards.Finished();
    }
    if (const Ref<UIMergeTop> panel = UIMergeTop::Existing())
        panel->RefreshItems();
    return true;
}

// Tells why a card can't be claimed, or what its box holds.
void UIBattlePass::ShowTips(int lv, bool free)
{
    PassCard& card = m_rows.at(size_t(lv)).Card(free);
    const MergeRewards& bundle = BattlePassManager::GetRewardByLv(lv, free);
    const bool needsTicket = !free && !Pass().IsPaidUser();
    const AnchoredTip::Side side = free ? AnchoredTip::Side::Left : AnchoredTip::Side::Right;
    // The tip is anchored to the card, so the list has to stand still under it.
    m_scroll->StopMoving();
    if (needsTicket)
        card.PlayLocked();
    // A box shows its contents whatever the reason it can't be claimed; the texts below are for
    // loose rewards.
    if (bundle.iconId >= 1)
        return m_boxTip->Show(bundle.mergeRewards, *card.GetObject(), side);

    // The missing ticket is named first, then a reward already taken. What remains is a level not
    // reached yet.
    const std::string text = needsTicket ? Localization::Get("UIBattlePass_RewardVip")
                             : Pass().CurrentData->IsCollectedReward(lv, free)
                                 ? Localization::Get("UIBattlePass_RewardGot")
                                 : Localization::Get("UIBattlePass_RewardLowLevel");
    m_textTip->Show(text, *card.GetObject(), side);
}

} // namespace fernhill
