/*
 * Carries a request through its whole cycle: headers, body text, sending, and reading the reply
 * into a state. Send hands the costly steps to a worker and moves the data there and back, so each
 * piece has one owner at a time. In develop mode the exchange is also dumped, with a body that
 * ForLog has masked and shortened.
 */
#include "cloud/client/RequestHelper.h"

#include "engine/device/Device.h"
#include "engine/draw/Texture.h"
#include "framework/app/GameApp.h"

namespace fernhill {

namespace {

constexpr size_t LongestLoggedText = 1000; // a whole save would drown the log

// The body for the debug line. All accounts share a password, so an account's name is a secret too.
std::string ForLog(const CloudRequest& request)
{
    Value shown;
    for (const auto& [name, value] : request.body.Members()) {
        // Null for a value that isn't text. A text of 1000 bytes is shown whole, one of 1001 as
        // "(1001 bytes)".
        const std::string* text = value.TextOrNull();
        if (name == "password" || name == "account" || name == "username")
            shown.Set(name, "***");
        else if (text && text->size() > LongestLoggedText)
            shown.Set(name, Format("({0} bytes)", text->size()));
        else
            shown.Set(name, value);
    }
    return shown.ToJson(request.indent);
}

} // namespace

Task<CloudRequestState> RequestHelper::Send(CloudRequest request, ServerHead head, HeadParameters parameters)
{
    // Made now, because the body is moved away before the dump at the end.
    const std::string loggedBody = GameApp::DevelopMode() ? ForLog(request) : std::string();
    CloudRequestState state{.Url = request.url, .Method = request.method};

    WebRequest web{.method = request.method, .url = request.url};
    if (request.isPatch)
        web.headers.emplace_back("X-HTTP-Method-Override", "PATCH");
    HeadLoader::SetHead(head, web, parameters);
    // Read back from the finished headers, as not every kind has this one, and before `web` is
    // moved into the sending.
    for (const auto& [name, value] : web.headers)
        if (name == "Content-Type")
            state.requestContentType = value;
    if (!request.body.IsNone())
        web.body = co_await OnWorker([request = std::move(request)]() mutable {
            // The exchange takes the value tree out of the request, so it is also freed on the
            // worker once its text is written.
            return GetRawData(std::exchange(request.body, {}).ToJson(request.indent), false);
        });

    WebReply reply = co_await Web::Send(std::move(web));
    // The state travels to the worker and back by move; nothing else touches it meanwhile.
    state = co_await OnWorker([state = std::move(state), reply = std::move(reply)]() mutable {
        state.SetReply(std::move(reply));
        return std::move(state);
    });
    if (GameApp::DevelopMode())
        state.Dump(loggedBody);
    co_return state;
}

Task<std::shared_ptr<Texture>> RequestHelper::GET_Image(std::string url)
{
    const WebReply reply = co_await Web::Get(std::move(url));
    co_return reply.Ok() ? Texture::Decode(std::as_bytes(std::span(reply.body))) : nullptr;
}

std::string RequestHelper::GetRawData(std::string json, bool compress)
{
    // Send passes false, so its bodies go out as plain JSON.
    return compress ? Device::Gzip(json) : std::move(json);
}

} // namespace fernhill
