#pragma once

#include "server/Connections.h"
#include "server/Http.h"

struct MHD_Daemon;

namespace fernhill::server {

// Listens for HTTP and hands whole requests to a handler, each connection on its own thread.
class HttpServer {
public:
    // `listen` is "ADDRESS:PORT"; port 0 takes a free one. Throws when it can't listen there.
    // `patience` is for a request's headers, and for a small body.
    HttpServer(const std::string& listen, RequestHandler& handler,
               Connections::Seconds patience = std::chrono::seconds(15));
    ~HttpServer(); // waits for the requests that are being handled
    HttpServer(const HttpServer&) = delete;
    HttpServer& operator=(const HttpServer&) = delete;

    int Port() const;

private:
    struct Callbacks;

    RequestHandler& m_handler;
    const Connections::Seconds m_patience;
    Connections m_connections;
    MHD_Daemon* m_daemon = nullptr;
};

} // namespace fernhill::server
