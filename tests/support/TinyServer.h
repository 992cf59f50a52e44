#pragma once

#include <arpa/inet.h>
#include <atomic>
#include <functional>
#include <list>
#include <poll.h>
#include <string>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>

namespace fernhill::tests {

// A web server of one test on 127.0.0.1. Each connection has its own thread, gets one answer and is closed;
// an empty answer keeps it open in silence until the server ends.
class TinyServer {
public:
    using Answer = std::function<std::string(const std::string& request)>; // the raw texts, as they go over the wire
    static constexpr const char* HangUp = "hang up"; // the answer that closes the connection without a byte

    explicit TinyServer(Answer answer, int port = 0)
        : m_answer(std::move(answer)), m_socket(::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0))
    {
        ::setenv("no_proxy", "127.0.0.1", 1);
        sockaddr_in address = Loopback(port);
        const int yes = 1;
        ::setsockopt(m_socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
        socklen_t size = sizeof address;
        if (::bind(m_socket, reinterpret_cast<sockaddr*>(&address), size) != 0 || ::listen(m_socket, 128) != 0 ||
            ::getsockname(m_socket, reinterpret_cast<sockaddr*>(&address), &size) != 0 || ::pipe(m_end) != 0)
            throw std::runtime_error("The test's web server can't start");
        m_port = ::ntohs(address.sin_port);
        m_listener = std::thread([this] { Listen(); });
    }

    ~TinyServer()
    {
        ::close(m_end[1]);
        m_listener.join();
        for (std::thread& connection : m_connections)
            connection.join();
        ::close(m_end[0]);
        ::close(m_socket);
    }

    int Port() const { return m_port; }
    std::string Url(const std::string& path = "/") const { return "http://127.0.0.1:" + std::to_string(m_port) + path; }

    // Clients that left before they got an answer.
    int HangUps() const { return m_hangUps; }

    static std::string Reply(const std::string& status, const std::string& headers, const std::string& body)
    {
        return "HTTP/1.1 " + status + "\r\nContent-Length: " + std::to_string(body.size()) +
               "\r\nConnection: close\r\n" + headers + "\r\n" + body;
    }

    // Sends a raw request to a port of this machine and returns the raw answer; empty when there is none.
    static std::string Exchange(int port, std::string request)
    {
        request.insert(request.find("\r\n") + 2, "Connection: close\r\n");
        const int connection = ::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
        const sockaddr_in address = Loopback(port);
        std::string answer;
        if (::connect(connection, reinterpret_cast<const sockaddr*>(&address), sizeof address) == 0) {
            ::send(connection, request.data(), request.size(), MSG_NOSIGNAL);
            char part[65536];
            for (ssize_t got; (got = ::recv(connection, part, sizeof part, 0)) > 0;)
                answer.append(part, size_t(got));
        }
        ::close(connection);
        return answer;
    }

private:
    static sockaddr_in Loopback(int port)
    {
        return {.sin_family = AF_INET, .sin_port = ::htons(uint16_t(port)), .sin_addr = {::htonl(INADDR_LOOPBACK)}};
    }

    void Listen()
    {
        while (WaitFor(m_socket)) {
            const int connection = ::accept4(m_socket, nullptr, nullptr, SOCK_CLOEXEC);
            if (connection >= 0)
                m_connections.emplace_back([this, connection] { Serve(connection); });
        }
    }

    void Serve(int connection)
    {
        std::string request;
        size_t whole = std::string::npos; // known once the headers are there
        while (request.size() < whole && WaitFor(connection)) {
            char part[65536];
            const ssize_t got = ::recv(connection, part, sizeof part, 0);
            if (got <= 0)
                break;
            request.append(part, size_t(got));
            if (const size_t end = request.find("\r\n\r\n"); whole == std::string::npos && end != std::string::npos) {
                const size_t length = request.find("Content-Length: ");
                whole = end + 4 + (length < end ? std::stoul(request.substr(length + 16)) : 0);
            }
        }
        if (request.size() >= whole) {
            const std::string answer = m_answer(request);
            if (answer.empty() && WaitFor(connection))
                ++m_hangUps;
            if (answer != HangUp)
                ::send(connection, answer.data(), answer.size(), MSG_NOSIGNAL);
        }
        ::close(connection);
    }

    // Waits until there is something to read; false when the server ends.
    bool WaitFor(int socket) const
    {
        pollfd both[] = {{.fd = socket, .events = POLLIN}, {.fd = m_end[0]}};
        ::poll(both, 2, -1);
        return both[1].revents == 0;
    }

    Answer m_answer;
    int m_socket, m_port;
    int m_end[2]; // a pipe whose closing ends all waits
    std::atomic<int> m_hangUps = 0;
    std::thread m_listener;
    std::list<std::thread> m_connections;
};

} // namespace fernhill::tests
