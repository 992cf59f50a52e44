/*
 * Stands in for a server that isn't there: each task ends without waiting, with false, no reply or
 * no value, so callers can await it without asking whether a backend exists.
 */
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
Task<bool> Backend::GenPurchaseOrder(OrderRecord)
{
    co_return false;
}
Task<Backend::Reply> Backend::UseCode(std::string)
{
    co_return std::nullopt;
}
Task<Backend::Reply> Backend::GetRemoteConfig()
{
    co_return std::nullopt;
}
Task<Backend::Reply> Backend::GetExchangeRates()
{
    co_return std::nullopt;
}

} // namespace fernhill
