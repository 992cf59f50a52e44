#pragma once

#include "engine/base/calls/Completion.h"

#include <filesystem>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace fernhill::engine {

// Information about this machine, and small system services.
class Device {
public:
    static std::string Id();        // stable for this user folder on this machine
    static std::string MachineId(); // for deriving keys, never to be shown or sent; empty when the system has none
    static std::string System();
    static std::string SystemLanguage(); // "en", "de", "zh-CN"
    static int MemoryMb();
    static int ProcessorCount();
    static std::string ProcessorName();
    static int ProcessorMhz();         // at its fastest; 0 when unknown
    static std::string GraphicsName(); // empty without a drawing context
    static int DisplayHeight();        // pixels; 0 without a display
    static int DisplayRate();          // Hz
    enum class Network { None, Carrier, Local };
    static Network Reachability();

    static bool OpenUrl(std::string_view url); // http(s) only, without a shell
    static std::string Clipboard();
    static void SetClipboard(std::string_view text);
    static void Vibrate(int milliseconds);

    // Local notifications: kept and listed; shown by the desktop's notification service when there is one.
    struct Notification {
        int id = 0;
        std::string title, text;
        int64_t atUnixSeconds = 0;
        int repeatSeconds = 0; // 0: once
        std::string data;      // see TakeOpenedNotification
    };
    static void Schedule(Notification notification);
    static void CancelNotifications();
    static void ShowDueNotifications();          // runs with every frame; a paused program calls it itself
    static std::string TakeOpenedNotification(); // the data of the last one shown, which counts as opened
    static const std::vector<Notification>& Scheduled();

    static std::string Gzip(std::string_view bytes);
    static std::optional<std::string> Gunzip(std::string_view bytes,
                                             size_t limit = 256u << 20); // none when damaged or too large
    static std::string Md5(std::string_view bytes);                      // lower-case hexadecimal
    static std::string Sha256(std::string_view bytes);                   // likewise
    static std::string RandomBytes(size_t count);                        // from the system, fit for secrets
    static std::string Base64(std::string_view bytes);
    static std::optional<std::string> FromBase64(std::string_view text);
};

} // namespace fernhill::engine
