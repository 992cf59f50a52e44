#pragma once

#include "content/Source.h"

#include <string>
#include <vector>

namespace fernhill::content {

// Sounds are made, not recorded: soft tones and a little filtered noise in a small warm room.
// A recipe in sounds.yaml lists its notes; see the top of that file.
struct Sound {
    std::string name;
    std::string bundle;
    std::string key;   // changes with the recipe
    Source recipe;

    std::string ToWav() const; // 22,050 Hz, 16 bit, mono
};

std::vector<Sound> ReadSounds(const std::filesystem::path& file);

} // namespace fernhill::content
