/*
 * Answers what analytics asks about the player: whether a profile is loaded, which streams are
 * wanted, and which properties accompany events, level-ups, logins and the user record. The
 * property sets start from live values, and three of them add totals from tables that map a
 * property to a key of the save store. The user and level-up sets dereference the current user
 * untested, so IsLoaded must hold before they are built.
 */
#include "game/core/services/PlayerAnalytics.h"

#include "bundles/GameBundleManager.h"
#include "engine/base/values/Text.h"
#include "framework/app/GameApp.h"
#include "game/core/app/hubs/PlayerFacts.h"
#include "game/core/debug/DebugSwitch.h"
#include "game/core/player/GlobalVars.h"
#include "game/core/player/LocalUser.h"
#include "game/core/states/MapState.h"
#include "game/core/tables/ModuleSwitch.h"
#include "services/analytics/ShuShuSDK.h"

namespace fernhill {

namespace {

// A property that is a number of the save store.
struct Saved {
    // The first name goes out with the data, the second is looked up in the store. They needn't
    // resemble each other, so change either only with its own counterpart in mind.
    const char *property, *key;
};

// The coin properties read Star keys here, in line with current_coin, which LevelUpProperties
// takes from Star().
constexpr Saved LevelUpTotals[] = {
    {"total_get_energy", "TotalGetEnergy"},
    {"total_spend_enery", "TotalSpendEnergy"},
    {"total_get_free_diamond", "TotalGetFreeDiamond"},
    {"total_get_ads_diamond", "TotalGetAdsDiamond"},
    {"total_buy_diamond", "TotalBuyDiamond"},
    {"total_spend_diamond", "TotalSpendDiamond"},
    {"total_buy_energy", "TotalBuyEnergy"},
    {"total_get_ads_energy", "TotalGetAdsEnergy"},
    {"total_ads_count", "TotalAdsCount"},
    {"total_buy_coin", "TotalBuyStar"},
    {"total_coin", "TotalGetStars"},
    {"total_get_free_coin", "TotalGetFreeStar"},
    {"total_get_ads_coin", "TotalGetAdsStar"},
};

// Unlike the level-up table, this one has separate keys for coins and for stars.
constexpr Saved UserTotals[] = {
    {"total_cost_diamond", "TotalCostDiamond"},  {"total_get_diamond", "TotalGetDiamond"},
    {"total_cost_coins", "TotalCostCoins"},      {"total_get_coins", "TotalGetCoins"},
    {"total_cost_stars", "TotalCostStars"},      {"total_get_stars", "TotalGetStars"},
    {"total_complete_tasks", "TotalFinishTask"},
};

constexpr Saved LoginTotals[] = {
    {"total_race_count", "TotalRaceJoin"},       {"total_complete_race", "TotalRaceReward"},
    {"bug_flash_sale_times", "TotalFlashSales"}, {"get_air_ballen_times", "TotalHotAirBalloon"},
    {"open_bubble_times", "TotalOpenBubbles"},
};

// Reads the store at each call, so the totals are those of the moment. A property that is already
// in the data is overwritten.
void AddSaved(AnalyticsData& data, std::span<const Saved> numbers)
{
    for (const auto& [property, key] : numbers)
        data[property] = DB::GetLong(key);
}

// An empty value leaves the property out instead of sending 0, which keeps "unknown" apart from
// "none". The cast turns a bool into 0 or 1.
template <class Number>
void AddIfKnown(AnalyticsData& data, const char* property, std::optional<Number> value)
{
    if (value)
        data[property] = int(*value);
}

const PlayerFacts& Facts()
{
    return *PlayerFacts::Instance;
}

} // namespace

bool PlayerAnalytics::IsLoaded() const
{
    // True as soon as there is a current user; before that, the property sets that read the user
    // can't be built.
    return bool(LocalUser::Current());
}

bool PlayerAnalytics::IsOnMap() const
{
    // The profile is tested first, so the map isn't asked while there is no user.
    return IsLoaded() && MapState::IsInitOver();
}

bool PlayerAnalytics::WantsProductAnalytics() const
{
    // The switch is read at each call rather than kept, so a change takes effect with the next
    // question.
    return ModuleSwitch::Instance->ThinkingAnalytics.IsActive();
}

bool PlayerAnalytics::WantsResourceChanges() const
{
    // Has a switch of its own, so resource changes can be off while product analytics is on.
    return ModuleSwitch::Instance->ThinkingAnalyticsOptimize.IsActive();
}

bool PlayerAnalytics::WantsLog() const
{
    return DebugSwitch::Instance->ShowThinkAnalyticsLog;
}

float PlayerAnalytics::TotalPurchase() const
{
    return Facts().TotalPurchase();
}

int PlayerAnalytics::PurchaseCount() const
{
    return Facts().PurchaseCount();
}

bool PlayerAnalytics::IsEarlyPurchaseUser() const
{
    return Facts().IsEarlyPurchaseUser();
}

void PlayerAnalytics::CountRewardedAdvert()
{
    // Reads the total and writes it back one higher, 4 becoming 5; needs a loaded user.
    LocalUser::Current()->SetTotalAdsCount(LocalUser::Current()->TotalAdsCount() + 1);
}

AnalyticsData PlayerAnalytics::EventProperties() const
{
    // curr_pay adds up configured prices, while total_pay_usd in LevelUpProperties comes from
    // TotalPurchase, so the two can differ.
    AnalyticsData data = Properties({{"curr_pay", Facts().TotalPayByConfigPrice()},
                                     {"pay_times", PurchaseCount()},
                                     {"curr_level", Facts().MergeLevel()},
                                     {"curr_energy", Facts().HeartCount()}});
    // Both are missing from the event while their value is unknown.
    AddIfKnown(data, "curr_energy_state", Facts().IsEnergyBoosterOpen());
    AddIfKnown(data, "card_season_star", Facts().CardSeasonStars());
    data["client_version"] = GameApp::Version();
    data["data_version"] = ShuShuSDK::DataVersion(GameBundleManager::LocalBundleVersionRealNum());
    return data;
}

AnalyticsData PlayerAnalytics::LevelUpProperties() const
{
    const LocalUser& user = *LocalUser::Current();
    // An unknown material count is sent as 0 here, whereas UserProperties leaves it out.
    AnalyticsData data = Properties({{"current_diamond", user.Diamond()},
                                     {"current_energy", Facts().HeartCount()},
                                     {"current_coin", user.Star()},
                                     {"total_pay_usd", TotalPurchase()},
                                     {"total_pay_count", PurchaseCount()},
                                     {"current_material_num", Facts().MaterialCount().value_or(0)}});
    AddSaved(data, LevelUpTotals);
    // Has to come after the last addition: a property added below this loop would keep its number
    // type.
    for (auto& [name, value] : data)
        value = AnalyticsText(value); // the service's reports expect texts here
    return data;
}

AnalyticsData PlayerAnalytics::UserProperties() const
{
    const LocalUser& user = *LocalUser::Current();
    AnalyticsData data = Properties({{"device_id", GlobalVars::GetDeviceId()},
                                     {"client_version", GameApp::Version()},
                                     {"player_name", user.NickName()},
                                     {"total_pay", Facts().TotalPayByConfigPrice()},
                                     {"curr_level", user.MergeLevel()},
                                     {"power", Facts().HeartCount()},
                                     {"coins", user.Star()},
                                     {"diamond", user.Diamond()},
                                     {"UnlockBuildingAllNum", Facts().OwnedVariants()},
                                     {"UnlockBuildingPosNum", Facts().OwnedBuildings()},
                                     {"MissionProgress", user.MissionProgress()}});
    AddIfKnown(data, "MaterialNum", Facts().MaterialCount());
    // These totals stay numbers, unlike those of LevelUpProperties.
    AddSaved(data, UserTotals);
    return data;
}

AnalyticsData PlayerAnalytics::LoginProperties() const
{
    // Takes its values from the app's login counters and the store, so unlike the user and
    // level-up sets it doesn't touch the current user.
    AnalyticsData data =
        Properties({{"series_login", GameApp::ContinuousLoginCount}, {"total_login", GameApp::TotalLoginCount}});
    AddSaved(data, LoginTotals);
    return data;
}

} // namespace fernhill
