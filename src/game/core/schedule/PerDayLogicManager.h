#pragma once

#include "framework/data/SerializableContainers.h"
#include "framework/wiring/Instance.h"

#include <string>

namespace fernhill {

// Remembers which named actions were already done today, by the trusted local clock. Part of the session.
class PerDayLogicManager final : public Single<PerDayLogicManager> {
public:
    using PerDayItems = SerializableDictionary<std::string, int>; // flag -> day on which it was last set

    PerDayLogicManager();

    static int GetToday(); // days since 1 January 2000
    static bool IsTodayExcuted(const std::string& flag);
    static void SetTodayExcute(const std::string& flag);
    static bool IsFirstToday(const std::string& flag); // and sets it: a daily renewal asks as often as it likes

    // --- Nobody uses this yet: for a developer's button that makes today's things possible again.
    static void ClearTodayExcute(const std::string& flag);

private:
    void Save() const;

    PerDayItems m_perDayItems;
};

} // namespace fernhill
