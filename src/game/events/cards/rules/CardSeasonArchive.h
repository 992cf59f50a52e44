#pragma once

#include "engine/base/records/Record.h"
#include "framework/Engine.h"

#include <vector>

namespace fernhill {

struct CardSeasonConfig;

// What the player has collected in the running season. Doubles are a currency: each copy beyond the first is worth its
// card's stars.
struct CardSeasonArchive {
    enum CardState { Unmarked, New, Viewed };

    struct CardItem {
        int cardId = 0;
        int count = 0;
        int state = Unmarked;
        int Star = 0; // from the table; not saved

        DESCRIBED(CardItem, void, cardId, count, state)
    };
    struct CardGroup {
        int groupId = 0;
        bool claimed = false;        // its reward
        std::vector<CardItem> cards; // in the order they came

        CardItem* GetCard(int cardId);
        const CardItem* GetCard(int cardId) const { return const_cast<CardGroup*>(this)->GetCard(cardId); }

        DESCRIBED(CardGroup, void, groupId, claimed, cards)
    };

    int seasonId = 0;                       // 0: not bound to a season yet
    int64_t startTicks = -1, endTicks = -1; // trusted local clock
    std::vector<CardGroup> cardGroups;
    std::vector<int> cardPackages; // unopened ones, the oldest first
    int overStar = 0;              // stars that belong to no double
    bool hasPopOpen = false;       // the season was announced
    bool claimed = false;          // the reward for the whole album
    bool sendFtuePackage = false;  // the first package was handled

    void Init(const CardSeasonConfig& config); // after loading
    CardGroup* GetGroup(int groupId);          // none for one that the table lacks
    const CardGroup* GetGroup(int groupId) const { return const_cast<CardSeasonArchive*>(this)->GetGroup(groupId); }
    bool HasCard(int groupCardId) const;
    int CardCount() const { return m_cardCount; } // different ones
    CardItem& AddCard(int groupId, int cardId, int star);

    // --- Stars
    int StarCount() const { return overStar + m_currentStar; }
    bool IsEnoughStar(int star) const { return star >= 1 && StarCount() >= star; }
    // Pays with spare stars, then with doubles of the least total that covers the rest; what is too much becomes spare.
    // The last copy of a card is never given away.
    bool ConsumeStar(int star);
    void ResetData(); // for collecting the same season again; the stars stay

private:
    std::vector<int> m_unknownGroups; // saved, but not in the table
    int m_cardCount = 0;
    int m_currentStar = 0; // value of all doubles
};
RECORD(CardSeasonArchive, seasonId, startTicks, endTicks, cardGroups, cardPackages, overStar, hasPopOpen, claimed,
       sendFtuePackage)

} // namespace fernhill
