/*
 * Runs the car's operations on top of the saved record and ties them to the board, the rewards,
 * the shop and the messages. Sending picks the needed items on the board, uses them up and starts
 * the trip; claiming credits what the trip brought and makes room for the next order. Photos
 * collected on trips fill albums, whose spare copies turn into energy and whose completion pays a
 * reward once. Screens read the state through the record and are told of changes by messages.
 */
#include "game/car/rules/MapMaterialManager.h"

#include "engine/base/values/Lists.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/orders/AutoTaskManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/core/app/MessageName.h"
#include "game/core/app/hubs/BoardHub.h"
#include "game/core/attention/ShopPopManager.h"
#include "game/core/player/GlobalVars.h"
#include "game/core/text/Config.h"
#include "game/core/text/Localization.h"
#include "services/analytics/ShuShuSDK.h"

namespace fernhill {

using RewardType = MergeReward::RewardType;

MapMaterialManager::MapMaterialManager() : m_saveData(MapMaterialData::Load())
{
    LoadMapEvent();
    // Comes last, as it may add trips, create an order, save and send a message.
    m_saveData.DealCarNum();
}

void MapMaterialManager::LoadMapEvent()
{
    const auto table = ConfigLoader::Load<JsonTemplate<GenData::MapMaterialEvent>>("MapMaterialEvent");
    if (!table)
        throw GameError("The table MapMaterialEvent is missing");
    for (const GenData::MapMaterialEvent& row : table->values)
        m_dicMapEvent[row.m_mapID * EventsPerMap + row.m_eventID] = row;
}

void MapMaterialManager::ResetData()
{
    MapMaterialData::Clean();
    // Assigned in place, so the refill callback's pointer to the record stays valid. The new
    // record has the maximum of trips, so DealCarNum then only stops the old countdowns.
    m_saveData = MapMaterialData::Load();
    m_saveData.DealCarNum();
    MessageCenter::SendMessage(MessageName::ON_MaterialCarState_CHANGE);
}

// ---- The order

void MapMaterialManager::CreateOrder()
{
    if (!m_saveData.m_orderData)
        m_saveData.NewOrderWait();
}

void MapMaterialManager::DealOldOrder()
{
    const auto isImpossible = [](const MergeReward& need) { return !AutoTaskManager::CanBeMade(need.mergeId); };
    if (m_saveData.IsOrder(CarState::Wait) &&
        (m_saveData.m_orderData->m_listNeedItems.empty() ||
         std::ranges::any_of(m_saveData.m_orderData->m_listNeedItems, isImpossible)))
        m_saveData.m_orderData.reset();
    if (m_saveData.m_nSendCarNum > 0)
        CreateOrder();
}

std::vector<bool> MapMaterialManager::PickNeeds() const
{
    MergeLogic& board = *MergeLogic::Instance;
    // Clears the picks of an earlier call, so that only the cells for this order are marked.
    // Although const, this method changes the board, and it throws without an order.
    board.CleanNeedItemsList();
    std::vector<bool> found;
    for (const MergeReward& need : m_saveData.m_orderData.value().m_listNeedItems) {
        const bool isItem = need.type == RewardType::MergeItem;
        if (!isItem)
            Log::Error("Error", Format(">>>>>>  发现配错的需求道具 : {0}", EnumName(need.type)));
        // A need of another type counts as not found, so such an order can't be sent.
        found.push_back(isItem && board.GetItemNumOnGrid(need.mergeId, need.count) >= need.count);
    }
    return found;
}

bool MapMaterialManager::Send()
{
    // PickNeeds stands last: it requires an order, and it should mark cells only when the other
    // conditions hold.
    if (!m_saveData.IsOrder(CarState::Wait) || m_saveData.m_nSendCarNum < 1 || Contains(PickNeeds(), false))
        return false;
    MergeLogic& board = *MergeLogic::Instance;
    // Uses up the cells that PickNeeds has just marked, so nothing may change the picks in
    // between. It comes before StartOrder, whose save then has both the used items and the running
    // trip.
    board.UseMergeItemByMapMaterialCar();
    board.SetState(MergeLogic::MergeLogicState::MapBuildingUseMergeItem, {*this, [this] { m_saveData.Save(); }});
    m_saveData.StartOrder();
    return true;
}

bool MapMaterialManager::Claim()
{
    // The order leaves this state through DeleteOrder below, so a second call credits nothing.
    if (!m_saveData.IsOrder(CarState::GetReward))
        return false;
    // A copy, since crediting may change the record.
    for (const MergeReward& reward : std::vector(m_saveData.m_orderData->m_listRewardItems))
        GameRewardManager::Instance->Append(reward, "MapMaterialCar");
    m_saveData.DeleteOrder();
    return true;
}

void MapMaterialManager::OfferDiamonds(std::string source)
{
    // Set before the shop opens, so that the source is already in place while the window is up.
    GlobalVars::PurchaseSource = std::move(source);
    ShopPopManager::Instance->PopWindow(true, false);
    BoardHub::Instance->OnDiamondsShort();
}

void MapMaterialManager::AddAccelerate(int count, const std::string& source)
{
    m_saveData.m_nAccelerateTicketNum += count;
    m_saveData.Save();
    MessageCenter::SendMessage(MessageName::ON_MaterialCarAccelerate_CHANGE);
    ShuShuSDK::Track_resource_change("AccelerateCar", source, "Add", count, GetAccelerateCount());
}

// ---- Photos and albums

std::string MapMaterialManager::GetPhotoImage(int photoID) const
{
    const auto found = m_dicMapEvent.find(photoID);
    return found == m_dicMapEvent.end() ? "" : found->second.m_image;
}

std::string MapMaterialManager::GetEventText(int eventID) const
{
    const auto found = m_dicMapEvent.find(eventID);
    return found == m_dicMapEvent.end() ? "" : Localization::Get(found->second.m_keyEventID);
}

int MapMaterialManager::ExchangePhoto(int mapID, int slot)
{
    // The slot counts from 0, unlike a photo's number; an unknown map or slot throws.
    int& copies = m_saveData.m_listMapPhoto.at(size_t(mapID)).datas.at(size_t(slot));
    if (copies <= 0)
        return 0;
    // Three copies at 5 energy each give 15. The copies become 0 and not Missing, so the photo
    // stays in the album.
    const int energy = std::exchange(copies, 0) * MapMaterialSettingData::Instance->m_nPhotoTurnToEnergy;
    GameRewardManager::Instance->Append(RewardType::Heart, energy, "MapMaterialNewPhoto").Finished();
    m_saveData.Save();
    MessageCenter::SendMessage(MessageName::ON_MaterialCarState_CHANGE);
    return energy;
}

MapMaterialManager::Album MapMaterialManager::GetAlbum(int mapID) const
{
    const std::vector<MapMaterialSettingData::MapInfo>& maps = MapMaterialSettingData::Instance->m_listMapInfos;
    Album album{.isPaid = mapID == AllMaps ? m_saveData.m_bAllMapRewardGet
                                           : m_saveData.m_listMapPhotoRewardGet.at(size_t(mapID))};
    for (size_t map = 0; map < maps.size(); ++map) {
        if (mapID != AllMaps && mapID != int(map))
            continue;
        album.slots += maps[map].m_nPhotoNum;
        // The saved list can be longer than the table's number of photos, so only that many are
        // counted. Copies of -1, 0 and 2 give 3 slots, 2 collected and hasNewCopies set.
        for (const int copies : std::span(m_saveData.m_listMapPhoto[map].datas).first(size_t(maps[map].m_nPhotoNum))) {
            album.collected += copies >= 0;
            album.hasNewCopies |= copies > 0;
        }
    }
    return album;
}

const std::vector<MergeReward>& MapMaterialManager::GetAlbumRewards(int mapID)
{
    const MapMaterialSettingData& table = *MapMaterialSettingData::Instance;
    return mapID == AllMaps ? table.m_listAllMapReward : table.m_listMapInfos.at(size_t(mapID)).m_listReward;
}

bool MapMaterialManager::ClaimAlbum(int mapID)
{
    // GetAlbum throws for an unknown map, so the index below is already checked.
    if (!GetAlbum(mapID).CanClaim())
        return false;
    // Marked as paid before crediting, so a save made in between can't leave the reward open to a
    // second claim.
    if (mapID == AllMaps)
        m_saveData.m_bAllMapRewardGet = true;
    else
        m_saveData.m_listMapPhotoRewardGet[size_t(mapID)] = true;
    // No copy is needed here as in Claim, because these rewards lie in the table and not in the
    // record.
    for (const MergeReward& reward : GetAlbumRewards(mapID))
        GameRewardManager::Instance->Append(reward, "MapMaterialAlbum");
    m_saveData.Save();
    MessageCenter::SendMessage(MessageName::ON_MaterialCarState_CHANGE);
    return true;
}

bool MapMaterialManager::HasBookDot() const
{
    // Starts at -1, so the album of all maps, which has a reward of its own, is checked as well.
    for (int map = AllMaps; map < std::ssize(MapMaterialSettingData::Instance->m_listMapInfos); ++map) {
        if (const Album album = GetAlbum(map); album.hasNewCopies || album.CanClaim())
            return true;
    }
    return false;
}

} // namespace fernhill
