#pragma once

#include "engine/base/calls/Ref.h"
#include "engine/base/calls/Signal.h"
#include "engine/base/values/Math.h"
#include "framework/Engine.h"
#include "framework/wiring/Instance.h"

#include <functional>
#include <limits>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace fernhill {

class UIWindow;

// Windows that open by themselves wait here for their turn, so that they never pile up or interrupt the player. After
// three in a row, the others wait until the player comes to the town or to a board again.
//
//     MapPopManager::Instance->Add("UIPuzzleStart")
//         .SetPriority(MapPopManager::PopPriority::High)
//         .SetCondition([] { return MapState::IsMapRunning(); })
//         .SetPop({this, &JigsawPuzzleManager::ShowStart});
class MapPopManager final : public Single<MapPopManager> {
public:
    enum class PopPriority : uint8_t { Normal, High };
    enum class PopPlace : uint8_t { OnlyMap, OnlyMerge, AnyWhere };

    class PopItem {
    public:
        explicit PopItem(std::string name) : m_name(std::move(name)) {}

        PopItem& SetPriority(PopPriority priority) { return m_priority = priority, *this; }
        PopItem& SetOrder(int order) { return m_order = order, *this; } // among equal priorities; higher first
        PopItem& SetCondition(std::function<bool()> condition) { return m_condition = std::move(condition), *this; }
        PopItem& SetPop(Callback<> action) { return m_pop = std::move(action), *this; } // dropped when its owner dies
        PopItem& SetPlace(PopPlace place) { return m_place = place, *this; }
        PopItem& ComesOnce() { return m_comesOnce = true, *this; } // who has pressed past it doesn't get it again

        // --- Nobody uses these yet: for offers that need an advert, what has to wait after a start, and a panel that
        // lists what waits to open.
        const std::string& GetName() const { return m_name; }
        PopPriority GetPriority() const { return m_priority; }
        int GetOrder() const { return m_order; }
        PopPlace GetPlace() const { return m_place; }
        // Only while this advert is ready.
        PopItem& SetAdsPoint(std::string adsPoint) { return m_adsPoint = std::move(adsPoint), *this; }
        PopItem& SetTimeUp(float minutes) { return m_timeUp = minutes, *this; } // minutes since the program started

    private:
        friend MapPopManager;

        bool Condition();
        bool HasAdvert();
        bool IsOrphan() const { return m_pop && !m_pop.Alive(); }

        std::string m_name;
        PopPriority m_priority = PopPriority::Normal;
        int m_order = 0;
        std::function<bool()> m_condition;
        float m_timeUp = 0;
        std::string m_adsPoint;
        Callback<> m_pop, m_whenSeen;
        PopPlace m_place = PopPlace::OnlyMap;
        double m_checkAdsTime = 0; // m_hasAdvert is cached until then
        bool m_hasAdvert = false;
        bool m_waitsForEntry = false, m_comesOnce = false;
    };

    // For a name that is already queued, returns a dummy item that never pops.
    PopItem& Add(const std::string& name);

    bool NeedPopWindow(); // an item is ready and no other window is open
    void PopWindow();     // opens the first ready item; drops those whose condition no longer holds
    void CheckPopWindow();
    void PopNow(const std::string& name); // the player has asked for it: it waits neither for its turn nor for a pause

    // Every frame. True while a window may open: no finger is down, the mouse doesn't move, and the player pauses, also
    // after he has closed another one. To who plays on for ten seconds, it comes between two taps.
    bool Follow(bool isTouched);
    bool HasLetGo(double seconds = 0.7) const; // of mouse and screen; by default not only between two taps

    void OnEntry();    // into the town or onto a board
    void BeginRow();   // those that have waited for an entry may open
    void Surprise();   // the next pop-up comes by itself, although it didn't wait here
    void NoSurprise(); // none comes after all, or it covers the screen: a press must not go through to what is hidden
    void OnShowing(const UIWindow& popUp);
    // For what must not happen again, or not unseen: runs once the player has seen the pop-up that is about to show.
    // That is at once, unless it waited here; and a press that leads past it in its first moments sends it back to
    // wait.
    void WhenSeen(Callback<> action);
    // A pop-up has come by itself, and the player has hardly seen it yet: presses go through it to what he aimed at.
    bool IsSurprising() const { return m_surprise.Get(); }

    static bool LogEventToday(const UIWindow& window); // false the first time on each day, then true

private:
    using Item = std::shared_ptr<PopItem>;

    Item Find(const std::string& name) const; // none when it isn't queued
    bool IsOpening() const;
    void WaitAgain();
    void FollowSurprise(bool isTouched);
    void EndSurprise();

    std::vector<Item> m_allPopItems;  // in insertion order
    std::vector<Item> m_needPopItems; // ready at the last check, in popping order
    PopItem m_emptyItem{"Null"};
    static constexpr double Never = -std::numeric_limits<double>::infinity();
    double m_lastUse = Never, m_lastTouch = Never, m_lastRest = Never, m_lastPopUp = Never; // in game time
    double m_opening = Never; // an effect may play before a window shows
    std::optional<Vec2> m_mouse;
    Ref<const UIWindow> m_surprise;
    Item m_next, m_opened; // whose pop-up is about to show, and whose is the surprise, if it waited here
    int m_inARow = 0;      // so many have come since the player last had the town or the board for a while
};

} // namespace fernhill
