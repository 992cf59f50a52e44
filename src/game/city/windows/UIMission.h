#pragma once

#include "game/city/missions/MissionManager.h"
#include "game/city/windows/MissionWindow.h"

namespace fernhill {

class MissionItem;

// One mission with its price and rewards. Its button starts it; see MissionItem.
class UIMission final : public MissionWindow {
public:
    using Mission = MissionManager::Mission;

    UIMission();
    ~UIMission() override;

    static void PopFirst(); // with the first current mission
    static void PopFor(const Mission& mission);
    void SetMission(const Mission& mission) { m_missionId = mission.id; } // which it shows next
    void SetRefreshItems() { m_missionId = 0; }
    void ExecuteMissionTestAuto(); // as if its button was tapped

    static void ShowPicture(Image& image, const Mission& mission);

private:
    friend MissionItem;

    std::string GetUIName() const override { return "UIMissionDetail"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnPreHide() override;
    void OnRelease() override;
    void OnUpdate() override;

    const Mission* ChosenMission() const; // none when there is no current one
    void ShowMission(const Mission& mission);
    void AddRewardSlot(const MergeReward& reward);
    void AddNeedSlot(const MergeReward& need);
    void ShowNeedTip(const MergeReward& need) const;

    // --- Flights; each runs its completion on arrival
    void PlayFlyStarToDest(Completion cb); // all costs leave their slots
    void PlayFlyResToDest(size_t index, const MergeReward& reward, Completion cb);
    void PlayFlyMergeItemToMergeButton(size_t index, Completion cb);

    Child<Node> m_mission{this, "Mission"};
    Child<Button> m_buildButton{this, "BuildButton"};
    Child<Label> m_textBuild{this, "TextBuild"};
    Child<Label> m_textName{this, "TextMissionName"}, m_textHint{this, "TextMissionHint"};
    Child<Image> m_imageIcon{this, "ImageMissionIcon"};
    Child<Node> m_rewardTemp{this, "RewardItemTemp"}, m_needTemp{this, "NeedItemTemp"};

    int m_missionId = 0; // 0 = none chosen
    std::unique_ptr<MissionItem> m_item;
    std::vector<Ref<Node>> m_listRewards, m_listNeed;
    std::vector<MergeReward> m_needs; // by slot
    bool notifyFsmStoryStartWhenClose = false;
};

} // namespace fernhill
