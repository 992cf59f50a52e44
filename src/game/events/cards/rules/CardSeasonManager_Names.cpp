/*
 * Turns season, group, card and package ids into picture names and localized texts. Each getter
 * runs its id or key through a NameFamily constant, and the text getters hand the result to
 * Localization. Beside its pattern, a family holds a lister that walks every season's table and
 * collects the ids in use. Getter and lister must build a key the same way, or the listed names
 * and the requested ones drift apart.
 */
#include "game/core/text/Config.h"
#include "game/core/text/Localization.h"
#include "game/core/util/NameFamily.h"
#include "game/events/cards/rules/CardSeasonManager.h"
#include "game/events/cards/rules/CardSettingData.h"

namespace fernhill {

namespace {

using Members = NameFamily::Members;

// Collects something of every season's table.
template <class Get>
NameFamily::Lister OfAllSeasons(Get get)
{
    // The tables are read when the returned lister is called, not when it is built, so creating
    // the constants below loads no season table through this function.
    return [get] {
        Members members;
        for (const CardSettingData::CardSeason& season : CardSettingData::Instance->cardSeasons) {
            const auto config = ConfigLoader::Load<CardSeasonConfig>("CardSeasonConfig_" + ToText(season.seasonId));
            // A season whose table doesn't load adds nothing; the others are still listed.
            if (config)
                get(*config, members);
        }
        // unique only drops neighbours that are equal, so the sort has to come first. A package 3
        // that occurs in two seasons is then listed once.
        std::ranges::sort(members);
        members.erase(std::ranges::unique(members).begin(), members.end());
        return members;
    };
}

void AddGroups(const CardSeasonConfig& config, Members& members)
{
    for (const CardSeasonConfig::CardGroup& group : config.cardGroups)
        members.push_back(group.groupName);
}

// Group "Sea" and card 4 give "Sea_4". Card numbers are joined to their group here for icons,
// shapes and names alike.
std::string CardKey(const std::string& groupName, int cardId)
{
    return groupName + "_" + ToText(cardId);
}

void AddCards(const CardSeasonConfig& config, Members& members)
{
    for (const CardSeasonConfig::CardGroup& group : config.cardGroups) {
        for (const CardSeasonConfig::CardItem& card : group.cards)
            members.push_back(CardKey(group.groupName, card.cardId));
    }
}

void AddPackages(const CardSeasonConfig& config, Members& members)
{
    for (const CardSeasonConfig::CardPackage& package : config.cardPackages)
        members.push_back(ToText(package.packageId));
}

// Pictures are numbered one below the packages: package 1 uses number 0. GetCardPackageIcon
// subtracts the same 1, while the tips use the id as it is.
void AddPackagePictures(const CardSeasonConfig& config, Members& members)
{
    for (const CardSeasonConfig::CardPackage& package : config.cardPackages)
        members.push_back(ToText(package.packageId - 1));
}

const NameFamily CardIcons{NameFamily::Picture, "card_{0}", OfAllSeasons(&AddCards)};
const NameFamily CardShapes{NameFamily::Picture, "card_{0}_Shape", OfAllSeasons(&AddCards)};
const NameFamily GroupIcons{NameFamily::Picture, "card_group_{0}", OfAllSeasons(&AddGroups)};
const NameFamily PackageIcons{NameFamily::Picture, "card_package_{0}", OfAllSeasons(&AddPackagePictures)};
const NameFamily GroupNames{NameFamily::Text, "{0}", OfAllSeasons(&AddGroups)};
const NameFamily CardTexts{NameFamily::Text, "{0}", OfAllSeasons(&AddCards)};
const NameFamily PackageTips{NameFamily::Text, "CardSeason_PackageTip_{0}", OfAllSeasons(&AddPackages)};

} // namespace

std::string CardSeasonManager::GetCardIcon(const std::string& groupName, int cardId)
{
    return CardIcons(CardKey(groupName, cardId));
}

std::string CardSeasonManager::GetCardShape(const std::string& groupName, int cardId)
{
    return CardShapes(CardKey(groupName, cardId));
}

std::string CardSeasonManager::GetCardGroupIcon(const std::string& groupName)
{
    return GroupIcons(groupName);
}

std::string CardSeasonManager::GetCardPackageIcon(int packageId)
{
    return PackageIcons(packageId - 1);
}

std::string CardSeasonManager::GetGroupName(const std::string& groupName)
{
    return Localization::Get(GroupNames(groupName));
}

std::string CardSeasonManager::GetCardName(const std::string& groupName, int cardId)
{
    return Localization::Get(CardTexts(CardKey(groupName, cardId)));
}

std::string CardSeasonManager::GetCardPackageTip(const CardPackage& package)
{
    return Localization::Get(PackageTips(package.packageId));
}

} // namespace fernhill
