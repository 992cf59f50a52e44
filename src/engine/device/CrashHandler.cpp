/*
 * Writes a text report when the process dies of a fatal signal or an uncaught error. The
 * constructor fills static buffers and installs OnFatalSignal and OnTerminate, and SetHeading and
 * RememberLine update further buffers while the program runs. For an uncaught error OnTerminate
 * notes the text and aborts, so both ways lead through OnFatalSignal to WriteReport. The
 * destructor puts the earlier handlers back.
 */
#include "engine/device/CrashHandler.h"

#include <algorithm>
#include <array>
#include <atomic>
#include <chrono>
#include <csignal>
#include <cstring>
#include <exception>
#include <execinfo.h>
#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

// The heap may be damaged when the handler runs, and any lock may be held. So all that it needs lies ready in static
// buffers, and it calls only async-signal-safe functions.
namespace fernhill::engine {

namespace {

// A text without allocation; what doesn't fit is cut off.
template <size_t Capacity>
class FixedText {
public:
    FixedText& operator<<(std::string_view text)
    {
        const size_t count = std::min(text.size(), Capacity - m_size);
        std::copy_n(text.data(), count, m_letters + m_size);
        // The array has one letter more than Capacity, so the final zero fits even when the text
        // is cut off.
        m_letters[m_size += count] = 0;
        return *this;
    }
    // Writes from the last digit backwards and fills up with zeros: Number(7, 2) gives "07". The
    // value must not be negative.
    FixedText& Number(long value, int leastDigits)
    {
        char digits[20];
        char* first = std::end(digits);
        for (; value > 0 || leastDigits > 0; value /= 10, --leastDigits)
            *--first = char('0' + value % 10);
        return *this << std::string_view(first, std::end(digits));
    }
    FixedText& Clear() { return m_size = 0, *this << ""; }
    const char* Text() const { return m_letters; }

private:
    char m_letters[Capacity + 1] = {};
    size_t m_size = 0;
};

using PathText = FixedText<4096>;

struct FatalSignal {
    int number;
    const char* name;
};
constexpr FatalSignal FatalSignals[] = {
    {SIGSEGV, "SIGSEGV (invalid memory access)"}, {SIGBUS, "SIGBUS (invalid memory access)"},
    {SIGFPE, "SIGFPE (arithmetic error)"},        {SIGILL, "SIGILL (illegal instruction)"},
    {SIGTRAP, "SIGTRAP (trap instruction)"},      {SIGABRT, "SIGABRT (aborted)"},
};

constexpr size_t KeptLines = 40;
constexpr int DeepestStack = 96;
constexpr unsigned MostSeconds = 5; // a report that hangs must not keep the process alive

PathText s_folder, s_file, s_replaced;
FixedText<1024> s_heading, s_uncaught;
FixedText<300> s_lines[KeptLines];
// Counts the lines since the handler was made, not only those kept; modulo KeptLines it is the
// next slot.
std::atomic<size_t> s_lineCount = 0;
// Never cleared, so a process writes one report at most.
std::atomic_flag s_isReporting;

alignas(16) char s_signalStack[64 * 1024]; // so that a stack overflow of the main thread is reported too
stack_t s_previousStack;
struct sigaction s_previousActions[std::size(FatalSignals)];
std::terminate_handler s_previousTerminate = nullptr;

void Put(int file, const char* text)
{
    [[maybe_unused]] const ssize_t written = ::write(file, text, std::strlen(text));
}

// Plain arithmetic on UTC, since localtime and its like may take a lock.
void AppendTimeAndProcess(PathText& name)
{
    using namespace std::chrono;
    const sys_seconds now{seconds(::time(nullptr))};
    const year_month_day date(floor<days>(now));
    const hh_mm_ss time(now - floor<days>(now));
    name.Number(int(date.year()), 4) << "-";
    name.Number(unsigned(date.month()), 2) << "-";
    name.Number(unsigned(date.day()), 2) << "-";
    name.Number(time.hours().count(), 2).Number(time.minutes().count(), 2).Number(time.seconds().count(), 2) << "-";
    name.Number(::getpid(), 1) << ".txt";
}

void PutLastLines(int file)
{
    const size_t count = s_lineCount;
    for (size_t i = count - std::min(count, KeptLines); i < count; ++i) {
        Put(file, s_lines[i % KeptLines].Text());
        Put(file, "\n");
    }
}

void WriteReport(const char* cause)
{
    ::mkdir(s_folder.Text(), 0777);
    AppendTimeAndProcess(s_file);
    const int file = ::open(s_file.Text(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
    // The older report is still there then, since it is deleted only after this.
    if (file < 0)
        return;
    ::unlink(s_replaced.Text());
    for (const char* text : {s_heading.Text(), "Cause: ", cause, "\n", s_uncaught.Text(), "\nLast log lines:\n"})
        Put(file, text);
    PutLastLines(file);

    // Last, because walking a damaged stack may crash again.
    Put(file, "\nStack (addr2line -Cfpe PROGRAM OFFSET names a line's function):\n");
    void* frames[DeepestStack];
    ::backtrace_symbols_fd(frames, ::backtrace(frames, DeepestStack), file);
    ::close(file);
}

// The action's sa_mask blocks the other fatal signals meanwhile. If the report itself crashes,
// Linux ends the process and the file keeps what was written so far.
void OnFatalSignal(int number)
{
    ::alarm(MostSeconds);
    while (s_isReporting.test_and_set())
        ::pause(); // another thread reports, and ends the process
    // Always found, because only signals from this table have this handler.
    WriteReport(std::ranges::find(FatalSignals, number, &FatalSignal::number)->name);
    ::signal(number, SIG_DFL);
    ::raise(number); // arrives when this handler returns
}

// Not a signal handler, so it may rethrow the error to get at its text. The report comes later,
// from the SIGABRT handler, which reads s_uncaught.
[[noreturn]] void OnTerminate()
{
    try {
        if (const std::exception_ptr error = std::current_exception())
            std::rethrow_exception(error);
    } catch (const std::exception& error) {
        s_uncaught << "Uncaught error: " << error.what() << "\n";
    } catch (...) {
        s_uncaught << "Uncaught error of an unknown type\n";
    }
    s_previousTerminate(); // prints it and aborts, which writes the report
    std::abort();
}

} // namespace

bool CrashHandler::IsAvailable()
{
    return !(__has_feature(address_sanitizer) || __has_feature(thread_sanitizer));
}

CrashHandler::CrashHandler(const Place& place)
{
    s_folder.Clear() << place.folder.native();
    s_file.Clear() << (place.folder / place.prefix).native();
    s_replaced.Clear() << place.replaces.native();
    s_lineCount = 0;
    if (!IsAvailable())
        return;

    void* frame = nullptr;
    ::backtrace(&frame, 1); // its first call loads a library, which a handler must not do

    // Holds for the calling thread alone, so the main thread has to construct the CrashHandler.
    const stack_t stack{.ss_sp = s_signalStack, .ss_flags = 0, .ss_size = sizeof s_signalStack};
    ::sigaltstack(&stack, &s_previousStack);
    struct sigaction action = {};
    action.sa_handler = &OnFatalSignal;
    // Without this flag a stack overflow would leave the handler no stack to run on.
    action.sa_flags = SA_ONSTACK;
    for (const FatalSignal& signal : FatalSignals)
        ::sigaddset(&action.sa_mask, signal.number);
    for (size_t i = 0; i < std::size(FatalSignals); ++i)
        ::sigaction(FatalSignals[i].number, &action, &s_previousActions[i]);
    s_previousTerminate = std::set_terminate(&OnTerminate);
}

CrashHandler::~CrashHandler()
{
    // Nothing was saved in that case, and restoring it would remove the sanitizers' handlers.
    if (!IsAvailable())
        return;
    std::set_terminate(s_previousTerminate);
    for (size_t i = 0; i < std::size(FatalSignals); ++i)
        ::sigaction(FatalSignals[i].number, &s_previousActions[i], nullptr);
    ::sigaltstack(&s_previousStack, nullptr);
}

void CrashHandler::SetHeading(std::string_view heading)
{
    s_heading.Clear() << heading;
}

void CrashHandler::RememberLine(std::string_view tag, std::string_view text)
{
    // Takes the place of the oldest line once 40 are kept. It is counted only when it is complete.
    s_lines[s_lineCount % KeptLines].Clear() << "[" << tag << "] " << text;
    ++s_lineCount;
}

} // namespace fernhill::engine
