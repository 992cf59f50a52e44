#include "content/Sounds.h"
#include "content/SoundMeasures.h"

#include <gtest/gtest.h>
#include <map>
#include <numbers>
#include <span>

namespace fernhill::content {
namespace {

using Samples = std::span<const float>;
constexpr size_t Second = Sound::Rate, Tenth = Second / 10;
const std::filesystem::path Content = std::filesystem::path(__FILE__).parent_path() / "../../../content";

std::map<std::string, std::vector<float>> Render(bool music)
{
    Names names;
    std::map<std::string, std::vector<float>> sounds;
    for (const Sound& sound : ReadSounds(Content / "sounds", "", names)) {
        if (bool(sound.recipe.Find("loop")) == music && sound.name != "empty")
            sounds[sound.name] = sound.Render();
    }
    return sounds;
}

Samples Start(Samples samples, size_t count)
{
    return samples.first(std::min(count, samples.size()));
}

// The mean power in decibels below full scale.
double Level(Samples samples)
{
    double sum = 0;
    for (const float sample : samples)
        sum += sample * sample;
    return 10 * std::log10(sum / double(samples.size()));
}

// The magnitude of the spectrum at one frequency.
double Strength(Samples samples, double hertz)
{
    const double twiceCosine = 2 * std::cos(2 * std::numbers::pi * hertz / Second);
    double last = 0, before = 0;
    for (const float sample : samples)
        before = std::exchange(last, sample + twiceCosine * last - before);
    return std::sqrt(std::max(0.0, last * last + before * before - twiceCosine * last * before));
}

TEST(Sounds, NoneClicksHissesOrStartles)
{
    const auto sounds = Render(false);
    for (const auto& [name, samples] : sounds) {
        SCOPED_TRACE(name);
        const SoundMeasures is = Measure(samples);
        EXPECT_NEAR(samples.front(), 0, 0.001);
        EXPECT_NEAR(samples.back(), 0, 0.001);
        EXPECT_LT(is.loudness, -11);
        EXPECT_GT(is.loudness, -33);
        EXPECT_LT(is.sharpness, -24);
        if (samples.size() < 2 * Second) {
            EXPECT_LT(Strength(samples, 6500), 0.02);
            EXPECT_LT(Strength(samples, 0) / double(samples.size()), 0.002) << "an offset from zero";
        }
    }
    // The more often one is heard, the quieter it is.
    const char* const steps[] = {"sound_starhit", "sound_button1", "sound_merge1", "sound_levelup"};
    for (size_t i = 1; i < std::size(steps); ++i)
        EXPECT_LT(Measure(sounds.at(steps[i - 1])).loudness, Measure(sounds.at(steps[i])).loudness - 3) << steps[i];
    EXPECT_LT(Measure(sounds.at("sound_mergefail")).loudness, Measure(sounds.at("sound_merge1")).loudness - 3);
}

// Any two may ring at the same time: in this scale no two notes grate.
TEST(Sounds, AllKeepToOneScale)
{
    Names names;
    for (const Sound& sound : ReadSounds(Content / "sounds", "", names)) {
        const Source* const notes = sound.recipe.Find("notes");
        for (const Source& note : notes ? notes->items : std::vector<Source>()) {
            if (const Source* const pitch = note.Find("pitch"))
                EXPECT_EQ(pitch->text.find_first_of("FB#b"), std::string::npos) << sound.name << ": " << pitch->text;
        }
    }
}

TEST(Sounds, AHighStringIsInTune)
{
    constexpr double A5 = 880, TenCents = 1.0058;
    const std::vector<float> string = Render(false).at("sound_DialogNext");
    EXPECT_GT(Strength(string, A5), Strength(string, A5 * TenCents));
    EXPECT_GT(Strength(string, A5), Strength(string, A5 / TenCents));
}

TEST(Sounds, MusicLoopsOnTheBarWithoutAGapAndIsQuieterOnTheBoard)
{
    constexpr double Bar = 4 * 60.0 / 84 * Second;
    const auto music = Render(true);
    for (const auto& [name, samples] : music) {
        SCOPED_TRACE(name);
        EXPECT_NEAR(std::remainder(double(samples.size()), Bar), 0, 5);
        EXPECT_NEAR(samples.front(), samples.back(), 0.005);
        EXPECT_GT(Level(Samples(samples).last(Tenth)), -65);
    }
    EXPECT_LT(Level(Start(music.at("BoardMusic"), 20 * Second)), Level(Start(music.at("MapMusic"), 20 * Second)) - 3);
}

} // namespace
} // namespace fernhill::content
