/*
 * Connects the balloon to the game: it registers the offer window, names the interface bundle and
 * fills the hub slots through which other code reaches the manager. The start hub builds the
 * manager; after that the map tick drives it, and the board screen moves, hides or clicks the
 * balloon through its own hub.
 */
#include "game/events/balloon/Install.h"

#include "game/core/app/GameSession.h"
#include "game/core/app/hubs/BoardHub.h"
#include "game/core/app/hubs/BoardScreenHub.h"
#include "game/core/app/hubs/ContentHub.h"
#include "game/core/app/hubs/PlayerFacts.h"
#include "game/core/tables/RewardTables.h"
#include "game/events/balloon/HotAirBalloonManager.h"
#include "game/events/balloon/UIHotAirBalloon.h"
#include "ui/windows/UIWindowTypes.h"

namespace fernhill {

void InstallBalloon(GameHubs& hubs)
{
    using Manager = HotAirBalloonManager;
    RegisterWindow<UIHotAirBalloon>();

    // The open level is read when the hub asks, not while installing.
    const auto isNear = [] { return PlayerFacts::IsNear(HotAirBloonSettingData::Instance->openLevel); };
    ContentHub::Instance->bundles.push_back(
        {.names = {"ui/ui_balloon"}, .withMap = &Manager::IsOpenAble, .soon = isNear});

    const auto resume = IfThere(&Manager::RebackBalloon);
    hubs.startManagers.Fill("HotAirBalloonManager", Build<Manager>);
    hubs.newDay.Fill("HotAirBalloonManager", [](int) { Manager::PerDayLogic(); });
    hubs.mapTick.Fill("HotAirBalloonManager", IfThere(&Manager::OnUpdate));
    // Brings the balloon back once a window hides. The hub keeps this callback after the function
    // has returned, so it holds its own copy of resume.
    hubs.popUpHiding.Fill("HotAirBalloonManager", [resume](UIWindow& window) {
        constexpr std::string_view Passing[] = {"UIGameTips", "UINewItem", "UIBingoCommit"}; // over what hides it
        if (std::ranges::find(Passing, window.Name()) == std::end(Passing))
            resume();
    });
    BoardHub::Instance->afterShow.Fill("HotAirBalloonManager", resume);

    BoardScreenHub& screen = *BoardScreenHub::Instance;
    screen.RebackBalloon.Fill(resume);
    screen.HideBalloon.Fill(IfThere(&Manager::HideBalloon));
    screen.SetBalloonPos.Fill(IfThere(&Manager::SetBalloonPos));
    screen.BalloonVanish.Fill(IfThere(&Manager::BalloonVanish));
    screen.OnClickBalloon.Fill(IfThere(&Manager::OnClickBalloon));
    screen.GetBalloonPos.Fill([] { return Manager::Instance->GetBalloonPos(); });
    // Compares addresses, so an equal copy of the order doesn't count. IsPlaying is needed because
    // the manager still holds the last order after its balloon has gone.
    screen.IsBalloonOrder.Fill([](const MergeTask::TaskItem& order) {
        return Manager::Instance->IsPlaying() && Manager::Instance->TaskItem().get() == &order;
    });
}

} // namespace fernhill
