#include "content/sound/Measures.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <span>

namespace fernhill::content {

namespace {

constexpr size_t Step = Stereo::Rate / 10; // windows of 0.4 s begin at every tenth of a second

double Decibels(double power)
{
    return 10 * std::log10(std::max(power, 1e-10));
}

// A filter of the second order.
class Filter {
public:
    constexpr Filter(double b0, double b1, double b2, double a1, double a2) : m_b{b0, b1, b2}, m_a{a1, a2} {}

    double operator()(double in)
    {
        const double out = m_b[0] * in + m_first;
        m_first = m_b[1] * in - m_a[0] * out + m_second;
        m_second = m_b[2] * in - m_a[1] * out;
        return out;
    }

private:
    double m_b[3], m_a[2], m_first = 0, m_second = 0;
};

// The standard's two filters at 48 kHz: the head, which lifts high tones, and the ear's deafness to low ones.
constexpr Filter Head{1.53512485958697, -2.69169618940638, 1.19839281085285, -1.69065929318241, 0.73248077421585};
constexpr Filter Ear{1, -2, 1, -1.99004745483398, 0.99007225036621};

Filter HighPass(double hertz)
{
    const double k = std::tan(std::numbers::pi * hertz / Stereo::Rate), edge = std::numbers::sqrt2 * k;
    const double all = 1 + edge + k * k;
    return {1 / all, -2 / all, 1 / all, 2 * (k * k - 1) / all, (1 - edge + k * k) / all};
}

// The weighted power of each window of 0.4 s, both ears together.
std::vector<double> Windows(const Stereo& sound)
{
    std::vector<double> steps((sound.Length() + Step - 1) / Step + 3);
    for (const Samples& ear : sound.ears) {
        Filter head = Head, deaf = Ear;
        for (size_t i = 0; i < ear.size(); ++i) {
            const double heard = deaf(head(ear[i]));
            steps[i / Step] += heard * heard / (4 * Step);
        }
    }
    std::vector<double> windows;
    for (size_t i = 0; i + 4 <= steps.size(); ++i)
        windows.push_back(steps[i] + steps[i + 1] + steps[i + 2] + steps[i + 3]);
    return windows;
}

double ToLoudness(double power)
{
    return Decibels(power) - 0.691;
}

// The mean of the windows that count: those above -70 LUFS, and of them what is at most 10 dB below their mean.
double Gated(std::span<const double> windows)
{
    const auto meanAbove = [&](double least) {
        double sum = 0, count = 0;
        for (const double window : windows) {
            if (window > least)
                sum += window, ++count;
        }
        return count > 0 ? sum / count : 0;
    };
    return ToLoudness(meanAbove(meanAbove(std::pow(10, (-70 + 0.691) / 10)) / 10));
}

// The highest value of the curve through the samples, at four points each, near those that are high themselves.
double Peak(const Samples& samples)
{
    constexpr int Reach = 12;
    float highest = 0;
    for (const float sample : samples)
        highest = std::max(highest, std::abs(sample));
    double peak = highest;
    for (size_t i = Reach; i + Reach < samples.size(); ++i) {
        if (std::abs(samples[i]) < 0.7f * highest)
            continue;
        for (const double at : {-0.25, 0.25, 0.5}) {
            double sum = 0;
            for (int k = -Reach; k <= Reach; ++k) {
                const double x = std::numbers::pi * (at - k);
                const double window = 0.5 + 0.5 * std::cos(x / (Reach + 1));
                sum += samples[i + size_t(k)] * window * std::sin(x) / x;
            }
            peak = std::max(peak, std::abs(sum));
        }
    }
    return peak;
}

} // namespace

double Loudness(const Stereo& sound)
{
    return Gated(Windows(sound));
}

double Loudest(const Stereo& sound)
{
    return ToLoudness(std::ranges::max(Windows(sound)));
}

Measures Measure(const Stereo& sound)
{
    const std::vector<double> windows = Windows(sound);
    double middle = 0, side = 0, all = 0, high = 0;
    Filter left = HighPass(6000), right = left;
    for (size_t i = 0; i < sound.Length(); ++i) {
        const double l = sound.ears[0][i], r = sound.ears[1][i];
        middle += (l + r) * (l + r);
        side += (l - r) * (l - r);
        all += l * l + r * r;
        const double highLeft = left(l), highRight = right(r);
        high += highLeft * highLeft + highRight * highRight;
    }
    return {.seconds = sound.Seconds(),
            .loudness = Gated(windows),
            .loudest = ToLoudness(std::ranges::max(windows)),
            .peak = 2 * Decibels(std::max(Peak(sound.ears[0]), Peak(sound.ears[1]))),
            .width = middle > 0 ? Decibels(side / middle) : Measures::Silence,
            .brightness = all > 0 ? Decibels(high / all) : Measures::Silence};
}

} // namespace fernhill::content
