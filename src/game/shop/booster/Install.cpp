/*
 * Makes the booster reachable from the rest of the game. It registers the windows, their art
 * bundle and the lesson's trigger and behaviours, then fills a slot in the board's hub and one in
 * the reward hub, through which those sides open the windows.
 */
#include "game/shop/booster/Install.h"

#include "framework/states/StateUI.h"
#include "game/core/app/hubs/BoardScreenHub.h"
#include "game/core/app/hubs/ContentHub.h"
#include "game/core/app/hubs/RewardHub.h"
#include "game/shop/ShopLessons.h"
#include "game/shop/booster/BoosterWindows.h"
#include "ui/windows/UIWindowTypes.h"

namespace fernhill {

void InstallBooster()
{
    RegisterWindow<UIEnergyBooster>();
    RegisterWindow<UIEnergyBoosterInfo>();
    ContentHub::Instance->bundles.push_back({.names = {"ui/ui_energybooster"}, .withMap = Always(true)});
    RegisterKinds<IFtueTrigger, ftue::OpenBoosterTrigger>();
    RegisterKinds<IFtueBehaviour, ftue::PopBoosterInfo, ftue::ChangeBoosterMode>();

    BoardScreenHub::Instance->OpenEnergyBooster.Fill([] { Windows().Pop<UIEnergyBooster>(); });
    RewardHub::Instance->OpenEnergyBoosterInfo.Fill(&UIEnergyBoosterInfo::ShowTip);
}

} // namespace fernhill
