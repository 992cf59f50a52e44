#include "game/core/device/DeviceServices.h"

#include "engine/device/Device.h"
#include "framework/app/GameApp.h"
#include "framework/platform/DeviceInfo.h"
#include "framework/save/DB.h"

namespace fernhill {

bool GameVibrationManager::OpenVibration()
{
    return DB::GetInt("VibrationOpen", 1) == 1;
}

void GameVibrationManager::SetOpenVibration(bool open)
{
    DB::SetInt("VibrationOpen", open);
}

void GameVibrationManager::Haptic()
{
    if (OpenVibration())
        Device::Vibrate(10);
}

void ClipboardHelper::Copy(std::string_view text)
{
    Device::SetClipboard(text);
}

bool DevicePerformanceManager::IsKeepBundle()
{
    return DeviceInfo::Instance->systemMemorySize > 6143 || IsForceKeepBundle();
}

bool DevicePerformanceManager::IsHideMapEffect()
{
    return !DeviceInfo::Instance->AffordsMapEffects();
}

bool DevicePerformanceManager::IsForceKeepBundle()
{
    return GameApp::DevelopMode() && DB::HasKey("ForceKeepBundle");
}

void DevicePerformanceManager::SetForceKeepBundle(bool b)
{
    if (b)
        DB::SetInt("ForceKeepBundle", 1);
    else
        DB::DeleteKey("ForceKeepBundle");
}

} // namespace fernhill
