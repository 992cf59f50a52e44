/*
 * Sends HTTP requests with libcurl on one worker thread while the asking tasks wait. Send puts a
 * Transfer into the worker's queue through Waiting; the worker takes it into m_active, drives it
 * and calls End once, which completes the reply and sets isDone last. Until then the reply belongs
 * to the worker, afterwards to the task. A task that is destroyed early only marks its transfer as
 * given up, and the worker clears it away. With SetAnswers a function replies instead and no
 * request goes out.
 */
#include "engine/device/Web.h"

#include "engine/base/values/Text.h"

#include <atomic>
#include <curl/curl.h>
#include <mutex>
#include <thread>

namespace fernhill::engine {

namespace {

using SteadyClock = std::chrono::steady_clock;

// One request on its way, shared by the task that waits and the thread that works on it.
struct Transfer {
    // Set by the waiting side before the start.
    WebRequest request;
    // Set at any time, when the waiting side goes away; EndSilent looks at it.
    std::atomic<bool> isGivenUp = false;

    // Written by the worker until it is done.
    WebReply reply;
    std::atomic<float> progress = 0;
    std::atomic<bool> isDone = false;

    // The worker's own.
    CURL* handle = nullptr;
    // libcurl keeps only a pointer to this list, so it has to live until End.
    curl_slist* headers = nullptr;
    SteadyClock::time_point lastByte;
    curl_off_t sent = 0;
    bool hasAllHeaders = false;
    char reason[CURL_ERROR_SIZE] = "";

    void Begin(CURLM* all);
    void End(CURLM* all, CURLcode code);
    void Fail(std::string error);
    bool AddHeaders();

    static size_t OnHeader(char* data, size_t, size_t size, Transfer* self);
    static size_t OnBody(char* data, size_t, size_t size, Transfer* self);
    static int OnProgress(Transfer* self, curl_off_t expected, curl_off_t received, curl_off_t, curl_off_t sent);
};

void Transfer::Begin(CURLM* all)
{
    handle = ::curl_easy_init();
    const auto set = [this](CURLoption option, auto value) { ::curl_easy_setopt(handle, option, value); };
    set(CURLOPT_URL, request.url.c_str());
    set(CURLOPT_PROTOCOLS_STR, "http,https");
    set(CURLOPT_HTTP_VERSION, long(CURL_HTTP_VERSION_1_1)); // later ones change how headers are written
    set(CURLOPT_NOSIGNAL, 1L);
    set(CURLOPT_QUICK_EXIT, 1L); // a slow name server must not hold up the end of the program
    set(CURLOPT_TIMEOUT_MS, long(request.timeout * 1000));
    set(CURLOPT_ERRORBUFFER, reason);
    set(CURLOPT_PRIVATE, this);

    const bool carriesBody = request.method == "POST" || request.method == "PUT" || request.method == "PATCH";
    // Only this option tells libcurl that no body follows the headers; the bare method name would
    // leave it waiting for one.
    if (request.method == "HEAD") {
        set(CURLOPT_NOBODY, 1L);
    } else {
        // libcurl does not copy the body; it stays in the request until End. An empty POST takes
        // this way too and so announces a length of 0, while a GET without a body does not. The
        // method set afterwards replaces the POST that these options imply.
        if (carriesBody || !request.body.empty()) {
            set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(request.body.size()));
            set(CURLOPT_POSTFIELDS, request.body.data());
        }
        set(CURLOPT_CUSTOMREQUEST, request.method.c_str());
    }

    set(CURLOPT_HEADERFUNCTION, &OnHeader);
    set(CURLOPT_HEADERDATA, this);
    set(CURLOPT_WRITEFUNCTION, &OnBody);
    set(CURLOPT_WRITEDATA, this);
    set(CURLOPT_XFERINFOFUNCTION, &OnProgress);
    set(CURLOPT_XFERINFODATA, this);
    set(CURLOPT_NOPROGRESS, 0L);

