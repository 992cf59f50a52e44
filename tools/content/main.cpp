#include "content/Bundles.h"

#include "engine/device/Files.h"

#include <chrono>
#include <cstdio>
#include <exception>

namespace {

// What a power cut takes is made again: nobody waits for the disk.
class QuickDisk final : public fernhill::engine::FileSystem {
    void Flush(const std::filesystem::path&) override {}
};

} // namespace

// Compiles content/ into the bundles that the game reads: fernhill_content CONTENT OUT
int main(int count, char** arguments)
{
    if (count != 3) {
        std::fputs("usage: fernhill_content CONTENT_FOLDER OUT_FOLDER\n", stderr);
        return 2;
    }
    try {
        QuickDisk disk;
        fernhill::engine::Files::SetDisk(&disk);
        const auto started = std::chrono::steady_clock::now();
        const int written = fernhill::content::Bundles(arguments[1], arguments[2]).Compile();
        const std::chrono::duration<double> seconds = std::chrono::steady_clock::now() - started;
        std::printf("Content: %d bundles written in %.1f s\n", written, seconds.count());
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
