#pragma once

#include "cloud/client/CloudRequestState.h"
#include "cloud/client/HeadLoader.h"

namespace fernhill {

namespace engine {
class Texture;
}

// A request to the backend, before it has its headers.
struct CloudRequest {
    std::string method, url;
    Value body; // none: no body
    Indent indent = Indent::Pretty;
    bool isPatch = false; // a POST that changes an existing object
};

// Builds requests and sends them. Nothing here retries.
//
//     const CloudRequestState state = co_await RequestHelper::Send(RequestHelper::GET(url), ServerHead::Query,
//                                                                  CloudSetting::Instance->Parameters());
class RequestHelper {
public:
    static CloudRequest GET(std::string url) { return {"GET", std::move(url)}; }
    static CloudRequest DELETE(std::string url) { return {"DELETE", std::move(url)}; }
    static CloudRequest POST(std::string url, Value body) { return {"POST", std::move(url), std::move(body)}; }
    static CloudRequest PUT(std::string url, Value body) { return {"PUT", std::move(url), std::move(body)}; }

    // The one request cycle: headers, send, judge the reply. Every failure is in the state; it never throws.
    // The body is written and the reply parsed on a worker thread.
    static Task<CloudRequestState> Send(CloudRequest request, ServerHead head, HeadParameters parameters);

    static std::string GetRawData(std::string json, bool compress);

    // --- Nobody uses this yet: for portraits of other players, in a task.
    // Null when the request fails or the reply is no picture.
    static Task<std::shared_ptr<Texture>> GET_Image(std::string url);
};

} // namespace fernhill