    lastByte = SteadyClock::now();
    // A transfer that fails here is never added; EndSilent finds its error and ends it.
    if (!AddHeaders())
        Fail("A header has a line break in it");
    else
        ::curl_multi_add_handle(all, handle);
}

// Sends exactly the given headers: a name without a value removes curl's own.
bool Transfer::AddHeaders()
{
    for (const char* own : {"Accept:", "Expect:", "Content-Type:"})
        headers = ::curl_slist_append(headers, own);
    for (const auto& [name, value] : request.headers) {
        // A line break would begin another header, and a zero byte would cut the text short as a C
        // string.
        if ((name + value).find_first_of(std::string_view("\r\n\0", 3)) != std::string::npos)
            return false;
        // libcurl sends a header without a value when it is written with a semicolon, as in
        // "X-Mark;".
        headers = ::curl_slist_append(headers, (value.empty() ? name + ";" : name + ": " + value).c_str());
    }
    ::curl_easy_setopt(handle, CURLOPT_HTTPHEADER, headers);
    return true;
}

void Transfer::Fail(std::string error)
{
    reply = {.error = std::move(error)};
}

void Transfer::End(CURLM* all, CURLcode code)
{
    ::curl_multi_remove_handle(all, handle);
    // An error already set says more than the code: after OnBody's limit the code is just a write
    // error.
    if (code != CURLE_OK && reply.error.empty())
        Fail(*reason ? reason : ::curl_easy_strerror(code));
    if (reply.error.empty() && !hasAllHeaders) // libcurl calls that a success
        Fail("The reply ends inside its headers");
    if (reply.error.empty()) {
        long status = 0;
        ::curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
        reply.status = int(status);
        // From 400 on, the headers and the body are kept beside the error, which reads "HTTP 404"
        // for example.
        reply.result = status >= 400 ? WebReply::Result::ProtocolError : WebReply::Result::Success;
        if (status >= 400)
            reply.error = "HTTP " + ToText(int(status));
    }
    ::curl_easy_cleanup(handle);
    ::curl_slist_free_all(headers);
    // Comes last, since the waiting task may move the reply away as soon as it sees this.
    isDone = true;
}

size_t Transfer::OnHeader(char* data, size_t, size_t size, Transfer* self)
{
    self->lastByte = SteadyClock::now();
    const std::string_view line = Trim({data, size});
    const size_t colon = line.find(':');
    if (line.starts_with("HTTP/")) {
        self->reply.headers.clear(); // an interim answer came before
        self->hasAllHeaders = false;
    } else if (line.empty()) {
        self->hasAllHeaders = true;
    } else if (colon != std::string_view::npos) {
        self->reply.headers.emplace_back(Trim(line.substr(0, colon)), Trim(line.substr(colon + 1)));
    }
    return size;
}

size_t Transfer::OnBody(char* data, size_t, size_t size, Transfer* self)
{
    self->lastByte = SteadyClock::now();
    // A limit of 1000 with 900 stored refuses 200 more but accepts 100. Returning less than the
    // given size makes libcurl end the transfer.
    if (self->reply.body.size() + size > self->request.bodyLimit) {
        self->Fail("The reply is larger than " + ToText(int64_t(self->request.bodyLimit)) + " bytes");
        return 0;
    }
    self->reply.body.append(data, size);
    return size;
}

int Transfer::OnProgress(Transfer* self, curl_off_t expected, curl_off_t received, curl_off_t, curl_off_t sent)
{
    if (expected > 0)
        self->progress = float(double(received) / double(expected));
    // libcurl calls this without any traffic too, so only a changed count is a sign of life.
    if (sent != self->sent)
        self->lastByte = SteadyClock::now();
    self->sent = sent;
    return 0;
}

// All requests run on one thread, which starts with the first one and is joined at the program's end.
class WebWorker {
public:
    static WebWorker& Shared()
    {
        static WebWorker worker;
        return worker;
    }

    void Start(std::shared_ptr<Transfer> transfer)
    {
        {
            const std::lock_guard guard(m_mutex);
            m_new.push_back(std::move(transfer));
        }
        // A wake-up that comes before the worker polls isn't lost: the next poll then returns at
        // once.
        Wake();
    }

    void Wake() { ::curl_multi_wakeup(m_all); }

private:
    WebWorker()
    {
        ::curl_global_init(CURL_GLOBAL_DEFAULT);
        m_all = ::curl_multi_init();
        m_thread = std::thread([this] { Work(); });
    }

    ~WebWorker()
    {
        m_ending = true;
        Wake();
        m_thread.join();
        ::curl_multi_cleanup(m_all);
    }

