/*
 * Connects the challenge to the rest of the game: its window, asset bundle, content check,
 * manager, order-screen entry, HUD link and developer rows. Most of it is handed over as callbacks
 * that the hubs keep. The manager in turn gets ShowFinishedTask, through which a finished task
 * reaches the entry beside the orders.
 */
#include "game/events/challenge/Install.h"

#include "framework/states/StateUI.h"
#include "game/board_ui/orders/UIMergeTop.h"
#include "game/core/app/GameSession.h"
#include "game/core/app/hubs/ContentHub.h"
#include "game/core/app/hubs/HudHub.h"
#include "game/core/tables/ABTestSettingData.h"
#include "game/events/challenge/ChallengeCheck.h"
#include "game/events/challenge/UIWeekChallenge.h"
#include "game/events/challenge/UIWeekChallengeItem.h"
#include "game/events/challenge/WeekChallengeManager.h"
#include "game/hud/Places.h"
#include "game/hud/counters/UIResPanel.h"
#include "ui/windows/UIWindowTypes.h"

namespace fernhill {

namespace {

// Registers the side entry and finds it again in ShowFinishedTask, so both uses must keep the same
// name.
constexpr char EntryName[] = "WeekChallenge";

// `onComplete` is wrapped so that the counters are refreshed just before it, whether a celebration
// is played or not.
void ShowFinishedTask(const WeekChallengeManager::ChallengeItem& task, Completion onComplete)
{
    // Also for rewards that had no flight of their own.
    Completion refreshCounters(*WeekChallengeManager::Instance, [onComplete = std::move(onComplete)]() mutable {
        Windows().Get<UIResPanel>()->RefreshAll();
        onComplete();
    });
    const Ref<UIMergeTop> panel = UIMergeTop::Existing();
    // Without the orders panel, or away from the main board, there is nowhere to play the
    // celebration. The flag is cleared and the completion runs at once, so that the caller isn't
    // left waiting.
    if (!panel || !IsMainBoardPlaying()) {
        WeekChallengeManager::Instance->waittingPlayWeekGiftEffect = false;
        return refreshCounters();
    }
    panel->GetEntry<UIWeekChallengeItem>(EntryName)->OnFinishDayChallenge(task, std::move(refreshCounters));
    panel->RefreshGiftBtn(false);
}

} // namespace

void InstallChallenge(GameHubs& hubs)
{
    RegisterWindow<UIWeekChallenge>();
    ContentHub::Instance->bundles.push_back({.names = {"ui/ui_weekchallenge"}, .withMap = Always(true)});
    ContentHub::Instance->checks.push_back(
        [] { return CheckChallenge(*WeekChallengeSettingData::Instance, *EnergyABTestConfig::Instance); });

    hubs.mapManagers.Fill("WeekChallengeManager", [](GameSession& session) {
        session.Create<WeekChallengeManager>().ShowFinishedTask.Fill(&ShowFinishedTask);
    });
    hubs.mapTick.Fill("WeekChallengeManager", IfThere(&WeekChallengeManager::OnUpdate));
    hubs.save.Fill("WeekChallengeManager", IfThere(&WeekChallengeManager::SaveUserData));
    BoardScreenHub::Instance->sideEntries.Fill(
        EntryName, [](UIMergeTop& panel) { return std::make_shared<UIWeekChallengeItem>(panel); });
    // The lambda builds a new HudButton on each call, so its visibility follows the challenge's
    // state at that moment.
    HudHub::Instance->links.Fill("UIWeekChallenge", [] {
        return HudButton{.visible = WeekChallengeManager::IsActive(), .tap = [] { Windows().Pop<UIWeekChallenge>(); }};
    });
    AddChallengeDevRows();
}

} // namespace fernhill
