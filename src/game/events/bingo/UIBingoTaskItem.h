#pragma once

#include "game/board_ui/orders/OrdersPanelEntry.h"

#include <memory>

namespace fernhill {

class UIMergeTop;

// Bingo in the order row, while its event runs: the time left, the card's progress and its reward.
class UIBingoTaskItem final : public OrdersPanelEntry {
public:
    explicit UIBingoTaskItem(UIMergeTop& window);
    ~UIBingoTaskItem() override;

    static void OnClickBingo(); // opens the card, or the choice before it
    static void RefreshBoard(); // the entry and the marks on the tiles, while the board is shown

    Ref<Node> GetTransform() const override;
    void Refresh() override;
    void Update() override;

private:
    struct Card;

    void Init(); // builds it for the current skin

    UIMergeTop& m_window;
    std::unique_ptr<Card> m_card;
    int m_skinId = -1;
};

} // namespace fernhill
