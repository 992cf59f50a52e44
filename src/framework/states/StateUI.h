#pragma once

#include "framework/states/State.h"
#include "ui/windows/UIWindow.h"

#include <set>

namespace fernhill {

// A state's access to windows. It remembers those it created and can destroy them all. T is a window class;
// UIWindowManager has the rules for pop-ups and plain windows.
class State::StateUI {
public:
    template <class T>
    Ref<T> Get(); // creates it when missing
    template <class T>
    void Destory(); // only when this state made it

    template <class T>
    Ref<T> Pop()
    {
        return Pop(Get<T>());
    } // replaces the current pop-up
    template <class T>
    Ref<T> Pop(Ref<T> window)
    {
        return Manager().Pop(window);
    }
    template <class T>
    Ref<T> PopSub()
    {
        return Manager().PopSub<T>();
    } // covers the current one; belongs to no state
    template <class T>
    Ref<T> PopSub(Ref<T> window)
    {
        return Manager().PopSub(window);
    }
    void ClosePop() { Manager().ClosePop(); }
    void ClearWindowStack() { Manager().ClearWindowStack(); }
    Ref<UIWindow> CurrentPop() const { return Manager().CurrentPop(); }

    template <class T>
    void Show()
    {
        Show(Get<T>());
    }
    template <class T>
    void Show(Ref<T> window)
    {
        Manager().Show(window);
    }
    template <class T>
    void Hide()
    {
        Manager().Hide<T>();
    }
    template <class T>
    void Hide(Ref<T> window)
    {
        Manager().Hide(window);
    }
    template <class T>
    void HideWithoutAnim()
    {
        Manager().HideWithoutAnim<T>();
    }

    template <class T>
    bool IsActive() const
    {
        return Manager().IsActive<T>();
    }
    void Dispose(); // destroys all that this state made

    // --- Nobody uses these yet: for states that aren't left below an open window, and windows on a node of their own.
    bool HasActiveUI() const; // among this state's windows, not counting HUDs
    template <class T>
    Ref<T> Create(std::string windowName = {});
    template <class T>
    Ref<T> Create(Ref<Node> windowObj); // with this node instead of its layout
    template <class T>
    void ShowWithoutAnim()
    {
        Manager().ShowWithoutAnim<T>();
    } // belongs to no state

private:
    static UIWindowManager& Manager() { return *UIWindowManager::Instance; }

    std::set<std::string> m_uilist;
};

// The current state's windows: Windows().Pop<UIShop>().
State::StateUI& Windows();

template <class T>
Ref<T> State::StateUI::Get()
{
    if (!Manager().HasLoad<T>())
        m_uilist.insert(UIWindowManager::GetWindowName<T>());
    return Manager().Get<T>();
}

template <class T>
Ref<T> State::StateUI::Create(std::string windowName)
{
    if (IsBlank(windowName))
        windowName = UIWindowManager::GetWindowName<T>();
    m_uilist.insert(windowName);
    return Manager().Create<T>(windowName);
}

template <class T>
Ref<T> State::StateUI::Create(Ref<Node> windowObj)
{
    m_uilist.insert(windowObj->Name());
    return Manager().Create<T>(windowObj);
}

template <class T>
void State::StateUI::Destory()
{
    if (m_uilist.erase(UIWindowManager::GetWindowName<T>()))
        Manager().Destory<T>();
}

} // namespace fernhill
