#include "ui/windows/UIWindowManager.h"

#include "bundles/GameObjectPool.h"
#include "engine/base/values/Text.h"
#include "engine/device/Desktop.h"
#include "framework/helpers/GameDebug.h"
#include "framework/wiring/MessageCenter.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

namespace {

using SteadyClock = std::chrono::steady_clock;

// Escape is easily pressed once too often: only the second press in a row that finds no window leaves the full screen.
constexpr std::chrono::seconds InARow(2);
SteadyClock::time_point s_foundNoWindow;

} // namespace

UIWindowManager::UIWindowManager(World& world) : Single("重复的单件UIWindowManager"), m_world(world)
{
    // Closed pop-ups are made anew when they next open, also with the texts that code writes only once. Full screens
    // stay, since others hold them while they are closed.
    const Callback<> destroyClosed(this, [this] {
        for (size_t i = 0; i < m_windows.size(); ++i) { // hooks may open others
            UIWindow& window = *m_windows[i];
            const bool isPopUp = window.GetPrefabRenderNodePath() == "UI/PopUp";
            const bool comesBack = std::ranges::find(m_stackPopWindows, Ref(&window)) != m_stackPopWindows.end();
            if (window.State() == UIWindowState::Hide && isPopUp && !comesBack)
                window.DestoryWindow();
        }
    });
    MessageCenter::AddListener(GameMessage::ON_LANGUAGE_CHANGE, destroyClosed);
}

UIWindowManager::~UIWindowManager() = default;

// ---- Windows

std::string UIWindowManager::AskName(std::unique_ptr<UIWindow> window)
{
    return window->GetUIName();
}

// The newest comes first: it may share its name with one that was destroyed in this frame.
Ref<UIWindow> UIWindowManager::TryGetWindow(std::string_view name) const
{
    const auto found =
        std::find_if(m_windows.rbegin(), m_windows.rend(), [&](const auto& w) { return w->Name() == name; });
    return found == m_windows.rend() ? nullptr : found->get();
}

Ref<UIWindow> UIWindowManager::Create(const std::string& name, Maker make, Ref<Node> object)
{
    if (const Ref<UIWindow> window = TryGetWindow(name); window && window->State() != UIWindowState::Destory)
        return window;

    std::unique_ptr<UIWindow> window = make();
    window->BeforeCreate();
    if (!object)
        object = GameObjectPool::Instance->CreatePrefab(name);
    if (!object)
        throw GameError("Window:" + name + "不存在!请检查资源文件!");
    try {
        OnWindowBeforeCreate(*window, *object);
        window->Bind(object, name, m_defaultCamera);
    } catch (...) {
        object->Destroy();
        throw;
    }
    m_windows.push_back(std::move(window));
    return m_windows.back().get();
}

void UIWindowManager::Destory(const Ref<UIWindow>& window)
{
    if (window)
        window->DestoryWindow();
}

bool UIWindowManager::IsActive(const Ref<UIWindow>& window)
{
    return window && window->Activite();
}

bool UIWindowManager::IsNoUIWindows() const
{
    return std::none_of(m_windows.begin(), m_windows.end(), [](const auto& window) {
        return !window->IsHud() && (window->Activite() || window->State() == UIWindowState::Hiding);
    });
}

void UIWindowManager::ThrowWrongClass(const UIWindow& window, const std::type_info& expected)
{
    throw GameError("The window " + window.Name() + " is no " + ReadableTypeName(expected));
}

Ref<Node> UIWindowManager::RenderNode(const std::string& path)
{
    Ref<Node>& node = m_renderNodes[path];
    if (!node)
        node = m_world.Find(path);
    if (!node)
        throw GameError("Can't find " + path + " in scene!");
    return node;
}

// ---- Cameras

Ref<Camera> UIWindowManager::CameraOf(const std::string& name) const
{
    const Ref<UIWindow> window = TryGetWindow(name);
    if (!window)
        throw GameError("Window:" + name + " not found!");
    return window->WindowCamera();
}

Ref<Camera> UIWindowManager::GetDefaultRenderCamera() const
{
    if (!m_defaultCamera)
        throw GameError("m_defaultCamera is null!");
    return m_defaultCamera;
}

// ---- Plain windows

void UIWindowManager::ShowNormal(const Ref<UIWindow>& window, bool withAnim)
{
    if (!window || window->Activite())
        return;
    if (m_currentPop == window) // hidden without ClosePop: from now on it is no pop-up
        m_currentPop = nullptr;
    std::erase(m_stackPopWindows, window);
    window->SetShowMode(WindowMode::Normal);
    window->Show(withAnim);
}

void UIWindowManager::HideNormal(const Ref<UIWindow>& window, bool withAnim)
{
    if (!IsActive(window))
        return;
    window->SetHideMode(WindowMode::Normal);
    window->Hide(withAnim);
}

// ---- Pop-ups

Ref<UIWindow> UIWindowManager::CurrentPop() const
{
    return m_currentPop && m_currentPop->State() != UIWindowState::Destory ? m_currentPop : nullptr;
}

// Changes that a window's hooks ask for during a change are queued until it is done. Otherwise a window could stay on
// the screen that nobody can close.
void UIWindowManager::ChangePop(std::function<void()> change)
{
    if (m_isChangingPop) {
        m_laterPops.push_back(std::move(change));
        return;
    }
    struct Changing {
        explicit Changing(bool& flag) : flag(flag) { flag = true; }
        ~Changing() { flag = false; }
        bool& flag;
    } changing(m_isChangingPop);

    change();
    constexpr int Many = 100; // windows that pop each other for ever
    for (int i = 0; i < Many && !m_laterPops.empty(); ++i) {
        const auto next = std::move(m_laterPops.front());
        m_laterPops.pop_front();
        Guarded("UIWindowManager", next);
    }
    if (!m_laterPops.empty())
        GameDebug::LogError("UIWindowManager",
                            Format("Windows open each other for ever: {0} changes are dropped", m_laterPops.size()));
    m_laterPops.clear();
}

