#pragma once

#include "engine/base/calls/Completion.h"

namespace fernhill::engine {

// A completion that waits for several ends. Each copy stands for one, and can be given wherever a completion is
// wanted; the last one that is called or destroyed runs it. Your own copy counts too, so nothing runs while you are
// still handing them out, and it also runs when there was nobody to give one to:
//
//     Share all(std::move(onComplete));
//     for (Card& card : cards)
//         card.Fly(all);
class Share {
public:
    explicit Share(Completion completion) : m_completion(std::make_shared<Completion>(std::move(completion))) {}

    // Ends this copy's part; a second call does nothing.
    void operator()()
    {
        const std::shared_ptr<Completion> completion = std::move(m_completion);
        if (completion.use_count() == 1)
            (*completion)();
    }

private:
    std::shared_ptr<Completion> m_completion;
};

} // namespace fernhill::engine
