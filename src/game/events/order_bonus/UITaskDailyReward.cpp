/*
 * Shows the announcement with the length of the period and a tip, and starts the period once the
 * window has been seen and has gone. OnPreShow clears the flag that the pop manager's callback
 * sets, and OnHideOver reads it. The collect button and the back key close the window in the same
 * way.
 */
#include "game/events/order_bonus/UITaskDailyReward.h"

#include "framework/helpers/AppExtensions.h"
#include "framework/platform/GameAudioManager.h"
#include "game/core/attention/MapPopManager.h"
#include "game/core/device/TouchEventManager.h"
#include "game/core/text/Localization.h"
#include "game/events/order_bonus/TaskDailyRewardManager.h"
#include "game/events/order_bonus/TaskDailyRewardSettingData.h"

namespace fernhill {

namespace {
constexpr float TipSeconds = 5;
}

void UITaskDailyReward::OnCreate()
{
    m_buttonTip->OnClick({this, &UITaskDailyReward::ShowTip});
    m_buttonCollect->OnClick({this, &UITaskDailyReward::OnBackKey});
}

void UITaskDailyReward::OnPreShow()
{
    m_isSeen = false;
    MapPopManager::Instance->WhenSeen({this, [this] { m_isSeen = true; }});
    m_panelTip->SetActive(false);
    // Lasts only while the window is shown: OnPreHide drops the subscription and the next
    // OnPreShow makes a new one.
    m_touchBegin = TouchEventManager::Instance->OnTouchBegin.Subscribe(
        {this, [this](const Finger&) { m_panelTip->SetActive(false); }});
    // The minutes are passed as seconds, so that "mm:ss" reads as hours and minutes.
    m_textTime->SetText(Format(Localization::Get("UITaskDailyReward_Length"),
                               GetCountdownStr(TimeSpan::Seconds(TaskDailyRewardSettingData::Instance->duration))));
    GameAudioManager::PlaySound("sound_happyhour");
}

void UITaskDailyReward::ShowTip()
{
    // Counting from zero again gives a tip that is reopened its full five seconds.
    m_tipTime = 0;
    m_panelTip->SetActive(true);
}

void UITaskDailyReward::OnUpdate()
{
    if (!m_panelTip->IsActive())
        return;
    m_tipTime += Frame::Current().Time().Delta();
    m_panelTip->SetActive(m_tipTime < TipSeconds);
}

// A window that was covered and came back hides twice; only the first time starts the period.
void UITaskDailyReward::OnHideOver()
{
    // StartCountDown ends the waiting state, so a second hide fails at IsWaiting. The manager is
    // tested for null before it is asked.
    if (m_isSeen && TaskDailyRewardManager::Instance && TaskDailyRewardManager::Instance->IsWaiting())
        TaskDailyRewardManager::Instance->StartCountDown();
}

} // namespace fernhill
