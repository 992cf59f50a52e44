/*
 * Queues windows that open by themselves and releases them one at a time when the player pauses.
 * Follow watches his input every frame, NeedPopWindow collects the ready items in order, and
 * PopWindow opens the first of them. OnShowing then links the window to its item and lets presses
 * through it until EndSurprise. If a press leads past the window before that, WaitAgain puts the
 * item back into the queue.
 */
#include "game/core/attention/MapPopManager.h"

#include "engine/base/errors/Log.h"
#include "engine/base/time/FrameTime.h"
#include "engine/canvas/Canvas.h"
#include "engine/device/Desktop.h"
#include "engine/device/Input.h"
#include "engine/scene/World.h"
#include "framework/app/GameApp.h"
#include "framework/save/DB.h"
#include "framework/states/StateUI.h"
#include "framework/time/FlowManager.h"
#include "framework/time/Period.h"
#include "framework/time/Timer.h"
#include "game/core/app/hubs/ServicesHub.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

namespace {
constexpr char Tag[] = "MapPopManager";
constexpr float SecondsPerMinute = 60, DeveloperMinute = 3;
constexpr double AdvertAnswerHolds = 1; // seconds
constexpr int MostInARow = 3;

CanvasGroup& LayerOf(const UIWindow& window)
{
    return window.transform->Parent()->GetOrAdd<CanvasGroup>(); // with the mask below it
}

bool IsFingerDown()
{
    return std::ranges::any_of(TouchRouter::Of(World::Current())->GetInput().Fingers(), [](const Finger& finger) {
        return finger.phase != Finger::Phase::Ended && finger.phase != Finger::Phase::Cancelled;
    });
}
} // namespace

// The advert comes last, so that the service is asked only when everything else already holds.
bool MapPopManager::PopItem::Condition()
{
    if (!m_condition) {
        Log::Once(LogLevel::Error, Tag, m_name + ":弹出项没有设置弹出条件，调用SetCondition设置弹出条件");
        return false;
    }
    // With SetTimeUp(10), an item waits 600 seconds after the start, but only 30 in develop mode.
    const float minute = GameApp::DevelopMode() ? DeveloperMinute : SecondsPerMinute;
    return m_condition() && RealTime() >= m_timeUp * minute && HasAdvert();
}

// Adverts are asked for at most once a second.
bool MapPopManager::PopItem::HasAdvert()
{
    if (m_adsPoint.empty())
        return true;
    // An answer obtained at 12.0 is reused until 13.0, whether it was yes or no.
    const double now = Timer::GetGameTimeSinceStartUp();
    if (now >= m_checkAdsTime) {
        m_checkAdsTime = now + AdvertAnswerHolds;
        m_hasAdvert = ServicesHub::Instance->IsAdvertReady(m_adsPoint);
    }
    return m_hasAdvert;
}

MapPopManager::PopItem& MapPopManager::Add(const std::string& name)
{
    return Find(name) ? m_emptyItem : *m_allPopItems.emplace_back(std::make_shared<PopItem>(name));
}

// Orphans are passed over, so a name can be queued again as soon as its old owner has died, even
// before CheckPopWindow removes the old item.
MapPopManager::Item MapPopManager::Find(const std::string& name) const
{
    const auto hasName = [&](const Item& item) { return item->m_name == name && !item->IsOrphan(); };
    const auto found = std::ranges::find_if(m_allPopItems, hasName);
    return found == m_allPopItems.end() ? nullptr : *found;
}

bool MapPopManager::NeedPopWindow()
{
    const GameApp& app = *GameApp::Instance;
    const Ref<State> state = app.CurentState();
    if (!state || !state->IsComplete() || state->UI().CurrentPop() || app.GlobalFlowManager().IsRunning())
        return false;
    CheckPopWindow();
    return !m_needPopItems.empty();
}

