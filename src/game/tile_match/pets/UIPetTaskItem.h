#pragma once

#include "game/board_ui/orders/OrdersPanelEntry.h"

#include <memory>

namespace fernhill {

class UIMergeTop;

// The selected pet's card in the order row; a tap opens UIPetInfo. It is built when pets first become active.
class UIPetTaskItem final : public OrdersPanelEntry {
public:
    explicit UIPetTaskItem(UIMergeTop& window);
    ~UIPetTaskItem() override;

    static void RefreshPet(); // the panel's card, if there is a panel

    Ref<Node> GetTransform() const override;
    void Refresh() override;

    // --- Nobody uses these yet: for flights and lessons that aim at the card, once it is built.
    Vec3 GetIconPos() const;
    void ShowTip(); // the player's tile coins
    void HideTip();
    Ref<Node> GetObj() const;

private:
    struct Card;

    void Build();
    void RefreshRedDot();

    UIMergeTop& m_window;
    std::unique_ptr<Card> m_card;
};

} // namespace fernhill
