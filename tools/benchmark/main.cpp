/*
 * Runs the groups of measurements named on the command line, or all of them if none is named, and
 * prints each result as one row of a table. The groups call Row themselves as soon as they have a
 * figure.
 */
#include "benchmark/Benchmark.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstring>

namespace fernhill::benchmark {

void Row(std::string_view name, double value, std::string_view unit, std::optional<double> goal)
{
    // Three places are enough to compare, and keep the table readable.
    const int places = value == std::floor(value) || value >= 100 ? 0 : value >= 10 ? 1 : value >= 1 ? 2 : 3;
    // 250.7 is printed as 251, 12.34 as 12.3 and 0.5 as 0.500. The lengths are passed along
    // because a string_view needn't end in a zero.
    std::printf("%-24.*s %10.*f %.*s", int(name.size()), name.data(), places, value, int(unit.size()), unit.data());
    if (goal)
        std::printf("   goal %.3g%s", *goal, value > *goal ? ", missed" : "");
    std::puts("");
    // A row left in the buffer would be printed again by a forked child that flushes its copy, and
    // lost if a later group crashed.
    std::fflush(stdout);
}

} // namespace fernhill::benchmark

int main(int count, char** arguments)
{
    using namespace fernhill::benchmark;
    // Groups run in the order of this table, not in that of the arguments.
    constexpr std::pair<const char*, void (*)()> groups[] = {
        {"maps", Maps},         {"long", LongGame}, {"memory", Memory}, {"town", Town},       {"start", Start},
        {"draw", Draw},         {"nodes", Nodes},   {"labels", Labels}, {"idle", Idle},       {"save", Save},
        {"rules", Rules},       {"board", Board},   {"people", People}, {"lessons", Lessons}, {"tiles", Tiles},
        {"services", Services}, {"pass", Pass},     {"cloud", Cloud},   {"jigsaw", Jigsaw},
    };
    bool found = count == 1;
    for (const auto& [name, run] : groups) {
        const bool asked = std::any_of(arguments + 1, arguments + count,
                                       [&, group = name](const char* one) { return !std::strcmp(one, group); });
        if (count == 1 || asked)
            run();
        // One known name is enough for success; the usage text appears only if none matched.
        found |= asked;
    }
    if (found)
        return 0;
    std::fputs("usage: tools/bench [GROUP...]   groups:", stderr);
    for (const auto& [name, run] : groups)
        std::fprintf(stderr, " %s", name);
    std::fputs("\n", stderr);
    return 2;
}
