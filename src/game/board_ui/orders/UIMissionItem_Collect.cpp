/*
 * Shows a mission's card in the orders row and, when something is collected, scrolls the row to
 * the card, flies an item from the board cell to the card's target, lets the window sort its items
 * and then calls the completion.
 */
#include "game/board_ui/orders/UIMissionItem_Collect.h"

#include "framework/states/StateObjectPool.h"
#include "game/board/play/MergeLogic.h"
#include "game/board_ui/ItemFlight.h"

namespace fernhill {

UIMissionItem_Collect::UIMissionItem_Collect(UIMergeTop& window)
    : m_window(window),
      m_card(State::StateObjectPool::Current().CreatePrefab("UIMissionItem", window.Content())),
      rewardItems{UIMergeTop::UIRewardItem(m_card.Find("RewardItem1")),
                  UIMergeTop::UIRewardItem(m_card.Find("RewardItem2"))}
{
    ShowRewards({});
    m_card.GetObject()->SetActive(false);
}

void UIMissionItem_Collect::ShowRewards(const std::vector<MergeReward>& rewards)
{
    // With one reward the second slot hides; a third reward would have no slot and is left out.
    for (size_t i = 0; i < rewardItems.size(); ++i)
        i < rewards.size() ? rewardItems[i].Show(rewards[i]) : rewardItems[i].Hide();
}

void UIMissionItem_Collect::OnCollectMission(Position cell, Completion onComplete, Callback<> onStart)
{
    // The completion is moved on into the flight's callback, so this lambda can pass it on only
    // once.
    auto fly = [this, cell, onStart, done = std::move(onComplete)]() mutable {
        onStart();
        FlyItem(0, MergeLogic::Instance->GetGridPos(cell), m_card.m_imageTarget->WorldPosition(),
                {this, [this, done = std::move(done)]() mutable {
                     m_window.TrySortItem();
                     done();
                 }});
    };
    m_window.MoveScroll(GetTransform(), true, {this, std::move(fly)});
}

} // namespace fernhill
