#include "Benchmark.h"

#include "engine/device/Files.h"
#include "game/HeadlessGame.h"

#include <fstream>
#include <unistd.h>

namespace fernhill::benchmark {

namespace {

constexpr double Megabyte = 1 << 20;

double ContentMegabytes()
{
    uintmax_t bytes = 0;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(Files::ContentFolder()))
        bytes += entry.path().extension() == ".bundle" ? entry.file_size() : 0;
    return double(bytes) / Megabyte;
}

} // namespace

double ResidentMegabytes()
{
    size_t all = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> all >> resident;
    return double(resident) * ::getpagesize() / Megabyte;
}

// The whole process in the default window. This group runs first: others leave their memory behind.
void Memory()
{
    const Silence silence;
    HeadlessGame game({.size = DefaultWindow, .drawing = true});
    game.RunToLogin();
    game.Run(1);
    Row("memory.login", ResidentMegabytes(), "MB");
    game.RunToMap();
    Row("memory.town", ResidentMegabytes(), "MB");
    Row("content.size", ContentMegabytes(), "MB");
}

} // namespace fernhill::benchmark
