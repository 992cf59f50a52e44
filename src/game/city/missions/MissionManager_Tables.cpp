/*
 * Turns the generated table rows into chapters, missions and rewards, and looks them up. Mission
 * rows are parsed one at a time and filed under their chapter; once all are in, BuildTree groups
 * them by major step and links them to their followers. A row with an impossible chapter or id is
 * logged and dropped, as is a reward item without three numbers, and the rest still loads. Lookups
 * return pointers into these tables, or null.
 */
#include "game/city/missions/MissionManager.h"

#include "game/core/util/Util.h"

namespace fernhill {

namespace {

using RewardType = MergeReward::RewardType;
constexpr char Tag[] = "MissionManager";

// "type,id,count;type,id,count". Which ids the second number fills is the caller's business.
template <class TakeId>
std::vector<MergeReward> ParseRewards(std::string_view text, TakeId takeId)
{
    std::vector<MergeReward> rewards;
    for (const std::string& item : Split(text, ';', false)) {
        const std::vector<int> numbers = Util::StringToIntArray(item);
        if (numbers.size() != 3) {
            Log::Error(Tag, "A reward needs type, id and count: " + item);
            continue;
        }
        // takeId runs last because it may look at the type, which emplace_back has just set.
        takeId(rewards.emplace_back(RewardType(numbers[0]), numbers[2]), numbers[1]);
    }
    return rewards;
}

MissionManager::Mission ParseMission(const GenData::Map_Mission& row)
{
    MissionManager::Mission mission{
        .chapter = row.m_chapter,
        .icon = row.m_icon,
        .id = MissionManager::GetIdByData(row.m_id),
        .type = MissionManager::MissionType(row.m_type),
        .star = row.m_needStar,
        .sortInBuildingUI = row.m_sort,
    };
    // "3,1|3,2" gives 301 and 302. A malformed piece gives 0, which counts as no prerequisite.
    for (const std::string& prev : Split(row.m_prev, '|'))
        mission.prevMissions.push_back(MissionManager::GetIdByData(prev));
    mission.rewards = ParseRewards(row.m_reward, [](MergeReward& reward, int id) {
        reward.mergeId = reward.type == RewardType::MergeItem ? id : 0;
    });
    mission.needs = ParseRewards(row.m_needItem, [](MergeReward& need, int id) {
        need.mergeId = need.type == RewardType::MergeItem || need.type == RewardType::Material ? id : 0;
        // A need of another type is logged but stays in the list. HasMaterials treats it as
        // unowned, so with a count above 0 the mission can't be paid.
        if (need.type != RewardType::Material)
            Log::Error("Error", ">>>>>>  发现配错的需求道具 : " + std::string(EnumName(need.type)));
    });
    return mission;
}

void BuildTree(MissionManager::Chapter& chapter)
{
    for (const auto& [id, mission] : chapter.missions) {
        chapter.max = std::max(chapter.max, MissionManager::MajorOf(id));
        chapter.missionTree[MissionManager::MajorOf(id)].push_back(id);
        for (const int prev : mission.prevMissions) {
            // Turns the link round: if 302 names 301 as its prerequisite, 301 gets 302 as a
            // follower. An id that this chapter lacks, such as 0, is passed over.
            if (MissionManager::Mission* before = chapter.missions.Find(prev))
                before->nextMissions.push_back(id);
        }
    }
}

} // namespace

void MissionManager::LoadMissions(const std::vector<GenData::Map_Mission>& rows)
{
    for (const GenData::Map_Mission& row : rows) {
        Mission mission = ParseMission(row);
        if (mission.chapter < 1 || mission.chapter > GetPreChapterMaxID() || mission.id <= 0) {
            Log::Error(Tag, Format("There can't be a mission {0} in chapter {1}", row.m_id, row.m_chapter));
            continue;
        }
        // Grows to the highest chapter number and never shrinks. A single row for chapter 41 makes
        // 41 entries, so gaps are empty chapters, and GetChapter returns those instead of null.
        m_chapters.resize(std::max(m_chapters.size(), size_t(mission.chapter)));
        m_chapters[size_t(mission.chapter - 1)].missions[mission.id] = mission;
    }
    // Waits for all rows, as a prerequisite may stand in a later row than the mission that names
    // it.
    std::ranges::for_each(m_chapters, BuildTree);
}

void MissionManager::LoadChapterRewards(const std::vector<GenData::Map_ChapterReward>& rows)
{
    const auto takeId = [](MergeReward& reward, int id) { reward.mergeId = reward.photoId = reward.skinId = id; };
    for (const GenData::Map_ChapterReward& row : rows) {
        m_dicMapChapterReward[row.m_chapter] = {row.m_chapter, row.m_icon, ParseRewards(row.m_reward, takeId),
                                                Util::StringToIntArray(row.npc)};
    }
}

const MissionManager::Chapter* MissionManager::GetChapter(int chapter) const
{
    return chapter >= 1 && chapter <= MaxChapter() ? &m_chapters[size_t(chapter - 1)] : nullptr;
}

const MissionManager::Mission* MissionManager::GetMission(int chapter, int id) const
{
    const Chapter* found = GetChapter(chapter);
    return found ? found->missions.Find(id) : nullptr;
}

const MissionManager::MapChapterReward* MissionManager::GetChapterReward(int chapter) const
{
    const auto found = m_dicMapChapterReward.find(chapter);
    return found == m_dicMapChapterReward.end() ? nullptr : &found->second;
}

std::string MissionManager::MissionKey(int chapter, int id)
{
    return Format("{0}-{1}-{2}", chapter, MajorOf(id), id % IdsPerStep);
}

int MissionManager::GetIdByData(std::string_view value)
{
    const std::vector<std::string> pieces = Split(value, ',', false);
    if (pieces.size() != 2)
        return 0;
    const auto major = ParseInt(pieces[0]), minor = ParseInt(pieces[1]);
    // The minor part has to stay below 100: "3,100" would give 400, which MajorOf reads as step 4.
    if (major && minor)
        return *major * IdsPerStep + *minor;
    Log::Error(Tag, value);
    return 0;
}

} // namespace fernhill
