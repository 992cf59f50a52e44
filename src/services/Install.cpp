#include "services/Install.h"

#include "framework/app/GameApp.h"
#include "services/ShuShuSDK.h"

namespace fernhill {

void InstallServices(GameApp& app)
{
    app.Services().Fill("Sdks", &ShuShuSDK::Update);
    app.Services().Fill("Analytics", &AnalyticsManager::Update);
}

} // namespace fernhill
