#pragma once

#include "engine/base/records/Json.h"

#include <filesystem>
#include <map>
#include <stdexcept>

namespace fernhill::server {

using namespace engine;

enum class Status {
    Ok = 200,
    Malformed = 400,
    Unauthorized = 401,
    Forbidden = 403,
    NotFound = 404,
    Conflict = 409,
    Gone = 410,
    TooLarge = 413,
    InternalError = 500,
    Busy = 503
};

// Thrown by a handler to answer with an error. The text goes to the client.
struct Refusal : std::runtime_error {
    Refusal(Status status, const std::string& reason) : std::runtime_error(reason), status(status) {}
    Status status;
};

// Throws a Refusal unless the condition holds.
inline void Require(bool condition, Status status, const char* reason)
{
    if (!condition)
        throw Refusal(status, reason);
}

struct Request {
    std::string method;
    std::string path;                           // as it was sent, still percent-encoded
    std::map<std::string, std::string> headers; // names in lower case
    std::string body;
    bool isTooLarge = false; // the body was dropped
    std::string client;      // its address; empty for this machine itself, where a proxy may stand

    std::string Header(const std::string& name) const; // empty when missing
    std::vector<std::string> Segments() const;         // split first, then decoded: "%2F" stays in its segment
};

struct Response {
    Status status = Status::Ok;
    std::string contentType, body;
    std::filesystem::path file; // in place of a body
    Value json;                 // becomes the body once the transaction is over: a large one takes a while to write

    static Response Json(Value value)
    {
        return {.contentType = "application/json;charset=utf-8", .json = std::move(value)};
    }
    static Response Error(const Refusal& refusal);
};

// Answers requests. Any thread may call it, and it must not throw.
class RequestHandler {
public:
    virtual ~RequestHandler() = default;
    virtual Response Handle(const Request& request) = 0;

    // Whether this client may send a large body. Gets the request without its body.
    virtual bool MayUpload(const Request& request) = 0;
};

// JSON from a client. Refuses what is malformed, too deep, too wide or has too many values.
Value ParseJson(std::string_view text);

// Refuses a member that is no text, or an empty one.
std::string RequiredText(const Value& object, std::string_view name);

} // namespace fernhill::server
