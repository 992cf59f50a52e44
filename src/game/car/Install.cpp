/*
 * Connects the car feature to the rest of the game. InstallCar fills the hooks for the map, the
 * new day, the board screen, the HUD and the board, then registers the car's windows, table check,
 * asset bundle, lesson kinds and developer rows. The hook callbacks look up the map manager and
 * the windows when they are called, so filling them needs neither to exist yet.
 */
#include "game/car/Install.h"

#include "framework/states/StateUI.h"
#include "game/car/CarLesson.h"
#include "game/car/photos/UIMaterialCarBook.h"
#include "game/car/photos/UIMaterialCarBook2.h"
#include "game/car/rules/CarCheck.h"
#include "game/car/rules/Install.h"
#include "game/car/windows/CarEntries.h"
#include "game/car/windows/TripWindows.h"
#include "game/car/windows/UIMaterialCarMap.h"
#include "game/car/windows/UIMaterialCarOrder.h"
#include "game/core/app/GameSession.h"
#include "game/core/app/hubs/BoardHub.h"
#include "game/core/app/hubs/BoardScreenHub.h"
#include "game/core/app/hubs/ContentHub.h"
#include "game/core/app/hubs/HudHub.h"
#include "ui/windows/UIWindowTypes.h"

namespace fernhill {

namespace {

// A day may begin before the map, and so the manager, exists.
void OnNewDay(int /*days*/)
{
    // PerDayLogic needs the manager. Without one, only the day reset runs, on data loaded for that
    // purpose.
    if (MapMaterialManager::Instance)
        MapMaterialManager::Instance->PerDayLogic();
    else
        MapMaterialManager::MapMaterialData::Load().ResetNewDay();
}

// While the car window covers the panel, items fly onto its lorry.
Vec3 GetCarCollectPos(int slot)
{
    if (Windows().IsActive<UIMaterialCarOrder>())
        return Windows().Get<UIMaterialCarOrder>()->GetCollectPos(slot);
    return UISubTaskCar::Find()->GetCollectPos(slot);
}

Vec3 GetMaterialCarPos()
{
    const UISubTaskCar& car = *UISubTaskCar::Find();
    // An inactive car entry hands the target over to the board entry. The car entry must still
    // exist, because it is dereferenced before the choice is made.
    return car.GetTransform()->IsActive() ? car.GetFlyPos() : UISubTaskBoard::Find()->GetFlyPos();
}

void InstallEntries()
{
    BoardScreenHub& hub = *BoardScreenHub::Instance;
    hub.entriesBeforeOrders.Fill("MaterialCarBoard",
                                 [](UIMergeTop& panel) { return std::make_shared<UISubTaskBoard>(panel); });
    hub.entriesBeforeOrders.Fill("MaterialCar",
                                 [](UIMergeTop& panel) { return std::make_shared<UISubTaskCar>(panel); });
    hub.GetCarCollectPos.Fill(&GetCarCollectPos);
    hub.GetMaterialCarPos.Fill(&GetMaterialCarPos);
    hub.IsCarCanSend.Fill([] {
        // Unlike the position callbacks, this one accepts that there is no car entry and answers
        // false, so the lesson's trigger can ask at such a time.
        const UISubTaskCar* const car = UISubTaskCar::Find();
        return car && car->IsActive() && car->IsButtonSendShow();
    });
}

void InstallWindows()
{
    RegisterWindow<UIMaterialCarOrder>();
    RegisterWindow<UIMaterialCarAccelerate>();
    RegisterWindow<UIMaterialCarBuyCount>();
    RegisterWindow<UIMaterialCarTip>();
    RegisterWindow<UIMaterialCarMap>();
    RegisterWindow<UIMaterialCarBook>();
    RegisterWindow<UIMaterialCarBook2>();
    HudHub::Instance->GetPhotoImage.Fill([](int id) { return MapMaterialManager::Instance->GetPhotoImage(id); });
    // Only the order and speed-up windows count as open here; the map, the photo books, the tip
    // and the purchase window do not.
    BoardHub::Instance->IsCarWindowOpen.Fill(
        [] { return Windows().IsActive<UIMaterialCarOrder>() || Windows().IsActive<UIMaterialCarAccelerate>(); });
}

} // namespace

// The board, board screen, HUD, content and developer hubs must exist before this call, because
// their instances are dereferenced during it.
void InstallCar(GameHubs& hubs)
{
    hubs.mapManagers.Fill("MapMaterialManager", &Build<MapMaterialManager>);
    hubs.mapLoaded.Fill("MapMaterialManager", IfThere(&MapMaterialManager::DealOldOrder));
    hubs.mapTick.Fill("MapMaterialManager", IfThere(&MapMaterialManager::Update));
    hubs.newDay.Fill("MapMaterialManager", &OnNewDay);
    InstallCarRules();
    InstallEntries();
    InstallWindows();
    ContentHub::Instance->AddTable<MapMaterialSettingData>(&CheckCarTables);
    ContentHub::Instance->bundles.push_back({.names = {"ui/ui_materialcar"}, .withMap = Always(true)});
    RegisterKinds<IFtueTrigger, ftue::FirstTimeMaterialCarTrigger>();
    RegisterKinds<IFtueBehaviour, ftue::ScrollToMaterialCar>();
    AddCarDevRows();
}

} // namespace fernhill
