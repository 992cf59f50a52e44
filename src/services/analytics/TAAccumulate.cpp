/*
 * Sums counters by type and saves them after each change. The owner loads a store by name, adds to
 * it, asks IsNeedToCommit, sends the data and then calls Commit, which empties the counters and
 * restarts the interval.
 */
#include "services/analytics/TAAccumulate.h"

#include "engine/base/values/Text.h"
#include "engine/device/Files.h"
#include "framework/app/GameApp.h"
#include "framework/helpers/GameDebug.h"
#include "services/analytics/AnalyticsPlayer.h"
#include "services/analytics/ThinkingAnalyticsSettingData.h"

namespace fernhill {

namespace {
constexpr char Tag[] = "TAAccumulate";
}

TAAccumulate TAAccumulate::Load(const std::string& name)
{
    TAAccumulate store;
    store.m_name = name;
    const std::string stored = Preferences::Get(store.GetName());
    try {
        ReadJson(stored, store);
    } catch (const std::exception& error) {
        GameDebug::LogError(Tag, stored + " " + error.what());
        // Drops whatever was read before the error.
        store = {};
    }
    // The name isn't part of the record, and the reset above clears it.
    store.m_name = name;
    return store;
}

void TAAccumulate::AddCount(const std::string& type, int count)
{
    int& sum = commitData[type];
    // Added in 64 bits and clamped, so a sum at 2147483647 stays there instead of overflowing.
    sum = int(std::clamp<int64_t>(int64_t(sum) + count, INT32_MIN, INT32_MAX));
    OnChanged();
    if (AnalyticsPlayer::Instance->WantsLog())
        Log(Format("{0}: {1}: {2}", GetName(), type, count));
}

void TAAccumulate::SetCount(const std::string& type, int count)
{
    commitData[type] = count;
    OnChanged();
}

void TAAccumulate::OnChanged()
{
    // Zero means no interval has begun; the first change starts it.
    if (lastCommitTime == 0)
        lastCommitTime = GameApp::ProtectLocalTime().ticks;
    Save();
}

std::optional<int> TAAccumulate::TryGetData(const std::string& key) const
{
    const int* const count = commitData.Find(key);
    return count ? std::optional(*count) : std::nullopt;
}

bool TAAccumulate::IsNeedToCommit() const
{
    const ThinkingAnalyticsSettingData& settings = *ThinkingAnalyticsSettingData::Instance;
    // With changeDurationTimes at 3, commit counts 0 to 3 use the new user's interval and 4
    // onwards the old user's.
    const int seconds =
        commitTimes > settings.changeDurationTimes ? settings.oldUserDuration : settings.newUserDuration;
    return GameApp::ProtectLocalTime().AddSeconds(-seconds).ticks > lastCommitTime;
}

void TAAccumulate::Commit()
{
    ++commitTimes;
    lastCommitTime = GameApp::ProtectLocalTime().ticks;
    commitData.Clear();
    Save();
}

void TAAccumulate::Save()
{
    if (!GameApp::ForeceClearData)
        Preferences::SetInBackground(GetName(), ToRecordJson(*this));
}

void TAAccumulate::Clear() const
{
    Preferences::Delete(GetName());
}

void TAAccumulate::Log(const std::string& str)
{
    GameDebug::Log(Tag, str);
}

} // namespace fernhill
