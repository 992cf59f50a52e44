/*
 * Lets a board run with no screen: one class takes the place of its view, the other of its orders
 * panel. A call that carries a completion draws nothing and puts the completion into a
 * CompletionQueue, so whoever waits for an animation is answered through the queue and not by the
 * call itself. Calls without a completion change nothing, and questions about places on the screen
 * get fixed answers. Both classes hold the queue by reference, so it must outlive them.
 */
#pragma once

#include "game/board/play/CompletionQueue.h"
#include "game/board/play/MergePanels.h"
#include "game/board/play/MergeView.h"

namespace fernhill {

// The view of a board without a screen: shows nothing, and queues every completion.
class NullMergeView : public MergeView {
public:
    // `afterSwitch` runs after each showing and hiding.
    NullMergeView(CompletionQueue& queue, Callback<> afterSwitch)
        : m_queue(queue), m_afterSwitch(std::move(afterSwitch))
    {
    }

    void ShowView(Completion onShown) override { Switch(std::move(onShown)); }
    // The flag is ignored: with nothing to animate, hiding takes the same path as showing.
    void HideView(bool, Completion onHidden) override { Switch(std::move(onHidden)); }

    // The parameters name the end of the whole flight first, but the first arrival is queued
    // first, in the order in which a real flight would report them.
    void RefreshProduce(Position, Position, Completion onFlyComplete, Completion onFirstComplete) override
    {
        Later(onFirstComplete);
        Later(onFlyComplete);
    }
    // Here too the queue order differs from the parameter order: the start of the effect goes in
    // before its end, so code that prepares something at the start has its turn first.
    void PlayCollectResEffect(Position, fernhill::MergeReward::RewardType, int, Completion onComplete,
                              Completion onEffectStart) override
    {
        Later(onEffectStart);
        Later(onComplete);
    }
    void AddItemToMergeArea(int, Position, Completion onLanded) override { Later(onLanded); }
    void FlyBlock(Position, Position, Completion onComplete) override { Later(onComplete); }
    void SlideBlock(Position, Position, float, Completion onComplete) override { Later(onComplete); }
    void PlayBlockEffect(Position, std::string_view, bool, bool, Completion onComplete) override { Later(onComplete); }

    // Without a bag button no point lies over it, so a release judged by this answer doesn't count
    // as a drop into the bag.
    bool IsInBagBtnArea(Vec2) const override { return false; }
    // There are no block views to hand out, so callers must cope with null.
    BlockView* GetMergeTransform(Position) const override { return nullptr; }
    Vec3 GetGridPos(Position) const override { return {}; }
    Vec3 GetAreaLocalPosition() const override { return {}; }
    Vec3 GetAreaMaskOffset() const override { return {}; }

    // From here on no operation takes a completion, so nobody waits for an answer and an empty
    // body is enough. An operation that gains a completion must move to the group above and queue
    // it, or its caller would wait in vain.
    void RefreshItem(Position) override {}
    void RefreshArea() override {}
    void RefreshBg() override {}
    void RefreshSelectFrame(Position, bool) override {}
    void UpdateBlockCd(Position, TimeSpan, TimeSpan) override {}
    void MoveSelectBlock(Position, Vec2) override {}
    void ResetSelectBlock(Position, bool) override {}
    void ExchangeBlock(Position, Position) override {}
    void PlayMergeTipEffect(Position) override {}
    void StopMergeTipEffect() override {}
    void SetMergeItemAlpha(Position, float) override {}
    void RefreshProduceCard(Position) override {}
    void MergeItem(Position, const UserMergeData::MergeItem&) override {}
    void MergeReward(Position, Position) override {}
    void PlayUnlockGrid(Position) override {}
    void PlayUnlockLevel(Position) override {}
    void PlayLockAnim(Position, int) override {}
    void PlayContainerCdStart(Position) override {}
    void PlayContainerCdEnd(Position) override {}
    void PlayGiftOpenEnd(Position) override {}
    void PlayEffect(std::string_view, Position, Vec3, float) override {}
    void HideBlockEffect(Position) override {}
    void PlayBlockClickAnim(Position) override {}
    void PlayBlockAnimation(Position, std::string_view) override {}
    void PlayChangeContainerBagItem(Position) override {}
    void PlayContainerHelp(Position, bool) override {}
    void PlayContainerIdleEffect() override {}
    void StopBlockAgile(Position) override {}
    void ShowTips(std::string_view) override {}
    void ShowBlockTips(std::string_view, Position, std::string_view, std::string_view) override {}
    void ShowNewItem(Position) override {}
    void ShowTranslatorTip(Position, int) override {}
    void ResetHelpTime() override {}
    void ResetHelpPos() override {}
    void ProcessHelp() override {}
    void HideHelp() override {}
    void SetMergeMaskActive(bool) override {}
    void RefreshItemBar(Position) override {}
    void OnPushToBag(bool) override {}
    void OnAreaFull() override {}
    void OnAreaNotFull() override {}
    void RefreshRewardItems() override {}
    void OnItemCountChange() override {}

private:
    void OnInit() override {}
    void OnInitGame() override {}
    void OnClearView() override {}

    // Takes the caller's parameter by reference and moves it out, which leaves that parameter
    // spent: pass each completion once.
    void Later(Completion& completion) { m_queue.Add(std::move(completion)); }
    void Switch(Completion onSwitched)
    {
        // The caller's completion is queued ahead of the common callback, which is passed without
        // a move because the next switch needs it again.
        Later(onSwitched);
        m_queue.Add(m_afterSwitch);
    }

    CompletionQueue& m_queue;
    Callback<> m_afterSwitch;
};

// The orders panel of a board without a screen: its finish button hands the order in at once.
class NullMergePanels final : public MergePanels {
public:
    NullMergePanels(CompletionQueue& queue, Callback<TaskItemPtr> handIn) : m_queue(queue), m_handIn(std::move(handIn))
    {
    }

    // Hands in the first order of the list and ignores the rest; the comma then makes the result
    // true whatever the callback did. The list must not be empty, since front() has no meaning
    // there.
    bool OnClickCollect(const std::vector<TaskItemPtr>& orders) override { return m_handIn(orders.front()), true; }
    void PlayCarCollect(int, int, Position, Completion onComplete) override { m_queue.Add(std::move(onComplete)); }
    void TrySortItem() override {}
    void PlayCollect(int, const TaskItemPtr&, Position, bool, bool) override {}
    void OnTaskRemoveRefreshTask() override {}

private:
    CompletionQueue& m_queue;
    Callback<TaskItemPtr> m_handIn;
};

} // namespace fernhill
