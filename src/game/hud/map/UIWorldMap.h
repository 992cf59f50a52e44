#pragma once

#include "game/core/states/MapScene.h"
#include "ui/windows/UI.h"

namespace fernhill {

// The places that the tale has reached, on one map. The loaded one is marked; a tap on another one goes there.
class UIWorldMap final : public UI {
public:
    void LoadMap(int id);

private:
    std::string GetUIName() const override { return "UIWorldMap"; }
    std::string GetPrefabRenderNodePath() const override { return "UI/PopUp"; } // whole, also on a wide screen
    void OnCreate() override;
    void OnPreShow() override;
    void OnHideOver() override;
    void OnBackKey() override { CloseThis(); }

    void AddDestination(int id);
    static void OnCurrentPos();

    Children<Node> WorldPos{this, "WorldPos_", 1, MapScene::MapCount}; // by map index
    Child<Button> m_currentPos{this, "CurrentPos"};
    Child<Node> m_destPos{this, "DestPos"}; // the template of a destination
    Child<Button> m_buttonClose{this, "CloseBtn"}, m_buttonMask{this, "m_buttonMask"};

    std::vector<Ref<Node>> m_listObjects; // the destinations of this showing
};

} // namespace fernhill
