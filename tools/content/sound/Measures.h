#pragma once

#include "content/sound/Stereo.h"

namespace fernhill::content {

// How loud a sound is, by ITU-R BS.1770: in decibels below full scale, weighted as the ear hears it.
struct Measures {
    static constexpr double Silence = -100;

    double seconds = 0;
    double loudness = Silence;   // on the whole (LUFS); quiet stretches don't count
    double loudest = Silence;    // in the loudest 0.4 s; for a shorter sound, as if silence followed
    double peak = Silence;       // between the samples, too
    double width = Silence;      // what the ears don't share, against what they do; -100 is mono
    double brightness = Silence; // what lies above 6 kHz, against the whole
};

Measures Measure(const Stereo& sound);

double Loudness(const Stereo& sound); // only that
double Loudest(const Stereo& sound);

} // namespace fernhill::content
