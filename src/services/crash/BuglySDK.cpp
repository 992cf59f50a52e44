/*
 * Starts the crash service with the app's and device's ids, then counts as initialized at once.
 */
#include "services/crash/BuglySDK.h"

#include "framework/app/GameApp.h"
#include "services/registry/GamePluginSetting.h"

namespace fernhill {

Task<> BuglySDK::Init()
{
    m_service->Start({GamePluginSetting::GetBuglyId(), GameApp::GetDeviceId(), GameApp::DevelopMode()});
    m_init = true;
    co_return;
}

} // namespace fernhill
