#pragma once

#include "server/Api.h"
#include "server/Commands.h"
#include "server/HttpServer.h"
#include "support/TemporaryFolder.h"
#include "support/TinyServer.h"

#include <condition_variable>
#include <filesystem>

namespace fernhill::tests {

// Steps until something has come over the network, which takes real time.
template <class Step>
void AwaitNetwork(const std::function<bool()>& holds, Step&& step)
{
    const auto end = std::chrono::steady_clock::now() + std::chrono::minutes(2);
    while (!holds()) {
        if (std::chrono::steady_clock::now() > end)
            throw std::runtime_error("The network takes for ever");
        step();
        std::this_thread::sleep_for(std::chrono::microseconds(500));
    }
}

// What can go wrong with one request.
enum class Fault {
    Refused,             // the server is gone from this request on, until `Heal`
    DroppedBeforeCommit, // the connection closes; the server never saw the request
    DroppedAfterCommit,  // the server did its work; the connection closes without an answer
    CutShort,            // the same, but half of the answer's body arrives
    Late,                // the same, but the answer waits for `Heal`
    Unauthorized,        // 401, and the server never saw it
    InternalError,       // 500, likewise
    Full,                // 413, likewise
    HtmlPage,            // 200 with the page of a hotel's network, likewise
    Damaged              // one byte of the answer's body differs
};

// Those that a request to the API can meet.
inline constexpr Fault ApiFaults[] = {
    Fault::Refused, Fault::DroppedBeforeCommit, Fault::DroppedAfterCommit, Fault::CutShort,
    Fault::Late,    Fault::Unauthorized,        Fault::InternalError,      Fault::HtmlPage};

// The real backend on a free loopback port, with a folder of its own. Requests reach it through a proxy that injects
// faults.
//
//     TestServer server;
//     server.Command({"code", "spring50", "--diamonds", "50"});
//     server.Inject(Fault::CutShort, 2);                  // the second request from now
//     server.Inject(Fault::Late, 1, "UserBigSave");       // the next one with this text in its first line
//     ... server.Url() ...
class TestServer {
public:
    TestServer() { Start(); }
    ~TestServer() { Stop(); }

    std::string Url() const { return "http://127.0.0.1:" + std::to_string(m_port.Number()); }
    const std::filesystem::path& Folder() const { return m_folder.Path(); }

    // As the arguments of tools/serve.
    std::string Command(std::vector<std::string> arguments) const
    {
        arguments.insert(arguments.begin(), {"--data", Folder()});
        return server::RunCommand(server::CommandLine(arguments));
    }

    // The members of all objects of a bucket, of all users, by creation.
    std::vector<engine::Value> Objects(const std::string& bucket) const
    {
        std::vector<engine::Value> objects;
        for (const engine::Value& row :
             server::Database(Folder()).Run("SELECT members FROM objects WHERE bucket = ? ORDER BY serial", {bucket}))
            objects.push_back(engine::Value::Parse(row[0].AsText()));
        return objects;
    }

    // An account's save as it lies in the database, and back again, as from a backup.
    struct StoredSave {
        std::string id; // empty: the account has none
        int version = 0;
        std::string members;

        std::string SavedData() const { return engine::Value::Parse(members)["SavedData"].AsText(); }
        bool operator==(const StoredSave&) const = default;
    };
    StoredSave SaveOf(const std::string& account) const
    {
        const server::Database::Row row = server::Database(Folder()).First(
            "SELECT id, version, members FROM objects "
            "WHERE bucket = 'UserBigSave' AND owner = (SELECT id FROM users WHERE account = ?)",
            {account});
        return {row[0].AsText(), row[1].AsInt(), row[2].AsText()};
    }
    void PutBack(const StoredSave& save) const
    {
        server::Database(Folder()).Run("UPDATE objects SET members = ?, version = ? WHERE id = ?",
                                       {save.members, save.version, save.id});
    }

