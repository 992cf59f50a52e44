#pragma once

#include "framework/Engine.h"

#include <string_view>

namespace fernhill {

// The player's one switch for all vibration.
struct GameVibrationManager {
    static bool OpenVibration();
    static void SetOpenVibration(bool open);
    static void Haptic(); // a short tick, when the switch is on
};

struct ClipboardHelper {
    static void Copy(std::string_view text);
};

// Features that depend on the device's memory.
struct DevicePerformanceManager {

    // --- Nobody uses these yet: for devices with much or little memory.
    static bool IsForceKeepBundle(); // a developer override
    static bool IsKeepBundle();      // bundles stay loaded though nobody uses them
    static bool IsHideMapEffect();
    static void SetForceKeepBundle(bool b);
};

} // namespace fernhill
