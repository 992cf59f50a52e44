/*
 * Both tasks end at once, so awaiting callers simply go on.
 */
#include "framework/app/BundleService.h"

namespace fernhill {

Task<> BundleService::Init(RemoteServerType, std::string, std::vector<std::string>)
{
    co_return;
}
Task<> BundleService::ForceUpgrade()
{
    co_return;
}

} // namespace fernhill
