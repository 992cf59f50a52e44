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

// A port of 127.0.0.1; 0 takes a free one. As long as this exists, no other program gets it, also while nobody listens.
class LocalPort {
public:
    explicit LocalPort(int number = 0) : m_socket(::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0))
    {
        sockaddr_in address = Address(number);
        const int yes = 1;
        ::setsockopt(m_socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
        ::setsockopt(m_socket, SOL_SOCKET, SO_REUSEPORT, &yes, sizeof yes); // several of this program
        socklen_t size = sizeof address;
        if (::bind(m_socket, reinterpret_cast<sockaddr*>(&address), size) != 0 ||
            ::getsockname(m_socket, reinterpret_cast<sockaddr*>(&address), &size) != 0)
            throw std::runtime_error("The test's web server gets no port");
        m_number = ::ntohs(address.sin_port);
    }
    ~LocalPort() { ::close(m_socket); }
    LocalPort(const LocalPort&) = delete;
    LocalPort& operator=(const LocalPort&) = delete;

    int Socket() const { return m_socket; }
    int Number() const { return m_number; }

    static sockaddr_in Address(int port)
    {
        return {.sin_family = AF_INET, .sin_port = ::htons(uint16_t(port)), .sin_addr = {::htonl(INADDR_LOOPBACK)}};
    }

private:
    int m_socket, m_number = 0;
};

// A web server of one test on 127.0.0.1. Each connection has its own thread, gets one answer and is closed;
// an empty answer keeps it open in silence until the server ends.
class TinyServer {
public:
    using Answer = std::function<std::string(const std::string& request)>; // the raw texts, as they go over the wire
    static constexpr const char* HangUp = "hang up"; // the answer that closes the connection without a byte

    explicit TinyServer(Answer answer, int port = 0) : m_answer(std::move(answer)), m_port(port)
    {
        ::setenv("no_proxy", "127.0.0.1", 1);
        if (::listen(m_port.Socket(), 128) != 0 || ::pipe(m_end) != 0)
            throw std::runtime_error("The test's web server can't start");
        m_listener = std::thread([this] { Listen(); });
    }

    ~TinyServer()
    {
        ::close(m_end[1]);
        m_listener.join();
        m_connections.clear();
        ::close(m_end[0]);
    }

    int Port() const { return m_port.Number(); }
    std::string Url(const std::string& path = "/") const { return "http://127.0.0.1:" + std::to_string(Port()) + path; }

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
        const sockaddr_in address = LocalPort::Address(port);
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
    struct Connection {
        std::atomic<bool> isOver = false;
        std::jthread thread; // joined with this
    };

    void Listen()
    {
        while (WaitFor(m_port.Socket())) {
            const int socket = ::accept4(m_port.Socket(), nullptr, nullptr, SOCK_CLOEXEC);
            m_connections.remove_if([](const Connection& one) { return one.isOver.load(); });
            if (socket < 0)
                continue;
            Connection& connection = m_connections.emplace_back();
            connection.thread = std::jthread([this, &connection, socket] {
                Serve(socket);
                connection.isOver = true;
            });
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
    LocalPort m_port;
    int m_end[2]; // a pipe whose closing ends all waits
    std::atomic<int> m_hangUps = 0;
    std::thread m_listener;
    std::list<Connection> m_connections;
};

} // namespace fernhill::tests
