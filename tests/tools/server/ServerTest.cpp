/*
 * Runs the HTTP server inside the test on a free port, over a temporary data folder, and checks
 * its answers, commands, limits and database file. Client writes raw requests and reads the
 * answers. The Server fixture registers two users through it and stores an object and a group, on
 * which its tests build. Commands work on the same folder while the server runs. Some tests make
 * an Api of their own with other limits, and the last one starts the real program and kills it
 * among writes.
 */
#include "engine/base/values/Text.h"
#include "engine/device/Files.h"
#include "support/TestServer.h"

#include <csignal>
#include <fcntl.h>
#include <gtest/gtest.h>
#include <list>
#include <set>
#include <span>
#include <spawn.h>
#include <sqlite3.h>
#include <sys/wait.h>
#include <thread>

namespace fernhill::tests {
namespace {

using namespace engine;

struct Answer {
    int status = 0; // 0: none
    // Parsed if the content stands in braces, otherwise the content as plain text.
    Value body;
};

// Speaks raw HTTP, as a client that need not be the game.
struct Client {
    int port = 0;
    std::string token, id, app = "fernhill";

    // `line` is "METHOD path"; a path without a leading slash follows the app's. Bodies are written with '.
    Answer Ask(const std::string& line, const std::string& body = {}) const
    {
        // Splits at spaces, so a space within a path has to be written as %20.
        const std::vector<std::string> words = Split(line, ' ');
        // A PATCH travels as a POST with an overriding header, so the server has to take the
        // method from there.
        const bool isPatch = words[0] == "PATCH";
        // The length is that of the body before its quotes are exchanged. One character replaces
        // one, so it still fits.
        const std::string answer = TinyServer::Exchange(
            port, Format("{0} {1}{2} HTTP/1.1\r\nHost: here\r\ntoken: {3}\r\nappid: {4}\r\nContent-Encoding: gzip\r\n"
                         "{5}Content-Length: {6}\r\n\r\n",
                         isPatch ? "POST" : words[0], words[1].starts_with('/') ? "" : "/api/apps/" + app + "/",
                         words[1], token, app, isPatch ? "X-HTTP-Method-Override: PATCH\r\n" : "", body.size()) +
                      Replace(body, "'", "\""));
        // No answer at all gives status 0, which a test can tell from each HTTP status.
        if (answer.empty())
            return {};
        // The first empty line ends the headers; its four characters are skipped.
        const std::string content = answer.substr(answer.find("\r\n\r\n") + 4);
        const bool isJson = content.starts_with('{') && content.ends_with('}');
        // "HTTP/1.1 " has nine characters, so from "HTTP/1.1 200 OK" the number is read at the 2
        // and ends at the space.
        return {std::stoi(answer.substr(9)), isJson ? Value::Parse(content) : Value(content)};
    }

    // Registers the account and logs in. The answer to the registration is ignored, so an account
    // that exists is just logged in again. A refused login shows as an empty token.
    Client As(const std::string& account) const
    {
        Ask("POST users", "{'account':'" + account + "', 'password':'pw'}");
        const Value login = Ask("POST /api/oauth2/token", "{'username':'" + account + "', 'password':'pw'}").body;
        return {port, login["access_token"].AsText(), login["id"].AsText(), app};
    }
};

// Holds a connection without asking for anything.
struct OpenConnection {
    explicit OpenConnection(int socket) : socket(socket) {}
    // Leaves -1 behind, so that the destructor of the moved one doesn't close the socket that its
    // successor now holds, as when a vector grows.
    OpenConnection(OpenConnection&& other) noexcept : socket(std::exchange(other.socket, -1)) {}
    ~OpenConnection() { ::close(socket); }
    int socket;
};

// Opens `count` connections whose source address is `from`, so that the server sees them as one
// client of that address. They last as long as the returned vector.
std::vector<OpenConnection> OpenMany(int count, int port, const char* from)
{
    std::vector<OpenConnection> connections;
    for (int i = 0; i < count; ++i) {
        // The vector owns the socket from the start; the plain number is only a copy for the calls
        // below.
        const int socket = connections.emplace_back(::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)).socket;
        // No port is given, so the system picks one; the bind is there for the source address.
        sockaddr_in address{.sin_family = AF_INET, .sin_addr = {::inet_addr(from)}};
        ::bind(socket, reinterpret_cast<const sockaddr*>(&address), sizeof address);
        // The results aren't checked, as a server may turn some of these away. The 12 bytes are a
        // request line without its end, so the server has to wait for more. MSG_NOSIGNAL keeps a
        // closed connection from ending the test by SIGPIPE.
        address = {.sin_family = AF_INET, .sin_port = ::htons(uint16_t(port)), .sin_addr = {::inet_addr("127.0.0.1")}};
        ::connect(socket, reinterpret_cast<const sockaddr*>(&address), sizeof address);
        ::send(socket, "GET /ping HT", 12, MSG_NOSIGNAL);
    }
    return connections;
}

const std::string All = "{'bucketQuery':{'clause':{'type':'all'}}}";
// The same query as a JSON string inside a body. Ask turns each ' into a double quote, so \'
// becomes an escaped quote within the string.
const std::string AllAsText = R"('{\'bucketQuery\':{\'clause\':{\'type\':\'all\'}}}')";
// Has no braces of its own, because it is put among other members of a body.
const std::string Founding = "'group':{'groupName':'G'}, 'member':{'memberName':'M'}, 'message':{}";

// A server with one user who owns an object and a group, and a stranger.
class Server : public testing::Test {
protected:
    // Adds the fixture's folder, so that the command changes the data that the running server
    // uses. A command's exception passes through to the test.
    std::string Command(std::vector<std::string> arguments) const
    {
        arguments.insert(arguments.end(), {"--data", m_folder.Path()});
        return server::RunCommand(server::CommandLine(arguments));
    }

