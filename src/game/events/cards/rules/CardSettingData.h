#pragma once

#include "framework/data/DataSetting.h"

namespace fernhill {

// When which season of cards runs. Each season has a table of its own, "CardSeasonConfig_" + its id.
struct CardSettingData : Table<CardSettingData> {
    struct CardSeason {
        int seasonId = 0;
        std::string seasonName; // key of the text

        DESCRIBED(CardSeason, void, seasonId, seasonName)
    };

    int openLevel = 0;
    int startYear = 2025, startMonth = 2, startDay = 20; // of the first season
    int duration = 0;                                    // days
    int oldSeasonId = 1;                                 // the season whose old save is migrated
    std::vector<CardSeason> cardSeasons;                 // in turn
};
RECORD(CardSettingData, openLevel, startYear, startMonth, startDay, duration, oldSeasonId, cardSeasons)

} // namespace fernhill
