#include "game/core/device/DeviceID.h"

#include "engine/base/values/Random.h"
#include "engine/base/values/Text.h"
#include "engine/device/Device.h"
#include "framework/save/DB.h"

#include <random>

namespace fernhill {

namespace {

// Like "3f2504e0-4f89-11d3-9a0c-0305e82c3301".
std::string NewId()
{
    std::random_device source; // not the game's own chance, which repeats with its seed
    std::string id;
    for (int digit = 0; digit < 32; ++digit) {
        if (digit == 8 || digit == 12 || digit == 16 || digit == 20)
            id += '-';
        id += "0123456789abcdef"[source() % 16];
    }
    return id;
}

} // namespace

DeviceID::DeviceID() : Single("重复的单例:DeviceID")
{
    const std::string device = GetRealDeviceID();
    const std::string account = DB::GetString("CloudAccount");
    if (!IsBlank(account)) {
        m_id = account;
        m_isDeviceIDChanged = account != device;
        if (m_isDeviceIDChanged)
            DB::SetInt("CloudAccountAlert", 2);
        return;
    }

    m_isGenerateDeviceID = IsErrorDeviceID(device);
    m_id = m_isGenerateDeviceID ? DB::GetString("AutoGenDevicesId") : device;
    if (m_id.empty()) {
        m_id = NewId();
        DB::SetString("AutoGenDevicesId", m_id);
    }
}

std::string DeviceID::GetRealDeviceID()
{
    return Device::Id();
}

bool DeviceID::IsErrorDeviceID(std::string_view id)
{
    return id.find_first_not_of("0-") == id.npos;
}

} // namespace fernhill