    void Work()
    {
        // With requests under way the poll lasts at most half a second, so silent and given-up
        // ones are noticed even without traffic; otherwise it sleeps until Wake or for a minute.
        while (!m_ending) {
            BeginNew();
            int running = 0;
            ::curl_multi_perform(m_all, &running);
            // Finished transfers are taken out first, so that EndSilent can't fail one whose reply
            // is complete.
            EndFinished();
            EndSilent();
            ::curl_multi_poll(m_all, nullptr, 0, m_active.empty() ? 60'000 : 500, nullptr);
        }
        for (const std::shared_ptr<Transfer>& transfer : m_active)
            transfer->End(m_all, CURLE_ABORTED_BY_CALLBACK);
    }

    void BeginNew()
    {
        std::vector<std::shared_ptr<Transfer>> added;
        {
            // The queue is swapped out under the lock, so Start never waits for the setup of a
            // handle.
            const std::lock_guard guard(m_mutex);
            added.swap(m_new);
        }
        for (std::shared_ptr<Transfer>& transfer : added) {
            transfer->Begin(m_all);
            m_active.push_back(std::move(transfer));
        }
    }

    void EndFinished()
    {
        int left = 0;
        while (const CURLMsg* message = ::curl_multi_info_read(m_all, &left)) {
            if (message->msg != CURLMSG_DONE)
                continue;
            Transfer* transfer = nullptr;
            ::curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
            // The message is void once End removes the handle, so the code is passed by value.
            transfer->End(m_all, message->data.result);
        }
        std::erase_if(m_active, [](const auto& transfer) { return bool(transfer->isDone); });
    }

    // Ends requests that have timed out, were given up or could not start.
    void EndSilent()
    {
        std::erase_if(m_active, [this](const std::shared_ptr<Transfer>& transfer) {
            const std::chrono::duration<float> silence = SteadyClock::now() - transfer->lastByte;
            if (silence.count() > transfer->request.silence)
                transfer->Fail("Nothing was heard for " + ToText(transfer->request.silence) + " seconds");
            else if (!transfer->isGivenUp && transfer->reply.error.empty())
                return false;
            transfer->End(m_all, CURLE_ABORTED_BY_CALLBACK);
            return true;
        });
    }

    CURLM* m_all = nullptr;
    std::mutex m_mutex;
    // m_new is shared under m_mutex; m_active belongs to the worker's thread and keeps each
    // transfer alive until End, even with no task left.
    std::vector<std::shared_ptr<Transfer>> m_new, m_active;
    std::atomic<bool> m_ending = false;
    std::thread m_thread;
};

// Lives in the frame of the waiting task, and gives the request up when that is destroyed.
struct Waiting {
    explicit Waiting(WebRequest request)
    {
        ++count;
        transfer->request = std::move(request);
        WebWorker::Shared().Start(transfer);
    }
    ~Waiting()
    {
        --count;
        transfer->isGivenUp = true;
        if (!transfer->isDone)
            WebWorker::Shared().Wake();
    }
    // A copy would count down twice and give up a request that is still wanted.
    Waiting(const Waiting&) = delete;
    Waiting& operator=(const Waiting&) = delete;

    const std::shared_ptr<Transfer> transfer = std::make_shared<Transfer>();
    static inline int count = 0;
};

std::function<WebReply(const WebRequest&)> s_answers;

} // namespace

Task<WebReply> Web::Send(WebRequest request)
{
    if (s_answers) {
        WebReply reply = s_answers(request);
        co_await NextFrame(); // as no real server answers within the call
        co_return reply;
    }
    // Taken out of the request so that it is called on the waiting side and never reaches the
    // worker.
    const Callback<float> onProgress = std::exchange(request.onProgress, nullptr);
    const Waiting waiting(std::move(request));
    const std::shared_ptr<Transfer> transfer = waiting.transfer;
    co_await Until([transfer, onProgress] {
        if (!transfer->isDone)
            onProgress(transfer->progress);
        return bool(transfer->isDone);
    });
    co_return std::move(transfer->reply);
}

int CountOpenRequests()
{
    return Waiting::count;
}

void Web::SetAnswers(std::function<WebReply(const WebRequest&)> answers)
{
    s_answers = std::move(answers);
}

} // namespace fernhill::engine
