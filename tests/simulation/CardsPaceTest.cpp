// How far players come with a season's album.

#include "framework/app/GameApp.h"
#include "game/core/player/LocalUser.h"
#include "game/core/tables/EventTables.h"
#include "game/core/text/Config.h"
#include "game/events/cards/rules/CardSeasonArchive.h"
#include "game/events/cards/rules/CardSeasonConfig.h"
#include "simulation/Career.h"
#include "simulation/RulesGame.h"

#include <gtest/gtest.h>

namespace fernhill::simulation {
namespace {

// Packages 1 to 5 that a player wins in a week.
using Supply = std::array<double, 5>;

// Measured by WhatTheBoardBrings: three sittings a day, from level 15 on.
constexpr Supply Daily{1, 1, 0.7, 6.7, 0.7};
// A keen player also wins races, fills jigsaws, and plays the little games and the pets.
constexpr Supply Keen{24, 4, 4, 0.5, 0.5};

class Collector {
public:
    explicit Collector(const CardSeasonConfig& config) : m_config(config) {}

    void PlaySeason(const Supply& supply, bool swapsDoubles)
    {
        Supply waiting{};
        for (int day = 0; day < CardSettingData::Instance->duration; ++day) {
            for (size_t i = 0; i < supply.size(); ++i) {
                for (waiting[i] += supply[i] / 7; waiting[i] >= 1; --waiting[i])
                    Open(int(i) + 1);
            }
            while (swapsDoubles && SwapDoubles()) {
            }
        }
    }

    int FullGroups() const
    {
        return int(std::ranges::count_if(m_config.cardGroups, [this](const CardSeasonConfig::CardGroup& group) {
            const CardSeasonArchive::CardGroup* const held = m_archive.GetGroup(group.groupId);
            return held && held->cards.size() == group.cards.size();
        }));
    }
    int Cards() const { return m_archive.CardCount(); }

private:
    void Open(int packageId)
    {
        for (const int id : m_config.OpenPackage(*m_config.GetCardPackage(packageId), m_archive))
            m_archive.AddCard(GroupCardId::Group(id), GroupCardId::Card(id), m_config.GetCard(id)->star);
    }

    // The dearest box, as soon as there are stars for it.
    bool SwapDoubles()
    {
        const CardSeasonConfig::CardBox& box = m_config.cardBoxes.back();
        if (!m_archive.ConsumeStar(box.price))
            return false;
        for (const MergeReward& reward : box.rewards.mergeRewards) {
            if (reward.type == MergeReward::RewardType::CardPackage)
                Open(reward.cardPackageId);
        }
        return true;
    }

    const CardSeasonConfig& m_config;
    CardSeasonArchive m_archive;
};

struct Outcome {
    int least = 0, median = 0, most = 0, medianCards = 0;
};

Outcome PlaySeasons(const CardSeasonConfig& config, const Supply& supply, bool swapsDoubles)
{
    std::vector<int> groups, cards;
    for (int player = 0; player < 200; ++player) {
        Collector collector(config);
        collector.PlaySeason(supply, swapsDoubles);
        groups.push_back(collector.FullGroups());
        cards.push_back(collector.Cards());
    }
    std::ranges::sort(groups);
    std::ranges::sort(cards);
    return {groups.front(), groups[100], groups.back(), cards[100]};
}

TEST(CardsPace, ADailyPlayerFillsSixPagesAndAKeenOneTheAlbum)
{
    RulesGame game;
    game.StartNewPlayer(1);
    for (const CardSettingData::CardSeason& season : CardSettingData::Instance->cardSeasons) {
        auto config = ConfigLoader::Load<CardSeasonConfig>("CardSeasonConfig_" + ToText(season.seasonId)).value();
        config.Init();
        const Outcome daily = PlaySeasons(config, Daily, true), keen = PlaySeasons(config, Keen, true);
        std::cout << Format("| {0} | {1} | {2} | {3} | {4} |\n| | {5} | {6} | {7} | {8} |\n", season.seasonId,
                            daily.least, daily.median, daily.most, daily.medianCards, keen.least, keen.median,
                            keen.most, keen.medianCards);
        EXPECT_EQ(daily.median, 6);
        EXPECT_EQ(keen.median, std::ssize(config.cardGroups));
    }
}

TEST(CardsPace, WhatTheBoardBrings)
{
    if (!std::getenv("FERNHILL_LONG_TESTS"))
        GTEST_SKIP() << "plays for weeks";
    constexpr int Players = 4, LastLevel = 30, FromLevel = 15;
    RulesGame game;
    Supply all{};
    double days = 0;
    for (int seed = 1; seed <= Players; ++seed) {
        DateTime last = GameApp::ProtectLocalTime();
        std::optional<DateTime> from;
        const Subscription packages = game.OnCardPackage.Subscribe([&](int id) {
            last = GameApp::ProtectLocalTime();
            if (LocalUser::Current()->MergeLevel() < FromLevel)
                return;
            if (!from)
                from = last;
            ++all.at(size_t(id) - 1);
        });
        const Career career = Career::Play(game, uint64_t(seed), LastLevel, Career::Gifts::Taken);
        EXPECT_EQ(career.errors, 0);
        days += (last - from.value()).TotalDays();
    }
    for (size_t i = 0; i < all.size(); ++i) {
        const double perWeek = all[i] / days * 7;
        std::cout << Format("package {0}: {1} a week\n", i + 1, std::round(perWeek * 10) / 10);
        EXPECT_NEAR(perWeek, Daily[i], 2) << "package " << i + 1;
    }
}

} // namespace
} // namespace fernhill::simulation
