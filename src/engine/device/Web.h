#pragma once

#include "engine/base/tasks/Task.h"

#include <string>
#include <vector>

namespace fernhill::engine {

struct WebRequest {
    std::string method = "GET";
    std::string url;
    std::vector<std::pair<std::string, std::string>> headers; // sent exactly as given
    std::string body;
    float timeout = 0;            // seconds for the whole request; 0 = only `silence` applies
    float silence = 60;           // seconds without a byte in either direction until it counts as failed
    size_t bodyLimit = 32u << 20; // a larger reply is an error; no save weighs more
    Callback<float> onProgress;   // each frame, 0 to 1; stays 0 while the content length is unknown
};

struct WebReply {
    enum class Result { Success, ConnectionError, ProtocolError }; // a status from 400 on is a protocol error
    Result result = Result::ConnectionError;
    int status = 0;
    std::vector<std::pair<std::string, std::string>> headers;
    std::string body;
    std::string error;
    bool Ok() const { return result == Result::Success; }
};

// Requests to outside servers: many at once, results on the main thread, an error after 60 s without a byte.
// No redirects, no decoding. http and https only.
class Web {
public:
    static Task<WebReply> Send(WebRequest request);
    static Task<WebReply> Get(std::string url) { return Send({.url = std::move(url)}); }

    // Lets tests answer requests; nullptr restores the network.
    static void SetAnswers(std::function<WebReply(const WebRequest&)> answers);
};

} // namespace fernhill::engine
