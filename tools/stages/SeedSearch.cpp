#include "stages/SeedSearch.h"

#include "stages/SimplePlayer.h"

namespace fernhill::content {

namespace {

using Kind = StageData::StageDifficuty;

constexpr int LeastWinsOfAnyCount = 10; // percent
constexpr int SeedsTried = 6000;        // for each colour count
constexpr int SamplePlays = 16;         // enough to turn most seeds down

double Percent(int wins, int plays)
{
    return 100.0 * wins / plays;
}

// Plays a sample first, and all plays only when that comes near the range.
std::optional<Deal::Variant> PlayWithin(RunningStage dealt, double least, double most)
{
    constexpr double SampleError = 10; // percent
    SimplePlayer player(std::move(dealt));
    const double sample = Percent(player.CountWins(SamplePlays), SamplePlays);
    if (sample == 0 || sample < least - SampleError || sample > most + SampleError)
        return std::nullopt;
    const int wins = player.CountWins(Deal::Plays);
    const double rate = Percent(wins, Deal::Plays);
    return rate >= least && rate <= most ? std::optional(Deal::Variant{wins, player.Solution()}) : std::nullopt;
}

// From most colours to fewest: the first is the likeliest to fail, and each must be won as often as the one before.
std::optional<Deal> TrySeed(const StagePart& part, const Aim& aim, Deal deal, const std::vector<int>& counts)
{
    double least = LeastWinsOfAnyCount;
    for (auto colours = counts.rbegin(); colours != counts.rend(); ++colours) {
        if (*colours == deal.colours)
            least = std::max<double>(least, aim.leastWins);
        const double most = *colours >= deal.colours ? aim.mostWins : 100;
        const std::optional<Deal::Variant> variant = PlayWithin(Dealt(part, *colours, deal.seed), least, most);
        if (!variant)
            return std::nullopt;
        deal.variants[*colours] = *variant;
        least = Percent(variant->wins, Deal::Plays);
    }
    return deal;
}

// The aim's colour counts; first those whose average seed is nearest to it.
std::vector<int> PromisingColours(const StagePart& part, const Aim& aim)
{
    constexpr int Seeds = 20;
    std::multimap<double, int> byDistance;
    for (int colours = aim.mostColours; colours >= aim.leastColours; --colours) {
        int wins = 0;
        for (int seed = 1; seed <= Seeds; ++seed)
            wins += SimplePlayer(Dealt(part, colours, seed)).CountWins(SamplePlays);
        byDistance.emplace(std::abs(Percent(wins, Seeds * SamplePlays) - (aim.leastWins + aim.mostWins) / 2.0),
                           colours);
    }
    std::vector<int> counts;
    for (const auto& [distance, colours] : byDistance)
        counts.push_back(colours);
    return counts;
}

std::optional<Deal> SearchDeal(const StageBook& book, const AuthoredStage& stage, size_t part)
{
    const Aim aim = Aim::Of(book, stage, part);
    const int firstSeed = stage.number * 10'000; // stages that share a warm-up deal it differently
    for (const int colours : PromisingColours(stage.parts[part], aim)) {
        const std::vector<int> counts = book.ColourCounts(stage, part, colours);
        for (int seed = firstSeed; seed < firstSeed + SeedsTried; ++seed) {
            if (auto deal = TrySeed(stage.parts[part], aim, {colours, seed}, counts))
                return deal;
        }
    }
    return std::nullopt;
}

// The curve: the first stages teach, Normal ones sink from 85 to 55 %, and an easy one follows each hard one.
std::pair<int, int> WinsOfFigure(const StageBook& book, const AuthoredStage& stage)
{
    constexpr int SafeStages = 3, TeachingStages = 9;
    if (stage.number <= SafeStages)
        return {100, 100};
    if (stage.number <= TeachingStages)
        return {92, 100};
    if (stage.kind != Kind::Normal)
        return stage.kind == Kind::Hard ? std::pair(30, 45) : std::pair(15, 25);
    if (book.FollowsHardStage(stage))
        return {86, 96};
    const int least = 79 - 24 * (stage.number - TeachingStages) / int(book.stages.size() - TeachingStages);
    return {least, least + 6};
}

} // namespace

Aim Aim::Of(const StageBook& book, const AuthoredStage& stage, size_t part)
{
    if (part + 1 < stage.parts.size())
        return {100, 100, 4, 4}; // a warm-up
    const auto [least, most] = WinsOfFigure(book, stage);
    return stage.colours != 0 ? Aim{least, most, stage.colours, stage.colours} : Aim{least, most, 8, 12};
}

bool MeetsAim(const Deal& deal, const Aim& aim)
{
    double before = 100;
    for (const auto& [colours, variant] : deal.variants) {
        const double rate = Percent(variant.wins, Deal::Plays);
        if (rate > before || rate < LeastWinsOfAnyCount)
            return false;
        if (colours == deal.colours && (rate < aim.leastWins || rate > aim.mostWins))
            return false;
        before = rate;
    }
    return deal.colours >= aim.leastColours && deal.colours <= aim.mostColours;
}

std::vector<Deal> SearchDeals(const StageBook& book, const AuthoredStage& stage)
{
    std::vector<Deal> deals;
    for (size_t part = 0; part < stage.parts.size(); ++part) {
        std::optional<Deal> deal = SearchDeal(book, stage, part);
        if (!deal)
            return {};
        deals.push_back(std::move(*deal));
    }
    return deals;
}

} // namespace fernhill::content
