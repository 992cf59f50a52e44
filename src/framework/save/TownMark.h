#pragma once

#include "engine/base/time/DateTime.h"
#include "framework/save/SaveContent.h"

namespace fernhill {

// Which town a save holds and how far it was played. All of it lies in the save and travels with it.
struct TownMark {
    static constexpr char IdKey[] = "TownId", TouchesKey[] = "TownTouches", PlayedAtKey[] = "TownPlayedAt",
                          RunKey[] = "TownRun", RunTouchesKey[] = "TownRunTouches", PastRunsKey[] = "TownPastRuns";

    // By id: how far the town had been played when that run ended. A run is play without a break, from the start of the
    // game or from taking over another save, so no two saves of a run go different ways.
    using Runs = OrderedMap<std::string, int>;

    std::string id; // "TOWN", or "TOWN.BRANCH" once it was kept in spite of another save of the account
    int touches = 0;
    DateTime playedAt; // UTC; year 1 in older saves
    std::string run;   // the last one; empty when a version that knows no runs has played on
    Runs pastRuns;

    static TownMark Of(const SaveContent& save)
    {
        const int touches = save.Get<int>(TouchesKey).value_or(0);
        const bool isRunsOwn = save.Get<int>(RunTouchesKey) == touches; // older versions count only the other key
        return {save.Get<std::string>(IdKey).value_or(""),
                touches,
                {save.Get<int64_t>(PlayedAtKey).value_or(0)},
                isRunsOwn ? save.Get<std::string>(RunKey).value_or("") : "",
                save.Get<Runs>(PastRunsKey).value_or(Runs())};
    }
    std::string Town() const { return id.substr(0, id.find('.')); } // the same for all branches

    // This save holds all that was played in the other one. Touches alone don't tell: two computers may have played on
    // from the same save, or one from a backup. Saves from before there were runs prove nothing.
    bool Continues(const TownMark& other) const
    {
        const int* const end = run == other.run ? &touches : pastRuns.Find(other.run);
        return !other.run.empty() && end && *end >= other.touches;
    }
};

} // namespace fernhill
