/*
 * Edits sounds sample by sample, treating both ears alike so that they stay equally long. Times in
 * seconds become sample positions through Rate, and positions past the end are cut off.
 */
#include "content/sound/Stereo.h"

#include <algorithm>
#include <cmath>

namespace fernhill::content {

Stereo Stereo::Between(double from, double to) const
{
    const size_t start = std::min(Length(), size_t(from * Rate)), end = std::min(Length(), size_t(to * Rate));
    Stereo part;
    for (size_t ear = 0; ear < 2; ++ear)
        part.ears[ear].assign(ears[ear].begin() + long(start), ears[ear].begin() + long(end));
    return part;
}

void Stereo::Resize(size_t length)
{
    for (Samples& ear : ears)
        ear.resize(length);
}

void Stereo::Scale(double factor)
{
    for (Samples& ear : ears) {
        for (float& sample : ear)
            sample *= float(factor);
    }
}

void Stereo::Add(const Stereo& other, size_t start, double factor)
{
    Resize(std::max(Length(), start + other.Length()));
    for (size_t ear = 0; ear < 2; ++ear) {
        for (size_t i = 0; i < other.Length(); ++i)
            ears[ear][start + i] += other.ears[ear][i] * float(factor);
    }
}

void Stereo::Limit()
{
    // Samples up to 0.45 stay as they are; louder ones bend towards 0.65 and never pass it. A
    // sample of 1 becomes 0.45 + 0.2 * tanh(2.75), about 0.648.
    constexpr float Straight = 0.45f, Bend = 0.2f;
    for (Samples& ear : ears) {
        for (float& sample : ear) {
            if (const float above = std::abs(sample) - Straight; above > 0)
                sample = std::copysign(Straight + Bend * std::tanh(above / Bend), sample);
        }
    }
}

void Stereo::WrapAround(size_t length)
{
    for (Samples& ear : ears) {
        // The remainder lets a tail longer than the loop go round several times. Length must be
        // above 0 if there is a tail.
        for (size_t i = length; i < ear.size(); ++i)
            ear[i % length] += ear[i];
    }
    Resize(length);
}

void Stereo::TrimTail()
{
    constexpr float Inaudible = 0.001f;
    constexpr size_t Fade = Rate / 100;
    size_t length = Length();
    while (length > Fade && std::abs(ears[0][length - 1]) < Inaudible && std::abs(ears[1][length - 1]) < Inaudible)
        --length;
    Resize(length);
    for (Samples& ear : ears) {
        // The last 480 samples, 10 milliseconds, fade to exactly 0, so that the cut doesn't click.
        // A shorter sound fades over its whole length.
        for (size_t i = 0; i < std::min(Fade, length); ++i)
            ear[length - 1 - i] *= float(i) / Fade;
    }
}

} // namespace fernhill::content
