/*
 * Draws the calendar's two kinds of items, the leaves of the seven-day run and the month's boxes.
 * Both read Today() and not the saved record, so a new day, a broken run or a finished month shows
 * correctly before anything is claimed. Refresh sets the resting state; the Play methods run the
 * animation after a claim and pass on the completion.
 */
#include "game/events/calendar/CalendarItems.h"

#include "framework/helpers/AppExtensions.h"
#include "framework/platform/GameAudioManager.h"
#include "game/board/rewards/RewardLoader.h"
#include "game/core/text/Localization.h"
#include "game/events/calendar/RewardCalenderManager.h"

namespace fernhill {

using Calendar = RewardCalenderManager;

SevenRewardItem::SevenRewardItem(Ref<Node> root, int index)
    : UIBase(root), m_rewards(root->GetAllInChildren<UIRewardItemModule>(Inactive::Include)), m_index(index)
{
}

void SevenRewardItem::Refresh()
{
    const Calendar::SignInData data = Calendar::Instance->Today();
    const bool isSigned = m_index < data.m_sustainSignDays;
    // Today's leaf is the next one before signing and the last signed one afterwards. With 3
    // signed steps, that is index 3 while today is open, and index 2 once it is claimed.
    const bool isToday = m_index == data.m_sustainSignDays - int(Calendar::Instance->IsClaimToday());
    // The leaf signed today stays open for the advert until that is used; only then does it count
    // as over.
    const bool offersAdvert = isSigned && isToday && !data.claimAdsReward;
    const bool isOver = isSigned && !offersAdvert;
    const bool isLit = isToday && !isOver;

    m_title->SetText(Format(Localization::Get("UIRewardCalender_Day"), m_index + 1));
    SetActive(m_title, !offersAdvert);
    m_adsTitle->SetActive(offersAdvert);
    SetSprite(m_bg, isLit ? "meiri_02" : m_index == Calendar::RunDays - 1 ? "meiri_04" : "meiri_01");
    m_hasGetReward->SetActive(isOver);
    // Clears the slots first, so a bundle with fewer rewards leaves none from the last refresh.
    HideRewards();
    // Must come after HideRewards, which switches the effect off.
    m_effect->SetActive(isLit);
    m_leaf->SetInteractable(isLit);
    if (isOver)
        return;
    const std::vector<MergeReward>& rewards = RewardLoader::GetSevenSignRewards().at(size_t(m_index)).mergeRewards;
    // Rewards beyond the leaf's slots aren't shown.
    for (size_t i = 0; i < std::min(rewards.size(), m_rewards.size()); ++i)
        m_rewards[i]->Refresh(rewards[i]);
}

void SevenRewardItem::HideRewards()
{
    m_effect->SetActive(false);
    for (const Ref<UIRewardItemModule>& reward : m_rewards)
        reward->SetActive(false);
}

void SevenRewardItem::PlayStamp(Completion onComplete)
{
    // Brings the leaf to its claimed look by hand, without waiting for a Refresh.
    m_adsTitle->SetActive(false);
    SetActive(m_title, true);
    m_hasGetReward->SetActive(true);
    GameAudioManager::PlaySound("sound_calendar_stamp");
    m_uiObject->Get<ClipPlayer>()->Play("Ani_GetSevenReward", std::move(onComplete));
}

MonthRewardItem::MonthRewardItem(Ref<Node> root, int index)
    : UIBase(root), m_index(index), m_target(RewardCalenderSettingData::Instance->monthSignTargetDays.at(size_t(index)))
{
    // Both anchors meet at the target's share of the bar: day 15 of 30 gives 0.5. Without the
    // cast, the integer division would put each target below 30 at 0.
    const Vec2 place{float(m_target) / Calendar::MonthDays, 0.5f};
    root->Rect()->SetAnchors(place, place);
}

void MonthRewardItem::Refresh()
{
    const Calendar::SignInData data = Calendar::Instance->Today();
    // A credited box disappears. It returns when Today() clears the record for a new month.
    m_uiObject->SetActive(!data.m_getRewardReocrd[size_t(m_index)]);
    m_targetText->SetText(Format("{0}/{1}", data.m_totalSignDays, m_target));
}

void MonthRewardItem::PlayUnlock(Completion onComplete)
{
    GameAudioManager::PlaySound("sound_calendar_box");
    m_uiObject->Get<ClipPlayer>()->Play("Ani_GetSeven_Boxunlock", std::move(onComplete));
}

} // namespace fernhill
