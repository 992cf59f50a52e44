#pragma once

#include <array>
#include <cstddef>
#include <vector>

namespace fernhill::content {

using Samples = std::vector<float>; // -1 to 1

// A sound for two ears: left and right are equally long.
struct Stereo {
    static constexpr int Rate = 48000; // samples a second

    std::array<Samples, 2> ears;

    Stereo() = default;
    explicit Stereo(size_t length) { Resize(length); }

    size_t Length() const { return ears[0].size(); }
    double Seconds() const { return double(Length()) / Rate; }
    Stereo Between(double from, double to) const; // in seconds

    void Resize(size_t length);
    void Scale(double factor);
    void Add(const Stereo& other, size_t start, double factor); // may reach beyond the end
    void Limit();                                               // rounds off peaks below -3 dB

    // What still rings at the end of a loop sounds over its beginning, so that the beat goes on without a seam.
    void WrapAround(size_t length);

    // An inaudible tail would only hold one of the mixer's channels.
    void TrimTail();
};

} // namespace fernhill::content
