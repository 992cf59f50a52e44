#pragma once

#include "game/little_games/game/LittleGameCtrl.h"

namespace fernhill {

struct LittleGameArchive_MergeChain : LittleGameArchive {
    SerializableDictionary<int, int> collectStates; // by item: 1 reached, 2 paid
};
RECORD_OF(LittleGameArchive_MergeChain, LittleGameArchive, collectStates)

// Merge a chain up to its end. Each target pays when it is made for the first time.
class LittleGameCtrl_MergeChain final
    : public LittleGameKind<LittleGameConfig_MergeChain, LittleGameArchive_MergeChain> {
public:
    using LittleGameKind::LittleGameKind;

    int GetCollectIndex() const; // of the furthest target that was made; 0 before any
    float GetCollectProgress() const { return float(GetCollectIndex()) / float(m_config.collectItems.size() - 1); }
    float GetLittleGameProgress() const;
    int GetCollectState(int itemId) const;
    Rewards GetCollectRewards() const; // still to come, summed up

    float GetProgress() const override { return GetLittleGameProgress(); }
    void OnAddItem(Position cell, const Item& item) override;

private:
    void TryShowCollectDialog(int itemId) const;
};

} // namespace fernhill
