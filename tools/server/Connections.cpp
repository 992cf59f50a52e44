/*
 * Keeps the open sockets with their deadlines, and a thread that shuts down those that are late.
 * One mutex guards the list for that thread and for the callers. Sockets are only shut down here,
 * which ends a blocked read or write; closing them is left to their owner, after Close, or the
 * watch could hit a reused number.
 */
#include "server/Connections.h"

#include <algorithm>
#include <cstring>
#include <netdb.h>
#include <netinet/in.h>
#include <sys/socket.h>

namespace fernhill::server {

namespace {

using Clock = std::chrono::steady_clock;

constexpr int MostOfOneClient = 16;
constexpr auto WatchInterval = std::chrono::milliseconds(250);

std::string HostOf(const sockaddr_storage& address)
{
    // Stays empty when the address can't be turned into text.
    char host[NI_MAXHOST] = "";
    ::getnameinfo(reinterpret_cast<const sockaddr*>(&address), sizeof address, host, sizeof host, nullptr, 0,
                  NI_NUMERICHOST);
    return host;
}

std::string ClientOf(int socket)
{
    sockaddr_storage here{}, there{};
    socklen_t size = sizeof here;
    ::getsockname(socket, reinterpret_cast<sockaddr*>(&here), &size);
    size = sizeof there;
    ::getpeername(socket, reinterpret_cast<sockaddr*>(&there), &size);
    // Equal addresses at both ends mean a connection from this machine, which Open exempts from
    // the limit.
    if (HostOf(there) == HostOf(here))
        return "";
    if (there.ss_family == AF_INET6) // a home has a whole network of these, so only the network's half counts
        std::memset(reinterpret_cast<sockaddr_in6&>(there).sin6_addr.s6_addr + 8, 0, 8);
    return HostOf(there);
}

} // namespace

Connections::Connection& Connections::Open(int socket, Seconds time)
{
    const std::lock_guard guard(m_mutex);
    Connection& opened = m_connections.emplace_back(socket, ClientOf(socket));
    opened.deadline = Clock::now() + std::chrono::duration_cast<Clock::duration>(time);
    // The new connection counts too: the 16th stays and the 17th is shut down, but is still
    // returned and needs its Close.
    if (!opened.client.empty() &&
        std::ranges::count(m_connections, opened.client, &Connection::client) > MostOfOneClient)
        ::shutdown(socket, SHUT_RDWR);
    return opened;
}

void Connections::GiveTime(Connection& connection, Seconds time)
{
    const std::lock_guard guard(m_mutex);
    connection.deadline = Clock::now() + std::chrono::duration_cast<Clock::duration>(time);
}

void Connections::Close(Connection& connection)
{
    const std::lock_guard guard(m_mutex);
    // Found by its address, which a list keeps while others come and go.
    m_connections.remove_if([&](const Connection& other) { return &other == &connection; });
}

void Connections::CutOffSlow(std::stop_token stop)
{
    std::unique_lock lock(m_mutex);
    while (!stop.stop_requested()) {
        for (const Connection& connection : m_connections) {
            if (connection.deadline < Clock::now())
                ::shutdown(connection.socket, SHUT_RDWR);
        }
        // Lets go of the mutex while it waits. The condition is never true, so only the interval
        // or a stop ends the wait.
        m_stopped.wait_for(lock, stop, WatchInterval, [] { return false; });
    }
}

} // namespace fernhill::server
