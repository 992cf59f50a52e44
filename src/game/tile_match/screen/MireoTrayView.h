#pragma once

#include "game/tile_match/rules/MireoViews.h"

namespace fernhill {

class UIGameTop;

// Passes what the rules say about tray, pass stacks and buttons on to UIGameTop, and opens a stage's last windows.
class MireoTrayView final : public TileTrayView {
public:
    MireoTrayView();

    void ShowUI() override;
    void HideUI() override;
    void OnChangePart() override;
    bool PlayingEffect() const override;

    void CreateMovingObject(const MireoLogic::Block& block, int slot, bool completesTriple) override;
    void UndoMovingObject(const MireoLogic::Block& block, int slot, Completion landed) override;
    void RemoveThreeColor(const std::vector<int>& colors) override;
    Vec3 GetPassPosition(PassStacks::Place place) const override;
    void RefreshPassBlocks(int stack) override;

    void RefreshUndoBtn(bool usable) override;
    void UnlockAdsGrid() override;
    void OpenAdsGrid(bool wasOffered) override;

    void ShowContinueOffer() override;
    void ShowResult() override;

private:
    Ref<UIGameTop> m_window;
};

} // namespace fernhill
