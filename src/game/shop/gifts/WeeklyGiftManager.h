#pragma once

#include "engine/base/calls/Ref.h"
#include "framework/wiring/Instance.h"
#include "game/core/tables/ShopTables.h"

#include <optional>

namespace fernhill {

// A pack that changes with the weekday and can be bought once a day. It follows the starter gift.
class WeeklyGiftManager final : public Single<WeeklyGiftManager>, public Object {
public:
    using Gift = WeeklyGiftSettingData::WeeklyGiftItem;
    using WeeklyGift = WeeklyGiftSettingData::WeeklyGift;

    WeeklyGiftManager();

    static bool IsOpenAble(); // switched on, and the starter gift was bought
    static bool IsActive();   // and its bundle is loaded
    bool IsOffered() const { return IsActive() && currentGift && !BoughtToday(); }
    const std::optional<Gift>& CurrentGift() const { return currentGift; } // none when no row lists the weekday
    std::string GetTimeStr() const;

    void PopWindow(bool popSub) const;
    void BuyItem() const; // keeps the gift that it began with, also over midnight

    // --- Today
    static bool BoughtToday();
    static void OnPopTipWindow();
    static void PerDayLogic(); // clears both
    void OnUpdate();           // once a day, brings the next gift

    // --- Nobody uses this yet: for a gift that opens by itself, once a day.
    static bool PopedTipWindow(); // one of its windows was shown

private:
    void RefreshCurrentGift();
    static void OnBought();

    std::optional<Gift> currentGift;
};

} // namespace fernhill
