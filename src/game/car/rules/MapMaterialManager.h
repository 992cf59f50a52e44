#pragma once

#include "engine/base/time/DateTime.h"
#include "framework/data/SerializableContainers.h"
#include "framework/wiring/Instance.h"
#include "game/car/rules/MapMaterialSettingData.h"
#include "game/core/tables/GenData.h"

#include <map>

namespace fernhill {

// The material car: it takes board items to a destination and comes back with materials, tickets and photos.
// Maps count from 0, events and photos from 1; a photo id is map * 100 + number. Every change is saved at once.
class MapMaterialManager final : public Single<MapMaterialManager>, public Object {
public:
    static constexpr int EventsPerMap = 100;
    static constexpr int AllMaps = -1; // as an album: the four of them together

    enum class MaterialCarState { Wait, PlayAni, Running, GetReward };
    friend ENUM_NAMES(MaterialCarState, Wait, PlayAni, Running, GetReward)

    struct MapMaterialData;

    // One trip (MapMaterialOrderData.cpp).
    struct MapMaterialOrderData {
        int m_nOrderID = 0;
        MaterialCarState m_state = MaterialCarState::Wait;
        int64_t m_nOrderStartTimeTick = 0; // calendar ticks, trusted local time
        int m_nCoolTimeNum = 0;
        int64_t m_nNeedTimeTick = 0; // milliseconds; speed-ups shorten it
        int m_nMapID = 0;
        std::vector<MergeReward> m_listNeedItems;
        std::vector<MergeReward> m_listRewardShowItems; // the preview; the material comes first
        std::vector<MergeReward> m_listRewardItems;     // drawn when the car is back
        int m_nEventID = 0;                             // 0 for none

        const MapMaterialSettingData::MapInfo& Destination() const;
        void ChangeMap(int mapID); // with the preview
        void Start();
        bool BeginAgainIfClockWasSetBack(); // else the trip would last that much longer
        void CoolTime(int64_t second);
        void DoFinish(MapMaterialData& mainData);

        TimeSpan GetTimeSpan() const; // what is left of the trip
        std::string GetEndTime() const;
        int TicketsToFinish() const;
        int DiamondsToFinish() const;

        DESCRIBED(MapMaterialOrderData, void, m_nOrderID, m_state, m_nOrderStartTimeTick, m_nCoolTimeNum,
                  m_nNeedTimeTick, m_nMapID, m_listNeedItems, m_listRewardShowItems, m_listRewardItems, m_nEventID)

    private:
        void CreateShowRewards();
        void CreateRealRewards(MapMaterialData& mainData);
    };

    struct MapPhotoData {
        static constexpr int Missing = -1;
        std::vector<int> datas; // for each photo: Missing, or the copies whose energy is not paid yet

        DESCRIBED(MapPhotoData, void, datas)
    };

    // The saved record (MapMaterialData.cpp).
    struct MapMaterialData {
        static constexpr char KEY_HEART_COUNTDOWN[] = "MaterialCarNumCountdown";    // to the next free trip
        static constexpr char KEY_FULL_COUNTDOWN[] = "MaterialCarNumFullCountdown"; // to the last one

        bool m_bOpen = false;
        int m_nAllSendCarNum = 0; // trips started so far
        int m_nAccelerateTicketNum = 0;
        int m_nSendCarNum = 0;                              // trips left
        int m_nAdsSendCarNum = 0, m_nDiamondSendCarNum = 0; // trips added today
        std::optional<MapMaterialOrderData> m_orderData;
        SerializableList<MapPhotoData> m_listMapPhoto;
        std::vector<bool> m_listMapPhotoRewardGet;
        bool m_bAllMapRewardGet = false;
        std::vector<int> m_listFixedEventMapID; // used ones, as photo ids

        static MapMaterialData Load();
        void Save() const;
        static void Clean();
        void Update();
        void ResetNewDay();

        // --- Trips
        void DealCarNum(); // adds the trips that came due while the game was closed
        void AddCarCount(bool byDiamond, bool byAds, int addCount, bool bOver); // over: also above the maximum
        bool IsFull() const;
        std::optional<int> NextTripPrice() const; // diamonds; none when trips aren't sold
        static std::string GetRefillTimeStr();

