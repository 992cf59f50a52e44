#pragma once

#include "engine/canvas/Controls.h"
#include "ui/windows/Child.h"

namespace fernhill {

class MergeBoard;

// The developers' buttons that let a board play itself. They show only in develop mode.
class AutoPlayButtons {
public:
    explicit AutoPlayButtons(NamesChildren* bar) : m_root(bar, "AutoPlay") {}

    void Show(Ref<MergeBoard> board);
    void Hide(); // and stops the auto-play

private:
    void RefreshLabels();

    Child<Node> m_root;
    Child<Button> m_btAuto{m_root, "ButtonAuto"}, m_btAuto2{m_root, "ButtonAuto2"};
    Child<Button> m_btAutoProduct{m_root, "ButtonAutoProduct"};
    Child<Label> m_textAuto{m_btAuto, "Text"}, m_textAutoProduct{m_btAutoProduct, "Text"};
};

} // namespace fernhill
