#pragma once

#include "engine/base/calls/Signal.h"
#include "framework/save/DB.h"
#include "framework/wiring/Instance.h"

namespace fernhill {

struct MergeReward;

// The player's names, level and currencies. Each value has its own key in the save store and is written there at once.
// Every gain or expense names its source for analytics: "DailyReward", "Ads:Shop", "Payment:Gift".
class LocalUser final : public Single<LocalUser>, public Object {
public:
    static const InstancePtr<LocalUser>& Current() { return Instance; }

    LocalUser(); // gives a new player the starting values

    // --- Names
    std::string NickName() const { return DB::GetString("DisplayName", DefaultName); }
    void SetNickName(const std::string& name);
    bool IsDefaultName() const;         // the player has chosen none
    std::string GetDisplayName() const; // never empty

    std::string ParrotName() const;
    void SetParrotName(const std::string& name) { DB::SetString("ParrotName", name); }
    std::string Restaurant5DoorName() const { return DB::GetString("Restaurant5DoorName", "RESTAURANT"); }
    void SetRestaurant5DoorName(const std::string& name) { DB::SetString("Restaurant5DoorName", name); }

    // Whether the story has reached the point where the player names them.
    bool GiveParrotName() const { return DB::HasKey("DB_GiveParrotName"); }
    void SetGiveParrotName() { DB::SetInt("DB_GiveParrotName", 1); }
    bool GiveRestaurantName() const { return DB::HasKey("DB_GiveRestaurantName"); }
    void SetGiveRestaurantName() { DB::SetInt("DB_GiveRestaurantName", 1); }

    // --- Money. Spending is refused when there isn't enough; in develop mode, a negative price is a gift.
    int Diamond() const { return DB::GetInt("UserDiamond"); }
    void AddDiamond(int count, const std::string& source); // displays follow RefreshAddDiamond
    bool UseDiamond(int count, const std::string& source);
    int Star() const { return DB::GetInt("UserStar"); }
    int GetStar() const { return Star(); }
    void AddStar(int count, const std::string& source, bool refresh);
    bool UseStar(int count, const std::string& source);
    int TileCoin() const { return DB::GetInt("TileCoin"); }
    void AddTileCoin(int count, const std::string& source);
    bool UseTileCoin(int count, const std::string& source);
    int Bingo() const { return DB::GetInt("Bingo"); }
    void SetBingo(int points) { DB::SetInt("Bingo", points); }
    void AddBingo(int count, const std::string& source);

    Signal<int> OnUseDiamond, OnAddStar;

    // These notify the displays.
    void RefreshAddDiamond(int addCount);
    void RefreshUseDiamond(int useCount);
    void RefreshAddStar(int addCount);
    void RefreshUseStar(int useCount);

    // --- Experience and level
    int MergeLevel() const { return DB::GetInt("MergeLevel", 1); }
    int MergeExp() const { return DB::GetInt("MergeExp"); }             // within the level
    int GetCurrentLevelTotalExp() const;                                // since the first one
    void AddMergeExp(int exp, const std::string& source, bool refresh); // may be enough for several levels

    // --- Collected on the board
    int Gold() const { return DB::GetInt("Gold"); }
    void SetGold(int count) { DB::SetInt("Gold", count); }
    int Silver() const { return DB::GetInt("Silver"); }
    void SetSilver(int count) { DB::SetInt("Silver", count); }
    int Copper() const { return DB::GetInt("Copper"); }
    void SetCopper(int count) { DB::SetInt("Copper", count); }

    // --- How far the player is
    static constexpr int FirstMission = 40001;
    int MissionProgress() const { return DB::GetInt("MissionProgress", FirstMission); } // thousands = chapter
    void SetMissionProgress(int mission) { DB::SetInt("MissionProgress", mission); }
    std::string MissionFinished() const { return DB::GetString("MissionFinished"); }
    void SetMissionFinished(const std::string& missions) { DB::SetString("MissionFinished", missions); }
    bool FinishMainChapter() const { return DB::GetInt("FinishMainChapter") == 1; }
    void SetFinishMainChapter(bool finished) { DB::SetInt("FinishMainChapter", finished); }
    int LastViewMapId() const { return DB::GetInt("LastViewMapId"); }
    void SetLastViewMapId(int map) { DB::SetInt("LastViewMapId", map); }
    int NewMapId() const { return DB::GetInt("NewMapId"); } // just opened and shown next; 0 = none

    // --- What is free now and then
    int FreeCDChance() const; // free skips of a producer's cooldown
    void SetFreeCDChance(int chances) { DB::SetInt("FreeCDChance", chances); }
    int BubbleFreeTimes() const { return DB::GetInt("BubbleFreeTimes"); } // bubbles opened for free
    void SetBubbleFreeTimes(int times) { DB::SetInt("BubbleFreeTimes", times); }
    int EnergyBubbleGenTimes() const { return DB::GetInt("EnergyBubbleGenTimes"); } // on this login day
    void SetEnergyBubbleGenTimes(int times) { DB::SetInt("EnergyBubbleGenTimes", times); }
    bool UsedInfiniteHeart() const { return DB::GetInt("UsedInfiniteHeart") == 1; }
    void SetUsedInfiniteHeart(bool used) { DB::SetInt("UsedInfiniteHeart", used); }
    int TotalAdsCount() const { return DB::GetInt("TotalAdsCount"); } // adverts watched for a reward
    void SetTotalAdsCount(int count) { DB::SetInt("TotalAdsCount", count); }

    // --- Nobody uses these yet: for tools that change a save's orders, and a map that is shown as soon as it opens.
    std::string CurrentTasks() const { return DB::GetString("CurrentTasks"); } // the orders' record
    void SetCurrentTasks(const std::string& tasks) { DB::SetString("CurrentTasks", tasks); }
    void SetNewMapId(int map) { DB::SetInt("NewMapId", map); }

private:
    static constexpr char DefaultName[] = "User0";
    static constexpr char LoggedExpStep[] = "TempLastLogExpStep";

    void RepairProgress();
    void ChooseMap();
    void GiveStart();
    void AnswerOthers();

    bool TryLevelUp(std::vector<MergeReward>& rewards);
    void OnLevelUp(int level);
    void LogLevelUp(int level);
    void TryLogLevelEvent() const;
};

} // namespace fernhill
