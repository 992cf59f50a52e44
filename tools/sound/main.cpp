/*
 * Renders the sounds and tunes of a content folder, prints a row of measures for each, and can mix
 * them into one file; two smaller modes list the instruments or measure a recording. main chooses
 * the mode from the first word and the number of arguments. ReadOptions turns the other command
 * lines into a folder and wanted names, and Run measures and mixes the same rendering of each
 * match. Tunes get further rows for their parts and clashes. Exceptions from any mode end in main
 * as a message and exit code 1.
 */
#include "content/sound/Harmony.h"
#include "content/sound/Measures.h"
#include "content/sound/Orchestra.h"
#include "content/sound/Sounds.h"
#include "content/sound/Vorbis.h"
#include "engine/base/values/Text.h"

#include <chrono>
#include <cstdio>
#include <cstring>
#include <exception>
#include <filesystem>
#include <fstream>

using namespace fernhill;
using namespace fernhill::content;

namespace {

constexpr const char* Help = R"(Renders sounds and tunes, measures them, and mixes them into a file to listen to.

  sound_sheet [-o MIX.wav] CONTENT_FOLDER NAME[@SECONDS]...
  sound_sheet instruments
  sound_sheet minutes RECORDING     of play: 48 kHz, two channels, 32-bit floats, as SDL's disk driver writes

NAME is a sound's or tune's name or its beginning ("sound_merge"), or "all"; SECONDS is when it starts in the mix (0).
Loudness, its loudest 0.4 s and peak are in decibels below full scale (ITU-R BS.1770). Width is what the ears don't share
against what they do; brightness is what lies above 6 kHz against the whole. The parts of a tune follow in their order,
and then the places where two voices rub.
)";

struct Wanted {
    std::string name;
    double start = 0;
};

struct Options {
    std::string output, folder;
    std::vector<Wanted> sounds;
};

// The first word that isn't part of -o is the folder, and the later ones are sounds; -o may stand
// anywhere. As the very last word, -o has no file to take and is read like any other word.
Options ReadOptions(int count, char** arguments)
{
    Options options;
    for (int i = 1; i < count; ++i) {
        const std::string argument = arguments[i];
        if (argument == "-o" && i + 1 < count) {
            options.output = arguments[++i];
        } else if (options.folder.empty()) {
            options.folder = argument;
        } else {
            const size_t at = argument.find('@');
            const double start = at == std::string::npos ? 0 : std::atof(argument.c_str() + at + 1);
            options.sounds.push_back({argument.substr(0, at), std::max(0.0, start)});
        }
    }
    return options;
}

void PrintRow(const std::string& name, const Stereo& sound)
{
    const Measures is = Measure(sound);
    std::printf("%-28s %7.2f %8.1f %8.1f %6.1f %6.1f %10.1f\n", name.c_str(), is.seconds, is.loudness, is.loudest,
                is.peak, is.width, is.brightness);
}

// The parts are cut out of the finished rendering by the times in the score, not rendered on their
// own. Clashes with merges are looked up only for scores meant for boards.
void PrintParts(const Sound& sound, const Stereo& rendered)
{
    const Score score = Score::Read(sound.name, sound.source);
    for (const Score::Part& part : score.parts)
        PrintRow("  " + part.name, rendered.Between(part.start, part.end));
    for (const std::string& clash : Clashes(score))
        std::printf("  %s\n", clash.c_str());
    if (!score.IsForBoards())
        return;
    for (const std::string& clash : ClashesWithMerges(score))
        std::printf("  rubs with merges: %s\n", clash.c_str());
}

int Run(const Options& options)
{
    Names names;
    Stereo mix;
    std::printf("%-28s %7s %8s %8s %6s %6s %10s\n", "", "Seconds", "Loudness", "Loudest", "Peak", "Width",
                "Brightness");
    const Sounds sounds(options.folder, names);
    // Rows come in the order of the content, not of the command line. A sound that matches two of
    // the wanted names is rendered, printed and mixed once for each, so it can be heard at two
    // starts.
    for (const Sound& sound : sounds.All()) {
        for (const Wanted& wanted : options.sounds) {
            if (wanted.name != "all" && !sound.name.starts_with(wanted.name))
                continue;
            const Stereo rendered = sound.Render();
            PrintRow(sound.name, rendered);
            if (sound.isTune)
                PrintParts(sound, rendered);
            // The start in seconds becomes a position in samples; the fraction of a sample is cut
            // off.
            mix.Add(rendered, size_t(wanted.start * Stereo::Rate), 1);
        }
    }
    if (options.sounds.size() > 1)
        PrintRow("Together", mix);
    if (!options.output.empty())
        WriteWav(mix, options.output);
    return 0;
}

int PrintMinutes(const std::string& file)
{
    std::ifstream stream(file, std::ios::binary);
    // One sample for both ears takes 2 * 4 = 8 bytes, so a file of 3,840,000 bytes holds 480,000
    // of them. The division drops an incomplete one at the end.
    Stereo recording(std::filesystem::file_size(file) / (2 * sizeof(float)));
    for (size_t i = 0; i < recording.Length(); ++i) {
        // The file alternates between the ears, sample by sample, so the ears must be the inner
        // loop.
        for (Samples& ear : recording.ears)
            stream.read(reinterpret_cast<char*>(&ear[i]), sizeof(float));
    }
    // Only full minutes get a row: 150 seconds give minutes 1 and 2, and the last 30 seconds count
    // only in "All".
    for (int minute = 0; recording.Seconds() >= (minute + 1) * 60; ++minute)
        PrintRow("minute " + std::to_string(minute + 1), recording.Between(minute * 60, (minute + 1) * 60));
    PrintRow("All", recording);
    return 0;
}

} // namespace

int main(int count, char** arguments)
{
    try {
        // The exact count matters: a folder called "instruments" can still be rendered from, as
        // sound names after it raise the count above 2.
        if (count == 2 && std::strcmp(arguments[1], "instruments") == 0) {
            for (const std::string& name : Orchestra::OfThread().Instruments())
                std::puts(name.c_str());
            return 0;
        }
        if (count == 3 && std::strcmp(arguments[1], "minutes") == 0)
            return PrintMinutes(arguments[2]);
        const Options options = ReadOptions(count, arguments);
        // A folder without any sound name also ends at the help text, with exit code 2.
        if (!options.sounds.empty())
            return Run(options);
        std::fputs(Help, stderr);
        return 2;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
