/*
 * Runs libmicrohttpd with a thread for each connection and turns its callbacks into one Handle
 * call per whole request. Between the calls for one request, its state is an Upload, created when
 * the headers are in and deleted in OnRequestEnd. Each phase gives the connection a new time
 * limit: for headers and a small body, for a large body, for the answer, and for the idle wait
 * until the next request.
 */
#include "server/HttpServer.h"

#include "engine/base/values/Text.h"

#include <fcntl.h>
#include <memory>
#include <microhttpd.h>
#include <netdb.h>
#include <sys/stat.h>

namespace fernhill::server {

namespace {

constexpr size_t SmallBody = 16u << 10, LargestBody = 32u << 20;
constexpr unsigned MostConnections = 256;
constexpr std::chrono::seconds IdleTime{90}, UploadTime{300}, AnswerTime{3600};

// A request while its body arrives.
struct Upload {
    // The limit is raised at most once, to LargestBody, when the handler allows it.
    Request request;
    size_t limit = SmallBody;
};

MHD_Result AddHeader(void* request, MHD_ValueKind, const char* name, const char* value)
{
    // Lower case is what Request::Header looks up. When a header is repeated, the last value wins.
    // The library passes null for a header without a value.
    static_cast<Request*>(request)->headers[ToLower(name)] = value ? value : "";
    return MHD_YES;
}

// None when its file can't be read.
MHD_Response* Pack(Response& response)
{
    // The body is copied because `response` is gone when Send returns, while the library may still
    // be sending. `json` is not looked at here, so it must have been written into `body` before.
    if (response.file.empty())
        return MHD_create_response_from_buffer(response.body.size(), response.body.data(), MHD_RESPMEM_MUST_COPY);
    const int file = ::open(response.file.c_str(), O_RDONLY | O_CLOEXEC);
    struct stat facts = {};
    // A failed open gives -1, which makes fstat fail as well. On success the library's response
    // owns the descriptor and closes it.
    return ::fstat(file, &facts) == 0 ? MHD_create_response_from_fd64(uint64_t(facts.st_size), file) : nullptr;
}

MHD_Result Send(MHD_Connection* connection, Response response)
{
    MHD_Response* const answer = Pack(response);
    // MHD_NO makes the library close the connection without an answer.
    if (!answer)
        return MHD_NO;
    MHD_add_response_header(answer, "Content-Type", response.contentType.c_str());
    const MHD_Result result = MHD_queue_response(connection, unsigned(response.status), answer);
    // This gives up only our own reference; a queued response lives until it has been sent.
    MHD_destroy_response(answer);
    return result;
}

// The library would decode the path before it is split.
size_t KeepEscapes(void*, MHD_Connection*, char* text)
{
    // The library expects the length after unescaping. The text is left alone, and
    // Request::Segments decodes it later.
    return std::string_view(text).size();
}

// "127.0.0.1:8417", "localhost:8417", "[::1]:8417"
std::unique_ptr<addrinfo, void (*)(addrinfo*)> Resolve(const std::string& listen)
{
    // The last colon, since an IPv6 address has colons of its own: "[::1]:8417" gives the host
    // "::1" and the port "8417".
    const size_t colon = listen.rfind(':');
    const std::string host = Replace(Replace(listen.substr(0, colon), "[", ""), "]", "");
    const addrinfo wanted{.ai_flags = AI_NUMERICSERV, .ai_socktype = SOCK_STREAM};
    addrinfo* found = nullptr;
    // The test for a missing colon must come first, or the port would be read from the start of
    // the text. Of several addresses found, the server uses the first.
    if (colon == std::string::npos || ::getaddrinfo(host.c_str(), listen.c_str() + colon + 1, &wanted, &found) != 0)
        throw std::runtime_error(listen + " is no ADDRESS:PORT");
    return {found, &::freeaddrinfo};
}

} // namespace

// What the library calls; `self` is the server.
struct HttpServer::Callbacks {
    static void OnConnection(void* self, MHD_Connection* connection, void** state, MHD_ConnectionNotificationCode code)
    {
        HttpServer& server = *static_cast<HttpServer*>(self);
        const int socket = MHD_get_connection_info(connection, MHD_CONNECTION_INFO_CONNECTION_FD)->connect_fd;
        // The library keeps this pointer as the socket's context, where Of finds it again, so the
        // Connection must stay at its address until Close.
        if (code == MHD_CONNECTION_NOTIFY_STARTED)
            *state = &server.m_connections.Open(socket, server.m_patience);
        else
            server.m_connections.Close(*static_cast<Connections::Connection*>(*state));
    }

