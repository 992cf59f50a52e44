/*
 * Plays queued shows one after the other and holds the Performance event from the first one added
 * until none is left. Update drives it: it waits for the current item to finish, removes it, and
 * starts the next one in a later call. When the last one is gone, it ends the event and sends
 * ON_PERFORMANCE_DONE.
 */
#include "game/core/attention/PerformanceManager.h"

#include "engine/base/errors/ErrorBorder.h"
#include "engine/base/errors/Log.h"
#include "game/core/app/MessageName.h"
#include "game/core/attention/EventStateManager.h"

namespace fernhill {

namespace {
constexpr char Tag[] = "PerformanceManager";
constexpr auto Performance = EventStateManager::EventType::Performance;
} // namespace

PerformanceManager::PerformanceItem& PerformanceManager::AddPerformance(PerformanceType type)
{
    // Events are counted, so it is begun only once for the whole queue; the single EndEvent in
    // Update then matches it.
    if (!EventStateManager::Instance->HasEvent(Performance))
        EventStateManager::Instance->BeginEvent(Performance);
    return *m_allPerformanceItems.emplace_back(std::make_unique<PerformanceItem>(type));
}

bool PerformanceManager::HasPerformance(PerformanceType type) const
{
    return std::ranges::any_of(m_allPerformanceItems, [&](const auto& item) { return item->m_priority == type; });
}

// Finds only the item that is playing; one that still waits gives null.
Ref<PerformanceManager::PerformanceItem> PerformanceManager::GetPerformance(PerformanceType type) const
{
    return m_current && m_current->m_priority == type ? m_current.get() : nullptr;
}

void PerformanceManager::FinishAll(PerformanceType type)
{
    if (const Ref<PerformanceItem> playing = GetPerformance(type))
        playing->Finish();
    for (const auto& item : m_allPerformanceItems) {
        if (item->m_priority == type)
            item->Finish();
    }
}

void PerformanceManager::Update()
{
    if (m_current) {
        if (!m_current->IsFinished())
            return;
        m_current.reset();
        // The event stays held between two items, so that input isn't unlocked for the frame in
        // between.
        if (m_allPerformanceItems.empty() && EventStateManager::Instance->HasEvent(Performance)) {
            EventStateManager::Instance->EndEvent(Performance);
            MessageCenter::SendMessage(MessageName::ON_PERFORMANCE_DONE);
        }
        return;
    }
    const auto priority = [](const auto& item) { return item->m_priority; };
    // Picks the first of equal maxima, so items of one kind keep their order: UIDialog, MapStory,
    // UIDialog plays MapStory first, then the dialogs as they came.
    const auto next = std::ranges::max_element(m_allPerformanceItems, {}, priority);
    if (next == m_allPerformanceItems.end())
        return;
    m_current = std::move(*next);
    // The move has left a null pointer here. It must go before the action starts, because that may
    // call HasPerformance, which dereferences every entry.
    m_allPerformanceItems.erase(next);
    StartCurrent();
}

// An item that fails to start is finished, so that it can't block the queue.
void PerformanceManager::StartCurrent()
{
    const Ref<PerformanceItem> item = m_current.get();
    // A copy, because the action may call Clear, which destroys the item and its m_action during
    // the call.
    const Callback<> action = item->m_action;
    if (!action)
        Log::Error(Tag, std::string(EnumName(item->m_priority)) +
                            ":弹出项没有具体的弹出逻辑，调用SetAction设置具体的弹出逻辑");
    if (!Guarded(Tag, [&] { action(); }) && item)
        item->Finish();
}

void PerformanceManager::Clear()
{
    m_allPerformanceItems.clear();
    m_current.reset();
}

} // namespace fernhill