void UIWindowManager::PopWindow(const Ref<UIWindow>& window, WindowMode mode)
{
    ChangePop([this, window, mode] {
        if (!window || window->Activite())
            return;
        std::erase(m_stackPopWindows, window); // it was covered: closing it must not bring it back
        const Ref<UIWindow> previous = CurrentPop() != window ? CurrentPop() : nullptr;
        if (previous) {
            previous->SetHideMode(mode);
            previous->Hide();
            if (mode == WindowMode::PopSub)
                m_stackPopWindows.push_back(previous);
        }
        m_currentPop = window;
        window->SetPopFrom(previous);
        window->SetShowMode(mode);
        window->Show();
    });
}

void UIWindowManager::ClosePop()
{
    ChangePop([this] {
        std::erase_if(m_stackPopWindows,
                      [](const Ref<UIWindow>& w) { return !w || w->State() == UIWindowState::Destory; });
        const auto mode = [this] { return m_stackPopWindows.empty() ? WindowMode::Pop : WindowMode::PopSub; };
        if (const Ref<UIWindow> closed = CurrentPop()) {
            closed->SetHideMode(mode());
            closed->Hide();
        }
        m_currentPop = nullptr;
        if (m_stackPopWindows.empty())
            return;
        const Ref<UIWindow> next = m_currentPop = m_stackPopWindows.back();
        m_stackPopWindows.pop_back();
        next->SetShowMode(mode());
        if (!next->Activite())
            next->Show();
    });
}

std::string UIWindowManager::GetCurrentPopPath() const
{
    std::vector<std::string> names;
    for (auto window = m_stackPopWindows.rbegin(); window != m_stackPopWindows.rend(); ++window) {
        if (*window)
            names.push_back((*window)->Name());
    }
    return Join(names, "_");
}

// ---- Hooks and frames

void UIWindowManager::WindowStateChange(UIWindow& window)
{
    if (OnWindowStateValidate.Ask(true, window))
        OnWindowStateChange(window);
}

void UIWindowManager::SetLockAllEvent(bool isLock)
{
    m_lockAllEvent = isLock;
    GameDebug::Log("UIWindowManager",
                   isLock ? "All UIWindow click event is locked!" : "All UIWindow click event is unlock!");
}

Ref<UIWindow> UIWindowManager::WindowOf(const Node& part) const
{
    for (Ref<Node> node = part.Parent(); node; node = node->Parent()) {
        for (const std::unique_ptr<UIWindow>& window : m_windows) {
            if (window->transform == node)
                return window.get();
        }
    }
    return {};
}

void UIWindowManager::GuardClicks(Button& button)
{
    button.SetGuard([](Button& clicked, const std::function<void()>& run) {
        const Ref<UIWindow> window = Instance ? Instance->WindowOf(clicked.GetNode()) : nullptr;
        window ? window->OnButtonClick(clicked, run) : run();
    });
}

void UIWindowManager::Update()
{
    for (size_t i = 0; i < m_windows.size();) {
        UIWindow& window = *m_windows[i];
        if (!window.transform)
            window.DestoryWindow(); // the scene took its node away
        if (window.State() == UIWindowState::Hide && window.transform->IsActive()) {
            if (!window.IsTestMode())
                window.transform->SetActive(false);
        } else {
            window.Update();
            if (window.State() == UIWindowState::Destory) {
                const std::unique_ptr<UIWindow> gone = std::move(m_windows[i]);
                m_windows.erase(m_windows.begin() + ptrdiff_t(i));
                continue;
            }
        }
        ++i;
    }
    TellBackKey();
}

// The top one of the plain windows that want the key, else the current pop-up.
Ref<UIWindow> UIWindowManager::BackKeyTarget() const
{
    const auto drawingOrder = [](const UIWindow& window) {
        return std::pair(window.transform->Parent()->SiblingIndex(), window.transform->SiblingIndex());
    };
    const Ref<UIWindow> pop = CurrentPop();
    Ref<UIWindow> top;
    for (const std::unique_ptr<UIWindow>& window : m_windows) {
        if (!window->Activite() || !window->TakesBackKey() || pop == window.get())
            continue;
        if (!top || drawingOrder(*top) < drawingOrder(*window))
            top = *window;
    }
    return top ? top : pop;
}

// The back key is handled one frame after the press. A window that is still coming up, such as the one below a window
// that was just closed, drops it: one press, one window.
void UIWindowManager::TellBackKey()
{
    const Ref<UIWindow> target = m_pressBackKey ? BackKeyTarget() : nullptr;
    if (target && target->State() == UIWindowState::Show && OnValidateWindowBackKey.Ask(false, *target))
        target->TriggerBackKey();
    if (target)
        s_foundNoWindow = {};
    else if (const auto now = SteadyClock::now(); m_pressBackKey && now - std::exchange(s_foundNoWindow, now) < InARow)
        Desktop::LeaveFullScreen();
    const Ref<TouchRouter> touches = TouchRouter::Of(m_world);
    m_pressBackKey = touches && touches->GetInput().IsPressed(Key::Back);
}

} // namespace fernhill
