/*
 * Finds windows by name and opens, closes, animates or clicks them for a tutorial. A window that
 * WindowNamed can't find throws, while PartOf returns null and leaves the decision to its caller.
 * Button presses lift the global event lock around the click alone; LockWindows changes it for
 * longer and leaves a hold on the run that restores it.
 */
#include "tutorial/steps/WindowSteps.h"

#include "engine/canvas/Canvas.h"
#include "framework/helpers/GameDebug.h"
#include "ui/animation/UIAgileObject.h"
#include "ui/windows/UIWindow.h"

namespace fernhill::ftue {

namespace {

using WindowState = UIWindowManager::UIWindowState;
using WindowMode = UIWindowManager::WindowMode;

UIWindow& WindowNamed(const std::string& name)
{
    const Ref<UIWindow> window = UIWindowManager::Instance->TryGetWindow(name);
    if (!window)
        throw GameError("找不到" + name);
    return *window;
}

template <class T>
Ref<T> PartOf(const UIWindow& window, const std::string& path)
{
    const Ref<Node> node = window.transform->Find(path);
    return node ? node->Get<T>() : nullptr;
}

// False when there is no such button.
bool PressUnlocked(const UIWindow& window, const std::string& buttonName)
{
    const Ref<Button> button = PartOf<Button>(window, buttonName);
    if (!button)
        return false;
    // The former state is put back, not a fixed one, so a press while the windows are unlocked
    // leaves them unlocked.
    const bool wasLocked = UIWindowManager::EventLock();
    UIWindowManager::SetLockAllEvent(false);
    Guarded("WindowAction", [&button] { button->Click(); });
    UIWindowManager::SetLockAllEvent(wasLocked);
    return true;
}

} // namespace

void LockWindows(FtueRun& run, bool locked)
{
    // The capture reads the lock now, before the next statement changes it; read at cleanup, it
    // would yield the very value that is to be undone.
    run.Hold("WindowLock", [before = UIWindowManager::EventLock()] { UIWindowManager::SetLockAllEvent(before); });
    UIWindowManager::SetLockAllEvent(locked);
}

void Sys_WindowView::Begin()
{
    UIWindowManager& windows = *UIWindowManager::Instance;
    m_window = WindowNamed(WindowName);
    const WindowState state = m_window->State();
    // Hide starts from Show, Pop and Show start from Hide, and each of them also from None. Any
    // other state throws.
    if (state != WindowState::None && state != (action == ActionMode::Hide ? WindowState::Show : WindowState::Hide))
        throw GameError(Format("{0}的状态为{1} 无法触发FTUE!", WindowName, EnumName(state)));

    // Closing depends on how the window was shown: a normal one is hidden by itself, another
    // through ClosePop. Without a mode no change of state would follow, so the step continues at
    // once.
    if (action == ActionMode::Pop)
        windows.Pop(m_window);
    else if (action == ActionMode::Show)
        windows.Show(m_window);
    else if (m_window->ShowMode() == WindowMode::Normal)
        windows.Hide(m_window);
    else if (m_window->ShowMode() != WindowMode::None)
        windows.ClosePop();
    else
        Continue(); // it has never been shown
}

void Sys_WindowView::Update()
{
    // Begin may already have continued.
    if (!IsWaiting())
        return;
    if (!m_window)
        Run().Abort(WindowName + " has gone");
    else if (m_window->State() == (action == ActionMode::Hide ? WindowState::Hide : WindowState::Show))
        Continue();
}

void Sys_WindowAction::Act()
{
    PressUnlocked(WindowNamed(WindowName), buttonName);
}

void Sys_WaittingWindowAction::OnTap(Vec2)
{
    // While the window doesn't exist, the tap is left to others and the step keeps waiting.
    const Ref<UIWindow> window = UIWindowManager::Instance->TryGetWindow(WindowName);
    if (!IsWaiting() || !window)
        return;
    TouchRouter::Of(World::Current())->Cancel();
    if (!PressUnlocked(*window, buttonName))
        GameDebug::LogError("WindowAction", "找不到按钮" + buttonName);
    // A missing button is logged but doesn't hold up the tutorial.
    Continue();
}

void Sys_AgilePlay::Begin()
{
    const Ref<UIAgileObject> target = PartOf<UIAgileObject>(WindowNamed(windowName), agileTarget);
    if (!target)
        throw GameError(windowName + " has no animated part " + agileTarget);
    // The continuation is set before Play, so that an animation that is over at once still moves
    // the tutorial on.
    target->OnAllComplete(Continuation()).Play(agile);
}

} // namespace fernhill::ftue
