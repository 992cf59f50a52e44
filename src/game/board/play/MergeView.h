#pragma once

#include "engine/base/calls/Completion.h"
#include "engine/base/time/DateTime.h"
#include "engine/base/values/Math.h"
#include "game/board/items/UserMergeData.h"
#include "game/core/items/MergeReward.h"

#include <string_view>

namespace fernhill {

class BlockView;

// Everything that a merge board shows. The board owns its view and calls it after it has changed a cell; the view keeps
// no item state and reads the cell whenever it redraws. Rules hang on the completions: each one has to run, also when
// the cell has no tile (dropping it is enough), and never inside the call that received it.
class MergeView {
public:
    virtual ~MergeView() = default; // the board's end destroys the view without ClearView

    // --- Life cycle
    void Init() { OnInit(); } // once, when the board is loaded
    void InitGame()
    {
        RefreshSelectFrame(Position::UnAvailablePos, false);
        OnInitGame();
    }
    void ClearView() { OnClearView(); }
    virtual void ShowView(Completion onShown) = 0; // both call the board's TryUnlockGrid a little later
    virtual void HideView(bool showHud, Completion onHidden) = 0;
    virtual void RefreshSkin() {}

    // --- Redrawing
    virtual void RefreshItem(Position cell) = 0; // creates or removes the tile as needed
    virtual void RefreshArea() = 0;
    virtual void RefreshBg() = 0;                                       // the order marks of all tiles
    virtual void RefreshSelectFrame(Position cell, bool hideFrame) = 0; // also tells the item bar
    // What is left of the cell's running timer, and of an automatic producer's.
    virtual void UpdateBlockCd(Position cell, TimeSpan left, TimeSpan autoLeft) = 0;

    // --- Dragging
    virtual void MoveSelectBlock(Position cell, Vec2 screenPoint) = 0;
    virtual void ResetSelectBlock(Position cell, bool refresh) = 0; // the tile goes back to its cell
    virtual void ExchangeBlock(Position position1, Position position2) = 0;
    virtual void PlayMergeTipEffect(Position cell) = 0; // called on every move; keep a highlight that is there
    virtual void StopMergeTipEffect() = 0;
    virtual bool IsInBagBtnArea(Vec2 screenPoint) const = 0;
    virtual void SetMergeItemAlpha(Position cell, float alpha) = 0;

    // --- Items that come, change and go
    // A new item flies from its producer. `onFirstComplete`: it has arrived; `onFlyComplete`: the animation is over.
    virtual void RefreshProduce(Position containerPos, Position producePos, Completion onFlyComplete,
                                Completion onFirstComplete) = 0;
    virtual void RefreshProduceCard(Position cell) = 0; // a universal card has raised the item
    virtual void MergeItem(Position cell, const UserMergeData::MergeItem& merged) = 0;
    virtual void MergeReward(Position fromPos, Position rewardPos) = 0; // a merge has dropped something
    // An item flies in from the gift button. An automatic producer waits for `onLanded`.
    virtual void AddItemToMergeArea(int mergeId, Position toPos, Completion onLanded) = 0;
    virtual void PlayCollectResEffect(Position cell, fernhill::MergeReward::RewardType type, int count,
                                      Completion onComplete, Completion onEffectStart) = 0;
    // The tile of `from` travels to `to` while its item stays. The board then redraws `from` or sends the tile back.
    virtual void FlyBlock(Position from, Position to, Completion onComplete) = 0;                  // into a translator
    virtual void SlideBlock(Position from, Position to, float seconds, Completion onComplete) = 0; // as if dragged

    // --- Only on little boards: a producer whose products may be caught
    virtual void RefreshCollectItem(Position containerPos, Position producePos, Completion onFlyComplete)
    {
        RefreshProduce(containerPos, producePos, std::move(onFlyComplete), {});
    }
    virtual void RefreshCollectTarget(Position /*containerPos*/, int /*mergeId*/, Completion /*onShown*/) {} // a catch
    // The item's picture flies to a point of the menu; the item stays.
    virtual void PlayCollect(Position /*cell*/, Vec3 /*to*/, Completion /*onComplete*/) {}

    // --- Locks and timers
    virtual void PlayUnlockGrid(Position cell) = 0;              // its lock level was lowered
    virtual void PlayUnlockLevel(Position cell) = 0;             // the player's level has opened it
    virtual void PlayLockAnim(Position cell, int lockLevel) = 0; // a locked cell was tapped: 1 or 2
    virtual void PlayContainerCdStart(Position cell) = 0;
    virtual void PlayContainerCdEnd(Position cell) = 0;
    virtual void PlayGiftOpenEnd(Position cell) = 0;

    // --- Effects and animations. Names are valid only during the call.
    virtual void PlayEffect(std::string_view effectName, Position cell, Vec3 scale, float delay) = 0; // on the floor
    virtual void PlayBlockEffect(Position cell, std::string_view effectName, bool uperBlock, bool animationEffect,
                                 Completion onComplete) = 0;
    virtual void HideBlockEffect(Position cell) = 0;
    virtual void PlayBlockClickAnim(Position cell) = 0;
    virtual void PlayBlockAnimation(Position cell, std::string_view name) = 0;
    virtual void PlayChangeContainerBagItem(Position cell) = 0;
    virtual void PlayContainerHelp(Position cell, bool loop) = 0;
    virtual void PlayContainerIdleEffect() = 0;
    virtual void StopBlockAgile(Position cell) = 0;

    // --- Tips and hints
    virtual void ShowTips(std::string_view textKey) = 0;
    // Animation and sound may be empty.
    virtual void ShowBlockTips(std::string_view icon, Position cell, std::string_view blockAnim,
                               std::string_view sound) = 0;
    virtual void ShowNewItem(Position cell) = 0; // the player has it for the first time
    virtual void ShowTranslatorTip(Position cell, int materialMergeId) = 0;
    virtual void ResetHelpTime() = 0;
    virtual void ResetHelpPos() = 0;
    virtual void ProcessHelp() = 0; // every idle frame
    virtual void HideHelp() = 0;
    virtual void SetMergeMaskActive(bool active) = 0; // the tutorial's mask

    // --- Passed on to the item bar and the orders panel
    virtual void RefreshItemBar(Position cell) = 0; // the selected item has changed its state
    virtual void OnPushToBag(bool success) = 0;
    virtual void OnAreaFull() = 0;
    virtual void OnAreaNotFull() = 0;
    virtual void RefreshRewardItems() = 0; // the gift button
    virtual void OnItemCountChange() = 0;  // the orders are sorted again

    // --- Where things are
    virtual BlockView* GetMergeTransform(Position cell) const = 0; // the cell's tile, or none
    virtual Vec3 GetGridPos(Position cell) const = 0;              // in the world
    virtual Vec3 GetAreaLocalPosition() const = 0;                 // of the board area, as it stands now
    virtual Vec3 GetAreaMaskOffset() const = 0;

    // Nobody uses these yet: for a view that shows how an item is collected.
    void CollectItem(Position cell) { RefreshItem(cell); }

protected:
    virtual void OnInit() = 0;
    virtual void OnInitGame() = 0; // builds floor and tiles, and leaves the area hidden
    virtual void OnClearView() = 0;
};

} // namespace fernhill
