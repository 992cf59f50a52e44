/*
 * Gathers facts about a Linux machine from its system files, the environment, SDL and OpenGL, and
 * starts desktop programs for links and notifications. Except for the machine's id, which is kept
 * after the first read, facts are asked anew on each call. Scheduled notifications wait in one
 * shared list; the late stage of a frame shows those that are due and leaves the data of the last
 * one to be taken once. Nothing locks that list or that data, so their callers must share the
 * thread that runs the frames.
 */
#include "engine/device/Device.h"

#include "engine/base/errors/Log.h"
#include "engine/base/time/Frame.h"
#include "engine/base/values/Text.h"
#include "engine/device/Files.h"

#include <GLES3/gl3.h>
#include <SDL.h>
#include <fcntl.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <netinet/in.h>
#include <spawn.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

namespace fernhill::engine {

namespace {

// A missing file and an unreadable one both give an empty text. Without a line break, find returns
// npos and the whole text is the line.
std::string FirstLine(const char* file)
{
    try {
        const std::string text = Files::Read(file).value_or("");
        return std::string(Trim(std::string_view(text).substr(0, text.find('\n'))));
    } catch (const std::exception&) { // some facts are for the administrator only
        return {};
    }
}

// Of the first processor, as the system lists them: "model name", "cpu MHz".
std::string ProcessorFact(std::string_view name)
{
    // The first line that fits ends the search, so further processors aren't looked at. The value
    // is what follows the first colon.
    for (const std::string& line : Split(Files::Read("/proc/cpuinfo").value_or(""), '\n')) {
        if (line.starts_with(name))
            return std::string(Trim(line.substr(line.find(':') + 1)));
    }
    return {};
}

// A mode of zeros means "unknown"; callers must expect it.
SDL_DisplayMode MainDisplay()
{
    SDL_DisplayMode mode = {};
    if (SDL_GetCurrentDisplayMode(0, &mode) != 0) // also while there is no window
        return {};
    return mode;
}

// Starts a program of the system without a shell and without waiting for it. False when there is none of this name.
bool StartProgram(std::vector<std::string> words)
{
    // The system wants pointers to writable text, ended by a null one. They point into `words`,
    // which is therefore a copy of our own and mustn't change until the program has started.
    std::vector<char*> arguments;
    for (std::string& word : words)
        arguments.push_back(word.data());
    arguments.push_back(nullptr);

    posix_spawn_file_actions_t actions;
    ::posix_spawn_file_actions_init(&actions);
    // The program gets /dev/null for its streams, so it neither reads from the game's terminal nor
    // writes into it.
    for (const int stream : {STDIN_FILENO, STDOUT_FILENO, STDERR_FILENO})
        ::posix_spawn_file_actions_addopen(&actions, stream, "/dev/null", O_RDWR, 0);
    pid_t process = 0;
    const int error = ::posix_spawnp(&process, arguments[0], &actions, nullptr, arguments.data(), environ);
    ::posix_spawn_file_actions_destroy(&actions);
    if (error != 0)
        return false;
    // The thread holds only a copy of the process number, so it may outlive this call. The exit
    // status is dropped: true means started, not succeeded.
    std::thread([process] { ::waitpid(process, nullptr, 0); }).detach(); // or it would stay as a zombie
    return true;
}

// At most one per id, which Schedule sees to.
std::vector<Device::Notification> s_notifications;
std::string s_shownData;

} // namespace

// Derived, so that a reinstall into the same folder finds its account again.
std::string Device::Id()
{
    constexpr size_t IdSize = 16;
    // The canonical path resolves links, so two ways to the same folder give one id; it needs an
    // existing folder, which UserFolder has made. Another prefix or order here would change the
    // ids of existing players.
    if (const std::string machine = MachineId(); !machine.empty())
        return Md5("fernhill/" + machine + std::filesystem::canonical(Files::UserFolder()).string());
    // Without a machine id, a random one is made once and kept. Hashing gives it the same 32
    // digits as a derived one.
    if (Preferences::Get("DeviceId").empty())
        Preferences::Set("DeviceId", Md5(RandomBytes(IdSize)));
    return Preferences::Get("DeviceId");
}

std::string Device::MachineId()
{
    // Read once, at the first call; an empty result is kept too.
    static const std::string id = FirstLine("/etc/machine-id");
    return id;
}

std::string Device::System()
{
    const std::string facts = Files::Read("/etc/os-release").value_or("");
    for (const std::string& line : Split(facts, '\n')) {
        // The key with its equals sign has 12 characters. PRETTY_NAME="Arch Linux" gives Arch
        // Linux, without quotes.
        if (line.starts_with("PRETTY_NAME="))
            return Replace(line.substr(12), "\"", "");
    }
    return "Linux";
}

std::string Device::SystemLanguage()
{
    // In the order in which POSIX ranks them: the first that isn't empty decides.
    for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        const char* const value = std::getenv(variable);
        if (!value || !*value)
            continue;
        // Cuts off encoding and variant: "zh_CN.UTF-8" becomes "zh-CN", and "de_DE@euro" becomes
        // "de-DE", of which "de" is returned.
        const std::string locale =
            Replace(std::string(value).substr(0, std::string_view(value).find_first_of(".@")), "_", "-");
        const std::string language = locale.substr(0, locale.find('-'));
        // These name no language. Later variables aren't asked, since this one overrules them:
        // LC_ALL=C with LANG=de_DE gives "en".
        if (language == "C" || language == "POSIX")
            break;
        return language == "zh" ? locale : language; // only Chinese is written in two ways
    }
    return "en";
}

