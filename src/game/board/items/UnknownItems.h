#pragma once

#include "framework/wiring/Instance.h"
#include "game/board/items/UserMergeData.h"

namespace fernhill {

// The player's items that the tables don't know: of a content update that this computer hasn't got, or no longer has.
// They stay in the save, and come back through the gift area once the tables know them.
class UnknownItems final : public Single<UnknownItems> {
public:
    using RewardItem = UserMergeData::RewardItem;

    UnknownItems();
    void SaveUserData();

    static void Keep(RewardItem item); // does nothing without a session
    static std::vector<RewardItem> TakeKnown();

private:
    std::vector<RewardItem> m_items;
};

} // namespace fernhill
