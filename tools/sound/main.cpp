#include "content/SoundMeasures.h"
#include "content/Sounds.h"
#include "engine/base/Text.h"

#include <algorithm>
#include <cstdio>
#include <fstream>

using namespace fernhill;
using namespace fernhill::content;

namespace {

constexpr const char* Help = R"(Measures sounds, and mixes them into a file to listen to.

  sound_sheet [-o MIX.wav] SOUND_FOLDER NAME[@SECONDS]...

NAME is a sound's name or its beginning ("sound_merge"), or "all"; SECONDS is when it starts in the mix (0).
Levels are in decibels below full scale; the last row is the mix of all.
)";

struct Wanted {
    std::string name;
    double start = 0;
};

struct Options {
    std::string output, folder;
    std::vector<Wanted> sounds;
};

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

void PrintRow(const std::string& name, std::span<const float> samples)
{
    const SoundMeasures is = Measure(samples);
    std::printf("%-28s %7.2f %7.1f %9.1f %10.1f\n", name.c_str(), is.seconds, is.peak, is.loudness, is.sharpness);
}

void Add(std::vector<float>& mix, std::span<const float> samples, double start)
{
    const size_t first = size_t(start * Sound::Rate);
    mix.resize(std::max(mix.size(), first + samples.size()));
    for (size_t i = 0; i < samples.size(); ++i)
        mix[first + i] += samples[i];
}

} // namespace

int main(int count, char** arguments)
{
    const Options options = ReadOptions(count, arguments);
    if (options.sounds.empty()) {
        std::fputs(Help, stderr);
        return 2;
    }
    Names names;
    std::vector<float> mix;
    std::printf("%-28s %7s %7s %9s %10s\n", "", "Seconds", "Peak", "Loudness", "Sharpness");
    for (const Sound& sound : ReadSounds(options.folder, "", names)) {
        for (const Wanted& wanted : options.sounds) {
            if (wanted.name != "all" && !sound.name.starts_with(wanted.name))
                continue;
            const std::vector<float> samples = sound.Render();
            PrintRow(sound.name, samples);
            Add(mix, samples, wanted.start);
        }
    }
    PrintRow("Together", mix);
    if (options.output.empty())
        return 0;
    for (float& sample : mix)
        sample = std::clamp(sample, -1.f, 1.f);
    return std::ofstream(options.output, std::ios::binary) << ToWav(mix) ? 0 : 1;
}
