/*
 * Turns what happens in the game into named events. A typical method packs its arguments under
 * fixed property names and hands them to Track, the one way out for everything here. A few do
 * more: the events of first times consult a mark or a counter in the save before they send, and
 * the level-up event gathers further properties from AnalyticsPlayer. The quoted names are what
 * gets recorded, and they often differ from the method names, so a changed string begins a new
 * event or property while a renamed method changes nothing.
 */
#include "engine/base/values/Text.h"
#include "framework/save/DB.h"
#include "services/analytics/AnalyticsPlayer.h"
#include "services/analytics/ShuShuSDK.h"

namespace fernhill {

namespace {

// Sends an event without properties at most once a save. The key's presence is what counts, not
// its value.
void TrackOnce(const std::string& eventName)
{
    // The event name is part of the stored key: "first_enter_map" is remembered as
    // "Track_first_enter_map". Renaming such an event therefore makes existing saves send it once
    // more.
    const std::string key = "Track_" + eventName;
    if (DB::HasKey(key))
        return;
    // Marked before sending and whatever Track does with the event, so one that is dropped because
    // reporting is off isn't made up for later.
    DB::SetInt(key, 1);
    ShuShuSDK::Track(eventName);
}

} // namespace

// ---- Sessions

void ShuShuSDK::Track_register()
{
    // Unlike the events that go through TrackOnce, this one has no mark in the save: each call
    // sends, and the caller decides when a registration has happened.
    Track("register");
}

// The time is sent as the text it arrives as; nothing here checks or converts its form.
void ShuShuSDK::Track_login(const std::string& timeStr, bool isFirst)
{
    Track("login", Properties({{"last_login_time", timeStr}, {"is_first", isFirst}}));
}

void ShuShuSDK::Track_logout(int second)
{
    // The "#" belongs to the property's name. The value goes out in the unit the caller used.
    Track("logout", Properties({{"#duration", second}}));
}

void ShuShuSDK::Track_app_start()
{
    Track("ta_app_start");
}

void ShuShuSDK::Track_app_end(int)
{
    Track("ta_app_end");
}

// Joins the new level with what AnalyticsPlayer knows about the player at this moment.
void ShuShuSDK::Track_LevelUp(int level)
{
    // Without the SDK there is nobody to tell, so the player's properties aren't gathered at all.
    if (!Instance)
        return;
    AnalyticsData properties = Properties({{"level", level}});
    // Assignment replaces an entry of the same name, so a "level" among the player's properties
    // would win over the argument.
    for (const auto& [name, value] : AnalyticsPlayer::Instance->LevelUpProperties())
        properties[name] = value;
    Track("Merge_levelUp", std::move(properties));
}

void ShuShuSDK::Track_first_enter_map()
{
    TrackOnce("first_enter_map");
}

void ShuShuSDK::Track_first_click_enter()
{
    TrackOnce("first_click_enter");
}

void ShuShuSDK::Track_first_click_deco()
{
    TrackOnce("first_click_deco");
}

void ShuShuSDK::Track_Dbg_hotupd_end(int old_data_version, int new_data_version, const std::string& end_types,
                                     std::vector<std::string> bundle_list)
{
    // Both versions pass through DataVersion, so the event holds them combined with the build's
    // number and not as the bare bundle versions the caller gave.
    Track("Dbg_hotupd_end", Properties({{"old_data_version", DataVersion(old_data_version)},
                                        {"new_data_version", DataVersion(new_data_version)},
                                        {"end_types", end_types},
                                        {"bundle_list", std::move(bundle_list)}}));
}

// ---- Adverts and the shop

void ShuShuSDK::Track_ads_reward(const std::string& ads_type, double revenue)
{
    // Has the same properties as ads_insert, so the two kinds of advert differ in the event name
    // alone. The revenue goes out without a currency.
    Track("ads_reward", Properties({{"ads_type", ads_type}, {"revenue", revenue}}));
}

void ShuShuSDK::Track_ads_insert(const std::string& ads_type, double revenue)
{
    Track("ads_insert", Properties({{"ads_type", ads_type}, {"revenue", revenue}}));
}

void ShuShuSDK::Track_Purchase(const std::string& goods_id, bool if_first, float pay_amount,
                               const std::string& pay_currency)
{
    // The amount is sent unconverted beside its currency, so amounts can be added up only within
    // one currency.
    Track("Purchase", Properties({{"goods_id", goods_id},
                                  {"if_first", if_first},
                                  {"pay_amount", pay_amount},
                                  {"pay_currency", pay_currency}}));
}

void ShuShuSDK::Track_bp_progress(const std::string& bp_progress_type, int progress_num)
{
    Track("bp_progress", Properties({{"bp_progress_type", bp_progress_type}, {"progress_num", progress_num}}));
}

void ShuShuSDK::Track_get_item_source(const std::string& source, int itemId, int value)
{
    Track("get_item_source", Properties({{"source", source}, {"itemId", itemId}, {"value", value}}));
}

void ShuShuSDK::Track_RateUs(const std::string& progress)
{
    Track("rate_us", Properties({{"progress", progress}}));
}

// ---- The board

void ShuShuSDK::Track_Unlock_chain(const std::string& chain_id)
{
    Track("Unlock_chain", Properties({{"chain_id", chain_id}}));
}

void ShuShuSDK::Track_Unlock_storage_space(int storage_space_num)
{
    // The number comes from the caller; nothing is counted here.
    Track("Unlock_storage_space", Properties({{"storage_space_num", storage_space_num}}));
}

void ShuShuSDK::Track_Unlock_container(int container_id, int container_level)
{
    Track("Unlock_container", Properties({{"container_id", container_id}, {"container_level", container_level}}));
}

void ShuShuSDK::Track_Unlock_space(int space_num_after, const std::string& space_id)
{
    Track("Unlock_space", Properties({{"space_num_after", space_num_after}, {"space_id", space_id}}));
}

void ShuShuSDK::Track_Unlock_book(int item_id)
{
    Track("Unlock_book", Properties({{"item_id", item_id}}));
}

void ShuShuSDK::Track_task_finish(int task_id, const std::string& task_type, int task_difficulty)
{
    Track("task_finish",
          Properties({{"task_id", task_id}, {"task_type", task_type}, {"task_difficulty", task_difficulty}}));
}

void ShuShuSDK::Track_disuse_tree(int groupId, const std::string& state, const std::string& type)
{
    Track("disuse_tree", Properties({{"groupId", groupId}, {"state", state}, {"type", type}}));
}

void ShuShuSDK::Track_side_quest(int task_id, const std::string& state)
{
    Track("side_quest", Properties({{"task_id", task_id}, {"state", state}}));
}

void ShuShuSDK::Track_AddBubble(int goodID, const std::string& goodName)
{
    Track("AddBubble", Properties({{"GoodID", goodID}, {"GoodName", goodName}}));
}

void ShuShuSDK::Track_OpenBubble(int goodID, const std::string& goodName, int adsOpen, int diamondOpen, int value)
{
    // The last three arguments are all ints, so swapped ones still compile. Their order must match
    // the declaration.
    Track("OpenBubble", Properties({{"GoodID", goodID},
                                    {"GoodName", goodName},
                                    {"AdsOpen", adsOpen},
                                    {"DiamondOpen", diamondOpen},
                                    {"Value", value}}));
}

// Numbers the first merges of a save and sends each with its number, until the limit is reached.
void ShuShuSDK::Track_first_merge()
{
    // Has the form of the keys TrackOnce builds, so passing "first_merge" to TrackOnce would share
    // this entry.
    constexpr char Key[] = "Track_first_merge";
    constexpr int TrackedMerges = 4;
    // With 3 stored this is 4, which is saved and sent. With 4 stored it is 5, and the method
    // returns without writing, so the counter stops at 4 and doesn't grow with later merges.
    const int times = DB::GetInt(Key) + 1;
    if (times > TrackedMerges)
        return;
    DB::SetInt(Key, times);
    Track("first_merge", Properties({{"times", times}}));
}

// ---- Events and side games

void ShuShuSDK::Track_SignDay(int day)
{
    Track("sign_day", Properties({{"day", day}}));
}

void ShuShuSDK::Track_SignWeek(int week)
{
    Track("sign_week", Properties({{"week", week}}));
}

void ShuShuSDK::Track_TaskDailyReward(int index)
{
    Track("TaskDailyReward", Properties({{"index", index}}));
}

void ShuShuSDK::Track_CardPackage(int packageId)
{
    // The event is named after opening the package, and Track_CardBox's after buying the box;
    // searching for the method names won't find them.
    Track("card_open_package", Properties({{"packageId", packageId}}));
}

void ShuShuSDK::Track_CardGroupFinish(int groupId)
{
    Track("card_group_finish", Properties({{"groupId", groupId}}));
}

void ShuShuSDK::Track_CardSeasonFinish()
{
    Track("card_season_finish");
}

void ShuShuSDK::Track_CardBox(int boxId)
{
    Track("card_buy_box", Properties({{"boxId", boxId}}));
}

void ShuShuSDK::Track_LittleGame_Start(const std::string& name)
{
    Track("LittleGameStart", Properties({{"Name", name}}));
}

void ShuShuSDK::Track_LittleGame_Settlement(const std::string& name)
{
    Track("LittleGameSettlement", Properties({{"Name", name}}));
}

void ShuShuSDK::Track_LittleGame_UnlockGift(int itemId)
{
    Track("LittleGameUnlockGift", Properties({{"itemId", itemId}}));
}

void ShuShuSDK::Track_LittleGame_CollectItem(int itemId)
{
    Track("LittleGameCollectItem", Properties({{"itemId", itemId}}));
}

void ShuShuSDK::Track_Puzzle_Progress(int puzzleId, int progress)
{
    // The puzzle goes out as plain "id", unlike the other ids here, which carry a longer name.
    Track("PuzzleProgress", Properties({{"id", puzzleId}, {"progress", progress}}));
}

void ShuShuSDK::Track_hd_progress(const std::string& progress_id, int progress_complete, int ranking)
{
    Track("hd_progress",
          Properties({{"progress_id", progress_id}, {"progress_complete", progress_complete}, {"ranking", ranking}}));
}

void ShuShuSDK::Track_bingo_commit(int skinId, int groupIndex, int roundIndex, int bingoLine, int bingoDiagonal,
                                   int bingoAll)
{
    // Six ints in a row: the compiler can't notice a mix-up, so callers must keep to the order of
    // the declaration.
    Track("bingo_commit", Properties({{"skinId", skinId},
                                      {"groupIndex", groupIndex},
                                      {"roundIndex", roundIndex},
                                      {"bingoLine", bingoLine},
                                      {"bingoDiagonal", bingoDiagonal},
                                      {"bingoAll", bingoAll}}));
}

void ShuShuSDK::Track_LittleGame_Progress(const std::string& name, float progress)
{
    // The progress is sent as text with one decimal, so 12.34 becomes "12.3". Sending the float
    // itself would change the property's type.
    Track("LittleGameProgress", Properties({{"Name", name}, {"Progress", Format("{0:F1}", progress)}}));
}

// The caller chooses the property names here; they pass through unchanged.
void ShuShuSDK::TrackPetStageFinish(AnalyticsData properties)
{
    Track("PetStageFinish", std::move(properties));
}

} // namespace fernhill
