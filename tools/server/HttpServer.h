#pragma once

#include "server/Http.h"

#include <functional>

struct MHD_Daemon;

namespace fernhill::server {

// Listens for HTTP and hands whole requests to a handler, each connection on its own thread.
class HttpServer {
public:
    using Handler = std::function<Response(const Request&)>; // must not throw

    // `listen` is "ADDRESS:PORT"; port 0 takes a free one. Throws when it can't listen there.
    HttpServer(const std::string& listen, Handler handler);
    ~HttpServer(); // waits for the requests that are being handled
    HttpServer(const HttpServer&) = delete;
    HttpServer& operator=(const HttpServer&) = delete;

    int Port() const;

private:
    Handler m_handler;
    MHD_Daemon* m_daemon = nullptr;
};

} // namespace fernhill::server
