/*
 * Adds the rows that let a developer push the ranking races along. The four buttons go through
 * OnFirst, which looks for a fitting race when pressed, while the list hands a skin's index to
 * AllLocalRankingManager, which applies it to all races. Adding the rows needs only DevelopHub;
 * the races and the skins are looked up when a row is used.
 */
#include "game/core/app/hubs/DevelopHub.h"
#include "game/ranking/Install.h"
#include "game/ranking/race/AllLocalRankingManager.h"

namespace fernhill {

namespace {

using enum DevelopHub::Section;
using Race = LocalRankingManager;

// Runs the command on the first race that qualifies, in the variants' order.
std::function<void(const DevInput&)> OnFirst(bool (Race::*qualifies)() const,
                                             std::function<void(Race&, const DevInput&)> command)
{
    // The command is moved into the closure because it outlives this call. When no race qualifies,
    // the press does nothing.
    return [qualifies, command = std::move(command)](const DevInput& input) {
        for (const RankingVariant& variant : RankingVariant::All()) {
            Race& race = AllLocalRankingManager::Instance->GetLocalRankingManager(variant.type);
            if ((race.*qualifies)())
                return command(race, input);
        }
    };
}

std::vector<std::string> SkinNames()
{
    // This first entry shifts the skins by one: skin 0 is entry 1. The list row below has to undo
    // the same shift.
    std::vector<std::string> names{"None"};
    for (const auto& skin : LocalRankingSettingData::Instance->rankingSkins)
        names.push_back(skin.name);
    return names;
}

} // namespace

void AddRankingDevRows()
{
    DevelopHub& hub = *DevelopHub::Instance;
    // Asks CanAddScore and not IsActive, so a running race that takes no points is passed over for
    // the next one.
    hub.Add(Ranking, {.control = "ButtonAddRank",
                      .label = "Race points",
                      .verb = "Add",
                      .fields = {{"InputAddRank"}},
                      .command = OnFirst(&Race::CanAddScore,
                                         [](Race& race, auto& input) { race.DebugAddScore(input.Number()); }),
                      .closes = true});
    hub.Add(Ranking, {.control = "ButtonRobotWin",
                      .label = "A rival arrives",
                      .command = OnFirst(&Race::IsActive, [](Race& race, auto&) { race.DebugRobotWin(); }),
                      .closes = true});
    // This row and the next differ only in the time they set to 0: the round's here, the whole
    // race's there.
    hub.Add(Ranking, {.control = "ButtonEndRound",
                      .label = "End the round",
                      .command = OnFirst(&Race::IsActive, [](Race& race, auto&) { race.SetFinishOneRoundTime(0); }),
                      .closes = true});
    hub.Add(Ranking, {.control = "ButtonEndRank",
                      .label = "End the race",
                      .command = OnFirst(&Race::IsActive, [](Race& race, auto&) { race.SetFinishTime(0); }),
                      .closes = true});
    // The index -1, for no forced skin, shows as entry 0, "None"; choosing entry 3 sets index 2.
    // SkinNames is passed as a function, so the skins needn't be loaded when the row is added.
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
