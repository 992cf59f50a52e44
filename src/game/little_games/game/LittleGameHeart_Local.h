#pragma once

#include "game/board/rewards/EnergyRefill.h"
#include "game/little_games/game/LittleGameHeart.h"

namespace fernhill {

// A game's own energy. It refills up to its maximum, also while the program is closed, and is saved under the game's
// name.
class LittleGameHeart_Local final : public LittleGameHeart {
public:
    explicit LittleGameHeart_Local(const LittleGameConfig& config);

    int HeartCount() const override { return m_heartCount; }
    void SetHeartCount(int count) override;
    bool CanUseHeart(int count) const override { return m_heartCount >= count; }
    void UseHeart(const std::string& resource, int count, bool refresh) override;
    void AddHeart(int count, const std::string& resource, bool refresh) override;
    bool IsFullHeart() const override { return m_heartCount >= m_maxCount; }
    std::string GetHeartTimeStr() const override;

    void LoadHeart() override;
    void Update() override;
    void PerDayLogic() override;
    void Clear() override;

    int GetBuyPrice() const override; // the first purchases of a game are free
    int GetBuyGetCount() const override;
    void OnBuyHeart() override;
    std::string GetAdsLogicPoint() const override { return "LittleGameAddHeart"; }
    ShowResult GetAdsResult() const override;
    int GetAdsHeartCount() const override { return m_config.adsCount; }
    void OnWatchAds() override;

    // --- Nobody uses these yet: for a window that counts down to full energy, and statistics.
    std::string GetHeartStr() const;
    int HeartOnLogin() const { return m_heartOnLogin; }
    int GetFullHeartTime() const;                      // seconds
    int GetBuyCount() const { return m_addHeartTime; } // today's price step
    bool CanWatchAds() const;
    bool LoadedHeart() const { return m_loadedHeart; }
    int MaxCount() const { return m_maxCount; } // 0 until it is loaded

private:
    const LittleGameHeartConfig::HeartPrice& Price() const;
    void CatchUp();
    void OnCountChanged(bool refresh);
    void Track(const std::string& reason, const char* way, int count, int submitValue) const;

    const std::string m_name;
    const LittleGameHeartConfig& m_config;
    const EnergyRefill m_refill;
    int m_heartCount = 0, m_maxCount = 0, m_heartOnLogin = 0;
    bool m_loadedHeart = false;
    int m_buyTimes = 0;     // in this game
    int m_addHeartTime = 0; // today's price step
    int m_watchAdsTime = 0; // today
};

} // namespace fernhill
