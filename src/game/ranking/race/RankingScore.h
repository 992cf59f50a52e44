#pragma once

#include "engine/base/calls/Completion.h"
#include "engine/base/calls/Signal.h"
#include "game/core/items/Position.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace fernhill {

// How the player earns a race's points on the board. It lives as long as the race, so points that land after its end
// are lost.
class RankingScore : public Object {
public:
    enum class ESorceType { UseEnergy, FinishTask };

    static bool IsKnown(int sorceType);
    // None for an unknown type, which is logged.
    static std::unique_ptr<RankingScore> CreateRankingScore(int sorceType, const std::string& id);

    using Flight = std::function<void(int points, Position from, Completion landed)>;

    // All four have to be set before the listeners are added.
    RankingScore& SetCanAddScore(std::function<bool()> canAddScore);
    RankingScore& SetOnAddScore(std::function<void(int)> onAddScore);
    // Told when points take off and, with the same number below 0, when they land.
    RankingScore& SetOnFlight(std::function<void(int)> onFlight);
    RankingScore& SetPlayGetScore(Flight playGetScore);

    virtual void AddListener() = 0;
    void RemoveListener() { m_signals.clear(); }
    virtual void OnRaceChange() {} // scores, level or round have changed

    static std::string GetIcon(const std::string& id); // the picture of a skin's points

protected:
    explicit RankingScore(std::string id) : m_id(std::move(id)) {}

    void Add(int points); // unless the race takes none now
    void TakeOff(int points);
    void Land(int points); // adds them

    std::string m_id; // of the skin
    std::function<bool()> CanAddScore;
    Flight PlayGetScore;
    std::vector<Subscription> m_signals;

private:
    std::function<void(int)> OnAddScore, OnFlight;
};

} // namespace fernhill
