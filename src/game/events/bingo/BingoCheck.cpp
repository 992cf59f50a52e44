/*
 * Checks the bingo table against the rules that the event code relies on and collects every breach
 * as a line of text. The walk goes from the schedule and reward lists down through skins, groups
 * and rounds, passing along the player's level at which a group opens. Producers are tested
 * against that level, so that a card doesn't ask for items the player has no means to make.
 */
#include "game/events/bingo/BingoCheck.h"

#include "game/core/player/MergeLevelManager.h"
#include "game/core/tables/BoardTables.h"
#include "game/core/tables/TableFaults.h"

namespace fernhill {

namespace {

// The player's level from which a producer may be owned: its first part comes with a level, or lies on the first board.
int ArrivalOf(int producer)
{
    // The first entry's rewards come with level 2, so a producer found in the third entry arrives
    // at level 4. Dividing a merge id by 100 gives its group: 1203 belongs to 12.
    for (int reached = 2; const MergeLevel::LevelConfig& level : MergeLevelManager::Instance->GetAllLevelConfig()) {
        if (std::ranges::any_of(level.rewards, [&](const auto& part) { return part.mergeId / 100 == producer; }))
            return reached;
        ++reached;
    }
    // A producer that no level gives counts as present from the start.
    return 1;
}

void CheckProducers(const std::vector<int>& producers, int level, const std::string& place, TableFaults& faults)
{
    for (const int producer : producers) {
        const ChainSettingData::ChainTree* const tree = ChainSettingData::Instance->GetTree(producer);
        const std::string name = Format("{0}, producer {1}", place, producer);
        faults.Expect(tree && !tree->coverGroupId.empty(), name, "it has no chain");
        faults.Expect(ArrivalOf(producer) <= level, name, "the player doesn't have it yet");
    }
}

void CheckRound(const BingoConfig::BingoRound& round, int level, size_t bands, const std::string& place,
                TableFaults& faults)
{
    faults.Expect(round.containers.size() >= 2, place, "it needs two producers");
    CheckProducers(round.containers, level, place, faults);
    // InitGrid reads one value level per cell and subtracts 1 to index the bands. With six bands,
    // 1 to 6 pass, while 0 and 7 are reported.
    faults.Expect(round.gridLevels.size() == BingoConfig::Cells &&
                      std::ranges::all_of(round.gridLevels, [&](int band) { return band >= 1 && band <= int(bands); }),
                  place, "it needs 25 value levels that exist");
}

void CheckSkin(const BingoConfig::BingoSkin& skin, const BingoConfig& table, TableFaults& faults)
{
    const std::string place = Format("BingoConfig, skin {0}", skin.skinId);
    faults.Expect(skin.groups.size() >= 2, place, "the player chooses from two groups");
    for (int i = 0; const BingoConfig::BingoGroup& group : skin.groups) {
        // The first group must work from the level that opens the event, later ones from their own
        // level. The index is read here before the next line raises it, so index 0 is reported as
        // group 1.
        const int level = i == 0 ? table.openLevel : table.secondGroupLevel;
        const std::string groupPlace = Format("{0}, group {1}", place, ++i);
        faults.Expect(group.containers.size() >= 4, groupPlace, "it shows four producers");
        CheckProducers(group.containers, level, groupPlace, faults);
        faults.Expect(!group.rounds.empty(), groupPlace, "it has no rounds");
        for (int number = 0; const BingoConfig::BingoRound& round : group.rounds)
            CheckRound(round, level, table.gridValueLevels.size(), Format("{0}, round {1}", groupPlace, ++number),
                       faults);
    }
}

} // namespace

std::vector<std::string> CheckBingo(const BingoConfig& table)
{
    constexpr int DaysPerWeek = 7, HoursPerWeek = 7 * 24;
    const std::string place = "BingoConfig, schedule";
    TableFaults faults;
    const DateTime start = DateTime::Of(table.startYear, table.startMonth, table.startDay);
    // The remainder turns 7 into 0, so both spellings of Sunday match.
    faults.Expect(start.DayOfWeek() == table.openWeek % DaysPerWeek, place,
                  "the first day must be the weekday that opens");
    // At most 168 hours, or an event would still run when the next one begins.
    faults.Expect(table.duration > 0 && table.duration <= HoursPerWeek, place, "the duration must fit into a week");
    // Without an active skin TryLoadSkin never starts an event.
    faults.Expect(std::ranges::any_of(table.skins, &BingoConfig::BingoSkin::active), place, "no skin is active");
    // The card's progress icon reads the first progress reward, which an empty list doesn't have.
    for (const auto* rewards :
         {&table.lineRewards, &table.diagonalRewards, &table.completeRewards, &table.progressRewards})
        faults.Expect(!rewards->empty(), "BingoConfig, rewards", "a list is empty");
    for (const BingoConfig::BingoGridValueLevel& band : table.gridValueLevels)
        faults.Expect(band.minValue <= band.maxValue, "BingoConfig, value levels", "one ends before it begins");
    for (const BingoConfig::BingoSkin& skin : table.skins)
        CheckSkin(skin, table, faults);
    return faults.found;
}

} // namespace fernhill
