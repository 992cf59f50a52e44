/*
 * Collects the reasons why a little game's configuration can't be played, as short texts; an empty
 * list means that it passed. The theme is looked up first, and without one the check ends there,
 * since the later tests compare its kind. After that each test adds to one shared list instead of
 * stopping, so a single call can report several faults. The tests for all games come first, then
 * those of the kind, which is found by casting the configuration to one known class after another.
 */
#include "game/little_games/game/LittleGameCheck.h"

#include "engine/base/values/Text.h"
#include "game/board/items/MergeDataManager.h"
#include "game/core/tables/LittleGameSettingData.h"
#include "game/little_games/game/LittleGameTheme.h"

#include <algorithm>

namespace fernhill {

namespace {

using GameKind = LittleGameTheme::Kind;

constexpr size_t GiftSlots = 3;
constexpr size_t FewestTargets = 2, MostTargets = 10; // of a chain game; a collect game has the most
constexpr size_t MostStars = 3;

class Faults {
public:
    // Takes the condition that must hold and keeps the text when it doesn't. Nothing is thrown, so
    // the tests after it still run.
    void Unless(bool holds, const char* fault)
    {
        if (!holds)
            texts.emplace_back(fault);
    }

    std::vector<std::string> texts;
};

// The test for an empty list is needed because all_of is true when there is nothing to look at.
template <class Levels>
bool HaveExp(const Levels& levels)
{
    return !levels.empty() && std::ranges::all_of(levels, [](const auto& level) { return level.exp > 0; });
}

void CheckKind(const LittleGameConfig_Ball& game, Faults& faults)
{
    faults.Unless(!game.balls.empty(), "it has no balls");
    faults.Unless(HaveExp(game.levelConfigs), "a level needs exp");
}

void CheckKind(const LittleGameConfig_CollectItem& game, Faults& faults)
{
    faults.Unless(game.collectConfigs.size() == MostTargets, "it needs ten targets");
    faults.Unless(HaveExp(game.collectLevels), "a level needs exp");
    faults.Unless(!game.targetStar.empty() && game.targetStar.size() <= MostStars, "a target has one to three stars");
    // Rarities count from 1, and rarityEnergy needs an entry for each: with three entries, 1 to 3
    // pass, while 0 and 4 are faults.
    faults.Unless(std::ranges::all_of(game.collectConfigs,
                                      [&](const auto& target) {
                                          return target.rarity > 0 && target.rarity <= int(game.rarityEnergy.size());
                                      }),
                  "a target's rarity has no energy");
}

void CheckKind(const LittleGameConfig_MergeChain& game, Faults& faults)
{
    const size_t targets = game.collectItems.size();
    faults.Unless(targets >= FewestTargets && targets <= MostTargets, "it needs two to ten targets");
}

// False when the configuration is of another class.
template <class Config>
bool CheckAs(const LittleGameConfig& config, GameKind kind, const LittleGameTheme& theme, Faults& faults)
{
    const auto* game = dynamic_cast<const Config*>(&config);
    if (!game)
        return false;
    // A theme of the wrong kind is noted, but the result stays true because the class was
    // recognised. So "its kind is unknown" isn't added on top.
    faults.Unless(theme.GetKind() == kind, "its theme belongs to another kind of game");
    CheckKind(*game, faults);
    return true;
}

void CheckEnergy(const LittleGameHeartConfig& energy, Faults& faults)
{
    faults.Unless(energy.maxCount > 0 && energy.interval > 0, "its energy can't refill");
    faults.Unless(!energy.priceGroup.empty() &&
                      std::ranges::all_of(energy.priceGroup, [](const auto& row) { return row.count > 0; }),
                  "its energy has an empty price row");
}

} // namespace

std::vector<std::string> FaultsOf(const LittleGameConfig& config)
{
    const LittleGameTheme* theme = LittleGameTheme::Find(config.name);
    if (!theme)
        return {"there is no theme of that name"};

    Faults faults;
    faults.Unless(config.duration > 0, "it has no duration");
    faults.Unless(config.m_nTaskGiveItemNumN1 > 0 && config.m_nTaskGiveItemNumN2 > 0,
                  "a divisor for orders is below 1");
    faults.Unless(MergeDataManager::Instance->GetMergeGroup(config.m_nItemGroupID), "its play items don't exist");
    CheckEnergy(config.heartConfig, faults);
    faults.Unless(config.buyRewards.size() >= GiftSlots && config.freeRewards.size() >= GiftSlots,
                  "its gift needs three rewards in each part");
    // The chain stops at the first class that fits, so the tests of one kind at most are run.
    faults.Unless(CheckAs<LittleGameConfig_Ball>(config, GameKind::Ball, *theme, faults) ||
                      CheckAs<LittleGameConfig_CollectItem>(config, GameKind::CollectItem, *theme, faults) ||
                      CheckAs<LittleGameConfig_MergeChain>(config, GameKind::MergeChain, *theme, faults),
                  "its kind is unknown");
    return faults.texts;
}

} // namespace fernhill
