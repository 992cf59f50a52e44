#include "content/Bundles.h"

#include <chrono>
#include <cstdio>
#include <exception>

// Compiles content/ into the bundles that the game reads: fernhill_content CONTENT OUT
int main(int count, char** arguments)
{
    if (count != 3) {
        std::fputs("usage: fernhill_content CONTENT_FOLDER OUT_FOLDER\n", stderr);
        return 2;
    }
    try {
        const auto started = std::chrono::steady_clock::now();
        const std::filesystem::path out = arguments[2];
        const fernhill::content::Cache cache(out / ".cache");
        const int written = fernhill::content::Bundles(arguments[1], out, cache).Compile();
        const std::chrono::duration<double> seconds = std::chrono::steady_clock::now() - started;
        std::printf("Content: %d bundles written in %.1f s\n", written, seconds.count());
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
