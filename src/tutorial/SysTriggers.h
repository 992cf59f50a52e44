/*
 * Conditions that decide whether a tutorial may begin. FtueManager asks them through Choose while
 * no tutorial runs, and all those of one tutorial must hold together. Each compares the values
 * from its table entry, if it has some, with the present state of the windows, the application or
 * the manager.
 */
#pragma once

#include "framework/app/GameApp.h"
#include "tutorial/FtueManager.h"
#include "ui/windows/UIWindow.h"

// The triggers that know no game.
namespace fernhill::ftue {

inline bool IsWindowIn(std::string_view name, UIWindowManager::UIWindowState state)
{
    // A window that isn't found is in no state at all, so even OnHideOver needs one that the
    // manager still knows.
    const Ref<UIWindow> window = UIWindowManager::Instance->TryGetWindow(name);
    return window && window->State() == state;
}

struct Sys_WhenUI final : IFtueTrigger {
    enum class TriggerMode { OnShowOver, OnHideOver, OnPreShow, OnPreHide };
    friend ENUM_NAMES(TriggerMode, OnShowOver, OnHideOver, OnPreShow, OnPreHide)

    std::string WindowName;
    TriggerMode Mode = TriggerMode::OnShowOver;

    bool Validate() override
    {
        using enum UIWindowManager::UIWindowState;
        // The states stand in the order of TriggerMode: OnHideOver is 1 and picks Hide. A mode
        // outside the list makes at() throw, and Choose then drops the tutorial.
        return IsWindowIn(WindowName, std::array{Show, Hide, Showing, Hiding}.at(size_t(Mode)));
    }
    DESCRIBED(Sys_WhenUI, void, WindowName, Mode)
};

struct Sys_IsState final : IFtueTrigger {
    std::string StateName;

    // TryStart returns early when there is no state, so the pointer isn't tested again here.
    bool Validate() override { return GameApp::Instance->CurentState()->ClassName() == StateName; }
    DESCRIBED(Sys_IsState, void, StateName)
};

struct Sys_ABTest final : IFtueTrigger {
    GameApp::ABUser abUser = GameApp::ABUser::A;

    bool Validate() override { return GameApp::AB == int(abUser); }
    DESCRIBED(Sys_ABTest, void, abUser)
};

struct Sys_NetSuccess final : IFtueTrigger {
    bool Validate() override
    {
        return GameApp::Net() == GameApp::NetState::Wifi || GameApp::Net() == GameApp::NetState::Mobile;
    }
    DESCRIBED(Sys_NetSuccess, void)
};

struct Sys_NoUIActive final : IFtueTrigger {
    bool Validate() override { return UIWindowManager::Instance->IsNoUIWindows(); }
    DESCRIBED(Sys_NoUIActive, void)
};

// Time to play: no tutorial has ended within so many seconds.
struct Sys_Rested final : IFtueTrigger {
    float seconds = 30;

    // Also holds when no tutorial has ended in this session. After an end at 100 s the default
    // lets the next one begin from 130 s.
    bool Validate() override { return !FtueManager::Instance->HasEndedWithin(seconds); }
    DESCRIBED(Sys_Rested, void, seconds)
};

struct Sys_AfterLogicPoint final : IFtueTrigger {
    std::string LogicPointName;

    // Passed points are stored and loaded again, so this stays true in later sessions.
    bool Validate() override { return FtueManager::Instance->IsPassLogicPoint(LogicPointName); }
    DESCRIBED(Sys_AfterLogicPoint, void, LogicPointName)
};

} // namespace fernhill::ftue
