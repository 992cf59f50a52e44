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
#include "game/core/states/MapState.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

namespace {
constexpr char Tag[] = "MapPopManager";
constexpr float SecondsPerMinute = 60, DeveloperMinute = 3;
constexpr double AdvertAnswerHolds = 1; // seconds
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
    constexpr double Pause = 0.7, ShortestPause = 0.1, Moment = 1, LongestWait = 10; // seconds
    const double now = Timer::GetGameTimeSinceStartUp();
    const bool hasPopUp = bool(Windows().CurrentPop());
    const bool isForPopUp = std::exchange(m_hasPopUp, hasPopUp) || hasPopUp; // the click that closes it, too
    const bool isUsed = std::exchange(m_mouse, Desktop::mouse) != Desktop::mouse || isTouched;
    if (isUsed)
        m_lastUse = now;
    if (isForPopUp)
        m_freeSince = now;
    else if (isTouched)
        m_isOpening = false;
    if (now > m_freeSince + Moment)
        m_inARow = 0;
    m_hasJustClosed = isForPopUp || (m_hasJustClosed && !isUsed);
    if (!isDue)
        m_waitsSince = now;
    const double pause = std::max(Pause * (1 - (now - m_waitsSince) / LongestWait), ShortestPause);
    return isDue && !isTouched && (m_hasJustClosed || (HasLetGo(pause) && now >= m_lastPop + Pause));
}

void MapPopManager::CheckPopWindow()
{
    const auto rank = [](const Item& item) { return std::pair(item->m_priority, item->m_order); };
    if (const bool isInTown = MapState::IsMapRunning(); std::exchange(m_isInTown, isInTown) != isInTown) {
        m_inARow = 0;
        for (const Item& item : m_allPopItems)
            item->m_waitsForEntry = false;
    }
    m_needPopItems.clear();
    std::erase_if(m_allPopItems, [](const Item& item) { return item->IsOrphan(); });
    for (size_t i = 0; i < m_allPopItems.size(); ++i) { // a condition may add one
        const Item item = m_allPopItems[i];
        item->m_waitsForEntry |= m_inARow >= mostInARow;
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
        std::erase(m_allPopItems, item);
        if (!isReady)
            continue;
        if (!item->m_pop)
            Log::Error(Tag, item->m_name + ":弹出项没有具体的弹出逻辑，调用SetPop设置具体的弹出逻辑");
        ++m_inARow;
        m_isOpening = true;
        m_hasJustClosed = false; // an effect may play before the window shows: the next one waits for a pause
        m_lastPop = m_waitsSince = Timer::GetGameTimeSinceStartUp();
        item->m_pop();
        return;
    }
}

void MapPopManager::OnShowing(const UIWindow& popUp)
{
    if (std::exchange(m_isOpening, false))
        m_surprise = popUp;
    else if (m_surprise.Get() == &popUp)
        m_surprise = nullptr;
}

bool MapPopManager::IsSurprising(const UIWindow& window, bool isBeside) const
{
    const double seconds = isBeside ? 1 : 0.5; // since the player can see all of it
    return m_surprise.Get() == &window &&
           (window.State() != UIWindowManager::UIWindowState::Show || window.ActiveDuration() < seconds);
}

bool MapPopManager::HasLetGo(double seconds) const
{
    return Timer::GetGameTimeSinceStartUp() >= m_lastUse + seconds;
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
