#pragma once

#include "engine/base/records/Record.h"
#include "framework/time/Period.h"
#include "framework/wiring/Instance.h"
#include "game/core/text/TimeLeft.h"
#include "game/shop/piggy/PiggyBankSettingData.h"

#include <algorithm>
#include <optional>

namespace fernhill {

struct PiggyBankUserData {
    int currentLevel = 0;
    int64_t endTick = 0; // trusted local time
    int currentDiamond = 0;
};
RECORD(PiggyBankUserData, currentLevel, endTick, currentDiamond)

// A pig that fills with diamonds as orders pay stars. From half on it can be bought, which brings the next larger one.
// When its time is up, one that is more than half full waits until it is bought or given up, and shows itself once a
// day; a smaller one replaces the others.
class PiggyBankManager final : public Single<PiggyBankManager>, public Object {
public:
    PiggyBankManager();

    static bool IsOpenAble();
    static bool IsActive() { return Instance && IsOpenAble(); }
    static bool CanShow(); // also: it has a pig, and its bundle is loaded

    // --- The pig; all 0 without one
    int CurrentLevel() const { return userData ? userData->currentLevel : 0; }
    int CurDiamond() const { return userData ? userData->currentDiamond : 0; }
    int CurMaxDiamond() const { return std::max(CurConfig().maxLimit, CurDiamond()); } // old saves exceed the limit
    int CurMinDiamond() const { return (CurMaxDiamond() + 1) / 2; }                    // for sale from here on
    float CurProgress() const;
    int CurPurchaseId() const { return CurConfig().purchaseCode; }
    float CurDiscount() const { return CurConfig().showDiscount; }
    bool IsMaxLevel() const;
    bool IsForSale() const { return userData && CurDiamond() >= CurMinDiamond(); }
    bool IsFull() const { return userData && CurDiamond() >= CurMaxDiamond(); }
    std::string GetTimeString() const;
    TimeLeft GetTimeLeft() const;
    static std::string GetPigIcon(int level);

    // --- Filling
    static int DiamondsFor(int stars, int level);
    void OnGetStar(int count);
    void OnDev(int count); // adds diamonds

    // --- The next pig
    void OnUpdate();
    void CheckData();
    void OnBuy();
    void Supplement(); // a late order, whose diamonds were credited
    void LevelUp();
    void LevelDown();
    void ResetData();
    static void RefreshButtons(); // in town and on the board
    static void RefreshView();    // also closes the pig's window

    // --- Once a day, a full pig shows itself
    static bool PopedFullWindow();
    bool NeedPopFullWindow() const;
    static void OnPopFullWindow();
    void OnPopTipWindow();
    static void ResetPopFull();
    static void PerDayLogic();

    bool diamondChanged = false;    // since the window was last shown
    bool WaittingResetData = false; // the last chance is pending
    bool IsBuyingMaxLevel = false;
    int LastBuyCount = 0;

    // --- Nobody uses this yet: for a pig that introduces itself, once a day.
    static bool PopedTipWindow();

private:
    const PiggyBankSettingData::PiggyBankLevel& CurConfig() const;
    void LoadData();
    void SaveData() const;
    void StartPig(int level);
    Period PeriodFrom(DateTime start) const; // of a pig of this level
    void OfferLastChance();
    void OnBought(int diamonds);

    std::optional<PiggyBankUserData> userData;
    bool m_wasShown = false;
    bool m_hasRun = false; // the pig, since the program started
    double m_time = 0;     // of the next expiry check
};

} // namespace fernhill
