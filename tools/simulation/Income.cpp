#include "simulation/Income.h"

#include "engine/base/values/Text.h"
#include "services/analytics/AnalyticsAdapters.h"

namespace fernhill::simulation {

namespace {

struct Source {
    const char* name;
    std::vector<std::string_view> reasons; // how the game's begin
};

const std::array<Source, Career::SourceCount> Sources{{
    {"Time", {"Auto"}},
    {"Energy and diamonds on the board", {"EnergyItem", "CollectItem"}},
    {"Levels", {"LevelReward"}},
    {"Missions and chapters", {"FromMapMission", "ChapterFinish"}},
    {"Orders", {"MainTask", "AutoTask", "ChainTask", "CoverTask"}},
    {"Village Pass", {"BattlePass"}},
    {"Calendar", {"Free:DaySign", "RewardCalender"}},
    {"Good Deeds", {"Challenge"}},
    {"Shop gifts", {"Free:DailyReward"}},
    {"Happy hour", {"TaskDailyReward"}},
    {"Ladder of gifts", {"InfiniteReward"}},
    {"Tile games", {"TileMatch", "PetLevelUp"}},
    {"Others", {""}},
}};

size_t SourceOf(std::string_view reason)
{
    const auto matches = [reason](std::string_view beginning) { return reason.starts_with(beginning); };
    return size_t(std::ranges::find_if(
                      Sources, [&](const Source& source) { return std::ranges::any_of(source.reasons, matches); }) -
                  Sources.begin());
}

} // namespace

Income::Income() : AnalyticsAdpater(AnalyticsName<AnalyticsGA>) {}

const char* Income::NameOf(size_t source)
{
    return Sources[source].name;
}

const Career::Earnings& Income::SoFar()
{
    AnalyticsManager::Instance->Flush();
    return m_earnings;
}

void Income::LogEvent(const AnalyticsManager::NormalEvent& event)
{
    constexpr std::pair<std::string_view, float Career::Earned::*> Kinds[] = {
        {"Heart:Get:", &Career::Earned::energy}, {"Resources:Get:Diamond:", &Career::Earned::diamonds}};
    for (const auto& [beginning, amount] : Kinds) {
        if (event.eventName.starts_with(beginning))
            m_earnings[SourceOf(event.eventName.substr(beginning.size()))].*amount +=
                ParseFloat(AnalyticsText(event.eventPars.begin()->second)).value_or(0);
    }
}

} // namespace fernhill::simulation
