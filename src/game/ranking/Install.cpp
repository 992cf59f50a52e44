#include "game/ranking/Install.h"

#include "game/core/app/GameSession.h"
#include "game/core/app/hubs/BoardScreenHub.h"
#include "game/core/app/hubs/BootHub.h"
#include "game/ranking/buttons/PointsFlight.h"
#include "game/ranking/buttons/RankingEntry.h"
#include "game/ranking/race/AllLocalRankingManager.h"
#include "game/ranking/windows/Install.h"

namespace fernhill {

namespace {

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

void InstallButtons()
{
    for (const RankingVariant& variant : RankingVariant::All()) {
        BoardScreenHub::Instance->sideEntries.Fill(RankingEntry::PlaceOf(variant.type), [&variant](UIMergeTop& panel) {
            return std::make_shared<RankingEntry>(panel, variant.type);
        });
    }
}

} // namespace

void InstallRanking(GameHubs& hubs)
{
    hubs.startManagers.Fill("AllLocalRankingManager", [](GameSession& session) {
        session.Create<AllLocalRankingManager>(std::make_unique<Screen>());
    });
    hubs.mapTick.Fill("AllLocalRankingManager", IfThere(&AllLocalRankingManager::Update));
    InstallButtons();
    InstallRankingWindows();
    AddRankingDevRows();
    BootHub::Instance->OnDevelopQuit.Fill([] { // a forced race isn't saved
        if (AllLocalRankingManager::Instance && AllLocalRankingManager::DevRankIndex >= 0)
            AllLocalRankingManager::Instance->SetDevRankIndex(-1);
    });
}

} // namespace fernhill
