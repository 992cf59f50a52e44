#pragma once

#include "game/board_ui/orders/OrdersPanelEntry.h"
#include "game/core/items/Position.h"
#include "ui/windows/UIBase.h"

#include <optional>

namespace fernhill {

class UIMergeTop;

// The season pass above the board: level, progress and waiting rewards. Collected pass items fly into it.
class UIBattlePassItem final : public OrdersPanelEntry {
public:
    explicit UIBattlePassItem(UIMergeTop& window) : m_window(window) {}

    Ref<Node> GetTransform() const override { return m_view ? m_view->GetObject() : nullptr; }
    void Refresh() override;
    void Update() override;
    void PlayCollect(Ref<Node> fromTrans, Position logicPos); // while the item still lies on its cell

private:
    struct View : UIBase {
        using UIBase::UIBase;
        Child<Image> progress{this, "BPProgress"};
        Child<Label> levelText{this, "LVText"}, textTime{this, "BPTime"};
        Child<Node> redDot{this, "BPRedDot"}, iconTrans{this, "Board"};
    };

    void Build();
    void Fly(const std::string& icon, Vec3 from);
    void OnArrived();
    void TryOpenPass(); // when it has a new level or the day's tip to show
    void PlayProgress(Completion onComplete);

    UIMergeTop& m_window;
    std::optional<View> m_view; // built when the pass is first active
    Tween m_fill;
};

} // namespace fernhill
