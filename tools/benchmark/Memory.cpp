/*
 * Tells how large the bundles on disk are, how much memory the process holds now and how much it
 * has held at most, all in megabytes of 1024 * 1024 bytes. The group at the end prints the present
 * figure twice from one game, at the login window and in the town.
 */
#include "benchmark/Benchmark.h"

#include "engine/device/Files.h"
#include "game/HeadlessGame.h"

#include <fstream>
#include <sys/resource.h>
#include <unistd.h>

namespace fernhill::benchmark {

namespace {

constexpr double Megabyte = 1 << 20;

} // namespace

double ContentMegabytes()
{
    uintmax_t bytes = 0;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(Files::ContentFolder())) {
        const bool isSound = entry.path().parent_path().filename() == "audio";
        // Bundles that lie directly in a folder named audio count as 0.
        bytes += entry.path().extension() == ".bundle" && !isSound ? entry.file_size() : 0;
    }
    return double(bytes) / Megabyte;
}

double ResidentMegabytes()
{
    size_t all = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> all >> resident;
    // The kernel counts in pages: 51200 of 4096 bytes are 200 MB.
    return double(resident) * ::getpagesize() / Megabyte;
}

double PeakMegabytes()
{
    rusage usage{};
    ::getrusage(RUSAGE_SELF, &usage);
    // Linux gives kilobytes here. The figure never falls while the process lives.
    return double(usage.ru_maxrss) / 1024;
}

// The whole process in the default window. Others leave their memory behind: only `long` runs before this group.
void Memory()
{
    const Silence silence;
    HeadlessGame game({.size = DefaultWindow, .drawing = true});
    game.RunToLogin();
    game.Run(1);
    Row("memory.login", ResidentMegabytes(), "MB");
    game.RunToMap();
    Row("memory.town", ResidentMegabytes(), "MB");
}

} // namespace fernhill::benchmark
