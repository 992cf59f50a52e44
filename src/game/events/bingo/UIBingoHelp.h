#pragma once

#include "game/events/bingo/BingoWindow.h"

namespace fernhill {

// Explains lines, diagonals and full cards, with the first reward of each.
class UIBingoHelp final : public BingoWindow {
private:
    std::string GetUIName() const override { return "UIBingoHelp"; }
    void Bind(Ref<Node> skin) override;
    void OnBackKey() override { CloseThis(); }
};

} // namespace fernhill
