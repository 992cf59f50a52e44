#include "process/Desktop.h"

#include <X11/Xatom.h>
#include <X11/Xlib.h>
#include <X11/Xutil.h>
#include <cairo.h>
#include <csignal>
#include <fcntl.h>
#include <fstream>
#include <linux/capability.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

namespace fernhill::tests {

namespace {

constexpr int Width = 640, Height = 900;

[[noreturn]] void Become(Process::Options options)
{
    ::prctl(PR_SET_PDEATHSIG, SIGKILL);
    for (const int rootsPower : {CAP_DAC_OVERRIDE, CAP_DAC_READ_SEARCH})
        ::prctl(PR_CAPBSET_DROP, rootsPower);
    std::filesystem::current_path(options.output.parent_path());
    ::dup2(::creat((options.output.string() + ".out").c_str(), 0644), STDOUT_FILENO);
    ::dup2(::creat((options.output.string() + ".err").c_str(), 0644), STDERR_FILENO);
    for (std::string& entry : options.environment)
        entry.find('=') == std::string::npos ? ::unsetenv(entry.c_str()) : ::putenv(entry.data());

    std::vector<char*> arguments;
    for (std::string& word : options.words)
        arguments.push_back(word.data());
    arguments.push_back(nullptr);
    ::execvp(arguments[0], arguments.data());
    ::_exit(127);
}

} // namespace

bool WaitUntil(const std::function<bool()>& holds)
{
    const auto end = std::chrono::steady_clock::now() + std::chrono::minutes(1);
    while (!holds()) {
        if (std::chrono::steady_clock::now() > end)
            return false;
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
    }
    return true;
}

std::string ReadFile(const std::filesystem::path& file)
{
    std::ifstream stream(file, std::ios::binary);
    return {std::istreambuf_iterator<char>(stream), {}};
}

// ---- Process

Process::Process(const Options& options) : m_output(options.output), m_id(::fork())
{
    if (m_id == 0)
        Become(options);
    if (m_id < 0)
        throw std::runtime_error("Can't start " + options.words[0]);
}

Process::~Process()
{
    Signal(SIGKILL);
    ExitCode();
}

void Process::Signal(int signal)
{
    if (!HasEnded())
        ::kill(m_id, signal);
}

bool Process::HasEnded()
{
    if (int status = 0; !m_status && ::waitpid(m_id, &status, WNOHANG) == m_id)
        m_status = status;
    return m_status.has_value();
}

int Process::ExitCode()
{
    return WaitUntil([this] { return HasEnded(); }) && WIFEXITED(*m_status) ? WEXITSTATUS(*m_status) : -1;
}

// ---- Desktop

Desktop::Desktop(const std::filesystem::path& folder)
    : m_folder(folder),
      m_server({.words = {"Xvfb", "-displayfd", "1", "-nolisten", "tcp", "-screen", "0",
                          std::to_string(Width) + "x" + std::to_string(Height) + "x24"},
                .output = folder / "xvfb"})
{
    WaitUntil([this] { return m_server.Output().ends_with('\n') || m_server.HasEnded(); });
    m_name = ":" + m_server.Output().substr(0, m_server.Output().find('\n'));
    m_display = ::XOpenDisplay(m_name.c_str());
    if (!m_display)
        throw std::runtime_error("Xvfb didn't start: " + m_server.Errors());
    ::XSetErrorHandler([](Display*, XErrorEvent*) { return 0; }); // a window may go at any moment
}

void Desktop::Unplug()
{
    if (m_display)
        ::XCloseDisplay(std::exchange(m_display, nullptr));
    m_server.Signal(SIGTERM);
    m_server.ExitCode();
}

std::vector<uint32_t> Desktop::Pixels() const
{
    XImage* const image = ::XGetImage(m_display, DefaultRootWindow(m_display), 0, 0, Width, Height, AllPlanes, ZPixmap);
    const auto* const first = reinterpret_cast<const uint32_t*>(image->data);
    std::vector<uint32_t> pixels(first, first + Width * Height);
    XDestroyImage(image);
    return pixels;
}

std::optional<Desktop::Point> Desktop::Find(uint32_t rgb) const
{
    constexpr int LargeArea = 3000; // pixels
    const std::vector<uint32_t> pixels = Pixels();
    int count = 0, x = 0, y = 0;
    for (int i = 0; i < Width * Height; ++i) {
        if ((pixels[size_t(i)] & 0xFFFFFF) == rgb)
            ++count, x += i % Width, y += i / Width;
    }
    return count < LargeArea ? std::nullopt : std::optional(Point{x / count, y / count});
}

void Desktop::WritePng(const std::filesystem::path& file) const
{
    std::filesystem::create_directories(file.parent_path());
    std::vector<uint32_t> pixels = Pixels();
    cairo_surface_t* const picture = cairo_image_surface_create_for_data(
        reinterpret_cast<unsigned char*>(pixels.data()), CAIRO_FORMAT_RGB24, Width, Height, Width * 4);
    cairo_surface_write_to_png(picture, file.c_str());
    cairo_surface_destroy(picture);
}

void Desktop::Mouse(std::vector<std::string> words) const
{
    words.insert(words.begin(), "xdotool");
    Process({.words = words, .environment = {"DISPLAY=" + m_name}, .output = m_folder / "xdotool"}).ExitCode();
}

void Desktop::Click(Point point) const
{
    Mouse({"mousemove", std::to_string(point.x), std::to_string(point.y), "sleep", "0.2", "mousedown", "1", "sleep",
           "0.1", "mouseup", "1"});
}

unsigned long Desktop::TopWindow() const
{
    Window root = 0, parent = 0, top = 0, *children = nullptr;
    unsigned count = 0;
    ::XQueryTree(m_display, DefaultRootWindow(m_display), &root, &parent, &children, &count);
    for (unsigned i = 0; i < count; ++i) {
        XWindowAttributes facts = {};
        if (::XGetWindowAttributes(m_display, children[i], &facts) && facts.map_state == IsViewable)
            top = children[i];
    }
    ::XFree(children);
    return top;
}

bool Desktop::HasIcon() const
{
    int count = 0;
    Atom* const properties = ::XListProperties(m_display, TopWindow(), &count);
    const bool found = std::count(properties, properties + count, ::XInternAtom(m_display, "_NET_WM_ICON", False));
    ::XFree(properties);
    return found;
}

Desktop::Point Desktop::WindowSize() const
{
    XWindowAttributes facts = {};
    ::XGetWindowAttributes(m_display, TopWindow(), &facts);
    return {facts.width, facts.height};
}

Desktop::Point Desktop::WindowPlace() const
{
    XWindowAttributes facts = {};
    ::XGetWindowAttributes(m_display, TopWindow(), &facts);
    return {facts.x, facts.y};
}

void Desktop::SetPanel(int height) const
{
    SetNumbers(DefaultRootWindow(m_display), "_NET_WORKAREA", {0, height, Width, Height - height});
}

void Desktop::FrameWindow(int border, int titleBar) const
{
    SetNumbers(TopWindow(), "_NET_FRAME_EXTENTS", {border, border, titleBar, border});
}

void Desktop::SetNumbers(unsigned long window, const char* property, const std::vector<long>& numbers) const
{
    ::XChangeProperty(m_display, window, ::XInternAtom(m_display, property, False), XA_CARDINAL, 32, PropModeReplace,
                      reinterpret_cast<const unsigned char*>(numbers.data()), int(numbers.size()));
    ::XSync(m_display, False);
}

void Desktop::SetStates(unsigned long window, const std::vector<std::string>& states) const
{
    std::vector<Atom> atoms;
    for (const std::string& state : states)
        atoms.push_back(::XInternAtom(m_display, ("_NET_WM_STATE_" + state).c_str(), False));
    ::XChangeProperty(m_display, window, ::XInternAtom(m_display, "_NET_WM_STATE", False), XA_ATOM, 32, PropModeReplace,
                      reinterpret_cast<const unsigned char*>(atoms.data()), int(atoms.size()));
    ::XSync(m_display, False);
}

void Desktop::MaximizeWindow() const
{
    SetStates(TopWindow(), {"MAXIMIZED_VERT", "MAXIMIZED_HORZ"});
}

void Desktop::HideMaximizedWindow() const
{
    const unsigned long window = TopWindow();
    SetStates(window, {"HIDDEN", "MAXIMIZED_VERT", "MAXIMIZED_HORZ"});
    ::XUnmapWindow(m_display, window);
    SetStates(window, {"MAXIMIZED_VERT", "MAXIMIZED_HORZ"});
    ::XMapWindow(m_display, window);
    ::XSync(m_display, False);
}

void Desktop::HideWindowDuringPress(Point point) const
{
    const unsigned long window = TopWindow();
    Mouse({"mousemove", std::to_string(point.x), std::to_string(point.y), "mousedown", "1", "sleep", "0.5"});
    ::XUnmapWindow(m_display, window);
    ::XSync(m_display, False);
    Mouse({"mouseup", "1"});
    ::XMapWindow(m_display, window);
    ::XSync(m_display, False);
}

void Desktop::MoveWindow(Point place, Point size) const
{
    ::XMoveResizeWindow(m_display, TopWindow(), place.x, place.y, unsigned(size.x), unsigned(size.y));
    ::XSync(m_display, False);
}

void Desktop::CloseWindow() const
{
    XEvent event = {};
    event.xclient.type = ClientMessage;
    event.xclient.window = TopWindow();
    event.xclient.message_type = ::XInternAtom(m_display, "WM_PROTOCOLS", False);
    event.xclient.format = 32;
    event.xclient.data.l[0] = long(::XInternAtom(m_display, "WM_DELETE_WINDOW", False));
    ::XSendEvent(m_display, event.xclient.window, False, NoEventMask, &event);
    ::XSync(m_display, False);
}

} // namespace fernhill::tests
