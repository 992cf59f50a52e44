#pragma once

#include "game/board_ui/orders/OrdersPanelEntry.h"
#include "game/ranking/buttons/HudLocalRankingModule.h"

namespace fernhill {

class UIMergeTop;

// A race's button among the side buttons of the orders panel.
class RankingEntry final : public OrdersPanelEntry {
public:
    RankingEntry(UIMergeTop& panel, EActivityType activityType) : m_panel(panel), m_activityType(activityType) {}

    static std::string PlaceOf(EActivityType activityType);  // its place in BoardScreenHub::sideEntries
    static Ref<Node> FindPoints(EActivityType activityType); // where points fly; none while the button isn't shown

    Ref<Node> GetTransform() const override { return m_module ? m_module->GetObject() : nullptr; }
    void Refresh() override;
    void CheckFinished() override { Refresh(); } // before each sorting of the panel, which follows every change
    void Update() override;

private:
    void Build();

    UIMergeTop& m_panel;
    const EActivityType m_activityType;
    std::optional<HudLocalRankingModule> m_module; // built for the first race
};

} // namespace fernhill
