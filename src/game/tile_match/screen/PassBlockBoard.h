#pragma once

#include "game/tile_match/rules/TileTray.h"
#include "game/tile_match/screen/TileBlockView.h"
#include "game/tile_match/screen/UIGameTop.h"

namespace fernhill {

// The three piles above the tray, on which tiles wait that a continue has moved out of it.
class UIGameTop::PassBlockBoard final : public UIBase {
public:
    explicit PassBlockBoard(Ref<Node> piles) : UIBase(piles) {}

    void Refresh(int stack);                 // as the rules have it; holes draw nothing
    void AddPassBlock(int stack, Vec3 from); // the same, and the new top tile flies in from a point of the world
    void ReleasePassBlocks() { m_dupBlocks = {}; }

    Vec3 GetPosition(PassStacks::Place place) const;             // in the world
    const TileBlockView* GetTile(PassStacks::Place place) const; // null for a hole, and above the top

private:
    Children<Node> m_blockItems{this, "Block", 0, PassStacks::StackCount};
    std::array<std::vector<std::unique_ptr<TileBlockView>>, PassStacks::StackCount> m_dupBlocks; // bottom first
};

} // namespace fernhill
