#include "server/Api.h"
#include "server/Commands.h"
#include "server/HttpServer.h"

#include <csignal>
#include <cstdio>

namespace {

using namespace fernhill::server;

void Print(const std::string& line)
{
    std::printf("%s\n", line.c_str());
    std::fflush(stdout);
}

// Until Ctrl+C, or a signal to terminate.
void Serve(const CommandLine& line)
{
    sigset_t stop;
    ::sigemptyset(&stop);
    ::sigaddset(&stop, SIGINT);
    ::sigaddset(&stop, SIGTERM);
    ::pthread_sigmask(SIG_BLOCK, &stop, nullptr); // before any thread starts
    std::signal(SIGPIPE, SIG_IGN);

    Api api(line.DataFolder(), HashCost::Interactive, line.Room());
    api.log = Print;
    const std::string listen = line.Option("--listen").value_or("127.0.0.1:8417");
    const HttpServer server(listen, api);
    Print("Serving " + line.DataFolder().string() + " on http://" + listen.substr(0, listen.rfind(':') + 1) +
          std::to_string(server.Port()));
    constexpr timespec Minute{.tv_sec = 60};
    while (::sigtimedwait(&stop, nullptr, &Minute) < 0)
        api.TidyUp();
}

} // namespace

int main(int count, char** arguments)
{
    try {
        if (count == 2 && std::string_view(arguments[1]) == "--help")
            return std::fputs(Usage, stdout) < 0;
        const CommandLine line({arguments + 1, arguments + count});
        line.words.empty() ? Serve(line) : Print(RunCommand(line));
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
