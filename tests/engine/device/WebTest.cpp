/*
 * Checks requests and replies against a small local server, down to the exact bytes sent. Send
 * returns a Task that finishes on a frame step, so the helpers step the frame while the network
 * works elsewhere. The server's handler runs beside the test, and what it captures is read once a
 * reply or the counter shows that the request has arrived. The last test replaces the network with
 * a function.
 */
#include "engine/device/Web.h"
#include "engine/base/time/Frame.h"
#include "support/TinyServer.h"

#include <gtest/gtest.h>

#include <atomic>
#include <thread>

using namespace fernhill::engine;
using namespace fernhill::tests;

namespace {

// Waits up to 12,000 rounds of 5 ms, about a minute, and returns whether the condition holds in
// the end.
bool StepUntil(Frame& frame, const std::function<bool()>& condition)
{
    for (int i = 0; i < 12'000 && !condition(); ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
        frame.Step(0.005);
    }
    return condition();
}

// A task that never finishes becomes a reply with an error, so a hanging request fails the checks
// instead of blocking the test.
WebReply Ask(Frame& frame, WebRequest request)
{
    Task<WebReply> task = Web::Send(std::move(request));
    return StepUntil(frame, [&] { return task.IsDone(); }) ? task.Result() : WebReply{.error = "never answered"};
}

} // namespace

TEST(Web, SendsExactlyWhatIsGiven)
{
    std::string seen;
    const TinyServer server([&](const std::string& request) {
        seen = request;
        return TinyServer::Reply("200 OK", "", "");
    });
    const std::string host = server.Url("").substr(7);
    // Nothing may be added beyond Host and Content-Length. Header names keep their spelling, an
    // empty header is still sent, a POST without a body says that its length is 0, and a body may
    // contain a zero byte.
    const std::pair<WebRequest, std::string> cases[] = {
        {{.url = server.Url("/a?b=c")}, "GET /a?b=c HTTP/1.1\r\nHost: " + host + "\r\n\r\n"},
        {{.method = "POST", .url = server.Url(), .headers = {{"X-tOKEN", "1"}, {"X-Empty", ""}}},
         "POST / HTTP/1.1\r\nHost: " + host + "\r\nX-tOKEN: 1\r\nX-Empty:\r\nContent-Length: 0\r\n\r\n"},
        {{.method = "PUT",
          .url = server.Url(),
          .headers = {{"Content-Type", "text/plain"}},
          .body = std::string("a\0b", 3)},
         "PUT / HTTP/1.1\r\nHost: " + host + "\r\nContent-Type: text/plain\r\nContent-Length: 3\r\n\r\n" +
             std::string("a\0b", 3)},
        {{.method = "DELETE", .url = server.Url()}, "DELETE / HTTP/1.1\r\nHost: " + host + "\r\n\r\n"},
    };
    Frame frame;
    for (const auto& [request, expected] : cases) {
        EXPECT_TRUE(Ask(frame, request).Ok());
        EXPECT_EQ(seen, expected);
    }
    // 3 MiB. HTTP clients may announce a body this large with "Expect: 100-continue" and hold it
    // back until the server agrees.
    Ask(frame, {.method = "POST", .url = server.Url(), .body = std::string(3 << 20, 'x')});
    EXPECT_EQ(seen.find("Expect"), std::string::npos) << "a large body must not wait for a permission";
}

