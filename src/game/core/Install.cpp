#include "game/core/Install.h"

#include "game/core/AutoHide.h"
#include "game/core/DeveloperAids.h"
#include "game/core/NotificationTool.h"

namespace fernhill {

void InstallCore()
{
    RegisterComponent<AutoHideObject>("AutoHideObject");
    RegisterComponent<NotificationTool>("NotificationTool");
    RegisterComponent<TestEnviroment>("TestEnviroment");
}

} // namespace fernhill
