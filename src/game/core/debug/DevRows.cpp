#include "cloud/account/GameCloud.h"
#include "framework/platform/FPSLogger.h"
#include "game/core/Install.h"
#include "game/core/app/MergeApp.h"
#include "game/core/app/hubs/DevelopHub.h"
#include "game/core/device/DeviceServices.h"
#include "game/core/device/NotificationTool.h"
#include "game/core/player/ABTestManager.h"
#include "game/core/player/LocalUser.h"

namespace fernhill {

namespace {

using enum DevelopHub::Section;

// ---- The player

void ChangeDiamonds(const DevInput& input)
{
    LocalUser& user = *LocalUser::Current();
    if (const int count = input.Number(); count > 0) {
        user.AddDiamond(count, "Dev");
        user.RefreshAddDiamond(0);
    } else {
        user.UseDiamond(-count, "Dev");
    }
}

void ChangeStars(const DevInput& input)
{
    if (const int count = input.Number(); count > 0)
        LocalUser::Current()->AddStar(count, "Dev", true);
    else
        LocalUser::Current()->UseStar(-count, "Dev");
}

void AddExperience(const DevInput& input)
{
    LocalUser::Current()->AddMergeExp(input.Number(), "Dev", true);
}

void ClearDiamonds(const DevInput&)
{
    DB::SetInt("UserDiamond", 0);
    LocalUser::Current()->RefreshAddDiamond(0);
}

void ClearStars(const DevInput&)
{
    DB::SetInt("UserStar", 0);
    LocalUser::Current()->RefreshAddStar(0);
}

// Until the game is closed: the device's own day counts again at the next start.
void GoToNextDay(const DevInput&)
{
    Clocks& clocks = Frame::Current().Time();
    const DateTime now = clocks.DeviceUtc();
    clocks.UseVirtualTime(now.AddDays(1), clocks.ZoneOffset(now));
}

void AddPlayerRows(DevelopHub& hub)
{
    hub.Add(
        Player,
        {.control = "ButtonNextDay", .label = "Next day", .verb = "Begin", .command = &GoToNextDay, .closes = true});
    hub.Add(Player, {.control = "ButtonAddMoney",
                     .label = "Diamonds",
                     .verb = "Add",
                     .fields = {{"InputMoneyNum", "+ / -"}},
                     .command = &ChangeDiamonds,
                     .closes = true});
    hub.Add(Player, {.control = "ButtonClearMoney",
                     .label = "All diamonds",
                     .verb = "Clear",
                     .command = &ClearDiamonds,
                     .closes = true});
    hub.Add(Player, {.control = "ButtonAddStar",
                     .label = "Stars",
                     .verb = "Add",
                     .fields = {{"InputStarNum", "+ / -"}},
                     .command = &ChangeStars,
                     .closes = true});
    hub.Add(
        Player,
        {.control = "ButtonClearStar", .label = "All stars", .verb = "Clear", .command = &ClearStars, .closes = true});
    hub.Add(Player, {.control = "ButtonAddExp",
                     .label = "Experience",
                     .verb = "Add",
                     .fields = {{"InputAddExp"}},
                     .command = &AddExperience});
}

// ---- Data. Most of it takes effect at the next start, so the game ends.

void Quit()
{
    MergeApp::RealInstance().Exit();
}

void LoadOtherSave(const DevInput& input)
{
    const std::string userId(Trim(input.texts[0])), account(Trim(input.texts[1]));
    if (userId.empty() && account.empty())
        return;
    if (!GameCloud::Instance)
        throw DevRefusal("This game has no backend.");
    if (!userId.empty())
        GameCloud::Instance->UseOtherUserSaves(userId);
    else
        GameCloud::Instance->UseOtherUserSavesByAccount(account);
}

void ChooseServer(const DevInput& input)
{
    GameApp::SetBundleServerType(RemoteServerType(input.choice));
    Quit();
}

void SwitchABUser(const DevInput&)
{
    GameApp::AB = GameApp::AB == 1 ? 0 : 1;
    DB::SetInt("UserAB", GameApp::AB);
    Quit();
}

void CloseDevelopMode(const DevInput&)
{
    GameApp::SetDevelopMode(false);
    DB::DeleteKey("BundleServerType");
    Quit();
}

DevRow ABTestRow(const std::string& suffix, std::string label, std::vector<std::string> (ABTestManager::*list)() const)
{
    const auto tests = [list] { return (*ABTestManager::Instance.*list)(); };
    const auto groupOf = [tests](int choice) {
        return choice < 0 ? "" : ToText(ABTestManager::Instance->GetABTestGroup(tests().at(size_t(choice))));
    };
    const auto setGroup = [tests](const DevInput& input) {
        if (input.choice < 0)
            return;
        if (!ABTestManager::Instance->SetABTestGroup(tests().at(size_t(input.choice)), input.Number()))
            throw DevRefusal("Error Set Group!");
        Quit();
    };
    return {.control = "ButtonABTest_" + suffix,
            .label = std::move(label),
            .verb = "Set",
            .fields = {{"InputABTest_" + suffix, "Group", groupOf}},
            .list = {"DropdownABTest_" + suffix, tests},
            .readout = {"TextABTest_" + suffix, [] { return "Quits"; }},
            .command = setGroup};
}

void AddDataRows(DevelopHub& hub)
{
    const auto empty = [](int) { return ""; };
    hub.Add(Data, {.control = "ButtonLoadUserData",
                   .label = "Save of",
                   .verb = "Load",
                   .fields = {{"InputUserId", "User id", empty, false}, {"InputAccount", "Account", empty, false}},
                   .isOffered = &GameApp::IsDevelopPackage,
                   .command = &LoadOtherSave});
    hub.Add(Data, {.control = "DropdownBundleServer",
                   .label = "Bundle server (quits)",
                   .kind = DevRow::Kind::List,
                   .list = {"DropdownBundleServer", [] { return std::vector<std::string>{"Local", "Test", "Release"}; },
                            [] { return int(GameApp::BundleServerType()); }},
                   .command = &ChooseServer});
    hub.Add(Data, {.control = "ButtonSwitchABUser",
                   .label = "A/B user (quits)",
                   .verb = "Switch",
                   .readout = {"TextABUser", [] { return GameApp::AB == 1 ? "Switch to user A" : "Switch to user B"; }},
                   .command = &SwitchABUser});
    hub.Add(Data, ABTestRow("User", "User test", &ABTestManager::GetUserTestList));
    hub.Add(Data, ABTestRow("Event", "Feature test", &ABTestManager::GetFuncTestList));
    hub.Add(Data, {.control = "ButtonCloseDevelopMode",
                   .label = "Develop mode (quits)",
                   .verb = "Leave",
                   .isOffered = [] { return !GameApp::IsDevelopPackage(); },
                   .command = &CloseDevelopMode});
}

// ---- Diagnostics

void LogHash(const DevInput&)
{
    Log::Info("UIDevelop", "TrackResult is: " + ToText(GameApp::AppHash));
}

void AddDiagnosticRows(DevelopHub& hub)
{
    hub.Add(Diagnostics, {.control = "ButtonShowFPS",
                          .label = "Frame rate",
                          .verb = "Switch",
                          .command = [](auto&) { FPSLogger::ShowFPS = !FPSLogger::ShowFPS; },
                          .closes = true});
    hub.Add(Diagnostics,
            {.control = "ButtonVibrationSuccess", .label = "Test notification", .verb = "Send", .command = [](auto&) {
                 NotificationTool::SendTestNotification();
             }});
    hub.Add(Diagnostics, {.control = "ToggleHighANR",
                          .label = "Mark as a device that often hangs",
                          .kind = DevRow::Kind::Toggle,
                          .isOn = [] { return DB::GetInt("TestHighANR") == 1; },
                          .command = [](auto& input) { DB::SetInt("TestHighANR", input.isOn); }});
    // A desktop has no advertising id; the device's own stands in for it.
    hub.Add(Diagnostics, {.control = "ButtonCopyIDFA",
                          .label = "Device id",
                          .verb = "Copy",
                          .readout = {"TextIDFA", &GameApp::GetDeviceId},
                          .command = [](auto&) { ClipboardHelper::Copy(GameApp::GetDeviceId()); }});
    hub.Add(Diagnostics, {.control = "ButtonLogHash", .label = "Application hash", .verb = "Log", .command = &LogHash});
}

} // namespace

void AddCoreDevRows()
{
    AddPlayerRows(*DevelopHub::Instance);
    AddDataRows(*DevelopHub::Instance);
    AddDiagnosticRows(*DevelopHub::Instance);
}

} // namespace fernhill
