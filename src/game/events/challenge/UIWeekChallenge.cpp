/*
 * Runs the challenge window, which shows the manager's state and keeps none of the progress
 * itself. OnCreate makes one marker for each prize, and OnPreShow draws everything and then
 * subscribes to changes, each of which draws it all again. OnUpdate only renews the countdowns and
 * closes the gift's tip when its time is up. Notes are copied from a template when needed and
 * reused from then on.
 */
#include "game/events/challenge/UIWeekChallenge.h"

#include "engine/base/time/FrameTime.h"
#include "framework/helpers/AppExtensions.h"
#include "game/core/text/Localization.h"
#include "game/events/challenge/ChallengeRows.h"
#include "game/events/challenge/WeekChallengeManager.h"

namespace fernhill {

namespace {

constexpr float WeekBarWidth = 979.7f, ArrowWay = 950, ArrowY = -30;
constexpr float FlagMargin = 50; // at either end, so that it keeps off the panel's rim
constexpr double BoxTipSeconds = 3;

WeekChallengeManager& Challenge()
{
    return *WeekChallengeManager::Instance;
}

// The last prize marks the full bar: if it needs 200 coins, 50 give 0.25 and 300 are capped at 1.
// The inner max keeps a need of 0 from causing a division by zero.
float ShareOfWeek(int coins)
{
    const auto& prizes = WeekChallengeManager::WeekRewards();
    return prizes.empty() ? 0 : std::min(float(coins) / float(std::max(prizes.back().needCount, 1)), 1.0f);
}

} // namespace

void UIWeekChallenge::OnCreate()
{
    m_boxTip.emplace(m_boxTipRoot);
    m_btnClose->OnClick([this] { CloseThis(); });
    m_dayBox->OnClick([this] { ShowBoxTip(); });
    for (const WeekChallengeManager::WeekItem& prize : WeekChallengeManager::WeekRewards()) {
        Node& marker = m_weekItem->Copy(m_weekItem->Parent());
        marker.SetActive(true);
        // Uses the same share as the bar's fill. With a last need of 200, a prize at 50 coins sits
        // at 979.7 * 0.25, about 244.9.
        marker.Rect()->SetAnchoredPosition({WeekBarWidth * ShareOfWeek(prize.needCount), 0});
        m_markers.emplace_back(marker);
    }
}

void UIWeekChallenge::OnPreShow()
{
    Refresh();
    m_taskList->SetNormalizedPosition({0, 1});
    m_changes = WeekChallengeManager::OnChange.Subscribe({this, &UIWeekChallenge::Refresh});
    m_boxTip->Hide();
    WeekChallengeManager::OnPopTipWindow();
}

void UIWeekChallenge::OnUpdate()
{
    if (FrameTime() >= m_nextTick)
        RefreshTimes();
    if (m_boxTip->IsVisible() && FrameTime() >= m_tipEnd)
        m_boxTip->Hide();
}

void UIWeekChallenge::Refresh()
{
    RefreshTop();
    RefreshTasks();
    RefreshWeek();
    RefreshTimes();
}

void UIWeekChallenge::RefreshTimes()
{
    // Every full Refresh ends here as well and so starts the one-second wait anew.
    m_nextTick = FrameTime() + 1;
    m_timeText->SetText(Challenge().GetDayTimeStr());
    m_weekTimeText->SetText(Challenge().GetWeekTimeStr());
}

void UIWeekChallenge::RefreshTop()
{
    const WeekChallengeManager::DayData& day = Challenge().dayData;
    SetSprite(m_dayBoxImage, day.collecedReward ? "c_gift_4_open3" : "c_gift_4_close");
    m_dayBox->SetInteractable(!day.collecedReward);
    // The first ladder is tested first, so "ready" remains for a finished ladder whose gift hasn't
    // been taken.
    m_dayHint->SetText(day.isFirstLadder    ? Localization::Get("UIWeekChallenge_GiftAhead")
                       : day.collecedReward ? Localization::Get("UIWeekChallenge_GiftTaken")
                                            : Localization::Get("UIWeekChallenge_GiftReady"));
    const WeekChallengeManager::Steps steps = Challenge().GetFirstLadderSteps();
    m_dayProgress->SetFillAmount(steps.Share());
    m_dayProgressText->SetText(steps.Text());
}

void UIWeekChallenge::RefreshTasks()
{
    size_t used = 0;
    const auto nextRow = [&] {
        // Copies a note only when the existing ones are used up. The list never shrinks; leftovers
        // are hidden at the end.
        if (used == m_rows.size())
            m_rows.emplace_back(m_taskItem->Copy(m_taskItem->Parent()));
        return ChallengeTaskRow(m_rows[used++]);
    };
    const std::vector<WeekChallengeManager::ChallengeItem> open = Challenge().GetPlayingTask();
    for (const WeekChallengeManager::ChallengeItem& task : open)
        nextRow().ShowCurrent(task);
    // After the open tasks comes at most one extra note. Two open tasks on the first ladder and
    // one finished task use four rows: two current, one locked, one finished. On the second ladder
    // the locked note is left out.
    if (open.empty())
        nextRow().ShowNext();
    else if (Challenge().dayData.isFirstLadder)
        nextRow().ShowLocked(open.size());
    for (const WeekChallengeManager::ChallengeItem& task : Challenge().GetFinishedTask())
        nextRow().ShowFinished(task);
    for (const Ref<Node>& spare : m_rows | std::views::drop(used))
        spare->SetActive(false);
}

void UIWeekChallenge::RefreshWeek()
{
    const int coins = Challenge().weekData.weekCoin;
    m_weekProgress->SetFillAmount(ShareOfWeek(coins));
    m_scoreText->SetText(ToText(coins));
    const float way = ShareOfWeek(coins) * ArrowWay;
    m_arrow->Rect()->SetAnchoredPosition({way, ArrowY});
    // The flag's x is an offset from the arrow, which is zero until the arrow comes within 50 of
    // an end. At a way of 20 it is 50 - 20 = 30, and at 950 it is 900 - 950 = -50.
    m_flag->Rect()->SetAnchoredPosition(
        {std::clamp(way, FlagMargin, ArrowWay - FlagMargin) - way, m_flag->Rect()->AnchoredPosition().y});
    // Markers were made in the order of the prizes, so one index serves both lists.
    for (size_t i = 0; i < m_markers.size(); ++i)
        ChallengeWeekMarker(m_markers[i]).Show(WeekChallengeManager::WeekRewards().at(i), i + 1 == m_markers.size());
}

// The tip closes at any tap, so also at a second one on the box.
void UIWeekChallenge::ShowBoxTip()
{
    m_boxTip->Show(WeekChallengeManager::Today().dailyReward.mergeRewards, m_dayBox->GetNode(), RewardTip::Side::Right);
    m_tipEnd = FrameTime() + BoxTipSeconds;
}

} // namespace fernhill
