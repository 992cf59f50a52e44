#include "engine/device/Window.h"

#include "engine/base/errors/Log.h"
#include "engine/base/errors/PlayerError.h"
#include "engine/base/time/Pace.h"
#include "engine/base/values/Text.h"
#include "engine/device/Desktop.h"
#include "engine/device/Files.h"
#include "engine/device/Input.h"

#include <SDL.h>
#include <csignal>
#include <dlfcn.h>
#include <thread>

namespace fernhill::engine {

namespace {

constexpr int DesignWidth = 1080, DesignHeight = 2400;
constexpr char Offscreen[] = "offscreen", SizeKey[] = "WindowSize", PlaceKey[] = "WindowPlace",
               FullScreenKey[] = "FullScreen", MaximizedKey[] = "Maximized";

std::atomic<bool> s_isTerminating = false;
Ref<Window> s_onDisplay;

// Xlib ends the process when its connection breaks; this is the last chance to save.
int OnX11Lost(void*)
{
    Log::Error("Window", "The display is gone");
    if (const Ref<Window> window = std::exchange(s_onDisplay, {}))
        window->OnDisplayLost();
    std::_Exit(1);
}

// Xlib's own handler would end the process at a refused request, as from a broken graphics driver.
int OnX11Error(void*, void*)
{
    Log::Warning("Window", "The X server refused a request");
    return 0;
}

// Does nothing unless SDL has loaded Xlib.
template <class Handler>
void SetX11Handler(const char* setter, Handler* handler)
{
    if (void* const x11 = ::dlopen("libX11.so.6", RTLD_LAZY | RTLD_NOLOAD))
        reinterpret_cast<Handler* (*)(Handler*)>(::dlsym(x11, setter))(handler);
}

void WatchForSuddenEnds(Window& window)
{
    for (const int signal : {SIGHUP, SIGINT, SIGTERM})
        std::signal(signal, [](int) { s_isTerminating = true; });
    std::signal(SIGPIPE, SIG_IGN); // whoever read the log may be gone

    s_onDisplay = window;
    SetX11Handler("XSetIOErrorHandler", &OnX11Lost);
}

// Without a display SDL falls back to a driver that shows nothing.
bool HasDisplay()
{
    const char* const driver = SDL_GetCurrentVideoDriver();
    return driver && !std::set<std::string_view>{Offscreen, "dummy", "evdev"}.contains(driver);
}

// Two numbers, written like "1366x768".
std::optional<std::pair<int, int>> RememberedPair(std::string_view key)
try {
    const std::vector<std::string> parts = Split(Preferences::Get(key), 'x');
    if (parts.size() != 2 || !ParseInt(parts[0]) || !ParseInt(parts[1]))
        return std::nullopt;
    return std::pair(*ParseInt(parts[0]), *ParseInt(parts[1]));
} catch (const std::filesystem::filesystem_error&) { // the start reports a folder that can't be made
    return std::nullopt;
}

bool Remembers(std::string_view key)
try {
    return Preferences::Get(key) == "1";
} catch (const std::filesystem::filesystem_error&) {
    return false;
}

std::optional<Key> KeyOf(SDL_Keycode code)
{
    if (code >= SDLK_a && code <= SDLK_z)
        return Key(int(Key::A) + (code - SDLK_a));
    if (code >= SDLK_F1 && code <= SDLK_F12)
        return Key(int(Key::F1) + (code - SDLK_F1));
    switch (code) {
    case SDLK_ESCAPE:
    case SDLK_AC_BACK: return Key::Back;
    case SDLK_RETURN:
    case SDLK_KP_ENTER: return Key::Enter;
    case SDLK_TAB: return Key::Tab;
    case SDLK_LEFT: return Key::Left;
    case SDLK_RIGHT: return Key::Right;
    case SDLK_UP: return Key::Up;
    case SDLK_DOWN: return Key::Down;
    case SDLK_DELETE: return Key::Delete;
    case SDLK_BACKSPACE: return Key::Backspace;
    case SDLK_HOME: return Key::Home;
    case SDLK_END: return Key::End;
    case SDLK_SPACE: return Key::Space;
    default: return std::nullopt;
    }
}

class SystemWindow final : public Window {
public:
    SystemWindow(Frame& frame, const Options& options) : m_options(options)
    {
        m_size = {float(options.width > 0 ? options.width : DesignWidth),
                  float(options.height > 0 ? options.height : DesignHeight)};
        if (options.drawing)
            OpenWindow();
        m_known = Size();
        m_pump = frame.On(Stage::Input, Callback<>(this, &SystemWindow::TakeEvents),
                          -100); // before the input takes its turn
    }

