#pragma once

#include "game/tile_match/rules/MireoViews.h"
#include "game/tile_match/screen/BlindBlockView.h"

#include <map>

namespace fernhill {

// The lawn with the heap and the stacks of the current part, under the match camera.
class MireoView final : public TileBoardView {
public:
    void Init() override;
    void OnChangePart() override;
    void ClearView() override;
    void OnUnloadGame() override;

    Vec3 GetTilePosition(TilePosition pos) const override;
    void OnClickBlock(TilePosition pos) override;
    void OnClickBlindBlock(TilePosition pos) override { RefreshStack(pos); }
    void CreatLayerBlock(TilePosition pos) override;
    void CreatBlindBlock(TilePosition pos, Vec3) override { RefreshStack(pos); }
    void PlayResortEffect(const RunningStage& oldData, const RunningStage& newData) override;

    void NextBg();

    // A tile of the heap, or that entry of a stack; null where there is none.
    TileBlockView* GetBlockView(TilePosition pos, int blindIndex = 0) const;

    // --- Nobody uses these yet: for tiles that must be tapped several times, and a count of what still lies there.
    void AddSpecialCollectBlock(TileBlockView& block);
    void RemoveSpecialCollectBlock(TileBlockView& block);
    int GetLifeByIndex(int index) const { return allSpecialCollectBlocks.at(size_t(index)); }
    void AddCanClickCollectBlock(Ref<TileBlockView> block);
    void RemoveCanClickCollectBlock(Ref<TileBlockView> block) { std::erase(hasShowSpecialBlocks, block); }
    int GetBlockCount() const; // with the stacks

private:
    void InitTileBlockView();
    void SetBackground();
    Ref<Node> GetLayerGroup(int layer);
    static Vec3 GetBlockLocalPosition(TilePosition pos);
    void AddBlock(TilePosition pos);
    void RefreshLayerView(TilePosition pos); // the tiles that this one covers or covered
    void RefreshStack(TilePosition pos);
    void RefreshAllBlock();

    Ref<Node> MireoAreaPrefab, capsNode;
    std::map<TilePosition, std::unique_ptr<TileBlockView>> m_blockViews;
    std::map<TilePosition, BlindBlockView> m_blindViews; // an emptied stack stays, for an undo
    std::vector<Ref<TileBlockView>> hasShowSpecialBlocks;
    std::vector<int> allSpecialCollectBlocks; // the marks left on each
};

} // namespace fernhill
