#pragma once

#include "game/board_ui/view/BoardView.h"
#include "game/board_ui/view/HintLadder.h"
#include "game/board_ui/view/UIMergeSkin.h"

namespace fernhill {

class MergeLogic;
class UIMergeBottom;

// The main board's view: a BoardView on its cloth, between the orders panel and the item bar, with hints.
class MergeViewNormal final : public BoardView {
public:
    explicit MergeViewNormal(MergeLogic& board);

    // --- Coming and going
    void ShowView(Completion onShown) override;
    void HideView(bool showHud, Completion onHidden) override;
    void RefreshSkin() override;

    // --- Flights between the board and the windows
    void AddItemToMergeArea(int mergeId, Position toPos, Completion onLanded) override;
    void PlayCollectResEffect(Position cell, fernhill::MergeReward::RewardType type, int count, Completion onComplete,
                              Completion onEffectStart) override;

    // --- The item bar and the orders panel
    bool IsInBagBtnArea(Vec2 screenPoint) const override;
    void RefreshItemBar(Position cell) override { OnSelect(cell, false); }
    void ShowTranslatorTip(Position cell, int materialMergeId) override;
    void OnPushToBag(bool success) override;
    void OnAreaFull() override;
    void OnAreaNotFull() override {} // the bag's call for attention ends by itself
    void RefreshRewardItems() override;
    void OnItemCountChange() override;

    // --- Hints
    void ProcessHelp() override { m_hints.ProcessHelp(); }
    void ResetHelpTime() override { m_hints.ResetHelpTime(); }
    void ResetHelpPos() override { m_hints.ResetHelpPos(); }
    void HideHelp() override { m_hints.HideHelp(); }
    const HintLadder& Hints() const { return m_hints; }

    // --- What the tiles ask
    bool CanCollect(int mergeId) const override;
    bool CanFinishTask(int mergeId) const override;
    bool HasContainerBag(int groupId) const override;
    bool IsBoosted(const UserMergeData::MergeItem& producer) const override;
    bool IsBingoItem(int groupId, int level) const override;

private:
    void OnSelect(Position cell, bool hideFrame) override;
    void ShowNewTag(Position cell) override;
    std::string GetFloorSprite(Position cell) const override { return (cell.x + cell.y) % 2 == 1 ? "grid_floor" : ""; }
    Vec3 GetAreaPosition() const override;
    void FollowSwitch(bool show); // what goes with showing and hiding
    UIMergeBottom& Bar() const;

    MergeLogic& m_logic;
    UIMergeSkin m_gameAreaBG;
    HintLadder m_hints;
};

} // namespace fernhill