    ~SystemWindow() override { CloseWindow(); }

    void Feed(Input& input) override
    {
        m_input = input;
        m_textAsked = input.OnTextAsked.Subscribe({this, &SystemWindow::ShowTextInput});
        AdaptTapRadius();
    }

    Vec2 Size() const override
    {
        if (!m_window || m_offscreen)
            return m_size;
        int width = 0, height = 0;
        SDL_GL_GetDrawableSize(m_window, &width, &height);
        return {float(width), float(height)};
    }

    Edges SafeArea() const override { return m_options.safeArea; }
    bool HasContext() const override { return m_context != nullptr; }
    bool IsOnDisplay() const override { return m_context && !m_offscreen; }

    void Present() override
    {
        if (m_window)
            SDL_GL_SwapWindow(m_window);
    }

    double WaitForFrame() override
    {
        // Slightly less than a frame, because swapping the buffers may wait for the display as well.
        const double pause = m_paused ? 0.1 : 0.95 / m_refreshRate;
        std::this_thread::sleep_until(m_frameStart + std::chrono::duration<double>(pause));
        if (IsCalm())
            Rest();
        const SteadyClock::time_point before = std::exchange(m_frameStart, SteadyClock::now());
        return std::chrono::duration<double>(m_frameStart - before).count();
    }

    void TakeEvents() override
    {
        SDL_Event event;
        while (m_window && SDL_PollEvent(&event))
            Take(event);
        if (IsOnDisplay()) {
            FindLostRelease();
            FollowDesktop();
        }
        if (s_isTerminating.exchange(false))
            OnTerminate();
        if (const Vec2 size = Size(); m_pictureLost || size != m_known) {
            if (std::exchange(m_known, size) != size)
                CancelFingers(); // what they carry has another place now
            m_pictureLost = false;
            AdaptTapRadius();
            OnResize();
        }
    }

    void Resize(int width, int height) override
    {
        if (m_window && !m_offscreen) {
            const float scale = PixelsPerPoint();
            SDL_SetWindowSize(m_window, int(float(width) / scale), int(float(height) / scale));
            return;
        }
        m_size = {float(width), float(height)};
        if (!m_window)
            return;
        // An offscreen surface keeps its first size, so the context moves to a new one.
        SDL_Window* const old = m_window;
        m_window = MakeWindow(width, height);
        if (!m_window || SDL_GL_MakeCurrent(m_window, m_context) != 0)
            throw GameError(std::string("Can't resize the offscreen window: ") + SDL_GetError());
        SDL_DestroyWindow(old);
    }

    void RememberSize() override
    {
        NotePlace();
        Preferences::Flush();
    }

    void Raise() override
    {
        if (m_paused)
            SDL_RestoreWindow(m_window);
        if (IsOnDisplay())
            SDL_RaiseWindow(m_window);
    }

    void SetIcon(int size, const void* pixels) override
    {
        SDL_Surface* const icon = SDL_CreateRGBSurfaceWithFormatFrom(const_cast<void*>(pixels), size, size, 32,
                                                                     size * 4, SDL_PIXELFORMAT_ARGB8888);
        if (icon && IsOnDisplay())
            SDL_SetWindowIcon(m_window, icon);
        SDL_FreeSurface(icon);
    }

