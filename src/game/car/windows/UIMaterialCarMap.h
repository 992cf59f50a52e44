#pragma once

#include "game/car/windows/CarWindow.h"

namespace fernhill {

// The choice of where the waiting car drives.
class UIMaterialCarMap final : public CarWindow {
public:
    static Ref<UIWindow> MaterialTip(const MapMaterialSettingData::MapInfo& map); // filled; the caller opens it

private:
    std::string GetUIName() const override { return "UIMaterialCarMap"; }
    void OnCreate() override;
    void OnPreShow() override;
    void RefreshMaps();
    void Choose(int index);

    Child<Node> m_tfContent{this, "Content"}, m_tfMapCell{this, "MapCell"};
    std::vector<Ref<Node>> m_listMaps;
};

} // namespace fernhill
