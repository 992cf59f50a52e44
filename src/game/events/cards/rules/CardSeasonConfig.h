#pragma once

#include "engine/base/values/OrderedMap.h"
#include "game/core/tables/RewardTables.h"
#include "game/core/tables/ShopTables.h"

#include <map>

namespace fernhill {

struct CardSeasonArchive;

// The table of one season: its album, its packages with their draw, and what the player can win.
// A card is named by one number: group id * 100 + card id.
struct CardSeasonConfig {
    struct CardItem {
        int cardId = 0; // 0 to 99
        int star = 1;   // 1 to 5; also what a double is worth

        DESCRIBED(CardItem, void, cardId, star)
    };
    struct CardGroup {
        int groupId = 0;
        std::string groupName; // key of its name; its pictures and cards are named after it
        int themeId = 1;       // colour of the name plates
        std::vector<CardItem> cards;
        MergeRewards rewards; // for all of them

        const CardItem* GetCard(int cardId) const;

        DESCRIBED(CardGroup, void, groupId, groupName, themeId, cards, rewards)
    };

    enum PackageProperty { None = 1, IncludeNewCard = 2 }; // bits
    friend ENUM_NAMES(PackageProperty, None, IncludeNewCard)
    struct StarCard {
        int star = 1, count = 0;

        DESCRIBED(StarCard, void, star, count)
    };
    struct StarWeight {
        int star = 1, weight = 0;

        DESCRIBED(StarWeight, void, star, weight)
    };
    struct CardPackage {
        int packageId = 0;
        std::string packageName;
        int level = 0, star = 0;
        int cardCount = 0;
        PackageProperty property = None;
        std::vector<StarCard> starCards; // always inside
        std::vector<StarWeight> starWeights;

        int TotalWeight() const;
        bool IncludesNewCard() const { return property & IncludeNewCard; }

        DESCRIBED(CardPackage, void, packageId, packageName, level, star, cardCount, property, starCards, starWeights)
    };
    // The first package of a season: always the same cards.
    struct FtuePackage {
        int packageItemId = 0; // the board item that carries it
        int ftuePackageId = 0; // marks it; no other package has this id
        std::vector<int> cards;

        DESCRIBED(FtuePackage, void, packageItemId, ftuePackageId, cards)
    };
    struct CardBox {
        int boxId = 0;
        int price = 0; // in stars
        MergeRewards rewards;

        DESCRIBED(CardBox, void, boxId, price, rewards)
    };

    // Rewards of other features that travel with a season. They read their own tables.
    struct InfiniteReward {
        std::vector<InfiniteRewardSettingData::InfiniteReward> configs;
        std::vector<InfiniteRewardSettingData::PurchaseConfig> purchaseConfigs;

        DESCRIBED(InfiniteReward, void, configs, purchaseConfigs)
    };
    struct BattlePassReward {
        std::vector<MergeRewards> freeRewards, paidRewards;

        DESCRIBED(BattlePassReward, void, freeRewards, paidRewards)
    };
    struct WeekChallengeConfig {
        WeekChallengeSettingData::WeekChallenge weekConfig;
        std::vector<WeekChallengeSettingData::DayChallenge> dayConfig;

        DESCRIBED(WeekChallengeConfig, void, weekConfig, dayConfig)
    };
    struct CalenderReward {
        std::vector<MergeRewards> sevenSignRewards, monthSignRewards;

        DESCRIBED(CalenderReward, void, sevenSignRewards, monthSignRewards)
    };
    struct DailyReward {
        std::vector<MergeReward> rewards;

        DESCRIBED(DailyReward, void, rewards)
    };
    struct DiamondReward {
        std::vector<ShopSettingData::DiamondItem> diamondItems;

        DESCRIBED(DiamondReward, void, diamondItems)
    };
    struct WeeklyGift {
        std::vector<WeeklyGiftSettingData::WeeklyGiftItem> configs;

        DESCRIBED(WeeklyGift, void, configs)
    };

    int seasonId = 0;
    std::vector<CardGroup> cardGroups; // as the album shows them
    std::vector<CardPackage> cardPackages;
    FtuePackage ftuePackage;
    std::vector<CardBox> cardBoxes;
    MergeRewards rewards; // for the whole album
    InfiniteReward infiniteReward;
    BattlePassReward battlePassReward;
    WeekChallengeConfig weekChallengeConfig;
    CalenderReward calenderReward;
    DailyReward dailyReward;
    DiamondReward diamondReward;
    WeeklyGift weeklyGift;

    void Init(); // once, after loading
    int CardCount() const { return m_cardCount; }
    const CardGroup* GetGroup(int groupId) const;
    const CardItem* GetCard(int groupCardId) const;
    const CardPackage* GetCardPackage(int packageId) const;

    // --- The draw
    using StarCardMap = std::map<int, std::vector<int>>; // cards by their stars

    // The new card first, then the fixed ones, then those by weight. No card repeats until its stars have run out.
    std::vector<int> OpenPackage(const CardPackage& package, const CardSeasonArchive& archive) const;
    // All cards of the first groups that aren't complete.
    std::vector<int> OpenPackageByDev(int groupCount, const CardSeasonArchive& archive) const;
    static int GetRandomStar(const CardPackage& package, const std::vector<int>& excludeStar = {}); // 0: none is left

    // --- Nobody uses this yet: for a window that lists all cards at once.
    const StarCardMap& CopyStarCardMap() const { return m_starCardMap; }

private:
    StarCardMap m_starCardMap;
    int m_cardCount = 0;
};
RECORD(CardSeasonConfig, seasonId, cardGroups, cardPackages, ftuePackage, cardBoxes, rewards, infiniteReward,
       battlePassReward, weekChallengeConfig, calenderReward, dailyReward, diamondReward, weeklyGift)

// The number that names a card of the season, and back.
struct GroupCardId {
    static constexpr int PerGroup = 100;

    int groupId = 0, cardId = 0;
};
constexpr int GetGroupCardId(int groupId, int cardId)
{
    return groupId * GroupCardId::PerGroup + cardId;
}
constexpr GroupCardId TryParseGroupCardId(int groupCardId)
{
    return {groupCardId / GroupCardId::PerGroup, groupCardId % GroupCardId::PerGroup};
}

} // namespace fernhill