    void Close() override { OnCloseAsked(); }

    // The choice is remembered. False when nothing changes.
    bool SetFullScreen(bool full)
    {
        if (!IsOnDisplay() || full == IsFullScreen())
            return false;
        if (full)
            RememberSize();
        if (SDL_SetWindowFullscreen(m_window, full ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0) != 0)
            return false;
        if (!full && Remembers(MaximizedKey))
            SDL_MaximizeWindow(m_window); // the window manager may have forgotten it
        Preferences::Set(FullScreenKey, full ? "1" : "");
        return true;
    }

private:
    using SteadyClock = std::chrono::steady_clock;

    static constexpr int64_t MouseButton = INT64_MIN; // a source of fingers beside the touches' own numbers

    struct FrameSize {
        int top = 0, left = 0, bottom = 0, right = 0;
        bool operator==(const FrameSize&) const = default;
    };

    struct Held {
        std::optional<int64_t> source; // none: this index is free
        Vec2 position;
    };

    void OpenWindow()
    {
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"); // a touch is one finger, not also a mouse
        SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"); // the click that activates the window is one in the game
        SDL_SetHint(SDL_HINT_ANDROID_TRAP_BACK_BUTTON, "1");
        SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
        SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");

        const bool hasVideo = StartVideo(m_options.offscreen ? Offscreen : nullptr); // null: the system's choice
        if (!m_options.offscreen && !HasDisplay())
            throw PlayerError("There is no display to play on", "Please start Fernhill from a desktop session.",
                              "neither DISPLAY nor WAYLAND_DISPLAY leads to one");
        if (!hasVideo || !CreateContext()) {
            const std::string reason = SDL_GetError();
            CloseWindow();
            SDL_VideoQuit();
            throw PlayerError("Fernhill needs OpenGL ES 3", "Please install or update your graphics driver.", reason);
        }
        if (!m_offscreen)
            WatchForSuddenEnds(*this);
    }

    bool CreateContext()
    {
        m_offscreen = m_options.offscreen;
        if (!m_offscreen && !HasAskedSize())
            m_lastPlace = RememberedPair(PlaceKey);
        m_firstSize = FirstSize();
        m_window = MakeWindow(m_firstSize.first, m_firstSize.second);
        m_context = m_window ? SDL_GL_CreateContext(m_window) : nullptr;
        if (!m_context)
            return false;
        SDL_GL_SetSwapInterval(m_offscreen ? 0 : 1);
        SDL_SetWindowMinimumSize(m_window, DesignWidth / 4, DesignHeight / 4);
        SDL_StopTextInput(); // on by default on a desktop
        if (!m_offscreen && Remembers(MaximizedKey))
            SDL_MaximizeWindow(m_window);
        if (!m_offscreen && Remembers(FullScreenKey))
            SDL_SetWindowFullscreen(m_window, SDL_WINDOW_FULLSCREEN_DESKTOP);
        SDL_DisplayMode mode = {};
        if (SDL_GetCurrentDisplayMode(0, &mode) == 0 && mode.refresh_rate > 0)
            m_refreshRate = mode.refresh_rate;
        return true;
    }

    // The system's video and the drawing library stay for the whole run: starting them again costs
    // more than all the rest, and drivers that are unloaded leave their memory behind.
    static bool StartVideo(const char* driver)
    {
        const char* const running = SDL_GetCurrentVideoDriver();
        if (running && (!driver || std::string_view(running) == driver)) {
            SDL_FlushEvents(SDL_FIRSTEVENT, SDL_LASTEVENT); // meant for the window before
            return true;
        }
        if (SDL_VideoInit(driver) != 0)
            return false;
        SetX11Handler("XSetErrorHandler", &OnX11Error);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
        SDL_GL_SetAttribute(SDL_GL_DOUBLEBUFFER, 1);
        SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
        SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 0);
        return SDL_GL_LoadLibrary(nullptr) == 0;
    }

