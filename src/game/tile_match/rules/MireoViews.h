#pragma once

#include "engine/base/calls/Completion.h"
#include "game/tile_match/rules/MireoLogic.h"

// What MireoLogic tells the screen. Both classes are their own null versions. When an operation is called, the rules
// already hold the new state, and views read it from MireoLogic::Instance.

namespace fernhill {

// The heap and the stacks of the current part.
class TileBoardView {
public:
    virtual ~TileBoardView() = default;

    virtual void Init() {}         // once: the board's root and the background
    virtual void OnChangePart() {} // shows the current part; also the first one
    virtual void ClearView() {}    // before another part is shown
    virtual void OnUnloadGame() {}

    // In the world; of a stack its top tile. Asked just before the tile is taken.
    virtual Vec3 GetTilePosition(TilePosition) const { return {}; }

    // The tile is gone from the heap or from its stack; the tray is told separately. A booster may take a covered tile,
    // or one from inside a stack.
    virtual void OnClickBlock(TilePosition) {}
    virtual void OnClickBlindBlock(TilePosition) {}

    // An undone tile has flown back.
    virtual void CreatLayerBlock(TilePosition) {}
    virtual void CreatBlindBlock(TilePosition, Vec3 /*viewPos*/) {}

    // Play goes on meanwhile.
    virtual void PlayResortEffect(const RunningStage& /*oldData*/, const RunningStage& /*newData*/) {}
};

// The tray, the pass stacks and the window around them. Slots count the tiles of MireoLogic::Tray().VisibleOrder():
// those of a completed triple are not among them, even while they still fly or vanish.
class TileTrayView {
public:
    virtual ~TileTrayView() = default;

    virtual void ShowUI() {} // in the frame after the stage was built
    virtual void HideUI() {}

    // A part starts: drop all tiles, then draw the tray and the pass stacks as they are now (filled when resumed).
    virtual void OnChangePart() {}
    virtual bool PlayingEffect() const { return false; } // tiles still fly or vanish; a cleared part waits for that

    // A tile flies from block.viewPos into the slot. With `completesTriple`, it and the two tiles before it have left
    // the rules' tray; they vanish once all three have landed.
    virtual void CreateMovingObject(const MireoLogic::Block&, int /*slot*/, bool /*completesTriple*/) {}
    // The tile of this slot flies back to block.viewPos; the completion draws it there and resumes play.
    virtual void UndoMovingObject(const MireoLogic::Block&, int /*slot*/, Completion /*landed*/) {}
    // The tiles of the first slots fly to the pass stacks: the one of slot i is now on top of stack i.
    virtual void RemoveThreeColor(const std::vector<int>& /*colors*/) {}

    virtual Vec3 GetPassPosition(PassStacks::Place) const { return {}; } // in the world, just before it is taken
    virtual void RefreshPassBlocks(int /*stack*/) {}                     // a tile was taken, or an undone one landed

    virtual void RefreshUndoBtn(bool /*usable*/) {}
    virtual void UnlockAdsGrid() {}                  // the eighth slot is offered
    virtual void OpenAdsGrid(bool /*wasOffered*/) {} // it is open; if it wasn't offered, it has to appear first

    virtual void ShowContinueOffer() {}
    virtual void ShowResult() {} // the stage is won and paid out
};

struct MireoViews {
    std::unique_ptr<TileBoardView> board = std::make_unique<TileBoardView>();
    std::unique_ptr<TileTrayView> tray = std::make_unique<TileTrayView>();
};

} // namespace fernhill
