#pragma once

#include "engine/base/tasks/Task.h"
#include "engine/base/values/Text.h"
#include "engine/scene/Particles.h"
#include "ui/windows/Child.h"
#include "ui/windows/UIWindowManager.h"

namespace fernhill {

class UIWindowAnimation;

// Base of every window. A window is named like its layout, names its children once, binds its clicks in OnCreate, takes
// fresh content in OnPreShow and closes itself in OnBackKey:
//
//     class UINoStar final : public UIWindow {
//         Child<Button> m_btnPlay{this, "PlayBtn"};
//
//         std::string GetUIName() const override { return "UINoStar"; }
//         void OnCreate() override { m_btnPlay->OnClick([this] { OnPlay(); }); }
//         void OnBackKey() override { CloseThis(); }
//     };
//
// Clicks on named buttons are guarded: the second half of a double-click and clicks on a locked window are ignored, and
// the game may veto each. An exception in a hook or handler is logged, and the window carries on.
class UIWindow : public Object, public NamesChildren {
public:
    using UIWindowState = UIWindowManager::UIWindowState;
    using WindowMode = UIWindowManager::WindowMode;

    UIWindow(); // no side effects: windows are also constructed just to get their name
    ~UIWindow() override;

    // --- Who it is
    Ref<Node> transform; // its layout's root
    const std::string& Name() const { return m_name; }
    int Id() const { return m_id; }
    UIWindowState State() const { return m_state; }
    bool Activite() const { return m_state == UIWindowState::Show || m_state == UIWindowState::Showing; }
    WindowMode ShowMode() const { return m_showMode; }
    WindowMode HideMode() const { return m_hideMode; }
    void SetShowMode(WindowMode mode) { m_showMode = mode; }
    void SetHideMode(WindowMode mode) { m_hideMode = mode; }
    Ref<UIWindow> PopFrom() const { return m_popFrom; } // the pop-up that it replaced
    void SetPopFrom(Ref<UIWindow> window) { m_popFrom = window; }
    float ActiveDuration() const; // seconds; when hidden, those of the last time
    bool IsTestMode() const;

    // --- Life. Features use the StateUI or the window manager, which keep the modes right.
    void Bind(Ref<Node> windowObject, std::string windowName, Ref<Camera> camera);
    void Show() { Show(true); }
    void Show(bool withAnim);
    void Hide() { Hide(true); }
    void Hide(bool withAnim);                                        // throws when it doesn't match the show mode
    void CloseThis();                                                // however it was opened, and whatever lies over it
    void SetStateCallBack(UIWindowState state, Callback<> callback); // once, when it next enters the state
    virtual void Update();
    void DestoryWindow();

    // --- Input
    void LockEvent() { m_lockEvent = true; }
    void UnLockEvent() { m_lockEvent = false; }
    bool IsEventLocked() const { return m_lockEvent; }
    // For a button that gives one thing at each click: two quick ones mean two things.
    void AllowNextClick() { m_fastClickTime.reset(); }
    void TriggerBackKey();

    // --- What a window says about itself
    virtual std::string GetUIName() const = 0;
    virtual bool IsHud() const { return false; }        // a heads-up display doesn't count as an open window
    virtual bool TakesBackKey() const { return false; } // when it lies over the pop-ups as a plain window
    virtual std::string GetPrefabRenderNodePath() const { return "UI/PopUp"; }
    virtual Ref<Camera> GetRenderCamera() const { return nullptr; }
    virtual void BeforeCreate() {} // before the layout is instantiated

    // --- Nobody uses these yet: for windows that differ the first time, and things that follow a window's camera.
    Ref<Camera> WindowCamera() const { return m_camera; }
    int ShowCount() const { return m_showCount; }

protected:
    virtual void OnCreate() {}
    virtual void OnPreShow() {}
    virtual Task<> OnPreShowAsync() { co_return; } // the show animation waits for it
    virtual void OnShowOver() {}                   // also when a hide interrupts the show animation
    virtual void OnPreHide() {}
    virtual void OnHideOver() {} // also when a show interrupts the hide animation
    virtual void OnIdleOver() {}
    virtual void OnWindowHideOver() {} // only once, when the root's own animation ends
    virtual void OnWindowShowOver() {}
    virtual void OnUpdate() {} // once a frame while it is shown
    virtual void OnDestroy() {}
    virtual void OnBackKey(); // on the current pop-up

    // --- Handlers, for children that aren't named as members
    void AddClickEvent(Ref<Button> button, Callback<> clickFunction);
    void AddClickEvent(std::string_view buttonName, Callback<> clickFunction);
    void AddClickEvent(Ref<Node> object, Callback<const Finger&> action); // no guard, and no button needed

