#include "content/Sounds.h"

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

// The level of the loudest tenth of a second.
double Loudness(Samples samples)
{
    double loudest = -100;
    for (size_t at = 0; at + Tenth <= std::min(samples.size(), 2 * Second); at += Tenth / 2)
        loudest = std::max(loudest, Level(samples.subspan(at, Tenth)));
    return loudest;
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
        EXPECT_NEAR(samples.front(), 0, 0.001);
        EXPECT_NEAR(samples.back(), 0, 0.001);
        EXPECT_LT(Loudness(samples), -10);
        EXPECT_GT(Loudness(samples), -32);
        if (samples.size() < 2 * Second) {
            EXPECT_LT(Strength(samples, 6500), 0.02);
            EXPECT_LT(Strength(samples, 0) / double(samples.size()), 0.002) << "an offset from zero";
        }
    }
    const auto loudness = [&sounds](const char* name) { return Loudness(sounds.at(name)); };
    EXPECT_LT(loudness("sound_mergefail"), loudness("sound_merge1") - 3);
    EXPECT_LT(loudness("sound_merge1"), loudness("sound_levelup"));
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