    // Members are made from top to bottom and the later ones already send requests, so folder, Api
    // and listening server have to come before the clients.
    const TemporaryFolder m_folder;
    server::Api m_api{m_folder.Path(), server::HashCost::Lowest};
    // Port 0 lets the system choose a free one, which Port() then tells.
    const server::HttpServer m_http{"127.0.0.1:0", m_api};
    const Client m_nobody{m_http.Port()};
    // Rose registers first and so gets numid 1, which the tests ask for.
    const Client m_owner = m_nobody.As("rose"), m_stranger = m_nobody.As("stranger");
    // A path that follows the app's, ready to be put behind a method.
    const std::string m_object =
        "buckets/B/objects/" + m_owner.Ask("POST buckets/B/objects", "{'a':1}").body["_id"].AsText();
    const Value m_founded = m_owner.Ask("POST group/G_Group/create", "{" + Founding + "}").body;
    const std::string m_group = m_founded["group"]["_id"].AsText();
};

TEST_F(Server, EveryEndpointChecksTokenOwnerAndBody)
{
    // The slash in this code makes its request depend on %2F being decoded inside one part of the
    // path.
    Command({"code", "A/B", "--diamonds", "5"});
    Files::WriteSafely(m_folder / "bundles/upgrade/android/ui/ui_shop", "bytes");
    const std::string message = "buckets/G_GroupMessage/objects/" + m_founded["messages"][0]["_id"].AsText();
    // The rows run in this order on the same data and build on each other: once the owner has
    // deleted the object, the next row finds 404 where it found 200 before.
    const struct {
        std::string line, body;
        // The expected statuses, asked for in this order. "POST users" gives 200 to the first, who
        // creates the account, and 409 to the two who repeat it.
        int nobody, stranger, owner;
    } endpoints[] = {
        {"POST users", "{'account':'new', 'password':'pw'}", 200, 409, 409},
        {"POST /api/oauth2/token", "{'username':'rose', 'password':'pw'}", 200, 200, 200},
        {"POST /api/oauth2/token", "{'username':'rose', 'password':'wrong'}", 401, 401, 401},
        {"GET users/me", "", 401, 200, 200},
        {"GET users/" + m_owner.id, "", 401, 403, 200},
        {"GET users/numid/1", "", 401, 403, 200},
        {"GET users/account/rose", "", 401, 403, 200},
        {"GET users/account/unknown", "", 401, 403, 403},
        {"POST users/" + m_owner.id, "{'AppVer':2}", 401, 403, 200},
        {"POST buckets/B/objects", "{}", 401, 200, 200},
        {"GET " + m_object, "", 401, 403, 200},
        {"PATCH " + m_object, "{'a':2}", 401, 403, 200},
        {"PATCH " + m_object, "{'safetySave':true}", 401, 403, 409},
        {"POST buckets/B/query", All, 401, 200, 200},
        {"DELETE " + m_object, "", 401, 403, 200},
        {"GET " + m_object, "", 401, 404, 404},
        {"DELETE buckets/B/query", "", 401, 200, 200},
        {"GET " + message, "", 401, 403, 200},
        {"PATCH " + message, "{'groupId':'another'}", 401, 403, 403},
        {"POST buckets/G_GroupMessage/objects", "{'groupId':'" + m_group + "'}", 401, 403, 200},
        {"POST buckets/G_GroupMember/objects", "{'groupId':'" + m_group + "'}", 401, 403, 403},
        {"GET group/G_Group/query/" + m_group, "", 401, 200, 200},
        {"POST group/G_Group/refresh/" + m_group, "{'rules':'[]', 'query':" + AllAsText + "}", 401, 403, 200},
        {"POST group/G_Group/join/" + m_group, "{'memberName':'M'}", 401, 200, 200},
        {"POST group/G_Group/query2create", "{'query':" + AllAsText + "," + Founding + "}", 401, 200, 200},
        {"POST group/G_Group/create", "{" + Founding + "}", 401, 200, 200},
        {"DELETE group/G_Group/quit/" + m_group, "", 401, 200, 200},
        {"GET users/me/rewardcode/a%2Fb", "", 401, 200, 200},
        {"GET users/me/rewardcode/a%2Fb", "", 401, 200, 200}, // the first answer may have been lost
        {"GET users/me/rewardcode/'%20OR%201--", "", 401, 404, 404},
        {"GET remoteconfig", "", 401, 200, 200},
        {"POST gp/version", "{'clientVersion':1}", 401, 200, 200},
        {"POST ios/version", "{'clientVersion':1}", 401, 200, 200},
        {"GET /api/exchangerates", "", 200, 200, 200},
        {"GET /api/time", "", 200, 200, 200},
        {"GET /ping", "", 200, 200, 200},
        {"GET /upgrade/android/ui/ui_shop", "", 200, 200, 200},
        {"GET /upgrade/android/ui", "", 404, 404, 404},
        {"GET /upgrade/android/../../../fernhill.sqlite", "", 400, 400, 400},
        {"GET /upgrade/android/ui%2F..%2F..%2F..%2F..%2Ffernhill.sqlite", "", 400, 400, 400},
        {"GET /upgrade/android/%2Fetc%2Fpasswd", "", 400, 400, 400},
        {"GET /ping%", "", 400, 400, 400},
        {"PUT users", "", 404, 404, 404},
        {"DELETE users/" + m_owner.id, "", 401, 403, 200},
    };
    // Nothing, an unclosed object, a list, a number, a byte that isn't UTF-8, and lists nested 200
    // deep.
    const std::string malformed[] = {
        "", "{", "[1]", "7", "{'a':'\xff'}", "{'a':" + std::string(200, '[') + std::string(200, ']') + "}"};
    // The owner's valid token, but shown to another app.
    Client ofAnotherApp = m_owner;
    ofAnotherApp.app = "fernhill_test";

    for (const auto& [line, body, nobody, stranger, owner] : endpoints) {
        SCOPED_TRACE(line);
        // Rows without a body skip this. The others get the bad bodies before their own requests,
        // so a refused body must not have changed what those expect.
        for (const std::string& bad : body.empty() ? std::span<const std::string>() : malformed)
            EXPECT_EQ(m_owner.Ask(line, bad).status, 400) << bad;
        // A token counts only in the app that gave it. The row with the wrong password passes here
        // too, as its answer is 401 for anyone.
        if (nobody == 401)
            EXPECT_EQ(ofAnotherApp.Ask(line, body).status, 401);
        // The owner comes last, because a successful DELETE would take away what the others are to
        // be refused.
        EXPECT_EQ(m_nobody.Ask(line, body).status, nobody);
        EXPECT_EQ(m_stranger.Ask(line, body).status, stranger);
        EXPECT_EQ(m_owner.Ask(line, body).status, owner);
    }
}

TEST_F(Server, RefusesIncompleteRequestsAndKeepsNothingOfThem)
{
    std::string deep = "{'type':'all'}";
    // 33 times 'not' around one 'all'. Each level is a valid clause, so only the depth can be the
    // reason for the refusal.
    for (int i = 0; i < 33; ++i)
        deep = "{'type':'not', 'clause':" + deep + "}";
    // The first has no clause at all; each of the others spoils a single thing, such as a page 0,
    // a negative offset or an order without a field.
    for (const std::string& query : std::vector<std::string>{
             "", "'clause':{'type':'odd', 'field':'a'}", "'clause':{'type':'in', 'field':'a', 'values':1}",
             "'clause':{'type':'and', 'clauses':[1]}", "'clause':" + deep, "'clause':{'type':'all'}, 'Page':0",
             "'clause':{'type':'all'}, 'PageNext':{'offset':-1}", "'clause':{'type':'all'}, 'orderBy':[{'type':1}]",
             "'clause':{'type':'all'}, 'aggregations':[{'type':'SUM'}]"})
        EXPECT_EQ(m_owner.Ask("POST buckets/B/query", "{'bucketQuery':{" + query + "}}").status, 400) << query;

    EXPECT_EQ(m_nobody.Ask("POST users", "{'account':5, 'password':'pw'}").status, 400);
    // Member and message are missing. The query below must still find just the fixture's group, so
    // the half that was sent may not stay behind.
    EXPECT_EQ(m_owner.Ask("POST group/G_Group/create", "{'group':{'groupName':'Half'}}").status, 400);
    EXPECT_EQ(m_owner.Ask("POST buckets/G_Group/query", All).body["results"].Size(), 1u);
    // One byte more than 32 MiB. Blanks aren't a valid body either, so 413 instead of 400 shows
    // that the size is judged first.
    EXPECT_EQ(m_owner.Ask("POST buckets/B/objects", std::string((32u << 20) + 1, ' ')).status, 413);
}

TEST_F(Server, OnlyADeveloperReadsOthersAndNobodyChangesThem)
{
    // The answers to these two requests don't matter here; what counts is that account, numid, _id
    // and _owner are the same afterwards.
    m_owner.Ask("POST users/" + m_owner.id, "{'account':'other', 'numid':9, '_id':'x'}");
    m_owner.Ask("PATCH " + m_object, "{'_owner':'" + m_stranger.id + "'}");
    EXPECT_EQ(m_owner.Ask("GET users/me").body["account"].AsText(), "rose");
    // A query gives a user only their own objects, so this would find one if the change of owner
    // had worked.
    EXPECT_EQ(m_stranger.Ask("POST buckets/B/query", All).body["results"].Size(), 0u);

    Command({"developer", m_stranger.id});
    // Still found under 1, although she sent 9 above.
    const Value user = m_stranger.Ask("GET users/numid/1").body;
    EXPECT_EQ(user["_id"].AsText(), m_owner.id);
    // A developer sees the user but neither the account name nor the password.
    EXPECT_FALSE(user.Has("account") || user.Has("password"));
    EXPECT_EQ(m_stranger.Ask("POST buckets/B/query", All).body["results"][0]["a"], Value(1));
    // The developer's right covers reading alone; changing and deleting are refused as before.
    EXPECT_EQ(m_stranger.Ask("PATCH " + m_object, "{'a':2}").status, 403);
    EXPECT_EQ(m_stranger.Ask("DELETE users/" + m_owner.id).status, 403);
}

TEST_F(Server, CommandsTakeEffectWhileItRuns)
{
    // Made with a capital and asked for without one, so case must not count.
    Command({"code", "Spring50", "--diamonds", "50", "--uses", "1"});
    // The same user may ask again and gets the same reward, without using up a second use.
    for (int i = 0; i < 2; ++i)
        EXPECT_EQ(m_owner.Ask("GET users/me/rewardcode/spring50").body["Data"].AsText(), R"({"type":1,"count":50})");
    // The single use went to rose, so the code exists but is spent: 410, not 404.
    EXPECT_EQ(m_stranger.Ask("GET users/me/rewardcode/spring50").status, 410);

    // Numbers stay numbers in the answer, a second value turns the flag into an abTest, and the
    // flag of another app isn't listed.
    Command({"flag", "a", "300"});
    Command({"flag", "b", "0.5", "x"});
    Command({"flag", "c", "1", "--app", "other"});
    EXPECT_EQ(m_owner.Ask("GET remoteconfig").body["results"].ToJson(),
              R"([{"key":"a","valueA":300},{"key":"b","valueA":0.5,"abTest":true,"valueB":"x"}])");

    Command({"version", "105"});
    // An update is offered only below the set version: 104 may update, 105 may not.
    EXPECT_EQ(m_owner.Ask("POST gp/version", "{'clientVersion':104}").body["canUpdate"], Value(true));
    EXPECT_EQ(m_owner.Ask("POST gp/version", "{'clientVersion':105}").body["canUpdate"], Value(false));

    // The currency is given in small letters and comes back in capitals, beside the USD that is
    // there without a command.
    Command({"rate", "eur", "0.92"});
    EXPECT_EQ(m_nobody.Ask("GET /api/exchangerates").body["rates"].ToJson(), R"({"USD":1,"EUR":0.92})");

    // A code without a reward, a negative rate, a missing number, an unknown user, an unknown
    // option and an unknown command.
    for (const char* wrong : {"code x", "rate EUR -1", "version", "developer nobody", "flag a 1 --what 2", "dance"})
        EXPECT_THROW(Command(Split(wrong, ' ')), std::runtime_error) << wrong;
}

TEST_F(Server, MakesOnlyCodesThatTheGameCanCredit)
{
    const struct {
        // `problem` is a part of the expected message; an empty one means that the command has to
        // succeed.
        const char *reward, *problem;
    } codes[] = {
        {R"({"type":0,"count":5})", ""},
        {R"({"type":"MergeItem","mergeId":2200,"products":[{"mergeId":100,"value":2}]})", ""},
        {R"({"type":"HeadSkin","skinId":1})", ""},
        {R"({"type":"CardPackage","cardPackageId":1})", ""},
        {R"({"count":5})", "needs a"},
        {R"({"type":1,"count":-5})", "from 1 to"},
        {R"({"type":200})", "can't give"},
        {R"({"type":"RacePoint"})", "can't give"},
        {R"({"type":"MergeItem","mergeId":987654})", "no item 987654"},
        {R"({"type":"MergeItem","mergeId":2200,"count":101})", "at most"},
        {R"({"type":"MergeItem","mergeId":2200,"products":[{"mergeId":199}]})", "no item 199"},
        {R"({"type":"HeadSkin","skinId":9999})", "no HeadSkin 9999"},
        {R"({"type":"PetPuzzle","petPuzzleId":1})", "no PetPuzzle 1"},
    };
    for (const auto& [reward, problem] : codes) {
        std::string reason;
        try {
            // All rewards go to the same code, so making a code again must be allowed.
            Command({"code", "c", "--reward", reward});
        } catch (const std::exception& error) {
            reason = error.what();
        }
        // Without an expected problem nothing may have been thrown, so the reason has to be empty.
        EXPECT_TRUE(*problem ? reason.find(problem) != std::string::npos : reason.empty()) << reward << ": " << reason;
    }
}

TEST_F(Server, KeepsNoTokenOnDiskAndLogsNoAccount)
{
    std::string log;
    // Set only now, so the requests that built the fixture aren't in the log.
    m_api.log = [&](const std::string& line) { log += line; };
    m_owner.Ask("GET users/account/rose");
    m_owner.Ask("GET unknown/rose");
    // The lines are joined without a break. A known path is logged with {NAME} in place of the
    // account, an unknown one not at all, since it could hold anything.
    EXPECT_EQ(log, "200 GET users/account/{NAME}404 an unknown request");
    // Looks into each file of the folder, so those that SQLite keeps beside the database count
    // too.
    for (const auto& file : std::filesystem::directory_iterator(m_folder.Path()))
        EXPECT_EQ(Files::Read(file)->find(m_owner.token), std::string::npos) << file;
}

TEST_F(Server, AStrangerSendsLittleAndNobodySendsEndlessLists)
{
    // More than 20,000 bytes, which is too much for a request that needs no token.
    const std::string large = "{'account':'" + std::string(20'000, 'x') + "', 'password':'pw'}";
    EXPECT_EQ(m_nobody.Ask("POST users", large).status, 413);
    EXPECT_EQ(m_owner.Ask("POST users", large).status, 413) << "no token is asked for here";
    // Where a token is needed, its absence is answered before the size; with one, the same body is
    // accepted.
    EXPECT_EQ(m_nobody.Ask("POST buckets/B/objects", large).status, 401);
    EXPECT_EQ(m_owner.Ask("POST buckets/B/objects", large).status, 200);

    // A million and one zeros take about 2 MB, far below the 32 MiB for a body, so the refusal is
    // for their number.
    std::string list = "{'a':[0";
    for (int i = 0; i < 1'000'000; ++i)
        list += ",0";
    EXPECT_EQ(m_owner.Ask("POST buckets/B/objects", list + "]}").status, 400);
}

TEST_F(Server, OneAccountCannotFillTheDisk)
{
    // A little over 20 MiB. Three of these fit into an account and a fourth doesn't, whichever
    // buckets they are in.
    const std::string large = "{'a':'" + std::string(20 << 20, '-') + "'}";
    const std::string id = m_owner.Ask("POST buckets/B/objects", large).body["_id"].AsText();
    for (const int status : {200, 200, 413})
        EXPECT_EQ(m_owner.Ask("POST buckets/C/objects", large).status, status);
    // Changes count like new objects, for the user's own data as well as for an object.
    EXPECT_EQ(m_owner.Ask("POST users/" + m_owner.id, large).status, 413);
    EXPECT_EQ(m_owner.Ask("PATCH " + m_object, large).status, 413);
    EXPECT_EQ(m_owner.Ask("GET " + m_object).body["a"].AsInt(), 1) << "the refused change left nothing";
    // The room is counted for each account, so the stranger isn't held back by rose.
    EXPECT_EQ(m_stranger.Ask("POST buckets/B/objects", large).status, 200);
    // Deleting gives room back at once: the change refused above now succeeds.
    EXPECT_EQ(m_owner.Ask("DELETE buckets/B/objects/" + id).status, 200);
    EXPECT_EQ(m_owner.Ask("PATCH " + m_object, large).status, 200);
}

TEST_F(Server, LargeUploadsThatWaitLetTheOthersThrough)
{
    // The requests end on several threads, and each adds its letter.
    std::mutex mutex;
    std::string answered;
    m_api.log = [&](const std::string& line) {
        const std::lock_guard guard(mutex);
        // One letter for each answer in the order they are given: L for an upload, - for the small
        // request.
        answered += line.find("PATCH") == std::string::npos ? '-' : 'L';
    };
    // Goes straight to Handle without a connection, so only the Api's own order of work is
    // measured.
    server::Request upload{.method = "POST", .path = "/api/apps/fernhill/" + m_object};
    upload.headers = {{"token", m_owner.token}, {"x-http-method-override", "PATCH"}};
    upload.body = R"({"a":")" + std::string(2 << 20, '-') + R"("})";
    const server::Request other{
        .method = "GET", .path = "/api/apps/fernhill/users/me", .headers = {{"token", m_stranger.token}}};

    std::vector<std::jthread> requests;
    // This second Database holds its transaction for about half a second, so all the requests pile
    // up behind it.
    server::Database(m_folder.Path()).Transact([&] { // meanwhile nobody else has one
        for (int i = 0; i < 8; ++i)
            requests.emplace_back([&] { m_api.Handle(upload); });
        // Gives the eight uploads time to start waiting, so that the small request surely comes
        // after them.
        std::this_thread::sleep_for(std::chrono::milliseconds(400));
        requests.emplace_back([&] { m_api.Handle(other); });
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
        return true;
    });
    // Clearing joins the threads, so all have been answered before `answered` is read.
    requests.clear();
    // At most three uploads may come first: "LLL-LLLLL" passes with 3. Without any - find gives
    // npos, which fails as well.
    EXPECT_LT(answered.find('-'), 4u) << answered;
}

TEST(Database, TakesNoMoreThanItsRoom)
{
    const TemporaryFolder folder;
    // 1 MiB for the whole database, shared by all accounts.
    server::Api api(folder.Path(), server::HashCost::Lowest, 1 << 20);
    const server::HttpServer http("127.0.0.1:0", api);
    // Two of these take 800 KiB and a third would pass 1 MiB, so tom is refused although he has
    // stored nothing himself.
    const std::string body = "{'a':'" + std::string(400 << 10, '-') + "'}";
    const Client rose = Client{http.Port()}.As("rose"), tom = Client{http.Port()}.As("tom");
    const Answer first = rose.Ask("POST buckets/B/objects", body);
    EXPECT_EQ(first.status, 200);
    EXPECT_EQ(rose.Ask("POST buckets/B/objects", body).status, 200);
    EXPECT_EQ(tom.Ask("POST buckets/B/objects", body).status, 413);

    // Small objects use up what the large ones left, until even 500 bytes are refused.
    while (rose.Ask("POST buckets/B/objects", "{'a':'" + std::string(500, '-') + "'}").status == 200) {
    }
    // Known users can still log in to a full database, time after time, while a new account gets
    // no token.
    for (int login = 0; login < 100; ++login)
        ASSERT_NE(Client{http.Port()}.As("tom").token, "") << "he may fetch his town";
    EXPECT_EQ(Client{http.Port()}.As("new").token, "");

    // Deleting has to work in a full database too, or nobody could ever make room again.
    EXPECT_EQ(rose.Ask("DELETE buckets/B/objects/" + first.body["_id"].AsText()).status, 200);
    EXPECT_EQ(tom.Ask("POST buckets/B/objects", "{}").status, 200);
}

TEST_F(Server, ItsDatabaseCanBeCopiedWhileItRuns)
{
    // Copies this one file without any others beside it, starts a second server on it and asks for
    // the object with the old token. So both the login and the object must be in the file itself.
    const auto isWholeIn = [&](const std::filesystem::path& file) {
        const TemporaryFolder other;
        std::filesystem::copy(file, other / "fernhill.sqlite");
        server::Api api(other.Path());
        const server::HttpServer http("127.0.0.1:0", api);
        Client owner = m_owner;
        owner.port = http.Port();
        return owner.Ask("GET " + m_object).status == 200;
    };
    const std::filesystem::path backup = m_folder / "backup.sqlite";
    // Runs while m_api still has the database open.
    Command({"backup", backup});
    // The copy holds the same data as the original, so it too is for its owner alone.
    EXPECT_EQ(std::filesystem::status(backup).permissions(), std::filesystem::perms(0600));
    EXPECT_TRUE(isWholeIn(backup));
    EXPECT_THROW(Command({"backup", backup}), std::runtime_error) << "it would replace another one";
    // A folder without a database: the command must fail instead of making an empty backup.
    const TemporaryFolder wrong;
    EXPECT_THROW(server::RunCommand(server::CommandLine({"backup", wrong / "none.sqlite", "--data", wrong.Path()})),
                 std::runtime_error)
        << "there is nothing to keep";

    // After this the main file alone has to be complete, as nothing else is copied. The second
    // call finds nothing new and must not spoil that.
    m_api.TidyUp();
    m_api.TidyUp(); // a minute later, in which nobody came
    EXPECT_TRUE(isWholeIn(m_folder / "fernhill.sqlite"));
}

TEST_F(Server, AGroupsMemberCannotFillTheFoundersAccount)
{
    // A list of rules as text within the body, left open inside its last value. `refresh` fills
    // that with `size` dashes and closes it.
    const std::string rules = R"('[{\'sourceRule\':3, \'groupField\':\'a\', \'customerValue\':\')";
    const auto refresh = [&](size_t size) {
        return m_stranger.Ask("POST group/G_Group/refresh/" + m_group,
                              "{'rules':" + rules + std::string(size, '-') + R"(\'}]', 'query':)" + AllAsText + "}");
    };
    // Only a member may refresh the group; before joining, the stranger would get 403.
    EXPECT_EQ(m_stranger.Ask("POST group/G_Group/join/" + m_group, "{'memberName':'M'}").status, 200);
    EXPECT_EQ(refresh(10).status, 200);
    // 64 KiB is little beside the 20 MiB that an object of one's own may have, so a stricter limit
    // holds here.
    EXPECT_EQ(refresh(64 << 10).status, 413);
}

TEST_F(Server, AnswersWhileOthersHoldTheirConnections)
{
    // Has little patience, so that the test needn't wait long for it to drop silent connections.
    const server::HttpServer hasty("127.0.0.1:0", m_api, std::chrono::milliseconds(500));
    const std::vector<OpenConnection> slow = OpenMany(260, hasty.Port(), "127.0.0.1");
    int status = 0;
    // Tries for about ten seconds, because the ping can be answered only after some of the
    // connections have been given up. No answer counts as 0 and is tried again.
    for (int i = 0; i < 100 && status != 200; ++i, ::usleep(100'000))
        status = Client{hasty.Port()}.Ask("GET /ping").status;
    EXPECT_EQ(status, 200) << "it gives them up";

    // The patient server this time, and another address than the client's. A single try must do,
    // since the crowd may hold only its own share.
    const std::vector<OpenConnection> greedy = OpenMany(260, m_http.Port(), "127.0.0.2");
    EXPECT_EQ(m_nobody.Ask("GET /ping").status, 200) << "one address holds few";
}

TEST(WaitingRoom, HasFewPlacesForOneClientAndSomeForOthers)
{
    using server::WaitingRoom;
    WaitingRoom room;
    // A list doesn't move its elements when it grows, so a Place stays where it was made.
    std::list<WaitingRoom::Place> places;
    // Takes places until one is refused and tells how many it got. A refused Place throws while it
    // is made, so it never joins the list.
    const auto enter = [&](const std::string& client) {
        int entered = 0;
        try {
            for (; entered < 100; ++entered)
                places.emplace_back(room, client);
        } catch (const server::Refusal&) {
        }
        return entered;
    };
    EXPECT_EQ(enter("10.0.0.1"), 3);
    EXPECT_EQ(enter("10.0.0.2"), 3);
    EXPECT_EQ(enter("this machine's own"), 3);
    // The empty name isn't held to three and gets all that is left of the 32 places after the nine
    // above.
    EXPECT_EQ(enter(""), 32 - 9);
    // Destroying the places frees them, so the first client gets its three again.
    places.clear();
    EXPECT_EQ(enter("10.0.0.1"), 3);
}

TEST(Database, BelongsToItsOwnerAloneAndNamesItsFileInErrors)
{
    const TemporaryFolder folder;
    const std::filesystem::path file = folder / "fernhill.sqlite";
    // Folder and file start out readable by others, so the 0600 below has to be the Database's
    // doing.
    std::filesystem::permissions(folder.Path(), std::filesystem::perms(0755));
    Files::WriteSafely(file, "");
    std::filesystem::permissions(file, std::filesystem::perms(0644));
    {
        // Kept open during the loop, so that files which exist only meanwhile are checked too.
        const server::Database database(folder.Path());
        for (const auto& entry : std::filesystem::directory_iterator(folder.Path()))
            EXPECT_EQ(entry.status().permissions(), std::filesystem::perms(0600)) << entry;
    }
    // No SQLite file any more. It is written after the block above has closed the database.
    Files::WriteSafely(file, std::string(5000, 'x'));
    try {
        const server::Database damaged(folder.Path());
        ADD_FAILURE() << "it opens";
    } catch (const std::exception& error) {
        EXPECT_NE(std::string(error.what()).find(file), std::string::npos) << error.what();
    }
}

TEST(Database, LeavesTheFileOfAnotherProgramAlone)
{
    const TemporaryFolder folder;
    const std::filesystem::path file = folder / "fernhill.sqlite";
    sqlite3* other = nullptr;
    // A sound SQLite file, unlike the damaged one above, so it must be told apart by what it
    // holds.
    ASSERT_EQ(sqlite3_open(file.c_str(), &other), SQLITE_OK);
    sqlite3_exec(other, "CREATE TABLE tokens (hash TEXT, user TEXT)", nullptr, nullptr, nullptr);
    sqlite3_close(other);
    std::filesystem::permissions(file, std::filesystem::perms(0644));
    const std::string before = Files::Read(file).value();
    // Opening has to fail before anything is touched, the permissions included.
    EXPECT_THROW(server::Database(folder.Path()), std::runtime_error);
    EXPECT_EQ(Files::Read(file), before);
    EXPECT_EQ(std::filesystem::status(file).permissions(), std::filesystem::perms(0644));
}

// The real program, on a free port.
class ServerProcess {
public:
    // Starts the program with its output going to a file, and returns once that holds a complete
    // line, from which the port is taken.
    explicit ServerProcess(const std::filesystem::path& folder)
    {
        const std::string log = folder / "log";
        // A second process in the same folder would otherwise read the port of the one before.
        std::filesystem::remove(log);
        posix_spawn_file_actions_t output;
        ::posix_spawn_file_actions_init(&output);
        ::posix_spawn_file_actions_addopen(&output, STDOUT_FILENO, log.c_str(), O_WRONLY | O_CREAT, 0600);
        const char* arguments[] = {FERNHILL_SERVE, "--data", folder.c_str(), "--listen", "127.0.0.1:0", nullptr};
        if (::posix_spawn(&m_id, arguments[0], &output, nullptr, const_cast<char**>(arguments), environ) != 0)
            throw std::runtime_error("The server doesn't start");
        ::posix_spawn_file_actions_destroy(&output);
        std::string line;
        // Waits up to about 20 seconds for the line's end, as a half-written line could give a
        // wrong port.
        for (int i = 0; i < 2000 && !line.ends_with('\n'); ++i, ::usleep(10'000))
            line = Files::Read(log).value_or("");
        // The port stands behind the last colon; it is 0 if there is none to read.
        port = ParseInt(line.substr(line.rfind(':') + 1)).value_or(0);
    }
    // SIGKILL leaves the program no time to finish or save anything. Waiting for its end ensures
    // that the next process doesn't meet it in the same folder.
    ~ServerProcess()
    {
        ::kill(m_id, SIGKILL);
        ::waitpid(m_id, nullptr, 0);
    }

    int port;

private:
    pid_t m_id = 0;
};

TEST(ServerProcess, KilledAmongWritesHasAllThatItAcknowledged)
{
    const TemporaryFolder folder;
    // Optional, so that the process can be killed and replaced while the folder stays.
    std::optional<ServerProcess> process(std::in_place, folder.Path());
    Client client = Client{process->port}.As("rose");
    std::mutex mutex;
    std::set<std::string> acknowledged;
    const auto write = [&] {
        const std::string body = "{'data':'" + std::string(20'000, 'x') + "'}";
        // Ends with the first answer that is no JSON object, such as the empty one of a killed
        // server.
        for (Answer answer; (answer = client.Ask("POST buckets/B/objects", body)).body.IsObject();) {
            const std::lock_guard guard(mutex);
            // Only an answered write counts. One whose answer got lost may be stored or not.
            acknowledged.insert(answer.body["_id"].AsText());
        }
    };
    const auto count = [&] {
        const std::lock_guard guard(mutex);
        return acknowledged.size();
    };

    // Round n goes on until 20 * n objects are acknowledged, so after five rounds there are at
    // least 100.
    for (size_t round = 1; round <= 5; ++round) {
        std::jthread writers[] = {std::jthread(write), std::jthread(write), std::jthread(write)};
        for (int i = 0; i < 20'000 && count() < 20 * round; ++i)
            ::usleep(1000);
        // Kills the server while the writers are still sending.
        process.reset();
        // The writers read client.port without a lock, so they must have ended before it changes
        // below.
        for (std::jthread& writer : writers)
            writer.join();
        // The token from before the first kill is used throughout, so it has to survive as well.
        client.port = process.emplace(folder.Path()).port;
    }

    ASSERT_GE(acknowledged.size(), 100u);
    const Value stored = client.Ask("POST buckets/B/query", All).body;
    for (const Value& object : stored["results"].Items()) {
        // An object must be whole, not cut short by a kill.
        EXPECT_EQ(object["data"].AsText().size(), 20'000u);
        acknowledged.erase(object["_id"].AsText());
    }
    // What is left here was acknowledged but isn't stored.
    EXPECT_EQ(acknowledged, std::set<std::string>());
}

} // namespace
} // namespace fernhill::tests
