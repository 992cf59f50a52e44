/*
 * Runs the calendar window: it draws days, month boxes, bar and buttons from the manager's state
 * and turns clicks into claims. Claim calls the manager, then GetRewardAfter, FlyToSignIcon,
 * GrowProgress and EndClaim hand on to each other through completions tied to m_showing, so hiding
 * the window ends the chain. m_claimed holds off further claims and boxes until Refresh clears it.
 * Boxes take another path: OnUpdate polls for a due one, and its steps are tied to the window
 * itself, so they outlast a hide.
 */
#include "game/events/calendar/UIRewardCalender.h"

#include "framework/helpers/AppExtensions.h"
#include "framework/states/StateObjectPool.h"
#include "framework/states/StateUI.h"
#include "game/board/rewards/RewardLoader.h"
#include "game/core/app/hubs/ServicesHub.h"
#include "game/core/text/Localization.h"
#include "game/hud/Places.h"
#include "game/hud/map/HudManager.h"
#include "game/hud/rewards/UINewItem.h"
#include "ui/animation/AgileManager.h"

namespace fernhill {

namespace {

using Manager = RewardCalenderManager;

Manager& Calendar()
{
    return *Manager::Instance;
}

float MonthShare()
{
    return float(Calendar().Today().m_totalSignDays) / Manager::MonthDays;
}

// A box's reward window took the calendar's place. It comes back when a box or the sign-in still waits.
void ReopenIfUnfinished()
{
    if ((Calendar().DueBox() || !Calendar().IsClaimToday()) && IsOnMap() && !Windows().CurrentPop())
        Windows().Pop<UIRewardCalender>();
}

} // namespace

// ---- Showing

void UIRewardCalender::OnCreate()
{
    for (int i = 0; i < Manager::RunDays; ++i)
        AddClickEvent(m_days.emplace_back(m_dayNodes[size_t(i)], i).Leaf(), {this, &UIRewardCalender::OnClickLitDay});
    for (int i = 0; i < Manager::BoxCount; ++i)
        AddClickEvent(m_boxes.emplace_back(m_boxNodes[size_t(i)], i).Box(), {this, [this, i] { ShowTips_Box(i); }});
    m_tip.emplace(m_tipsRoot);

    m_claimBtn->OnClick([this] { Claim(&Manager::ClaimFree); });
    m_claimAdsBtn->OnClick([this] { OnClickAdvert(); });
    m_claimDoubleAdsBtn->OnClick([this] { OnClickAdvert(); });
    m_underBtn->OnClick([this] { OnClickClose(); });
    m_buttonClose->OnClick([this] { OnClickClose(); });
}

void UIRewardCalender::OnPreShow()
{
    m_tip->Hide();
    Refresh();
}

void UIRewardCalender::OnUpdate()
{
    if (m_claimed || State() != UIWindowState::Show)
        return;
    if (m_showsSigned != Calendar().IsClaimToday())
        Refresh();
    // A box waits while GameRewardManager still has a reward. OpenBox sets m_claimed, so the next
    // update doesn't open the same box again.
    if (const std::optional<int> box = Calendar().DueBox(); box && !GameRewardManager::Instance->HasReward())
        OpenBox(*box);
}

void UIRewardCalender::OnPreHide()
{
    // Replacing the object destroys the old owner and with it the pending claim steps; the new one
    // is ready for the next showing.
    m_showing.emplace();
    HudManager::Instance->RefreshDailyRewardBtn();
}

void UIRewardCalender::Refresh()
{
    SetClaimed(false);
    m_clickClose = false;
    // Stored before RefreshButtons, which reads it, and compared in OnUpdate to notice a new day.
    m_showsSigned = Calendar().IsClaimToday();
    for (SevenRewardItem& day : m_days)
        day.Refresh();
    m_process->SetFillAmount(MonthShare());
    RefreshTotal();
    RefreshButtons();
}

void UIRewardCalender::SetClaimed(bool claimed)
{
    m_claimed = claimed;
    for (const Child<Button>* button : {&m_claimBtn, &m_claimAdsBtn, &m_claimDoubleAdsBtn})
        (*button)->SetInteractable(!claimed);
}

void UIRewardCalender::RefreshTotal()
{
    m_textTotal->SetText(Format(Localization::Get("UIRewardCalender_Total"), Calendar().Today().m_totalSignDays));
    for (MonthRewardItem& box : m_boxes)
        box.Refresh();
}

void UIRewardCalender::RefreshButtons()
{
    // Signed in with the repeat unused and an advert ready shows m_claimAdsBtn alone; without an
    // advert the tip takes its place. Before the sign-in the free and the double button show
    // together.
    const bool offersRepeat = m_showsSigned && !Calendar().Today().claimAdsReward &&
                              ServicesHub::Instance->AdvertResult(Manager::AdsPoint) == ShowResult::Success;
    SetActive(m_claimBtn, !m_showsSigned);
    SetActive(m_claimDoubleAdsBtn, !m_showsSigned);
    SetActive(m_claimAdsBtn, offersRepeat);
    m_textClaimTip->SetActive(m_showsSigned && !offersRepeat);
    if (offersRepeat)
        ServicesHub::Instance->TrackLogicPoint(Manager::AdsPoint);
}

void UIRewardCalender::ShowTips_Box(int index)
{
    // The halves split by whole numbers: with 5 boxes, 5 / 2 is 2, so boxes 0 and 1 take Left and
    // 2 to 4 take Right.
    m_tip->Show(RewardLoader::GetMonthSignRewards().at(size_t(index)).mergeRewards,
                m_boxes[size_t(index)].Box().GetNode(),
                index < Manager::BoxCount / 2 ? RewardTip::Side::Left : RewardTip::Side::Right);
}

// ---- Claiming

void UIRewardCalender::OnClickClose()
{
    if (Calendar().IsClaimToday())
        return CloseThis();
    if (m_claimed)
        return;
    // Set before the claim, so that EndClaim closes the window instead of refreshing it, unless a
    // box is due.
    m_clickClose = true;
    Claim(&Manager::ClaimFree);
}

// A skipped advert never calls back, so nothing is locked before its end.
void UIRewardCalender::OnClickAdvert()
{
    ServicesHub::Instance->ShowAds(Manager::AdsPoint, {this, [this] { Claim(&Manager::ClaimByAdvert); }});
}

void UIRewardCalender::OnClickLitDay()
{
    AllowNextClick();
    (m_showsSigned ? m_claimAdsBtn : m_claimBtn)->Click();
}

void UIRewardCalender::Claim(void (Manager::*claim)(Completion))
{
    // An advert can end after another claim has begun; the second one is dropped here.
    if (m_claimed)
        return;
    SetClaimed(true);
    // Read before the call, which may sign the day in. A repeat on a signed day gives false, and
    // after the stamp GetRewardAfter goes straight to EndClaim.
    const bool fly = !Calendar().IsClaimToday();
    (Calendar().*claim)({*m_showing, [this, fly] { GetRewardAfter(fly); }});
    RefreshTotal();
    SignedDay().HideRewards();
}

SevenRewardItem& UIRewardCalender::SignedDay()
{
    // The run counts from 1 while the list counts from 0: 3 days give m_days[2]. The clamp keeps 0
    // on the first leaf and longer runs on the last.
    return m_days[size_t(std::clamp(Calendar().CurrentData.m_sustainSignDays, 1, Manager::RunDays) - 1)];
}

void UIRewardCalender::GetRewardAfter(bool fly)
{
    if (!Activite())
        return;
    SignedDay().PlayStamp({*m_showing, [this, fly] { fly ? FlyToSignIcon() : EndClaim(); }});
}

void UIRewardCalender::FlyToSignIcon()
{
    const Ref<Node> sun = State::StateObjectPool::Current().CreatePrefab("Effect_SevenSign");
    AgileManager::Mode1("UI_GetSevenReward")
        ->Object(sun)
        .MoveFromTo(SignedDay().GetObject()->WorldPosition(), m_signImage->WorldPosition())
        .RotateTo(m_signImage->Angles())
        .OnAllComplete({*m_showing, [this] { GrowProgress(); }})
        .Play();
}

void UIRewardCalender::GrowProgress()
{
    constexpr float Seconds = 1, SecondsWhenFull = 0.2f;
    const float share = MonthShare();
    AgileManager::Mode2("UI_GetSevenReward_Hit", m_signImage)->Sound("sound_calendar_sun").Play();
    Tween::Value(
        *m_showing, [this] { return m_process->FillAmount(); }, [this](float at) { m_process->SetFillAmount(at); },
        share, share >= 1 ? SecondsWhenFull : Seconds)
        .OnComplete({*m_showing, [this] { EndClaim(); }});
}

// A due box opens at the next update.
void UIRewardCalender::EndClaim()
{
    if (Calendar().DueBox() || (!m_clickClose && Calendar().GetRewardCount() > 0))
        Refresh();
    else
        CloseThis();
}

// ---- Boxes. Once credited, a box gets its reward window even when the calendar closes meanwhile.

void UIRewardCalender::OpenBox(int index)
{
    SetClaimed(true);
    // Undone in ShowBoxRewards, so the steps between must lead there.
    LockEvent();
    Calendar().GetMonthRewards(index);
    MonthRewardItem& box = m_boxes[size_t(index)];
    // The copy that flies is made before Refresh changes the box's look. The reference stays valid
    // until then because the deque doesn't move its elements.
    box.PlayUnlock({this, [this, &box] {
                        FlyBox(box.Box().GetNode());
                        box.Refresh();
                    }});
}

void UIRewardCalender::FlyBox(const Node& box)
{
    AgileManager::Mode1("TargetGoTo1")
        ->Object(box.Copy(box.Parent()))
        .MoveFromTo(box.WorldPosition(), Windows().Get<UINewItem>()->GetRewardBoxPos())
        .OnAllComplete({this, [this] { ShowBoxRewards(); }})
        .Play();
}

void UIRewardCalender::ShowBoxRewards()
{
    UnLockEvent();
    GameRewardManager& rewards = *GameRewardManager::Instance;
    // Refresh undoes the SetClaimed of OpenBox; otherwise the buttons would stay dark.
    if (!rewards.HasReward())
        return Refresh();
    rewards.OnAllComplete({this, &ReopenIfUnfinished}).Show(WindowMode::Pop);
}

} // namespace fernhill
