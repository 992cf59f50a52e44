#include "game/core/tables/BubbleSettingData.h"

#include "engine/base/Random.h"
#include "framework/app/GameApp.h"
#include "game/core/app/hubs/PlayerFacts.h"
#include "game/core/debug/DebugSwitch.h"
#include "game/core/tables/MergeAppSettingData.h"
#include "game/core/tables/ModuleSwitch.h"
#include "game/core/tables/Tiers.h"
#include "services/AnalyticsManager.h"

#include <ranges>

namespace fernhill {

using Group = BubbleSettingData::ConfigGroup;

namespace {

int Percent()
{
    return Random::Shared().Range(0, 100);
}

} // namespace

bool Group::NeedGenBubble(int itemValue, int level) const
{
    if (GameApp::DevelopMode() && DebugSwitch::Instance->OpenBubbleTest)
        return true;
    if (ModuleSwitch::Instance->NewBubbleGenerate.IsActive())
        return PlayerFacts::Instance->MergeLevel() >= openLevel && itemValue >= generateValueLine &&
               ForPlayer().NeedGenBubble(itemValue);

    constexpr int FirstLevel = 4;
    const MergeAppSettingData& app = *MergeAppSettingData::Instance;
    return level >= FirstLevel &&
           Percent() <= app.bubbleInitialProbability + (level - FirstLevel) * app.bubbleProbabilityStep;
}

Group::BubbleType Group::GetBubbleType(int itemValue) const
{
    return ForPlayer().GetBubbleType(itemValue);
}

const Group::BubbleConfigGroup& Group::ForPlayer() const
{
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
    if (total <= 0 || drawn < itemProbability)
        return BubbleType::MergeObject;
    return drawn < itemProbability + pass ? BubbleType::BattlePass : BubbleType::Energy;
}

bool Group::CanGenBubbleGroup::CanGen(int groupId) const
{
    return std::ranges::find(groups, groupId) != groups.end();
}

} // namespace fernhill
