#pragma once

#include "ui/windows/Child.h"

namespace fernhill {

// The entries below the board stand in one row, which two panels share: the extras are the orders panel's, the book and
// the bag are the item bar's. They end at the right; when there are six, all are smaller.
class FootEntries {
public:
    FootEntries(NamesChildren* panel, std::string name) : m_row(panel, std::move(name)) {}

    static void Arrange(FootEntries& extras, FootEntries& last);

private:
    int Count() const;
    void Arrange(bool areSix, int countToTheRight);

    // On a landscape screen both rows are as wide as the bench: the extras stand in the middle between the button to
    // the town and the others.
    static void ArrangeWide(FootEntries& extras, FootEntries& last);
    void Place(float firstMiddle, float pitch, float scale);

    Child<LineLayout> m_row;
};

} // namespace fernhill