        // --- The order
        bool IsOrder(MaterialCarState state) const { return m_orderData && m_orderData->m_state == state; }
        void SetOpen();
        void NewOrderWait(); // does nothing while the car is closed
        void ChangeMap(int mapID);
        void StartOrder();
        void DeleteOrder();
        // False unless the car is on the road and the player can pay; who can't pay is shown an offer.
        bool CoolTimeByTicket(int num);
        bool CoolTimeByDiamond(int num);
        std::string GetLeftTimeStr() const { return m_orderData ? m_orderData->GetEndTime() : ""; }
        static std::optional<int> MapWithMissing(const MergeReward& need); // none while the bag holds enough of it

        // --- Photos
        bool AddMapPhoto(int mapID, int photoID);          // true for a new one
        bool IsMapPhotoHave(int mapID, int photoID) const; // here photos count from 0

        // --- Nobody uses this yet: for a button that leads to the map with the missing material.
        static int GetMissionNeedItemID(); // the first map with a material that the next mission lacks, else 0

        DESCRIBED(MapMaterialData, void, m_bOpen, m_nAllSendCarNum, m_nAccelerateTicketNum, m_nSendCarNum,
                  m_nAdsSendCarNum, m_nDiamondSendCarNum, m_orderData, m_listMapPhoto, m_listMapPhotoRewardGet,
                  m_bAllMapRewardGet, m_listFixedEventMapID)

    private:
        void FitToTable();
        void CountDown() const;
        void StartFullCountDown() const;
        void OnRefill();
    };

    struct Album {
        int collected = 0, slots = 0;
        bool hasNewCopies = false, isPaid = false;

        bool IsComplete() const { return collected == slots; }
        bool CanClaim() const { return IsComplete() && !isPaid; }
    };

    MapMaterialManager();
    void Update() { m_saveData.Update(); }
    void PerDayLogic() { m_saveData.ResetNewDay(); }
    void ResetData(); // for developers: starts again with a new record
    void SetOpen() { m_saveData.SetOpen(); }
    void AddCarCount(bool byDiamond, bool byAds, int count, bool bOver = false)
    {
        m_saveData.AddCarCount(byDiamond, byAds, count, bOver);
    }

    // --- The order
    void CreateOrder();  // unless there is one
    void DealOldOrder(); // replaces a waiting order that needs nothing, or an item of a retired chain
    void ChangeMap(int index) { m_saveData.ChangeMap(index); }
    int GetSelectMapID() const { return m_saveData.m_orderData ? m_saveData.m_orderData->m_nMapID : 0; }
    std::vector<bool> PickNeeds() const; // picks their cells on the board; for each need, whether it is there
    bool Send();                         // false without a trip or an item
    bool Claim();                        // credits what the car brought; the caller shows it or ends the reward flow
    static void OfferDiamonds(std::string source);

    // --- Tickets
    bool CoolTimeByTicket(int count) { return m_saveData.CoolTimeByTicket(count); }
    bool CoolTimeByDiamond(int count) { return m_saveData.CoolTimeByDiamond(count); }
    void AddAccelerate(int count, const std::string& source);
    int GetAccelerateCount() const { return m_saveData.m_nAccelerateTicketNum; }

    // --- Photos and albums
    bool AddPhoto(int photoID) { return m_saveData.AddMapPhoto(photoID / EventsPerMap, photoID % EventsPerMap); }
    std::string GetPhotoImage(int photoID) const; // empty for an unknown one
    std::string GetEventText(int eventID) const;  // Bram's line; empty for an unknown one
    int ExchangePhoto(int mapID, int slot);       // credits the energy of its copies and says how much
    Album GetAlbum(int mapID) const;              // or AllMaps
    static const std::vector<MergeReward>& GetAlbumRewards(int mapID);
    bool ClaimAlbum(int mapID); // credits like Claim
    bool HasBookDot() const;    // energy or an album's reward waits

    MapMaterialData m_saveData;
    std::map<int, GenData::MapMaterialEvent> m_dicMapEvent; // by photo id

    // --- Nobody uses these yet: for dots on the album, a map at a time.
    bool IsHaveNewMapPhotoReward() const { return GetAlbum(AllMaps).hasNewCopies; }
    bool IsHaveNewMapAllPhotoReward(int mapID) const { return GetAlbum(mapID).IsComplete(); }
    bool IsHaveAllMapReward() const { return GetAlbum(AllMaps).IsComplete(); }

private:
    void LoadMapEvent();
};

using CarState = MapMaterialManager::MaterialCarState;

// For reading. What changes the car is an operation of the manager.
inline const MapMaterialManager::MapMaterialData& CarData()
{
    return MapMaterialManager::Instance->m_saveData;
}

} // namespace fernhill
