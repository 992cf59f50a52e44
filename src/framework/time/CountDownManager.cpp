/*
 * Keeps countdowns by their end time, so they go on while the game is closed, and stores them as
 * one JSON text in DB. Load has to come first; after StartWork each Update recalculates.
 * CalcCountDown refreshes the time left, lets RunComplete call back for those that ended, erases
 * what m_removeKeys lists and then saves. Entries are thus only marked elsewhere and erased in
 * that one place.
 */
#include "framework/time/CountDownManager.h"

#include "engine/base/errors/ErrorBorder.h"
#include "engine/base/time/Frame.h"
#include "engine/base/time/FrameTime.h"
#include "engine/base/values/Text.h"
#include "engine/device/Files.h"
#include "framework/data/GameSerialization.h"
#include "framework/helpers/AppExtensions.h"
#include "framework/helpers/StringCache.h"
#include "framework/save/DB.h"
#include "framework/time/Period.h"

namespace fernhill {

namespace {

constexpr std::string_view COUNT_DOWN_KKEY = "CountDownString";
constexpr std::string_view Tag = "CountDownManager";

// Both clocks at one moment.
struct Now {
    DateTime local = Frame::Current().Time().TrustedLocal();
    DateTime utc = Frame::Current().Time().TrustedUtc();

