#pragma once

#include "game/board/rewards/GameRewardManager.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

// The reward window, opened by GameRewardManager::Show. The rewards are credited already; a first tap opens their gift
// box if there is one, the next flies them to their places. However the window goes, the reward flow ends once.
class UINewItem final : public UIWindow {
public:
    using ETitle = RewardTitle;

    // What the next showing is about. An open window shows it at once; its earlier completion still runs.
    void SetRewards(const RewardShow& show, Completion onGetRewardComplete);
    // Not collected yet.
    std::span<const MergeReward> WaitingRewards() const;
    Vec3 GetRewardBoxPos() const { return m_box->WorldPosition(); }

private:
    // A card of the grid and the place in its row where it rests.
    struct NewItemObj {
        MergeReward reward;
        Ref<Node> aim, card;
    };

    std::string GetUIName() const override { return "UINewItem"; }
    bool TakesBackKey() const override { return true; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnHideOver() override;
    void OnBackKey() override { PlayRewardsAnimation(); }

    // --- What is shown: UINewItem_Show.cpp
    void Refresh();
    void RefreshRewardPos();
    void PlaceGrid(const std::vector<int>& rows);
    void ClearGrid();
    void SetTitleImage();
    void RefreshBuilding();
    void RefreshPhoto();
    void RefreshEvent();
    void RefreshBox();
    void ShowPrompt();
    void FlyBoxIn();
    void PlayBoxIdle();
    void OpenBox();
    void ShowChapterPanel();
    bool HasFlyBox() const { return m_show.boxType != 0; }
    bool HasNewHead() const { return m_tfMapChapterRoot->IsActive() && FindReward(MergeReward::RewardType::HeadSkin); }
    const MergeReward* FindReward(MergeReward::RewardType type) const;

    // --- Collecting
    void PlayRewardsAnimation();
    void PlayFlyEffect(Completion arrived);
    void AnnounceCounters() const;
    Completion CloseOrHandOver();
    Completion FinishFlow(Completion onComplete);

    Child<Button> getBtn{this, "Board"};
    Child<Node> m_mask{this, "Mask"};
    Child<Label> m_textTitle{this, "TextTitle"};
    Child<Label> m_prompt{this, "ClaimText"};
    Child<Node> idleEffect{this, "UIEffect_NewItem_Idle"}, m_effectCardSeason{this, "Effect_CardSeason"};
    Child<Node> m_psGetNewBubble{this, "UIEffect_GetNewBubble"};
    Child<Node> m_light{this, "Light"};

    Child<Node> itemBoard{this, "Items"};
    Children<Node> m_horGroup{this, "HorLayOut_", 0, 5};
    Child<Node> defauleAimObject{this, "AimObj"}; // the template of a place with its card, "ItemObj"

    Child<ClipPlayer> m_boxAnim{this, "BoxRoot"};
    Child<Node> m_box{this, "Box"}, m_flyBox{this, "FlyBox"};
    Child<Image> m_boxClose{this, "Box_Close"};
    Children<Image> m_boxOpen{this, "Box_Open", 1, 3};
    Child<Image> m_flyBoxIcon{this, "FlyBoxIcon"}, m_flyBoxOpen{this, "FlyBoxOpen"}, m_flyBoxTop{this, "FlyBoxTop"};
    Child<Node> m_boxIdleEffect{this, "UIEffect_NewItem_BoxIdle"};

    Child<Node> m_tfMapChapterRoot{this, "MapChapterRoot"};
    Child<Image> m_imageHead{this, "ImageHead"}, m_imageFrame{this, "ImageFrame"};
    Child<Node> m_tfMapMaterialPhotoRoot{this, "PhotoRoot"}, m_tfMapMaterialNew{this, "ImageMapMaterialPhotoNew"};
    Child<Image> m_imageMapMaterialPhoto{this, "ImagePhoto"};
    Child<Node> m_rtEventRoot{this, "EventRoot"};
    Child<Label> m_textEventContent{this, "TextEventContent"};
    Child<Node> m_tfMapBuildingRoot{this, "MapBuildingRoot"};
    Child<Image> m_imageBuildingIcon{this, "ImageBuildingItem"};
    Child<Label> m_textBuildingName{this, "TextBuildingName"};

    RewardShow m_show; // its rewards merged and sorted
    Completion m_onGetRewardComplete;
    std::vector<NewItemObj> m_items;
    bool m_isWaiting = false; // the rewards have not been collected yet
    bool m_isFresh = false;   // nor shown
    bool m_isFromBox = false; // a box is shown and still closed
    Lockable m_boxMoves;      // it flies in or opens: taps wait
};

} // namespace fernhill
