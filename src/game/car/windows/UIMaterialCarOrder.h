#pragma once

#include "game/car/windows/CarDrive.h"
#include "game/car/windows/CarWindow.h"

namespace fernhill {

// The car window: loads and sends the car, shows the drive, and pays when the car is back.
class UIMaterialCarOrder final : public CarWindow {
public:
    void SetAniStateAcceleate();
    void SetClosePos() { m_bOpenByClosePop = true; }
    Vec3 GetCollectPos(int slot) const; // of a need on the lorry, in the world

private:
    struct NeedSlot;

    std::string GetUIName() const override { return "UIMaterialCarOrder"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnShowOver() override;
    void OnPreHide() override;
    void OnUpdate() override;
    void OnBackKey() override; // also claims
    void OnCarStateChange() override { Refresh(); }

    // UIMaterialCarOrder.cpp
    void Refresh();
    void RefreshDestination();
    void RefreshTrips();
    bool RefreshNeedItems(); // true when all are on the board
    void RefreshRewardItems();
    void RefreshButtons(bool isLoaded);
    void Cover(Ref<UIWindow> window);
    void OnClickNeed(int mergeId);
    void OnClickStart();
    void OnClickMerge();
    void OnClickBook();
    static void DoGetReward();

    // UIMaterialCarOrder_Drive.cpp
    void InitBgLogic();
    void FollowOrder();
    void RefreshCar();
    void UpdateBg();
    void PlaceLandscape();
    void PreCarFinish();
    void Unload();

    Child<Node> m_bgRoot{this, "BgRoot"}, m_carRoot{this, "CarRoot"}, m_speedRoot{this, "SpeedRoot"};
    Child<Node> m_skyRoot{this, "SkyRoot"}, m_sceneRoot{this, "SceneRoot"}, m_roadRoot{this, "RoadRoot"};
    Child<ClipPlayer> m_carClips{this, "CarRoot"};
    Child<Node> m_cover{m_carRoot, "Cover"}, m_cover1{m_carRoot, "Cover1"}; // the loose tarpaulin, and the tied one
    Children<Node> m_wheels{this, "Wheel", 1, 2};
    Child<Node> m_needRoot{this, "NeedRoot"};
    Child<Node> m_needTemplate{this, "NeedItemTemp"}, m_rewardTemplate{this, "RewardItemTemp"};

    Child<Label> m_textMapName{this, "TextMapName"}, m_textLeftTime{this, "TextLeftTime"};
    Child<Label> m_textCarNum{this, "TextCarNum"}, m_textStatus{this, "TextStatus"};
    Child<Label> m_textMaterialNum{this, "TextMaterialNum"}, m_textMaterialName{this, "TextMaterialName"};
    Child<Image> m_imageMaterial{this, "ImageMaterialIcon"};
    Child<Node> m_timeRoot{this, "TimeRoot"}, m_imageAddCount{this, "ImageAddCount"};
    Child<Button> m_buttonChangeMap{this, "ChangeMapBtn"}, m_buttonHelp{this, "ButtonTip3"};
    Child<Button> m_buttonMaterial{this, "MaterialRoot"}, m_buttonTrips{this, "CarInfoRoot"};
    Child<Button> m_buttonStart{this, "CarOrderButtonStart"}, m_buttonMerge{this, "ButtonMerge"};
    Child<Button> m_buttonAccelerate{this, "BbttonAccelerate"}, m_buttonDiamond{this, "ButtonDiamond"};
    Child<Node> m_buttonGetReward{this, "ButtonGetReward"}; // not named as a Button: those obey the window's lock
    BookButton m_book{this};

    CarDrive m_drive;
    std::vector<Ref<Node>> m_listNeeds, m_listRewards;
    bool m_bOpenByClosePop = false; // it comes back from one of its sub-pop-ups
};

struct UIMaterialCarOrder::NeedSlot : UIBase {
    using UIBase::UIBase;
    Child<Image> plate{this, "ButtonTip"}, icon{this, "ImageItemIcon"};
    Child<Button> tip{this, "ButtonTip"};
    Child<Node> tick{this, "ImageGet"};
};

} // namespace fernhill
