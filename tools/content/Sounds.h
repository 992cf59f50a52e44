#pragma once

#include "content/Names.h"

#include <span>

namespace fernhill::content {

// Sounds are synthesised: soft tones and a little filtered noise, with a short reverb.
// A recipe lists its notes; see the top of content/sounds/common.yaml.
struct Sound {
    static constexpr int Rate = 22050; // samples a second

    std::string name;
    std::string bundle;
    std::string fingerprint; // changes with the recipe and with how sounds are made
    Source recipe;

    std::vector<float> Render() const; // -1 to 1
};

std::string ToWav(std::span<const float> samples); // 16 bit, mono

std::vector<Sound> ReadSounds(const std::filesystem::path& folder, const std::string& codeVersion, Names& names);

} // namespace fernhill::content
