#pragma once

#include "game/little_games/game/LittleGameCtrl.h"
#include "game/little_games/game/LittleGameScreens.h"
#include "game/little_games/kinds/LevelTrack.h"

namespace fernhill {

struct LittleGameArchive_CollectItem : LittleGameArchive {
    struct CollectState {
        int itemId = 0;
        int star = 0;
        int count = 0; // catches since the last star

        DESCRIBED(CollectState, void, itemId, star, count)
    };

    int exp = 0, level = 0;                  // inside the current level; finished levels
    std::vector<CollectState> collectStates; // in the order of their first catch
};
RECORD_OF(LittleGameArchive_CollectItem, LittleGameArchive, exp, level, collectStates)

// Some producers bring up targets, which are caught instead of placed. Catches bring stars, and stars fill levels. A
// target that has all its stars brings energy.
class LittleGameCtrl_CollectItem final
    : public LittleGameKind<LittleGameConfig_CollectItem, LittleGameArchive_CollectItem> {
public:
    using CollectConfig = LittleGameConfig_CollectItem::CollectConfig;
    using CollectState = LittleGameArchive_CollectItem::CollectState;
    using CollectData = LittleGameCatch;

    explicit LittleGameCtrl_CollectItem(const LittleGameConfig_CollectItem& config);

    const LevelTrack& Levels() const { return m_levels; }
    const std::vector<CollectConfig>& GetCollectConfigs() const { return m_config.collectConfigs; }
    const CollectConfig* GetCollectConfig(int itemId) const; // none for an item that is no target
    const CollectState* GetCollectState(int itemId) const;   // none before the first catch
    int GetItemIndex(int itemId) const;                      // among the targets, or -1
    int GetMaxStar() const { return int(m_config.targetStar.size()); }
    int GetStarCount(int star) const; // catches from this star to the next
    bool IsCollectAll() const;        // with all their stars

    CollectData CollectItem(int itemId); // one catch

    // --- What the board asks
    float GetProgress() const override { return m_levels.GetRewardProgress(); }
    bool IsCatcher(int producerId) const override;
    bool TryCatch(Position producer, int mergeId) override;

private:
    std::string GiftName() const override { return "CollectItemGift"; }
    float DrawWeight(const CollectConfig& target) const;
    int ForcedTarget(); // for developers: the next one each time

    LevelTrack m_levels;
    size_t m_targetIndex = 0;
};

} // namespace fernhill
