#pragma once

#include "services/AnalyticsManager.h"

namespace fernhill {

// Tells the game's own analytics service how players get on: in events, and in facts about the player. Rooms above
// know most of the facts; they add them when they are asked.
class ShuShuSDK {
public:
    static constexpr char Name[] = "ShuShuSDK";

    // --- Facts about the player. Those of one frame leave together, each with its last value.
    static void UserSet(const std::string& property, AnalyticsValue value);
    static void SetUser_player_name(const std::string& name) { UserSet("player_name", name); }
    static void SetUser_curr_level(int level) { UserSet("curr_level", level); }
    static void SetUser_cur_space(int cur_space) { UserSet("cur_space", cur_space); } // free cells of the board
    static void SetUser_ab_user(std::vector<std::string> groups) { UserSet("ab_user", std::move(groups)); }
    static void SetUser_ab_func(std::vector<std::string> tests) { UserSet("ab_func", std::move(tests)); }
    static void OnCommitUserData(); // all of them, when the player may leave
    static inline Signal<AnalyticsData&> UserFacts;

    // --- Events
    static void Track(std::string eventName, AnalyticsData properties = {});
    static void Track_LevelUp(int level);
    static inline Signal<AnalyticsData&> LevelUpFacts;
    static void Track_logout(int seconds); // of this session
    static void Track_first_enter_map();   // once an installation
    static void Track_Dbg_hotupd_end(int old_data_version, int new_data_version, const std::string& end_types,
                                     std::vector<std::string> bundle_list);
    static void Track_first_merge(); // the first four
    static void Track_task_finish(int task_id, const std::string& task_type, int task_difficulty);
    static void Track_AddBubble(int goodID, const std::string& goodName);
    static void Track_OpenBubble(int goodID, const std::string& goodName, bool adsOpen, int diamondOpen, int value);
    static void Track_get_item_source(const std::string& source, int itemId, int value);
    static void Track_disuse_tree(int groupId, const std::string& state, const std::string& type);
    static void Track_Unlock_space(int space_num_after, const std::string& space_id);
    static void Track_Unlock_storage_space(int storage_space_num);

    // --- What the player owns changes all the time: it is added up by kind and reason, and told now and then.
    static void Track_resource_change(const std::string& resource_type, const std::string& change_reason,
                                      const std::string& change_type, int change_num, int change_after);
    static void Track_Force_Commit_resource_change();
    static inline Question<bool> CountsResources; // no, unless somebody says so

    static void Update(); // every frame

private:
    struct ResourceChange {
        std::string type, reason, change;
        int64_t sum = 0;
        int after = 0;
    };

    static inline AnalyticsData m_userSetDic;
    static inline std::vector<ResourceChange> m_resourceChanges;
};

} // namespace fernhill
