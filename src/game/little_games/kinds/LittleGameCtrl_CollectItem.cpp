/*
 * Runs a game in which targets are caught rather than placed. TryCatch checks that an item is a
 * target, CollectItem records the catch and pays for it, and the screens get the result to show.
 * Catches add up to stars in the archive, and each star is one point for the level track. Once a
 * target has all its stars, a catch brings energy instead and leaves its record alone.
 */
#include "game/little_games/kinds/LittleGameCtrl_CollectItem.h"

#include "engine/base/values/Lists.h"
#include "framework/app/GameApp.h"
#include "game/core/debug/DebugSwitch.h"
#include "game/core/util/GameRandom.h"
#include "game/little_games/board/LittleMergeLogic.h"

#include <cmath>

namespace fernhill {

LittleGameCtrl_CollectItem::LittleGameCtrl_CollectItem(const LittleGameConfig_CollectItem& config)
    : LittleGameKind(config), m_levels(Name, Theme(), config.collectLevels, m_archive.exp, m_archive.level)
{
}

// ---- Targets

const LittleGameCtrl_CollectItem::CollectConfig* LittleGameCtrl_CollectItem::GetCollectConfig(int itemId) const
{
    const auto target = std::ranges::find(m_config.collectConfigs, itemId, &CollectConfig::itemId);
    return target != m_config.collectConfigs.end() ? &*target : nullptr;
}

const LittleGameCtrl_CollectItem::CollectState* LittleGameCtrl_CollectItem::GetCollectState(int itemId) const
{
    const auto state = std::ranges::find(m_archive.collectStates, itemId, &CollectState::itemId);
    return state != m_archive.collectStates.end() ? &*state : nullptr;
}

int LittleGameCtrl_CollectItem::GetItemIndex(int itemId) const
{
    const CollectConfig* target = GetCollectConfig(itemId);
    // The targets lie in one vector, so the distance from its start is the index.
    return target ? int(target - m_config.collectConfigs.data()) : -1;
}

int LittleGameCtrl_CollectItem::GetStarCount(int star) const
{
    return star >= 0 && star < GetMaxStar() ? m_config.targetStar[size_t(star)] : 0;
}

bool LittleGameCtrl_CollectItem::IsCollectAll() const
{
    // A target has a state only once it was caught. Without the comparison of sizes, two full
    // targets out of three would pass, and so would an empty list.
    return m_archive.collectStates.size() >= m_config.collectConfigs.size() &&
           std::ranges::all_of(m_archive.collectStates,
                               [&](const CollectState& state) { return state.star >= GetMaxStar(); });
}

// ---- Catches

bool LittleGameCtrl_CollectItem::IsCatcher(int producerId) const
{
    return Contains(m_config.containerIds, producerId);
}

bool LittleGameCtrl_CollectItem::TryCatch(Position producer, int mergeId)
{
    // The developer switch replaces the item before the target check, so every call with it on
    // catches something as long as the configuration lists targets.
    if (GameApp::DevelopMode() && DebugSwitch::Instance->littleGameForceTarget)
        mergeId = ForcedTarget();
    if (!GetCollectConfig(mergeId))
        return false;
    // CollectItem runs before ShowCatch, as its argument: the catch is recorded and paid by the
    // time it is shown.
    LittleGameScreens::Current().ShowCatch(producer, CollectItem(mergeId));
    return true;
}

int LittleGameCtrl_CollectItem::ForcedTarget()
{
    // Goes round the list and starts over after the last target. The list must not be empty,
    // because of the remainder.
    return m_config.collectConfigs[m_targetIndex++ % m_config.collectConfigs.size()].itemId;
}

LittleGameCtrl_CollectItem::CollectData LittleGameCtrl_CollectItem::CollectItem(int itemId)
{
    // The item must be a target, as the result is used without a check. TryCatch makes sure of it.
    const CollectConfig& target = *GetCollectConfig(itemId);
    CollectData caught{.itemId = itemId, .rarity = target.rarity, .weight = DrawWeight(target)};
    if (!GetCollectState(itemId))
        m_archive.collectStates.push_back({itemId});
    CollectState& state = *std::ranges::find(m_archive.collectStates, itemId, &CollectState::itemId);

    // Has to return before the counting below: GetStarCount gives 0 past the last star, so one
    // more catch would add a star beyond the maximum.
    if (state.star >= GetMaxStar()) {
        caught.isFullStar = true;
        // Rarity counts from 1. With 5 for the rarity and a weight of 2.3, the energy is 5 + 3 =
        // 8.
        const int energy = m_config.rarityEnergy.at(size_t(target.rarity - 1)) + int(std::ceil(caught.weight));
        MergeReward(MergeReward::RewardType::Heart, energy).Accept("LittleGameConvert");
        return caught;
    }
    // The count starts anew with each star. If targetStar begins with 1 and 3, the first catch
    // gives a star and the next three give the second.
    if (++state.count >= GetStarCount(state.star)) {
        ++state.star;
        state.count = 0;
        // Read before AddExp, which may raise it; the comparison afterwards tells whether this
        // star finished a level.
        const int level = m_levels.GetLevel();
        caught.isAddStar = m_levels.AddExp(1);
        caught.isLevelUp = m_levels.GetLevel() > level;
        caught.completesAll = IsCollectAll();
    }
    return caught;
}

// With one decimal. No catch weighs nothing.
float LittleGameCtrl_CollectItem::DrawWeight(const CollectConfig& target) const
{
    return std::max(0.1f, float(GameRandom::Range(target.minWeight, target.maxWeight)) +
                              float(GameRandom::Range(0, 10)) * 0.1f);
}

} // namespace fernhill
