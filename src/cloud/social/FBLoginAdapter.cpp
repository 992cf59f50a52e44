/*
 * Runs a sign-in in steps, each started by the callback of the one before: the service
 * authenticates, its web interface is asked for the profile, and the login manager gets the result
 * and goes on to the cloud login. A failure on the way ends in OnError, which sets the manager's
 * state to Failed. The token and ids are kept in protected storage, the name and the token's
 * expiry in the preferences. The friends list is a separate request that doesn't touch the login.
 */
#include "cloud/social/FBLoginAdapter.h"

#include "cloud/social/SocialLoginManager.h"
#include "engine/device/Files.h"
#include "engine/device/ProtectedStorage.h"
#include "framework/helpers/GameDebug.h"
#include "framework/save/DB.h"

namespace fernhill {

namespace {

using Status = SignInService::Status;

constexpr char Tag[] = "FBLoginAdapter";
// Holds the expiry as ticks in text form, written by SaveAuthorizeState and read by
// IsTokenTimeOut.
constexpr char ExpiryKey[] = "FBTokenTimeOutDate";
constexpr int TokenDays = 45;

SocialLoginManager& Manager()
{
    return *SocialLoginManager::Instance;
}

DateTime Now()
{
    // Both the writing and the checking of the expiry use this clock, so their times can be
    // compared.
    return Frame::Current().Time().DeviceLocal();
}

// An empty value for invalid JSON.
Value TryParse(std::string_view text)
{
    try {
        return Value::Parse(text);
    } catch (const JsonError&) {
        return {};
    }
}

} // namespace

FBLoginAdapter::FBLoginAdapter(SignInService& service) : m_service(service)
{
    // Has to come first: a token that is still in the save is moved to where the next line reads
    // it.
    ConvertDBToPlayerPrefs();
    m_token = ProtectedStorage::Get("FBToken");
}

// Older builds kept these in the save, with which they would travel to the cloud.
void FBLoginAdapter::ConvertDBToPlayerPrefs()
{
    for (const char* key : {"FBToken", "FBID", "LastFBID", "FBUserID", "FBApiUrl"}) {
        // A value already in protected storage wins over the one in the save. The save's copy is
        // deleted in either case.
        if (ProtectedStorage::Get(key).empty() && DB::HasKey(key))
            ProtectedStorage::Set(key, DB::GetString(key));
        DB::DeleteKey(key);
    }
    for (const char* key : {ExpiryKey, "FBUserName", "FBLocalLogined"}) {
        if (!Preferences::Has(key) && DB::HasKey(key)) {
            // An entry may be a number in the save, so its number as text is passed as the
            // fallback.
            Preferences::Set(key, DB::GetString(key, ToText(DB::GetInt(key))));
            DB::DeleteKey(key);
        }
    }
}

void FBLoginAdapter::Authorize(SocialPlatform)
{
    m_service.Authenticate({this, &FBLoginAdapter::OnFacebookLogin});
}

void FBLoginAdapter::OnFacebookLogin(Status status)
{
    // A cancel also counts as a failure for the state, but is followed by one more event.
    if (status == Status::Canceled) {
        OnError("SocialLogin:SDKAuthorizedCancel");
        return Manager().OnEvent("SocialLogin:Net Check Start");
    }
    if (status != Status::Success)
        return OnError("SocialLogin:SDKAuthorizedError");

    // Without a player an empty one is used, which then fails the blank check below.
    const SignInService::Player player = m_service.LocalPlayer().value_or(SignInService::Player());
    m_token = player.token;
    m_userId = player.id;
    if (IsBlank(m_token) || IsBlank(m_userId))
        return OnError("SocialLogin:UserIdOrTokenNull");
    Manager().OnEvent("SocialLogin:SDKAuthorized");
    // GetMyInfoCallback relies on m_token and m_userId, so they are set before this request.
    m_service.Api("me?fields=id,name", {this, &FBLoginAdapter::GetMyInfoCallback});
}

void FBLoginAdapter::GetMyInfoCallback(std::optional<std::string> jsondata)
{
    const Value me = TryParse(jsondata.value_or(""));
    // Covers a missing reply, invalid JSON and JSON of another shape alike.
    if (!me.IsObject())
        return OnError("SocialLogin:GetSDKUserDataError");

    Manager().OnEvent("SocialLogin:Authorized");
    const std::string name = me["name"].AsText("Anon FB Player");
    // Contains the access token, so this address has to be kept as secret as the token itself.
    const std::string headUrl = m_service.ApiUrl() + m_userId + "/picture?access_token=" + m_token;
    // CancelAuthorize deletes only "FBID" of these three; the other two outlive a sign-out.
    for (const char* key : {"LastFBID", "FBID", "FBUserID"})
        ProtectedStorage::Set(key, m_userId);
    ProtectedStorage::Set("FBToken", m_token);
    ProtectedStorage::Set("FBApiUrl", headUrl);
    Preferences::Set("FBUserName", name);
    // The user data goes in before the state changes, so the cloud login finds it ready.
    Manager().FillUserData(name, m_userId, headUrl);
    Manager().ChangeSDKState(SocialLoginState::LoginingToCloud);
}

void FBLoginAdapter::OnError(const std::string& event)
{
    GameDebug::Log(Tag, event);
    Manager().OnEvent(event);
    Manager().ChangeSDKState(SocialLoginState::Failed);
}

void FBLoginAdapter::CancelAuthorize()
{
    GameDebug::Log(Tag, "-------------------Cancel Login FB-----------------------");
    Guarded(Tag, [this] { m_service.SignOut(); });
    // Without this id IsAuthorizedValid is false, even if the service still has a player.
    ProtectedStorage::Delete("FBID");
    ProtectedStorage::Delete("FBToken");
    Preferences::Delete("FBLocalLogined");
    m_token.clear();
}

bool FBLoginAdapter::IsAuthorizedValid() const
{
    // Needs both a player in the service now and an id stored by a completed login.
    return m_service.LocalPlayer() && !GetSocialLoginID().empty();
}

std::string FBLoginAdapter::GetSocialLoginID() const
{
    return ProtectedStorage::Get("FBID");
}

void FBLoginAdapter::SaveAuthorizeState()
{
    ProtectedStorage::Set("FBToken", m_token);
    Preferences::Set(ExpiryKey, ToText((Now() + TimeSpan::Days(TokenDays)).ticks));
}

bool FBLoginAdapter::IsTokenTimeOut()
{
    const std::optional<int64_t> expiry = ParseInt64(Preferences::Get(ExpiryKey));
    // An expiry that can't be read counts as not timed out. With 45 days stored, the answer turns
    // true once more than 44 have passed.
    return expiry && DateTime{*expiry} < Now() + TimeSpan::Days(1);
}

// ---- Friends

void FBLoginAdapter::RequestFriendsInsideGame(Callback<const std::vector<SocialUser>&> callback)
{
    // The lambda holds its own copy of the callback, as the reply comes after this method has
    // returned.
    m_service.Api("me/friends", {*this, [callback](std::optional<std::string> reply) {
                                     if (!reply)
                                         return GameDebug::Log(Tag, "The list of friends didn't come");
                                     // The list is stored first, and the callback gets a reference
                                     // to the stored one.
                                     callback(SocialDatas::Instance->FriendsInsideGameList = GetFriends(*reply));
                                 }});
}

std::vector<SocialUser> FBLoginAdapter::GetFriends(std::string_view dataTxt)
{
    std::vector<SocialUser> friends;
    const Value reply = TryParse(dataTxt);
    for (const Value& one : reply["data"].Items()) {
        // Entries that aren't objects are skipped, the rest of the list still counts.
        if (one.IsObject())
            friends.push_back({one["name"].AsText(), one["id"].AsText(), one["picture"]["data"]["url"].AsText()});
    }
    return friends;
}

std::string FBLoginAdapter::GetFaceBookHeadUrl(std::string_view userid) const
{
    return m_service.ApiUrl() + std::string(userid) + "/picture?type=square";
}

} // namespace fernhill
