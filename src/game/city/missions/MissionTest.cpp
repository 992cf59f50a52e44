/*
 * Turns the two mission tables into lists of map changes and replays them to find what is
 * unlocked, shown and cleared at a given progress. The constructor parses all rows once, and later
 * calls only look them up. Replay collects the changes in sets, starting with whole chapters, then
 * the steps of the current chapter, then single finished missions. That order matters because a
 * later change can show debris again that an earlier one cleared, or the reverse. UpdateData adds
 * the buildings with saved data and passes the result to the managers of debris and buildings.
 */
#include "game/city/missions/MissionTest.h"

#include "game/board/items/RequiredTable.h"
#include "game/city/buildings/BuildingManager.h"
#include "game/city/buildings/debris/JungleManager.h"
#include "game/city/map/MapGlobal.h"
#include "game/city/missions/MissionManager.h"
#include "game/core/app/hubs/PeopleHub.h"
#include "game/core/player/GlobalVars.h"

namespace fernhill {

namespace {

constexpr char Tag[] = "MissionTest";
// Used as the upper step, it lets every step with a smaller number through, which means the
// chapter counts as finished.
constexpr int WholeChapter = std::numeric_limits<int>::max();

// "3,7,12"; a negative id means none. From a piece that is no number on, all are 0.
std::vector<int> ParseIds(const std::string& cell)
{
    const std::vector<std::string> pieces = Split(cell, ',', false);
    // Sized beforehand, so a bad piece leaves zeros behind it: "3,x,12" gives 3, 0, 0. A negative
    // id drops the ids before it as well, so "3,-1" gives an empty list.
    std::vector<int> ids(pieces.size());
    for (size_t i = 0; i < pieces.size(); ++i) {
        const auto id = ParseInt(pieces[i]);
        if (!id) {
            Log::Error(Tag, cell);
            break;
        }
        if (*id < 0)
            return {};
        ids[i] = *id;
    }
    return ids;
}

// "12-3,12-4", or "-1" for none.
std::vector<int> ParseAttachments(const std::string& cell)
{
    std::vector<int> ids;
    // Has to be caught before the loop, where the replacement would turn the minus sign into a
    // comma.
    if (cell == "-1")
        return ids;
    for (const std::string& item : Split(cell, ',', false)) {
        // "12-3" becomes "12,3" and then the pair 12 and 3. An item that doesn't yield two numbers
        // is logged and left out, while the others still count.
        const std::vector<int> numbers = ParseIds(Replace(item, "-", ","));
        if (numbers.size() == 2)
            ids.push_back(BuildingManager::GetAttachDataId(numbers[0], numbers[1]));
        else
            Log::Error(Tag, cell);
    }
    return ids;
}

// Serves both tables, whose rows share these columns. The values are matched to the fields of Data
// by position, so their order must follow the struct.
template <class Row>
MissionTest::Data ParseRow(const Row& row)
{
    return {row.chapter,
            row.majorProgress,
            ParseIds(row.building),
            ParseAttachments(row.buildingAttach),
            ParseIds(row.clearJungle),
            ParseIds(row.showJungle),
            ParseIds(row.showBuilding)};
}

void LogMissingRow(int key)
{
    constexpr int TracedKey = 21001;
    Log::Error(Tag, key == TracedKey ? Format("未找到支线配置{0},{1}", GlobalVars::GetDeviceId(), key)
                                     : "未找到支线配置" + ToText(key));
}

} // namespace

MissionTest::MissionTest()
    : MissionTest(RequiredRows<GenData::MissionTest>(), RequiredRows<GenData::MissionMinorTest>())
{
}

MissionTest::MissionTest(const std::vector<GenData::MissionTest>& steps,
                         const std::vector<GenData::MissionMinorTest>& missions)
    : Single("重复的单例:MissionTest")
{
    for (const GenData::MissionTest& row : steps)
        m_datas[row.chapter].Add(row.majorProgress, ParseData(row));
    for (const GenData::MissionMinorTest& row : missions) {
        // Step and sub-step are packed into one id. If IdsPerStep were 100, step 2 with sub-step 3
        // would be 203.
        const int id = row.majorProgress * MissionManager::IdsPerStep + row.subProgress;
        // The first row for a mission wins; a second one is logged and ignored.
        if (!m_minorDatas.emplace(MissionManager::MissionUniqueId(row.chapter, id), ParseMinorData(row)).second)
            Log::Error(Tag, "Two rows for the mission " + MissionManager::MissionKey(row.chapter, id));
    }
}

MissionTest::Data MissionTest::ParseData(const GenData::MissionTest& row)
{
    return ParseRow(row);
}

MissionTest::MinorData MissionTest::ParseMinorData(const GenData::MissionMinorTest& row)
{
    return {ParseRow(row), row.subProgress};
}

// Keeps each debris id in at most one of the two sets by taking it out of the other first.
// Clearing comes second, so an id that one change both shows and clears ends up cleared. Buildings
// and attachments are only ever added.
void MissionTest::MapContent::Apply(const Data& change)
{
    unlockedBuildingGroups.insert(change.building.begin(), change.building.end());
    unlockedBuildingAttachs.insert(change.buildingAttach.begin(), change.buildingAttach.end());
    for (const int id : change.showJungle) {
        clearJungle.erase(id);
        showJungle.insert(id);
    }
    for (const int id : change.clearJungle) {
        showJungle.erase(id);
        clearJungle.insert(id);
    }
    showBuildings.insert(change.showBuilding.begin(), change.showBuilding.end());
}

void MissionTest::ReplayChapter(int chapter, int belowStep, MapContent& content) const
{
    const auto steps = m_datas.find(chapter);
    if (steps == m_datas.end())
        return;
    for (const auto& [step, change] : steps->second) {
        // The bound itself is excluded: with belowStep 3, step 2 counts and step 3, still being
        // worked on, does not.
        if (step < belowStep)
            content.Apply(change);
    }
}

// The introductory chapters are played first, but replayed after the ordinary ones.
MissionTest::MapContent MissionTest::Replay(int chapter, int majorProgress, const std::set<int>& finished) const
{
    MapContent content;
    // Does nothing when last is below first, as for chapter 1, where the range is 1 to 0.
    const auto replay = [&](int first, int last) {
        for (int earlier = first; earlier <= last; ++earlier)
            ReplayChapter(earlier, WholeChapter, content);
    };
    // During an introductory chapter only the introductory ones before it count, and no ordinary
    // chapter has been played.
    if (chapter >= MissionManager::FirstPreChapter) {
        replay(MissionManager::FirstPreChapter, chapter - 1);
    } else {
        replay(1, chapter - 1);
        replay(MissionManager::FirstPreChapter, MissionManager::GetPreChapterMaxID());
    }
    ReplayChapter(chapter, majorProgress, content);

    // Applied last, on top of all steps, in ascending order of key. A key without a row is logged
    // and changes nothing.
    for (const int key : finished) {
        if (const auto row = m_minorDatas.find(key); row != m_minorDatas.end())
            content.Apply(row->second);
        else
            LogMissingRow(key);
    }
    return content;
}

void MissionTest::UpdateData(int chapter, int majorProgress, const std::set<int>& finished) const
{
    MapContent content = Replay(chapter, majorProgress, finished);
    JungleManager::Instance->UpdateData(content.showJungle, content.clearJungle);

    BuildingManager& buildings = *BuildingManager::Instance;
    if (!m_bEditByDev) {
        // A group with a saved record stays unlocked even when the replay doesn't reach it.
        for (const auto& [group, record] : buildings.m_saveDataMapBuildingInfos.m_dicMapBuildingSaveData)
            content.unlockedBuildingGroups.insert(group);
    }
    buildings.UpdateData(content.unlockedBuildingGroups, content.unlockedBuildingAttachs, content.showBuildings);
    PeopleHub::Instance->UpdateMask();
    MapGlobal::RefreshMapBound();
}

// Points into the stored table, which is filled only by the constructor, so the result stays valid
// as long as this object does.
const MissionTest::Data* MissionTest::ChangeOf(int chapter, int id) const
{
    const auto change = m_minorDatas.find(MissionManager::MissionUniqueId(chapter, id));
    return change == m_minorDatas.end() ? nullptr : &change->second;
}

// Removing the record also keeps UpdateData from unlocking the group again on account of its saved
// data. A mission without a row has nothing to remove.
void MissionTest::TakeBack(int chapter, int id) const
{
    const Data* const change = ChangeOf(chapter, id);
    for (const int group : change ? change->building : std::vector<int>())
        BuildingManager::Instance->m_saveDataMapBuildingInfos.m_dicMapBuildingSaveData.Remove(group);
}

std::vector<int> MissionTest::GetBuildingGroupCurrentMissionProgress() const
{
    const MissionManager& missions = *MissionManager::Instance;
    const auto steps = m_datas.find(missions.DisplayCurrentChapter());
    const Data* step = steps == m_datas.end() ? nullptr : steps->second.Find(missions.DisplayMajorProgress());
    return step ? step->building : std::vector<int>();
}

} // namespace fernhill
