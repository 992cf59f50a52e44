#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <string>

namespace fernhill::simulation {

class RulesGame;

// What one simulated player has needed, at three sittings a day. A sitting lasts until the energy is gone or nothing
// can be done for a few minutes. Diamonds are only spent on refills. Plain data: worker processes hand it over as it
// is.
struct Career {
    static constexpr int MostLevels = 60, MostWeeks = 16, SittingsPerDay = 3;
    static constexpr int MostChapters = 40;                                       // with room for new ones
    static constexpr int StuckEnergyBars = 4, StuckSittings = 3 * SittingsPerDay; // without an order served

    // Sums since the start.
    struct Moment {
        int level = 0; // 0: it never came
        int sitting = 0, energy = 0, orders = 0, tileCoins = 0, diamonds = 0;
        float minutes = 0;     // of play
        float waitMinutes = 0; // of those, with energy and no producer ready
    };

    // By source; Income names them.
    static constexpr size_t SourceCount = 13;
    struct Earned {
        float energy = 0, diamonds = 0;
    };
    using Earnings = std::array<Earned, SourceCount>;

    uint64_t seed = 0;
    std::array<Moment, MostLevels + 1> levels; // when each was reached
    std::array<Moment, MostChapters> chapters; // when each was finished, in the order of play
    std::array<int, MostChapters> chapterIds{};
    Moment firstBuilding, firstEmptyBar, firstMaterial;
    Moment firstNeed;                       // the first mission that needs a material is offered
    float firstLadderMinutes = 0;           // of play in a day until its first ladder of Good Deeds is done, on average
    Earnings earnings{};                    // a day, from level 10 on, where all gifts are open
    std::array<int, 10> news{};             // what is new in the first sittings
    int missionsInRow = 0;                  // the most without an order between them, in the first hour
    int mostEnergyHeld = 0;                 // in the first hour
    int longestDrought = 0;                 // the most energy spent between two orders
    int missionWait = 0, itemWait = 0;      // the most sittings between two missions; without an item never made before
    std::array<int, MostWeeks> weekStars{}; // paid by orders; the tips are counted from them
    int twoDayStars = 0;                    // of those, in the first two days
    int purchases = 0;                      // with pocket money
    int writtenOrders = 0;                  // served
    // Of the first ten items of each chain that generated orders took: all, and those above the chain's third step.
    int firstItems = 0, highFirstItems = 0;
    int orderStars = 0, saleStars = 0, actions = 0;
    int errors = 0; // logged by the game
    bool isStuck = false;

    enum class Gifts { None, Taken };                 // see FreeGifts
    enum class Purse { Saved, Tickets, Pigs, Gifts }; // what all pocket money goes into; see Purse.h
    struct Habits {
        Gifts gifts = Gifts::None;
        Purse purse = Purse::Saved;
        bool refillsDaily = false; // buys energy with diamonds, once a day
    };

    // Plays until this level, the end of the tale, or the player is stuck.
    static Career Play(RulesGame& game, uint64_t seed, int lastLevel, Habits habits);
    static Career Play(RulesGame& game, uint64_t seed, int lastLevel, Gifts gifts = Gifts::None)
    {
        return Play(game, seed, lastLevel, Habits{.gifts = gifts});
    }
};

// The medians of these players by level and by chapter, and the goals, as Markdown.
std::string BalanceTables(std::span<const Career> careers);

} // namespace fernhill::simulation