    static Connections::Connection& Of(MHD_Connection* connection)
    {
        return *static_cast<Connections::Connection*>(
            MHD_get_connection_info(connection, MHD_CONNECTION_INFO_SOCKET_CONTEXT)->socket_context);
    }

    // Called first with the headers, then for each part of the body, and once more at its end.
    static MHD_Result OnRequest(void* self, MHD_Connection* connection, const char* path, const char* method,
                                const char*, const char* part, size_t* partSize, void** state)
    {
        HttpServer& server = *static_cast<HttpServer*>(self);
        auto* upload = static_cast<Upload*>(*state);
        // Nothing is answered in this first call; MHD_YES lets the library go on to the body.
        if (!upload) {
            *state = upload = new Upload{{.method = method, .path = path, .client = Of(connection).client}};
            MHD_get_connection_values(connection, MHD_HEADER_KIND, &AddHeader, &upload->request);
            server.m_connections.GiveTime(Of(connection), server.m_patience);
            return MHD_YES;
        }
        if (*partSize > 0) {
            // Setting the size to 0 tells the library that the whole part was used; otherwise it
            // would offer the rest again.
            Append(server, connection, *upload, {part, std::exchange(*partSize, 0)});
            return MHD_YES;
        }
        // An empty part marks the end of the body. A request that was too large gets here as well,
        // with its flag set and no body.
        server.m_connections.GiveTime(Of(connection), AnswerTime);
        return Send(connection, server.m_handler.Handle(upload->request));
    }

    // What is too large is read and dropped, so that the client gets the answer.
    static void Append(HttpServer& server, MHD_Connection* connection, Upload& upload, std::string_view part)
    {
        Request& request = upload.request;
        const size_t size = request.body.size() + part.size();
        // The handler is asked at most once, when the body first outgrows the small limit. After a
        // yes the limit differs from SmallBody, and after a no the request is already too large.
        if (!request.isTooLarge && size > upload.limit && upload.limit == SmallBody &&
            server.m_handler.MayUpload(request)) {
            upload.limit = LargestBody;
            server.m_connections.GiveTime(Of(connection), UploadTime);
        }
        // The flag has to stick: dropping the body makes the next `size` small again.
        request.isTooLarge = request.isTooLarge || size > upload.limit;
        if (request.isTooLarge)
            request.body = {};
        else
            request.body += part;
    }

    static void OnRequestEnd(void* self, MHD_Connection* connection, void** state, MHD_RequestTerminationCode)
    {
        // Also reached when the client breaks off. Clearing the state makes the next request on
        // this connection start with a new Upload.
        delete static_cast<Upload*>(std::exchange(*state, nullptr));
        static_cast<HttpServer*>(self)->m_connections.GiveTime(Of(connection), IdleTime);
    }
};

HttpServer::HttpServer(const std::string& listen, RequestHandler& handler, Connections::Seconds patience)
    : m_handler(handler), m_patience(patience)
{
    const auto address = Resolve(listen);
    // MHD_OPTION_SOCK_ADDR carries both address and port, so the port argument stays 0. Callbacks
    // can run before MHD_start_daemon returns, so they must not use `m_daemon`, which is not set
    // yet.
    const unsigned flags = MHD_USE_THREAD_PER_CONNECTION | MHD_USE_POLL_INTERNAL_THREAD | MHD_USE_ITC |
                           (address->ai_family == AF_INET6 ? MHD_USE_IPv6 : MHD_NO_FLAG);
    // clang-format off
    m_daemon = MHD_start_daemon(flags, 0, nullptr, nullptr, &Callbacks::OnRequest, this,
                                MHD_OPTION_SOCK_ADDR, address->ai_addr,
                                MHD_OPTION_NOTIFY_CONNECTION, &Callbacks::OnConnection, this,
                                MHD_OPTION_NOTIFY_COMPLETED, &Callbacks::OnRequestEnd, this,
                                MHD_OPTION_UNESCAPE_CALLBACK, &KeepEscapes, nullptr,
                                MHD_OPTION_CONNECTION_TIMEOUT, unsigned(IdleTime.count()),
                                MHD_OPTION_CONNECTION_LIMIT, MostConnections,
                                MHD_OPTION_END);
    // clang-format on
    if (!m_daemon)
        throw std::runtime_error("Can't listen on " + listen + ". Is a server running there already?");
}

HttpServer::~HttpServer()
{
    // Stopping still calls OnRequestEnd and OnConnection, which works because the members are
    // destroyed only after this body.
    MHD_stop_daemon(m_daemon);
}

int HttpServer::Port() const
{
    // Asks for the port actually bound, which differs from the one in `listen` when that was 0.
    return MHD_get_daemon_info(m_daemon, MHD_DAEMON_INFO_BIND_PORT)->port;
}

} // namespace fernhill::server
