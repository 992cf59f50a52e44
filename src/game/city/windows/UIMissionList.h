#pragma once

#include "game/board_ui/windows/CellGrid.h"
#include "game/city/missions/MissionManager.h"
#include "game/city/windows/MissionWindow.h"

namespace fernhill {

// All current missions; a row opens UIMission. A landscape screen shows beside them how far the chapter is.
class UIMissionList final : public MissionWindow {
    struct Step : UIBase { // a mission of the chapter
        using UIBase::UIBase;
        Child<Node> now{this, "Now"}, place{this, "Place"}, later{this, "Later"}, tick{this, "Tick"};
        Child<Image> picture{this, "Picture"}, sketch{this, "Sketch"};
    };

    std::string GetUIName() const override { return "UIMissionList"; }
    void OnCreate() override;
    void OnPreShow() override;

    void ShowSteps();
    void OnScrollGroupCell(Node& cell, int index);

    Child<Node> m_stepGrid{this, "StepGrid"};
    CellGrid<Step> m_steps;
    Child<RecyclingList> m_list{this, "GroupListView1"};

    std::vector<const MissionManager::Mission*> m_currentMissions; // as they were when it opened
};

} // namespace fernhill
