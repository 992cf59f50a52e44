#pragma once

#include "engine/base/Callback.h"
#include "engine/base/DateTime.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Record.h"
#include "framework/Engine.h"
#include "framework/wiring/Instance.h"

#include <unordered_map>

namespace fernhill {

// All countdowns of the game by name: energy, offers, events. They run on the trusted clocks and go on while the game
// is closed. One key may run once on each clock.
class CountDownManager final : public Single<CountDownManager> {
public:
    enum class CountDownType {
        Local,    // moves with the device's time zone: what ends with the player's day
        LocalUTC, // everything else
    };
    friend ENUM_NAMES(CountDownType, Local, LocalUTC);

    struct CountDownItem {
        std::string key;
        int64_t endTime = 0; // calendar ticks of its clock
        CountDownType type = CountDownType::Local;
        TimeSpan timeSpan; // what was left at the last update; not saved

        DESCRIBED(CountDownItem, void, key, endTime, type)
    };

    // Starts it, or starts it anew. A key must not contain "_". False before Load.
    bool StartCountDown(const std::string& key, double intervalSecond, CountDownType type);

    // Runs each time this countdown ends, also when it is started only later. One a countdown; Load drops it.
    void OnComplete(const std::string& key, CountDownType type, Callback<> callback);

    // At the next update, and without its callback.
    void RemoveCountDown(const std::string& key, CountDownType type);

    bool HasCountDown(const std::string& key, CountDownType type) const;

    // What is left; the least time span there is when there is no such countdown. Below zero while the callbacks of
    // those that have just ended run.
    TimeSpan GetCountDownTimeSpan(const std::string& key, CountDownType type) const;

    std::string GetCountDownStandardStr(const std::string& key, CountDownType type) const; // "2d 5h", "3h 12m", "04:07"
    std::string GetCountDownExtendStr(const std::string& key, CountDownType type) const;   // from 3 days on only "3"

    static int TodayTimeRemainingSecond(); // until the player's midnight

    void Load();      // from the save store; those that ended meanwhile are gone
    void StartWork(); // from now on countdowns end by themselves
    void Update();
    void Save(); // into the store; runs for every snapshot, and within a second of a change

private:
    const CountDownItem* Find(const std::string& key, CountDownType type) const;
    void CalcCountDown();
    void RunComplete();

    bool m_hasInit = false, m_startWork = false;
    bool m_needsSave = false;
    double m_saveTime = 0;
    OrderedMap<std::string, CountDownItem> m_coundDownMaps; // by key and type
    std::unordered_map<std::string, Callback<>> m_onCountDownCompleteMap;
    std::vector<std::string> m_completeKeys; // ended in this update, their callbacks still to come
    std::vector<std::string> m_removeKeys;   // leave at the end of the update
};

} // namespace fernhill
