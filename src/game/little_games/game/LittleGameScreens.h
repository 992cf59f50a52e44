#pragma once

#include "engine/base/calls/Completion.h"
#include "engine/base/values/Math.h"
#include "framework/Engine.h"
#include "game/core/items/Position.h"
#include "game/core/tables/DialogConfigData.h"

#include <string>
#include <vector>

namespace fernhill {

// One catch in a collect game.
struct LittleGameCatch {
    int itemId = 0;
    int rarity = 0;
    float weight = 0;        // with one decimal
    bool isFullStar = false; // it had all its stars before: it has brought energy
    bool isAddStar = false;  // it brought a star, which filled the level's bar
    bool isLevelUp = false;
    bool completesAll = false; // it brought the last star of the last target
};

// What the rules of the little games show beside the board: the menu over it, and the windows of the live game. The
// windows override this and offer themselves through LittleGameHub::Screens. This class by itself shows nothing, and
// its completions run at the end of the frame.
class LittleGameScreens {
public:
    enum class Window { Start, Help, Finish, Settlement, Gift, Energy, EnergyGift };

    virtual ~LittleGameScreens() = default;

    static LittleGameScreens& Current();

    virtual void Pop(Window) {}
    virtual void PopSub(Window) {}   // over another window
    virtual void OnUnloadBundle() {} // the theme's bundle goes: destroy the windows

    // --- The menu with the bubble of waiting items
    virtual void ShowLittleGameMenu() {} // with the item bar
    virtual void HideLittleGameMenu() {}
    virtual void RefreshMenuWindow() {}
    virtual Vec3 GetBubblePos() const { return {}; }
    virtual void ShowBubbleTip(const std::string& /*icon*/) {} // "tip_boardisfull"
    virtual void OnAddRewardToMergeArea(const std::string& /*itemIcon*/, Vec3 /*to*/, Completion) {} // from the bubble
    virtual void MoveItemToBallBubble(const std::string& /*itemIcon*/, Vec3 /*from*/, Completion) {}

    // --- What the kinds show. Rewards are credited before; these also end their flow.
    virtual void PlayBall() {}         // another ball is in play
    virtual void PlayGoal(Position) {} // the last one has burst here
    virtual void PlayAddExp(Position, int /*count*/) { ShowRewards(); }
    virtual void PlaySendReward(Position) { ShowRewards(); } // a target of a chain game was made here
    virtual void ShowCatch(Position /*producer*/, const LittleGameCatch&) { ShowRewards(); }
    virtual void ShowDialog(const std::vector<DialogConfigData::DialogItem>&) {}

private:
    static void ShowRewards();
};

} // namespace fernhill
