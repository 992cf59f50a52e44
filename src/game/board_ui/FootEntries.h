#pragma once

#include "ui/windows/Child.h"

namespace fernhill {

// The entries below the board stand in one row, which two panels share: the extras are the orders panel's, the book and
// the bag are the item bar's. They end at the right; when there are six, all are smaller.
class FootEntries {
public:
    FootEntries(NamesChildren* panel, std::string name) : m_row(panel, std::move(name)) {}

    void Open() { m_placed.clear(); } // until the next time, one that goes leaves its place empty
    static void Arrange(FootEntries& extras, FootEntries& last);

private:
    struct Size {
        float width = 0, disc = 1, scale = 1;
    };

    int CountPlaces();
    // On a landscape screen both rows are as wide as the bench: the extras stand in the middle between the button to
    // the town and the others.
    static void ArrangeWide(FootEntries& extras, int count, FootEntries& last, int lastCount);
    void Place(float firstMiddle, float pitch, Size size);
    void PlaceWide(float firstMiddle, float pitch, float scale);

    Child<Node> m_row;
    std::vector<Ref<Node>> m_placed;
};

} // namespace fernhill
