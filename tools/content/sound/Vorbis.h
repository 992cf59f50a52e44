#pragma once

#include "content/sound/Stereo.h"

#include <string>
#include <string_view>

namespace fernhill::content {

std::string ToVorbis(const Stereo& sound); // an Ogg file
Stereo FromVorbis(std::string_view file);

void WriteWav(const Stereo& sound, const std::string& file); // to listen to

} // namespace fernhill::content
