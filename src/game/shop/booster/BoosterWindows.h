#pragma once

#include "ui/windows/UIWindow.h"

namespace fernhill {

// Switches the energy booster, and shows on two sample items what a tap then costs and gives.
class UIEnergyBooster final : public UIWindow {
public:
    static constexpr int SampleGroups[] = {4, 5};

private:
    std::string GetUIName() const override { return "UIEnergyBooster"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnBackKey() override { CloseThis(); }

    void RefreshView();
    void OnClickSwitch();

    Child<Button> m_buttonMask{this, "m_buttonMask"}, m_buttonClose{this, "m_buttonClose"};
    Child<Button> m_buttonSwitch{this, "m_buttonSwitch"};
    Child<Label> m_switchText{m_buttonSwitch, "Text"};
    Child<Image> m_imageBigEnergy{this, "m_imageBigEnergy"};
    Children<Image> m_itemIcons{this, "ImageItem_", 1, std::size(SampleGroups)};
    Children<Node> m_itemTexts{this, "TextItem_", 1, std::size(SampleGroups)};
    Children<Image> m_energyIcons{this, "ImageEnergy_", 1, 3};
};

// Introduces the booster and switches it on. Every way out leads to the switch.
class UIEnergyBoosterInfo final : public UIWindow {
public:
    static void ShowTip();
    static void ShowFTUEMode() { ShowTip(); }

private:
    std::string GetUIName() const override { return "UIEnergyBoosterInfo"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnShowOver() override { m_effect->SetActive(true); }
    void OnPreHide() override { m_effect->SetActive(false); }
    void OnBackKey() override;

    Child<Button> m_mask{this, "UIEnergyBoosterInfo_Mask"}, m_continue{this, "Continue"};
    Child<Node> m_effect{this, "Lianxian_Effect"};
};

} // namespace fernhill
