#pragma once

#include "engine/base/Completion.h"
#include "engine/base/Math.h"
#include "framework/Engine.h"

#include <string>

namespace fernhill {

// What the rules of the little games show beside the board: the menu over it, and the windows of the live game. The
// windows override this and offer themselves through LittleGameHub::Screens. This class by itself shows nothing, and
// its completions run at the end of the frame.
class LittleGameScreens {
public:
    enum class Window { Start, Help, Finish, Settlement, Gift, Energy, EnergyGift };

    virtual ~LittleGameScreens() = default;

    static LittleGameScreens& Current();

    virtual void Pop(Window) {}
    virtual void OnUnloadBundle() {} // the theme's bundle goes: destroy the windows

    // --- The menu with the bubble of waiting items
    virtual void ShowLittleGameMenu() {} // with the item bar
    virtual void HideLittleGameMenu() {}
    virtual void RefreshMenuWindow() {}
    virtual Vec3 GetBubblePos() const { return {}; }
    virtual void ShowBubbleTip(const std::string& /*icon*/) {} // "tip_boardisfull"
    virtual void OnAddRewardToMergeArea(const std::string& /*itemIcon*/, Vec3 /*to*/, Completion) {} // from the bubble
    virtual void MoveItemToBallBubble(const std::string& /*itemIcon*/, Vec3 /*from*/, Completion) {}
};

} // namespace fernhill
