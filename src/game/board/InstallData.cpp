/*
 * Hooks the item, storage, order and reward managers into the hubs: which list builds each one,
 * and which callbacks save them or react to ticks, new days and level changes. It also fills
 * entries of RewardHub and PlayerFacts, so that code which knows just those hubs can get icons,
 * rewards and counts without including the managers. Managers are handed over as builders and
 * looked up through their Instance inside the callbacks, so none of them has to exist at
 * registration.
 */
#include "game/board/InstallData.h"

#include "game/board/items/ItemManualManager.h"
#include "game/board/items/ItemValueManager.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/items/ProduceManager.h"
#include "game/board/items/UnknownItems.h"
#include "game/board/orders/AutoTaskManager.h"
#include "game/board/orders/ChainManager.h"
#include "game/board/orders/MergeTaskManager.h"
#include "game/board/rewards/EnergyBoosterManager.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/board/rewards/HeartManager.h"
#include "game/board/rewards/KeptRewards.h"
#include "game/board/storage/ContainerStoreManager.h"
#include "game/board/storage/ItemBagManager.h"
#include "game/board/storage/MaterialItemManager.h"
#include "game/core/app/GameSession.h"
#include "game/core/app/hubs/PlayerFacts.h"
#include "game/core/app/hubs/RewardHub.h"

namespace fernhill {

namespace {

void InstallItems(GameHubs& hubs)
{
    hubs.startManagers.Fill("ProduceManager", &Build<ProduceManager>);
    hubs.startManagers.Fill("MergeDataManager", &Build<MergeDataManager>);
    hubs.startManagers.Fill("UnknownItems", &Build<UnknownItems>);
    hubs.startManagers.Fill("ItemValueManager", &Build<ItemValueManager>);
    // Its constructor reads the group lists of MergeDataManager::Instance, so MergeDataManager has
    // to be built before it.
    hubs.startManagers.Fill("ItemManualManager", &Build<ItemManualManager>);
    hubs.save.Fill("UnknownItems", IfThere(&UnknownItems::SaveUserData));
    hubs.save.Fill("ProduceManager", IfThere(&ProduceManager::SaveUserData));
    // Instance is used without a test, so an icon may be asked for only once MergeDataManager is
    // built.
    RewardHub::Instance->ItemIcon.Fill([](int mergeId) { return MergeDataManager::Instance->GetItemIcon(mergeId); });
}

void InstallStorage(GameHubs& hubs)
{
    hubs.startManagers.Fill("ContainerStoreManager", &Build<ContainerStoreManager>);
    hubs.mapManagers.Fill("MaterialItemManager", &Build<MaterialItemManager>);
    hubs.mapManagers.Fill("ItemBagManager", &Build<ItemBagManager>);
    hubs.save.Fill("ContainerStoreManager", IfThere(&ContainerStoreManager::SaveUserData));
    hubs.save.Fill("MaterialItemManager", IfThere(&MaterialItemManager::SaveUserData));
    hubs.save.Fill("ItemBagManager", IfThere(&ItemBagManager::SaveUserData));
    // An empty optional means that there is no material manager at present, which the caller can
    // tell apart from a count of zero.
    PlayerFacts::Instance->MaterialCount.Fill([] {
        const auto& materials = MaterialItemManager::Instance;
        return materials ? std::optional(materials->GetMaterialCount()) : std::nullopt;
    });
}

void InstallOrders(GameHubs& hubs)
{
    hubs.mapManagers.Fill("ChainManager", &Build<ChainManager>);
    hubs.mapManagers.Fill("MergeTaskManager", &Build<MergeTaskManager>);
    // A step of its own that uses ChainManager::Instance without a test, so the builder entry for
    // ChainManager has to run first.
    hubs.mapManagers.Fill("ChainManager.TryDisuse", [](GameSession&) { ChainManager::Instance->TryDisuse(); });
    // The same holds here for MergeTaskManager: the sub task manager is created through the
    // finished instance, not while it is being built.
    hubs.mapManagers.Fill("SubTaskManager",
                          [](GameSession&) { MergeTaskManager::Instance->TryCreateSubTaskManager(); });
    hubs.mapLoaded.Fill("ChainManager", IfThere(&ChainManager::TryDisuse));
    hubs.save.Fill("ChainManager", IfThere(&ChainManager::SaveUserData));
    hubs.save.Fill("MergeTaskManager", IfThere(&MergeTaskManager::SaveUserData));
    // The hub passes an int that OnLevelUp does not take, so the lambda drops it.
    hubs.levelFull.Fill("ChainManager", [](int) { IfThere (&ChainManager::OnLevelUp)(); });
    hubs.levelUp.Fill("MergeTaskManager", [](int) {
        if (MergeTaskManager::Instance)
            MergeTaskManager::Instance->AutoTask().RefreshAutoTask();
    });
    // Without a manager the list is empty, so the caller cannot tell that case from a player with
    // no current chains.
    PlayerFacts::Instance->CurrentChains.Fill(
        [] { return ChainManager::Instance ? ChainManager::Instance->GetCurrentChains() : std::vector<int>(); });
}

void InstallRewards(GameHubs& hubs)
{
    hubs.startManagers.Fill("GameRewardManager", &Build<GameRewardManager>);
    RewardHub::Instance->Append.Fill([](const MergeReward& reward, const std::string& sources) {
        GameRewardManager::Instance->Append(reward, sources);
        return true;
    });
    RewardHub::Instance->SetBoxId.Fill([](int iconId) { GameRewardManager::Instance->BoxId(iconId); });
    // Only the PlayAnimation step of the flow counts as playing; at any other step the answer is
    // false.
    RewardHub::Instance->IsPlaying.Fill(
        [] { return GameRewardManager::Instance->Flow() == RewardFlow::PlayAnimation; });
    hubs.mapReady.Fill("KeptRewards", &KeptRewards::Deliver);

    hubs.mapManagers.Fill("HeartManager", &Build<HeartManager>);
    hubs.tick.Fill("HeartManager", IfThere(&HeartManager::Update));
    hubs.save.Fill("HeartManager", IfThere(&HeartManager::Save));
    // PerDayLogic is called on the class and not on the instance, so it also runs on a new day
    // when no HeartManager has been built.
    hubs.newDay.Fill("HeartManager", [](int) { HeartManager::PerDayLogic(); });

    hubs.mapManagers.Fill("EnergyBoosterManager", &Build<EnergyBoosterManager>);
    hubs.levelUp.Fill("EnergyBoosterManager", [](int) { EnergyBoosterManager::DetectActive(); });
    hubs.newDay.Fill("EnergyBoosterManager", [](int) { EnergyBoosterManager::PerDayLogic(); });

    PlayerFacts::Instance->HeartCount.Fill(&HeartManager::CurrentOrSavedCount);
    // There are three answers: open, not open, and empty while no manager exists.
    PlayerFacts::Instance->IsEnergyBoosterOpen.Fill([] {
        const auto& booster = EnergyBoosterManager::Instance;
        return booster ? std::optional(booster->IsBoosterOpen()) : std::nullopt;
    });
}

} // namespace

void InstallBoardData(GameHubs& hubs)
{
    InstallItems(hubs);
    InstallStorage(hubs);
    InstallOrders(hubs);
    InstallRewards(hubs);
}

} // namespace fernhill
