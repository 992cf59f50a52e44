#pragma once

#include "framework/data/SerializableContainers.h"

namespace fernhill {

// Named counters that are summed until they are due for sending. They are kept in the device's preferences, so they
// survive a restart and stay out of the cloud save.
class TAAccumulate {
public:
    using CommitData = SerializableDictionary<std::string, int>;

    static TAAccumulate Load(const std::string& name); // a new store when there is none, or a damaged one

    void AddCount(const std::string& type, int count);
    void SetCount(const std::string& type, int count);
    const CommitData& GetAllData() const { return commitData; }
    std::optional<int> TryGetData(const std::string& key) const;

    bool IsNeedToCommit() const;
    void Commit(); // after sending: clears the counters and restarts the interval

    std::string GetName() const { return "TA" + m_name; }
    void Save(); // the disk is written on a worker thread

    // --- Nobody uses this yet: for a counter that is no longer sent.
    void Clear() const; // deletes what is stored

private:
    void OnChanged();
    static void Log(const std::string& str);

    int commitTimes = 0;
    int64_t lastCommitTime = 0; // ticks of trusted local time
    CommitData commitData;
    std::string m_name;

    DESCRIBED(TAAccumulate, void, commitTimes, lastCommitTime, commitData)
};

} // namespace fernhill
