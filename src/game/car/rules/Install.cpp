/*
 * Registers what other parts of the game ask of the car: handlers that credit tickets, photos and
 * trips by reward name, and answers for the town and the board. The lambdas look the manager up
 * when they run, so it need not exist yet at installation.
 */
#include "game/car/rules/Install.h"

#include "game/car/rules/MapMaterialManager.h"
#include "game/core/app/hubs/BoardHub.h"
#include "game/core/app/hubs/RewardHub.h"
#include "game/core/app/hubs/TownHub.h"

namespace fernhill {

void InstallCarRules()
{
    auto& credit = RewardHub::Instance->credit;
    credit.Fill("AccelerateCar", [](MergeReward& reward, const std::string& source) {
        MapMaterialManager::Instance->AddAccelerate(reward.count, source);
    });
    credit.Fill("MapMaterialPhoto", [](MergeReward& reward, const std::string&) {
        reward.SetNewPhoto(MapMaterialManager::Instance->AddPhoto(reward.photoId));
    });
    credit.Fill("MaterialCarNum", [](MergeReward& reward, const std::string&) {
        // Trips won as a reward may go above the free maximum.
        MapMaterialManager::Instance->AddCarCount(false, false, reward.count, true);
    });

    // The missions ask again once the map has loaded.
    TownHub::Instance->OpenMaterialCar.Fill([] {
        if (MapMaterialManager::Instance)
            MapMaterialManager::Instance->SetOpen();
    });
    BoardHub::Instance->CarNeeds.Fill([]() -> std::span<const MergeReward> {
        if (!MapMaterialManager::Instance || !CarData().IsOrder(CarState::Wait))
            return {};
        // The span points into the live order, so it must not be kept past a change of the order.
        return CarData().m_orderData->m_listNeedItems;
    });
}

} // namespace fernhill
