/*
 * Wires the develop tools into the running game. InstallDevelop registers the windows and test
 * components, fills the HUD's open slot and the map tick with UIDevelop's functions, and then
 * describes the panel's controls to DevelopHub as data rows. A row carries its own command, so the
 * work happens later, when a control is used, and not during installation. The saved switches keep
 * their state in DB rather than in the row.
 */
#include "game/develop/Install.h"

#include "game/city/DevRows.h"
#include "game/core/app/GameHubs.h"
#include "game/core/app/hubs/HudHub.h"
#include "game/develop/DevPanels.h"
#include "game/develop/MissionAutoTest.h"
#include "game/develop/SceneTests.h"
#include "ui/windows/UIWindowTypes.h"

namespace fernhill {

namespace {

using enum DevelopHub::Section;

// The target is taken from the input before the panel closes, and the test starts last. The order
// matters: while UIDevelop is the current pop-up, the test doesn't count the town as idle, and it
// leaves that window alone, so it would only wait.
void StartAutoTest(const DevInput& input)
{
    const DevMissionTarget target(input);
    input.closePanel();
    MissionAutoTest::Begin(target.chapter, target.step);
}

// Switches a mark in the save: it is on while its key exists.
DevRow SavedMarkRow(std::string control, const std::string& label, const std::string& key)
{
    // Both lambdas hold copies of the key, because the row outlives this call and its reference
    // parameters.
    const auto set = [label, key](const DevInput& input) {
        if (input.isOn)
            DB::SetInt(key, 1);
        else
            DB::DeleteKey(key);
        DevRowList::Tell(label + (input.isOn ? " is on" : " is off"));
    };
    // The state is looked up in the save on each call, so the toggle can't drift from what is
    // stored.
    return {.control = std::move(control),
            .label = label,
            .kind = DevRow::Kind::Toggle,
            .isOn = [key] { return DB::HasKey(key); },
            .command = set};
}

void AddSwitchRows(DevelopHub& hub)
{
    constexpr int PerformanceLevels = 4;
    hub.Add(Switches, SavedMarkRow("DebugLogBtn", "The game's log", "GameDebugLog"));
    hub.Add(Switches, SavedMarkRow("ChallengeForceOpenBtn", "Event debugging", "DB_ChallengeForceOpenBtn"));
    for (int level = 0; level < PerformanceLevels; ++level) {
        // Levels 0 to 3 give the controls Performance0Btn to Performance3Btn. Each command
        // captures its own level by value and writes it under one shared key, so the last one used
        // wins.
        hub.Add(Switches, {.control = Format("Performance{0}Btn", level),
                           .label = Format("Performance level {0}", level),
                           .verb = "Set",
                           .command = [level](auto&) { DB::SetInt("Performance", level); }});
    }
}

// Controls without a command; some close the panel.
void AddUnusedRows(DevelopHub& hub)
{
    hub.Add(Unused, {.control = "ButtonResetTimeMerge", .label = "Reset merge times"});
    hub.Add(Unused, {.control = "ButtonLogTestKey", .label = "Log the test key"});
    hub.Add(Unused, {.control = "ButtonOpenDiscount", .label = "Open a discount", .closes = true});
    hub.Add(Unused, {.control = "ButtonFinishAllBuilding", .label = "Finish all buildings", .closes = true});
    hub.Add(Unused, {.control = "ButtonCDN",
                     .label = "Change the CDN",
                     .fields = {{.name = "InputChangeCDN", .hint = "Host", .isNumber = false}},
                     .closes = true});
}

} // namespace

void InstallDevelop(GameHubs& hubs)
{
    RegisterWindow<UIDevelop>();
    RegisterWindow<UITest>();
    // These are registered under their names as strings. MissionAutoTest isn't among them, since
    // its Begin adds it from code.
    RegisterComponent<RoleAnimTest>("RoleAnimTest");
    RegisterComponent<BuildingAnimTest>("BuildingAnimTest");
    RegisterComponent<LoadMapTest>("LoadMapTest");
    HudHub::Instance->open.Fill("UIDevelop", &UIDevelop::Open);
    hubs.mapTick.Fill("UIDevelop", &UIDevelop::FollowTabKey);

    DevelopHub& hub = *DevelopHub::Instance;
    hub.Add(Missions, {.control = "MissionTestAutoBtn",
                       .label = "Play up to there automatically",
                       .verb = "Play",
                       .fields = DevMissionTarget::Fields(),
                       .command = &StartAutoTest,
                       .closes = true});
    hub.Add(Diagnostics,
            {.control = "ButtonMapTest", .label = "Maps, stories and the car", .verb = "Open", .command = [](auto&) {
                 UITest::ShowOrHideUITest();
             }});
    AddSwitchRows(hub);
    AddUnusedRows(hub);
}

} // namespace fernhill
