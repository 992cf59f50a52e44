#pragma once

#include "game/board_ui/orders/OrdersPanelEntry.h"
#include "ui/windows/UIBase.h"

namespace fernhill {

class UIMergeTop;

// The car's cell in the orders panel, while an order waits: its needs on the lorry, the destination, the send button.
class UISubTaskCar final : public OrdersPanelEntry {
public:
    explicit UISubTaskCar(UIMergeTop& panel);
    ~UISubTaskCar() override;
    static UISubTaskCar* Find(); // null until the panel exists

    Ref<Node> GetTransform() const override;
    void Refresh() override;
    void CheckFinished() override;

    bool IsActive() const { return m_isShowing; }
    bool IsButtonSendShow() const;
    Vec3 GetFlyPos() const;
    Vec3 GetCollectPos(int collectIndex) const;

private:
    struct Cell;

    void SetData();
    void PlayShow();
    void PlayIdle();
    void PlayHide();

    UIMergeTop& m_panel;
    std::unique_ptr<Cell> m_cell;
    bool m_isShowing = false; // from the start of the enter animation to the start of the leave animation
};

// The small tile that takes the cell's place: the time left on the road, a collect button, or the next free trip.
class UISubTaskBoard final : public OrdersPanelEntry {
public:
    explicit UISubTaskBoard(UIMergeTop& panel);
    ~UISubTaskBoard() override;
    static UISubTaskBoard* Find();

    Ref<Node> GetTransform() const override;
    void Refresh() override;
    void Update() override;
    Vec3 GetFlyPos() const;

private:
    struct Tile;

    UIMergeTop& m_panel;
    std::unique_ptr<Tile> m_tile;
};

} // namespace fernhill
