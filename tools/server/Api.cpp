#include "server/Api.h"

#include "engine/base/values/Text.h"
#include "server/BundleStore.h"
#include "server/Groups.h"
#include "server/Settings.h"

#include <ctime>

namespace fernhill::server {

namespace {

// What a route's handler works with.
struct Call {
    Database& database;
    Users& users;
    WaitingRoom& waiting;
    std::mutex& large;
    BundleStore bundles;
    const Request& request;
    std::map<std::string, std::string> path; // the values of the pattern's {NAMES}
    Value body;
    Caller caller;

    const std::string& operator[](const std::string& name) const { return path.at(name); }
    Buckets buckets() const { return {database, caller}; }
    Groups groups() const { return {buckets(), (*this)["G"]}; }
    Settings settings() const { return {database, caller.app}; }
};

enum class Access {
    Open,     // the handler starts the transactions it needs
    Password, // the same, and it hashes a password
    Token     // the handler runs inside one transaction, for a known caller
};

struct Route {
    Access access;
    std::string_view method;
    std::string_view pattern; // follows "/api/apps/{APP}/" unless it starts with "/"; "{...}" takes the rest
    Response (*handle)(Call&);
};

// clang-format off
#define JSON(expression) [](Call& call) { return Response::Json(expression); }
#define TEXT(expression) [](Call&) { return Response{.contentType = "text/plain", .body = expression}; }

// The first route that matches counts.
constexpr Route Routes[] = {
    {Access::Password, "POST", "users",                  JSON(call.users.Register(call["APP"], call.body))},
    {Access::Password, "POST", "/api/oauth2/token",       JSON(call.users.LogIn(call.request.Header("appid"), call.body))},
    {Access::Token, "GET",    "users/me",                JSON(call.users.Read(call.caller, Users::By::Id, call.caller.id))},
    {Access::Token, "GET",    "users/{ID}",              JSON(call.users.Read(call.caller, Users::By::Id, call["ID"]))},
    {Access::Token, "GET",    "users/numid/{N}",         JSON(call.users.Read(call.caller, Users::By::NumberId, call["N"]))},
    {Access::Token, "GET",    "users/account/{NAME}",    JSON(call.users.Read(call.caller, Users::By::Account, call["NAME"]))},
    {Access::Token, "POST",   "users/{ID}",              JSON(call.users.Change(call.caller, call["ID"], call.body))},
    {Access::Token, "DELETE", "users/{ID}",              JSON(call.users.Delete(call.caller, call["ID"]))},

    {Access::Token, "POST",   "buckets/{B}/objects",      JSON(call.buckets().Create(call["B"], call.body))},
    {Access::Token, "GET",    "buckets/{B}/objects/{ID}", JSON(call.buckets().Read(call["B"], call["ID"]))},
    {Access::Token, "PATCH",  "buckets/{B}/objects/{ID}", JSON(call.buckets().Patch(call["B"], call["ID"], call.body))},
    {Access::Token, "DELETE", "buckets/{B}/objects/{ID}", JSON(call.buckets().Delete(call["B"], call["ID"]))},
    {Access::Token, "POST",   "buckets/{B}/query",        JSON(call.buckets().Search(call["B"], call.body))},
    {Access::Token, "DELETE", "buckets/{B}/query",        JSON(call.buckets().DeleteOwn(call["B"]))},

    {Access::Token, "POST",   "group/{G}/create",        JSON(call.groups().Create(call.body))},
    {Access::Token, "POST",   "group/{G}/query2create",  JSON(call.groups().JoinOrCreate(call.body))},
    {Access::Token, "POST",   "group/{G}/join/{ID}",     JSON(call.groups().Join(call["ID"], call.body))},
    {Access::Token, "GET",    "group/{G}/query/{ID}",    JSON(call.groups().Read(call["ID"]))},
    {Access::Token, "POST",   "group/{G}/refresh/{ID}",  JSON(call.groups().Refresh(call["ID"], call.body))},
    {Access::Token, "DELETE", "group/{G}/quit/{ID}",     JSON(call.groups().Quit(call["ID"]))},

    {Access::Token, "GET",    "users/me/rewardcode/{CODE}", JSON(call.settings().Redeem(call.caller, call["CODE"]))},
    {Access::Token, "GET",    "remoteconfig",            JSON(call.settings().RemoteConfig())},
    {Access::Token, "POST",   "gp/version",              JSON(call.settings().CheckVersion(call.body))},
    {Access::Token, "POST",   "ios/version",             JSON(call.settings().CheckVersion(call.body))},
    {Access::Open,  "GET",    "/api/exchangerates",      JSON(call.database.Transact([&] { return call.settings().Rates(); }))},
    {Access::Open,  "GET",    "/api/time",               TEXT(ToText(std::time(nullptr)))},

    {Access::Open,  "GET",    "/ping",                   TEXT("pong")},
    {Access::Open,  "GET",    "/{AREA}/android/{...}",   [](Call& call) { return call.bundles.Serve(call.request.Segments()); }},
};
// clang-format on

std::string MethodOf(const Request& request)
{
    const bool isPatch = request.method == "POST" && request.Header("x-http-method-override") == "PATCH";
    return isPatch ? "PATCH" : request.method;
}

std::optional<std::map<std::string, std::string>> Match(std::string_view pattern,
                                                        const std::vector<std::string>& segments)
{
    const std::vector<std::string> wanted =
        Split(pattern.starts_with('/') ? std::string(pattern) : "api/apps/{APP}/" + std::string(pattern), '/', false);
    if (wanted.back() == "{...}" ? segments.size() < wanted.size() : segments.size() != wanted.size())
        return std::nullopt;
    std::map<std::string, std::string> values;
    for (size_t i = 0; i < wanted.size(); ++i) {
        if (wanted[i].starts_with('{') && !segments[i].empty())
            values[wanted[i].substr(1, wanted[i].size() - 2)] = segments[i];
        else if (wanted[i] != segments[i])
            return std::nullopt;
    }
    return values;
}

// Also fills in the values of the path.
const Route& FindRoute(Call& call)
{
    const std::string method = MethodOf(call.request);
    const std::vector<std::string> segments = call.request.Segments();
    for (const Route& route : Routes) {
        if (auto values = route.method == method ? Match(route.pattern, segments) : std::nullopt) {
            call.path = std::move(*values);
            return route;
        }
    }
    throw Refusal(Status::NotFound, "no such request");
}

void ReadBody(const Route& route, Call& call)
{
    Require(!call.request.isTooLarge, Status::TooLarge, "the body is too large");
    if (route.method == "POST" || route.method == "PATCH") {
        call.body = ParseJson(call.request.body);
        Require(call.body.IsObject(), Status::Malformed, "the body must be a JSON object");
    }
}

// A large body takes a while to read, and all others wait for a transaction. So it is read before, and one at a time:
// between two of them, the others have their turn.
Response RunForCaller(const Route& route, Call& call)
{
    constexpr size_t Large = 1 << 20; // bytes; a town takes 200 KB
    std::unique_lock large(call.large, std::defer_lock);
    if (call.request.body.size() > Large)
        large.lock();
    std::optional<Refusal> problem;
    try {
        ReadBody(route, call);
    } catch (const Refusal& refusal) { // told only to those who may ask
        problem = refusal;
    }
    return call.database.Transact([&] {
        call.caller = call.users.Authenticate(call["APP"], call.request.Header("token"));
        if (problem)
            throw Refusal(*problem);
        return route.handle(call);
    });
}

Response Run(const Route& route, Call& call)
{
    if (route.access == Access::Token)
        return RunForCaller(route, call);
    std::optional<WaitingRoom::Place> place;
    if (route.access == Access::Password)
        place.emplace(call.waiting, call.request.client);
    ReadBody(route, call);
    return route.handle(call);
}

} // namespace

Api::Api(const std::filesystem::path& folder, HashCost cost, int64_t room)
    : m_folder(folder), m_database(folder, room), m_users(m_database, cost)
{
}

Response Api::Handle(const Request& request)
{
    m_isBusy = true;
    std::string name = "an unknown request", problem;
    Response response;
    try {
        Call call{m_database, m_users, m_waiting, m_large, BundleStore(m_folder), request};
        const Route& route = FindRoute(call);
        name = Format("{0} {1}", route.method, route.pattern);
        response = Run(route, call);
    } catch (const Refusal& refusal) {
        response = Response::Error(refusal);
    } catch (const std::exception& error) {
        problem = Format(": {0}", error.what());
        response = Response::Error({Status::InternalError, "the server has a problem"});
    }
    if (!response.json.IsNone())
        response.body = std::exchange(response.json, {}).ToJson();
    if (log)
        log(Format("{0} {1}{2}", int(response.status), name, problem));
    return response;
}

void Api::TidyUp()
{
    if (!m_isBusy.exchange(false))
        m_database.Checkpoint();
}

bool Api::MayUpload(const Request& request)
{
    try {
        Call call{m_database, m_users, m_waiting, m_large, BundleStore(m_folder), request};
        if (FindRoute(call).access != Access::Token)
            return false;
        m_database.Transact([&] { return m_users.Authenticate(call["APP"], request.Header("token")); });
        return true;
    } catch (const std::exception&) { // Handle will tell the reason
        return false;
    }
}

} // namespace fernhill::server
