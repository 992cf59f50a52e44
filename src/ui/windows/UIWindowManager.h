#pragma once

#include "engine/base/calls/Signal.h"
#include "engine/base/records/Record.h"
#include "engine/canvas/Controls.h"
#include "engine/scene/Camera.h"
#include "framework/Engine.h"
#include "framework/wiring/Instance.h"

#include <deque>
#include <typeindex>

namespace fernhill {

class UIWindow;

// Owns every window of the game: makes them from their layouts, shows and hides them, and keeps the current pop-up and
// the stack of those it covers. Features reach windows through the current state's StateUI.
//
// A pop-up replaces the current one, a sub-pop-up covers it and brings it back when closed; both are closed with
// ClosePop. Show and Hide leave the pop-ups alone and belong together.
class UIWindowManager final : public Single<UIWindowManager>, public Object {
public:
    using UIWindow = fernhill::UIWindow;

    enum class UIWindowState : int32_t { None, Show, Showing, Hide, Hiding, Destory };
    enum class WindowMode : int32_t { None, Pop, PopSub, Normal };
    friend ENUM_NAMES(UIWindowState, None, Show, Showing, Hide, Hiding, Destory)
    friend ENUM_NAMES(WindowMode, None, Pop, PopSub, Normal)
    struct IMode { // state that a window class keeps across its instances
        virtual ~IMode() = default;
    };

    explicit UIWindowManager(World& world);
    ~UIWindowManager() override;

    // --- Windows, one of each name. T is a window class; making one is an error when its layout is missing.
    template <class T>
    static const std::string& GetWindowName(); // constructs a temporary window once to ask
    template <class T>
    Ref<T> Create(std::string windowName = {})
    {
        return As<T>(Create(NameOr<T>(std::move(windowName)), &Make<T>));
    }
    template <class T>
    Ref<T> Create(Ref<Node> windowObj)
    {
        return As<T>(Create(GetWindowName<T>(), &Make<T>, windowObj));
    }
    template <class T>
    Ref<T> Get()
    {
        return Create<T>();
    }
    template <class T>
    Ref<T> Get(std::string_view windowName) const
    {
        return As<T>(TryGetWindow(windowName));
    }
    Ref<UIWindow> TryGetWindow(std::string_view window) const; // null when it doesn't exist
    template <class T>
    bool HasLoad() const
    {
        return bool(TryGetWindow(GetWindowName<T>()));
    }
    template <class T>
    bool IsActive() const
    {
        return IsActive(TryGetWindow(GetWindowName<T>()));
    }
    template <class T>
    void Destory()
    {
        Destory(TryGetWindow(GetWindowName<T>()));
    }
    const std::vector<std::unique_ptr<UIWindow>>& GetUIWindows() const { return m_windows; }
    bool IsNoUIWindows() const; // ignores HUDs

    // --- Pop-ups
    template <class T>
    Ref<T> Pop()
    {
        return Pop(Create<T>());
    }
    template <class T>
    Ref<T> Pop(Ref<T> window)
    {
        return PopWindow(window, WindowMode::Pop), window;
    }
    template <class T>
    Ref<T> PopSub()
    {
        return PopSub(Create<T>());
    }
    template <class T>
    Ref<T> PopSub(Ref<T> window)
    {
        return PopWindow(window, WindowMode::PopSub), window;
    }
    void ClosePop();
    Ref<UIWindow> CurrentPop() const;
    void ClearWindowStack() { m_stackPopWindows.clear(); }
    std::string GetCurrentPopPath() const; // names of the covered ones, "UIShop_UIBag", the last covered first

    // --- Plain windows
    template <class T>
    void Show()
    {
        ShowNormal(Create<T>(), true);
    }
    template <class T>
    void Show(Ref<T> window)
    {
        ShowNormal(window, true);
    }
    template <class T>
    void ShowWithoutAnim()
    {
        ShowNormal(Create<T>(), false);
    }
    template <class T>
    void ShowWithoutAnim(Ref<T> window)
    {
        ShowNormal(window, false);
    }
    template <class T>
    void Hide()
    {
        HideNormal(TryGetWindow(GetWindowName<T>()), true);
    }
    template <class T>
    void Hide(Ref<T> window)
    {
        HideNormal(window, true);
    }
    template <class T>
    void HideWithoutAnim()
    {
        HideNormal(TryGetWindow(GetWindowName<T>()), false);
    }
    template <class T>
    void HideWithoutAnim(Ref<T> window)
    {
        HideNormal(window, false);
    }

