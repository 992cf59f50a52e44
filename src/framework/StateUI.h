#pragma once

#include "framework/State.h"
#include "ui/UIWindow.h"

#include <set>

namespace fernhill {

// How the game reaches its windows: through the current state, which remembers those it made and can take them all
// away. T is a window class. The rules of pop-ups and plain windows are the UIWindowManager's.
class State::StateUI {
public:
    template <class T>
    Ref<T> Get();                             // makes it when missing
    template <class T>
    Ref<T> Create(std::string windowName = {});
    template <class T>
    Ref<T> Create(Ref<Node> windowObj);       // with this node instead of its layout
    template <class T>
    void Destory();                           // only when this state made it

    template <class T>
    Ref<T> Pop() { return Pop(Get<T>()); }    // takes the place of the current pop-up
    template <class T>
    Ref<T> Pop(Ref<T> window) { return Windows().Pop(window); }
    template <class T>
    Ref<T> PopSub() { return Windows().PopSub<T>(); } // covers the current one; belongs to no state
    template <class T>
    Ref<T> PopSub(Ref<T> window) { return Windows().PopSub(window); }
    void ClosePop() { Windows().ClosePop(); }
    void ClearWindowStack() { Windows().ClearWindowStack(); }
    Ref<UIWindow> CurrentPop() const { return Windows().CurrentPop(); }

    template <class T>
    void Show() { Show(Get<T>()); }
    template <class T>
    void Show(Ref<T> window) { Windows().Show(window); }
    template <class T>
    void ShowWithoutAnim() { Windows().ShowWithoutAnim<T>(); } // belongs to no state
    template <class T>
    void Hide() { Windows().Hide<T>(); }
    template <class T>
    void Hide(Ref<T> window) { Windows().Hide(window); }
    template <class T>
    void HideWithoutAnim() { Windows().HideWithoutAnim<T>(); }

    template <class T>
    bool IsActive() const { return Windows().IsActive<T>(); }
    bool HasActiveUI() const;                 // one that this state made, other than heads-up displays
    void Dispose();                           // destroys all that this state made

private:
    static UIWindowManager& Windows() { return *UIWindowManager::Instance; }

    std::set<std::string> m_uilist;
};

template <class T>
Ref<T> State::StateUI::Get()
{
    if (!Windows().HasLoad<T>())
        m_uilist.insert(UIWindowManager::GetWindowName<T>());
    return Windows().Get<T>();
}

template <class T>
Ref<T> State::StateUI::Create(std::string windowName)
{
    if (IsBlank(windowName))
        windowName = UIWindowManager::GetWindowName<T>();
    m_uilist.insert(windowName);
    return Windows().Create<T>(windowName);
}

template <class T>
Ref<T> State::StateUI::Create(Ref<Node> windowObj)
{
    m_uilist.insert(windowObj->Name());
    return Windows().Create<T>(windowObj);
}

template <class T>
void State::StateUI::Destory()
{
    if (m_uilist.erase(UIWindowManager::GetWindowName<T>()))
        Windows().Destory<T>();
}

} // namespace fernhill