    void CloseWindow()
    {
        if (m_context)
            SDL_GL_DeleteContext(m_context);
        if (m_window)
            SDL_DestroyWindow(m_window);
        m_context = nullptr;
        m_window = nullptr;
    }

    SDL_Window* MakeWindow(int width, int height) const
    {
        const int centre = int(SDL_WINDOWPOS_CENTERED_DISPLAY(FirstDisplay()));
        return SDL_CreateWindow(m_options.title.c_str(), centre, centre, width, height,
                                SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    }

    bool HasAskedSize() const { return m_options.width > 0 && m_options.height > 0; }

    // The one with the window's last place, or what is nearest to it.
    int FirstDisplay() const
    {
        if (!m_lastPlace)
            return 0;
        const SDL_Point place = {m_lastPlace->first, m_lastPlace->second};
        return std::max(SDL_GetPointDisplayIndex(&place), 0);
    }

    // In the system's points: as asked for, as last time, or the largest portrait shape that leaves room for the
    // window's frame.
    std::pair<int, int> FirstSize() const
    {
        SDL_Rect room = {};
        if (m_offscreen || HasAskedSize() || SDL_GetDisplayUsableBounds(FirstDisplay(), &room) != 0)
            return {int(m_size.x), int(m_size.y)};
        if (const auto last = RememberedPair(SizeKey); last && last->first > 0 && last->second > 0)
            return {std::min(last->first, room.w), std::min(last->second, room.h)};
        constexpr float LeastWide = 1.2f; // width / height of a desktop on which the window lies, too
        const float height = float(room.h) * 0.94f;
        const bool isWide = float(room.w) >= float(room.h) * LeastWide;
        const float aspect = isWide ? 16.0f / 9 : DesignWidth / float(DesignHeight);
        const float width = std::min(height * aspect, float(room.w));
        return {int(width), int(isWide ? height : width / aspect)};
    }

    // A new size or place is remembered as soon as it has settled: the program may end without closing.
    void FollowDesktop()
    {
        constexpr std::chrono::seconds UntilSettled(1);
        KeepClearOfPanels();
        if (m_placeChanged && SteadyClock::now() - *m_placeChanged > UntilSettled) {
            m_placeChanged.reset();
            NotePlace();
        }
    }

    void NotePlace()
    {
        if (!IsOnDisplay() || IsFullScreen() || m_paused)
            return;
        const bool isMaximized = SDL_GetWindowFlags(m_window) & SDL_WINDOW_MAXIMIZED;
        if (std::exchange(m_wasMinimized, false) && !isMaximized && Remembers(MaximizedKey))
            return SDL_MaximizeWindow(m_window); // it is, but SDL has forgotten that
        if (isMaximized != Remembers(MaximizedKey))
            Preferences::SetInBackground(MaximizedKey, isMaximized ? "1" : "");
        if (isMaximized)
            return;
        int width = 0, height = 0, x = 0, y = 0;
        SDL_GetWindowSize(m_window, &width, &height);
        if (std::pair(width, height) != m_firstSize) {
            Preferences::SetInBackground(SizeKey, Format("{0}x{1}", width, height));
            m_firstSize = {};
        }
        if (!HasFrame())
            return; // a desktop without frames chooses the place itself
        SDL_GetWindowPosition(m_window, &x, &y);
        Preferences::SetInBackground(PlaceKey, Format("{0}x{1}", x, y));
    }

    bool HasFrame() const { return m_frame && m_frame != FrameSize(); }

    // Brings the whole window, with its frame, to its last place, or to the middle, but clear of the desktop's panels:
    // once at the start, and again when the window manager has told how large the frame is.
    void KeepClearOfPanels()
    {
        constexpr std::chrono::seconds Patience(20); // some desktops draw no frame
        const bool isPlaced = HasFrame() || (m_frame && SteadyClock::now() - m_placedAt > Patience);
        const bool fillsScreen = SDL_GetWindowFlags(m_window) & (SDL_WINDOW_FULLSCREEN_DESKTOP | SDL_WINDOW_MAXIMIZED);
        FrameSize frame;
        SDL_Rect room = {};
        if (isPlaced || fillsScreen || HasAskedSize())
            return;
        SDL_GetWindowBordersSize(m_window, &frame.top, &frame.left, &frame.bottom, &frame.right);
        if (frame == m_frame || SDL_GetDisplayUsableBounds(SDL_GetWindowDisplayIndex(m_window), &room) != 0)
            return;
        m_frame = frame;
        m_placedAt = SteadyClock::now();

        room = {room.x + frame.left, room.y + frame.top, room.w - frame.left - frame.right,
                room.h - frame.top - frame.bottom};
        int width = 0, height = 0;
        SDL_GetWindowSize(m_window, &width, &height);
        if (width > room.w || height > room.h) {
            m_firstSize = {width = std::min(width, room.w), height = std::min(height, room.h)};
            SDL_SetWindowSize(m_window, width, height);
        }
        const int right = room.x + room.w - width, bottom = room.y + room.h - height;
        const auto [x, y] = m_lastPlace.value_or(std::pair((room.x + right) / 2, (room.y + bottom) / 2));
        SDL_SetWindowPosition(m_window, std::clamp(x, room.x, right), std::clamp(y, room.y, bottom));
    }

    bool IsFullScreen() const { return SDL_GetWindowFlags(m_window) & SDL_WINDOW_FULLSCREEN_DESKTOP; }

    float PixelsPerPoint() const
    {
        int width = 0, height = 0;
        SDL_GetWindowSize(m_window, &width, &height);
        return width > 0 ? Size().x / float(width) : 1;
    }

    Vec2 FromPoints(float x, float y) const // from the upper left corner
    {
        const float scale = PixelsPerPoint();
        return {x * scale, Size().y - y * scale};
    }

    // Nothing was touched for a while, and nothing moves that the player follows.
    bool IsCalm() const
    {
        constexpr std::chrono::seconds UntilCalm(4);
        return IsOnDisplay() && !m_paused && !Pace::isFollowed && SteadyClock::now() - m_lastEvent > UntilCalm;
    }

    // Until the next frame of a calm picture is due, or something happens: a touch never waits.
    void Rest() const
    {
        constexpr double CalmFrame = 0.95 / 30;
        const std::chrono::duration<double, std::milli> passed = SteadyClock::now() - m_frameStart;
        if (const int left = int(CalmFrame * 1000 - passed.count()); left > 0)
            SDL_WaitEventTimeout(nullptr, left);
    }

    void Take(const SDL_Event& event)
    {
        m_lastEvent = SteadyClock::now();
        switch (event.type) {
        case SDL_QUIT: OnCloseAsked(); break;
        case SDL_APP_WILLENTERBACKGROUND: SetPaused(true); break;
        case SDL_APP_DIDENTERFOREGROUND: SetPaused(false); break;
        case SDL_WINDOWEVENT: TakeWindowEvent(event.window); break;
        default:
            if (m_input)
                TakeInput(event);
        }
    }

    void TakeWindowEvent(const SDL_WindowEvent& event)
    {
        m_placeChanged = m_lastEvent; // perhaps
        switch (event.event) {
        case SDL_WINDOWEVENT_MINIMIZED:
        case SDL_WINDOWEVENT_HIDDEN:
            CancelFingers();
            SetPaused(true);
            break;
        case SDL_WINDOWEVENT_RESTORED:
        case SDL_WINDOWEVENT_SHOWN: SetPaused(false); break;
        case SDL_WINDOWEVENT_EXPOSED: m_pictureLost = true; break;
        case SDL_WINDOWEVENT_FOCUS_GAINED: OnFocus(true); break;
        case SDL_WINDOWEVENT_FOCUS_LOST:
            CancelFingers();
            OnFocus(false);
            break;
        case SDL_WINDOWEVENT_LEAVE: Desktop::mouse.reset(); break;
        }
    }

    void TakeInput(const SDL_Event& event)
    {
        using Phase = Finger::Phase;
        switch (event.type) {
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            if (event.button.button == SDL_BUTTON_LEFT) {
                const Vec2 position = FromPoints(float(event.button.x), float(event.button.y));
                if (std::exchange(m_isReleaseLost, false) && event.type == SDL_MOUSEBUTTONUP)
                    PushFinger(MouseButton, Phase::Began, position); // a click shorter than a frame
                PushFinger(MouseButton, event.type == SDL_MOUSEBUTTONDOWN ? Phase::Began : Phase::Ended, position);
            }
            break;
        case SDL_MOUSEMOTION:
            Desktop::mouse = FromPoints(float(event.motion.x), float(event.motion.y));
            PushFinger(MouseButton, Phase::Moved, *Desktop::mouse);
            break;
        case SDL_FINGERDOWN:
            Desktop::mouse.reset();
            PushTouch(event.tfinger, Phase::Began);
            break;
        case SDL_FINGERMOTION: PushTouch(event.tfinger, Phase::Moved); break;
        case SDL_FINGERUP: PushTouch(event.tfinger, Phase::Ended); break;
        case SDL_MOUSEWHEEL:
            m_input->PushWheel({event.wheel.preciseX, event.wheel.preciseY},
                               FromPoints(float(event.wheel.mouseX), float(event.wheel.mouseY)));
            break;
        case SDL_KEYDOWN:
        case SDL_KEYUP: TakeKey(event.key); break;
        case SDL_TEXTINPUT: m_input->PushText(event.text.text); break;
        }
    }

    void TakeKey(const SDL_KeyboardEvent& event)
    {
        const bool isCommand = event.type == SDL_KEYDOWN && (event.keysym.mod & KMOD_CTRL);
        const bool isAltEnter = event.keysym.sym == SDLK_RETURN && (event.keysym.mod & KMOD_ALT);
        if (event.keysym.sym == SDLK_F11 || isAltEnter) {
            if (event.type == SDL_KEYDOWN && !event.repeat)
                SetFullScreen(!IsFullScreen());
        } else if (isCommand && event.keysym.sym == SDLK_v) {
            char* const pasted = SDL_GetClipboardText();
            m_input->PushText(pasted);
            SDL_free(pasted);
        } else if (isCommand && event.keysym.sym == SDLK_a) {
            m_input->PushText("\x01"); // as terminals send it
        } else if (const std::optional<Key> key = KeyOf(event.keysym.sym)) {
            m_input->PushKey(*key, event.type == SDL_KEYDOWN);
        }
    }

    void PushTouch(const SDL_TouchFingerEvent& event, Finger::Phase phase)
    {
        const Vec2 size = Size();
        PushFinger(event.fingerId, phase, {event.x * size.x, (1 - event.y) * size.y});
    }

    // The mouse and every touch get the lowest free index, so the first finger down is always number 0.
    void PushFinger(int64_t source, Finger::Phase phase, Vec2 position)
    {
        auto held = std::ranges::find(m_held, std::optional(source), &Held::source);
        if (held == m_held.end()) {
            if (phase != Finger::Phase::Began)
                return; // a mouse without its button, or cancelled before
            held = std::ranges::find(m_held, std::optional<int64_t>(), &Held::source);
            if (held == m_held.end())
                held = m_held.insert(held, Held());
        }
        const bool lifted = phase == Finger::Phase::Ended || phase == Finger::Phase::Cancelled;
        *held = {lifted ? std::nullopt : std::optional(source), position};
        if (phase == Finger::Phase::Began)
            Desktop::isMouseDown = source == MouseButton;
        m_input->PushFinger(int(held - m_held.begin()), phase, position);
    }

    // Another window may have got the mouse button's release, as when this one was hidden. SDL doesn't report the next
    // press then, only its end.
    void FindLostRelease()
    {
        const auto isDownForSDL = [] { return (SDL_GetMouseState(nullptr, nullptr) & SDL_BUTTON_LMASK) != 0; };
        if (!m_input || !isDownForSDL())
            return;
        if (!(SDL_GetGlobalMouseState(nullptr, nullptr) & SDL_BUTTON_LMASK)) {
            SDL_PumpEvents(); // it may just have been released
            if (isDownForSDL() && !std::exchange(m_isReleaseLost, true))
                CancelFingers();
        } else if (SDL_GetMouseFocus() == m_window && std::exchange(m_isReleaseLost, false)) {
            int x = 0, y = 0;
            SDL_GetMouseState(&x, &y);
            PushFinger(MouseButton, Finger::Phase::Began, FromPoints(float(x), float(y)));
        }
    }

    // Cancels all touches, because the window won't receive their release.
    void CancelFingers()
    {
        for (const Held& held : std::vector(m_held)) {
            if (held.source && m_input)
                PushFinger(*held.source, Finger::Phase::Cancelled, held.position);
        }
    }

    void SetPaused(bool paused)
    {
        if (m_paused == paused || m_offscreen)
            return;
        m_paused = paused;
        m_wasMinimized |= paused;
        OnPause(paused);
    }

    void ShowTextInput(bool open, Box area)
    {
        if (!m_window)
            return;
        if (!open)
            return SDL_StopTextInput();
        const float scale = PixelsPerPoint();
        const SDL_Rect rect = {int(area.x / scale), int((Size().y - area.Top()) / scale), int(area.width / scale),
                               int(area.height / scale)};
        SDL_StartTextInput();
        SDL_SetTextInputRect(&rect);
    }

    // A tap may move by the same share of the width in every window, and of the height in a landscape one.
    void AdaptTapRadius()
    {
        if (m_input)
            m_input->SetTapRadius(std::max(5.0f, std::min(m_known.x / 80, m_known.y / 100)));
    }

    Options m_options;
    Vec2 m_size;                                           // without a display; and the first one with it
    Vec2 m_known;                                          // as last told
    std::pair<int, int> m_firstSize;                       // points; none once the player has changed it
    std::optional<std::pair<int, int>> m_lastPlace;        // points, without the frame; when the game last ran
    std::optional<FrameSize> m_frame;                      // points; none until the window has its first place
    SteadyClock::time_point m_placedAt;                    // there
    std::optional<SteadyClock::time_point> m_placeChanged; // and not yet remembered
    bool m_offscreen = false, m_paused = false, m_wasMinimized = false, m_pictureLost = false;
    bool m_isReleaseLost = false; // of the mouse button
    SDL_Window* m_window = nullptr;
    SDL_GLContext m_context = nullptr;
    double m_refreshRate = 60;
    SteadyClock::time_point m_frameStart = SteadyClock::now(), m_lastEvent = m_frameStart;
    std::vector<Held> m_held; // by finger index
    Ref<Input> m_input;
    Subscription m_textAsked, m_pump;
};

} // namespace

void Window::ShowSystemMessage(const std::string& title, const std::string& text)
{
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, title.c_str(), text.c_str(), nullptr);
}

bool Desktop::LeaveFullScreen()
{
    const Ref<SystemWindow> window = s_onDisplay.As<SystemWindow>();
    return window && window->SetFullScreen(false);
}

std::unique_ptr<Window> Window::Open(Frame& frame, const Options& options)
{
    return std::make_unique<SystemWindow>(frame, options);
}

} // namespace fernhill::engine
