/*
 * Sets up the player's saved progress and currencies and books the changes to them. At the start,
 * progress and map are brought into line with the tables before missing balances are filled from
 * the defaults. A change of money updates the balance, and for diamonds and stars also running
 * totals, then Report sends it to analytics. Report comes last because it is given the balance
 * after the change. AddDiamond sends no message of its own; RefreshAddDiamond is there for that.
 */
#include "game/core/player/LocalUser.h"

#include "engine/base/values/Text.h"
#include "framework/app/GameApp.h"
#include "game/core/app/MessageName.h"
#include "game/core/app/hubs/PlayerFacts.h"
#include "game/core/tables/MapTables.h"
#include "game/core/tables/MergeAppSettingData.h"
#include "game/core/tables/TileMatchTables.h"
#include "game/core/text/Localization.h"
#include "services/analytics/ShuShuSDK.h"

namespace fernhill {

namespace {

// Takes a negative count too, which is how the Use methods lower a balance.
void Count(std::string_view key, int count)
{
    DB::SetInt(key, DB::GetInt(key) + count);
}

// The running totals of stars gained are kept as longs, while the balance itself is an int.
void CountLong(std::string_view key, int count)
{
    DB::SetLong(key, DB::GetLong(key) + count);
}

// "TotalGetAdsDiamond", "TotalBuyDiamond" or "TotalGetFreeDiamond".
std::string TotalBySource(const std::string& source, std::string_view currency)
{
    // The mark may stand anywhere in the source, and "Ads:" wins over "Payment:". For diamonds,
    // "Ads:Shop" gives "TotalGetAdsDiamond" and "DailyReward" gives "TotalGetFreeDiamond".
    const auto has = [&](std::string_view part) { return source.find(part) != std::string::npos; };
    return Format("Total{0}{1}", has("Ads:") ? "GetAds" : has("Payment:") ? "Buy" : "GetFree", currency);
}

// A currency has two names in the statistics: one for resource changes, one for design events.
struct Currency {
    const char *resource, *name;
};
constexpr Currency Diamonds{"Diamond", "Diamond"}, Stars{"Star", "Stars"}, TileCoins{"TileCoin", "TileCoin"},
    BingoPoints{"Bingo", "Bingo"};

void Report(bool gets, Currency currency, int count, const std::string& source, int balance)
{
    const std::string event = gets ? "Resources:Get:" : "Resources:Cost:";
    // Two design events go out, one for the sum and one by source: stars from "DailyReward" give
    // "Resources:Get:TotalStars" and "Resources:Get:Stars:DailyReward". A blank source becomes
    // "Empty" in the second, while the resource change below gets it unchanged.
    AnalyticsManager::LogEvent<AnalyticsGA>(Format("{0}Total{1}", event, currency.name), count);
    AnalyticsManager::LogEvent<AnalyticsGA>(
        Format("{0}{1}:{2}", event, currency.name, IsBlank(source) ? "Empty" : source), count);
    ShuShuSDK::Track_resource_change(currency.resource, source, gets ? "Add" : "Use", count, balance);
}

} // namespace

// ---- The start

LocalUser::LocalUser()
{
    AnswerOthers();
    RepairProgress();
    ChooseMap();
    GiveStart();
}

void LocalUser::RepairProgress()
{
    constexpr int MissionsPerChapter = 1000, LowestMission = 1001;
    const int mission = MissionProgress();
    // The chapter is the thousands part: mission 3012 belongs to chapter 3. If the last chapter is
    // 2, or the number is below 1001, the player goes back to 1001.
    if (mission < LowestMission || mission / MissionsPerChapter > PlayerFacts::Instance->LastChapter())
        SetMissionProgress(LowestMission);
}

void LocalUser::ChooseMap()
{
    // A new map is taken first, but must still pass the check below: if it isn't among the active
    // maps, the first active one replaces it. With no active maps, the choice stays as it is.
    if (const int newMap = NewMapId())
        SetLastViewMapId(newMap);
    const std::vector<int>& maps = GameMapSettingData::Instance->activeMaps;
    if (!maps.empty() && (!DB::HasKey("LastViewMapId") || std::ranges::find(maps, LastViewMapId()) == maps.end()))
        SetLastViewMapId(maps.front());
}

void LocalUser::GiveStart()
{
    const MergeAppSettingData& settings = *MergeAppSettingData::Instance;
    // The missing key marks a player without a balance, so one who has spent everything down to 0
    // isn't given the start amount again. A default below 1 writes no key, as AddDiamond returns
    // early.
    if (!DB::HasKey("UserDiamond"))
        AddDiamond(settings.DefaultDiamond, "Default");
    if (!DB::HasKey("UserStar"))
        AddStar(settings.DefaultStar, "Default", false);
    if (!DB::HasKey("TileCoin"))
        AddTileCoin(TileMatchConfig::Instance->tileCoin, "Default");
    if (!GameApp::isVersionNewUser) {
        DB::SetInt("UpgradeNoFtue", 1);
        SetFreeCDChance(0);
    }
}

void LocalUser::AnswerOthers()
{
    // The functions read the value when they are called, not now, so they can be handed out before
    // the rest of the start has run.
    PlayerFacts::Instance->MergeLevel.Fill(*this, [this] { return MergeLevel(); });
    PlayerFacts::Instance->EnergyBubbleGenTimes.Fill(*this, [this] { return EnergyBubbleGenTimes(); });
}

int LocalUser::FreeCDChance() const
{
    // The table's value holds until a chance is saved.
    return DB::GetInt("FreeCDChance", MergeAppSettingData::Instance->FreeCdChance);
}

// ---- Names

void LocalUser::SetNickName(const std::string& name)
{
    DB::SetString("DisplayName", name);
    ShuShuSDK::SetUser_player_name(name);
}

bool LocalUser::IsDefaultName() const
{
    const std::string name = NickName();
    return name.empty() || name.find("User") != std::string::npos;
}

std::string LocalUser::GetDisplayName() const
{
    const std::string name = NickName();
    // A player who still has the default name is told apart by the short id: "482" is shown as
    // "User482".
    if (name == DefaultName && DB::HasKey("UserShortId"))
        return "User" + DB::GetString("UserShortId");
    return name.empty() ? DefaultName : name;
}

std::string LocalUser::ParrotName() const
{
    return DB::GetString("ParrotName", Localization::Get("ParrotDefaultName"));
}

// ---- Money

void LocalUser::AddDiamond(int count, const std::string& source)
{
    // Zero and negative counts leave no trace, neither in the totals nor in analytics.
    if (count < 1)
        return;
    Count("UserDiamond", count);
    Count("TotalGetDiamond", count);
    Count(TotalBySource(source, "Diamond"), count);
    Report(true, Diamonds, count, source, Diamond());
}

bool LocalUser::UseDiamond(int count, const std::string& source)
{
    // In develop mode a negative count passes and works backwards: -50 raises the balance by 50
    // and lowers the spending totals by 50.
    if (Diamond() < count || (count < 0 && !GameApp::DevelopMode()))
        return false;
    // A price of zero succeeds without a message or a report.
    if (count == 0)
        return true;
    Count("UserDiamond", -count);
    for (const char* total : {"PerDayUseDiamond", "TotalSpendDiamond", "TotalCostDiamond"})
        Count(total, count);
    RefreshUseDiamond(count);
    OnUseDiamond(count);
    Report(false, Diamonds, count, source, Diamond());
    return true;
}

void LocalUser::AddStar(int count, const std::string& source, bool refresh)
{
    if (count < 1)
        return;
    Count("UserStar", count);
    CountLong("TotalGetStars", count);
    CountLong(TotalBySource(source, "Star"), count);
    if (refresh)
        RefreshAddStar(0);
    OnAddStar(count);
    Report(true, Stars, count, source, Star());
}

bool LocalUser::UseStar(int count, const std::string& source)
{
    // False means that nothing was taken, so a caller must hand out the goods only on true.
    if (Star() < count || (count < 0 && !GameApp::DevelopMode()))
        return false;
    Count("UserStar", -count);
    Count("TotalCostStars", count);
    RefreshUseStar(0);
    Report(false, Stars, count, source, Star());
    return true;
}

void LocalUser::AddTileCoin(int count, const std::string& source)
{
    Count("TileCoin", count);
    // The message carries no amount, so the balance has to be changed before it is sent.
    MessageCenter::SendMessage(MessageName::ON_TILE_COIN_CHANGE);
    Report(true, TileCoins, count, source, TileCoin());
}

bool LocalUser::UseTileCoin(int count, const std::string& source)
{
    // Having exactly enough is accepted: 10 coins pay a price of 10 and leave 0.
    if (TileCoin() < count)
        return false;
    Count("TileCoin", -count);
    MessageCenter::SendMessage(MessageName::ON_TILE_COIN_CHANGE);
    Report(false, TileCoins, count, source, TileCoin());
    return true;
}

void LocalUser::AddBingo(int count, const std::string& source)
{
    if (count < 1)
        return;
    // Only the balance is kept here, with no running totals and no message.
    Count("Bingo", count);
    Report(true, BingoPoints, count, source, Bingo());
}

void LocalUser::RefreshAddDiamond(int addCount)
{
    // The count only tells listeners how much was added; the balance isn't touched here.
    MessageCenter::SendMessage(MessageName::ON_DIAMOND_ADD, addCount);
}
void LocalUser::RefreshUseDiamond(int useCount)
{
    MessageCenter::SendMessage(MessageName::ON_DIAMOND_USE, useCount);
}
void LocalUser::RefreshAddStar(int addCount)
{
    MessageCenter::SendMessage(MessageName::ON_STAR_ADD, addCount);
}
void LocalUser::RefreshUseStar(int useCount)
{
    MessageCenter::SendMessage(MessageName::ON_STAR_USE, useCount);
}

} // namespace fernhill
