/*
 * Fills the notes and prize markers of the challenge window from table entries and the current
 * state of WeekChallengeManager. Each Show method of a note first picks one of three state nodes
 * through ShowOnly and then writes the texts that belong to it. Nothing is remembered here, so the
 * caller has to show a row again after a change.
 */
#include "game/events/challenge/ChallengeRows.h"

#include "framework/helpers/AppExtensions.h"
#include "game/core/text/Localization.h"
#include "game/events/challenge/TaskTexts.h"
#include "game/events/challenge/WeekChallengeManager.h"

namespace fernhill {

namespace {

void ShowFirst(const MergeRewards& rewards, UIRewardItemModule& slot)
{
    if (rewards.mergeRewards.empty())
        slot.SetActive(false);
    else
        slot.Refresh(rewards.mergeRewards.front());
}

} // namespace

// Finds the chosen state by its address, so the argument must be one of this row's own three
// members. The row itself is switched on too, since the window hides spare rows and later uses
// them again.
void ChallengeTaskRow::ShowOnly(const Child<Node>& state) const
{
    m_uiObject->SetActive(true);
    for (const Child<Node>* each : {&m_current, &m_lock, &m_finished})
        (*each)->SetActive(each == &state);
}

void ChallengeTaskRow::ShowCurrent(const WeekChallengeSettingData::ChallengeItem& task) const
{
    const WeekChallengeManager& challenge = *WeekChallengeManager::Instance;
    const WeekChallengeManager::Steps steps = challenge.GetSteps(task);
    ShowOnly(m_current);
    m_taskText->SetText(TaskTexts::WithPicture(task));
    m_progress->SetFillAmount(steps.Share());
    m_progressText->SetText(steps.Text());
    ShowFirst(task.rewards, *m_reward);
    m_scoreIcon->SetActive(!challenge.CollectedAllWeekGift());
    m_scoreCount->SetText("+" + ToText(task.weekCoinCount));
}

void ChallengeTaskRow::ShowLocked(size_t openTasks) const
{
    ShowOnly(m_lock);
    m_lockText->SetText(Format(Localization::Get("UIWeekChallenge_LockTip"), openTasks));
}

void ChallengeTaskRow::ShowNext() const
{
    ShowOnly(m_lock);
    m_lockText->SetText(Localization::Get("UIWeekChallenge_Next"));
}

void ChallengeTaskRow::ShowFinished(const WeekChallengeSettingData::ChallengeItem& task) const
{
    ShowOnly(m_finished);
    m_finishedText->SetText(TaskTexts::Plain(task));
}

void ChallengeWeekMarker::Show(const WeekChallengeSettingData::WeekItem& prize, bool isLast) const
{
    const bool isCollected = WeekChallengeManager::Instance->IsCollected(prize);
    ShowFirst(prize.rewards, *m_reward);
    // Being collected outranks being last: a collected last prize gets Plate_Owned, not Plate_Top.
    SetSprite(m_plate, isCollected ? "Plate_Owned" : isLast ? "Plate_Top" : "Plate_Item");
    m_tick->SetActive(isCollected);
    m_needScore->SetText(ToText(prize.needCount));
    m_line->SetActive(!isLast);
}

} // namespace fernhill
