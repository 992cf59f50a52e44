/*
 * Checks the card season tables and returns the faults as text; an empty list means none was
 * found. CheckCards goes through the schedule, loads each season's table, hands it to
 * CheckCardSeason and merges the faults, then looks for card packages paid before openLevel. The
 * checks don't stop at the first fault, so one run can report many. The managers and tables that
 * are read through Instance must exist before the call.
 */
#include "game/events/cards/CardCheck.h"

#include "game/board/items/MergeDataManager.h"
#include "game/core/player/MergeLevelManager.h"
#include "game/core/tables/BoardTables.h"
#include "game/core/tables/TableFaults.h"
#include "game/core/tables/TableFields.h"
#include "game/core/text/Config.h"
#include "game/events/cards/rules/CardSeasonConfig.h"
#include "game/events/cards/rules/CardSettingData.h"

#include <set>

namespace fernhill {

namespace {

constexpr size_t MostCards = 9, Boxes = 3; // that the windows can show
constexpr size_t GroupSlots = 3, SeasonSlots = 4, BoxSlots = 8;

// A pass ticket has no picture: it may stand behind rewards that fill the slots.
bool Fits(const MergeRewards& bundle, size_t slots)
{
    // The flag counts as 0 or 1: with 3 slots, 4 rewards pass if the last is a BP and fail
    // otherwise. An empty bundle fails too.
    const std::vector<MergeReward>& rewards = bundle.mergeRewards;
    const bool hasTicketBehind = rewards.size() == slots + 1 && rewards.back().type == MergeReward::RewardType::BP;
    return !rewards.empty() && rewards.size() <= slots + hasTicketBehind;
}

bool IsPackage(const MergeReward& reward)
{
    if (reward.type == MergeReward::RewardType::CardPackage)
        return true;
    if (reward.type != MergeReward::RewardType::MergeItem)
        return false;
    // A board item counts as a package when its special entry says so; items without an entry give
    // null and don't count.
    const auto [groupId, level] = MergeDataManager::ParseMergeId(reward.mergeId);
    const auto* const special = MergeDataManager::Instance->GetSpecialConfig(groupId, level);
    return special && special->item == MergeData::SpecialGameItem::CardPackage;
}

bool PaysPackage(const std::vector<MergeReward>& rewards)
{
    return std::ranges::any_of(rewards, &IsPackage);
}

} // namespace

std::vector<std::string> CheckCardSeason(const CardSeasonConfig& season)
{
    TableFaults faults{.place = Format("CardSeasonConfig_{0}", season.seasonId)};
    // ids spans all groups, so a double is found across them. stars collects the ratings that
    // cards have, drawn those that packages can give; they are compared after both loops.
    std::set<int> ids, stars, drawn;
    for (const CardSeasonConfig::CardGroup& group : season.cardGroups) {
        faults.Expect(!group.cards.empty() && group.cards.size() <= MostCards,
                      Format("group {0} needs 1 to {1} cards", group.groupId, MostCards));
        faults.Expect(Fits(group.rewards, GroupSlots),
                      Format("group {0} needs 1 to {1} rewards", group.groupId, GroupSlots));
        faults.Expect(!PaysPackage(group.rewards.mergeRewards),
                      Format("group {0} must not pay packages", group.groupId));
        for (const CardSeasonConfig::CardItem& card : group.cards) {
            const int id = GetGroupCardId(group.groupId, card.cardId);
            // The range is tested first, so an id out of range is not inserted; it is reported
            // with the same text as a double.
            faults.Expect(card.cardId >= 0 && card.cardId < GroupCardId::PerGroup && ids.insert(id).second,
                          Format("card {0} is there twice", id));
            stars.insert(card.star);
        }
    }
    for (const CardSeasonConfig::CardPackage& package : season.cardPackages) {
        // Counts the cards that a package promises. A new card plus star cards of 2 and 1 makes 4;
        // with a cardCount of 5 the larger number, 5, is held against MostCards.
        int fixed = package.IncludesNewCard();
        for (const CardSeasonConfig::StarCard& cards : package.starCards) {
            fixed += cards.count;
            drawn.insert(cards.star);
        }
        for (const CardSeasonConfig::StarWeight& weight : package.starWeights) {
            if (weight.weight > 0)
                drawn.insert(weight.star);
        }
        faults.Expect(package.cardCount > 0 && std::max(package.cardCount, fixed) <= int(MostCards),
                      Format("package {0} needs 1 to {1} cards", package.packageId, MostCards));
        faults.Expect(package.TotalWeight() > 0, Format("package {0} needs weights", package.packageId));
    }
    // Fails both ways: cards of 1, 2 and 3 stars with packages for 1 and 2 leave 3 out of reach,
    // and a package for 4 would find no card.
    faults.Expect(stars == drawn, "every rating needs cards, and a package that gives them");
    faults.Expect(season.cardBoxes.size() == Boxes, Format("it needs {0} boxes", Boxes));
    for (const CardSeasonConfig::CardBox& box : season.cardBoxes)
        faults.Expect(box.price > 0 && Fits(box.rewards, BoxSlots),
                      Format("box {0} needs a price and 1 to 8 rewards", box.boxId));
    faults.Expect(Fits(season.rewards, SeasonSlots), Format("the album needs 1 to {0} rewards", SeasonSlots));

    const CardSeasonConfig::FtuePackage& first = season.ftuePackage;
    faults.Expect(!season.GetCardPackage(first.ftuePackageId), "ftuePackageId is the id of a package");
    faults.Expect(!first.cards.empty() && first.cards.size() <= MostCards &&
                      std::ranges::all_of(first.cards, [&](int card) { return season.GetCard(card); }),
                  "the first package names cards that don't exist");
    return faults.found;
}

std::vector<std::string> CheckCards(const CardSettingData& schedule)
{
    TableFaults faults{.place = "CardSettingData"};
    faults.Expect(schedule.duration > 0 && !schedule.cardSeasons.empty(), "it needs seasons of some days");
    for (const CardSettingData::CardSeason& season : schedule.cardSeasons) {
        const std::string table = "CardSeasonConfig_" + ToText(season.seasonId);
        std::ranges::move(UnreadFields(table, KindOf<CardSeasonConfig>), std::back_inserter(faults.found));
        const auto config = ConfigLoader::Load<CardSeasonConfig>(table);
        faults.Expect(config && config->seasonId == season.seasonId,
                      Format("season {0} has no table", season.seasonId));
        // A table with the wrong seasonId is reported and still checked; only a failed load skips
        // it.
        if (config)
            std::ranges::move(CheckCardSeason(*config), std::back_inserter(faults.found));
    }

    // Packages that come too early would only wait.
    const auto& levels = MergeLevelManager::Instance->GetAllLevelConfig();
    // Levels count from 1: an openLevel of 5 checks indices 0 to 3, which are levels 1 to 4.
    // Adding 1 to i avoids taking 1 from an unsigned 0, and a negative openLevel becomes 0 and
    // checks nothing.
    for (size_t i = 0; i + 1 < std::min(levels.size(), size_t(std::max(schedule.openLevel, 0))); ++i)
        faults.Expect(!PaysPackage(levels[i].rewards),
                      Format("level {0} pays a card package before the cards open", i + 1));
    for (const auto& range : AutoTaskSettingData::Instance->taskRanges)
        faults.Expect(range.cardItem == 0 || range.openLevel >= schedule.openLevel,
                      Format("orders of level {0} pay a card package before the cards open", range.openLevel));
    return faults.found;
}

} // namespace fernhill
