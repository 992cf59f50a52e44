#pragma once

#include "engine/base/calls/Ref.h"
#include "framework/Engine.h"
#include "framework/wiring/Instance.h"
#include "services/ShowResult.h"

namespace fernhill {

// The player's energy. It refills up to the maximum, also while the game is closed; rewards may take it above.
// Sources say why it changes: "EnergyItem", "Diamond:Buy", "Ads:".
class HeartManager final : public Single<HeartManager>, public Object {
public:
    static constexpr char KEY_HEART_COUNTDOWN[] = "HeartCountdown";    // until the next point
    static constexpr char KEY_FULL_COUNTDOWN[] = "HeartFullCountdown"; // until the maximum
    static constexpr char KEY_INFINITE_ENERGY[] = "KeyInfiniteEnergy";

    HeartManager(); // loads, and adds what came back meanwhile
    void Update();
    void Save();
    static void PerDayLogic(); // prices and adverts start anew

    // --- The count. `refresh` sends ON_HEART_CHANGE.
    int HeartCount() const { return m_heartCount; }
    static int CurrentOrSavedCount(); // also before the manager exists
    void SetHeartCount(int count) { m_heartCount = count; }
    int MaxCount() const { return m_maxCount; }
    bool IsFullHeart() const { return m_heartCount >= m_maxCount; }
    bool CanUseHeart(int count) const { return m_heartCount >= count || HasInfiniteEnergy(); }
    void AddHeart(int count, const std::string& resource, bool refresh);
    void UseHeart(const std::string& resource, int count, bool refresh); // the caller has asked CanUseHeart
    void RefreshMaxHeart();                                              // after the battle pass has changed
    void RefreshHeart() const;

    bool HasInfiniteEnergy() const;
    void StartInfiniteEnergy(); // or extends it

    // --- For displays
    std::string GetHeartTimeStr() const; // until the next point
    std::string GetInfiniteEnergyStr() const;

    // --- Buying with diamonds
    int GetBuyPrice() const;
    int GetBuyGetCount() const;
    int GetBuyCount() const; // today's price step
    int BuyTimes() const;    // purchases in the player's life
    void SetBuyTimes(int times);
    void OnBuyHeart();

    // --- Adverts
    int WatchAdsTime() const; // today
    bool IsDoubleTime() const { return WatchAdsTime() % 2 == 1; }
    std::string GetAdsLogicPoint() const { return IsDoubleTime() ? "AddHeartDouble" : "AddHeart"; }
    ShowResult GetAdsResult() const;
    int GetAdsHeartCount(bool plus) const;
    void OnWatchAds();

    // --- Nobody uses these yet: for a window that counts down to full energy, and statistics.
    int HeartOnLogin() const { return m_heartOnLogin; } // before the offline refill
    std::string GetHeartStr() const;
    int GetFullHeartTime() const; // seconds
    bool CanWatchAds() const;
    int PerDayUseHeart() const { return m_perdayUseHeart; } // times that energy was spent
    int TotalGetEnergy() const;                             // these four in the player's life
    int TotalSpendEnergy() const;
    int TotalBuyEnergy() const;
    int TotalGetAdsEnergy() const;

private:
    void LoadHeart();
    void CatchUp();
    void OnCountChanged(bool refresh);
    int SecondsToFull() const; // if the refill began now

    int m_heartCount = 0, m_maxCount = 0, m_heartOnLogin = 0;
    int m_perdayUseHeart = 0;
    std::optional<double> m_lastUseTime; // of a change that is not yet in the save store
};

} // namespace fernhill
