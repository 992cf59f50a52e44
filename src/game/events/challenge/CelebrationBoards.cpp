/*
 * Animates two boards for a finished challenge task: a note with the task's rewards and the bar of
 * the week's progress. WeekSegment::After works out the bar's numbers, ShowWeekBoard draws its
 * starting state and PlayEffect runs it to the end, so they are needed in that order. The steps
 * are chained by completions. A board no longer active in the tree skips its effects but still
 * goes on to its completion, so the sequence behind it doesn't stall.
 */
#include "game/events/challenge/CelebrationBoards.h"

#include "framework/helpers/AppExtensions.h"
#include "framework/platform/GameAudioManager.h"
#include "game/events/challenge/TaskTexts.h"
#include "game/events/challenge/WeekChallengeManager.h"
#include "game/hud/rewards/RewardFlights.h"
#include "ui/animation/AgileManager.h"
#include "ui/animation/AnimationExtensions.h"
#include "ui/effects/NumberEffect.h"

namespace fernhill {

namespace {

constexpr float GreenAfter = 0.9f, NoteStays = 0.75f, CountTime = 0.8f, GrowTime = 1, BarStays = 0.5f; // seconds

// Plays nothing after the board was closed.
void FlyOut(const MergeRewards& rewards, Node& icon)
{
    if (!icon.IsActiveInTree())
        return;
    // A single reward flies by itself; otherwise the one icon stands for them all and floats off.
    if (rewards.mergeRewards.size() == 1)
        RewardFlights::Claim(rewards.mergeRewards.front(), icon);
    else
        RewardFlights::FloatOff(icon);
}

// The node goes off before next runs, so next may show the board again without having it switched
// off afterwards.
Completion SwitchOffThen(const UIBase& board, Completion next)
{
    return {board, [node = board.GetObject(), next = std::move(next)]() mutable {
                node->SetActive(false);
                next();
            }};
}

} // namespace

std::optional<WeekSegment> WeekSegment::After(const WeekChallengeSettingData::ChallengeItem& task)
{
    WeekChallengeManager& challenge = *WeekChallengeManager::Instance;
    // Read and cleared together, so that a prize reached is celebrated once. It also keeps the bar
    // alive for the very last prize, when all gifts are already collected.
    const bool isReached = std::exchange(challenge.waittingPlayWeekGiftEffect, false);
    if (!isReached && challenge.CollectedAllWeekGift())
        return {};

    const std::vector<WeekChallengeManager::WeekItem>& prizes = WeekChallengeManager::WeekRewards();
    const auto* target = challenge.GetLastWeekChallenge(isReached ? 1 : 0);
    if (!target)
        target = &prizes.back();
    // target has to point into prizes, as target - 1 is the prize before it. With prizes at 10 and
    // 25, the second as target, 18 coins held and a task worth 4: base is 10, span 15, coins 8,
    // before 4 and after 8. A task worth 12 would give -4, which is clamped to 0. The lower limit
    // of 1 keeps span from being zero.
    const int base = target == prizes.data() ? 0 : (target - 1)->needCount;
    const int span = std::max(target->needCount - base, 1), coins = challenge.weekData.weekCoin - base;
    return WeekSegment{.prize = target->rewards,
                       .span = span,
                       .before = std::clamp(coins - task.weekCoinCount, 0, span),
                       .after = std::clamp(coins, 0, span),
                       .isReached = isReached};
}

// ---- The task's note

void FinishTaskBoard::Refresh(const WeekChallengeSettingData::ChallengeItem& item, bool earnsCoins)
{
    // Kept for TurnGreen, which sends the rewards off later.
    m_rewards = item.rewards;
    SetSprite(rewardIcon, item.rewards.GetIconStr());
    f_rewardCount->SetText(item.rewards.GetCountStr());
    scoreIcon->SetActive(earnsCoins);
    f_scoreCount->SetText(ToText(item.weekCoinCount));
    tip->SetText(TaskTexts::Plain(item));
    tip1->SetText(tip->Text());
    m_green->SetActive(false);
}

void FinishTaskBoard::ShowTaskBoard(Vec3 from, Vec3 to, Completion onBgTrunGreen, Completion onComplete)
{
    m_uiObject->SetActive(true);
    AgileManager::Mode2("FinishTaskBoard_Open", m_uiObject)->MoveFromTo(from, to).EnableRepeat().Play();
    Tween::Wait(this, GreenAfter)
        .OnComplete({this, [this, onGreen = std::move(onBgTrunGreen), done = std::move(onComplete)]() mutable {
                         TurnGreen();
                         onGreen();
                         Tween::Wait(this, NoteStays).OnComplete({this, [this, done = std::move(done)]() mutable {
                                                                      Hide(std::move(done));
                                                                  }});
                     }});
}

void FinishTaskBoard::TurnGreen()
{
    m_green->SetActive(true);
    if (m_uiObject->IsActiveInTree())
        GameAudioManager::PlaySound("sound_challenge_done");
    FlyOut(m_rewards, rewardIcon->GetNode());
}

void FinishTaskBoard::Hide(Completion onComplete)
{
    AgileManager::Mode2("FinishTaskBoard_Hide", m_uiObject)
        ->OnAllComplete(SwitchOffThen(*this, std::move(onComplete)))
        .Play();
}

void FinishTaskBoard::FlyCoin(Vec3 scorePos, Completion arrived)
{
    // Without a visible note no coin flies, but the caller still has to learn of the arrival.
    if (!m_uiObject->IsActiveInTree())
        return arrived();
    AgileManager::Mode1("CoinFlyEffect")
        ->Image("a_weekchallenge_score")
        .MoveFromTo(scoreIcon->WorldPosition(), scorePos)
        .OnAllComplete(std::move(arrived))
        .Play();
}

// ---- The week's bar

void WeekBoard::ShowWeekBoard(const WeekSegment& segment)
{
    m_segment = segment;
    SetSprite(rewardIcon, segment.prize.GetIconStr());
    rewardCount->SetText(segment.prize.GetCountStr());
    weekProgressTextFront->SetText(ToText(segment.before));
    weekProgressTextBack->SetText(ToText(segment.span));
    weekProgress->SetFillAmount(ShareOf(segment.before));
    m_uiObject->SetActive(true);
    m_uiObject->Get<ClipPlayer>()->Play("Ani_UIChallengeTask_Open");
}

void WeekBoard::PlayEffect(Completion onComplete)
{
    // Nothing to count when the task moved nothing within this segment, for instance when both
    // values were clamped to the same end.
    if (m_segment.after == m_segment.before || !m_uiObject->IsActiveInTree())
        return HideWeekBoard(std::move(onComplete));
    GameAudioManager::PlaySound("sound_challenge_acorn");
    NumberEffect::DONumber(weekProgressTextFront, m_segment.after, CountTime);
    // Starts from the fill that ShowWeekBoard set. The bar grows for 1 second and the number
    // counts for 0.8, so the number has settled before the prize flies.
    Tween::Value(
        this, [this] { return weekProgress->FillAmount(); }, [this](float at) { weekProgress->SetFillAmount(at); },
        ShareOf(m_segment.after), GrowTime)
        .OnComplete({this, [this, done = std::move(onComplete)]() mutable {
                         if (m_segment.isReached)
                             FlyOut(m_segment.prize, rewardIcon->GetNode());
                         HideWeekBoard(std::move(done));
                     }});
}

// The delay leaves the final state on show for half a second before the hide clip starts.
void WeekBoard::HideWeekBoard(Completion onComplete)
{
    AnimationExtensions::CustomPlay(m_uiObject->Get<ClipPlayer>(), "Ani_UIChallengeTask_Hide")
        .SetDelay(BarStays)
        .OnComplete(SwitchOffThen(*this, std::move(onComplete)))
        .Start();
}

} // namespace fernhill
