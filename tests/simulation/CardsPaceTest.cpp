// How far players come with a season's album.

#include "framework/app/GameApp.h"
#include "game/core/player/LocalUser.h"
#include "game/core/text/Config.h"
#include "game/events/cards/rules/CardSeasonArchive.h"
#include "game/events/cards/rules/CardSeasonConfig.h"
#include "game/events/cards/rules/CardSettingData.h"
#include "simulation/Career.h"
#include "simulation/RulesGame.h"

#include <gtest/gtest.h>

namespace fernhill::simulation {
namespace {

// Packages 1 to 5 that a player wins in a week.
using Supply = std::array<double, 5>;

// What the simulated player of the board wins from level 15 on, at three sittings a day: WhatTheBoardBrings measures
// it.
constexpr Supply Board{18, 13.5, 0.6, 0.7, 0.7};

// A daily player also finishes a jigsaw a week. A keen one serves the dear order that pays cards three times a day, and
// wins packages in races, little games and with pets.
constexpr Supply Daily{Board[0], Board[1] + 1, Board[2], Board[3], Board[4]};
constexpr Supply Keen{Board[0], 24, Board[2] + 3, Board[3], Board[4]};

// What a simulated life (tests/life) gets, who tries everything and serves few orders: some 40 cards a season.
constexpr Supply Casual{5, 1, 0.5, 0.3, 0};

class Collector {
public:
    explicit Collector(const CardSeasonConfig& config) : m_config(config) {}

    void PlaySeason(const Supply& supply)
    {
        Supply waiting{};
        for (int day = 0; day < CardSettingData::Instance->duration; ++day) {
            for (size_t i = 0; i < supply.size(); ++i) {
                for (waiting[i] += supply[i] / 7; waiting[i] >= 1; --waiting[i])
                    Open(int(i) + 1);
            }
            while (SwapDoubles()) {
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

private:
    void Open(int packageId)
    {
        for (const int id : m_config.OpenPackage(*m_config.GetCardPackage(packageId), m_archive))
            m_archive.AddCard(TryParseGroupCardId(id).groupId, TryParseGroupCardId(id).cardId,
                              m_config.GetCard(id)->star);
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
    int least = 0, median = 0, most = 0; // nine of ten players reach the first, one of ten the last
};

Outcome PlaySeasons(const CardSeasonConfig& config, const Supply& supply)
{
    constexpr size_t Players = 200;
    std::vector<int> groups;
    for (size_t player = 0; player < Players; ++player) {
        Collector collector(config);
        collector.PlaySeason(supply);
        groups.push_back(collector.FullGroups());
    }
    std::ranges::sort(groups);
    return {groups[Players / 10], groups[Players / 2], groups[Players * 9 / 10]};
}

TEST(CardsPace, ACasualPlayerFillsAPageADailyOneSixOrSevenAndAKeenOneAllEight)
{
    RulesGame game;
    game.StartNewPlayer(1);
    auto config = ConfigLoader::Load<CardSeasonConfig>("CardSeasonConfig_1").value(); // the others pay alike
    config.Init();
    const Outcome casual = PlaySeasons(config, Casual), daily = PlaySeasons(config, Daily),
                  keen = PlaySeasons(config, Keen);
    for (const Outcome& pages : {casual, daily, keen})
        std::cout << Format("Pages a season: {0}, {1}, {2}\n", pages.least, pages.median, pages.most);
    EXPECT_GE(casual.median, 1);
    EXPECT_TRUE(daily.median == 6 || daily.median == 7) << daily.median;
    EXPECT_EQ(keen.median, std::ssize(config.cardGroups));
}

TEST(CardsPace, WhatTheBoardBrings)
{
    if (!std::getenv("FERNHILL_LONG_TESTS"))
        GTEST_SKIP() << "plays for weeks";
    constexpr int Players = 24, LastLevel = 30, FromLevel = 15;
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
        EXPECT_NEAR(perWeek, Board[i], 1.5) << "package " << i + 1;
    }
}

} // namespace
} // namespace fernhill::simulation
