#pragma once

#include "framework/Engine.h"
#include "game/core/tables/LittleGameSettingData.h"
#include "services/ShowResult.h"

#include <memory>
#include <string>

namespace fernhill {

// The energy that a little game is played with: its own, or the player's.
class LittleGameHeart : public Object {
public:
    // --- The count. `refresh` announces the change.
    virtual int HeartCount() const = 0;
    virtual void SetHeartCount(int count) = 0;
    virtual bool CanUseHeart(int count) const = 0;
    virtual void UseHeart(const std::string& resource, int count, bool refresh) = 0;
    virtual void AddHeart(int count, const std::string& resource, bool refresh) = 0;
    virtual bool IsFullHeart() const = 0;
    virtual std::string GetHeartTimeStr() const = 0; // until the next point

    // --- Its life
    virtual void LoadHeart() = 0; // adds what came back meanwhile
    virtual void Update() = 0;
    virtual void PerDayLogic() = 0;
    virtual void Clear() = 0; // the game is over

    // --- Refills
    virtual int GetBuyPrice() const = 0; // in diamonds
    virtual int GetBuyGetCount() const = 0;
    virtual void OnBuyHeart() = 0;
    virtual std::string GetAdsLogicPoint() const = 0;
    virtual ShowResult GetAdsResult() const = 0;
    virtual int GetAdsHeartCount() const = 0;
    virtual void OnWatchAds() = 0;
};

// The player's own energy.
class LittleGameHeart_Global final : public LittleGameHeart {
public:
    int HeartCount() const override;
    void SetHeartCount(int count) override;
    bool CanUseHeart(int count) const override;
    void UseHeart(const std::string& resource, int count, bool refresh) override;
    void AddHeart(int count, const std::string& resource, bool refresh) override;
    bool IsFullHeart() const override;
    std::string GetHeartTimeStr() const override;

    void LoadHeart() override {} // it lives on by itself
    void Update() override {}
    void PerDayLogic() override {}
    void Clear() override {}

    int GetBuyPrice() const override;
    int GetBuyGetCount() const override;
    void OnBuyHeart() override;
    std::string GetAdsLogicPoint() const override;
    ShowResult GetAdsResult() const override;
    int GetAdsHeartCount() const override;
    void OnWatchAds() override;
};

} // namespace fernhill
