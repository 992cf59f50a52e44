#pragma once

#include "game/car/windows/CarWindow.h"

namespace fernhill {

// The photo book's overview: every album's progress, and that of all together. A plain window, not a pop-up.
class UIMaterialCarBook final : public CarWindow {
    std::string GetUIName() const override { return "UIMaterialCarBook"; }
    bool TakesBackKey() const override;
    void OnCreate() override;
    void OnPreShow() override;
    void OnBackKey() override { CloseThis(); }
    void OnCarStateChange() override { RefreshPage0(); }
    void RefreshPage0();
    void OpenAlbum(int index);

    Child<Node> m_tfPage0{this, "Page0"}, m_tfPage0_MapCell{m_tfPage0, "MapCell"};
    Child<Node> m_allProcessRoot{this, "AllProcessRoot"};
    std::vector<Ref<Node>> m_listMapCells;
};

} // namespace fernhill
