#pragma once

#include "framework/wiring/Instance.h"

#include <string>
#include <string_view>

namespace fernhill {

// Identifies this installation: by the save's account, by the device's id, or by a random id when it has none.
class DeviceID final : public Single<DeviceID> {
public:
    DeviceID();

    const std::string& Get() const { return m_id; }
    bool IsDeviceIDChanged() const { return m_isDeviceIDChanged; } // the save comes from another device
    bool IsGenerateDeviceID() const { return m_isGenerateDeviceID; }

    static int GetUsedCount() { return 0; }           // no other installation is known
    static std::string GetRealDeviceID();             // show and log GameApp::GetDeviceId instead
    static bool IsErrorDeviceID(std::string_view id); // only zeros

private:
    std::string m_id;
    bool m_isGenerateDeviceID = false;
    bool m_isDeviceIDChanged = false;
};

} // namespace fernhill