bool MapPopManager::Follow(bool isTouched)
{
    constexpr double Pause = 0.7, BetweenTaps = 0.25, LongestWait = 10, EndOfRow = 3; // seconds
    const double now = Timer::GetGameTimeSinceStartUp();
    FollowSurprise(isTouched);
    // The first touch at least three seconds after the last pop-up ends the row. If two had come,
    // the count just returns to 0; if three had come, everything queued now must also wait for
    // BeginRow.
    if (Windows().CurrentPop())
        m_lastPopUp = m_lastRest = now;
    else if (isTouched && now >= m_lastPopUp + EndOfRow && std::exchange(m_inARow, 0) >= MostInARow)
        std::ranges::for_each(m_allPopItems, [](const Item& item) { item->m_waitsForEntry = true; });

    // The exchange stands first so that it runs in every frame. Behind isTouched it would be
    // skipped during a touch, and the old position would count as a movement later.
    const bool isUsed = std::exchange(m_mouse, Desktop::mouse) != Desktop::mouse || isTouched;
    if (isUsed)
        m_lastUse = now;
    if (HasLetGo(Pause))
        m_lastRest = now;
    // If the last real pause was at 100, a pause of 0.7 seconds is needed until 110, and from then
    // on 0.25 is enough.
    const double pause = now < m_lastRest + LongestWait ? Pause : BetweenTaps;
    return !isUsed && now >= m_opening + Pause && HasLetGo(pause);
}

void MapPopManager::OnEntry()
{
    if (IsSurprising() && m_opened) {
        // Before ClosePop, because it empties m_opened: ending the surprise then can't run
        // m_whenSeen for a window that was left unseen.
        WaitAgain(); // a press below it has led here: it doesn't lie over this
        Windows().ClosePop();
    }
    BeginRow();
}

void MapPopManager::BeginRow()
{
    m_inARow = 0;
    std::ranges::for_each(m_allPopItems, [](const Item& item) { item->m_waitsForEntry = false; });
}

void MapPopManager::CheckPopWindow()
{
    // Compares priority first, then order. With upper_bound and greater, equal items stay in the
    // order they were added: Normal/5, High/0, Normal/5 becomes High/0 and then the two Normals as
    // they came.
    const auto rank = [](const Item& item) { return std::pair(item->m_priority, item->m_order); };
    m_needPopItems.clear();
    std::erase_if(m_allPopItems, [](const Item& item) { return item->IsOrphan(); });
    for (size_t i = 0; m_inARow < MostInARow && i < m_allPopItems.size(); ++i) { // a condition may add one
        // A copy, not a reference: if the condition adds an item, the vector may move its
        // elements.
        const Item item = m_allPopItems[i];
        if (!item->m_waitsForEntry && item->Condition())
            m_needPopItems.insert(std::ranges::upper_bound(m_needPopItems, rank(item), std::greater(), rank), item);
    }
}

void MapPopManager::PopWindow()
{
    while (!m_needPopItems.empty()) {
        const Item item = m_needPopItems.front();
        m_needPopItems.erase(m_needPopItems.begin());
        const bool isReady = !item->IsOrphan() && item->Condition(); // which may use the owner
        // The item leaves the queue whether it is ready or not, so one that is dropped here has to
        // be added again. The local copy keeps it alive for the calls below.
        std::erase(m_allPopItems, item);
        if (!isReady)
            continue;
        if (!item->m_pop)
            Log::Error(Tag, item->m_name + ":弹出项没有具体的弹出逻辑，调用SetPop设置具体的弹出逻辑");
        ++m_inARow;
        Surprise();
        // After Surprise, which clears m_next, and before m_pop, during which OnShowing and
        // WhenSeen may already need it.
        m_next = item;
        item->m_pop();
        // Never means that the opening is settled, by OnShowing or by NoSurprise. If no pop-up is
        // open then, this item doesn't count towards the three. While m_opening still holds a
        // time, an effect may be playing and the window may yet come.
        if (m_opening == Never && !Windows().CurrentPop()) // there was nothing to show
            --m_inARow;
        return;
    }
}

