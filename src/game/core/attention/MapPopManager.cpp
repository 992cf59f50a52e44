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

#include <tuple>

namespace fernhill {

namespace {
constexpr char Tag[] = "MapPopManager";
constexpr float SecondsPerMinute = 60, DeveloperMinute = 3;
// Seconds
constexpr double AdvertAnswerHolds = 1, Pause = 10, Rest = 180;
constexpr double HandsRestInTown = 3, HandsRestOnBoard = 5; // a served order's rewards have landed by then
constexpr double ServeHolds = 60, BetweenServes = 0.5;      // shorter than that, it counts as the same one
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

void MapPopManager::BeginPause()
{
    m_pauseEnd = Timer::GetGameTimeSinceStartUp() + Pause;
}

void MapPopManager::Follow(bool isInTown, bool isTouched)
{
    const double now = Timer::GetGameTimeSinceStartUp();
    const bool wasInTown = std::exchange(m_isInTown, isInTown);
    if (isTouched)
        m_lastTouch = now;
    if (std::exchange(m_mouse, Desktop::mouse) != Desktop::mouse)
        m_lastMove = now;
    if (isInTown != wasInTown || (isInTown && isTouched))
        m_pauseEnd = 0;
    if (isInTown && (!wasInTown || now >= m_lastTouch + Pause))
        BeginPause();
    if (m_lastWindow && Windows().CurrentPop() != m_lastWindow)
        m_lastWindow = nullptr; // the player may open it again
}

void MapPopManager::AwaitServe()
{
    const double now = Timer::GetGameTimeSinceStartUp();
    if (now > m_lastServe + BetweenServes)
        m_firstServe = now;
    m_lastServe = now;
    if (now < m_pauseEnd)
        BeginPause();
}

bool MapPopManager::HasServe() const
{
    const double now = Timer::GetGameTimeSinceStartUp();
    return now <= m_lastServe + BetweenServes && now < m_firstServe + ServeHolds;
}

bool MapPopManager::IsPause() const
{
    return Timer::GetGameTimeSinceStartUp() < m_pauseEnd && HasLetGo(m_isInTown ? HandsRestInTown : HandsRestOnBoard) &&
           !HasServe();
}

bool MapPopManager::IsCalm() const
{
    return IsPause() && Timer::GetGameTimeSinceStartUp() >= m_lastPop + Rest;
}

void MapPopManager::CountWindow(Ref<UIWindow> cameByItself)
{
    m_lastPop = Timer::GetGameTimeSinceStartUp();
    m_lastWindow = cameByItself;
}

void MapPopManager::CheckPopWindow()
{
    using Wait = PopItem::Wait;
    const bool isPause = IsPause(), isCalm = IsCalm();
    const auto isItsTime = [&](Wait wait) { return wait == Wait::No || (wait == Wait::ForPause ? isPause : isCalm); };
    const auto rank = [](const Item& item) {
        return std::tuple(item->m_wait != Wait::ForCalm, item->m_priority, item->m_order);
    };
    m_needPopItems.clear();
    std::erase_if(m_allPopItems, [](const Item& item) { return item->IsOrphan(); });
    for (size_t i = 0; i < m_allPopItems.size(); ++i) { // a condition may add one
        const Item item = m_allPopItems[i];
        if (isItsTime(item->m_wait) && item->Condition())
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
        CountWindow();
        if (item->m_wait != PopItem::Wait::No)
            m_pauseEnd = 0;
        if (!item->m_pop)
            Log::Error(Tag, item->m_name + ":弹出项没有具体的弹出逻辑，调用SetPop设置具体的弹出逻辑");
        item->m_pop();
        if (UIWindowManager::Instance)
            m_lastWindow = Windows().CurrentPop();
        return;
    }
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