    // The first lines of the requests so far, "GET /api/time", also of those that met a fault.
    std::vector<std::string> Requests(std::string_view containing = {}) const
    {
        const std::lock_guard guard(m_mutex);
        std::vector<std::string> lines = m_requests;
        std::erase_if(lines, [&](const std::string& line) { return line.find(containing) == std::string::npos; });
        return lines;
    }

    // The fault hits the n-th request from now whose first line contains the text; 1 is the next.
    void Inject(Fault fault, int n = 1, std::string containing = {})
    {
        const std::lock_guard guard(m_mutex);
        m_planned.push_back({fault, n, std::move(containing)});
    }

    int FaultsMet() const { return m_faultsMet; }

    std::atomic<int64_t> time = 0; // Unix seconds that it tells; 0 for the real ones

    // Late answers go out, and faults that haven't hit yet are forgotten.
    void Heal()
    {
        const std::lock_guard guard(m_mutex);
        m_planned.clear();
        m_isGone = false;
        ++m_heals;
        m_healed.notify_all();
    }

    // Between these two nobody listens on the port.
    void Stop()
    {
        Heal();
        m_proxy.reset();
    }
    void Start() { m_proxy.emplace(std::bind_front(&TestServer::Answer, this), m_port.Number()); }

private:
    struct Planned {
        Fault fault;
        int left;
        std::string containing;
    };

    std::optional<Fault> FaultFor(const std::string& line)
    {
        std::optional<Fault> fault;
        for (Planned& planned : m_planned)
            if (line.find(planned.containing) != std::string::npos && --planned.left == 0)
                fault = planned.fault;
        m_faultsMet += fault.has_value();
        m_isGone = m_isGone || fault == Fault::Refused;
        return m_isGone ? Fault::Refused : fault;
    }

    std::string Answer(const std::string& request)
    {
        std::unique_lock guard(m_mutex);
        const std::optional<Fault> fault = FaultFor(m_requests.emplace_back(request, 0, request.find(" HTTP/")));
        const int heals = m_heals;
        guard.unlock();

        if (fault == Fault::Refused || fault == Fault::DroppedBeforeCommit)
            return TinyServer::HangUp;
        if (fault == Fault::Unauthorized)
            return TinyServer::Reply("401 Unauthorized", "", "");
        if (fault == Fault::InternalError)
            return TinyServer::Reply("500 Error", "", "");
        if (fault == Fault::Full)
            return TinyServer::Reply("413 Payload Too Large", "", "");
        if (fault == Fault::HtmlPage)
            return TinyServer::Reply("200 OK", "Content-Type: text/html\r\n", "<html>\n<p>Please sign in\n</html>");

        std::string answer = time != 0 && request.starts_with("GET /api/time")
                                 ? TinyServer::Reply("200 OK", "Content-Type: text/plain\r\n", std::to_string(time))
                                 : TinyServer::Exchange(m_http.Port(), request);
        const size_t middleOfBody = (answer.find("\r\n\r\n") + 4 + answer.size()) / 2;
        if (fault == Fault::DroppedAfterCommit)
            return TinyServer::HangUp;
        if (fault == Fault::CutShort)
            answer.resize(middleOfBody);
        if (fault == Fault::Damaged)
            answer.at(middleOfBody) ^= 1;
        guard.lock();
        m_healed.wait(guard, [&] { return fault != Fault::Late || m_heals != heals; });
        return answer;
    }

    const TemporaryFolder m_folder;
    server::Api m_api{Folder(), server::HashCost::Lowest};
    server::HttpServer m_http{"127.0.0.1:0", m_api};

    mutable std::mutex m_mutex;
    std::condition_variable m_healed;
    std::vector<std::string> m_requests;
    std::vector<Planned> m_planned;
    std::atomic<int> m_faultsMet = 0;
    int m_heals = 0;
    bool m_isGone = false;

    const LocalPort m_port; // also between Stop and Start
    std::optional<TinyServer> m_proxy;
};

} // namespace fernhill::tests
