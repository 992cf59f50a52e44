#pragma once

#include "game/board_ui/view/BoardView.h"
#include "game/little_games/board/LittleBoardFloor.h"

namespace fernhill {

class LittleMergeLogic;
class UIMergeItemBarLittleGame;

// The little board's view: a BoardView in the scene of its game's theme. Collect games have something beside the board
// that brings the catch.
class LittleMergeView final : public BoardView {
public:
    explicit LittleMergeView(LittleMergeLogic& board);

    // --- Coming and going, with the game's menu and the item bar
    void ShowView(Completion onShown) override;
    void HideView(bool showHud, Completion onHidden) override;

    // --- What comes and goes
    void AddItemToMergeArea(int mergeId, Position toPos, Completion onLanded) override; // out of the menu's bubble
    void RefreshCollectItem(Position containerPos, Position producePos, Completion onFlyComplete) override;
    void RefreshCollectTarget(Position containerPos, int mergeId, Completion onShown) override;
    void PlayUnlockGrid(Position cell) override; // as the theme has it
    void ShowBlockTips(std::string_view icon, Position cell, std::string_view blockAnim,
                       std::string_view sound) override; // one at a time, also over different cells

    // --- The item bar
    void RefreshItemBar(Position cell) override { OnSelect(cell, false); }

    // --- There are no hints, no bag and no orders
    void ProcessHelp() override {}
    void ResetHelpTime() override {}
    void ResetHelpPos() override {}
    void HideHelp() override;
    bool IsInBagBtnArea(Vec2) const override { return false; }
    void OnPushToBag(bool) override {}
    void ShowTranslatorTip(Position, int) override {}
    void OnAreaFull() override {}
    void OnAreaNotFull() override {}
    void RefreshRewardItems() override {}
    void OnItemCountChange() override {}

private:
    void OnInit() override;
    void OnSelect(Position cell, bool hideFrame) override;
    std::string GetFloorSprite(Position) const override { return {}; }
    Vec3 GetAreaPosition() const override;
    Vec3 GetAreaMaskOffset() const override;
    void AimCameras() const override;

    Box Cells() const; // all around them, from the area's middle
    void PlaceScene() const;
    void PlayGenerate(std::string_view clip, Completion onOver);
    UIMergeItemBarLittleGame& Bar() const;

    LittleMergeLogic& m_logic;
    std::optional<LittleBoardFloor> m_floor;

    Ref<Node> m_scene;
    double m_lastTipTime = 0;

    // Only in collect games.
    Ref<ClipPlayer> m_generateBoard;
    Ref<Node> m_generatePoint;
    Ref<SpriteRenderer> m_generateItem;
};

} // namespace fernhill
