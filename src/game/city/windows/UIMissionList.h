#pragma once

#include "game/city/missions/MissionManager.h"
#include "game/city/windows/MissionWindow.h"

namespace fernhill {

// All current missions; a row opens UIMission.
class UIMissionList final : public MissionWindow {
    std::string GetUIName() const override { return "UIMissionList"; }
    void OnPreShow() override;

    void OnScrollGroupCell(Node& cell, int index);

    Child<RecyclingList> m_list{this, "GroupListView1"};

    std::vector<const MissionManager::Mission*> m_currentMissions; // as they were when it opened
};

} // namespace fernhill
