#pragma once

#include "framework/data/DataSetting.h"
#include "game/core/items/MergeReward.h"
#include "game/core/tables/DialogConfigData.h"
#include "game/core/tables/Tiers.h"

namespace fernhill {

// Pictures that the player puts together piece by piece.
struct JigsawPuzzleSettingData : Table<JigsawPuzzleSettingData> {
    struct HelpCost {
        int price = 0; // in diamonds
        int count = 0; // hints

        DESCRIBED(HelpCost, void, price, count)
    };
    struct PuzzleConfig {
        int id = 0;
        std::string name;   // key of the text
        std::string source; // the picture
        int row = 0, col = 0;
        std::vector<MergeReward> rewards;
        std::vector<DialogConfigData::DialogItem> dialogs; // told when it is finished

        DESCRIBED(PuzzleConfig, void, id, name, source, row, col, rewards, dialogs)
    };

    int openLevel = 0;
    int defaultBlockCount = 20, defaultHelpCount = 3; // pieces and hints at the start
    int freeHelpTimes = 0, freeHelpCount = 0;         // adverts a day, and the hints of each
    std::vector<HelpCost> helpCost;                   // by purchase of a day
    std::vector<PuzzleConfig> puzzleConfigs;          // in playing order
    std::vector<PuzzleConfig> petPuzzleConfigs;       // one by one as rewards

    // Of both kinds.
    const PuzzleConfig* GetPuzzleConfig(int puzzleId) const
    {
        const PuzzleConfig* normal = FindEntry(puzzleConfigs, &PuzzleConfig::id, puzzleId);
        return normal ? normal : FindEntry(petPuzzleConfigs, &PuzzleConfig::id, puzzleId);
    }
};
RECORD(JigsawPuzzleSettingData, openLevel, defaultBlockCount, defaultHelpCount, freeHelpTimes, freeHelpCount, helpCost,
       puzzleConfigs, petPuzzleConfigs)

} // namespace fernhill
