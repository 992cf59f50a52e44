/*
 * Keeps a player's cards and pays with stars from their doubles. Init derives the card count and
 * the star total from the stored groups, and AddCard and ConsumeStar keep that total in step
 * afterwards. One copy of a card is not a double, so spending never removes the last one. Change
 * that a payment leaves goes to overStar, which is used before the doubles.
 */
#include "game/events/cards/rules/CardSeasonArchive.h"

#include "engine/base/errors/Log.h"
#include "engine/base/values/StableSort.h"
#include "engine/base/values/Text.h"
#include "game/events/cards/rules/CardSeasonConfig.h"

#include <algorithm>

namespace fernhill {

namespace {

constexpr char Tag[] = "CardSeasonArchive";
constexpr int MostOvershoot = 100; // more than any card is worth

using Card = CardSeasonArchive::CardItem;

// Subset sums: which totals the doubles of the first i cards can make.
class ReachableTotals {
public:
    ReachableTotals(const std::vector<Card*>& doubles, int highest)
        : m_rows(doubles.size() + 1, std::vector<bool>(size_t(highest) + 1))
    {
        // Row 0 reaches only total 0. Each later row adds one card: 3 copies of 2 stars keep one
        // and add 0, 2 or 4 to what the row before reaches.
        m_rows[0][0] = true;
        for (size_t i = 0; i < doubles.size(); ++i) {
            for (int total = 0; total <= highest; ++total) {
                for (int copies = 0; copies < doubles[i]->count && copies * doubles[i]->Star <= total; ++copies) {
                    if (Reaches(i, total - copies * doubles[i]->Star)) {
                        m_rows[i + 1][size_t(total)] = true;
                        break;
                    }
                }
            }
        }
    }

    bool Reaches(size_t cards, int total) const { return m_rows[cards][size_t(total)]; }

private:
    std::vector<std::vector<bool>> m_rows;
};

} // namespace

Card* CardSeasonArchive::CardGroup::GetCard(int cardId)
{
    const auto found = std::ranges::find(cards, cardId, &CardItem::cardId);
    return found == cards.end() ? nullptr : &*found;
}

CardSeasonArchive::CardGroup* CardSeasonArchive::GetGroup(int groupId)
{
    const auto found = std::ranges::find(cardGroups, groupId, &CardGroup::groupId);
    // Groups that Init couldn't find are treated as missing although they are stored.
    const bool isKnown = std::ranges::find(m_unknownGroups, groupId) == m_unknownGroups.end();
    return found == cardGroups.end() || !isKnown ? nullptr : &*found;
}

bool CardSeasonArchive::HasCard(int groupCardId) const
{
    const CardGroup* const group = GetGroup(TryParseGroupCardId(groupCardId).groupId);
    const CardItem* const card = group ? group->GetCard(TryParseGroupCardId(groupCardId).cardId) : nullptr;
    return card && card->count > 0;
}

void CardSeasonArchive::Init(const CardSeasonConfig& config)
{
    m_currentStar = m_cardCount = 0;
    m_unknownGroups.clear();
    for (CardGroup& group : cardGroups) {
        const CardSeasonConfig::CardGroup* const known = config.GetGroup(group.groupId);
        if (!known) {
            Log::Error(Tag, "未找到卡组配置，GroupId:" + ToText(group.groupId));
            m_unknownGroups.push_back(group.groupId);
            continue;
        }
        for (CardItem& card : group.cards) {
            const CardSeasonConfig::CardItem* const entry = known->GetCard(card.cardId);
            if (!entry) {
                Log::Error(Tag, Format("未找到卡片配置，GroupId:{0} CardId:{1}", group.groupId, card.cardId));
                card.Star = 0; // its doubles are worth nothing
                continue;
            }
            ++m_cardCount;
            card.Star = entry->star;
            // 4 copies of a 3-star card add 3 * 3 = 9; the max keeps a count of 0 from
            // subtracting.
            m_currentStar += card.Star * std::max(card.count - 1, 0);
        }
    }
}

Card& CardSeasonArchive::AddCard(int groupId, int cardId, int star)
{
    CardGroup* group = GetGroup(groupId);
    if (!group)
        group = &cardGroups.emplace_back(CardGroup{.groupId = groupId});
    CardItem* card = group->GetCard(cardId);
    if (!card)
        card = &group->cards.emplace_back(CardItem{.cardId = cardId});
    card->Star = star;
    // The first copy raises the card count; each further one is a double and raises the stars.
    if (++card->count == 1)
        ++m_cardCount;
    else
        m_currentStar += star;
    return *card;
}

// ---- Stars

bool CardSeasonArchive::ConsumeStar(int star)
{
    if (!IsEnoughStar(star))
        return false;
    if (overStar >= star) {
        overStar -= star;
        return true;
    }
    const int need = star - overStar;
    std::vector<CardItem*> doubles;
    for (CardGroup& group : cardGroups) {
        for (CardItem& card : group.cards) {
            if (card.count >= 2 && card.Star > 0)
                doubles.push_back(&card);
        }
    }
    // Low ratings come first and, among equals, high counts. The payment walks from the back, so
    // it tries high ratings first and, among equals, the cards with the fewest copies.
    StableSort(doubles, [](const CardItem* a, const CardItem* b) {
        return std::pair(a->Star, -a->count) < std::pair(b->Star, -b->count);
    });

    const ReachableTotals totals(doubles, need + MostOvershoot);
    // Looks for the smallest payable total from need up. A price of 8 with overStar 2 needs 6;
    // spare stars of 3 once and 2 twice make 7, so 1 goes back to overStar.
    int total = need;
    while (total <= need + MostOvershoot && !totals.Reaches(doubles.size(), total))
        ++total;
    if (total > need + MostOvershoot)
        return false;
    // Set now, because the loop counts total down.
    overStar = total - need;
    for (size_t i = doubles.size(); i-- > 0 && total > 0;) {
        CardItem& card = *doubles[i];
        for (int copies = 1; copies < card.count && copies * card.Star <= total; ++copies) {
            // Takes the fewest copies, from 1 up, that leave a total the earlier cards can make.
            // For 7 that is the 3, leaving 4, then both 2s.
            if (const int value = copies * card.Star; totals.Reaches(i, total - value)) {
                card.count -= copies;
                m_currentStar -= value;
                total -= value;
                break;
            }
        }
    }
    return true;
}

void CardSeasonArchive::ResetData()
{
    // The stars of the doubles move to overStar before the cards are cleared, so 12 in doubles and
    // 1 over become 13.
    overStar += m_currentStar;
    m_currentStar = m_cardCount = 0;
    cardGroups.clear();
    cardPackages.clear();
    hasPopOpen = claimed = false;
}

} // namespace fernhill
