/*
 * Checks the car's table against the room in its layouts and against the items, map events, order
 * ranges and missions it has to agree with. CheckCarTables builds a checker, Run goes through the
 * groups of checks in turn, and the messages gathered in found are returned together. The managers
 * and tables it consults must be loaded first.
 */
#include "game/car/rules/CarCheck.h"

#include "game/board/items/MergeDataManager.h"
#include "game/board/orders/AutoTaskManager.h"
#include "game/car/rules/MapMaterialManager.h"
#include "game/city/missions/MissionManager.h"
#include "game/core/tables/TableFaults.h"

namespace fernhill {

namespace {

// What the layouts have room for.
constexpr size_t Destinations = 4, MostNeeds = 2, MostShownExtras = 2;

constexpr int UnreachableLevel = 999999;

class CarCheck : TableFaults {
public:
    CarCheck() : TableFaults{.place = "Material car"} {}

    std::vector<std::string> Run()
    {
        CheckDestinations();
        CheckTrips();
        CheckTaskRange();
        CheckExtras();
        CheckMissions();
        return found;
    }

private:
    // Uses the same numbering as the photo ids: with blocks of 100, event 3 of map 2 has the key
    // 203. A map's photos therefore take its first event numbers, and its other events follow.
    bool HasEvent(int map, int event) const
    {
        return MapMaterialManager::Instance->m_dicMapEvent.contains(map * MapMaterialManager::EventsPerMap + event);
    }

    void CheckItem(const MergeReward& item)
    {
        // Both parts must hold, so a reward of another type fails whatever its mergeId is.
        Expect(item.type == MergeReward::RewardType::MergeItem &&
                   MergeDataManager::Instance->IsAvailableItem(item.mergeId),
               Format("{0} is no item", item.mergeId));
    }

    void CheckDestinations()
    {
        Expect(m_table.m_listMapInfos.size() == Destinations, "there must be four destinations");
        for (int index = 0; const MapMaterialSettingData::MapInfo& map : m_table.m_listMapInfos) {
            const int events = map.m_nPhotoNum + map.m_nNormalEventNum;
            Expect(map.m_id == index + 1, map.m_key + ": m_id must be its index + 1");
            // Event numbers start at 1 and must not run into the next map's block. With blocks of
            // 100, 99 events on map 0 use the keys 1 to 99, and those of map 1 begin at 101.
            Expect(map.m_nPhotoNum > 0 && map.m_nNormalEventNum > 0 && events < MapMaterialManager::EventsPerMap,
                   map.m_key + " needs photos and other events, fewer than 100 together");
            CheckItem(map.m_item);
            for (int event = 1; event <= events; ++event)
                Expect(HasEvent(index, event), Format("{0} has no row for event {1}", map.m_key, event));
            ++index;
        }
        // An event number of 0 passes without a row; any other must exist on the map it names.
        for (const MapMaterialSettingData::FixedEventMapID& fixed : m_table.m_listFixedEventMapIDs)
            Expect(fixed.m_nEventID == 0 || HasEvent(fixed.m_nMapID, fixed.m_nEventID), "a fixed event has no row");
    }

    void CheckTrips()
    {
        for (const MapMaterialSettingData::NeedItems& trip : m_table.m_listNeedItems) {
            const std::vector<MergeReward>& needs = trip.m_items;
            Expect(!needs.empty() && needs.size() <= MostNeeds, "a trip has one or two needs");
            for (const MergeReward& need : needs) {
                CheckItem(need);
                // The count includes the need itself, so 1 means that it is unique. An item listed
                // twice counts 2 and is reported for both entries.
                Expect(need.count == 1 && std::ranges::count(needs, need.mergeId, &MergeReward::mergeId) == 1,
                       Format("a trip may need only one piece of item {0}", need.mergeId));
            }
        }
    }

    // Later trips take their needs from this range. Once open, it would also make orders on the board.
    void CheckTaskRange()
    {
        const auto& ranges = AutoTaskSettingData::Instance->taskRanges;
        constexpr size_t Slot = AutoTaskManager::MaterialCarSlot;
        // The size is tested first, so that a list which is too short is reported and not read
        // past its end.
        Expect(Slot < ranges.size() && ranges[Slot].openLevel >= UnreachableLevel,
               Format("taskRanges needs a fifth entry, with an open level of {0} or more", UnreachableLevel));
    }

    void CheckExtras()
    {
        int weights = 0;
        size_t shown = 0;
        for (const MapMaterialSettingData::RandomRewards& extra : m_table.m_listRandomRewards) {
            weights += extra.m_nProbability;
            // A true flag adds 1, so this counts the extras that appear in the preview.
            shown += extra.m_bShowInUI;
            // Extras may be rewards other than items, unlike the needs of a trip, so only the
            // items among them are looked up.
            if (extra.m_item.type == MergeReward::RewardType::MergeItem)
                CheckItem(extra.m_item);
        }
        Expect(weights == 100, "the weights of the extras must sum to 100");
        Expect(shown <= MostShownExtras, "the preview has room for two extras");
    }

    void CheckMissions()
    {
        for (std::string key : MissionManager::ListMissionKeys()) { // "5-3-2"
            const size_t dash = key.find('-');
            std::ranges::replace(key, '-', ',');
            // For "5-3-2" the first dash is at 1, so the chapter is 5 and "3,2" goes to
            // GetIdByData. Replacing the dashes keeps the length of the key, so the position found
            // before still fits.
            const int chapter = ToInt(key.substr(0, dash)), id = MissionManager::GetIdByData(key.substr(dash + 1));
            for (const MergeReward& need : MissionManager::Instance->GetMission(chapter, id)->needs) {
                // One destination whose m_item has the same item id is enough; the amounts are not
                // compared.
                Expect(std::ranges::any_of(m_table.m_listMapInfos,
                                           [&](const auto& map) { return map.m_item.mergeId == need.mergeId; }),
                       Format("no destination brings material {0}, which a mission needs", need.mergeId));
            }
        }
    }

    const MapMaterialSettingData& m_table = *MapMaterialSettingData::Instance;
};

} // namespace

std::vector<std::string> CheckCarTables()
{
    return CarCheck().Run();
}

} // namespace fernhill
