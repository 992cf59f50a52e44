#pragma once

#include "engine/base/calls/Callback.h"
#include "engine/base/records/Record.h"
#include "engine/base/time/DateTime.h"
#include "engine/base/values/OrderedMap.h"
#include "framework/Engine.h"
#include "framework/wiring/Instance.h"

#include <unordered_map>

namespace fernhill {

// All countdowns of the game by name: energy, offers, events. They run on the trusted clocks and go on while the game
// is closed. One key may run once on each clock. A countdown that was started by a clock far ahead begins anew.
class CountDownManager final : public Single<CountDownManager> {
public:
    enum class CountDownType {
        Local,    // follows the time zone: for what ends at local midnight
        LocalUTC, // everything else
    };
    friend ENUM_NAMES(CountDownType, Local, LocalUTC);

    struct CountDownItem {
        std::string key;
        int64_t endTime = 0; // calendar ticks of its clock
        CountDownType type = CountDownType::Local;
        int64_t length = 0; // ticks from its start to its end; 0 in older saves
        TimeSpan timeSpan;  // what was left at the last update; not saved

        DESCRIBED(CountDownItem, void, key, endTime, type, length)
    };

    // Starts or restarts it. A key must not contain "_". Returns false before Load.
    bool StartCountDown(const std::string& key, double intervalSecond, CountDownType type);

    // The callback runs each time this countdown ends and may be set before it starts. One per countdown; Load drops
    // it.
    void OnComplete(const std::string& key, CountDownType type, Callback<> callback);

    // Takes effect at the next update; the callback doesn't run.
    void RemoveCountDown(const std::string& key, CountDownType type);

    bool HasCountDown(const std::string& key, CountDownType type) const;

    // The remaining time; the minimum TimeSpan for an unknown countdown. Negative while its completion callback runs.
    TimeSpan GetCountDownTimeSpan(const std::string& key, CountDownType type) const;

    std::string GetCountDownStandardStr(const std::string& key, CountDownType type) const; // "2d 5h", "3h 12m", "04:07"

    static int TodayTimeRemainingSecond(); // until the player's midnight

    void Load();      // from the save store; drops those that ended meanwhile
    void StartWork(); // from now on Update completes countdowns
    void Update();
    void Save(); // into the store; runs for every snapshot, and within a second of a change

    // --- Nobody uses this yet: for a countdown on a button too small for hours.
    std::string GetCountDownExtendStr(const std::string& key, CountDownType type) const; // from 3 days on only "3"

private:
    const CountDownItem* Find(const std::string& key, CountDownType type) const;
    void CalcCountDown();
    void RunComplete();

    bool m_hasInit = false, m_startWork = false;
    bool m_needsSave = false;
    double m_saveTime = 0;
    OrderedMap<std::string, CountDownItem> m_coundDownMaps; // by key and type
    std::unordered_map<std::string, Callback<>> m_onCountDownCompleteMap;
    std::vector<std::string> m_completeKeys; // ended in this update; callbacks pending
    std::vector<std::string> m_removeKeys;   // removed at the end of the update
};

} // namespace fernhill
