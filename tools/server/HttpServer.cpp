#include "server/HttpServer.h"

#include "engine/base/Text.h"

#include <memory>
#include <microhttpd.h>
#include <netdb.h>

namespace fernhill::server {

namespace {

constexpr size_t LargestBody = 32u << 20;
constexpr unsigned IdleSeconds = 90, MostConnections = 256;

// A request while its body arrives.
struct Upload {
    Request request;
    bool isTooLarge = false; // the rest is read and dropped, so that the client gets the answer

    void Append(std::string_view part)
    {
        isTooLarge = isTooLarge || request.body.size() + part.size() > LargestBody;
        if (!isTooLarge)
            request.body += part;
    }
};

MHD_Result AddHeader(void* request, MHD_ValueKind, const char* name, const char* value)
{
    static_cast<Request*>(request)->headers[ToLower(name)] = value ? value : "";
    return MHD_YES;
}

MHD_Result Send(MHD_Connection* connection, Response response)
{
    MHD_Response* const answer =
        MHD_create_response_from_buffer(response.body.size(), response.body.data(), MHD_RESPMEM_MUST_COPY);
    if (!answer)
        return MHD_NO;
    MHD_add_response_header(answer, "Content-Type", response.contentType.c_str());
    const MHD_Result result = MHD_queue_response(connection, unsigned(response.status), answer);
    MHD_destroy_response(answer);
    return result;
}

// Called first with the headers, then for each part of the body, and once more at its end.
MHD_Result OnRequest(void* handler, MHD_Connection* connection, const char* path, const char* method, const char*,
                     const char* part, size_t* partSize, void** state)
{
    auto* upload = static_cast<Upload*>(*state);
    if (!upload) {
        *state = upload = new Upload{{.method = method, .path = path}};
        MHD_get_connection_values(connection, MHD_HEADER_KIND, &AddHeader, &upload->request);
        return MHD_YES;
    }
    if (*partSize > 0) {
        upload->Append({part, std::exchange(*partSize, 0)});
        return MHD_YES;
    }
    if (upload->isTooLarge)
        return Send(connection, Response::Error({Status::TooLarge, "the body is too large"}));
    return Send(connection, (*static_cast<HttpServer::Handler*>(handler))(upload->request));
}

void OnRequestEnd(void*, MHD_Connection*, void** state, MHD_RequestTerminationCode)
{
    delete static_cast<Upload*>(std::exchange(*state, nullptr));
}

// The library would decode the path before it is split.
size_t KeepEscapes(void*, MHD_Connection*, char* text)
{
    return std::string_view(text).size();
}

// "127.0.0.1:8417", "localhost:8417", "[::1]:8417"
std::unique_ptr<addrinfo, void (*)(addrinfo*)> Resolve(const std::string& listen)
{
    const size_t colon = listen.rfind(':');
    const std::string host = Replace(Replace(listen.substr(0, colon), "[", ""), "]", "");
    const addrinfo wanted{.ai_flags = AI_NUMERICSERV, .ai_socktype = SOCK_STREAM};
    addrinfo* found = nullptr;
    if (colon == std::string::npos || ::getaddrinfo(host.c_str(), listen.c_str() + colon + 1, &wanted, &found) != 0)
        throw std::runtime_error(listen + " is no ADDRESS:PORT");
    return {found, &::freeaddrinfo};
}

} // namespace

HttpServer::HttpServer(const std::string& listen, Handler handler) : m_handler(std::move(handler))
{
    const auto address = Resolve(listen);
    const unsigned flags = MHD_USE_THREAD_PER_CONNECTION | MHD_USE_POLL_INTERNAL_THREAD | MHD_USE_ITC |
                           (address->ai_family == AF_INET6 ? MHD_USE_IPv6 : MHD_NO_FLAG);
    // clang-format off
    m_daemon = MHD_start_daemon(flags, 0, nullptr, nullptr, &OnRequest, &m_handler,
                                MHD_OPTION_SOCK_ADDR, address->ai_addr,
                                MHD_OPTION_NOTIFY_COMPLETED, &OnRequestEnd, nullptr,
                                MHD_OPTION_UNESCAPE_CALLBACK, &KeepEscapes, nullptr,
                                MHD_OPTION_CONNECTION_TIMEOUT, IdleSeconds,
                                MHD_OPTION_CONNECTION_LIMIT, MostConnections,
                                MHD_OPTION_END);
    // clang-format on
    if (!m_daemon)
        throw std::runtime_error("Can't listen on " + listen + ". Is a server running there already?");
}

HttpServer::~HttpServer()
{
    MHD_stop_daemon(m_daemon);
}

int HttpServer::Port() const
{
    return MHD_get_daemon_info(m_daemon, MHD_DAEMON_INFO_BIND_PORT)->port;
}

} // namespace fernhill::server
