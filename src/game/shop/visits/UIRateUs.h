#pragma once

#include "engine/scene/ClipPlayer.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

// Asks for one to five stars. Choosing stars or a first tap on the button or the cross arms the board; the next one
// confirms.
// The second and third board link to the store; they work, but nothing shows them.
class UIRateUs final : public UIWindow {
    static constexpr int StarCount = 5;

    std::string GetUIName() const override { return "UIRateUs"; }
    void BeforeCreate() override;
    void OnCreate() override;
    void OnPreShow() override;
    void OnShowOver() override;
    void OnUpdate() override;
    void OnBackKey() override { CloseThis(); }

    void InitStar();
    void OnClickStar(int index);
    void OnFirstClickRate();
    void OnSecondClickRate();
    void OnThirdClickRate();
    void CloseForGood();

    Child<Node> firstBoard{this, "FirstBoard"}, secondBoard{this, "SecondBoard"}, thirdBoard{this, "ThirdBoard"};
    Child<ClipPlayer> m_firstIdleAnim{this, "FirstBoard"};
    Child<Node> m_hand{this, "Hand"};
    Children<Button> starBtns{this, "Star", 0, StarCount}, starBgs{this, "starbg", 0, StarCount};
    Children<Image> starImgs{this, "Star", 0, StarCount};
    Child<Button> rateBtn1{this, "RateBtn1"}, rateBtn2{this, "RateBtn2"}, rateBtn3{this, "RateBtn3"};
    Child<Button> closeBtn1{this, "CloseBtn1"}, closeBtn2{this, "CloseBtn2"}, closeBtn3{this, "CloseBtn3"};
    Child<Label> m_rateText{this, "RateText1"};

    int m_currentStar = 0;
    bool m_clickedStar = false;
    double m_time = 0; // real time at which the close button comes
    bool m_countDown = false;
};

} // namespace fernhill
