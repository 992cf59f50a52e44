/*
 * Drives two windows around one on/off state that EnergyBoosterManager holds. The introduction
 * turns the booster on and leads to the switch window, which flips the state at a tap and redraws
 * itself from it. Both go through SwitchBooster, so that the board and the orders panel follow the
 * change.
 */
#include "game/shop/booster/BoosterWindows.h"

#include "framework/helpers/AppExtensions.h"
#include "framework/states/StateUI.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/board/rewards/EnergyBoosterManager.h"
#include "game/board_ui/orders/UIMergeTop.h"
#include "game/core/attention/MapPopManager.h"
#include "game/core/text/Localization.h"

namespace fernhill {

namespace {

void SwitchBooster(bool on)
{
    // The state is set first, because the refreshes after it are there to show the new one. The
    // orders panel may not exist, and is then left out.
    EnergyBoosterManager::Instance->SetIsBoosterOpen(on);
    MergeLogic::Instance->RefreshArea();
    if (const Ref<UIMergeTop> orders = UIMergeTop::Existing())
        orders->RefreshEnergyBooster();
}

} // namespace

// ---- The switch

void UIEnergyBooster::OnCreate()
{
    m_buttonMask->OnClick({this, &UIEnergyBooster::OnBackKey});
    m_buttonClose->OnClick({this, &UIEnergyBooster::OnBackKey});
    m_buttonSwitch->OnClick({this, &UIEnergyBooster::OnClickSwitch});
}

void UIEnergyBooster::OnPreShow()
{
    EnergyBoosterManager::SetIsBoosterPop(true);
    RefreshView();
}

void UIEnergyBooster::RefreshView()
{
    // Only x is mirrored: the knob sits at (105, -3) when on and at (-105, -3) when off.
    constexpr Vec2 KnobWhenOn{105, -3};
    const bool isOn = EnergyBoosterManager::Instance->IsBoosterOpen();
    SetSprite(m_imageBigEnergy, isOn ? "energyboost" : "energyboost_c");
    for (size_t i = 0; i < m_itemIcons.size(); ++i) {
        // The samples come from groups 4 and 5. Each asks for icon 1 of its group while the
        // booster is on and icon 0 while it is off, and its text shows only when on.
        SetSprite(m_itemIcons[i], MergeDataManager::Instance->GetItemIcon(SampleGroups[i], isOn ? 1 : 0));
        m_itemTexts[i]->SetActive(isOn);
    }
    for (const Child<Image>& icon : m_energyIcons)
        SetSprite(icon, isOn ? "energy_icon_2" : "energy_icon_1");

    Node& knob = m_buttonSwitch->GetNode();
    SetSprite(knob.Get<Image>(), isOn ? "c_btn_green" : "c_btn_red");
    knob.SetPosition({isOn ? KnobWhenOn.x : -KnobWhenOn.x, KnobWhenOn.y, 0});
    m_switchText->SetText(isOn ? Localization::Get("UIEnergyBooster_On") : Localization::Get("UIEnergyBooster_Off"));
    m_switchText->SetPaint(isOn ? "ButtonPrimary" : "ButtonWarning");
}

void UIEnergyBooster::OnClickSwitch()
{
    SwitchBooster(!EnergyBoosterManager::Instance->IsBoosterOpen());
    // Reads the state back from the manager instead of assuming the flip. The tutorial hears of
    // the step last, when state and view already agree.
    RefreshView();
    TutorialGate::Current().OnDone(Skill::SwitchBooster);
}

// ---- The introduction

void UIEnergyBoosterInfo::ShowTip()
{
    Windows().Pop<UIEnergyBoosterInfo>();
}

void UIEnergyBoosterInfo::OnCreate()
{
    m_mask->OnClick({this, &UIEnergyBoosterInfo::OnBackKey});
    m_continue->OnClick({this, &UIEnergyBoosterInfo::OnBackKey});
}

void UIEnergyBoosterInfo::OnPreShow()
{
    // The function captures nothing, so it doesn't need this window to exist when it runs.
    MapPopManager::Instance->WhenSeen([] { SwitchBooster(true); });
    m_effect->SetActive(false);
}

void UIEnergyBoosterInfo::OnBackKey()
{
    Windows().Pop<UIEnergyBooster>();
}

} // namespace fernhill
