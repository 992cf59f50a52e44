#pragma once

#include "game/board/play/MergeBoard.h"
#include "game/board_ui/view/BlockView.h"
#include "game/board_ui/view/BoardCamera.h"
#include "game/board_ui/view/GridView.h"

#include <array>
#include <deque>

namespace fernhill {

// What the views of all merge boards share: the floor with its pooled tiles, the selection frame, and every motion,
// effect and tip on them. A board's own view adds its look, the windows around it and its hints.
class BoardView : public MergeView, public TileFacts, public Object {
public:
    struct Templates {
        std::string area, tile;
    };

    ~BoardView() override;

    MergeBoard& Board() const final { return m_board; }
    BlockView* GetBlock(Position cell) const; // none for an empty cell and off the board

    // --- Redrawing (BoardView.cpp)
    void RefreshItem(Position cell) override;
    void RefreshArea() override;
    void RefreshBg() override;
    void RefreshSelectFrame(Position cell, bool hideFrame) override;
    void UpdateBlockCd(Position cell, TimeSpan left, TimeSpan autoLeft) override;
    void SetMergeMaskActive(bool active) override;

    // --- Where things are (BoardView.cpp)
    BlockView* GetMergeTransform(Position cell) const override { return GetBlock(cell); }
    Vec3 GetGridPos(Position cell) const override;
    Vec3 GetAreaLocalPosition() const override { return m_gameArea->Position(); }
    Vec3 GetAreaMaskOffset() const override { return GetAreaPosition(); }

    // --- Moves (BoardView_Motion.cpp)
    void MoveSelectBlock(Position cell, Vec2 screenPoint) override;
    void ResetSelectBlock(Position cell, bool refresh) override;
    void ExchangeBlock(Position position1, Position position2) override;
    void PlayMergeTipEffect(Position cell) override;
    void StopMergeTipEffect() override;
    void SetMergeItemAlpha(Position, float) override {} // the highlights on the other tiles say enough
    void PlayCollect(Position cell, Vec3 to, Completion onComplete) override;
    void RefreshProduce(Position containerPos, Position producePos, Completion onFlyComplete,
                        Completion onFirstComplete) override;
    void RefreshProduceCard(Position cell) override { PlayBlockAnimation(cell, "Ani_ContainerClick"); }
    void MergeItem(Position cell, const UserMergeData::MergeItem& merged) override;
    void MergeReward(Position fromPos, Position rewardPos) override;
    void PlayCollectResEffect(Position cell, fernhill::MergeReward::RewardType type, int count, Completion onComplete,
                              Completion onEffectStart) override; // to the counters
    void FlyBlock(Position from, Position to, Completion onComplete) override;
    void SlideBlock(Position from, Position to, float seconds, Completion onComplete) override;

    // --- Effects, animations and tips (BoardView_Motion.cpp)
    void PlayUnlockGrid(Position cell) override;
    void PlayUnlockLevel(Position cell) override;
    void PlayLockAnim(Position cell, int lockLevel) override;
    void PlayContainerCdStart(Position cell) override;
    void PlayContainerCdEnd(Position cell) override;
    void PlayGiftOpenEnd(Position cell) override;
    void PlayEffect(std::string_view effectName, Position cell, Vec3 scale, float delay) override;
    void PlayBlockEffect(Position cell, std::string_view effectName, bool uperBlock, bool animationEffect,
                         Completion onComplete) override;
    void HideBlockEffect(Position cell) override;
    void PlayBlockClickAnim(Position cell) override;
    void PlayBlockAnimation(Position cell, std::string_view name) override;
    void PlayChangeContainerBagItem(Position cell) override;
    void PlayContainerHelp(Position cell, bool loop) override;
    void PlayContainerIdleEffect() override;
    void StopBlockAgile(Position cell) override;
    void ShowTips(std::string_view textKey) override;
    void ShowBlockTips(std::string_view icon, Position cell, std::string_view blockAnim,
                       std::string_view sound) override;
    void ShowNewItem(Position cell) override;

protected:
    BoardView(MergeBoard& board, Templates templates);

    void OnInit() override;
    void OnInitGame() override;
    void OnClearView() override;

    virtual void OnSelect(Position cell, bool hideFrame) = 0;    // tells the item bar, before the frame moves
    virtual std::string GetFloorSprite(Position cell) const = 0; // empty where the area's own picture shows it
    virtual Vec3 GetAreaPosition() const = 0;
    virtual void AimCameras() const { AimAtTray(GetAreaPosition()); }

    Ref<Node> Area() const { return m_gameArea; }

    void ShowArea(Completion onShown); // the HUD gives way to it
    void HideArea(bool showHud, Completion onHidden);
    Ref<Node> GetGridTrans(Position cell) const;
    // A picture and a text of that name.
    void ShowTipAt(std::string_view name, Vec3 world, bool overWindows);
    virtual void ShowNewTag(Position cell); // until the next touch, or until the item goes

    // For an item that flies in from outside: its cell has no tile until the result runs.
    Completion AwaitArrival(Position cell, Completion onSettled);
    void ClickProducer(Position cell); // it has given something

private:
    template <class T>
    using PerCell = std::array<T, Position::BlockCountX * Position::BlockCountY>;

    BlockView* CreateBlock(Position cell); // with the cell's item, but not drawn yet; none for an empty cell
    BlockView& GetFreeCapBlock();
    BlockView& NewBlock();
    void MakeBlockFree(Position cell);
    void SetGameAreaActive(bool show, Completion action); // animates the board in or out
    void LandArrival(uint64_t serial, Completion onSettled);
    void OnScreenSizeChange();
    void PlayIdleHint(BlockView& block);
    void GiveWay(Position cell, MergeStrength strength); // the tiles around a merge
    void EndCelebrations(Position touched);
    bool BeginTip(Position cell); // false right after another one there
    void TagWhenLanded(MergeBoard::ItemMark item);
    void RemoveNewTag();
    Vec2 PlaceOfTip(Vec2 cell, float width) const; // in the space of the cells

    MergeBoard& m_board;
    const Templates m_templates;

    Ref<Node> m_gameArea, m_playArea, m_blockPanel, m_gridPanel;
    Ref<Node> m_selectFrame, m_mergeTipEffect, m_mergeMask;
    bool m_isMaskWanted = false;

    std::deque<BlockView> m_allBlocks; // never moved
    std::vector<BlockView*> m_blockPool;
    PerCell<BlockView*> m_blocks{};
    PerCell<std::optional<GridView>> m_grids;
    std::vector<uint64_t> m_arriving; // serials of items

    Subscription m_windowChanges;
    std::shared_ptr<EffectBase> m_newTag;
    Position m_taggedCell = Position::UnAvailablePos;
    double m_lastTextTime = 0, m_mergeTime = 0;
    Position m_lastTextPos = Position::UnAvailablePos;
};

} // namespace fernhill
