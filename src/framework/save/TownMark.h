#pragma once

#include "engine/base/time/DateTime.h"
#include "framework/save/SaveContent.h"

namespace fernhill {

// Which town a save holds and how far it was played. All of it lies in the save and travels with it.
struct TownMark {
    static constexpr char IdKey[] = "TownId", TouchesKey[] = "TownTouches", PlayedAtKey[] = "TownPlayedAt";

    std::string id; // "TOWN", or "TOWN.BRANCH" once it was kept in spite of another save of the account
    int touches = 0;
    DateTime playedAt; // UTC; year 1 in older saves

    static TownMark Of(const SaveContent& save)
    {
        return {save.Get<std::string>(IdKey).value_or(""),
                save.Get<int>(TouchesKey).value_or(0),
                {save.Get<int64_t>(PlayedAtKey).value_or(0)}};
    }
    std::string Town() const { return id.substr(0, id.find('.')); } // the same for all branches
};

} // namespace fernhill
