#pragma once

#include "engine/base/records/Record.h"
#include "framework/Engine.h"
#include "framework/wiring/Instance.h"

#include <optional>

namespace fernhill {

// The save's lists of first unlocks. They are loaded and counted; no event comes of them, and the game never adds to
// them. Belongs to the session.
class ThinkingAnalyticsUtils : public Single<ThinkingAnalyticsUtils> {
public:
    struct UnlockChain {
        static constexpr char Key[] = "UnlockChainData";
        std::vector<int> m_unlockChainList;

        // --- Nobody uses these yet: for statistics of chains.
        void SaveUnlockChain() const;
        DESCRIBED(UnlockChain, void, m_unlockChainList)
    };
    struct UnlockContainer {
        static constexpr char Key[] = "UnlockContainer";
        std::vector<int> m_unlockContainerList;

        // --- Nobody uses these yet: for statistics of producers.
        void SaveUnlockContainer() const;
        DESCRIBED(UnlockContainer, void, m_unlockContainerList)
    };
    struct UnlockBook {
        static constexpr char Key[] = "UnlockBook";
        std::vector<int> m_unlockBookList;

        // --- Nobody uses these yet: for statistics of the item book.
        void SaveUnlockBook() const;
        DESCRIBED(UnlockBook, void, m_unlockBookList)
    };

    // Each loads its list once. Without a session they do nothing.
    static void CheckUnlockChain(int groupId);
    static void CheckUnlockContainer(int mergeId);
    static void CheckUnlockBook(int mergeId);

    static int GetUnlockChainCount();

private:
    std::optional<UnlockChain> unlockChain;
    std::optional<UnlockContainer> unlockContainer;
    std::optional<UnlockBook> unlockBook;
};

} // namespace fernhill
