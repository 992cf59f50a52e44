/*
 * Keeps the saved record of the car: trips left, tickets, the current order and the photo copies.
 * A record is loaded, fitted to the tuning table and given the trips that came due; after that,
 * Update ends trips and keeps the refill going. Two countdowns work together: one ends at the next
 * free trip, the other when the number is full, and the latter tells how many trips are due after
 * a pause. An order goes from waiting to running to its reward, and a new one follows while trips
 * are left. Changes are saved before they are announced.
 */
#include "game/car/rules/MapMaterialManager.h"

#include "framework/data/GameSerialization.h"
#include "framework/time/CountDownManager.h"
#include "game/board/orders/AutoTaskManager.h"
#include "game/board/orders/MergeTaskManager.h"
#include "game/board/play/TutorialGate.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/board/storage/MaterialItemManager.h"
#include "game/city/missions/MissionManager.h"
#include "game/core/app/MessageName.h"
#include "game/core/app/hubs/BoardHub.h"
#include "game/core/debug/DeveloperAids.h"
#include "game/core/player/ArchiveLoader.h"
#include "game/core/player/LocalUser.h"

namespace fernhill {

namespace {

using Data = MapMaterialManager::MapMaterialData;

constexpr std::string_view SaveKey = "DB_MapMaterialData";
constexpr auto Local = CountDownManager::CountDownType::Local;

const MapMaterialSettingData& Tuning()
{
    return *MapMaterialSettingData::Instance;
}

int RefillSeconds()
{
    // At least one second, since TripsStillToCome divides by this.
    return std::max(Tuning().m_nFreeSendCarNumCD, 1);
}

bool IsCounting(const std::string& key)
{
    return CountDownManager::Instance->HasCountDown(key, Local);
}

void StopCounting()
{
    for (const char* key : {Data::KEY_HEART_COUNTDOWN, Data::KEY_FULL_COUNTDOWN}) {
        if (IsCounting(key))
            CountDownManager::Instance->RemoveCountDown(key, Local);
    }
}

// How many trips are still missing, by the countdown to the full number; nothing without that countdown.
std::optional<int> TripsStillToCome()
{
    if (!IsCounting(Data::KEY_FULL_COUNTDOWN))
        return std::nullopt;
    const double left =
        CountDownManager::Instance->GetCountDownTimeSpan(Data::KEY_FULL_COUNTDOWN, Local).TotalSeconds();
    // Each begun refill period counts as one trip. With 600 seconds per trip and 1500 left, that
    // is 2 + 1 = 3 trips still to come.
    return left < 0 ? 0 : int(int64_t(left) / RefillSeconds()) + 1;
}

void Announce()
{
    MessageCenter::SendMessage(MessageName::ON_MaterialCarState_CHANGE);
}

} // namespace

Data Data::Load()
{
    Data data = ArchiveLoader::Load<Data>(SaveKey);
    // Without a stored record the player starts with the table's free tickets and the maximum
    // number of trips.
    if (DB::GetString(SaveKey).empty()) {
        data.m_nAccelerateTicketNum = Tuning().m_nFreeGiveAddNum;
        data.m_nSendCarNum = Tuning().m_nFreeSendCarMaxNum;
    }
    data.FitToTable();
    return data;
}

void Data::FitToTable()
{
    // The table may have gained maps or photos since the save. The lists only grow, so progress
    // for entries that left the table is kept, and readers must not take a list's length for the
    // number of photos.
    const std::vector<MapMaterialSettingData::MapInfo>& maps = Tuning().m_listMapInfos;
    m_listMapPhoto.resize(std::max(m_listMapPhoto.size(), maps.size()));
    m_listMapPhotoRewardGet.resize(std::max(m_listMapPhotoRewardGet.size(), maps.size()));
    for (size_t map = 0; map < maps.size(); ++map) {
        std::vector<int>& photos = m_listMapPhoto[map].datas;
        photos.resize(std::max(photos.size(), size_t(maps[map].m_nPhotoNum)), MapPhotoData::Missing);
    }

    if (IsOrder(CarState::Wait) && m_orderData->m_listNeedItems.empty())
        m_orderData.reset(); // how "no order" is saved
    // A negative id becomes huge as size_t and so falls back to map 0 like one that is too large.
    // ChangeMap runs even for a valid id, because it rebuilds the preview from the current table.
    if (m_orderData)
        m_orderData->ChangeMap(size_t(m_orderData->m_nMapID) < maps.size() ? m_orderData->m_nMapID : 0);
}

// The snapshot also takes the board, the counters and the countdowns.
void Data::Save() const
{
    DB::SetString(SaveKey, GameSerialization::ToRecordJson(*this));
    if (GameRewardManager::Instance)
        GameRewardManager::Instance->SaveAtFrameEnd();
}

void Data::Clean()
{
    // Deletes only the stored text. A record still in memory would write itself back at its next
    // Save, so ResetData loads a new one right after this.
    DB::DeleteKey(SaveKey);
}

void Data::Update()
{
    // A start time that lies in the future is corrected first, so that the check below measures
    // from a valid start.
    if (IsOrder(CarState::Running) && m_orderData->BeginAgainIfClockWasSetBack())
        Save();
    if (IsOrder(CarState::Running) && m_orderData->GetTimeSpan() <= TimeSpan{}) {
        // This leaves the Running state, so the rewards are drawn once per trip. They are saved at
        // once, and a restart finds the same rewards.
        m_orderData->DoFinish(*this);
        Save();
        Announce();
    }
    static const std::string refillKey = KEY_HEART_COUNTDOWN; // no allocation in every frame
    if (IsFull())
        return;
    // CountDown starts only the countdown to the full number; the one for the next trip starts
    // here, on the first update that finds it absent.
    if (!IsCounting(refillKey)) {
        CountDownManager::Instance->StartCountDown(refillKey, RefillSeconds(), Local);
    } else if (CountDownManager::Instance->GetCountDownTimeSpan(refillKey, Local).TotalSeconds() > RefillSeconds()) {
        CountDownManager::Instance->StartCountDown(refillKey, RefillSeconds(), Local); // the clock was set back
        // The full countdown is derived from the refill, so it has to follow the restart above.
        StartFullCountDown();
    }
}

void Data::ResetNewDay()
{
    if (m_nAdsSendCarNum == 0 && m_nDiamondSendCarNum == 0)
        return;
    // NextTripPrice goes back to the first price with this.
    m_nAdsSendCarNum = m_nDiamondSendCarNum = 0;
    Save();
}

// ---- Trips

void Data::DealCarNum()
{
    // The callback holds a pointer to this record, so call this on the manager's own member and
    // not on a temporary one. The manager's constructor comes here too, and Instance has to be set
    // by then.
    CountDownManager::Instance->OnComplete(KEY_HEART_COUNTDOWN, Local,
                                           {*MapMaterialManager::Instance, [this] { OnRefill(); }});
    if (IsFull())
        return StopCounting();
    const int missing = Tuning().m_nFreeSendCarMaxNum - m_nSendCarNum;
    // With a maximum of 5, 1 trip left and 2 still to come, 4 - 2 = 2 are due. Without a countdown
    // all the missing ones are due, and so they are when it claims more to come than are missing,
    // which makes the result negative.
    const int due = missing - TripsStillToCome().value_or(0);
    AddCarCount(false, false, due < 0 ? missing : due, false);
}

// After a long pause, several trips are due at once.
void Data::OnRefill()
{
    const int missing = Tuning().m_nFreeSendCarMaxNum - m_nSendCarNum;
    // The full countdown may still count the trip that has just come due, hence at least 1.
    // Without that countdown, exactly one trip is added.
    AddCarCount(false, false, std::max(missing - TripsStillToCome().value_or(missing), 1), false);
}

void Data::AddCarCount(bool byDiamond, bool byAds, int addCount, bool bOver)
{
    m_nDiamondSendCarNum += byDiamond;
    m_nAdsSendCarNum += byAds;
    // A number already above the maximum is not cut back. With a maximum of 5, adding 1 to 7
    // leaves 7, and adding 3 to 4 gives 5, unless bOver is set.
    const int most = std::max(m_nSendCarNum, Tuning().m_nFreeSendCarMaxNum);
    m_nSendCarNum += addCount;
    if (!bOver)
        m_nSendCarNum = std::min(m_nSendCarNum, most);
    // The last order may have ended with no trip left, in which case DeleteOrder made no new one.
    if (!m_orderData && m_nSendCarNum > 0)
        NewOrderWait();
    CountDown();
    Save();
    Announce();
}

// Has to follow each change of m_nSendCarNum, or the full countdown would report a wrong number of
// trips after a restart.
void Data::CountDown() const
{
    IsFull() ? StopCounting() : StartFullCountDown();
}

// Starts from the time left of the running refill: after a restart, only this countdown tells how many trips were
// added.
void Data::StartFullCountDown() const
{
    CountDownManager& countDowns = *CountDownManager::Instance;
    const double refillLeft = countDowns.GetCountDownTimeSpan(KEY_HEART_COUNTDOWN, Local).TotalSeconds();
    const double untilNext = refillLeft > 0 ? refillLeft : RefillSeconds();
    const int later = Tuning().m_nFreeSendCarMaxNum - m_nSendCarNum - 1;
    // With a maximum of 5, 2 trips left, 600 seconds per trip and 100 left on the refill, this is
    // 100 + 2 * 600 = 1300 seconds, which TripsStillToCome reads as 3.
    countDowns.StartCountDown(KEY_FULL_COUNTDOWN, untilNext + double(later) * RefillSeconds(), Local);
}

bool Data::IsFull() const
{
    return m_nSendCarNum >= Tuning().m_nFreeSendCarMaxNum;
}

std::optional<int> Data::NextTripPrice() const
{
    const std::vector<int>& prices = Tuning().m_nDiamondSendCar;
    if (prices.empty())
        return std::nullopt;
    // Purchases beyond the end of the list cost the last price: with prices 10, 20, 30, the fifth
    // trip of the day costs 30.
    return prices[std::min(size_t(m_nDiamondSendCarNum), prices.size() - 1)];
}

std::string Data::GetRefillTimeStr()
{
    return CountDownManager::Instance->GetCountDownStandardStr(KEY_HEART_COUNTDOWN, Local);
}

// ---- The order

void Data::SetOpen()
{
    // The flag must be set before NewOrderWait, which does nothing while the car is closed. A
    // second call has no effect.
    if (std::exchange(m_bOpen, true))
        return;
    if (!m_orderData)
        NewOrderWait();
    Save();
    Announce();
}

void Data::NewOrderWait()
{
    if (!m_bOpen)
        return;
    MapMaterialOrderData order;
    // The first trips follow the table row by row; with 3 rows, the fourth order is the first one
    // made from the board's tasks. The index grows only when a trip starts, so replacing a waiting
    // order uses the same row again.
    order.m_listNeedItems = m_nAllSendCarNum < std::ssize(Tuning().m_listNeedItems)
                                ? Tuning().m_listNeedItems.at(size_t(m_nAllSendCarNum)).m_items
                                : MergeTaskManager::Instance->AutoTask().GetCollectItemsByMaterialTask();
    Game_Debug::LogFormat(">>>【创建订单需求的道具】  总次数 : {0}    : {1}", m_nAllSendCarNum,
                          order.m_listNeedItems.size());
    order.ChangeMap(0);
    m_orderData = std::move(order);
    Save();
    Game_Debug::LogFormat(">> 【建材车】 创建了新订单 {0}", m_orderData->m_nMapID);
}

void Data::ChangeMap(int mapID)
{
    // Once the car is on the road, its time and rewards belong to the destination it left for.
    if (!IsOrder(CarState::Wait))
        return;
    m_orderData->ChangeMap(mapID);
    Save();
}

void Data::StartOrder()
{
    // Checks neither the order's state nor the trips left; Send does that first. The count goes up
    // at the start, so TakeFixedEvent subtracts 1 to find the row of this trip.
    ++m_nAllSendCarNum;
    m_nSendCarNum = std::max(m_nSendCarNum - 1, 0);
    m_orderData.value().Start();
    // Leaving the maximum starts the full countdown; below it, the countdown gets one period
    // longer.
    CountDown();
    Save();
    Announce();
    BoardHub::Instance->OnCarSent();
    Game_Debug::LogFormat(" 发车了 m_nAllSendCarNum : {0}", m_nAllSendCarNum);
    TutorialGate::Current().OnDone(Skill::SendLorry);
}

void Data::DeleteOrder()
{
    m_orderData.reset();
    // With no trips left there is no order until AddCarCount brings a trip.
    if (m_nSendCarNum > 0)
        NewOrderWait();
    Save();
    Announce();
}

bool Data::CoolTimeByTicket(int num)
{
    // A number below 1 is refused, since a negative one would add tickets and lengthen the trip.
    if (!IsOrder(CarState::Running) || num < 1)
        return false;
    if (m_nAccelerateTicketNum < num)
        return OfferDiamonds("MaterialCarAccelerate"), false;
    m_nAccelerateTicketNum -= num;
    // Two tickets of 300 seconds each take 600 seconds off. A trip brought to its end this way is
    // finished by the next Update.
    m_orderData->CoolTime(int64_t(num) * std::max(Tuning().m_nAccelerateAddTime, 1));
    Save();
    MessageCenter::SendMessage(MessageName::ON_DIAMOND_USE, num);
    return true;
}

bool Data::CoolTimeByDiamond(int num)
{
    if (!IsOrder(CarState::Running) || num < 1)
        return false;
    // The diamonds are taken here, and the trip gets shorter only if that succeeded.
    if (!LocalUser::Current()->UseDiamond(num, "BuyMapMatrialCarAccelerate"))
        return OfferDiamonds("MaterialCarAccelerate"), false;
    m_orderData->CoolTime(int64_t(num) * std::max(Tuning().m_nDiamondAddTime, 1));
    Save();
    return true;
}

std::optional<int> Data::MapWithMissing(const MergeReward& need)
{
    const auto& maps = Tuning().m_listMapInfos;
    const auto found = std::ranges::find(maps, need.mergeId, [](const auto& map) { return map.m_item.mergeId; });
    if (found == maps.end() || MaterialItemManager::Instance->GetMaterialCount(need.mergeId) >= need.count)
        return std::nullopt;
    return int(found - maps.begin());
}

int Data::GetMissionNeedItemID()
{
    const auto& missions = MissionManager::Instance->CurrentMissions();
    if (missions.empty())
        return 0;
    std::optional<int> first;
    for (const MergeReward& need : missions.front()->needs) {
        // Takes the lowest map index among the missing materials, whatever the order of the needs.
        if (const std::optional<int> map = MapWithMissing(need))
            first = std::min(first.value_or(*map), *map);
    }
    return first.value_or(0);
}

// ---- Photos

bool Data::AddMapPhoto(int mapID, int photoID)
{
    // Photo 0 turns into a huge index through the subtraction and is refused like one past the
    // end.
    if (size_t(mapID) >= m_listMapPhoto.size() || size_t(photoID - 1) >= m_listMapPhoto[size_t(mapID)].datas.size()) {
        Log::Error("MapMaterialManager", Format("Map {0} has no photo {1}", mapID, photoID));
        return false;
    }
    int& copies = m_listMapPhoto[size_t(mapID)].datas[size_t(photoID - 1)];
    const bool isNew = copies < 0;
    // The first copy is set to 1, because adding 1 to Missing would give 0 and lose its energy. A
    // photo whose copies were all exchanged stands at 0 and is not new again.
    copies = isNew ? 1 : copies + 1;
    Save();
    return isNew;
}

bool Data::IsMapPhotoHave(int mapID, int photoID) const
{
    if (size_t(mapID) >= m_listMapPhoto.size())
        return false;
    const std::vector<int>& photos = m_listMapPhoto[size_t(mapID)].datas;
    // Zero copies still means that the player owns the photo.
    return size_t(photoID) < photos.size() && photos[size_t(photoID)] >= 0;
}

} // namespace fernhill
