/*
 * Keeps the state of the town's buildings and turns it into saved text and back. The constructor
 * reads the group table first, because the size of GroupSelect, the purchase records and the
 * advert flags depend on it; old selections are migrated before the current ones are read. The
 * missions then pass in what is unlocked through UpdateData, which reads selections and flags
 * again. ChangeBuilding is the path of a purchase: it pays, unlocks, selects and saves in one go,
 * while several smaller changes leave the saving to their callers.
 */
#include "game/city/buildings/BuildingManager.h"

#include "framework/app/GameApp.h"
#include "framework/save/DB.h"
#include "framework/wiring/MessageCenter.h"
#include "game/city/missions/MissionManager.h"
#include "game/core/app/MessageName.h"
#include "game/core/tables/GenData.h"
#include "game/core/text/Config.h"
#include "game/core/util/Util.h"

namespace fernhill {

namespace {

constexpr char Tag[] = "BuildingManager";
constexpr char PurchasesKey[] = "DB_MapBuildingInfos", DamagedPurchasesKey[] = "DB_MapBuildingInfos_Damaged";
constexpr char FlagsKey[] = "UnlockedBuildingFlags", OldSelectionsKey[] = "BuildingGroupSelect";

// Selections are saved as one character a group, a hundred groups under each key.
constexpr size_t Sections[] = {0, 1, 2, 3, 4, 5, 20}, SectionSize = 100;
// The saved character is '1' plus the index: '0' stands for NoSelection, '1' for variant 0 and '3'
// for variant 2.
constexpr char FirstVariant = '1';

std::string KeyOf(size_t section)
{
    // Group 2005 is character 5, counted from 0, under BuildingSel20. The sections cover the ids 0
    // to 599 and 2000 to 2099, so a selection outside these ranges isn't kept.
    return "BuildingSel" + ToText(section);
}

std::optional<BuildingGroupData> ReadGroup(const GenData::Map_BuildingGroup& row)
{
    // An empty text stands for no item and becomes three zeros; otherwise it must hold exactly
    // three numbers: big id, small id and amount. Negative group ids are refused because the id is
    // an index into GroupSelect.
    const std::vector<int> item = row.m_needItem.empty() ? std::vector<int>(3) : Util::StringToIntArray(row.m_needItem);
    if (row.m_ID < 0 || row.m_num < 1 || item.size() != 3)
        return {};
    return BuildingGroupData{.id = row.m_ID,
                             .chapter = row.m_storyID,
                             .buildingCount = row.m_num,
                             .name = row.m_name,
                             .adsFlag = row.m_getType,
                             .m_needStar = row.m_needStar,
                             .m_needDiamond = row.m_needDiamond,
                             .m_needItemBigID = item[0],
                             .m_needItemSmallID = item[1],
                             .m_needItemNum = item[2],
                             .m_mapID = row.m_mapID};
}

int OwnedVariants(const MapBuildingSaveData& record)
{
    // A record gets its config from the table, so one whose group has left the table counts as
    // nothing.
    return record.m_config ? int(std::ranges::count(record.m_listItemInfos, MapBuildingState::Unlock)) : 0;
}

} // namespace

BuildingManager::BuildingManager()
{
    ReadGroups();
    ArrangeRooms();
    ReadPurchases();
    MigrateSelections();
    ReadSelections();
    ReadUnlockedFlags();
}

void BuildingManager::ReadGroups()
{
    const auto table = ConfigLoader::Load<JsonTemplate<GenData::Map_BuildingGroup>>("Map_BuildingGroup");
    if (!table)
        throw GameError("The table Map_BuildingGroup is missing");
    for (const GenData::Map_BuildingGroup& row : table->values) {
        const std::optional<BuildingGroupData> group = ReadGroup(row);
        // Add refuses an id that is taken, so the first row stays and the later one is logged.
        if (group && BuildingGroups.Add(group->id, *group))
            m_groupMax = std::max(m_groupMax, group->id + 1);
        else
            Log::Error(Tag, Format("Map_BuildingGroup: the row {0} is skipped", row.m_ID));
    }
}

void BuildingManager::ArrangeRooms()
{
    RoomWithBuildingData* room = nullptr;
    for (const auto& [id, group] : BuildingGroups) {
        // Rooms follow the table order: chapters 1, 1, 2, 1 give three rooms with the indexes 0 to
        // 2. They point into BuildingGroups, which therefore must not change afterwards.
        if (!room || room->m_nChapterID != group.chapter) {
            const int index = int(m_dicRoomWithBuildingData.size());
            room = &m_dicRoomWithBuildingData[index];
            *room = {.m_nIndex = index, .m_nChapterID = group.chapter, .m_nMapID = group.m_mapID};
        }
        room->m_dicMapBuildingConfigData.Add(id, &group);
    }
}

void BuildingManager::UpdateData(std::set<int> unlockedBuildingGroups, std::set<int> unlockedBuildingAttachs,
                                 std::set<int> showBuildings)
{
    m_unlockedBuildingGroups = std::move(unlockedBuildingGroups);
    m_unlockedBuildingAttachs = std::move(unlockedBuildingAttachs);
    m_showBuildings = std::move(showBuildings);
    ReadSelections();
    for (const int group : m_unlockedBuildingGroups) {
        if (SelectionOf(group) == NoSelection)
            Select(group, 0); // the player hasn't taken a look yet
    }
    ReadUnlockedFlags();
    // The exchange makes the mark count for one update. ForceUnlock needs the groups and flags
    // that were set above.
    if (std::exchange(m_needForceUnlock, false))
        ForceUnlock();
}

void BuildingManager::Reset()
{
    std::ranges::fill(GroupSelect, NoSelection);
    m_unlockedBuildingFlags.clear();
    m_unlockedBuildingGroups.clear();
    m_unlockedBuildingAttachs.clear();
}

bool BuildingManager::IsAttachUnlocked(int group, int attachIndex) const
{
    // Attachment 3 of group 12 has the id 123. An index of 10 would run into the ids of group 13,
    // so indexes have to stay between 1 and 9.
    return m_unlockedBuildingAttachs.contains(GetAttachDataId(group, attachIndex));
}

bool BuildingManager::IsAllAttachUnlock(int buildingGroup, int attachCount) const
{
    for (int attach = 1; attach <= attachCount; ++attach) {
        if (!IsAttachUnlocked(buildingGroup, attach))
            return false;
    }
    return true;
}

void BuildingManager::UnlockBuildingAttach(int group, int attachIndex)
{
    m_unlockedBuildingAttachs.insert(GetAttachDataId(group, attachIndex));
}

// ---- Looks

MapBuildingSaveData BuildingManager::LooksOf(int group) const
{
    const MapBuildingSaveData* const record = m_saveDataMapBuildingInfos.m_dicMapBuildingSaveData.Find(group);
    return record ? *record : MapBuildingSaveData(group, BuildingGroups.At(group));
}

bool BuildingManager::ChangeBuilding(int group, int index)
{
    // Read before the group is inserted below, since the caller is told the former state.
    const bool wasUnlocked = IsBuildingGroupUnlock(group);
    MapBuildingSaveData looks = LooksOf(group);
    // Build works on a copy, so a look that can't be paid leaves the stored record as it was.
    if (!looks.Build(index, true))
        return wasUnlocked;
    m_saveDataMapBuildingInfos.m_dicMapBuildingSaveData[group] = std::move(looks);
    // An open order for it would take the price a second time; a served one marks it as new.
    m_saveDataMapBuildingInfos.DelTask(group, index);
    m_unlockedBuildingGroups.insert(group);
    Select(group, index);
    SaveData();
    SaveMapBuildingInfos();
    GameApp::Instance->SaveGame();
    return wasUnlocked;
}

void BuildingManager::OwnFirstLook(int group)
{
    DictMapBuildingSaveData& records = m_saveDataMapBuildingInfos.m_dicMapBuildingSaveData;
    if (records.Contains(group))
        return;
    MapBuildingSaveData looks = LooksOf(group);
    looks.Build(0, true);
    records.Add(group, std::move(looks));
}

// ---- Selections

int BuildingManager::SelectionOf(int group) const
{
    return group >= 0 && group < int(GroupSelect.size()) ? GroupSelect[size_t(group)] : NoSelection;
}

void BuildingManager::Select(int group, int index)
{
    if (group >= 0 && group < int(GroupSelect.size()))
        GroupSelect[size_t(group)] = index;
}

void BuildingManager::ReadSelections()
{
    GroupSelect.assign(size_t(m_groupMax), NoSelection);
    for (const size_t section : Sections) {
        const std::string text = DB::GetString(KeyOf(section)).substr(0, SectionSize);
        // Groups past the end of a short or missing text keep NoSelection, and max lifts
        // characters below '0' to it.
        for (size_t i = 0; i < text.size() && section * SectionSize + i < GroupSelect.size(); ++i)
            GroupSelect[section * SectionSize + i] = std::max(text[i] - FirstVariant, NoSelection);
    }
    for (const auto& [id, group] : BuildingGroups) { // a variant that doesn't exist would leave the place empty
        if (SelectionOf(id) >= group.buildingCount)
            GroupSelect[size_t(id)] = 0;
    }
}

void BuildingManager::SaveData() const
{
    for (const size_t section : Sections) {
        std::string text;
        // A section that lies beyond the last id yields an empty text.
        for (size_t i = section * SectionSize; i < std::min((section + 1) * SectionSize, GroupSelect.size()); ++i)
            text += char(FirstVariant + GroupSelect[i]);
        DB::SetString(KeyOf(section), std::move(text));
    }
}

void BuildingManager::MigrateSelections()
{
    if (!DB::HasKey(OldSelectionsKey))
        return;
    GroupSelect = Util::StringToIntArray(DB::GetString(OldSelectionsKey));
    // Groups that the old list lacks get variant 0 here, not NoSelection. SaveData writes the new
    // keys, from which ReadSelections then loads and checks them.
    GroupSelect.resize(size_t(m_groupMax), 0);
    DB::DeleteKey(OldSelectionsKey);
    SaveData();
}

// ---- Purchases

void BuildingManager::ReadPurchases()
{
    const std::string text = DB::GetString(PurchasesKey);
    try {
        m_saveDataMapBuildingInfos = FromRecordJson<MapBuildingAllSaveData>(text).value_or(MapBuildingAllSaveData());
    } catch (const GameError& error) {
        Log::Warning(Tag, std::string("The damaged purchases are set aside: ") + error.what());
        // The next SaveMapBuildingInfos overwrites the text under PurchasesKey, so this copy is
        // what remains of it.
        DB::SetString(DamagedPurchasesKey, text);
    }
    for (auto& [id, record] : m_saveDataMapBuildingInfos.m_dicMapBuildingSaveData) {
        if (const BuildingGroupData* group = BuildingGroups.Find(id))
            record.SetConfig(*group);
    }
}

void BuildingManager::SaveMapBuildingInfos() const
{
    DB::SetString(PurchasesKey, ToRecordJson(m_saveDataMapBuildingInfos));
    // Goes out at each save, also when Reload saves without a purchase.
    MessageCenter::SendMessage(MessageName::ON_GetNewBuild);
}

void BuildingManager::DeleteBuildingFromMapBuidingInfos()
{
    DictMapBuildingSaveData kept;
    for (const auto& [id, record] : m_saveDataMapBuildingInfos.m_dicMapBuildingSaveData) {
        // Before the first UpdateData no group is unlocked, and this would drop all records.
        if (IsBuildingGroupUnlock(id))
            kept.Add(id, record);
    }
    m_saveDataMapBuildingInfos.m_dicMapBuildingSaveData = std::move(kept);
}

int BuildingManager::GetCanUnlockSkinNum() const
{
    // A group with two owned variants counts once here and twice in GetUnlockSkinNum.
    return int(std::ranges::count_if(m_saveDataMapBuildingInfos.m_dicMapBuildingSaveData,
                                     [](const auto& entry) { return OwnedVariants(entry.second) > 0; }));
}

int BuildingManager::GetUnlockSkinNum() const
{
    int count = 0;
    for (const auto& [id, record] : m_saveDataMapBuildingInfos.m_dicMapBuildingSaveData)
        count += OwnedVariants(record);
    return count;
}

bool BuildingManager::IsHaveCanChangeSkin() const
{
    const std::vector<const MissionManager::Mission*>& missions = MissionManager::Instance->CurrentMissions();
    // With no current mission there is no chapter to compare with, so the answer is false.
    return !missions.empty() &&
           std::ranges::any_of(m_saveDataMapBuildingInfos.m_dicMapBuildingSaveData, [&](const auto& entry) {
               const MapBuildingSaveData& record = entry.second;
               return record.m_config && record.HasPayable() &&
                      MissionManager::CompareChapter(record.m_config->chapter, missions.front()->chapter) <= 0;
           });
}

// ---- Variants behind an advert

bool BuildingManager::IsBuildingLockedInConfig(int group, int index) const
{
    const BuildingGroupData* const data = BuildingGroups.Find(group);
    if (!data)
        Log::Error(Tag, Format("该物件不存在: {0},{1}", group, index));
    // Each bit stands for one variant: a flag of 6 is binary 110 and locks variants 1 and 2, but
    // not 0. The remainder keeps the shift below the 32 bits of the type, from where on it would
    // be undefined.
    return data && (uint32_t(data->adsFlag) >> (uint32_t(index) % 32) & 1);
}

bool BuildingManager::IsBuildingUnlockedInUserData(int group, int index) const
{
    return m_unlockedBuildingFlags.contains(GetBuildingId(group, index));
}

bool BuildingManager::IsBuildingLocked(int group, int index) const
{
    return IsBuildingLockedInConfig(group, index) && !IsBuildingUnlockedInUserData(group, index);
}

void BuildingManager::UnloadBuilding(int group, int index)
{
    if (IsBuildingLocked(group, index))
        m_unlockedBuildingFlags.insert(GetBuildingId(group, index));
    else
        Log::Error(Tag, Format("该物件不需要解锁: {0},{1}", group, index));
    // The whole set is written each time, as in 121|122 for the variants 1 and 2 of group 12.
    const std::vector<int> ids(m_unlockedBuildingFlags.begin(), m_unlockedBuildingFlags.end());
    DB::SetString(FlagsKey, Util::IntArrayToString(ids, '|'));
}

void BuildingManager::ReadUnlockedFlags()
{
    m_unlockedBuildingFlags.clear();
    for (const std::string& piece : Split(DB::GetString(FlagsKey), '|', false)) {
        const std::optional<int> id = ParseInt(piece);
        // 121 splits into group 12 and variant 1. An id whose variant the table no longer locks is
        // left out and disappears from the save with the next UnloadBuilding.
        if (id && IsBuildingLockedInConfig(*id / 10, *id % 10))
            m_unlockedBuildingFlags.insert(*id);
        else
            Log::Error(Tag, "该物件无需解锁: " + piece);
    }
}

void BuildingManager::ForceUnlock()
{
    for (const auto& [id, group] : BuildingGroups) {
        for (int index = 0; IsBuildingGroupUnlock(id) && index < group.buildingCount; ++index) {
            // UnloadBuilding logs an error for a variant that isn't locked, hence the test.
            if (IsBuildingLocked(id, index))
                UnloadBuilding(id, index);
        }
    }
}

} // namespace fernhill
