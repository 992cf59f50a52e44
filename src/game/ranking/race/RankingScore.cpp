/*
 * Creates a race's source of points and passes its points to the race through callbacks. A source
 * either calls Add at once, or TakeOff when points start to fly and Land when they arrive. Add
 * asks CanAddScore at that moment, so points that flew are judged again on landing.
 */
#include "game/ranking/race/RankingScore.h"

#include "engine/base/values/Text.h"
#include "framework/helpers/GameDebug.h"
#include "game/ranking/race/RankingScoreFinishTask.h"
#include "game/ranking/race/RankingScoreUseEnergy.h"

namespace fernhill {

bool RankingScore::IsKnown(int sorceType)
{
    return sorceType == int(ESorceType::UseEnergy) || sorceType == int(ESorceType::FinishTask);
}

std::unique_ptr<RankingScore> RankingScore::CreateRankingScore(int sorceType, const std::string& id)
{
    // A number outside the enum matches no case and goes on to the log.
    switch (ESorceType(sorceType)) {
    case ESorceType::UseEnergy: return std::make_unique<RankingScoreUseEnergy>(id);
    case ESorceType::FinishTask: return std::make_unique<RankingScoreFinishTask>(id);
    }
    GameDebug::LogError("RankingScore", "错误分数来源：" + ToText(sorceType));
    return nullptr;
}

RankingScore& RankingScore::SetCanAddScore(std::function<bool()> canAddScore)
{
    CanAddScore = std::move(canAddScore);
    return *this;
}

RankingScore& RankingScore::SetOnAddScore(std::function<void(int)> onAddScore)
{
    OnAddScore = std::move(onAddScore);
    return *this;
}

RankingScore& RankingScore::SetOnFlight(std::function<void(int)> onFlight)
{
    OnFlight = std::move(onFlight);
    return *this;
}

RankingScore& RankingScore::SetPlayGetScore(Flight playGetScore)
{
    PlayGetScore = std::move(playGetScore);
    return *this;
}

void RankingScore::Add(int points)
{
    if (CanAddScore())
        OnAddScore(points);
}

void RankingScore::TakeOff(int points)
{
    OnFlight(points);
}

// The flight is settled before Add and whatever Add decides. For 5 points, OnFlight gets 5 and
// later -5, so the sum in the air returns to 0 even if the race takes none.
void RankingScore::Land(int points)
{
    OnFlight(-points);
    Add(points);
}

std::string RankingScore::GetIcon(const std::string& id)
{
    return "pionts_" + ToLower(id);
}

} // namespace fernhill
