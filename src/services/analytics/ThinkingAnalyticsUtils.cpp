/*
 * Loads lists of unlocks from the save when they are first needed, keeps them in the session's
 * instance and counts one of them.
 */
#include "services/analytics/ThinkingAnalyticsUtils.h"

#include "framework/helpers/GameDebug.h"
#include "framework/save/DB.h"

namespace fernhill {

namespace {

// Returns the list, reading it under its type's Key on the first call.
template <class List>
const List& Loaded(std::optional<List>& list)
{
    if (list)
        return *list;
    try {
        // Emplaced before reading, so the list counts as loaded even if reading fails.
        ReadJson(DB::GetString(List::Key), list.emplace());
    } catch (const std::exception& error) {
        GameDebug::LogError(List::Key, error.what());
        // Replaces a half-read list with an empty one.
        list.emplace();
    }
    return *list;
}

} // namespace

void ThinkingAnalyticsUtils::UnlockChain::SaveUnlockChain() const
{
    DB::SetString(Key, ToRecordJson(*this));
}

void ThinkingAnalyticsUtils::UnlockContainer::SaveUnlockContainer() const
{
    DB::SetString(Key, ToRecordJson(*this));
}

void ThinkingAnalyticsUtils::UnlockBook::SaveUnlockBook() const
{
    DB::SetString(Key, ToRecordJson(*this));
}

void ThinkingAnalyticsUtils::CheckUnlockChain(int)
{
    if (Instance)
        Loaded(Instance->unlockChain);
}

void ThinkingAnalyticsUtils::CheckUnlockContainer(int)
{
    if (Instance)
        Loaded(Instance->unlockContainer);
}

void ThinkingAnalyticsUtils::CheckUnlockBook(int)
{
    if (Instance)
        Loaded(Instance->unlockBook);
}

// Needs a session, unlike the checks above.
int ThinkingAnalyticsUtils::GetUnlockChainCount()
{
    return int(Loaded(Instance->unlockChain).m_unlockChainList.size());
}

} // namespace fernhill
