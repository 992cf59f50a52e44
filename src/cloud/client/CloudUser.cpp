/*
 * Keeps an account record in two versions, the local one and the one the server is known to have,
 * and runs the account's requests. Replies are merged into both, so Save can send just the
 * difference between them. Login first gets a token, puts it in the shared data, and then
 * refreshes the record with it. The server can also name members that are fetched from the save
 * store before each Save.
 */
#include "cloud/client/CloudUser.h"

#include "cloud/client/RequestHelper.h"
#include "engine/base/values/Lists.h"
#include "framework/save/DB.h"

namespace fernhill {

namespace {

// What ClearCustomerData keeps. "_id" has to be here, because TakeOverToken sets it just before
// clearing. "password" is not, so after a login it must be set again before the next one.
constexpr std::string_view IdentityMembers[] = {"_id", "numid", "account", "createdAt", "_modified", "userName"};

Value FromSaveStore(const CloudUser::AutoSyncField& field)
{
    if (field.Type == "double")
        return DB::GetDouble(field.Key);
    if (field.Type == "int")
        return DB::GetInt(field.Key);
    if (field.Type == "float")
        return DB::GetFloat(field.Key);
    // A type that is none of the three above is read as text.
    return DB::GetString(field.Key);
}

} // namespace

CloudUser::CloudUser()
{
    m_data->headPars = CloudSetting::Instance->Parameters();
}

void CloudUser::SetOnFieldsChange(Callback<std::string> callback)
{
    m_data->onFieldsChange = std::move(callback);
}

// --- The record

std::string CloudUser::Passward() const
{
    if (!Has("password"))
        throw GameError("The user has no password");
    return CloudTool::TextForm((*this)["password"]);
}

std::string CloudUser::UserName() const
{
    const std::string name = CloudTool::TextForm((*this)["userName"]);
    return name == "User0" ? "User" : name;
}

int64_t CloudUser::NumberId() const
{
    // 0 stands for a missing or unreadable number, and RefreshUrl accepts numbers from 1 up.
    return CloudTool::Convert<int64_t>((*this)["numid"]).value_or(0);
}

DateTime CloudUser::LoginTime() const
{
    const std::optional<double> milliseconds = CloudTool::Convert<double>((*this)["_modified"]);
    // Fixed once found: later changes of "_modified" don't move it, but while the member is
    // missing each call tries again. The member is in milliseconds, so 1700000000000 becomes
    // 1700000000 seconds.
    if (m_data->loginTime == DateTime() && milliseconds)
        m_data->loginTime = DateTime::FromUnixSeconds(*milliseconds / 1000);
    return m_data->loginTime;
}

void CloudUser::LoadFrom(const Value& newdata)
{
    // Null members are set too, unlike in TakeOver, which skips them. Members that `newdata` lacks
    // stay as they are.
    for (const auto& [name, value] : newdata.Members()) {
        m_data->server.Set(name, value);
        m_data->user.Set(name, value);
    }
}

void CloudUser::LoadFrom(const CloudUser& user)
{
    m_data->headPars = user.HeadPars();
    // Takes the other record's local version, so its unsaved changes count as known to the server
    // here.
    LoadFrom(user.m_data->user);
}

void CloudUser::ClearCustomerData()
{
    // Clears the local version only. The next Save doesn't delete these members on the server,
    // because ChangedMembers looks only at members that exist locally.
    std::erase_if(m_data->user.EditMembers(),
                  [](const Value::Member& member) { return !Contains(IdentityMembers, member.first); });
}

void CloudUser::TakeOver(const Value& reply)
{
    // Written to both versions, or the next Save would send the reply's values straight back. A
    // local change to a member that the reply holds is overwritten.
    CloudTool::Merge(reply, m_data->server);
    CloudTool::Merge(reply, m_data->user);
}

void CloudUser::TakeOverToken(const Value& reply)
{
    const std::string id = CloudTool::TextForm(reply["id"]), token = CloudTool::TextForm(reply["access_token"]);
    // Checked before anything is stored, so a bad reply leaves the old id and token in place.
    if (id.empty() || token.empty())
        throw GameError("The login's reply has no id or no token");
    SetUserId(id);
    // The header parameters need the new token before Login calls Refresh, whose request carries
    // it.
    m_data->token = m_data->headPars.Token = token;
    CloudSetting::Instance->StoreToken(token);
    ClearCustomerData();
}

// "coins,int|level,int"
void CloudUser::ReadAutoSyncFields(const Value& reply)
{
    if (!reply.Has("_autoFields"))
        return;
    // The new list replaces the old one; a reply without "_autoFields" has left it alone above.
    m_data->autoSynFields.clear();
    for (const std::string& entry : Split(CloudTool::TextForm(reply["_autoFields"]), '|', false))
        if (const std::vector<std::string> parts = Split(entry, ',', false); parts.size() == 2)
            m_data->autoSynFields.push_back({std::string(Trim(parts[0])), std::string(Trim(parts[1]))});
}

void CloudUser::CopyAutoSyncFields()
{
    for (const AutoSyncField& field : m_data->autoSynFields)
        if (DB::HasKey(field.Key))
            Set(field.Key, FromSaveStore(field));
}

// --- Requests. Each works on a copy of this handle, which keeps the record alive while it waits.

std::string CloudUser::UsersUrl(std::string_view rest) const
{
    return Format("{0}/api/apps/{1}/users{2}", HeadPars().Url, HeadPars().AppId, rest);
}

std::string CloudUser::RefreshUrl() const
{
    if (!UserId().empty())
        return UsersUrl("/" + CloudTool::PathSegment(UserId()));
    if (NumberId() >= 1)
        return UsersUrl("/numid/" + ToText(NumberId()));
    if (!Account().empty())
        return UsersUrl("/account/" + CloudTool::PathSegment(Account()));
    throw GameError("A user without id, number id and account can't be refreshed");
}

Task<CloudRequestState> CloudUser::Register() const
{
    // Sends the whole local record, not a difference.
    return RequestHelper::Send(RequestHelper::POST(UsersUrl(), m_data->user), ServerHead::Register, HeadPars());
}

Task<CloudRequestState> CloudUser::Login()
{
    // After the first co_await the code goes through `self`, since `this` may be gone by then. The
    // same holds for the requests below.
    CloudUser self = *this;
    CloudRequest request = RequestHelper::POST(HeadPars().Url + "/api/oauth2/token", {});
    request.body.Set("username", Account());
    request.body.Set("password", Passward());
    request.indent = Indent::Compact;

    CloudRequestState state = co_await RequestHelper::Send(std::move(request), ServerHead::Login, HeadPars());
    state.TakeOver([&](const Value& reply) { self.TakeOverToken(reply); });
    if (!state.Ok())
        co_return state;
    // Finds the record by the id just stored. Its state replaces the login's, so the caller gets
    // the outcome of the refresh.
    state = co_await self.Refresh();
    self.ReadAutoSyncFields(state.serverObj);
    co_return state;
}

Task<CloudRequestState> CloudUser::LoginWithToken()
{
    CloudUser self = *this;
    // Needs no id: the token in the header tells the server who "me" is.
    CloudRequestState state =
        co_await RequestHelper::Send(RequestHelper::GET(UsersUrl("/me")), ServerHead::LoginToken, HeadPars());
    state.TakeOver([&](const Value& reply) {
        self.TakeOver(reply);
        self.ReadAutoSyncFields(reply);
    });
    co_return state;
}

Task<CloudRequestState> CloudUser::Refresh()
{
    CloudUser self = *this;
    CloudRequestState state =
        co_await RequestHelper::Send(RequestHelper::GET(RefreshUrl()), ServerHead::Refresh, HeadPars());
    state.TakeOver([&](Value& reply) {
        // Removed before the merge, so that it enters neither version of the record.
        reply.Remove("password");
        self.TakeOver(reply);
    });
    co_return state;
}

Task<CloudRequestState> CloudUser::Save()
{
    if (UserId().empty())
        throw GameError("User not login!");
    const std::shared_ptr<Data> data = m_data;
    // Must come before the comparison, or progress in the save store would wait for the next Save.
    CopyAutoSyncFields();
    Value changed = CloudTool::ChangedMembers(data->user, data->server);
    changed.Remove("_id");
    changed.Remove("LoginTime");
    if (changed.Size() == 0)
        co_return CloudRequestState();

    // `changed` is copied into the request, because both loops below still need it.
    const CloudRequestState state =
        co_await RequestHelper::Send(RequestHelper::POST(RefreshUrl(), changed), ServerHead::UpdateUser, HeadPars());
    if (!state.Ok())
        co_return state;
    // If coins were sent as 5 and set to 7 meanwhile, the server's version gets 5 and the next
    // Save sends 7.
    for (const auto& [name, value] : changed.Members()) // not what has changed while the request was under way
        data->server.Set(name, value);
    // A loop of its own, so that a callback finds all sent members already marked as known to the
    // server.
    for (const auto& [name, value] : changed.Members())
        data->onFieldsChange(name);
    co_return state;
}

Task<CloudRequestState> CloudUser::Delete() const
{
    const std::string url = UsersUrl("/" + CloudTool::PathSegment(UserId()));
    return RequestHelper::Send(RequestHelper::DELETE(url), ServerHead::Delete, HeadPars());
}

} // namespace fernhill
