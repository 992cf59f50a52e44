#pragma once

#include "engine/base/calls/Signal.h"
#include "engine/base/values/OrderedMap.h"
#include "framework/Engine.h"

#include <memory>
#include <string>
#include <vector>

namespace fernhill {

// Counters for the red dots on buttons and tabs. Each reminder has a path of names and counts for every prefix of it,
// so a tab shows the sum of its entries.
class RedDotRemind {
public:
    using Path = std::vector<std::string>; // an empty one means all
    using Listener = Callback<int>;        // gets the new count

    void AddPoint(const Path& paths);
    void RemovePoint(const Path& paths);
    int GetCount(const Path& paths) const;

    void AddListener(Listener listener, const Path& paths);
    void Clear(); // calls all listeners with 0

    // --- Nobody uses this yet: for listeners that end before their owner.
    void RemoveListener(const Listener& listener, const Path& paths);

private:
    struct RemindPoint {
        int count = 0;
        OrderedMap<std::string, std::unique_ptr<RemindPoint>> children;
        Signal<int> onPointChange;

        RemindPoint* Child(const std::string& name) const;
        void Change(int difference);
        void Clear();
    };

    RemindPoint* GetPoint(const Path& paths) const; // none when it is missing
    RemindPoint& CreatePoint(const Path& paths);

    std::unique_ptr<RemindPoint> m_rootPoint = std::make_unique<RemindPoint>();
};

} // namespace fernhill
