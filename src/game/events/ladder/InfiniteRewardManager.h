#pragma once

#include "engine/base/calls/Callback.h"
#include "framework/wiring/Instance.h"
#include "game/core/items/MergeReward.h"

#include <deque>

namespace fernhill {

// The Apple Ladder: an endless row of packs in groups of three, two free and one for sale. It is open on some days of
// the week, only its front pack can be taken, and each period starts at the bottom.
class InfiniteRewardManager final : public Single<InfiniteRewardManager>, public Object {
public:
    static constexpr int PacksPerTier = 3, PacksInView = 6;

    struct InfiniteRewardItem {
        explicit InfiniteRewardItem(int position); // counted from the bottom of the ladder

        std::vector<MergeReward> rewards;
        bool IsFreeItem = true;
        int purchaseId = 0; // the purchase code of its tier
    };

    InfiniteRewardManager();

    // --- The period. ON_INFINITEREWARD_CHANGE is sent when one begins or ends, and after each climb.
    static bool IsOpenAble();
    static bool HasPeriod(); // whatever the player's level
    static std::string GetCountDown();
    static int64_t LastEndDate(); // calendar ticks; tells periods apart
    static void Reset();
    void OnInit();

    // --- The packs
    static int GotRewardCount();
    const InfiniteRewardItem& GetInfiniteRewardItem(int index) const { return items.at(size_t(index)); }
    bool FreeReward() const { return items.front().IsFreeItem; }

    // Credits a free front pack and climbs; the caller then ends the reward flow. False: there is none to take.
    bool TakeFreePack();
    // Buys a paid front pack. After the climb `onClimbed` must end the reward flow. A purchase that outlasts its period
    // is delivered and shown, but doesn't climb.
    void BuyPack(Callback<> onClimbed);
    bool OnPackPaid(int64_t period); // by its end; true when it climbs

    static void SetPopedToday();
    static void TrackAdsEvent();

private:
    static double GetCountdownSeconds(); // 0 outside of all periods; a new period resets the climb
    void InitReward();
    void FillReward();
    void OnGetReward();

    std::deque<InfiniteRewardItem> items; // from the front pack on
};

} // namespace fernhill
