#pragma once

#include "engine/base/calls/Completion.h"
#include "framework/Engine.h"

#include <vector>

namespace fernhill {

// Completions that a board without a screen has not run yet. They wait until the action is over, because rules may pay
// after they have started a flight.
class CompletionQueue {
public:
    void Add(Completion completion)
    {
        if (completion)
            m_waiting.push_back(std::move(completion));
    }

    size_t Size() const { return m_waiting.size(); }

    // One of them, out of turn: a screen's animations end in any order.
    void RunAt(size_t index)
    {
        Completion completion = std::move(m_waiting.at(index));
        m_waiting.erase(m_waiting.begin() + ptrdiff_t(index));
        completion();
    }

    // In order, including those that they add.
    void RunAll()
    {
        while (!m_waiting.empty())
            RunAt(0);
    }

private:
    std::vector<Completion> m_waiting;
};

} // namespace fernhill
