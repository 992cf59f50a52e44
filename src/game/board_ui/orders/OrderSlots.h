#pragma once

#include "game/board_ui/orders/UIMergeTop.h"
#include "ui/windows/UIBase.h"

namespace fernhill {

// One wanted item of an order cell. A tap opens the chain window.
class UIMergeTop::UICollectItem final : public UIBase {
public:
    explicit UICollectItem(Ref<Node> node);

    void RefreshView(const MergeTask::CollectItem& entry, bool isCovered, MergeTask::TaskType orderType);
    void Hide() { m_uiObject->SetActive(false); }
    Vec3 GetIconPos() const { return imageIcon->GetNode().WorldPosition(); }
    void OnCollectFlyEnd();
    void PlayTrigger(int groupId, int level); // bounces when that item leads to the wanted one

private:
    void OnClick();
    bool IsOnSale() const;
    void Bounce() { m_uiObject->Get<ClipPlayer>()->Play("Ani_TaskItem"); }

    Child<Image> imageBg{this, "ImageBg"}, imageIcon{this, "ImageIcon"};
    Child<Button> button{this, "ImageBg"};
    Child<Node> effect{this, "Effect_CollectItem"}, frame{this, "SelectFrame"};
    Child<Node> finishIcon{this, "FinishIcon"}, flashSaleIcon{this, "FlashSaleBtn"};
    Child<Label> textCount{this, "TextCount"};
    int m_mergeId = 0;
};

// One reward of an order cell: a picture and a count.
class UIMergeTop::UIRewardItem : public UIBase {
public:
    using UIBase::UIBase;

    void Show(const MergeReward& shown);
    void Hide() { m_uiObject->SetActive(false); }
    void PlayReward(int rewardsBelow, float delay, Completion onComplete);
    void PlayRaceScore(Vec3 toPos, Completion onComplete); // one picture for each star

protected:
    void Show(const std::string& icon, int count);
    // A copy rises from the slot; not started yet.
    std::shared_ptr<AgileManager::Mode1Agile> LiftOff(int rewardsBelow) const;

private:
    Child<Image> imageIcon{this, "ImageIcon"};
    Child<Label> textCount{this, "TextCount"};
    MergeReward reward;
};

// The points that a ranking race pays for the order it has marked.
class UIMergeTop::UIRankingReward final : public UIRewardItem {
public:
    using UIRewardItem::UIRewardItem;

    void Refresh(const std::optional<BoardScreenHub::RaceScore>& race);
    bool PlayReward(Completion landed); // false when it has no points to fly
};

// A pooled copy of a reward tag, ready to fly.
Ref<Node> CreateRewardFlyer(std::string_view prefab, const Sprite& icon, std::string_view count);

} // namespace fernhill
