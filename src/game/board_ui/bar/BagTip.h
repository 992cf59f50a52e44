#pragma once

#include "engine/canvas/Graphic.h"
#include "ui/windows/Child.h"

namespace fernhill {

class MergeBoard;

// Now and then shows, beside the bag button, an item in the bag that could be merged with one on the board.
class BagTip {
public:
    explicit BagTip(NamesChildren* bar) : m_tip(bar, "BagTip") {}

    void Update(const MergeBoard& board);
    void Hide();

    static int GetBagCanMergeID(const MergeBoard& board); // -1 for none

private:
    Child<Node> m_tip;
    Child<Image> m_tipItem{m_tip, "BagTipItem"};
    double m_showTipTime = 0; // of the last change
    bool m_showingTips = false;
};

} // namespace fernhill
