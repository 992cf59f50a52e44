#pragma once

#include "game/city/missions/MissionManager.h"

namespace fernhill {

class UIMission;

// Starts the mission that the window shows: checks, map switch, payment, flights, and closing the window, which lets
// the story begin. It ends when the window hides, and so does whatever it still waits for.
class MissionItem final : public Object {
public:
    MissionItem(UIMission& uiMission, const MissionManager::Mission& data) : m_uiMission(uiMission), m_missionData(data)
    {
    }

    void SelectItem(); // may close the window, which destroys this object

private:
    bool CheckBundles() const;
    void ChangeMapFirst();
    void ExecuteMission();
    bool Pay() const;
    void FlyRewards();

    UIMission& m_uiMission;
    const MissionManager::Mission& m_missionData;
};

} // namespace fernhill
