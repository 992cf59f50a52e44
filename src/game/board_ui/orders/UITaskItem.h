#pragma once

#include "game/board_ui/orders/OrderSlots.h"

namespace fernhill {

// The cell of one order: who places it, what it wants, what it pays, and the button that serves it.
class UIMergeTop::UITaskItem final : public UIBase {
public:
    static constexpr size_t SlotCount = 3; // of wanted items, and of rewards

    // Takes a pooled node and parks it, hidden, in the panel's row.
    UITaskItem(UIMergeTop& window, Ref<Node> node, TaskItemPtr order);

    const TaskItemPtr& TaskItem() const { return taskItem; }
    int NpcIndex() const { return m_npcIndex; }
    bool IsFinished() const { return m_finished; }                       // the player owns all that it wants
    bool IsOpen() const { return finishedPercent >= 0 && !m_collected; } // neither locked nor served
    float FinishedPercent() const { return finishedPercent; }            // the panel's sort key; -1 while it is locked
    Ref<Node> FinishButton() const { return buttonCollect->GetNode(); }
    Vec3 GetCollectPos(int collectIndex) const;
    void CopyCard(Ref<Node> parent) const; // a still picture for a window, without buttons and marks

    void RefreshView();
    void OnUpdate() override;
    void OnClickCollect();

    // --- Animations
    void Appear();
    void OnCollectFlyEnd();
    void PlayTrigger(int groupId, int level);
    void PlayLittleGameItem();
    void PlayTaskReward(Completion onComplete);
    void Vanish(Completion onComplete);

    // --- Its end. The node goes back to the pool, but not before rewards that were announced have left it.
    void KeepForRewards();
    void Release();
    bool awaitsItems = false; // the last handed-in item is still on its way

    // --- Nobody uses this yet: for races that count stars, which fly to the race's button.
    void PlayRaceScore(Vec3 toPos, Completion onComplete);

private:
    void ArrangeSlots();
    void ShowDeveloperInfo();
    void RefreshBackground(bool isLocked);
    void RefreshRewards();
    void CheckFinished();
    int RefreshCollectItems(); // returns how many entries are covered
    void ShowProgress(int finishedCount);
    void ArrangeStrip();
    void RefreshBalloon();
    void Celebrate();
    void AnnounceBuilding() const;
    std::string Portrait(bool isGlad) const;
    ClipPlayer& Clips() const { return *m_uiObject->Get<ClipPlayer>(); }

    Child<CanvasGroup> m_touches{this, "Body"};
    Child<Image> bg{this, "Bg"}, m_imageNpc{this, "Npc"}, m_imageBuildingIcon{this, "ImageBuildingIcon"};
    Child<Node> m_readyBg{this, "ReadyBg"}, m_readyRing{this, "ReadyRing"};
    Child<Node> m_panelLocked{this, "Locked"}, m_panelReward{this, "Reward"}, m_panelCollect{this, "Collect"};
    Child<Label> m_textLevel{this, "m_textLevel"}, m_textProgress{this, "TextProgress"};
    Child<Button> buttonCollect{this, "ButtonCollect"};
    Child<Node> m_strip{this, "Strip"}; // a race's points, a little game's item, the happy hour's parcel
    Child<ClipPlayer> m_ball{this, "Ball"};
    Child<Node> m_ballEffect{this, "Effect_Balloon_Close"};
    Child<Node> m_rankingBg{this, "RankingBg"};
    Child<Image> m_rankingIcon{this, "RankingIcon"};
    Child<Node> m_littleGameItem{this, "LittleGameItem"};
    Child<Image> m_imageLittleGameItemIcon{this, "LittleGameItemIcon"};
    Child<Label> m_textLittleGameItemNum{this, "TextLittleGameItemNum"};
    Child<Node> m_posLittleGameItemFly{this, "PosLittleGameItemFly"};
    Child<Button> DevBtn{this, "IDTrans"};
    Child<Label> idText{this, "IDText"}, valueText{this, "ValueText"};

    std::array<UICollectItem, SlotCount> collectItems;
    std::array<UIRewardItem, SlotCount> rewardItems;
    UIRankingReward rankingReward;
    std::vector<std::shared_ptr<OrderCellEntry>> m_entries;

    TaskItemPtr taskItem;
    int m_npcIndex;
    float finishedPercent = -1;
    bool m_finished = false;
    bool m_collected = false;  // served: it no longer follows the player's items
    bool m_playFinish = false; // it has celebrated being complete
    bool m_awaitsRewards = false, m_isReleased = false;
    Completion m_raceScore; // the points count when they have flown
};

} // namespace fernhill