int Device::MemoryMb()
{
    // Multiplied in 64 bits, as the bytes wouldn't fit into an int: 4194304 pages of 4096 bytes,
    // shifted by 20, are 16384 MB.
    return int(int64_t(::sysconf(_SC_PHYS_PAGES)) * ::sysconf(_SC_PAGESIZE) >> 20);
}

int Device::ProcessorCount()
{
    // The library may answer 0 for "unknown".
    return std::max(1, int(std::thread::hardware_concurrency()));
}

std::string Device::ProcessorName()
{
    return ProcessorFact("model name");
}

int Device::ProcessorMhz()
{
    // The kernel gives this in kHz: 3600000 becomes 3600. Where the file is missing, as in many
    // virtual machines, the present speed has to do.
    if (const auto fastest = ParseInt(FirstLine("/sys/devices/system/cpu/cpu0/cpufreq/cpuinfo_max_freq")))
        return *fastest / 1000;
    return int(ParseDouble(ProcessorFact("cpu MHz")).value_or(0));
}

std::string Device::GraphicsName()
{
    // OpenGL may only be asked with a context, and that is current for one thread: elsewhere the
    // name is empty.
    const GLubyte* const name = SDL_GL_GetCurrentContext() ? glGetString(GL_RENDERER) : nullptr;
    return name ? reinterpret_cast<const char*>(name) : "";
}

int Device::DisplayHeight()
{
    return MainDisplay().h;
}

int Device::DisplayRate()
{
    const int rate = MainDisplay().refresh_rate;
    // SDL gives 0 for an unknown rate, and so does a missing display.
    return rate > 0 ? rate : 60;
}

// Judges by the network interfaces alone and sends nothing, so Local doesn't promise that a server
// answers.
Device::Network Device::Reachability()
{
    ifaddrs* all = nullptr;
    if (::getifaddrs(&all) != 0)
        return Network::Local; // let the request itself find out
    Network network = Network::None;
    for (const ifaddrs* it = all; it; it = it->ifa_next) {
        const unsigned needed = IFF_UP | IFF_RUNNING;
        // An interface may have no address at all, so this is checked before its family is read.
        // The loopback is up even without a network.
        if (!it->ifa_addr || (it->ifa_flags & needed) != needed || (it->ifa_flags & IFF_LOOPBACK))
            continue;
        const int family = it->ifa_addr->sa_family;
        // An interface gives itself such an IPv6 address without any router, so it proves no
        // connection.
        const bool linkOnly = family == AF_INET6 &&
                              IN6_IS_ADDR_LINKLOCAL(&reinterpret_cast<const sockaddr_in6*>(it->ifa_addr)->sin6_addr);
        if ((family != AF_INET && family != AF_INET6) || linkOnly)
            continue;
        const std::string_view name = it->ifa_name;
        const bool carrier = name.starts_with("wwan") || name.starts_with("ppp") || name.starts_with("rmnet");
        // Local wins in either order: a carrier counts only while nothing else was found.
        if (!carrier)
            network = Network::Local;
        else if (network == Network::None)
            network = Network::Carrier;
    }
    ::freeifaddrs(all);
    return network;
}

bool Device::OpenUrl(std::string_view url)
{
    // Keeps the colon. Without one, npos + 1 is 0, the scheme is empty and the address is refused.
    const std::string scheme = ToLower(url.substr(0, url.find(':') + 1));
    // Refuses spaces and control characters. As unsigned values, the bytes of UTF-8 letters lie
    // above 127 and pass.
    const bool clean = std::ranges::all_of(url, [](unsigned char c) { return c > ' ' && c != 127; });
    if ((scheme != "http:" && scheme != "https:") || !clean) {
        Log::Warning("Device", "Not a web address: " + std::string(url));
        return false;
    }
    return StartProgram({"xdg-open", std::string(url)});
}

std::string Device::Clipboard()
{
    // SDL hands over this memory, so it is copied and then given back with SDL_free.
    char* const text = SDL_GetClipboardText();
    const std::string copy = text ? text : "";
    SDL_free(text);
    return copy;
}

void Device::SetClipboard(std::string_view text)
{
    SDL_SetClipboardText(std::string(text).c_str());
}

void Device::Vibrate(int) {} // a desktop has nothing to shake

void Device::Schedule(Notification notification)
{
    static Subscription watch;
    // Scheduling an id again replaces the waiting notification.
    std::erase_if(s_notifications, [&](const Notification& other) { return other.id == notification.id; });
    s_notifications.push_back(std::move(notification));
    watch = Frame::Current().On(Stage::Late, Callback<>(&ShowDueNotifications));
}

void Device::ShowDueNotifications()
{
    const auto now = int64_t(Frame::Current().Time().DeviceUtc().UnixSeconds());
    for (Notification& notification : s_notifications) {
        if (notification.atUnixSeconds > now)
            continue;
        // The "--" ends the options, so a title may begin with a dash. The result isn't used:
        // without notify-send it still counts as shown.
        StartProgram({"notify-send", "--app-name=Fernhill", "--", notification.title, notification.text});
        s_shownData = notification.data;
        // Counted from now, not from the missed time: due at 1000, repeated after 60 and noticed
        // at 1300, it shows once and comes back at 1360. With 0 it becomes `now`, and the erasing
        // below removes it.
        notification.atUnixSeconds = now + notification.repeatSeconds;
    }
    std::erase_if(s_notifications, [now](const Notification& shown) { return shown.atUnixSeconds <= now; });
}

std::string Device::TakeOpenedNotification()
{
    return std::exchange(s_shownData, {});
}

void Device::CancelNotifications()
{
    // Data of a notification already shown stays and can still be taken.
    s_notifications.clear();
}

const std::vector<Device::Notification>& Device::Scheduled()
{
    // The live list, not a copy: scheduling, cancelling or a frame may change it under the caller.
    return s_notifications;
}

} // namespace fernhill::engine
