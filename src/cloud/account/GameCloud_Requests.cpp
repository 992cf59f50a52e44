/*
 * Sends the services' small requests and turns their replies into a bool or an optional text.
 * Purchase orders are stored as records in a CloudBucket, while the others are plain HTTP requests
 * built by the helpers at the top. Orders and codes first wait for a login through LogInAgain; the
 * rest do not.
 */
#include "cloud/account/GameCloud.h"

#include "cloud/client/RequestHelper.h"
#include "framework/app/GameApp.h"
#include "framework/platform/IpDetector.h"

namespace fernhill {

namespace {

std::string AppUrl(std::string_view path)
{
    return Format("{0}/api/apps/{1}/{2}", CloudSetting::Instance->Url(), CloudSetting::Instance->AppID(), path);
}

Task<CloudRequestState> Send(CloudRequest request, ServerHead head = ServerHead::Query)
{
    return RequestHelper::Send(std::move(request), head, CloudSetting::Instance->Parameters());
}

Task<Backend::Reply> Get(std::string url, ServerHead head = ServerHead::Query)
{
    CloudRequestState result = co_await Send(RequestHelper::GET(std::move(url)), head);
    // A successful reply that is not a JSON object, such as an array, counts as no reply.
    // Otherwise the caller gets the text and parses it itself.
    if (!result.Ok() || !result.serverObj.IsObject())
        co_return std::nullopt;
    co_return std::move(result.dataText);
}

} // namespace

Task<bool> GameCloud::GenPurchaseOrder(OrderRecord order)
{
    if (!co_await LogInAgain())
        co_return false;
    const CloudBucket bucket("UserOrder", CloudBucket::DataRange::User);
    // Looking for the purchase first makes a repeated call update the record it finds instead of
    // adding a second one for the same purchaseId.
    const CloudQuery query(
        CloudClause::And({CloudClause::Eq("_owner", GetUserId()), CloudClause::Eq("purchaseId", order.purchaseId)}));
    const CloudRequestState found = co_await bucket.Query(query);
    if (!found.Ok()) {
        LogError(found);
        co_return false;
    }
    CloudObject record = found.list.empty() ? bucket.CreateNewObj() : found.list.front();
    record.Set("purchaseId", std::move(order.purchaseId));
    record.Set("data", std::move(order.data));
    record.Set("usd", order.usd);
    const CloudRequestState saved = co_await record.Save();
    co_return saved.Ok();
}

Task<Backend::Reply> GameCloud::UseCode(std::string code)
{
    if (!co_await LogInAgain())
        co_return std::nullopt;
    co_return co_await Get(AppUrl("users/me/rewardcode/" + CloudTool::PathSegment(code)));
}

Task<Backend::Reply> GameCloud::GetRemoteConfig()
{
    return Get(AppUrl("remoteconfig"));
}

Task<Backend::Reply> GameCloud::GetExchangeRates()
{
    return Get(Url() + "/api/exchangerates", ServerHead::Publish); // without any header
}

Task<bool> GameCloud::FindNewVersion()
{
    // Needs only a stored token, and does not wait for the login to finish.
    if (!HasLoginHistory())
        co_return false;
    Value body = Value::Object();
    body.Set("country", IpDetector::GetCountryCode());
    body.Set("clientVersion", GameApp::BuildVersionNum());
    const CloudRequestState result = co_await Send(RequestHelper::POST(AppUrl("gp/version"), std::move(body)));
    // A missing or unreadable canUpdate counts as false.
    co_return result.Ok() && CloudTool::Convert<bool>(result.serverObj["canUpdate"]).value_or(false);
}

} // namespace fernhill
