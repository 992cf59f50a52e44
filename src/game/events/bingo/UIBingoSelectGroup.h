#pragma once

#include "game/events/bingo/BingoWindow.h"

#include <deque>

namespace fernhill {

// The player chooses one of two groups of producers for the whole week.
class UIBingoSelectGroup final : public BingoWindow {
public:
    UIBingoSelectGroup();
    ~UIBingoSelectGroup() override;

private:
    class UIGroup;
    struct Skin;

    std::string GetUIName() const override { return "UIBingoSelectGroup"; }
    void Bind(Ref<Node> skin) override;
    void OnPreShow() override;
    void OnBackKey() override { CloseThis(); }
    void OnClickStart();
    void SetGroupIndex(int groupIndex); // marks it
    void Refresh();

    std::unique_ptr<Skin> m_view;
    int m_groupIndex = 0;
};

} // namespace fernhill
