#pragma once

#include "engine/base/calls/Completion.h"
#include "framework/wiring/Hub.h"
#include "framework/wiring/Instance.h"

namespace fernhill {

// What lower rooms ask of the town, and where people and features join it.
struct TownHub : Hub, Single<TownHub> {
    TownHub() : Hub("TownHub") {}

    // --- Missions. ON_MISSION_CHANGE is sent when the progress changes.
    Hook<float()> ChapterProgress{this, "ChapterProgress"};   // 0 to 1
    Hook<int()> CanDoMissionCount{this, "CanDoMissionCount"}; // missions that the player could pay now
    // Missions that a save has finished, from its "MissionProgress" and "MissionFinished".
    Hook<int(int progress, const std::string& finished)> CountMissions{this, "CountMissions"};
    Hook<std::vector<int>()> ChapterNpcs{this, "ChapterNpcs"}; // whom order portraits prefer; empty without missions
    Hook<bool()> IsStoryMode{this, "IsStoryMode"};             // a story plays or is being skipped

    // --- The town's windows
    Hook<void()> OpenMissions{this, "OpenMissions"};         // UIMission or UIMissionList; a tip after the tale
    Hook<void()> OpenFirstMission{this, "OpenFirstMission"}; // UIMission, however many there are
    Hook<void()> OpenNoStar{this, "OpenNoStar"};
    // UIChangeName as a closable sub-pop-up; 0 = player, 1 = parrot, 2 = restaurant. The callback runs when it hides.
    Hook<void(int nameType, Callback<> onHide)> ChangeName{this, "ChangeName"};

    // --- Features
    Hook<void()> OpenMaterialCar{this, "OpenMaterialCar"}; // the next mission needs materials; may be called again
    Hook<void(Completion hidden)> HideLittleBoard{this, "HideLittleBoard"}; // completes at once when none is shown

    // --- People
    Hook<Completion()> HideRoles{this, "HideRoles"}; // hides the visible ones; the completion shows them again
    Hook<void()> ParkRoles{this, "ParkRoles"};       // a story is skipped: no camera focus, idle pose, switched off
};

} // namespace fernhill
