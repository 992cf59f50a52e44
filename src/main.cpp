/*
 * Turns the command line into one job and its result into the exit code. main compares the first
 * word with the known options and hands over to Play, Show or a single call; with no words at all
 * the game is played. Code 2 stands for a command line that didn't fit, 1 for a failure that was
 * caught here. Exceptions derived from std::exception end in main, but a PlayerError during play
 * is caught earlier, in Play, which also tells the player in a system message.
 */
#include "engine/base/errors/PlayerError.h"
#include "engine/base/values/Text.h"
#include "framework/app/Program.h"
#include "game/AppIcon.h"
#include "game/ContentCheck.h"
#include "game/MergeLoader.h"
#include "game/ShowWindow.h"
#include "game/core/debug/BuildVersion.h"

#include <cstdio>

namespace {

using namespace fernhill;

constexpr char Usage[] = R"(Fernhill, a merge puzzle game.

fernhill                              plays
fernhill --help | --version
fernhill --show NAME OUT.png [1080x2400] [--day 2026-06-06] [--level 12] [--at SECONDS] [--click WINDOW/PART]...
                                      draws one window of the game, without a display; with --town FOLDER in the town
                                      of that save
fernhill --check-content [SOURCES]    lists what windows, layouts and code name and the content lacks
fernhill --icon OUT.png               draws the program's icon

FERNHILL_USER      folder of the save and the settings; by default $XDG_DATA_HOME/fernhill or ~/.local/share/fernhill
FERNHILL_CONTENT   folder of the game's content; by default share/games/fernhill/content beside the program's bin folder
FERNHILL_SERVER    address of a server that keeps the town in the cloud; by default there is none
)";

int Play()
try {
    // Being local to the try block, program is already destroyed when the handler below runs, so
    // the handler has to do without its window.
    Program program;
    AppIcon::SetOn(program.GetWindow());
    program.Start<MergeLoader>(program.GetSound()).PlaysIntro = true;
    program.RunAndExit();
} catch (const PlayerError& error) { // the game can't draw its own error screen
    std::fprintf(stderr, "%s\n", error.what());
    Window::ShowSystemMessage("Fernhill", error.title + ".\n" + error.advice + "\n\n" + error.details);
    return 1;
}

int Show(const std::vector<std::string>& words)
{
    if (words.size() < 3)
        return std::fputs(Usage, stderr), 2;
    ShowWindow show{.name = words[1], .file = words[2]};
    // Words 0 to 2 are --show, the name and the output file, so options begin at 3. A word that
    // fits no branch is skipped without a message, and a number that can't be read leaves the
    // default in place.
    for (size_t i = 3; i < words.size(); ++i) {
        const std::vector<std::string> size = Split(words[i], 'x');
        // An unreadable date makes this condition false, so show.day stays as it was and the next
        // turn looks at the date word by itself.
        if (DateTime day; words[i] == "--day" && i + 1 < words.size() && DateTime::TryParse(words[i + 1], day))
            show.day = day, ++i;
        else if (words[i] == "--level" && i + 1 < words.size())
            show.level = ParseInt(words[++i]).value_or(show.level);
        else if (words[i] == "--at" && i + 1 < words.size())
            show.seconds = ParseDouble(words[++i]).value_or(show.seconds);
        else if (words[i] == "--town" && i + 1 < words.size())
            show.town = words[++i];
        else if (words[i] == "--click" && i + 1 < words.size())
            show.clicks.push_back(words[++i]);
        else if (size.size() == 2)
            show.size = {ParseFloat(size[0]).value_or(show.size.x), ParseFloat(size[1]).value_or(show.size.y)};
    }
    return show.Run();
}

} // namespace

int main(int count, char** arguments)
try {
    // Leaves out the program's own name: "fernhill --show a b" gives three words, the fewest that
    // Show accepts.
    const std::vector<std::string> words(arguments + 1, arguments + count);
    if (words.empty())
        return Play();
    if (words[0] == "--help" || words[0] == "-h")
        return std::fputs(Usage, stdout), 0;
    if (words[0] == "--version")
        return std::printf("Fernhill %s\n", BuildVersion::androidVersion().c_str()), 0;
    // Without exactly one path this falls through to the usage text and code 2.
    if (words[0] == "--icon" && words.size() == 2)
        return AppIcon::WritePng(words[1]) ? 0 : 1;
    if (words[0] == "--show")
        return Show(words);
    if (words[0] == "--check-content")
        return CheckContent(words.size() > 1 ? words[1] : "");
    std::fputs(Usage, stderr);
    return 2;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
