#pragma once

#include "game/car/windows/CarWindow.h"

namespace fernhill {

// The photo book's overview: every album's progress, and that of all together.
class UIMaterialCarBook final : public CarWindow {
public:
    static void Open(); // in place of all other pop-ups

private:
    std::string GetUIName() const override { return "UIMaterialCarBook"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnCarStateChange() override { RefreshPage0(); }
    void RefreshPage0();
    void OpenAlbum(int index);

    Child<Node> m_tfPage0{this, "Page0"}, m_tfPage0_MapCell{m_tfPage0, "MapCell"};
    Child<Node> m_allProcessRoot{this, "AllProcessRoot"};
    std::vector<Ref<Node>> m_listMapCells;
};

} // namespace fernhill
