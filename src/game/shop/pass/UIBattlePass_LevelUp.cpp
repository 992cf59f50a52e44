/*
 * Animates a level-up as a flow of steps: the filling bar, the line of the old row, the unlocking
 * of cards and sometimes a ticket offer. ChargeStep keeps the completion of the current step in
 * m_endStep, and calling it lets the next step begin. Hiding the window calls StopLevelUpEffect,
 * which makes the remaining steps skip themselves.
 */
#include "game/shop/pass/UIBattlePass.h"

#include "framework/app/GameApp.h"
#include "framework/platform/GameAudioManager.h"
#include "framework/states/StateUI.h"
#include "framework/time/FlowManager.h"
#include "game/shop/pass/BattlePassManager.h"
#include "game/shop/pass/TicketWindows.h"
#include "services/purchase/GamePurchase.h"

namespace fernhill {

namespace {

constexpr float StepSeconds = 0.5f;

FlowManager& Flows()
{
    return GameApp::Instance->GlobalFlowManager();
}

} // namespace

void UIBattlePass::SetLevelUpEffect()
{
    BattlePassManager& pass = *BattlePassManager::Instance;
    // Without a positive tmp_level there is no earlier standing to animate from.
    pass.waittingPlayLevelUpEffect = pass.tmp_level > 0;
}

void UIBattlePass::PlayLevelUpEffect()
{
    constexpr int LevelsPerOffer = 5;
    BattlePassManager& pass = *BattlePassManager::Instance;
    // ShownStanding follows the flag, so reading it before and after the flag is cleared gives
    // both ends, say level 2 with 30 points and level 4 with 10.
    const Standing from = ShownStanding();
    pass.waittingPlayLevelUpEffect = false;
    const Standing to = ShownStanding();

    LockEvent();
    Flows().Begin("LevelUpFlow", FlowManager::ContextPriority::High);
    ChargeStep("NumEffect", [=, this] { PlayNumEffect(from, to); });
    ChargeStep("RewardEffect", [=, this] { PlayRewardEffect(from.level); });
    ChargeStep("UnlockEffect", [=, this] { PlayUnlockEffect(from.level, to.level); });
    // Judged by the final level: reaching 5 or 10 brings the offer, but going from 4 straight to 6
    // doesn't.
    if (!pass.IsPaidUser() && to.level % LevelsPerOffer == 0 &&
        GamePurchase::CanPay(BattlePassManager::TermsOf(BattlePassManager::Ticket::Vip).purchaseCode))
        ChargeStep("PopBuy", [] { Windows().PopSub<UIBattlePassSuperTicket>(); }); // hiding this window ends the step
    Flows().End();
}

void UIBattlePass::ChargeStep(std::string name, std::function<void()> play)
{
    // run holds the number at the time of queueing. A step of a stopped run still ends at once,
    // since the flow would otherwise wait for it.
    Flows().Charge(std::move(name)).Then({this, [this, play = std::move(play), run = m_levelUpRun](Completion end) {
                                              m_endStep = std::move(end);
                                              run == m_levelUpRun ? play() : m_endStep();
                                          }});
}

void UIBattlePass::StopLevelUpEffect()
{
    // Raised before m_endStep is called, because that may start the next step right away, which
    // must already see that its run is over.
    ++m_levelUpRun;
    m_stepTween.Drop();
    m_endStep();
}

// Fills the bar once for each level.
void UIBattlePass::PlayNumEffect(Standing from, Standing to)
{
    // From level 2 with 30 points to level 4 with 10 takes three fills: from 30 to the need of
    // level 2, from 0 to that of level 3, and from 0 to 10. At half a second each, that is 1.5
    // seconds.
    const bool isLast = from.level == to.level;
    const int total = BattlePassData::GetNextLevelExp(from.level);
    if (!isLast)
        GameAudioManager::PlaySound("sound_battlepass_progress");
    m_stepTween = Tween::Value(
        this, [from] { return float(from.exp); }, [this, total](float exp) { ShowExp(int(exp), total); },
        float(isLast ? to.exp : total), StepSeconds);
    m_stepTween.OnComplete({this, [=, this] {
                                const int reached = isLast ? to.level : from.level + 1;
                                ShowLevel(reached);
                                if (isLast || reached == BattlePassData::MaxLevel)
                                    m_endStep();
                                else
                                    PlayNumEffect({reached, 0}, to);
                            }});
}

void UIBattlePass::PlayRewardEffect(int fromLevel)
{
    GameAudioManager::PlaySound("sound_progress");
    GameAudioManager::PlaySound("sound_battlepass_newlevel");
    if (size_t(fromLevel) < m_rows.size())
        AgileManager::Mode2("UIBattlePass_Line_Hide", m_rows[size_t(fromLevel)].Line())->AutoOriginal().Play();
    // Doesn't wait for the sounds or the line, so the unlock step overlaps them.
    m_endStep();
}

void UIBattlePass::PlayUnlockEffect(int fromLevel, int toLevel)
{
    // The waiting flag is already cleared, so the goal and both refreshes use the new standing.
    Tween::AnchoredPosition(*m_content, {0, ScrollGoal(false)}, StepSeconds);
    RefreshTopBoard();
    RefreshMidObjs();
    if (size_t(toLevel) < m_rows.size()) {
        GameAudioManager::PlaySound("sound_battlepass_newlevel");
        AgileManager::Mode2("UIBattlePass_Line_Show", m_rows[size_t(toLevel)].Line())->Play();
    }
    // Going from level 2 to 4 unlocks rows 2 and 3. Row 4 is now in progress and got the line
    // above; at the last level there is no such row.
    for (int lv = fromLevel; lv < toLevel; ++lv) {
        m_rows[size_t(lv)].Card(true).PlayUnlock();
        m_rows[size_t(lv)].Card(false).PlayUnlock();
    }
    UnLockEvent();
    // Lasts as long as the scroll, so that an offer doesn't open while the list still moves.
    m_stepTween = Tween::Wait(this, StepSeconds);
    m_stepTween.OnComplete({this, [this] { m_endStep(); }});
}

} // namespace fernhill
