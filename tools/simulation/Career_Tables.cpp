#include "services/purchase/PocketMoney.h"
#include "simulation/Income.h"

#include <algorithm>
#include <cstdio>
#include <functional>
#include <vector>

namespace fernhill::simulation {

namespace {

using Careers = std::span<const Career>;
using Moment = Career::Moment;

struct Spread {
    double least = 0, median = 0, nineOfTen = 0, most = 0; // nine of ten have at most that
};

Spread SpreadOf(std::vector<double> values)
{
    std::ranges::sort(values);
    const size_t size = values.size();
    return size == 0 ? Spread() : Spread{values[0], values[size / 2], values[(size * 9 - 1) / 10], values[size - 1]};
}

template <class... Args>
std::string Cell(const char* format, Args... args)
{
    char text[200];
    std::snprintf(text, sizeof text, format, args...);
    return text;
}

template <class... Args>
std::string Line(const char* format, Args... args)
{
    return Cell(format, args...) + "\n";
}

int DayOf(const Moment& moment)
{
    return (moment.sitting - 1) / Career::SittingsPerDay + 1;
}

// One row: what lies between two moments, of the players who have come to the later one. Empty when most have not.
template <class From, class To>
std::string Stretch(Careers careers, int name, From&& from, To&& to, bool withLevel)
{
    const auto median = [&](auto&& valueOf) {
        std::vector<double> values;
        for (const Career& career : careers) {
            if (to(career).level > 0)
                values.push_back(valueOf(from(career), to(career)));
        }
        return 2 * values.size() > careers.size() ? SpreadOf(values).median : -1;
    };
    const auto between = [&](auto member) {
        return median([&](const Moment& a, const Moment& b) { return b.*member - a.*member; });
    };
    const auto atEnd = [&](auto&& valueOf) {
        return median([&](const Moment&, const Moment& b) { return std::invoke(valueOf, b); });
    };
    if (atEnd(&Moment::level) < 0)
        return {};
    const std::string level = withLevel ? " " + std::to_string(int(atEnd(&Moment::level))) + " |" : "";
    return Line("| %d | %.0f | %.0f | %.0f | %.1f | %.0f | %.0f | %.0f |%s", name, between(&Moment::minutes),
                between(&Moment::energy), between(&Moment::orders), between(&Moment::waitMinutes),
                between(&Moment::sitting), atEnd(&Moment::minutes), atEnd(DayOf), level.c_str());
}

double TileCoinsForABar(const Career& career)
{
    const Moment &from = career.levels[15], &to = *std::ranges::max_element(career.levels, {}, &Moment::level);
    return to.level > 15 ? 100.0 * (to.tileCoins - from.tileCoins) / (to.energy - from.energy) : 0;
}

// From level 10 on, where all gifts are open.
double PerDay(const Career& career, int Moment::* sum)
{
    const Moment &from = career.levels[10], &to = *std::ranges::max_element(career.levels, {}, &Moment::level);
    return double(to.*sum - from.*sum) * Career::SittingsPerDay / std::max(to.sitting - from.sitting, 1);
}

// Of the last chapter's end.
double LastDay(const Career& career)
{
    return DayOf(*std::ranges::max_element(career.chapters, {}, &Moment::sitting));
}

int LongestChapter(const Career& career)
{
    int longest = 0, before = 1;
    for (const Moment& end : career.chapters)
        longest = std::max(longest, end.level > 0 ? DayOf(end) - std::exchange(before, DayOf(end)) : 0);
    return longest;
}

std::string Goals(Careers careers)
{
    std::string text = "| Measure | Least | Median | 9 of 10 up to | Most |\n|---|--:|--:|--:|--:|\n";
    const auto add = [&](const char* name, int places, auto&& valueOf) {
        std::vector<double> values;
        for (const Career& career : careers)
            values.push_back(valueOf(career));
        const Spread spread = SpreadOf(values);
        text += Line("| %s | %.*f | %.*f | %.*f | %.*f |", name, places, spread.least, places, spread.median, places,
                     spread.nineOfTen, places, spread.most);
    };
    add("Minutes to the first building", 1, [](const Career& c) { return c.firstBuilding.minutes; });
    add("Missions in a row, first hour", 0, [](const Career& c) { return c.missionsInRow; });
    add("Most energy held, first hour", 0, [](const Career& c) { return c.mostEnergyHeld; });
    add("Minutes until energy first runs out", 0, [](const Career& c) { return c.firstEmptyBar.minutes; });
    add("Level by then", 0, [](const Career& c) { return c.firstEmptyBar.level; });
    add("Day of level 15", 0, [](const Career& c) { return DayOf(c.levels[15]); });
    add("Level at the first material", 0, [](const Career& c) { return c.firstMaterial.level; });
    add("Level when a mission first needs one", 0, [](const Career& c) { return c.firstNeed.level; });
    add("Minutes of play between those two", 0,
        [](const Career& c) { return c.firstNeed.minutes - c.firstMaterial.minutes; });
    add("Most energy between two orders", 0, [](const Career& c) { return c.longestDrought; });
    add("Stars from sales, in percent", 1,
        [](const Career& c) { return 100.0 * c.saleStars / std::max(c.saleStars + c.orderStars, 1); });
    add("Tile coins for 100 energy, from level 15", 0, TileCoinsForABar);
    add("Energy spent a day, from level 10", 0, [](const Career& c) { return PerDay(c, &Moment::energy); });
    add("Diamonds gained a day, from level 10", 0, [](const Career& c) { return PerDay(c, &Moment::diamonds); });
    add("Day of the tale's end", 0, LastDay);
    add("Longest chapter, days", 0, LongestChapter);
    const auto days = [](int sittings) { return double(sittings) / Career::SittingsPerDay; };
    add("Longest wait for a mission, days", 1, [&](const Career& c) { return days(c.missionWait); });
    add("Longest time without a new item, days", 1, [&](const Career& c) { return days(c.itemWait); });
    add("Tips of the first two days, ƒ", 2,
        [](const Career& c) { return double(c.twoDayStars) / PocketMoney::StarsPerUnit; });
    add("Written orders served", 0, [](const Career& c) { return c.writtenOrders; });
    add("Above the third step, of a new chain's first ten items, in percent", 0,
        [](const Career& c) { return 100.0 * c.highFirstItems / std::max(c.firstItems, 1); });
    if (std::ranges::any_of(careers, [](const Career& c) { return c.purchases > 0; }))
        add("Days for each thing that tips buy", 1,
            [](const Career& c) { return LastDay(c) / std::max(c.purchases, 1); });
    add("Minutes for the first ladder of Good Deeds", 0, [](const Career& c) { return c.firstLadderMinutes; });
    return text;
}

// Averages, so that they add up.
std::string Incomes(Careers careers)
{
    std::string text = "| Each day, from level 10 | Energy | Diamonds |\n|---|--:|--:|\n";
    Career::Earned all;
    for (size_t i = 0; i < Career::SourceCount; ++i) {
        Career::Earned average;
        for (const Career& career : careers) {
            average.energy += career.earnings[i].energy / float(careers.size());
            average.diamonds += career.earnings[i].diamonds / float(careers.size());
        }
        text += Line("| %s | %.0f | %.1f |", Income::NameOf(i), average.energy, average.diamonds);
        all = {all.energy + average.energy, all.diamonds + average.diamonds};
    }
    return text + Line("| In all | %.0f | %.1f |", all.energy, all.diamonds);
}

std::string News(Careers careers)
{
    std::string columns = "| New in sitting |", lines = "|---|", least = "| Least |", medians = "| Median |";
    std::string without = "| Players without, % |";
    for (size_t sitting = 0; sitting < Career().news.size(); ++sitting) {
        std::vector<double> values;
        for (const Career& career : careers)
            values.push_back(career.news[sitting]);
        const Spread spread = SpreadOf(values);
        columns += " " + std::to_string(sitting + 1) + " |";
        lines += "--:|";
        least += " " + std::to_string(int(spread.least)) + " |";
        without += Cell(" %.1f |", 100.0 * double(std::ranges::count(values, 0)) / double(values.size()));
        medians += " " + std::to_string(int(spread.median)) + " |";
    }
    return columns + "\n" + lines + "\n" + medians + "\n" + least + "\n" + without + "\n";
}

std::string Tips(Careers careers)
{
    std::string columns = "| Week |", lines = "|---|", tips = "| Tips, ƒ |";
    for (size_t week = 0; week < Career::MostWeeks; ++week) {
        std::vector<double> values;
        for (const Career& career : careers)
            values.push_back(double(career.weekStars[week]) / PocketMoney::StarsPerUnit);
        columns += " " + std::to_string(week + 1) + " |";
        lines += "--:|";
        tips += Cell(" %.2f |", SpreadOf(values).median);
    }
    return columns + "\n" + lines + "\n" + tips + "\n";
}

} // namespace

std::string BalanceTables(Careers careers)
{
    const std::string columns = " | Minutes | Energy | Orders | Waiting | Breaks | Minutes in all | Day |";
    std::string text = Goals(careers) + "\n" + News(careers) + "\n" + Tips(careers) + "\n" + Incomes(careers) +
                       "\n| Level" + columns + "\n|--:|--:|--:|--:|--:|--:|--:|--:|\n";
    constexpr size_t EachUpTo = 20, ThenEvery = 5;
    for (size_t level = 1; level < Career::MostLevels; level += level < EachUpTo ? 1 : ThenEvery) {
        text += Stretch(
            careers, int(level), [&](const Career& c) { return c.levels[level]; },
            [&](const Career& c) { return c.levels[level + 1]; }, false);
    }
    text += "\n| Chapter" + columns + " Level |\n|--:|--:|--:|--:|--:|--:|--:|--:|--:|\n";
    for (size_t i = 0; i < Career::MostChapters; ++i) {
        const auto idOf = [&](const Career& c) { return c.chapterIds[i]; };
        text += Stretch(
            careers, idOf(*std::ranges::max_element(careers, {}, idOf)),
            [&](const Career& c) { return i == 0 ? c.levels[1] : c.chapters[i - 1]; },
            [&](const Career& c) { return c.chapters[i]; }, true);
    }
    return text;
}

} // namespace fernhill::simulation