    // --- Children by exact name, depth first
    template <class T>
    Ref<T> GetChildComponent(std::string_view name); // an unknown name is logged
    using NamesChildren::GetChildComponent;          // below another node, without a log

    // Runs a task that is cancelled when the window is destroyed.
    void Start(Task<> task) { m_tasks.Start(std::move(task), m_name); }

    void Log(const TextArg& msg) const;
    void LogError(const TextArg& msg) const;

    // --- Nobody uses these yet: for windows that keep something for the next one, and parts that no member names.
    void AddInputEvent(Ref<TextField> input, Callback<const std::string&> clickFunction);
    void AddToggleEvent(Ref<Toggle> toggle, Callback<bool> clickFunction);
    template <class T>
    std::vector<Ref<T>> GetChildComponents(std::string_view transName = {}) const; // of the branch at this path
    // What the window's class keeps between its windows
    template <class T>
    void RegisterMode(std::shared_ptr<T> mode); // ignored when one exists
    template <class T>
    std::shared_ptr<T> GetMode();
    template <class T>
    void ResetMode(); // creates one, unless one exists

    template <class T>
    bool IsPopFrom() const
    {
        return IsPopFrom(UIWindowManager::GetWindowName<T>());
    }

private:
    friend UIWindowManager;
    enum class Over { None, Show, Hide };

    // Every show, hide and destroy is a numbered turn. A turn's remaining steps are skipped once a hook or callback has
    // begun another.
    int BeginTurn(UIWindowState state);
    bool Hook(int turn, const std::function<void()>& work); // logs errors; false when the work began another turn
    bool Hook(const std::function<void()>& work) { return Hook(m_turn, work); }
    bool RunStateCallBack(int turn);
    bool TellState(int turn);
    bool SettleOver(); // runs the OnShowOver or OnHideOver that is still due

    Task<> GoOnShowing(int turn, bool withAnim);
    void OnPlayOver();
    void OnRootAnimationOver();
    void CheckModes() const;
    void ClearParticles();
    void EachParticles(void (*use)(Particles&));

    void GuardClicks(Button& button);
    void OnButtonClick(Button& button, const std::function<void()>& run);
    void Handle(std::string_view prefix, const Node& from, const std::function<void()>& work) const; // logs its error

    std::shared_ptr<UIWindowManager::IMode>& ModeSlot() const;
    bool IsPopFrom(std::string_view name) const;

    std::string m_name;
    int m_id = 0, m_turn = 0, m_showCount = 0;
    UIWindowState m_state = UIWindowState::None;
    Over m_due = Over::None;
    WindowMode m_showMode = WindowMode::None, m_hideMode = WindowMode::None;
    Ref<UIWindow> m_popFrom;
    Ref<Camera> m_camera;
    Ref<UIWindowAnimation> m_windowAnimation;
    std::vector<Ref<Particles>> m_uiParticles;
    bool m_knowsParticles = false;
    std::map<UIWindowState, Callback<>> m_customerCallBacks;
    double m_startActiveTime = 0, m_endActiveTime = 0;
    std::optional<double> m_fastClickTime; // of the last accepted click
    bool m_lockEvent = false;
    bool m_isPreparing = false; // waits for OnPreShowAsync; an earlier hide animation may still be playing
    TaskScope m_tasks;
};

template <class T>
Ref<T> UIWindow::GetChildComponent(std::string_view name)
{
    if (!Find(name, transform))
        LogError("cloud not found " + std::string(name));
    return GetChildComponent<T>(name, transform);
}

template <class T>
std::vector<Ref<T>> UIWindow::GetChildComponents(std::string_view transName) const
{
    const Ref<Node> branch = IsBlank(transName) ? transform : transform->FindPath(transName);
    return branch ? branch->GetAllInChildren<T>(Inactive::Include) : std::vector<Ref<T>>();
}

template <class T>
std::shared_ptr<T> UIWindow::GetMode()
{
    const auto mode = ModeSlot();
    const auto typed = std::dynamic_pointer_cast<T>(mode);
    if (mode && !typed)
        throw GameError(m_name + " keeps another kind of mode");
    return typed;
}

template <class T>
void UIWindow::RegisterMode(std::shared_ptr<T> mode)
{
    if (!ModeSlot())
        ModeSlot() = std::move(mode);
}

template <class T>
void UIWindow::ResetMode()
{
    if (!ModeSlot())
        ModeSlot() = std::make_shared<T>();
}

} // namespace fernhill
