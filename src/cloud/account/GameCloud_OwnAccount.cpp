#include "cloud/account/GameCloud.h"

#include "cloud/client/RequestHelper.h"
#include "framework/app/OwnAccount.h"
#include "framework/helpers/GameDebug.h"

// An account whose name could be worked out is left for a secret one. First the town goes there, and only then the old
// account is deleted, so a failure at any moment leaves the town in one of them at least.

namespace fernhill {

namespace {

constexpr char Tag[] = "GameCloud";

} // namespace

void GameCloud::LeaveDerivedAccount()
{
    if (!m_hasDerivedAccount || !IsLoggedIn() || !IsIdle() || !m_sync->HasSettled())
        return;
    if (GetAccount() == OwnAccount::Derived()) {
        m_hasDerivedAccount = OwnAccount::BeginSecret();
        if (m_hasDerivedAccount)
            LoginToOwnAccount();
    } else if (GetAccount() == OwnAccount::Name() && m_sync->IsInCloud()) {
        m_hasDerivedAccount = false; // one try a start
        m_tasks.Start(DeleteDerivedAccount(), Tag);
    }
}

// The token of the account that goes is never stored.
Task<> GameCloud::DeleteDerivedAccount()
{
    constexpr int Unauthorized = 401;
    HeadParameters parameters = m_setting->Parameters();
    parameters.Token.clear();
    CloudRequest login = RequestHelper::POST(parameters.Url + "/api/oauth2/token", {});
    login.body.Set("username", OwnAccount::Derived());
    login.body.Set("password", m_game.AccountPassword);
    const CloudRequestState found = co_await RequestHelper::Send(std::move(login), ServerHead::Login, parameters);
    if (found.ResponseCode == Unauthorized) // another computer with the same name has deleted it
        co_return OwnAccount::ForgetDerived();
    if (!found.Ok())
        co_return LogError(found);

    parameters.Token = CloudTool::TextForm(found.serverObj["access_token"]);
    const std::string id = CloudTool::TextForm(found.serverObj["id"]);
    const std::string url =
        Format("{0}/api/apps/{1}/users/{2}", parameters.Url, parameters.AppId, CloudTool::PathSegment(id));
    const CloudRequestState deleted =
        co_await RequestHelper::Send(RequestHelper::DELETE(url), ServerHead::Delete, parameters);
    deleted.Ok() ? OwnAccount::ForgetDerived() : LogError(deleted);
}

} // namespace fernhill
