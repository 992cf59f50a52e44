#include "game/core/app/hubs/DevelopHub.h"
#include "game/ranking/Install.h"
#include "game/ranking/race/AllLocalRankingManager.h"

namespace fernhill {

namespace {

using enum DevelopHub::Section;

// The first race that qualifies, in the variants' order.
template <class Qualifies>
LocalRankingManager& FirstRace(Qualifies&& qualifies)
{
    for (const RankingVariant& variant : RankingVariant::All()) {
        LocalRankingManager& race = AllLocalRankingManager::Instance->GetLocalRankingManager(variant.type);
        if (std::invoke(qualifies, race))
            return race;
    }
    throw DevRefusal("No such race runs now.");
}

LocalRankingManager& ScoringRace()
{
    return FirstRace(&LocalRankingManager::CanAddScore);
}

LocalRankingManager& RunningRace()
{
    return FirstRace(&LocalRankingManager::IsActive);
}

std::vector<std::string> SkinNames()
{
    std::vector<std::string> names{"None"};
    for (const auto& skin : LocalRankingSettingData::Instance->rankingSkins)
        names.push_back(skin.name);
    return names;
}

} // namespace

void AddRankingDevRows()
{
    DevelopHub& hub = *DevelopHub::Instance;
    hub.Add(Ranking, {.control = "ButtonAddRank",
                      .label = "Race points",
                      .verb = "Add",
                      .fields = {{"InputAddRank"}},
                      .command = [](auto& input) { ScoringRace().DebugAddScore(input.Number()); },
                      .closes = true});
    hub.Add(Ranking, {.control = "ButtonRobotWin",
                      .label = "A rival arrives",
                      .command = [](auto&) { ScoringRace().DebugRobotWin(); },
                      .closes = true});
    hub.Add(Ranking, {.control = "ButtonEndRound",
                      .label = "End the round",
                      .command = [](auto&) { RunningRace().SetFinishOneRoundTime(0); },
                      .closes = true});
    hub.Add(Ranking, {.control = "ButtonEndRank",
                      .label = "End the race",
                      .command = [](auto&) { RunningRace().SetFinishTime(0); },
                      .closes = true});
    hub.Add(Ranking,
            {.control = "DropdownRank",
             .label = "Force a race",
             .kind = DevRow::Kind::List,
             .list = {.name = "DropdownRank",
                      .entries = &SkinNames,
                      .chosen = [] { return AllLocalRankingManager::DevRankIndex + 1; }},
             .command = [](auto& input) { AllLocalRankingManager::Instance->SetDevRankIndex(input.choice - 1); },
             .closes = true});
}

} // namespace fernhill
