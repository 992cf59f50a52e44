#pragma once

#include "engine/base/calls/Signal.h"
#include "engine/base/time/DateTime.h"
#include "services/analytics/AnalyticsManager.h"

namespace fernhill {

struct AnalyticsEvent;

// The product analytics: one operation an event, and properties of the player. It reports nothing when it is switched
// off, outside the sample, or on a save that has ever been in develop mode. Without the adapter, calls are dropped.
class ShuShuSDK final : public GameSDKManager::GameSDK, public Single<ShuShuSDK> {
public:
    static constexpr char Name[] = "ShuShuSDK";

    ShuShuSDK();
    ~ShuShuSDK() override;

    Task<> Init() override;
    bool IsInitialized() const override { return m_init; } // also when it has decided not to report
    void Update() override { UserSetCommit(); }

    static bool HasOpenDev();
    static void OnOpenDev();        // marks the save as a developer's and stops reporting, for good
    static void OnCommitUserData(); // when the game pauses
    static void OnQuit(int playedSeconds);

    // --- Properties of the player. Those of one frame are sent together, each with its last value.
    static void UserSet(const std::string& property, AnalyticsValue value);
    static void UserSetOnce(AnalyticsData properties); // sent at once; the service keeps the first value
    static void SetUser_player_name(const std::string& name) { UserSet("player_name", name); }
    static void SetUser_curr_level(int level) { UserSet("curr_level", level); }
    static void SetUser_cur_space(int freeCells) { UserSet("cur_space", freeCells); }
    static void SetUser_ab_user(std::vector<std::string> groups) { UserSet("ab_user", std::move(groups)); }
    static void SetUser_ab_func(std::vector<std::string> tests) { UserSet("ab_func", std::move(tests)); }
    static void SetUser_bug_flash_sale_times(int times) { UserSet("bug_flash_sale_times", times); }
    static void SetUser_total_pay(float total) { UserSet("total_pay", total); }
    static void SetUser_last_pay_time(const std::string& time) { UserSet("last_pay_time", time); }
    static void SetUser_first_pay_time(const std::string& time) { UserSetOnce(Properties({{"first_pay_time", time}})); }

    // --- Events: ShuShuSDK_Events.cpp
    static void Track(std::string eventName, AnalyticsData properties = {});

    // --- Sessions
    static void Track_register();
    static void Track_login(const std::string& timeStr, bool isFirst);
    static void Track_logout(int second);
    static void Track_app_start();
    static void Track_app_end(int duration);
    static void Track_LevelUp(int level);
    static void Track_first_enter_map(); // these three once a save
    static void Track_Dbg_hotupd_end(int old_data_version, int new_data_version, const std::string& end_types,
                                     std::vector<std::string> bundle_list);

    // --- Adverts and the shop
    static void Track_ads_reward(const std::string& ads_type, double revenue);
    static void Track_ads_insert(const std::string& ads_type, double revenue);
    static void Track_Purchase(const std::string& goods_id, bool if_first, float pay_amount,
                               const std::string& pay_currency);
    static void Track_bp_progress(const std::string& bp_progress_type, int progress_num);
    static void Track_get_item_source(const std::string& source, int itemId, int value);
    static void Track_RateUs(const std::string& progress);

    // --- The board
    static void Track_Unlock_storage_space(int storage_space_num);
    static void Track_Unlock_space(int space_num_after, const std::string& space_id);
    static void Track_task_finish(int task_id, const std::string& task_type, int task_difficulty);
    static void Track_disuse_tree(int groupId, const std::string& state, const std::string& type);
    static void Track_AddBubble(int goodID, const std::string& goodName);
    static void Track_OpenBubble(int goodID, const std::string& goodName, int adsOpen, int diamondOpen, int value);
    static void Track_first_merge(); // the first four

    // --- Events and side games
    static void Track_SignDay(int day);
    static void Track_SignWeek(int week);
    static void Track_TaskDailyReward(int index);
    static void Track_CardPackage(int packageId);
    static void Track_CardGroupFinish(int groupId);
    static void Track_CardSeasonFinish();
    static void Track_CardBox(int boxId);
    static void Track_LittleGame_Start(const std::string& name);
    static void Track_LittleGame_Settlement(const std::string& name);
    static void Track_LittleGame_UnlockGift(int itemId);
    static void Track_LittleGame_CollectItem(int itemId);
    static void Track_Puzzle_Progress(int puzzleId, int progress);
    static void Track_hd_progress(const std::string& progress_id, int progress_complete, int ranking);
    static void Track_bingo_commit(int skinId, int groupIndex, int roundIndex, int bingoLine, int bingoDiagonal,
                                   int bingoAll);
    static void Track_LittleGame_Progress(const std::string& name, float progress);
    static void TrackPetStageFinish(AnalyticsData properties);

    // --- What the player owns changes all the time, so changes are summed by type and reason, and sent when due.
    static void Track_resource_change(const std::string& resource_type, const std::string& change_reason,
                                      const std::string& change_type, int change_num, int change_after);
    static void Track_Force_Commit_resource_change();

    // --- Forms of values
    static std::string TimeText(DateTime time);                   // "yyyy-MM-dd HH:mm:ss.fff"
    static std::string ConvertToVersionString(int versionNumber); // 10203 is "1.2.3"
    static int64_t DataVersion(int bundleVersion);                // combined with the build's number
    static std::string ParseStr(const AnalyticsData& properties); // for the log

    // --- Nobody uses these yet: for statistics of the first clicks, chains and side orders.
    static void Track_first_click_enter();
    static void Track_first_click_deco();
    static void Track_Unlock_chain(const std::string& chain_id);
    static void Track_Unlock_container(int container_id, int container_level);
    static void Track_Unlock_book(int item_id);
    static void Track_side_quest(int task_id, const std::string& state);

private:
    struct ResourceStores;

    void InitSDK();
    static bool CheckSampling();
    static void OnLogin();
    void UserSetCommit();
    static AnalyticsData GetDynamicSuperProperties();
    void Send(AnalyticsEvent event);
    ResourceStores& Resources();

    bool m_init = false, m_isReporting = false;
    AnalyticsData m_userSetDic;
    std::unique_ptr<ResourceStores> m_resources;
};

} // namespace fernhill