    DateTime On(CountDownManager::CountDownType type) const
    {
        return type == CountDownManager::CountDownType::Local ? local : utc;
    }
    TimeSpan Until(const CountDownManager::CountDownItem& item) const { return DateTime{item.endTime} - On(item.type); }
};

// Rounds to whole milliseconds before it makes ticks: 1.2346 seconds become 1235 milliseconds.
TimeSpan ToMilliseconds(double seconds)
{
    return {int64_t(RoundHalfAway(seconds * 1000)) * (TimeSpan::TicksPerSecond / 1000)};
}

constexpr TimeSpan LongestOfOldSaves = TimeSpan::Days(100); // they don't tell how long each was

std::vector<CountDownManager::CountDownItem> LoadItems()
{
    // Where older builds kept them.
    if (const std::string old = Preferences::Get(COUNT_DOWN_KKEY); !IsBlank(old)) {
        // Stored in the new place before the old one is emptied, so an exception here doesn't lose
        // the text.
        DB::SetString(COUNT_DOWN_KKEY, old);
        Preferences::Set(COUNT_DOWN_KKEY, {});
    }

    std::vector<CountDownManager::CountDownItem> items;
    Guarded(Tag, [&] {
        using Saved = JsonTemplate<CountDownManager::CountDownItem>;
        if (auto saved = GameSerialization::FromRecordJson<Saved>(DB::GetString(COUNT_DOWN_KKEY)))
            items = std::move(saved->values);
    });
    return items;
}

} // namespace

bool CountDownManager::StartCountDown(const std::string& key, double intervalSecond, CountDownType type)
{
    // A bad key throws even before Load, while a good one is then only refused with false.
    if (key.find('_') != std::string::npos)
        throw GameError("key can not use '_' !");
    if (!m_hasInit)
        return false;

    const std::string& fullKey = StringCache::Get(key, type);
    const TimeSpan interval = ToMilliseconds(intervalSecond);
    // A running countdown with this key is replaced and starts in full. The length is kept beside
    // the end time for the clock check in CalcCountDown.
    m_coundDownMaps[fullKey] = {key, (Now().On(type) + interval).ticks, type, interval.ticks, interval};
    // Takes back a removal that is still pending; the next clean-up would otherwise erase the new
    // countdown.
    std::erase(m_removeKeys, fullKey);
    m_needsSave = true;
    return true;
}

void CountDownManager::OnComplete(const std::string& key, CountDownType type, Callback<> callback)
{
    // Stays after the countdown has ended and serves the next one with this key, until it is
    // replaced or Load clears it.
    m_onCountDownCompleteMap[StringCache::Get(key, type)] = std::move(callback);
}

void CountDownManager::RemoveCountDown(const std::string& key, CountDownType type)
{
    const std::string& fullKey = StringCache::Get(key, type);
    // A callback may thus cancel another countdown that ended in the same round and whose callback
    // is still to come.
    std::erase(m_completeKeys, fullKey);
    // The entry can still be found until the next calculation erases it.
    m_removeKeys.push_back(fullKey);
}

const CountDownManager::CountDownItem* CountDownManager::Find(const std::string& key, CountDownType type) const
{
    return m_coundDownMaps.Find(StringCache::Get(key, type));
}

bool CountDownManager::HasCountDown(const std::string& key, CountDownType type) const
{
    return Find(key, type) != nullptr;
}

TimeSpan CountDownManager::GetCountDownTimeSpan(const std::string& key, CountDownType type) const
{
    const CountDownItem* item = Find(key, type);
    return item ? item->timeSpan : TimeSpan{INT64_MIN};
}

std::string CountDownManager::GetCountDownStandardStr(const std::string& key, CountDownType type) const
{
    const CountDownItem* item = Find(key, type);
    return GetCountdownStr(item ? item->timeSpan : TimeSpan{-1});
}

std::string CountDownManager::GetCountDownExtendStr(const std::string& key, CountDownType type) const
{
    const CountDownItem* item = Find(key, type);
    // From three whole days on only the number of days is given; 2 days and 23 hours still give
    // the standard text.
    return item && item->timeSpan.Days() > 2 ? ToText(item->timeSpan.Days()) : GetCountDownStandardStr(key, type);
}

int CountDownManager::TodayTimeRemainingSecond()
{
    // Rounded up, so 0.2 seconds left give 1.
    return int(std::ceil(TimeLeftToday().TotalSeconds()));
}

void CountDownManager::Load()
{
    m_hasInit = true;
    m_startWork = false;
    m_needsSave = false;
    m_saveTime = 0;
    m_coundDownMaps.Clear();
    m_onCountDownCompleteMap.clear();
    m_completeKeys.clear();
    m_removeKeys.clear();

    for (CountDownItem& item : LoadItems()) {
        // With a length of 0, CalcCountDown would cut short each countdown that has more than a
        // day left.
        if (item.length == 0)
            item.length = LongestOfOldSaves.ticks;
        m_coundDownMaps[StringCache::Get(item.key, item.type)] = std::move(item);
    }
    // The callbacks were cleared above, so a countdown that ended while the game was closed leaves
    // the list here without one.
    CalcCountDown();
}

void CountDownManager::StartWork()
{
    m_startWork = true;
}

void CountDownManager::Update()
{
    if (m_hasInit && m_startWork)
        CalcCountDown();
}

void CountDownManager::CalcCountDown()
{
    const Now now;
    for (auto& [key, item] : m_coundDownMaps) {
        item.timeSpan = now.Until(item);
        // More time left than the whole length and a day means that the clock went back. The
        // countdown then starts again in full: of a length of 2 days, 3.5 days left become 2,
        // while 2.5 are let pass.
        if (item.timeSpan > TimeSpan{item.length} + TimeSpan::Days(1)) {
            item.timeSpan = {item.length};
            item.endTime = (now.On(item.type) + item.timeSpan).ticks;
            m_needsSave = true;
        }
        // One that is marked for removal gets no callback. At exactly zero a countdown isn't over
        // yet.
        if (item.timeSpan < TimeSpan{} && std::ranges::find(m_removeKeys, key) == m_removeKeys.end())
            m_completeKeys.push_back(key);
    }
    if (!m_completeKeys.empty())
        RunComplete();

    // Erased after the loop over the map and after the callbacks, which can still find their own
    // countdown.
    for (const std::string& key : m_removeKeys)
        m_needsSave |= m_coundDownMaps.Remove(key);
    m_removeKeys.clear();

    const double time = FrameTime();
    // A change within a second of the last write keeps m_needsSave set, so a later call writes it.
    if (m_needsSave && time > m_saveTime + 1) {
        m_saveTime = time;
        m_needsSave = false;
        Save();
    }
}

// A callback may start, remove and load countdowns, its own among them.
void CountDownManager::RunComplete()
{
    // Marked before the callbacks run, so that a StartCountDown in one of them can lift the mark
    // and its new countdown stays.
    m_removeKeys.insert(m_removeKeys.end(), m_completeKeys.begin(), m_completeKeys.end());
    while (!m_completeKeys.empty()) {
        // Taken out one at a time, as a callback may change this list through RemoveCountDown or
        // Load.
        const std::string key = std::move(m_completeKeys.front());
        m_completeKeys.erase(m_completeKeys.begin());
        if (const auto found = m_onCountDownCompleteMap.find(key); found != m_onCountDownCompleteMap.end())
            Guarded(Tag, Callback<>(found->second)); // a copy: it may be replaced meanwhile
    }
}

void CountDownManager::Save()
{
    if (!m_hasInit)
        return; // the stored list has not been read yet
    JsonTemplate<CountDownItem> saved;
    for (const auto& [key, item] : m_coundDownMaps) {
        // Entries that are marked but not erased yet are left out, or they would return with the
        // next Load.
        if (std::ranges::find(m_removeKeys, key) == m_removeKeys.end())
            saved.values.push_back(item);
    }
    DB::SetString(COUNT_DOWN_KKEY, GameSerialization::ToRecordJson(saved));
}

} // namespace fernhill
