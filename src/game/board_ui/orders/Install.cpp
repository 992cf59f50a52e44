/*
 * Makes the orders panel and TaskNpcIDManager reachable through the hubs, so that callers need not
 * know either class. The hooks look the panel up at the moment they are called, not while they are
 * installed, so it may be created later and no hook holds on to an old one.
 */
#include "game/board_ui/orders/Install.h"

#include "game/board_ui/orders/TaskNpcIDManager.h"
#include "game/board_ui/orders/UIMergeTop.h"
#include "game/board_ui/orders/UIMissionItem_Collect.h"
#include "game/core/app/GameSession.h"
#include "game/core/app/hubs/BoardHub.h"
#include "game/core/app/hubs/HudHub.h"
#include "game/core/app/hubs/OrderHub.h"
#include "ui/windows/UIWindowTypes.h"

namespace fernhill {

namespace {

// Gives the button's node only while the panel is active, and refreshes the skin before handing it
// out. Callers have to expect null.
Ref<Node> RefreshSkinButton()
{
    const Ref<UIMergeTop> panel = UIMergeTop::Existing();
    if (!panel || !panel->Activite())
        return nullptr;
    panel->RefreshSkin();
    return panel->GetSkinTrans();
}

} // namespace

void InstallOrdersPanel(GameHubs& hubs)
{
    RegisterWindow<UIMergeTop>();
    BoardHub::Instance->Panels.Fill([]() -> MergePanels* { return UIMergeTop::Existing().Get(); });

    hubs.mapManagers.Fill("TaskNpcIDManager", Build<TaskNpcIDManager>);
    BoardScreenHub& screen = *BoardScreenHub::Instance;
    screen.entriesAfterOrders.Fill("CollectMission",
                                   [](UIMergeTop& panel) { return std::make_shared<UIMissionItem_Collect>(panel); });
    // The entry is found by the name it is filled under just above, so the two strings have to
    // stay the same. Without a panel the mission isn't played.
    screen.OnCollectMission.Fill([](Position cell, Completion onComplete, Callback<> onStart) {
        if (const Ref<UIMergeTop> panel = UIMergeTop::Existing())
            panel->GetEntry<UIMissionItem_Collect>("CollectMission")
                ->OnCollectMission(cell, std::move(onComplete), std::move(onStart));
    });
    BoardHub::Instance->beforeShow.Fill("TaskNpcIDManager", IfThere(&TaskNpcIDManager::RefreshLists));
    OrderHub::Instance->ReleasePortrait.Fill(IfThere(&TaskNpcIDManager::RemoveTask));

    HudHub& hud = *HudHub::Instance;
    hud.GetGiftBtnPos.Fill([] { return UIMergeTop::Existing()->GetGiftBtnPos(); });
    hud.RefreshGiftBtn.Fill([](bool hideImage) {
        if (const Ref<UIMergeTop> panel = UIMergeTop::Existing())
            panel->RefreshGiftBtn(hideImage);
    });
    hud.RefreshSkinBtn.Fill(&RefreshSkinButton);
}

} // namespace fernhill
