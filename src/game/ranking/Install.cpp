/*
 * Connects the ranking races to the game's hubs, mostly by callbacks that run later.
 * InstallRanking fills the slots that create and tick the races, then adds their buttons, the
 * marked order, windows, content and developer rows. The races come into being only when a session
 * starts, so the callbacks look up AllLocalRankingManager::Instance at the time of the call.
 * FindMark and the quit handler test it for null, as they may run without a session.
 */
#include "game/ranking/Install.h"

#include "game/core/app/GameSession.h"
#include "game/core/app/MessageName.h"
#include "game/core/app/hubs/BoardScreenHub.h"
#include "game/core/app/hubs/BootHub.h"
#include "game/core/app/hubs/ContentHub.h"
#include "game/core/app/hubs/HudHub.h"
#include "game/core/app/hubs/PlayerFacts.h"
#include "game/ranking/buttons/PointsFlight.h"
#include "game/ranking/buttons/RankingEntry.h"
#include "game/ranking/race/AllLocalRankingManager.h"
#include "game/ranking/race/RaceCheck.h"
#include "game/ranking/windows/Install.h"
#include "game/ranking/windows/SkinCheck.h"

namespace fernhill {

namespace {

// Gives the races their windows and flights through the RankingScreen interface, so the race code
// needn't include either. AllLocalRankingManager owns it and passes it to each race.
struct Screen final : RankingScreen {
    std::unique_ptr<LocalRankingUI> CreateUI(LocalRankingManager& manager, const std::string& skinId) override
    {
        return CreateRankingUI(manager, manager.ActivityType(), skinId);
    }
    void FlyPoints(EActivityType race, const std::string& icon, int points, Position from, Completion landed) override
    {
        FlyRankingPoints(race, icon, points, from, std::move(landed));
    }
};

// ---- The buttons of each race

template <class Module>
void FillHudButton()
{
    // Shared by the callbacks below and empty until the first refresh or tick brings a node.
    const auto module = std::make_shared<std::optional<Module>>();
    const auto on = [module](Node& node) -> Module& { // each session has nodes of its own
        // A module binds to its node when built, so one kept from another node would draw into the
        // wrong place. For the same node it is kept, and with it the time of its next
        // once-a-second beat.
        if (!*module || (*module)->GetObject() != &node)
            module->emplace(node);
        return **module;
    };
    // Both maps must use the same name, or the button wouldn't be refreshed when a race changes.
    const std::string name = HudLocalRankingModule::NameOf(Module::ActivityType);
    HudHub::Instance->refreshOn[name] = {MessageName::ON_LOCALRANKING_CHANGE};
    // The button is described anew at each call, so its visibility is worked out from the race's
    // state at that moment.
    HudHub::Instance->buttons[name] = [on] {
        return HudButton{.visible = Module::IsShown(Module::ActivityType),
                         .tap = [] { Module::Click(Module::ActivityType); },
                         .refresh = [on](Node& node) { on(node).RefreshView(false); },
                         .tick = [on](Node& node) { on(node).Update(); }};
    };
}

void InstallButtons()
{
    FillHudButton<HudLocalRankingModuleA1>();
    FillHudButton<HudLocalRankingModuleA2>();
    FillHudButton<HudLocalRankingModuleB1>();
    FillHudButton<HudLocalRankingModuleB2>();
    FillHudButton<HudLocalRankingModuleB3>();
    // The callback keeps a reference to the variant, so the list behind All() must live as long as
    // the slot. The entry itself is made for the panel that asks.
    for (const RankingVariant& variant : RankingVariant::All()) {
        BoardScreenHub::Instance->sideEntries.Fill(RankingEntry::PlaceOf(variant.type), [&variant](UIMergeTop& panel) {
            return std::make_shared<RankingEntry>(panel, variant.type);
        });
    }
}

// ---- The marked order

RankingScoreFinishTask* FindMark(const MergeTask::TaskItem& order)
{
    // Compares addresses, so only the very order object held by the score source counts, not an
    // equal copy. Since one race at most is asked, at most one order is marked.
    const auto& races = AllLocalRankingManager::Instance;
    RankingScoreFinishTask* const source = races ? races->GetRankingScoreFinishTask() : nullptr;
    return source && source->TaskItem().get() == &order ? source : nullptr;
}

void InstallMark()
{
    // This slot only reads the mark for display, while TakeRaceScore below takes the points. Both
    // give an empty result for an unmarked order.
    BoardScreenHub::Instance->GetRaceScore.Fill([](const MergeTask::TaskItem& order) {
        const RankingScoreFinishTask* const mark = FindMark(order);
        return mark ? std::optional(BoardScreenHub::RaceScore{mark->TaskIcon(), mark->Icon(), mark->Score()})
                    : std::nullopt;
    });
    BoardScreenHub::Instance->TakeRaceScore.Fill([](const MergeTask::TaskItem& order) {
        RankingScoreFinishTask* const mark = FindMark(order);
        return mark ? mark->TakeTaskScore() : Completion();
    });
}

void InstallContent()
{
    // Only the first skin's level decides, so the order of the table matters. The empty test must
    // stay first, as front() needs an element.
    const auto isNear = [] {
        const auto& races = LocalRankingSettingData::Instance->rankingSkins;
        return !races.empty() && PlayerFacts::IsNear(races.front().openLevel, 3);
    };
    ContentHub& content = *ContentHub::Instance;
    content.AddTable<LocalRankingSettingData>([] { return CheckRaces(*LocalRankingSettingData::Instance); });
    content.checks.push_back([] { return CheckRaceSkins(*LocalRankingSettingData::Instance); });
    content.bundles.push_back(
        {.names = {"ui/ui_localranking_a2", "ui/ui_localranking_b1", "ui/ui_localranking_b2", "ui/ui_localranking_b3"},
         .soon = isNear});
}

} // namespace

void InstallRanking(GameHubs& hubs)
{
    hubs.startManagers.Fill("AllLocalRankingManager", [](GameSession& session) {
        session.Create<AllLocalRankingManager>(std::make_unique<Screen>());
    });
    hubs.mapTick.Fill("AllLocalRankingManager", IfThere(&AllLocalRankingManager::Update));
    InstallButtons();
    InstallMark();
    InstallRankingWindows();
    InstallContent();
    AddRankingDevRows();
    BootHub::Instance->OnDevelopQuit.Fill([] { // a forced race isn't saved
        // Setting the index clears all races, so this must not run after a normal game. Index 0 is
        // a real skin, hence the test for 0 or more.
        if (AllLocalRankingManager::Instance && AllLocalRankingManager::DevRankIndex >= 0)
            AllLocalRankingManager::Instance->SetDevRankIndex(-1);
    });
}

} // namespace fernhill
