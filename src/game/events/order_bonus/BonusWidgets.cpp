/*
 * Drives the parcel on an order cell and the bubble that lists its possible contents. Refresh asks
 * the manager for the order's reward index, and that index then picks the icon, the pool in the
 * tip and the reward that flies off on payment. The panel holds the tip as an entry under its
 * name; a tap fills it, places it at the parcel and pushes it sideways to stay on screen.
 */
#include "game/events/order_bonus/BonusWidgets.h"

#include "engine/canvas/Canvas.h"
#include "engine/scene/ClipPlayer.h"
#include "framework/helpers/AppExtensions.h"
#include "framework/states/StateUI.h"
#include "game/board_ui/orders/UIMergeTop.h"
#include "game/core/device/TouchEventManager.h"
#include "game/events/order_bonus/TaskDailyRewardManager.h"
#include "game/hud/counters/UIResPanel.h"

namespace fernhill {

namespace {

constexpr float MostTipShift = 180; // design units; beyond that the tail would leave the bubble

TaskDailyRewardManager& Bonus()
{
    return *TaskDailyRewardManager::Instance;
}

} // namespace

// ---- The parcel

TaskDailyReward::TaskDailyReward(UIMergeTop& window, Node& transform)
    : NamesChildren(transform), m_window(window), m_transform(transform)
{
    UIWindowManager::GuardClicks(*m_button);
    m_button->SetListener({this, &TaskDailyReward::ShowTip});
    Hide();
}

void TaskDailyReward::Refresh(const MergeTask::TaskItem& order)
{
    // The index is asked for only while the period runs, because the first request for an order
    // draws its reward and stores it.
    if (order.type == MergeTask::TaskType::Auto && Bonus().IsActive())
        Show(Bonus().GetRewardIndex(order));
    else
        Hide();
}

void TaskDailyReward::Show(int index)
{
    // A refresh with the same index leaves early, which keeps the animation from starting over.
    // Hide resets the index to -1, so a parcel that returns is set up afresh.
    if (std::exchange(m_index, index) == index)
        return;
    SetSprite(m_imageIcon, TaskDailyRewardManager::GetRewardIcon(index));
    m_transform->SetActive(true);
    m_transform->Get<ClipPlayer>()->Play("Ani_TaskDailyReward");
    Update();
}

void TaskDailyReward::Hide()
{
    m_index = -1;
    m_transform->SetActive(false);
}

void TaskDailyReward::Update()
{
    if (m_index >= 0 && Bonus().IsActive())
        m_textTime->SetText(Bonus().GetCountdownStr());
}

// Plays only the flight: the board has credited the bonus together with the order's own rewards.
void TaskDailyReward::PlayReward()
{
    // The widget's own index is used, since crediting has already removed the order's entry from
    // the archive. For -1 the result is null and nothing flies.
    const MergeReward* const reward = Bonus().GetRewardByIndex(m_index);
    if (!reward)
        return;
    Node& icon = m_imageIcon->GetNode();
    if (reward->type == MergeReward::RewardType::MergeItem)
        m_window.OnAddReward(reward->GetRewardIcon(), icon.WorldPosition());
    else
        Windows().Get<UIResPanel>()->PlayCollectEffect(icon, reward->type, reward->count);
}

void TaskDailyReward::ShowTip()
{
    m_window.GetEntry<DailyRewardTip>("DailyRewardTip")
        ->Show(TaskDailyRewardManager::GetPoolRewards(m_index), *m_transform);
}

// ---- The tip

DailyRewardTip::DailyRewardTip(Ref<Node> transform)
    : NamesChildren(transform),
      m_transform(transform),
      m_touchBegin(TouchEventManager::Instance->OnTouchBegin.Subscribe({this, [this](const Finger&) { Hide(); }}))
{
}

void DailyRewardTip::Show(std::span<const MergeReward> rewards, const Node& anchor)
{
    m_transform->SetActive(true);
    m_transform->SetWorldPosition(anchor.WorldPosition());
    for (size_t i = 0; i < m_rewardItems.size(); ++i)
        i < rewards.size() ? m_rewardItems[i]->Refresh(rewards[i]) : m_rewardItems[i]->SetActive(false);
    KeepOnScreen();
}

// Measured in the panel, which fills the screen and counts design units from its middle.
void DailyRewardTip::KeepOnScreen()
{
    RectTransform& bubble = *m_content->Rect();
    // For a bubble wider than the panel the difference is negative, which would turn the bounds of
    // the clamp below around; zero prevents that.
    const float room = std::max(0.0f, (m_transform->Parent()->Rect()->Size().x - bubble.Size().x) / 2);
    const float x = m_transform->Position().x;
    // The inner clamp finds the nearest x at which the whole bubble fits, the outer one limits the
    // move. With a panel 1000 wide and a bubble of 400, room is 300: x = 380 gives -80, while x =
    // 550 would need -250 and gets -180.
    const float shift = std::clamp(std::clamp(x, -room, room) - x, -MostTipShift, MostTipShift);
    bubble.SetAnchoredPosition({shift, bubble.AnchoredPosition().y});
}

} // namespace fernhill
