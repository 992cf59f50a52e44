/*
 * Draws the pass item that a merge drops. The constructor picks the row for the ticket and the
 * player's level, NeedGen decides whether anything drops, and GetGenItem chooses the item. Ask
 * NeedGen first, since GetGenItem checks neither the value line nor the chance.
 */
#include "game/shop/pass/PassDrops.h"

#include "game/core/tables/Tiers.h"
#include "game/core/util/GameRandom.h"
#include "game/shop/pass/BattlePassData.h"

namespace fernhill {

namespace {

using Settings = BattlePassSettingData;

const Settings::ConfigGroup& GroupOf(const BattlePassData& season)
{
    const Settings& table = *Settings::Instance;
    // The super flag is tested first, so it wins where both are set.
    return season.paidSuper ? table.paidSuperUser : season.paid ? table.paidUser : table.freeUser;
}

} // namespace

PassDrops::PassDrops(const BattlePassData& season, int playerLevel)
    : m_config(TierFor(GroupOf(season).configs, &Settings::GenConfig::levelRange, playerLevel))
{
}

bool PassDrops::NeedGen(int itemValue) const
{
    if (!m_config || itemValue < Settings::Instance->generateValueLine)
        return false;
    const auto* const band = TierFor(m_config->genProbability, &Settings::GenProbability::maxValue, itemValue);
    return band && GameRandom::Range(0, 100) < band->probability;
}

int PassDrops::GetGenItem(int itemValue) const
{
    const auto* const band =
        m_config ? TierFor(m_config->typeProbability, &Settings::ItemProbability::maxValue, itemValue) : nullptr;
    if (!band)
        return NoItem;
    int total = 0;
    for (const auto& item : band->probability)
        total += item.probability;
    // The weights need not add up to 100. With 70, 20 and 10, a draw of 75 passes the first,
    // leaves 5, and takes the second.
    int drawn = GameRandom::Range(0, total);
    for (const auto& item : band->probability) {
        if (drawn < item.probability)
            return item.itemId;
        drawn -= item.probability;
    }
    return NoItem;
}

} // namespace fernhill
