#pragma once

#include "engine/base/calls/Signal.h"
#include "engine/base/values/Math.h"
#include "framework/wiring/Instance.h"
#include "game/core/items/MergeTask.h"

#include <span>

namespace fernhill {

// Now and then sends a balloon across the board with items that an order lacks. BalloonOffer chooses the items,
// BalloonObject shows them, and the item bar's BalloonFlight moves it.
class HotAirBalloonManager final : public Single<HotAirBalloonManager>, public Object {
public:
    class BalloonObject;

    HotAirBalloonManager();
    ~HotAirBalloonManager() override;

    static bool IsOpenAble();
    static void PerDayLogic(); // every order may have two balloons again

    // --- Sending one
    void OnUpdate();
    bool CanGenerate() const;
    void GenerateBalloon();
    std::vector<int> GetItemId(); // chooses and counts an order; empty when none qualifies
    static int GetInterval();     // seconds until the next one, at the player's level
    const TaskItemPtr& TaskItem() const { return m_taskItem; }

    // Credits the items and ends the flight. The caller ends the reward flow.
    void TakeOffer(std::span<const int> items);

    // --- The balloon on the screen. Without one, these do nothing.
    bool IsPlaying() const;
    void BalloonVanish();
    void OnClickBalloon(); // opens its offer
    void SetBalloonPos(Vec3 pos);
    Vec3 GetBalloonPos() const;
    void SetBalloonCanvas(bool isOnTop);
    void HideBalloon();
    void RebackBalloon();

private:
    static void StartCountDown(int seconds); // until the next one may come
    TaskItemPtr ChooseOrder() const;
    BalloonObject* Balloon() const; // null until the first flight, and when its node is gone

    std::unique_ptr<BalloonObject> balloon;
    TaskItemPtr m_taskItem; // of the current or last balloon
    double m_time = 0;      // real time of the last check
    Subscription m_balloonCanvas;
};

} // namespace fernhill
