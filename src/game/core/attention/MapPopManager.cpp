#include "game/core/attention/MapPopManager.h"

#include "engine/base/errors/Log.h"
#include "engine/base/time/FrameTime.h"
#include "engine/device/Desktop.h"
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
constexpr double AdvertAnswerHolds = 1, LongestWait = 10; // seconds
} // namespace

bool MapPopManager::PopItem::Condition()
{
    if (!m_condition) {
        Log::Once(LogLevel::Error, Tag, m_name + ":弹出项没有设置弹出条件，调用SetCondition设置弹出条件");
        return false;
    }
    const float minute = GameApp::DevelopMode() ? DeveloperMinute : SecondsPerMinute;
    return m_condition() && RealTime() >= m_timeUp * minute && HasAdvert();
}

// Adverts are asked for at most once a second.
bool MapPopManager::PopItem::HasAdvert()
{
    if (m_adsPoint.empty())
        return true;
    const double now = Timer::GetGameTimeSinceStartUp();
    if (now >= m_checkAdsTime) {
        m_checkAdsTime = now + AdvertAnswerHolds;
        m_hasAdvert = ServicesHub::Instance->IsAdvertReady(m_adsPoint);
    }
    return m_hasAdvert;
}

MapPopManager::PopItem& MapPopManager::Add(const std::string& name)
{
    const auto hasName = [&](const Item& item) { return item->m_name == name && !item->IsOrphan(); };
    if (std::ranges::any_of(m_allPopItems, hasName))
        return m_emptyItem;
    return *m_allPopItems.emplace_back(std::make_shared<PopItem>(name));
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

bool MapPopManager::Follow(bool isTouched, bool isDue)
{
    constexpr double Moment = 0.4; // seconds
    const double now = Timer::GetGameTimeSinceStartUp();
    const bool hasLifted = std::exchange(m_isTouched, isTouched) && !isTouched;
    if (isTouched)
        m_lastTouch = now;
    if (std::exchange(m_mouse, Desktop::mouse) != Desktop::mouse)
        m_lastMove = now;
    if (m_lastWindow && Windows().CurrentPop() != m_lastWindow)
        Surprise(nullptr); // the player may open it again
    // The next one follows at once, before the hand that has closed the last one is on its way to something else.
    const bool hasJustClosed = !m_lastWindow && now < m_lastPop + Moment;
    const bool isAtRest = !isTouched && (hasJustClosed || (HasLetGo() && !IsAiming()));
    if (isAtRest || !isDue)
        m_waitsSince = now;
    return isDue && (isAtRest || (hasLifted && now >= m_waitsSince + LongestWait));
}

void MapPopManager::CheckPopWindow()
{
    const auto rank = [](const Item& item) { return std::pair(item->m_priority, item->m_order); };
    m_needPopItems.clear();
    std::erase_if(m_allPopItems, [](const Item& item) { return item->IsOrphan(); });
    for (size_t i = 0; i < m_allPopItems.size(); ++i) { // a condition may add one
        const Item item = m_allPopItems[i];
        if (item->Condition())
            m_needPopItems.insert(std::ranges::upper_bound(m_needPopItems, rank(item), std::greater(), rank), item);
    }
}

void MapPopManager::PopWindow()
{
    while (!m_needPopItems.empty()) {
        const Item item = m_needPopItems.front();
        m_needPopItems.erase(m_needPopItems.begin());
        const bool isReady = !item->IsOrphan() && item->Condition(); // which may use the owner
        std::erase(m_allPopItems, item);
        if (!isReady)
            continue;
        if (!item->m_pop)
            Log::Error(Tag, item->m_name + ":弹出项没有具体的弹出逻辑，调用SetPop设置具体的弹出逻辑");
        item->m_pop();
        if (UIWindowManager::Instance)
            Surprise(Windows().CurrentPop());
        return;
    }
}

void MapPopManager::Surprise(Ref<UIWindow> window)
{
    constexpr double UntilNextTap = 0.3; // seconds more for one that comes between two taps
    const double now = Timer::GetGameTimeSinceStartUp();
    m_lastPop = now + (now < m_waitsSince + LongestWait ? 0 : UntilNextTap);
    m_lastWindow = window;
}

bool MapPopManager::IsSurprising(const UIWindow& window, double seconds) const
{
    return m_lastWindow.Get() == &window && Timer::GetGameTimeSinceStartUp() < m_lastPop + seconds;
}

bool MapPopManager::HasLetGo(double seconds) const
{
    return Timer::GetGameTimeSinceStartUp() >= m_lastTouch + seconds;
}

bool MapPopManager::IsAiming() const
{
    constexpr double AtRest = 0.4; // seconds
    return Timer::GetGameTimeSinceStartUp() < m_lastMove + AtRest;
}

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
