/*
 * Looks up a season's groups, cards and packages, and draws the cards that an opened package
 * gives. Init must run first: it counts the cards and files their group card ids by stars in the
 * map that the draw reads. OpenPackage copies that map into a pool of its own, takes at most one
 * card that the player lacks, then the fixed ones, and fills up with stars chosen by weight.
 * Drawing changes neither the table nor the archive.
 */
#include "game/events/cards/rules/CardSeasonConfig.h"

#include "engine/base/errors/Log.h"
#include "engine/base/values/Text.h"
#include "game/core/util/GameRandom.h"
#include "game/events/cards/rules/CardSeasonArchive.h"

#include <algorithm>
#include <numeric>

namespace fernhill {

namespace {

using CardGroup = CardSeasonConfig::CardGroup;
using CardPackage = CardSeasonConfig::CardPackage;

template <class List, class Key>
auto FindBy(const List& list, int id, Key key)
{
    const auto found = std::ranges::find(list, id, key);
    return found == list.end() ? nullptr : &*found;
}

void LogMissingStar(int star)
{
    Log::Error("CardSeasonConfig", "未找到星级卡片配置：" + ToText(star));
}

// The cards that a package still can give.
class Pool {
public:
    explicit Pool(const CardSeasonConfig::StarCardMap& all) : m_all(all), m_left(all) {}

    const std::vector<int>* Find(int star) const
    {
        const auto found = m_left.find(star);
        return found == m_left.end() ? nullptr : &found->second;
    }

    int Take(int star, int index)
    {
        std::vector<int>& cards = m_left.at(star);
        // Copied out before the erase, as a refill replaces the lists. If the 5-star list holds
        // two cards, the second 5-star draw also brings back the 1-star cards drawn earlier.
        const int card = cards.at(size_t(index));
        cards.erase(cards.begin() + index);
        if (cards.empty()) // one empty list refills all
            m_left = m_all;
        return card;
    }

    int Draw(int star) { return Take(star, GameRandom::Range(0, int(m_left.at(star).size()))); }

private:
    const CardSeasonConfig::StarCardMap& m_all;
    CardSeasonConfig::StarCardMap m_left;
};

// A card that the player lacks; 0 when the package can give none.
int DrawNewCard(Pool& pool, const CardPackage& package, const CardSeasonArchive& archive)
{
    // A star is tried once: if the player has all 3-star cards, the next pick leaves star 3 out.
    // GetRandomStar gives 0 when nothing with weight remains, which ends the loop.
    std::vector<int> tried;
    for (int star = CardSeasonConfig::GetRandomStar(package);
         star != 0 && std::ranges::find(tried, star) == tried.end() && tried.size() < package.starWeights.size();
         star = CardSeasonConfig::GetRandomStar(package, tried)) {
        tried.push_back(star);
        const std::vector<int>* const cards = pool.Find(star);
        if (!cards) {
            LogMissingStar(star);
            continue;
        }
        std::vector<int> missing; // positions
        for (size_t i = 0; i < cards->size(); ++i) {
            if (!archive.HasCard((*cards)[i]))
                missing.push_back(int(i));
        }
        // Take removes the card from the pool, so the fixed and weighted draws can't give it again
        // before a refill.
        if (!missing.empty())
            return pool.Take(star, missing[size_t(GameRandom::Range(0, int(missing.size())))]);
    }
    return 0;
}

} // namespace

void CardSeasonConfig::Init()
{
    m_cardCount = 0;
    m_starCardMap.clear();
    // A star gets its list with its first card, so no list starts empty. Card 7 of group 3 is
    // stored as 307.
    for (const CardGroup& group : cardGroups) {
        m_cardCount += int(group.cards.size());
        for (const CardItem& card : group.cards)
            m_starCardMap[card.star].push_back(GetGroupCardId(group.groupId, card.cardId));
    }
}

const CardSeasonConfig::CardItem* CardGroup::GetCard(int cardId) const
{
    return FindBy(cards, cardId, &CardItem::cardId);
}

const CardGroup* CardSeasonConfig::GetGroup(int groupId) const
{
    return FindBy(cardGroups, groupId, &CardGroup::groupId);
}

const CardSeasonConfig::CardItem* CardSeasonConfig::GetCard(int groupCardId) const
{
    const CardGroup* const group = GetGroup(TryParseGroupCardId(groupCardId).groupId);
    return group ? group->GetCard(TryParseGroupCardId(groupCardId).cardId) : nullptr;
}

const CardPackage* CardSeasonConfig::GetCardPackage(int packageId) const
{
    return FindBy(cardPackages, packageId, &CardPackage::packageId);
}

// ---- The draw

int CardPackage::TotalWeight() const
{
    return std::accumulate(starWeights.begin(), starWeights.end(), 0,
                           [](int sum, const StarWeight& entry) { return sum + entry.weight; });
}

int CardSeasonConfig::GetRandomStar(const CardPackage& package, const std::vector<int>& excludeStar)
{
    std::vector<StarWeight> kept;
    int total = 0;
    for (const StarWeight& entry : package.starWeights) {
        if (std::ranges::find(excludeStar, entry.star) == excludeStar.end()) {
            kept.push_back(entry);
            total += entry.weight;
        }
    }
    // With stars excluded, a total of 0 ends the search for a new card. Without exclusions the
    // draw goes on and falls through to the first entry.
    if (kept.empty() || (total == 0 && !excludeStar.empty()))
        return 0;
    // Weights 60, 30 and 10 for stars 1, 2 and 3 total 100. A roll of 75 isn't below 60 and leaves
    // 15, which is below 30: star 2.
    int rest = GameRandom::Range(0, total);
    for (const StarWeight& entry : kept) {
        if (rest < entry.weight)
            return entry.star;
        rest -= entry.weight;
    }
    return kept.front().star;
}

std::vector<int> CardSeasonConfig::OpenPackage(const CardPackage& package, const CardSeasonArchive& archive) const
{
    std::vector<int> result;
    Pool pool(m_starCardMap);
    int remaining = package.cardCount;
    if (package.IncludesNewCard()) {
        if (const int card = DrawNewCard(pool, package, archive)) {
            result.push_back(card);
            --remaining;
        }
    }
    for (const StarCard& fixed : package.starCards) {
        // A fixed star without cards doesn't lower remaining, so the draw by weight fills its
        // places.
        if (!pool.Find(fixed.star)) {
            LogMissingStar(fixed.star);
            continue;
        }
        remaining -= fixed.count;
        for (int i = 0; i < fixed.count; ++i)
            result.push_back(pool.Draw(fixed.star));
    }
    // A star without cards uses up its turn too, so the loop ends and the package gives fewer
    // cards.
    for (; remaining > 0; --remaining) {
        if (const int star = GetRandomStar(package); pool.Find(star))
            result.push_back(pool.Draw(star));
        else
            LogMissingStar(star);
    }
    return result;
}

std::vector<int> CardSeasonConfig::OpenPackageByDev(int groupCount, const CardSeasonArchive& archive) const
{
    std::vector<int> result;
    for (const CardGroup& group : cardGroups) {
        const CardSeasonArchive::CardGroup* const held = archive.GetGroup(group.groupId);
        if (groupCount <= 0)
            break;
        // A full group doesn't count towards groupCount. A group filled in part gives all its
        // cards, also those the player holds.
        if (held && held->cards.size() == group.cards.size())
            continue;
        for (const CardItem& card : group.cards)
            result.push_back(GetGroupCardId(group.groupId, card.cardId));
        --groupCount;
    }
    return result;
}

} // namespace fernhill
