/*
 * Decides by random draws whether a merge spawns a bubble and what it holds. Both questions take
 * the same path through the tables: the configuration for the player's purchases, then the entry
 * for the merge level, then the tier for the item's value, where the draw is made. A missing entry
 * means no bubble, or a merge object as its content. With NewBubbleGenerate off, the spawn
 * question bypasses these tables and uses a chance based on the item's level. Each call draws
 * anew, so asking twice can give two answers.
 */
#include "game/core/tables/BubbleSettingData.h"

#include "engine/base/values/Random.h"
#include "framework/app/GameApp.h"
#include "framework/helpers/GameDebug.h"
#include "game/core/app/hubs/PlayerFacts.h"
#include "game/core/debug/DebugSwitch.h"
#include "game/core/tables/MergeAppSettingData.h"
#include "game/core/tables/ModuleSwitch.h"
#include "game/core/tables/Tiers.h"
#include "services/analytics/AnalyticsManager.h"

#include <ranges>

namespace fernhill {

using Group = BubbleSettingData::ConfigGroup;

namespace {

int Percent()
{
    return Random::Shared().Range(0, 100);
}

constexpr int SimulatedDraws = 10000;

// How often `holds` is true in a simulation for developers.
int Simulate(const std::function<bool()>& holds)
{
    int count = 0;
    for (int i = 0; i < SimulatedDraws; ++i)
        count += holds();
    return count;
}

double PercentOf(int count)
{
    // The 100.0 makes the division floating, so 1234 hits of 10000 give 12.34 instead of 12.
    return count * 100.0 / SimulatedDraws;
}

} // namespace

bool Group::NeedGenBubble(int itemValue, int level) const
{
    if (DebugSwitch::Instance->TestRepeatBubble) {
        // Repeats DrawBubble and not this method, which would start another simulation inside each
        // draw. The answer returned below is a further draw of its own.
        const int spawns = Simulate([&] { return DrawBubble(itemValue, level); });
        GameDebug::Log("GenBubbleTest", Format("当前物件价值:{0},生成{1}次,未生成{2}次,生成概率{3}%", itemValue, spawns,
                                               SimulatedDraws - spawns, PercentOf(spawns)));
    }
    return DrawBubble(itemValue, level);
}

bool Group::DrawBubble(int itemValue, int level) const
{
    if (GameApp::DevelopMode() && DebugSwitch::Instance->OpenBubbleTest)
        return true;
    if (ModuleSwitch::Instance->NewBubbleGenerate.IsActive())
        return PlayerFacts::Instance->MergeLevel() >= openLevel && itemValue >= generateValueLine &&
               ForPlayer().NeedGenBubble(itemValue);

    constexpr int FirstLevel = 4;
    const MergeAppSettingData& app = *MergeAppSettingData::Instance;
    // With an initial probability of 10 and a step of 5, level 4 is compared with 10 and level 6
    // with 10 + 2 * 5 = 20. Levels below 4 fail before a number is drawn.
    return level >= FirstLevel &&
           Percent() <= app.bubbleInitialProbability + (level - FirstLevel) * app.bubbleProbabilityStep;
}

Group::BubbleType Group::GetBubbleType(int itemValue) const
{
    if (DebugSwitch::Instance->TestRepeatBubble) {
        GameDebug::Log("GenBubbleTest", Format("当前物件价值:{0}", itemValue));
        constexpr const char* Names[] = {"物件", "体力", "BattlePass"}; // by BubbleType
        for (int type = 0; type < 3; ++type) {
            const int count = Simulate([&] { return int(ForPlayer().GetBubbleType(itemValue)) == type; });
            GameDebug::Log("GenBubbleTest", Format("{0} {1}次。概率{2}%", Names[type], count, PercentOf(count)));
        }
    }
    return ForPlayer().GetBubbleType(itemValue);
}

const Group::BubbleConfigGroup& Group::ForPlayer() const
{
    // Checked before the early or late split, so a player without purchases gets normalUser
    // whatever IsEarlyPurchaseUser() says.
    if (PlayerFacts::Instance->PurchaseCount() < 1)
        return normalUser;
    return PlayerFacts::Instance->IsEarlyPurchaseUser() ? earlyPurchaseUser : latePurchaseUser;
}

bool Group::BubbleConfigGroup::NeedGenBubble(int itemValue) const
{
    const BubbleConfig* config = TierFor(configs, &BubbleConfig::levelRange, PlayerFacts::Instance->MergeLevel());
    return config && config->NeedGenBubble(itemValue);
}

Group::BubbleType Group::BubbleConfigGroup::GetBubbleType(int itemValue) const
{
    const BubbleConfig* config = TierFor(configs, &BubbleConfig::levelRange, PlayerFacts::Instance->MergeLevel());
    return config ? config->GetBubbleType(itemValue) : BubbleType::MergeObject;
}

bool Group::BubbleConfig::NeedGenBubble(int itemValue) const
{
    const GenProbability* tier = TierFor(genProbability, &GenProbability::maxValue, itemValue);
    // Returns false for a missing tier and true for a won draw. The event below therefore counts
    // lost draws, not values without a tier.
    if (!tier || tier->NeedGenBubble())
        return tier != nullptr;
    AnalyticsManager::LogEvent<AnalyticsGA>("Bubble:Gen:RandomFail");
    return false;
}

Group::BubbleType Group::BubbleConfig::GetBubbleType(int itemValue) const
{
    const TypeProbability* tier = TierFor(typeProbability, &TypeProbability::maxValue, itemValue);
    return tier ? tier->probability.GetBubbleType() : BubbleType::MergeObject;
}

bool Group::GenProbability::NeedGenBubble() const
{
    return Percent() < probability;
}

int Group::TypeProbability::ProbabilityItem::GetEnergyProbability() const
{
    // Read from the back, so `times` must ascend for the highest passed threshold to win. With
    // thresholds 2 and 5, a count of 6 takes the entry for 5, while a count of exactly 2 passes
    // neither and keeps heartProbability.
    for (const EnergyProbability& energy : std::views::reverse(energyProbability)) {
        if (energy.times < PlayerFacts::Instance->EnergyBubbleGenTimes())
            return energy.probability;
    }
    return heartProbability;
}

Group::BubbleType Group::TypeProbability::ProbabilityItem::GetBubbleType() const
{
    const int pass = PlayerFacts::Instance->IsBattlePassActive() ? battlePassProbability : 0;
    const int total = itemProbability + pass + GetEnergyProbability();
    const int drawn = Random::Shared().Range(0, total);
    // Weights need not add up to 100. With item 70, pass 10 and energy 20, a draw of 65 gives
    // MergeObject, 75 BattlePass and 85 Energy. Without an active pass its band vanishes, the
    // total is 90 and 75 gives Energy.
    if (total <= 0 || drawn < itemProbability)
        return BubbleType::MergeObject;
    return drawn < itemProbability + pass ? BubbleType::BattlePass : BubbleType::Energy;
}

std::string Group::TypeProbability::ProbabilityItem::ShareText(int weight) const
{
    const int total = itemProbability + GetEnergyProbability() + battlePassProbability;
    // A weight of 30 in a total of 120 gives 25%. The check avoids dividing by zero when all
    // weights are zero.
    return Format("{0}%", total > 0 ? 100.0 * weight / total : 0.0);
}

bool Group::CanGenBubbleGroup::CanGen(int groupId) const
{
    return std::ranges::find(groups, groupId) != groups.end();
}

} // namespace fernhill
