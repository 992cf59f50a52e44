#pragma once

#include "engine/base/calls/Completion.h"
#include "engine/base/records/Record.h"
#include "engine/base/time/DateTime.h"
#include "framework/wiring/Instance.h"

#include <array>
#include <optional>

namespace fernhill {

// The sign-in calendar: one reward a day in a run of seven, and four boxes on the way to 30 sign-ins. A missed day
// restarts the run, not the total. Sign-in dates come from the device's clock, the gap between two from the trusted
// one. Only claims change what is saved, so a clock that was wrong for an evening costs nothing.
class RewardCalenderManager final : public Single<RewardCalenderManager>, public Object {
public:
    static constexpr int RunDays = 7, MonthDays = 30, BoxCount = 4;
    static constexpr char AdsPoint[] = "DailySign";

    struct SignInData {
        int m_totalSignDays = 0;
        int m_sustainSignDays = 0;                      // steps of the run that are signed
        std::array<bool, BoxCount> m_getRewardReocrd{}; // the boxes that were credited
        int64_t m_signDate = 0;                         // ticks of the last sign-in's midnight
        bool claimAdsReward = false;                    // today's advert was used

        static SignInData Load();
        void Save() const;
        DateTime SignDate() const { return signDate; }
        void SetSignDate(DateTime day);
        void OnAfterDeserialize() { signDate = {m_signDate}; }

    private:
        DateTime signDate;

        DESCRIBED(SignInData, void, m_totalSignDays, m_sustainSignDays, m_getRewardReocrd, m_signDate, claimAdsReward,
                  FIELD(signDate, "SignDate"))
    };

    RewardCalenderManager();

    static bool IsActive();
    static bool IsNeedShow(); // active, and its advert is ready
    bool IsClaimToday() const;
    bool NeedPopWindow() const { return !IsClaimToday() && IsNeedShow(); }
    int GetRewardCount() const;           // open claims: the sign-in and the advert
    static std::string GetCountDownStr(); // to midnight

    SignInData Today() const; // with a new day's advert, and without a broken or finished run and a finished month

    // --- Claims. They open the reward window over the calendar, and run `call` when its flow has ended.
    void ClaimFree(Completion call);
    void ClaimByAdvert(Completion call); // doubles the day's reward before signing, repeats it afterwards

    // --- Boxes
    std::optional<int> DueBox() const; // the first that is reached and not credited
    void GetMonthRewards(int index);   // credits a due box; the caller shows the reward window

    void DevAddSign(int sustainDays, int totalDays); // as if the last sign-in was yesterday

    SignInData CurrentData; // since the last claim

private:
    void TodaySign();
    void GetSignRewards(int day, bool isDouble, Completion call, const std::string& source);
    bool IsReached(int box) const;
};

} // namespace fernhill
