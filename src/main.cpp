#include "engine/base/Text.h"
#include "framework/app/Program.h"
#include "game/ContentCheck.h"
#include "game/MergeLoader.h"
#include "game/ShowWindow.h"

#include <cstdio>

namespace {

using namespace fernhill;

constexpr char Usage[] = "fernhill                                        plays\n"
                         "fernhill --show NAME OUT.png [1080x2400] [--at SECONDS] [--click WINDOW/PART]...\n"
                         "                                                draws one window of the game\n"
                         "fernhill --check-content [SOURCES]              lists what windows, layouts and code miss\n";

int Play()
{
    Program program;
    program.Start<MergeLoader>(program.GetSound()).PlaysIntro = true;
    program.RunAndExit();
}

int Show(const std::vector<std::string>& words)
{
    if (words.size() < 3)
        return std::fputs(Usage, stderr), 2;
    ShowWindow show{.name = words[1], .file = words[2]};
    for (size_t i = 3; i < words.size(); ++i) {
        const std::vector<std::string> size = Split(words[i], 'x');
        if (words[i] == "--at" && i + 1 < words.size())
            show.seconds = ParseDouble(words[++i]).value_or(show.seconds);
        else if (words[i] == "--click" && i + 1 < words.size())
            show.clicks.push_back(words[++i]);
        else if (size.size() == 2)
            show.size = {ParseFloat(size[0]).value_or(show.size.x), ParseFloat(size[1]).value_or(show.size.y)};
    }
    return show.Run();
}

} // namespace

int main(int count, char** arguments)
{
    const std::vector<std::string> words(arguments + 1, arguments + count);
    if (words.empty())
        return Play();
    if (words[0] == "--show")
        return Show(words);
    if (words[0] == "--check-content")
        return CheckContent(words.size() > 1 ? words[1] : "");
    std::fputs(Usage, stderr);
    return 2;
}
