#include "framework/app/Backend.h"

namespace fernhill {

void Backend::Start(const std::string&, const std::string&) {}
Task<bool> Backend::UploadSaves()
{
    co_return false;
}
Task<> Backend::WaitSyncResult(float)
{
    co_return;
}
Task<bool> Backend::FindNewVersion()
{
    co_return false;
}

} // namespace fernhill
