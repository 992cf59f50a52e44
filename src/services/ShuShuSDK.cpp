/*
 * Turns what happens in the game into named events with properties and passes them to
 * AnalyticsManager. Most calls become an event at once through Track. Two kinds of data wait in
 * shared static members first: facts about the player, which Update sends as one user_set event,
 * and resource changes, which are summed until Track_Force_Commit_resource_change. Listeners of
 * UserFacts and LevelUpFacts add their own values before the data leaves.
 */
#include "services/ShuShuSDK.h"

#include "framework/app/GameApp.h"
#include "framework/save/DB.h"

namespace fernhill {

namespace {

using Property = std::pair<const char*, AnalyticsValue>;

// Elements of an initializer list are const, so each value is copied into the map.
// Track_Dbg_hotupd_end fills its map by hand and can move the bundle list.
AnalyticsData Properties(std::initializer_list<Property> properties)
{
    AnalyticsData data;
    for (const auto& [name, value] : properties)
        data[name] = value;
    return data;
}

} // namespace

// ---- Facts

void ShuShuSDK::UserSet(const std::string& property, AnalyticsValue value)
{
    m_userSetDic[property] = std::move(value);
}

// Listeners write straight into the waiting facts, which leave with the next Update; the resource
// sums become events right here.
void ShuShuSDK::OnCommitUserData()
{
    UserFacts(m_userSetDic);
    Track_Force_Commit_resource_change();
}

void ShuShuSDK::Update()
{
    // The exchange leaves an empty map behind, so a fact is sent once per setting and a frame
    // without new facts sends nothing.
    if (!m_userSetDic.Empty())
        Track("user_set", std::exchange(m_userSetDic, {}));
}

// ---- Events

void ShuShuSDK::Track(std::string eventName, AnalyticsData properties)
{
    AnalyticsManager::LogEvent<ShuShuSDK>(std::move(eventName), std::move(properties));
}

void ShuShuSDK::Track_LevelUp(int level)
{
    AnalyticsData facts = Properties({{"level", level}});
    // Listeners get the map by reference and may add to it, so this has to come before Track moves
    // it away.
    LevelUpFacts(facts);
    Track("Merge_levelUp", std::move(facts));
}

void ShuShuSDK::Track_logout(int seconds)
{
    Track("logout", Properties({{"#duration", seconds}}));
}

void ShuShuSDK::Track_first_enter_map()
{
    // This text is the key in the save; with another one, players who were already counted would
    // be reported again.
    static constexpr std::string_view Told = "Track_first_enter_map";
    if (DB::HasKey(Told))
        return;
    DB::SetInt(Told, 1);
    Track("first_enter_map");
}

void ShuShuSDK::Track_Dbg_hotupd_end(int old_data_version, int new_data_version, const std::string& end_types,
                                     std::vector<std::string> bundle_list)
{
    // Puts the build in front of the data version: build 123 with data version 45 gives 12300045.
    // Pairs stay distinct while data versions are below 100000. The cast comes before the
    // multiplication because the product can outgrow 32 bits.
    const int64_t build = int64_t(GameApp::BuildVersionNum()) * 100000;
    AnalyticsData data;
    data["old_data_version"] = build + old_data_version;
    data["new_data_version"] = build + new_data_version;
    data["end_types"] = end_types;
    data["bundle_list"] = std::move(bundle_list);
    Track("Dbg_hotupd_end", std::move(data));
}

void ShuShuSDK::Track_first_merge()
{
    static constexpr std::string_view Count = "Track_first_merge";
    static constexpr int Told = 4;
    const int times = DB::GetInt(Count) + 1;
    // The fourth merge stores and reports 4. The fifth computes 5 and returns before writing, so
    // the stored count rests at 4.
    if (times > Told)
        return;
    DB::SetInt(Count, times);
    Track("first_merge", Properties({{"times", times}}));
}

void ShuShuSDK::Track_task_finish(int task_id, const std::string& task_type, int task_difficulty)
{
    Track("task_finish",
          Properties({{"task_id", task_id}, {"task_type", task_type}, {"task_difficulty", task_difficulty}}));
}

void ShuShuSDK::Track_AddBubble(int goodID, const std::string& goodName)
{
    Track("AddBubble", Properties({{"GoodID", goodID}, {"GoodName", goodName}}));
}

void ShuShuSDK::Track_OpenBubble(int goodID, const std::string& goodName, bool adsOpen, int diamondOpen, int value)
{
    Track("OpenBubble", Properties({{"GoodID", goodID},
                                    {"GoodName", goodName},
                                    {"AdsOpen", int(adsOpen)},
                                    {"DiamondOpen", diamondOpen},
                                    {"Value", value}}));
}

void ShuShuSDK::Track_get_item_source(const std::string& source, int itemId, int value)
{
    Track("get_item_source", Properties({{"source", source}, {"itemId", itemId}, {"value", value}}));
}

void ShuShuSDK::Track_disuse_tree(int groupId, const std::string& state, const std::string& type)
{
    Track("disuse_tree", Properties({{"groupId", groupId}, {"state", state}, {"type", type}}));
}

void ShuShuSDK::Track_Unlock_space(int space_num_after, const std::string& space_id)
{
    Track("Unlock_space", Properties({{"space_num_after", space_num_after}, {"space_id", space_id}}));
}

void ShuShuSDK::Track_Unlock_storage_space(int storage_space_num)
{
    Track("Unlock_storage_space", Properties({{"storage_space_num", storage_space_num}}));
}

// ---- Resources

void ShuShuSDK::Track_resource_change(const std::string& resource_type, const std::string& change_reason,
                                      const std::string& change_type, int change_num, int change_after)
{
    if (!CountsResources.Ask(false))
        return;
    // Changes are summed if all three texts match. Two gains of 5 and 3 that leave the player with
    // 15 and then 18 become one entry with sum 8 and after 18.
    auto change = std::ranges::find_if(m_resourceChanges, [&](const ResourceChange& c) {
        return c.type == resource_type && c.reason == change_reason && c.change == change_type;
    });
    if (change == m_resourceChanges.end())
        change = m_resourceChanges.insert(change, {resource_type, change_reason, change_type});
    change->sum += change_num;
    change->after = change_after;
}

void ShuShuSDK::Track_Force_Commit_resource_change()
{
    // Emptying the list first lets the next change start a new sum from 0.
    for (const ResourceChange& change : std::exchange(m_resourceChanges, {}))
        Track("resource_change", Properties({{"resource_type", change.type},
                                             {"change_reason", change.reason},
                                             {"change_type", change.change},
                                             {"change_num", change.sum},
                                             {"change_after", change.after}}));
}

} // namespace fernhill