// Neither counts towards the row nor calls Surprise.
void MapPopManager::PopNow(const std::string& name)
{
    const Item item = Find(name);
    if (!item || !item->Condition())
        return;
    std::erase(m_allPopItems, item);
    item->m_pop();
}

void MapPopManager::Surprise()
{
    m_opening = Timer::GetGameTimeSinceStartUp();
    m_next = nullptr;
}

void MapPopManager::NoSurprise()
{
    m_opening = Never;
    m_next = nullptr;
}

// After a Surprise at 40, a window counts as its result until 43. With Never the sum stays minus
// infinity, so the answer is false.
bool MapPopManager::IsOpening() const
{
    constexpr double LongestEffect = 3; // seconds
    return Timer::GetGameTimeSinceStartUp() < m_opening + LongestEffect;
}

void MapPopManager::OnShowing(const UIWindow& popUp)
{
    // Has to precede EndSurprise, which would take the covered pop-up as seen and run its
    // m_whenSeen.
    if (IsSurprising() && m_opened && popUp.ShowMode() == UIWindow::WindowMode::Pop)
        WaitAgain(); // a press below it has opened this one
    EndSurprise();
    if (IsOpening()) {
        LayerOf(*(m_surprise = popUp)).SetBlocksTouches(false);
        m_opened = std::exchange(m_next, nullptr);
    }
    // One Surprise covers one window; the next one blocks presses as usual unless it is announced
    // too.
    m_opening = Never;
}

// Must be called before OnShowing, which moves m_next to m_opened.
void MapPopManager::WhenSeen(Callback<> action)
{
    if (IsOpening() && m_next)
        m_next->m_whenSeen = std::move(action);
    else
        action();
}

// Needs m_opened to be set, which both callers check. The item goes to the end of the queue,
// behind others of equal rank, and its action is dropped because it belonged to this showing.
void MapPopManager::WaitAgain()
{
    m_opened->m_whenSeen = nullptr;
    if (!m_opened->m_comesOnce)
        m_allPopItems.push_back(m_opened);
    m_opened = nullptr;
}

// After half a second without a press, or when even a row of them should have ended.
void MapPopManager::FollowSurprise(bool isTouched)
{
    constexpr double Glance = 0.5, LongestRow = 1.5; // seconds
    using enum UIWindow::UIWindowState;
    const double now = Timer::GetGameTimeSinceStartUp();
    if (isTouched)
        m_lastTouch = now;
    if (!m_surprise || m_surprise->State() == Showing)
        return;
    // A window seen for 0.6 seconds with the last touch 0.2 seconds ago remains a surprise, until
    // that touch is 0.5 seconds old or the window has been up for 1.5. A finger still down
    // prolongs this, but a window that leaves Show ends it at once.
    const double seen = m_surprise->ActiveDuration();
    if (m_surprise->State() != Show || (!IsFingerDown() && seen >= (now < m_lastTouch + Glance ? LongestRow : Glance)))
        EndSurprise();
}

void MapPopManager::EndSurprise()
{
    if (m_surprise)
        LayerOf(*m_surprise).SetBlocksTouches(true);
    m_surprise = nullptr;
    // Emptied before the action runs, so that a nested call can't run it twice.
    if (const Item seen = std::exchange(m_opened, nullptr))
        SafeCall(seen->m_whenSeen);
}

bool MapPopManager::HasLetGo(double seconds) const
{
    return Timer::GetGameTimeSinceStartUp() >= m_lastUse + seconds;
}

// Asking also records the day, so a second call on the same day gets true. Each window name has
// its own entry.
bool MapPopManager::LogEventToday(const UIWindow& window)
{
    const std::string key = window.Name() + "LogEventToday";
    const DateTime now = GameApp::ProtectLocalTime();
    if (!DayMark{DateTime{}.AddDays(DB::GetInt(key))}.IsOver(now))
        return true;
    DB::SetInt(key, int(now.DayNumber()));
    return false;
}

} // namespace fernhill
