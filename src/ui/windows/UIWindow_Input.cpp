#include "framework/helpers/GameDebug.h"
#include "ui/windows/TouchTrigger.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

void UIWindow::AddClickEvent(Ref<Button> button, Callback<> clickFunction)
{
    if (!button)
        return LogError("try append click event with null object!");
    GuardClicks(*button);
    button->OnClick(std::move(clickFunction));
}

void UIWindow::AddClickEvent(std::string_view buttonName, Callback<> clickFunction)
{
    if (const Ref<Button> button = GetChildComponent<Button>(buttonName))
        AddClickEvent(button, std::move(clickFunction));
    else
        LogError("Transform:" + std::string(buttonName) + " not found UIButton script!");
}

void UIWindow::AddClickEvent(Ref<Node> object, Callback<const Finger&> action)
{
    object->GetOrAdd<TouchTrigger>().OnClicked.Add(std::move(action));
}

void UIWindow::AddToggleEvent(Ref<Toggle> toggle, Callback<bool> clickFunction)
{
    if (!toggle)
        return LogError("try append click event with null object!");
    toggle->OnChange.Add({this, [this, toggle, clickFunction](bool value) {
                              if (!m_lockEvent)
                                  Handle("Click Event Error: EventObj:", toggle->GetNode(),
                                         [&] { clickFunction(value); });
                          }});
}

void UIWindow::AddInputEvent(Ref<TextField> input, Callback<const std::string&> clickFunction)
{
    if (!input)
        return LogError("try append click event with null object!");
    input->OnChange.Add({this, [this, input, clickFunction](const std::string& text) {
                             if (!m_lockEvent)
                                 Handle("Click Event Error: EventObj:", input->GetNode(), [&] { clickFunction(text); });
                         }});
}

// ---- The guard before a button's listeners

void UIWindow::GuardClicks(Button& button)
{
    button.SetGuard([self = Ref<UIWindow>(this)](Button& clicked, const std::function<void()>& run) {
        if (self)
            self->OnButtonClick(clicked, run);
    });
}

void UIWindow::OnButtonClick(Button& button, const std::function<void()>& run)
{
    const double now = Frame::Current().Time().UnscaledTime();
    if (UIWindowManager::EventLock() || m_lockEvent)
        return;
    if (m_fastClickTime && now - *m_fastClickTime < UIWindowManager::FastClickSpace)
        return;

    UIWindowManager& manager = *UIWindowManager::Instance;
    const Node& node = button.GetNode(); // its memory stays until the end of the frame
    Handle("Click Track Error: EventObj:", node, [&] { manager.OnWindowButtonBeforeClick(*this, button); });
    if (!manager.OnClickValidate.Ask(true, *this))
        return;
    m_fastClickTime = now;
    Handle("Click Event Error: EventObj:", node, run);
    Handle("Click Track Error: EventObj:", node, [&] { manager.OnWindowButtonAfterClick(*this, button); });
}

void UIWindow::Handle(std::string_view prefix, const Node& from, const std::function<void()>& work) const
{
    try {
        work();
    } catch (const std::exception& error) {
        LogError(std::string(prefix) + from.Name() + " ShowCount:" + ToText(m_showCount) +
                 " PopPath:" + UIWindowManager::Instance->GetCurrentPopPath() + " ErrorMsg:" + error.what());
    }
}

// ---- The back key

void UIWindow::TriggerBackKey()
{
    if (!m_lockEvent)
        Hook([&] { OnBackKey(); });
}

void UIWindow::OnBackKey()
{
    if (!m_lockEvent)
        Log("Please overide OnBackKey() in " + m_name + " and delete the code <color=red>base.OnBackKey()</color>");
}

void UIWindow::CloseThis()
{
    UIWindowManager& windows = *UIWindowManager::Instance;
    if (m_showMode == WindowMode::Normal)
        UIWindowManager::HideNormal(this, true);
    else if (windows.CurrentPop() == this)
        windows.ClosePop();
    else
        std::erase(windows.m_stackPopWindows, Ref<UIWindow>(this)); // it is covered: it won't come back
}

void UIWindow::Log(const TextArg& msg) const
{
    GameDebug::Log("UIWindow", "[" + m_name + "] " + msg.Text());
}

void UIWindow::LogError(const TextArg& msg) const
{
    GameDebug::LogError("UIWindow", "[" + m_name + "] " + msg.Text());
}

} // namespace fernhill
