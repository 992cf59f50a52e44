#pragma once

#include <chrono>
#include <condition_variable>
#include <list>
#include <mutex>
#include <string>
#include <thread>

namespace fernhill::server {

// The open connections of a server, each of which costs a thread. Cuts off those that take too long, and new ones of a
// client that has too many.
class Connections {
public:
    using Seconds = std::chrono::duration<double>;

    struct Connection {
        int socket;
        std::string client; // its address; empty for this machine itself, where a proxy may stand
        std::chrono::steady_clock::time_point deadline;
    };
    Connection& Open(int socket, Seconds time);
    void GiveTime(Connection& connection, Seconds time); // from now on
    void Close(Connection& connection);                  // while its socket is still open

private:
    void CutOffSlow(std::stop_token stop);

    std::mutex m_mutex;
    std::condition_variable_any m_stopped;
    std::list<Connection> m_connections;
    std::jthread m_watch{[this](std::stop_token stop) { CutOffSlow(std::move(stop)); }};
};

} // namespace fernhill::server
