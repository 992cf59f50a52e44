/*
 * Measures a sound's length, its peak and the strength of its loudest moment in two weightings.
 * Measure runs the samples through chains of second-order filters, and LoudestWindow then searches
 * each result. Everything is kept as power, the square of the amplitude, until Decibels converts
 * it.
 */
#include "content/SoundMeasures.h"

#include "content/Sounds.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <numeric>
#include <vector>

namespace fernhill::content {

namespace {

using Samples = std::vector<double>;
constexpr size_t Window = Sound::Rate / 5;

double Decibels(double power)
{
    // The floor keeps silence away from log(0) and yields -100, the default of the measures.
    return 10 * std::log10(std::max(power, 1e-10));
}

double LoudestWindow(const Samples& samples)
{
    double loudest = 0;
    // Windows overlap by seven eighths, so a short burst is hardly ever split between two.
    for (size_t at = 0; at < samples.size(); at += Window / 8) {
        const std::span window = std::span(samples).subspan(at, std::min(Window, samples.size() - at));
        loudest = std::max(loudest, std::inner_product(window.begin(), window.end(), window.begin(), 0.0));
    }
    // Short windows at the end are divided by the full length too. A sound of 0.1 seconds at
    // constant full scale thus reaches half the power, about -3 dB.
    return Decibels(loudest / Window);
}

// A filter of the second order; b and a are its coefficients.
struct Filter {
    double b0, b1, b2, a0, a1, a2;

    Samples operator()(Samples samples) const
    {
        // The two carried values hold what earlier samples still add to later ones. The input is
        // saved first, because its place is overwritten by the output.
        double first = 0, second = 0;
        for (double& sample : samples) {
            const double in = sample;
            sample = (b0 * in + first) / a0;
            first = b1 * in - a1 * sample + second;
            second = b2 * in - a2 * sample;
        }
        return samples;
    }
};

double Slope(double hertz)
{
    // The tangent places the filter's edge exactly at this frequency, which has to stay below half
    // the sample rate.
    return std::tan(std::numbers::pi * hertz / Sound::Rate);
}

Filter LowPass(double hertz)
{
    const double k = Slope(hertz), edge = std::numbers::sqrt2 * k;
    return {k * k, 2 * k * k, k * k, 1 + edge + k * k, 2 * (k * k - 1), 1 - edge + k * k};
}

Filter HighPass(double hertz)
{
    const double k = Slope(hertz), edge = std::numbers::sqrt2 * k;
    return {1, -2, 1, 1 + edge + k * k, 2 * (k * k - 1), 1 - edge + k * k};
}

// The ear hears 4 dB more from about 1.7 kHz on, as in ITU-R BS.1770.
Filter Ear()
{
    // Low tones pass unchanged. High ones grow by 10^0.2, about 1.58 in amplitude, which is the 4
    // dB.
    const double k = Slope(1682), edge = std::numbers::sqrt2 * k, high = std::pow(10, 0.2);
    const double middle = std::sqrt(high) * edge;
    return {high + middle + k * k, 2 * (k * k - high), high - middle + k * k,
            1 + edge + k * k,      2 * (k * k - 1),    1 - edge + k * k};
}

} // namespace

SoundMeasures Measure(std::span<const float> samples)
{
    const Samples exact(samples.begin(), samples.end());
    double peak = 0;
    for (const double sample : exact)
        peak = std::max(peak, sample * sample);
    return {.seconds = double(exact.size()) / Sound::Rate,
            .peak = Decibels(peak),
            .loudness = LoudestWindow(HighPass(38)(Ear()(exact))),
            .sharpness = LoudestWindow(LowPass(5000)(HighPass(2000)(exact)))};
}

} // namespace fernhill::content