TEST(Web, TellsEveryKindOfEnd)
{
    using enum WebReply::Result;
    const TinyServer server([](const std::string& request) -> std::string {
        // The path stands between "GET ", which is 4 characters, and the next space: "GET /cut
        // HTTP/1.1" gives "/cut".
        const std::string path = request.substr(4, request.find(' ', 4) - 4);
        if (path == "/packed")
            return TinyServer::Reply("200 OK", "Content-Encoding: gzip\r\nX-Two: a: b\r\n", "\x1f\x8bnot unpacked");
        if (path == "/moved")
            return TinyServer::Reply("302 Found", "Location: /packed\r\n", "");
        if (path == "/missing")
            return TinyServer::Reply("404 Not Found", "", "why");
        // Promises 100 bytes and sends 4, so the connection closes in the middle of the body.
        if (path == "/cut")
            return "HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nhalf";
        if (path == "/cut-headers")
            return "HTTP/1.1 200 OK\r\nX-One: 1\r\nContent-Le";
        if (path == "/large")
            return TinyServer::Reply("200 OK", "", std::string(2000, 'x'));
        return {}; // silence
    });
    struct Case {
        WebRequest request;
        WebReply::Result result;
        int status;
        std::string body;
    };
    // An answer with status 200 or 302 is a success: the redirect is handed back, not followed,
    // and packed content stays packed. 404 is a protocol error that keeps its body. Everything
    // else, from a cut reply to an exceeded limit or a line break in a header, is a connection
    // error with status 0 and no body, even when part of it had arrived.
    const Case cases[] = {
        {{.url = server.Url("/packed")}, Success, 200, "\x1f\x8bnot unpacked"},
        {{.url = server.Url("/moved")}, Success, 302, ""},
        {{.url = server.Url("/missing")}, ProtocolError, 404, "why"},
        {{.url = server.Url("/cut")}, ConnectionError, 0, ""},
        {{.url = server.Url("/cut-headers")}, ConnectionError, 0, ""},
        {{.url = server.Url("/large"), .bodyLimit = 1000}, ConnectionError, 0, ""},
        {{.url = server.Url("/silent"), .silence = 0.1f}, ConnectionError, 0, ""},
        {{.url = server.Url("/silent"), .timeout = 0.1f}, ConnectionError, 0, ""},
        {{.url = server.Url("/packed"), .headers = {{"X", "a\r\nInjected: b"}}}, ConnectionError, 0, ""},
        {{.url = "http://127.0.0.1:1/"}, ConnectionError, 0, ""},
        {{.url = "file:///etc/hostname"}, ConnectionError, 0, ""},
        {{.url = ""}, ConnectionError, 0, ""},
    };
    Frame frame;
    for (const Case& c : cases) {
        const WebReply reply = Ask(frame, c.request);
        EXPECT_EQ(reply.result, c.result) << c.request.url << ": " << reply.error;
        EXPECT_EQ(reply.status, c.status) << c.request.url;
        EXPECT_EQ(reply.body, c.body) << c.request.url;
        // The error text is empty exactly when the reply is Ok.
        EXPECT_EQ(reply.error.empty(), reply.Ok()) << c.request.url;
    }
    const WebReply reply = Ask(frame, {.url = server.Url("/packed")});
    // Only the first colon separates the name from the value; the second belongs to the value.
    EXPECT_EQ(reply.headers.back(), (std::pair<std::string, std::string>("X-Two", "a: b")));
}

TEST(Web, ManyRequestsRunAtOnceAndAreGivenUpWithTheirTask)
{
    constexpr int Count = 20;
    // Counted by handlers that run at the same time, hence atomic. It isn't reset for the second
    // server below.
    std::atomic<int> arrived = 0;
    const TinyServer server([&](const std::string&) -> std::string {
        ++arrived;
        for (int i = 0; i < 6000 && arrived < Count; ++i) // each answer waits for the last request
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
        // If requests were sent one after another, the first would wait in vain for the rest and
        // get no answer, and the bodies below would differ from "ok".
        return arrived == Count ? TinyServer::Reply("200 OK", "", "ok") : std::string();
    });
    Frame frame;
    std::vector<Task<WebReply>> tasks;
    for (int i = 0; i < Count; ++i)
        tasks.push_back(Web::Get(server.Url()));
    Task<std::vector<WebReply>> all = WhenAll(std::move(tasks));
    ASSERT_TRUE(StepUntil(frame, [&] { return all.IsDone(); }));
    for (const WebReply& reply : all.Result())
        EXPECT_EQ(reply.body, "ok") << reply.error;

    const TinyServer silent([&](const std::string&) { return ++arrived, std::string(); });
    Task<WebReply> dropped = Web::Get(silent.Url());
    // The counter stands at 20 from before, so 21 means that the silent server holds the request.
    ASSERT_TRUE(StepUntil(frame, [&] { return arrived > Count; }));
    EXPECT_EQ(silent.HangUps(), 0);
    // Letting go of the task gives up its request, which the server notices as a closed
    // connection.
    dropped = {};
    EXPECT_TRUE(StepUntil(frame, [&] { return silent.HangUps() == 1; }));
}

TEST(Web, TestsCanAnswer)
{
    Frame frame;
    // Answers every request with its own address, so the body shows which one was asked.
    Web::SetAnswers(
        [](const WebRequest& request) { return WebReply{WebReply::Result::Success, 200, {}, request.url}; });
    Task<WebReply> task = Web::Get("https://backend/login");
    // Prepared answers keep the timing of real ones: the task is done only after a frame step.
    EXPECT_FALSE(task.IsDone()) << "no server answers within the call";
    frame.Step(0.01);
    EXPECT_EQ(task.Result().body, "https://backend/login");
    // The answers are global, so they are taken away again for the tests that follow.
    Web::SetAnswers({});
}