    // --- What the game hooks into
    Signal<UIWindow&, Node&> OnWindowBeforeCreate;
    Question<bool, UIWindow&> OnWindowStateValidate;      // false: OnWindowStateChange is not raised
    Signal<UIWindow&> OnWindowStateChange;                // to Showing, Show, Hiding and Hide
    Question<bool, UIWindow&> OnClickValidate;            // false: the button does nothing
    Signal<UIWindow&, Button&> OnWindowButtonBeforeClick; // also before clicks that are then refused
    Signal<UIWindow&, Button&> OnWindowButtonAfterClick;
    Question<bool, UIWindow&> OnValidateWindowBackKey; // while unanswered, no window gets the back key

    // --- Input
    static constexpr float FastClickSpace = 0.3f; // seconds between two clicks on one window
    static void SetLockAllEvent(bool isLock);     // disables all windows' buttons
    static bool EventLock() { return m_lockAllEvent; }
    static void GuardClicks(Button& button); // uses the window that contains it when it is pressed

    // --- Cameras, for windows that name none themselves
    void SetDefaultRenderCamera(Ref<Camera> camera) { m_defaultCamera = camera; }

    void Update(); // once a frame

    // --- Nobody uses these yet: for panels that look at the windows that wait, and a camera for those without one.
    int WaittingToPopCount() const { return int(m_stackPopWindows.size()); }
    Ref<Camera> GetDefaultRenderCamera() const;
    template <class T>
    Ref<Camera> GetRenderCamera() const
    {
        return CameraOf(GetWindowName<T>());
    }

private:
    friend UIWindow;
    using Maker = std::unique_ptr<UIWindow> (*)();
    template <class T>
    static std::unique_ptr<UIWindow> Make()
    {
        return std::make_unique<T>();
    }
    static std::string AskName(std::unique_ptr<UIWindow> window);
    template <class T>
    static std::string NameOr(std::string name)
    {
        return name.empty() ? GetWindowName<T>() : std::move(name);
    }
    template <class T>
    static Ref<T> As(const Ref<UIWindow>& window);
    [[noreturn]] static void ThrowWrongClass(const UIWindow& window, const std::type_info& expected);

    Ref<UIWindow> Create(const std::string& name, Maker make, Ref<Node> object = nullptr);
    static bool IsActive(const Ref<UIWindow>& window);
    static void Destory(const Ref<UIWindow>& window);
    void PopWindow(const Ref<UIWindow>& window, WindowMode mode);
    void ChangePop(std::function<void()> change);
    void ShowNormal(const Ref<UIWindow>& window, bool withAnim);
    static void HideNormal(const Ref<UIWindow>& window, bool withAnim);
    Ref<Camera> CameraOf(const std::string& name) const;
    Ref<Node> RenderNode(const std::string& path);
    Ref<UIWindow> WindowOf(const Node& part) const;
    void WindowStateChange(UIWindow& window);
    Ref<UIWindow> BackKeyTarget() const;
    void TellBackKey();

    World& m_world;
    std::vector<std::unique_ptr<UIWindow>> m_windows; // in creation order
    std::vector<Ref<UIWindow>> m_stackPopWindows;     // the last one comes back first
    Ref<UIWindow> m_currentPop;
    std::unordered_map<std::type_index, std::shared_ptr<IMode>> m_uiModes;
    std::unordered_map<std::string, Ref<Node>> m_renderNodes;
    Ref<Camera> m_defaultCamera;
    std::deque<std::function<void()>> m_laterPops; // requested while a pop-up change is running
    bool m_isChangingPop = false;
    bool m_pressBackKey = false;
    static inline bool m_lockAllEvent = false;
};

template <class T>
const std::string& UIWindowManager::GetWindowName()
{
    static const std::string name = AskName(Make<T>());
    return name;
}

template <class T>
Ref<T> UIWindowManager::As(const Ref<UIWindow>& window)
{
    const Ref<T> typed = window.template As<T>();
    if (window && !typed)
        ThrowWrongClass(*window, typeid(T));
    return typed;
}

} // namespace fernhill
