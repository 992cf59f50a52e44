#pragma once

#include <span>

namespace fernhill::content {

// How a sound is heard at full volume, in decibels below full scale. Loudness and sharpness are those of the loudest
// fifth of a second: the ear adds up what comes within about that time.
struct SoundMeasures {
    double seconds = 0;
    double peak = -100;
    double loudness = -100;  // weighted as the ear hears it
    double sharpness = -100; // from 2 to 5 kHz, where it soon hurts
};

SoundMeasures Measure(std::span<const float> samples);

} // namespace fernhill::content
